// Puts the models of the 3D match where the core has players and ball: in a scene's clip, or in a free motion.
#include "match/actors/DebugMarkers.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "match/cutscene/MatchCast.h"
#include "match/director/MatchManager.h"
#include "match/stadium/MatchStadium.h"
#include "matchcore/Playset.h"
#include "matchcore/Predicates.h"

static bool isPlaying(const MatchManager::PlaysetEntry& entry, int role) {
    return entry.playing && entry.ActorAssignFlag[role] && entry.actorPlayStart[role] && !entry.actorPlayEnd[role];
}

static size_t indexOf(MTC_TEAM_SIDE team, int ridx) { return size_t(team * TEAM_DATA::kRegulars + ridx); }

void MatchManager::Palvo_DrawModels() {
    if (m_startwait || m_is_finalize) return;

    bool isPaused = m_is_pause();
    bool pauseBeginsOrEnds = m_last_is_pause != isPaused;
    m_last_is_pause = isPaused;
    updateSidesteps();

    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            MatchPlayer* model = GetMatchPlayer(team, ridx);
            bool isInPitch = GetTeamData(team)->isInPitch(ridx);
            if (model->node().active() != isInPitch) SetModelActive(model, isInPitch);
            if (isInPitch) drawPlayer(team, ridx);
            // A motion that still played on his bones would spoil the pose that he has been given here.
            if (pauseBeginsOrEnds) model->MotionStop();
        }

    drawBall();
    if (m_force_dbg_draw) drawDebugMarkers();
}

// Players don't run through each other: whoever isn't in a scene passes the others a little beside his way.
void MatchManager::updateSidesteps() {
    std::array<Sidesteps::Player, Sidesteps::kPlayers> players;
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            int role = 0;
            bool isFree = !sceneOf(team, ridx, role);
            // Of a scene's actor the core knows only where he begins and ends.
            Vec3 place = isFree ? getWorkPlayer(team, ridx)->position : GetMatchPlayer(team, ridx)->GetBipPos();
            players[indexOf(team, ridx)] = {{place.x, 0, place.z}, GetTeamData(team)->isInPitch(ridx), isFree};
        }
    // While a replay is shown, play itself stands still.
    float frame = IsMatchPlayModeReplay() ? getWorkMatch().replayCount : getWorkMatch().frame_count;
    constexpr int kFramesASecond = 30;
    mSidesteps.update(players, (frame - mDrawnFrame) / kFramesASecond);
    mDrawnFrame = frame;
}

// The newest of the scenes that pass the test, or none.
template <class Test>
static const MatchManager::PlaysetEntry* newestScene(const MPlaysetPlayer_Core& scenes, Test test) {
    const MatchManager::PlaysetEntry* newest = nullptr;
    int newestPriority = -1;  // the newer a scene, the higher its priority
    for (int handle = 0; handle < int(scenes.entries().size()); ++handle) {
        const MatchManager::PlaysetEntry& entry = scenes.entries()[size_t(handle)];
        if (scenes.priorityOf(handle) < newestPriority || !test(entry)) continue;
        newest = &entry;
        newestPriority = scenes.priorityOf(handle);
    }
    return newest;
}

constexpr int kNoRole = -1;

// The role that this player has in the scene now.
static int roleIn(const MatchManager::PlaysetEntry& entry, const MTC_MatchPlayerIndex& player) {
    for (int role = 0; role < kActorTypes; ++role)
        if (role != kBallRole && entry.actorAssign[role] == player && isPlaying(entry, role)) return role;
    return kNoRole;
}

const MatchManager::PlaysetEntry* MatchManager::sceneOf(MTC_TEAM_SIDE team, int ridx, int& role) {
    // Scenes know a player by the side on which his team plays now.
    MTC_MatchPlayerIndex player = {getWorkMatch().getCurrentPositionSide(team), ridx};
    auto* scene = newestScene(getPlaysetPlayer(), [&](auto& entry) { return roleIn(entry, player) != kNoRole; });
    if (scene) role = roleIn(*scene, player);
    return scene;
}

const MatchManager::PlaysetEntry* MatchManager::sceneOfBall() {
    return newestScene(getPlaysetPlayer(), [](auto& entry) { return isPlaying(entry, kBallRole); });
}

void MatchManager::drawPlayer(MTC_TEAM_SIDE team, int ridx) {
    MatchPlayer& model = *GetMatchPlayer(team, ridx);
    ScenePlace place;
    int role = 0;

    if (const PlaysetEntry* entry = sceneOf(team, ridx, role)) {
        PlaysetSceneInfo scene = MPlayset::getPlaysetSceneInfo(entry->playsetID, entry->resultID);
        if (scene.file == PLAYSET_SCENE_FILE_ID_NUM) return;  // there is no such scene: he stays as he is
        model.SetPlayerMotionPlayset(scene.file, PLAYSET_ACTORTYPE_ID(role), scene.flip);
        model.setMotionFrame(entry->playframe);
        place = entry->getCurrentPlace();
    } else {
        const CWKPlayerAction& work = *getWorkPlayer(team, ridx);
        model.SetPlayerMotionOther(work.motionID, work.motionFlip);
        model.setMotionFrame(work.motframe);
        place = {work.position + mSidesteps.of(indexOf(team, ridx)), work.orientationY};
    }

    model.SetPosition(place.position.x, place.position.y, place.position.z, place.orientation);
}

void MatchManager::drawBall() {
    MatchBall& ball = *GetMatchBall();
    if (const PlaysetEntry* entry = sceneOfBall()) {
        PlaysetSceneInfo scene = MPlayset::getPlaysetSceneInfo(entry->playsetID, entry->resultID);
        if (scene.file == PLAYSET_SCENE_FILE_ID_NUM) return;
        ScenePlace place = entry->getCurrentPlace();
        ball.SetBallMotion(MatchBall::GetBallMotionName(scene.file), scene.flip);
        ball.SetRot_Y(place.orientation);
        ball.SetBallPosition(place.position);
        if (IS_SCENEFILE_THROWIN(scene.file)) ball.RemainBallRotation();  // it is held, and doesn't roll
    } else {
        ball.SetRot_Y(0);
        ball.SetBallPosition(getWorkBall().position);
    }

    if (m_reset_ball_rotation) ball.ResetBallRotation();
    m_reset_ball_rotation = false;

    // The goal nets are pushed by all that lies between this collider and the ball, or a fast ball would slip through them.
    constexpr int kAMomentAgo = 2;  // frames
    if (ball.m_latest_ball_coli) ball.m_latest_ball_coli->SetPosition(ball.m_ball_pos_hist[kAMomentAgo]);
}

void MatchManager::drawDebugMarkers() {
    int role = 0;
    for (MTC_TEAM_SIDE team : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx) {
            Node* hips = GetMatchPlayer(team, ridx)->bip();
            if (!hips) continue;
            const CWKPlayerAction& work = *getWorkPlayer(team, ridx);
            auto& marks = *hips->GetOrAddComponent<MatchPlayerDbgDraw>();
            marks.SetDraw(true);
            marks.SetDbgMarkColor(team, ridx, sceneOf(team, ridx, role));
            marks.SetDbgLine_Tgt(work.targetPosition, work.position);
            marks.SetDbgLine_Prev();
            marks.SetArrow(work.orientationY);
        }

    auto& ring = *GetMatchBall()->m_model_parent->GetOrAddComponent<MatchBallDbgDraw>();
    ring.SetDbgMarkColor(sceneOfBall());
}

void MatchManager::Disable3DDraw() {
    mCast->SetAllModelActive(false);
    mStadium->ResetStadium3DEffs();
}
