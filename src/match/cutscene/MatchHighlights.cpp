#include "match/cutscene/MatchHighlights.h"

#include "api/Replay.h"
#include "engine/Log.h"
#include "engine/space/Camera.h"
#include "framework/ab/Manager.h"
#include "match/AbPackage.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "match/actors/MotionFlipper.h"
#include "match/cutscene/MatchCast.h"
#include "match/cutscene/MatchEventScenes.h"
#include "match/cutscene/MatchZevoriScene.h"
#include "match/cutscene/ModelChanger.h"
#include "match/director/MatchManager.h"
#include "match/sound/MatchSoundController.h"
#include "matchcore/ReplayConversion.h"
#include "ui/AbName.h"

using AbName::Match::MatchZevoriPlayPrefab;
using Palvo::se_match;

void MatchHighlights::Init(
    MatchManager& match, MatchCast& cast, MatchEventScenes& scenes, MatchUIController& hud, MatchSoundController& sound) {
    mMatch = &match;
    mCast = &cast;
    mScenes = &scenes;
    mHud = &hud;
    mSound = &sound;
}

Routine MatchHighlights::DownloadZevoriScene() {
    Array<String> names(0);
    for (auto& play : MatchConnection::GetZevoriPlay())
        if (play) names.add(MatchZevoriPlayPrefab(play->id));
    co_await LoadAbPackages(names);
}

void MatchHighlights::OnHistoryPlayJustStart(int step) {
    // m_ZevoriPlayMode marks play as a highlight until the next restart. A set piece within the highlight is a restart, too, so
    // each step marks play again, until the scene of the goal has been asked for.
    if (m_req_zevori_scene == PLAYING && !mScenes->IsRequestingScenePlay()) mMatch->m_ZevoriPlayMode = true;
    if (m_req_zevori_scene != IDLE) return;

    // A highlight that was skipped must not hold back those after it.
    while (mMatch->GetNextZevoriPlay() && mMatch->GetNextZevoriPlay()->st < step) ++mMatch->m_next_zevori_index;
    const Record* next = mMatch->GetNextZevoriPlay();
    if (next && next->st == step && !mMatch->m_HistorySkipMode) m_req_zevori_scene = REQUEST;
}

Routine MatchHighlights::PlayZevoriScene() {
    m_req_zevori_scene = PLAYING;

    // The match goes on, even if it was standing still for a skill.
    mMatch->m_pause_frame = 0;
    mMatch->m_is_pause_slow_effect = false;

    Ref<Record> play = mMatch->GetNextZevoriPlay();
    auto timeline = play ? RORUR::Ab::Manager::LoadAsset<engine::Timeline>(MatchZevoriPlayPrefab(play->id)) : nullptr;
    if (play) ++mMatch->m_next_zevori_index;      // also if it can't be shown, or it would hold back those after it
    if (!timeline || timeline->tracks.empty()) {  // the play is seen on the pitch instead
        mMatch->m_ZevoriPlayMode = false;
        m_req_zevori_scene = IDLE;
        co_return;
    }

    auto side = MTC_TEAM_SIDE(play->team_side);
    mMatch->SetMatchUIMode(MatchUIController::ZEVORI_PLAY);
    mSound->SetControlExcite_ZevoriMovement();
    mMatch->PlayMatchSE(se_match::SE_MATCH_TRANSITION);
    mMatch->PlayMatchSE(se_match::CTRLL_CAMERA_ZOOM);

    // Done while the screen is covered.
    Callback<> blackout = bind(this, [this, play, timeline, side] {
        mCast->SetAllModelActive(false);
        mCast->ball()->SetTrailEnable(false);
        onBegin();
        m_inst_zevori_scene = MatchZevoriScene::Create(timeline, mMatch->m_3d_parent.get());
        // The scene is made for the goal at +z, which the left side attacks.
        if (mMatch->getWorkMatch().getCurrentPositionSide(side) == MTC_POSITION_SIDE_RIGHT)
            scene()->node().SetLocalEulerAngles({0, 180, 0});
        AssignZevoriPlayer(*play);
        scene()->SetMatchSoundController(mSound.get());
        scene()->SetTeamSide(side);
        scene()->Play();
        onBall(scene()->ball());
    });

    co_await mHud->ExecTransition(blackout, side);
    while (scene()->IsPlaying()) co_await nextFrame();

    // The last picture of the highlight stays until the match has come to the next scene.
    scene()->Stop();
    scene()->StopSE();
    logInfo("Before Skip : step = ", play->st, "\n");
    co_await mMatch->CalcHistorySkip(play->en, MatchManager::WITHIN_HALF);
    logInfo("After Skip : step = ", play->en, "\n");

    scene()->node().DestroyNow();
    onCamera(nullptr);
    mCast->SetAllModelActive(true);
    mCast->ball()->SetTrailEnable(true);
    onBall(nullptr);
    mSound->SetControlExcite_Goal();  // each highlight ends with a goal
    onEnd();
    m_req_zevori_scene = IDLE;
}

void MatchHighlights::SkipZevoriPlayIfExist() {
    if (scene() && scene()->IsPlaying()) scene()->Stop();
}

void MatchHighlights::OnLateFrame() {
    Camera* shot = scene() ? scene()->camera() : nullptr;
    if (!shot || mCamera == shot) return;
    mCamera = shot;
    onCamera(shot);
}

void MatchHighlights::AssignZevoriPlayer(const Record& play) {
    MatchEventActorAssign choice(*mMatch);  // one for all roles, so that nobody has two of them
    MatchZevoriScene& highlight = *scene();

    // The node of an actor stays where it is, and his motion moves the hips.
    auto placeOf = [](const Handle<Node>& actor) {
        Node* hips = actor ? actor->FindBelow("Bip") : nullptr;
        return hips ? hips->position() : Vec3();
    };
    auto nearestAlly = [&](const Handle<Node>& actor) {
        Vec3 place = placeOf(actor);
        return choice.SelectAlly_NonGK(place.x, place.z);
    };

    MTC_MatchPlayerIndex main = convertPlayer(play.player);
    MTC_MatchPlayerIndex assist = convertPlayer(play.assist);
    ReflectMatchPlayerToZevoriPlayer(choice.SelectMainPlayer(main), highlight.m_main_actor.get());
    bool isAssisted = assist.isValid() && assist.pos_side == main.pos_side && assist != main;
    if (highlight.m_sub_actor) {
        auto* helper = isAssisted ? choice.SelectAlly(assist.ridx) : nearestAlly(highlight.m_sub_actor);
        ReflectMatchPlayerToZevoriPlayer(helper, highlight.m_sub_actor.get());
    }
    if (highlight.m_gk_ally) ReflectMatchPlayerToZevoriPlayer(choice.SelectAlly_GK(), highlight.m_gk_ally.get());
    if (highlight.m_gk_enemy) ReflectMatchPlayerToZevoriPlayer(choice.SelectEnemy_GK(), highlight.m_gk_enemy.get());
    for (auto& actor : highlight.m_actor_ally) ReflectMatchPlayerToZevoriPlayer(nearestAlly(actor), actor.get());
    for (auto& actor : highlight.m_actor_enemy)
        ReflectMatchPlayerToZevoriPlayer(choice.SelectEnemy_NonGK(placeOf(actor).x, placeOf(actor).z), actor.get());
}

void MatchHighlights::ReflectMatchPlayerToZevoriPlayer(const MatchEventActorAssign::SelectionData* selection, Node* actor) {
    MatchPlayer* model = selection ? mCast->player(selection->team, selection->ridx) : nullptr;
    if (model && actor)
        actor->GetOrAddComponent<ModelChanger>()->CopyModelFromPlayer(*model, actor->GetComponent<ZevoriMotionCtrl>());
}
