#pragma once

#include "common/Singleton.h"
#include "engine/Log.h"
#include "engine/Map.h"
#include "engine/ui/Graphic.h"
#include "tools/debug/Window.h"

namespace RORUR::Common {
class GuiSheet;
}

namespace RORUR::DebugMenu {

// Each switches something off: the log that opens by itself, the log's file, or the display of the performance.
enum class FlagType { Dummy, DisableLogAutoDispWarning, DisableLogAutoDispError, DisableLogFile, PerformanceMeter, Num };

// Switches that are kept by toggles of the menu. One without a toggle reads false and ignores writes.
class Flag : public Object {
public:
    Callback<FlagType, bool> onSwitchFlag;

    bool GetFlag(FlagType flag) const;
    void SetFlag(FlagType flag, bool value = true);
    void ResetFlag(FlagType flag) { SetFlag(flag, false); }
    void AddToggle(Panel& panel, FlagType flag);

private:
    Toggle* toggleOf(FlagType flag) const;
    Handle<Toggle> mToggles[int(FlagType::Num)];
};

// The last lines of the log, the newest first.
class Log {
public:
    static constexpr size_t MaxLength = 8192;  // characters
    void AddLog(engine::LogLevel level, std::string_view message);
    const String& GetLog() const { return mText; }

private:
    String mText = "";
};

// The button at the edge of the screen that opens the menu. Tools that take pictures switch it off while they run.
class DebugMenu : public Graphic {
public:
    static void SetButtonShown(bool isShown);  // does nothing without a menu
    void Draw(engine::DrawList& list) const override;
    void OnPointerClick(PointerEvent& event) override;
};

// The menu that a development build lays over any screen. It opens by itself on a warning or an error.
class Manager : public Common::Singleton<Manager> {
public:
    static constexpr const char* Name = "DebugMenuManager";
    static Manager& Create();
    static inline Callback<bool> onShow;  // called before the menu appears or goes

    bool Show() const { return mIsShown; }  // whether the menu is open
    void SetShow(bool show);
    Panel& RootPanel() const { return mTabs[0]->panel(); }
    Flag& flag() { return mFlag; }
    const Log& errors() const { return mErrors; }  // the warnings are among them
    const Log& messages() const { return mMessages; }

    Panel& addTab(const String& title, const Panel::OnDraw& onDraw = {});
    void removeTab(const String& title);
    Tab* findTab(const String& title) const;
    int TabIndex() const { return mTabIndex; }
    void SetTabIndex(int index) { mTabIndex = std::max(std::min(index, mTabs.size() - 1), 0); }
    void SetCurrentTabPanel(const Panel& panel);

private:
    friend class DebugMenu;
    void OnSingletonAwake() override;
    void OnSingletonDestroy() override;
    void receive(engine::LogLevel level, const std::string& message);
    void draw();

    Array<Ref<Tab>> mTabs{Array<Ref<Tab>>(0)};
    Flag mFlag;
    Log mErrors, mMessages;
    Handle<Panel> mErrorPanel;
    Handle<DebugMenu> mOpener;
    Handle<Common::GuiSheet> mSheet;  // made when the menu is first shown
    int mTabIndex = 0;
    bool mIsShown = false;
};

}  // namespace RORUR::DebugMenu
