#include "widgets/MultiIcon.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Staff.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"
#include "model/ClWearData.h"
#include "model/UniformSetting.h"
#include "model/open/Details.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"
#include "widgets/ItemIcon.h"
#include "widgets/cards/ManagerDetailShield.h"
#include "widgets/cards/PlayerDetailShield.h"
#include "widgets/cards/WearDetailShield.h"

#include <algorithm>

WIDGET(Palvo::Scenes::Shared::MultiIcon2)

namespace Palvo::Scenes::Shared {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

static constexpr float kShape = DetailShield::kSize.y / DetailShield::kSize.x;  // the height of a card, in times its width
static constexpr float kLargest = 200;  // a wider place doesn't make it ask for more height

// Gives the icon of this kind, made when there is none yet, and hides the icons of all other kinds.
template <class Icon>
Icon& MultiIcon2::ShowOnly() {
    Icon* icon = nullptr;
    for (auto& child : node().children()) {
        auto* found = child->GetComponent<Icon>();
        child->SetActive(found != nullptr);
        if (found) icon = found;
    }
    if (!icon) icon = Node::Create("Icon", &node())->AddComponent<Icon>();
    mShown = &icon->node();
    engine::Layout::changed(node());
    return *icon;
}

void MultiIcon2::SetUp(const Argument& shown) {
    auto& prize = shown.mPrize;
    DetailShield* card = nullptr;

    // The master data has coaches and gear, but no players: one without his record is shown as an item.
    if (prize->type == GameDef::PRIZE_TYPE_PLAYER && shown.mPlayer) {
        auto kit = shown.mUniform ? UniformSettingGroup(shown.mUniform).GetDefaultOrGk(shown.mPlayer->pd_id) : nullptr;
        auto& player = ShowOnly<PlayerDetailShield>();
        player.PopulateData(shown.mPlayer, PlayerDetailShield::DisplayMode(shown.mDispMode), kit);
        card = &player;
    } else if (prize->type == GameDef::PRIZE_TYPE_HEADCOACH) {
        auto& manager = ShowOnly<ManagerDetailShield>();
        if (shown.mManager) manager.PopulateData(shown.mManager);
        else manager.PopulateData(prize->id);
        card = &manager;
    } else if (prize->type == GameDef::PRIZE_TYPE_WEAR) {
        auto& wear = ShowOnly<WearDetailShield>();
        if (shown.mWearData) wear.PopulateData(shown.mWearData);
        else wear.PopulateData(prize->id);
        card = &wear;
    } else {
        ItemIcon::UpdateArgument item = {prize->type, prize->id, prize->num};
        item.mTouchable = shown.mIsTouchable;
        item.mIsPlaySe = shown.mIsTouchable;
        if (shown.mIsHideNum) item.mFormatType = ItemIcon::NumFormatType::NoDisp;
        auto& icon = ShowOnly<ItemIcon>();
        icon.mSetLayer = shown.mSetLayer;
        icon.UpdateContents(item);
        icon.SetCatchesRays(shown.mIsTouchable);
    }

    if (card) card->SetTouchable(shown.mIsTouchable);

    Callback<> onTap;
    if (shown.mIsWearTapDetail && prize->type == GameDef::PRIZE_TYPE_WEAR) onTap = bind(card, &DetailShield::ShowDetail);

    // Without a kit of his own, a player's card opens his detail by itself.
    Callback<> openInKit;
    if (shown.mPlayer && shown.mUniform) {
        openInKit =
            unbound([player = shown.mPlayer, uniform = shown.mUniform] { Open::Detail(player, UniformSettingGroup(uniform)); });
    }
    SetClickEvent(onTap, openInKit);
}

void MultiIcon2::SetUp(const Ref<SSvPrizeDialogCell>& cell, const Ref<ClWearData>& wear) {
    SetUp({.mPrize = cell->prize, .mPlayer = cell->player, .mManager = cell->headcoach, .mWearData = wear});
}

void MultiIcon2::SetClickEvent(const Callback<>& onClick, const Callback<>& onLongPress) {
    if (!mShown) return;
    if (auto* card = mShown->GetComponent<DetailShield>()) {
        card->mOnClick = onClick;
        card->mOnLongPress = onLongPress;
        return;
    }
    mShown->GetComponent<ItemIcon>()->mOnClick = onClick;
    // Asking for a listener makes one, which an item without a long press doesn't need.
    if (onLongPress || mShown->GetComponent<EventListener>()) EventListener::Get(*mShown).mOnLongPress = onLongPress;
}

float MultiIcon2::arrivedShare() const {
    if (!mShown) return 1;
    auto* card = mShown->GetComponent<DetailShield>();
    return card ? card->alpha() : ArrivedShare(*mShown->GetComponent<ItemIcon>());
}

engine::Extent MultiIcon2::Height(float width) const {
    float height = std::min(width, kLargest) * kShape;
    return {.min = height, .preferred = height};
}

// Cards fill the place, items are square.
void MultiIcon2::Arrange() {
    if (!mShown) return;
    Rect area = node().rect();
    float width = std::min(area.width, area.height / kShape);
    float height = mShown->GetComponent<DetailShield>() ? width * kShape : width;
    engine::Layout::place(*mShown, {(area.width - width) / 2, (area.height - height) / 2, width, height});
}

}  // namespace Palvo::Scenes::Shared
