#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Gacha.h"
#include "widgets/ItemIcon.h"
#include "widgets/Tag.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::HttpRequest::HumanRsrc {
struct SSvGachaBoxLineupCell;
}

// The list of what is in a box.
namespace Palvo::Scenes::BoxGacha {

inline constexpr int kCellsInRow = 4;

// One kind of prize, and how many of it are left.
struct BoxGachaLineupCell : Component, OwnLook {
    ELEMENT(PlayerDetailShield, mPlayerIcon);
    ELEMENT(ItemIcon, mItemIcon);
    ELEMENT(Tag, mCoverObj, text("box_gacha_gone"));
    ELEMENT(Tag, mBoxNum);

    void Set(const HttpRequest::HumanRsrc::SSvGachaBoxLineupCell& cell);
    void Dress() override;
};

using Cells = Array<Ref<HttpRequest::HumanRsrc::SSvGachaBoxLineupCell>>;
// The players, and from a new row on the items.
Cells CellsOf(const Ref<HttpRequest::HumanRsrc::SSvGachaBoxLineupList>& lineup);
// How the user opens the details of a player in the list.
enum class OpenedBy { LongPress, TapOrLongPress };
void ShowLineup(const engine::Element<List<BoxGachaLineupCell>>& list, const Cells& cells, OpenedBy openedBy);
String CountOf(const Ref<HttpRequest::SSvGachaBoxInfo>& box);  // how many are left, and of how many
String TitledNote(const String& note);                         // "" without a note

}  // namespace Palvo::Scenes::BoxGacha
