/*
 * Checks what the shell tells the outside: events, screen counts, achievements and posts. A Phone
 * stands in for the device from the moment it is made; before that, calls find no service. It
 * writes down what it is asked to do, and taken() hands over that record and empties it, so each
 * comparison covers only what came since the last.
 */
#include "shell/Tracking.h"

#include "api/Menu.h"
#include "common/Time.h"
#include "engine/Settings.h"
#include "framework/Localize.h"
#include "shell/Achievement.h"
#include "shell/Share.h"
#include "tests/Phone.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo::Base;

namespace {

TEST(EventTrack, saysNothingBeforeThePlayerAgreed) {
    boot();
    Phone phone;
    EventTrack::Manager::TrackEvent("early");
    // Neither call is kept for later. After Init the record holds the start and the purchase
    // alone, so events from before it are dropped, not queued.
    FirebaseAnalytics::Manager::TutorialBegin();
    EXPECT_EQ(EventTrack::Manager::getAttributionId(), "");
    EXPECT_EQ(phone.taken(), "");
    EventTrack::Manager::Init();
    EventTrack::Manager::TrackEvent("af_purchase", {{"af_revenue", "160"}});
    EXPECT_EQ(phone.taken(), "start= count=af_purchase160 ");
}

TEST(EventTrack, sendsSomeEventsOnceADay) {
    boot();
    Phone phone;
    EventTrack::Manager::Init();
    // Drops the start that Init has just recorded, so the comparison at the end sees events alone.
    phone.taken();
    using RORUR::Common::Time::Manager;
    // Four turns, three events: in UTC the days are 4 October twice, 3 November and 4 November
    // 2024, and only the repeated day stays silent.
    for (int64_t day : {0, 0, 30, 31}) {  // the second month has the same day of the month
        for (int i = 0; i < 9; ++i) Manager::AddResponseTime((20'000 + day) * 86'400'000, 0);
        EventTrack::Manager::TrackEventOnceADay("a");
    }
    EXPECT_EQ(phone.taken(), "count=a count=a count=a ");
}

TEST(Analytics, countsSomeScreensOnceAndInJapaneseOnly) {
    boot();
    Phone phone;
    FirebaseAnalytics::Manager::SetEnable(true);
    phone.taken();
    // English comes first to show that a refused language does not use up the one count; the
    // second Japanese turn adds nothing.
    for (int language : {Localize::English, Localize::Japanese, Localize::Japanese}) {
        Localize::Manager::SetLanguage(language);
        FirebaseAnalytics::Manager::AnalyticsSkill();
    }
    EXPECT_EQ(phone.taken(), "count=eventSkillScene ");
}

TEST(Achievement, signsInByItselfUnlessThePlayerSignedOut) {
    using namespace Achievement;
    boot();
    Manager::BeginAutoSignIn();
    EXPECT_FALSE(Manager::IsBusyAutoSignIn()) << "this computer has no such service";

    Phone phone;
    Manager::BeginAutoSignIn();
    EXPECT_TRUE(Manager::IsAuth());
    phone.achievements({});

    // An achievement goes out under the name its id has in the settings. 20000 has no entry here
    // and is left out of the report.
    Settings::Set("achievement.10003", "third");
    auto reached = [](int id) {
        auto made = New<Palvo::HttpRequest::SSvAchievement>();
        made->id = id;
        return made;
    };

    phone.taken();
    Manager::Report({reached(10003), reached(20000)});
    EXPECT_EQ(phone.taken(), "report=third ");

    Manager::SignOut();
    Manager::BeginAutoSignIn();
    EXPECT_FALSE(Manager::IsAuth());
    Manager::ManualSignIn([](InitResult result) { EXPECT_EQ(result, InitResult::SUCCESS); });
    // The phone forgets its login, so the automatic attempt has to sign in anew. It may do so
    // again because the manual sign-in lifted the refusal left by SignOut.
    phone.isIn = false;
    Manager::BeginAutoSignIn();
    EXPECT_TRUE(Manager::IsAuth());
}

TEST(Share, tellsWhetherAPostWentOut) {
    boot();
    std::string heard;
    auto post = [&] {
        Twitter::Tweet::Execute(
            unbound([&](bool isSent) { heard += isSent ? "sent " : "not sent "; }), "Goal!", {"#a"}, "/p.png");
    };
    auto end = [&] { return std::exchange(heard, ""); };
    post();
    EXPECT_EQ(end(), "not sent ") << "this computer has no network to post to";

    Phone phone;
    post();
    phone.login({.error = "left"});
    EXPECT_EQ(end(), "not sent ");

    // The last case expects silence: with code 1 the answer is held back until the player presses
    // OK, which happens after the loop.
    struct {
        Phone::Answer answer;
        const char* heard;
    } cases[] = {{{.isSent = true}, "sent "}, {{}, "not sent "}, {{.error = "expired", .code = 89}, "not sent "},
        {{.error = "broken", .code = 1}, ""}};
    for (auto& c : cases) {
        post();
        phone.login({.id = "me"});
        EXPECT_EQ(phone.taken(), "post=Goal!,#a,file:///p.png ");
        phone.posted(c.answer);
        EXPECT_EQ(end(), c.heard);
    }

    settle();
    press("OK");
    EXPECT_EQ(end(), "not sent ");
}

}  // namespace
