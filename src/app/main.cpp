// Starts the game, in a window or unseen, and does what the command line asks for.
#include "common/ThreadPool.h"
#include "engine/Backtrace.h"
#include "engine/Clock.h"
#include "engine/ErrorCount.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/LogListener.h"
#include "engine/Loop.h"
#include "engine/Settings.h"
#include "engine/Sound.h"
#include "engine/T.h"
#include "engine/Window.h"
#include "engine/ui/Probe.h"
#include "framework/CustomScheme.h"
#include "framework/LinkInbox.h"
#include "framework/Localize.h"
#include "framework/SessionReminders.h"
#include "framework/ab/Manager.h"
#include "framework/scene/Attribute.h"
#include "model/open/Options.h"
#include "shell/Boot.h"
#include "shell/connection/Busy.h"
#include "tools/MonkeyTestApp.h"
#include "tools/PretendedStore.h"
#include "tools/Screens.h"
#include "tools/debug/Tools.h"

#include <SDL.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>
#include <vector>

namespace {

using engine::Probe, engine::Window;

constexpr const char* kUsage =
    "./play [--size 750x1334] [--language ja|en|zh] [--debug] [--screen NAME] [LINK]\n"
    "       --offscreen [--press NAME ...] [--monkey SEED COUNT] [--wait SECONDS] [--strip SECONDS] [--picture FILE]\n"
    "  --debug     as a development build: the whole log, the debug menu, and its panel on the title\n"
    "  --screen    a screen of the game by its id, or one of the developers' own\n"
    "  --press     taps these in order, each when it appears: names of elements, or the texts on them; 1.5s waits so long,\n"
    "              NAME#2 is the third of them, and NAME+ is tapped again and again until the next one appears\n"
    "  --monkey    then taps COUNT times at random; stops at the first error and tells the taps that led to it\n"
    "  --wait      lets the game go on before the picture\n"
    "  --strip     the picture has eight moments, so far apart\n"
    "With --offscreen it ends with 1 when an error was logged.\n";

struct Options {
    int width = 750, height = 1334;
    bool offscreen = false;
    float wait = 0, strip = 0;  // seconds
    std::string screen, picture;
    std::vector<std::string> press;
    Array<String> links;
    unsigned monkeySeed = 0;
    int monkeyTaps = 0;
};

constexpr float kFrame = 1.f / 60;
constexpr int kTimeout = 10 * 60;  // frames that something may take
constexpr int kSettle = 40;        // frames without a load, after which no more is expected

// Starts the game, or opens one screen.
void boot(const Options& options) {
    for (auto& link : options.links) RORUR::Common::NativePlugin::CustomScheme::Open(link);
    if (Settings::Get("build") == "development") Palvo::DebugMenu::StartDebugMenu();
    if (options.screen.empty()) Palvo::Boot();
    else if (RORUR::Scene::findClass(options.screen)) enterAt(options.screen);
    else openScreen(options.screen);  // one of the developers' own
}

bool hasContent() {
    std::string texts = files::contentFolder() + "/resources/Text";
    if (files::exists(texts)) return true;
    std::fprintf(stderr, "The game cannot start without its content: %s is missing\n", texts.c_str());
    return false;
}

void setLanguage(std::string_view name) {
    using namespace Palvo::Base::Localize;
    Palvo::Scenes::OptionLanguage::Select(name == "en" ? English : name == "zh" ? TraditionalChinese : Japanese);
}

bool read(int argc, char** argv, Options& options) {
    for (int i = 1; i < argc; ++i) {
        std::string option = argv[i];
        bool hasValue = i + 1 < argc;
        if (option == "--offscreen") options.offscreen = true;
        else if (option == "--debug") Settings::Set("build", "development");
        else if (option.find("://") != option.npos) options.links.add(option);
        else if (option == "--press") {  // takes all names up to the next option
            while (i + 1 < argc && !std::string_view(argv[i + 1]).starts_with("--")) options.press.push_back(argv[++i]);
        } else if (option == "--monkey" && i + 2 < argc) {
            bool hasSeed = std::sscanf(argv[++i], "%u", &options.monkeySeed) == 1;
            bool hasCount = std::sscanf(argv[++i], "%d", &options.monkeyTaps) == 1;
            if (!hasSeed || !hasCount) return false;
        } else if (option == "--picture" && hasValue) options.picture = argv[++i];
        else if (option == "--wait" && hasValue) options.wait = float(Format::toReal(argv[++i]).value_or(0));
        else if (option == "--strip" && hasValue) options.strip = float(Format::toReal(argv[++i]).value_or(0));
        else if (option == "--screen" && hasValue) options.screen = argv[++i];
        else if (option == "--language" && hasValue) setLanguage(argv[++i]);
        else if (option == "--size" && hasValue) {
            if (std::sscanf(argv[++i], "%dx%d", &options.width, &options.height) != 2) return false;
        } else return false;
    }

    bool isMonkeySeen = options.monkeyTaps && !options.offscreen;  // only playUnseen() releases it
    return options.width > 0 && options.height > 0 && !isMonkeySeen;
}

void frames(int count) {
    for (int i = 0; i < count; ++i) Window::frame(kFrame);
}

// Whether a request or a load is under way.
bool isLoading() {
    return Palvo::Connection::isBusy() || !RORUR::Thread::ThreadPool::IsProcessDone() || !RORUR::Ab::Manager::IsDone();
}

// Leaves other threads some time after a frame that has given the game `frame` seconds. While something loads, that is as much. If the
// game's clock outran the real one, a short load would show the busy sign, and a long one would time out.
void rest(float frame) {
    constexpr float kMoment = .001f;  // seconds
    std::this_thread::sleep_for(std::chrono::duration<float>(isLoading() ? frame : kMoment));
}

// Lets frames pass until no request or load is pending.
void settle() {
    for (int i = 0, quiet = 0; i < kTimeout && quiet < kSettle; ++i) {
        frames(1);
        rest(kFrame);
        quiet = isLoading() ? 0 : quiet + 1;
    }
}

// Lets so many seconds pass at the game's own frame rate, on which the speed of a match depends. The time of loads doesn't count,
// unless they take long.
void goOn(float time) {
    int waited = 0;              // frames of the load that is under way
    while (time > kFrame / 2) {  // what is less doesn't make another frame
        float frame = 1 / float(std::max(Clock::targetFrameRate(), 1));
        Window::frame(frame);
        waited = isLoading() ? waited + 1 : 0;
        if (waited) rest(frame);
        if (!waited || waited >= kTimeout) time -= frame;
    }
}

void tap(Node& node) {
    Probe::press(node);
    frames(1);
    Probe::release();
    frames(1);
}

// An element by its name or text. NAME#2 is the third of that name.
Node* find(const std::string& name) {
    size_t mark = name.rfind('#');
    auto place = mark == std::string::npos ? std::nullopt : Format::toReal({name.data() + mark + 1, name.size() - mark - 1});
    return place ? Probe::find(name.substr(0, mark), int(*place)) : Probe::find(name);
}

// Taps `name` once it can be tapped; until then, `meanwhile` is tapped again and again. The time of loads doesn't count.
bool press(const std::string& name, const std::string& meanwhile) {
    constexpr int kBetweenTaps = 30;  // frames

    auto pause = name.ends_with('s') ? Format::toReal({name.data(), name.size() - 1}) : std::nullopt;
    if (pause) {  // as in "1.5s"
        goOn(float(*pause));
        return true;
    }

    // Taps meanwhile may lead through a whole story.
    int timeout = kTimeout * (meanwhile.empty() ? 1 : 6);
    std::string trouble;
    for (int waited = 0, loading = 0; waited < timeout;) {
        Node* node = find(name);
        trouble = node ? Probe::obstacle(*node) : "it never appeared";
        if (trouble.empty()) {
            tap(*node);
            return true;
        }
        frames(1);

        loading = isLoading() ? loading + 1 : 0;
        rest(kFrame);
        if (loading && loading < kTimeout) continue;

        ++waited;
        bool isTapDue = waited % kBetweenTaps == 0 && !meanwhile.empty();
        Node* other = isTapDue ? find(meanwhile) : nullptr;
        if (other && Probe::obstacle(*other).empty()) tap(*other);
    }

    std::fprintf(stderr, "can't press \"%s\": %s\non the screen: %s\n", name.c_str(), trouble.c_str(), Probe::seen().c_str());
    return false;
}

// Taps all in order. NAME+ is tapped again and again until the next one can be.
bool pressAll(const std::vector<std::string>& names) {
    std::string meanwhile;
    for (auto& name : names) {
        if (name.size() > 1 && name.ends_with('+')) {
            meanwhile = name.substr(0, name.size() - 1);
            continue;
        }
        if (!press(name, meanwhile)) return false;
        meanwhile = "";
    }
    return true;
}

void releaseMonkey(const Options& options) {
    auto run = Palvo::DebugMenu::runMonkey(options.monkeySeed, options.monkeyTaps);
    if (run.foundError)
        for (auto& tap : run.trail) std::puts(tap.c_str());
    std::printf("monkey %u: %d taps, %zu on a control, %zu screens, %s\n", options.monkeySeed, run.taps, run.trail.size(),
        run.screens.size(), run.foundError ? "stopped by an error" : "no error");
}

bool playUnseen(const Options& options) {
    Window::openUnseen(options.width, options.height);
    boot(options);
    if (!options.picture.empty()) Window::savePicture(options.picture);  // only to open the graphics: screens may take portraits
    settle();
    if (!pressAll(options.press)) return false;
    if (options.monkeyTaps) releaseMonkey(options);
    if (options.strip <= 0) settle();  // a strip begins right after the last tap, with what moves then
    goOn(options.wait);
    constexpr int kMoments = 8;
    if (options.strip > 0) return Window::saveStrip(options.picture, kMoments, [&] { goOn(options.strip); });
    return options.picture.empty() || Window::savePicture(options.picture);
}

// Whoever has started the game from his desktop sees no terminal.
void tellThatItCannotDraw() {
    Palvo::Base::Localize::Manager::InitForInternational();  // no texts have been loaded yet
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "PALVO", T("gamestart_no_opengl").c_str(), nullptr);
}

int play(const Options& options) {
    constexpr int kLookAround = 30;  // every so many frames, for links and for a sound server
    RORUR::Common::NativePlugin::LinkInbox inbox;

    if (inbox.HandOver(options.links)) return 0;  // the game runs already, and takes the links
    if (!Window::open(options.width, options.height)) {
        tellThatItCannotDraw();
        return 1;
    }
    Speaker::Open();
    RORUR::SessionReminders::Begin();
    boot(options);

    while (Window::frameWhenDue())
        if (Clock::frameCount() % kLookAround == 0) {
            inbox.Receive();
            Speaker::KeepOpen();
        }

    RORUR::SessionReminders::HandOver();
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    if (std::find(argv + 1, argv + argc, std::string_view("--help")) != argv + argc) {
        std::fputs(kUsage, stdout);
        return 0;
    }
    engine::reportCrashes();

    // The large blocks of loads and pictures go back to the system at once. By default, malloc soon takes such blocks from the
    // heap, and leaves it full of holes.
    mallopt(M_MMAP_THRESHOLD, 128 << 10);
    mallopt(M_TRIM_THRESHOLD, 4 << 20);

    if (!hasContent()) return 1;
    Options options;
    if (!read(argc, argv, options)) {
        std::fputs(kUsage, stderr);
        return 2;
    }

    engine::setVerbose(Settings::Get("build") == "development");
    if (Settings::Get("store") == "pretended") usePretendedStore();
    if (!options.offscreen) return play(options);
    bool isDone = playUnseen(options);
    engine::Loop::quit();  // before errors are counted: some may be logged while the game ends
    return isDone && engine::errorCount() == 0 ? 0 : 1;
}
