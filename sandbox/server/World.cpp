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

// A computer whose battery is flat starts years before the game was made. Until its clock is set, the last day goes on.
double World::now() const {
    if (mMoment) return mMoment + mAhead;
    double time = std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count() + mAhead;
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

static bool isOfTerm(const Ref<FeatureState>& state) {
    return std::ranges::any_of(
        Feature::all(), [&](auto& feature) { return feature.termState && feature.termState().name == state->name.view(); });
}

namespace {

struct RightTerms {
    Ref<KeptTerms> kept;
    int daysLived = 0;  // that have gone by since then without a jump
};

// Those of the latest day that isn't ahead of today.
RightTerms rightTerms(const Array<Ref<KeptTerms>>& all, int today) {
    RightTerms right;
    int daysLived = 0;
    int nextLeft = today;
    for (int i = all.size(); --i >= 0;) {
        auto& kept = all[i];
        daysLived += nextLeft - kept->reached_day;
        nextLeft = kept->left_day;

        bool isLatest = !right.kept || kept->left_day > right.kept->left_day;
        if (kept->left_day <= today && isLatest) right = {kept, daysLived};
    }
    return right;
}

}  // namespace

// A clock that is wrong for a visit ends the terms of the events. So their records are kept whenever it jumps. When it has been set
// right, the terms go on as they stood on the latest day that isn't ahead. An example:
//
//   day 100   The last call with a right clock. What stands now is kept.
//   day 400   A call with a wrong one.
//   day 101   A right one again. The terms go on as they stood on day 100.
//
// Had the user played from day 400 to day 410, those would be the right dates: ten days can't lie between day 100 and day 101.
int World::lastRightDay() {
    constexpr int kJump = 2;  // days; less can be midnight
    constexpr int kMostKept = 4;
    Account& account = **this;
    int lastDay = account.day;
    int length = std::abs(today() - lastDay);
    if (length < kJump) return lastDay;

    storeStates();
    auto left = New<KeptTerms>();
    left->left_day = lastDay;
    left->reached_day = today();
    left->states = account.features.where(isOfTerm).map([](auto& state) { return clone(state); });

    auto& all = account.terms_at_jumps;
    all.add(left);
    if (all.size() > kMostKept) all.removeAt(0);

    auto [right, daysLived] = rightTerms(all, today());
    if (!right || right == left) return lastDay;
    int daysPassed = today() - right->left_day;
    if (daysLived > daysPassed) return lastDay;

    // The days since then were wrong if today is nearer to that day than to the last one, or if they were single ones and the clock
    // goes back now.
    bool isNearer = daysPassed <= length;
    bool goesBackFromSingleDays = !daysLived && today() < lastDay;
    if (!isNearer && !goesBackFromSingleDays) return lastDay;

    account.features = account.features.where([](auto& state) { return !isOfTerm(state); });
    account.features.addAll(right->states.map([](auto& state) { return clone(state); }));
    if (played && isOfEventTerm(played->category)) played = nullptr;  // its term is gone

    // Back on the day that the user had left, or on the next, what was kept on the wrong days is dropped. Otherwise a visit on
    // day 106, when it was day 101, would return after a pause until day 107.
    if (!daysLived && daysPassed <= 1) all = nullptr;
    return right->left_day;
}

void World::catchUp() {
    bool wasAhead = today() < (*this)->day;
    int lastDay = lastRightDay();
    (*this)->day = today();
    if (lastDay < today()) Feature::each(&Feature::newDay, *this);
    Feature::each(&Feature::catchUp, *this);
    if (!wasAhead || !(*this)->second_career) return;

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
