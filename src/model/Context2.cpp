/*
 * Keeps shared game state in variables of this namespace, read and changed through plain
 * functions. OnLogin fills the switches, while the setters for headers and uniforms swap in a
 * whole record and keep the old one when given none. The room header goes on changing between
 * replies: SetRoomMatchHeaderInfo starts gTickets, and a component then adds the tickets that fall
 * due. Match choices go to Prefs instead of variables. OnApplicationRestart resets only some of
 * this, and the rest stays as it was.
 */
#include "model/Context2.h"

#include "api/Common.h"
#include "api/EventNurture.h"
#include "api/Kit.h"
#include "api/Tournament.h"
#include "engine/Node.h"
#include "engine/Prefs.h"
#include "framework/ConstUrl.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Refill.h"

#include <random>

namespace Palvo::Context2 {

using namespace HttpRequest;

bool IsLockTweet = false, IsLockAutoDeckSelect = false;
String m_NorrowInfo, m_BreloInfo;
Ref<Tournament::SSvPrivateTournamentPresetInfo> PresetInfo;

namespace {

constexpr float kWeather[] = {59.6f, 27.3f, 13.0f};  // sunny, cloudy, rainy
constexpr int kLawTexts = 4;

TownWeather gWeather = TownWeather::Sunny;
bool gClubTeam = false, gHcRendering = false;
Ref<EventNurture::SSvEventNurtureHeaderInfo> gStarHeader;
Ref<SSvTeamEditDispUniform> gStarUniform, gClubUniform;
Ref<Tournament::SSvTournamentHeaderInfo> gRoomHeader;
Refill gTickets;
String gLawTexts[kLawTexts];

// Is made with the first gRoomHeader, which is never taken away again.
struct TicketUpdater : Component {
    // Step raises `ticket` inside the shared record itself, so whoever holds the header sees the
    // new count without another reply.
    void OnFrame() override { gTickets.Step(gRoomHeader->ticket, gRoomHeader->ticket_max, gRoomHeader->ticket_recovery_sec); }
};

}  // namespace

TownWeather townWeather() { return gWeather; }
void ChangeSunnyTownWeather() { gWeather = TownWeather::Sunny; }

void ChangeRandomTownWeather() {
    static std::mt19937 random{std::random_device()()};
    // The index is cast straight to TownWeather, so kWeather must keep the order of that enum.
    gWeather = TownWeather(Choose(kWeather, int(std::size(kWeather)), std::uniform_real_distribution<float>(0, 1)(random)));
}

// The weights needn't add up to 1 or 100, since `random` is scaled by their sum. With kWeather the
// sum is 99.9, so 0.7 gives 69.93; less 59.6 that leaves 10.33, which is below 27.3, and the
// result is 1, cloudy. A count of 0 returns -1.
int Choose(const float* weights, int count, float random) {
    float sum = 0;
    for (int i = 0; i < count; ++i) sum += weights[i];
    float rest = sum * random;
    for (int i = 0; i < count; ++i) {
        if (rest < weights[i]) return i;
        rest -= weights[i];
    }
    return count - 1;  // `random` was 1
}

bool IsAutoInjury() { return Prefs::GetInt("is_auto_injury") == 1; }
void SetIsAutoInjury(bool on) { Prefs::SetInt("is_auto_injury", on); }
bool IsAutoOrder() { return Prefs::GetInt("is_auto_order") == 1; }
void SetIsAutoOrder(bool on) { Prefs::SetInt("is_auto_order", on); }
int MatchExecType() { return Prefs::GetInt("match_exec_type"); }
void SetMatchExecType(int type) { Prefs::SetInt("match_exec_type", type); }

void OnLogin(const Common::LoginAppResponse& reply) {
    gClubTeam = reply.enable_club_team > 0;
    gHcRendering = reply.hc_rendering_valid > 0;
    Base::ConstUrl::s_PELLAWEB_URL = reply.pellaweb_url;
}

void OnApplicationRestart() {
    // Only to be sure: the caller has already ended the run that was on, whatever its kind.
    AutoScheduling::DisableAutoScheduling(AutoScheduling::Kind::League, AutoScheduling::REASON::APPLICATION_RESTART);
    gClubTeam = gHcRendering = false;
    PresetInfo = nullptr;
}

bool IsEnableClubTeam() { return gClubTeam; }
bool IsHcRenderingValid() { return gHcRendering; }

void SetStarChallengeHeaderInfo(const Ref<EventNurture::SSvEventNurtureHeaderInfo>& info) {
    if (!info) return;
    gStarHeader = info;
    // The header shows this record too, so its listeners are told here.
    // SetStarChallengeHeaderInfoClear tells nobody.
    Context::onResourcesChanged();
}
void SetStarChallengeHeaderInfoClear() { gStarHeader = nullptr; }
const Ref<EventNurture::SSvEventNurtureHeaderInfo>& GetStarChallengeHeaderInfo() { return gStarHeader; }

void SetStarChallengeUniform(const Ref<SSvTeamEditDispUniform>& uniform) {
    if (uniform) gStarUniform = uniform;
}
const Ref<SSvTeamEditDispUniform>& GetStarChallengeUniform() { return gStarUniform; }

void SetClubUniform(const Ref<SSvTeamEditDispUniform>& uniform) {
    if (uniform) gClubUniform = uniform;
}
const Ref<SSvTeamEditDispUniform>& GetClubUniform() { return gClubUniform; }

void SetRoomMatchHeaderInfo(const Ref<Tournament::SSvTournamentHeaderInfo>& info) {
    if (!info) return;
    // Has to come before the assignment below, since an empty gRoomHeader is what marks the first
    // call. Later calls reuse the one updater.
    if (!gRoomHeader) Node::Create("TicketUpdater", Node::KeptRoot())->AddComponent<TicketUpdater>();
    gRoomHeader = info;
    // The ticket under way has its own remaining time; those after it take ticket_recovery_sec
    // each. With 2 of 5 tickets, 60 seconds left and 300 for each, the third comes after 60
    // seconds and the fourth after 360.
    gTickets.Reset(info->ticket, info->ticket_max, info->ticket_surplus_sec);
}
const Ref<Tournament::SSvTournamentHeaderInfo>& GetRoomMatchResourceInfo() { return gRoomHeader; }
int64_t GetTicketEndTime() { return gTickets.secondsLeft(); }

void SetVKQLawText(int which, const String& text) {
    if (which >= 0 && which < kLawTexts) gLawTexts[which] = text;
}
String GetVKQLawText(int which) { return which >= 0 && which < kLawTexts ? gLawTexts[which] : String(""); }

}  // namespace Palvo::Context2
