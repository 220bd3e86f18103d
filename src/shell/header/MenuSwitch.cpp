/*
 * Delays the tap that opens or closes the global menu, and blocks the guarded bars meanwhile.
 * Toggle() only notes the current screen and a due time; OnFrame() acts once that time has come,
 * if the same screen is still in control and no other is opening. Three states, the pending tap,
 * the rest after closing and the outside switch, are joined in UpdateBlockers(), which runs each
 * frame, so none of them can unblock the bars while another holds.
 */
#include "shell/header/MenuSwitch.h"

#include "engine/Clock.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "model/open/GlobalMenu.h"
#include "shell/scene/Base.h"

using RORUR::Scene::Manager;

static constexpr const char* kMenu = Palvo::Scenes::GlobalMenu::Builder::kSceneId;
static constexpr double kDelay = .4;     // seconds from a tap until the menu opens or closes
static constexpr double kCoolDown = .2;  // seconds after it has closed, in which the bars take no taps

bool MenuSwitch::isOpen() { return Manager::CurrentScene() && Manager::CurrentScene()->sceneId->name == kMenu; }

void MenuSwitch::Guard(Node& bar) {
    Node& blocker = engine::kit::stretched(bar, "Blocker");
    blocker.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    blocker.AddComponent<Image>()->SetColor(palette::kNothing);
    blocker.SetActive(false);
    mBlockers.push_back(&blocker);
}

void MenuSwitch::UpdateBlockers() {
    bool isBlocked = mAreBarsOff || mTappedOn || Clock::time() < mBarsRestUntil;
    for (auto& blocker : mBlockers) blocker->SetActive(isBlocked);
}

void MenuSwitch::SwitchBars(bool on) {
    mAreBarsOff = !on;
    UpdateBlockers();
}

void MenuSwitch::Toggle() {
    mTappedOn = Manager::CurrentScene();
    // A tap at 10.0 is due at 10.4. Another call before then starts the wait again.
    mDue = Clock::time() + kDelay;
    UpdateBlockers();
}

void MenuSwitch::OnFrame() {
    double now = Clock::time();
    // Compares with the previous frame, so it has to come before mWasOpen is renewed. It notices
    // the menu's closing however that came about.
    bool hasClosed = mWasOpen && !isOpen();
    mWasOpen = isOpen();
    if (hasClosed) mBarsRestUntil = now + kCoolDown;
    UpdateBlockers();
    if (!mTappedOn || now < mDue) return;

    auto* current = dynamic_cast<Palvo::Scene::Base*>(Manager::CurrentScene());
    bool isStillThere = mTappedOn == current;
    // The tap is used up whether or not it leads to anything, so a dropped one can't act later.
    mTappedOn = nullptr;
    bool isAnotherOpening = Manager::NextScene() || Manager::NextAddScene();
    // mTappedOn wasn't null, so being equal to it also means that `current` isn't null below.
    if (!isStillThere || isAnotherOpening) return;
    if (current->isLeaving) return;  // or the menu would lie over a page that is gone
    if (isOpen()) current->Back2PreviousScene();
    else New<Palvo::Scenes::GlobalMenu::Builder>()->AddScene();
}
