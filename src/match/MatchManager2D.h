#pragma once

#include "match/MatchConnection.h"
#include "match/Substitutions.h"
#include "match/hud/PopUps.h"
#include "matchcore/MatchManager_Core.h"

class DigestController;
class Match2DController;
class MatchUIController;

namespace Palvo::Scenes::MatchTop {
struct MatchRepeatPackage;
}

// Directs a match that is seen from above: loads it, has it played and shows what happens. In full it goes on as a match
// does; of a digest only the highlights are seen; else it runs through.
class MatchManager2D : public Component, public MatchManager_Core {
public:
    Callback<> m_OnMatchEnd;                     // however it ends. What was said of it is left in the MatchConnection
    Callback<> m_AfterMatchInitCb;               // it has been loaded
    Callback<const PALVO_MatchHistory&> onStep;  // play has come to it

    Routine InitMatchLoad(Ref<Palvo::Scenes::MatchTop::MatchRepeatPackage> match, MatchExecMode mode);
    void OnAndroidBackKeyPressed();
    MatchUIController* hud() const { return mHud.get(); }

    void OnFrame() override;

private:
    void Prepare(const Palvo::HttpRequest::SMpMatchHeader& header);
    void PrepareDigest();
    void ConnectButtons();
    void Introduce();
    void KickOff();

    int usualSpeed() const;
    void SetSpeed(int speed);
    void Pause(bool isOn);
    void Tell(MatchUITextAnim::MATCH_UI_TEXT_ANIM_SPRITE what, Callback<> then = {});
    Routine ShowEvent(MTC_MatchPlayerIndex who, bool isGoal);
    Routine ShowSubstitutions();
    void AwardTrophy();
    void Leave();

    void OnHistoryPlayJustStart(const PALVO_MatchHistory& step, HISTORY_BUFFER_SOURCE_ID source) override;
    void OnMatchRestartExec(const MTC_RestartInfo& restart, int outofplay_step) override;
    void OnInplayToOutofPlay(const MTC_OutOfPlayInfo& info) override;
    void OnReqRestartJudgement() override;
    void HalfTime() override;

    Ref<Palvo::Scenes::MatchTop::MatchRepeatPackage> mMatch;
    Handle<MatchUIController> mHud;
    Handle<Match2DController> mView;
    Handle<DigestController> mDigest;
    Ref<MatchConnection> mConnection = New<MatchConnection>();
    Substitutions mSubstitutions;
    int mSpeed = MTC_MATCH_SPEED_HIGH;  // that the user has chosen
    bool mIsRunning = false, mHasLeft = false;
};
