// Samples: what each screen of scouting by draws needs to be opened on its own.
#include "api/Gacha.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Staff.h"
#include "model/features/GachaModel.h"
#include "scenes/gacha/PremiumScout.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace HttpRequest::HumanRsrc;
using namespace Scenes;

static constexpr int kPlayerExchange = 1, kManagerExchange = 2;  // ids of exchanges
// These are positions in the list, not ids, so a button_list read with kDrawSeveral needs at least
// two entries.
static constexpr int kDrawOnce = 0, kDrawSeveral = 1;            // for the button_list of a scout or a box

static Ref<GachaResponse> offers() { return fetch(GachaRequest::Create()); }
static GachaRef premium() { return offers()->gacha_list[0]; }
static GachaRef box() {
    // The result of find is dereferenced at once, so the reply must contain a ticket scout that is
    // a box.
    return *offers()->ticket_gacha_list.find([](auto& gacha) { return gacha->is_box; });
}

// The result of a draw. Its players are those of the squad, so that nothing has to be drawn and paid.
static Ref<SSvGachaResult> drawn(int count) {
    auto result = New<SSvGachaResult>();
    // The squad needs at least as many players as count, because the loop takes them by index,
    // each one once.
    auto players = squad();
    for (int i = 0; i < count; ++i) {
        auto entry = New<SSvGachaPrizeResult>();
        entry->player = players[i];
        // With ten players, those at 1, 4 and 7 are new. With two, it is the second one, so both
        // looks appear even in a short result.
        entry->is_new = i % 3 == 1;  // some are new, and some are not
        result->result_list.add(entry);
    }
    return result;
}

static void fillResult(GachaResult::Builder& builder) {
    builder.mResult = drawn(10);
    builder.mResult->bonus_item_list = prizes();
    builder.mBonusData = premium();
    // The button comes from the same scout as mBonusData, so the offer to draw again fits the
    // result that is shown.
    builder.mOneMoreGachaInfo.mGachaInfo = builder.mBonusData->button_list[kDrawSeveral];
}

// Reveals the player again and again, until the page is closed.
static Routine reveal(Handle<PremiumScout::View> view, Ref<SSvPlayerDetail> player) {
    // View and player are parameters by value, so the coroutine keeps its own copies while it is
    // suspended.
    const String noFrameText = nullptr;
    // The handle is tested again after each wait, because the page may close in the meantime.
    // Without the test before Reveal, a page closed during SetBinder would still be used.
    while (view) {
        co_await view->SetBinder(player, UniformSettingGroup().GetDefaultOrGk(player->pd_id), noFrameText);
        if (view) co_await view->Reveal();
    }
}

SAMPLE(Gacha::Detail::Builder) {
    builder.mModel = New<GachaModel>(offers());
    // Taken from the model's own data instead of a second call of offers(), so the page and its
    // model share one record.
    builder.mGacha = builder.mModel->Data->gacha_list[0];
}
SAMPLE(GachaConfirmation::Builder) {
    builder.mGachaData = premium();
    builder.mGachaInfo = builder.mGachaData->button_list[kDrawSeveral];
}
SAMPLE(Gacha::BonusInfo::Builder) { builder.mGacha = premium(); }
SAMPLE(GachaProvisionPercentage::Builder) {
    builder.mResponse = fetch(GachaProvisionPercentageRequest::Create(premium()->disp_group_id));
}
SAMPLE(PremiumScout::Builder) {
    // The player is fetched here, while the sample is being filled, and kept in the callback. The
    // routine can then start as soon as the view is shown, without waiting for a request.
    builder.mOnShown = unbound([star = player(GameDef::RARITY_SSR)](PremiumScout::View& view) {
        // The view says that it is shown also when it closes before it has opened.
        if (view.running()) view.StartRoutine(reveal(&view, star));
    });
    builder.mSkipAct = opens<GachaHome::Builder>();
}
SAMPLE(GachaResult::Builder) { fillResult(builder); }
SAMPLE(GachaResult::TotalBonus::Builder) {
    // The inner builder has to exist before it is filled, and fillResult creates the mResult to
    // which the total bonus is added last.
    builder.mResultBuilder = New<GachaResult::Builder>();
    fillResult(*builder.mResultBuilder);
    builder.mResultBuilder->mResult->total_bonus_list = prizes();
}

// ---- The box

SAMPLE(BoxTop::Builder) {
    builder.mGachaData = box();
    builder.mItemList = offers()->item_list;
}
SAMPLE(BoxGacha::Lineup::Builder) {
    auto gacha = box();
    // The lineup and the note come from this second request, which needs the id of the box. The
    // banner is taken from the box itself.
    auto lineup = fetch(GachaBoxLineupRequest::Create(gacha->gacha_id));
    builder.mLineupList = lineup->lineup_list;
    builder.mNote = lineup->note;
    builder.mSSvBanner = gacha->banner;
}
SAMPLE(BoxGacha::Confirm::Builder) {
    builder.mBoxInfo = box()->box_info;
    // One draw is offered here, while the window for drawing again uses the button for several.
    builder.mButtonInfo = box()->button_list[kDrawOnce];
}
SAMPLE(BoxGacha::OneMoreConfirm::Builder) {
    builder.mBoxInfo = box()->box_info;
    builder.mButtonInfo = box()->button_list[kDrawSeveral];
}
SAMPLE(BoxGacha::Reset::Builder) { builder.mSSvGacha = box(); }
SAMPLE(EventBoxGachaResult::Builder) {
    builder.mDrawType = EventBoxGachaResult::BoxDrawType::Tenfold;

    // Ten prizes: two players, and eight items.
    builder.mResult = drawn(2);
    // prizes() has three entries, so the eight items run coins, CP, item, coins, CP, item, coins,
    // CP. Together with the two players that makes the ten of a tenfold draw.
    for (int i = 0; i < 8; ++i) builder.mResult->prize_list.add(prizes()[i % prizes().size()]->prize);

    builder.mGachaBoxInfo = box()->box_info;
    builder.mButtonInfo = box()->button_list[kDrawSeveral];
}

// ---- Exchanges

SAMPLE(Gacha::TicketExchange::Builder) { builder.mTicketId = kPlayerExchange; }
SAMPLE(Gacha::TicketExchangeConfirmation::Builder) {
    builder.mExchangeTopBuilder = New<Gacha::TicketExchange::Builder>();
    builder.mExchangeTopBuilder->mTicketId = kPlayerExchange;
    // The list is requested for the same exchange that the page behind the window is opened with,
    // and the selected entry is taken from that list.
    builder.mExchangedResp = fetch(GachaExchangeListRequest::Create(kPlayerExchange));
    builder.mSelectedExchangeInfo = builder.mExchangedResp->exchange_lineup_list[0];
}
SAMPLE(Gacha::TicketExchangeManager::Builder) { builder.mExchangeId = kManagerExchange; }
SAMPLE(Gacha::TicketExchangeManagerConfirmation::Builder) {
    builder.mExchangeId = kManagerExchange;
    builder.mExchangedResp = fetch(GachaExchangeListRequest::Create(kManagerExchange));
    builder.mExchangedLineup = builder.mExchangedResp->exchange_lineup_list[0];
}
SAMPLE(Gacha::TicketExchangeManagerComplete::Builder) {
    builder.mExchangedLineup = fetch(GachaExchangeListRequest::Create(kManagerExchange))->exchange_lineup_list[0];
    builder.mResultManagerData = New<SSvGachaPrizeResultHeadcoach>();
    // The manager on offer is passed off as the one received, so no exchange has to be carried out
    // to see this screen.
    builder.mResultManagerData->headcoach = builder.mExchangedLineup->headcoach;
}

}  // namespace Palvo::Samples
