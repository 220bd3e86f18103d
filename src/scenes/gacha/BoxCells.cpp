/*
 * Turns what is in a box into the cells of one list that players and items share. CellsOf() joins
 * the two kinds into a single array, and ShowLineup() has the list write each entry through
 * BoxGachaLineupCell::Set(), which shows a player's shield, an item's icon or nothing. The blank
 * cells between the kinds only line up in a list with kCellsInRow columns. CountOf() and
 * TitledNote() make texts to go with it and accept a missing box or an empty note.
 */
#include "scenes/gacha/BoxCells.h"

#include "api/Gacha.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Prize.h"
#include "engine/Format.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/open/Details.h"

namespace Palvo::Scenes::BoxGacha {

using namespace HttpRequest::HumanRsrc;

// A cell without a prize fills a row up.
void BoxGachaLineupCell::Set(const SSvGachaBoxLineupCell& cell) {
    bool isPlayer = cell.player && cell.prize && cell.prize->type == GameDef::PRIZE_TYPE_PLAYER;
    bool isGone = !cell.remain_num;
    mBoxNum->SetActive(bool(cell.prize));
    mBoxNum->SetText(Format::text("{0}/{1}", cell.remain_num, cell.max_num));
    // The prize is tested as well, so that a blank cell, which has none left either, gets no
    // stamp.
    mCoverObj->SetActive(cell.prize && isGone);
    mPlayerIcon->SetActive(isPlayer);
    mItemIcon->SetActive(cell.prize && !isPlayer);
    if (isPlayer) mPlayerIcon->PopulateData(cell.player);
    else mItemIcon->UpdateWithSound(cell.prize);
    mPlayerIcon->SetDimmed(isGone);
    mItemIcon->SetEnableDraw(!isGone);
}

Cells CellsOf(const Ref<SSvGachaBoxLineupList>& lineup) {
    Cells cells(0);
    if (!lineup) return cells;
    // Six players get two blank cells, so the items begin at index 8, in the third row. With no
    // players, or eight, nothing is added.
    cells.addAll(lineup->player_cell_list);
    while (cells.size() % kCellsInRow) cells.add(New<SSvGachaBoxLineupCell>());
    cells.addAll(lineup->item_cell_list);
    return cells;
}

void ShowLineup(const engine::Element<List<BoxGachaLineupCell>>& list, const Cells& cells, OpenedBy openedBy) {
    list.Show(cells, unbound([openedBy](BoxGachaLineupCell& row, SSvGachaBoxLineupCell& cell) {
        row.Set(cell);
        // The handler holds its own reference to the player, so it doesn't depend on the cell when
        // the tap comes.
        if (openedBy == OpenedBy::TapOrLongPress)  // a long press always opens them
            row.mPlayerIcon->mOnClick = unbound([player = cell.player] { Open::Detail(player); });
    }));
}

String CountOf(const Ref<HttpRequest::SSvGachaBoxInfo>& box) {
    return box ? Format::text("{0}/{1}", box->remain_item, box->max_item) : String("-");
}

String TitledNote(const String& note) { return note.empty() ? String("") : T("gacha_lineup_note_title") + "\n" + note; }

// ---- Looks

void BoxGachaLineupCell::Dress() {
    using namespace engine::kit;
    // The shield takes 172 of the 212, which leaves 40 for the count of 34 below it.
    room(node(), {.width = 130, .height = 212, .minHeight = 212, .growX = 1});
    dock(*mPlayerIcon.node(), {.5f, 1}, {}, {129, 172});
    dock(*mItemIcon.node(), {.5f, 0}, {0, 46}, {128, 128});
    dock(*mCoverObj.node(), {.5f, 0}, {0, 90}, {132, 40});
    dock(*mBoxNum.node(), {.5f, 0}, {}, {110, 34});
    say(mBoxNum, 24);
    say(mCoverObj, 22);
    mCoverObj->SetPlate(kBad);
}

}  // namespace Palvo::Scenes::BoxGacha
