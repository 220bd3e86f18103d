#pragma once

#include "engine/Array.h"
#include "engine/ui/Graphic.h"

namespace Palvo::HttpRequest {
struct SSvBonusRate;
}

namespace Palvo::Common::UI {

// What somebody is worth more in an event. Several bonuses take turns, and all badges on the screen do it together.
class BonusBadge : public RawImage {
public:
    using Bonuses = Array<Ref<HttpRequest::SSvBonusRate>>;
    void Show(const Bonuses& bonuses);
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    void turn();
    Bonuses mBonuses;
    int mShown = -1;
    String mText;
};

}  // namespace Palvo::Common::UI
