#pragma once

#include "sandbox/server/rules/Draws.h"

// The gachas that draw by odds. A gacha with steps is a group: each step has an id of its own. Any other has the id of its group.
// All functions refuse what is not on offer.
namespace sandbox {

constexpr int kPremiumGacha = 100, kStepUpGacha = 110, kDailyGacha = 120, kCoinGacha = 130, kManagerGacha = 200,
              kTicketGacha = 300, kManagerTicketGacha = 310, kTutorialGacha = 900;
constexpr int kAfterFirstDraw = 4;  // the part of the tutorial that follows the first draw

Array<Ref<Palvo::HttpRequest::SSvGacha>> gachasOnOffer(World& world);  // except those for tickets
Array<Ref<Palvo::HttpRequest::SSvGacha>> gachasForTickets(World& world);
Ref<Palvo::HttpRequest::SSvGacha> describeGacha(World& world, int group);
Array<Ref<Palvo::HttpRequest::SSvGachaLineupPlayer>> lineupOf(World& world, int group);
// The tables of chances. If the last person of a multiple draw is guaranteed to be good, his table comes first.
Array<Ref<Palvo::HttpRequest::SSvGachaProvisionPercentage>> ratesOf(World& world, int group);
// Takes the price, and fills the result, the next gacha and its button.
void drawGacha(World& world, int id, bool isMulti, Palvo::HttpRequest::HumanRsrc::GachaExecResponse& reply);

}  // namespace sandbox
