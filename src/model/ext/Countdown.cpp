/*
 * Tells how much time is left for presents, offers, passes and training abroad, what state they
 * are in, and how to show the seconds as text. The times come from different clocks: now() for
 * presents and passes, Context for sales and training slots, and the device's own clock for the
 * date of an account's deletion. End times are compared in seconds, which is why now() divides
 * milliseconds by 1000.
 */
#include "model/ext/Countdown.h"

#include "api/ByMode.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "api/Prize.h"
#include "common/Time.h"
#include "engine/Clock.h"
#include "engine/T.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// The server's time, with fractions of a second.
static double now() { return double(RORUR::Common::Time::Manager::clientTime()) / 1000; }

CountdownText TimeSpan2Countdown(std::string_view key, double seconds) {
    constexpr struct {
        const char* key;
        int seconds;
    } kUnits[] = {{"common_day", 86400}, {"common_hour2", 3600}, {"common_minute", 60}, {"common_second", 1}};
    // The units must run from the largest down, since the first that fits is used alone and
    // rounded down. So 90000 seconds show as 1 day and 7199 as 1 hour. At 0.5 no unit fits, and
    // the code below shows 1 second, not yet over.
    for (auto& unit : kUnits)
        if (seconds >= unit.seconds) return {T(key, int(seconds / unit.seconds), T(unit.key))};
    bool isOver = seconds < 0.001;  // until then, the last second counts as a whole one
    return {T(key, isOver ? 0 : 1, T("common_second")), isOver};
}

// ---- Presents

double ExtGetRemainingTime(const Ref<Home::SSvPresent>& present) { return present ? present->limit_ts - now() : 0; }
bool ExtIsExpired(const Ref<Home::SSvPresent>& present) {
    // A limit_ts of 0 means no time limit. Without that check the remaining time would be
    // negative, and such a present would count as expired.
    return present && present->limit_ts != 0 && ExtGetRemainingTime(present) <= 0;
}
bool ExtIsAccepted(const Ref<Home::SSvPresent>& present) { return present && present->del_flg == 1; }

static int typeOf(const Ref<Home::SSvPresent>& present) { return present && present->prize ? present->prize->type : 0; }
bool ExtIsManger(const Ref<Home::SSvPresent>& present) { return typeOf(present) == GameDef::PRIZE_TYPE_HEADCOACH; }
bool ExtIsPlayer(const Ref<Home::SSvPresent>& present) { return typeOf(present) == GameDef::PRIZE_TYPE_PLAYER; }
// Whatever isn't a player counts as an item, so coaches do too, and so does a present without a
// prize.
bool ExtIsItem(const Ref<Home::SSvPresent>& present) { return present && !ExtIsPlayer(present); }

// The second career numbers the same two tabs 3 and 4.
int PresentTab(int tab) { return tab >= 1 && tab <= GameDef::PRESENT_TAB_TYPE_ZIZAV_PLAYER ? (tab - 1) % 2 + 1 : 0; }
int PresentTabToSend(int tab) {
    int kind = PresentTab(tab);
    // PresentTab first brings both numberings down to 1 and 2. Tab 4 becomes 2, which is sent as 4
    // in the second career and as 2 in the main one. An unknown tab stays 0 in both.
    return kind && !GameMode::isMainCareer() ? kind + 2 : kind;
}

// ---- Shop

double GetShopOfferEnd(const Ref<Common::SSvLimitedOffer>& offer, const Ref<Common::SSvSaleCpShop>& sale) {
    // The later of the two ends counts, and 0 means that neither is given.
    return std::max(offer ? offer->end_tm : 0, sale ? sale->end_tm : 0);
}
bool IsOnSale(const Ref<Common::SSvSaleCpShop>& sale) {
    // An end of 0 is no sale at all. The moment of the end itself still belongs to the sale.
    return sale && sale->end_tm > 0 && sale->end_tm >= double(Context::serverTm());
}

// ---- Passes and accounts

bool IsValid(const Ref<SSvHeaderPremiumPass>& pass) { return pass && pass->limit_ts > 0 && pass->limit_ts >= now(); }

String GetAccountDeleteDate() {
    constexpr int64_t kDaysToRegret = 15, kMillisecondsADay = 86'400'000;
    return DateTime::local(Clock::wallMilliseconds() + kDaysToRegret * kMillisecondsADay).text("yyyy/MM/dd");
}

// ---- Training abroad

SlotState ExtGetStatus(const Ref<HumanRsrc::SSvLoandealSlot>& slot) {
    if (!slot) return {};
    // The order of the checks matters: a locked slot is reported as locked whatever else it holds,
    // and the time is worked out only for a slot with a player.
    if (!slot->is_unlock) return {slot->is_enable_unlock == 1 ? SlotStatus::LockedButCanUnlock : SlotStatus::LockedButCantUnlock};
    if (!slot->player_uniq_id) return {SlotStatus::Open};
    constexpr bool kClampAt0 = false;
    int64_t left = Context::GetTimeEstimate(int64_t(slot->end_tm), kClampAt0);
    // He counts as home as soon as less than one whole second is left, so at 0 as well as below
    // it.
    return {left < 1 ? SlotStatus::Home : SlotStatus::Abroad, left};
}

String ExtGetDestinationName(const Ref<HumanRsrc::SSvLoandealSlot>& slot, Ref<Common::SSvLoandealBase> base) {
    // A caller who already has the row can pass it and save the lookup.
    if (!base) base = ExtGetBase(slot);
    return base ? base->name : "???";
}

int ExtGetTotalSec(const Ref<HumanRsrc::SSvLoandealSlot>& slot, Ref<Common::SSvLoandealBase> base) {
    if (!base) base = ExtGetBase(slot);
    // The row gives hours, so 8 become 28800 seconds. Without a row the duration is 0, which a
    // caller must not divide by.
    return base ? base->hour * 3600 : 0;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
