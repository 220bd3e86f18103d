#pragma once

#include "model/open/Wear.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "widgets/Tag.h"
#include "widgets/Traits.h"
#include "widgets/WearList.h"

#include <span>

// What the screens of wears share.
namespace Palvo::Scenes::Wear {

constexpr int kMostBuffs = 3;
constexpr int64_t kNobody = 0;  // for all_cl_wear_data_list(), when no player's own gear is to be marked
using BuffSlots = engine::Element<Shared::PlayStyleBuff[kMostBuffs]>;

void ShowBuffs(const BuffSlots& slots, const Ref<ClWearData>& wear, bool isTouchable = true);  // without a wear, hides them
void ShowUntappable(WearDetailShield& card, const Ref<ClWearData>& wear);                      // shows a card that takes no taps
void PutSideBySide(Node& line, std::span<const engine::Element<WearDetailShield>> cards);
String OrNone(const String& effect);
String Emphasized(const String& text);  // in the colour for what has got better

// Puts what this player wears now into the decks that are being arranged, if there are any.
void UpdatePlayerDetail(const Wearer& player);

}  // namespace Palvo::Scenes::Wear
