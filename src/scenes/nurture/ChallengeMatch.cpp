// A match against a club of the user's choice, and the ability that a win leaves the trainee with.
#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "engine/ui/Kit.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/features/MatchModels.h"
#include "model/open/Dialog.h"
#include "model/open/Growth.h"
#include "model/open/Match.h"
#include "scenes/nurture/Lessons.h"
#include "shell/auto/Flow.h"
#include "widgets/CursorSet.h"
#include "widgets/Emblem.h"
#include "widgets/Icons.h"
#include "widgets/LitSign.h"
#include "widgets/StudyAbroadResult.h"

namespace Palvo::Scenes::StarChallenge::ChallengeMatch {

using RewardView = PlayerDetailTop::StudyAbroadResult;

// From any reply that has its fields.
static RewardView::Fresh bonusOf(const wire::Record& reply) {
    // The learn-select reply and the match model are different types, while the reward view takes
    // a single one. Each call therefore makes a new record and copies the fields that both sides
    // share; the source is left as it was.
    auto bonus = New<HumanRsrc::SSvLoandealExecResult>();
    copySameFields(reply, *bonus);
    return bonus;
}

namespace ClubSelect {
namespace {

using Club = SSvEventNurtureCellChallengeInfo;

// One club in the list. Scene::Fill writes the contents, while Dress only sets layout and text
// styles, so either can change without the other.
struct ClubSelectCell : Component, OwnLook {
    ELEMENT(Shared::Emblem, mClubEmblem);
    ELEMENT(Label, mClubNameText);
    ELEMENT(Label, mDetailTitleText);
    ELEMENT(Label, mDetailValueText);
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Label, mTacticText);
    ELEMENT(Label, mTeamGradeScoreText);
    ELEMENT(Button, mSelectBtn, filled);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_challenge_match_list_title"));
    ELEMENT(List<ClubSelectCell>, mScrollRect);
};

// Both the cell's button and auto-progress come through here. Without a trainee nothing happens
// and the list stays open. The page gets its club and trainee before the scene changes.
void choose(const Ref<Club>& club) {
    if (!Trainee()) return;
    auto page = New<TransferTraining::AllReady::SCTraningDetail>();
    page->mChallengeInfo = club;
    page->mPlayerDetail = Trainee();
    page->ChangeSceneNoReturn();
}

class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadSetting(*this);
        AddJob(EventNurtureCellChallengeSelectListRequest::Create(), [this](auto reply) { mClubs = reply->challenge_info_list; });
    }

    void Show() override { mView->mScrollRect.Show(mClubs, bind(this, &Scene::Fill)); }

    void Fill(ClubSelectCell& cell, Club& club) {
        // Having exactly the price is enough: with 30 points a club at 30 can be chosen and one at
        // 31 cannot. A club at 0 can be chosen even with no points.
        bool isAffordable = mBuilder->nurturePt >= club.need_nurture_point;
        cell.mClubEmblem->SetInfo(club.emblem_country_id);
        cell.mClubNameText->SetText(club.team_name);
        // This label does two jobs: it is the heading of the description, or the note that points
        // are short. Text, colour and the button's state all follow the same test and must change
        // together.
        cell.mDetailTitleText->SetText(
            T(isAffordable ? "event_starchallenge_challenge_match_detail" : "event_starchallenge_common_points_short"));
        cell.mDetailTitleText->SetColor(isAffordable ? palette::kFaint : palette::kBad);
        cell.mDetailValueText->SetText(club.team_description);
        cell.mTacticIcon->UpdateIcon(club.tactics_id);
        cell.mTacticText->SetText(FormationComboTxt(club.tactics_id));
        cell.mTeamGradeScoreText->SetText(
            Format::text("{0} {1}", T("fight_team_score"), LocalizedNumberFormat(club.npc_team_score)));
        cell.mSelectBtn->SetText(GetPtString(club.need_nurture_point, true));
        cell.mSelectBtn->SetInteractable(isAffordable);
        // The handler keeps the club through its own Ref and captures nothing of the scene, so it
        // doesn't depend on mClubs.
        cell.mSelectBtn->onClick = unbound([club = Ref(&club)] { choose(club); });
    }

    // It spends no points.
    Routine CoAutoScheduling() override {
        co_await AutoScheduling::WaitByTimer();
        // Keeps the clubs that cost nothing, in the order the server sent them, and the last of
        // these is taken. With prices 0, 0, 50 that is the second club. If none is free,
        // auto-progress stops rather than pay.
        auto free = mClubs.where([](auto& club) { return club->need_nurture_point == 0; });
        if (free.empty()) AutoScheduling::OnTerminateRequest(AutoScheduling::REASON::AUTO_STOP);
        else choose(free.last());
    }

    Array<Ref<Club>> mClubs;
};

// ---- Looks

void ClubSelectCell::Dress() {
    using namespace engine::kit;
    put(row(card(node()), {.x = 14, .y = 16}, 14, kLeft), mClubEmblem);
    // The column is kept by reference because more goes into it below: first the row with the
    // tactic, then the score. The order of these calls is the order of the lines in the cell.
    Node& words = put(column(box(node()), {}, 6, kLeft), mClubNameText, mDetailTitleText, mDetailValueText);
    // The texts may grow and the button's box may not, so spare width goes to the texts.
    room(words, {.width = 200, .growX = 1});
    put(row(box(words), {}, 8, kLeft), mTacticIcon, mTacticText);
    put(words, mTeamGradeScoreText);
    room(put(row(box(node())), mSelectBtn), {.width = 150, .height = kControl, .growX = 0});
    crest(mClubEmblem, 130);
    say(mClubNameText, 30, kInk, kLeft);
    say(mDetailTitleText, 20, kFaint, kLeft);
    for (auto* line : {&mDetailValueText, &mTacticText, &mTeamGradeScoreText}) say(*line, 22, kFaint, kLeft, false);
    sized(mTacticIcon, 44, 44);
    room(*mTacticText.node(), {.width = 150, .height = 44, .growX = 1});
    sized(mSelectBtn, 150, kControl);
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_opponentselection", .top = Header::StarChallenge, .footer = false,
    .players = true, .back = false)

}  // namespace
}  // namespace ClubSelect

namespace ConfirmDialog {
namespace {

// The caller supplies the points, the club and the action through the builder. The window itself
// neither checks the balance nor sends a request.
class Scene : public Screen<Builder, SpendView> {
    void Show() override {
        // The null stands where SpendView would take a lesson; a match has none to show.
        mView->Show(T("event_starchallenge_challenge_match_dialog_info"), nullptr, mBuilder->mPosPt,
            mBuilder->mInfo->need_nurture_point, T("event_starchallenge_challenge_match_dialog_notice"));
        // Only this button hands the caller's callback to the closing; cancelling closes without
        // it.
        mView->mConfirmBtn->onClick = bind(this, [this] { CloseWith({}, mBuilder->mOnClickConfirm); });
        mView->mCancelBtn->onClick = bind(this, &Scene::Close);
    }

    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mConfirmBtn); }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_mastery_confirmation")

}  // namespace
}  // namespace ConfirmDialog

namespace SpecialBonus {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_special_trial_bonus_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(RewardView, mRewardView);
    ELEMENT(Label, mInfoTxt, text("event_starchallenge_special_trial_bonus_text"));
    ELEMENT(Button, mOKButton, text("common_ok"), filled);
};

// The bonus comes from one of two sources: the model that the builder carries, or the reply
// fetched in Load. The other methods test mResponse to tell which one holds.
class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadSetting(*this);
        // Either the model exists or the reply is requested. The methods below rely on this, as
        // they read the model without a check whenever there is no reply.
        if (!mBuilder->mModel)
            AddJob(EventNurtureCellChallengeLearnSelectRequest::Create(), [this](auto reply) { mResponse = reply; });
    }

    // Must not be called before Load's request has been answered: with neither source set, this
    // would read through a null model.
    bool isOverwriteRequired() const { return mResponse ? mResponse->is_overwrite : mBuilder->mModel->mOverwrite; }

    void Show() override {
        mView->mSign->Set("trophy", palette::kGold);
        mView->mRewardView->Show(mResponse ? bonusOf(*mResponse) : bonusOf(*mBuilder->mModel),
            T("event_starchallenge_special_trial_bonus_subtext"), true);
        mView->mOKButton->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);
        PlayFanfare();
    }

    // With a place left, the way leads straight to the board. Otherwise a dialog comes first and
    // then the overwrite page, so the bonus isn't dropped without the user's decision.
    void OnBack2PreviousScene() override {
        if (!isOverwriteRequired()) return ToBoard();
        auto page = New<Overwrite::Builder>();
        // This is null when the bonus came with the model. The overwrite page then fetches the
        // reply in its own Load.
        page->mBuilderResponse = mResponse;
        QuickDialog(T("event_starchallenge_special_trial_over"), unbound([page] { page->ChangeSceneNoReturn(); }));
    }

    Routine CoAutoScheduling() override {
        co_await AutoScheduling::Tap(mView->mOKButton);
        // The dialog opens only when a bonus must be replaced, so the second tap hangs on the same
        // test as OnBack2PreviousScene.
        if (isOverwriteRequired()) co_await AutoScheduling::TapWindow();
    }

    Ref<EventNurtureCellChallengeLearnSelectResponse> mResponse;
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_getspecialreward", .top = Header::StarChallenge, .footer = false,
    .back = false)

}  // namespace
}  // namespace SpecialBonus

namespace Overwrite {
namespace {

struct ScrollItem : Component {
    ELEMENT(RewardView, mRewardView);
    ELEMENT(Button, mButton, text("event_starchallenge_special_overwrite_exec"), filled, span(1));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextTitle, text("event_starchallenge_special_trial_overwrite_title"));
    ELEMENT(RewardView, mRewardResult, top);
    ELEMENT(List<ScrollItem>, mScrollRect, across(1));
    ELEMENT(Button, mPgPrv, icon("chevron-left"), say(""), bottom, span(.12f));
    ELEMENT(Shared::CursorSet, mBannerDots, bottom, span(.74f), tall(64));
    ELEMENT(Button, mPgNxt, icon("chevron-right"), say(""), bottom, span(.12f));
    ELEMENT(Button, mBtnDestroy, text("event_starchallenge_special_overwrite_destroy"), wayOut, bottom, span(1));

    // The dots are set from the list's position on every late frame, so they follow it however it
    // was moved, and the arrow handlers needn't update them.
    void OnLateFrame() override {
        ViewBase::OnLateFrame();
        mBannerDots->SetCursor(mScrollRect->currIdx());
    }
};

// Every way out of the choice goes through Decide: a slot's button, the destroy button and
// auto-progress. It asks, sends, reports and returns to the board.
class Scene : public Screen<Builder, View> {
    Player player() const { return mBuilder->mBuilderResponse->player_detail; }
    static String nameOf(int slot) { return T("event_starchallenge_special_trial_overwrite_item", slot); }

    void Load() override {
        LoadSetting(*this);
        // A reply passed on by the bonus screen is used as it is. A fetched one is stored in the
        // same builder field, so the rest of the class has one place to read from.
        if (mBuilder->mBuilderResponse) return;
        AddJob(EventNurtureCellChallengeLearnSelectRequest::Create(), [this](auto reply) { mBuilder->mBuilderResponse = reply; });
    }

    void Show() override {
        mView->mRewardResult->Show(bonusOf(*mBuilder->mBuilderResponse), T("event_starchallenge_special_overwrite_learn"), true);
        mView->mBtnDestroy->onClick = bind(this, [this] { mView->StartRoutine(Decide(0)); });
        // Without a player, the list is made from null instead of reading through a null pointer.
        auto entries = player() ? player()->loan_ress : nullptr;
        mView->mScrollRect->stop = ListView::Stop::Start;
        // Going round makes sense only with at least two entries to move between.
        mView->mScrollRect->loops = entries.size() > 1;
        mView->mScrollRect.Show(entries, bind(this, &Scene::Fill));
        mView->mBannerDots->CreateCursor(entries.size());
        mView->mPgPrv->onClick = bind(this, [this] { mView->mScrollRect->LerpBackward(); });
        mView->mPgNxt->onClick = bind(this, [this] { mView->mScrollRect->LerpForward(); });
    }

    void Fill(ScrollItem& row, SSvLoandealResult& entry, int index) {
        row.mRewardView->Show({.mLoandealResult = &entry, .title = nameOf(index + 1)}, true);
        // A slot opens at an awake level: one that needs 3 stays disabled for a player at 2 and is
        // enabled at 3.
        row.mButton->SetInteractable(entry.need_awake_level() <= player()->aw_lv);
        // List indexes start at 0 and slots at 1, because 0 means giving up. The first row is
        // therefore slot 1, the same number its title shows.
        row.mButton->onClick = bind(this, [this, index] { mView->StartRoutine(Decide(index + 1)); });
    }

    // With slot 0, the bonus is given up.
    Routine Decide(int slot) {
        String question = slot ? T("event_starchallenge_special_trial_overwrite_text", nameOf(slot))
                               : T("event_starchallenge_special_trial_destroy_confirm");
        // Declining ends the routine before anything is sent. The screen stays as it was and
        // another choice can be made.
        if (!co_await Confirm(Scenes::Dialog::ArgumentType1(question, {}))) co_return;
        // Slot 3 is sent as (3, false), and giving up as (0, true).
        co_await Job(EventNurtureCellChallengeLearnExecRequest::Create(slot, slot == 0));
        // Set before the closing message, not after it. Auto-progress waits for this flag before
        // it taps that message away, so setting it later would leave each waiting for the other.
        mIsDone = true;
        co_await Confirm(Scenes::Dialog::ArgumentType4(
            T(slot ? "event_starchallenge_special_trial_overwrite_done" : "event_starchallenge_special_trial_destroy_done")));
        ToBoard();
    }

    // It takes a slot that is open and empty, and never one that holds something.
    Routine CoAutoScheduling() override {
        co_await AutoScheduling::WaitByTimer();
        auto entries = player() ? player()->loan_ress : nullptr;
        // Both conditions must hold: the player's level opens the slot, and its ability id leads
        // to no ability. The first match wins.
        auto* free = entries.find(
            [&](auto& entry) { return entry->need_awake_level() <= player()->aw_lv && !GetAbilityBaseFromId(entry->abi_id); });
        // Started as a routine of its own instead of awaited, since Decide waits for an answer
        // that the taps below have to give. An entry at index 2 gives slot 3; no match gives 0,
        // and the bonus is given up.
        mView->StartRoutine(Decide(free ? int(free - entries.begin()) + 1 : 0));
        co_await AutoScheduling::TapWindow();
        // Keeps the last tap back until the request has finished and the closing message is due.
        co_await until([this] { return mIsDone; });
        co_await AutoScheduling::TapWindow();
    }

    bool mIsDone = false;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_trialreward_choice_overwrite", .top = Header::StarChallenge, .footer = false,
    .back = false)

}  // namespace
}  // namespace Overwrite

}  // namespace Palvo::Scenes::StarChallenge::ChallengeMatch
