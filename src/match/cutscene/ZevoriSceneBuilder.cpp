// Makes the nodes and components of a highlight from the tracks of its timeline.
#include "match/cutscene/MatchZevoriScene.h"

#include "chara3d/CharaModelBinder.h"
#include "engine/Log.h"
#include "engine/space/Camera.h"
#include "engine/space/Model.h"
#include "engine/space/Trail.h"
#include "framework/ab/Manager.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchHumanModelUtil.h"
#include "match/actors/MatchLodCtrl.h"
#include "match/actors/MotionFlipper.h"
#include "match/cutscene/ModelChanger.h"
#include "match/cutscene/ZevoriPlayEffectController.h"
#include "match/cutscene/ZevoriTriggers.h"
#include "matchcore/Pitch.h"

using RORUR::Ab::Manager;
using Track = engine::Timeline::Track;

namespace {

constexpr int kIllusions = 5;          // after-images that can be seen at once
constexpr float kShadowRadius = .45f;  // metres; for the shadow of a player

Ref<Material> translucent(Color color) {
    auto made = New<Material>();
    made->shader = "unlit";
    made->transparent = true;
    made->SetColor("_Color", color);
    return made;
}

// A room around the pitch, seen from within: it lies over grass and stands, and leaves the players bright.
Ref<engine::Mesh> room() {
    constexpr float kFloor = .02f, kCeiling = 30, kInset = .1f;  // metres
    constexpr float kX = Pitch::kStadiumX - kInset, kZ = Pitch::kStadiumZ - kInset;
    auto mesh = New<engine::Mesh>();
    for (float z : {-kZ, kZ})
        for (float y : {kFloor, kCeiling})
            for (float x : {-kX, kX}) mesh->vertices.push_back({{x, y, z}});

    // The corners of each wall, clockwise for somebody within. A corner's number is 1 for the greater x, plus 2 for the ceiling,
    // plus 4 for the greater z.
    constexpr uint32_t kWalls[][4] = {{0, 4, 5, 1}, {2, 3, 7, 6}, {4, 6, 7, 5}, {1, 3, 2, 0}, {0, 2, 6, 4}, {5, 7, 3, 1}};
    for (auto [a, b, c, d] : kWalls) mesh->indices.insert(mesh->indices.end(), {a, b, c, a, c, d});
    mesh->parts = {{0, int(mesh->indices.size())}};  // a single part, with all indices
    return mesh;
}

}  // namespace

class ZevoriSceneBuilder {
public:
    explicit ZevoriSceneBuilder(MatchZevoriScene& scene)
        : mScene(scene), mEffects(*scene.node().AddComponent<ZevoriPlayEffectController>()) {}

    void build(const Ref<engine::Timeline>& timeline) {
        mScene.m_timeline_director = mScene.node().AddComponent<TimelinePlayer>();
        mEffects.m_timeline_director = mScene.m_timeline_director;
        for (auto& track : timeline->tracks) {
            bool isAlwaysThere = track.spans.empty();
            add(track, *Node::Create(track.node, &mScene.node(), isAlwaysThere));
        }
        mScene.m_timeline_director->SetTimeline(timeline);
        for (auto* actor : mScene.node().GetComponentsInChildren<ZevoriMotionCtrl>()) actor->m_lookat_tgt = mScene.mBall;
        if (mSoundStop) mSoundStop->m_Triggeis = mScene.m_SeTriggeis;
    }

private:
    // A track comes after the one that it names as its target. On the right is what its values say, or on whom it works.
    void add(const Track& track, Node& node) {
        using Builder = ZevoriSceneBuilder;
        // clang-format off
        static constexpr std::pair<const char*, void (Builder::*)(const Track&, Node&)> kKinds[] = {
            {"actor", &Builder::actor},                 // the name of the track says which one he is
            {"ball", &Builder::ball},
            {"camera", &Builder::camera},               // field of view
            {"timescale", &Builder::timescale},         // speed, speed afterwards (full speed unless told)
            {"bg", &Builder::darkness},                 // how dark, seconds of the fade
            {"illusions", &Builder::illusions},         // of the target: red, green, blue, alpha, interval, seconds of the fade
            {"flip", &Builder::flip},                   // of the target
            {"stop_head", &Builder::stopHead},          // of the target
            {"ball_rotation", &Builder::ballRotation},  // mode, factors
            {"se", &Builder::sound},                    // cue, whether it is stopped with its span
            {"se_stop", &Builder::soundStop},
        };
        // clang-format on
        for (auto [kind, make] : kKinds)
            if (track.kind == kind) return (this->*make)(track, node);
        logWarning("a highlight has a track of the unknown kind ", track.kind);
    }

    void actor(const Track& track, Node& node) {
        using Human = MatchHumanModelUtil;
        auto* figure = node.AddComponent<Palvo::Figure>();
        figure->Build(
            {.body = Human::s_DEFAULT_BODY_MODEL, .face = Human::s_DEFAULT_HEAD_MODEL, .hair = Human::s_DEFAULT_HAIR_MODEL});
        figure->ShowLevel(MatchLodCtrl::GetCurrentHighestLod());
        // Who plays him depends on where he stands at the beginning.
        if (track.motion) node.AddComponent<MotionPlayer>()->Sample(*track.motion, 0);
        node.AddComponent<ZevoriMotionCtrl>()->SetHeadNode(figure->head());

        // The shadow that belongs to the model gives way to one that follows his body.
        if (Node* own = node.FindBelow("shadow")) own->DestroyNow();
        Node* hips = ModelExtensions::GetPlayerBip(figure->Body());
        shade(node, hips, kShadowRadius);

        if (track.node == "main") mScene.m_main_actor = &node;
        else if (track.node == "sub") mScene.m_sub_actor = &node;
        else if (track.node == "gk_ally") mScene.m_gk_ally = &node;
        else if (track.node == "gk_enemy") mScene.m_gk_enemy = &node;
        else if (track.node.startsWith("ally")) mScene.m_actor_ally.push_back(&node);
        else mScene.m_actor_enemy.push_back(&node);
    }

    static void shade(Node& owner, Node* followed, float radius) {
        auto* shadow = owner.AddComponent<MatchShadow>();
        shadow->m_auto_update = true;
        shadow->SetRadius(radius);
        shadow->SetTgtPos(followed);
    }

    void ball(const Track& track, Node& node) {
        auto* model = Node::Create("model", &node)->AddComponent<MatchBall>();
        model->SetBallModel("ch_cmn_ball_00.prefab");
        model->InitializeBall();
        if (track.motion) node.AddComponent<MotionPlayer>()->Sample(*track.motion, 0);  // puts it where the highlight begins
        mScene.mBall = model->m_trans_ball_model;
        model->SetTrailEnable(true);
        if (auto* trail = node.GetComponentInChildren<Trail>(Node::kWithInactive)) mEffects.SetBallTrail(trail);
    }

    void camera(const Track& track, Node& node) {
        auto* made = Node::Create("camera", &node)->AddComponent<Camera>();
        made->fieldOfView = track.value(0, made->fieldOfView);
        mScene.m_cameras.push_back(made);
    }

    template <class T>
    T& trigger(Node& node) {
        T& made = *node.AddComponent<T>();
        made.m_ctrl = &mEffects;
        return made;
    }

    ZevoriMotionCtrl* actorOf(const Track& track) const {
        Node* target = mScene.node().Find(track.target);
        return target ? target->GetComponent<ZevoriMotionCtrl>() : nullptr;
    }

    void timescale(const Track& track, Node& node) {
        auto& made = trigger<ZevoriPlayEffectTrigger_Timescale>(node);
        made.m_value = std::max(track.value(0, made.m_value), .01f);  // at 0 it would never reach its own end
        made.m_end_to_value = track.value(1);                         // 0 stands for full speed
    }

    void darkness(const Track& track, Node& node) {
        auto& made = trigger<ZevoriPlayEffectTrigger_BG>(node);
        made.m_value = track.value(0, made.m_value);
        auto& effect = mEffects.m_bg_eff;
        effect.m_bg_fadetime = track.value(1, effect.m_bg_fadetime);

        if (effect.m_black_bg) return;  // one room serves all tracks
        effect.m_black_bg = translucent({0, 0, 0, 0});
        auto* renderer = Node::Create("black_bg", &mScene.node())->AddComponent<MeshRenderer>();
        renderer->mesh = room();
        renderer->materials = {effect.m_black_bg};
    }

    void illusions(const Track& track, Node& node) {
        trigger<ZevoriPlayEffectTrigger_PlayerIllusions>(node);
        auto& effect = mEffects.m_pl_illu;
        effect.m_illusion_color = {track.value(0), track.value(1), track.value(2), track.value(3, 1)};
        effect.m_illusion_interval = track.value(4, effect.m_illusion_interval);
        effect.m_illusion_fade_time = track.value(5, effect.m_illusion_fade_time);

        // One ring of figures serves all tracks, since only the main actor leaves after-images.
        auto body = Manager::LoadAsset<engine::Model>(MatchHumanModelUtil::s_DEFAULT_BODY_MODEL);
        while (body && effect.m_illusions.size() < kIllusions) {
            Node* figure = body->Instantiate(&mScene.node());
            auto material = translucent({0, 0, 0, 0});
            for (auto* renderer : figure->GetComponentsInChildren<MeshRenderer>()) {
                renderer->materials = {material};
                renderer->SetActive(renderer->node().name() == "body_LOD3");  // the one with a head
            }

            auto* sync = figure->AddComponent<ModelMotionSync>();
            sync->m_target_model = mScene.node().Find(track.target);
            sync->m_is_realtime_sync = false;  // it takes the pose only when its turn comes
            figure->SetActive(false);
            effect.m_illusions.push_back({sync, material});
        }
    }

    void flip(const Track& track, Node& node) {
        auto* actor = actorOf(track);
        trigger<ZevoriPlayEffectTrigger_Flip>(node).m_actor = actor;
        if (actor) actor->m_flipper->mFlip = true;  // he is to be mirrored, as soon as the trigger says so
    }

    void stopHead(const Track& track, Node& node) {
        trigger<ZevoriPlayEffectTrigger_StopHeadRotation>(node).m_head_ctrl = actorOf(track);
    }

    void ballRotation(const Track& track, Node& node) {
        auto& made = trigger<ZevoriPlayEffectTrigger_BallRotation>(node);
        made.m_ball_parent = mScene.node().Find(track.target);
        made.m_rot_mode = int(track.value(0));
        made.m_direction_factor = {track.value(1, 1), track.value(2, 1), track.value(3, 1)};
    }

    void sound(const Track& track, Node& node) {
        auto& made = trigger<ZevoriPlayEffectTrigger_SE>(node);
        made.m_se_zevori = MATCH_ZEVORIPLAY_SE(track.value(0, float(made.m_se_zevori)));
        bool stopsWithSpan = track.value(1) > 0;
        made.loop = stopsWithSpan;
        mScene.m_SeTriggeis.push_back(&made);

        // Which team's fans cheer is known only when the scene is told who scores.
        if (made.m_se_zevori == MATCH_ZEVORIPLAY_SE::SE_MATCH_CHEER_GOAL) mScene.m_goalSeTrigger = &made;
    }

    void soundStop(const Track&, Node& node) { mSoundStop = &trigger<ZevoriPlayEffectTrigger_SEStopManager>(node); }

    MatchZevoriScene& mScene;
    ZevoriPlayEffectController& mEffects;
    ZevoriPlayEffectTrigger_SEStopManager* mSoundStop = nullptr;
};

MatchZevoriScene* MatchZevoriScene::Create(const Ref<engine::Timeline>& timeline, Node* parent) {
    auto* scene = Node::Create("ZevoriScene", parent)->AddComponent<MatchZevoriScene>();
    ZevoriSceneBuilder(*scene).build(timeline);
    return scene;
}
