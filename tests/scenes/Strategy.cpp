/*
 * Tests the screens on which a team is set up: formation, tactics, places, roles, key men, shirt
 * numbers, game plans and automatic play. The tests start above a page named OptionTop, which
 * "back" returns to, and openForTeam() hands the fixture's model to a screen. Presses and drags
 * then change that model and send calls, so the checks read the deck, the last call sent or the
 * text on the screen. Since the model is shared by the screens of one test, later steps build on
 * what earlier ones have stored.
 */
#include "model/open/Strategy.h"
#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Match.h"
#include "api/Player.h"
#include "api/Team.h"
#include "api/Views.h"
#include "common/RecordJson.h"
#include "engine/Prefs.h"
#include "engine/ui/Probe.h"
#include "model/Context2.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/open/Match.h"
#include "model/open/SquadNumbers.h"
#include "model/squad/OrganizationModel.h"
#include "model/squad/TempDeck.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/National.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Common.h"
#include "widgets/EvalRader.h"
#include "widgets/pitch/Field.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes;
using engine::Probe;
using Organization::Field;

namespace {

struct Before : Page<"OptionTop"> {};  // a screen to come back to

// A new fixture is made for each test, so no change to the model reaches the next one. deck() asks
// the model anew every time and sees the deck that is active at that moment.
class Strategy : public testing::Test {
protected:
    void SetUp() override {
        open(New<Before>());
        // Has to come before the model is fetched, because the model carries the guides still to
        // be shown; an unseen one would lay an Overlay over the screen under test.
        server().visit([](sandbox::World& world) { world.career().guides_seen = {61, 62, 63, 64, 65}; });
        model = Samples::team();
    }

    // Takes a builder that a test has already filled, or makes a new one; mModel is set here in
    // both cases.
    template <class Builder>
    void openForTeam(const Ref<Builder>& builder = New<Builder>()) {
        builder->mModel = model;
        open(builder);
        settle(90);  // the players drop in
    }

    static constexpr int kOff = 4, kOn = 5;  // the sides of a game plan's switch, after those of the plans beside it

    Ref<SSvTeamDeckData> deck() const { return model->ActiveDeck(); }
    // Places count from 1, as pos_idx does in the calls, and the list from 0: uidAt(13) reads
    // element 12, a player on the bench.
    int64_t uidAt(int posIdx) const { return deck()->player_uid_list[posIdx - 1]; }
    static Field& field() { return *Probe::find("mField")->GetComponent<Field>(); }
    // Turns the centre of the node's own rectangle into world coordinates, which the touches below
    // take as they are.
    static Vec2 middleOf(const Node& node) { return (node.world() * Vec3(node.rect().center())).xy(); }
    static Vec2 placeOf(std::string_view name, int row = 0) { return middleOf(*Probe::find(name, row)); }
    // Goes by the player's icon and not by his place in the formation, so after a drag that isn't
    // stored yet it gives the spot where he was dropped.
    Vec2 playerAt(int posIdx) const { return middleOf(field().GetIcon(uidAt(posIdx))->node()); }

    // Leaves the finger down, so that a test can take a picture in the middle of a drag; letGo()
    // has to follow. The way is done in quarters: 70 upwards passes 17.5, 35 and 52.5.
    static void hold(Vec2 from, Vec2 to) {
        Input::touch(0, Touch::Began, from);
        settle(1);
        for (int i = 1; i <= 4; ++i) {
            Input::touch(0, Touch::Moved, from + (to - from) * (float(i) / 4));
            settle(1);
        }
    }
    static void letGo(Vec2 at) {
        Input::touch(0, Touch::Ended, at);
        settle(90);
    }
    // With the same point twice this is a tap, which several tests use.
    static void drag(Vec2 from, Vec2 to) {
        hold(from, to);
        letGo(to);
    }

    Ref<OrganizationModel> model;
};

// Looks at the last call alone, so it has to be asked before another step sends something.
bool sent(std::string_view beginning) { return lastSent().starts_with(beginning); }

}  // namespace

// A second tap on the chosen formation takes the choice back, and the score with it. The call
// belongs to mBtns, after which the screen stays open.
TEST_F(Strategy, aFormationIsComparedBeforeItIsTaken) {
    openForTeam<Formation::Builder>();
    std::string before = shown("mScoreTxt");
    press("4-2-2-2");
    picture("FormationChosen");
    EXPECT_NE(shown("mScoreTxt"), before);
    press("4-2-2-2", 1);  // the diagram has that name now, too
    EXPECT_EQ(shown("mScoreTxt"), before);
    press("4-1-3-2");
    press("mBtns");
    EXPECT_EQ(lastSent(), "TeamFormationSet.do deck_idx=1 formation_id=11");
    EXPECT_EQ(current(), "Formation");
    EXPECT_EQ(shown("mName"), "4-1-3-2");
    // The score that the client works out must equal the one stored with the deck, or the
    // comparison would promise something else than the team gets.
    EXPECT_EQ(model->WorkingDeck()->CalcTeamEvalGraph().teamScore, deck()->team_grade_score);
}

TEST_F(Strategy, otherTacticsCanBeConfirmedOnce) {
    openForTeam<Tactics::Builder>();
    EXPECT_FALSE(usable("mBtnConfirmPi"));
    press("mTacticsIcon", 4);
    picture("TacticsChosen");
    press("mBtnConfirmPi");
    EXPECT_EQ(lastSent(), "TeamTacticsSet.do deck_idx=1 tactics_id=10005");
    EXPECT_FALSE(usable("mBtnConfirmPi"));
    // Fetches the team anew, to see that the choice has reached the server and not just the model
    // in hand.
    EXPECT_EQ(Samples::team()->ActiveDeck()->tactics_id, 10005);
}

TEST_F(Strategy, aScreenIsExplainedOnItsFirstVisitOnly) {
    openBundles();
    server().visit([](sandbox::World& world) { world.career().guides_seen.clear(); });
    // SetUp() fetched its model while the guides counted as seen, so this test needs another one
    // after clearing them.
    model = Samples::team();
    openForTeam<Tactics::Builder>();
    ASSERT_EQ(current(), "Overlay");
    // Taps the overlay on until the screen beneath is current. The limit of 40 turns a stuck
    // overlay into a failed check instead of an endless loop.
    for (int i = 0; i < 40 && current() != "Tactics"; ++i) drag({375, 300}, {375, 300});
    EXPECT_EQ(lastSent(), "UserGuideViewedSet.do guide_id=61");
    EXPECT_FALSE(model->HasGameGuide("Tactics"));
    press("back");
    EXPECT_EQ(current(), "OptionTop");
}

TEST_F(Strategy, aRefusedPlanLeavesItsWindowAndTheDeckAsTheyWere) {
    auto& plan = *deck()->gameplan_list[0];
    plan.types = {1, 1};
    // Both changes bring on the player of place 13, which can't be done. The plan is refused
    // before TeamGamePlanSet is sent, and OK leads back to the window for the timing.
    plan.puids = {{uidAt(2), uidAt(13)}, {uidAt(3), uidAt(13)}};
    openForTeam<GamePlan::Builder>();
    press("mTimingBtn");
    press("mTimingBtns");
    press("OK");
    EXPECT_EQ(current(), "GamePlanTimingSelect");
    EXPECT_FALSE(sent("TeamGamePlanSet")) << lastSent();
}

TEST_F(Strategy, aPlanNamesWhoGoesOffAndWhoComesOn) {
    openForTeam<GamePlan::Builder>();
    press("mButton", 2);
    press("mMyselfBtn");
    // The first round picks who goes off, the second who comes on; both lists are used alike, with
    // the fifth name.
    for (int list = 0; list < 2; ++list) {
        press("mNameTxt", 4);
        press(T("organization_player_list_change"));
    }
    ASSERT_EQ(current(), "GamePlan");
    EXPECT_EQ(deck()->gameplan_list[0]->change3_type(), 1);
    EXPECT_TRUE(Probe::find("mAfterIcon"));
    // Switched off first, so that nothing still missing from the plan can hold up the way back.
    press("mSides", kOff);
    press("back");
    EXPECT_EQ(current(), "OptionTop");
}

TEST_F(Strategy, aComboTellsWhichOfItsConditionsAreMetOnlyOfADeck) {
    openForTeam<FormationCombo::Builder>();
    press("btnSkip");
    press("mNameTxt");
    EXPECT_EQ(current(), "FormationComboDetail");
    EXPECT_FALSE(Probe::find("mActiveImg"));
    press("mBtns", 1);
    EXPECT_NE(shown("mEffectTxt"), "");
    picture("ComboEffect");
}

// Unlike in the test above, the window gets a deck's formation and players here, and so has marks
// to show beside the conditions.
TEST_F(Strategy, aComboForAnyFormationIsMetByTheGoalkeeperWhomItNeeds) {
    constexpr int kPrideOfYouth = 6;
    auto window = New<FormationComboDetail::Builder>();
    window->mFormationComboBase = ExtGetFormationComboBase(kPrideOfYouth);
    window->mCurrentFormationType = deck()->formation_id;
    window->mFieldPlayers = deck()->player_detail_list;
    open(window);
    for (int condition : {0, 1, 2})  // the formation, the tactics and the player
        EXPECT_EQ(Probe::find("mActiveImg", condition)->GetComponent<Image>()->shape().icon, "check-circle");
}

TEST_F(Strategy, aPlanThatIsOnMustBeCompleteAndItsSwitchIsStoredOnLeaving) {
    openForTeam<GamePlan::Builder>();
    picture("GamePlanOff");
    press("mSides", kOn);
    press("back");
    EXPECT_EQ(current(), "Dialog");

    press("OK");
    press("mTimingBtn");
    press("mTimingBtns", 1);
    EXPECT_TRUE(sent("TeamGamePlanSet.do deck_idx=1 type=1 is_active=1 timing=2 form_id=0 pos_type=0")) << lastSent();

    // The timing alone doesn't complete the plan: the way to the next one is barred as well, and
    // OK leaves the first plan on the screen.
    press("mRgtArrowBtnPi");
    press("OK");
    press("mButton", 1);
    press("mTiredBtn");
    EXPECT_EQ(deck()->gameplan_list[0]->change2_type(), 4);

    // With a change added the plan is complete, so the arrow now leads to another title. The other
    // arrow comes back, for the switch below must be that of type=1.
    std::string first = shown("mTtlTxt");
    press("mLftArrowBtnPi");
    EXPECT_NE(shown("mTtlTxt"), first);
    press("mRgtArrowBtnPi");
    press("mSides", kOff);
    press("back");
    EXPECT_TRUE(sent("TeamGamePlanSet.do deck_idx=1 type=1 is_active=0 timing=2")) << lastSent();
    EXPECT_EQ(current(), "OptionTop");
}

TEST_F(Strategy, aSwitchThatIsRefusedIsSentOnce) {
    model->mDisplayMode = OrganizationTop::DisplayMode::PvPCSFinal;
    // Sets the plan as on, so that kOff is a change which has to be stored on leaving.
    deck()->gameplan_list[0]->f_act = 1;
    for (const char* way : {"back", "mRgtArrowBtnPi"}) {
        openForTeam<GamePlan::Builder>();
        press("mSides", kOff);
        // Counted after the switch, so the difference holds the calls made by leaving. A screen
        // that tried again after the refusal would make it two.
        size_t before = server().calls().size();
        answer("PvPCSFinalTeamGamePlanSet", R"({"res_code": 770022, "err_msg": "Too strong"})");
        press(way);
        press("OK");
        EXPECT_EQ(current(), "OptionTop") << way;
        EXPECT_EQ(server().calls().size(), before + 1) << way;
    }
}

TEST_F(Strategy, aPlanChangesToOtherPlacesOrToAnotherFormation) {
    openForTeam<GamePlan::Builder>();
    press("mRgtArrowBtnPi");
    press("mFormationBtn");
    picture("FormationForPlan");
    press(T("formation_pos_1"));
    press("mBtns");
    EXPECT_EQ(current(), "GamePlan");
    // pos_type counts from 1, so the second set of places is 2; 0 means none, as below, where a
    // formation is taken instead.
    EXPECT_EQ(deck()->gameplan_list[1]->pos_type, 2);

    press("mFormationBtn");
    press(T("formation_pos_1"));
    EXPECT_FALSE(usable("mBtns"));  // they were chosen, and are no more
    press("4-3-3");
    std::string promised = shown("mScoreTxt");
    press("mBtns");
    settle(90);
    auto& radar = *Probe::find("mEvalRader")->GetComponent<Organization::EvalRader>();
    // The preview holds more text than the score, so the score is searched for in it, written in
    // the same local format.
    EXPECT_NE(promised.find(LocalizedNumberFormat(radar.gradeScore()).view()), std::string::npos) << promised;

    drag(playerAt(2), playerAt(1));  // the goalkeeper stays
    // Kept before the drag, because the two players change places and playerAt(11) would follow
    // the other icon away.
    Vec2 target = playerAt(11);
    hold(playerAt(3), target);
    picture("PlacementHeld");
    letGo(target);
    EXPECT_LT((playerAt(3) - target).length(), 1);

    press("mDicisionButtonPi");
    auto plan = deck()->gameplan_list[1];
    EXPECT_EQ(plan->form_id, 7);
    EXPECT_EQ(plan->pos_type, 0);
    // Place 1 still has its goalkeeper, so the first drag did nothing; element 10 is place 11, now
    // taken by the player from place 3.
    EXPECT_EQ(plan->change_player_uids[0], uidAt(1));
    EXPECT_EQ(plan->change_player_uids[10], uidAt(3));
    EXPECT_EQ(current(), "GamePlan");

    press("mSides", kOff);
    press("back");
    EXPECT_EQ(current(), "OptionTop");
}

TEST_F(Strategy, aPlanOfTheSecondCareerIsOfferedNoPlacesThatItCannotKeep) {
    for (auto career : {GameMode::Mode::KLD, GameMode::Mode::DEvazad}) {
        // The mode has to be set before the screen opens, since the entries offered depend on it.
        GameMode::SetCurrentMode(career);
        openForTeam<GamePlan::Builder>();
        press("mFormationBtn");
        EXPECT_EQ(bool(Probe::find(T("formation_pos_1").view())), career == GameMode::Mode::KLD);
    }
}

TEST_F(Strategy, aPlayerMovesWithinHisAreaAndNothingIsDroppedUnasked) {
    openForTeam<PositionEdit::Builder>();
    Vec2 home = playerAt(6);
    Vec2 forward = home + Vec2{0, 70};
    int row = deck()->pos_list[0][5]->pos_y;

    // Neither drag may leave anything to save: 250 is beyond the player's area, and the goalkeeper
    // can't be moved.
    drag(home, home + Vec2{0, 250});
    drag(playerAt(1), playerAt(1) + Vec2{120, 0});
    EXPECT_FALSE(usable("mDecideButtonPi"));

    hold(home, forward);
    picture("PositionHeld");
    letGo(forward);

    press("back");
    press("mCancelBtnPi");
    // Changing to the second set of places asks too. OK drops the move, and from here on the
    // second set is the one edited.
    press("mSides", 1);
    press("mOkBtnPi");
    EXPECT_LT((playerAt(6) - home).length(), 1);

    drag(home, forward);
    press("mDecideButtonPi");
    press("mOkBtnPi");
    EXPECT_TRUE(lastSent().ends_with("pos_type=2")) << lastSent();
    EXPECT_EQ(deck()->pos_list[0][5]->pos_y, row);
    // Going forward lowers pos_y: the drag of 70 makes two rows, in the second set alone, while
    // the first keeps its row.
    EXPECT_EQ(deck()->pos_list[1][5]->pos_y, row - 2);
    press("mResetBtnPi");
    press("mOkBtnPi");
    EXPECT_EQ(deck()->pos_list[1][5]->pos_y, row);

    drag(home, forward);
    press("back");
    press("mOkBtnPi");
    settle();
    EXPECT_EQ(current(), "OptionTop");
    // Leaving with OK must drop the move from the working deck too, not just from the screen.
    EXPECT_EQ(model->WorkingDeck()->PosList[1][5]->pos_y, row);
}

TEST_F(Strategy, placesThatAreNotSavedYetSurviveALookAtThePlayer) {
    openForTeam<PositionEdit::Builder>();
    drag(playerAt(6), playerAt(6) + Vec2{0, 70});
    Vec2 place = playerAt(6);

    Vec2 card = placeOf("mShield");
    // A finger held still for this long opens the player's page, whereas the short tap of drag()
    // doesn't.
    Input::touch(0, Touch::Began, card);
    settle(60);
    Input::touch(0, Touch::Ended, card);
    settle(60);
    ASSERT_EQ(current(), "AthleteDevelopmentTop2pt2");

    press("back");
    settle(90);
    EXPECT_EQ(playerAt(6), place);
    EXPECT_TRUE(usable("mDecideButtonPi"));
}

TEST_F(Strategy, anAbilityIsActiveWhereverItsOwnerStandsUnlessItIsForAreas) {
    constexpr int kCombination = 152, kForAreas = 171;
    openForTeam<PositionEdit::Builder>();
    auto midfielder = field().GetIcon(uidAt(6))->GetDetailData();
    // The player's tactics and, below, those of the ability are set to the deck's, so that this
    // condition is met in all cases and the areas alone decide.
    midfielder->tact_attr = deck()->tactics_id;

    // Place 6 is in midfield: for kForAreas {1, 0, 1} leaves that area out and {0, 1, 0} has it.
    // kCombination is active even with no area at all.
    const struct {
        int ability;
        Array<int> areas;  // attack, midfield, defence
        bool isActive;
    } cases[] = {{kCombination, {0, 0, 0}, true}, {kForAreas, {1, 0, 1}, false}, {kForAreas, {0, 1, 0}, true}};
    for (auto& c : cases) {
        GetAbilityBaseFromId(c.ability)->tgt_tactics = deck()->tactics_id;
        auto learnt = New<SSvAbility>();
        learnt->vals = {c.ability, 1, 0};
        midfielder->abis = {learnt};
        midfielder->areas = c.areas;
        drag(playerAt(6), playerAt(6));
        EXPECT_EQ(shown("mActivationObj"), c.isActive ? "アビリティ発動" : "") << c.ability;
        // Taps again to undo the selection, so that the next case begins as this one did.
        drag(playerAt(6), playerAt(6));
    }
}

TEST_F(Strategy, whoSitsOnTheBenchGetsNoPartButExperience) {
    openForTeam<Role::Builder>();
    // A copy of its own for the expected roles, which the drags below must not change.
    auto roles = deck()->rolls.copy();
    drag(playerAt(2), placeOf("mIconSets", 1));
    hold(playerAt(13), placeOf("mIconSets", 0));
    picture("RoleHeld");
    // The player from the bench is refused here, so role 0 has to keep its owner when the whole
    // list is compared; role 4 accepts him.
    letGo(placeOf("mIconSets", 0));
    drag(playerAt(13), placeOf("mIconSets", 4));
    roles[1] = uidAt(2);
    roles[4] = uidAt(13);
    EXPECT_TRUE(std::ranges::equal(deck()->rolls, roles));
}

TEST_F(Strategy, aRoleIsAlsoGivenFromAList) {
    openForTeam<Role::Builder>();
    // Looks for the name below the fourth role's own node. A tap on it opens the list, where the
    // other test drags a player in.
    Vec2 name = middleOf(*Probe::find("mIconSets", 3)->Find("mNameTxt"));
    drag(name, name);
    ASSERT_EQ(current(), "OrganizationPlayerList");
    press(model->GetDetailData(uidAt(2))->s_name.view());
    press("決定");
    EXPECT_EQ(current(), "Role");
    EXPECT_TRUE(sent("TeamRollSet.do deck_idx=1")) << lastSent();
}

TEST_F(Strategy, aKeyManIsSetMovedAndCleared) {
    openForTeam<Keyman::Builder>();
    drag(playerAt(7), placeOf("mKeyman", 0));
    EXPECT_TRUE(sent("TeamKeyManSet.do deck_idx=1 type=1 pos_idx=7")) << lastSent();
    EXPECT_TRUE(field().GetIcon(uidAt(7))->HasMark(Field::Icon::OffenceKeyman));
    // Moving the mark empties the first slot and fills the second. key_mans counts these from 0,
    // the type in the calls from 1.
    drag(placeOf("mIcon", 0), placeOf("mKeyman", 1));
    EXPECT_EQ(deck()->key_mans[0], 0);
    EXPECT_EQ(deck()->key_mans[1], uidAt(7));
    // A mark dropped where no slot is, here 150 beside the goalkeeper, is taken away from its
    // player.
    hold(placeOf("mIcon", 1), playerAt(1) + Vec2{150, 0});
    picture("KeymanHeld");
    letGo(playerAt(1) + Vec2{150, 0});
    EXPECT_TRUE(sent("TeamKeyManReset.do deck_idx=1 type=2")) << lastSent();
    EXPECT_FALSE(field().GetIcon(uidAt(7))->HasMark(Field::Icon::DefenceKeyman));
}

TEST_F(Strategy, aNumberChangesItsWearerInAllDecksAfterAQuestion) {
    open(New<UniformNumberEditTop::Builder>());
    press("mBtns", 1);
    EXPECT_EQ(lastSent(), "TeamPlayerUniformNumberDeckChange.do before_deck_idx=1 after_deck_idx=2");

    std::string before = shown("mPlayerNameText", 2);
    press("mEditBtnPi", 2);
    press("mNameTxt", 1);
    picture("NumberChosen");
    press("mBtns", 0);
    // With all decks ticked, the first press of mPosBtnPi brings up a question that names the
    // present wearer, and the second one sends the change.
    press("mAllCheckToggle");
    press("mPosBtnPi");
    EXPECT_EQ(shown("mPlayerNameText"), before);

    press("mPosBtnPi");
    settle();
    // Row 2 is number 3, and the 0 comes from the ticked box: the change isn't for this deck
    // alone.
    EXPECT_TRUE(lastSent().ends_with("number=3 target_deck_only=0")) << lastSent();
    EXPECT_NE(shown("mPlayerNameText", 2), before);

    press("mEditBtnPi", 2);
    press("mRemoveButton");
    EXPECT_TRUE(sent("TeamPlayerUniformNumberRelease.do deck_idx=2")) << lastSent();
    EXPECT_EQ(shown("mPlayerNameText", 2), std::string(T("unifrom_number_edit_notset_label")));
    press("back");
    EXPECT_EQ(current(), "OptionTop");
}

// There is no deck to choose in this mode, and the number is stored by one press, without the
// question of the test above and by a call of its own.
TEST_F(Strategy, theSecondCareerNumbersOneSquad) {
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    open(New<UniformNumberEditTop::Builder>());
    EXPECT_FALSE(usable("mDeckSelect"));
    std::string before = shown("mPlayerNameText", 6);
    press("mEditBtnPi", 6);
    press("mNameTxt", 0);
    press("mBtns", 0);
    press("mPosBtnPi");
    EXPECT_TRUE(sent("ZIzavTeamPlayerUniformNumberSet.do")) << lastSent();
    EXPECT_NE(shown("mPlayerNameText", 6), before);
}

TEST_F(Strategy, aNationalTeamHasFourRolesAndCallsOfItsOwn) {
    model->mDisplayMode = OrganizationTop::DisplayMode::SpNational;
    openForTeam<Role::Builder>();
    EXPECT_FALSE(Probe::find("mIconSets", 4));
    answer("MatchSpNationalTeamRollSet", "{}");
    drag(playerAt(2), placeOf("mIconSets", 0));
    EXPECT_TRUE(sent("MatchSpNationalTeamRollSet.do r_ids=" + std::to_string(uidAt(2)))) << lastSent();
    EXPECT_EQ(std::ranges::count(lastSent(), '='), 4);

    // One sample player serves as the reply to both calls, the menu and the change.
    std::string players = R"({"player_detail_list":[)" + std::string(wire::toJson(*Samples::player())) + "]}";
    answer("MatchSpNationalUniformNumberMenu", players);
    answer("MatchSpNationalUniformNumberSet", players);
    open(New<NationalUniformNumberEditTop::Builder>());
    // Nothing can be confirmed before a number has been given; the change below makes the button
    // usable.
    EXPECT_FALSE(usable("mDecideBtn"));
    press("mEditBtnPi", 4);
    press("mNameTxt");
    press("mBtns");
    EXPECT_FALSE(usable("mAllCheckToggle"));
    press("mPosBtnPi");
    EXPECT_TRUE(lastSent().ends_with("number=5")) << lastSent();
    EXPECT_TRUE(usable("mDecideBtn"));
    press("back");
    EXPECT_EQ(current(), "Role");
}

TEST_F(Strategy, theNumbersOfANationalTeamLeadBackToItsConfirmation) {
    server().visit([](sandbox::World& world) {
        sandbox::takeNationalPost(world, 1, 1);
        sandbox::appointNationalManager(world, 102);
        world.career().guides_seen.add(533);
    });
    auto numbers = New<NationalUniformNumberEditTop::Builder>();
    numbers->mRoute = NationalUniformNumberEditTop::Route::Manual;
    // Opening the national team's numbers must leave the club's own kit as it was, so it is
    // compared from before to after.
    auto kitOfClub = Context2::GetClubUniform();
    open(numbers);
    EXPECT_EQ(Context2::GetClubUniform(), kitOfClub);
    press("mDecideBtn");
    ASSERT_EQ(current(), "SpMatchFinalConfirm");

    press("mNumChangeButtonPi");
    press("mEditBtnPi", 4);
    // The first "back" closes the choice of a number, the second leaves the screen for the
    // confirmation it was opened from.
    press("back");
    press("back");
    EXPECT_EQ(current(), "SpMatchFinalConfirm");
}

TEST_F(Strategy, theLineUpLeadsHereAndShowsWhatWasChanged) {
    server().visit([](sandbox::World& world) {
        for (int guide = 2200; guide < 2230; ++guide) world.career().guides_seen.add(guide);
    });
    open(New<OrganizationTop::Builder>());
    settle(90);
    press("mSettingBtn");
    press(T("organization_top_formation_set"));
    press("4-1-3-2");
    press("mBtns");
    press("back");
    settle(90);
    EXPECT_EQ(current(), "OrganizationTop");
    // The text may go on after the formation's name, so its beginning is compared.
    EXPECT_TRUE(shown("mFormationNameTxt").starts_with("4-1-3-2")) << shown("mFormationNameTxt");
}

TEST_F(Strategy, theNamedCaptainAndTheTacticsAreSeenInTheNextMatch) {
    constexpr int kLeader = 101;
    openBundles();
    server().visit([&](sandbox::World& world) {
        // Overwrites all abilities of this player, so that kLeader is there whichever of them the
        // match reads.
        for (auto& ability : world.player(uidAt(5))->abis) ability->vals = {kLeader, 1, 0};
    });
    openForTeam<Role::Builder>();
    drag(playerAt(5), placeOf("mIconSets", 0));
    openForTeam<Tactics::Builder>();
    press("mTacticsIcon", 4);
    press("mBtnConfirmPi");

    auto fixture = New<MatchTop::Builder>();
    fixture->mGameEvent = MatchTop::GameEvent::League;
    open(fixture);
    EXPECT_NE(shown("カウンター"), "");
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view"));
    settle(60);
    ASSERT_EQ(current(), "FootballMatch2D");
    EXPECT_NE(shown("主将の器"), "");
}

TEST_F(Strategy, aChosenInstructionIsToldBeforeTheMatch) {
    openBundles();
    auto fixture = New<MatchTop::Builder>();
    fixture->mGameEvent = MatchTop::GameEvent::League;
    open(fixture);
    press("mInstChangeBtn");
    press("mSetTglPi", 2);
    press("mStartMatchBtnPi");
    press(T("league_top_skip_match_view"));
    // The instruction goes out after the start has been confirmed, and its effect is shown before
    // the match until mOkBtn is pressed.
    EXPECT_TRUE(sent("MatchCoachingSet.do id=1002")) << lastSent();
    EXPECT_NE(shown("mPositiveText"), "");
    press("mOkBtn");
    settle(60);
    EXPECT_EQ(current(), "FootballMatch2D");
}

TEST_F(Strategy, theMatchFollowsAnInstructionOnceHoweverItsWindowCloses) {
    for (const char* how : {"mOkBtn", "back", ""}) {
        // Being static, the counter can be used by the lambda without a capture; it is therefore
        // set back in every round.
        static int started;
        started = 0;
        auto window = New<InstructionEffect::Builder>();
        window->mToMatchCb = [] { ++started; };
        window->AddScene();
        settle();
        EXPECT_EQ(started, 0);
        // The empty way presses nothing and waits for the window to close by itself. After a
        // press, the same wait shows that the callback doesn't run a second time.
        if (*how) press(how);
        settle(300);
        EXPECT_EQ(started, 1) << how;
        EXPECT_EQ(current(), "OptionTop");
    }
}

TEST_F(Strategy, settingsForAutomaticPlayAreStoredByOkAlone) {
    Context2::IsLockAutoDeckSelect = false;
    auto league = New<AutoSetting::Builder>();
    league->mCupInfoList = Samples::fetch(Match::MatchCupListForAutoSettingRequest::Create())->cup_info_list;
    for (const char* way : {"back", "mOkBtn"}) {
        // In the second round this is the check on the first: "back" must have stored nothing.
        EXPECT_EQ(Prefs::GetInt("auto_cup_id", 0), 0);
        league->AddScene();
        press("mSides", 3);
        press("mCupSelectBtn");
        press("mNameTxt");
        press(way);
    }
    EXPECT_EQ(Prefs::GetInt("auto_cup_id", 0), league->mCupInfoList[0]->cup_id);
    EXPECT_EQ(Prefs::GetInt("auto_stop_wcc", 0), 1);

    auto arena = New<TowerAutoSetting::Builder>();
    arena->mSceneMode = Shared::Match::SceneMode::NpcArenaEvent;
    arena->mIsEnableFever = true;
    arena->AddScene();
    press("mSides", 3);
    press("mOkBtn");
    EXPECT_EQ(Prefs::GetInt("event_auto_stop_special", 0), 1);
}
