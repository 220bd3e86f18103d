// What a photo of a face is laid upon: a head that can be pulled into shape, plain skins, and where the photo shows.
#include "sandbox/content/Content.h"
#include "sandbox/content/figures/Figures.h"
#include "sandbox/content/figures/Flesh.h"

#include <filesystem>

namespace content {
namespace {

// A head with the proportions of a real one, since a photo keeps them. All other heads are rounder. on() says over how many metres
// the shapes that follow blend into the others.
Clay naturalHead() {
    Clay c;
    c.on(Skull, .03f).ball(kSkullMiddle, kSkullRadii);
    c.ball({0, .078f, .03f}, {.058f, .078f, .057f});  // the face below it

    c.on(Skull, .035f).limb({.045f, .045f, .006f}, .014f, {.012f, .014f, .064f}, .014f).onBothSides();  // jaw
    c.on(Skull, .025f).ball({0, .012f, .066f}, {.019f, .015f, .017f});                                  // chin
    c.on(Skull, .03f).ball({.035f, .076f, .056f}, {.021f, .022f, .021f}).onBothSides();                 // cheeks
    c.on(Skull, .022f).ball({.026f, .128f, .073f}, {.024f, .007f, .011f}).onBothSides();                // brows

    c.on(Skull, .016f).ball({.031f, .108f, .1f}, {.019f, .0105f, .0135f}).onBothSides().carve();  // eye sockets
    c.on(Skull, .006f).ball({.031f, .107f, .0735f}, {.0135f, .0115f, .0125f}).onBothSides();      // eyeballs

    c.on(Skull, .014f).limb({0, .116f, .08f}, .0055f, {0, .071f, .101f}, .0095f);           // nose
    c.on(Skull, .007f).ball({.0095f, .067f, .088f}, {.0068f, .006f, .009f}).onBothSides();  // nostrils
    c.on(Skull, .012f).ball({0, .037f, .079f}, {.021f, .0095f, .0115f});                    // lips

    c.on(Skull, .01f).ball({.075f, .094f, -.01f}, {.0095f, .029f, .0185f}, {-12, -18, 0}).onBothSides();  // ears
    c.on(Skull, .03f).limb({0, -.02f, -.03f}, .036f, {0, .05f, -.03f}, .04f);                             // neck
    return c;
}

// The 68 marks of a face, in the usual order: the jaw from ear to ear, brows, nose, eyes, lips. Two marks below the nose, the lower
// lids and the inner edges of the lips don't pull.
struct Mark {
    Vec2 place;         // pixels of the photo that the head was modelled from
    Vec2 uv;            // the same place on the picture of the skin
    bool pulls = true;  // whether the face is bent until this mark lies where the user's photo has it
};
// clang-format off
constexpr Mark kMarks[] = {
    {{173, 199}, {.097f, .617f}}, {{174, 230}, {.07f, .525f}}, {{179, 261}, {.066f, .46f}}, {{186, 291}, {.068f, .356f}},
    {{196, 319}, {.098f, .247f}}, {{214, 344}, {.167f, .16f}}, {{238, 362}, {.269f, .11f}}, {{265, 376}, {.35f, .101f}},
    {{294, 379}, {.425f, .096f}}, {{323, 376}, {.5f, .101f}}, {{350, 362}, {.581f, .11f}}, {{373, 343}, {.683f, .16f}},
    {{390, 319}, {.752f, .247f}}, {{400, 290}, {.782f, .356f}}, {{406, 260}, {.784f, .46f}}, {{411, 229}, {.781f, .535f}},
    {{413, 198}, {.753f, .627f}}, {{196, 178}, {.166f, .634f}}, {{211, 163}, {.234f, .687f}},
    {{233, 158}, {.281f, .695f}}, {{255, 162}, {.328f, .691f}}, {{275, 171}, {.384f, .681f}},
    {{310, 171}, {.465f, .681f}}, {{330, 162}, {.522f, .691f}}, {{353, 159}, {.569f, .695f}},
    {{375, 163}, {.616f, .687f}}, {{390, 178}, {.684f, .654f}}, {{293, 199}, {.425f, .626f}},
    {{293, 219}, {.425f, .591f}}, {{293, 240}, {.425f, .523f}}, {{293, 261}, {.425f, .432f}},
    {{272, 278}, {.366f, .396f}}, {{282, 281}, {.401f, .366f}, false}, {{293, 284}, {.425f, .36f}},
    {{303, 281}, {.449f, .366f}, false}, {{313, 278}, {.484f, .396f}}, {{221, 203}, {.25f, .588f}},
    {{234, 194}, {.282f, .608f}}, {{250, 195}, {.318f, .607f}}, {{262, 206}, {.348f, .579f}},
    {{249, 210}, {.316f, .57f}, false}, {{233, 210}, {.28f, .571f}, false}, {{322, 206}, {.505f, .579f}},
    {{335, 194}, {.533f, .607f}}, {{351, 194}, {.569f, .608f}}, {{364, 203}, {.599f, .588f}},
    {{352, 209}, {.57f, .573f}, false}, {{336, 210}, {.534f, .572f}, false}, {{257, 320}, {.293f, .281f}},
    {{272, 314}, {.339f, .292f}}, {{284, 309}, {.387f, .295f}}, {{292, 313}, {.425f, .295f}},
    {{301, 310}, {.463f, .295f}}, {{314, 315}, {.514f, .292f}}, {{328, 320}, {.557f, .281f}},
    {{314, 324}, {.511f, .253f}}, {{302, 326}, {.465f, .249f}}, {{293, 326}, {.425f, .249f}},
    {{284, 326}, {.385f, .249f}}, {{272, 324}, {.341f, .253f}}, {{264, 320}, {.294f, .281f}, false},
    {{284, 321}, {.365f, .278f}, false}, {{292, 322}, {.425f, .279f}, false}, {{301, 321}, {.487f, .278f}, false},
    {{321, 321}, {.556f, .281f}, false}, {{301, 311}, {.486f, .276f}, false}, {{292, 312}, {.425f, .276f}, false},
    {{284, 311}, {.364f, .276f}, false},
};
// clang-format on
static_assert(std::size(kMarks) == 68);

// The place on the skin, or next to it, that a pixel shows on the photo from which the head was modelled. It is measured from the
// head bone.
Vec3 onHead(const Clay& clay, Vec2 pixel) {
    constexpr float kPixel = .0006f;        // metres of the face that a pixel shows
    constexpr Vec2 kHeadBone = {293, 379};  // the pixel that shows the bone, at the lower end of the chin
    // The photo counts y downwards. The head looks out of it, so x runs the other way, too.
    Vec2 place = (kHeadBone - pixel) * kPixel;

    // Goes in from the front, and remembers where it has come nearest to the skin.
    constexpr float kFirst = .14f, kLast = -.03f, kStep = .002f;  // metres before the bone
    Vec3 p = {place.x, place.y, kFirst};
    Vec3 nearest = p;
    for (; p.z > kLast; p.z -= kStep) {
        bool hasArrived = clay.at(nearest) <= 0;
        if (hasArrived) break;
        if (clay.at(p) < clay.at(nearest)) nearest = p;
    }
    return clay.surface(nearest);
}

// Each place of the skin follows the three nearest marks, whose bones come after the first one. What is far from all of them stays
// with that first bone, the head's.
void hang(engine::Mesh::Vertex& vertex, const std::vector<Vec3>& marks) {
    constexpr float kReach = .018f;    // metres at which a mark pulls a third as much as at its place
    constexpr float kHeadPull = .05f;  // how much the head's bone pulls at any place; a mark pulls by 1 at its own
    std::vector<std::pair<float, int>> pulls;
    for (size_t i = 0; i < marks.size(); ++i)
        pulls.emplace_back(std::exp(-std::pow((vertex.place - marks[i]).length() / kReach, 2.f)), int(i) + 1);
    std::sort(pulls.begin(), pulls.end(), std::greater());

    float sum = kHeadPull + pulls[0].first + pulls[1].first + pulls[2].first;
    vertex.weights[0] = 255;
    for (int i = 1; i < 4; ++i) {
        vertex.bones[i] = uint8_t(pulls[size_t(i) - 1].second);
        vertex.weights[i] = uint8_t(pulls[size_t(i) - 1].first / sum * 255);
        vertex.weights[0] = uint8_t(vertex.weights[0] - vertex.weights[i]);
    }
}

// A photo brings the shades of nose and eyes along, so our light must not add them again: normals point away from the middle of
// the head, and hardly follow its features.
constexpr Vec3 kMiddle = {0, .11f, -.01f};
constexpr float kRelief = .25f;
Vec3 mixed(Vec3 a, Vec3 b, float share) { return a + (b - a) * share; }

}  // namespace

Ref<engine::Model> makePhotoHead() {
    auto model = New<engine::Model>();
    auto mesh = New<engine::Mesh>();
    engine::Model::Surface surface{.mesh = mesh, .bones = {0}};

    constexpr int kHeadPart = 0;
    model->parts = {{.name = "head", .surface = 0}};

    // A bone at each mark that pulls.
    Clay clay = naturalHead();
    std::vector<Vec3> marks;
    for (auto& mark : kMarks)
        if (mark.pulls) marks.push_back(onHead(clay, mark.place));
    for (Vec3 place : marks) {
        surface.bones.push_back(int(model->parts.size()));
        model->parts.push_back({.name = "mark", .parent = kHeadPart, .position = place});
    }
    mesh->binds.resize(surface.bones.size());

    constexpr int kMeshParts = 1;
    Sculptor sculptor(*mesh, kMeshParts);
    auto pieceOf = [](Vec3 place, Vec3) { return int(place.z < -.02f); };  // 0 for the face, 1 for what lies behind it
    sculptor.cover(clay, {{-.1f, -.04f, -.125f}, {.1f, .25f, .12f}, .008f}, {.piece = pieceOf, .uv = onFace});
    sculptor.finish();

    for (auto& vertex : mesh->vertices) {
        hang(vertex, marks);
        vertex.normal = unit(mixed(unit(vertex.place - kMiddle), vertex.normal, kRelief));
    }
    model->surfaces = {surface};
    return model;
}

namespace {

// White where the photo shows; fades out towards the hair and the neck.
std::string mask() {
    constexpr Vec2 kCentre = {.425f, .42f};  // of the face on the picture
    constexpr Vec2 kForehead[] = {{.7f, .74f}, {.56f, .8f}, {.425f, .82f}, {.29f, .8f}, {.14f, .74f}};  // has no marks
    Brush brush(256, 256);
    brush.rect(0, 0, 1, 1).fill(Color::hex(0));

    for (int i = 0; i < 12; ++i) {
        std::vector<Vec2> edge;
        float inset = .02f + .012f * float(i);  // each outline is a little smaller, and makes its inside brighter
        float size = 1 - inset * 2;
        auto add = [&](Vec2 uv) {
            Vec2 place = kCentre + (uv - kCentre) * size;
            edge.push_back({place.x, 1 - place.y});  // a brush counts y downwards
        };
        for (int mark = 0; mark < 17; ++mark) add(kMarks[mark].uv);  // the jaw
        for (Vec2 place : kForehead) add(place);
        brush.polygon(edge).fill({1, 1, 1, .28f});
    }
    return brush.png();
}

std::string iconMask() {
    Brush brush(128, 128);
    brush.rect(0, 0, 1, 1).fill(Color::hex(0));
    brush.rect(.02f, .02f, .96f, .96f, .16f).fill({1, 1, 1, 1});
    return brush.png();
}

// Stands in for a photo in samples.
std::string reference() {
    constexpr int kWidth = 586, kHeight = 480;
    constexpr Color kSkin = Color::hex(0xE0AE88), kHair = Color::hex(0x33241B);
    Brush brush(kWidth, kHeight);
    auto through = [&](int first, int last) -> Brush& {
        std::vector<Vec2> points;
        for (int i = first; i <= last; ++i) points.push_back(kMarks[i].place * (1.f / kWidth));
        return brush.polygon(points);
    };

    brush.rect(0, 0, 1, 1).fill(Color::hex(0x6F8296));
    brush.rect(.38f, .5f, .24f, .4f).fill(dark(kSkin, .2f));  // the neck
    brush.circle(.5f, .3f, .225f).fill(kHair);
    brush.circle(.5f, .34f, .205f).fill(kSkin);  // the head above the jaw

    through(0, 16).fill(kSkin, dark(kSkin, .08f));  // the jaw
    for (int brow : {17, 22}) through(brow, brow + 4).fill(kHair);

    for (int eye : {36, 42}) {
        Vec2 middle = (kMarks[eye + 1].place + kMarks[eye + 4].place) * (.5f / kWidth);  // between two marks that face each other
        brush.circle(middle.x, middle.y, .065f).glow(Color::hex(0x5A3420, .4f));
        through(eye, eye + 5).keepPath().fill(Color::hex(0xF2EEE8));
        brush.stroke(kHair, .004f);
        brush.circle(middle.x, middle.y, .014f).fill(kHair);
    }

    through(30, 35).fill(dark(kSkin, .05f), dark(kSkin, .45f));  // the nose
    through(48, 59).fill(Color::hex(0xA85A50));                  // the lips
    return brush.jpeg();
}

}  // namespace

// The model stays where its package has installed it: a copy would take 100 MB in each clone.
void makeFaceModel(const std::string& folder) {
    auto model = std::filesystem::canonical("/usr/share/dlib/shape_predictor_68_face_landmarks.dat");
    std::filesystem::create_symlink(model, folder + "/face_landmarks.dat");
}

void makePhotoFace(const std::string& folder) {
    Packer to(folder);
    to.begin("photo_face");
    to.add("head", *makePhotoHead());

    std::string marks;
    for (auto& m : kMarks) {
        auto thousandths = [](float share) { return int(std::lround(share * 1000)); };
        marks += std::string(Format::text(
            "{0} {1} {2} {3} {4}\n", int(m.place.x), int(m.place.y), thousandths(m.uv.x), thousandths(m.uv.y), int(m.pulls)));
    }
    to.add("marks", engine::AssetKind::Data, marks);

    // The palette begins with the grey of a doll, which is left out. The names count from 0 all the same.
    constexpr int kSkins = 6;
    for (int skin = 1; skin <= kSkins; ++skin)
        to.add(Format::text("skin_{0}", skin - 1), engine::AssetKind::Picture, paintFace({.skin = skin, .bare = true}));

    to.add("mask", engine::AssetKind::Picture, mask());
    to.add("icon_mask", engine::AssetKind::Picture, iconMask());
    to.add("reference", engine::AssetKind::Picture, reference());
    to.end();
}

}  // namespace content
