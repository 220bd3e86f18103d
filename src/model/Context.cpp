#include "model/Context.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/Common.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/Shop.h"
#include "common/Time.h"
#include "engine/Clock.h"
#include "engine/Map.h"
#include "engine/Node.h"
#include "engine/Prefs.h"
#include "engine/T.h"
#include "framework/Localize.h"
#include "model/Refill.h"
#include "model/Tutorial.h"

namespace Palvo::Context {

using namespace HttpRequest;

Callback<> onResourcesChanged, onBadgesChanged;
float clientMatchWait = 0;

namespace {

// What a club does in a week: values of sche_action_type.
constexpr int kFirstSpecial = 5, kLastSpecial = 17, kFirstNational = 9, kLastNational = 11;

int64_t gServerSec = 0;  // the server's time, as it was last told
int64_t gToldAt = 0;     // when gServerSec was told, in Clock::bootMilliseconds
Refill gEnergy;
Ref<SSvResourceInfo> gResources, gReserved;
Array<Ref<SSvHeaderPremiumPass>> gPasses;
Map<int, Ref<SSvMenuLock>> gLocks;
Map<int, Ref<SSvMenuBadge>> gBadges;
bool gFlags[4];                     // by Flag
Array<int> gPhases, gSecondPhases;  // of the main and the second career
Ref<SSvClubInfo> gClub;

void addEnergy() {
    if (!gResources) return;
    SSvResourceInfo& info = *gResources;
    bool hasGrown = gEnergy.Step(info.sche_en, info.sche_en_max, info.sche_en_recovery_sec);
    // Screens pass this record to SetResourceInfo again, which must not begin the wait anew.
    info.sche_en_surplus_sec = int(gEnergy.secondsLeft());
    info.told_tm = serverTm();
    if (hasGrown) onResourcesChanged();
}

// A limit_ts of 0 says that the pass has ended.
void endPasses() {
    bool ended = false;
    double now = double(RORUR::Common::Time::Manager::clientTime()) / 1000;  // the server's time, with fractions of a second
    for (auto& pass : gPasses) {
        if (pass->limit_ts == 0 || pass->limit_ts >= now) continue;
        pass->limit_ts = 0;
        ended = true;
    }
    if (ended) onResourcesChanged();
}

// Moves what runs by itself.
struct Updater : Component {
    void OnFrame() override {
        addEnergy();
        endPasses();
    }
};

void runUpdater() {
    static Handle<Updater> one;
    if (!one) one = Node::Create("SystemUpdater", Node::KeptRoot())->AddComponent<Updater>();
}

bool isActionIn(int first, int last) { return gClub && gClub->sche_action_type >= first && gClub->sche_action_type <= last; }

}  // namespace

// Rounded down, so that it is never ahead of the server's clock. Otherwise a screen that asks for a new list when the time of the
// old one is up would ask too early, and get the old one again.
int64_t serverTm() { return gServerSec ? gServerSec + (Clock::bootMilliseconds() - gToldAt) / 1000 : 0; }

void SetServerTm(int64_t seconds) {
    gServerSec = seconds;
    gToldAt = Clock::bootMilliseconds();
}

int64_t GetTimeEstimate(int64_t tagTime, bool clampAt0) {
    int64_t left = tagTime - serverTm();
    return clampAt0 ? std::max<int64_t>(left, 0) : left;
}

int64_t GetTimeEstimate() { return gEnergy.secondsLeft(); }

void SetResourceInfo(const Ref<SSvResourceInfo>& info) {
    if (!info) return;
    gResources = info;

    // A window may have kept these resources for minutes. The energy that has come back meanwhile is added at once. If the server's
    // clock has been put back since then, nobody knows how long it was, and the wait begins anew.
    int64_t sinceTold = info->told_tm ? std::max<int64_t>(serverTm() - info->told_tm, 0) : 0;
    gEnergy.Reset(info->sche_en, info->sche_en_max, info->sche_en_surplus_sec - sinceTold);
    addEnergy();

    runUpdater();
    onResourcesChanged();
}

const Ref<SSvResourceInfo>& GetResourceInfo() { return gResources; }
Ref<SSvResourceInfo> GetCurrentResourceInfo() { return gReserved ? gReserved : gResources; }

void ReserveResourceInfo(const Ref<SSvResourceInfo>& info) {
    if (info) gReserved = info;
}

void ApplyResourceInfo() {
    auto reserved = std::exchange(gReserved, nullptr);
    SetResourceInfo(reserved);
}

void SetCPInfo(const Ref<Shop::SSvShopCpPossession>& info) {
    if (!info || !gResources) return;
    gResources->cp = info->charge_cp + info->free_cp;
    onResourcesChanged();
}

void SetPremiumPass(const Array<Ref<SSvHeaderPremiumPass>>& passes) {
    gPasses = passes;
    runUpdater();
    onResourcesChanged();
}

const Array<Ref<SSvHeaderPremiumPass>>& GetPremiumPass() { return gPasses; }

void SetLockList(const Array<Ref<SSvMenuLock>>& locks) {
    gLocks.clear();
    for (auto& lock : locks) gLocks.insert(lock->menu_id, lock);
}

bool IsLock(int menuId) { return gLocks.contains(menuId); }

String GetLockMes(int menuId) {
    Ref<SSvMenuLock> lock = gLocks.get(menuId);
    return lock ? lock->msg : "";
}

void SetBadgeInfo(const Array<Ref<SSvMenuBadge>>& badges) {
    for (auto& badge : badges) gBadges[badge->menu_badge_type] = badge;
    onBadgesChanged();
}

Ref<SSvMenuBadge> GetBadgeInfo(int type) { return gBadges.get(type); }

void ClearBadgeInfo() {
    gBadges.clear();
    onBadgesChanged();
}

void SetFlag(Flag flag, int value) { gFlags[int(flag)] = value == 1; }
bool IsFlag(Flag flag) { return gFlags[int(flag)]; }

void SetDramaPlayPhase(const Array<int>& phases) { gPhases = phases; }
void SetZIzavDramaPlayPhase(const Array<int>& phases) { gSecondPhases = phases; }

void SetDramaPlayPhase(const Array<int>& ofMainCareer, const Array<int>& ofSecondCareer) {
    if (GameMode::isMainCareer()) SetDramaPlayPhase(ofMainCareer);
    else SetZIzavDramaPlayPhase(ofSecondCareer);
}

Array<int> GetDramaPlayPhase() { return GameMode::isMainCareer() ? gPhases : gSecondPhases; }

bool IsExistDramaPlayPhase(const Array<int>& types) {
    Array<int> phases = GetDramaPlayPhase();
    return types.find([&](int type) { return phases.contains(type); });
}

void SetClubInfo(const Ref<SSvClubInfo>& info) { gClub = info; }
const Ref<SSvClubInfo>& GetClubInfo() { return gClub; }

void SetClubInfoSimple(const Ref<SSvClubInfoSimple>& info) {
    if (info && gClub) copySameFields(*info, *gClub);
}

bool IsSPMatchPeriod() { return isActionIn(kFirstSpecial, kLastSpecial); }
bool IsSpNationalPeriod() { return isActionIn(kFirstNational, kLastNational); }

int formationComboId() { return Prefs::GetInt("CachedFComboId"); }
void SetFormationComboId(int id) { Prefs::SetInt("CachedFComboId", id); }
int formationComboLv() { return Prefs::GetInt("CachedFComboLv"); }
void SetFormationComboLv(int level) { Prefs::SetInt("CachedFComboLv", level); }

int GetCountryDef() {
    constexpr int kJapan = 1, kHongKong = 135, kEngland = 24;
    switch (Base::Localize::Manager::Language()) {
        case Base::Localize::Japanese: return kJapan;
        case Base::Localize::SimplifiedChinese:
        case Base::Localize::TraditionalChinese: return kHongKong;
        default: return kEngland;
    }
}

Array<String> GetRorizirodiHashTags() {
    Array<String> tags{T("rorizirodi_hash_tag_1"), T("rorizirodi_hash_tag_2")};
    if (Base::Localize::Manager::Language() == Base::Localize::Japanese) tags.add(T("rorizirodi_hash_tag_3"));
    return tags;
}

void OnLogin(const Common::LoginAppResponse& reply) {
    Base::Tutorial::Manager::SetLoginData(reply);
    SetDramaPlayPhase(reply.drama_play_phase_list);
    SetFlag(Flag::LoginBonus, reply.is_login_bonus);
    SetFlag(Flag::Notification, reply.is_notification);
}

}  // namespace Palvo::Context
