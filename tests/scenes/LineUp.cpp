// The organisation screen and its lists, as they are used.
#include "api/ByMode.h"
#include "api/Championship.h"
#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MatchSpNational.h"
#include "api/Team.h"
#include "api/Views.h"
#include "common/RecordJson.h"
#include "engine/Loop.h"
#include "engine/T.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Probe.h"
#include "model/AutoScheduling.h"
#include "model/BaseData.h"
#include "model/ext/Lookups.h"
#include "model/ext/ParamTexts.h"
#include "model/open/Start.h"
#include "model/squad/TempDeck.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/National.h"
#include "sandbox/server/rules/Nurture.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"
#include "scenes/organization/OrganizationView.h"
#include "tests/Log.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Common.h"
#include "widgets/EvalRader.h"
#include "widgets/TwoWaySwitch.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes;
using namespace Palvo::Scenes::Organization;
using enum OrganizationTop::DisplayMode;
using OrganizationTop::DisplayMode;

namespace {

// Takes the last match in the tree when there are several. It throws instead of returning null, so
// a test fails at the lookup and not at some later access.
template <class T>
T& find() {
    auto all = Node::KeptRoot()->GetComponentsInChildren<T>();
    if (all.empty()) throw std::out_of_range("it is not on the screen");
    return **(all.end() - 1);
}

Field& field() { return find<Field>(); }

// Finds a player by his place, which counts from 1: places 1 to 11 are the starters and the bench
// follows. The server's player_uid_list counts from 0, so place 11 is its index 10. Hidden icons
// are passed over.
FieldPlayerIcon& icon(int posIdx) {
    for (auto& one : field().GetIcons())
        if (one->node().active() && one->GetDetailData()->pos_idx == posIdx) return *one;
    throw std::out_of_range("nobody is seen there");
}

int64_t uidAt(int posIdx) { return icon(posIdx).GetDetailData()->uniq_id; }
std::string nameAt(int posIdx) { return std::string(icon(posIdx).GetDetailData()->s_name.view()); }
Vec2 placeOf(int posIdx) { return icon(posIdx).node().position().xy(); }

// Puts a finger on one player and moves it over another without lifting it, so letGo() has to
// follow. Both places are read before the touch, because the icons may move once the drag begins.
void hold(int from, int over) {
    Vec2 start = placeOf(from);
    Vec2 end = placeOf(over);
    Input::touch(0, Touch::Began, start);
    settle(1);
    // Moves in quarters with a pause after each, as a finger would: for a way of 100 it passes 25,
    // 50, 75 and 100.
    for (int i = 1; i <= 4; ++i) {
        Input::touch(0, Touch::Moved, start + (end - start) * (float(i) / 4));
        settle(1);
    }
}

void letGo(int over) {
    Input::touch(0, Touch::Ended, placeOf(over));
    settle(40);
}

void drag(int from, int to) {
    hold(from, to);
    letGo(to);
}

// The finger rests in one spot between touch and release, which is what sets this apart from a tap
// or a drag.
void longPress(Vec2 at) {
    Input::touch(0, Touch::Began, at);
    settle(60);
    Input::touch(0, Touch::Ended, at);
    settle(90);
}

// The centre of the rectangle is in the node's own coordinates and has to go through its world
// matrix before it can serve as a touch.
Vec2 middleOf(const Node& node) { return (node.world() * Vec3(node.rect().center())).xy(); }

// A copy of what the server has.
Ref<SSvTeamDeckData> saved(int deck = 0, sandbox::Mode career = sandbox::Mode::Main) {
    // The deck travels through JSON, so the result shares no objects with the server and stays as
    // it was when later steps change the world.
    std::string text;
    server().visit([&](sandbox::World& world) { text = wire::toJson(*sandbox::deckOf(world.career(career), deck)); });
    auto made = New<SSvTeamDeckData>();
    wire::readJson(text, *made);
    return made;
}

// Leaves any team screen before the world is changed, so that the screen opened afterwards loads
// the new state. The tests that end on "Maintainance" go back to this scene.
void prepare(const std::function<void(sandbox::World&)>& change) {
    open(New<Maintainance::Builder>());
    server().visit(change);
}

Ref<OrganizationTop::Builder> openTeam(DisplayMode mode = OrgTop) {
    auto team = New<OrganizationTop::Builder>();
    team->mMode = mode;
    open(team);
    settle(90);
    return team;
}

// Unlike a plain wait, this demands that a guide has appeared. A failed ASSERT leaves only this
// helper, and the test goes on with its next line.
void hearOut() {
    settle(60);
    ASSERT_EQ(current(), "Overlay");
    for (int i = 0; i < 20 && current() == "Overlay"; ++i) {
        if (usable("btnText")) press("btnText");
        settle(60);
    }
}

}  // namespace

// Two swaps are made on the pitch, and neither may be sent before the screen is left. The score
// shown by then is the client's own forecast, which the server must confirm.
TEST(LineUp, aSubstituteIsDraggedOnAndTheLineUpIsSentOnceOnLeaving) {
    prepare([](sandbox::World& world) { sandbox::deckOf(world.career(), 0)->ac_id = 104; });
    openTeam();
    auto& radar = find<EvalRader>();
    int before = radar.gradeScore();
    EXPECT_EQ(before, saved()->team_grade_score);
    int64_t captain = saved()->rolls[0];
    int64_t substitute = uidAt(13);
    // From the server's index to the place on the pitch. The later checks need the captain to
    // stand at neither 2 nor 10, since those two are swapped as well.
    int place = saved()->player_uid_list.indexOf(captain) + 1;

    hold(13, place);
    EXPECT_TRUE(find<PlayerPair>().mSelectPanel->PlayerDetail());
    picture("lineup_drag");
    letGo(place);
    drag(2, 10);
    EXPECT_EQ(uidAt(place), substitute);
    EXPECT_NE(radar.gradeScore(), before);
    // The call that loaded the team is still the last one, so the swaps haven't been sent.
    EXPECT_TRUE(lastSent().starts_with("TeamTop.do")) << lastSent();

    int promised = radar.gradeScore();
    press("mDetailBtn");
    EXPECT_TRUE(lastSent().starts_with("TeamOrderSet.do active_deck_idx=1 change_deck_idx=1 u_ids=")) << lastSent();
    EXPECT_EQ(saved()->player_uid_list[place - 1], substitute);
    // The captaincy goes with the place: the substitute has taken the captain's, so he now holds
    // role 0.
    EXPECT_EQ(saved()->rolls[0], substitute);
    EXPECT_EQ(saved()->team_grade_score, promised);
    EXPECT_EQ(radar.gradeScore(), promised);
}

// Client and server each calculate the score by themselves. For six managers the test makes
// changes, notes the client's forecast and compares it with the score in the server's reply.
TEST(LineUp, theServerGivesTheScoreThatWasPromisedUnderEveryManager) {
    openTeam();
    for (int manager : {101, 105, 107, 110, 136, 143}) {
        SCOPED_TRACE(manager);
        // The manager is put in charge behind the client's back; the models fetched below bring
        // the change along.
        server().visit([&](sandbox::World& world) {
            world.career().headcoaches.add(sandbox::headcoachOf(world.master(), manager));
            sandbox::deckOf(world.career(), 0)->hc_id = manager;
        });

        constexpr int kByCombo = 2;
        Samples::fetch(Team::TeamOrderAutoSetRequest::Create({.deck_idx = 1, .order_type = kByCombo, .target = 1}));
        auto model = Samples::team();
        // Those with place 0 are in neither the eleven nor on the bench. The list is made once,
        // before the swaps, and the loop takes a different reserve each time, at 3, 5 and 7, so it
        // needs at least eight.
        auto reserves = model->Data->all_player_detail_list.where([](auto& card) { return card->pos_idx == 0; });

        for (int step = 0; step < 6; ++step) {
            auto deck = model->WorkingDeck();
            auto cards = deck->GetPlayerDetailList();
            EXPECT_EQ(deck->CalcTeamEvalGraph().teamScore, model->ActiveDeck()->team_grade_score);
            // Even steps swap within the deck and odd ones bring in a reserve. Step 0 swaps cards
            // 1 and 19, step 1 card 2 and reserve 3, step 2 cards 3 and 13, step 4 cards 5 and 7.
            deck->ChangePlayer(cards[1 + step], step % 2 ? reserves[step + 2] : cards[19 - step * 3]);
            int promised = deck->CalcTeamEvalGraph().teamScore;
            // The reply replaces the model's data, so the next step starts from what the server
            // has saved.
            model->SetResponse(
                Samples::fetch(Team::TeamOrderSetRequest::Create({.change_deck_idx = 1, .u_ids = deck->GetUidList()})));
            EXPECT_EQ(model->ActiveDeck()->team_grade_score, promised) << "step " << step;
        }

        Samples::fetch(Team::TeamFormationSetRequest::Create(1, 7));  // places the eleven anew
        // The forecast is for formation 7 with the new tactics, before the server has heard of the
        // tactics. The formation was set first because it moves the players.
        int promised = Samples::team()->WorkingDeck()->With(7, TacticsDef::COUNTER).CalcTeamEvalGraph().teamScore;
        Samples::fetch(Team::TeamTacticsSetRequest::Create(1, TacticsDef::COUNTER));
        EXPECT_EQ(saved()->team_grade_score, promised);
    }
}

TEST(LineUp, theEvaluationNamesTheWeakestPositionUnlessItIsThatOfTheBest) {
    using PALVO::Server::Define::GameDef;
    openTeam();
    // A copy, so that the altered grades don't reach the model.
    auto deck = clone(Samples::team()->ActiveDeck());
    auto& keeper = *deck->player_detail_list[0];
    auto& striker = *deck->player_detail_list[10];
    keeper.pl_gr = 0;
    striker.pl_gr = GameDef::GRADE_SS9;

    String weakness = Format::text(BaseData::TeamCommentPlayer().get(0)->comment, GetPosDetailName(GameDef::POS_DETAIL_GK));
    EXPECT_TRUE(Evaluation::CommentOn(deck).contains(weakness));
    // The best player now has the keeper's position too. Weakest and best then share a position,
    // and the comment on the weakness must go.
    striker.pd_id = GameDef::POS_DETAIL_GK;
    EXPECT_FALSE(Evaluation::CommentOn(deck).contains(weakness));
}

// Four ways to leave an edited line-up: back, the home tab, the reserves and another deck. Each
// must first save both the swap and the change of plan.
TEST(LineUp, noWayOutLosesAnEdit) {
    for (const char* way : {"back", "Home", "mReserveBtn", "2"}) {
        SCOPED_TRACE(way);
        auto team = New<OrganizationTop::Builder>();
        team->mActiveDeckChange = 1;
        open(team);
        settle(90);

        int64_t forward = uidAt(11);
        // Turns the plan over: 3 - 1 is 2 and 3 - 2 is 1. This way each round makes a real change,
        // whatever the round before has saved.
        int plan = 3 - saved(1)->pos_type;
        drag(11, 3);
        press(plan == 2 ? "B" : "A");
        press(way);

        // Index 2 is place 3, where the forward was dragged.
        EXPECT_EQ(saved(1)->player_uid_list[2], forward);
        EXPECT_EQ(saved(1)->pos_type, plan);
    }
    // Without a number, saved() gives the deck in use. The last way out was the tab of deck 2.
    EXPECT_EQ(saved()->deck_idx, 2);
}

// The choice of faces on the pitch has to survive a visit to the tactics screen and its guide.
TEST(LineUp, comesBackFromTheTeamsSettingsAsItWas) {
    openTeam();
    press("mSwitchBtn");
    ASSERT_EQ(field().displayMode(), FieldDisplayMode::Face);
    press("mSettingBtn");
    press("戦術");
    hearOut();
    press("back");
    settle(60);
    EXPECT_EQ(field().displayMode(), FieldDisplayMode::Face);
}

TEST(LineUp, aDeckThatIsMissingFromAReplyIsNoDeadEnd) {
    openTeam();
    // No deck has the number 99. The pitch must still show the line-up that the server has in use,
    // and the way home must stay open.
    answer("TeamOrderSet", R"({"active_deck_idx":99})");
    press("2");
    EXPECT_EQ(uidAt(11), saved()->player_uid_list[10]);
    press("Home");
    settle(90);
    EXPECT_TRUE(isHome());
}

TEST(LineUp, aReplyWithoutLineUpsIsNoDeadEnd) {
    openTeam(MatchPlayer);
    answer("TeamTop", R"({"deck_list": []})");
    // Has to be announced before the press that causes it, or the error would count against the
    // test.
    expectError("a value that is none");
    press("mReserveBtn");
    press("back");
    press("back");
    settle(90);
    EXPECT_NE(current(), "OrganizationTop");
}

// The same swap twice and plan B followed by A restore the start, so leaving sends no order.
TEST(LineUp, whatIsChangedBackIsNotSent) {
    openTeam();
    drag(11, 3);
    drag(11, 3);
    press("B");
    press("A");
    press("mDetailBtn");
    EXPECT_TRUE(lastSent().starts_with("TeamTop.do")) << lastSent();
    press("mCloseBtn");
    press("2");
    // Changing decks does need a call, but its zeros for change_deck_idx and pos_type say that no
    // line-up and no plan come with it.
    EXPECT_EQ(lastSent(), "TeamOrderSet.do active_deck_idx=2 change_deck_idx=0 pos_type=0 pre_scene=1");
}

TEST(LineUp, theSecondCareerHasItsOwnDeck) {
    open(New<Maintainance::Builder>());
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    openTeam();
    EXPECT_FALSE(usable("mPresetBtn"));
    picture("lineup_second");
    // Remembered to show at the end that a swap in the second career leaves the first one's deck
    // alone.
    auto main = saved()->player_uid_list;
    int64_t forward = uidAt(11);
    drag(11, 3);
    press("mDetailBtn");
    EXPECT_TRUE(lastSent().starts_with("ZIzavTeamOrderSet.do")) << lastSent();
    EXPECT_EQ(saved(0, sandbox::Mode::Second)->player_uid_list[2], forward);
    EXPECT_EQ(saved()->player_uid_list[2], main[2]);
}

TEST(LineUp, aPlayerIsReplacedFromTheList) {
    openTeam();
    int64_t keeper = uidAt(1);
    press(nameAt(1));
    press("入れ替え");
    ASSERT_EQ(current(), "OrganizationReplacePlayerList");

    press("mSwitchBtn");
    press("リナルディ");
    // Index 1 is the panel of the newly chosen player, beside that of the man he would replace.
    EXPECT_EQ(shown("mPlayerNameTxt", 1), "マルコ・リナルディ");
    auto cardOf = [](const char* panel) {
        return engine::Probe::find(panel)->Find("mShield")->GetComponent<PlayerDetailShield>()->mode();
    };
    // One press of the switch must have turned the cards in both panels.
    for (const char* panel : {"mBasePanel", "mSelectPanel"}) EXPECT_EQ(cardOf(panel), PlayerDetailShield::PlayStyle);
    picture("lineup_replace");
    press("入れ替え");
    ASSERT_EQ(current(), "OrganizationTop");
    EXPECT_EQ(nameAt(1), "リナルディ");
    EXPECT_FALSE(saved()->player_uid_list.contains(keeper));
}

TEST(LineUp, aListComesBackAtThePlayerWhomTheDetailsHaveShownLast) {
    openTeam();
    press(nameAt(1));
    press("入れ替え");
    settle(90);

    // A hold opens the details where a tap would only choose him.
    longPress(middleOf(*engine::Probe::find("リナルディ")));
    ASSERT_EQ(current(), "AthleteDevelopmentTop2pt2");

    press("mNextButton");
    press("back");
    settle(90);
    std::string chosen = shown("mPlayerNameTxt", 1);
    // The name of the next player isn't fixed here; it just has to be there and differ from the
    // one whose details were opened.
    EXPECT_TRUE(chosen != "" && chosen != "マルコ・リナルディ") << chosen;
}

// Twin has the same d_id as the man in place 1. The server refuses him at place 2, where both
// would play, and accepts him at place 1, where he replaces his double.
TEST(LineUp, aNewReserveIsGivenAPlaceUnlessHePlaysAlready) {
    prepare([](sandbox::World& world) {
        int first = world.player(sandbox::deckOf(world.career(), 0)->player_uid_list[0])->d_id;
        sandbox::sign(world, sandbox::playerOf(world.master(), first))->s_name = "Twin";
        auto& players = world.career().players;
        // Signing adds him at the end. The rotation brings the last player to the front and keeps
        // the order of the others.
        std::rotate(players.begin(), players.end() - 1, players.end());  // first in the list
    });
    openTeam();
    EXPECT_EQ(shown("mReserveBadge"), "1");

    press("mReserveBtn");
    press("Twin");
    press("入れ替え");
    settle(90);
    // The reserve chosen from the list is still held, so this tap names the place he should take.
    press(nameAt(2));
    press("入れ替え");
    press("OK");  // the server's refusal
    ASSERT_EQ(current(), "OrganizationTop");

    press(nameAt(1));
    press("入れ替え");
    ASSERT_EQ(current(), "OrganizationPlayerList");
    press("back");
    ASSERT_EQ(current(), "OrganizationTop");
    EXPECT_EQ(nameAt(1), "Twin");
    // The badge counted one new reserve at the start and must be empty once he plays.
    EXPECT_EQ(shown("mReserveBadge"), "");
}

TEST(LineUp, whoIsNewIsNoReserveOnceTheAutomaticLineUpHasTakenHim) {
    prepare([](sandbox::World& world) {
        auto best = sandbox::playerOf(world.master(), sandbox::catalogue(GameDef::RARITY_SSR)[0], 99);
        sandbox::sign(world, best);
    });
    openTeam();
    EXPECT_EQ(shown("mReserveBadge"), "1");
    press("mAutoOrgBtn");
    press("mExecAbilityBtn");
    press("OK");
    // Opened again so that the badge comes from a fresh reply and not from what the screen
    // remembered.
    openTeam();
    EXPECT_EQ(shown("mReserveBadge"), "");
}

TEST(LineUp, theListsGiveARoleAndPlanASubstitution) {
    openTeam();
    std::string keeper = nameAt(1);
    std::string forward = nameAt(11);
    std::string substitute = nameAt(13);
    int64_t keeperId = uidAt(1);
    int64_t off = uidAt(11);
    int64_t on = uidAt(13);
    int64_t captain = saved()->rolls[0];

    // Opens a list directly with a freshly loaded team. The number goes to both the role and the
    // plan; the mode decides which of them counts.
    auto choose = [](OrganizationPlayerList::Mode mode, int number) {
        auto list = New<OrganizationPlayerList::Builder>();
        list->mModel = Samples::team();
        list->mMode = mode;
        list->mGamePlanType = 1;
        list->mRoleIdx = list->mGamePlanIdx = number;
        open(list);
    };

    choose(OrganizationPlayerList::Mode::StamenFrmRole, 4);
    press(keeper);
    press("決定");
    // Roles count from 1 on the screen and from 0 on the server, so role 4 is rolls[3]. The
    // captain in rolls[0] must be untouched.
    EXPECT_EQ(saved()->rolls[3], keeperId);
    EXPECT_EQ(saved()->rolls[0], captain);

    choose(OrganizationPlayerList::Mode::StamenFromPlan, 2);
    press(forward);
    press("入れ替え");
    press(substitute);
    press("入れ替え");
    EXPECT_EQ(current(), "GamePlan");
    // Substitution 2 is entry 1 of the plan, with the player who goes off first and the one who
    // comes on second.
    EXPECT_EQ(saved()->gameplan_list[0]->puids[1][0], off);
    EXPECT_EQ(saved()->gameplan_list[0]->puids[1][1], on);

    choose(OrganizationPlayerList::Mode::StamenFromPlan, 3);
    press(forward);
    press("入れ替え");
    press("OK");  // he is taken off already
    EXPECT_EQ(current(), "OrganizationPlayerList");
}

TEST(LineUp, theBenchWindowSwapsAndComesBackWithItsPlayer) {
    openTeam();
    press("mOpenBenchWindowBtn");
    // The bench begins at place 12, right after the eleven starters.
    int64_t first = uidAt(12);
    drag(12, 20);
    EXPECT_EQ(uidAt(20), first);

    press(nameAt(20));
    picture("lineup_bench");
    press("詳細");
    hearOut();
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
    // Looking at the details leaves the screen, so the swap on the bench must have been saved by
    // now: place 20 is index 19.
    EXPECT_EQ(saved()->player_uid_list[19], first);

    press("back");
    settle(90);
    ASSERT_EQ(current(), "OrganizationTop.BenchWindow");
    EXPECT_EQ(find<SelectMenu>().SelectUniqId(), first);

    // In the details he goes on to a starter.
    press("詳細");
    // From place 20, the last, the details go on to place 1. He isn't in the bench window, so
    // going back must lead to the pitch with him chosen.
    press("mNextButton");
    press("back");
    settle(90);
    EXPECT_EQ(current(), "OrganizationTop");
    EXPECT_EQ(find<SelectMenu>().SelectUniqId(), uidAt(1));
}

TEST(LineUp, aPlayerWhoseReleaseWasLostInAPauseReturnsToHisPlace) {
    openTeam();
    int64_t forward = uidAt(11);
    Vec2 home = placeOf(11);
    hold(11, 3);
    // The pause comes while the finger is down, so the drag must end without a release. The
    // release that arrives later must not swap anybody.
    engine::Loop::pause(true);
    engine::Loop::pause(false);
    settle();
    EXPECT_EQ(placeOf(11), home);
    EXPECT_TRUE(usable("mReserveBtn"));
    letGo(3);
    EXPECT_EQ(uidAt(11), forward);
}

// A reserve waits for his place while the bench window opens. Holding a substitute still shows
// details, and only the later choice of place 20 puts the reserve there.
TEST(LineUp, aReserveTakesAPlaceInTheBenchWindowOnce) {
    int64_t reserve = 0;
    prepare([&](sandbox::World& world) {
        auto signing = sandbox::playerOf(world.master(), sandbox::catalogue(GameDef::RARITY_SSR)[0], 99);
        signing->s_name = "Signing";
        sandbox::sign(world, signing);
        // Taken from the object after signing, to recognise him in the saved line-up.
        reserve = signing->uniq_id;
        auto& players = world.career().players;
        std::rotate(players.begin(), players.end() - 1, players.end());  // first in the list
    });
    openTeam();
    press("mReserveBtn");
    press("Signing");
    press("入れ替え");
    settle(90);

    press("mOpenBenchWindowBtn");
    longPress(placeOf(20));
    ASSERT_EQ(current(), "AthleteDevelopmentTop2pt2");
    EXPECT_FALSE(usable("mBtnLocked"));
    press("back");
    settle(90);
    press(nameAt(14));
    EXPECT_TRUE(usable("mCloseBtn")) << "under the menu of the lowest row";
    press(nameAt(20));
    press("入れ替え");
    settle(90);
    EXPECT_EQ(current(), "OrganizationPlayerList");
    EXPECT_EQ(saved()->player_uid_list[19], reserve);
}

TEST(LineUp, anInjuredPlayerIsHealedWhereHeStands) {
    prepare([](sandbox::World& world) { world.player(sandbox::deckOf(world.career(), 0)->player_uid_list[4])->inj_week = 2; });
    openTeam();
    int64_t injured = uidAt(5);
    // An edit that hasn't been sent yet. Healing involves the server, and its reply must not move
    // him back to place 5.
    drag(5, 6);
    press(nameAt(6));
    press(T("player_list_context_heal_btn").view());
    press("OK");
    press("OK");
    EXPECT_EQ(uidAt(6), injured);
    EXPECT_EQ(icon(6).GetDetailData()->inj_week, 0);
}

// Deck 3 is looked at through the presets and copied over deck 1, while deck 1 stays the one in
// use.
TEST(LineUp, aDeckOfAPresetIsLookedAtAndCopied) {
    openTeam();
    // Read before the copy, to be compared with deck 1 afterwards.
    int formation = saved(3)->formation_id;
    press("B");
    press("mPresetBtn");
    press("mSaveDeckBtn");
    press("OK");
    press("OK");
    press("mCopyBtn");
    press("3");
    settle(300);  // until the banners have gone
    EXPECT_EQ(flaws(), "");

    picture("lineup_copy");
    constexpr int kB = 1;
    EXPECT_EQ(find<Shared::TwoWaySwitch>().side(), kB) << "the plan of the team that is in use";
    press("mEndOrgBtn");
    press("OK");
    press("OK");
    EXPECT_TRUE(usable("mCopyBtn"));
    EXPECT_EQ(saved(1)->formation_id, formation);
}

TEST(LineUp, anOpponentIsLookedAtAndNotChanged) {
    openTeam(MatchEnemy);
    int64_t forward = uidAt(11);
    drag(11, 3);
    EXPECT_EQ(uidAt(11), forward);
    EXPECT_FALSE(usable("mAutoOrgBtn"));
    // Without anything to change, a tap on a player leads straight to his details and chooses
    // nobody.
    press(nameAt(11));
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
}

TEST(LineUp, whileAPlayerIsChosenOnlyHisCardAndThePitchAnswer) {
    openTeam();
    press(nameAt(11));
    EXPECT_FALSE(usable("mReserveBtn"));
    EXPECT_FALSE(usable("mPresetBtn"));
    // Halfway between places 1 and 2, to hit bare grass. It is touched by hand because there is no
    // node to press, and it must end the choice.
    Vec2 lawn = (placeOf(1) + placeOf(2)) * .5f;
    Input::touch(0, Touch::Began, lawn);
    settle(1);
    Input::touch(0, Touch::Ended, lawn);
    settle();
    EXPECT_TRUE(usable("mReserveBtn"));
    EXPECT_TRUE(usable("mPresetBtn"));

    press(nameAt(11));
    auto& panels = find<PlayerPair>();
    // The card itself still answers a hold while a player is chosen.
    longPress(middleOf(panels.mBasePanel->shield().node()));
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
}

TEST(LineUp, aScreenWithoutItsTeamIsLeftAgain) {
    openTeam();
    // This mode needs more than openTeam() provides. The screen must say so and return to the one
    // below, which has to be usable again.
    openTeam(SwapWzReservePlayer);
    press("OK");
    settle(90);
    EXPECT_TRUE(usable("mAutoOrgBtn"));
}

// All players get the same ability and the deck's tactics; only the man in place 12 has another
// one. Bringing him into the eleven is therefore the one change that a banner can announce.
TEST(LineUp, aBannerPlaysForWhatHasChangedAndGoesAtATouchOrWithItsDeck) {
    prepare([](sandbox::World& world) {
        // Deck 2 gets other tactics than the players have, so switching to it must leave no banner
        // behind.
        sandbox::deckOf(world.career(), 2)->tactics_id = TacticsDef::BALANCE;
        auto deck = sandbox::deckOf(world.career(), 0);
        deck->tactics_id = TacticsDef::BALANCE + 1;
        // Clears the captain and both key men, so that these roles play no part in what is shown.
        deck->rolls[0] = deck->key_mans[0] = deck->key_mans[1] = 0;
        for (auto& player : world.career().players) {
            player->tact_attr = deck->tactics_id;
            for (auto& ability : player->abis) ability->vals = {181, 1, 0};
        }
        world.player(deck->player_uid_list[11])->abis[0]->vals[0] = 111;  // lifts the centre lane
    });
    openTeam();
    EXPECT_EQ(shown("mComboTitle"), "");

    drag(12, 6);
    EXPECT_EQ(shown("mComboTitle"), "中央の主");
    // The lane must not play while the banner is up. It starts after the next touch has sent the
    // banner away.
    EXPECT_FALSE(icon(11).IsPlaying(FieldPlayerIcon::Lane));
    drag(2, 5);
    EXPECT_EQ(shown("mComboTitle"), "");
    EXPECT_TRUE(icon(6).IsHighlighted(FieldPlayerIcon::Lane));
    EXPECT_TRUE(icon(11).IsPlaying(FieldPlayerIcon::Lane));
    EXPECT_FALSE(icon(2).IsPlaying(FieldPlayerIcon::Lane));

    // Returning to deck 1 plays its banner again, and leaving takes it along without a touch on
    // the pitch.
    press("2");
    press("1");
    EXPECT_EQ(shown("mComboTitle"), "中央の主");
    press("2");
    EXPECT_EQ(shown("mComboTitle"), "");
}

TEST(LineUp, noLinesHangOnAPlayerWhoIsDragged) {
    constexpr int kCombination = 152;
    prepare([](sandbox::World& world) {
        for (auto& player : world.career().players) {
            player->tact_attr = sandbox::deckOf(world.career(), 0)->tactics_id;
            for (auto& ability : player->abis) ability->vals = {kCombination, 1, 0};
        }
    });
    // Ties the combination to the tactics of the saved deck. This alters the client's own table,
    // so it comes before the screen is opened.
    GetAbilityBaseFromId(kCombination)->tgt_tactics = saved()->tactics_id;

    // The touch sends the banner away, which the lines would follow while the finger rests.
    openTeam();
    hold(11, 3);
    settle(60);
    EXPECT_FALSE(icon(6).IsPlaying(FieldPlayerIcon::Combination));
    letGo(11);

    press("2");
    press("1");
    // Long enough for the banner to pass, after which the lines must appear by themselves.
    settle(240);
    EXPECT_TRUE(icon(6).IsPlaying(FieldPlayerIcon::Combination));
}

// ---- Guides

TEST(LineUp, itIsExplainedOnce) {
    // Guide 1 belongs to the home screen and stays marked, which leaves those of the team screen
    // to be played.
    prepare([](sandbox::World& world) { world.career().guides_seen = {1}; });
    openTeam();
    hearOut();
    EXPECT_EQ(lastSent(), "UserGuideViewedSet.do guide_id=221");
    press("mOpenBenchWindowBtn");
    EXPECT_EQ(shown("mBenchWindowBadge"), "！") << "it has still to be heard out";
    hearOut();
    press("back");
    EXPECT_EQ(shown("mBenchWindowBadge"), "");
    press("mAssistantEmpty");
    settle(60);
    hearOut();
    EXPECT_EQ(lastSent(), "UserGuideViewedSet.do guide_id=242");
    press("back");
    // A second visit must open without an overlay, as the guides have been reported as seen.
    openTeam();
    EXPECT_EQ(current(), "OrganizationTop");
}

TEST(LineUp, aNewClubIsLedToItsBestElevenAndHome) {
    prepare([](sandbox::World& world) {
        world.career().guides_seen = {1};
        // A career without seasons counts as new, and the lesson then leads on to the automatic
        // line-up. Until that is done, other buttons such as the switch must not answer.
        world.career().seasons.clear();
    });
    openTeam();
    hearOut();
    EXPECT_FALSE(usable("mSwitchBtn"));

    press("mAutoOrgBtn");
    hearOut();
    press("mExecAbilityBtn");
    hearOut();
    EXPECT_FALSE(usable("mSwitchBtn"));

    press("Home");
    settle(60);
    EXPECT_TRUE(isHome());
}

TEST(LineUp, theFirstWhoCanAwakenIsPointedAt) {
    int place = 0;

    prepare([&](sandbox::World& world) {
        auto& club = world.career();
        club.guides_seen = {1, 221};
        // Gives 99 of everything that any step of awakening may cost, so that a lack of items
        // can't hide the guide.
        for (auto& step : world.master().c3->PlayerAwake)
            for (auto& level : step->level_list)
                for (auto& price : level->need_prize_list) world.amount(price->type, price->id) = 99;
        auto& members = club.decks[0]->player_uid_list;
        // The first in the line-up who has reached his highest level and has an awakening left.
        // The prepared squad must have one, since the result is used unchecked.
        auto* star = members.find([&](int64_t uid) {
            auto player = world.player(uid);
            return player->lv == player->lv_max && player->aw_lv < player->aw_lv_max;
        });
        sandbox::enhance(world, *world.player(*star), 0, true);
        // The distance from the start of the list plus one is his place: the fourth entry stands
        // at 4.
        place = int(star - members.begin()) + 1;
    });

    openTeam();
    hearOut();
    EXPECT_EQ(lastSent(), "UserGuideViewedSet.do guide_id=243");

    picture("lineup_awaken");
    EXPECT_FALSE(usable("mSwitchBtn"));
    // Touch and release at the same spot make a tap on the player to whom the guide points.
    Input::touch(0, Touch::Began, placeOf(place));
    letGo(place);
    press("育成");
    EXPECT_TRUE(lastSent().starts_with("TeamPlayerGrowMenu.do")) << lastSent();
}

TEST(LineUp, theLessonOnCombosLeadsThroughTwoWindowsWhateverTheServerSays) {
    prepare([](sandbox::World& world) {
        world.career().guides_seen = {1, 221};
        world.career().headcoaches.add(sandbox::headcoachOf(world.master(), 107));
    });
    openTeam();
    // The server refuses to note the guide. After the message is confirmed, the lesson must go on
    // as if it had been accepted.
    answer("UserGuideViewedSet", R"({"res_code":1,"msg":"No."})");
    hearOut();
    press("OK");
    EXPECT_FALSE(usable("mAutoOrgBtn"));

    press("back");
    press("mDetailBtn");
    hearOut();
    picture("lineup_lesson");
    press("mFComboIcon");
    hearOut();
    settle(240);
    hearOut();
    // Pressed twice to go through the views of the pitch; the lesson ends on the one with the play
    // styles.
    press("mSwitchBtn");
    press("mSwitchBtn");
    hearOut();
    EXPECT_EQ(field().displayMode(), FieldDisplayMode::PlayStyle);
    EXPECT_TRUE(usable("mAutoOrgBtn"));
}

// Goes through the lesson on the automatic line-up, which leads to the managers and back.
static void learnAutoLineUp(const std::function<void()>& choose) {
    openTeam();
    hearOut();
    press("mManagerIcon");
    ASSERT_EQ(current(), "ManagerCoachChange");

    settle(120);
    hearOut();
    // The caller picks the manager, because the steps differ when he is in charge already.
    choose();
    hearOut();

    press("mBkBtn");
    settle(60);
    hearOut();
    settle(150);
    // The guide is reported only at the very end, after the return from the managers, so this
    // shows that the lesson was finished.
    EXPECT_EQ(lastSent(), "UserGuideViewedSet.do guide_id=241");
}

TEST(LineUp, theLessonOnManagersGoesOnAfterTheirScreen) {
    prepare([](sandbox::World& world) {
        world.career().guides_seen = {1, 221, 233};
        world.career().headcoaches.add(sandbox::headcoachOf(world.master(), 107));
    });
    learnAutoLineUp([] {
        press("ジョルジ・アルメイダ");
        press("交代");
        press("OK");
    });
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(LineUp, theLessonOnManagersGoesOnWhenTheNewOneIsInChargeAlready) {
    prepare([](sandbox::World& world) {
        auto& club = world.career();
        club.guides_seen = {1, 221, 233};
        club.headcoaches.add(sandbox::headcoachOf(world.master(), 107));
        // All decks have him already, so there is no change to confirm and the choice alone must
        // carry the lesson on.
        for (auto& deck : club.decks) deck->hc_id = 107;
    });
    constexpr int kInList = 1;  // above the list, his name stands for who is in charge
    learnAutoLineUp([] { press("ジョルジ・アルメイダ", kInList); });
}

// ---- Every mode

namespace {

// The load is compared in full, the save by its beginning, as its list of players varies. A row
// without a save leaves that pointer null.
struct ModeCase {
    DisplayMode mode;
    const char *loads, *saves;  // the calls; none: nothing can be changed
};

// The numbers in the calls come from the builder in the test below: deck 2, event 5, team or user
// 7 and room 9. A change there has to be made here too.
constexpr ModeCase kModes[] = {
    {MatchPlayer, "TeamTop.do idx=2 pre_scene=1 is_deck_only=0", "TeamOrderSet.do"},
    {SpNationalFirst, "MatchSpNationalTeamTop.do", "MatchSpNationalTeamOrderSet.do u_ids="},
    {SpNational, "MatchSpNationalTeamTop.do", "MatchSpNationalTeamOrderSet.do u_ids="},
    {SpNationalMatchPlayer, "MatchSpNationalTeamTop.do", "MatchSpNationalTeamOrderSet.do u_ids="},
    {SpNationalEnemy, "MatchSpNationalOpponentTeamInfo.do npc_team_id=7"},
    {PvP, "TeamTop.do idx=2 pre_scene=1 is_deck_only=0", "TeamOrderSet.do"},
    {PvPEnemy, "PvPArenaOpponentTeamInfo.do deck_idx=2"},
    {PvPCSQualify, "TeamTop.do idx=2 pre_scene=1 is_deck_only=0", "TeamOrderSet.do"},
    {PvPCSQualifyEnemy, "PvPCSQualifyOpponentTeamInfo.do deck_idx=2"},
    {PvPCSFinal, "PvPCSFinalTeamTop.do event_id=5", "PvPCSFinalTeamOrderSet.do u_ids="},
    {PvPCSFinalTournament, "PvPCSFinalTeamCopyView.do user_id=7 is_npc=0"},
    {PvPCSFinalDeckPick, "TeamTop.do idx=0 pre_scene=0 is_deck_only=0"},
    {PvPCSSupportTournament, "PvPCSFinalTeamCopyView.do user_id=7 is_npc=0"},
    {PvPCSSupport, "PvPCSFinalVoteTeamInfo.do event_id=5 team_info=7 division=0 group_idx=0"},
    {PvPCSWatch, "PvPCSFinalVoteTeamInfo.do event_id=5 team_info=7 division=0 group_idx=0"},
    {StarChallenge_MatchEnemy, "EventNurtureOpponentTeamInfo.do"},
    {StarChallenge_DuringCompanionSel, "TeamTop.do idx=0 pre_scene=0 is_deck_only=1"},
    {StarChallenge_DuringCardSel, "EventNurtureTeamTop.do idx=2 pre_scene=1 is_deck_only=0", "EventNurtureTeamOrderSet.do"},
    {StarChallenge_MatchPlayer, "EventNurtureTeamTop.do idx=2 pre_scene=1 is_deck_only=0", "EventNurtureTeamOrderSet.do"},
    {StarChallenge_National, "EventNurtureCellNationalTeamInfo.do"},
    {StarChallenge_National_MatchPlayer, "EventNurtureCellNationalTeamInfo.do"},
    {StarChallenge_National_MatchEnemy, "EventNurtureOpponentTeamInfo.do"},
    {PvPFriendEnemy, "FollowOpponentTeamInfo.do deck_idx=2"},
    {PvPRoomRegister, "TeamTop.do idx=0 pre_scene=1 is_deck_only=0", "TeamOrderSet.do"},
    {PvPRoomResult, "PrivateTournamentRoomTeamInfo.do room_id=9 team_info=7 is_npc=0"},
    {PvPEventCCTPlayer, "TeamTop.do idx=2 pre_scene=1 is_deck_only=0", "TeamOrderSet.do"},
    {PvPEventCCTEnemy, "EventPvpCupMatchOpponentTeamInfo.do deck_idx=2"},
};

// A reply with all that any of these calls may bring.
std::string anyTeam(sandbox::World& world) {
    TeamTopResponseBase team;
    sandbox::showSquad(world.master(), world.career(), 1, team);
    team.deck_data = team.deck;
    team.deck_list = {team.deck};
    team.active_deck_idx = 1;
    team.all_player_detail_list = world.career().players;
    // Read into the object that has just been filled, which adds the fields that only some of the
    // modes show.
    wire::readJson(R"({"country":{"country":1,"name":"日本","awake_level":1},"follow_user":{"award_name":"新人オーナー"},
        "division_info":{"limit_msg":"総合力 80,000 以下"}})",
        team);
    // The same moment twice, in milliseconds here and in seconds below.
    team.server_time = int64_t(world.now() * 1000);
    team.server_tm = int(world.now());
    // A day ahead, so that editing is still open in modes with a deadline.
    team.edit_fin_tm = int(world.now()) + sandbox::kDay;
    return wire::toJson(team);
}

// The name before the dot: "TeamTop.do idx=2" gives "TeamTop". Without a dot the whole text is
// returned.
std::string callOf(std::string_view sent) { return std::string(sent.substr(0, sent.find('.'))); }

class LineUpMode : public testing::TestWithParam<ModeCase> {};

}  // namespace

TEST_P(LineUpMode, loadsItsTeamAndSavesWhatItMay) {
    auto [mode, loads, saves] = GetParam();
    std::string team;
    prepare([&](sandbox::World& world) { team = anyTeam(world); });
    // The sandbox answers TeamTop by itself. The other loads get the prepared team, so the test
    // doesn't have to bring the world into a state for each mode.
    if (callOf(loads) != "TeamTop") answer(callOf(loads), team);

    auto builder = New<OrganizationTop::Builder>();
    builder->mMode = mode;
    builder->mActiveDeckChange = 2;
    builder->mTrovexEventId = 5;
    builder->mNpcTeamId = 7;
    builder->mRoomId = 9;
    builder->mTotalVoteNum = 1234;
    builder->mNbpTeamName = "北浜ユナイテッド";
    builder->mOpDeckInfo = "登録時の編成です。";

    open(builder);
    settle(300);
    EXPECT_EQ(lastSent(), loads);
    EXPECT_EQ(flaws(), "");
    picture("lineup_mode_" + std::to_string(int(mode)));

    drag(11, 3);
    // Set before the press, which sends the save on leaving.
    if (saves) answer(callOf(saves), team);
    press("mDetailBtn");
    // Where nothing may be changed, the drag has no effect and the load must still be the last
    // call.
    EXPECT_TRUE(lastSent().starts_with(saves ? saves : loads)) << lastSent();
}

// The mode's number is the name of the case, and names must be unique in a suite, so a mode can
// have only one row.
INSTANTIATE_TEST_SUITE_P(
    , LineUpMode, testing::ValuesIn(kModes), [](auto& info) { return std::to_string(int(info.param.mode)); });

// ---- The squads beside the club's

namespace {

// Here the sandbox answers for itself, so each row has a function that brings the world to the
// point where the squad exists.
struct SideCase {
    DisplayMode mode;
    const char* saves;
    void (*begin)(sandbox::World&);
};

void lead(sandbox::World& world) { sandbox::takeNationalPost(world, 1, 1); }

void qualify(sandbox::World& world) {
    sandbox::Championship(world, false).saved.division = 1;
    // Fills in all matches of the preliminary round, then moves the clock on by two days.
    for (int i = 0; i < sandbox::Championship::kMatches; ++i)
        count(sandbox::Championship(world, false).own(sandbox::QualifyPre), 9, 0);
    world.advance(2 * sandbox::kDay);
}

// Lets the server choose the companions by its own request and drops the reply, as only the change
// to the world matters. The run can begin after that.
void train(sandbox::World& world) {
    using Choice = EventNurture::EventNurtureIntroPlayerAutoSetRequest;
    sandbox::answerAs<Choice>(world, Choice(1, 0), *New<Choice::Response>());
    sandbox::nurture::beginRun(world);
}

constexpr SideCase kSides[] = {
    {SpNational, "MatchSpNationalTeamOrderSet.do", lead},
    {PvPCSFinal, "PvPCSFinalTeamOrderSet.do", qualify},
    {StarChallenge_CompanionSelConfirm, "EventNurtureTeamOrderSet.do", train},
    {StarChallenge_MatchPlayer, "EventNurtureTeamOrderSet.do", train},
};

class SideSquadOf : public testing::TestWithParam<SideCase> {};

}  // namespace

TEST_P(SideSquadOf, isSentOnceOnLeavingAndKept) {
    auto [mode, saves, begin] = GetParam();
    prepare(begin);
    bool hasDecks = OrganizationTop::RulesOf(mode).has(OrganizationTop::DeckTabs);
    // The first way leaves the screen, by its own button where the squad is being confirmed. The
    // second changes decks and is skipped for modes without tabs.
    for (std::string_view way : {mode == StarChallenge_CompanionSelConfirm ? "mEndOrgBtn" : "back", "2"}) {
        if (way == "2" && !hasDecks) continue;
        SCOPED_TRACE(way);
        openTeam(mode);
        if (usable("btnSkip")) press("btnSkip");  // the guide of the squad
        if (mode == StarChallenge_CompanionSelConfirm) press("OK");

        int64_t forward = uidAt(11);
        size_t before = server().calls().size();
        drag(11, 3);
        press("mSwitchBtn");
        // Neither the swap nor the other view of the pitch may send anything.
        EXPECT_EQ(server().calls().size(), before);
        press(way);

        auto calls = server().calls();
        // This counts the calls of the whole test, so the second way has to find two: its own and
        // that of the first.
        EXPECT_EQ(std::ranges::count_if(calls, [saves](auto& call) { return call.starts_with(saves); }), way == "2" ? 2 : 1);
        openTeam(mode);
        if (mode == StarChallenge_CompanionSelConfirm) press("OK");
        // The way through the tab has left deck 2 in use, while the swap was made on deck 1.
        if (way == "2") press("1");
        EXPECT_EQ(uidAt(3), forward);
    }
}

INSTANTIATE_TEST_SUITE_P(
    , SideSquadOf, testing::ValuesIn(kSides), [](auto& info) { return std::to_string(int(info.param.mode)); });

// In the second career the club's own team has no plan B, but the star challenge has one in either
// career.
TEST(LineUp, theSecondCareerOffersAPlanWhereItsCallsNameOne) {
    prepare(train);
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    openTeam();
    EXPECT_FALSE(usable("B"));
    openTeam(StarChallenge_MatchPlayer);
    EXPECT_TRUE(usable("B"));
}

TEST(LineUp, aTraineeOnTheBenchIsBroughtBackWithoutLosingTheRest) {
    prepare(train);
    int64_t trainee = 0;
    server().visit([&](sandbox::World& world) { trainee = sandbox::nurture::runOf(world).trainee; });
    openTeam(StarChallenge_MatchPlayer);
    // Looks for the trainee from place 11 downwards. He has to be among the starters, or the
    // search runs out of places and throws.
    int place = 11;
    while (uidAt(place) != trainee) --place;
    int64_t substitute = uidAt(13);
    drag(place, 13);
    press("back");
    press("OK");  // the server's refusal
    ASSERT_EQ(current(), "OrganizationTop");
    // After the refusal the screen must keep the edit, so that the player can put it right without
    // starting again.
    EXPECT_EQ(uidAt(place), substitute);

    drag(13, place);
    press("back");
    EXPECT_EQ(current(), "Maintainance");
}

TEST(LineUp, theOwnerOfATeamInARoomIsFollowed) {
    std::string team;
    prepare([&](sandbox::World& world) { team = anyTeam(world); });
    answer("PrivateTournamentRoomTeamInfo", team);
    openTeam(PvPRoomResult);
    press("mFollowBtn");
    // The reply alone says that the owner is followed now, and the button must take its new text
    // from that.
    answer("FollowAdd", R"({"user":{"flag_following":1}})");
    press(T("friend_list_btn_follow").view());
    EXPECT_EQ(current(), "OrganizationTop");
    EXPECT_EQ(shown("mFollowBtn"), T("friend_list_btn_follow_cancel").view());
}

TEST(LineUp, theStarChallengeGoesOnByItself) {
    std::string team;
    prepare([&](sandbox::World& world) { team = anyTeam(world); });
    answer("EventNurtureCellNationalTeamInfo", team);
    // The refusal ends the chain at the match menu, so the automatic play doesn't run on into
    // further scenes.
    answer("EventNurtureCellNationalMatchMenu", R"({"res_code":1,"msg":"Over."})");
    AutoScheduling::EnableAutoScheduling(AutoScheduling::AutoStatus::EVENT_STAR);
    openTeam(StarChallenge_National);
    // Nothing is pressed here. The wait goes on in small steps until the call appears, and gives
    // up after 200.
    for (int i = 0; i < 200 && !lastSent().starts_with("EventNurtureCellNationalMatchMenu"); ++i) settle(1);
    EXPECT_EQ(lastSent(), "EventNurtureCellNationalMatchMenu.do");
}
