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
#include <stdexcept>

namespace sandbox {

using namespace Palvo::HttpRequest;

World::World(const std::string& folder) : mFolder(folder) {
    // Its files would lie in the top folder of the disk, where only root can write.
    if (folder.empty()) throw std::invalid_argument("the accounts have no folder");
}

const Master& World::master() {
    if (!mMaster) mMaster.emplace();
    return *mMaster;
}

const std::string& World::packedMaster(int type) {
    std::string& packed = mPackedMaster[{language(), type}];
    if (packed.empty()) {
        const wire::Record* document = master().documents().at(size_t(type - 1));
        packed = packGzip(wire::toJson(*translated(*document, language())));
    }
    return packed;
}

String World::sentence(const String& japanese, const String& line) const {
    return verbatim(translated(japanese, language()) + "\n" + line);
}

Career& World::career(Mode mode) {
    if (mode == Mode::Main) return *mOpen.account->main_career;

    auto& second = mOpen.account->second_career;
    if (!second) second = newSecondCareer(master(), now());
    return *second;
}

Ref<SSvPlayerDetail> World::player(int64_t uniqId) {
    auto* player = career().players.find([&](auto& p) { return p->uniq_id == uniqId; });
    if (!player) refuse("DATA_NOT_EXIST", "この選手は在籍していません。");
    return *player;
}

// ---- Time

static double systemTime() { return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count(); }

static double gStoppedAt = 0;  // 0 while the clocks go
void World::stopClocks() { gStoppedAt = double(beginOfDay(dayAt(systemTime())) + kDay / 2); }
void World::startClocks() { gStoppedAt = 0; }

// A computer whose battery is flat starts years before the game was made. Until its clock is set, the last day goes on.
double World::now() const {
    if (mMoment) return mMoment + mAhead;  // time stands still while a call is answered
    double time = (gStoppedAt ? gStoppedAt : systemTime()) + mAhead;
    int day = dayAt(time);
    if (day >= kFlatBatteryDay) return time;
    int lastDay = mOpen.account ? mOpen.account->day : kFlatBatteryDay;
    int shownDay = std::max(lastDay, kFlatBatteryDay);
    return time + double(shownDay - day) * kDay;
}

int World::today() const { return dayAt(now()); }

double World::since(double& moment) const {
    moment = std::min(moment, now());
    return now() - moment;
}

void World::followClock(double& begin, double& end) const {
    if (begin <= now()) return;
    double length = end - begin;
    begin = now();
    end = begin + length;
}

// Begins the day of a call, if it hasn't begun. The clock may have been set since the last call, or may be wrong now. Nobody can
// tell which of two days is the right one, so each day begins once, in whatever order the clock shows them.
static void beginDay(World& world, int lastDay) {
    Account& account = *world;
    int today = world.today();
    auto& begun = account.days_begun;
    if (begun.empty()) begun = {lastDay};  // a new club has begun with its first day

    bool isPutBack = today < lastDay;
    if (isPutBack) {
        account.put_back_from = lastDay;
        account.put_back_to = today;

        // If the clock was ahead until now, the days after today are still to come. They begin when they do.
        begun = begun.where([today](int day) { return day <= today; });
    }

    // The clock has come back to the day from which it was put back, or has passed it. So it was behind, and is right now.
    bool isRightAgain = lastDay < account.put_back_from && account.put_back_from <= today;
    if (isRightAgain) {
        DaysBehind behind = {.first = account.put_back_to, .last = lastDay, .skipped = today - lastDay};
        Feature::each(&Feature::clockWasBehind, world, behind);

        // After a jump over many days, the clock was right before it was put back: today has begun then, though `begun` has lost
        // it. A few days are no jump: the user was away. The clock was ahead before it was put back, and today is new.
        constexpr int kMostDaysAway = 6;
        bool hasJumped = behind.skipped > kMostDaysAway;
        if (today == account.put_back_from && hasJumped) begun.add(today);
        account.put_back_from = 0;
    }

    if (begun.contains(today)) return;
    begun.add(today);

    // A clock that is wrong for a visit shows few other days, so a few are enough to know the right one again.
    constexpr int kMostKept = 10;
    while (begun.size() > kMostKept) begun.removeAt(0);

    Feature::each(&Feature::newDay, world);
}

void World::catchUp() {
    int lastDay = std::exchange(mOpen.account->day, today());
    bool isPutBack = today() < lastDay;
    beginDay(*this, lastDay);
    Feature::each(&Feature::catchUp, *this);
    if (!isPutBack || !mOpen.account->second_career) return;

    // The clock was put back, so the features have let everything begin now that would begin ahead. The other career needs the
    // same, and at the same moment: not only when the user next goes there.
    Mode visited = std::exchange(mMode, mMode == Mode::Main ? Mode::Second : Mode::Main);
    Feature::each(&Feature::catchUp, *this);
    mMode = visited;
}

// ---- Features

void World::did(Deed deed, int count) { Feature::each(&Feature::onDeed, *this, deed, count); }

std::pair<wire::Record*, bool> World::stateIn(Array<Ref<FeatureState>>& features, const wire::Table& table) {
    // What is stored of this feature: an empty text when it has never been asked for.
    auto isOfFeature = [&](auto& state) { return state->name.view() == table.name; };
    if (!features.find(isOfFeature)) {
        features.add(New<FeatureState>());
        features.last()->name = String(table.name);
    }
    Ref<FeatureState> stored = *features.find(isOfFeature);
    for (auto& live : mOpen.states)
        if (live.stored == stored) return {live.record.get(), false};

    // The record is read when it is first asked for after the account was opened.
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
