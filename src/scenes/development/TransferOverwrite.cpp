// A player has brought home more results than he has places for: the user gives one up.
#include "scenes/development/TransferPanels.h"

#include "api/ResCode.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "shell/Context.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/StudyAbroadResult.h"

namespace Palvo::Scenes::TransferTraining::Overwrite {
namespace {

using namespace HttpRequest;

constexpr int kDropped = -1;  // instead of a place: the new result is given up

// Low enough for three of them on a page: its title and button stand beside what it brings.
struct ResultRow : PlayerDetailTop::StudyAbroadResult, OwnLook {
    void Dress() override;
};

// The result that he has just brought.
struct NewResultRow : ResultRow {
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfoTxt, text("transfer_training_overwrite_info"), heading);
    ELEMENT(DetailsTraining, mDetailsTrainingPi);
    ELEMENT(NewResultRow, mTrainingResultPi);
    ELEMENT(ResultRow[kResultPlaces], mPlayerResultPis);
};

class Scene : public Screen<Builder, View> {
    Homecoming& homecoming() const { return *mBuilder->mHomecoming; }

    void Load() override { AddJobLoadSe(SE_CUE); }

    void Show() override {
        auto& player = homecoming().mPlayerDetail;
        if (!IsAwaken(player)) return GoToTop();  // he can't keep a result
        mView->mDetailsTrainingPi->SetInTransferOverwrite(player);
        mView->mTrainingResultPi->Show_StudyAbroadResult(homecoming().mResultResponse->exec_result,
            T("transfer_training_overwrite_present_result"), bind(this, [this] { GiveUp(kDropped); }));

        for (int i = 0; i < kResultPlaces; ++i) {
            auto& panel = *mView->mPlayerResultPis[i];
            auto kept = player->loan_ress.get(i);
            int place = i + 1;
            String title = T("transfer_training_overwrite_result_have", place);
            panel.SetActive(bool(kept));
            if (!kept) continue;
            if (kept->is_unlock() == 1)
                panel.Show_OverwriteResult(kept, title, place, bind(this, [this](int tapped) { GiveUp(tapped); }));
            else panel.Show_OverwriteLockView(title, kept);
        }

        // The user has chosen before, and comes back from the player's development.
        if (homecoming().mIsSettled) ShowCheckNextTransferTrainingDialog();
    }

    // Gives up the result in this place; with kDropped, the new one.
    Routine GiveUp(int place) {
        if (homecoming().mIsSettled) co_return ShowCheckNextTransferTrainingDialog();
        bool isDropped = place == kDropped;
        String question = isDropped ? T("transfer_training_overwrite_discard_dialog")
                                    : T("transfer_training_overwrite_overwrite_dialog", place);
        if (!co_await Confirm(question)) co_return;

        auto request = HumanRsrc::TeamLimitedTransferFinRequest::Create(
            {.lidx = homecoming().mSlot->slot_idx, .player_lidx = isDropped ? 0 : place, .is_cancel = isDropped});
        auto reply = co_await Job(request, {.onLogicError = &Scene::GoHomeIfNobodyIsBack});
        ApplyReply(*reply);

        homecoming().mIsSettled = true;
        homecoming().mPlayerDetail = reply->player_detail;
        mBuilder->mSlotId = place;
        ShowCheckNextTransferTrainingDialog();
        if (!isDropped) Sound::PalvoSound::Play(SE_CUE, kAbilityUp);
    }

    // If the server says that nobody is back, no choice can succeed, and this page has no way out of its own. After any other
    // refusal, the user can try again.
    static void GoHomeIfNobodyIsBack(int code) {
        if (code == ResCode::LOANDEAL_FIN_NOT_END_TS) Context::GoHome();
    }

    void ShowCheckNextTransferTrainingDialog() {
        auto training = mBuilder->mHomecoming;
        String done = mBuilder->mSlotId == kDropped ? T("transfer_training_overwrite_discard_done")
                                                    : T("transfer_training_overwrite_overwrite_done", mBuilder->mSlotId);
        String retryQuestion = T("transfer_training_result_retry");
        String retryLabel = T("transfer_training_result_retry_btn");

        // To a club that isn't known any more, he can't be sent again.
        auto club = ExtGetBase(training->mSlot);
        if (!club) return QuickDialog(done, [] { GoToTop(); });

        if (!CanAwaken(training->mPlayerDetail, training->mResponse))
            return QuickDialog2Btn(done + "\n" + retryQuestion, retryLabel, T("common_back"),
                unbound([training] { TrainAgain(*training); }), [] { GoToTop(); });

        Dialog::Closed chosen = unbound([training](Dialog::Index index) {
            if (index == Dialog::Index::Ok) GoToAwaken(training->mPlayerDetail, training->mResponse, training);
            else if (index == Dialog::Index::Ok_2) TrainAgain(*training);
            else GoToTop();
        });
        String question = Format::text("{0}\n\n{1}\n{2}", done, T("transfer_training_overwrite_can_awake"), retryQuestion);
        DevelopmentDialog(question, retryLabel, T("common_back"), chosen)->AddScene();
    }
};

// ---- Looks

void ResultRow::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = 14, .y = 8}, kGap);
    room(node(), {.width = 1, .growX = 1, .growY = 0});

    Node& gains = column(box(node()), {}, 4, kCenter);
    put(gains, mAbility, mPlayStyleBuffs[0], mPlayStyleBuffs[1], mCoverText);
    room(gains, {.width = 1, .growX = 1});
    for (Node* gain : {mAbility.node(), mPlayStyleBuffs[0].node(), mPlayStyleBuffs[1].node()})
        room(*gain, {.width = 1, .growX = 1});

    Node& offer = column(box(node()), {}, kGap, kCenter);
    put(offer, mStudyAbroadTitleText, mStudyAbroadBtn);
    room(offer, {.width = 210});
    say(mCoverText, 26, kFaint);
    say(mStudyAbroadTitleText, 28, kInk);
    sized(mStudyAbroadTitleText, 210, 40);
    sized(mStudyAbroadBtn, 210, kControl);
}

void NewResultRow::Dress() {
    using namespace engine::kit;
    ResultRow::Dress();
    paint(node(), kCream, {.radius = kRound, .border = 4, .borderColor = kGold});
}

SCREEN("Prefabs/HumanResources/study_abroad/study_abroad_overwrite", .footer = false, .menu = false, .canTopUp = false,
    .back = false)

}  // namespace
}  // namespace Palvo::Scenes::TransferTraining::Overwrite
