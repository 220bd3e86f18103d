// How the last season went, for the club and for each player.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/TeamInfo.h"
#include "engine/ui/Table.h"
#include "framework/scene/Manager.h"
#include "model/open/Home.h"
#include "model/open/SecondCareer.h"
#include "model/open/Start.h"
#include "scenes/globalmenu/ClubViews.h"
#include "shell/Header.h"
#include "shell/scene/Screen.h"
#include "widgets/PlayerRecordCell.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::ReviewYear {
namespace {

using namespace GlobalMenu::SubMenu;
using namespace HttpRequest::TeamInfo;
using namespace engine::kit;
using RORUR::Scene::Manager;

struct View : ScoreView {
    ELEMENT(Label, mWinTitleTxt, text("ci_athlete_achievement_title"));
    ELEMENT(Shared::RadioBtn, mRadio2Btn, top);
    ELEMENT(ClubNameLine, mClubName, top);
    ELEMENT(PlayerScore::PlayerRecordTitles, mIndividualView);
    ELEMENT(List<PlayerScore::PlayerRecordCell>, mScrollRect, text("ci_athlete_achievement_noItem"), icon("user"));
    ELEMENT(Button, mOkBtn, text("year_review_button_exit"), filled);
};

void toTitle() {
    // A story of the main career leads to this page. After a refusal it isn't told again, or it would lead here for ever.
    if (GameMode::isMainCareer()) Builder::isRefused = true;

    Header::instance().Hide();
    New<Title::Builder>()->ChangeSceneNoReturn();
}

class Scene : public Screen<Builder, View> {
    static constexpr int kClub = 0;  // the first tab

    void Load() override {
        AddJob(ByMode<TeamInfoLastYearResultFromDramaRequest>::Create(mBuilder->mPlayPhase),
            [this](auto reply) { mReview = reply; }, {.onLogicError = [](int) { toTitle(); }});
    }

    void Show() override {
        mView->mRadio2Btn->SetBtns(
            {T("year_review_radio_club"), T("year_review_radio_individual")}, bind(this, &Scene::OnTabClick));
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        mView->mClubName->Show(mReview->team_name);
        mView->PopulateData({.league = mReview->league_result}, mReview->cup_result_list);
        asTable(*mView->mScrollRect);
        mView->mScrollRect.Show(
            mReview->player_stats_list, unbound([](auto& row, auto& player, int index) { row.PopulateData(index, player); }));
        OnTabClick(kClub);
        if (mReview->league_reveal && mReview->league_reveal->league_ids) Reveal();
    }

    void OnTabClick(int tab) {
        bool isClub = tab == kClub;
        mView->ShowScore(isClub);
        mView->mIndividualView->SetActive(!isClub);
        mView->mScrollRect->SetActive(!isClub);
    }

    // The new leagues open over the page. It stays unseen until they cover it, or it would flash up before them.
    Routine Reveal() {
        constexpr float kUntilCovered = .5f;  // seconds in which the open window comes into sight
        Handle<GroupAlpha> page = mView->node().Find("scaller")->GetOrAddComponent<GroupAlpha>();
        page->SetAlpha(0);

        auto leagues = New<Home::DivisionAndLeagueOpen_v420::Builder>();
        leagues->mSSvDivisionAndLeagueReveal = mReview->league_reveal;
        leagues->AddScene();
        auto isWindowOpen = [this] { return Manager::IsCovered(*this) && !Manager::NextAddScene(); };
        co_await until(isWindowOpen);
        co_await seconds(kUntilCovered);
        page->SetAlpha(1);
    }

    void OnBack2PreviousScene() override {
        if (GameMode::isMainCareer()) return New<HomeTop::Builder>()->ChangeSceneNoReturn();

        // Only the second career has a page of the clubs that go up or down.
        auto moves = New<LiftUpDownResult::Builder>();
        moves->mReviewYearModel = mReview;
        moves->ChangeSceneNoReturn();
    }

    Ref<TeamInfoLastYearResultFromDramaResponse> mReview;
};

SCREEN("Prefabs/Home/one_year_retrospective", .top = Header::NoTop, .footer = false, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::ReviewYear
