/*
 * Takes a developer from a running game to a tool, and switches the debug menu on and off. A press
 * in the grid that drawTools() draws goes to OpenTool(), which runs ForceLogin() first: login,
 * asset bundles, then master data, each step begun from the callback of the one before. The bool
 * at the end picks the tool or the title. StartDebugMenu() creates the menu's manager; while there
 * is none, SetDebugMenuActive() does nothing and IsDebugMenuActive() says no.
 */
#include "tools/debug/Tools.h"

#include "framework/ab/Manager.h"
#include "framework/scene/Manager.h"
#include "model/open/Start.h"
#include "model/open/Tools.h"
#include "shell/login/Manager.h"
#include "shell/scene/ScreenTable.h"
#include "tools/debug/FitGUI.h"
#include "tools/debug/Manager.h"
#include "tools/debug/NotchMask.h"
#include "ui/Sound.h"

namespace Palvo::DebugMenu {
namespace {

using Bundles = RORUR::Ab::Manager;
using Login = RORUR::Login::Manager;

// Scene ids, which serve both as the texts of the grid and as what OpenTool() gets, so an entry
// must be spelled exactly like the id of its scene.
constexpr const char* kTools[] = {"MatchDebugTop", "ModelViewer", "PlaysetViewer", "ZevoriPlayViewer", "EventSceneViewer",
    "PlayerViewer", "GachaMotionViewer", "TournamentViewer", "DramaManager", "TextChecker", "TextDrawChecker",
    "HyphenationChecker", "Benchmark", "VibrationViewer", "_SoundTest", "_EditTest", "SampleScene1"};
constexpr int kToolColumns = 2;
constexpr float kToolHeight = 80, kMaskButtonWidth = 300;

void loadMasterData(const Callback<bool>& finished) {
    // Without the list of bundles the whole login counts as failed, even though the server has
    // accepted it.
    if (!Bundles::DataList().empty()) return Login::LoadBaseData(finished);
    logError("Asset Bundle Data Dictionary is Empty !\n");
    finished(false);
}

// "HomeTop, src/scenes/home/HomeTop.cpp": where to look for the code of the screen that is open.
String openScreenAndFile() {
    auto* scene = RORUR::Scene::Manager::CurrentScene();
    if (!scene) return "";
    // A scene that isn't in the table is shown by its id alone.
    for (auto& screen : Scene::allScreens())
        if (scene->sceneId->name == screen.id) return String(screen.id) + ", " + screen.file;
    return scene->sceneId->name;
}

void drawTools() {
    RORUR::Common::FitGUI::Label(openScreenAndFile());
    if (RORUR::Common::FitGUI::Button("Notch mask", kMaskButtonWidth, kToolHeight)) dbg_iphoneX_mask::Get().Toggle();
    Array<String> names(std::begin(kTools), std::end(kTools));
    constexpr int kNone = -1;
    // kNone goes in at each draw, so no cell stays chosen and a result other than -1 is a fresh
    // press.
    int chosen = RORUR::Common::FitGUI::SelectionGrid(kNone, names, kToolColumns, kToolHeight);
    if (chosen == kNone) return;
    RORUR::DebugMenu::Manager::Instance()->SetShow(false);
    OpenTool(names[chosen]);
}

}  // namespace

void ForceLogin(const Callback<bool>& finished) {
    Login::Login(unbound([finished](bool isNewAccount, int code, String message) {
        if (code != 0) {
            logError("Debug ForceLogin : ", message);
            return finished(false);
        }
        constexpr bool kRedownload = true, kIsStreamed = false;
        Bundles::LoadInitializeData(kRedownload, kIsStreamed, unbound([finished] { loadMasterData(finished); }),
            [](String path) { logError("Debug ForceLogin : AssetBundle(", path, ") Init Failed!\n"); });
    }));
}

void OpenTool(const String& sceneId) {
    // The id is copied, since the login may end after this call has returned: drawTools() passes
    // an element of its local array.
    ForceLogin(unbound([sceneId](bool isIn) {
        if (isIn) RORUR::Scene::Manager::ChangeScene(sceneId);
        else New<Scenes::Title::Builder>()->ChangeSceneNoReturn();
    }));
}

// ---- What screens call, through model/open/Tools.h

void SetDebugMenuActive(bool active) {
    using enum RORUR::DebugMenu::FlagType;
    auto* menu = RORUR::DebugMenu::Manager::Instance();
    if (!menu) return;
    // Each of these flags switches something off, also the one for the performance meter.
    for (auto flag : {DisableLogFile, DisableLogAutoDispError, DisableLogAutoDispWarning, PerformanceMeter})
        menu->flag().SetFlag(flag, !active);
    // Switching on brings back the button but doesn't open the menu; switching off also closes a
    // menu that is open.
    if (!active) menu->SetShow(false);
    RORUR::DebugMenu::DebugMenu::SetButtonShown(active);
}

// Any of the flags that SetDebugMenuActive() sets would tell.
bool IsDebugMenuActive() {
    auto* menu = RORUR::DebugMenu::Manager::Instance();
    return menu && !menu->flag().GetFlag(RORUR::DebugMenu::FlagType::DisableLogFile);
}

// ---- The menu

void StartDebugMenu() {
    using Sound::PalvoSound;
    auto& root = RORUR::DebugMenu::Manager::Create().RootPanel();
    root.addPanel("Tools", [] { drawTools(); });

    // The log names this path when it warns of sounds that follow one another too soon.
    root.addPanel("User").addPanel("Velmore").addToggle("サウンド連続再生検知",
        unbound([](RORUR::DebugMenu::Window&, bool isOn) { PalvoSound::mIsSoundLog = isOn; }), PalvoSound::mIsSoundLog);
}

}  // namespace Palvo::DebugMenu
