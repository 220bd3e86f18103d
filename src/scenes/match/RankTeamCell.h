#pragma once

#include "engine/ui.h"
#include "widgets/CursorSet.h"
#include "widgets/Emblem.h"

namespace Palvo::HttpRequest {
struct SSvLeagueTeamRanking;
}

// The heading and the rows of a league table, which shows either points and results, or goals.
namespace Palvo::Scenes::MatchOverallInfo {

constexpr int kValues = 4;  // columns of numbers that are seen at once

struct RankTitles : Component, OwnLook {
    ELEMENT(Label, mRankLabelTxt, text("league_info_ranking"));
    ELEMENT(Label, mTeamNameLabelTxt, text("league_info_team_name"));
    ELEMENT(Label[kValues], mValueLabelTxt);
    ELEMENT(Button, mLeftBtnPi);
    ELEMENT(Shared::CursorSet, mCursorSet);
    ELEMENT(Button, mRightBtnPi);

    void Dress() override;
    // Calls `chosen` with the first set of columns, and again whenever an arrow leads to another.
    void Begin(const Callback<int>& chosen) { choose(0, chosen); }

private:
    void choose(int columnSet, const Callback<int>& chosen);
};

// A team, or the name of the group that follows.
struct RankTeam {
    Ref<HttpRequest::SSvLeagueTeamRanking> team;
    String group;
    int place = 0;  // its row among the teams of its group, from 0: every second one is tinted
};
struct RankTeamCell : Component, OwnLook {
    ELEMENT(Label, mGroupTitle);
    ELEMENT(Label, mRankText);
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mNameText);
    ELEMENT(Label[kValues], mScoreText);

    void Dress() override;
    void Setup(const RankTeam& row, int columnSet, bool isNational);
};

}  // namespace Palvo::Scenes::MatchOverallInfo
