#pragma once

#include "engine/Prefs.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes {

// A screen of settings. Who leaves it after a change is asked whether to give that up.
template <class Builder, class View>
class OptionScreen : public Screen<Builder, View> {
protected:
    virtual String question() const = 0;  // whether to give the change up
    virtual void Discard() {}             // takes back changes that were in force at once
    void Leave() {
        Prefs::Save();
        mIsDirty = false;
        this->Back2PreviousScene();
    }

    void OnBack2PreviousScene() override {
        if (!mIsDirty) return Screen<Builder, View>::OnBack2PreviousScene();
        this->QuickDialog2Btn(question(), bind(this, [this] {
            Discard();
            Leave();
        }));
    }

    bool mIsDirty = false;  // set by the screen when the user has changed something
};

}  // namespace Palvo::Scenes
