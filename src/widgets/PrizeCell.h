#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "widgets/MultiIcon.h"

class Label;

namespace Palvo::Scenes::Shared {

String nameBelow(const Ref<HttpRequest::SSvPrize>& prize);  // the words below the icon; none for a card, which shows its own

// A prize over its name.
class PrizeCell : public Component {
public:
    void Show(const MultiIcon2::Argument& shown);

protected:
    ELEMENT(MultiIcon2, mIcon);
    ELEMENT(Label, mNameTxt, note);
};

// What the icons of these prizes show. `wears` has a record for each piece of gear among them, so two records for two of a kind.
using PrizeCells = Array<Ref<HttpRequest::SSvPrizeDialogCell>>;
Array<MultiIcon2::Argument> IconsOf(const PrizeCells& prizes, const Array<Ref<ClWearData>>& wears);
Array<MultiIcon2::Argument> IconsOf(const PrizeCells& prizes, const Array<Array<int64_t>>& wears);  // the gear as replies have it

// For the Show of a list: fills a cell whose tap tells all about the prize, also about a wear.
void ShowWithDetail(PrizeCell& cell, MultiIcon2::Argument& shown);

}  // namespace Palvo::Scenes::Shared
