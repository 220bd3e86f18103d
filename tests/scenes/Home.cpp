/*
 * Opens the home screen and what it leads to, the login bonus, the calendar and the review of the
 * year, and checks what appears in which order and when the screen can be used. A test first
 * shapes the sandbox world or fixes a reply and then opens HomeTop, because that screen asks for
 * what is due as it opens; later changes need another visit. goHome starts from a world with
 * nothing left to tell, while closeLate moves the app's time and the server's together to check
 * the energy. Counted loops end even if the awaited screen never comes.
 */
#include "api/Home.h"
#include "api/Club.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/League.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "api/SavedMission.h"
#include "common/RecordJson.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Window.h"
#include "framework/Localize.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/HomeResponse.h"
#include "model/open/Home.h"
#include "model/open/Start.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Mission.h"
#include "shell/connection/Http.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/scenes/Season.h"
#include "tools/Unattended.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;

// What waits on the first day: presents, and one piece of news a visit. Then the screen can be used.
TEST(Home, greetsWithAllThatIsDue) {
    open(New<Maintainance::Builder>());
    // Three won matches complete a mission, whose reward opens as ItemGetMulti once the login
    // bonus has been closed.
    server().visit([](sandbox::World& world) { world.did(sandbox::Deed::WonLeagueMatch, 3); });
    open(New<HomeTop::Builder>());
    EXPECT_EQ(current(), "LoginBonus.New");
    EXPECT_FALSE(usable("mCalendarIcon"));

    press("mOkBtnPi");
    EXPECT_EQ(current(), "LoginBonusItemList");
    press("mOkBtnPi");
    settle(60);
    EXPECT_EQ(current(), "ItemGetMulti");
    // The header names no mission while the reward is still open; the next one appears after it is
    // closed.
    EXPECT_EQ(shown("mMission"), "");

    press("mCloseBtnPi");
    settle(60);
    EXPECT_EQ(shown("mMission"), "選手に装備をつける");
    EXPECT_EQ(current(), "EventNoticeDialog");

    // Closes the news, checks that the screen is free, then opens home again, since the next piece
    // comes only with a new visit.
    auto comeBack = [] {
        press("mCloseBtnPi");
        settle(90);
        EXPECT_TRUE(usable("mCalendarIcon"));
        open(New<HomeTop::Builder>());
        settle(120);
    };
    comeBack();
    EXPECT_TRUE(usable("m3dBanner"));

    picture("notice_3d");
    comeBack();
    EXPECT_EQ(current(), "DramaHome");
    // The story has several steps with different buttons. Each round presses the first that can be
    // used and waits, and a round without one just waits.
    for (int i = 0; i < 20 && current() != "HomeTop"; ++i) {
        for (const char* next : {"btnText", "mBtnClosePi", "mBtnNextPi"})  // there is none while she points at something
            if (exists(next) && usable(next)) {
                press(next);
                break;
            }
        settle(60);
    }
    EXPECT_TRUE(usable("mCalendarIcon"));
    EXPECT_TRUE(usable("Scout"));
    picture("home");
}

// Refused, the bonus comes again next time, and the screen is free.
TEST(Home, isFreeWhenSomethingThatIsDueIsRefused) {
    answer("LoginStamp", R"({"res_code": 5, "msg": "No."})");
    open(New<HomeTop::Builder>());
    // Closes the message of the refusal, after which nothing else may hold the screen.
    press("OK");
    settle(60);
    EXPECT_TRUE(isHome());
    EXPECT_TRUE(usable("mCalendarIcon"));
    EXPECT_TRUE(usable("Shop"));
}

namespace {

// Nothing is left to tell.
void goHome(const std::function<void(sandbox::World&)>& change = {}) {
    open(New<Maintainance::Builder>());
    // The caller's change runs last, so it can override what is set here. Left empty, it is
    // skipped.
    server().visit([&](sandbox::World& world) {
        world->has_stamped = 1;
        world->notices = nullptr;
        world.career().guides_seen = {1};
        if (change) change(world);
    });
    open(New<HomeTop::Builder>());
    EXPECT_EQ(current(), "HomeTop");
}

}  // namespace

TEST(Home, isNotTroubledByNullRows) {
    goHome();
    // Filled by the callback through a reference, so it may be read only after settle() has let
    // the reply arrive.
    Ref<HttpRequest::Common::HomeResponse> home;
    Connection::Http::Request(HttpRequest::Common::HomeRequest::Create(0),
        [&](auto& reply, int, auto&) { home = reply.template as<HttpRequest::Common::HomeResponse>(); });
    settle();
    std::string reply(wire::toJson(*home));
    // The closing brace becomes a comma so that more fields can follow: {"a":1} turns into {"a":1,
    // and the text added below ends with its own brace.
    reply.back() = ',';
    answer("Home", reply + R"("premium_pass_list":[null],"menu_badge_list":[null],"mission_list":[null]})");
    open(New<HomeTop::Builder>());
    EXPECT_TRUE(usable("mCalendarIcon"));
}

TEST(Home, survivesAReplyThatComesAfterItHasGone) {
    goHome();
    auto news = wire::fromJson<HttpRequest::SSvMenuBadge>(R"({"info":{"num":1}})");
    news->menu_badge_type = GameDef::MENU_BADGE_TYPE_GLOBAL_GM_NEWS;
    Context::SetBadgeInfo({news});
    // Holds the reply back long enough for the scene to change while the request is still open.
    RORUR::Http::Request::waitTime = 2;
    press("mBtnInfo");
    // Home is blocked while it waits for the reply.
    EXPECT_FALSE(usable("mEventIcon"));
    New<Maintainance::Builder>()->ChangeScene();
    // Far longer than the reply is held back, so it arrives when home is gone, and must neither
    // fail nor bring home back.
    settle(300);
    EXPECT_EQ(lastSent().substr(0, 18), "UserBadgeViewedSet");
    EXPECT_EQ(current(), "Maintainance");
}

namespace {

void spendAllEnergy(sandbox::World& world, sandbox::Career& career) {
    career.resource->sche_en = 0;
    // Recovery counts from this moment. With an older time, points would come back at once and the
    // energy wouldn't stay at 0.
    career.energy_at = world.now();
}

// Closes a window after four minutes, in which a point has come back. The header's energy has to go on as if it hadn't been open.
void closeLate(const char* button, int gained = 0) {
    constexpr int kOpen = 240, kEach = 180;  // seconds
    // The countdown as it stood when the window opened, taken before any time passes.
    int64_t before = Context::GetTimeEstimate();
    pass(kOpen);
    // pass() moves only the app's time, so the server's world is advanced by the same amount;
    // otherwise the two would disagree about the energy.
    server().visit([](sandbox::World& world) { world.advance(kOpen); });
    press(button);
    settle(60);
    // 240 seconds hold one full span of 180, so one point has come back. gained is what the window
    // itself brought: a refill of 50 makes 51.
    EXPECT_EQ(Context::GetResourceInfo()->sche_en, 1 + gained);
    // The other 60 seconds already count towards the next point. If 180 were left at first, 180 +
    // 180 - 240 = 120 are left now; two seconds are allowed for the closing.
    EXPECT_NEAR(Context::GetTimeEstimate(), before + kEach - kOpen, 2);
}

}  // namespace

TEST(Home, energyComesBackWhileARewardIsLookedAt) {
    // The time is set by hand before home opens, so that the countdown starts from a known moment.
    Clock::setByHand(1'700'000'000'000);
    openHome([](sandbox::World& world) {
        world.did(sandbox::Deed::WonLeagueMatch, 3);
        spendAllEnergy(world, world.career());
    });
    EXPECT_EQ(current(), "ItemGetMulti");
    closeLate("mCloseBtnPi");
}

TEST(Home, energyAlsoComesBackInTheSecondCareerWhileAMessageIsRead) {
    constexpr int kRefill = 50;
    Clock::setByHand(1'700'000'000'000);
    secondHomeAt(10);
    server().visit([](sandbox::World& world) {
        auto& second = world.career(sandbox::Mode::Second);
        spendAllEnergy(world, second);
        second.items = nullptr;  // without drinks, he is offered a refill at once
    });
    open(New<HomeTop::Builder>());
    settle(90);
    press("mStaminaGauge");
    press("OK");
    EXPECT_EQ(lastSent().substr(0, 29), "ZIzavUserAddScheduleEnByCP.do");
    // The refill has been granted when its message opens, and one more point comes back while it
    // is read.
    closeLate("OK", kRefill);
}

TEST(Calendar, showsTheSeasonAndLeadsOnWithEnoughEnergy) {
    // Without energy and without items the next game can't start, so the calendar has to offer a
    // refill.
    goHome([](sandbox::World& world) {
        world.career().resource->sche_en = 0;
        world.career().items = nullptr;
    });
    press("mCalendarIcon");
    EXPECT_EQ(shown("mMonthNumTxt"), "6月");
    EXPECT_EQ(shown("mMonthTxt"), "June");
    EXPECT_EQ(shown("mResultTxt", 1), " - ") << "not yet played";
    // The current month is shown already, so there is nothing to return to. After a turn to the
    // month before, the same button leads back.
    EXPECT_FALSE(usable("mResetButton"));
    press("mPrevBtn");
    EXPECT_NE(shown("mResultTxt", 1).find(" - "), std::string::npos);
    press("mResetButton");
    EXPECT_EQ(shown("mMonthNumTxt"), "6月");

    press("mNextGameBtn");
    EXPECT_EQ(current(), "Dialog") << "there is no energy, and no item that gives some";
    press("OK");
    EXPECT_EQ(lastSent().substr(0, 24), "UserAddScheduleEnByCP.do");
    // The first back leaves what the refill opened, the second the calendar.
    press("back");
    press("back");
    EXPECT_EQ(current(), "HomeTop");
}

TEST(Calendar, opensWithTheLastOfTwoEqualMonths) {
    // The entry at index 11 gets the current month too, so two entries match. Were the first one
    // chosen, there would still be a month to turn forward to.
    goHome([](sandbox::World& world) { world.career().club->calendar_list[11]->month = world.career().club->month; });
    press("mCalendarIcon");
    EXPECT_TRUE(usable("mPrevBtn") && !usable("mNextBtn"));
}

// Once the player has seen all that is due.
TEST(Calendar, isOpenedByAGameThatGoesOnByItself) {
    goHome();
    // Switched on after the first visit, so home is opened once more to act on it.
    AutoScheduling::EnableAutoScheduling(AutoScheduling::AutoStatus::KLD_LEAGUE);
    open(New<HomeTop::Builder>());
    EXPECT_TRUE(Unattended::runUntil([] { return current() == "ScheduleProgressCalendar"; })) << "at " << current();
}

TEST(Calendar, isReachedPastTheRewardOfAFirstWin) {
    constexpr int kFirstWin = 313, kForTicket = 302;  // missions
    goHome();

    server().visit([](sandbox::World& world) {
        auto& missions = sandbox::missionsOf(world);
        // A copy serves as the template, so the original mission stays as it is. The mission with
        // that id has to exist, for the result is used without a check.
        auto win = clone(*missions.find([](auto& mission) { return mission->id == kForTicket; }));
        win->id = kFirstWin;
        win->category = GameDef::MISSION_CATEGORY_MAIN;
        win->status = GameDef::MISSION_VIEW_STATUS_CLEAR;
        // Placed first and already cleared, so its reward is due as soon as home opens.
        missions.insert(0, win);
    });

    AutoScheduling::EnableAutoScheduling(AutoScheduling::AutoStatus::KLD_LEAGUE);
    open(New<HomeTop::Builder>());
    bool isRewarded = false;
    // Looks every ten frames, up to 2000 in all. The reward may be gone again by the end, so
    // having seen it once is remembered.
    for (int i = 0; i < 200 && current() != "ScheduleProgressCalendar"; ++i) {
        settle(10);
        isRewarded |= current() == "TutorialReward";
    }

    EXPECT_TRUE(isRewarded);
    EXPECT_EQ(current(), "ScheduleProgressCalendar");
}

// Cards of any length have pages; whoever leaves one sees what he has got today.
TEST(LoginBonus, hasARowForEveryPass) {
    auto bonus = New<LoginBonus::New_::Builder>();
    // The formatter would take braces for placeholders, so the opening one is passed in as {0},
    // and the list comes as {2} and brings the last closing brace with it.
    for (int i = 0; i < 4; ++i)
        bonus->mStampResultList.add(wire::fromJson<HttpRequest::Home::SSvLoginStampResult>(
            std::string(Format::text(R"({0}"type": 11, "name": "Pass {1}", {2})", "{", i + 1,
                R"("all_item_list": [{"state": 2, "date": "3 days", "prize_list": [{"prize": {"type": 4, "num": 9}}]}]})"))));
    open(bonus);
    picture("passes");
    // Rows count from zero, so row 3 holds the fourth pass.
    EXPECT_EQ(shown("mPassTxt", 3), "Pass 4");
    EXPECT_EQ(flaws(), "");
}

// Of four days, each but the last leads to the next.
TEST(LoginBonus, hasArrowsBetweenTheDaysOfAnOlderCard) {
    auto card = wire::fromJson<HttpRequest::Home::SSvLoginStampResult>(R"({"type": 1, "dialog_type": 1, "name": "Week"})");
    // Days 1 and 2 get state 3, received; day 3 gets 2, today; day 4 gets 1, still to come. {3} is
    // a closing brace, used three times for the two nested prizes and the day.
    for (int day = 1; day <= 4; ++day)
        card->item_list.add(wire::fromJson<HttpRequest::Home::SSvLoginStampItem>(std::string(
            Format::text(R"({0}"state": {1}, "date": "Day {2}", "prize": {0}"prize": {0}"type": 4, "num": 9{3}{3}{3})", "{",
                day < 3    ? 3
                : day == 3 ? 2
                           : 1,
                day, "}"))));
    auto bonus = New<LoginBonus::New_::Builder>();
    bonus->mStampResultList = {card};
    open(bonus);
    settle(60);
    picture("older_card");
    // Arrow 2 leads from day 3 to day 4, and after day 4 there is none.
    EXPECT_TRUE(usable("mArrows", 2));
    EXPECT_FALSE(usable("mArrows", 3));
    EXPECT_EQ(flaws(), "");
}

TEST(LoginBonus, showsItsDaysInPagesAndThenTheReward) {
    auto card = New<HttpRequest::Home::SSvLoginStampResult>();
    card->type = 1;
    card->name = "Month";
    // Index 16 is today, so today is Day 17 with a prize of 100 * 17 = 1700, the amount looked for
    // at the end.
    for (int i = 0; i < 30; ++i) {
        auto day = New<HttpRequest::Home::SSvLoginStampAllItem>();
        day->date = Format::text("Day {0}", i + 1);
        day->state = i < 16 ? 3 : i == 16 ? 2 : 1;
        day->prize_list = {New<HttpRequest::SSvPrizeDialogCell>()};
        day->prize_list[0]->prize = New<HttpRequest::SSvPrize>();
        day->prize_list[0]->prize->type = 4;
        day->prize_list[0]->prize->num = 100 * (i + 1);
        card->all_item_list.add(day);
    }

    int closed = 0;
    auto bonus = New<LoginBonus::New_::Builder>();
    bonus->mStampResultList = {card};
    // The callback refers to a local variable, so the window has to be closed before the test
    // ends.
    bonus->mOnCloseClickedCb = unbound([&] { ++closed; });
    open(bonus);

    // A page holds 15 days: the first starts at Day 1, the second at Day 16. Today is on the
    // second, which is also the last, so there is no next page.
    EXPECT_NE(shown("mItems", 0).find("Day 16"), std::string::npos) << "the page of today";
    EXPECT_FALSE(usable("mNextDayBtn"));
    press("mDateText", 2);
    EXPECT_EQ(current(), "LoginBonusItemList") << "the whole cell can be tapped";
    press("back");

    press("mPrevDayBtn");
    EXPECT_NE(shown("mItems", 0).find("Day 1"), std::string::npos);
    EXPECT_FALSE(usable("mDateText", 2)) << "received already";
    // Leaving the card from any page shows today's reward first; the callback runs only when that
    // is closed too.
    press("back");
    EXPECT_EQ(current(), "LoginBonusItemList");
    EXPECT_NE(shown("mItemList").find("1,700"), std::string::npos);
    EXPECT_EQ(closed, 0);

    press("back");
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(current(), "TestStart");
}

TEST(ReviewYear, comesAfterTheNewLeaguesAndHasTwoCleanPages) {
    goHome();
    for (int language : Base::Localize::kLanguages) {
        // Set before the page opens, so that its texts are built in this language.
        Base::Localize::Manager::SetLanguage(language);
        open(New<ReviewYear::Builder>());
        settle(60);
        // The new leagues come first and are tapped away, nine taps at most. The language in the
        // messages tells which round has failed.
        for (int i = 0; i < 9 && current() != "ReviewYear"; ++i) press("mTapArea");
        EXPECT_EQ(flaws(), "") << language;
        press("mBtns", 1);
        EXPECT_EQ(flaws(), "") << language;
    }
}
