// The national team, its manager and its squad, before it enters the tournament.
#include "api/ColorDef.h"
#include "api/MasterCoach.h"
#include "api/MatchSpNational.h"
#include "engine/Format.h"
#include "engine/ui/Table.h"
#include "model/Context.h"
#include "model/ext/Clubs.h"
#include "model/ext/Evaluation.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/open/HumanResource.h"
#include "model/open/Organization.h"
#include "model/open/Season.h"
#include "model/open/SquadNumbers.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/MatchBg.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/IconPos.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::Scenes::SpMatchFinalConfirm {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::MatchSpNational;
using namespace engine::kit;
using Shared::Match::SceneMode;

// The titles and the player rows both use these, so a change here moves a column and its heading
// together.
constexpr float kPosition = 120, kNumber = 120;  // widths of the columns

// Stands beside the list in View and isn't one of its cells. Its texts are fixed, so it needs no
// Setup.
struct PlayerListTitles : Component, OwnLook {
    ELEMENT(Label, mListTitle, text("final_confirm_player_list"));
    ELEMENT(Label, mPosTitle, text("final_confirm_pos"));
    ELEMENT(Label, mNumTitle, text("final_confirm_number"));
    ELEMENT(Label, mNameTitle, text("final_confirm_player_name"));
    void Dress() override;
};

// One player's row. The list in View makes the cells, and Scene::Show fills each through Setup.
struct SpMatchConfirmPlayerListCell : Component, OwnLook {
    ELEMENT(Shared::IconPos, mIconPos);
    ELEMENT(Label, mNumber);
    ELEMENT(Label, mName);

    void Dress() override;

    // index is the place in the list and not the player's number. It serves only to pick the
    // colour of the row.
    void Setup(const SSvMatchSpNationalPlayerSimple& player, int index) {
        mIconPos->SetPosDetail(player.pos_detail);
        mNumber->SetText(Format::text("{0}", player.uniform_num));
        mName->SetText(player.name);
        node().GetComponent<Image>()->SetColor(ColorDef::GetListColor(index));
    }
};

// The part above the player list: the team, its manager and the chart of its strength. The two
// setters cope with missing data themselves, while Scene::Show fills the chart and connects the
// buttons directly.
struct Summary : Component, OwnLook {
    ELEMENT(Label, mTeamInfoTitle, text("final_confirm_team_info"));
    ELEMENT(Shared::Emblem, mTeamNationFlagPi);
    ELEMENT(Label, mTeamName);
    ELEMENT(Label, mTeamLevel);
    ELEMENT(Slider, mExpGauge, gauge);
    ELEMENT(Label, mCoachTitle, text("final_confirm_coach_info"));
    ELEMENT(ManagerDetailShield, mCoachIconPi);
    ELEMENT(Label, mCoachName);
    ELEMENT(Shared::Emblem, mCoachNationFlagPi);
    ELEMENT(Label, mCoachNationName);
    ELEMENT(Button, mOfferButton, text("final_confirm_coach_offer"));
    ELEMENT(Label, mRaderTitle, text("final_confirm_player_info"));
    ELEMENT(Organization::EvalRader, mEvalRaderPi);
    ELEMENT(Button, mReorganizationButton, text("final_confirm_reorganization"));

    void Dress() override;

    // Without a team the flag and the gauge are hidden, and the method leaves before it touches
    // the texts.
    void SetTeamInfo(const Ref<SSvMatchSpNationalCountry>& team) {
        mTeamNationFlagPi->SetActive(bool(team));
        mExpGauge->SetActive(bool(team));
        if (!team) return;
        mTeamName->SetText(team->name);
        mTeamLevel->SetText(T("final_confirm_team_level", team->level));
        mTeamNationFlagPi->SetFlag(team->country);

        // The values are running totals, so the start of the level is taken off both. With a level
        // from 100 to 300 and 150 reached, 50 of 200 is done and the gauge stands at 0.25.
        int gained = team->cur_exp_bar_val - team->min_exp_bar_val;
        // Made a float so that the share keeps its fraction. Between whole numbers 50 / 200 would
        // be 0.
        float needed = float(team->max_exp_bar_val - team->min_exp_bar_val);
        mExpGauge->SetValue(Div(gained, needed));
    }

    // An id that GetHeadCoachBase doesn't know hides the portrait and changes nothing else. The
    // portrait is filled from the id, the texts and the flag from the record found here.
    void SetCoachInfo(int id) {
        auto coach = GetHeadCoachBase(id);
        mCoachIconPi->SetActive(bool(coach));
        if (!coach) return;
        mCoachIconPi->PopulateData(id);
        mCoachName->SetText(coach->name);
        mCoachNationName->SetText(GetCountryStr(coach));
        mCoachNationFlagPi->SetFlag(coach->country);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWindowTitle, text("final_confirm_title"));
    ELEMENT(Summary, mSummary, top);
    ELEMENT(PlayerListTitles, mTitles, top);
    ELEMENT(List<SpMatchConfirmPlayerListCell>, mPlayerList, icon("user"));
    ELEMENT(Button, mNumChangeButtonPi, text("final_confirm_number_change"));
    ELEMENT(Button, mDialogPositiveButtonPi, text("final_confirm_decide"), filled);
};

// Opens the list of managers in the mode of the national team. The builder carries the settings to
// the next scene, so they have to be set before ChangeScene.
void CoachOfferClick() {
    auto managers = New<ManagerContract::Builder>();
    managers->mSceneMode = SceneMode::SpNationalLeague;
    managers->mSortFilterMode = SortFilterManager::Mode::SpNationalFirst;
    managers->mBackEnable = true;
    managers->ChangeScene();
}

// The same for the line-up. Both fields are set together, as one names the kind of match and the
// other what the scene displays.
void ReorganizationClick() {
    auto team = New<OrganizationTop::Builder>();
    team->mSceneMode = SceneMode::SpNationalLeague;
    team->mMode = OrganizationTop::DisplayMode::SpNationalFirst;
    team->ChangeScene();
}

// Load asks for the team and keeps the reply, Show spreads it over the view, and PositiveClick
// enters the tournament. The other buttons lead to scenes where the team can be changed first.
class Scene : public Screen<Builder, View> {
    void Load() override {
        // Show dereferences this reply without a test, so it must not run before the job has
        // delivered it.
        AddJob(MatchSpNationalTeamEditMenuRequest::Create(), [this](auto reply) { mResponse = reply; });
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        SetSceneBG(AbName::Match::Bg(SceneMode::SpNationalLeague, GameEvent::League));
    }

    void Show() override {
        Summary& summary = *mView->mSummary;
        summary.SetTeamInfo(mResponse->country);
        summary.SetCoachInfo(mResponse->hc_id);
        // The chart is worked out from the whole reply, while the grade score is taken from it as
        // it stands.
        summary.mEvalRaderPi->SetupTeam(team_evaluation(mResponse), mResponse->team_grade_score);
        summary.mOfferButton->onClick = [] { CoachOfferClick(); };
        summary.mReorganizationButton->onClick = [] { ReorganizationClick(); };
        asTable(*mView->mPlayerList);
        // The list hands each cell its record and its index, and Setup does the rest, so nothing
        // about a player is kept in the scene.
        mView->mPlayerList.Show(
            mResponse->player_simple_list, [](SpMatchConfirmPlayerListCell& cell, SSvMatchSpNationalPlayerSimple& player,
                                               int index) { cell.Setup(player, index); });
        mView->mNumChangeButtonPi->onClick = opens<NationalUniformNumberEditTop::Builder>();
        mView->mDialogPositiveButtonPi->onClick = bind(this, &Scene::PositiveClick);
        // Comes last, when the texts and buttons are in place. It runs as a routine of the view,
        // so Show doesn't wait for the guide to end.
        mView->StartRoutine(PlayGuide(mResponse->guide));
    }

    // Nothing is sent until the user has agreed; a refusal ends the routine and leaves the screen
    // as it was. After the entry the stories from the reply decide how the way home goes on.
    Routine PositiveClick() {
        if (!co_await Confirm(T("final_confirm_confirm"))) co_return;
        auto reply = co_await Job(MatchSpNationalQualifyEntryRequest::Create(), {.stays = true});
        Context::GoHomeForStories(reply->drama_play_phase_list);
    }

    // Filled by the job in Load and read in Show. It is a member because the reply arrives after
    // Load has returned.
    Ref<MatchSpNationalTeamEditMenuResponse> mResponse;
};

// ---- Looks

void PlayerListTitles::Dress() {
    put(column(node(), {}, 4), mListTitle);
    say(mListTitle, 30, kWhite, kLeft);
    tableRow(box(node(), "Columns"), {{mPosTitle, kPosition}, {mNumTitle, kNumber}, {.element = mNameTitle, .align = kLeft}},
        kHeadings);
}

// The columns must keep the order and the widths given in PlayerListTitles::Dress, or the values
// would stand under the wrong headings.
void SpMatchConfirmPlayerListCell::Dress() {
    tableRow(node(), {{mIconPos, kPosition}, {mNumber, kNumber}, {.element = mName, .align = kLeft}});
    say(mIconPos, 20);
    // As wide as its column, so a new kPosition resizes the icon too.
    sized(mIconPos, kPosition, 32);
}

// Two blocks, one below the other: the team across the full width, then the manager and the chart
// side by side. Elements appear in the order in which they are put, so moving a line here moves it
// on the screen.
void Summary::Dress() {
    column(node(), {}, kGap);
    Node& team = row(box(node()), {.x = 16, .y = 10}, 16);
    card(team);
    put(team, mTeamNationFlagPi);
    sized(mTeamNationFlagPi, 120, 80);

    Node& name = column(box(team), {}, 0, kLeft);
    Node& level = column(box(team), {}, 4, kLeft);
    put(name, mTeamInfoTitle, mTeamName);
    put(level, mTeamLevel, mExpGauge);
    // Equal widths and equal growth share the spare room evenly: with 100 to spare, each half
    // grows from 220 to 270.
    for (Node* half : {&name, &level}) room(*half, {.width = 220, .growX = 1});
    say(mTeamName, 36, kInk, kLeft);
    say(mTeamLevel, 24, kInk, kLeft);
    room(*mExpGauge.node(), {.width = 200, .height = 28, .growX = 1});

    Node& halves = row(box(node()), {}, kGap);
    Node& coach = card(column(box(halves), {.top = 10, .bottom = 12, .x = 12}, 6));
    Node& players = card(column(box(halves), {.top = 10, .bottom = 12, .x = 12}, 6));
    // One size for both cards, so that their edges line up although their contents differ in
    // height.
    for (Node* half : {&coach, &players}) room(*half, {.width = 300, .height = 380, .growX = 1});

    put(coach, mCoachTitle);
    put(row(box(coach)), mCoachIconPi);
    // Fixed at 3 to 4, and growX at 0 keeps the row from widening the portrait.
    room(*mCoachIconPi.node(), {.width = 126, .height = 168, .growX = 0});
    put(coach, mCoachName);
    say(mCoachName, 24, kInk);

    put(row(box(coach)), mCoachNationFlagPi, mCoachNationName);
    // The same shape of 3 to 2 as the team's flag above, which is 120 by 80.
    sized(mCoachNationFlagPi, 42, 28);
    say(mCoachNationName, 20, kFaint);
    put(coach, mOfferButton);

    put(players, mRaderTitle, mEvalRaderPi, mReorganizationButton);
    // The chart is the one element here that grows in height, so it takes what the title and the
    // button leave of the card.
    room(*mEvalRaderPi.node(), {.width = 280, .height = 240, .growX = 1, .growY = 1});

    // Styled in one loop across the cards, so that the titles stay alike. The buttons below are
    // treated in the same way.
    for (auto* title : {&mTeamInfoTitle, &mCoachTitle, &mRaderTitle}) say(*title, 21, kInk, kLeft);
    for (auto* button : {&mOfferButton, &mReorganizationButton}) room(*button->node(), {.width = 240, .height = 68, .growX = 1});
}

SCREEN("Prefabs/SpecialMatch/specialmatch_final_confirmation", .footer = false, .canTopUp = false, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::SpMatchFinalConfirm
