#pragma once

#include "api/ColorDef.h"
#include "model/open/Event.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes {

// What stands before the time that is left of an event.
inline String endTimeCaption() { return ColorExt::color(T("event_dialog_endtime"), ColorDef::TextColor_Black); }

// The scene of an EventWindow. It takes one tap on a button that leads away, and tells when it has gone.
template <class Builder, class View>
class EventWindowScreen : public Screen<Builder, View> {
protected:
    void OpenNextScene() {
        if (flgTap) return;
        flgTap = true;
        this->mBuilder->mOnOkClickedNextSceneCb();
    }
    void CloseButtonClick() {
        if (flgTap) return;
        flgTap = true;
        this->Close();
    }
    void OnDestroyScene() override {
        Screen<Builder, View>::OnDestroyScene();
        this->mBuilder->mOnCloseClickedCb();
    }

private:
    bool flgTap = false;
};

}  // namespace Palvo::Scenes
