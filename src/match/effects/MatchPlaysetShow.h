#pragma once

#include "engine/Component.h"
#include "matchcore/MPlaysetPlayer_Core.h"

#include <deque>

class MatchCameras;
class MatchManager;
class MatchPlayer;
class MatchSkillControll;
class MatchSoundController;
class MatchUIController;

// What a 3D match adds as the core plays its scenes: skills, name plates, cheers, the sound of kicks, and the cameras' targets.
class MatchPlaysetShow : public Component {
public:
    using PlaysetEntry = MPlaysetPlayer_Core::PlaysetEntry;

    void Init(MatchManager& match, MatchCameras& cameras, MatchUIController& hud, MatchSoundController& sound);
    MatchSkillControll& skills() const { return *m_skill_controll; }

    bool IsSkillExecable() const;
    void SetSkillMainEffRequest(const PlaysetEntry& entry, int role, HIST_SKILL_SLOT slot);
    void SetSkillBallEffRequest(const PlaysetEntry& entry, HIST_SKILL_SLOT slot);
    void ExecSkillReqQueueIfExist();  // each skill waits until the freeze of the one before has ended
    bool IsSkillReqQueueExist() const { return !m_skill_req_queue.empty(); }

    void OnPlaysetPlayStart(const PALVO_MatchHistory& step);
    void OnActorPlaysetStart(const PlaysetEntry& entry, int role);
    void OnActorPlaysetEnd(const PlaysetEntry& entry, int role);
    void OnBallPlaysetStart(const PlaysetEntry& entry);
    void OnRequestKick(MTC_KICK_TYPE kick);
    void OnBallBounce();
    void OnMatchHistoryStepChange(const PALVO_MatchHistory& step);

private:
    struct SkillRequest {
        PlaysetEntry entry;
        int role;
        HIST_SKILL_SLOT slot;
    };
    void SetSkillMainEffRequest_Exec(const SkillRequest& request);
    // The players whom the skill marks, by the `eff_tgt2` of its row.
    std::vector<MTC_MatchPlayerIndex> targetsOf(int eff_tgt2, const SkillRequest& request) const;
    float movementSeconds(const PlaysetEntry& entry) const;  // for how long the scene as a whole moves over the pitch
    void CheerAtStart(const PlaysetEntry& entry, int role);
    MTC_TEAM_SIDE teamOf(const MTC_MatchPlayerIndex& player) const;
    MatchPlayer* modelOf(const MTC_MatchPlayerIndex& player) const;

    MatchManager* mMatch = nullptr;
    Handle<MatchCameras> mCameras;
    Handle<MatchUIController> mHud;
    Handle<MatchSoundController> mSound;
    Handle<MatchSkillControll> m_skill_controll;
    std::deque<SkillRequest> m_skill_req_queue;
    MTC_MatchPlayerIndex mPlated[2];  // the players whose name plates are shown, one for each side of the pitch
};
