#include "shell/match/Route.h"

#include "api/Club.h"
#include "api/EventNurture.h"
#include "api/League.h"
#include "api/MatchTeam.h"
#include "api/NpcArena.h"
#include "framework/scene/Manager.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/features/MatchModels.h"
#include "model/open/Championship.h"
#include "model/open/CupEvent.h"
#include "model/open/Friends.h"
#include "model/open/Home.h"
#include "model/open/Match.h"
#include "model/open/NpcArena.h"
#include "model/open/Nurture.h"
#include "model/open/Pvp.h"
#include "model/open/Tower.h"
#include "shell/Resource.h"

namespace Palvo::Scenes::Shared::MatchUtil {
namespace {

using namespace MatchPvP;
using enum SceneMode;
using Result = MatchResultModel;
using ResultRef = Ref<Result>;
using Next = Ref<Palvo::Open::Builder>;

constexpr int kWon = 1;            // a value of matchResult
constexpr int kNationalBonus = 4;  // a value of mSpecialbonusType: for a player who has played for his country

// ---- What there is to tell

bool always(const Result&) { return true; }
bool never(const Result&) { return false; }
bool hasExp(const Result& match) {
    return match.playerExpList.find([](auto& player) { return player->cur_exp != player->new_exp; });
}
// In the star challenge, the screen of the growth also tells how many matches each player can still play: `playable_list`.
bool hasGrowth(const Result& match) { return hasExp(match) || match.playable_list; }
bool hasPrize(const Result& match) { return bool(match.matchPrize); }
bool hasRanking(const Result& match) { return bool(match.leagueRankingResult); }
bool stopsAtRanking(const Result& match) { return hasRanking(match) && match.isStopAtLeagueRankingResult == 1; }
bool hasBonus(const Result& match) { return match.mSpecialBonus; }
bool hasNationalBonus(const Result& match) { return match.mSpecialbonusType == kNationalBonus; }

// Whether this match has filled the gauge up to one of its prizes.
bool hasGaugePrize(const Result& match) {
    auto& gauge = match.NpcArena_GaugeInfo;
    return gauge && match.NpcArena_GainGaugePrizeList.find([&](auto& prize) {
        return prize->need_pt > gauge->view_gauge_old_val && prize->need_pt <= gauge->view_gauge_old_val + gauge->add_gauge;
    });
}

// ---- The screens that tell it

struct Step {
    const char* sceneId;
    Next (*make)(const ResultRef& match);
    bool (*isDue)(const Result& match);
    bool (*isKept)(const Result& match);  // whether it is also shown to a user who skips the results
};

template <class Builder>
Next tell(const ResultRef& match) {
    auto next = New<Builder>();
    next->mModel = match;
    return next;
}
template <class Builder>
constexpr Step step(bool (*isDue)(const Result&) = always, bool (*isKept)(const Result&) = never) {
    return {Builder::kSceneId, tell<Builder>, isDue, isKept};
}

constexpr Step kDetail = step<MatchDetail::Builder>();
constexpr Step kExp = step<MatchExp::Builder>(hasExp);
constexpr Step kGrowth = step<MatchExp::Builder>(hasGrowth);
constexpr Step kNationalExp = step<SpMatchNationalExp::Builder>();
constexpr Step kReward = step<MatchReward::Builder>();
constexpr Step kPrize = step<MatchReward::Builder>(hasPrize);
constexpr Step kTrialPrize = step<MatchReward::Builder>(hasPrize, hasPrize);
constexpr Step kPoint = step<MatchPoint::Builder>(hasRanking, stopsAtRanking);
constexpr Step kArenaReward = step<PvPReward::Builder>();
constexpr Step kTrovexReward = step<TROVEX::Reward::Builder>();
constexpr Step kTowerReward = step<EventTower::MatchReward::Builder>(always, always);
constexpr Step kNpcReward = step<NpcArena::MatchReward::Builder>(always, hasGaugePrize);
constexpr Step kStarPrize = step<StarChallenge::MatchReward::Builder>(hasPrize);
constexpr Step kTrainingBonus = step<StarChallenge::TrainingMatch::SpecialBonus::Builder>(hasBonus, hasBonus);
constexpr Step kChallengeBonus = step<StarChallenge::ChallengeMatch::SpecialBonus::Builder>(hasBonus, hasBonus);
constexpr Step kNationalResult = step<StarChallenge::NationalMatch::Result::Builder>(hasNationalBonus, hasNationalBonus);

// ---- Where the user goes after the results

template <class Builder>
Next to(const ResultRef&) {
    return New<Builder>();
}

template <class Builder>
Next sectionOf(const Result& match) {
    auto top = New<Builder>();
    top->mEventId = match.TrovexEventId;
    top->mSectionType = match.TrovexSectionType;
    return top;
}
Next toSection(const ResultRef& match) {
    return match->IsTrovexExtend ? sectionOf<TROVEX::ExtendTop::Builder>(*match) : sectionOf<TROVEX::Top::Builder>(*match);
}

template <class Builder>
Ref<Builder> groupOf(const Result& match) {
    auto group = New<Builder>();
    group->mEventId = match.TrovexEventId;
    group->mDivisionInfo = match.TrovexDivisionInfo;
    group->mGroupIdx = match.GroupIdx;
    return group;
}
Next toSupport(const ResultRef& match) { return groupOf<TROVEX::Support::Tournament::Builder>(*match); }

Ref<TROVEX::OverallInfo::Builder> overallInfoOf(const Result& match, TROVEX::OverallInfo::GradeTypes type) {
    auto info = New<TROVEX::OverallInfo::Builder>();
    info->mType = type;
    info->mEventId = match.TrovexEventId;
    info->mIsTrovexExtend = match.IsTrovexExtend;
    return info;
}
Next toPlayoffs(const ResultRef& match) { return overallInfoOf(*match, TROVEX::OverallInfo::PlayoffT); }

// The event from which the match was chosen to be watched.
int watchedEvent(const Result& match) { return match.IsPlayoffInFinalT ? match.FinalTournamentEventId : match.TrovexEventId; }
Next toTournament(const ResultRef& match) {
    auto group = groupOf<TROVEX::Watch::Tournament::Builder>(*match);
    group->mEventId = watchedEvent(*match);
    group->mTournamentName = match->WatchTournamentName;
    using namespace TROVEX::Watch::Tournament;
    group->mInitTournamentTab = match->IsPlayoffInFinalT ? Playoff : Final;
    group->mIsTrovexExtend = match->IsTrovexExtend;
    return group;
}

Next toWatched(const ResultRef& match) {
    if (!match->WatchTournamentName.empty()) return toTournament(match);
    if (match->ResultDramaId > 0) {
        auto story = New<TROVEX::ResultDrama::Builder>();
        story->mEventId = match->ResultDramaId;  // an event's id, in spite of its name
        return story;
    }
    auto info = overallInfoOf(*match, TROVEX::OverallInfo::FinalT);
    info->mEventId = watchedEvent(*match);
    if (match->IsPlayoffInFinalT) info->mInitTabFinal = TROVEX::OverallInfo::Tab::PlayoffT;
    return info;
}

Next toFriends(const ResultRef& match) {
    auto friends = New<FriendList::Builder>();
    friends->mTabType = match->friendTabIdx;
    friends->mFriendId = match->friendCode;
    return friends;
}

Next toRoom(const ResultRef& match) {
    constexpr int kSingleMatch = 2;  // clubs in the room; more of them play a tournament
    if (match->roomMaxNum == kSingleMatch) return New<RoomMatch::Result::Builder>();
    auto room = New<RoomMatch::Result::Tournament::Builder>();
    room->mRoomId = match->roomId;
    return room;
}

Next toTrialTower(const ResultRef& match) {
    auto interval = New<EventTrialTower::MatchEnd::Interval::Builder>();
    interval->mDramaUniqId = match->TrialTowerDramaUniqId;
    interval->mChangeSceneCb = [] {
        using Top = EventTrialTower::Top::Builder;
        Util::SceneStack::AggregationLoop(Top::kSceneId);  // each match leads there anew, which must not lengthen the way back
        New<Top>()->ChangeSceneNoReturn();
    };
    return interval;
}

// After a match of a cup, the next one may follow at once.
Next homeOrNextMatch(const ResultRef& match) {
    if (!match->isContinue()) return New<HomeTop::Builder>();
    auto next = New<MatchTop::Builder>();
    next->mGameEvent = match->gameEvent;
    next->mSceneMode = match->sceneMode;
    next->mBackDirectHome = true;
    return next;
}

// ---- Skipping

Next toNextOpponent(const ResultRef& match) {
    if (match->canSelectOpponent == 1) return to<EventCCT::OpponentSelect::Builder>(match);
    auto next = New<PvPMatchTop::Builder>();
    next->mSceneMode = PvPEventCCT;
    return next;
}

Next back(const ResultRef&) { return {}; }  // to the screen from which the match began

void countMoney(const Result& match) { Util::Resource::PlayResourceAnim(match.resourceAfter()); }

void countStarPoints(const Result& match) {
    auto& event = Context2::GetStarChallengeHeaderInfo();
    if (!event || match.matchResult != kWon) return;
    int points = event->nurture_pt + (match.starMatchInfo ? match.starMatchInfo->win_point : 0);
    for (auto& task : match.missionList)
        if (task->clear_flg > 0) points += task->gain_val;
    Util::Resource::PlayPointAnim(points);
}

// ---- The ways of all matches

struct Way {
    SceneMode mode;
    Step steps[4];                                  // the screens after the result itself
    Next (*end)(const ResultRef& match);            // where the last of them leads
    Next (*skipped)(const ResultRef& match) = end;  // where a user goes who skips them
    void (*count)(const Result& match) = nullptr;   // what the skipped screens would have shown in the header
};

constexpr auto toStar = to<StarChallenge::Main::Builder>;

// With the national team and in the second career, only a user who skips the results comes to the next match at once.
constexpr Way kWays[] = {
    {Normal, {kDetail, kExp, kPrize, kPoint}, homeOrNextMatch},
    {LoserLeague, {kDetail, kExp, kPrize, kPoint}, homeOrNextMatch},
    {SpClubLeague, {kDetail, kExp, kPrize, kPoint}, homeOrNextMatch},
    {SpClubFinalLeague, {kDetail, kExp, kPrize, kPoint}, homeOrNextMatch},
    {SpClubFinalCup, {kDetail, kExp, kPrize, kPoint}, homeOrNextMatch},
    {SpNationalLeague, {kDetail, kNationalExp, kReward}, to<HomeTop::Builder>, homeOrNextMatch},
    {SpNationalFinalLeague, {kDetail, kNationalExp, kReward}, to<HomeTop::Builder>, homeOrNextMatch},
    {SpNationalFinalCup, {kDetail, kNationalExp, kReward}, to<HomeTop::Builder>, homeOrNextMatch},
    {PvPArena, {kDetail, kArenaReward}, to<Arena::Top::Builder>},
    {PvPCSQualifyPre, {kDetail, kTrovexReward}, toSection, toSection, countMoney},
    {PvPCSQualifyLast, {kDetail, kTrovexReward}, toSection, toSection, countMoney},
    {EventTower, {kDetail, kExp, kTowerReward}, to<EventTower::Top::Builder>},
    {DEvazad, {kDetail, kExp, kPrize}, to<HomeTop::Builder>, homeOrNextMatch},
    {DEvazadCrowns, {kDetail, kExp, kPrize}, to<HomeTop::Builder>, homeOrNextMatch},
    {DEvazadZevazaQualify, {kDetail, kExp, kPrize}, to<HomeTop::Builder>, homeOrNextMatch},
    {DEvazadZevazaFinalCup, {kDetail, kExp, kPrize}, to<HomeTop::Builder>, homeOrNextMatch},
    {NpcArenaDaily, {kDetail, kExp, kNpcReward}, back, back, countMoney},
    {NpcArenaEvent, {kDetail, kExp, kNpcReward}, back, back, countMoney},
    {PvPCSSupport, {}, toSupport},
    {StarTrainingMatch, {kDetail, kGrowth, kStarPrize, kTrainingBonus}, toStar, toStar, countStarPoints},
    {StarSpecialMatch, {kDetail, kGrowth, kStarPrize, kTrainingBonus}, toStar, toStar, countStarPoints},
    {StarNationalMatch, {kDetail, kNationalResult}, toStar, toStar, countStarPoints},
    {StarChallengeMatch, {kDetail, kGrowth, kChallengeBonus}, toStar, toStar, countStarPoints},
    {PvPFriend, {kDetail}, toFriends},
    {PvPRoom, {}, toRoom},
    {PvPEventCCT, {kExp, kReward}, to<EventCCT::Top::Builder>},
    {PvPCSWatch, {}, toWatched},
    {PvPCSPlayoff, {}, toPlayoffs},
    {EventTrialTower, {kDetail, kExp, kTrialPrize}, toTrialTower},
};
constexpr Way kOtherWay = {None, {}, homeOrNextMatch};

const Way& wayOf(const Result& match) {
    auto way = std::ranges::find(kWays, match.sceneMode, &Way::mode);
    return way == std::end(kWays) ? kOtherWay : *way;
}

bool isResult(const String& screen) {
    return screen == MatchResult::Builder::kSceneId || screen == PvPMatchResult::Builder::kSceneId ||
           screen == EventCCT::MatchResult::Builder::kSceneId;
}

// Sets the date to the next week in which the competition of the current week goes on.
void passToNextRound(HttpRequest::SSvClubInfo& club) {
    Ref<HttpRequest::SSvCalendarWeek> now;  // none until the loop has come to the current week
    for (auto& month : club.calendar_list)
        for (auto& week : month->week_list) {
            bool goesOn = now && week->compe_category == now->compe_category && week->compe_id == now->compe_id;
            if (goesOn) {
                club.month = month->month;
                club.week = week->week;
                return;
            }
            if (month->month == club.month && week->week == club.week) now = week;
        }
}

void open(const Next& next, Result& match) {
    // The next match of a cup follows without the home screen, which would ask the server for money and date.
    if (next.as<MatchTop::Builder>()) {
        match.MatchResourceInfoSet();
        if (auto& club = Context::GetClubInfo()) passToNextRound(*club);
    }
    if (next) next->ChangeSceneNoReturn();
    else RORUR::Scene::Manager::BackSceneResultNothing();
}

}  // namespace

Next NextOf(const String& screen, const ResultRef& match) {
    auto& way = wayOf(*match);
    bool isPast = isResult(screen);  // whether the loop has passed the screen that the user leaves
    for (auto& step : way.steps) {
        if (!step.make) break;
        if (isPast && step.isDue(*match)) return step.make(match);
        isPast = isPast || screen == step.sceneId;
    }
    return way.end(match);
}

Next SkippedFrom(const String& screen, const ResultRef& match) {
    // In the cup event, only the result itself can be skipped straight to the next match.
    if (match->sceneMode == PvPEventCCT && isResult(screen)) return toNextOpponent(match);

    // Screens that are kept have no button for skipping: it would only open them again.
    auto& way = wayOf(*match);
    for (auto& step : way.steps)
        if (step.make && step.isKept(*match)) return step.make(match);
    return way.skipped(match);
}

void ChangeNextScene(const RORUR::Scene::Base& scene, const ResultRef& match) {
    open(NextOf(scene.sceneId->name, match), *match);
}

void SkipResult(const RORUR::Scene::Base& scene, const ResultRef& match) {
    if (auto count = wayOf(*match).count) count(*match);
    open(SkippedFrom(scene.sceneId->name, match), *match);
}

}  // namespace Palvo::Scenes::Shared::MatchUtil
