#pragma once

#include "engine/ui.h"
#include "shell/match/MatchScore.h"
#include "ui/TextScroll.h"
#include "widgets/Emblem.h"
#include "widgets/IconPos.h"
#include "widgets/NpcArenaDifficultView.h"
#include "widgets/Signs.h"

namespace Palvo {
class MatchResultModel;
}
namespace Palvo::HttpRequest {
struct SSvMatchResultHistory;
}

// What every result screen tells besides the score.
namespace Palvo::Scenes::MatchResult {

enum Outcome { Won = 1, Lost, Drawn };  // each has the number of its jingle

// How the match has ended, in one large word that fades in.
struct ResultEffect : Component, OwnLook {
    ELEMENT(Label[3], mWords);  // one for each outcome
    void Dress() override;
    void Announce(int outcome);
};

// What has been played, and how it has ended: the first thing that is seen after a match. Its jingle ends with the screen.
struct ResultStage : Component, OwnLook {
    ELEMENT(Scenes::NpcArena::NpcArenaDifficultView, mDifficultLbl);
    ELEMENT(Palvo::Base::UI::TextScroll, mMatchTtlTxt);
    ELEMENT(ResultEffect, mResultEffect);
    ELEMENT(MatchScore, mMatchScore);
    void Dress() override;
    void Show(const MatchResultModel& match, bool announcesOutcome);  // the outcome has a large word and a jingle
    void PlayJingle(int outcome);
    void OnFrame() override;
    void OnDestroy() override;

private:
    int mJingleChannel = -1;  // -1 while no jingle plays
};
inline constexpr float kJingleTime = 1;  // seconds until the music may begin

// The best player; hidden when there is none.
struct ManOftheMatch : Component {
    ELEMENT(Label, mLblTitle, text("league_result_mom_label"));
    ELEMENT(Shared::Emblem, mEmblemPi, span(.08f));
    ELEMENT(Label, mNameTxt, heading, span(.52f));
    ELEMENT(Shared::IconPos, mPosIconPi, span(.13f));
    ELEMENT(Label, mEvalPtTxt, large, span(.22f));

    void Set(const MatchResultModel& match);
};

struct ResultHistoryTitles : Component, OwnLook {
    ELEMENT(Label, mHomeLblTxt, text("league_result_eval_player_name"));
    ELEMENT(Label, mTimeLblTxt, text("league_result_time_label"));
    ELEMENT(Label, mAwayLblTxt, text("league_result_eval_player_name"));
    void Dress() override;
};

// The sign (…Sp) beside a name tells what happened.
struct ResultHistoryCell : Component, OwnLook {
    ELEMENT(Label, mHomeTxt);
    ELEMENT(Shared::HistorySp, mHomeSp);
    ELEMENT(Label, mTimeTxt);
    ELEMENT(Shared::HistorySp, mAwaySp);
    ELEMENT(Label, mAwayTxt);
    void Dress() override;
    void SetHistory(const HttpRequest::SSvMatchResultHistory& event);
};

// Goals, cards and substitutions, by the minute. A tap on a goal can show it again.
struct ResultHistory : Component {
    ELEMENT(Label, mTtlTxt, text("league_result_match_progress"));
    ELEMENT(ResultHistoryTitles, mTitles);
    ELEMENT(Template<ResultHistoryCell>, mPrefabGo);
    ELEMENT(Label, mNoItemWarningGo, text("league_result_no_history"));

    void Show(const Array<Ref<HttpRequest::SSvMatchResultHistory>>& history, const Callback<>& onGoal);
};

}  // namespace Palvo::Scenes::MatchResult
