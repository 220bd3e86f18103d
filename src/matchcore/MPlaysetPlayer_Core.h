#pragma once

#include "matchcore/StepRequests.h"

class MatchManager_Core;

// The scenes that are played or come next. Here nothing is drawn; MPlaysetPlayer adds the clips and the models of the 3D match.
class MPlaysetPlayer_Core {
public:
    struct PlaysetEntry {
        bool used = false, ready = false, playing = false;
        int playsetID = -1;
        PLAYSET_RESULT_ID resultID = PLAYSET_RESULT_ID::INVALID;
        int result_data_id = PLAYSET_SCENE_FILE_ID_NUM;  // the scene file; at first there is none
        PlaysetActorAssign actorAssign;
        // For each role: whether it takes part, and whether its part has begun and has ended.
        std::array<bool, kActorTypes> ActorAssignFlag{}, actorPlayStart{}, actorPlayEnd{};
        int skill_id = 0, skill_id2 = 0;
        PLAYSET_ACTORTYPE_ID skill_actor = PLAYSET_ACTORTYPE_ID::INVALID, skill_actor2 = PLAYSET_ACTORTYPE_ID::INVALID;
        int isChainFlag = 0;   // which of the two skills belongs to a chain of skills: 1, 2, or 0 for none
        int chainSkillId = 0;  // the id of the chain that it completes; 0 when it only opens one
        ScenePlace scene;      // where the scene lies when it begins
        SceneMovement movement;
        float playframe = 0;

        ScenePlace getCurrentPlace() const;  // where it lies now, since some scenes move
    };

    virtual ~MPlaysetPlayer_Core() = default;

    int addPlayList(const PALVO_MatchHistory& step);  // returns the handle of its entry
    PlaysetEntry& entry(int handle) { return mEntries[handle]; }
    const std::array<PlaysetEntry, HistoryRing::kSize>& entries() const { return mEntries; }
    // The newer a scene, the higher. When two scenes want an actor, the newer one gets him.
    int priorityOf(int handle) const { return (handle + int(mEntries.size()) - mNextToAdd) % int(mEntries.size()); }
    void play(int handle, const SceneMovement& movement);
    void updatePlay(int handle, float frame) { mEntries[handle].playframe = frame; }
    virtual void startActor(int handle, int role);             // the role's part of the scene begins
    virtual void driveActor(int handle, int role) {}           // called in each step in which its actor follows the scene
    virtual void releasePlayEndActor(int handle, int role) {}  // the role's part has ended
    virtual void skip(int handle) { mEntries[handle] = {}; }   // frees the entry, whether its scene has been shown or not
    void cleanup();

    void updateLoad();  // prepares the scenes that wait, in order
    bool isEmpty() const;
    bool isLoading() const;  // scenes are waiting, and none of them is ready

    MatchManager_Core* m_match_manager_core = nullptr;  // the match whose scenes are played

protected:
    virtual bool load(PlaysetEntry& entry) { return true; }  // false while its clips are on their way

    std::array<PlaysetEntry, HistoryRing::kSize> mEntries;

private:
    int mNextToAdd = 0, mNextToLoad = 0;
};
