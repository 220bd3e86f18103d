// The second screen after a match: how everybody has played, and the statistics.
#include "api/ColorDef.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "engine/ui/Table.h"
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
using namespace engine::kit;
using enum SceneMode;

// The values are positions in the list of labels that Show() gives to the tab buttons. Whoever
// reorders one must reorder the other, as SelectTab() compares its argument with these names.
enum TabIndex { MyTeamStats, OpponentTeamStats, MatchReport };

// Belongs to the two tabs about a team. SelectTab() fills it anew with the emblem and comment of
// whichever team is chosen.
struct TeamResult : Component, OwnLook {
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mTeamCommentLabel, text("league_result_team_comment"));
    ELEMENT(Label, mComment);
    void Dress() override;
};

// Shared by the cells and their headings, so that both change together and stay aligned.
constexpr float kPosition = 64, kName = 230, kPoints = 84;  // widths of columns
constexpr float kColumnGap = 8;                             // between the columns of any table

struct TeamResultTitles : Component, OwnLook {
    ELEMENT(Label, mPersonalScoreLabel, text("league_result_personal_score"));
    ELEMENT(Label, mAthlateNameLabel, text("league_result_eval_player_name"));
    ELEMENT(Label, mEvalCommentLabel, text("league_result_eval_comment"));
    ELEMENT(Label, mAthlateScoreLabel, text("league_result_eval_score"));
    void Dress() override;
};

struct TeamResultCell : Component, OwnLook {
    ELEMENT(Shared::IconPos, mPosIcon);
    ELEMENT(Label, mPlayerName);
    ELEMENT(Label, mComment);
    ELEMENT(Label, mPoints);

    void Dress() override {
        // The comment is the one column without a fixed width; the icon, name and points have
        // theirs from the constants above.
        tableRow(node(),
            {{mPosIcon, kPosition}, {mPlayerName, kName, kLeft}, {.element = mComment, .align = kLeft}, {mPoints, kPoints}});
        sized(mPosIcon, kPosition, 36);
        say(mComment, 22, kFaint, kLeft, kRegular);
    }

    // Sets every element that differs between players, so a cell filled before keeps nothing of
    // the previous one.
    void Init(const SSvMatchResultPlayerScore& score, int index) {
        node().GetComponent<Image>()->SetColor(ColorDef::GetListColor(index));
        mPosIcon->SetPosDetail(score.pos_id);
        mPlayerName->SetText(score.name);
        // The conversion to float comes before the division. With whole numbers 65 / 10 would be
        // 6, and the decimal would be lost.
        mPoints->SetText(Format::text("{0:f1}", float(score.score) / 10));  // 65 is a rating of 6.5
        mComment->SetText(score.comment);
    }
};

// A line of the statistics: what it is about, between the values of both teams.
struct TextCell : Component, OwnLook {
    ELEMENT(Label, mHome);
    ELEMENT(Label, mTitle);
    ELEMENT(Label, mAway);
    void Dress() override {
        constexpr float kValue = 160;
        tableRow(node(), {{mHome, kValue}, {mTitle}, {mAway, kValue}});
        say(mTitle, 24, kFaint);
    }
};
String number(int count) { return Format::text("{0}", count); }
String percentage(int percent) { return Format::text("{0}%", percent); }
// One line of the report. `value` takes the team as its argument, so the same function serves the
// home and the away column. The lambdas capture nothing, which is what lets them convert to plain
// function pointers.
const struct Row {
    const char* title;
    String (*value)(const Stats& team);
} kRows[] = {
    {"league_result_report_control", [](const Stats& team) { return percentage(team.posession); }},
    {"league_result_report_shoot",
        [](const Stats& team) { return T("league_result_point_bracket", team.shoot, team.shoot_on_goal); }},
    {"league_result_report_free", [](const Stats& team) { return number(team.fk); }},
    {"league_result_report_corner", [](const Stats& team) { return number(team.ck); }},
    {"league_result_report_pass", [](const Stats& team) { return percentage(team.pass_success); }},
    {"league_result_report_foul", [](const Stats& team) { return number(team.foul); }},
    {"league_result_report_offside", [](const Stats& team) { return number(team.offside); }},
    {"league_result_report_yellow_card", [](const Stats& team) { return number(team.yellow); }},
    {"league_result_report_red_card", [](const Stats& team) { return number(team.red); }},
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::RadioBtn, mTabBtnPi, top);
    ELEMENT(TeamResult, mTeamResult, top);
    ELEMENT(MatchResult::MatchScore, mMatchScore, top);
    ELEMENT(TeamResultTitles, mTitles, top);
    ELEMENT(List<TeamResultCell>, mScroll);
    ELEMENT(List<TextCell>, mGameResult);
    ELEMENT(MatchResult::RematchBtn, mRematch, bottom);
    ELEMENT(Button, mSkipBtn, text("drama_skip"), bottom, span(.4f));
    ELEMENT(Button, mNextBtnPi, text("league_result_next"), bottom, span(.6f), filled);
};

// Show() fills what is the same for the whole visit, namely the score, the statistics and the
// buttons. SelectTab() switches between the parts and refills those that depend on the team.
class Scene : public Screen<Builder, View> {
    MatchResultModel& model() const { return *mBuilder->mModel; }
    // The cup event has a result screen of its own. It lies below this one, and leads on when the user has gone back to it.
    bool isCupEvent() const { return model().sceneMode == PvPEventCCT; }

    void Load() override {
        // For a mode without a background of its own, no background is requested here.
        if (HasOwnBackground(model().sceneMode))
            SetSceneBG(AbName::Match::Bg(model().sceneMode, model().gameEvent, model().bgName));
    }
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        // Back is offered exactly where Show() hides the buttons at the bottom, so the cup event's
        // user still has a way out, and other users leave by the buttons.
        settings.back = isCupEvent();
        MatchResult::SetHeader(settings, model().gameEvent);
    }

    void Show() override {
        // The labels stand in the order of TabIndex.
        mView->mTabBtnPi->SetBtns({T("league_result_my_team_player_evaluation"),
                                      T("league_result_opponent_team_player_evaluation"), T("league_result_match_report")},
            bind(this, &Scene::SelectTab));
        mView->mMatchScore->Show(model());

        asTable(*mView->mScroll);
        asTable(*mView->mGameResult);
        // Filled once, as the statistics don't depend on the tab. The home team is on the left
        // even if the user's own team played away. The callback takes a Row that isn't const, so
        // the constant table is copied into an Array first.
        mView->mGameResult.Show(
            Array<Row>(std::begin(kRows), std::end(kRows)), bind(this, [this](TextCell& cell, Row& row, int index) {
                cell.node().GetComponent<Image>()->SetColor(ColorDef::GetListColor(index));
                cell.mTitle->SetText(T(row.title));
                cell.mHome->SetText(row.value(*model().teamStatsHome));
                cell.mAway->SetText(row.value(*model().teamStatsAway));
            }));

        // One flag governs the rematch, skip and next buttons, so they appear or vanish together.
        // The handlers below are set in either case.
        bool hasButtons = !isCupEvent();
        mView->mRematch->Set(mBuilder->mModel, hasButtons);
        mView->mSkipBtn->SetActive(hasButtons);
        mView->mNextBtnPi->SetActive(hasButtons);
        mView->mSkipBtn->onClick = bind(this, [this] { MatchResult::Skip(*this, mBuilder->mModel); });
        mView->mNextBtnPi->onClick = bind(this, [this] { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); });
        // Brings the parts into a consistent state for the first tab; until then, nothing in
        // Show() has chosen between the team's parts and the report.
        SelectTab(MyTeamStats);
    }

    // Every part belongs either to the report or to the two team tabs, so one flag sets them all.
    void SelectTab(int tab) {
        bool isReport = tab == MatchReport;
        mView->mTeamResult->SetActive(!isReport);
        mView->mTitles->SetActive(!isReport);
        mView->mScroll->SetActive(!isReport);
        mView->mMatchScore->SetActive(isReport);
        mView->mGameResult->SetActive(isReport);
        // The score and the statistics were filled by Show(), so the report needs no more than to
        // be made visible.
        if (isReport) return;

        bool isOwnAtHome = model().teamInfoHome->is_own == 1;
        // Translates "mine" and "theirs" into home and away. If the user played away, isOwnAtHome
        // is false: the first tab then shows the away team, and the second shows the home team.
        bool showsHome = tab == MyTeamStats ? isOwnAtHome : !isOwnAtHome;

        constexpr int kFlag = 2;
        // The emblem, the comment and the list of players must all follow showsHome, or the page
        // would mix the two teams.
        auto& team = *(showsHome ? model().teamInfoHome : model().teamInfoAway);
        // The model holds numbers where SetInfo takes flags: a country type of 2 marks a flag, and
        // an outline value of 1 asks for the outline.
        mView->mTeamResult->mEmblemPi->SetInfo(
            team.emblem_country_id, team.emblem_country_type == kFlag, team.is_emblem_outline == 1);
        mView->mTeamResult->mComment->SetText((showsHome ? model().teamStatsHome : model().teamStatsAway)->comment);
        // The list is shown anew at each change of tab, and the row's index also picks its
        // background colour. The callback uses nothing of the scene, so it needs no binding to it.
        mView->mScroll.Show(showsHome ? model().playerScoreListHome : model().playerScoreListAway,
            unbound([](TeamResultCell& row, SSvMatchResultPlayerScore& score, int index) { row.Init(score, index); }));
    }

    // A run doesn't come here, as the result screen skips this one. Should a run through the league do so all the same, it goes on.
    Routine CoAutoScheduling() override {
        // With any other status the routine ends without a tap, and the screen waits for the user.
        if (AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::KLD_LEAGUE)
            co_await AutoScheduling::Tap(mView->mNextBtnPi);
    }
};

// ---- Looks

void TeamResult::Dress() {
    row(card(node()), {.x = kMargin, .y = 12}, kMargin);
    sized(mEmblemPi, 72, 72);
    Node& words = column(box(node(), "Words"), {}, 2, kLeft);
    // A starting width of 0 with growth of 1 lets the words take the room that the emblem leaves,
    // however long the comment is.
    room(put(words, mTeamCommentLabel, mComment), {.width = 0, .growX = 1});
    say(mTeamCommentLabel, 20, kFaint, kLeft);
    say(mComment, 26, kInk, kLeft);
}

void TeamResultTitles::Dress() {
    put(column(node(), {}, 4), mPersonalScoreLabel);
    say(mPersonalScoreLabel, 30, kWhite, kLeft);
    // The first heading spans two columns of the cells and the gap between them: 64 + 8 + 230 =
    // 302. The heading of the comments thus starts where the comments do.
    tableRow(box(node(), "Columns"),
        {{mAthlateNameLabel, kPosition + kColumnGap + kName, kLeft}, {.element = mEvalCommentLabel, .align = kLeft},
            {mAthlateScoreLabel, kPoints}},
        kHeadings);
}

// Whether there is a way back isn't fixed here, as Options() decides it from the scene mode.
SCREEN("Prefabs/Match/match_result_details", .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchDetail
