// The best players of a league, after a match of it.
#include "api/League.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/match/RankingList.h"
#include "shell/match/MatchUtil.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/Emblem.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::MatchResultRanking {
namespace {

struct Competition : Component {
    ELEMENT(Shared::Logo, mLogoPi);
    ELEMENT(Label, mNameTxt);
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Competition, mCompetition, top);
    ELEMENT(Shared::RadioBtn, mTabBtnPi, top);
    ELEMENT(Label, mTitle, top);
    ELEMENT(RankingTitles, mTitles, top);
    ELEMENT(List<RankingCell>, mRankingList, icon("trophy"));
};

// The tab number is the one key of this page: it picks the title, the column titles, the list and
// the look of the cells. Nothing is loaded for a tab, since the model holds all three lists from
// the start.
class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

    void Show() override {
        MatchResultModel& match = *mBuilder->mResultModel;
        mView->mCompetition->mNameTxt->SetText(Shared::MatchUtil::GetMatchName(match));
        mView->mCompetition->mLogoPi->SetInfo(
            match.leagueId, match.sceneMode == SceneMode::DEvazad ? Shared::Logo::DEvazad : Shared::Logo::League);
        // The order of these labels has to match the lists in SelectTab() and the values of
        // Ranking. A tab that moves here alone would show another tab's players.
        mView->mTabBtnPi->SetBtns({T("league_info_goal_tab"), T("league_info_assist_tab"), T("league_info_evaluation_tab")},
            bind(this, &Scene::SelectTab));
        SelectTab(Goal);
    }

    void SelectTab(int tab) {
        MatchResultModel& match = *mBuilder->mResultModel;
        // Pointers spare a copy of the lists. The number indexes this array unchecked, so a fourth
        // tab needs a fourth entry here.
        const Rankings* lists[] = {&match.playerRankingListGoal, &match.playerRankingListAssist, &match.playerRankingListScore};
        mView->mTitle->SetText(TitleOf(Ranking(tab)));
        mView->mTitles->Set(Ranking(tab));
        RankingCell::ShowAll(mView->mRankingList, *lists[tab], Ranking(tab));
    }
};

SCREEN("Prefabs/Match/match_ranking", .footer = false, .menu = false, .canTopUp = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchResultRanking
