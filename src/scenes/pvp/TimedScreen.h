#pragma once

#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP {

// False if the server has sent the user home; he is told, and then led there.
bool ValidateHomeFlg(int homeFlg);
void HideContents(Node& view);

// A screen that counts down to something, and then asks the server again.
template <class Builder, class View>
class TimedScreen : public Screen<Builder, View> {
protected:
    virtual Routine Reload() = 0;

    // Checks the flag of a first reply. If it sends the user home, the reply holds nothing else, so only a message is shown.
    bool ValidateFirstReply(int homeFlg) {
        if (ValidateHomeFlg(homeFlg)) return true;
        HideContents(this->mView->node());
        return false;
    }

    // What the screen's countdowns call when their time is up.
    Callback<> RefreshCallback() {
        return bind(this, [this] {
            mIsDue = true;
            if (!mRefresh) mRefresh = this->mView->StartRoutine(refresh());
        });
    }

private:
    // Asks anew as soon as no window lies over the screen, then pauses: the new reply may name a time that is past as well.
    Routine refresh() {
        constexpr double kPause = 5;
        while (mIsDue) {
            co_await until([this] { return this->state() == RORUR::Scene::Base::Play && !this->mView->isBlockerActive(); });
            mIsDue = false;
            co_await Reload();
            co_await unscaledSeconds(kPause);
        }
    }

    RunningRoutine mRefresh;
    bool mIsDue = false;  // a countdown has ended since the server was last asked
};

}  // namespace Palvo::Scenes::MatchPvP
