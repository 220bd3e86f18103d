#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Template.h"
#include "widgets/Banner.h"

namespace Palvo::HttpRequest {
struct SSvBanner;
}
namespace Palvo::Scenes::Shared {
class CursorSet;
}

// Banners that go round by themselves, with a dot for each.
class BannerView : public Component, public OwnLook {
public:
    using Banner = Palvo::HttpRequest::SSvBanner;  // the record; a Cell is the picture that shows it
    float mInterval = 5;                           // seconds

    void Show(const Array<Ref<Banner>>& banners, const Callback<Banner&>& onTap);
    void OnFrame() override;
    void Dress() override;
    void CopyFrom(const Component& other) override { mInterval = static_cast<const BannerView&>(other).mInterval; }

    using Cell = Palvo::Scenes::Shared::Banner;

protected:
    ELEMENT(List<Cell>, mScrollRect, across(1));  // shows one banner, and moves sideways to the next
    ELEMENT(Palvo::Scenes::Shared::CursorSet, mCursorRoot);

private:
    void fill(Cell& cell, Banner& banner);
    Callback<Banner&> mOnTap;
};
