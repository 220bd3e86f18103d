#pragma once

#include "model/open/Event.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes {

// The scene of an EventWindow. It takes one tap on a button that leads away, and tells when it has gone.
template <class Builder, class View>
class EventWindowScreen : public Screen<Builder, View> {
protected:
    void FollowOnce() {
        if (!std::exchange(flgTap, true)) this->mBuilder->mOnOkClickedNextSceneCb();
    }
    void CloseButtonClick() {
        if (!std::exchange(flgTap, true)) this->Close();
    }
    void OnDestroyScene() override {
        Screen<Builder, View>::OnDestroyScene();
        this->mBuilder->mOnCloseClickedCb();
    }

private:
    bool flgTap = false;
};

}  // namespace Palvo::Scenes
