#include "widgets/Banner.h"

#include "api/Menu.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"

WIDGET(Palvo::Scenes::Shared::Banner)

namespace Palvo::Scenes::Shared {

static constexpr float kHeightToWidth = 200.f / 640;

void Banner::Set(const Ref<HttpRequest::SSvBanner>& banner) {
    Load(banner->image + ".png", unbound([banner] { DestinationUtil::ExecActType(*banner); }));
}

void Banner::Set(const String& bannerName) { Load(AbName::HumanResource::GachaBanner(bannerName), {}); }

// A banner that does nothing itself leaves taps to the row that it lies in.
void Banner::Load(const String& picture, const Callback<>& onTap) {
    SetShape({.radius = engine::kit::kRound});
    LoadAsync(*this, picture);
    SetCatchesRays(bool(onTap));
    if (onTap) EventListener::Get(node()).mOnClick = onTap;
}

engine::Extent Banner::Height(float width) const { return {.preferred = width * kHeightToWidth}; }

void Banner::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    float whole = area.width * kHeightToWidth;
    if (!mIsCut || !texture() || area.height >= whole) return RawImage::Draw(list);

    constexpr float kCutBelow = .3f;  // this share of what doesn't fit is cut off below, the rest above
    float below = (whole - area.height) * kCutBelow;

    // Draws a piece of the banner. Its place is measured from the lower left corner.
    auto draw = [&](float x, float y, float width, float height) {
        Rect part = {x / area.width, (below + y) / whole, width / area.width, height / whole};
        list.picture(texture(), {area.x + x, area.y + y, width, height}, part, mColor * mTint);
    };

    // The round corners of the picture are cut off with the rest, so it gets new ones.
    constexpr float kCorner = engine::kit::kRound;
    constexpr float kFineness = 1;  // corners are cut into pieces of this size, each with a shade of its own
    float right = area.width - kCorner;
    float top = area.height - kCorner;
    draw(kCorner, 0, right - kCorner, area.height);

    // The strips at the left and the right edge, each with a corner at both ends.
    for (float x : {0.f, right}) {
        draw(x, kCorner, kCorner, top - kCorner);
        for (float y : {0.f, top}) {
            size_t mark = list.mark();
            draw(x, y, kCorner, kCorner);

            // What lies outside the quarter of a circle disappears.
            Vec2 center = {area.x + (x > 0 ? right : kCorner), area.y + (y > 0 ? top : kCorner)};
            auto fade = [center](Vec2& place, Color& color) {
                constexpr float kHalfEdge = .5f;  // the edge fades over one unit, half of it outside of the circle
                float seen = std::clamp(kCorner + kHalfEdge - (place - center).length(), 0.f, 1.f);
                color = color * Color{seen, seen, seen, seen};
            };
            list.rework(mark, fade, kFineness);
        }
    }
}

void Banner::CopyFrom(const Component& other) {
    RawImage::CopyFrom(other);
    mIsCut = static_cast<const Banner&>(other).mIsCut;
}

}  // namespace Palvo::Scenes::Shared
