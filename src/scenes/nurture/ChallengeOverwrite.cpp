// All places for what challenges have taught are taken: the new result replaces one, or is given up.
#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "model/ext/Lookups.h"
#include "model/open/Dialog.h"
#include "scenes/nurture/Lessons.h"
#include "shell/auto/Flow.h"
#include "ui/Sound.h"
#include "widgets/CursorSet.h"
#include "widgets/StudyAbroadResult.h"

namespace Palvo::Scenes::StarChallenge::ChallengeMatch::Overwrite {
namespace {

using RewardView = PlayerDetailTop::StudyAbroadResult;

// One place that is already in use or still empty, with the button that puts the new result there.
struct ScrollItem : Component {
    ELEMENT(RewardView, mRewardView);
    ELEMENT(Button, mButton, text("event_starchallenge_special_overwrite_exec"), filled, span(1));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextTitle, text("event_starchallenge_special_trial_overwrite_title"));
    ELEMENT(RewardView, mRewardResult, top);
    ELEMENT(List<ScrollItem>, mScrollRect, text("event_starchallenge_special_trial_overwrite_none"), across(1));
    ELEMENT(Button, mPgPrv, icon("chevron-left"), say(""), bottom, span(.12f));
    ELEMENT(Shared::CursorSet, mBannerDots, bottom, span(.74f), tall(64));
    ELEMENT(Button, mPgNxt, icon("chevron-right"), say(""), bottom, span(.12f));
    ELEMENT(Button, mBtnDestroy, text("event_starchallenge_special_overwrite_destroy"), wayOut, bottom, span(1));

    // Reads the position back from the list on each late frame, so swipes, arrows and looping all
    // move the dots without code of their own.
    void OnLateFrame() override {
        ViewBase::OnLateFrame();
        mBannerDots->SetCursor(mScrollRect->currIdx());
    }
};

// The builder's reply feeds everything here: the new result at the top and, through its player,
// the list of places. Show, Fill and auto-progress read it unchecked, so it has to be there once
// Load is done.
class Scene : public Screen<Builder, View> {
    static constexpr int kNoSlot = 0;  // gives the new result up

    Player player() const { return mBuilder->mBuilderResponse->player_detail; }
    // What he has learnt from challenges. It is kept, and shown, like what others learn in training abroad.
    Array<RewardView::Stored> slots() const { return player() ? player()->loan_ress : nullptr; }
    static String nameOf(int slot) { return T("event_starchallenge_special_trial_overwrite_item", slot); }

    void Load() override {
        LoadBackgroundAndMusic(*this);
        // The reply may have come along from the bonus screen; then no second request is needed.
        if (mBuilder->mBuilderResponse) return;
        AddJob(EventNurtureCellChallengeLearnSelectRequest::Create(), [this](auto reply) { mBuilder->mBuilderResponse = reply; });
    }

    void Show() override {
        mView->mRewardResult->Show(
            BonusOf(*mBuilder->mBuilderResponse), T("event_starchallenge_special_overwrite_learn"), kInStarChallenge);
        mView->mBtnDestroy->onClick = bind(this, [this] { mView->StartRoutine(Decide(kNoSlot)); });
        // Dots, looping and cells all use this one array, so their counts agree.
        auto entries = slots();
        mView->mScrollRect->stop = ListView::Stop::Start;
        // With a single entry, looping would only lead back to the same one.
        mView->mScrollRect->loops = entries.size() > 1;
        mView->mScrollRect.Show(entries, bind(this, &Scene::Fill));
        mView->mBannerDots->CreateCursor(entries.size());
        mView->mPgPrv->onClick = bind(this, [this] { mView->mScrollRect->LerpBackward(); });
        mView->mPgNxt->onClick = bind(this, [this] { mView->mScrollRect->LerpForward(); });
    }

    void Fill(ScrollItem& row, SSvLoandealResult& entry, int index) {
        row.mRewardView->Show({.mLoandealResult = &entry, .title = nameOf(index + 1)}, kInStarChallenge);
        // The index is captured by value and shifted by one, since 0 is kNoSlot. The row at index
        // 0 decides about slot 1.
        row.mButton->onClick = bind(this, [this, index] { mView->StartRoutine(Decide(index + 1)); });
    }

    // Puts the new result into this slot; slots count from 1.
    Routine Decide(int slot) {
        bool isGivenUp = slot == kNoSlot;
        String question = isGivenUp ? T("event_starchallenge_special_trial_destroy_confirm")
                                    : T("event_starchallenge_special_trial_overwrite_text", nameOf(slot));
        // On a refusal nothing has been sent and mIsDone is still false, so the user can choose
        // again.
        if (!co_await Confirm(Scenes::Dialog::ArgumentType1(question))) co_return;
        // The request takes the flag as a number. Replacing slot 2 sends (2, 0); giving the result
        // up sends (0, 1).
        int skip = isGivenUp;
        co_await Job(EventNurtureCellChallengeLearnExecRequest::Create(slot, skip));
        // Has to come before the message below. Auto-progress taps that message only once it sees
        // this flag, and the message in turn waits for the tap.
        mIsDone = true;
        co_await Confirm(Scenes::Dialog::ArgumentType4(T(
            isGivenUp ? "event_starchallenge_special_trial_destroy_done" : "event_starchallenge_special_trial_overwrite_done")));
        ToBoard();
    }

    // Auto-progress takes a slot that is open and empty, and never one that holds something.
    Routine CoAutoScheduling() override {
        co_await AutoScheduling::WaitByTimer();
        auto entries = slots();
        // Finds the first place whose required level the player has reached and whose ability id
        // leads to no ability. The level test matters, since a place that isn't open yet can look
        // empty too.
        auto* free = entries.find(
            [&](auto& entry) { return entry->need_awake_level() <= player()->aw_lv && !GetAbilityBaseFromId(entry->abi_id); });
        if (free) Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_TAP);  // as the button of that place does
        // The distance from the start is the index, and one more is the slot: a match at index 0
        // is slot 1.
        int slot = free ? int(free - entries.begin()) + 1 : kNoSlot;

        // Decide asks a question, and tells when it is done.
        mView->StartRoutine(Decide(slot));
        // Answers the question. It can only do so because Decide was started as a separate
        // routine; awaiting Decide here would block on a question that nobody answers.
        co_await AutoScheduling::AcceptMessage();
        // Without this wait, the next call could come while the request is still running, before
        // there is a message to accept.
        co_await until([this] { return mIsDone; });
        co_await AutoScheduling::AcceptMessage();
    }

    bool mIsDone = false;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_trialreward_choice_overwrite", .top = Header::StarChallenge, .footer = false,
    .back = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::ChallengeMatch::Overwrite
