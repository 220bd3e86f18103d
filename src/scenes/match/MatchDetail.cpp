// The second screen after a match: how everybody has played, and the statistics.
#include "api/ColorDef.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/match/ResultFlow.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchScore.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/MatchBg.h"
#include "widgets/Emblem.h"
#include "widgets/IconPos.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::MatchDetail {
namespace {

using namespace HttpRequest;
using Stats = SSvMatchResultTeamStats;
using enum SceneMode;

enum TabIndex { MyTeamStats, OpponentTeamStats, MatchReport };

struct TeamResult : Component {
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mTeamCommentLabel, text("league_result_team_comment"));
    ELEMENT(Label, mComment);
    ELEMENT(Label, mPersonalScoreLabel, text("league_result_personal_score"), heading);
    ELEMENT(Label, mAthlateNameLabel, text("league_result_eval_player_name"), note, span(.3f));
    ELEMENT(Label, mEvalCommentLabel, text("league_result_eval_comment"), note, span(.5f));
    ELEMENT(Label, mAthlateScoreLabel, text("league_result_eval_score"), note, span(.16f));
};

struct TeamResultCell : Component {
    ELEMENT(Shared::IconPos, mPosIcon, span(.13f));
    ELEMENT(Label, mPlayerName, span(.67f));
    ELEMENT(Label, mPoints, span(.16f));
    ELEMENT(Label, mComment);

    void Init(const SSvMatchResultPlayerScore& score) {
        mPosIcon->SetPosDetail(score.pos_id);
        mPlayerName->SetText(score.name);
        mPoints->SetText(Format::text("{0:f1}", float(score.score) / 10));
        mComment->SetText(score.comment);
    }
};

// What both teams have of something.
struct TextCell : Component {
    ELEMENT(Label, mHome, span(.24f));
    ELEMENT(Label, mTitle, span(.48f));
    ELEMENT(Label, mAway, span(.24f));
};
String number(int count) { return Format::text("{0}", count); }
String share(int percent) { return Format::text("{0}%", percent); }
const struct Row {
    const char* title;
    String (*value)(const Stats& team);
} kRows[] = {
    {"league_result_report_control", [](const Stats& team) { return share(team.posession); }},
    {"league_result_report_shoot",
        [](const Stats& team) { return T("league_result_point_bracket", team.shoot, team.shoot_on_goal); }},
    {"league_result_report_free", [](const Stats& team) { return number(team.fk); }},
    {"league_result_report_corner", [](const Stats& team) { return number(team.ck); }},
    {"league_result_report_pass", [](const Stats& team) { return share(team.pass_success); }},
    {"league_result_report_foul", [](const Stats& team) { return number(team.foul); }},
    {"league_result_report_offside", [](const Stats& team) { return number(team.offside); }},
    {"league_result_report_yellow_card", [](const Stats& team) { return number(team.yellow); }},
    {"league_result_report_red_card", [](const Stats& team) { return number(team.red); }},
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::RadioBtn, mTabBtnPi, top);
    ELEMENT(TeamResult, mTeamResult, top);
    ELEMENT(MatchResult::MatchScore, mMatchScore, top);
    ELEMENT(List<TeamResultCell>, mScroll);
    ELEMENT(List<TextCell>, mGameResult);
    ELEMENT(MatchResult::RematchBtn, mRematch, bottom);
    ELEMENT(Button, mSkipBtn, text("drama_skip"), bottom, span(.4f));
    ELEMENT(Button, mNextBtnPi, text("league_result_next"), bottom, span(.6f), filled);
};

class Scene : public Screen<Builder, View> {
    MatchResultModel& model() const { return *mBuilder->mModel; }
    bool isCup() const { return model().sceneMode == PvPEventCCT; }  // whose result lies below

    void Load() override {
        if (!model().bgName.empty() || HasOwnBackground(model().sceneMode))
            SetSceneBG(AbName::Match::Bg(model().sceneMode, model().gameEvent, model().bgName));
    }
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        settings.back = isCup();
        MatchResult::SetHeader(settings, model().gameEvent);
    }

    void Show() override {
        mView->mTabBtnPi->SetBtns({T("league_result_my_team_player_evaluation"),
                                      T("league_result_opponent_team_player_evaluation"), T("league_result_match_report")},
            bind(this, &Scene::SelectTab));
        mView->mMatchScore->Show(model());
        mView->mGameResult.Show(Array<Row>(std::begin(kRows), std::end(kRows)), bind(this, [this](TextCell& cell, Row& row) {
            cell.mTitle->SetText(T(row.title));
            cell.mHome->SetText(row.value(*model().teamStatsHome));
            cell.mAway->SetText(row.value(*model().teamStatsAway));
        }));
        mView->mRematch->Set(mBuilder->mModel, !isCup());
        mView->mSkipBtn->SetActive(!isCup());
        mView->mNextBtnPi->SetActive(!isCup());
        mView->mSkipBtn->onClick = bind(this, [this] { MatchResult::Skip(*this, mBuilder->mModel); });
        mView->mNextBtnPi->onClick = bind(this, [this] { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); });
        SelectTab(MyTeamStats);
    }

    void SelectTab(int tab) {
        bool isReport = tab == MatchReport, isHome = (tab == MyTeamStats) == (model().teamInfoHome->is_own == 1);
        mView->mTeamResult->SetActive(!isReport);
        mView->mScroll->SetActive(!isReport);
        mView->mMatchScore->SetActive(isReport);
        mView->mGameResult->SetActive(isReport);
        if (isReport) return;
        constexpr int kFlag = 2;
        auto& team = *(isHome ? model().teamInfoHome : model().teamInfoAway);
        mView->mTeamResult->mEmblemPi->SetInfo(
            team.emblem_country_id, team.emblem_country_type == kFlag, team.is_emblem_outline == 1);
        mView->mTeamResult->mComment->SetText((isHome ? model().teamStatsHome : model().teamStatsAway)->comment);
        mView->mScroll.Show(isHome ? model().playerScoreListHome : model().playerScoreListAway,
            unbound([](TeamResultCell& row, SSvMatchResultPlayerScore& score) { row.Init(score); }));
    }

    Routine CoAutoScheduling() override {
        if (AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::KLD_LEAGUE)
            co_await AutoScheduling::Tap(mView->mNextBtnPi);
    }
};

SCREEN("Prefabs/Match/match_result_details", .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchDetail
