#pragma once

#include "engine/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

typedef struct _cairo cairo_t;

namespace content {

// Draws one picture, with the vector library. Places count from the upper left corner; 1 is the width of the picture.
class Brush {
public:
    // Width and height are pixels. A background goes on at both sides, which only a wide window shows. Each of these sides is
    // `sideWidth` times as wide as the picture itself.
    Brush(int width, int height, float sideWidth = 0);
    ~Brush();
    Brush(const Brush&) = delete;
    float height() const { return mHeight; }
    float left() const { return -mSideWidth; }
    float right() const { return 1 + mSideWidth; }

    // `words` are in Japanese, English and Chinese. Returns those that this picture is to show.
    std::string_view inLanguage(const std::string_view (&words)[3]);
    int language = 1;       // the place in `words`; 1 is English
    bool hasWords = false;  // whether the picture shows words, so that each language needs one of its own

    // The functions that return the brush add to its path. What paints a path also ends it, unless keepPath() stands before.
    Brush& rect(float x, float y, float width, float height, float radius = 0);
    Brush& band(float y, float height) { return rect(left(), y, right() - left(), height); }  // from edge to edge
    Brush& circle(float x, float y, float radius);
    Brush& arc(float x, float y, float radius, float from, float to);  // in degrees, clockwise from the right
    Brush& polygon(const std::vector<Vec2>& points);
    // A closed curve in pieces. After its start, each piece has three points: two that it bends towards, and its end.
    Brush& curve(const std::vector<Vec2>& points);
    // `inner`: how far out the corners between the points lie, as a share of the radius.
    Brush& star(float x, float y, float radius, int points = 5, float inner = .4f);
    Brush& icon(std::string_view name, float x, float y, float size);  // an icon of the icon font; x and y are its middle
    // x and y are its middle. What would be wider than `widest` is written smaller; 10 is wider than any text.
    Brush& text(std::string_view words, float x, float y, float size, float widest = 10);
    void fill(Color color);
    void fill(Color top, Color bottom);  // from the top of the path to its foot
    void stroke(Color color, float width);
    void glow(Color color);  // fades from its middle to nothing
    Brush& keepPath();       // keeps the path for the next use

    void clip();  // paints only within the path, until unclip
    void unclip();
    void shadow(float depth);                                // draws the path's shadow, and keeps the path
    void turn(float degrees, float x = .5f, float y = .5f);  // turns all that follows around this point; -degrees turns it back
    // Paints pixels over the whole picture: rows from the top, each pixel 0xAARRGGBB with its colours multiplied by its alpha.
    void picture(int width, int height, const std::vector<uint32_t>& pixels);
    std::vector<uint32_t> pixels() const;  // what has been painted, in the same form
    int pixelWidth() const;                // of a row in pixels(), with both sides

    std::string png() const;
    std::string jpeg() const;

private:
    void setColor(Color color);
    void paint();
    cairo_t* mCairo;
    float mHeight, mSideWidth;
    bool mKeep = false;
};

// A row of numbers that depends on its name alone.
class Dice {
public:
    explicit Dice(std::string_view name) {  // begins with the name's hash, FNV-1a
        for (char c : name) mState = (mState ^ uint8_t(c)) * 1099511628211u;
    }
    int roll(int count) {  // from 0 to count - 1, by a linear congruential generator
        mState = mState * 6364136223846793005u + 1442695040888963407u;
        return int((mState >> 33) % uint64_t(count));
    }
    float between(float from, float to) { return from + (to - from) * float(roll(10001)) / 10000; }
    template <class T, size_t N>
    const T& pick(const T (&all)[N]) {
        return all[size_t(roll(int(N)))];
    }

private:
    uint64_t mState = 14695981039346656037u;
};

inline Color mixed(Color a, Color b, float share) {
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share, a.a + (b.a - a.a) * share};
}
inline Color light(Color color, float share = .3f) { return mixed(color, {1, 1, 1, color.a}, share); }
inline Color dark(Color color, float share = .3f) { return mixed(color, {0, 0, 0, color.a}, share); }

}  // namespace content
