/*
 * Drives the one shared Header through Register and Hide and checks what its bars show, where they
 * stand and which taps they take. Numbers come from the resource and header infos set in the
 * contexts, so tests set these first or change them at a chosen moment to see whether the bars
 * follow. The helpers build such infos, and two small screens, a page and a menu above it, give
 * the bars something to belong to. Many checks depend on how many frames have passed since the
 * last call, because the bars slide, fade and count.
 */
#include "shell/Header.h"

#include "api/ByMode.h"
#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Tournament.h"
#include "common/Time.h"
#include "engine/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Probe.h"
#include "framework/Localize.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/Tutorial.h"
#include "model/open/Home.h"
#include "shell/Resource.h"
#include "shell/Webview.h"
#include "shell/header/BtmTab.h"
#include "shell/scene/Screen.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::HttpRequest;

namespace {

Ref<SSvResourceInfo> money(int coin) {
    auto info = New<SSvResourceInfo>();
    info->coin = coin;
    return info;
}

// Cuts off the icon's markup, so "[cus icon=icon_coin] 1,000" gives "1,000".
std::string coins() { return shown("mCoinTxt").substr(std::string("[cus icon=icon_coin] ").size()); }

void wear(int badgeKey, int num) {
    auto badge = New<SSvMenuBadge>();
    badge->menu_badge_type = badgeKey;
    badge->info = New<SSvBadgeInfo>();
    badge->info->num = num;
    Context::SetBadgeInfo({badge});
}

// All that the bars can show at once.
void fill() {
    auto star = New<EventNurture::SSvEventNurtureHeaderInfo>();
    star->nurture_pt = 12800;
    star->day_num_msg = "残り12日";
    star->player_num_msg = "選手 8/30";
    star->player_detail = New<SSvPlayerDetail>();
    star->player_detail->name = "佐藤 翔太";
    Context2::SetStarChallengeHeaderInfo(star);

    auto room = New<Tournament::SSvTournamentHeaderInfo>();
    room->ticket = 3;
    room->ticket_max = 5;
    room->ticket_recovery_sec = 600;
    Context2::SetRoomMatchHeaderInfo(room);

    auto pass = New<SSvHeaderPremiumPass>();
    pass->premium_type = 1;
    pass->product_name = "プレミアムパス";
    // Three days and a spare minute. Without the minute, the time that passes before the dialog is
    // read would leave less than three days.
    pass->limit_ts = double(RORUR::Common::Time::Manager::clientUnixTime() + 3 * 86400 + 60);
    Context::SetPremiumPass({pass});

    wear(GameDef::MENU_BADGE_TYPE_GLOBAL_GACHA_IMG_FREE_GACHA, 1);
    wear(GameDef::MENU_BADGE_TYPE_GLOBAL_HR, 12);
    Header::instance().SetRecovery([] {});
}

struct Builder : Page<"TestEdit"> {};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, say("Edit"));
};
// Leaving this page asks first. The change is handed to the dialog as its callback, so the next
// scene opens on OK and is dropped on cancel.
class Scene : public Screen<Builder, View> {
    void OnBeforeChangeScene(const Callback<>& change) override { QuickDialog2Btn("Drop it?", change); }
};
SCREEN("Prefabs/Test/edit", .tab = Header::Shop)

namespace menu {
struct Builder : Overlay<"TestMenu"> {};
struct View : DaskExtensions::ViewBase {
    // Twenty buttons from one template, which gives the menu a long list below the bars.
    ELEMENT(Button[20], mBtns, say("Go"), entry);
};
struct Scene : Screen<Builder, View> {};
SCREEN("Prefabs/Test/menu", .tab = Header::Menu)
}  // namespace menu

}  // namespace

TEST(Header, countsMoney) {
    int done = 0;
    auto count = unbound([&] { ++done; });
    Header::instance().Register({});
    Context::SetResourceInfo(money(1000));
    settle(1);
    // Announces the new sum without showing it. The label must stay at 1,000 until the animation
    // is played.
    Util::Resource::ReadyResourceAnim(money(2000));
    settle(1);
    EXPECT_EQ(coins(), "1,000");

    Util::Resource::PlayResourceAnim(count);
    settle(24);
    // These compare text, character by character. That works here because sums from 1,000 to 1,999
    // have the same length and the same comma.
    EXPECT_GT(coins(), "1,300");
    EXPECT_LT(coins(), "1,700");
    EXPECT_EQ(done, 0);

    settle(30);
    EXPECT_EQ(coins(), "2,000");
    EXPECT_EQ(done, 1);
    // The sum is already 2,000, so the callback has to run inside this call, with no frame in
    // between.
    Util::Resource::PlayResourceAnim(money(2000), count);
    EXPECT_EQ(done, 2) << "there is nothing to count";

    Util::Resource::PlayResourceAnim(money(0), count);
    // Hiding cuts the count short, and the callback still runs, at once. A caller that waits for
    // it would otherwise hang.
    Header::instance().Hide();
    EXPECT_EQ(done, 3) << "and nobody to see it";
    fill();
    Header::instance().Register({.top = Header::StarChallenge});
    // The count starts from the 12,800 that fill has set, so right after the call it must still be
    // close to that.
    Util::Resource::PlayPointAnim(13000, count);
    EXPECT_LT(shown("mPointTxt"), "12,900");

    settle(60);
    EXPECT_EQ(shown("mPointTxt"), "13,000 pt");
    EXPECT_EQ(done, 4);
}

TEST(Header, leadsAwayOnceTheScreenAgrees) {
    open(New<Builder>());
    // The first try is cancelled and must leave the page in place; the second is confirmed and
    // leads home, where no back button is offered.
    press("Home");
    press("キャンセル");
    EXPECT_EQ(current(), "TestEdit");
    press("Home");
    press("OK");
    EXPECT_TRUE(isHome());
    EXPECT_FALSE(usable("mBkBtn"));
}

TEST(Header, returnsFromAStoryWithoutTheOldBackButton) {
    Header& header = Header::instance();
    header.Register({.back = [] {}});
    settle(30);
    // Takes the bars away without a slide, and the next Register follows with no frame between
    // them. The old back button has to be switched off by Register itself, not by an animation
    // that ends later.
    header.Hide(Header::Exit::AtOnce);
    header.Register({});
    EXPECT_FALSE(header.mBkBtn->node().active());
}

TEST(Header, takesNoTapsWhileItLeaves) {
    Header& header = Header::instance();
    header.Register({});
    settle(60);
    EXPECT_TRUE(usable("Home"));

    header.Hide();
    settle(1);
    // Found but not usable: the bar is still drawn while it slides out, yet a tap on it would lead
    // away from a screen that is already changing.
    EXPECT_TRUE(engine::Probe::find("Home")) << "it is still seen";
    EXPECT_FALSE(usable("Home"));

    header.Register({});
    settle(60);
    EXPECT_TRUE(usable("Home"));
}

TEST(Header, glidesAsideForTheWayBack) {
    Header& header = Header::instance();
    auto home = [] { return engine::Probe::find("Home")->corners()[0].x; };
    header.Register({});
    settle(60);
    float begin = home();
    float last = begin;
    // The largest step to the right within one frame. Steps to the left count for nothing, as this
    // starts at zero.
    float farthest = 0;

    header.Register({.back = [] {}});
    for (int frame = 0; frame < 30; ++frame) {
        settle(1);
        float now = home();
        farthest = std::max(farthest, now - last);
        last = now;
    }
    // The two limits belong together. The button has to end more than 60 further right, but a jump
    // of 60 in one frame would break the limit of 20.
    EXPECT_GT(last, begin + 60);
    EXPECT_LT(farthest, 20) << "in one frame";
}

TEST(Header, bringsFacilitiesBackToTheirPlace) {
    Header& header = Header::instance();
    auto home = [] { return engine::Probe::find("Home")->corners()[0].y; };
    header.Register({});
    settle(60);
    float place = home();

    header.Register({.footer = false, .back = [] {}});
    settle(1);
    // After one frame the buttons may have moved by 10 at most, which rules out that they drop
    // away before they fade.
    EXPECT_NEAR(home(), place, 10) << "they fade out where they are";
    settle(60);
    EXPECT_FALSE(engine::Probe::find("Home"));

    header.Register({});
    settle(60);
    // Compared exactly, so that no small offset is left behind by fading out and in.
    EXPECT_EQ(home(), place);
}

TEST(Header, bringsNoMoneyBesideTheCrestOfAnOpponent) {
    Header& header = Header::instance();
    Context::SetResourceInfo(money(1000));
    header.Register({});
    settle(60);
    // Slides the money out first. The next Register asks for the emblem alone and must not bring
    // the money back on its way in.
    header.Hide(Header::Exit::Slide);
    settle(60);

    header.Register({.top = Header::EmblemOnly});
    settle(2);
    EXPECT_TRUE(engine::Probe::find("mEmblemImg"));
    EXPECT_FALSE(engine::Probe::find("mCoinTxt"));

    header.Register({});
    settle(60);
    // The label must be fully opaque again, not stuck partway through a fade.
    EXPECT_EQ(engine::Probe::find("mCoinTxt")->GetComponent<GroupAlpha>()->alpha(), 1);
}

TEST(Header, keepsTheMoneyAndEnergyOfTheClubThatIsLeft) {
    Header& header = Header::instance();
    auto left = money(1000);
    left->sche_en = 70;
    Context::SetResourceInfo(left);
    header.Register({});
    settle(60);
    // The order matters: the header is told to leave first, and then the new sum arrives. While it
    // slides out it has to keep the old 1,000 and 70.
    header.Hide(Header::Exit::SlideBeforePage);
    Context::SetResourceInfo(money(5));
    settle(2);
    EXPECT_EQ(coins(), "1,000");
    EXPECT_NE(shown("mStaminaGauge").find("70"), std::string::npos);

    // Registering again takes up the new info. It holds 5 coins and no energy of 70, so both old
    // values must be gone.
    header.Register({});
    settle(2);
    EXPECT_EQ(coins(), "5");
    EXPECT_EQ(shown("mStaminaGauge").find("70"), std::string::npos);
}

TEST(Header, goesOnAboveAMenu) {
    // Has to be set before home opens, since home asks the server for its contents.
    answer("Home", R"({"club_info": {}, "resource": {"cp": 5}})");
    open(New<Scenes::HomeTop::Builder>());
    open(New<menu::Builder>());
    EXPECT_EQ(current(), "TestMenu");
    // The menu lies above home, yet the tabs and the plus button stay within reach. Back closes
    // just the menu, and the back button goes with it.
    EXPECT_TRUE(usable("Shop"));
    EXPECT_TRUE(usable("mCpPlusBtn"));
    press("mBkBtn");
    EXPECT_EQ(current(), "HomeTop");
    EXPECT_FALSE(usable("mBkBtn"));
}

TEST(Header, sellsNothingDuringTheSecondTutorial) {
    namespace Lessons = Base::Tutorial::ZIzav::Manager;
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    Context::SetResourceInfo(money(1));
    // With lesson 1 the tap must leave the page as it is. The same tap with 0 opens the shop,
    // which proves that the button works and that the lesson was what held it back.
    for (int seq : {1, 0}) {
        Lessons::Create(seq, {});
        open(New<Builder>());
        Header::instance().Register({.top = Header::EmblemWzHeader});
        press("mCpPlusBtn");
        EXPECT_EQ(current(), seq ? "TestEdit" : "CpShop");
    }
}

TEST(Header, saysWhyAFacilityIsLocked) {
    auto lock = New<SSvMenuLock>();
    lock->menu_id = GameDef::MENU_LOCK_TYPE_TEAM_TOP;
    lock->msg = "Next year";
    Context::SetLockList({lock});
    wear(GameDef::MENU_BADGE_TYPE_GLOBAL_HR, 12);
    open(New<Builder>());
    EXPECT_EQ(shown("HumanAffair"), "人材 12");
    // A locked facility does not count as usable, but it still takes a tap in order to say why it
    // is locked.
    EXPECT_FALSE(usable("TeamFormation"));
    Header::instance().SetInteractable(false);
    // Pressed and released by hand with a frame between, as a finger would, while the header is
    // switched off. The lock's message must not appear then.
    engine::Probe::press(*engine::Probe::find("TeamFormation"));
    settle(1);
    engine::Probe::release();
    settle();
    EXPECT_NE(current(), "Dialog") << "not while the header is switched off";
    Header::instance().SetInteractable(true);
    press("TeamFormation");
    EXPECT_EQ(shown("mMessageTxt"), "Next year");
}

TEST(Header, tellsHowLongAPassLasts) {
    open(New<Builder>());
    fill();
    press("mPremiumPassBtn");
    EXPECT_EQ(shown("mMessageTxt"), "プレミアムパス\n残り 3日");
}

// The bars keep off what a phone's camera or corners cover, and so does the page between them.
TEST(Header, keepsOffWhatThePhoneCovers) {
    struct : Phone {
        // The rectangle starts at .05 of the height and is .85 high, so it ends at .9. A tenth of
        // the screen is covered above and a twentieth below.
        Rect safeArea() override { return {0, .05f, 1, .85f}; }
    } phone;
    open(New<Builder>());
    Vec2 screen = Canvas::screen();
    auto top = [](std::string_view name) { return engine::Probe::find(name)->corners()[1].y; };
    EXPECT_FLOAT_EQ(top("mHeaderBaseGo"), screen.y * .9f);
    // The lower bar is 116 high and stands on the covered strip, so its upper edge lies at their
    // sum.
    EXPECT_FLOAT_EQ(top("Bottom"), screen.y * .05f + 116);
    // The page has to give way too: its title lies more than 100 below the upper edge of the
    // header.
    EXPECT_LT(top("mTitleTxt"), screen.y * .9f - 100);
    EXPECT_EQ(flaws(), "");
    picture("safe");
}

TEST(Header, opensTheHelpOfARoom) {
    open(New<Builder>());
    // The room's info must be there before the header registers for it, as the button to press
    // belongs to the ticket display.
    fill();
    Header::instance().Register({.top = Header::RoomMatch});
    press("mTicketInfoBtn");
    EXPECT_TRUE(Webview::address().endsWith("tournament/header.html"));
}

TEST(Header, isCleanInEveryLanguageAndOnEveryPhone) {
    openHome();
    fill();
    int64_t inTwelveDays = Context::serverTm() + 12 * 86400;
    for (auto [width, height] : {std::pair(750, 1334), {360, 780}, {1334, 750}})
        for (int language : Base::Localize::kLanguages)
            for (auto top : {Header::EmblemWzHeader, Header::EmblemOnly, Header::StarChallenge, Header::RoomMatch}) {
                engine::Window::openUnseen(width, height);
                Base::Localize::Manager::SetLanguage(language);
                // Each combination gets a fresh header, so nothing laid out for another size or
                // language is left over. The recovery callback belongs to the instance and has to
                // be given again.
                Header::DisposeInstanceIfExist();
                Header::instance().SetRecovery([] {});
                Header::instance().Register({.top = top, .footer = top != Header::RoomMatch, .players = true, .back = [] {}});
                Header::instance().mTabBtns[Header::Shop]->SetOffers(inTwelveDays, inTwelveDays);

                settle(30);
                EXPECT_EQ(flaws(), "") << top << " " << language << " " << width;
                // One width is enough for pictures. The others would overwrite them, because the
                // name holds just the bar and the language.
                if (width == 750) picture("header-" + std::to_string(top) + "-" + std::to_string(language));
            }
}
