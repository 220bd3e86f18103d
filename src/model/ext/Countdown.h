#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvHeaderPremiumPass;
namespace Common {
struct SSvLimitedOffer;
struct SSvLoandealBase;
struct SSvSaleCpShop;
}  // namespace Common
namespace Home {
struct SSvPresent;
}
namespace HumanRsrc {
struct SSvLoandealSlot;
}

// How long presents, offers, passes and trainings abroad still run, and what kind of present something is. Times are in seconds.
inline namespace SSvExt {

struct CountdownText {
    String text;
    bool isOver = false;
};
// Writes the time into the text of the key, in its largest whole unit: "1 day".
CountdownText TimeSpan2Countdown(std::string_view key, double seconds);

// Below 0 also for a present without a deadline, which never expires.
double ExtGetRemainingTime(const Ref<Home::SSvPresent>& present);
bool ExtIsExpired(const Ref<Home::SSvPresent>& present);
bool ExtIsAccepted(const Ref<Home::SSvPresent>& present);
bool ExtIsManger(const Ref<Home::SSvPresent>& present);
bool ExtIsPlayer(const Ref<Home::SSvPresent>& present);
bool ExtIsItem(const Ref<Home::SSvPresent>& present);  // whether it is anything but a player, also a manager

// A tab of the present box, by a PRESENT_TAB_TYPE_… of either career.
int PresentTab(int tab);        // 1 for things, 2 for people, 0 if there is no such tab
int PresentTabToSend(int tab);  // as the current career numbers it

bool IsValid(const Ref<SSvHeaderPremiumPass>& pass);
String GetAccountDeleteDate();  // when the account will be deleted if the user asks for it now

// For the button of the shop. Times are by the server's clock.
double GetShopOfferEnd(const Ref<Common::SSvLimitedOffer>& offer, const Ref<Common::SSvSaleCpShop>& sale);  // 0 without any
bool IsOnSale(const Ref<Common::SSvSaleCpShop>& sale);  // whether paid currency is cheaper now

// A place for a player who trains abroad: he is Home once he can be taken back, and an Open one is nobody's. `base` is the row of
// what he does there; if it isn't given, it is looked up.
enum class SlotStatus { Abroad, Home, Open, LockedButCanUnlock, LockedButCantUnlock };
struct SlotState {
    SlotStatus status = SlotStatus::LockedButCantUnlock;
    int64_t estimateSec = 0;  // how long he is still away; below 0 once he is back
};
SlotState ExtGetStatus(const Ref<HumanRsrc::SSvLoandealSlot>& slot);
String ExtGetDestinationName(const Ref<HumanRsrc::SSvLoandealSlot>& slot, Ref<Common::SSvLoandealBase> base = {});
// How long the whole training takes.
int ExtGetTotalSec(const Ref<HumanRsrc::SSvLoandealSlot>& slot, Ref<Common::SSvLoandealBase> base = {});

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
