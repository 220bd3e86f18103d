/*
 * Draws with the real renderer and compares the pictures byte by byte or pixel by pixel. Most
 * cases draw the same thing in two ways, through picture, and expect equal results, so no stored
 * pictures are needed. picture fills the background, lets the caller paint, draws and presents the
 * list, and returns the saved PNG. The window and the file name are shared, so each call
 * overwrites the file of the one before and only the returned bytes last. The Texture cases check
 * reading files and getting pixels back.
 */
#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/Format.h"

#include <gtest/gtest.h>

#include <jpeglib.h>
#include <sys/wait.h>
#include <unistd.h>
#include <cstdio>

using namespace engine;

namespace {

constexpr Vec2 kSize = {400, 300};
constexpr Color kDark = Color::hex(0x24324A), kBlue = Color::hex(0x2F6FE0);

// The picture as a PNG file; `paint` fills the list.
std::string picture(const std::function<void(DrawList&)>& paint, float pixels = 1) {
    static const bool open = Graphics::open(int(kSize.x), int(kSize.y), false);
    EXPECT_TRUE(open);
    DrawList list;
    list.clear(pixels);
    list.fill({0, 0, kSize.x / pixels, kSize.y / pixels}, Color::hex(0xE8ECF1));
    paint(list);
    Graphics::draw(list, kSize * (1 / pixels));
    Graphics::present();
    std::string path = files::cacheFolder() + "/picture.png";
    EXPECT_TRUE(Graphics::savePicture(path));
    return files::read(path).value_or("");
}

void paintAll(DrawList& list) {
    list.shadow({20, 150, 200, 120}, {0, 0, 0, .3f}, 12, 10);
    list.panel({20, 150, 200, 120}, {}, kBlue, 12, 2);
    list.text(layoutText("佐藤 翔太 Sato\n<b>128,400</b>", {.size = 26, .color = kDark}, {200, 120}), {20, 150}, {});
    list.icon("futbol-o", {250, 200, 60, 60}, kDark);
    list.pushTransform({{.9f, .3f}, {-.3f, .9f}, {80, 20}});
    list.border({0, 0, 150, 60}, kBlue, 10, 3);
    list.text(layoutText("回転", {.size = 26}, {150, 60}), {}, {});
    list.popTransform();
    // Shadow, panel, text, icon and turned border share one batch. Something that needed another
    // texture or state in between would raise the count.
    EXPECT_EQ(list.drawCalls(), 1);
}

// Fills the atlas more than once.
void paintStrangers(DrawList& list) {
    std::string text;
    // These are 2000 different characters at size 64. They don't fit into the atlas together, so
    // the drawing has to be split where the atlas starts again.
    for (char32_t c = 0x4E00; c < 0x4E00 + 2000; ++c) Format::appendUtf8(text, c);
    list.text(layoutText(text, {.size = 64, .wrap = false}, {}), {}, {});
    EXPECT_GT(list.drawCalls(), 1);
}

}  // namespace

TEST(Drawing, givesTheSamePictureInEveryProcess) {
    std::string path = files::cacheFolder() + "/other.png";
    // The child draws in a process of its own and hands its picture over as a file. It fills the
    // atlas with other characters first, so its glyphs lie elsewhere than in the parent and the
    // picture still has to be the same.
    pid_t other = fork();
    if (other == 0) {
        picture(paintStrangers);
        // The exit code is 0 when the file was written. _exit leaves the parent's handlers alone.
        _exit(!files::write(path, picture(paintAll)));
    }
    int status = -1;
    ASSERT_EQ(waitpid(other, &status, 0), other);
    ASSERT_EQ(status, 0);
    EXPECT_TRUE(picture(paintAll) == files::read(path));
}

TEST(Drawing, clipsWhateverIsDrawn) {
    const Rect area = {60, 50, 230, 150};
    std::string clipped = picture([&](DrawList& list) {
        // The inner clip only narrows the outer one: the first limits x to 60 up to 290, the
        // second y to 50 up to 200, and what remains is the area.
        list.pushClip({area.x, 0, area.width, 1000});
        list.pushClip({0, area.y, 1000, area.height});
        paintAll(list);
        list.popClip();
        list.popClip();
    });

    // The same picture made without clips: everything is painted and the four sides around the
    // area are then covered in the background colour.
    std::string covered = picture([&](DrawList& list) {
        paintAll(list);
        for (Rect side :
            {Rect{0, 0, area.x, 300}, Rect{area.right(), 0, 200, 300}, Rect{0, 0, 400, area.y}, Rect{0, area.top(), 400, 200}})
            list.fill(side, Color::hex(0xE8ECF1));
    });

    // Where a slanted edge is cut, a driver may round colours to the next step.
    auto pixels = [](const std::string& file) { return Graphics::pixels(*Texture::fromFile(file)); };
    EXPECT_TRUE(std::ranges::equal(pixels(clipped), pixels(covered), [](int a, int b) { return std::abs(a - b) <= 1; }));
}

TEST(Drawing, isMadeForThePixelsOfItsWindow) {
    auto paint = [](float units) {
        return [units](DrawList& list) {
            list.panel({20 * units, 20 * units, 100 * units, 60 * units}, {}, kBlue, 8 * units, 2 * units);
            list.text(layoutText("文字 Text", {.size = 24 * units}, {100 * units, 60 * units}), {20 * units, 20 * units}, {});
            list.icon("home", {200 * units, 50 * units, 40 * units, 40 * units}, kDark);
        };
    };
    // With 2 units to a pixel the panel starts at 40 units, which is pixel 20 as in the plain
    // picture. Text and icons must also be made for the pixels they get and not be shrunk
    // afterwards.
    EXPECT_TRUE(picture(paint(2), .5f) == picture(paint(1)));
}

TEST(Drawing, leavesAThinBarItsColor) {
    // With a border of 1 on each side a bar of 2 has no inside left, yet it has to show its fill
    // and not its border.
    const Rect bar = {50, 50, 2, 30};
    std::string edged = picture([&](DrawList& list) { list.panel(bar, kBlue, kDark, 0, 1); });
    EXPECT_TRUE(edged == picture([&](DrawList& list) { list.fill(bar, kBlue); }));
}

TEST(Drawing, greysPicturesToo) {
    constexpr uint8_t kRed[] = {255, 0, 0, 255};
    constexpr float kGrey = 76 / 255.f;
    auto texture = Texture::fromPixels(1, 1, kRed);
    const Rect area = {50, 50, 100, 100};
    std::string greyed = picture([&](DrawList& list) {
        // Greying works on what was added to the list after the mark, so the background stays as
        // it is.
        size_t mark = list.mark();
        list.picture(texture, area, {0, 0, 1, 1}, {});
        list.grey(mark);
    });
    // Pure red comes out as 76 of 255 in each channel, and that grey as a plain fill has to give
    // the same file.
    EXPECT_TRUE(greyed == picture([&](DrawList& list) { list.fill(area, {kGrey, kGrey, kGrey, 1}); }));
}

TEST(Drawing, savesThePartThatIsWanted) {
    constexpr uint8_t kRed[] = {255, 0, 0, 255};
    const Rect part = {50, 20, 1, 1};
    picture([&](DrawList& list) { list.fill(part, {1, 0, 0, 1}); });
    std::string path = files::cacheFolder() + "/part.png";
    ASSERT_TRUE(Graphics::savePicture(path, part));
    // The saved part is a single pixel, the one that was painted red. A shift by one pixel in
    // either direction would give the background instead.
    auto saved = Texture::fromFile(files::read(path).value_or(""));
    EXPECT_EQ(Graphics::pixels(*saved), std::vector<uint8_t>(kRed, kRed + 4));
}

// A grey picture looks the same once it is greyed, but is then never copied pixel by pixel.
TEST(Drawing, copiesPicturesOnlyWhereItCantBeSeen) {
    constexpr int kWidth = 60, kHeight = 40;
    std::vector<uint8_t> pixels;
    for (int i = 0; i < kWidth * kHeight; ++i) {
        // Equal channels make each pixel grey already, so greying can't change it. The shade grows
        // by 4 a column up to 236 and shows at once if the picture is shifted, mirrored or turned.
        auto shade = uint8_t(i % kWidth * 4);
        pixels.insert(pixels.end(), {shade, shade, shade, 255});
    }
    auto whole = Texture::fromPixels(kWidth, kHeight, pixels.data());
    // This is the alpha of the first pixel, so a single clear pixel makes the second texture one
    // that has to be blended.
    pixels[3] = 0;
    auto holed = Texture::fromPixels(kWidth, kHeight, pixels.data());

    // The corners go round the rectangle in the same order as the uv values of a case, so corner
    // and uv belong together by index. The size equals that of the texture, one pixel to a texel.
    const Vec2 place[] = {{50, 50}, {50, 50 + kHeight}, {50 + kWidth, 50 + kHeight}, {50 + kWidth, 50}};
    const struct {
        const char* how;
        Ref<Texture> texture;
        Vec2 uv[4];
    } cases[] = {
        {"as it is", whole, {{0, 0}, {0, 1}, {1, 1}, {1, 0}}},
        {"with a hole", holed, {{0, 0}, {0, 1}, {1, 1}, {1, 0}}},
        {"mirrored", whole, {{1, 0}, {1, 1}, {0, 1}, {0, 0}}},
        {"turned, and so stretched", whole, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}},
    };
    for (auto& [how, texture, uv] : cases) {
        auto drawn = [&](bool greyed) {
            return picture([&](DrawList& list) {
                size_t mark = list.mark();
                list.quad(texture, place, uv, {{}, {}, {}, {}});
                if (greyed) list.grey(mark);
            });
        };
        EXPECT_TRUE(drawn(false) == drawn(true)) << how;
    }
}

TEST(Texture, keepsItsColorsWhereItIsHalfClear) {
    const uint8_t kPixel[] = {255, 255, 255, 128};
    auto texture = Texture::fromPixels(1, 1, kPixel);
    // The colour has to come back as 255 and not as about 128, which it would be if it stayed
    // multiplied by its alpha.
    EXPECT_EQ(Graphics::pixels(*texture), std::vector<uint8_t>(kPixel, kPixel + 4));
}

TEST(Texture, readsPicturesAndRefusesTheRest) {
    std::string png = picture(paintAll);
    Ref<Texture> texture = Texture::fromFile(png);
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->width(), 400);
    // Drawn at its own size over the whole window, the picture that was read gives the same file
    // again.
    EXPECT_TRUE(picture([&](DrawList& list) { list.picture(texture, {0, 0, 400, 300}, {0, 0, 1, 1}, {}); }) == png);

    jpeg_compress_struct writer;
    jpeg_error_mgr errors;
    unsigned char* bytes = nullptr;
    unsigned long size = 0;

    // The error handler has to be in place before the compressor is created, since creating it can
    // already report an error.
    writer.err = jpeg_std_error(&errors);
    jpeg_create_compress(&writer);
    // The library allocates the memory for the result and leaves it to the caller, hence the free
    // once the bytes are copied.
    jpeg_mem_dest(&writer, &bytes, &size);
    writer.image_width = 16;
    writer.image_height = 8;
    writer.input_components = 3;
    writer.in_color_space = JCS_RGB;
    jpeg_set_defaults(&writer);
    jpeg_start_compress(&writer, TRUE);

    std::vector<unsigned char> row(16 * 3, 200);
    JSAMPROW rows[] = {row.data()};
    while (writer.next_scanline < 8) jpeg_write_scanlines(&writer, rows, 1);
    jpeg_finish_compress(&writer);
    jpeg_destroy_compress(&writer);
    std::string jpeg(reinterpret_cast<char*>(bytes), size);
    free(bytes);

    texture = Texture::fromFile(jpeg);
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->height(), 8);

    std::string huge = png;
    // Both sides claim to be 2147483647 long, so a reader that believed them would ask for far too
    // much memory.
    huge.replace(16, 8, "\x7F\xFF\xFF\xFF\x7F\xFF\xFF\xFF");  // width and height
    // Nothing at all, plain words, a PNG and a JPEG that break off, and the huge one: each has to
    // give no texture, without a crash.
    for (const std::string& broken : {std::string(), std::string("no picture"), png.substr(0, 500), huge, jpeg.substr(0, 100)})
        EXPECT_FALSE(Texture::fromFile(broken)) << broken.size();

    // A reader that is given no time has to give up on files that it could read otherwise.
    constexpr double kNoPatience = 0;
    for (const std::string& slow : {png, jpeg}) EXPECT_FALSE(Texture::fromFile(slow, kNoPatience)) << slow.size();
}
