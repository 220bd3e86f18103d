#pragma once

#include "api/Gacha.h"
#include "api/SecondMode.h"

// Agents find the second career's players. A hired one stays for some months; then the club's own is back.
namespace sandbox {

class World;

struct Agent {
    int id, rarity, country;
    const char *name, *info;
    int costType, cost, months;  // 0 months: he is the club's own, and stays for good
    int position;                // he knows only players of this position; 0 for all
    int percent[5];              // how likely each rarity is
};

const Agent& agentOf(int id);  // refuses when there is no such agent
const Agent& currentAgent(World& world);
Array<Ref<Palvo::HttpRequest::SSvZMAgentInfo>> agentsFor(World& world, int costType);  // who can be hired for this currency
Ref<Palvo::HttpRequest::SSvZMAgentInfo> describe(World& world, const Agent& agent);
void hireAgent(World& world, int id);
int takeDepartedAgent(World& world);  // the agent whose time has run out since this was last asked; 0 when none has

Array<int> clientsOf(const Agent& agent, int rarity);  // the ids of his players
// The same ids, as lots to draw from: a countryman of the agent has several.
Array<int> lotsOf(const Agent& agent, int rarity);
Ref<Palvo::HttpRequest::SSvGachaProvisionPercentage> oddsOf(World& world, const Agent& agent);

}  // namespace sandbox
