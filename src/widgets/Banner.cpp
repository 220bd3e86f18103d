#include "widgets/Banner.h"

#include "api/Menu.h"
#include "engine/ui/Kit.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"
#include "ui/LoadAsync.h"

WIDGET(Palvo::Scenes::Shared::Banner)

namespace Palvo::Scenes::Shared {

static constexpr float kShape = 200.f / 640;  // of the banners of all events

void Banner::Set(const Ref<HttpRequest::SSvBanner>& banner) {
    Load(banner->image + ".png", unbound([banner] { DestinationUtil::ExecActType(*banner); }));
}

void Banner::Set(const String& bannerName) { Load(AbName::HumanResource::GachaBanner(bannerName), {}); }

// Without a use for taps it leaves them to the row that it lies in.
void Banner::Load(const String& picture, const Callback<>& onTap) {
    SetShape({.radius = engine::kit::kRound});
    LoadAsync(*this, picture);
    SetCatchesRays(bool(onTap));
    if (onTap) EventListener::Get(node()).mOnClick = onTap;
}

engine::Extent Banner::Height(float width) const { return {-1, width * kShape, -1}; }

}  // namespace Palvo::Scenes::Shared
