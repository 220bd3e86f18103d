#include "sandbox/server/rules/HumanResource.h"

#include "api/MasterMatch.h"
#include "api/SavedSeason.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Agents.h"
#include "sandbox/server/rules/Assistants.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Competitions.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using HumanRsrc::SSvOfferHeadcoach;

namespace {

constexpr int kRarities = 5;
constexpr int kManagersInMonth = 5;  // so many offer themselves
constexpr int kWeeksInMonth = 4;
constexpr int kPercentInPip = 8;            // the screen shows the chance of each rarity as a row of pips
constexpr int kMonthNumbersOfSeason = 100;  // more than it has months, so that no two months have the same number

// By rarity, in coins.
constexpr int kPlayerPrices[kRarities] = {5000, 15000, 40000, 120000, 400000};
constexpr int kManagerPrices[kRarities] = {15000, 30000, 80000, 200000, 600000};

// What the club's scouting can do. In the master data, each level is a scout with that id.
struct Level {
    int level;
    int signings;            // how many players the club may sign in a month
    int bestManager;         // the highest rarity of the managers who offer themselves
    int percent[kRarities];  // how likely a candidate has each rarity
};
constexpr Level kLevels[] = {
    {1, 2, 4, {40, 35, 20, 5, 0}},
    {2, 2, 5, {15, 30, 32, 19, 4}},
    {3, 3, 5, {5, 18, 35, 30, 12}},
};

// The scouting gets better with each season that the club has played.
const Level& levelOf(World& world) { return kLevels[std::min(world.career().seasons.size(), int(std::size(kLevels)) - 1)]; }
int mostSignings(World& world) { return levelOf(world).signings + secretaryOf(world).moreSignings; }

Ref<SSvPrize> priceOf(World& world, int coins, int percentOff) {
    constexpr int kNoId = 0;  // coins have none
    int type = world.mode() == Mode::Main ? GameDef::PRIZE_TYPE_COIN : GameDef::PRIZE_TYPE_ZIZAV_COIN;
    return prizeOf(type, kNoId, coins / 100 * (100 - percentOff));
}
Ref<SSvPrize> playerPrice(World& world, int id) {
    return priceOf(world, kPlayerPrices[rarityOf(id) - 1], secretaryOf(world).offPlayers);
}
Ref<SSvPrize> managerPrice(World& world, int id) {
    return priceOf(world, kManagerPrices[world.master().headcoach(id).rarity - 1], secretaryOf(world).offManagers);
}

bool hasManager(World& world, int id) {
    return world.career().headcoaches.find([&](auto& coach) { return coach->id == id; });
}

// ---- New lists

// In the second career an agent finds the players.
const Agent* agentIn(World& world) { return world.mode() == Mode::Second ? &currentAgent(world) : nullptr; }
const int* percentsOf(World& world) { return agentIn(world) ? agentIn(world)->percent : levelOf(world).percent; }

// Each country has players whom no scout finds before the user has had his first successes with its national team.
struct Talents {
    Array<int> known = Array<int>(0);
    Array<int> hidden = Array<int>(0);
};
Talents talentsOf(World& world) {
    Talents all;
    if (world.mode() == Mode::Second) return all;  // there no scout finds the players, but an agent
    for (auto& cup : world.master().c4->MatchSpNationalCountryPlayable)
        for (auto& country : cup->country_list) {
            // The honours of a whole cup are kept under its first stage.
            const Honour& honour = honourOf(world, GameDef::MATCH_CATEGORY_SP_NATIONAL_QUALIFY, country->country);

            // Some can be found once the team has got through the qualifying round, others once it has won the cup.
            auto& afterPass = honour.passes ? all.known : all.hidden;
            for (auto& player : country->first_qpass_scout_player_list) afterPass.add(player->d_id);
            auto& afterWin = honour.wins ? all.known : all.hidden;
            for (auto& player : country->first_fchamp_scout_player_list) afterWin.add(player->d_id);
        }
    return all;
}

void findPlayers(World& world, SavedScouting& saved, matches::Dice& dice) {
    const Level& level = levelOf(world);
    int wanted = rowOf(world.master().c2->Scout, &Common::SSvScoutBase::scout_id, level.level).listup_num;

    saved.agent_id = agentIn(world) ? agentIn(world)->id : 0;
    saved.lineup = Array<Ref<SSvScoutPlayer>>(0);  // the candidates
    saved.players = Array<int>(0);                 // their ids, in the same order

    auto isFree = [&](int id) {
        return !saved.players.contains(id) && !world.career().players.find([&](auto& own) { return own->d_id == id; });
    };

    Talents talents = talentsOf(world);
    Array<int> known = talents.known.where(isFree);

    for (int i = 0; i < wanted + secretaryOf(world).moreCandidates; ++i) {
        int rarity = 1 + dice.pick(percentsOf(world), kRarities);
        Array<int> all = agentIn(world) ? lotsOf(*agentIn(world), rarity) : catalogue(rarity);
        Array<int> free = all.where([&](int id) { return isFree(id) && !talents.hidden.contains(id); });

        if (i < known.size()) free = {known[i]};  // talents who are known now come first, of whatever rarity
        if (free.empty()) continue;

        auto found = New<SSvScoutPlayer>();
        // No other month or agent gives the same id.
        found->lineup_id = (int64_t(saved.month) * 10 + saved.agent_id) * 100 + i + 1;
        found->list_idx = saved.lineup.size();
        found->is_new = 1;
        saved.lineup.add(found);
        saved.players.add(free[dice.below(free.size())]);
    }

    auto best = std::ranges::max_element(saved.players, {}, rarityOf);
    if (best != saved.players.end()) saved.lineup[int(best - saved.players.begin())]->recommend = 1;
}

void findManagers(World& world, SavedScouting& saved, matches::Dice& dice) {
    auto free = coachesForHire(world.master()).where([&](auto& row) {
        return row->rarity <= levelOf(world).bestManager && !hasManager(world, row->headcoach_id);
    });
    saved.offers = Array<Ref<SSvOfferHeadcoach>>(0);
    while (saved.offers.size() < kManagersInMonth && !free.empty()) {
        auto row = free[dice.below(free.size())];
        free.remove(row);
        auto offer = New<SSvOfferHeadcoach>();
        offer->headcoach_id = row->headcoach_id;
        offer->headcoach_offer_id = saved.month * 100 + saved.offers.size() + 1;
        offer->recommend = row->rarity == levelOf(world).bestManager;
        offer->is_new = 1;
        saved.offers.add(offer);
    }
}

// The lists of this month. They are made anew when a month has begun, or another agent has come.
SavedScouting& scouting(World& world) {
    auto& saved = world.ofCareer<SavedScouting>();
    // Counts from 1, since 0 stands for a club that has had no lists yet.
    int month = 1 + world.career().seasons.size() * kMonthNumbersOfSeason + world.career().week / kWeeksInMonth;
    bool hasSameAgent = !agentIn(world) || saved.agent_id == agentIn(world)->id;
    if (saved.month == month && hasSameAgent) return saved;

    if (saved.month != month) saved.signings = 0;
    bool isFirst = !saved.month;
    saved.month = month;
    if (!isFirst && world.mode() == Mode::Main) {  // the second club's secretary doesn't tell of new lists
        tellSecretary(world, GameDef::SECRETARY_INFO_TYPE_PLAYER_SCOUTLIST_UPDATE);
        tellSecretary(world, GameDef::SECRETARY_INFO_TYPE_HEADCOACH_OFFER_UPDATE);
    }

    matches::Dice dice(uint64_t(month) * 2 + uint64_t(world.mode()));
    findPlayers(world, saved, dice);
    findManagers(world, saved, dice);
    return saved;
}

// Without the managers who have come to the club by another way meanwhile.
Array<Ref<SSvOfferHeadcoach>> openOffers(World& world) {
    return scouting(world).offers.where([&](auto& offer) { return !hasManager(world, offer->headcoach_id); });
}

void addBadges(World& world, Badges& badges) {
    auto isNew = [](auto& one) { return one->is_new == 1; };
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HR_SCOUT, scouting(world).lineup.where(isNew).size()));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HR_HEADCOACH, openOffers(world).where(isNew).size()));

    auto& saved = world.ofCareer<SavedScouting>();
    auto isUnseen = [&](int64_t uid) { return uid > saved.listed; };  // came after the list of players was last looked at
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HR_PLAYERLIST, world.career().new_players.where(isUnseen).size()));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_HR_PLAYERLIST_TAB_HEADCOACH, saved.new_managers));
}

void countNewManager(World& world, Deed deed, int) {
    if (deed == Deed::SignedHeadcoach) ++world.ofCareer<SavedScouting>().new_managers;
}

}  // namespace

// ---- Players

// The star on the scout's list whom the club hasn't signed yet, as an id. 0 when there is none.
static int topFindOf(const SavedScouting& saved) {
    auto isStar = [&](auto& one) { return !one->status && rarityOf(saved.players[one->list_idx]) == kRarities; };
    auto* star = saved.lineup.find(isStar);
    return star ? int(saved.players[(*star)->list_idx]) : 0;
}

// Home tells of a great find after the next match. Nothing is announced if the scout's list changes before.
void announceTopFind(World& world) {
    auto& saved = scouting(world);
    bool isAnnounced = saved.announced_month == saved.month;
    if (!topFindOf(saved) || isAnnounced) return;

    bool isLastWeek = world.career().week % kWeeksInMonth == kWeeksInMonth - 1;  // after its match, there is a new list
    // With nothing to do this week, the next match may be a month away.
    bool isQuietWeek = world.career().club->sche_action_type == GameDef::SCHEDULE_ACTION_TYPE_NONE;
    if (isLastWeek || isQuietWeek) return;

    saved.announced_month = saved.month;
    if (!saved.has_story) world.career().drama_play_phases.add(GameDef::DRAMA_PLAY_PHASE_HOME);
    saved.has_story = 1;  // Stories.cpp sets it back once the story has been told
}

Ref<SSvDramaInfo> storyOfTopFind(World& world) {
    if (!world.ofCareer<SavedScouting>().has_story) return nullptr;

    int star = topFindOf(scouting(world));
    if (!star) return drama(world, "top_find_signed");  // the user has found and signed him meanwhile

    auto story = drama(world, "top_find");
    introduce(world, *story->skit, star);
    return story;
}

Ref<SSvScoutInfo> scoutInfo(World& world) {
    auto info = New<SSvScoutInfo>();
    info->level = levelOf(world).level;
    info->max_gain_num = mostSignings(world);
    // More players may have been signed than are allowed now: the secretary who allowed one more may have been replaced.
    info->now_gain_num = std::min(scouting(world).signings, info->max_gain_num);
    for (int rarity = kRarities; rarity >= 1; --rarity) {
        auto expect = New<SSvScoutExpect>();
        expect->rarity = rarity;
        expect->value = (percentsOf(world)[rarity - 1] + kPercentInPip - 1) / kPercentInPip;
        info->expect.add(expect);
    }
    return info;
}

Array<Ref<SSvScout>> showScouts(World& world) {
    auto& saved = scouting(world);
    auto scout = New<SSvScout>();
    scout->scout_id = levelOf(world).level;
    scout->lineup_list = saved.lineup.map([&](auto& kept) {
        auto shown = clone(kept);
        shown->player_detail = displayOf(world, saved.players[kept->list_idx]);
        shown->cost = playerPrice(world, saved.players[kept->list_idx]);
        kept->is_new = 0;
        return shown;
    });
    return {scout};
}

void signCandidate(World& world, int64_t lineupId) {
    auto& saved = scouting(world);
    auto* found = saved.lineup.find([&](auto& one) { return one->lineup_id == lineupId; });
    if (!found) refuse("PLAYER_SCOUT_LINEUP_NOT_EXIST", "この選手はもう候補にいません。");

    SSvScoutPlayer& candidate = **found;
    if (candidate.status) refuse("PLAYER_SCOUT_ALREADY_GET", "この選手とはすでに契約しています。");
    if (saved.signings >= mostSignings(world)) refuse("PLAYER_SCOUT_LIMIT_NUM", "今月はこれ以上スカウトできません。");

    int id = saved.players[candidate.list_idx];
    world.pay({playerPrice(world, id)});
    sign(world, playerOf(world.master(), id));
    candidate.status = GameDef::SCOUT_PLAYER_STATE_SUCCESS;
    ++saved.signings;
    ++savedSecretary(world).scouted;
}

// ---- Managers

Array<Ref<SSvOfferHeadcoach>> showOffers(World& world) {
    return openOffers(world).map([&](auto& kept) {
        auto shown = clone(kept);
        auto coach = headcoachOf(world.master(), kept->headcoach_id);
        describeAssistant(*coach, world.master(), world.career().players);
        shown->combo_type = coach->combo_type;
        shown->assistant = coach->assistant;
        shown->cost = managerPrice(world, kept->headcoach_id);
        kept->is_new = 0;
        return shown;
    });
}

int takeOffer(World& world, int offerId) {
    auto offers = openOffers(world);
    auto* offer = offers.find([&](auto& one) { return one->headcoach_offer_id == offerId; });
    if (!offer) refuse("HEADCOACH_OFFER_ALREADY_FIN", "このオファーは終了しました。");

    int id = (*offer)->headcoach_id;
    world.pay({managerPrice(world, id)});
    world.give(*prizeOf(GameDef::PRIZE_TYPE_HEADCOACH, id, 1));
    ++savedSecretary(world).hired;
    return id;
}

FEATURE(
        .catchUp = [](World& world) { scouting(world); }, .onDeed = countNewManager, .addBadges = addBadges)

}  // namespace sandbox
