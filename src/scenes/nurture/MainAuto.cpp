// The board while the run goes on by itself: the server names the card, and this taps it.
#include "api/BaseData.h"
#include "api/MasterMisc.h"
#include "model/BaseData.h"
#include "model/open/Dialog.h"
#include "scenes/nurture/AutoCards.h"
#include "scenes/nurture/Main.h"
#include "shell/StaminaRecovery.h"
#include "shell/auto/Flow.h"

namespace Palvo::Scenes::StarChallenge::Main {

using AutoScheduling::Option, AutoScheduling::REASON;

// The window leads to pages that take the board's place. The board that comes back then opens the window again.
void Scene::OnClickAutoConfig() {
    auto window = New<AutoSettingDialog::Builder>();
    window->mRestartCbFlg = unbound([board = mBuilder] { board->mRestartAutoSettingDialog = true; });
    window->mCloseCbFlg = unbound([board = mBuilder] { board->mRestartAutoSettingDialog = false; });
    window->AddScene();
}

Routine Scene::OnAutoStartClick() {
    if (isStuck()) {
        co_await AskToEnd("event_starchallenge_dialog_event_text");
        co_return;
    }

    if (lacksEnergy(today()[0])) co_return Shared::RecoverStamina(board().sche_en_recovery_info);
    auto messages = BaseData::Category5().MiscLongMessage.where(
        [](auto& row) { return row->type == GameDef::MISC_LONG_MESSAGE_TYPE_EVENT_NURTURE_AUTO_BEGIN_CONFIRM; });
    String question = messages.empty() ? "" : messages[0]->msg;
    if (!co_await Confirm(Scenes::Dialog::ArgumentType18(T("auto_start_star_head"), question))) co_return;

    // The user may have changed his settings since the board has come, so the server chooses again.
    auto reply = co_await Job(EventNurtureGetAutoCardIndexRequest::Create(PreferredCards()));
    board().auto_card_index = reply->auto_card_index;
    mOnClickAuto = true;
    AutoScheduling::EnableAutoScheduling(AutoScheduling::AutoStatus::EVENT_STAR);
    OnStartControl();  // which starts CoAutoScheduling
}

std::optional<REASON> Scene::ReasonToStop() const {
    bool mayStopToday = !mOnClickAuto;  // not if the user has just started the run on this very day
    int stopDay = AutoOption(Option::StopDays);
    Array<int> marks = AutoScheduling::StarAutoStopCardTarget();  // one for each type of card; types count from 1
    auto isMarked = [&marks](auto& card) { return marks.get(card->cell_type - 1) == 1; };
    if (mayStopToday && stopDay != 0 && stopDay == board().reach_day) return REASON::STAR_DAY;
    if (mayStopToday && AutoOption(Option::StopCard) && today().find(isMarked)) return REASON::STAR_CARD;
    if (lacksEnergy(today().get(0))) return REASON::STAMINA;
    return {};
}

Routine Scene::CoAutoScheduling() {
    constexpr float kBetweenTaps = .3f;
    if (!IsAuto() || mIsMoving) co_return;
    co_await AutoScheduling::WaitByTimer();

    // Of all dialogs, the run answers only the board's own caution: another might spend something.
    while (!mIsReady) {
        if (mIsCautionShown) co_await AutoScheduling::AcceptMessage();
        co_await nextFrame();
    }
    if (auto reason = ReasonToStop()) co_return AutoScheduling::OnTerminateRequest(*reason);

    // If the server names no card, it is the first one.
    auto cards = today();
    int place = board().auto_card_index;
    auto* wanted = place > 0 ? cards.find([&](auto& card) { return card->pos_x == place; }) : nullptr;
    int index = wanted ? int(wanted - cards.begin()) : 0;

    // The first tap chooses the card, the second one plays it.
    if (!mView->mCardPanel->IsSelected(index)) mView->mCardPanel->CardClick(index);
    co_await seconds(kBetweenTaps);
    mView->mCardPanel->CardClick(index);
}

}  // namespace Palvo::Scenes::StarChallenge::Main
