#pragma once

#include "engine/Array.h"
#include "engine/ui/Label.h"

namespace Palvo::HttpRequest {
struct SSvBadgeInfo;
}

// A count of what waits behind a button, or just a mark that something does. In a control it lies over the upper right corner.
class BadgeObj : public Label {
public:
    void Set(bool isAttention, int num = 0);  // shows a mark, or else the number; Set(false) hides the badge
    void Set(const Ref<Palvo::HttpRequest::SSvBadgeInfo>& info);
    void SetSquare(const Ref<Palvo::HttpRequest::SSvBadgeInfo>& info);  // in the shape for what is new, which it keeps
    void SetKey(int badgeKey);                                          // shows this badge, as the server's last reply has it
    void SetAttention(const Array<int>& badgeKeys);  // shows a mark if any of them has something, and hides none
    bool Active() const { return !text().empty(); }

    void OnCreate() override;
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override;
    engine::Extent Height(float width) const override;

private:
    bool mIsSquare = false;
};
