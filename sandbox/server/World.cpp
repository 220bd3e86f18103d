#include "sandbox/server/World.h"

#include "api/Player.h"
#include "common/RecordJson.h"
#include "engine/Log.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/host/Gzip.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Fixture.h"

#include <chrono>

namespace sandbox {

using namespace Palvo::HttpRequest;

const Master& World::master() {
    if (!mMaster) mMaster.emplace();
    return *mMaster;
}

const std::string& World::packedMaster(int type) {
    std::string& packed = mPackedMaster[{language(), type}];
    if (packed.empty()) packed = packGzip(wire::toJson(*translated(*master().documents().at(size_t(type - 1)), language())));
    return packed;
}

String World::sentence(const String& japanese, const String& detail) const {
    return verbatim(translated(japanese, language()) + "\n" + detail);
}

Career& World::career(Mode mode) {
    Ref<Career>& career = mode == Mode::Main ? (*this)->main_career : (*this)->second_career;
    if (!career) career = newSecondCareer(master(), now());
    return *career;
}

Ref<SSvPlayerDetail> World::player(int64_t uniqId) {
    auto* player = career().players.find([&](auto& p) { return p->uniq_id == uniqId; });
    if (!player) refuse("DATA_NOT_EXIST", "この選手は在籍していません。");
    return *player;
}

// ---- Time

static double systemTime() { return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count(); }

static double gStoppedAt = 0;  // 0 while the clocks go
void World::stopClocks() { gStoppedAt = systemTime(); }
void World::startClocks() { gStoppedAt = 0; }

// A computer whose battery is flat starts years before the game was made. Until its clock is set, the last day goes on.
double World::now() const {
    if (mMoment) return mMoment + mAhead;
    double time = (gStoppedAt ? gStoppedAt : systemTime()) + mAhead;
    int day = dayAt(time);
    if (day >= kFlatBatteryDay) return time;
    int lastDay = std::max(mOpen.account ? (*this)->day : 0, kFlatBatteryDay);
    return time + double(lastDay - day) * kDay;
}

int World::today() const { return dayAt(now()); }

double World::since(double& moment) const {
    moment = std::min(moment, now());
    return now() - moment;
}

void World::followClock(double& begin, double& end) const {
    double length = end - begin;
    if (begin > now()) end = now() + length;
    since(begin);
}

// Begins the day of a call, if it hasn't begun. The clock may have been set since the call before.
static void beginDay(World& world, int lastDay) {
    Account& account = *world;
    int today = world.today();
    auto& begun = account.days_begun;
    if (begun.empty()) begun = {lastDay};

    if (today < lastDay) {
        account.put_back_from = lastDay;
        account.put_back_to = today;

        // If the clock was ahead, the later days are still to come, and begin then.
        begun = begun.where([today](int day) { return day <= today; });
    }

    // The clock shows again the day from which it was put back, or a later one: it was behind, and now it is right.
    if (lastDay < account.put_back_from && account.put_back_from <= today) {
        DaysBehind behind = {.first = account.put_back_to, .last = lastDay, .skipped = today - lastDay};
        Feature::each(&Feature::clockWasBehind, world, behind);

        // That very day has begun already, unless the clock skips only some days: then it may have been ahead at first, and the day
        // is new.
        constexpr int kWeek = 7;
        if (today == account.put_back_from && behind.skipped >= kWeek) begun.add(today);
        account.put_back_from = 0;
    }

    if (begun.contains(today)) return;
    constexpr int kMostKept = 10;
    begun.add(today);
    while (begun.size() > kMostKept) begun.removeAt(0);
    Feature::each(&Feature::newDay, world);
}

void World::catchUp() {
    int lastDay = std::exchange((*this)->day, today());
    bool isPutBack = today() < lastDay;
    beginDay(*this, lastDay);
    Feature::each(&Feature::catchUp, *this);
    if (!isPutBack || !(*this)->second_career) return;

    // What the other career waits for follows the clock now too, or it would begin only when that career is next visited.
    Mode visited = std::exchange(mMode, mMode == Mode::Main ? Mode::Second : Mode::Main);
    Feature::each(&Feature::catchUp, *this);
    mMode = visited;
}

// ---- Features

void World::did(Deed deed, int count) { Feature::each(&Feature::onDeed, *this, deed, count); }

std::pair<wire::Record*, bool> World::stateIn(Array<Ref<FeatureState>>& features, const wire::Table& table) {
    if (!features.find([&](auto& state) { return state->name.view() == table.name; })) {
        features.add(New<FeatureState>());
        features.last()->name = String(table.name);
    }
    Ref<FeatureState> stored = *features.find([&](auto& state) { return state->name.view() == table.name; });
    for (auto& live : mOpen.states)
        if (live.stored == stored) return {live.record.get(), false};

    Ref<wire::Record> record = table.make();
    bool isNew = stored->json.empty();
    try {
        if (!isNew) wire::readJson(stored->json.view(), *record);
    } catch (const std::exception& error) {
        logWarning(stored->name, " no longer fits what was saved, and begins anew: ", error.what());
        record = table.make();
        isNew = true;
    }
    mOpen.states.push_back({stored, record});
    return {record.get(), isNew};
}

void World::storeStates() {
    for (auto& live : mOpen.states) live.stored->json = wire::toJson(*live.record);
}

}  // namespace sandbox
