/*
 * Gives playset scenes their picture: it loads the clips of the roles that take part, then lends
 * each role a model of the match and sets the frame it is to show. mCasts remembers which models a
 * scene holds, under the same handle as its entry in mEntries. driveActor() fills it.
 * releasePlayEndActor() empties it, role by role, and returns a model to free play unless the cast
 * of some scene still holds it.
 */
#include "match/actors/MPlaysetPlayer.h"

#include "engine/Log.h"
#include "framework/ab/Manager.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/Playset.h"
#include "matchcore/Predicates.h"

using RORUR::Ab::Manager;

constexpr int kBall = int(PLAYSET_ACTORTYPE_ID::BAL);

MPlaysetPlayer::MPlaysetPlayer() = default;
MPlaysetPlayer::~MPlaysetPlayer() = default;

// The packages are in memory, so a scene is ready at once. One without clips is played as well, and lasts as long.
bool MPlaysetPlayer::load(PlaysetEntry& entry) {
    if (!HistoryDataLoader::SceneInfoTbl(entry.result_data_id)) return true;
    for (int role = 0; role < kActorTypes; ++role) {
        if (!entry.ActorAssignFlag[role]) continue;
        String name = MPlayset::getMotionName(entry.result_data_id, PLAYSET_ACTORTYPE_ID(role));
        if (HistoryDataLoader::GetMotionData(name)) continue;
        auto package = Manager::GetData(role == kBall ? MATCH_BALL_MOTION_PACKAGE : MATCH_MOTION_PACKAGE);
        auto clip = Manager::LoadAsset<engine::Motion>(package, name + ".anim");
        if (!clip) logWarning("MPlaysetPlayer::updateLoad : Motion Load Failed!");
        // A clip that failed to load is noted as well. MatchModelUtil can then tell a failed load
        // from a name that nobody asked for.
        HistoryDataLoader::AddMotionInfo(name, clip);
    }
    return true;
}

void MPlaysetPlayer::startActor(int handle, int role) {
    MPlaysetPlayer_Core::startActor(handle, role);
    const PlaysetEntry& entry = mEntries[handle];
    MatchManager_Core& core = *m_match_manager_core;
    if (role == kBall) return core.SetSkillBallEffRequest(entry, HIST_SKILL_SLOT::FIRST);
    // Only the role of skill_actor goes on, so the other roles of the scene don't repeat the
    // requests for both skills.
    if (role != int(entry.skill_actor)) return;
    // Each skill waits until the one before it is over, so the second is shown first.
    if (entry.skill_id2 > 0 && isValid(entry.skill_actor2))
        core.SetSkillMainEffRequest(entry, int(entry.skill_actor2), HIST_SKILL_SLOT::SECOND);
    if (entry.skill_id > 0) core.SetSkillMainEffRequest(entry, role, HIST_SKILL_SLOT::FIRST);
}

void MPlaysetPlayer::driveActor(int handle, int role) {
    const PlaysetEntry& entry = mEntries[handle];
    MatchManager_Core& core = *m_match_manager_core;
    MatchModelUtil* model = nullptr;

    if (role == kBall) {
        MatchBall* ball = core.GetMatchBall();
        if (ball) ball->setDrawMode(MatchBall::DRAW_MODE_PLAYSET);
        mCasts[handle].actorBall = ball;
        model = ball;
    } else {
        const MTC_MatchPlayerIndex& who = entry.actorAssign[role];
        MatchPlayer* player = core.GetMatchPlayer(core.getWorkMatch().getCurrentTeamSide(who.pos_side), who.ridx);
        if (player) player->setDrawMode(MatchPlayer::DRAW_MODE_PLAYSET);
        // Stored even when no model was found, so that the cast doesn't keep one from an earlier
        // call.
        mCasts[handle].actorPlayer[role] = player;
        model = player;
    }

    if (!model) return;
    // Only notes the moment, in frames: a playframe of 45 becomes 1.5 seconds. The pose changes
    // with the next UpdateMotionDraw().
    model->setMotionFrame(entry.playframe);
    model->setVisible(true);
}

bool MPlaysetPlayer::isCast(const MatchPlayer& player) const {
    for (const Cast& cast : mCasts)
        for (const auto& actor : cast.actorPlayer)
            if (actor.get() == &player) return true;
    return false;
}

// A model that another scene has taken meanwhile stays as it is.
void MPlaysetPlayer::releasePlayEndActor(int handle, int role) {
    if (role != kBall) {
        // The role lets go of him before isCast() looks, or it would find this very entry and he
        // would never be released. If scenes 0 and 1 both hold him, releasing 0 leaves him in
        // playset mode, and releasing 1 frees him.
        MatchPlayer* player = std::exchange(mCasts[handle].actorPlayer[role], nullptr).get();
        if (player && !isCast(*player) && player->getDrawMode() == MatchPlayer::DRAW_MODE_PLAYSET)
            player->setDrawMode(MatchPlayer::DRAW_MODE_PLAYABLE);
        return;
    }
    MatchBall* ball = std::exchange(mCasts[handle].actorBall, nullptr).get();
    // There is one ball for all scenes, so another scene that holds a ball must be holding this
    // one.
    bool isTaken = std::ranges::any_of(mCasts, [](const Cast& cast) { return bool(cast.actorBall); });
    if (!ball || isTaken || ball->getDrawMode() != MatchBall::DRAW_MODE_PLAYSET) return;
    ball->resetMotion();
    ball->setVisible(false);
    ball->setDrawMode(MatchBall::DRAW_MODE_PLAYABLE);
}

// Goes through all roles, cast or not: a role without a model has nothing to give back, and
// releasing it twice does no harm.
void MPlaysetPlayer::skip(int handle) {
    for (int role = 0; role < kActorTypes; ++role) releasePlayEndActor(handle, role);
    MPlaysetPlayer_Core::skip(handle);
}
