#pragma once

#include "engine/Bundle.h"
#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/String.h"
#include "engine/Text.h"

#include <functional>
#include <vector>

// The functions of each class are in a .cpp of its name.
namespace engine {

// Pixels that can be drawn; sent to the graphics card when first used.
class Texture : public Object {
public:
    static Ref<Texture> fromPixels(int width, int height, const uint8_t* rgba);
    static constexpr AssetKind kind = AssetKind::Picture;
    // Reads PNG or JPEG; none when it can't be read. After so many seconds of work, it is given up: a crafted one could take hours.
    static constexpr double kPatience = 10;
    static Ref<Texture> fromFile(std::string_view bytes, double patience = kPatience);
    static Ref<Texture> fromFileWithoutAlpha(std::string_view bytes);  // the same, but all its pixels are opaque
    static Ref<Texture> target(int width, int height);                 // for a camera to draw on
    static Ref<Texture> standIn() { return nullptr; }                  // none: whoever shows pictures has a look for that
    ~Texture() override;
    int width() const { return mWidth; }
    int height() const { return mHeight; }
    String name;
    bool repeats = false;  // whether the picture goes on beyond its edges

    // Another kind of texture: one byte a pixel, which says how much of the pixel is covered. Rows from the top.
    static Ref<Texture> mask(int width, int height);
    void write(int x, int y, int width, int height, const uint8_t* coverage);

private:
    friend class Graphics;
    Texture(int width, int height, int depth);
    int mWidth, mHeight, mDepth;   // the depth is the bytes of a pixel
    std::vector<uint8_t> mPixels;  // rows from the top; colours multiplied by their alpha
    int mChangedFrom, mChangedTo;  // the rows that the graphics card doesn't know yet
    bool mIsOpaque = false;        // whether it is known to hide all that is behind it; never for a target
    unsigned mId = 0;
};

// The user interface of one frame: quads, clipped on the CPU, from one atlas of glyphs, icons and corners.
// Everything is in canvas units, y up. A picture outside the atlas costs a draw call of its own.
class DrawList {
public:
    DrawList();
    void clear(float pixelsPerUnit = 1);      // edges and glyphs are made for that size
    void pushTransform(const Affine& place);  // what follows is in the units of a node that is placed so in its parent
    void popTransform();
    void pushClip(const Rect& area);  // cuts what follows to this area, too; if it is turned, to the box around it
    void popClip();
    void pushAlpha(float alpha);  // fades what follows, on top of the alpha before
    void popAlpha();

    void fill(const Rect& area, Color color, float radius = 0);
    void border(const Rect& area, Color color, float radius, float width);  // lies within the area
    // Fills the area and draws its border at once, so that nothing of the inside shines through at the corners.
    void panel(const Rect& area, Color inside, Color border, float radius, float width);
    void shadow(const Rect& area, Color color, float radius, float blur);  // fades out over `blur` around the area
    // `name` is one of the icon font, such as "home", or "card": the card that a referee shows.
    void icon(std::string_view name, const Rect& area, Color color);
    // Shows a part of a texture: `uv` is that part in shares of the texture, from its lower left.
    void picture(const Ref<Texture>& texture, const Rect& area, const Rect& uv, Color color);
    void text(const TextLayout& layout, Vec2 corner, Color color);  // `corner` is the lower left corner of its box
    // One character whose place an effect has bent.
    void glyph(const TextGlyph& glyph, const Vec2 (&corners)[4], const Color (&colors)[4]);
    // A picture with free corners, in the order lower left, upper left, upper right, lower right. No texture: plain colours.
    // `adds`: its light comes to what lies behind instead of covering it.
    void quad(
        const Ref<Texture>& texture, const Vec2 (&corners)[4], const Vec2 (&uv)[4], const Color (&colors)[4], bool adds = false);

    size_t mark() const { return mVertices.size(); }  // what is drawn from here on can be changed by the functions below

    // Multiplies what was drawn since the mark by a colour, fully at the lower edge of the area and not at all at its upper.
    void shade(size_t mark, const Rect& area, Color foot);

    // Gives each corner of what was drawn since the mark another place or colour; the colour is multiplied by its alpha.
    // With a `step`, quads are first cut into pieces of at most so many units.
    void rework(size_t mark, const std::function<void(Vec2& place, Color& color)>& change, float step = 0);

    void grey(size_t mark);  // takes the colours out of what was drawn since the mark

    int drawCalls() const;

private:
    friend class Graphics;
    struct Vertex {
        float x, y;  // pixels from the lower left corner
        float u, v;  // pixels of the texture from the upper left corner of what is drawn of it
        // Where that corner lies in the texture. If u and v counted from the texture's own corner, they would be rounded
        // differently from place to place.
        uint16_t left, top;
        uint32_t color;                            // multiplied by its alpha
        static constexpr uint16_t kGrey = 0x8000;  // a bit of `left`: the picture is drawn without its colours
        static Vertex between(const Vertex& a, const Vertex& b, float t);
    };
    struct Batch {  // quads that follow one another and show the same texture
        Ref<Texture> texture;
        int first;  // its first vertex; four make a quad
    };
    struct Box {
        float left, bottom, right, top;
    };
    // Where a node lies. Upright things are drawn along whole pixels. Turned ones are drawn upright and then turned.
    struct Transform {
        Affine place;  // from units to pixels
        float scale;
        bool upright;
    };

    static Transform transformOf(const Affine& place);
    void card(const Rect& area, Color color);
    Box pixels(const Rect& area) const;  // where an area lies; in a turned node, before that is turned
    uint32_t pack(Color color) const;    // faded by pushAlpha, too
    void use(const Ref<Texture>& texture, int left = 0, int top = 0);  // what comes next shows this texture, from that place on
    Vertex vertexAt(Vec2 place, float u, float v, uint32_t color) const;
    void put(const Box& box, const Box& uv, uint32_t color);         // adds a quad, or what the clip leaves of it
    void putCorners(const Vertex (&corners)[4]);                     // the same with free corners
    void putCut(const Vertex& a, const Vertex& b, const Vertex& c);  // adds what the clip leaves of a triangle
    void subdivide(size_t mark, float pixels);
    void putFilled(const Box& box, float radius, Color color);
    void putFramed(Box box, int corner, Color color);  // with corners from the atlas, `corner` pixels wide
    void putGlyph(uint32_t shape, float size, Vec2 pen, uint32_t color);

    std::vector<Vertex> mVertices;
    std::vector<Batch> mBatches;
    std::vector<Box> mClips;
    std::vector<float> mAlphas;
    std::vector<Transform> mTransforms;
    float mPixels = 1;        // how many a unit takes
    int mLeft = 0, mTop = 0;  // the `left` and `top` of the vertices that come next
};

// The window or, without a display, a picture of the same size.
class Graphics {
public:
    // False, with a reason in the log, when there is no way to draw here.
    static bool open(int width, int height, bool isVisible);
    static void resize(int width, int height);
    static Vec2 size();                                   // in pixels
    static void clear(Color color);                       // begins the picture anew, in one colour
    static void draw(const DrawList& list, Vec2 canvas);  // stretches a canvas of so many units over the picture
    // Draws on a new, clear picture as large as the window, and returns it; none while nothing can be drawn.
    static Ref<Texture> drawApart(const DrawList& list, Vec2 canvas);
    static Ref<Texture> copy();  // of the picture as it stands; none while nothing can be drawn
    static void present();       // shows the picture; the next draw begins a new one
    static void finish();        // waits until all of it is drawn
    // A strip shows several pictures side by side, four in a row, each half as large as it was drawn.
    static void addToStrip();  // appends what was drawn last
    static bool saveStrip(const std::string& path);
    static bool savePicture(const std::string& path, const Rect& part = {});  // writes what was drawn last, or a part, as PNG
    // What a texture holds, also one that a camera has drawn on: rows from the top, colours not multiplied by their alpha. Empty
    // when there is nothing to read.
    static std::vector<uint8_t> pixels(Texture& texture);
    static std::string png(Texture& texture);
    static std::string png(const std::vector<uint8_t>& rgba, int width, int height);

    // What draws in space, before the user interface, does so between these two calls: `aim` begins an empty picture with a
    // depth and smooth edges, and after `settle` the target shows it. nullptr is the screen. `samples`: how many each pixel has.
    static void aim(Texture* target, int samples);
    static void settle(Texture* target);
    static void use(Texture& texture);  // what is drawn next shows it

private:
    friend class Texture;
    enum class Way;  // how the pixels of a quad get their colours
    static Way wayOf(const DrawList::Vertex* quad, const Texture& texture);
    static void drawQuads(const DrawList& list, Vec2 canvas);
    static void make(Texture& texture);  // gives it its place on the graphics card
    static void forget(unsigned texture);
};

}  // namespace engine
