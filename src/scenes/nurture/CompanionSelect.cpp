// The companions of a run: to choose them, to look at them, or to pick some for what a card does.
#include "api/Menu.h"
#include "api/ResCode.h"
#include "engine/Prefs.h"
#include "engine/ui/Layout.h"
#include "framework/ConstUrl.h"
#include "model/open/Details.h"
#include "model/open/Dialog.h"
#include "model/open/Organization.h"
#include "scenes/nurture/StarChallengePlayerList.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/StepFlow.h"
#include "shell/Webview.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::StarChallenge::CompanionSelect {

namespace {

using OrganizationTop::DisplayMode;
using Roster = StarChallengePlayerList::Roster;

// With five picks, Recover names the first three and leaves out the others. With two, it names
// both.
constexpr int kMostNamed = 3;  // players whom a question lists by name

// One row for each ListType, in their order.
constexpr struct {
    // Both are text keys for T(). Show finds the row by the number of the mode, so a new ListType
    // needs its row at the same place. PlayerAll has none: mode() turns it into Companion before
    // the table is read.
    const char *title, *description;
} kWords[] = {
    {},  // None, which is never shown
    {"event_starchallenge_companion_sel_scene_title", "event_starchallenge_companion_sel_scene_description"},
    {"event_starchallenge_companion_confirm_scene_title", "event_starchallenge_companion_confirm_scene_description"},
    {"event_starchallenge_companion_recovery_scene_title", "event_starchallenge_companion_recovery_scene_description"},
    {"event_starchallenge_companion_coop_scene_title", "event_starchallenge_companion_coop_scene_description"},
};

// Adds the row at the bottom to the view that the player list uses too. ShowButtons decides which
// of these are seen in which mode.
struct View : PlayerListView {
    ELEMENT(Button, mEventInfoBtn, text("event_starchallenge_companion_sel_info"), tile, icon("question"), bottom);
    ELEMENT(Button, mTeamInfoBtn, text("event_starchallenge_companion_sel_team_info"), tile, icon("users"), bottom);
    ELEMENT(Button, mManagerListBtn, text("event_starchallenge_companion_sel_manager_list"), tile, icon("user"), bottom);
    ELEMENT(Button, mAutoBtn, text("event_starchallenge_companion_sel_auto"), tile, icon("magic"), bottom);
    ELEMENT(Button, mConfirmBtn, text("event_starchallenge_companion_sel_confirm"), bottom, span(1), filled);
};

// One screen for four modes: choosing before the run, looking only, and the two cards. The mode
// decides which request Load sends, which words and buttons Show puts up, and what a click on a
// player does. The roster comes from the server, while picks and tab live in the builder.
class Scene : public Screen<Builder, View> {
    // The types that belong to other lists count as Companion.
    ListType mode() const {
        ListType given = mBuilder->mViewMode;
        return given == ListType::PlayerAll || given == ListType::None ? ListType::Companion : given;
    }
    bool isChoosing() const { return mode() == ListType::Companion; }
    bool isRecovery() const { return mode() == ListType::Recovery; }
    bool isForCard() const { return isRecovery() || mode() == ListType::CoopUp; }
    // This is the builder's own array, and Show hands it to the grid as well. Change it in place,
    // and call Refresh on the grid and UpdateRecoveryUI afterwards, so that marks, count and
    // button agree with it.
    Array<int64_t>& picks() const { return mBuilder->mRecoveryPickedList; }

    // A card has to be carried through: the scene goes on to the board from PassCard, or from
    // OnResumeScene after Recover or Bond.
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = !isForCard(); }

    void Load() override {
        // The lambda is generic because the three requests answer with different types. What they
        // share with Roster is copied into it, so that the rest of the scene needn't know which
        // request was sent.
        auto take = [this](auto reply) {
            copySameFields(*reply, *mRoster);
            // Only the replies for a card have these.
            if constexpr (requires { reply->player_max; }) {
                // In the other modes both numbers stay 0, and the description gets that 0 as its
                // argument.
                mRecoverySelMax = reply->player_max;
                mAddValue = reply->add_value;
            }
            // The name of the background comes with the reply, so loading it can't start earlier.
            LoadBackgroundAndMusic(*this, mRoster->bg_img);
        };
        if (isRecovery()) AddJob(EventNurtureCellPlayableNumUpSelectRequest::Create(), take);
        else if (isForCard()) AddJob(EventNurtureCellCombinationUpSelectRequest::Create(), take);
        else AddJob(EventNurtureIntroPlayerListRequest::Create(), take);
    }

    void Show() override {
        mView->mTitleTxt->SetText(T(kWords[int(mode())].title));
        mView->mDescriptionTxt->SetText(T(kWords[int(mode())].description, mRecoverySelMax));
        ShowButtons();

        mGrid = New<StarChallengePlayerList>(*mView, mRoster, mode(), picks());
        // The mode stays the same while the scene lives, so the handler is chosen once: for a
        // card, a click picks or unpicks; otherwise it opens a menu or the player list.
        mGrid->onClickIcon = bind(this, isForCard() ? &Scene::Recovery_OnItemClicked : &Scene::OnItemClicked);
        mGrid->onClickTab = bind(this, [this](TabType tab) {
            // Kept in the builder, from where OnEmptySlotClicked passes it on, so that the player
            // list opens at the same position. Unlike there, a change of tab doesn't drop the
            // picks.
            mBuilder->mTab = tab;
            mGrid->UpdateList(tab);
        });
        // A new filter may hide players who are picked.
        mGrid->mSortMenuClosedCb = bind(this, [this] {
            // Emptied rather than replaced, since the grid refers to this very array.
            picks().resize(0);
            UpdateRecoveryUI();
        });

        mGrid->UpdateList(mBuilder->mTab);
        mView->mList->Keep(mBuilder->mScrollerSnapshot);
        UpdateRecoveryUI();

        auto isTired = [](auto& left) { return left->num < StarChallengePlayerList::PLAYABLE_NUM_MAX; };
        // One companion below PLAYABLE_NUM_MAX is enough to keep the card in play. If there is
        // none, PassCard runs instead of the guide, and the user has nothing to pick.
        if (isRecovery() && !mRoster->pl_remain_match_list.find(isTired)) mView->StartRoutine(PassCard());
        else mView->StartRoutine(PlayGuide(mRoster->guide));
    }

    void ShowButtons() {
        mView->mEventInfoBtn->SetActive(!mRoster->event_info_url.empty());
        // Confirm is for looking only, so at most the event info is left there. The two cards keep
        // team info and the confirm button, while coaches and automatic choice belong to the time
        // before the run.
        mView->mTeamInfoBtn->SetActive(mode() != ListType::Confirm);
        mView->mConfirmBtn->SetActive(mode() != ListType::Confirm);
        mView->mManagerListBtn->SetActive(isChoosing());
        mView->mAutoBtn->SetActive(isChoosing());

        // These two may stand there without the others, and would then fill the row.
        constexpr float kNoMoreWidth = 0, kUsualHeight = -1;
        for (auto* tile : {&mView->mEventInfoBtn, &mView->mTeamInfoBtn})
            tile->node()->GetComponent<LayoutElement>()->SetFlexible({kNoMoreWidth, kUsualHeight});

        // The page is copied into the callback, which therefore needs nothing from the scene when
        // it runs.
        mView->mEventInfoBtn->onClick =
            unbound([page = mRoster->event_info_url] { Webview::Show(Palvo::Base::ConstUrl::s_HELP_URL + page); });

        mView->mTeamInfoBtn->onClick = bind(this, [this] {
            auto team = New<OrganizationTop::Builder>();
            // The second mode stands for the two cards, since the button is hidden in Confirm.
            team->mMode = isChoosing() ? DisplayMode::StarChallenge_DuringCompanionSel : DisplayMode::StarChallenge_DuringCardSel;
            team->ChangeScene();
        });

        mView->mManagerListBtn->onClick = bind(this, [this] {
            auto coaches = New<ManagerList::Builder>();
            coaches->mBgName = mRoster->bg_img;
            coaches->ChangeScene();
        });

        mView->mAutoBtn->onClick = bind(this, [this] {
            auto window = New<AutoSelect::Builder>();
            // The window only reports which type was chosen. Question and request belong to this
            // scene, and the routine runs on its view.
            window->mRefreshCb = bind(this, [this](int type) { mView->StartRoutine(ChooseAutomatically(type)); });
            window->AddScene();
        });
        mView->mConfirmBtn->onClick = bind(this, [this] {
            if (isChoosing()) mView->StartRoutine(Begin());
            else mView->StartRoutine(isRecovery() ? Recover() : Bond());
        });
    }

    void OnResumeScene() override {
        // TellOutcome sets this flag when it opens the window with the result. It is read and
        // cleared in one step, so it leads to the board just once. After a visit to another
        // screen, such as the team info, it is false and the user stays here.
        bool isCardPlayed = std::exchange(mBuilder->mIsRecoveryConfirmOpened, false);
        if (isCardPlayed) ToBoard();
    }

    // ---- Before the run

    void OnItemClicked(const Player& player) {
        // An empty slot arrives as a null player, so this check has to come before anything reads
        // from him.
        if (!player) return OnEmptySlotClicked();
        Array<Shared::ContextMenu::Entry> entries(0);
        if (isChoosing())
            entries.add(
                {T("event_starchallenge_companion_sel_context_change_btn"), bind(this, [this, player] { Change(player); })});
        entries.add({T("player_list_context_detail_btn"), unbound([player] { Open::Detail(player); })});
        mGrid->OpenContextMenu(player, entries);
    }

    // The player leaves his place at once, even if the user then chooses nobody for it.
    void Change(const Player& player) {
        AddIndependentJob(EventNurtureIntroPlayerResetRequest::Create(Array<int64_t>{player->uniq_id}), [this](auto reply) {
            // The player list opens from within the reply and not right after the request, so that
            // the place has been freed by then.
            mGrid->RefreshList(reply->join_player_list);
            OnEmptySlotClicked();
        });
    }

    void OnEmptySlotClicked() {
        auto list = New<PlayerList::Builder>();
        list->mInitTab = mBuilder->mTab;
        // The player list sends no request for its players: it works on this roster and takes the
        // background from it as well.
        list->mResponse = mRoster;
        list->ChangeScene();
    }

    Routine ChooseAutomatically(int type) {
        if (!co_await Confirm(T("event_starchallenge_companion_sel_auto_confirm"))) co_return;
        // AutoSelect stores the side of its switch under this key. The callback carries only the
        // type, so this second half of the choice arrives through Prefs.
        int replacesAll = Prefs::GetInt(AutoSelect::AUTO_SELECT_KEY);  // 0: only free slots are filled
        auto reply = co_await Job(EventNurtureIntroPlayerAutoSetRequest::Create(type, replacesAll));
        mGrid->RefreshList(reply->join_player_list);
    }

    Routine Begin() {
        if (!co_await Confirm(T("event_starchallenge_companion_sel_confirm_dialog"))) co_return;

        // Too few companions: the user can choose more of them here.
        Array<int> mendable = {ResCode::NURTURE_JOIN_PLAYER_LIMIT_NURTURE_PLAYER_NUM};
        auto reply = co_await Job(EventNurtureBeginRequest::Create(), {.ignoreResCode = mendable});

        auto team = New<OrganizationTop::Builder>();
        team->mMode = DisplayMode::StarChallenge_CompanionSelConfirm;
        team->mSceneMode = Shared::Match::SceneMode::StarTrainingMatch;
        team->mStarChallengePlayerUid = reply->event_player_uid;
        team->mStarChallengeDeckMsg = reply->deck_msg;
        // The run has begun, so going back must not lead to choosing companions again.
        team->ChangeSceneNoReturn();
    }

    // ---- For a card. What is called recovery here serves both cards.

    void Recovery_OnItemClicked(const Player& player) {
        if (mGrid->isBarred(player)) return;
        // remove tells whether the player was among the picks, so a second click takes him out
        // again. At the limit nobody is added: with 3 of 3 picked, a click on a fourth player
        // changes nothing until one of the three is taken out.
        bool wasPicked = picks().remove(player->uniq_id);
        if (!wasPicked && picks().size() < mRecoverySelMax) picks().add(player->uniq_id);
        mGrid->Refresh();
        UpdateRecoveryUI();
    }

    void UpdateRecoveryUI() {
        // Show and the sort menu call this in every mode, but only the cards have a count and a
        // limit.
        if (!isForCard()) return;
        mView->mCountTxt->SetText(T(
            isRecovery() ? "event_starchallenge_companion_recovery_list_title" : "event_starchallenge_companion_coop_list_title",
            picks().size(), mRecoverySelMax));

        // Any number of players may recover, but time together is only for a full group.
        bool isEnough = isRecovery() || picks().size() == mRecoverySelMax;
        // With a limit of 3, two picks are enough for recovery but not for the other card. No
        // picks at all keep the button off for both.
        mView->mConfirmBtn->SetInteractable(!picks().empty() && isEnough);
    }

    // Nobody needs a rest, so the card does nothing.
    Routine PassCard() {
        constexpr float kBeforeMessage = 1;  // seconds, in which the user sees the list
        co_await StepFlow::WaitByTimer(kBeforeMessage);
        co_await Confirm(Scenes::Dialog::ArgumentType4(T("event_starchallenge_companion_recovery_zero_user_dialog")));
        // The request is sent even so, with an empty list, and the scene moves on to the board
        // only after the reply.
        co_await Job(EventNurtureCellPlayableNumUpExecRequest::Create(Array<int64_t>(), kUserChooses));
        ToBoard();
    }

    // The card lets tired companions play more matches.
    Routine Recover() {
        // The window is filled before the request, while the grid still has the numbers from
        // before the card. Only mRecoveryDetailList has to wait for the reply. If the user says
        // no, the window is never shown and the picks stay.
        auto window = New<Recovery::Dialog::Builder>();
        auto players = mGrid->picked();
        window->mPlayerDetailList = players;

        // The names stand in a row. The question comes with the last one.
        int named = std::min(players.size(), kMostNamed);
        // For A, B and C this joins the name text of A, the name text of B and the confirm text of
        // C. A single pick gets the confirm text alone. The confirm button is off without picks,
        // so there is a last name to carry the question.
        String question = "";
        for (int i = 0; i < named; ++i) {
            bool isLast = i == named - 1;
            question = question + T(isLast ? "event_starchallenge_recovery_dialog_confirm_text"
                                           : "event_starchallenge_recovery_dialog_confirm_nametext",
                                      players[i]->name);
        }

        window->mPlayableList = picks().map([&](int64_t uid) {
            // A player for whom the grid has no number counts as 0. With 2 matches left and an
            // mAddValue of 3, the entry is {uid, 2, 5}.
            int left = mGrid->playableOf(uid).value_or(0);
            return Recovery::Dialog::Playable{uid, left, left + mAddValue};
        });

        if (!co_await Confirm(Scenes::Dialog::ArgumentType14(question))) co_return;
        auto reply = co_await Job(EventNurtureCellPlayableNumUpExecRequest::Create(picks(), kUserChooses));
        window->mRecoveryDetailList = reply->recovery_player_list;
        TellOutcome(window);
    }

    // The card lets companions get on better with each other.
    Routine Bond() {
        auto window = New<Cooperation::Dialog::Builder>();
        auto players = mGrid->picked();
        window->mplayer_list = players;
        // The text has room for three names, so a missing one becomes a dash: A and B alone give
        // "A", "B" and "-".
        auto name = [&](int i) { return i < players.size() ? players[i]->name : String("-"); };
        String question = T("event_starchallenge_cooperation_dialog_confirm_text", name(0), name(1), name(2));
        if (!co_await Confirm(Scenes::Dialog::ArgumentType14(question))) co_return;
        co_await Job(EventNurtureCellCombinationUpExecRequest::Create(picks(), kUserChooses));
        TellOutcome(window);
    }

    void TellOutcome(const Ref<Open::Builder>& window) {
        // Set before the window opens, so that OnResumeScene finds it when the user comes back
        // from there. The button goes off as well, to keep the same card from being confirmed
        // twice.
        mBuilder->mIsRecoveryConfirmOpened = true;
        mView->mConfirmBtn->SetInteractable(false);
        window->AddScene();
    }

    // Exists before the reply, and Load fills it in place. The grid and the player list get this
    // same object.
    Ref<Roster> mRoster = New<Roster>();
    Ref<StarChallengePlayerList> mGrid;
    int mRecoverySelMax = 0;  // how many a card lets the user pick
    int mAddValue = 0;        // how many more matches each of them can play then
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_companion_select", .top = Header::NoTop, .footer = false)

}  // namespace

namespace AutoSelect {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_companion_sel_auto_title"));
    ELEMENT(Shared::TwoWaySwitch, mTarget);
    ELEMENT(Button, mAbilityBtn, text("event_starchallenge_companion_sel_auto_prioritize_2_ability"), entry, icon("line-chart"));
    ELEMENT(Button, mOrganizedBtn, text("event_starchallenge_companion_sel_auto_prioritize_2_organized"), entry, icon("users"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // These go through mRefreshCb into the request for the automatic choice, so they have to
        // be the numbers that the server expects.
        constexpr int kByAbility = 1, kDeckFirst = 2;
        auto& target = *mView->mTarget;
        target.SetTexts(T("event_starchallenge_companion_sel_auto_target_unselected"),
            T("event_starchallenge_companion_sel_auto_target_all"));
        // The stored number is the side itself: 0 is the first text, for free slots only, and any
        // other number makes the request replace all.
        target.SetSide(Prefs::GetInt(AUTO_SELECT_KEY));
        target.mOnChosen = bind(this, [this](int side) {
            // Stored at once and not on closing, so the side stays as chosen even if the user then
            // cancels.
            Prefs::SetInt(AUTO_SELECT_KEY, side);
            mView->mTarget->SetSide(side);
        });
        mView->mAbilityBtn->onClick = bind(this, [this] { Choose(kByAbility); });
        mView->mOrganizedBtn->onClick = bind(this, [this] { Choose(kDeckFirst); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }

    void Choose(int type) {
        // The callback is copied out of the builder and not bound to this scene, so it can still
        // run when the window is gone.
        CloseWith(kNoResult, unbound([chosen = mBuilder->mRefreshCb, type] { chosen(type); }));
    }
};

SCREEN("Prefabs/Organization/win_entrust_check_21_starchallenge")

}  // namespace
}  // namespace AutoSelect

}  // namespace Palvo::Scenes::StarChallenge::CompanionSelect
