/*
 * Plays skits as full screens, over another screen and between two screens, and checks what is
 * shown, which callbacks run and which screen is left at the end. Each test starts with begin(),
 * so "Maintainance" is the screen that a finished skit returns to. The skits come from a sandbox
 * world through local(), and where one command matters their body is replaced by a short script.
 * Further tests cover the windows a skit may open, the busy sign during a stalled load, and a stop
 * that tells several stories in turn.
 */
#include "sandbox/server/rules/Skits.h"

#include "api/Championship.h"
#include "api/GameDef.h"
#include "api/MasterMatch.h"
#include "engine/Files.h"
#include "engine/Window.h"
#include "engine/ui/Probe.h"
#include "framework/Localize.h"
#include "framework/scene/Manager.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/open/HumanResource.h"
#include "model/open/Skit.h"
#include "model/open/Start.h"
#include "model/open/Strategy.h"
#include "model/open/Town.h"
#include "model/squad/OrganizationModel.h"
#include "sandbox/server/World.h"
#include "shell/auto/Flow.h"
#include "shell/connection/Busy.h"
#include "shell/skit/Commands.h"
#include "shell/skit/Director.h"
#include "shell/skit/Interval.h"
#include "tests/Log.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Common.h"
#include "ui/Background.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;
using Base::Drama::Director;
using PALVO::Server::Define::GameDef;

namespace {

// What the local server tells, in a language.
Ref<HttpRequest::SSvSkitInfo> local(const char* name, int language = Base::Localize::Japanese) {
    // One world serves all calls in the process, and an account is created only when it has none
    // yet.
    static sandbox::World world(files::dataFolder() + "/worlds");
    if (!world.hasAccount()) world.create();
    // Set at each call, because the world is shared and would otherwise keep the language of the
    // call before.
    world->language = language;
    return sandbox::skit(world, name);
}

void begin() {
    open(New<Maintainance::Builder>());
    openBundles();
}

// Taps on, past whatever the skit opens.
void goOn() {
    // The first button in this order that exists and can be used is pressed, and nothing else.
    // Callers therefore repeat goOn() until they are where they want to be. The text of the skit
    // itself comes last, for when no window is in the way.
    for (const char* button : {"mAnswerBtnGroupList", "mCloseBtnPi", "mBtnClosePi", "mBtnNextPi", "mTapArea", "mPlayerFull",
             "mBkBtnGo", "mBtns", "mConfirmBtn"})
        if (exists(button) && usable(button)) return press(button);
    press("btnText");
}

}  // namespace

TEST(Skit, leadsByWhatIsAnsweredAndTellsTheServer) {
    begin();
    std::string log;
    auto argument = New<Drama::Argument>();
    argument->skit = local("welcome");
    argument->skit->is_send_result = 1;
    // The answer is reported before the skit is over, and calling done at once lets it go on
    // without a server. The log later shows the order: the answer, then doneCb, then
    // sceneDestroyCb.
    argument->sendResultCb = unbound([&](Director& director, const Callback<>& done) {
        log += "answer " + std::to_string(director.SelectChoiceResultIdx) + " ";
        done();
    });
    argument->doneCb = unbound([&] { log += "hidden "; });
    argument->sceneDestroyCb = unbound([&] { log += "gone"; });
    open(argument);
    while (current() == "Drama") press("btnText");
    EXPECT_EQ(shown("mQuestion"), "ところでオーナー、どんなサッカーがお好きですか？");

    // Back does not get round the question: the answer below can still be pressed, and it is the
    // one reported with index 2.
    press("back");
    press("泥だらけでも守り切る");
    EXPECT_EQ(shown("txtSpeaker"), "佐久間監督") << "he likes that";
    press("tglAuto");
    press("btnLog");
    EXPECT_EQ(shown("text_talk", 0), "はじめまして、オーナー！秘書の藤堂 澪です。みんな、この日を待っていました。");

    // Auto play is on, but ten seconds under the open log do not move the story. After the log is
    // closed, three seconds are enough to reach the next speaker.
    pass(10);
    press("btnClose");
    EXPECT_EQ(shown("txtSpeaker"), "佐久間監督") << "the log holds it up";
    pass(3);
    EXPECT_EQ(shown("txtSpeaker"), "藤堂 澪");

    press("btnSkip");
    EXPECT_EQ(current(), "Maintainance");
    EXPECT_EQ(log, "answer 2 hidden gone");
}

TEST(Skit, overAScreenAsksItToActAndMayBeSkipped) {
    begin();
    std::string log;
    auto argument = New<Overlay_::Argument>();
    argument->skit = local("guide");
    argument->hideMsgPanel = true;
    argument->requestCb = unbound([&](Director& director, int id) {
        log += "asked " + std::to_string(id) + " ";
        // Tells the director that the screen has done what was asked, so that the skit can go on.
        director.CLRequestDone();
    });
    argument->doneCb = unbound([&] { log += "done "; });
    argument->doneSeCb = unbound([&] { log += "silent"; });
    open(argument);
    EXPECT_FALSE(usable("m_btn_reload_pi"));

    pass(.5f);  // she comes in
    press("btnText");
    press("btnText");
    // Skipping an overlay asks first. Cancel leaves it running, and only OK ends it and frees the
    // button of the screen below.
    press("btnSkip");
    EXPECT_EQ(shown("mMessageTxt"), "ミッションの説明");

    press("キャンセル");
    EXPECT_EQ(current(), "Overlay");
    press("btnSkip");
    press("OK");
    EXPECT_EQ(log, "asked 1 done silent");
    EXPECT_TRUE(usable("m_btn_reload_pi"));
}

TEST(Skit, goesOnWhenItsScreenLacksWhatItAsksFor) {
    begin();
    // Guides that were seen are not shown again, so the list is emptied for the screens below to
    // start theirs.
    server().visit([](sandbox::World& world) { world.career().guides_seen.clear(); });
    constexpr int kUnknown = 999;
    expectError("想定していないSKIT_CL_FLAGです.999");
    auto tactics = New<Tactics::Builder>();
    auto combos = New<FormationCombo::Builder>();
    tactics->mModel = combos->mModel = Samples::team();
    struct {
        Ref<Open::Builder> screen;
        // What the screen puts before its complaint, which tells which of them has answered the
        // request.
        const char* where;
    } cases[] = {
        {tactics, "戦術では"},
        {combos, ""},
        {New<TownTop::Builder>(), "タウンでは"},
        {Samples::builderFor("Stadium"), "スタジアムでは"},
        {New<ScoutSelection::Builder>(), "スカウトでは"},
    };
    for (auto& [screen, where] : cases) {
        SCOPED_TRACE(where);
        open(screen);
        settle(90);  // a guide waits a little before it begins
        ASSERT_EQ(current(), "Overlay");

        // Throws away what opening the screen may have reported, so that the next check sees only
        // the complaint about 999.
        takeComplaints();
        Node::FindActive("Director")->GetComponent<Director>()->Request(kUnknown);
        EXPECT_EQ(takeComplaints(), std::string(where) + "想定していないSKIT_CL_FLAGです.999\n");
        // The unknown request must not block the guide, which still has to reach its end. The
        // limit of 20 taps makes a stuck guide fail instead of looping for ever.
        for (int taps = 0; taps < 20 && current() == "Overlay"; ++taps) {
            press("btnText");
            settle(140);  // it may point at something
        }
        EXPECT_NE(current(), "Overlay");
    }
}

TEST(Skit, neverDarkensAScreenAtWhichItPointsFirst) {
    begin();
    // Starts dark, so the check also fails if the request never comes. The callback reads the
    // shade at the very moment the skit asks its screen to act.
    float shade = 1;
    auto argument = New<Overlay_::Argument>();
    argument->skit = local("lineup_trained");
    argument->requestCb =
        unbound([&](Director&, int) { shade = Node::FindActive("drama_overlay")->GetComponent<Image>()->color().a; });
    open(argument);
    EXPECT_EQ(shade, 0);
}

TEST(Skit, logShowsWhatHadBeenSaidWhenItWasOpened) {
    begin();
    auto argument = New<Drama::Argument>();
    argument->skit = local("welcome");
    // Only the script is replaced, while the messages of the skit stay for MSG to use. The log is
    // opened during the wait, before anything has been said, and ten seconds then outlast WAIT 9.
    argument->skit->body = "WAIT 9\nMSG 0 0 0 0 1";
    open(argument);
    press("btnLog");
    pass(10);
    EXPECT_EQ(shown("text_talk"), "");
    press("btnClose");
    EXPECT_NE(shown("txtMessage"), "") << "the story went on meanwhile";
}

TEST(Skit, waitsForATapOnceARankingIsClosed) {
    begin();
    auto argument = New<Drama::Argument>();
    argument->skit = local("welcome");
    argument->skit->body = "RANKING\nMSG 0 0 0 0 1";
    argument->skit->ranking = New<HttpRequest::SSvSkitRanking>();
    argument->skit->ranking->cat = GameDef::MATCH_CATEGORY_SCHE_LEAGUE;
    // Takes the first league of the base data, which must have at least one.
    argument->skit->ranking->id = (*BaseData::MatchLeague().begin()).id;
    open(argument);
    settle(60);
    // Closing the ranking does not count as the tap that leads on. The message comes only after
    // the press on the text.
    press("mBkBtnGo");
    settle(60);
    EXPECT_EQ(shown("txtMessage"), "");
    press("btnText");
    EXPECT_NE(shown("txtMessage"), "");
}

TEST(Skit, passesByWhileTheGameGoesOnByItself) {
    using namespace AutoScheduling;
    begin();
    const struct {
        // The league run gets through choices and even through SKIP_DISABLE with auto play still
        // on, unless autostop is 1. The star and tower runs are stopped by their scripts with
        // autostop at 0, and a dialog then tells of it.
        AutoStatus run;
        const char* script;
        int autostop;
        // The screen that is open at the end, and whether the automatic run is still on.
        const char* end;
    } cases[] = {
        {AutoStatus::KLD_LEAGUE, "MSG 0 0 0 0 1\nSELECT 1 1", 0, "Maintainance on"},
        {AutoStatus::KLD_LEAGUE, "SKIP_DISABLE\nMSG 0 0 0 0 1\nSUMMARY 1 1 1 x\nMSG 0 0 0 0 1\nDIALOG 2 0", 0, "Maintainance on"},
        {AutoStatus::KLD_LEAGUE, "MSG 0 0 0 0 1", 1, "Dialog off"},
        {AutoStatus::EVENT_STAR, "SKIP_DISABLE\nMSG 0 0 0 0 1", 0, "Dialog off"},
        {AutoStatus::TOWER_PROGRESS, "SKIP_DISABLE\nSELECT_CHOICE 1 1 1", 0, "Dialog off"},
    };

    for (auto& c : cases) {
        EnableAutoScheduling(c.run);
        auto argument = New<Drama::Argument>();
        argument->skit = New<HttpRequest::SSvSkitInfo>();
        argument->skit->body = c.script;
        auto message = New<HttpRequest::SSvSkitMessage>();
        message->id = 1;
        message->body = "A";
        argument->skit->message_list = {message};

        auto burst = New<HttpRequest::SSvSkitDialog>();
        // Both are 2 to match DIALOG 2 0 in the second script.
        burst->id = burst->type = 2;
        argument->skit->skit_dialog = {burst};
        argument->autostop = c.autostop;
        open(argument);

        // Sixteen seconds in steps of .2, without a single tap: whatever moves the story here is
        // the automatic run.
        for (int i = 0; i < 80; ++i) pass(.2f);
        EXPECT_EQ(current() + (GetAutoStatus() == AutoStatus::DISABLE ? " off" : " on"), c.end) << c.script;
        if (c.autostop) EXPECT_FALSE(engine::Probe::find("message_panel")) << "the story waits until that has been read";
        // A run that is still on would reach into the next case, so it is ended by hand. The loop
        // below then taps away what is left of the story or its dialog.
        if (GetAutoStatus() != AutoStatus::DISABLE) DisableAutoScheduling(KindOf(c.run), REASON::APPLICATION_RESTART);
        while (current() != "Maintainance") goOn();
    }
}

TEST(Skit, betweenTwoScreensLeavesItsBackgroundToTheNext) {
    begin();
    auto story = New<DramaSceneOneShot::Builder>();
    story->mSkit = local("guide");
    story->mBgAfterDrama = "bg_shop.png";
    // The skit does not return by itself here: this callback names the next screen, which has to
    // find the background set above.
    story->mDoneTransferSceneCb = [] { New<Maintainance::Builder>()->ChangeSceneNoReturn(); };
    open(story);
    settle(60);
    for (int i = 0; i < 12 && current() != "Maintainance"; ++i) {
        goOn();
        settle(40);
    }
    EXPECT_EQ(current(), "Maintainance");
    EXPECT_EQ(Base::BG::Manager::currentImageName(), "bg_shop.png");
}

// None of the four kinds is given a skit. Each has to end by itself and leave the first screen
// open, without waiting for a tap.
TEST(Skit, endsWithoutOne) {
    begin();
    open(New<Drama::Argument>());
    settle(60);
    EXPECT_EQ(current(), "Maintainance");
    open(New<Overlay_::Argument>());
    settle(60);
    EXPECT_EQ(current(), "Maintainance");
    open(New<DramaHome::Argument>());
    settle(60);
    EXPECT_EQ(current(), "Maintainance");
    open(New<DramaSceneOneShot::Builder>());
    settle(120);
    EXPECT_EQ(current(), "Maintainance");
}

TEST(Skit, showsTheBusySignOverTheBlackWhileItLoads) {
    begin();
    // The stalled sound file keeps the skit loading for as long as the test looks at it.
    server().next("bgm_drama_normal.wave", "stall");
    std::optional<Connection::Busy> call(std::in_place);  // the black comes while this sign is there
    New<Drama::Argument>()->ChangeScene();
    pass(.02f);
    // The sign of the call ends here, so what is seen two seconds later belongs to the load.
    call.reset();
    for (int i = 0; i < 100; ++i) pass(.02f);
    picture("loading");
    ASSERT_TRUE(exists("mLoading"));
    EXPECT_EQ(engine::Probe::obstacle(*engine::Probe::find("mLoading")), "it lies under UI/loading/blocker") << "its own";
}

TEST(Skit, keepsTheBusySignOfASlowCallWhileItLoads) {
    begin();
    server().next("bgm_drama_normal.wave", "stall");
    std::optional<Connection::Busy> call(std::in_place);
    // Half a second lets the call become a slow one whose sign is already seen, before the skit
    // starts to load.
    for (int i = 0; i < 25; ++i) pass(.02f);
    New<Drama::Argument>()->ChangeScene();
    pass(.02f);
    call.reset();
    // Looks at each frame and not just at the last, since the sign must not vanish for a moment
    // when the call hands over to the load.
    for (int i = 0; i < 100; ++i) {
        pass(.02f);
        ASSERT_TRUE(Connection::isBusySeen()) << "frame " << i;
    }
}

TEST(Skit, letsAWindowBeAnsweredWhileItLoads) {
    begin();
    server().next("bgm_drama_normal.wave", "stall");
    New<Drama::Argument>()->ChangeScene();
    Palvo::Scene::Base::QuickDialog("");  // as after a refused call
    for (int i = 0; i < 100; ++i) pass(.02f);
    ASSERT_EQ(current(), "Dialog");
    // The load is still stalled, but its blocker must lie below the dialog, or nobody could answer
    // it.
    EXPECT_EQ(engine::Probe::obstacle(*engine::Probe::find("OK")), "");

    // The sign goes with the end of the load, and the back key works again.
    press("OK");
    for (int i = 0; i < 300; ++i) pass(.02f);
    settle(120);
    EXPECT_EQ(current(), "Maintainance");  // a story without words has ended at once
    EXPECT_FALSE(Connection::isBusySeen());
    EXPECT_TRUE(Palvo::Scene::Base::IsEnableBackKey());
}

TEST(Summary, canBeClosedOnceAllOfItWasSeen) {
    begin();
    int closed = 0;
    auto summary = New<Summary::Builder>();
    // Two pages, so that the first is not also the last. Back does nothing until the second has
    // been seen; after that it closes the window even from the first page, and mCloseCb runs once.
    summary->mSummaryData = {{1, "One", "", "tutorial_mission.png"}, {2, "Two", "", "nobody.png"}};
    summary->mCloseCb = unbound([&] { ++closed; });
    open(summary);
    press("back");
    EXPECT_FALSE(usable("mBtnClosePi") || usable("mBtnPrevPi"));
    press("mBtnNextPi");
    EXPECT_EQ(shown("mTitle"), "Two");
    press("mBtnPrevPi");
    press("back");
    EXPECT_EQ(current(), "Maintainance");
    EXPECT_EQ(closed, 1);
}

TEST(Month, goesByItselfOrWithATap) {
    begin();
    for (bool isTapped : {false, true}) {
        auto month = New<Month::Builder>();
        month->mMonth = 8;
        open(month);
        EXPECT_EQ(shown("mMessage"), "8月");
        // The tap closes it without the wait, while the other round needs the 4.1 seconds.
        if (isTapped) press("mTapArea");
        else pass(4.1f);
        settle();
        EXPECT_EQ(current(), "Maintainance");
    }
}

// Each of them to its end, a third of them in each language.
TEST(LocalSkits, areSoundAndClean) {
    begin();
    takeComplaints();
    constexpr std::pair<int, int> kSizes[] = {{750, 1334}, {360, 780}, {1334, 750}};
    auto names = sandbox::skitNames();
    for (int third : {0, 1, 2}) {
        int language = Base::Localize::kLanguages[third];
        Base::Localize::Manager::SetLanguage(language);

        for (int i = third; i < names.size(); i += 3) {
            const String& name = names[i];
            // The size changes with each skit of a language: for the second language i is 1, 4, 7,
            // and i / 3 % 3 gives 0, 1, 2. Using i % 3 would give one language the same size
            // throughout.
            auto [width, height] = kSizes[i / 3 % 3];
            engine::Window::openUnseen(width, height);

            auto argument = New<Drama::Argument>();
            argument->skit = local(name.c_str(), language);
            argument->skit->pickup_player = New<HttpRequest::SSvSkitPickupPlayer>();
            // These parts are filled in for every skit, whether or not its script uses them.
            argument->skit->pickup_player->id = 1450;
            argument->skit->pvp_cs_info = New<HttpRequest::SSvSkitPvPCSInfo>();
            argument->skit->pvp_cs_vote_result = New<HttpRequest::SSvSkitPvPCSFinalVoteResult>();
            argument->skit->pvp_cs_vote_result->event_emblem_id = 20000001;
            argument->skit->pvp_cs_vote_result->emblem_id = 1;
            // Taken from the last message, so each skit must have at least one.
            argument->title = argument->skit->message_list.last()->body;

            Base::Drama::AssertCmd(argument->skit->body.split("\n"));
            open(argument);
            for (int line = 0; current() != "Maintainance" && line < 60; ++line) {
                EXPECT_EQ(flaws(), "") << name.c_str() << " " << width;
                picture(std::string(name) + "-" + std::to_string(line));
                goOn();
            }
        }
    }

    // Covers all skits at once: whatever was reported since the start of the test is still in
    // here.
    EXPECT_EQ(takeComplaints(), "");
}

// ---- Stops on the way

namespace {

struct Builder : Page<"TestInterval"> {};
struct Stop : Interval::Scene {
    // Phase 3 is not told at this stop, though it is due, so it must neither be asked for nor hold
    // up the way on.
    bool CheckDramaPlayType(int phase) const override { return phase < 3; }
    void ToNextScene() override { New<Maintainance::Builder>()->ChangeSceneNoReturn(); }
};
SCENE_CLASS(kStop) = {"TestInterval", []() -> Ref<RORUR::Scene::Base> { return New<Stop>(); }};

}  // namespace

TEST(Interval, tellsAllStoriesThatAreDueThere) {
    begin();
    // Phase 3 stands first but is passed over, so 1 is asked for. The first answer leaves 3 and 2,
    // which leads to 2, and the second leaves only 3, so the stop moves on to the next screen.
    Context::SetDramaPlayPhase({3, 1, 2});
    answer("UserDramaPlay",
        R"({"play_drama": {"title": "One", "skit": {"body": "MSG 0 0 0 0 1"}}, "drama_play_phase_list": [3, 2]})");
    open(New<Builder>());
    EXPECT_EQ(lastSent(), "UserDramaPlay.do appear_phase=0 play_phase=1");

    // Has to be ready before the first story ends, because the stop then asks for the next one by
    // itself.
    answer("UserDramaPlay", R"({"play_drama": {"skit": {"body": "MSG 0 0 0 0 1"}}, "drama_play_phase_list": [3]})");
    EXPECT_EQ(current(), "Drama");
    press("btnText");
    settle(60);
    EXPECT_EQ(lastSent(), "UserDramaPlay.do appear_phase=0 play_phase=2");
    EXPECT_EQ(current(), "Drama");

    press("btnSkip");
    settle(60);
    EXPECT_EQ(current(), "Maintainance");
}
