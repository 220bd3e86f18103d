#pragma once

#include "engine/Array.h"
#include "engine/ui/Graphic.h"

namespace Palvo::HttpRequest {
struct SSvBonusRate;
}

namespace Palvo::Common::UI {

// The bonus that somebody brings in an event. Several bonuses take turns, and all badges on the screen do it together.
class BonusBadge : public RawImage {
public:
    using Bonuses = Array<Ref<HttpRequest::SSvBonusRate>>;
    void Show(const Bonuses& bonuses);  // there must be at least one
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    void ShowDue();  // shows the bonus whose turn it is
    Bonuses mBonuses;
    int mShown = -1;  // the index of the bonus that is seen; -1 before the first
    String mText;
};

}  // namespace Palvo::Common::UI
