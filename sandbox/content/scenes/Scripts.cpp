// The event scenes, family by family. The picture is upright, so people stand behind each other rather than side by side.
#include "sandbox/content/scenes/Scripts.h"

namespace content {
namespace {

using enum SCENE_ACTORTYPE_ID;
using G = Gesture;

// MN… are the people whom a scene is about, SB… those beside them, and W… and L… the others of the side that has scored and of
// the beaten one. UMP is the referee.

// In the braces, times come first. Somebody's part is his way, in steps {time, x, z, direction}, and his gestures. A shot has its
// subject, and the ends of the camera's way, as seen from that. following() makes a subject of a point so many metres above
// somebody's feet.

Part standing(float x, float z, float turn, std::vector<Cue> cues) { return {{{0, x, z, turn}}, std::move(cues)}; }

// Walks or runs straight ahead, so many metres in so many seconds.
Part strolling(float x, float z, float turn, float metres, float seconds, std::vector<Cue> cues = {}) {
    Vec3 to = Vec3(x, 0, z) + sandbox::matches::turned({0, 0, metres}, turn);
    return {{{0, x, z, turn}, {seconds, to.x, to.z, turn}}, std::move(cues)};
}

// ---- Before the match

// Two files come out of the tunnel, which is at the halfway line on the side of -x.
Script entrance(const SceneActorAssign& scene) {
    constexpr float kPace = 1.35f;    // metres a second
    constexpr float kApart = 1.5f;    // metres from one to the next
    constexpr float kFirst = -17.5f;  // where the first of each file begins, counted along the halfway line
    constexpr float kBeside = .55f;   // metres from the halfway line to each file
    Script s{7};
    auto [x, z, rot] = scene.scene_play_pos;
    auto inScene = [=](Vec3 way) { return sandbox::matches::turned(way, -rot); };  // a way on the pitch, as the scene counts it

    constexpr SCENE_ACTORTYPE_ID kFiles[2][3] = {{MN1, MN2, MN3}, {SB1, SB2, SB3}};
    for (int file : {0, 1})
        for (int i = 0; i < 3; ++i) {
            float side = file ? kBeside : -kBeside;
            Vec3 start = inScene({kFirst - kApart * float(i) - x, 0, side - z});

            // The one in the middle greets the crowd.
            std::vector<Cue> cues;
            if (i == 1) cues = {{3.4f + float(file), file ? G::Applaud : G::Wave}, {6, G::None}};
            s.parts[kFiles[file][i]] = strolling(start.x, start.z, 90 - rot, kPace * s.length, s.length, cues);
        }

    auto middle = [a = following(s.parts[MN1]), b = following(s.parts[SB1])](float time) { return (a(time) + b(time)) * .5f; };
    auto aboveThem = [=](float time) { return middle(time) + Vec3(0, 3, 0); };  // the first shot looks there, not at its subject
    s.shots = {{0, middle, inScene({26, 9, -12}), inScene({11, 2.5f, -4}), aboveThem},
        {2.4f, middle, inScene({4.2f, -.1f, .5f}), inScene({3.4f, .2f, -.3f})},
        {4.9f, following(s.parts[MN1], 1.35f), inScene({2.2f, .2f, -1.3f}), inScene({2, .3f, -.8f})}};
    return s;
}

// In lineUp() and faceOff(), a panel covers the lower half of the picture, so the camera aims low.
constexpr float kBelowPanel = .8f;

Script lineUp() {
    Script s{5};
    int i = 0;
    for (auto [role, gesture] : {std::pair{MN1, G::Attention}, {MN2, G::HandOnHeart}, {SB1, G::Attention}, {SB2, G::ArmsFolded},
             {MN3, G::Attention}, {SB3, G::HandOnHeart}, {SB4, G::Attention}}) {
        s.parts[role] = standing(1.2f - .8f * float(i), 0, 0, {{0, gesture}});
        ++i;
    }
    s.shots = {{0, [](float time) { return Vec3(1.1f - .42f * time, kBelowPanel, 0); }, {.9f, .6f, 2.4f}, {.4f, .6f, 2.5f}}};
    return s;
}

Script faceOff() {
    Script s{4.5f};
    // The home side is on the left of the picture, as in the panel below it.
    s.parts[MN1] = {{{0, 1.7f, 0, -90}, {1.3f, .45f, 0, -90}}, {{1.1f, G::Handshake}, {3.4f, G::None}}};
    s.parts[SB2] = {{{0, -1.7f, 0, 90}, {1.3f, -.45f, 0, 90}}, {{1.1f, G::Handshake}, {3.4f, G::None}}};
    s.parts[MN2] = standing(1, -1.7f, -50, {{0, G::ArmsFolded}});
    s.parts[SB1] = standing(-1, -1.7f, 50, {{0, G::Applaud}});
    s.shots = {{0, fixed({0, kBelowPanel - .1f, 0}), {.6f, .6f, 3.7f}, {-.3f, .6f, 2.8f}}};
    return s;
}

Script warmUp() {
    Script s{4};
    s.parts[MN1] = standing(0, 0, 10, {{0, G::Stretch}});
    s.parts[MN2] = standing(-1, -1.8f, 20, {{0, G::Jump}});
    s.parts[MN3] = standing(1.2f, -2.6f, -20, {{0, G::Talk}});
    for (int i = 0; i < 3; ++i)
        s.parts[SCENE_ACTORTYPE_ID(int(SB1) + i)] = strolling(-5 - float(i), -5 - float(i), 90, 11, s.length);
    s.ball = {.4f, .15f, .6f};
    s.shots = {{0, fixed({0, 1.1f, 0}), {-1, .2f, 4}, {1, .2f, 3.4f}}};
    return s;
}

// The camera goes round the stadium, from another place and height in each view. Nobody is in it.
Script stadium(int view) {
    Script s{5};
    auto round = [=](float degrees) {
        return sandbox::matches::turned({0, 3 + 2 * float(view % 4), 14}, float(view) * 72 + degrees);
    };
    s.shots = {{0, fixed({0, 3, 0}), round(0), round(35)}};
    return s;
}

// ---- Stoppages

Script booking(const SceneActorAssign& scene) {
    auto [first, second] = scene.card;
    bool isTwice = second.card_type != CARD_TYPE::NONE;
    bool isOff = isTwice || first.card_type == CARD_TYPE::RED;
    constexpr float kFirstShown = 1.67f;                          // when the first card is seen; a mere warning takes as long
    float shown = isTwice ? second.visible_timing : kFirstShown;  // when the last one is
    Script s{shown + (isOff ? 3 : 2.3f)};

    std::vector<Cue> referee = {{0, G::Whistle}, {1.2f, G::Talk}};  // a mere warning
    if (first.card_type != CARD_TYPE::NONE) referee = {{0, G::Whistle}, {1.15f, G::Pocket}, {1.65f, G::ShowCard}};
    if (isTwice) referee.insert(referee.end(), {{shown - .5f, G::Pocket}, {shown, G::ShowCard}});
    if (isOff) referee.push_back({shown + 1, G::SendOff});

    s.parts[UMP] = {{{0, 0, -3, 0}, {1.2f, 0, -.7f, 0}}, referee};
    s.parts[SB1] = standing(0, .75f, 180, {{0, G::Plead}, {2, isOff ? G::HandsOnHead : G::Protest}});
    if (isOff) {  // he walks away, and the last shot follows him
        s.parts[SB1] = {
            {{0, 0, .75f, 180}, {shown + 1.2f, 0, .75f, 180}, {shown + 1.9f, -.3f, .9f, 290}, {s.length, -1.3f, 1.4f, 300}},
            {{0, G::Plead}, {shown + .3f, G::HandsOnHead}, {shown + 1.4f, G::Dejected}}};
    }

    s.shots = {{0, fixed({0, 1.15f, 0}), {2.2f, .4f, 3.6f}, {1.9f, .3f, 3}},
        {1.5f, fixed({.1f, 1.45f, -.7f}), {1.8f, -.1f, 1.6f}, {1.55f, -.1f, 1.45f}},
        {shown + 1.1f, fixed({-.15f, 1.25f, .4f}), {-.9f, .4f, -3.3f}, {-1.2f, .4f, -3.3f}}};
    if (isOff) s.shots.back() = {shown + 1.5f, fixed({-.3f, 1.25f, .3f}), {1.2f, .3f, 3.9f}, {.5f, .3f, 4.3f}};
    return s;
}

Script injury() {
    Script s{4};
    s.parts[MN1] = standing(0, 0, 0, {{0, G::Hurt}});
    s.parts[SB1] = {{{0, -1.9f, -2.4f, 40}, {1.5f, -.75f, -1, 35}}, {{0, G::Plead}, {2.4f, G::HandsOnHead}}};
    s.parts[SB2] = {{{0, 3, -1.9f, -60}, {1.2f, .8f, -.2f, -65}}, {{1.15f, G::Tend}}};
    s.shots = {{0, fixed({0, .75f, -.2f}), {-.4f, 1.2f, 4.2f}, {.2f, .8f, 3.5f}},
        {2.2f, fixed({.15f, .6f, .1f}), {-1, .2f, 2.1f}, {-.6f, .2f, 1.9f}}};
    return s;
}

// At the touchline: the substitute waits for the one who comes off.
Script substitution() {
    Script s{4.4f};
    s.parts[MN1] = {{{0, 0, .4f, 0}, {2.4f, 0, .4f, 0}, {3, -.5f, 1.2f, -10}, {4.4f, -.7f, 5.6f, 0}},
        {{0, G::Jump}, {.7f, G::Applaud}, {1.5f, G::HighFive}, {2.3f, G::None}}};
    s.parts[MN2] = {
        {{0, .3f, 5.4f, 180}, {1.8f, 0, 1.12f, 180}, {2.4f, 0, 1.12f, 180}, {3.2f, .6f, .6f, 130}, {4.4f, 1.8f, 0, 110}},
        {{0, G::ApplaudCrowd}, {1.5f, G::HighFive}, {2.3f, G::None}}};
    s.shots = {{0, following(s.parts[MN2]), {2, .3f, -2.8f}, {3, .3f, -1.4f}},
        {2.5f, following(s.parts[MN1]), {-1.6f, .3f, 3.2f}, {-1, .2f, 2.9f}}};
    return s;
}

// ---- After the match

Script victory() {
    Script s{5};
    s.parts[MN1] = standing(.1f, -1.6f, 0, {{0, G::Jump}});
    s.parts[MN2] = standing(0, 0, 0, {{0, G::Cheer}, {1.6f, G::FistPump}, {3.2f, G::Punch}});
    s.parts[MN3] = standing(-2, -4, 10, {{0, G::ApplaudCrowd}});
    s.parts[SB1] = {{{0, -3.4f, -3.5f, 40}, {1.3f, -.95f, -.7f, 25}}, {{0, G::Cheer}, {1.4f, G::Jump}}};
    s.parts[SB2] = {{{0, 3, -4.4f, -30}, {1.6f, 1, -.8f, -25}}, {{0, G::Aeroplane}, {1.7f, G::Jump}}};
    s.parts[SB3] = strolling(1.6f, -6, -8, 3.4f, s.length, {{0, G::ApplaudCrowd}});
    s.parts[SB4] = strolling(-1, -7, 5, 3, s.length, {{0, G::Wave}});
    s.shots = {{0, fixed({0, 1.2f, -.5f}), {-1.6f, -.3f, 5.8f}, {.4f, 0, 4.6f}},
        {3, fixed({0, 1.4f, 0}), {1, -.5f, 3.1f}, {-.6f, -.4f, 2.9f}}};
    return s;
}

Script defeat() {
    Script s{5};
    s.parts[MN1] = standing(-1, -2, 30, {{0, G::Sit}});
    s.parts[MN2] = standing(0, 0, 0, {{0, G::HandsOnHead}, {1.6f, G::Despair}});
    s.parts[SB1] = {{{0, 1.5f, -3, -15}, {3, .75f, -.5f, -40}}, {{0, G::Dejected}, {3, G::Talk}}};
    s.parts[SB2] = standing(.3f, -4.5f, -40, {{0, G::Winded}});
    s.shots = {{0, fixed({0, 1, -.4f}), {.8f, .9f, 5}, {0, .5f, 3.9f}},
        {2.8f, fixed({.15f, .9f, 0}), {-1.2f, -.1f, 2.7f}, {-.8f, 0, 2.4f}}};
    return s;
}

Script draw() {
    Script s{5};
    s.parts[MN1] = strolling(-1.2f, -4.4f, 5, 2, s.length, {{0, G::ApplaudCrowd}});
    s.parts[MN2] = {{{0, -1.6f, -.3f, 80}, {1.5f, -.36f, 0, 90}, {3.2f, -.36f, 0, 90}, {4, -.36f, .1f, 10}},
        {{1.4f, G::HighFive}, {2.6f, G::ApplaudCrowd}}};
    s.parts[MN3] = {{{0, 1.5f, -.4f, -80}, {1.5f, .36f, 0, -90}, {3.2f, .36f, 0, -90}, {4, .36f, .1f, -10}},
        {{1.4f, G::HighFive}, {2.6f, G::Wave}}};
    s.parts[SB1] = standing(1.2f, -2.6f, -20, {{0, G::Winded}, {2.5f, G::Dejected}});
    s.parts[SB2] = strolling(.4f, -7, 0, 3, s.length, {{0, G::Applaud}});
    s.parts[SB3] = strolling(-3, -6, 60, 4, s.length);
    s.shots = {{0, fixed({0, 1.15f, 0}), {-1, .4f, 5.2f}, {.5f, .2f, 3.6f}}};
    return s;
}

// At its end, the match shows it again from kLoopStart. Every gesture fits into kLoop a whole number of times, so that
// nobody is seen to begin anew.
Script ceremony() {
    constexpr float kLoopStart = 1.63f, kLoop = 4;  // seconds
    Script s{kLoopStart + kLoop};
    s.parts[MN1] = standing(0, .3f, 0, {{0, G::HoldTrophy}, {1.1f, G::LiftTrophy}});
    s.parts[MN2] = standing(-.8f, 0, 12, {{0, G::Applaud}, {1.15f, G::Jump}});
    s.parts[MN3] = standing(.8f, 0, -12, {{0, G::Applaud}, {1.3f, G::Jump}});
    s.parts[SB1] = standing(-1.45f, -.6f, 18, {{0, G::Applaud}, {1.2f, G::Cheer}});
    s.parts[SB2] = standing(1.45f, -.6f, -18, {{0, G::Applaud}, {1.25f, G::ApplaudCrowd}});
    for (auto& [role, part] : s.parts) part.floor = kPodiumHeight;
    s.shots = {{0, following(s.parts[MN1], 1.2f), {.7f, 0, 1.9f}, {.3f, -.1f, 1.7f}},
        {1.1f, fixed({0, 1.35f, 0}), {-1.2f, -.3f, 3}, {0, .4f, 4.3f}}};
    return s;
}

// Those who are only seen behind the scorer after a goal: team-mates come up from behind, the beaten stand about.
void addOnlookers(Script& s) {
    for (int i = 0; i < 4; ++i) {
        float side = i % 2 ? 1 : -1;
        float back = float(i);
        s.parts[SCENE_ACTORTYPE_ID(int(W1) + i)] =
            strolling(side * (2.5f + back), -17 - back, -side * 5, 11, s.length, {{0, i < 2 ? G::Cheer : G::None}});
        s.parts[SCENE_ACTORTYPE_ID(int(L1) + i)] =
            standing(-side * (3 + back * 1.3f), -6 - 2.5f * back, side * 70, {{0, i % 2 ? G::Dejected : G::HandsOnHead}});
    }
    s.parts[GK] = standing(5, -11, -40, {{0, G::Sit}});
    s.ball = {5.8f, .15f, -12};
}

}  // namespace

// ---- Goals

Script celebration(const Celebration& how, Lens lens) {
    Script s{5.2f};
    bool slides = how.finale == G::KneeSlide;
    bool vaults = how.finale == G::Somersault;

    // Who slides or turns a somersault begins while he still runs, and comes to a stop later.
    std::vector<Cue> scorer = {{0, how.running}, {kFinale, how.finale}, {4.1f, slides ? how.finale : G::Cheer}};
    if (slides) scorer[1].time = 1.45f;
    if (vaults) scorer = {{0, how.running}, {1.35f, how.finale}, {2.2f, G::Flex}, {4.1f, G::Cheer}};
    s.parts[MN1] = {{{0, -1.6f, -8, 18}, {1.4f, -.2f, -2, 6}, {slides || vaults ? 2.4f : 2.1f, 0, 0, 0}}, scorer};

    // Team-mates come running from behind, each to his place beside the scorer. They set out further apart, and end facing him.
    struct Mate {
        SCENE_ACTORTYPE_ID role;
        float x, z, arrives;
        Gesture there;
    };
    for (auto [role, x, z, arrives, there] : {Mate{SB1, -.8f, -.6f, 3.6f, G::Hug}, {SB2, .85f, -.7f, 3.9f, G::Jump},
             {SB3, .1f, -1.5f, 4.3f, G::Jump}, {MN2, -1.5f, -1.5f, 4.1f, G::Applaud}, {MN3, 1.6f, -1.7f, 4.4f, G::Applaud}})
        s.parts[role] = {{{0, x * 4, -14 + z, -x * 12}, {arrives - .7f, x * 1.5f, z - 1.8f, -x * 14}, {arrives, x, z, -x * 40}},
            {{1, G::Cheer}, {arrives - .1f, there}}};

    addOnlookers(s);
    float height = slides ? .9f : 1.2f;
    s.shots = {{0, following(s.parts[MN1]), {2.2f, 0, 3.3f}, {1.3f, -.1f, 3.2f}},
        {2.3f, fixed({0, height, 0}), {-1, -.3f, 2.5f}, {-.3f, -.2f, 2.5f}},
        {3.8f, fixed({0, 1.15f, -.4f}), {1, .5f, 3.8f}, {.3f, .7f, 4.4f}}};
    if (lens == Lens::Usual) return s;

    // Further away and with a longer lens, which in the second shot becomes still longer.
    for (Shot& shot : s.shots) {
        shot.from = shot.from * 1.45f;
        shot.to = shot.to * 1.45f;
        shot.fov = shot.endFov = 45;
    }
    s.shots[1].endFov = 41;
    return s;
}

Script hurryBack() {
    Script s{4};
    s.parts[MN1] = strolling(0, -13, 0, 15, s.length, {{0, G::None}, {.7f, G::Beckon}, {2.4f, G::PointAhead}});
    s.parts[SB1] = strolling(1.3f, -15.5f, 0, 15.5f, s.length, {{1, G::Applaud}, {2.6f, G::None}});
    s.parts[SB2] = strolling(-1.2f, -17, 0, 16, s.length);
    addOnlookers(s);
    s.shots = {{0, following(s.parts[MN1]), {-1.8f, .2f, 3.6f}, {.8f, .1f, 3.2f}}};
    return s;
}

// The names of built-in scenes tell what happens in them. After the match, their numbers tell who has won.
Script scriptOf(const SceneActorAssign& scene) {
    const String& name = scene.scene_name;
    int id = scene.scene_id;
    if (id == kTrophyScene) return ceremony();

    if (name.startsWith("sce_card")) return booking(scene);
    if (name.startsWith("sce_chng")) return substitution();
    if (name.startsWith("sce_donyu")) return warmUp();  // donyu: an introduction
    if (name.startsWith("sce_enter")) return entrance(scene);
    if (name.startsWith("sce_inju")) return injury();
    if (name.startsWith("sce_stadium")) return stadium(id);
    if (name == "sce_stand_002_03") return faceOff();
    if (name.startsWith("sce_stand") || name.startsWith("sce_ipkk")) return lineUp();

    if (name.startsWith("sce_goal")) {
        constexpr Gesture kFinales[] = {G::PointUp, G::FistPump, G::Punch, G::Jump, G::KneeSlide};
        return celebration({id % 2 ? G::Aeroplane : G::Cheer, kFinales[id % 5]}, Lens::Usual);
    }

    for (const char* lost : {"sce_end_004", "sce_end_006"})
        if (name.startsWith(lost)) return defeat();
    for (const char* drawn : {"sce_end_005", "sce_end_007", "sce_end_009"})
        if (name.startsWith(drawn)) return draw();
    return victory();
}

}  // namespace content
