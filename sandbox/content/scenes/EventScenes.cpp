// Packs the clips of all event scenes. Who takes part in them, and where, is built into the game. Only for the celebrations, that
// is packed as well.
#include "matchcore/Bones.h"
#include "matchcore/SceneConfig.h"
#include "sandbox/content/Content.h"
#include "sandbox/content/figures/Figures.h"
#include "sandbox/content/scenes/Scripts.h"

namespace content {
namespace {

using enum SCENE_ACTORTYPE_ID;
using enum ACTOR_HAND_SHAPE;
using G = Gesture;

constexpr int kStillBehind = 20001;  // the scorer's team is still behind, so he hurries back

// Two shapes of a hand that ACTOR_HAND_SHAPE has no names for; Props.cpp says which fingers they stretch.
constexpr auto kVictory = ACTOR_HAND_SHAPE(7);
constexpr auto kHorns = ACTOR_HAND_SHAPE(8);

// Two faces that FACIAL_MOTION only numbers.
constexpr auto kCheering = FACIAL_MOTION::SPECIAL_1;
constexpr auto kShouting = FACIAL_MOTION::SPECIAL_2;

// Celebrations by their ids: 10000 stands in for any that is missing, those after it are scorers' own, and from 20001 on they are
// anybody's.
constexpr std::pair<int, Celebration> kCelebrations[] = {
    // id, gestures on his way and when he has arrived, hands
    {10000, {G::Cheer, G::Jump, kVictory}},
    {10001, {G::None, G::Somersault, FIST}},
    {10002, {G::Wave, G::Cradle}},
    {10003, {G::PointAhead, G::Archer, PISTOL}},
    {10004, {G::Aeroplane, G::Dance, ALOHA}},
    {kStillBehind, {}},
    {20002, {G::Aeroplane, G::FistPump, FIST}},
    {20003, {G::Cheer, G::KneeSlide, kHorns}},
    {20004, {G::None, G::Punch, FIST}},
    {20005, {G::HandOnHeart, G::PointUp, ONE_FINGER}},
    {20006, {G::Cheer, G::Flex, FIST}},
    {20007, {G::Aeroplane, G::Salute}},
    {20008, {G::Wave, G::Dance, GOOD}},
};

SceneActorAssign assignmentOf(int id, const Celebration& how) {
    SceneActorAssign scene{id, Format::text("sce_goal_{0}", id)};
    // A celebration has a goal in the background, which is seen by turns from either side.
    bool isOdd = id % 2;
    if (id == kStillBehind) scene.scene_play_pos = {.x = 0, .z = 5, .rot = 180};
    else if (isOdd) scene.scene_play_pos = {.x = -6, .z = 12, .rot = -150};
    else scene.scene_play_pos = {.x = 7, .z = 14, .rot = 140};

    scene.use_scalex_as_fov = true;  // the camera's clip tells its angle of view
    scene.actor(CAM).assign_flag = true;
    for (auto role : {MN1, SB1, SB2, W1, W2}) scene.actor(role) = {.assign_flag = true, .actor_face = FACIAL_MOTION::HAPPY};
    for (auto role : {GK, L1, L2}) scene.actor(role) = {.assign_flag = true, .actor_face = FACIAL_MOTION::SAD};
    scene.actor(MN1).actor_face = id == kStillBehind ? kShouting : kCheering;
    if (how.hands == ORIGINAL) return scene;

    // His hands change their shape when the finale begins.
    scene.actor(MN1).hand = {{HAND_SIDE::LEFT_HAND, how.hands, kFinale}, {HAND_SIDE::RIGHT_HAND, how.hands, kFinale}};
    return scene;
}

// With fewer keys, a clip is smaller and less smooth. That will do for people in the background, and for scenes that no match asks
// for.
int keysASecond(int id, SCENE_ACTORTYPE_ID role) {
    constexpr int kSmooth = 30, kCoarse = 12;
    // The scenes that src/match/cutscene asks for.
    constexpr int kAskedFor[] = {2, 5, 6, 13, 18, 32, 36, 40, 49, 52, 62, 90, 91, 93};
    bool isAskedFor = id > kBuiltInScenes || std::ranges::count(kAskedFor, id);
    bool isInFront = role < GK;  // from GK on, the roles stand further back
    return isAskedFor && isInFront ? kSmooth : kCoarse;
}

void addClips(Packer& to, const SceneActorAssign& scene, const Script& script) {
    for (int index = 0; index < int(NUM); ++index) {
        auto role = SCENE_ACTORTYPE_ID(index);
        if (!scene.actor(role).assign_flag) continue;
        String name = GetSceneClipName(scene, role);

        Ref<engine::Motion> clip;
        if (role == CAM) {
            clip = cameraClip(name, script.shots, script.length);
            if (!scene.use_scalex_as_fov) clip->tracks[0].scales.clear();  // the game chooses the angle of view
        } else if (role == BAL) {
            clip = New<engine::Motion>();
            clip->length = script.length;
            clip->tracks = {{kBallBone, {{script.ball}}}};
        } else {
            clip = script.parts.at(role).clip(name, script.length, keysASecond(scene.scene_id, role));
        }

        to.add(name + ".anim", *clip);
    }
}

}  // namespace

void makeEventScenes(const std::string& folder) {
    Packer to(folder);

    to.begin("ch_bdy_basemodel_sc");  // the name of a body, but the game looks here for the clips of all scenes
    for (int id = 1; id <= kBuiltInScenes; ++id) {
        SceneActorAssign scene = GetSceneActorAssignFlag(id);
        addClips(to, scene, scriptOf(scene));
    }
    for (auto [id, how] : kCelebrations) {
        Script script = id == kStillBehind ? hurryBack() : celebration(how, Lens::Long);
        addClips(to, assignmentOf(id, how), script);
    }
    to.end();

    for (auto [id, how] : kCelebrations) {
        MEventSceneConfigInfo config;
        config.m_scene_settings = assignmentOf(id, how);
        to.pack(Format::text("duz_ev_cfg_{0:D6}.prefab", id), config);
    }

    packSceneProps(to);
    packHighlights(to);
}

}  // namespace content
