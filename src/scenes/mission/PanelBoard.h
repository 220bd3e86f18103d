#pragma once

#include "engine/ui.h"
#include "widgets/MultiIcon.h"

namespace Palvo::HttpRequest {
struct SSvMission;
}

namespace Palvo::Scenes::PanelMission {

bool isCleared(const Ref<HttpRequest::SSvMission>& mission);

// A mission that covers one ninth of a picture until it is cleared.
class PanelCell : public Component, public OwnLook {
public:
    void Show(
        const Ref<HttpRequest::SSvMission>& mission, bool isLocked, int slot, const String& picture, const Callback<>& onClick);
    void SetUncovered(float share);  // turns the panel over: 0 shows the mission, 1 the piece of the picture
    void Dress() override;
    void OnLateFrame() override;

private:
    ELEMENT(RawImage, mPanelClearImage);
    ELEMENT(Image, mPanelClearNoImage);  // a tick, on a sheet that has no picture
    ELEMENT(Button, mBtn, say(""));
    ELEMENT(Shared::MultiIcon2, mIcon);
    ELEMENT(Label, mMissionText);
    ELEMENT(Label, mItemNumText);
    ELEMENT(Image, mLockObj);
    bool mHasPicture = false;
};

// The nine cells of a sheet, and the words that fly over them when it is complete.
struct PanelBoard : Component, OwnLook {
    static constexpr int kSide = 3;
    ELEMENT(PanelCell[kSide * kSide], mCells);
    ELEMENT(Label, mCompleatAnime);
    void Dress() override;
};

}  // namespace Palvo::Scenes::PanelMission
