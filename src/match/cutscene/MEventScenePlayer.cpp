#include "match/cutscene/MEventScenePlayer.h"

#include "chara3d/FacialMotion.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/space/Camera.h"
#include "framework/ab/Manager.h"
#include "match/AbPackage.h"
#include "match/LookAt.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchHumanModelUtil.h"
#include "match/actors/MatchLodCtrl.h"
#include "matchcore/Predicates.h"
#include "matchcore/SceneConfig.h"
#include "ui/AbName.h"

using RORUR::Ab::Manager;
using enum SCENE_ACTORTYPE_ID;

namespace {

constexpr const char* kStairs = "bg_cmn_ceremony.prefab";
constexpr float kTrophyLoopStart = 1.63f;  // seconds
constexpr float kSkipped = 32767;          // seconds; after the end of any scene
constexpr float kCut = .5f;                // metres: further apart, two keys of a camera are a cut

MatchHumanModelUtil* asHuman(const Handle<MatchModelUtil>& model) { return dynamic_cast<MatchHumanModelUtil*>(model.get()); }

// The moment of the camera's clip that is shown at `time`. Between the two keys of a cut, the camera stays at the first one, or
// it would be seen flying to the second.
float shownMoment(const engine::Motion& clip, float time) {
    if (clip.tracks.empty() || clip.length <= 0) return time;
    auto& keys = clip.tracks[0].keys;                   // the clip moves nothing but the camera
    float step = clip.length / float(keys.size() - 1);  // seconds between two keys, which are evenly spread
    auto first = size_t(time / step);                   // the last key before `time`
    bool isCut = first + 1 < keys.size() && (keys[first + 1].position - keys[first].position).length() > kCut;
    return isCut ? float(first) * step : time;
}

}  // namespace

void MEventScenePlayer::OnCreate() {
    constexpr bool kIsActive = true;
    mStage = Node::Create("EventSceneStage", &node(), !kIsActive);  // until a scene plays
    mStage->AddComponent<MotionPlayer>();
    m_scene_camera = Node::Create("camera", mStage.get())->AddComponent<Camera>();
    m_scene_camera->node().AddComponent<ObjectLookatTarget>()->m_lookat_tgt = Node::Create("camera_interest", mStage.get());
}

void MEventScenePlayer::OnDestroy() { UnloadScene(); }

Routine MEventScenePlayer::DownloadScene() {
    m_state = DOWNLOADING;
    Array<String> names = {kMotionPackage, Palvo::MATCH_FACIAL_MOTION_PACKAGE, SceneCards::kRed, SceneCards::kYellow, kStairs,
        kConfetti, m_trophy_name};
    for (int shape = 1; shape < kHandShapes; ++shape)  // 0 is the hand that each body has anyway
        for (int side : {0, 1}) names.add(AbName::Match::MatchEventSceneHandModelPrefab(shape, side));
    co_await LoadAbPackages(names);
    m_state = DL_OK;
}

void MEventScenePlayer::AssignSceneActor(Role role, MatchModelUtil* model) {
    bool hasBody = model && model->ModelAnim();      // an empty place of the line-up has a model without one
    bool isForModel = isValid(role) && role != CAM;  // the camera is the scene's own
    if (hasBody && isForModel) m_actors[size_t(role)].model = model;
}

void MEventScenePlayer::ClearSceneActors() {
    // The roles from MN1 on are those of players.
    for (auto role = size_t(MN1); role < m_actors.size(); ++role) m_actors[role].model = nullptr;
}

const SceneActorAssign* MEventScenePlayer::GetSceneSettings(int scn_id) {
    if (scn_id <= 0) return nullptr;
    auto known = std::ranges::find(mSettings, scn_id, &SceneActorAssign::scene_id);
    if (known != mSettings.end()) return &*known;
    if (scn_id <= kBuiltInScenes) return &mSettings.emplace_back(GetSceneActorAssignFlag(scn_id));

    auto config = Manager::LoadAsset<MEventSceneConfigInfo>(AbName::Match::MatchEventSceneConfigPrefab(scn_id));
    if (!config || config->m_scene_settings.scene_name.empty()) {
        logWarning("MEventScenePlayer::GetSceneSettings : Event Scene Config [", scn_id, "] Load Failed!");
        return nullptr;
    }
    SceneActorAssign& settings = mSettings.emplace_back(config->m_scene_settings);
    if (settings.scene_id != scn_id)
        logWarning("MEventScenePlayer::GetSceneSettings : scene_id(", settings.scene_id,
            ") in MEventSceneConfigInfo doesn't match scene_id in file name(", scn_id, ")\n");
    settings.scene_id = scn_id;  // by which it is found the next time
    return &settings;
}

// ---- Loading

void MEventScenePlayer::LoadScene(int scn_id) {
    UnloadScene();
    const SceneActorAssign* settings = GetSceneSettings(scn_id);
    if (!settings) return logWarning("MEventScenePlayer::LoadScene : Event Scene Config [", scn_id, "] Load Failed!");

    m_current_scn_assign = *settings;
    MatchHumanModelUtil::m_is_scene_playing = true;  // already now: the next frame would change the detail that LoadActor() sets
    m_state = READY;
    for (int role = 0; role < int(NUM); ++role) LoadActor(Role(role));

    auto* umpire = asHuman(m_actors[size_t(UMP)].model);
    if (Node* hand = umpire ? umpire->figure().rightHand() : nullptr) m_cards.emplace(settings->card, *hand);
    if (scn_id == kTrophyScene) LoadCeremony();
}

void MEventScenePlayer::LoadActor(Role role) {
    const SceneActorInfo& info = m_current_scn_assign.actor(role);
    EventSceneActor& actor = m_actors[size_t(role)];
    if (!info.assign_flag) return;
    actor.clip = Manager::LoadAsset<engine::Motion>(
        Manager::GetData(kMotionPackage), GetSceneClipName(m_current_scn_assign, role) + ".anim");
    auto* human = asHuman(actor.model);
    if (!human) return;

    actor.face_clip = Palvo::FacialMotion(info.actor_face);
    human->SetLODLevel(MatchLodCtrl::GetCurrentHighestLod());

    if (info.hand.empty()) return;
    if (Node* bone = human->figure().leftHand()) actor.hands.emplace_back(info.hand, HAND_SIDE::LEFT_HAND, *bone);
    if (Node* bone = human->figure().rightHand()) actor.hands.emplace_back(info.hand, HAND_SIDE::RIGHT_HAND, *bone);
}

void MEventScenePlayer::LoadCeremony() {
    m_stairs_obj = InstantiateSceneProp(kStairs, mStage.get(), "Stairs");
    auto* captain = asHuman(m_actors[size_t(MN1)].model);
    Node* hand = captain ? captain->figure().rightHand() : nullptr;
    if (hand && !m_trophy_name.empty()) m_trophy_obj = InstantiateSceneProp(m_trophy_name, hand, "Trophy");
    if (!m_trophy_obj) return;

    // How the trophy lies in his hand.
    m_trophy_obj->SetLocalPosition({-.03f, 0, 0});
    m_trophy_obj->SetLocalEulerAngles({4.2f, 4.2f, 10});
}

void MEventScenePlayer::StopPlay() {
    if (m_state != PLAYING) return;
    RemoveMotionClip();
    m_state = READY;
}

void MEventScenePlayer::UnloadScene() {
    StopPlay();
    if (m_state != READY) return;
    m_state = DL_OK;
    m_current_scn_assign = {};
    m_current_playtime = m_max_playtime = 0;
    for (auto& actor : m_actors) actor = {actor.model};  // all but the model is forgotten
    m_cards.reset();
    for (auto& prop : {m_trophy_obj, m_stairs_obj})
        if (prop) prop->DestroyNow();  // Destroy() would leave the trophy in his hand for one more picture
    MatchHumanModelUtil::m_is_scene_playing = false;
}

// ---- Playing

void MEventScenePlayer::PlayScene(const Callback<>& on_finish) {
    m_stop_cam = false;
    m_current_playtime = 0;
    m_max_playtime = AddMotionClip();
    auto [x, z, rot] = m_current_scn_assign.scene_play_pos;
    SetScenePosition(x, z, rot);
    m_scene_camera->fieldOfView = m_current_scn_assign.camera_fov;
    m_scene_camera->node().GetComponent<ObjectLookatTarget>()->SetEnabled(m_current_scn_assign.use_cam_inerest);
    m_on_finish = on_finish;
    SampleAnim();
    m_state = PLAYING;
}

// The shortest clip says how long the scene lasts.
float MEventScenePlayer::AddMotionClip() {
    const auto& cameraClip = m_actors[size_t(CAM)].clip;
    float length = cameraClip ? cameraClip->length : 0;  // 0 until a clip is found
    mStage->SetActive(bool(cameraClip));
    for (auto& actor : m_actors) {
        if (!actor.model || !actor.clip) continue;
        length = length > 0 ? std::min(length, actor.clip->length) : actor.clip->length;

        actor.was_active = actor.model->node().active();
        actor.model->resetMotion();
        constexpr bool kIsShown = true;
        bool hasShadow = sceneId() != kTrophyScene;  // there all stand on stairs, and shadows lie on the grass
        SetModelActive(actor.model.get(), kIsShown, hasShadow);
    }
    SetBallRotationActive(false);
    return length;
}

// The ball forgets where it was, or it would spin as if it had rolled to where it has been put.
void MEventScenePlayer::SetBallRotationActive(bool is_active) {
    const auto& ball = m_actors[size_t(BAL)].model;
    auto* spin = ball ? ball->node().GetComponentInChildren<MatchBallRotation>(Node::kWithInactive) : nullptr;
    if (!spin) return;
    spin->UpdateLastPosition();
    spin->SetEnabled(is_active);
}

void MEventScenePlayer::SetScenePosition(float x, float z, float rot) {
    auto place = [&](Node& root) {
        root.SetLocalPosition({x, 0, z});
        root.SetLocalEulerAngles({0, rot, 0});
    };
    place(*mStage);
    for (auto& actor : m_actors)
        if (actor.model && actor.clip) place(actor.model->node());
}

void MEventScenePlayer::SetSkip() {
    if (m_state == PLAYING) m_current_playtime = kSkipped;
}

void MEventScenePlayer::SampleCamera() {
    const auto& clip = m_actors[size_t(CAM)].clip;
    if (!clip || m_stop_cam) return;
    mStage->GetComponent<MotionPlayer>()->Sample(*clip, shownMoment(*clip, m_current_playtime));
    Node& camera = m_scene_camera->node();
    if (m_current_scn_assign.use_scalex_as_fov) m_scene_camera->fieldOfView = camera.localScale().x;
    camera.SetLocalScale({1, 1, 1});  // the clip's scale only tells the angle of view, and must not stretch the picture
}

void MEventScenePlayer::SampleAnim() {
    SampleCamera();
    if (m_cards) m_cards->show(m_current_playtime);
    for (auto& actor : m_actors) {
        if (!actor.model || !actor.clip) continue;
        actor.model->ModelAnim()->GetOrAddComponent<MotionPlayer>()->Sample(*actor.clip, m_current_playtime);
        for (auto& hand : actor.hands) hand.show(m_current_playtime);
        MotionPlayer* face = actor.face_clip ? asHuman(actor.model)->figure().faceMotion() : nullptr;
        if (face) face->Sample(*actor.face_clip, std::fmod(m_current_playtime, actor.face_clip->length));
    }
}

void MEventScenePlayer::OnFrame() {
    if (m_pause_flag || m_state != PLAYING) return;
    m_current_playtime += Clock::deltaTime() * float(m_play_speed);
    if (m_current_playtime < m_max_playtime) return SampleAnim();

    // With the trophy the camera comes to rest, and the people go on cheering.
    if (sceneId() == kTrophyScene) {
        if (m_is_end_winning_play) return;
        m_current_playtime = m_max_playtime;  // where the camera comes to rest, also after a skip
        SampleCamera();
        m_stop_cam = true;
        m_current_playtime = kTrophyLoopStart;  // from there to the end, the people cheer again and again
        return SampleAnim();
    }

    if (m_dbg_player_flag) {
        m_current_playtime = 0;
        return m_on_finish();
    }

    UnloadScene();
    Callback<> finished = std::exchange(m_on_finish, {});  // taken out first, since it may play another scene
    finished();
}

void MEventScenePlayer::RemoveMotionClip() {
    if (mStage) mStage->SetActive(false);
    auto calm = Palvo::FacialMotion(FACIAL_MOTION::DEFAULT);
    for (auto& actor : m_actors) {
        if (!actor.model || !actor.clip) continue;
        MotionPlayer* face = actor.face_clip ? asHuman(actor.model)->figure().faceMotion() : nullptr;
        if (face && calm) face->Sample(*calm, 0);
        actor.model->resetMotion();
        bool isUmpire = &actor == &m_actors[size_t(UMP)];  // the referee is seen in scenes only
        SetModelActive(actor.model.get(), actor.was_active && !isUmpire);
    }
    SetBallRotationActive(true);
}
