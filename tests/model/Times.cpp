/*
 * Checks how the model turns deadlines, server times and stored settings into what a player gets
 * to see: countdowns, sales, presents, reminders, the exchange's limits and automatic runs. Time
 * has two sources here: Clock::setByHand takes the device's time in milliseconds,
 * Context::SetServerTm the server's in seconds. Like the language, the game mode, the preferences
 * and the state of AutoScheduling, they are global and outlive a test. Reminders and Stock answer
 * in place of a device and a player's stock.
 */
#include "api/ByMode.h"
#include "api/Common.h"
#include "api/Home.h"
#include "api/Http.h"
#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "api/Prize.h"
#include "api/Scout.h"
#include "common/RecordJson.h"
#include "common/Time.h"
#include "engine/Clock.h"
#include "engine/Loop.h"
#include "engine/Prefs.h"
#include "engine/T.h"
#include "engine/device/Device.h"
#include "framework/Localize.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/ext/Countdown.h"
#include "model/ext/Exchange.h"
#include "model/ext/LocalPush.h"
#include "model/ext/LoginStamps.h"
#include "tests/Log.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace HttpRequest;

namespace {

TEST(Times, countDownInTheLargestUnit) {
    Palvo::Base::Localize::Manager::SetLanguage(Palvo::Base::Localize::English);
    // Units are cut off, not rounded: 169200 seconds are 1 day and 23 hours and read as 1 day. A
    // rest under one second still shows as 1, so 0 appears just when the time is over, and a
    // negative rest counts as 0.
    struct {
        double seconds;
        const char* text;
        bool isOver;
    } cases[] = {{86400 * 2 - 3600, "1 ×d", false}, {3599, "59 ×min", false}, {1.5, "1 ×s", false}, {0.4, "1 ×s", false},
        {0, "0 ×s", true}, {-90000, "0 ×s", true}};
    for (auto& c : cases) {
        auto [text, isOver] = TimeSpan2Countdown("common_item_name_with_num", c.seconds);
        EXPECT_EQ(text, c.text);
        EXPECT_EQ(isOver, c.isOver);
    }
}

TEST(Times, endSalesAndOffers) {
    Context::SetServerTm(1000);
    auto offer = New<Common::SSvLimitedOffer>();
    auto sale = New<Common::SSvSaleCpShop>();
    struct {
        // At server time 1000. With both ends set, the offer's 1500 is given, which is also the
        // later one. A sale that ended at 999 still gives its end, though it is no longer on.
        double offer, sale, end;
        bool isOnSale;
    } cases[] = {{0, 0, 0, false}, {1500, 1400, 1500, true}, {0, 999, 999, false}};
    for (auto& c : cases) {
        offer->end_tm = c.offer;
        sale->end_tm = c.sale;
        EXPECT_EQ(GetShopOfferEnd(offer, sale), c.end);
        EXPECT_EQ(IsOnSale(sale), c.isOnSale);
    }
    EXPECT_EQ(GetShopOfferEnd(nullptr, nullptr), 0);
}

TEST(LoginStamps, ofPassesShareAScreen) {
    LoginStampCards cards(0);
    for (int type : {1, 11, 3, 12}) {
        cards.add(New<Home::SSvLoginStampResult>());
        cards.last()->type = type;
    }
    auto screens = LoginStampScreens(cards);
    ASSERT_EQ(screens.size(), 3);
    EXPECT_EQ(screens[1][1]->type, 12);
    EXPECT_EQ(LoginStampKindOf(*screens[2][0]), LoginStampKind::Event);
}

TEST(Presents, standOnTheTabsOfTheirMode) {
    struct {
        // Tabs 1 and 3 are shown as one page, and so are 2 and 4. Just the number to send depends
        // on the mode: DEvazad takes 3 and 4 where KLD takes 1 and 2. The unknown 5 becomes 0.
        int tab, main, second;
    } cases[] = {{0, 0, 0}, {1, 1, 3}, {2, 2, 4}, {3, 1, 3}, {4, 2, 4}, {5, 0, 0}};
    for (auto& c : cases) {
        GameMode::SetCurrentMode(GameMode::Mode::KLD);
        EXPECT_EQ(PresentTab(c.tab), c.main);
        EXPECT_EQ(PresentTabToSend(c.tab), c.main);
        GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
        EXPECT_EQ(PresentTab(c.tab), c.main);
        EXPECT_EQ(PresentTabToSend(c.tab), c.second);
    }
}

TEST(Times, endPresentsPassesAndTrainings) {
    Clock::setByHand(1'700'000'000'000);
    Node::Create("time")->AddComponent<RORUR::Common::Time::Manager>();
    engine::Loop::frame(0);
    RORUR::Common::Time::Manager::AddResponseTime(1'700'000'000'000, 0);
    double now = double(RORUR::Common::Time::Manager::clientTime()) / 1000;
    auto present = New<Home::SSvPresent>();
    EXPECT_FALSE(ExtIsExpired(present));  // it has no deadline
    present->limit_ts = now - 1;
    EXPECT_TRUE(ExtIsExpired(present));
    // A missing deadline means the opposite here: a present without one has not expired, a pass
    // without one is not valid. At the very moment of its limit a pass still counts.
    auto pass = New<SSvHeaderPremiumPass>();
    EXPECT_FALSE(IsValid(pass));
    pass->limit_ts = now;
    EXPECT_TRUE(IsValid(pass));

    Context::SetServerTm(1000);
    auto slot = New<HumanRsrc::SSvLoandealSlot>();
    EXPECT_EQ(ExtGetStatus(slot).status, SlotStatus::LockedButCantUnlock);
    slot->is_unlock = 1;
    EXPECT_EQ(ExtGetStatus(slot).status, SlotStatus::Open);
    slot->player_uniq_id = 5;
    slot->end_tm = 1000;
    EXPECT_EQ(ExtGetStatus(slot).status, SlotStatus::Home);
    slot->end_tm = 1060;
    EXPECT_EQ(ExtGetStatus(slot).estimateSec, 60);
    EXPECT_EQ(ExtGetDestinationName(slot), "???");
}

struct Reminders : engine::Device {
    std::string text;
    void remind(int id, const String& message, int64_t at) override {
        text += Format::text("{0}:{1}:{2} ", id, message, at / 1000);
    }
    void forget(int id) override { text += Format::text("-{0} ", id); }
};

TEST(Times, remindOfWhatTheServerSays) {
    Clock::setByHand(1'000'000);
    Reminders device;
    // The engine is handed a pointer to this local object, so it has to be taken out again before
    // the test returns.
    engine::Device::replace(&device);
    RORUR::Http::Response reply;
    reply.server_tm = 400;
    auto list =
        wire::fromJson<Common::HomeResponse>(R"({"notification": [{"msg_type": 7, "time": 1000, "msg": "a"}, {"msg_type": 8}]})");
    PerformLocalPush(list->notification, reply);
    // The reminders 1 and 2 are dropped first. The first note lies 1000 - 400 = 600 seconds ahead
    // of the server's time, which are added to the device's 1000 seconds. The second has no time
    // and sets no reminder.
    EXPECT_EQ(device.text, "-1 -2 7:a:1600 ");
    engine::Device::replace(nullptr);
}

struct Stock : ExchangeStock {
    int64_t end = 0;
    int held = 10;
    int64_t GetEndTime(int, int64_t) const override { return end; }
    int GetItemNum(int) const override { return held; }
};

TEST(Times, fillTheShopAgain) {
    Clock::setByHand(0);
    Context::SetServerTm(10'000);
    auto market = wire::fromJson<SSvMarket>(
        R"({"end_tm": 10000, "item_list": [{"item_recovery_sec": 1800, "item": {"id": 3}, "cost": {"id": 1, "num": 10}}]})");
    auto item = market->item_list[0];

    using enum DisableReason;
    struct {
        // A max of 0 means that there is no limit, so a rest of 0 does no harm then.
        int max, rest;
        // From 6400 on, a piece comes back every 1800 seconds: at 6400, 8200 and 10000, which
        // makes three and lifts a rest of -3 just to 0. An end of exactly 10000 has brought back
        // nothing yet.
        int64_t end;
        int held;
        // The limit is looked at before the price: with nothing left and 9 of the 10 needed, the
        // limit is named.
        DisableReason reason;
    } cases[] = {
        {0, 0, 0, 10, None},
        {5, 0, 0, 10, HitExchangeLimit},
        {5, 0, 10'000, 10, HitExchangeLimit},
        {5, 0, 6'400, 10, None},  // three have come back
        {5, -3, 6'400, 10, HitExchangeLimit},
        {5, 1, 0, 9, NotEnoughResource},
        {5, 0, 0, 9, HitExchangeLimit},
    };

    for (auto& c : cases) {
        Stock stock;
        stock.end = c.end;
        stock.held = c.held;
        item->max_num = c.max;
        item->rest_num = c.rest;
        EXPECT_EQ(ItemExchangeIsExchangeable(item, market, stock), c.reason) << c.end;
        EXPECT_EQ(ItemExchangeHasEven1Exchangeable(market, stock), c.reason == None);
    }

    Stock late;
    late.end = 6'400;
    item->max_num = 1;
    item->rest_num = item->item_recovery_sec = 0;
    EXPECT_EQ(ItemExchangeIsExchangeable(item, market, late), HitExchangeLimit);  // sold once only
    // The item itself is used up, so the answer hangs on the list filed under 3: a blank market
    // item there can be exchanged, an empty map offers nothing.
    EXPECT_TRUE(ItemExchangeHasEven1Exchangeable(item, market, {{3, {New<SSvMarketItem>()}}}, Stock()));
    EXPECT_FALSE(ItemExchangeHasEven1Exchangeable(item, market, {}, Stock()));
    EXPECT_EQ(ItemExchangeIsWithinLimitedPeriod(market), 0);
}

TEST(AutoScheduling, tellsThePanelWhileTheRunIsOn) {
    using namespace AutoScheduling;
    std::string seen;
    // Notes the status as it is during the call. The 3 in "8:3" shows that onDisabling is told
    // while the run still counts as on.
    auto note = [&](int what) { seen += Format::text("{0}:{1} ", what, int(GetAutoStatus())); };
    onEnabled = unbound([&](int fever) { note(fever); });
    onDisabling = unbound([&](REASON reason) { note(int(reason)); });
    EnableAutoScheduling(AutoStatus::EVENT_MATCH, 3);
    DisableAutoScheduling(Kind::EventMatch, REASON::CANCEL_CLICK);
    EXPECT_EQ(seen, "3:3 8:3 ");
    EXPECT_EQ(GetAutoStatus(), AutoStatus::DISABLE);

    EnableAutoScheduling(AutoStatus::EVENT_ARENA);
    SetAutoStartTimestamp(77);
    SetAutoStartTimestamp(88);
    EXPECT_EQ(AutoStartTimestamp(), 77);
    EnableAutoScheduling(AutoStatus::TOWER_REPEAT);
    EXPECT_EQ(GetAutoStatus(), AutoStatus::DISABLE);  // two at once
    DisableAutoScheduling(Kind::Arena, REASON::UNKNOWN);
    EXPECT_EQ(GetAutoStatus(), AutoStatus::TOWER_REPEAT);
    EXPECT_EQ(AutoStartTimestamp(), 0);
}

TEST(AutoScheduling, keepsTheOptionsOfEachRun) {
    using namespace AutoScheduling;
    EXPECT_EQ(Get(AutoStatus::TOWER_REPEAT, Option::StopProgress), 1);
    Set(AutoStatus::EVENT_CCT, Option::StopProgress, 0);
    EXPECT_EQ(Prefs::GetInt("cct_auto_stop_progress", 5), 0);
    Set(AutoStatus::EVENT_DAILY_MATCH, Option::UseDeckSelect, 1);
    EXPECT_EQ(Prefs::GetInt("event_daily_auto_use_deck_select"), 1);
    Context2::IsLockAutoDeckSelect = true;
    EXPECT_EQ(Get(AutoStatus::EVENT_DAILY_MATCH, Option::UseDeckSelect), 0);
    Context2::IsLockAutoDeckSelect = false;
    EXPECT_EQ(Get(AutoStatus::EVENT_DAILY_MATCH, Option::UseDeckSelect), 1);

    // Reading and writing back shows what was understood. Five numbers that fit an int are taken
    // as they are; a short list, a letter or an overflow turns the whole list into zeros.
    struct {
        const char *stored, *read;
    } cases[] = {
        {"8,9,10,1,2", "8,9,10,1,2"}, {"8,9,10", "0,0,0,0,0"}, {"8,9,x,1,2", "0,0,0,0,0"}, {"8,9,9999999999,1,2", "0,0,0,0,0"}};
    for (auto& c : cases) {
        Prefs::SetString("star_auto_select_card_priority", c.stored);
        SetStarAutoSelectCardPriority(StarAutoSelectCardPriority());
        EXPECT_EQ(Prefs::GetString("star_auto_select_card_priority"), c.read);
    }
    SetStarAutoStopCardTarget(Array<int>(10));
    EXPECT_EQ(StarAutoStopCardTarget().size(), 11);
}

}  // namespace
