#include "widgets/Emblem.h"

#include "api/Championship.h"
#include "engine/ui/Element.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

WIDGET(Palvo::Scenes::Shared::Emblem)
WIDGET(Palvo::Scenes::Shared::Logo)

namespace Palvo::Scenes::Shared {

void Emblem::SetInfo(int emblemID, bool nationalFlag) {
    if (emblemID == mPrevEmblemID && nationalFlag == mIsFlag) return;
    mPrevEmblemID = emblemID;
    mIsFlag = nationalFlag;
    if (emblemID < 0) return SetTexture(nullptr);
    LoadAsync(*this, nationalFlag ? AbName::Icon::NationalFlag(emblemID) : AbName::Icon::Emblem(emblemID));
}

void Emblem::SetEnableDraw(bool isEnabled) { SetTint({1, 1, 1, isEnabled ? 1 : .25f}); }

void Logo::SetInfo(int id, Type type) {
    namespace Icon = AbName::Icon;
    static constexpr String (*kNames[])(int) = {
        Icon::Cup,
        Icon::League,
        Icon::SpNational,
        Icon::SpClub,
        [](int) { return Icon::SpLoser(); },
        Icon::ArenaDivisionIcon,
        Icon::TrovexEmblem,
        Icon::DEvazad,
        [](int) { return Icon::DEvazadCrowns(); },
        [](int) { return Icon::DEvazadZevaza(); },
    };
    LoadAsync(*this, kNames[type](id));
}

void Logo::SetInfo(const Ref<HttpRequest::SSvPvPCSDivisionInfo>& division) {
    LoadAsync(*this, AbName::Icon::TrovexDivisionIcon(division ? division->img_name : String()));
}

}  // namespace Palvo::Scenes::Shared
