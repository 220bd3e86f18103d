#pragma once

#include "engine/Geometry.h"
#include "engine/Map.h"

namespace Palvo::HttpRequest {
struct SSvBanner;
struct SSvGacha;
struct SSvLeaguePlayerRanking;
struct SSvLeagueTeamRanking;
struct SSvMission;
struct SSvSkitInfo;
struct SSvSkitPrize;
struct SSvTeamInfoCupResult;
namespace Common {
struct SSvMatchCupBase;
struct SSvMatchLeagueBase;
}  // namespace Common
namespace Event {
struct SSvEventAreaChipInfo;
}
namespace HumanRsrc {
struct SSvGachaPrizeResultHeadcoach;
}
namespace Match {
struct MatchCupMatchResultResponse;
struct MatchLeagueMatchResultResponse;
}  // namespace Match
namespace TeamInfo {
struct SSvTeamInfoHistoryInfo;
}

// Small questions to what replies bring.
inline namespace SSvExt {

// ---- Leagues and cups. A `league` or `cup` that isn't given is looked up.

// `round` is counted from the end: the final is 1. `match` is the number of the match in its round.
String GetCupTitle(const String& cupName, int round, int match);  // "Final of …"; "" for a round that has no name
String GetCupTitle(const String& cupName, int round);             // the same without the match; at worst only the cup's name
String GetDEvazadCrownsTitle(const String& cupName, int round);
String ExtGetEventName(const Ref<Match::MatchLeagueMatchResultResponse>& result, Ref<Common::SSvMatchLeagueBase> league = {});
String ExtGetEventName(const Ref<Match::MatchCupMatchResultResponse>& result, Ref<Common::SSvMatchCupBase> cup = {});
String ExtToCupResultStr(int cupResult);  // 1 is the winner, 2 the other finalist, 3 to 6 the last 4 to 32; none for all others
String ExtToCupResultStr(const Ref<SSvTeamInfoCupResult>& result);
String ExtToCupResultStr(const Ref<TeamInfo::SSvTeamInfoHistoryInfo>& entry);  // its rank is read as the result of a cup
bool IsNpc(const Ref<SSvLeaguePlayerRanking>& line);
bool IsNpc(const Ref<SSvLeagueTeamRanking>& line);

// ---- Missions, draws, banners, skits

bool IsCleard(const Ref<SSvMission>& mission);
bool IsCleard(const Array<Ref<SSvMission>>& missions, int index);
bool IsHeadcoachGacha(const Ref<SSvGacha>& gacha);
bool IsExist(const Ref<SSvGacha>& gacha);  // whether it is on offer
// A coach who is drawn again makes the one that the user has better. If he can't get better, he is sold at once.
bool ExtIsEnhanced(const Ref<HumanRsrc::SSvGachaPrizeResultHeadcoach>& result);
bool ExtIsSold(const Ref<HumanRsrc::SSvGachaPrizeResultHeadcoach>& result);
// The banners for one place in the game, `dispType`, each at its id.
Map<int, Ref<SSvBanner>> GetBannerDic(const Array<Ref<SSvBanner>>& banners, int dispType);
Vec2 pos(const Ref<Event::SSvEventAreaChipInfo>& chip);  // where it lies on the map of the event, in units of the 3D scene
Ref<SSvSkitPrize> GetSkitPrize(const Ref<SSvSkitInfo>& skit, int index);
int NegoSeqToId(int seq);  // the part of a negotiation that its step `seq` belongs to

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
