/*
 * Makes heads and skins from painted photos and checks shapes, colours and stored files. Marks
 * shape the mesh in shapeHead, layOnSkin carries the photo to the texture, likestSkin picks a skin
 * and blend joins the two; these steps are tested alone, and then Head is saved, loaded and
 * deleted under a player's id. No face is searched for: the marks come from the Pattern itself, so
 * it is known beforehand where each spot has to arrive.
 */
#include "chara3d/PhotoHead.h"

#include "api/ColorDef.h"
#include "engine/Files.h"
#include "engine/space/Model.h"
#include "tests/Log.h"

#include <gtest/gtest.h>

using namespace Palvo::Base::PhotoVantu;
using engine::Texture;

namespace {

constexpr int kSize = 600;

// The places of the pattern's own marks. A head shaped with them is the pattern's head, which
// makes them the baseline for the other shapes.
Marks usual(const Pattern& p) {
    Marks marks;
    for (auto& mark : p.marks) marks.push_back(mark.place);
    return marks;
}

// A photo that is brown all over, with a red spot at each of these places.
Ref<Texture> photo(const Marks& spots, float radius = 9) {
    // Filled with 255 so that the alpha is opaque; the loop below writes only the three colours.
    std::vector<uint8_t> pixels(size_t(kSize) * kSize * 4, 255);
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x) {
            uint8_t* p = &pixels[size_t(y * kSize + x) * 4];
            p[0] = 180;
            p[1] = 130;
            p[2] = 100;
            for (Vec2 spot : spots)
                if ((Vec2{float(x), float(y)} - spot).length() < radius) {
                    p[0] = 255;
                    p[1] = p[2] = 0;
                }
        }
    return Texture::fromPixels(kSize, kSize, pixels.data());
}

std::array<int, 3> colorAt(Texture& texture, Vec2 uv) {
    auto pixels = engine::Graphics::pixels(texture);
    // v runs upwards while the rows run downwards: in a texture of 100 by 100, {.25, .75} is row
    // 25 and column 25. uv.x must stay below 1 and uv.y above 0, or the index leaves its row or
    // the picture.
    size_t at =
        (size_t((1 - uv.y) * float(texture.height())) * size_t(texture.width()) + size_t(uv.x * float(texture.width()))) * 4;
    return {pixels[at], pixels[at + 1], pixels[at + 2]};
}

// Compares vertices by their index, so both meshes must have them in the same number and order.
float greatestMove(const engine::Mesh& a, const engine::Mesh& b) {
    float most = 0;
    for (size_t i = 0; i < a.vertices.size(); ++i) most = std::max(most, (a.vertices[i].place - b.vertices[i].place).length());
    return most;
}

}  // namespace

TEST(PhotoHeads, neitherSizeNorTiltOfThePhotoShapeThem) {
    auto p = Pattern::load();
    ASSERT_TRUE(p);
    Marks marks = usual(*p);
    Marks tilted;
    // A turn, as .8 * .8 + .6 * .6 = 1, then a scale and a shift: {10, 0} becomes {8, 6}, then
    // {13.6, 10.2}, then {313.6, -29.8}.
    for (Vec2 m : marks) tilted.push_back(Vec2{m.x * .8f - m.y * .6f, m.x * .6f + m.y * .8f} * 1.7f + Vec2{300, -40});
    EXPECT_LT(greatestMove(*shapeHead(*p, tilted), *p->head), 1e-4f);
    for (size_t i = 0; i < 6; ++i) EXPECT_NEAR(featureValues(tilted)[i], featureValues(marks)[i], 1e-4f);

    // A longer chin is lower on the head, and nothing else moves far.
    Marks longer = marks;
    // y grows downwards in the photo but upwards in the mesh, so adding 30 here has to lower the
    // chin there.
    for (int chin = 6; chin <= 10; ++chin) longer[size_t(chin)].y += 30;
    auto shaped = shapeHead(*p, longer);
    auto lowest = [](const engine::Mesh& mesh) {
        float y = 1;
        // Only the front of the head counts, so that nothing further back is taken for the chin.
        for (auto& v : mesh.vertices)
            if (v.place.z > .04f) y = std::min(y, v.place.y);
        return y;
    };
    EXPECT_LT(lowest(*shaped), lowest(*p->head) - .004f);
    EXPECT_LT(greatestMove(*shaped, *p->head), .03f);
}

TEST(PhotoHeads, haveThePhotosFaceWhereTheSkinHasOne) {
    auto p = Pattern::load();
    Marks marks = usual(*p);
    // Each mark that pulls arrives at its place, also those that lie close together.
    for (size_t i : {31, 39, 48, 57})
        EXPECT_LT(colorAt(*layOnSkin(*p, *photo({marks[i]}, 2.5f), marks), p->marks[i].uv)[1], 60) << i;
    auto shot = layOnSkin(*p, *photo({marks[30], marks[8]}), marks);
    EXPECT_GT(colorAt(*shot, p->marks[30].uv)[0], 240);
    EXPECT_LT(colorAt(*shot, p->marks[30].uv)[1], 60);
    // Away from both spots the brown must remain, so the red isn't smeared over the face.
    EXPECT_GT(colorAt(*shot, {.425f, .55f})[1], 100);

    // Outside of the face, the skin is as it was; the sliders change the face alone.
    int skin = likestSkin(*p, *shot);
    auto plain = blend(*p, *shot, skin, {});
    auto bright = blend(*p, *shot, skin, {.brightness = 10});
    EXPECT_EQ(colorAt(*plain, {.95f, .05f}), colorAt(*p->skins[size_t(skin)], {.95f, .05f}));
    EXPECT_GT(colorAt(*bright, {.425f, .55f})[1], colorAt(*plain, {.425f, .55f})[1] + 20);
    EXPECT_EQ(colorAt(*bright, {.95f, .05f}), colorAt(*plain, {.95f, .05f}));
}

TEST(PhotoHeads, haveTheSkinThatTheFaceIsNearestTo) {
    auto p = Pattern::load();
    for (int skin = 0; skin < int(p->skins.size()); ++skin) {
        Color shown = ColorDef::GetSkinColor(skin + 1);
        std::vector<uint8_t> pixels;
        // Adds a grain from -4 to 4 to each part, so 200 becomes 196 to 204. The limit of 255
        // keeps light colours from wrapping around to dark ones. GetSkinColor counts from 1, the
        // skins from 0.
        for (int i = 0; i < 64 * 64; ++i)
            for (float part : {shown.r, shown.g, shown.b, 1.f})
                pixels.push_back(uint8_t(std::min(part * 255 + float(i % 9 - 4), 255.f)));
        EXPECT_NEAR(likestSkin(*p, *Texture::fromPixels(64, 64, pixels.data())), skin, 1);  // two have nearly the same red
    }
}

TEST(PhotoHeads, areKeptByTheirPlayer) {
    expectError("Json Type Mismatch");
    auto p = Pattern::load();
    // Too large for 32 bits, so an id that is cut short anywhere would miss the folder named
    // below.
    constexpr int64_t kId = 9'000'000'001;
    auto made = New<Head>();
    // There is nothing to save until SetDetection has accepted a full set of marks; five are too
    // few.
    EXPECT_FALSE(made->Save(kId));
    EXPECT_FALSE(made->SetDetection(photo({}), Marks(5)));
    ASSERT_TRUE(made->SetDetection(photo({}), usual(*p)));
    EXPECT_TRUE(made->Save(kId));
    auto kept = New<Head>();
    EXPECT_FALSE(kept->Load(kId + 1));
    ASSERT_TRUE(kept->Load(kId));
    EXPECT_EQ(kept->GetModel()->surfaces[0].mesh->vertices.size(), p->head->vertices.size());
    EXPECT_LT(greatestMove(*kept->GetModel()->surfaces[0].mesh, *made->GetModel()->surfaces[0].mesh), 1e-5f);
    EXPECT_TRUE(kept->LoadForEdit(kId));

    std::string folder = files::dataFolder() + "/RorizIrodi/dat_9000000001";
    auto skinOf = [](Head& head) { return engine::Graphics::pixels(*head.GetModel()->materials[0]->GetTexture("_MainTex")); };
    ASSERT_TRUE(kept->Load(kId));
    EXPECT_EQ(skinOf(*kept), skinOf(*made));
    // Read as an ordinary texture, the file yields zeros for the colours too. Load gave the right
    // skin just before, so it can't take the colours from such a texture.
    auto stored = engine::Graphics::pixels(*Texture::fromFile(*files::read(folder + "/texture.png")));
    EXPECT_EQ(std::ranges::count(stored, 0), stored.size()) << "the file has an alpha of 0 everywhere";

    EXPECT_TRUE(files::read(folder + "/model.dat")->starts_with(R"({"Vert":[{"x":)"));
    // A vertex without all its parts, a list that isn't closed and an empty file: each must make
    // Load fail rather than give half a head.
    for (const char* broken : {"{\"Vert\":[{\"x\":1}]}", "[", ""}) {
        files::write(folder + "/model.dat", broken);
        EXPECT_FALSE(kept->Load(kId)) << broken;
    }
    EXPECT_TRUE(Icon::Save(kId, *photo({})));
    auto icon = Icon::Load(kId);
    ASSERT_TRUE(icon);
    auto pixels = engine::Graphics::pixels(*icon);
    EXPECT_EQ(pixels[3], 0);  // round at its corners
    // Deletes the icon along with the head's folder, although the icon was saved by a call of its
    // own.
    Head::Delete(kId);
    EXPECT_FALSE(files::exists(folder));
    EXPECT_FALSE(Icon::Load(kId));
}

TEST(PhotoHeads, anIconIsAsOpaqueAsItsMaskUnlessThePictureIsFaint) {
    constexpr int kSide = 128;
    // The limit lies between 32 and 33: up to 32 the picture's own alpha stays, above it the
    // mask's counts, which is 255 in the middle. The index below is row 64, column 64.
    for (auto [alpha, expected] : {std::pair{32, 32}, {33, 255}, {0, 0}}) {
        std::vector<uint8_t> pixels(kSide * kSide * 4, uint8_t(alpha));
        auto icon = cutIcon(*Pattern::load(), *Texture::fromPixels(kSide, kSide, pixels.data()));
        EXPECT_EQ(engine::Graphics::pixels(*icon)[(kSide * kSide / 2 + kSide / 2) * 4 + 3], expected);
    }
}

TEST(PhotoHeads, softEdgesOfAPersonKeepTheirColor) {
    constexpr Vec2 kMiddle = {.5f, .5f};
    const uint8_t kHalfClear[] = {100, 100, 100, 128}, kBlack[] = {0, 0, 0, 255};
    auto edge = Texture::fromPixels(1, 1, kHalfClear);
    // The colour stays 100 here, and half the alpha must not darken it. Laid on black it becomes
    // 100 * 128 / 255, about 50.
    EXPECT_NEAR(colorAt(*cutIcon(*Pattern::load(), *edge), kMiddle)[0], 100, 1);
    EXPECT_NEAR(colorAt(*combine(*edge, *Texture::fromPixels(1, 1, kBlack)), kMiddle)[0], 50, 1);

    // A picture file in place of a camera is laid on black.
    std::string path = files::cacheFolder() + "/edge.png";
    files::write(path, engine::Graphics::png(*edge));
    engine::Webcam::Frame photo;
    engine::Webcam(path, 1, 1, 1).read(photo);
    ASSERT_EQ(photo.rgba.size(), 4);
    EXPECT_NEAR(photo.rgba[0], 50, 1);
    EXPECT_EQ(photo.rgba[3], 255);
}
