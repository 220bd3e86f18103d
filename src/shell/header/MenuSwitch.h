#pragma once

#include "engine/Node.h"

namespace RORUR::Scene {
class Base;
}

// Opens and closes the global menu a moment after the tap. Until then, and shortly after the menu has closed, the bars that
// it guards take no taps; nor do they while somebody has switched them off.
class MenuSwitch : public Component {
public:
    static bool isOpen();  // the menu is the screen in control
    void Guard(Node& bar);
    void Toggle();
    void SwitchBars(bool on);

    void OnFrame() override;

private:
    void UpdateBlockers();

    std::vector<Handle<Node>> mBlockers;            // one over each bar
    const RORUR::Scene::Base* mTappedOn = nullptr;  // only compared: a tap is dropped when its screen has gone
    double mDue = 0;                                // when the menu opens or closes after that tap
    double mBarsRestUntil = 0;                      // a moment after the menu has closed
    bool mWasOpen = false, mAreBarsOff = false;
};
