#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"

#include <cstdint>

namespace Palvo::HttpRequest {
struct SSvClubInfo;
struct SSvClubInfoSimple;
struct SSvHeaderPremiumPass;
struct SSvMenuBadge;
struct SSvMenuLock;
struct SSvResourceInfo;
namespace Common {
struct LoginAppResponse;
}
namespace Shop {
struct SSvShopCpPossession;
}
}  // namespace Palvo::HttpRequest

// What the whole game shares, as the latest replies have it. `shell/Context.h` adds what needs screens.
namespace Palvo::Context {

// The server's time in seconds; it runs on by itself between replies, whatever the device's wall clock does.
int64_t serverTm();
void SetServerTm(int64_t seconds);
int64_t GetTimeEstimate(int64_t tagTime, bool clampAt0 = true);  // seconds left until then

// Money, paid currency and energy. Energy comes back by itself.
void SetResourceInfo(const Ref<HttpRequest::SSvResourceInfo>& info);
const Ref<HttpRequest::SSvResourceInfo>& GetResourceInfo();
// Reserved values are shown only when ApplyResourceInfo is called, so that an animation can end first.
void ReserveResourceInfo(const Ref<HttpRequest::SSvResourceInfo>& info);
void ApplyResourceInfo();
Ref<HttpRequest::SSvResourceInfo> GetCurrentResourceInfo();  // the reserved values, if there are any
void SetCPInfo(const Ref<HttpRequest::Shop::SSvShopCpPossession>& info);
int64_t GetTimeEstimate();  // seconds until the next point of energy
void SetPremiumPass(const Array<Ref<HttpRequest::SSvHeaderPremiumPass>>& passes);
const Array<Ref<HttpRequest::SSvHeaderPremiumPass>>& GetPremiumPass();
extern Callback<> onResourcesChanged;  // for whoever shows money and energy

// Menus that are locked or wear a badge.
void SetLockList(const Array<Ref<HttpRequest::SSvMenuLock>>& locks);
bool IsLock(int menuId);
String GetLockMes(int menuId);
void SetBadgeInfo(const Array<Ref<HttpRequest::SSvMenuBadge>>& badges);  // badges of other types stay as they are
Ref<HttpRequest::SSvMenuBadge> GetBadgeInfo(int type);
void ClearBadgeInfo();
extern Callback<> onBadgesChanged;  // for whoever shows badges on every screen

// What the home screen has still to show to the user: 1 for yes, as the server tells it.
enum class Flag { LoginBonus, Notification, NewBg, SpecialBgExpire };
void SetFlag(Flag flag, int value);
bool IsFlag(Flag flag);

// The stories that are due, by the phase of the game that tells them. Each career has its own.
void SetDramaPlayPhase(const Array<int>& phases);
void SetZIzavDramaPlayPhase(const Array<int>& phases);
// For replies that bring them for either career: takes those of the career that is played.
void SetDramaPlayPhase(const Array<int>& ofMainCareer, const Array<int>& ofSecondCareer);
Array<int> GetDramaPlayPhase();  // of the career that is played
bool IsExistDramaPlayPhase(const Array<int>& types);

void SetClubInfo(const Ref<HttpRequest::SSvClubInfo>& info);
const Ref<HttpRequest::SSvClubInfo>& GetClubInfo();
void SetClubInfoSimple(const Ref<HttpRequest::SSvClubInfoSimple>& info);  // changes only what this shorter record has
bool IsSPMatchPeriod();                                                   // whether this week belongs to a special competition
bool IsSpNationalPeriod();  // whether this week belongs to the national team's tournament, which is one of them

// What was found when the user was asked for his consent.
inline bool mGDPROnline = false;         // whether the legal pages below are on the web, or else among the app's documents
inline bool mIsGDPRRestriction = false;  // whether nobody may follow this user
inline String mGDPRPrivacyPolicyURL, mGDPRTermsOfUseURL;
inline String mGDPRMugwenFaceTermsOfUseURL;  // the terms for players made from photos
inline bool IsGDPRRestriction() { return mIsGDPRRestriction; }

// The formation combo that the user was told of last, and how well it was mastered then; 0 is none.
int formationComboId();
void SetFormationComboId(int id);
int formationComboLv();
void SetFormationComboLv(int level);

// These follow the language of the game.
int GetCountryDef();                    // the country that is proposed
Array<String> GetRorizirodiHashTags();  // for posts about players made from photos

void OnLogin(const HttpRequest::Common::LoginAppResponse& reply);
extern float clientMatchWait;  // how many seconds the client waits before it asks for a match; the server sets it

}  // namespace Palvo::Context
