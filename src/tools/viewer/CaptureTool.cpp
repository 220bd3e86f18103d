#include "tools/viewer/CaptureTool.h"

#include "api/Player.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "framework/Localize.h"
#include "tools/debug/Manager.h"

namespace Palvo::Scenes::PlayerViewer {
namespace {

constexpr int kLastPlayer = 9999999;  // ids of head coaches are greater
constexpr int kLastNumber = 99;       // the highest number that a picture gets when others have the same name

struct Kind {
    Type type;
    const char *name, *title, *file, *failure;
};
// The words of these reports stay as they are, "Mssage" too.
constexpr Kind kKinds[] = {{Player, "player", "PLAYER", "player/player_icon_s_{0:D6}", "ID:{0} {1}"},
    {HeadCoach, "headcoach", "HEADCOACH", "headcoach/manager_ic_s_{0:D6}", "ID:{0} Mssage.{1}"},
    {ZMAgent, "agent", "AGENT", "agent/agent_ic_s_{0:D5}", "ID:{0} Mssage.{1}"}};

std::string beside(const char* folder) { return files::dataFolder() + "/../" + folder; }

// Without this the debug menu would open over the cards at the first id that is missing.
void keepLogClosed() {
    using namespace RORUR::DebugMenu;
    for (auto flag : {FlagType::DisableLogAutoDispError, FlagType::DisableLogAutoDispWarning})
        if (auto* menu = Manager::Instance()) menu->flag().SetFlag(flag);
}

// "00:01:23.4560000", after two days "2.00:01:23". A whole second has no fraction.
std::string durationText(int64_t milliseconds) {
    constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;
    int64_t fraction = milliseconds % kSecond * 10'000;  // ten-millionths
    String text = Format::text(
        "{0:D2}:{1:D2}:{2:D2}", milliseconds % kDay / kHour, milliseconds % kHour / kMinute, milliseconds % kMinute / kSecond);
    if (milliseconds >= kDay) text = Format::text("{0}.", milliseconds / kDay) + text;
    if (fraction > 0) text += Format::text(".{0:D7}", fraction);
    return text.c_str();
}

// The report of a run. It is written when the object goes, and so also when the run is broken off.
class Logger {
public:
    Logger() = default;
    Logger(const Logger&) = delete;
    ~Logger() {
        int64_t took = Clock::bootMilliseconds() - mBegin;
        std::string now = DateTime::local(Clock::wallMilliseconds()).text("yyyyMMdd_HHmmss").c_str();
        files::write(beside("icon_src/report_") + now + ".log", durationText(took) + mLines);
    }
    void Info(const String& line) {
        add("INFO", line);
        logInfo(line);
    }
    void Error(const String& line) {
        add("ERROR", line);
        logError(line);
    }

private:
    void add(const char* tag, const String& line) { mLines += Format::text("\n[{0}] {1}", tag, line).c_str(); }
    const int64_t mBegin = Clock::bootMilliseconds();
    std::string mLines;
};

struct Answer : Object {
    bool isDone = false;
    Ref<Person> person;
    String why = "";  // what the server said when there is no person
};

engine::WaitFor find(Viewer& viewer, Type type, int id, int language, const Ref<Answer>& answer) {
    answer->isDone = false;
    viewer.Find(type, id, language, unbound([answer](const Ref<Person>& person, const Refusal& refusal) {
        answer->person = person;
        answer->why = person ? String("") : Format::text("ErrCode:{0} ErrMsg:{1}", refusal.code, refusal.message);
        answer->isDone = true;
    }));
    return until([answer] { return answer->isDone; });
}

engine::WaitFor show(Viewer& viewer, Type type, const Ref<Answer>& answer) {
    answer->isDone = false;
    viewer.ShowPerson(type, answer->person, unbound([answer] { answer->isDone = true; }));
    return until([answer] { return answer->isDone; });
}

// Several cards may have the same name.
std::string freePath(const std::string& path) {
    std::string found = path + ".png";
    for (int i = 2; i <= kLastNumber && files::exists(found); ++i) found = path + "_" + std::to_string(i) + ".png";
    return found;
}

Array<String> linesOf(const String& name) {
    std::string path = beside("Debug/Capture/") + name.c_str() + ".txt";
    auto text = files::read(path);
    if (!text) logWarning("定義ファイルパスが不足しています.File:", path);  // "a list is missing"
    return String(text.value_or("")).split("\n");
}

int64_t settingOf(const String& key) {
    int64_t found = 0;
    for (auto& line : linesOf("setting")) {
        Array<String> parts = line.split("\t");
        if (parts.size() != 2 || parts[0] != key) continue;
        if (auto number = Format::toWhole(parts[1])) found = *number;
    }
    return found;
}

Array<int> listedIds(const String& kind) {
    Array<int> ids(0);
    for (auto& line : linesOf("any_" + kind))
        if (auto id = Format::toWhole(line)) ids.add(int(*id));
    return ids;
}

// The range of ids that the settings name, and then the listed ids.
Array<int> idsOf(const String& kind) {
    Array<int> ids(0);
    int64_t from = settingOf(kind + "_from");
    int64_t to = settingOf(kind + "_to");
    if (from > 0 || to > 0)
        for (int64_t id = from; id <= to; ++id) ids.add(int(id));
    ids.addAll(listedIds(kind));
    return ids;
}

}  // namespace

Routine CaptureModels(Viewer* viewer) {
    keepLogClosed();
    Logger log;
    auto answer = New<Answer>();
    log.Info("========== CAPTURE START ==========");

    for (auto& kind : kKinds) {
        log.Info(Format::text("========== {0} CAPTURE START ==========", kind.title));
        for (int id : idsOf(kind.name)) {
            co_await find(*viewer, kind.type, id, Viewer::kGameLanguage, answer);
            if (answer->person) {
                co_await show(*viewer, kind.type, answer);
                co_await endOfFrame();  // by then, the figure has its pose
            }

            bool isSaved = answer->person && viewer->SaveHead(beside("icon_src/") + Format::text(kind.file, id).c_str() + ".png");
            if (isSaved) log.Info(Format::text("SUCCESS ID:{0}", id));
            else log.Error(Format::text(kind.failure, id, answer->why));
        }
        log.Info(Format::text("========== {0} CAPTURE  END  ==========", kind.title));
    }

    log.Info("========== CAPTURE  END  ==========");
}

Routine CaptureCards(Viewer* viewer) {
    keepLogClosed();
    Logger log;
    auto shown = New<Answer>();
    auto named = New<Answer>();

    for (int id : listedIds("shield")) {
        Type type = id > kLastPlayer ? HeadCoach : Player;
        co_await find(*viewer, type, id, Viewer::kGameLanguage, shown);
        co_await find(*viewer, type, id, Palvo::Base::Localize::English, named);  // whose name the file gets
        if (!shown->person || !named->person) {
            log.Error(Format::text("ID:{0} {1}", id, shown->person ? named->why : shown->why));
            continue;
        }

        co_await show(*viewer, type, shown);
        co_await seconds(1);  // until its pictures are there

        auto& player = named->person->player;
        String name = player ? Format::text("{0}_{1}", player->name, player->rarity) : named->person->name;
        if (!files::isPlainName(name)) name = Format::text("{0}", id);
        if (!viewer->SaveCard(freePath(beside("icon_src/shield/") + name.c_str()))) log.Error(Format::text("ID:{0}", id));
    }
}

}  // namespace Palvo::Scenes::PlayerViewer
