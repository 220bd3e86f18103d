#include "scenes/development/GrowthViews.h"

#include "api/Player.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Growth.h"
#include "model/ext/Numbers.h"

namespace Palvo::Scenes {

using namespace HttpRequest;
using namespace engine::kit;
using engine::ElementBase;

static void dressChange(Node& node, const ElementBase& before, const ElementBase& arrow, const ElementBase& after, Vec2 size) {
    room(put(row(node, {}, kMargin), before, arrow, after), 1, -1, 1);
    sized(before, size.x, size.y);
    sized(after, size.x, size.y);
    say(arrow, 36, kGold);
    sized(arrow, 44, 48);
}

void CardChange::Set(const PlayerRef& before, const PlayerRef& after) {
    mBeforePlayerPi->PopulateData(before);
    mAfterPlayerPi->PopulateData(after);
    mBeforePlayerPi->SetTouchable(false);
    mAfterPlayerPi->SetTouchable(false);
}

void CardChange::Dress() { dressChange(node(), mBeforePlayerPi, mArrow, mAfterPlayerPi, DetailShield::kSize); }

void StarChange::Set(int before, int after, int most) {
    mBefore->Init(before, most);
    mAfter->Init(after, most);
    mAfter->SetSparkle(true);
}

void StarChange::Dress() { dressChange(node(), mBefore, mArrow, mAfter, {230, 48}); }

bool StepCost::Set(const Prizes& needed, const Prizes& owned, int neededCoin, int ownedCoin) {
    FillSlots(mItems, needed, unbound([owned](IconItemSkillLearning& icon, SSvPrize& cost) {
        icon.Set(cost.type, cost.id, cost.num, HaveItemNum(owned, cost.type, cost.id));
    }));
    mNeedCoin->UpdateView(
        T("rely_needed"), T(neededCoin > ownedCoin ? "rely_too_much" : "rely_enough", LocalizedNumberFormat(neededCoin)));
    mPosCoin->UpdateView(T("rely_owned"), LocalizedNumberFormat(ownedCoin));
    return neededCoin <= ownedCoin && !needed.find([&](auto& cost) { return HaveItemNum(owned, cost->type, cost->id) < cost->num; });
}

}  // namespace Palvo::Scenes
