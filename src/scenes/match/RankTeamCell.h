#pragma once

#include "engine/ui.h"
#include "widgets/CursorSet.h"
#include "widgets/Emblem.h"

namespace Palvo::HttpRequest {
struct SSvLeagueTeamRanking;
}

// The heading and the rows of a league table, which shows either points and results, or goals.
namespace Palvo::Scenes::MatchOverallInfo {

constexpr int kValues = 4;

struct RankTitles : Component {
    ELEMENT(Label, mRankLabelTxt, text("league_info_ranking"), span(.12f));
    ELEMENT(Label, mTeamNameLabelTxt, text("league_info_team_name"), span(.44f));
    ELEMENT(Label[kValues], mValueLabelTxt, span(.1f));
    ELEMENT(Button, mLeftBtnPi, say("<"), span(.3f));
    ELEMENT(Shared::CursorSet, mCursorSet, span(.3f));
    ELEMENT(Button, mRightBtnPi, say(">"), span(.3f));

    // Calls `chosen` with the first set of columns, and again whenever an arrow leads to another.
    void Begin(const Callback<int>& chosen) { choose(0, chosen); }

private:
    void choose(int columns, const Callback<int>& chosen);
};

// A team; the first of a group says which that is.
struct RankTeam {
    Ref<HttpRequest::SSvLeagueTeamRanking> team;
    String group;
};
struct RankTeamCell : Component {
    ELEMENT(Label, mGroupTitle);
    ELEMENT(Label, mRankText, span(.1f));
    ELEMENT(Shared::Emblem, mEmblemPi, span(.09f));
    ELEMENT(Label, mNameText, span(.36f));
    ELEMENT(Label[kValues], mScoreText, span(.1f));

    void Setup(const RankTeam& row, int columns, bool isNational);
};

}  // namespace Palvo::Scenes::MatchOverallInfo
