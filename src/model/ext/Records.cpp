/*
 * Answers small questions about data from server replies: titles and result texts for leagues and
 * cups, flags of missions and draws, and lookups in lists of banners and skit prizes. Several
 * functions turn a number into a text key through a fixed table, in which the order of the entries
 * carries the meaning. The overloads that take a record read one field and treat a null record as
 * a neutral value, such as false, 0 or an empty text. Nothing is stored or changed.
 */
#include "model/ext/Records.h"

#include "api/Club.h"
#include "api/Event.h"
#include "api/Gacha.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/League.h"
#include "api/MasterMatch.h"
#include "api/Match.h"
#include "api/Menu.h"
#include "api/Skit.h"
#include "api/Staff.h"
#include "api/TeamInfo.h"
#include "engine/T.h"
#include "model/ext/Lookups.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// ---- Leagues and cups

String GetCupTitle(const String& cupName, int round, int match) {
    // The order is fixed by the numbering of rounds: round 2 reads kKeys[1], the semifinal.
    // Inserting a key in the middle would shift the titles of all earlier rounds.
    constexpr const char* kKeys[] = {"common_cup_final", "common_cup_semifinal", "common_cup_top8", "common_cup_top16",
        "common_cup_top32", "common_cup_top64"};
    return round >= 1 && round <= int(std::size(kKeys)) ? T(kKeys[round - 1], cupName, match) : "";
}

String GetCupTitle(const String& cupName, int round) {
    constexpr const char* kKeys[] = {"common_cup_final_without_num", "common_cup_semifinal_without_num",
        "common_cup_top8_without_num", "common_cup_top16_without_num", "common_cup_top32_without_num",
        "common_cup_top64_without_num"};
    // Unlike the overload with a match number, this one falls back to the bare cup name, for
    // example for round 0 or 7.
    return round >= 1 && round <= int(std::size(kKeys)) ? T(kKeys[round - 1], cupName) : cupName;
}

String GetDEvazadCrownsTitle(const String& cupName, int round) {
    // The first round has its text under "top55", and not "top64".
    constexpr const char* kKeys[] = {"common_crowns_final_without_num", "common_crowns_semifinal_without_num",
        "common_crowns_top8_without_num", "common_crowns_top16_without_num", "common_crowns_top32_without_num",
        "common_crowns_top55_without_num"};
    return round >= 1 && round <= int(std::size(kKeys)) ? T(kKeys[round - 1], cupName) : "";
}

String ExtGetEventName(const Ref<Match::MatchLeagueMatchResultResponse>& result, Ref<Common::SSvMatchLeagueBase> league) {
    if (!result) return "";
    // A caller that already has the league saves the lookup. If the lookup finds nothing either,
    // the title is still built, with an empty name.
    if (!league) league = ExtGetMatchLeagueBase(result);
    return T("common_league_time", league ? league->name : String(), result->league_sche_idx);
}

String ExtGetEventName(const Ref<Match::MatchCupMatchResultResponse>& result, Ref<Common::SSvMatchCupBase> cup) {
    if (!result) return "";
    if (!cup) cup = ExtGetMatchCupBase(result);
    // The range check of GetCupTitle applies here, so a round outside 1 to 6 gives an empty title
    // even when the cup is known.
    return GetCupTitle(cup ? cup->name : String(), result->round_idx, result->match_idx);
}

String ExtToCupResultStr(int cupResult) {
    // The key of the first text is spelled like this, too.
    constexpr const char* kKeys[] = {"home_cup_result_chanpion", "home_cup_result_second", "home_cup_result_top4",
        "home_cup_result_top8", "home_cup_result_top16", "home_cup_result_top32"};
    // A result of 3 reads kKeys[2], the last 4. Numbers outside 1 to 6 give a null string, and the
    // overloads below use 0 to get there for a null record.
    return cupResult >= 1 && cupResult <= int(std::size(kKeys)) ? T(kKeys[cupResult - 1]) : nullptr;
}

String ExtToCupResultStr(const Ref<SSvTeamInfoCupResult>& result) { return ExtToCupResultStr(result ? result->cup_result : 0); }
String ExtToCupResultStr(const Ref<TeamInfo::SSvTeamInfoHistoryInfo>& entry) {
    return ExtToCupResultStr(entry ? entry->rank : 0);
}
bool IsNpc(const Ref<SSvLeaguePlayerRanking>& line) { return line && line->is_npc == 1; }
bool IsNpc(const Ref<SSvLeagueTeamRanking>& line) { return line && line->is_npc == 1; }

// ---- Missions, draws, banners, skits

bool IsCleard(const Ref<SSvMission>& mission) { return mission && mission->status == GameDef::MISSION_VIEW_STATUS_CLEAR; }
bool IsCleard(const Array<Ref<SSvMission>>& missions, int index) { return IsCleard(missions.get(index)); }
bool IsHeadcoachGacha(const Ref<SSvGacha>& gacha) { return gacha && gacha->gacha_type == GameDef::GACHA_TYPE_HEADCOACH; }
bool IsExist(const Ref<SSvGacha>& gacha) { return gacha && gacha->is_exist == 1; }

bool ExtIsEnhanced(const Ref<HumanRsrc::SSvGachaPrizeResultHeadcoach>& result) {
    auto assistant = result && result->headcoach ? result->headcoach->assistant : nullptr;
    // Any difference in level counts: 2 before and 3 now is true, 3 and 3 is false. A coach
    // without an assistant has no level to compare, so the answer is false.
    return assistant && result->pre_level != assistant->ac_lv;
}

// There is no flag for a sale; a prize list that isn't empty is the sign of it.
bool ExtIsSold(const Ref<HumanRsrc::SSvGachaPrizeResultHeadcoach>& result) { return result && result->prize_list.size() > 0; }

Map<int, Ref<SSvBanner>> GetBannerDic(const Array<Ref<SSvBanner>>& banners, int dispType) {
    Map<int, Ref<SSvBanner>> byId;
    for (auto& banner : banners)
        if (banner && banner->disp_type == dispType) byId[banner->id] = banner;
    return byId;
}

Vec2 pos(const Ref<Event::SSvEventAreaChipInfo>& chip) {
    // A chip at x 125 lies at 2.5 in the scene. A null chip gets the default Vec2.
    constexpr float kPerUnit = 50;  // the server's units in one of the 3D scene
    return chip ? Vec2{float(chip->x) / kPerUnit, float(chip->y) / kPerUnit} : Vec2();
}

Ref<SSvSkitPrize> GetSkitPrize(const Ref<SSvSkitInfo>& skit, int index) {
    // `index` is compared with the number that the prize itself carries and isn't its position in
    // the list, which may have gaps or null entries.
    auto* prize = skit ? skit->prize_list.find([&](auto& one) { return one && one->index == index; }) : nullptr;
    return prize ? *prize : nullptr;
}

int NegoSeqToId(int seq) {
    // Steps 0 to 4 belong to part 1, 5 and 6 to part 2, 7 and 8 to part 3, 9 and 10 to part 4. A
    // step outside the table is returned unchanged, so 11 gives 11 and -1 gives -1.
    constexpr int kPartOfStep[] = {1, 1, 1, 1, 1, 2, 2, 3, 3, 4, 4};
    return seq >= 0 && seq < int(std::size(kPartOfStep)) ? kPartOfStep[seq] : seq;
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
