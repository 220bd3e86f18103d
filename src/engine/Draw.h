#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/String.h"
#include "engine/Text.h"

#include <vector>

namespace engine {

// Pixels that can be drawn; sent to the graphics card when first used.
class Texture : public Object {
public:
    static Ref<Texture> fromPixels(int width, int height, const uint8_t* rgba);
    static Ref<Texture> fromFile(std::string_view bytes);    // PNG or JPEG; none when it can't be read
    int width() const { return mWidth; }
    int height() const { return mHeight; }
    String name;

private:
    friend class Graphics;
    int mWidth = 0, mHeight = 0;
    std::vector<uint8_t> mPixels;
    unsigned mId = 0;
};

// The user interface of one frame: quads, clipped on the CPU, from one atlas of glyphs, icons and corners.
// Everything is in canvas units, y up. A picture outside the atlas costs a draw call of its own.
class DrawList {
public:
    void clear();
    void pushClip(const Rect& area);
    void popClip();
    void pushAlpha(float alpha);         // of a group; multiplies
    void popAlpha();

    void fill(const Rect& area, Color color, float radius = 0);
    void border(const Rect& area, Color color, float radius, float width);
    void shadow(const Rect& area, Color color, float radius, float blur);
    void icon(std::string_view name, const Rect& area, Color color);     // a name of the icon font, such as "house"
    void picture(const Ref<Texture>& texture, const Rect& area, const Rect& uv, Color color);
    void text(const TextLayout& layout, Vec2 corner, Color color);       // lower left corner of its box
    // Free corners, in the order lower left, upper left, upper right, lower right.
    void quad(const Ref<Texture>& texture, const Vec2 (&corners)[4], const Vec2 (&uv)[4], const Color (&colors)[4]);

    int drawCalls() const;

private:
    friend class Graphics;
    struct Vertex {
        float x, y, u, v;
        uint32_t color;
    };
    struct Batch {
        Ref<Texture> texture;
        uint32_t first, count;
    };
    std::vector<Vertex> mVertices;
    std::vector<Batch> mBatches;
    std::vector<Rect> mClips;
    std::vector<float> mAlphas;
};

// The window or, without a display, a picture of the same size.
class Graphics {
public:
    // False, with a reason in the log, when there is no way to draw here.
    static bool open(int width, int height, bool window);
    static void resize(int width, int height);
    static Vec2 size();                                     // pixels
    static void draw(const DrawList& list, Vec2 canvas);    // stretches canvas units over the picture
    static void present();
    static bool savePicture(const std::string& path);       // what was drawn last, as PNG
};

}  // namespace engine
