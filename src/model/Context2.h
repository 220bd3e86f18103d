#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace Palvo::HttpRequest {
struct SSvTeamEditDispUniform;
namespace Common {
struct LoginAppResponse;
}
namespace EventNurture {
struct SSvEventNurtureHeaderInfo;
}
namespace Tournament {
struct SSvPrivateTournamentPresetInfo;
struct SSvTournamentHeaderInfo;
}  // namespace Tournament
}  // namespace Palvo::HttpRequest

// More of what the whole game shares: the town's weather, match settings, what the login switches on, events and rooms.
namespace Palvo::Context2 {

enum class TownWeather { Sunny, Cloudy, Rainy, Nom };  // Nom: how many there are
TownWeather townWeather();
void ChangeRandomTownWeather();
void ChangeSunnyTownWeather();
// Returns an index; the greater its weight, the likelier it is. `random` is from 0 to 1.
int Choose(const float* weights, int count, float random);

// What the user has chosen for his matches, kept in the preferences.
bool IsAutoInjury();  // whether the server may heal the injured before a match
void SetIsAutoInjury(bool on);
bool IsAutoOrder();  // whether the server may repair the line-up before a match
void SetIsAutoOrder(bool on);
int MatchExecType();  // how he watches a match: a row of kExecTypes on the screen before it
void SetMatchExecType(int type);
inline bool IsMatchSettingActive() { return IsAutoInjury() || IsAutoOrder(); }

void OnLogin(const HttpRequest::Common::LoginAppResponse& reply);
void OnApplicationRestart();  // the game goes back to its first screen
bool IsEnableClubTeam();      // whether players have clubs that can be shown
bool IsHcRenderingValid();    // whether the cards of players with six stars shine

extern bool IsLockTweet;                  // whether nothing can be posted on social networks
extern bool IsLockAutoDeckSelect;         // whether no deck can be chosen for a game that goes on by itself
extern String m_NorrowInfo, m_BreloInfo;  // what Norrow and Brelo answered, until the home screen has shown it

// The game plans A and B are 0 and 1 here, but 1 and 2 on the server.
inline int pos_type(int server) { return server == 2 ? 1 : 0; }
inline int conv_Server_pos_type(int own) { return own == 1 ? 2 : 1; }

// What the header shows of the star challenge, such as its player and his points; and the kit that is worn in it.
void SetStarChallengeHeaderInfo(const Ref<HttpRequest::EventNurture::SSvEventNurtureHeaderInfo>& info);  // none is ignored
void SetStarChallengeHeaderInfoClear();
const Ref<HttpRequest::EventNurture::SSvEventNurtureHeaderInfo>& GetStarChallengeHeaderInfo();
void SetStarChallengeUniform(const Ref<HttpRequest::SSvTeamEditDispUniform>& uniform);  // none is ignored
const Ref<HttpRequest::SSvTeamEditDispUniform>& GetStarChallengeUniform();

// What the user's club wears now, at home. Cards show its players in it.
void SetClubUniform(const Ref<HttpRequest::SSvTeamEditDispUniform>& uniform);  // none is ignored
const Ref<HttpRequest::SSvTeamEditDispUniform>& GetClubUniform();

// Private tournament rooms; tickets come back by themselves.
void SetRoomMatchHeaderInfo(const Ref<HttpRequest::Tournament::SSvTournamentHeaderInfo>& info);
const Ref<HttpRequest::Tournament::SSvTournamentHeaderInfo>& GetRoomMatchResourceInfo();  // what was set last
int64_t GetTicketEndTime();                                                               // seconds to the next ticket
extern Ref<HttpRequest::Tournament::SSvPrivateTournamentPresetInfo> PresetInfo;  // a new room's settings, for all its screens

// The texts of legal notices, 0 to 3. Where something costs CP, 0 and 1 are shown.
void SetVKQLawText(int which, const String& text);
String GetVKQLawText(int which);

}  // namespace Palvo::Context2
