#pragma once

#include "engine/Callback.h"
#include "engine/ui/Graphic.h"

namespace Palvo::HttpRequest {
struct SSvBanner;
}

namespace Palvo::Scenes::Shared {

namespace DestinationUtil {
void ExecActType(const HttpRequest::SSvBanner& banner);  // defined upstairs, in shell/Destination.cpp
}

// The banner of an event, a sponsor or a recruitment. It is as wide as its place, and all have the same proportions.
class Banner : public RawImage {
public:
    void Set(const Ref<HttpRequest::SSvBanner>& banner);  // a tap does what the record says
    void Set(const String& bannerName);
    void CutToPlace() { mIsCut = true; }  // a place that is too low then shows less of the picture, instead of squeezing it

    bool Framed() const override { return true; }
    engine::Extent Height(float width) const override;
    void Draw(engine::DrawList& list) const override;
    void CopyFrom(const Component& other) override;

private:
    void Load(const String& picture, const Callback<>& onTap);
    bool mIsCut = false;
};

}  // namespace Palvo::Scenes::Shared
