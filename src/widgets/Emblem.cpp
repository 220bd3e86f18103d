#include "widgets/Emblem.h"

#include "engine/ui/Element.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

WIDGET(Palvo::Scenes::Shared::Emblem)

namespace Palvo::Scenes::Shared {

void Emblem::SetInfo(int emblemID, bool nationalFlag) {
    if (emblemID == mPrevEmblemID && nationalFlag == mIsFlag) return;
    mPrevEmblemID = emblemID;
    mIsFlag = nationalFlag;
    if (emblemID < 0) return SetTexture(nullptr);
    LoadAsync(*this, nationalFlag ? AbName::Icon::NationalFlag(emblemID) : AbName::Icon::Emblem(emblemID));
}

void Emblem::SetEnableDraw(bool isEnabled) { SetTint({1, 1, 1, isEnabled ? 1 : .25f}); }

}  // namespace Palvo::Scenes::Shared
