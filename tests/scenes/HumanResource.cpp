/*
 * Plays through the manager, scout and secretary screens by pressing nodes, found by name or by
 * visible text, and compares the outcome with the sandbox server's data. A test opens a scene from
 * its Builder, acts, and then reads the current scene, a message, the last call or a fresh reply.
 * Tests that call begin() start above the manager list with its guides marked as seen; the others
 * tap through guides with hearOut(). Direct fetches are logged like the screens' own calls, so
 * where a test fetches decides what lastSent() tells it.
 */
#include "model/open/HumanResource.h"

#include "api/ByMode.h"
#include "api/Club.h"
#include "api/Deck.h"
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/MasterCoach.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Scout.h"
#include "api/Team.h"
#include "api/User.h"
#include "common/RecordJson.h"
#include "engine/ui/Probe.h"
#include "model/Context.h"
#include "model/ext/Assistant.h"
#include "model/ext/Lookups.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Season.h"
#include "scenes/humanresource/SecretaryStage.h"
#include "scenes/humanresource/TeamGraph.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tools/samples/Sample.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes;
using Samples::fetch;

namespace {

// Opens the list of managers, after its guides.
void begin() {
    // This list stays underneath whatever a test opens next. The tests of the redirect and of the
    // tutorial rely on returning to it.
    open(New<ManagerList::Builder>());
    for (int guide : {360, 361, 362}) fetch(User::UserGuideViewedSetRequest::Create(guide));
}

// Taps through a guide until no overlay is left. Without an overlay it just waits, and the limit
// of 40 rounds keeps a stuck guide from hanging the test.
void hearOut() {
    settle(150);
    for (int taps = 0; current() == "Overlay" && taps < 40; ++taps) {
        if (usable("btnText")) press("btnText");
        settle(70);
    }
}

// The client's own figure, not the server's. One test overwrites it to look poor.
int coins() { return Context::GetResourceInfo()->coin; }

Ref<SSvTeamDeckData> activeDeck() {
    auto top = fetch(Team::TeamTopRequest::Create({}));
    return DeckOf(top->deck_list, top->active_deck_idx);
}

// Puts a player who counts as a pupil of this manager at index 5 of the line-up and saves it, so
// that the manager as an assistant has an effect on the score. The squad must contain such a
// pupil, as the first match is taken unchecked.
void fieldPupilOf(const Ref<ClManagerData>& assistant) {
    constexpr int kMidfield = 5;
    auto squad = fetch(Team::TeamTopRequest::Create({}))->all_player_detail_list;
    int64_t pupil = squad.where([&](auto& player) { return ExtIsChildrenPlayer(player, assistant); })[0]->uniq_id;
    auto members = activeDeck()->player_uid_list;
    // A pupil who plays already changes places, since nobody may be listed twice. From index 8,
    // the man at index 5 goes to 8 before the pupil is written to 5.
    if (members.contains(pupil)) members[members.indexOf(pupil)] = members[kMidfield];
    members[kMidfield] = pupil;
    fetch(Team::TeamOrderSetRequest::Create({.change_deck_idx = 1, .u_ids = members}));
}

TEST(HumanResource, theHubGuidesOnceShowsLocksAndLeadsHome) {
    open(New<HumanResourceTop::Builder>());
    hearOut();
    EXPECT_TRUE(lastSent().starts_with("UserGuideViewedSet.do"));

    press("mBtnManagerList");
    press("佐久間 修");
    EXPECT_EQ(current(), "ManagerDetail");
    press("アシスタント");
    picture("assistant-tab");
    EXPECT_EQ(flaws(), "");

    press("back");
    auto lock = New<SSvMenuLock>();
    lock->menu_id = 3;
    lock->msg = "later";
    // Set while the manager list is still open, so that the hub meets the lock when it comes back.
    Context::SetLockList({lock});
    press("back");
    settle(90);
    press("mBtnTown");
    EXPECT_EQ(shown("mMessageTxt"), "later");

    press("OK");
    press("back");
    EXPECT_TRUE(isHome());
}

// The hub passes straight on to the scouts. Going back from there must reach the manager list, not
// the hub, which would only redirect again.
TEST(HumanResource, aRedirectLeavesNoHubBehind) {
    begin();
    auto hub = New<HumanResourceTop::Builder>();
    hub->mRedirectScene = HumanResourceTop::RedirectScene::ScoutList;
    open(hub);
    settle(60);
    EXPECT_EQ(current(), "ScoutSelection");
    press("back");
    EXPECT_EQ(current(), "ManagerList");
}

TEST(HumanResource, aScoutedPlayerIsPaidForOnceAndJoinsTheSquad) {
    open(New<ScoutSelection::Builder>());
    hearOut();
    int before = coins();
    press("mNameTxt");
    press("mDetailBtn");
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");

    press("back");
    press("mNameTxt");
    // Read before scouting, as the message afterwards has to name the same player.
    std::string name = shown("mNameText");
    press("mScoutBtn");
    hearOut();
    EXPECT_EQ(shown("mMessageTxt"), name + "を獲得しました。");

    press("OK");
    EXPECT_TRUE(lastSent().starts_with("HRPlayerScoutExec.do")) << "the list isn't asked for again";
    picture("scouted");
    EXPECT_EQ(before - coins(), 120000);

    // The candidate who has been signed is greyed out, and pressing him must open nothing.
    press("mGreyOutTxt");
    EXPECT_EQ(current(), "ScoutSelection");
    auto squad = fetch(Team::TeamTopRequest::Create({}))->all_player_detail_list;
    EXPECT_EQ(squad.size(), 41);
}

TEST(HumanResource, theCardOfACandidateLeadsToTheAgreementAndShowsHimWhenItIsHeld) {
    open(New<ScoutSelection::Builder>());
    hearOut();
    press("mShield");
    EXPECT_EQ(current(), "ScoutAgreementDetail");

    press("back");
    // Press and release are kept apart by a wait, which makes this a hold; the plain press above
    // leads to the agreement instead.
    engine::Probe::press(*engine::Probe::find("mShield"));
    settle(60);
    engine::Probe::release();
    settle(60);
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
}

TEST(HumanResource, theScoutsListIsFoundWhereItWasOnlyAfterALookAtAPlayer) {
    begin();
    constexpr float kLine = 3.4f;
    auto list = New<ScoutSelection::Builder>();
    list->mPlace->position = kLine;
    open(list);
    hearOut();
    press("mNameTxt", 3);
    press("mDetailBtn");
    press("back");
    EXPECT_EQ(current(), "ScoutSelection");
    // The test keeps the builder, so it sees the position that the screen stores there. A look at
    // a player preserves 3.4, while a visit to another list puts it back to 0.
    EXPECT_NEAR(list->mPlace->position, kLine, .01f);

    open(New<PlayerList::Builder>());
    press("back");
    EXPECT_EQ(current(), "ScoutSelection");
    EXPECT_EQ(list->mPlace->position, 0);
}

TEST(HumanResource, aRefusalLeavesTheAgreementOpenAndTooFewCoinsSendNothing) {
    begin();
    open(New<ScoutSelection::Builder>());
    auto scout = fetch(HumanRsrc::HRPlayerScoutListViewRequest::Create())->scout_list[0];
    // These candidates are signed by direct calls after the screen has loaded its list, so it
    // still offers what the server will now refuse.
    for (int i = 0; i < 3; ++i)
        fetch(HumanRsrc::HRPlayerScoutExecRequest::Create(scout->scout_id, scout->lineup_list[i]->lineup_id));
    press("mNameTxt", 1);
    press("mScoutBtn");
    press("OK");
    EXPECT_EQ(current(), "ScoutAgreementDetail");

    // Makes HRTop.do the last call in the log. If the press below sent anything in spite of the
    // single coin, the final check would see it.
    fetch(HumanRsrc::HRTopRequest::Create());
    Context::GetResourceInfo()->coin = 1;
    press("mScoutBtn");
    EXPECT_EQ(current(), "Dialog");
    EXPECT_TRUE(lastSent().starts_with("HRTop.do"));
}

TEST(HumanResource, theSecondCareerScoutsByItsOwnCallsAndShowsTheSalary) {
    begin();
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    open(New<ScoutSelection::Builder>());
    EXPECT_EQ(lastSent(), "ZIzavHRPlayerScoutListView.do");
    press("mNameTxt", 1);
    EXPECT_NE(shown("mSalaryText"), "");
    EXPECT_EQ(flaws(), "");
    press("mScoutBtn");
    EXPECT_TRUE(lastSent().starts_with("ZIzavHRPlayerScoutExec.do luid="));
    hearOut();
    EXPECT_TRUE(shown("mMessageTxt").ends_with("を獲得しました。"));
}

TEST(HumanResource, aManagerSignsFromEitherListAndLeavesIt) {
    open(New<ManagerContract20::Builder>());
    hearOut();
    std::string first = shown("mNameTxt");
    // Read before the first one signs. He then leaves the list, and the second must move up from
    // index 1 to 0.
    std::string second = shown("mNameTxt", 1);
    int before = coins();
    press("mNameTxt");
    press("mScoutBtn");
    hearOut();
    EXPECT_EQ(shown("mMessageTxt"), first + "がクラブに加わりました。");
    press("OK");
    ASSERT_EQ(current(), "ManagerContract20");
    EXPECT_EQ(shown("mNameTxt"), second);
    EXPECT_EQ(before - coins(), 80000);

    open(New<ManagerContract::Builder>());
    press(second);
    picture("offer-chosen");
    press("獲得");
    press("mScoutBtn");
    hearOut();
    press("OK");
    ASSERT_EQ(current(), "ManagerContract");
    // Eight managers after both signings, one from each list.
    EXPECT_EQ(fetch(Team::TeamHeadcoachListRequest::Create(0))->hc_list.size(), 8);
}

TEST(HumanResource, theRadarForetellsWhatAChangeOfCoachesDoesToTheScore) {
    begin();
    auto owned = fetch(Team::TeamHeadcoachListRequest::Create(0))->hc_list;
    auto sakuma = New<ClManagerData>(owned[0]);
    auto testa = New<ClManagerData>(owned[3]);
    fieldPupilOf(sakuma);

    auto builder = New<ManagerCoachChange::Builder>();
    // Keeps hold of the old line-up. The screen puts a new one into the builder after the change,
    // so the two scores can be compared.
    auto deck = builder->mOrgTopDeck = activeDeck();
    open(builder);

    press("マルコ・テスタ");
    picture("compared");
    press("交代");
    EXPECT_EQ(shown("mMessageTxt"), "マルコ・テスタが監督になりました。");
    press("OK");

    int alone = builder->mOrgTopDeck->team_grade_score;
    EXPECT_GT(alone, deck->team_grade_score);
    // The client's forecast from the old line-up must equal the score that came with the new one.
    // The same is checked below with the assistant added.
    EXPECT_EQ(alone, ManagerCoachChange::CalcTeamGraph(deck, testa, nullptr).teamScore);

    press("アシスタント");
    EXPECT_FALSE(usable("mRemoveBtn"));
    press("佐久間 修");
    press("交代");
    press("OK");
    picture("assisted");
    EXPECT_EQ(flaws(), "");
    EXPECT_GT(activeDeck()->team_grade_score, alone);
    EXPECT_EQ(activeDeck()->team_grade_score, ManagerCoachChange::CalcTeamGraph(deck, testa, sakuma).teamScore);
    press("mRemoveBtn");
    press("OK");
    // An ac_id of 0 means that no assistant is left.
    EXPECT_EQ(activeDeck()->ac_id, 0);
}

TEST(HumanResource, theTutorialLeadsToTheFirstManagerAndBack) {
    begin();
    // Puts 103 in charge first, so that choosing the first manager, 101, is a real change.
    fetch(Team::TeamHeadcoachChangeRequest::Create(103));
    auto builder = New<ManagerCoachChange::Builder>();
    builder->mOrgTopDeck = activeDeck();
    builder->IsSpecialTutorial = true;
    open(builder);
    settle(60);
    // In the tutorial this must do nothing: the way out is the scene's own button, after the
    // change.
    press("back");
    EXPECT_EQ(current(), "ManagerCoachChange");
    EXPECT_FALSE(usable("mSortBtn"));

    press("佐久間 修");
    press("交代");
    press("OK");
    EXPECT_FALSE(usable("mSortBtn"));

    press("mBkBtn");
    EXPECT_EQ(current(), "ManagerList");
    EXPECT_TRUE(usable("mSortBtn"));
    EXPECT_EQ(activeDeck()->hc_id, 101);
}

TEST(HumanResource, onlyAnEarnedSecretaryCanBeChosenAndSheLowersPrices) {
    begin();
    // Asks the server anew each time, so the second call already includes the chosen secretary's
    // discount.
    auto price = [] {
        return fetch(HumanRsrc::HRPlayerScoutListViewRequest::Create())->scout_list[0]->lineup_list[0]->cost->num;
    };
    int full = price();
    open(New<SecretarySelect::Builder>());
    EXPECT_FALSE(usable("mChangeBtn"));

    press("mLeftBtn");
    settle(40);
    picture("locked");
    EXPECT_EQ(shown("mUnlockTxt"), "スカウトで選手を3人獲得すると選べます。");
    EXPECT_FALSE(usable("mChangeBtn"));

    // Two steps right after one to the left end one to the right of the start, on a secretary who
    // may be chosen.
    for (int i = 0; i < 2; ++i) {
        press("mRightBtn");
        settle(40);
    }
    press("mChangeBtn");
    press("OK");
    EXPECT_EQ(current(), "HumanResourceTop");
    // Ten per cent off, divided first: 120000 would become 108000. This is exact for prices that
    // are multiples of ten.
    EXPECT_EQ(price(), full / 10 * 9);
}

// Places are counted from whoever is in front, around the circle. With three and index 2 in front,
// index 0 comes next and stands right, index 1 left. With two there is no wrapping: index 0 stands
// left when index 1 is in front.
TEST(HumanResource, secretariesStandAroundTheStageInTheirOrder) {
    using enum SecretarySelect::TransPos;
    const std::pair<int, std::vector<SecretarySelect::TransPos>> cases[] = {{0, {Front}}, {0, {Front, Right}}, {1, {Left, Front}},
        {2, {Right, Left, Front}}, {0, {Front, Right, Back, Back, Left}}, {1, {Left, Front, Right, Back, Back}}};
    for (auto& [front, places] : cases)
        for (int i = 0, count = int(places.size()); i < count; ++i)
            EXPECT_EQ(SecretarySelect::SecretaryStage::PosOf(i, front, count), places[size_t(i)]) << i << " of " << count;
}

TEST(HumanResource, aNationalTeamGetsACountryAndThenAManager) {
    begin();
    server().visit([](sandbox::World& world) {
        auto& career = world.career();
        while (career.club->year < 3 || career.week < 35) sandbox::nextWeek(career, world.master());
    });
    open(Samples::builderFor("InaugurationRequest"));
    press("mRequestBtn", 1);
    press("OK");
    settle(60);
    picture("national-manager-guide");
    EXPECT_NE(shown("title", 1), "") << "the guide names the steps";

    press("btnSkip");
    ASSERT_EQ(current(), "ManagerContract");
    press("ルイス・カンポ");
    press("詳細");
    answer("MatchSpNationalHeadcoachSet", R"({"res_code": 1})");
    press("mSpOfferBtn");
    press("OK");
    EXPECT_EQ(lastSent(), "MatchSpNationalHeadcoachSet.do id=105");
}

TEST(HumanResource, theLineUpLeadsToADetailAndTellsOnlyWhenItIsClosed) {
    begin();
    auto lineup = Samples::builderFor("HumanRsrcLineup").as<HumanRsrcLineup::Builder>();
    // Static, so that the callback can count without capturing a local variable.
    static int closed = 0;
    lineup->mBackSceneCb = [] { ++closed; };
    lineup->mLineupList.insert(0, wire::fromJson<SSvGachaLineupPlayer>(R"({"headcoach": {"id": 987654}})"));
    open(lineup);
    press("mManager");  // the master data don't know him
    EXPECT_EQ(current(), "HumanRsrcLineup");

    press("mPlayer", 1);
    EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
    press("back");
    // Opening the same builder again, after a detail was visited, must not count as closing it.
    open(lineup);
    EXPECT_EQ(closed, 0);
    press("mCloseBtn");
    EXPECT_EQ(closed, 1);
}

}  // namespace
