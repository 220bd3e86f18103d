#include "scenes/development/GrowthViews.h"

#include "api/Player.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes {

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
}

void StarChange::Dress() { dressChange(node(), mBefore, mArrow, mAfter, {230, 48}); }

}  // namespace Palvo::Scenes
