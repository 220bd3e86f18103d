/*
 * Tests the rules of the game by playing the client: requests go in through ask, and the replies
 * and the saved state are compared with what is expected. Where a state would take long to reach
 * by requests, a test writes it into the World directly or inside world.transact, then moves the
 * clock with world.advance. Much of what home tells has to be acknowledged before it goes away, so
 * the fixture offers visit, which does this, while a plain HomeRequest leaves the news unread. A
 * HomeRequest with 0 is a player at home, one with 1 a season that goes on without him.
 */
#include "api/Common.h"
#include "api/Dbg.h"
#include "api/FwInAppPurchase.h"
#include "api/MasterIds.h"
#include "api/Match.h"
#include "api/SavedGlobalMenu.h"
#include "api/SavedMission.h"
#include "api/Shop.h"
#include "api/Team.h"
#include "api/TeamEdit.h"
#include "api/User.h"
#include "api/ZIzavTeamEdit.h"
#include "common/Digest.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Mission.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Shop.h"
#include "sandbox/server/rules/Sponsors.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Wear.h"
#include "tests/sandbox/Ask.h"

#include <gtest/gtest.h>

using namespace Palvo::HttpRequest;
using namespace sandbox;

namespace {

// GoogleTest builds a new Rules for each test, so changes to the World object don't carry over
// from one test to the next.
struct Rules : testing::Test {
    World world{files::dataFolder() + "/worlds"};
    Rules() { world.create(); }

    // Searches anew by id on each call, so it also works after a test has replaced the list. The
    // result is a reference into the saved missions: assigning to it changes the account.
    Mission& mission(int id) { return rowOf(missionsOf(world), &Mission::id, id); }
    // Whether somebody answers the call, if only by refusing it.
    static bool isAnswered(const RORUR::Http::Request& request, World& world) {
        // Only a Refusal is caught. Any other exception leaves this function and fails the test
        // that called it.
        try {
            reply(request, world);
        } catch (const Refusal& refusal) {
            return !refusal.message.contains(".do");  // else it names the call that nobody knows
        }
        return true;
    }
    // Goes home and reads what it tells.
    Ref<Common::HomeResponse> visit() {
        // The reply is fetched before anything is acknowledged, so the caller still sees in it all
        // that this visit told.
        auto home = ask(world, Common::HomeRequest(0));
        // The stamp comes first because other news is held back while the login bonus is open.
        if (home->is_login_bonus) ask(world, Home::LoginStampRequest());
        for (auto& notice : home->notice_dialog_list) ask(world, Home::UserNoticeDialogReadRequest(notice->notice_dialog_id));
        for (auto* list : {&home->event_notice_dialog_list, &home->campaign_notice_dialog_list})
            for (auto& news : *list) ask(world, Common::EventCommonNoticeDialogReadRequest(news->notice_type, news->notice_val));
        if (auto& entry = home->group_ranking_entry_dialog)
            ask(world, Common::EventCommonNoticeDialogReadRequest(entry->notice_type, entry->notice_val));
        return home;
    }
    // Goes home several times, since each visit tells one thing at the most.
    int timesTold(int SSvClubInfo::*news) {
        // Adds up the flag over eight visits. A result of 1 means that it was set once and then
        // cleared; a flag that never clears would give 8.
        int times = 0;
        for (int i = 0; i < 8; ++i) times += (*visit()->club_info).*news;
        return times;
    }
};

TEST_F(Rules, everyTwinIsAnsweredLikeItsMainCallAndLeavesTheMainCareerAlone) {
    // Each twin is kept with whether its main call was answered, since a twin has to answer only
    // where the main call does.
    std::vector<std::pair<const wire::Table*, bool>> twins;
    auto isCallAnswered = [&](const wire::Table& call) {
        Ref<RORUR::Http::Request> request = static_cast<RORUR::Http::Request*>(call.make());
        return isAnswered(*request, world);
    };
    // The table of calls ends with a null pointer. Entries without a call or without a twin are
    // passed over.
    for (auto* table = wire::kTables; *table; ++table)
        if ((*table)->call && (*table)->call->twin) twins.emplace_back((*table)->call->twin, isCallAnswered(**table));
    // Guards against a loop that finds hardly any twins and so passes without testing much.
    ASSERT_GE(twins.size(), 74u);
    // Taken after the main calls, which may change the main career, and before the twins, which
    // must not.
    std::string before = wire::toJson(world.career());
    for (auto [twin, isMainAnswered] : twins)
        if (isMainAnswered) EXPECT_TRUE(isCallAnswered(*twin)) << twin->name;
    EXPECT_EQ(wire::toJson(world.career()), before);

    // The same separation seen from the other side: the new name reaches the second career and not
    // the main one.
    EXPECT_EQ(ask(world, ZIzavTeamEdit::ZIzavTeamEditNameSetRequest("Second"))->name, "Second");
    EXPECT_EQ(world.career(Mode::Second).club->club_name, "Second");
    EXPECT_NE(world.career().club->club_name, "Second");
}

TEST_F(Rules, everyCallThatTheClientSendsIsAnswered) {
    // Nothing in the client sends these: they belong to older games and to the maker's own builds.
    const std::set<std::string_view> unsent = {"HRPlayerOffer.do", "HRPlayerOfferExec.do", "HRPlayerOfferGachaExec.do",
        "HRPlayerOfferGachaList.do", "HRPlayerOfferListCancel.do", "HRPlayerScoutContinueView.do", "HRPlayerTryout.do",
        "HRPlayerTryoutPassExec.do", "HRScoutOffer.do", "HRScoutOfferExec.do", "RegistPellaId.do",
        "TeamPlayerExtendContinueView.do", "TeamPlayerExtendExec.do", "TeamPlayerExtendList.do", "dbg/DbgLogin.do",
        "dbg/DbgRegistAccount.do"};
    // Calls of the tutorial go to an account that is in the middle of it, the others to the
    // fixture's account.
    World newcomer(files::dataFolder() + "/newcomers");
    beginTutorial(newcomer);
    std::set<std::string_view> unanswered;
    for (auto* table = wire::kTables; *table; ++table) {
        if (!(*table)->call) continue;
        std::string_view path = (*table)->call->path;  // two classes can have the same
        auto request = requestFor(path);
        wire::readJson(R"({"goal_ridx": -1})", *request);  // or developers' matches would be searched for a goal of the keeper
        bool isOfTutorial = path.starts_with("tutorial/");
        if (!isAnswered(*request, isOfTutorial ? newcomer : world)) unanswered.insert(path);
    }
    // Comparing whole sets works both ways: a call that loses its answer fails here, and so does a
    // listed one that gains an answer.
    EXPECT_EQ(unanswered, unsent);
}

TEST_F(Rules, whoBuysIsOfAgeFromHisBirthdayOn) {
    using RORUR::HttpRequest::InAppPurchase::UserAgeChangeExecRequest;
    for (bool isTomorrow : {false, true}) {
        // DateTime takes milliseconds and an offset; nine hours make it the date in Japan. Who
        // turned 18 today has no limit (0), who turns 18 tomorrow still has one.
        DateTime day(int64_t((world.now() + isTomorrow * kDay) * 1000), 9 * kHour);
        EXPECT_EQ(ask(world, UserAgeChangeExecRequest(day.year() - 18, day.month(), day.day()))->limit > 0, isTomorrow);
    }
}

TEST_F(Rules, aMinorsPurchasesOfAMonthAreAddedUp) {
    using namespace RORUR::HttpRequest::InAppPurchase;
    // Makes the user about twelve years old. One purchase of this product fits into the limit for
    // that age, a second one in the same month doesn't.
    world->birth_year = DateTime(int64_t(world.now() * 1000), 9 * kHour).year() - 12;
    auto isRefused = [&] { return ask(world, CpBuyCheckRequest({.product_id = "palvo.cp.3200"}))->is_cpbuy_error != 0; };
    EXPECT_FALSE(isRefused());

    CompleteIapPurchaseGoogleRequest paid;
    // The receipt is JSON in Base64; the product in it is what gets added to the month's sum.
    paid.receipt_data = digest::toBase64(R"({"product_id": "palvo.cp.3200", "transaction_id": "1"})");
    ask(world, paid);
    EXPECT_TRUE(isRefused());
    // Thirty days later the first purchase no longer counts.
    world.advance(30 * kDay);
    EXPECT_FALSE(isRefused());
}

TEST_F(Rules, aPassBringsAPresentOnEachOfItsDays) {
    constexpr int kDays = 30;
    visit();
    world.transact(Mode::Main, [&] { grantPass(world, kPremiumPass); });
    // Visits on 35 days in a row for a pass of 30: the five extra days show that the presents
    // stop.
    for (int day = 0; day < kDays + 5; ++day) {
        world.advance(kDay);
        visit();
    }
    String pass = passKind(kPremiumPass).name;
    // Presents from other sources pile up over these days too, so only those that give the pass as
    // their cause are counted.
    EXPECT_EQ(waitingPresents(world).where([&](auto& present) { return present->msg_cause == pass; }).size(), kDays);
}

TEST_F(Rules, repliesNameWhatTheGamesServiceHonours) {
    auto achieved = [&] { return ask(world, Common::HomeRequest(0))->achievement_list; };
    int before = achieved().size();
    // Nine wins leave the list as it was; the single one below makes ten and brings the
    // achievement.
    world.did(Deed::WonLeagueMatch, 9);
    EXPECT_EQ(achieved().size(), before);
    world.did(Deed::WonLeagueMatch);
    EXPECT_EQ(achieved().last()->id, SocialAchievementDef::LEAGUE_10_WINS);
}

TEST_F(Rules, timeBringsEnergyTheBonusAndDailyMissions) {
    constexpr int kDailyMission = 401, kLastingMission = 601;  // both count matches
    int energy = ask(world, Common::HomeRequest(0))->resource->sche_en;
    // Ten minutes are worth three points of energy.
    world.advance(10 * kMinute);
    EXPECT_EQ(ask(world, Common::HomeRequest(0))->resource->sche_en, energy + 3);
    ask(world, Home::LoginStampRequest());
    // Uses up one of the day's refills for CP, so that the 0 expected on the next day shows a real
    // reset.
    ask(world, Common::UserAddScheduleEnByCPRequest());
    // One match completes the daily mission and counts 1 for the lasting one. A day later the
    // daily mission is open again, while the lasting one still stands at 1.
    ask(world, Match::MatchLeagueMatchExecRequest(1, 0, 0));
    EXPECT_EQ(mission(kDailyMission).status, GameDef::MISSION_VIEW_STATUS_CLEAR);
    EXPECT_EQ(mission(kLastingMission).cond_cur_val, 1);

    world.advance(kDay);
    auto home = ask(world, Common::HomeRequest(0));
    EXPECT_EQ(home->is_login_bonus, 1);
    EXPECT_EQ(home->sche_en_recovery_info->cp_cur_num, 0);
    EXPECT_EQ(mission(kDailyMission).status, GameDef::MISSION_VIEW_STATUS_PLAYING);
    EXPECT_EQ(mission(kLastingMission).cond_cur_val, 1);
}

TEST_F(Rules, laterMissionsReachOldAccountsAndCountWhatWasDone) {
    constexpr int kTenSignings = 502, kTwoHundredWins = 514;
    world.transact(Mode::Main, [&] { world.did(Deed::WonMatch, 60); });
    // Taking the mission out of the list imitates an account made before it existed. The 60 wins
    // are already recorded by then.
    missionsOf(world) = missionsOf(world).where([](auto& one) { return one->id != kTwoHundredWins; });
    mission(kTenSignings).dest_type = GameDef::DESTINATION_TYPE_HR_PLAYERLIST;  // as it was when the account was made
    int number = missionsOf(world).size();
    // Two days rather than one, because the missing mission must be added once and not again on
    // the second day.
    for (int day = 0; day < 2; ++day) {
        world.advance(kDay);
        ask(world, Common::HomeRequest(0));
    }
    EXPECT_EQ(missionsOf(world).size(), number + 1);
    // The new mission starts from the recorded wins, not from zero.
    EXPECT_EQ(mission(kTwoHundredWins).cond_cur_val, 60);
    EXPECT_EQ(mission(kTenSignings).dest_type, GameDef::DESTINATION_TYPE_HR_GACHALIST);
}

TEST_F(Rules, whoStaysAwayIsWelcomedOnce) {
    // Gives the types of the cards that a login shows after so many days away, with a 0 at the end
    // if a story came along.
    auto typesAfter = [&](int days) {
        world.advance(days * kDay);
        auto reply = ask(world, Home::LoginStampRequest());
        auto types = reply->stamp_result_list.map([](auto& card) { return card->type; });
        if (reply->skit) types.add(0);
        return std::vector<int>(types.begin(), types.end());
    };
    constexpr int kUsual = GameDef::LOGIN_STAMP_TYPE_CONTINUE, kBeginner = GameDef::LOGIN_STAMP_TYPE_BEGINNER,
                  kComeback = GameDef::LOGIN_STAMP_TYPE_COMEBACK;
    EXPECT_EQ(typesAfter(0), std::vector({kUsual}));
    EXPECT_EQ(typesAfter(1), std::vector({kUsual, kBeginner}));
    // A week away brings the comeback card and its story. On the next day the card goes on without
    // the story, and a second week away brings both again.
    EXPECT_EQ(typesAfter(7), std::vector({kUsual, kBeginner, kComeback, 0}));
    EXPECT_EQ(typesAfter(1), std::vector({kUsual, kBeginner, kComeback}));
    EXPECT_EQ(typesAfter(7), std::vector({kUsual, kBeginner, kComeback, 0})) << "his card begins anew";
}

TEST_F(Rules, whatIsToldOnceWaitsUntilTheLoginBonusIsOver) {
    ask(world, Common::HomeRequest(0));
    world->title_ids.add(2);
    // The stamp isn't asked for here, so the login bonus stays open and the new title has to wait,
    // however often home is opened.
    for (int closed = 0; closed < 2; ++closed) EXPECT_TRUE(ask(world, Common::HomeRequest(0))->user_title_list.empty());
    int told = 0;
    for (int i = 0; i < 8; ++i) told += visit()->user_title_list.size();
    EXPECT_EQ(told, 1);
}

TEST_F(Rules, howAMatchHasEndedIsNewsOnlyForWhoHasNotSeenIt) {
    // Doesn't mark the notice as read, so it can only vanish because the result was looked at.
    auto news = [&] {
        auto notices = ask(world, Common::HomeRequest(0))->notice_dialog_list;
        return notices.where([](auto& notice) { return notice->notice_dialog_id == kMatchNotice; });
    };
    ask(world, Match::MatchLeagueMatchExecRequest(1, 0, 1));
    auto& goals = world.played->match.goals;
    // Stops the test if there is no notice, since the next line reads the first one.
    ASSERT_EQ(news().size(), 1);
    EXPECT_TRUE(news()[0]->text.contains(Format::text("{0} - {1}", goals[0], goals[1])));

    // Asking for the result counts as having seen it.
    ask(world, Match::MatchLeagueMatchResultRequest());
    EXPECT_TRUE(news().empty());
}

TEST_F(Rules, oneFullSquadHoldsUpNoOtherPrize) {
    constexpr int kBringsPlayer = 511, kBringsCp = 501;
    world.transact(Mode::Main, [&] {
        // Both missions are ready to be claimed, and the squad is then filled to its limit, so the
        // prize of the first has nowhere to go.
        for (int id : {kBringsPlayer, kBringsCp}) mission(id).status = GameDef::MISSION_VIEW_STATUS_CLEAR;
        while (world.career().players.size() < kMostPlayers) sign(world, playerOf(world.master(), kFirstPlayerId));
    });
    EXPECT_THROW(ask(world, Home::MissionGetPrizeRequest(kBringsPlayer)), Refusal);

    int cp = world->cp;
    int waiting = waitingPresents(world).size();
    // Claiming everything at once behaves differently from the single claim above: the CP are paid
    // out, and one prize goes to the presents instead of causing a refusal.
    ask(world, Home::MissionGetAllPrizeRequest(GameDef::MISSION_CATEGORY_ACHIEVE));
    EXPECT_GT(world->cp, cp);
    EXPECT_EQ(waitingPresents(world).size(), waiting + 1);
}

TEST_F(Rules, theLastLoginOfACardBringsAllThatItShows) {
    // With 29 stamps, the next login is the last of the card. Both prizes shown for that day must
    // arrive, not just the first.
    world->stamps = 29;
    int before = waitingPresents(world).size();
    auto days = ask(world, Home::LoginStampRequest())->stamp_result_list[0]->all_item_list;
    EXPECT_EQ(days.last()->prize_list.size(), 2);
    EXPECT_EQ(waitingPresents(world).size(), before + 2);
}

TEST_F(Rules, eachChampionshipIsAnnouncedOnce) {
    auto told = [&] {  // the championship that a few visits announce; 0: none
        int championship = 0;
        // Home spreads its news over several visits, so one look could miss the announcement.
        for (int i = 0; i < 6; ++i) {
            auto home = visit();
            for (auto& news : home->event_notice_dialog_list)
                if (news->event_type == GameDef::BATTLE_EVENT_TYPE_PVP_CS_ENTRY) {
                    championship = news->notice_val;
                    EXPECT_EQ(news->event_end_ts, 0) << "the end of the entries isn't that of the championship";
                }
        }
        return championship;
    };
    EXPECT_EQ(told(), 0) << "the first day has greetings enough";

    world.advance(7 * kDay);
    int news = told();
    EXPECT_GT(news, 0);
    // Without a step of the clock the same championship isn't announced again; a week later a
    // higher number shows that it is the next one.
    EXPECT_EQ(told(), 0);
    world.advance(7 * kDay);
    EXPECT_GT(told(), news);
}

TEST_F(Rules, newsWaitWhileTheSeasonGoesOnByItself) {
    ask(world, Common::HomeRequest(0));
    world->backgrounds.add(3);
    // This request must neither tell the news nor use it up: the visit after it still finds the
    // bonus and the notices, and the background follows later.
    auto away = ask(world, Common::HomeRequest(1));
    EXPECT_TRUE(away->notice_dialog_list.empty() && !away->guide_home && !away->group_ranking_entry_dialog);
    EXPECT_EQ(away->is_login_bonus + away->club_info->is_new_dialog_clubhouse_background, 0);
    auto back = visit();
    EXPECT_TRUE(back->is_login_bonus && !back->notice_dialog_list.empty());
    EXPECT_FALSE(back->club_info->is_new_dialog_clubhouse_background) << "one piece of news a visit";
    EXPECT_EQ(timesTold(&SSvClubInfo::is_new_dialog_clubhouse_background), 1);
}

TEST_F(Rules, theWeeksOffersAreShownOnceWhenNothingElseIsNew) {
    auto visitWith = [this](int energy) {
        world.transact(Mode::Main, [&] {
            // Comes before the energy is set, so that whatever it brings up to date can't change
            // the value chosen here.
            world.catchUp();
            world.career().resource->sche_en = energy;
        });
        return this->visit();
    };

    constexpr int kOfAWeek = 10;
    int shown = 0;
    for (int visit = 0; visit < 40; ++visit) {
        // Four visits make a day. Visit 28 is thus the first after seven full days, 28 / 4 = 7,
        // which is the earliest that the loop accepts.
        if (visit && visit % 4 == 0) world.advance(kDay);
        auto home = visitWith(0);
        if (!home->limited_offer || !home->limited_offer->skit) continue;
        ++shown;
        EXPECT_GE(visit, 28) << "not in the first week";
        EXPECT_TRUE(home->notice_dialog_list.empty() && home->event_notice_dialog_list.empty() && !home->guide_home);
        // With enough energy for matches the story is held back, and with none it comes again,
        // because it hasn't been seen to its end yet.
        EXPECT_FALSE(visitWith(kOfAWeek)->limited_offer->skit) << "nobody is kept from his next match";
        EXPECT_TRUE(visitWith(0)->limited_offer->skit) << "the game was closed during the story";
        ask(world, Shop::ShopLimitedOfferRequest());  // where the story ends
    }
    EXPECT_EQ(shown, 1);
}

TEST_F(Rules, aLookSettlesWhatTheFooterMarks) {
    // A tab without an entry in the list counts as 0, the same as an entry with nothing to mark.
    auto count = [&](int tab) {
        auto home = ask(world, Common::HomeRequest(0));
        auto* mark = home->menu_badge_list.find([&](auto& one) { return one->menu_badge_type == tab; });
        return mark ? (*mark)->info->num : 0;
    };
    constexpr int kMenu = GameDef::MENU_BADGE_TYPE_GLOBAL_MENU, kShop = GameDef::MENU_BADGE_TYPE_HOME_SHOP, kPass = 1;
    int before = count(kMenu);
    // Two things happen at once, but the menu's mark rises by one only: the new pass adds nothing
    // to it.
    world.transact(Mode::Main, [&] {
        tellSecretary(world, GameDef::SECRETARY_INFO_TYPE_FANSERVICE_FIN);
        grantPass(world, kPass);
    });
    EXPECT_EQ(count(kMenu), before + 1);

    ask(world, User::UserSecretaryInfoListRequest());
    EXPECT_EQ(count(kMenu), 0);
    EXPECT_EQ(count(kShop), 0);
    world.advance(27 * kDay);
    EXPECT_EQ(count(kShop), 1) << "the pass ends soon";
    // Opening the page of the passes clears the shop's mark, although the pass still ends soon.
    ask(world, Shop::ShopPremiumPassRequest());
    EXPECT_EQ(count(kShop), 0);
}

TEST_F(Rules, aReportThatReplacesOneAlreadyReadHidesNoOther) {
    auto replaceSomebody = [&] {
        auto standIn = New<StandIn>();
        standIn->name = standIn->stands_for = "Kato";
        world.transact(Mode::Main, [&] { reportStandIns(world, {standIn}); });
    };
    auto look = [&] { ask(world, User::UserSecretaryInfoListRequest()); };
    auto unread = [&] { return world.ofCareer<SavedReports>().unread; };

    look();
    // The second report replaces one that is still unread, so the count stays at 1.
    replaceSomebody();
    replaceSomebody();
    EXPECT_EQ(unread(), 1);

    look();
    world.transact(Mode::Main, [&] { tellSecretary(world, GameDef::SECRETARY_INFO_TYPE_FANSERVICE_FIN); });
    // Here the replaced report had been read. The new one has to count as unread next to the
    // other, 1 + 1 = 2.
    replaceSomebody();
    EXPECT_EQ(unread(), 2);
}

TEST_F(Rules, aCupBringsABackgroundForAWeek) {
    constexpr int kParade = 5;
    auto parade = [&] { return ask(world, User::ClubhouseBackgroundRequest())->clubhouse_background_list.last(); };
    auto background = [&] { return ask(world, Common::HomeRequest(1))->club_info->bg_type_clubhouse; };
    EXPECT_TRUE(parade()->is_lock);
    // A background that is still locked can't be chosen.
    EXPECT_THROW(ask(world, User::ClubhouseBackgroundSetRequest(kParade)), Refusal);

    world.transact(Mode::Main, [&] { world.did(Deed::WonCup); });
    EXPECT_EQ(timesTold(&SSvClubInfo::is_new_dialog_clubhouse_background), 1);
    EXPECT_EQ(parade()->days_left, 7);
    ask(world, User::ClubhouseBackgroundSetRequest(kParade));
    world.advance(6 * kDay);
    EXPECT_EQ(background(), kParade);
    EXPECT_EQ(world.career().club->bgm_type, 2) << "it has music of its own";

    // One day of the loan is left. The second cup sets it back to seven days and doesn't add to
    // the rest, which would make eight.
    world.transact(Mode::Main, [&] { world.did(Deed::WonCup); });
    EXPECT_EQ(timesTold(&SSvClubInfo::is_new_dialog_clubhouse_background), 0) << "another cup only makes the loan longer";
    EXPECT_EQ(parade()->days_left, 7);

    world.advance(7 * kDay);
    // This request is made with 1, so it puts the usual background back but leaves the news of the
    // expiry for the visits below.
    EXPECT_EQ(background(), 1) << "nobody is there to read it";
    EXPECT_EQ(timesTold(&SSvClubInfo::is_expired_clubhouse_background), 1);
    EXPECT_TRUE(parade()->is_lock);
}

TEST_F(Rules, aCampaignIsToldOnceEachWeek) {
    std::string told;
    for (int visit = 0; visit < 28; ++visit) {
        // Two visits a day for fourteen days, counted from 0. The notice must come on days 5 and
        // 12, once each; a repeat on the same day would put its number into the string twice.
        if (visit && visit % 2 == 0) world.advance(kDay);
        auto home = ask(world, Common::HomeRequest(0));
        for (auto& notice : home->campaign_notice_dialog_list) {
            told += std::to_string(visit / 2) + " ";
            ask(world, Common::EventCommonNoticeDialogReadRequest(notice->notice_type, notice->notice_val));
        }
    }
    EXPECT_EQ(told, "5 12 ");
}

TEST_F(Rules, prizesReachTheirPlaces) {
    Career& career = world.career();
    int coaches = career.headcoaches.size();
    int wears = career.wears.size();
    int coach = world.master().c2->Headcoach.last()->headcoach_id;
    // Two players of the same kind become two entries with their own uniq_id, behind the 40 that
    // the club begins with.
    world.give({prizeOf(GameDef::PRIZE_TYPE_PLAYER, 1200, 2), prizeOf(GameDef::PRIZE_TYPE_HEADCOACH, coach, 1),
        prizeOf(GameDef::PRIZE_TYPE_WEAR, world.master().c3->Wear[0]->id, 3)});
    ASSERT_EQ(career.players.size(), 42);
    EXPECT_NE(career.players[40]->uniq_id, career.players[41]->uniq_id);
    EXPECT_EQ(career.players[40]->pl_gr_sc, career.players[41]->pl_gr_sc);
    EXPECT_EQ(career.players[40]->name, playerOf(world.master(), 1200)->name);
    EXPECT_EQ(career.headcoaches.size(), coaches + 1);
    EXPECT_EQ(career.wears.size(), wears + 3);

    // An id that doesn't exist is refused for each of these types.
    for (int type :
        {GameDef::PRIZE_TYPE_NONE, GameDef::PRIZE_TYPE_PLAYER, GameDef::PRIZE_TYPE_HEADCOACH, GameDef::PRIZE_TYPE_WEAR})
        EXPECT_THROW(world.give(*prizeOf(type, -1, 1)), Refusal) << type;
}

TEST_F(Rules, gearForWhichThereIsNoRoomWaitsInTheBoxAndIsNotSold) {
    constexpr int kGear = 3, kMarket = 1, kGood = 107;  // a good that is this gear
    // Fills the club's store by the same check that decides whether gear can be handed over.
    auto gear = prizeOf(GameDef::PRIZE_TYPE_WEAR, kGear, 1);
    while (hasRoomFor(world, *gear)) world.give(*gear);
    world->presents.clear();
    present(world, gear, "", "");
    present(world, prizeOf(GameDef::PRIZE_TYPE_CP, 0, 1), "", "");

    Home::PresentRecvAllRequest claimAll({.tab = GameDef::PRESENT_TAB_TYPE_OTHER});
    // The CP are handed out and the gear stays behind. Once only the gear is left, the same
    // request is refused, as nothing in the box can be claimed.
    ask(world, claimAll);
    auto waiting = waitingPresents(world);
    ASSERT_EQ(waiting.size(), 1);
    EXPECT_EQ(waiting[0]->prize->type, GameDef::PRIZE_TYPE_WEAR);
    EXPECT_THROW(ask(world, claimAll), Refusal);

    int coins = world.resource()->coin;
    EXPECT_THROW(ask(world, Shop::MarketBuyExecRequest(GameDef::MARKET_VIEW_MODE_NORMAL, kMarket, kGood, 1)), Refusal);
    // The refusal must come without payment.
    EXPECT_EQ(world.resource()->coin, coins);
}

TEST_F(Rules, neitherMoneyNorEnergyPassesItsCeiling) {
    auto& wallet = *world.career().resource;
    // One below the largest int, so that the income from the match and the sponsor would overflow
    // if it were simply added.
    wallet.coin = std::numeric_limits<int>::max() - 1;
    ask(world, Match::MatchLeagueMatchExecRequest(1, 0, 0));
    signSponsor(world, 1);
    EXPECT_EQ(wallet.coin, std::numeric_limits<int>::max());

    world.give(*prizeOf(GameDef::PRIZE_TYPE_ITEM, ItemDef::SCHEDULE_EN_1, 200));
    int drinks = world.amount(GameDef::PRIZE_TYPE_ITEM, ItemDef::SCHEDULE_EN_1);
    int energy = wallet.sche_en;
    // Drinking all of them at once would go far beyond the ceiling. The request is refused as a
    // whole: no drink is used and the energy stays as it was.
    EXPECT_THROW(ask(world, Common::UserAddScheduleEnByItemRequest({ItemDef::SCHEDULE_EN_1}, {drinks})), Refusal);
    EXPECT_EQ(world.amount(GameDef::PRIZE_TYPE_ITEM, ItemDef::SCHEDULE_EN_1), drinks);
    EXPECT_EQ(world.career().resource->sche_en, energy);
}

TEST_F(Rules, aDeveloperGetsAMatchOfAnySeed) {
    Dbg::DebugMatchExecRequest wish;
    wish.goal_ridx = -1;
    // Negative seeds and zero must give a match as well, not only positive ones.
    for (int seed : {-200, -1, 0}) {
        wish.seed = seed;
        EXPECT_NO_THROW(ask(world, wish)) << seed;
    }
}

TEST_F(Rules, whatAUserTypesIsNotTranslated) {
    world->language = kEnglish;
    // The club's first name is the game's own text and is therefore translated. A name typed by
    // the user has to come back character for character, even where it is a word that could be
    // translated.
    EXPECT_TRUE(ask(world, Common::HomeRequest(0))->club_info->club_name.contains("Rovers"));
    EXPECT_EQ(ask(world, TeamEdit::TeamEditNameSetRequest("日本"))->name, "日本");
    EXPECT_EQ(ask(world, Common::HomeRequest(0))->club_info->club_name, "日本");
    ask(world, Team::TeamPlayerStorageNameSetRequest(2, "日本"));
    auto storages = ask(world, Team::TeamPlayerStorageListRequest())->list;
    // The storages are numbered from 1, so number 2 is at index 1.
    EXPECT_EQ(storages[1]->name, "日本");
}

TEST_F(Rules, aNameIsMoreThanBlanksAndHoldsNoMarkup) {
    auto call = [&](const char* name) { ask(world, Team::TeamPlayerStorageNameSetRequest(2, name)); };
    // Blanks include the wide space U+3000 and the no-break space U+00A0. The others hold tags
    // that would change how the text around them is drawn.
    for (const char* name : {"", "   ", " \u3000", "\u00A0", "<size=999>AB", "A</color>", "[cus icon=icon_coin]"})
        EXPECT_THROW(call(name), Refusal) << name;
    // Brackets alone are no reason to refuse a name: these contain some but form no such tag.
    for (const char* name : {"I <3 U", "<Tigers>", "[B] "}) EXPECT_NO_THROW(call(name)) << name;
}

}  // namespace
