// Opens every screen with its sample (src/tools/samples). There is a test for each group and language: EveryScreen.home/en.
#include "engine/Log.h"
#include "engine/T.h"
#include "engine/Window.h"
#include "engine/ui/Probe.h"
#include "framework/scene/Manager.h"
#include "model/open/Options.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/National.h"
#include "shell/scene/Screen.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/PretendedStore.h"
#include "tools/Screens.h"
#include "tools/Unattended.h"
#include "tools/samples/Sample.h"
#include "ui/Background.h"

#include <gtest/gtest.h>

#include <set>

using Palvo::Scene::allScreens, Palvo::Scene::ScreenEntry;
using Background = Palvo::Base::BG::Manager;
using RORUR::Scene::Manager;

namespace {

struct Language {
    const char* name;
    int code;
};
constexpr Language kLanguages[] = {{"ja", 0}, {"en", 1}, {"zh", 3}};
// The tallest first: its lists show more rows than the others, and ask for all the pictures.
constexpr struct {
    int width, height;
    const char* name;
} kSizes[] = {{360, 780, "-small"}, {750, 1334, ""}, {1334, 750, "-wide"}};
constexpr int kAnimationFrames = 20, kLongAnimationFrames = 120;

// Screens that ignore the back key on purpose and without a word.
constexpr std::string_view kIgnoreBack[] = {
    "Home.DivisionAndLeagueOpen",
    "Home.DivisionAndLeagueOpen_v420",
};

// What screens load that the local server doesn't answer.
constexpr struct {
    std::string_view screen;
    const char *call, *reply;
} kScripted[] = {
    {"ArenaDivisionUpdate", "PvPArenaDivisionResult",
        R"({"division_result_info": {"result_type": 1, "new_division": 3, "new_division_name": "Silver",
        "term_begin_ts": 1800000000, "term_end_ts": 1800600000, "prize_list": [{"type": 4, "num": 40000}, {"type": 3, "num": 20}]}})"},
    {"StarChallenge.Toneup.Dialog", "EventNurtureCellConditionUpExec", "{}"},
};

// Its folder in src/scenes, or else its floor; "" for a screen that a test defines.
std::string groupOf(const ScreenEntry& screen) {
    std::string_view path = screen.file;
    if (path.find("src/") == path.npos) return "";
    path.remove_prefix(path.rfind("src/") + strlen("src/"));
    if (path.starts_with("scenes/")) path.remove_prefix(strlen("scenes/"));
    return std::string(path.substr(0, path.find('/')));
}

bool isOpen(std::string_view id) {
    auto liesBelow = [id](auto& entry) { return entry->scene && entry->scene->sceneId->name == id; };
    return current() == id || Manager::Stack().find(liesBelow);
}

bool showsBackRefusal() { return engine::Probe::find(T("backkey_disable").view()); }

// Making a screen costs far more than laying it out again, so it is opened once and the window resized.
void lookAtEverySize(const std::string& name) {
    for (auto [width, height, size] : kSizes) {
        engine::Window::openUnseen(width, height);
        settle(2);
        EXPECT_EQ(flaws(), "") << "at " << width << "x" << height;
        picture(name + size);
    }
    engine::Window::openUnseen(kSizes[0].width, kSizes[0].height);
}

void visit(const ScreenEntry& screen, const Language& language) {
    SCOPED_TRACE(std::string(screen.id) + " (if it needs arguments, give it a SAMPLE in src/tools/samples)");
    Ref<Palvo::Open::Builder> builder;
    if (!engine::guarded([&] { builder = Palvo::Samples::builderFor(screen.id); })) return;
    for (auto& row : kScripted)
        if (row.screen == screen.id) answer(row.call, row.reply);
    if (builder->isOverlay()) {
        if (Background::currentImageName().empty()) Background::SetBgImage("bg_option.png");  // windows lie over a page
        builder->AddScene();
    } else builder->ChangeScene();
    ASSERT_TRUE(Palvo::Unattended::runUntil([&] { return isOpen(screen.id); })) << "it doesn't open; " << current() << " has";

    settle(kAnimationFrames);
    if (!flaws().empty()) settle(kLongAnimationFrames);  // things may overlap while they fly in
    lookAtEverySize(std::string(screen.id) + "-" + language.name);
    if (!screen.settings->back || current() != screen.id || std::ranges::count(kIgnoreBack, screen.id)) return;
    press("back");
    auto isLeftOrRefused = [&] { return current() != screen.id || showsBackRefusal(); };
    EXPECT_TRUE(Palvo::Unattended::runUntil(isLeftOrRefused)) << "the back key does nothing";
}

void returnToEntrance() {
    if (current() == "Dialog") press("back");  // a refusal would hold up the next screen
    if (current() != kEntranceId) Manager::ChangeSceneNoReturn(kEntranceId);
    Palvo::Unattended::runUntil([] { return current() == kEntranceId; });
    settle(kAnimationFrames);
    Palvo::Unattended::runUntil([] { return !showsBackRefusal(); });
    Manager::ClearStack();
}

class Walk : public testing::Test {
public:
    Walk(std::string group, Language language) : mGroup(std::move(group)), mLanguage(language) {}

    void TestBody() override {
        settle(1);  // opens the window
        server();
        Palvo::Scenes::OptionLanguage::Select(mLanguage.code);
        ASSERT_TRUE(enterGame());
        server().visit([](sandbox::World& world) {
            sandbox::takeNationalPost(world, 1, 1);
            sandbox::appointNationalManager(world, 102);
        });
        Phone phone;  // so that screens show all that a phone may offer
        usePretendedStore();
        for (auto& screen : allScreens()) {
            if (groupOf(screen) != mGroup) continue;
            visit(screen, mLanguage);
            returnToEntrance();
        }
    }

private:
    std::string mGroup;
    Language mLanguage;
};

bool registerWalks() {
    std::set<std::string> groups;
    for (auto& screen : allScreens()) groups.insert(groupOf(screen));
    groups.erase("");
    for (auto& group : groups)
        for (auto& language : kLanguages)
            testing::RegisterTest("EveryScreen", (group + "/" + language.name).c_str(), nullptr, nullptr, __FILE__, __LINE__,
                [=]() -> Walk* { return new Walk(group, language); });
    return true;
}

[[maybe_unused]] const bool gRegistered = registerWalks();

}  // namespace
