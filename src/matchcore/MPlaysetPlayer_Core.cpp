/*
 * Keeps the scenes in a ring of slots, where a slot's index is the handle of its scene.
 * addPlayList() fills the next slot, and updateLoad() prepares the scenes in the same order with
 * an index of its own. For a scene that moves, getCurrentPlace() derives where it lies from its
 * movement and playframe.
 */
#include "matchcore/MPlaysetPlayer_Core.h"

#include "matchcore/MatchManager_Core.h"

#include <algorithm>

ScenePlace MPlaysetPlayer_Core::PlaysetEntry::getCurrentPlace() const {
    float frames = movement.end - movement.start;
    float part = 0;
    // Comes first, so that a movement without length never divides by 0. From frame 10 to 30,
    // playframe 15 gives part 0.25.
    if (playframe >= movement.end) part = 1;
    else if (playframe > movement.start) part = (playframe - movement.start) / frames;
    return {scene.position + movement.offset * part, scene.orientation + movement.rotation * part};
}

int MPlaysetPlayer_Core::addPlayList(const PALVO_MatchHistory& step) {
    const MTC_PlaysetResultInfo& result = step.playsetResult;
    int handle = mNextToAdd;
    mNextToAdd = (mNextToAdd + 1) % int(mEntries.size());

    // Whatever isn't named here, such as ready and playframe, goes back to its default.
    mEntries[handle] = {
        .used = true,
        .playsetID = result.playsetInfo.playsetID,
        .resultID = result.resultInfo.result,
        .result_data_id = step.result_data_id,
        .actorAssign = result.actorAssign,
        .ActorAssignFlag = result.actorflag,
        .skill_id = result.execPSkill,
        .skill_id2 = result.execPSkill2,
        .skill_actor = result.execPSkillActor,
        .skill_actor2 = result.execPSkillActor2,
        .isChainFlag = result.isChainFlag,
        .chainSkillId = result.chainPSkill,
        .scene = {result.posInfo.positionG, result.posInfo.orientationG},
    };

    updateLoad();
    return handle;
}

void MPlaysetPlayer_Core::play(int handle, const SceneMovement& movement) {
    mEntries[handle].playing = true;
    mEntries[handle].movement = movement;
}

void MPlaysetPlayer_Core::startActor(int handle, int role) {
    if (role == kBallRole) m_match_manager_core->OnBallPlaysetStart(mEntries[handle]);
    else m_match_manager_core->OnActorPlaysetStart(mEntries[handle], role);
}

void MPlaysetPlayer_Core::cleanup() {
    for (size_t i = 0; i < mEntries.size(); ++i)
        if (mEntries[i].used) skip(int(i));
    // Reset together, or scenes would be added at one slot and awaited at another.
    mNextToAdd = mNextToLoad = 0;
}

void MPlaysetPlayer_Core::updateLoad() {
    for (;;) {
        PlaysetEntry& next = mEntries[mNextToLoad];
        if (!next.used || next.ready) return;  // ready: an older scene that still has this place
        next.ready = load(next);
        // The index stays, so the next call tries this scene again and newer ones wait.
        if (!next.ready) return;
        mNextToLoad = (mNextToLoad + 1) % int(mEntries.size());
    }
}

bool MPlaysetPlayer_Core::isEmpty() const {
    return std::none_of(mEntries.begin(), mEntries.end(), [](auto& entry) { return entry.used; });
}

// One ready scene is enough to end the loading.
bool MPlaysetPlayer_Core::isLoading() const {
    return !isEmpty() && std::none_of(mEntries.begin(), mEntries.end(), [](auto& entry) { return entry.ready; });
}
