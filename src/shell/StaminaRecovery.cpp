/*
 * Lets the player refill the energy for the schedule, with items or with paid currency.
 * RecoverStamina refreshes the item counts and then picks the path: a message at the maximum, a
 * dialog for items, or a question that leads through buy to UseCP. These steps share one offer
 * object, which renew changes in place, so later steps and the caller read the newest counts.
 */
#include "shell/StaminaRecovery.h"

#include "api/ByMode.h"
#include "api/Common.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/features/Models.h"
#include "model/open/Dialog.h"
#include "model/open/Shop.h"
#include "shell/Context.h"
#include "shell/Legal.h"
#include "shell/Resource.h"
#include "shell/connection/Http.h"
#include "ui/Sound.h"
#include "ui/Words.h"

namespace Palvo::Scenes::Shared {
namespace {

using namespace Dialog;
using Offer = Ref<HttpRequest::SSvScheEnRecoveryInfo>;
using Request = HttpRequest::Common::UserAddScheduleEnByCPRequest;
using Reply = HttpRequest::Common::UserAddScheduleEnByCPResponse;

constexpr bool kRefusalLeadsHome = true;

Closed onOk(const Callback<>& then) {
    return unbound([then](Index index) {
        if (index == Index::Ok) then();
    });
}

void tell(const String& text, const Callback<>& then = {}) { ArgumentType4(text, onOk(then))->AddScene(); }

// Takes over what has changed in the offer, but not how much energy is needed: the server's answer doesn't know what it is for.
void renew(const Offer& offer, const Offer& newer) {
    // The copy below would overwrite it, so it is kept aside. If 30 were needed and the answer
    // said 0, the offer would still say 30.
    int needed = offer->need_sche_en;
    copySameFields(*newer, *offer);
    offer->need_sche_en = needed;
}

void UseCP(const Offer& offer, const Callback<>& done) {
    Connection::Http::Request(ByMode<Request>::Create(), [offer, done](auto& any, int code, const String&) {
        // A refused request ends here: the offer stays as it was, and `done` isn't called.
        if (!Context::ValidateNetworkError(code, kRefusalLeadsHome)) return;
        auto reply = any.template as<Reply>();
        renew(offer, reply->sche_en_recovery_info);
        Util::Resource::ReadyResourceAnim(AfterRefill(reply->resource));
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_RECOVERY);
        tell(T("cp_recovery_complete", offer->cp_add_en), [] { Util::Resource::PlayResourceAnim(); });
        done();
    });
}

void buy(const Offer& offer) {
    // The currency is checked before the limit. With a limit of 3, a count of 2 still allows a
    // purchase and a count of 3 doesn't.
    if (Context::GetResourceInfo()->cp < offer->cp_cost)
        ArgumentType5(T("cp_recovery_notenough_cp"), onOk(opens<CpShop::Builder>()))->AddScene();
    else if (offer->cp_cur_num < offer->cp_max_num) UseCP(offer, {});
    else tell(T("cp_recovery_over_limit"));
}

void chooseItem(const Offer& offer, int energy) {
    auto dialog = New<StaminaDialog::Builder>();
    dialog->mModel = New<StaminaItemModel>(offer);
    dialog->mModel->ValidateNetworkErrorHandleLogic = kRefusalLeadsHome;
    dialog->mModel->RecoveryFinishedCb = unbound([offer](Offer newer) { renew(offer, newer); });
    dialog->mClickUseGBCb = unbound([offer](Callback<> done) { UseCP(offer, done); });
    dialog->mNowEn = energy;
    dialog->AddScene();
}

}  // namespace

void ConfirmRefill(const HttpRequest::SSvScheEnRecoveryInfo& offer, const Callback<>& agreed) {
    // With 5 allowed and 3 used, 2 are left, the refill in question included.
    int left = offer.cp_max_num - offer.cp_cur_num;
    String key = LanguageExtentions::GetNumberStringWithPluralCheck(
        left, "cp_recovery_confirm_cp_single_form", "cp_recovery_confirm_cp_plural_form");
    Cost cost = {Resource::CP, offer.cp_cost};
    cost.turnRed = true;
    auto dialog = ArgumentType7(T(key, offer.cp_cost, offer.cp_add_en, left), cost, onOk(agreed), Legal::CpNotice());
    dialog->isCostNum = true;  // writes the price as what goes away, such as -500
    dialog->AddScene();
}

Ref<HttpRequest::SSvResourceInfo> AfterRefill(const Ref<HttpRequest::SSvResourceInfo>& resource) {
    auto shown = shallowCopy(resource);
    // The coins come from the resources known so far. They are set on a copy, so the server's
    // answer keeps its own count.
    if (shown) shown->coin = Context::GetResourceInfo()->coin;
    return shown;
}

// The offer is as old as the last visit home; the resources know what has been won and used since then.
static void countItemsAnew(const Offer& offer) {
    auto& owned = Context::GetResourceInfo()->sche_en_item_list;
    for (auto& item : offer->item_info_list) {
        // An item that the resources don't list keeps the count from the offer.
        auto* now = owned.find([&](auto& one) { return one->id == item->item_info->id; });
        if (now) item->item_info->num = (*now)->num;
    }
}

void RecoverStamina(const Offer& offer) {
    countItemsAnew(offer);
    int energy = Context::GetResourceInfo()->sche_en;

    // Items whose energy would go beyond the maximum can't be used.
    int owned = 0, usable = 0;
    // With a maximum of 200 and an energy of 150, an item that adds 50 counts as usable, and one
    // that adds 60 doesn't.
    for (auto& item : offer->item_info_list) {
        owned += item->item_info->num;
        if (item->add_en <= offer->max_recovery_num - energy) usable += item->item_info->num;
    }
    // Without items `usable` is 0 as well, so `owned` must be asked too, or the paid refill would
    // never be offered.
    if (energy >= offer->max_recovery_num || (owned > 0 && !usable)) tell(T("en_recovery_over_max"));
    else if (owned > 0) chooseItem(offer, energy);
    else ConfirmRefill(*offer, unbound([offer] { buy(offer); }));
}

}  // namespace Palvo::Scenes::Shared
