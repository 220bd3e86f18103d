#include "model/features/MatchModels.h"

#include "api/Deck.h"
#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/Menu.h"
#include "api/NpcArena.h"
#include "api/Prize.h"
#include "engine/Log.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/LocalPush.h"

#include <tuple>

namespace Palvo {

using namespace HttpRequest;
using enum SceneMode;

namespace {

bool has(const wire::Record& reply, std::string_view field) { return reply.GetTable().find(field); }

GameEvent eventOf(const wire::Record& reply, SceneMode mode) {
    if (IsStarChallenge(mode)) return GameEvent::Star;
    if (IsPvP(mode)) return GameEvent::None;
    bool isCupOfSecondCareer = mode == DEvazadCrowns || mode == DEvazadZevazaFinalCup;
    // A usual match may be one of a league or of a cup, which only the reply tells.
    bool isCup = mode == Normal ? has(reply, "cup_id") : isCupOfSecondCareer;
    return isCup ? GameEvent::Cup : GameEvent::League;
}

bool isFinalCup(SceneMode mode) { return mode == SpClubFinalCup || mode == SpNationalFinalCup; }

// Once they have been played, more kinds of matches count as cups: only after a league match do the result screens show how the
// teams have moved in the table, and what the spectators have paid.
GameEvent eventOfResult(const wire::Record& reply, SceneMode mode) {
    return isFinalCup(mode) || IsWatched(mode) ? GameEvent::Cup : eventOf(reply, mode);
}

// Some kinds of matches have names of their own for the same things.
void takeOtherNames(MatchModelData& data, SceneMode mode) {
    // Only one of them is set. Until the final cup, these competitions are played as leagues.
    int special = data.sp_loser_cup_id + data.sp_club_cup_id + data.sp_national_cup_id;
    int& id = isFinalCup(mode) ? data.cupId : data.leagueId;
    if (special) id = special;

    if (data.spmatch_sche_idx) data.leagueScheduleIdx = data.spmatch_sche_idx;
    if (data.event_arena) data.npcArenaInfo = data.event_arena;
}

String pictureOf(const String& name) { return name.empty() ? name : name + ".png"; }

int coinsIn(const Array<Ref<SSvPrize>>& prizes) {
    int coins = 0;
    for (auto& prize : prizes)
        if (prize->type == GameDef::PRIZE_TYPE_COIN || prize->type == GameDef::PRIZE_TYPE_ZIZAV_COIN) coins += prize->num;
    return coins;
}

constexpr const char* kUsualBackground = "bg_match_legend";

String backgroundOf(int feverMatches, int isJackpot) {
    return feverMatches <= 0 ? kUsualBackground : isJackpot ? "bg_match_legend_specialmatch" : "bg_match_legend_fever";
}

}  // namespace

// ---- Before

MatchTopModel::MatchTopModel(const Ref<wire::Record>& menu, SceneMode mode) : sceneMode(mode), gameEvent(eventOf(*menu, mode)) {
    copySameFields(*menu, *this);
    takeOtherNames(*this, mode);

    // A national team has a single deck, which has the number 1.
    if (match_auto_deck_info) matchAutoDeckInfoList = {match_auto_deck_info};
    if (deck_caution_icon_info) deckCautionIconInfoList = {deck_caution_icon_info};
    if (ShowsFlags(mode)) activeDeckIdx = 1;

    pickTeams();
    // Without teams for the active deck, a usual league match shows those for the first deck. All other matches show none then.
    if (!teamInfoHome && mode == Normal && gameEvent == GameEvent::League) {
        logWarning("League Resp Active Index Error : ", activeDeckIdx);
        teamInfoHome = teamInfoHomes.get(0);
        teamInfoAway = teamInfoAways.get(0);
    }

    if (mode == EventTower) {
        TE_MatchTitle = area_name;
        TE_EmblemImg = pictureOf(emblem_image);
    }
    if (mode == EventTrialTower) {
        TrialTowerMatchTitle = stage_name;
        TrialTowerEmblemImg = pictureOf(emblem_image);
    }

    if (resource) Context::SetResourceInfo(resource);
    // The server tells this delay in milliseconds, and AutoScheduling counts seconds.
    if (mode == PvPEventCCT)
        AutoScheduling::SetServerDelay(AutoScheduling::AutoStatus::EVENT_CCT, float(auto_delay_progress) * .001f);
}

// When the reply has no teams for the active deck, those from before stay.
void MatchTopModel::pickTeams() {
    for (int i = 0; i < teamInfoHomes.size(); ++i) {
        if (!teamInfoHomes[i] || teamInfoHomes[i]->deck_index != activeDeckIdx) continue;
        teamInfoHome = teamInfoHomes[i];
        teamInfoAway = teamInfoAways.get(i);
        return;
    }
}

void MatchTopModel::SetResponse(const Ref<wire::Record>& reply) {
    // These are the user's own, and stay as they were whatever the reply has for them: their values are put back afterwards.
    auto ownFields = std::tie(selectedCoachingID, coachingIsDecided, ArenaDivisionId, chainWin, HomeTitleName);
    std::tuple<int, int, int, int, String> before = ownFields;  // copies, where `ownFields` has references
    copySameFields(*reply, *this);
    ownFields = before;

    pickTeams();
    NotifyObservers();
}

bool MatchTopModel::IsNpcArenaEventFever() const { return NpcArena_FeverInfo && NpcArena_FeverInfo->fever_match_cnt > 0; }
bool MatchTopModel::IsNpcArenaEventSpecial() const { return NpcArena_FeverInfo && NpcArena_FeverInfo->is_spmatch; }
bool MatchTopModel::IsNpcArenaEventSwitchSpecial() const { return NpcArena_FeverInfo && NpcArena_FeverInfo->is_switched_spmatch; }
bool MatchTopModel::IsNpcArenaEventJackpot() const { return NpcArena_FeverInfo && NpcArena_FeverInfo->is_fever_jackpot; }

// ---- After

MatchResultModel::MatchResultModel(const Ref<wire::Record>& result, SceneMode mode, const MatchOrigin& origin)
    : MatchOrigin(origin), sceneMode(mode), gameEvent(eventOfResult(*result, mode)) {
    copySameFields(*result, *this);
    takeOtherNames(*this, mode);
    isCampaignBonus = is_campaign_bonus > 0;
    winChampionShip = win_championship == 1;
    TE_AreaClearFlg = area_clear_flg == 1;

    // The reply has put only the bench into all_player_detail_list. The players of the deck belong before it.
    if (deck && deck->player_detail_list) {
        Array<Ref<SSvPlayerDetail>> all = deck->player_detail_list.copy();
        all.addAll(all_player_detail_list);
        all_player_detail_list = all;
    } else {
        all_player_detail_list = nullptr;  // a bench alone is no squad
    }
    if (deck) uniformSettingGroup = UniformSettingGroup(mUniform);
    mGameGuideDict = {{"MatchResult", guide_result}, {"MatchReward", guide_prize}, {"MatchExp", guide_exp}};

    resourceInfo = shallowCopy(resourceInfoBase);  // a copy, whose coins are counted back
    if (resourceInfo) resourceInfo->coin = coinsBefore();
    // After a match in a tower, the header shows these coins at once. After any other match, the result screen sees to it.
    if (mode == EventTower || mode == EventTrialTower) Context::SetResourceInfo(resourceInfo);
    if (mode == NpcArenaEvent) chooseFeverBackground();
    if (header_info) SetStarChallengeHeaderInfo();

    auto& reply = static_cast<const RORUR::Http::Response&>(*result);  // a result is always a reply of the server
    PerformLocalPush(notification, reply);
}

// The result screens count up the money that the match has brought, so it is taken off first. Those of the star challenge don't.
int MatchResultModel::coinsBefore() const {
    int coins = resourceInfoBase->coin - TrovexFightMoney;
    if (!matchPrize || gameEvent == GameEvent::Star) return coins;
    if (matchPrize->is_gain_audience_price == 1) coins -= matchPrize->audience_price;
    int fromTenants = std::max(matchPrize->tenant_price, 0);  // a negative price counts as none
    return coins - fromTenants - coinsIn(matchPrize->prize_list) - coinsIn(matchPrize->win_prize_list);
}

Ref<SSvResourceInfo> MatchResultModel::resourceAfter() const {
    auto after = shallowCopy(Context::GetResourceInfo());
    if (!after || !resourceInfoBase) return resourceInfoBase;
    after->coin = resourceInfoBase->coin;
    return after;
}

void MatchResultModel::MatchResourceInfoSet() { Context::SetResourceInfo(resourceAfter()); }

Ref<SSvGameGuide> MatchResultModel::GetGameGuilde(const String& scene) const { return mGameGuideDict.get(scene); }

bool MatchResultModel::HasGameGuide(const String& scene) const {
    auto guide = GetGameGuilde(scene);
    return guide && guide->skit;
}

// After a match that has emptied the gauge, the screen shows it running empty, and meanwhile the background from before the
// match. While the game plays by itself, it shows no such thing.
void MatchResultModel::chooseFeverBackground() {
    if (!NpcArena_FeverInfo) {
        bgName = kUsualBackground;
        return;
    }
    const NpcArena::SSvNpcArenaEventFeverInfo& fever = *NpcArena_FeverInfo;
    bool isByHand = AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::DISABLE;
    bool hasDropped = fever.fever_gauge_val < fever.before_fever_gauge_val;
    bgName = isByHand && hasDropped ? backgroundOf(fever.before_fever_match_cnt, fever.is_before_fever_jackpot)
                                    : backgroundOf(fever.fever_match_cnt, fever.is_fever_jackpot);
}

// The points as they were before the match. They are counted up when the user leaves the results.
void MatchResultModel::SetStarChallengeHeaderInfo() {
    if (matchResult == GameDef::MATCH_RESULT_SINGLE_WIN) {  // nothing else brings points
        if (starMatchInfo) header_info->nurture_pt -= starMatchInfo->win_point;
        for (auto& task : missionList)
            if (task->clear_flg == 1) header_info->nurture_pt -= task->gain_val;
    }
    Context2::SetStarChallengeHeaderInfo(header_info);
}

bool MatchResultModel::IsNpcArenaEventFever() const { return NpcArena_FeverInfo && NpcArena_FeverInfo->fever_match_cnt > 0; }
bool MatchResultModel::IsNpcArenaEventFeverBefore() const {
    return NpcArena_FeverInfo && NpcArena_FeverInfo->before_fever_match_cnt > 0;
}
bool MatchResultModel::IsNpcArenaEventJackpot() const { return NpcArena_FeverInfo && NpcArena_FeverInfo->is_fever_jackpot; }
bool MatchResultModel::IsNpcArenaEventJackpotBefore() const {
    return NpcArena_FeverInfo && NpcArena_FeverInfo->is_before_fever_jackpot;
}
bool MatchResultModel::IsNpcArenaEventSpecial() const { return NpcArena_FeverInfo && NpcArena_FeverInfo->is_spmatch; }

}  // namespace Palvo
