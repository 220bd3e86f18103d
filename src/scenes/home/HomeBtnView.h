#pragma once

#include "ui/Buttons.h"

class BadgeObj;

namespace Palvo::HttpRequest::Common {
struct SSvActionBtnInfo;
}

namespace Palvo::Scenes::HomeTop {

// A button of the home screen, with its badge, and what the server says of it just now.
class HomeBtnView : public LockableButton {
public:
    // Fills the button. While `lockId` is locked, a tap only tells how to unlock it.
    void SettingPanel(const Ref<HttpRequest::Common::SSvActionBtnInfo>& info, const Callback<>& click, int badgeKey, int lockId);
    void SetBadge(int badgeKey);
    void SetLimit(double endTime, const String& over);  // adds a countdown, which says `over` at its end; to be called only once
    void OnCreate() override;

private:
    Handle<BadgeObj> mBadgeObj;
    Handle<RawImage> mRawImage;
    String mName;
};

}  // namespace Palvo::Scenes::HomeTop
