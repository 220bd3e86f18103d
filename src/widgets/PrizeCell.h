#pragma once

#include "engine/Array.h"
#include "engine/ui/Element.h"
#include "widgets/MultiIcon.h"

class Label;

namespace Palvo {
class ClWearData;
}
namespace Palvo::HttpRequest {
struct SSvPrizeDialogCell;
}

namespace Palvo::Scenes::Shared {

// A prize over its name; cards show their own.
class PrizeCell : public Component {
public:
    void Show(const HttpRequest::SSvPrizeDialogCell& cell, const Ref<ClWearData>& wear = {});
    void Show(const MultiIcon2::Argument& shown);

protected:
    ELEMENT(MultiIcon2, mIcon);
    ELEMENT(Label, mNameTxt);
};

// The wears among the prizes, in the order of `wears`; none for all others.
Ref<ClWearData> WearOf(const Array<Ref<HttpRequest::SSvPrizeDialogCell>>& cells, int index, const Array<Array<int64_t>>& wears);

}  // namespace Palvo::Scenes::Shared
