#pragma once

#include "engine/Array.h"
#include "model/open/Dialog.h"

namespace Palvo::HttpRequest {
struct SSvPrize;
struct SSvPrizeDialogCell;

// What a prize, a cost or a present is called, and whether there is enough of it. A prize is a type, an id and a number.
inline namespace SSvExt {

// For prizes of any type.
String GetPrizeName(int type, int id);
String GetPrizeName(const Ref<SSvPrize>& prize);
String GetPrizeInfo(int type, int id);
String GetPrizeInfo(const Ref<SSvPrize>& prize);
String GetPrizeNameWithNum(const Ref<SSvPrize>& prize);
String ToLbl(const Ref<SSvPrize>& prize);  // says only what kind of prize it is; an item still goes by its name
String UrlItemGet(int type, int id);       // the page that explains it; none for most

// Only for prizes that are items: the type isn't looked at.
String GetItemName(const Ref<SSvPrize>& prize);
String GetItemInfo(const Ref<SSvPrize>& prize);
String GetItemNameWithNum(const Ref<SSvPrize>& prize);

String GetItemInfoTuto(int itemId);  // what the tutorial says of this item: a text of its own, or else the usual one
String GetPrizeInfoTuto(int type, int id);
Array<String> GetTutorialInfo(const Array<Ref<SSvPrizeDialogCell>>& cells);  // none when there are no cells

String GetItemIconTag(const Ref<SSvPrize>& prize);  // its icon, to be put into a text; "" if it has none
String GetItemIconTagWithNum(const Ref<SSvPrize>& prize);
int GetPrizeIconId(const Ref<SSvPrize>& prize);  // the icon beside a cost: 1 is the paid currency's, 0 any other

Scenes::Dialog::Resource ToUIDialogType(const Ref<SSvPrize>& prize);  // what a dialog shows for this cost
// Whether the user can pay this cost. Of an item, `ownedItem` says how many he has; his money is known.
bool HasEnuf(const Ref<SSvPrize>& prize, const Ref<SSvPrize>& ownedItem = {});
bool IsPrizeTypeCoin(int type);
bool IsPrizeTypeCoin(const Ref<SSvPrize>& prize);
bool IsPrizeTypeCoinInMode(int type);  // whether it is the money of the current career
Array<Ref<SSvPrize>> ConvertSSvPrize(const Array<Ref<SSvPrizeDialogCell>>& cells);  // the prizes of these cells
Array<Ref<SSvPrizeDialogCell>> PrizeCellsOf(const Array<Ref<SSvPrize>>& prizes);    // a cell for each prize

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
