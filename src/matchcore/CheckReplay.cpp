#include "api/Replay.h"
#include "common/RecordValue.h"
#include "engine/Format.h"
#include "matchcore/Check.h"
#include "matchcore/ReplayConversion.h"

#include <algorithm>
#include <cmath>

using namespace Palvo::HttpRequest;

namespace {

// Lists that the core reads up to a fixed place: for each side, role or player, without asking how long they are.
struct Least {
    std::string_view record, list;
    int size;
};
constexpr Least kLeast[] = {
    {"SMpMatchContext", "teamSide", 2},
    {"SMpStatsInfo", "score", 2},
    {"SMpPlaysetResult", "actorflag", 8},
    {"SMpPlaysetResult", "actorPosInfo", 8},
    {"SMpActorAssign", "player", 8},
    {"SMpTimeInfo", "actorNeedTime", 4},
    {"SMpObjectPosInfoSet", "players", 2},
    {"SMpObjectPosInfoSet", "offsideLine", 2},
    {"SMpPlayerPosInfo", "player", 11},
};

int leastOf(std::string_view record, std::string_view list) {
    // The name of a record begins with a namespace, which kLeast leaves out.
    for (const Least& row : kLeast)
        if (record.ends_with(row.record) && row.list == list) return row.size;
    return 0;
}

// A player may be nobody, and these lists may be left out.
bool mayBeNone(const wire::Field& field) {
    return field.name == "hp" || field.name == "offsideLine" ||
           (field.record && field.record->name.ends_with("SMpMatchPlayerIndex"));
}

String tell(std::string_view what, const char* fault) { return String(what) + fault; }

String faultIn(const wire::Record& record);

// `at` points to the value of the field. A list has a `depth` above 0, and must have at least `least` entries.
String faultIn(const wire::Field& field, int depth, const void* at, int least) {
    if (depth > 0) {
        auto& list = *static_cast<const wire::List*>(at);
        if (list.isNone()) return mayBeNone(field) ? String() : tell(field.name, " is missing");
        if (list.size() < least) return tell(field.name, " is too short");
        if (field.kind == wire::Kind::Int) return nullptr;  // any whole number will do, so nobody looks at each
        for (int i = 0; i < list.size(); ++i)
            if (String fault = faultIn(field, depth - 1, list.at(i), 0)) return fault;
        return nullptr;
    }

    if (field.kind == wire::Kind::Float && !std::isfinite(*static_cast<const float*>(at)))
        return tell(field.name, " is no number");

    if (field.kind != wire::Kind::Record) return nullptr;
    Object* record = static_cast<const RefBase*>(at)->object();
    if (record) return faultIn(*static_cast<const wire::Record*>(record));
    return mayBeNone(field) ? String() : tell(field.name, " is missing");
}

String faultIn(const wire::Record& record) {
    const wire::Table& table = record.GetTable();
    String fault;
    table.each([&](const wire::Field& field) {
        if (fault) return;  // the first one is told
        int least = field.depth ? leastOf(table.name, field.name) : 0;
        fault = faultIn(field, field.depth, field.in(record), least);
    });
    return fault;
}

String faultOf(const char* side, const SMpTeamInfo* team) {
    if (!team || !team->team_edit) return side + String(" has no team");
    // An absent player leaves his place empty.
    for (const Ref<SMpPlayerInfo>& player : team->player_list)
        if (player && !player->edit_info) return side + String(" has a player without looks");
    return nullptr;
}

}  // namespace

String CheckReplay(const SMpMatchHeader* header, const SMpMatchWork* work, CheckFor what) {
    if (!header) return "the replay has no header";
    if (String fault = faultOf("the home side", header->team_home.get())) return fault;
    if (String fault = faultOf("the away side", header->team_away.get())) return fault;
    if (!work) return "the match has no steps";
    std::vector<PALVO_MatchHistory> steps;
    for (const Ref<SMpMatchHistory>& step : work->history) {
        int number = int(steps.size());
        if (String fault = step ? faultIn(*step) : "it is missing") return Format::text("step {0}: {1}", number, fault);
        steps.push_back(convertStep(step, number));
    }
    return CheckHistory(steps, *work, what);
}
