/*
 * Plays a training run on the client's screens against a sandbox server, and compares what is
 * shown with what the server's World holds. A test first writes the state it needs into the World,
 * usually through arriveAt, and then enters the event, because the screen that opens follows from
 * the saved state. From there it presses buttons by name and waits with reaches, which also clicks
 * through routine screens on the way. ofServer reads the World back for the final checks. One test
 * leaves the screens aside and sends its requests straight to the server's rules.
 */
#include "sandbox/server/rules/Nurture.h"

#include "api/Common.h"
#include "engine/T.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Probe.h"
#include "framework/scene/Manager.h"
#include "framework/sound/SE.h"
#include "model/AutoScheduling.h"
#include "model/open/Home.h"
#include "model/open/Nurture.h"
#include "model/open/Options.h"
#include "model/sort/SortSetting.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Squad.h"
#include "scenes/nurture/EventDestUtil.h"
#include "shell/auto/Rewards.h"
#include "tests/Hand.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace sandbox::nurture;
using engine::Probe;
using sandbox::World;
using PALVO::Server::Define::GameDef;

namespace {

// Finished steps lead back to this screen, so waiting for it shows that a card has been dealt with
// completely.
constexpr const char* kBoard = "StarChallenge.Main";

// Asks the sandbox directly, past the client and its screens. The reply is created here and handed
// to answerAs to be filled; a request against the rules ends in a sandbox::Refusal instead.
template <class Request>
auto send(World& world, const Request& request = {}) {
    auto reply = New<typename Request::Response>();
    sandbox::answerAs<Request>(world, request, *reply);
    return reply;
}

// Carries a value out of the visit callback. The result is value-initialised and then assigned, so
// ask must return a type that can be default-constructed and assigned, not a reference.
template <class F>
auto ofServer(F ask) {
    std::invoke_result_t<F, World&> told{};
    server().visit([&](World& world) { told = ask(world); });
    return told;
}

// The step at which the server would resume the run. everyStepIsResumedOnItsScreen writes the same
// field to choose a screen.
int dest() {
    return ofServer([](World& world) { return saved(world).dest; });
}
int points() {
    return ofServer([](World& world) { return runOf(world).points; });
}

// Puts the World past the intro: the companions are chosen by the auto-set request before the run
// begins. The 500 points are the base for later checks, such as 500 less the price of a lesson, or
// 498 after two points are spent.
void beginWith(World& world) {
    send(world, EventNurtureIntroPlayerAutoSetRequest(1, 0));
    beginRun(world);
    saved(world).runs = runOf(world).is_welcomed = 1;
    runOf(world).points = 500;
    saved(world).runs = 1;
}

// Enters as the event menu does, also after a restart.
void resume() {
    Scenes::StarChallenge::EventDestUtil::Enter(nullptr);
    settle(60);
}

// What a user presses who only wants to get on.
constexpr std::pair<std::string_view, const char*> kOnward[] = {
    {"Dialog", "OK"},
    {"Drama", "Skip"},
    {"StarChallenge.TrainingMatch.FightingTeam", "mNextBtn"},
    {"MatchTop", "mStartMatchBtnPi"},
    {"DialogFlexible", "2D match"},
    {"MatchResult", "mNextBtnPi"},
    {"MatchDetail", "mNextBtnPi"},
    {"MatchExp", "mNextBtn"},
    {"ItemGetMultiAll", "mOkBtnPi"},
};

// Lets 0.5 of time go by in five passes of 0.1 but settles only once, which keeps long matches and
// auto progress short.
void hurry() {
    for (int i = 0; i < 5; ++i) pass(.1f);
    settle(1);
}

// The limit turns an auto progress that does not stop into a failure that tells what is on the
// screen, rather than an endless loop. 3000 rounds of hurry make 1500 of passed time. It returns
// at once if auto progress is off, so start it before calling.
void awaitEndOfAuto() {
    constexpr int kPatience = 3000;
    for (int i = 0; i < kPatience && AutoScheduling::GetAutoStatus() != AutoScheduling::AutoStatus::DISABLE; ++i) hurry();
    EXPECT_EQ(AutoScheduling::GetAutoStatus(), AutoScheduling::AutoStatus::DISABLE) << Probe::seen();
}

// Makes the squad so good that it wins the next match.
void makeUnbeatable(World& world) {
    // All parameters of a player are tripled before evaluate runs for him, so that it works from
    // the new values and not from a mixture.
    for (auto& player : runOf(world).squad->players) {
        for (int type = 0; type < kParameters; ++type) player->pms[type]->vals[0] *= 3;
        sandbox::evaluate(*player, world.master());
    }
}

// Tries one seed after another until the first row has no card of another type, so that it does
// not matter which one is picked. Set the day and position before the call, as the callers do,
// since the search fits the World as it is then. It has no limit: the type must be one that can
// fill the row.
void dealToday(World& world, int type) {
    while (rowsOf(world)[0]->cell_list.find([&](auto& cell) { return cell->cell_type != type; })) ++runOf(world).seed;
}

// Waits for a screen for at most 100 rounds and clicks through the screens listed in kOnward
// meanwhile. Failure is both reported here and returned, so a test can stop with ASSERT_TRUE or
// carry on with EXPECT_TRUE. With presses false it only waits, for tests in which a press would
// skip what they want to see.
bool reaches(std::string_view screen, bool presses = true) {
    constexpr int kPatience = 100, kStepsOfMatch = 2000;
    for (int i = 0; i < kPatience && current() != screen; ++i) {
        // One button a round, since it may already lead to the screen.
        auto* onward = std::ranges::find(kOnward, current(), &std::pair<std::string_view, const char*>::first);
        // Stays null when pressing is not wanted or the current screen has no entry in kOnward;
        // the round then just lets time pass.
        Node* button = presses && onward != std::end(kOnward) ? Probe::find(onward->second) : nullptr;
        // A button that is still covered is left alone and tried again in the next round.
        if (button && Probe::obstacle(*button).empty()) press(onward->second);
        settle(10);
        // A 2D match outlasts the ordinary rounds, so it is hurried along within a single one,
        // with a limit of its own.
        for (int steps = 0; current() == "FootballMatch2D" && steps < kStepsOfMatch; ++steps) hurry();
    }
    // The screen is read again after a pause, so one that only flashes by does not count as
    // reached.
    settle(20);
    EXPECT_EQ(current(), screen) << Probe::seen();
    return current() == screen;
}

// Goes through the auto settings, starts auto progress and waits until it ends. A failed ASSERT
// here leaves only this function, not the calling test.
void playOnToTheNextMilestone() {
    ASSERT_TRUE(reaches(kBoard));
    press("mAutoConfig");
    press("mRightBtn");
    press("mOkBtn");
    press("mAutoBtn");
    press("OK");
    awaitEndOfAuto();
}

class Nurture : public testing::Test {
protected:
    // The tests press and compare English texts such as "Days left: 30", so the language is
    // selected before they open a screen.
    void SetUp() override {
        server();
        settle(1);
        Scenes::OptionLanguage::Select(1);
    }

    // Opens the game in a run, on the day of such a card.
    static void arriveAt(int cell, const std::function<void(World&)>& prepare = {}) {
        // Everything is written before the client enters the event. A cell of 0 means no card,
        // which leaves the run on its board. prepare comes last, so it can override what beginWith
        // and arrive have set.
        openHome([&](World& world) {
            beginWith(world);
            if (cell) arrive(world, cell, false);
            if (prepare) prepare(world);
        });
        resume();
    }

    // The first tap only chooses the card, the second one plays it.
    static void playCard(const char* card) {
        press(card);
        press(card);
    }
};

TEST_F(Nurture, aRunBeginsWithTheChoiceOfCompanions) {
    openHome();
    open(New<Scenes::Home::EventSelect::Builder>());

    // The row is the event's place among the battle events alone, so the other kinds are filtered
    // out before counting.
    int row = ofServer([](World& world) {
        auto events = send<Palvo::HttpRequest::Common::EventCommonMenuRequest>(world)->battle_event_menu_list.where(
            [](auto& event) { return event->view_type == GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT; });
        return int(
            events.find([](auto& event) { return event->event_type == GameDef::BATTLE_EVENT_TYPE_NURTURE; }) - events.begin());
    });
    // The lists are not told apart: each one on each canvas is scrolled, which brings the event's
    // row into view in the menu's own list.
    for (Canvas* canvas : Canvas::all())
        for (auto* list : canvas->node().GetComponentsInChildren<ListView>()) list->ScrollTo(row);

    press("Train a future star!");
    ASSERT_TRUE(reaches("StarChallenge.Top"));
    press("mStartBtn");
    ASSERT_TRUE(reaches("StarChallenge.CompanionSelect"));
    picture("nurture-free-slots");

    press("mPlayerBlank");
    ASSERT_TRUE(reaches("StarChallenge.CompanionSelect.PlayerList"));
    press("mShield", 1);
    press("mShield", 0);
    picture("nurture-picks");
    press("mConfirmBtn");
    ASSERT_TRUE(reaches("StarChallenge.CompanionSelect"));
    EXPECT_EQ(shown("mCountTxt"), "Companions 2/5");

    // Two companions of five do not suffice: the screen stays, and the server's step must not have
    // moved on either.
    press("mConfirmBtn");  // too few
    ASSERT_TRUE(reaches("StarChallenge.CompanionSelect"));
    EXPECT_EQ(dest(), GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_PLAYER_LIST);

    press("mAutoBtn");
    press("mAbilityBtn");
    ASSERT_TRUE(reaches("StarChallenge.CompanionSelect"));
    press("mConfirmBtn");
    ASSERT_TRUE(reaches("OrganizationTop"));
    // Asked again after a pause, to be sure that the line-up stays open and is not replaced by a
    // screen that loads late.
    settle(60);
    ASSERT_TRUE(reaches("OrganizationTop"));
    picture("nurture-line-up");
    press("mEndOrgBtn");
    ASSERT_TRUE(reaches(kBoard));
    press("back");
    EXPECT_TRUE(reaches("Home.EventSelect"));
}

TEST_F(Nurture, companionsWhoAreFilteredOutAreNotRemovedWithTheOthers) {
    openHome([](World& world) { send(world, EventNurtureIntroPlayerAutoSetRequest(1, 0)); });
    auto forwards = [](World& world) {
        auto slots = slotsOf(world)[GameDef::POS_ID_FW - 1];
        return slots->player_uid_list.map([&](int64_t uid) { return world.player(uid)->rarity; });
    };

    auto before = ofServer(forwards);
    // The rarity of the first forward is the only one the filter will let through; forwards of
    // other rarities become the hidden ones.
    int shown = before[0];
    auto hidden = before.where([&](int rarity) { return rarity != shown; });
    // Without forwards of a second rarity nothing would be hidden, and the comparison at the end
    // would prove nothing.
    ASSERT_FALSE(hidden.empty());

    // The filter is saved before the screen is opened, so that it is in force from the start.
    auto setting = SortSetting::Load(SortFilter::Mode::StarChallenge_PlayerList);
    setting[SortFilter::Filter::Rarity] = {shown};
    setting.Save(SortFilter::Mode::StarChallenge_PlayerList);

    open(New<Scenes::StarChallenge::CompanionSelect::Builder>());
    // The index is the number of forwards still shown: with five forwards of whom two are hidden,
    // it is 3.
    press("mPlayerBlank", before.size() - hidden.size());
    press("mResetBtn");
    press("OK");
    // Compares order as well as content: the hidden forwards must remain just as they stood, and
    // the shown ones must be gone.
    EXPECT_TRUE(std::ranges::equal(ofServer(forwards), hidden));
}

TEST_F(Nurture, theSecondTapPlaysACardAndItsDayPasses) {
    // With no seasons in the career the auto button starts out unusable. The test expects it to
    // become usable once a card has been played by hand.
    arriveAt(0, [](World& world) { world.career().seasons.clear(); });
    ASSERT_TRUE(reaches(kBoard));
    EXPECT_FALSE(usable("mAutoBtn"));
    // Tapping another card only moves the choice, so after these two taps there are still 30 days
    // left. The next tap on Card0_0 is its second in a row and plays it, which leaves 29.
    press("Card0_1");
    press("Card0_0");
    picture("nurture-chosen");
    EXPECT_EQ(shown("mDaysTxt"), "Days left: 30");
    press("Card0_0");
    picture("nurture-moving");
    ASSERT_TRUE(reaches("StarChallenge.Toneup.Dialog"));
    press("mOkBtn");
    ASSERT_TRUE(reaches(kBoard));
    EXPECT_TRUE(usable("mAutoBtn"));
    EXPECT_EQ(shown("mDaysTxt"), "Days left: 29");
}

TEST_F(Nurture, aCardOfAnUnknownTypeLeadsToAFreshBoard) {
    arriveAt(0);
    ASSERT_TRUE(reaches(kBoard));
    // The prepared answer replaces the server's own for this move, so the client meets a cell type
    // that the World would not deal.
    answer("EventNurtureMapMoveExec", R"({"cell_type": 99})");
    playCard("Card0_0");
    settle(200);
    ASSERT_TRUE(reaches(kBoard));
    EXPECT_TRUE(usable("mEndBtn"));
}

TEST_F(Nurture, aLessonWithoutASlotIsPaidOnceAndSurvivesARestart) {
    // One ability is learnt beforehand, which leaves no free slot for the next. The lesson bought
    // below must therefore ask which ability it shall replace.
    arriveAt(GameDef::EVENT_NURTURE_MAP_CELL_TYPE_ABILITY_GET,
        [](World& world) { learn(world, *offersOf(world, GameDef::EVENT_NURTURE_LEARN_TYPE_ABILITY)[0]->learn_info); });
    // Fetched before anything is pressed, because its price and id are compared after the purchase
    // is over.
    auto offer = ofServer([](World& world) { return offersOf(world, GameDef::EVENT_NURTURE_LEARN_TYPE_ABILITY)[1]; });
    press("mSelectBtn", 1);
    press("mConfirmBtn");
    ASSERT_TRUE(reaches("StarChallenge.EventSkillObtain"));

    press("back");
    ASSERT_TRUE(reaches("StarChallenge.TrainingMatch.Overwrite"));
    // Going home and entering again stands for a restart. The question must come back with nothing
    // chosen yet, hence the unusable OK button.
    openHome();
    resume();
    EXPECT_FALSE(usable("mOkBtn"));

    press("mIcon", 1);
    press("mOkBtn");
    press("mPositiveBtn");
    ASSERT_TRUE(reaches(kBoard));
    // One price is missing from the 500 points although the question was opened twice.
    EXPECT_EQ(points(), 500 - offer->need_pt);
    EXPECT_EQ(ofServer([](World& world) { return traineeOf(world)->abis[2]->ability_id(); }), offer->learn_info->d_id);
}

TEST_F(Nurture, onlyTiredCompanionsRecover) {
    // Only the first forward is set to 0 matches left. The second is still fresh, so choosing him
    // must not enable the confirm button.
    arriveAt(GameDef::EVENT_NURTURE_MAP_CELL_TYPE_PLAYABLE_NUM_UP,
        [](World& world) { playableOf(runOf(world), slotsOf(world)[GameDef::POS_ID_FW - 1]->player_uid_list[0]) = 0; });
    press("mShield", 1);
    EXPECT_FALSE(usable("mConfirmBtn"));
    press("mShield", 0);
    picture("nurture-recovery");
    press("mConfirmBtn");
    ASSERT_TRUE(reaches("StarChallenge.Recovery.Dialog"));
    press("mConfirmBtn");
    ASSERT_TRUE(reaches(kBoard));
    // The most tired companion is looked up after the recovery. Had the chosen one kept his 0, he
    // would be found here and the value would not be kRecovered.
    EXPECT_EQ(ofServer([](World& world) { return playableOf(runOf(world), mostTired(runOf(world))[0]->uniq_id); }), kRecovered);
}

TEST_F(Nurture, aMealTakesThreeCompanionsOfAnyPosition) {
    arriveAt(GameDef::EVENT_NURTURE_MAP_CELL_TYPE_COMBINATION_UP);
    press("mShield", 0);
    press("mShield", 1);
    EXPECT_FALSE(usable("mConfirmBtn"));
    // Two companions are chosen under the position shown first. Changing to the goalkeepers must
    // keep them, so the next tap makes three, and the fourth is not taken: three bonds result from
    // four taps.
    press(T("event_starchallenge_common_pos_gk").view());
    press("mShield", 0);
    press("mShield", 1);  // one too many
    press("mConfirmBtn");
    ASSERT_TRUE(reaches("StarChallenge.Cooperation.Dialog"));
    press("mOkBtn");
    ASSERT_TRUE(reaches(kBoard));
    EXPECT_EQ(ofServer([](World& world) { return runOf(world).bonds.size(); }), 3);
}

TEST_F(Nurture, theCardSettingsLeadBackToTheirWindow) {
    arriveAt(0);
    ASSERT_TRUE(reaches(kBoard));
    press("mAutoConfig");
    // The label is looked up by its text key, so the press follows the wording of the selected
    // language.
    press(T("auto_setting_star_card_select_btn_1").view());
    ASSERT_TRUE(reaches("StarChallenge.Main.AutoSettingDialog.SelectCardSetting"));
    press("mRightBtn", 0);
    press("mRightBtn", 1);
    press("back");
    // Back closes only the card list. The window it was opened from must return, not the board, so
    // that its OK can still confirm the settings.
    ASSERT_TRUE(reaches("StarChallenge.Main.AutoSettingDialog"));
    press("mOkBtn");
    press("mAutoBtn");
    press("OK");
    EXPECT_TRUE(lastSent().starts_with("EventNurtureGetAutoCardIndex.do auto_card_setting=1")) << lastSent();
    EXPECT_EQ(AutoScheduling::StarAutoSelectCardPriority()[1], GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_HARD);
}

TEST_F(Nurture, theAnswerToARandomEventIsSent) {
    arriveAt(GameDef::EVENT_NURTURE_MAP_CELL_TYPE_RANDOM);
    // Taps only where the story needs it, at most 20 times. The auto toggle is pressed only while
    // it does not read as on, since another press would switch it off again.
    for (int taps = 0; taps < 20 && current() != "StarChallenge.RandomEvent"; ++taps) {
        if (current() == "Drama.SelectChoice") press("Train alone");
        else if (current() == "Drama" && shown("tglAuto") != std::string(T("drama_auto_on").view())) press("tglAuto");
        settle(60);
    }
    // Waits without pressing, because reaches would otherwise press Skip in a drama that is still
    // running.
    ASSERT_TRUE(reaches("StarChallenge.RandomEvent", false));
    EXPECT_GT(points(), 500);
    press("mCloseBtn");
    EXPECT_TRUE(reaches(kBoard));
}

TEST_F(Nurture, theLastDayLeadsThroughThePointsIntoTheClub) {
    // Day and rewarded day are both set to the end of the run, so the event opens on the result
    // and not on the board.
    arriveAt(0, [](World& world) { runOf(world).day = runOf(world).rewarded_day = kDays; });
    openBundles();
    // The sound effects' player has to exist before isHeard can find the chord below.
    RORUR::Sound::SE::Player::Initialize(Node::KeptRoot());
    int before = ofServer([](World& world) { return world.career().players.size(); });
    // Both values are noted before the run is closed, as the new club player is measured against
    // them.
    int dribble = ofServer([](World& world) { return traineeOf(world)->pms[0]->init_m1000(); });
    ASSERT_TRUE(reaches("StarChallenge.Result"));

    press("mOkBtn");
    ASSERT_TRUE(reaches("StarChallenge.EventPlayerPointAssignment"));
    press("mTacticTxt");
    EXPECT_EQ(current(), "AthleteDevAbilityDetails");
    press("back");
    press("Play style");
    EXPECT_FALSE(usable("mConfirmBtn"));
    press("Points");
    press("mPlusBtn");
    press("mPlusBtn");
    // Each press on plus costs one point: 500 less two is 498. The same two presses show up at the
    // end as 2000 more in init_m1000, that is 1000 a press.
    EXPECT_EQ(shown("mCurrentPtTxt"), "498 pt left");

    press("mConfirmBtn");
    ASSERT_TRUE(reaches("StarChallenge.EventPlayerFinalAnim"));
    press("mBackBtn");
    EXPECT_EQ(current(), "StarChallenge.EventSkillObtain");
    // Asked before the wait that follows, which would give the chord time to fade away.
    EXPECT_TRUE(isHeard("se_star_challenge")) << "the last chord goes on after its window has closed";
    ASSERT_TRUE(reaches("StarChallenge.EventSkillObtain"));

    press("mOkBtn");
    picture("nurture-finished");
    press("mOkBtn");
    settle(60);
    EXPECT_EQ(ofServer([](World& world) { return world.career().players.size(); }), before + 1);
    EXPECT_EQ(ofServer([](World& world) { return world.career().players.last()->pms[0]->init_m1000(); }), dribble + 2000);
    // With the player handed over to the club, the saved step is back at the start of the event.
    EXPECT_EQ(dest(), GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_TOP);
}

TEST_F(Nurture, everyStepIsResumedOnItsScreen) {
    constexpr std::pair<int, const char*> kSteps[] = {
        {GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_PLAYER_LIST, "StarChallenge.CompanionSelect"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_OVERWRITE_SELECT, "StarChallenge.TrainingMatch.Overwrite"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PASSIVE_SKILL_OVERWRITE_SELECT, "StarChallenge.TrainingMatch.Overwrite"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_MENU, "StarChallenge.TrainingMatch.FightingTeam"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NATIONAL_TEAM_INFO, "OrganizationTop"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_MATCH_MENU, "MatchTop"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_SELECT_LIST, "StarChallenge.ChallengeMatch.ClubSelect"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_LEARN_SELECT, "StarChallenge.ChallengeMatch.SpecialBonus"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_GET_SELECT, "StarChallenge.AbilityGetEvent.EventSelect"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PASSIVE_SKILL_GET_SELECT, "StarChallenge.AbilityGetEvent.EventSelect"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CONDITION_UP_SELECT, "StarChallenge.Toneup.Dialog"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_COMBINATION_UP_SELECT, "StarChallenge.CompanionSelect"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_LEARN_SELECT, "StarChallenge.TrainingMatch.SpecialBonus"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_NURTURE_PT_MENU, "StarChallenge.EventPlayerPointAssignment"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_MAP_END_EXEC, "StarChallenge.EventPlayerPointAssignment"},
        {GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_RESULT_VIEW, "StarChallenge.EventPlayerFinalAnim"},
    };

    // The game is opened once. Each round then rewrites the saved step in the World and enters the
    // event anew, on top of whatever the round before has left.
    openHome(beginWith);
    for (auto& step : kSteps) {
        SCOPED_TRACE(step.first);
        server().visit([&](World& world) {
            // Only the overwrite of an active skill needs an active offer; the other steps get a
            // passive one, whether or not their screen shows it.
            bool isSkill = step.first == GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_OVERWRITE_SELECT;
            int kind = isSkill ? GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL : GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL;
            while (!fullSlotsOf(world, kind)) learn(world, *offersOf(world, kind)[0]->learn_info);
            // The slots are full by now, so the pending offer is one that would have to replace
            // something, as the overwrite screens require.
            runOf(world).pending = offersOf(world, kind)[0];
            saved(world).dest = step.first;
        });

        resume();
        // EXPECT and not ASSERT, so that one wrong screen does not hide the results of the steps
        // after it.
        EXPECT_TRUE(reaches(step.second));
        picture("nurture-resumed-" + std::to_string(step.first));
    }
}

TEST_F(Nurture, autoProgressTakesAMilestoneAndStopsOnTheChosenDay) {
    arriveAt(0, [](World& world) {
        // One card takes the run from day 9 to day 10, where 20 of its 30 days are left. The row
        // is dealt with a single type, so the outcome does not depend on the card that is picked.
        runOf(world).day = 9;
        dealToday(world, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_CONDITION_UP);
    });
    playOnToTheNextMilestone();
    EXPECT_EQ(shown("mDaysTxt"), "Days left: 20");
    EXPECT_EQ(ofServer([](World& world) { return traineeOf(world)->aw_lv; }), 2);
}

TEST_F(Nurture, autoProgressTellsAllCoinsThatItHasWon) {
    constexpr int kPlaceBesideCoins = 103;
    int before = 0;
    arriveAt(0, [&](World& world) {
        runOf(world).day = 9;
        // The position is set before the cards are dealt, and the check below makes sure that the
        // first card does carry a prize.
        runOf(world).pos_x = kPlaceBesideCoins;
        dealToday(world, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_CONDITION_UP);
        ASSERT_FALSE(rowsOf(world)[0]->cell_list[0]->prize_list.empty());
        // Noted last, when the preparations are over, so that only coins won by auto progress make
        // up the difference.
        before = world.resource()->coin;
    });
    playOnToTheNextMilestone();

    // Other prizes are left out of the sum, which must equal the growth of the coins on the
    // server.
    int told = 0;
    for (auto& cell : AutoScheduling::TakeRewards().cells)
        if (cell->prize->type == GameDef::PRIZE_TYPE_COIN) told += cell->prize->num;
    EXPECT_EQ(told, ofServer([](World& world) { return world.resource()->coin; }) - before);
}

TEST_F(Nurture, autoProgressNeedsNobodyFromANationalMatchToTheResult) {
    ASSERT_TRUE(enterGame());
    arriveAt(0, [](World& world) {
        runOf(world).day = 24;
        runOf(world).rewarded_day = 20;
        makeUnbeatable(world);
    });
    ASSERT_TRUE(reaches(kBoard));
    press("mAutoBtn");
    press("OK");
    // Nothing is pressed between the start and the end of auto progress; time alone has to carry
    // it through the matches.
    awaitEndOfAuto();
    ASSERT_TRUE(reaches("ItemGetMultiAll"));
    press("mOkBtnPi");
    EXPECT_TRUE(reaches("StarChallenge.Result"));
}

TEST_F(Nurture, theHundredthDayIsCelebrated) {
    ASSERT_TRUE(enterGame());
    arriveAt(0, [](World& world) {
        auto& run = runOf(world);
        run.day = run.last_day = kDaysOfLongRun;
        // The rewarded day lags ten days behind, so a reward is still due and its window comes
        // before the celebration.
        run.rewarded_day = run.last_day - 10;
    });
    press("mOKBtnPi");
    ASSERT_TRUE(reaches("StarChallenge.Main.Days"));
    settle(120);
    picture("nurture-hundred-days");
    press("mNextBtn");
    press("mCloseBtn");
    EXPECT_TRUE(reaches("StarChallenge.Result"));
}

TEST_F(Nurture, autoProgressPlaysAChallengeOnTheLastDayAndStopsAtTheResult) {
    ASSERT_TRUE(enterGame());
    arriveAt(0, [](World& world) {
        // One day is left to play. The loop below runs until freeChallengeBonusSlot returns 0, so
        // all bonus slots are taken before the match.
        runOf(world).day = kDays - 1;
        runOf(world).rewarded_day = kDays - 10;
        runOf(world).challenge_id = 1;
        while (int slot = freeChallengeBonusSlot(world)) keepChallengeBonus(world, slot);
        makeUnbeatable(world);
        dealToday(world, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_CHALLENGE);
    });
    ASSERT_TRUE(reaches("Overlay"));

    // The overlay is not among the screens that reaches clicks through, so it is skipped by hand.
    press("Skip");
    ASSERT_TRUE(reaches(kBoard));
    press("mAutoBtn");
    press("OK");
    awaitEndOfAuto();
    EXPECT_TRUE(reaches("StarChallenge.Result"));
    EXPECT_EQ(ofServer([](World& world) { return traineeOf(world)->lb_cnt; }), 1);
}

TEST_F(Nurture, aHardMatchThatIsWonBringsPointsAndAChoice) {
    ASSERT_TRUE(enterGame());
    arriveAt(GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_HARD, makeUnbeatable);
    // On its way here reaches presses through the choice of opponent, the match menu and the
    // result pages, and hurries the 2D match in between.
    ASSERT_TRUE(reaches("MatchExp"));

    picture("nurture-experience");
    ASSERT_TRUE(reaches("StarChallenge.MatchReward"));
    settle(60);
    picture("nurture-match-reward");
    press("mNextBtn");
    ASSERT_TRUE(reaches("StarChallenge.TrainingMatch.SpecialBonus"));

    press("mRewardItem", 1);
    press("mOKButton");
    ASSERT_TRUE(reaches(kBoard));
    // At least 50 points must come on top of the 500; the exact sum is left open and only compared
    // with the one on the board.
    EXPECT_GE(points(), 550);
    EXPECT_EQ(shown("mPointTxt"), std::to_string(points()) + " pt");
    EXPECT_EQ(ofServer([](World& world) { return traineeOf(world)->ps_skls.size(); }), 2);
}

TEST_F(Nurture, theSquadIsArrangedOnTheClubsScreens) {
    ASSERT_TRUE(enterGame());
    arriveAt(0);
    ASSERT_TRUE(reaches(kBoard));

    press("mPlayerListBtn");
    ASSERT_TRUE(reaches("StarChallenge.CompanionSelect"));
    picture("nurture-companions");
    press("back");
    ASSERT_TRUE(reaches(kBoard));

    picture("nurture-board");
    press("mOrganization");
    ASSERT_TRUE(reaches("OrganizationTop"));
    settle(90);

    for (const char* page : {"Tactics", "Formation", "Roles", "Key men", "Positions", "Game plans", "Swap managers"}) {
        SCOPED_TRACE(page);
        press("mSettingBtn");
        press(page);
        settle(60);
        // The pages are not checked by name: it is enough that each one leaves the line-up and
        // that back returns to it.
        EXPECT_NE(current(), "OrganizationTop");
        picture(std::string("nurture-page-") + page);
        press("back");
        ASSERT_TRUE(reaches("OrganizationTop"));
    }

    press("mAutoOrgBtn");
    press("Strength, lowest first");
    ASSERT_TRUE(reaches("OrganizationTop"));

    picture("nurture-team");
    EXPECT_TRUE(lastSent().starts_with("EventNurtureTeamOrderAutoSet.do")) << lastSent();
    press("back");
    EXPECT_TRUE(reaches(kBoard));
}

TEST_F(Nurture, aMatchCostsEachStarterOneAndCanBePlayedOnlyOnce) {
    openHome([](World& world) {
        beginWith(world);
        // Plays until the first starter has no match left. The loop usually ends by the break, as
        // the menu reports him as empty before he has started kMostPlayable times.
        for (int match = 0; match < kMostPlayable; ++match) {
            arrive(world, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL, false);
            if (send<EventNurtureCellNormalMatchMenuRequest>(world)->flag_player_empty[0]) break;  // a card has cost him one
            send(world, EventNurtureCellNormalMatchExecRequest(1));
            // The same match sent a second time must be refused; a new one needs another arrival.
            EXPECT_THROW(send(world, EventNurtureCellNormalMatchExecRequest(1)), sandbox::Refusal);
        }

        arrive(world, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL, false);
        auto menu = send<EventNurtureCellNormalMatchMenuRequest>(world);
        EXPECT_EQ(menu->flag_player_empty[0], 1);
        EXPECT_TRUE(menu->deck_caution_icon_info_list[0]->icon_type_list.contains(3));
        EXPECT_THROW(send(world, EventNurtureCellNormalMatchExecRequest(1)), sandbox::Refusal);

        // The automatic line-up puts rested players in, after which the request that has just been
        // refused goes through.
        send(world, EventNurtureTeamOrderAutoSetPrematchRequest(1));
        send(world, EventNurtureCellNormalMatchExecRequest(1));
        EXPECT_GT(traineeOf(world)->lv, 1);
    });
}

TEST_F(Nurture, aNationalMatchIsPlayedBetweenTwoCountries) {
    ASSERT_TRUE(enterGame());
    arriveAt(GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_INTERNATIONAL);
    ASSERT_TRUE(reaches("OrganizationTop"));

    picture("nurture-national-team");
    press("mEndOrgBtn");
    ASSERT_TRUE(reaches("MatchTop"));
    picture("nurture-national-match");
    ASSERT_TRUE(reaches("MatchResult"));

    picture("nurture-national-result");
    ASSERT_TRUE(reaches(kBoard));
    EXPECT_GT(points(), 500);
    server().visit([](World& world) {
        // The result can still be asked for after the match. The away side must carry a flag, and
        // its emblem must be a country found in the master data.
        auto away = send<EventNurtureCellNationalMatchResultRequest>(world)->team_info_away;
        EXPECT_EQ(away->emblem_country_type, GameDef::TEAM_SYMBOL_TYPE_FLAG);
        EXPECT_TRUE(world.master().c1->Country.find([&](auto& row) { return row->country == away->emblem_country_id; }));
    });
}

}  // namespace
