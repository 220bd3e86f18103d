/*
 * Helpers that the wear screens share: some fill or lay out widgets that the caller owns, others
 * choose or colour a text, and the last one hands a player on to the decks being arranged.
 */
#include "scenes/wear/WearViews.h"

#include "api/ColorDef.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/squad/OrganizationTempDeckData.h"

namespace Palvo::Scenes::Wear {

void ShowBuffs(const BuffSlots& slots, const Ref<ClWearData>& wear, bool isTouchable) {
    // A missing wear is passed on as a null list, so that slots filled for an earlier wear are
    // hidden too.
    FillSlots(slots, wear ? wear->buffDataList : nullptr, unbound([isTouchable](Shared::Trait& slot, PlayStyleBuffData& buff) {
        slot.Set(buff);
        if (!isTouchable) slot.SetOnClick({});
    }));
}

void ShowUntappable(WearDetailShield& card, const Ref<ClWearData>& wear) {
    card.PopulateData(wear);
    card.SetTouchable(false);
}

void PutSideBySide(Node& line, std::span<const engine::Element<WearDetailShield>> cards) {
    using namespace engine::kit;
    row(line);
    room(line, {.width = 1, .growX = 1});
    for (auto& card : cards) {
        put(line, card);
        sized(card, 114, 152);
    }
}

String OrNone(const String& effect) { return effect.empty() ? T("wear_common_effect_none") : effect; }
String Emphasized(const String& text) { return ColorExt::color(text, ColorDef::TextColor_Blue); }

void UpdatePlayerDetail(const Wearer& player) {
    // Does nothing unless both the deck data and the player are there.
    if (auto& decks = OrganizationTempDeckData::Instance(); decks && player) decks->UpdatePlayer(player);
}

}  // namespace Palvo::Scenes::Wear
