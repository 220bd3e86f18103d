/*
 * Keeps a table of agents and works out from it who can be hired, until when, and which players
 * each may bring with what odds. Only the hired id, the end week and the id of the last one who
 * left are saved with the account. No timer ends a contract: the functions that depend on it
 * compare the saved end with the career's present week first. Agents are told apart by address, so
 * callers must pass references that come from the table, never copies.
 */
#include "sandbox/server/rules/Agents.h"

#include "api/HumanRsrc.h"
#include "api/SavedSecondCareer.h"
#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

constexpr int kMoney = GameDef::PRIZE_TYPE_ZIZAV_COIN, kCp = GameDef::PRIZE_TYPE_CP, kWeeksInMonth = 4;
// Shared by lotsOf() and oddsOf(), so that the odds shown agree with the lots drawn from.
constexpr int kLotsOfCountryman = 3;
constexpr int kNoId = 0;  // money has none

// clang-format off
constexpr Agent kAgents[] = {
    // id, rarity, country, name and info      costs in    price months knows only      percent of each rarity
    {1, 1,  1, "岡田 誠",         "地元の選手を幅広く紹介します。",         kMoney,      0, 0, 0,                  {45, 35, 17,  3,  0}},
    {2, 2,  2, "パク・ジフン",     "守備の選手に顔が利きます。",             kMoney,  60000, 4, GameDef::POS_ID_DF, {15, 35, 35, 14,  1}},
    {3, 2, 51, "リカルド・ソウザ", "点取り屋を見つけるのが得意です。",       kMoney,  80000, 4, GameDef::POS_ID_FW, {15, 35, 35, 14,  1}},
    {4, 3, 15, "ルイス・オルテガ", "中盤の実力者を連れてきます。",           kMoney, 150000, 4, GameDef::POS_ID_MF, { 5, 25, 42, 24,  4}},
    {5, 4, 14, "エンツォ・モレッティ", "★3以上の選手だけを紹介します。",     kCp,       100, 3, 0,                  { 0,  0, 55, 35, 10}},
    {6, 5, 24, "ヘンリー・ウォード", "世界のスター選手と太いパイプがあります。", kCp,      300, 3, 0,                  { 0,  0, 25, 45, 30}},
};
// clang-format on

int weekOfCareer(World& world) {
    Career& career = world.career(Mode::Second);
    // Counts on through the seasons instead of starting again with each, so that a contract can
    // run past the end of one.
    return career.seasons.size() * weeksOf(career) + career.week;
}

// The hired agent leaves when his months are over.
void endContract(World& world) {
    auto& saved = world.ofAccount<SavedAgent>();  // and not ofCareer(): only the second career has agents
    // `until` is the first week without him. The test of `months` keeps an agent without a term
    // from ever leaving.
    bool isOver = saved.agent_id && agentOf(saved.agent_id).months && weekOfCareer(world) >= saved.until;
    if (!isOver) return;
    // Must be noted before the id is cleared; it waits here until takeDepartedAgent() fetches it.
    saved.left_id = saved.agent_id;
    saved.agent_id = 0;
}

}  // namespace

const Agent& agentOf(int id) {
    auto* agent = std::ranges::find(kAgents, id, &Agent::id);
    if (agent == std::end(kAgents)) refuseUnknown();
    return *agent;
}

const Agent& currentAgent(World& world) {
    endContract(world);
    int hired = world.ofAccount<SavedAgent>().agent_id;
    const Agent& clubsOwn = kAgents[0];
    return hired ? agentOf(hired) : clubsOwn;
}

Array<Ref<SSvZMAgentInfo>> agentsFor(World& world, int costType) {
    Array<Ref<SSvZMAgentInfo>> offered(0);
    for (const Agent& agent : kAgents) {
        bool isClubsOwn = !agent.months;
        // An agent whose time has just run out is offered again, since currentAgent() ends his
        // contract first.
        if (isClubsOwn || &agent == &currentAgent(world)) continue;
        if (agent.costType == costType) offered.add(describe(world, agent));
    }
    return offered;
}

Ref<SSvZMAgentInfo> describe(World& world, const Agent& agent) {
    auto info = New<SSvZMAgentInfo>();
    info->agent_id = info->face_id = agent.id;
    info->name = agent.name;
    info->rarity = agent.rarity;
    info->country = agent.country;
    info->str_info = agent.info;
    info->cost = prizeOf(agent.costType, kNoId, agent.cost);
    info->caution_txt = "候補は毎月、この中から選ばれます。";
    if (!agent.months) info->str_term = "無期限";
    else if (&agent != &currentAgent(world)) info->str_term = Format::text("{0}か月間", agent.months);
    else info->str_term = Format::text("あと{0}週", world.ofAccount<SavedAgent>().until - weekOfCareer(world));
    return info;
}

void hireAgent(World& world, int id) {
    const Agent& agent = agentOf(id);
    // This also settles a contract that has run out, so its agent is noted as departed before the
    // new id replaces his.
    if (&agent == &currentAgent(world)) refuse("DATA_NOT_EXIST", "このエージェントとはすでに契約しています。");
    world.pay(agent.costType, kNoId, agent.cost);
    auto& saved = world.ofAccount<SavedAgent>();
    saved.agent_id = agent.id;
    // Hired in week 10 for 4 months, he stays until week 10 + 4 * 4 = 26.
    saved.until = weekOfCareer(world) + agent.months * kWeeksInMonth;
}

int takeDepartedAgent(World& world) {
    endContract(world);
    // Clears the note as it is read, so each departure is told once.
    return std::exchange(world.ofAccount<SavedAgent>().left_id, 0);
}

Array<int> clientsOf(const Agent& agent, int rarity) {
    // `rarity` counts from 1 and the array from 0; anything outside 1 to 5 would read past its
    // ends.
    if (!agent.percent[rarity - 1]) return Array<int>(0);  // he brings nobody so good, or so weak
    return catalogue(rarity).where(
        [&](int id) { return !agent.position || positionOf(cataloguePosDetail(id)) == agent.position; });
}

Array<int> lotsOf(const Agent& agent, int rarity) {
    auto lots = clientsOf(agent, rarity);
    auto countrymen = lots.where([&](int id) { return catalogueCountry(id) == agent.country; });
    // Starts at 1 because `lots` holds each countryman once already. Of 10 clients with 2
    // countrymen, this makes 10 + 2 * 2 = 14 lots.
    for (int more = 1; more < kLotsOfCountryman; ++more) lots.addAll(countrymen);
    return lots;
}

Ref<SSvGachaProvisionPercentage> oddsOf(World& world, const Agent& agent) {
    auto odds = New<SSvGachaProvisionPercentage>();
    for (int rarity = 1; rarity <= int(std::size(agent.percent)); ++rarity) {
        auto clients = clientsOf(agent, rarity);
        // Leaves out empty rarities, which also keeps the division by `lots` below from being one
        // by zero.
        if (clients.empty()) continue;

        auto entry = New<SSvGachaPPRarity>();
        entry->rarity = rarity;
        entry->rate_total_m1000 = agent.percent[rarity - 1] * 1000;

        int lots = lotsOf(agent, rarity).size();
        entry->player_list = clients.map([&](int id) {
            auto player = New<SSvGachaPPPlayerData>();
            player->pickup = catalogueCountry(id) == agent.country;
            player->name = displayOf(world, id)->name;
            player->pos = cataloguePosDetail(id);  // his detailed position
            // In thousandths of a percent. With 35 percent and 14 lots for 10 clients, each of the
            // 2 countrymen gets 35000 * 3 / 14 = 7500 and each of the others 2500, together 35000.
            // Multiplying first loses less to rounding, but the sum can still fall a little short
            // of the total.
            player->rate_m1000 = entry->rate_total_m1000 * (player->pickup ? kLotsOfCountryman : 1) / lots;
            return player;
        });

        // Countrymen come first; a stable sort keeps the catalogue's order within both groups.
        std::ranges::stable_sort(entry->player_list, std::greater(), [](auto& player) { return player->pickup; });
        odds->rarity_list.add(entry);
    }
    return odds;
}

}  // namespace sandbox
