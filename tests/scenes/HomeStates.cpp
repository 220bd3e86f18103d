// The home screen in states that a new account doesn't meet.
#include "api/Club.h"
#include "api/Common.h"
#include "api/GameDef.h"
#include "api/Home.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "chara3d/Sim3DChara.h"
#include "common/RecordJson.h"
#include "engine/Draw.h"
#include "engine/T.h"
#include "engine/space/Motion.h"
#include "engine/ui/Probe.h"
#include "model/Context.h"
#include "model/open/Home.h"
#include "sandbox/server/World.h"
#include "scenes/home/BgEffects.h"
#include "scenes/home/Secretary.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Sample.h"
#include "ui/Background.h"
#include "ui/ModeChangeBlurEffect.h"
#include "ui/ViewBase.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes;
using Reply = HttpRequest::Common::HomeResponse;

namespace {

// Asks for a full home reply, lets the test alter it and hands it back as the answer to "Home"
// before the scene opens. That order matters, since opening the scene is what loads the reply. A
// test may call this repeatedly.
void comeHome(const std::function<void(Reply&)>& change) {
    // No current scene means that the game hasn't been started yet, so later calls in the same
    // test skip the start.
    if (current().empty()) {
        openHome();
        openBundles();
    }
    auto reply = Samples::fetch(HttpRequest::Common::HomeRequest::Create(0));
    change(*reply);
    answer("Home", wire::toJson(*reply));
    open(New<HomeTop::Builder>());
    settle(90);
}

// Only the id, text and destination vary. The button's label and link are filled in even where the
// destination doesn't use them, so one maker serves both the shop and the browser rows.
Ref<SSvNoticeDialog> notice(int id, const char* text, int destination) {
    auto made = New<SSvNoticeDialog>();
    made->notice_dialog_id = id;
    made->text = text;
    made->img_name = "banner_news_01";
    made->dest_type = destination;
    made->dest_button_msg = "Go";
    made->dest_web_url = "https://example.org/";
    return made;
}

// Climbs from the calendar icon to the view around it and searches down from there, so the home
// screen must be open: nothing here checks for null.
template <class T>
T& part() {
    return *engine::Probe::find("mCalendarIcon")
                ->GetComponentInParent<DaskExtensions::ViewBase>()
                ->node()
                .template GetComponentInChildren<T>();
}

}  // namespace

TEST(HomeNotices, leadOnOnceAndLeaveTheRestForTheNextVisit) {
    const struct {
        const char* text;  // without one it is a picture
        int destination;
        const char* then;
    } kNotices[] = {
        {"", GameDef::DESTINATION_TYPE_GACHA, "GachaHome"},
        {"News", GameDef::DESTINATION_TYPE_GACHA, "GachaHome"},
        {"News", GameDef::DESTINATION_TYPE_WEBSITE_BY_BROWSER, "HomeTop"},
        {"", GameDef::DESTINATION_TYPE_WEBSITE_BY_BROWSER, "HomeTop"},
    };

    Phone phone;
    for (auto& row : kNotices) {
        SCOPED_TRACE(std::string(row.text) + " " + row.then);
        // The second notice is there to be left over. If it followed the first in the same visit,
        // the scene or the count of calls below would differ.
        comeHome([&](Reply& home) { home.notice_dialog_list = {notice(7, row.text, row.destination), notice(8, "More", 0)}; });

        // Taken after the home screen has come in, so that calls made on the way there aren't
        // counted.
        size_t before = server().calls().size();
        EXPECT_NE(shown("mOkBtnPi"), "");
        press("mOkBtnPi");
        // A destination in the browser can leave the dialog standing, as the game itself doesn't
        // change scenes. It is closed here so that those rows end on HomeTop.
        if (current() == "NoticeDialog") press("mCloseBtnPi");
        settle(120);
        ASSERT_EQ(current(), row.then);

        auto calls = server().calls();
        EXPECT_EQ(std::count_if(calls.begin() + long(before), calls.end(),
                      [](auto& call) { return call.starts_with("UserNoticeDialogRead"); }),
            1);
        EXPECT_TRUE(usable("Shop"));
    }
}

// The server refuses the report about notice 7 and the game falls back to the title. The next
// reply still lists 7 first, so "More" can appear only if the client itself remembers what it has
// shown.
TEST(HomeNotices, areNotShownAgainWhenTheServerRefusesToHearOfThem) {
    auto news = [](Reply& home) { home.notice_dialog_list = {notice(7, "News", 0), notice(8, "More", 0)}; };
    comeHome(news);
    EXPECT_EQ(shown("mBannerText"), "News");
    // Must be in place before the dialog is closed, because closing it sends the report.
    answer("UserNoticeDialogRead", R"({"res_code":5,"msg":"No."})");
    press("mCloseBtnPi");
    press("OK");
    settle(60);
    EXPECT_EQ(current(), "Title");

    comeHome(news);
    EXPECT_EQ(shown("mBannerText"), "More");
}

TEST(HomeTop, fitsWithoutALeagueAndWithoutBanners) {
    comeHome([](Reply& home) {
        home.club_info->league_id = home.club_info->league_rank = 0;
        home.banner_list = nullptr;
    });
    picture("home_between_leagues");
    // The names are joined with "or", so the check fails as soon as one of the three can be used.
    EXPECT_FALSE(usable("mJoinLeagueLogo") || usable("mMedal") || usable("mLeagueButton"));
    EXPECT_TRUE(usable("mSpeech") && usable("mPvPIcon"));
    EXPECT_EQ(flaws(), "");
}

TEST(HomeTop, handsASaleToTheShopsTab) {
    comeHome([](Reply& home) {
        home.club_info->league_rank = 2;
        // With this gone, the sale is the one offer of the two that can put text on the shop's
        // tab.
        home.limited_offer = nullptr;
        home.sale_cp_shop = New<std::remove_reference_t<decltype(*home.sale_cp_shop)>>();
        // Two days and ten minutes ahead. The ten minutes are slack: time that passes while the
        // screen opens would otherwise turn the expected 2 days into 1.
        home.sale_cp_shop->end_tm = double(Context::serverTm() + 2 * 86400 + 600);
    });
    picture("home_sale");
    EXPECT_EQ(shown("mMedalTxt"), "2");
    EXPECT_NE(shown("Shop").find("2日"), std::string::npos) << shown("Shop");
    EXPECT_NE(shown("Shop").find("SALE"), std::string::npos) << shown("Shop");
    EXPECT_EQ(flaws(), "");
    press("Shop");
    EXPECT_EQ(current(), "ShopTop");
    picture("shop_sale");
}

// Background 1 must draw nothing and 2 to 4 must draw something. The effects go into a list of
// their own, so nothing else on the screen can raise its mark.
TEST(HomeTop, showsTheEffectsOfItsBackground) {
    for (int background : {1, 2, 3, 4}) {
        comeHome([&](Reply& home) { home.club_info->bg_type_clubhouse = background; });
        picture("home_effect_" + std::to_string(background));
        engine::DrawList list;
        part<HomeTop::BgEffects>().Draw(list);
        EXPECT_EQ(list.mark() > 0, background != 1) << background;
    }
}

// The blur is set by hand on the open home screen. Coming home a second time has to clear it.
TEST(HomeTop, takesABlurAwayAsItComesIn) {
    using HomeTop::ModeChangeBlurEffect;
    comeHome([](Reply&) {});
    ModeChangeBlurEffect::SetBlurEffect(&part<DaskExtensions::ViewBase>());
    settle();
    picture("home_blurred");
    EXPECT_EQ(Base::BG::Manager::blur(), 5);
    comeHome([](Reply&) {});
    EXPECT_FALSE(ModeChangeBlurEffect::IsBlurEffect());
}

// Five looks at the secretary give five pieces of five letters, joined in the order in which they
// were seen.
TEST(Secretary, movesNowAndThenAndOtherwiseWhenNobodyTaps) {
    comeHome([](Reply&) {});
    std::string motions;
    for (int i = 0; i < 5; ++i) {
        // The waits add up to looks at 16.1, 31.2, 46.3, 61.4 and 76.5: first 14 + 2.1, then 13 +
        // 2.1 more each round. Changing one wait shifts all later looks.
        pass(i ? 13 : 14);
        pass(.1f);
        for (int frame = 0; frame < 4; ++frame) pass(.5f);
        picture("secretary_" + std::to_string(i));
        // The model can have several players. Those without a motion, or with one of another name,
        // are passed over; the 13 letters of the prefix are cut, so hs_home_idle_rdm01 adds rdm01.
        for (auto* player : part<HomeTop::Secretary>().mCharaMdl()->node().GetComponentsInChildren<MotionPlayer>())
            if (player->motion() && player->motion()->name.startsWith("hs_home_idle_"))
                motions += player->motion()->name.substr(13).view();
    }
    EXPECT_EQ(motions, "rdm01rdm02rdm01nor01rdm02");
}

TEST(BeginnerMission, tellsItsRewardsAndLeadsOn) {
    comeHome([](Reply& home) { home.mission_list[0]->dest_type = GameDef::DESTINATION_TYPE_TEAM_TOP; });
    press("mSpeech");
    picture("beginner_mission");
    EXPECT_EQ(flaws(), "");
    press("mNextSceneBtn");
    settle(60);
    EXPECT_FALSE(isHome());

    // The same mission again, now with its destination locked: the button must still be shown but
    // not answer.
    comeHome([](Reply& home) {
        home.mission_list[0]->dest_type = GameDef::DESTINATION_TYPE_TEAM_TOP;
        home.menu_lock_list.add(New<SSvMenuLock>());
        home.menu_lock_list.last()->menu_id = GameDef::MENU_LOCK_TYPE_TEAM_TOP;
    });
    press("mSpeech");
    EXPECT_NE(shown("mNextSceneBtn"), "");
    EXPECT_FALSE(usable("mNextSceneBtn")) << "the way there is locked";
}

// Forgetting guide 1 makes the guide start at home. A touch on the secretary's speech while it
// points elsewhere must neither end it nor lead away.
TEST(HomeGuide, goesOnWhateverIsTappedMeanwhile) {
    openHome([](sandbox::World& world) { world.career().guides_seen.remove(1); });
    settle(60);
    ASSERT_EQ(current(), "DramaHome");
    // Stops at the pointer, and after four taps at the latest, so a guide that never gets there
    // can't hang the test.
    for (int taps = 0; taps < 4 && !exists("tuto_point"); ++taps) press("btnText");
    picture("home_guide");
    engine::Probe::press(*engine::Probe::find("mSpeech"));
    pass(.02f);
    engine::Probe::release();
    settle(240);
    EXPECT_EQ(current(), "DramaHome");
    picture("home_guide_on");
    EXPECT_TRUE(usable("btnText"));
}

TEST(Calendar, tellsOfABlockingMissionBeforeAnythingElse) {
    comeHome([](Reply& home) {
        // Two hindrances at once, a blocking mission and a disabled automatic button. The
        // mission's message has to win.
        home.auto_wcc = home.flag_disable_step_sche = 1;
        home.auto_enable = GameDef::AUTO_BUTTON_STATUS_DISABLE;
        home.msg_disable_step_sche = "First the mission.";
    });
    press("mCalendarIcon");
    picture("calendar");
    press("mNextAutoGameBtn");
    EXPECT_EQ(shown("mMessageTxt"), "First the mission.");
}
