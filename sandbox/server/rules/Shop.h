#pragma once

#include "api/SavedShop.h"

#include <span>

namespace Palvo::HttpRequest {
struct SSvGameGuide;
struct SSvHeaderPremiumPass;
namespace Common {
struct SSvLimitedOffer;
struct SSvSaleCpShop;
}  // namespace Common
}  // namespace Palvo::HttpRequest

// The calendar of the shops, passes, and what has been sold. The last two days of each week of an account are a campaign.
namespace sandbox {

class World;

SavedShop& shopOf(World& world);
const MarketTables& marketTables();

int periodOf(World& world, int days);  // the number of the present period, when each lasts `days`; the account's first is 0
double endOfPeriod(World& world, int days);
Sold& soldOf(World& world, const String& id, int days);  // how many were sold in this period; with 0 `days`, ever
Sold& soldOf(World& world, const GoodRow& good);         // each club has its own stock of the exchange shop
bool isOffered(World& world, const GoodRow& good);
int vipLevel(World& world);
inline constexpr int kVipLevels[] = {0, 100, 500, 2000};  // how many CP a user must have bought for each level

constexpr int kWeek = 7;  // days
constexpr int kCampaignPercent = 50;
double campaignEnd(World& world);  // 0 while none runs
void markCampaignRead(World& world, int campaign);
// `amount` is the experience or the takings of a league match: there is more of it while a campaign runs.
int withCampaignBonus(World& world, int amount);
Ref<Palvo::HttpRequest::Common::SSvLimitedOffer> limitedOffer(World& world);
Ref<Palvo::HttpRequest::Common::SSvSaleCpShop> cpSale(World& world);

// Ids that no other guide has.
enum ShopGuide { kShopGuide = 701, kExchangeGuide, kHowToExchangeGuide, kQuantityGuide, kOfferStory };
Ref<Palvo::HttpRequest::SSvGameGuide> shopGuide(World& world);

struct PassKind {
    int type;
    const char* name;
    int days;
    struct {
        int type, id, num;
    } daily;  // the present of each day
};
constexpr int kPremiumPass = 1, kTrainingPass = 2;
const PassKind& passKind(int type);
Pass* runningPass(World& world, int type);        // nullptr when the user has none
bool canExtend(World& world, const Pass& pass);   // a pass can be extended when it ends soon
String termText(World& world, const Pass& pass);  // what is left of it
void grantPass(World& world, int type);           // extends the pass if it runs already
Array<Ref<Palvo::HttpRequest::SSvHeaderPremiumPass>> passesOf(World& world);

// What is sold for real money. The pretended store takes the price from the end of the id.
struct Product {
    enum Kind { Pack, SalePack, TimedPass, Offer } kind;  // TimedPass: the pass whose type is in `pass`
    const char *id, *name, *text;
    const char* picture;  // "" for the picture of its kind
    int price;            // in yen
    int bought, free;     // the CP that it brings: paid for, and as a present
    int most = 0;         // how many can be bought in a week; 0 for any number
    int pass = 0;
    struct {
        int id, num;
    } items[3] = {};
};
std::span<const Product> products();
Array<Ref<Palvo::HttpRequest::SSvPrize>> itemsOf(const Product& product);
bool isOnSale(World& world, const Product& product);
bool canBuy(World& world, const Product& product);

}  // namespace sandbox
