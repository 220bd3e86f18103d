#include "tools/debug/Manager.h"

#include "engine/LogListener.h"
#include "engine/Loop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Palette.h"
#include "tools/debug/FitGUI.h"
#include "tools/debug/GuiSheet.h"

namespace RORUR::DebugMenu {
namespace {

namespace FitGUI = Common::FitGUI;
using engine::LogLevel;

// By FlagType. Each toggle switches off what it names: the log that opens by itself on a warning, the same on an error, the file
// of the log, and the display of the performance.
constexpr const char* kFlagNames[] = {"-----------------", "ワーニング時のログ強制表示を無効化", "エラー時のログ強制表示を無効化",
    "ログのファイル保存を無効化", "パフォーマンス表示無効化"};
constexpr const char* kHeaders[] = {"--", "--[[Warning]]--", "--[[Error]]--"};  // by LogLevel
// Characters of an ordinary message. The rest is cut off, or it would push out the others. Errors are kept whole.
constexpr size_t kLongestMessage = 256;
constexpr int kSortingOrder = 20999;  // the top of the debug layer
constexpr Vec2 kOpenerSize = {44, 64};
constexpr float kTabHeight = 50;

String firstCharacters(std::string_view text, size_t count) { return Format::utf8(Format::codePoints(text).substr(0, count)); }

}  // namespace

// None for a flag that the menu doesn't show.
Toggle* Flag::toggleOf(FlagType flag) const { return flag < FlagType::Num ? mToggles[int(flag)].get() : nullptr; }

bool Flag::GetFlag(FlagType flag) const { return toggleOf(flag) && toggleOf(flag)->Value(); }

void Flag::SetFlag(FlagType flag, bool value) {
    if (auto* toggle = toggleOf(flag)) toggle->SetValue(value);
}

void Flag::AddToggle(Panel& panel, FlagType flag) {
    auto tell = bind(this, [this, flag](Window&, bool value) { onSwitchFlag(flag, value); });
    constexpr bool kValueAtFirst = false;
    mToggles[int(flag)] = &panel.addToggle(kFlagNames[int(flag)], tell, kValueAtFirst);
}

void Log::AddLog(LogLevel level, std::string_view message) {
    mText = firstCharacters(Format::text("{0}\n{1}\n{2}", kHeaders[int(level)], message, mText), MaxLength);
}

void DebugMenu::SetButtonShown(bool isShown) {
    if (auto* manager = Manager::Instance()) manager->mOpener->SetEnabled(isShown);
}

void DebugMenu::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    list.fill(area, palette::faded(palette::kNight, .6f), 10);
    list.icon("bug", {area.x + 8, area.center().y - 14, 28, 28}, palette::kGold);
}

void DebugMenu::OnPointerClick(PointerEvent&) { Manager::Instance()->SetShow(true); }

Manager& Manager::Create() {
    if (Instance()) return *Instance();
    Node* node = Node::Create(Name);
    node->Fill();
    return *node->AddComponent<Manager>();
}

void Manager::OnSingletonAwake() {
    Panel& system = addTab("Root").addPanel("System");
    Panel& log = system.addPanel("デバッグログ");
    for (auto flag : {FlagType::DisableLogAutoDispWarning, FlagType::DisableLogAutoDispError, FlagType::DisableLogFile})
        mFlag.AddToggle(log, flag);
    mFlag.AddToggle(system.addPanel("パフォーマンス"), FlagType::PerformanceMeter);
    mErrorPanel = &addTab("Debug Log [Error]", bind(this, [this] { FitGUI::Label(mErrors.GetLog()); }));
    addTab("Debug Log [Log]", bind(this, [this] { FitGUI::Label(mMessages.GetLog()); }));

    // The button is in the middle of the left edge, and the open menu covers it.
    Node* opener = Node::Create("DebugMenu", &node());
    opener->SetAnchorMin({0, .5f});
    opener->SetAnchorMax({0, .5f});
    opener->SetPivot({0, .5f});
    opener->SetSizeDelta(kOpenerSize);
    opener->AddComponent<Canvas>()->SetSortingOrder(kSortingOrder - 1);
    mOpener = opener->AddComponent<DebugMenu>();

    // Workers log too, and the menu belongs to the main thread.
    engine::setLogListener([](LogLevel level, const std::string& message) {
        engine::Loop::post([level, message] {
            if (Instance()) Instance()->receive(level, message);
        });
    });
}

void Manager::OnSingletonDestroy() { engine::setLogListener(nullptr); }

void Manager::receive(LogLevel level, const std::string& message) {
    if (level == LogLevel::Info) return mMessages.AddLog(level, firstCharacters(message, kLongestMessage));
    mErrors.AddLog(level, message);

    using enum FlagType;
    bool staysClosed = mFlag.GetFlag(level == LogLevel::Warning ? DisableLogAutoDispWarning : DisableLogAutoDispError);
    if (staysClosed) return;
    SetShow(true);
    if (mErrorPanel) SetCurrentTabPanel(*mErrorPanel);
}

void Manager::SetShow(bool show) {
    if (show == mIsShown) return;
    onShow(show);
    mIsShown = show;
    if (!mSheet) mSheet = Common::GuiSheet::Create(&node(), kSortingOrder, bind(this, &Manager::draw));
    mSheet->SetActive(show);
}

Tab* Manager::findTab(const String& title) const {
    auto* found = mTabs.find([&](auto& tab) { return tab->panel().Title == title; });
    return found ? found->get() : nullptr;
}

Panel& Manager::addTab(const String& title, const Panel::OnDraw& onDraw) {
    if (Tab* existing = findTab(title)) return existing->panel();
    mTabs.add(New<Tab>(title));
    mTabs.last()->panel().onDraw = onDraw;
    return mTabs.last()->panel();
}

void Manager::removeTab(const String& title) {
    mTabs.remove(findTab(title));
    SetTabIndex(mTabIndex);  // brings it back among the tabs that are left
}

void Manager::SetCurrentTabPanel(const Panel& panel) {
    if (int index = mTabs.indexOf(panel.ParentTab.get()); index >= 0) SetTabIndex(index);
}

void Manager::draw() {
    FitGUI::BeginWindow(Name, {0, 0, 1, 1});
    bool closes = FitGUI::Button("Close", FitGUI::width(), kTabHeight);
    auto titles = mTabs.map([](auto& tab) { return tab->panel().Title; });
    SetTabIndex(FitGUI::SelectionGrid(mTabIndex, titles, titles.size(), kTabHeight));
    if (Ref<Tab> tab = mTabs.get(mTabIndex)) {
        Ref<Window> shown(&tab->top());  // stays while it is drawn, even if a tap closes it
        shown->draw();
    }
    FitGUI::EndWindow();
    if (closes) SetShow(false);
}

}  // namespace RORUR::DebugMenu
