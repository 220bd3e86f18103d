/*
 * Shows the price of a step of growth beside what the user owns, and tells the caller whether it
 * can be paid. The version of Set that takes the model only collects the balance, the items and
 * the kind of money; the other one fills the slots and the price line and gives the verdict.
 */
#include "scenes/development/CostPanel.h"

#include "api/ByMode.h"
#include "api/Grow.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "model/ext/Growth.h"
#include "model/ext/Numbers.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Dialog.h"

namespace Palvo::Scenes {

using namespace HttpRequest;

bool CostPanel::Set(const AthleteDevModel& model, int coin, const Prizes& items) {
    return Set({model.PosCoin(), model.Data->item_list, IsZIzav(model.Data->player_detail)}, coin, items);
}

bool CostPanel::Set(const Owned& owned, int coin, const Prizes& items) {
    auto ownedOf = [all = owned.items](const SSvPrize& item) { return HaveItemNum(all, item.type, item.id); };
    mItemsTxt->SetActive(!items.empty());
    FillSlots(mItems, items, unbound([ownedOf](IconItemSkillLearning& icon, SSvPrize& item) {
        icon.Set(item.type, item.id, item.num, ownedOf(item));
    }));

    // kNoPrice is -1, so it passes for a balance of 0 or more, and a dash is printed for it.
    bool hasCoins = coin <= owned.coin;
    String sign = IconTag(owned.isZMoney ? Dialog::Resource::ZMoney : Dialog::Resource::Coin) + " ";
    String needed = coin == kNoPrice ? String("-") : LocalizedNumberFormat(coin);
    String price = T(hasCoins ? "rely_enough" : "rely_too_much", needed);  // the second text is red

    // A player on loan from the second club costs the money of that club, which isn't what the header shows.
    bool isOfOtherClub = owned.isZMoney && GameMode::isMainCareer();
    mPrice->SetCaptions(T(isOfOtherClub ? "home_other_career" : "dialog_owned"), T("dialog_required"));
    mPrice->Set(sign + LocalizedNumberFormat(owned.coin), sign + price);

    // A single item that falls short, such as 2 owned where 3 are needed, makes the result false
    // even if the coins suffice.
    return hasCoins && !items.find([&](auto& item) { return ownedOf(*item) < item->num; });
}

}  // namespace Palvo::Scenes
