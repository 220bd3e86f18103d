/*
 * Tests the hub on which a player is developed: skills, awakening, inheritance, nicknames, wear,
 * his change into a coach and the end of a star challenge. develop() puts the hub over the player
 * list with a card copied from the World, and the tests then press through the pages it leads to.
 * There are two states to compare: hub->mPlayerDetail, which the hub keeps up to date, and the
 * player in the World, read afresh by cardAt(). The hub also keeps its model, so a change made
 * directly in the World is seen only after it is told to ask again.
 */
#include "model/open/Development.h"
#include "model/open/Players.h"

#include "api/GameDef.h"
#include "api/Grow.h"
#include "engine/T.h"
#include "framework/Localize.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Wear.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using namespace Palvo::HttpRequest;
using namespace Palvo::Scenes::AthleteDevelopmentTop2pt2;
using sandbox::World;

namespace {

const std::string kHub = "AthleteDevelopmentTop2pt2";
constexpr int kStar = 0, kNovice = 5, kBack = 7, kVeteran = 35;  // places in a new club's squad; the star is a keeper

// Returns a copy, so it shows the player as he was at the call and does not follow later changes.
// Call it again to see what the server holds now.
Player cardAt(int place) {
    Player card;
    server().visit([&](World& world) { card = clone(world.career().players[place]); });
    return card;
}

int coins() {
    int coin = 0;
    server().visit([&](World& world) { coin = world.resource()->coin; });
    return coin;
}

// Adds .do to the name, so that a call is not counted together with others whose names merely
// begin the same way.
int timesSent(const std::string& call) {
    return int(std::ranges::count_if(server().calls(), [&](auto& sent) { return sent.starts_with(call + ".do"); }));
}

// Over the player list, for one who has seen the guides.
Ref<AthleteDevBuilder> develop(int place, const std::function<void(World&, SSvPlayerDetail&)>& prepare = {}) {
    open(New<PlayerList::Builder>());
    openBundles();
    // The guides and the test's own changes go into the World before the card is copied below;
    // otherwise the hub would start with the player as he was before them.
    server().visit([&](World& world) {
        world.career().guides_seen = {3701, 3702, 3703};
        if (prepare) prepare(world, *world.career().players[place]);
    });
    auto hub = New<AthleteDevBuilder>();
    hub->mPlayerDetail = cardAt(place);
    open(hub);
    return hub;
}

void pressTrait(int row) { press("mName", row + 1); }  // the first name is that of his play style

// Puts the first player who is in no deck into every place that the given one holds. There must be
// such a player, since the result of the search is used without a check. Tests call this before a
// step that is refused to players in a deck.
void takeOutOfDecks(World& world, SSvPlayerDetail& player) {
    auto used = sandbox::playersInDecks(world);
    int64_t spare = (*world.career().players.find([&](auto& one) { return !used.contains(one->uniq_id); }))->uniq_id;
    for (auto& deck : world.career().decks)
        for (auto& member : deck->player_uid_list)
            if (member == player.uniq_id) member = spare;
}

TEST(DevelopmentHub, leadsFromThePlayerListThroughItsGuideAndBack) {
    // develop() is not used here because it marks the guides as seen, and this test wants the hub
    // to open under its guide.
    open(New<PlayerList::Builder>());
    openBundles();
    press(cardAt(kStar)->s_name.view());
    press("mBtns", 0);
    settle(60);
    EXPECT_EQ(current(), "Overlay");

    for (int i = 0; i < 12 && current() == "Overlay"; ++i) {
        settle(90);
        if (usable("btnSkip")) press("btnSkip");
    }
    EXPECT_EQ(current(), kHub);
    EXPECT_EQ(timesSent("UserGuideViewedSet"), 1);

    press("mMultiEnhanceBtn");
    press("mNextBtn");
    press("mOkBtn");
    press("mCloseBtn");
    press("back");
    EXPECT_EQ(current(), "PlayerList");
    EXPECT_EQ(timesSent("TeamPlayerList"), 2) << "what the list had kept is out of date";
}

TEST(DevelopmentHub, hasCleanTabsInEveryLanguage) {
    // Dresses him in the first piece of each part of the closet except part 2, so that the wear
    // tab has something to show in every language.
    auto hub = develop(kVeteran, [](World& world, SSvPlayerDetail& player) {
        for (auto& part : sandbox::closetOf(world))
            if (!part.empty() && sandbox::rowOf(world, part[0]).part != 2) sandbox::putOn(world, player, part[0]);
    });
    for (int language : Palvo::Base::Localize::kLanguages) {
        // The hub is open at the start of each pass. It is closed before the language changes and
        // then opened again, so that all its texts are made anew.
        press("back");
        Palvo::Base::Localize::Manager::SetLanguage(language);
        open(hub);
        for (int tab : {0, 1, 2}) {
            press("mBtns", tab);
            EXPECT_EQ(flaws(), "") << language << " " << tab;
            picture("hub" + std::to_string(language) + std::to_string(tab));
        }
    }
}

TEST(DevelopmentHub, namesTheClubWhoseMoneyAPlayerOnLoanCosts) {
    // His data type makes him a player of the other career, so the cost page has to show that
    // career's coins, 331,000, and not those of the user's club.
    auto hub = develop(kNovice, [](World& world, SSvPlayerDetail& player) {
        player.d_type = GameDef::PLAYER_DATA_TYPE_ZIZAV;
        world.amount(GameDef::PRIZE_TYPE_ZIZAV_COIN) = 331'000;
    });
    for (int language : Palvo::Base::Localize::kLanguages) {
        press("back");
        Palvo::Base::Localize::Manager::SetLanguage(language);
        open(hub);
        press("mStepBtn");
        EXPECT_EQ(shown("mOwnedTtlTxt"), T("home_other_career").view());
        EXPECT_NE(shown("mOwnedValTxt").find("331,000"), std::string::npos);
        EXPECT_EQ(flaws(), "");
        picture("loan-cost" + std::to_string(language));
        press("mBtnCancel");
    }
}

TEST(DevelopmentHub, sendsTheLockBeforeItLeafsPastEmptyPlaces) {
    auto hub = develop(kStar);
    auto nobody = New<SSvPlayerDetail>();
    nobody->is_empty = 1;
    press("back");
    // Empty places lie between the two players, at 1 and 3, so leafing must skip them and go round
    // at the ends. The hub is closed while its list is exchanged.
    hub->mPlayerDetailList = {hub->mPlayerDetail, nobody, cardAt(kNovice), nobody};
    open(hub);
    EXPECT_EQ(timesSent("TeamPlayerGrowMenu"), 1) << "the model is kept";

    press("mBtnLocked");
    // The lock is sent only when the player is left. The server refuses it the first time, so the
    // hub must stay with him.
    answer("TeamPlayerLock", R"({"res_code": 5, "msg": "No."})");
    press("mPrevButton");
    press("OK");
    EXPECT_EQ(shown("mNameTxt"), cardAt(kStar)->name.view());

    // The second try goes through. Leafing back from 0 goes round to 3, which is empty, and on to
    // 2, the novice; forward from 2 it skips 3 and ends at 0 again.
    press("mPrevButton");
    settle(40);
    EXPECT_EQ(cardAt(kStar)->f_lock, 1);
    EXPECT_EQ(shown("mNameTxt"), cardAt(kNovice)->name.view());

    press("mNextButton");
    settle(40);
    EXPECT_EQ(shown("mNameTxt"), cardAt(kStar)->name.view());
    press("back");
    // One refused request and one accepted. Leafing on and closing the hub must not send the lock
    // again.
    EXPECT_EQ(timesSent("TeamPlayerLock"), 2);
}

TEST(DevelopmentHub, teachesTheLastBuffAndThenAwakens) {
    auto hub = develop(kNovice);
    int before = coins();
    int score = hub->mPlayerDetail->pl_gr_sc;
    press("mStepBtn");
    press("mBtnConfirm");
    EXPECT_EQ(current(), "Dialog") << "he has a buff to learn first";
    press("OK");
    press("mBtnCancel");

    // Rows count from 0, so the number of his skills points to the first row behind them, where
    // the buff stands.
    pressTrait(cardAt(kNovice)->ps_skls.size());
    EXPECT_EQ(current(), "AthleteDevSkillLearning");
    std::string preview = shown("mAfter");
    press("mBtnConfirm");
    press("m_btnConfirm");
    EXPECT_EQ(current(), "AthleteDevResult");
    EXPECT_EQ(flaws(), "");
    // The rating promised before the lesson must be the one he has after it.
    EXPECT_EQ(shown("mAfter"), preview);
    EXPECT_GT(cardAt(kNovice)->pl_gr_sc, score);
    EXPECT_EQ(coins(), before - 2000);
    press("back");

    press("mStepBtn");
    press("mBtnConfirm");
    press("OK");
    EXPECT_EQ(current(), "AthleteDevResult");
    press("mBtnConfirm");
    EXPECT_EQ(current(), kHub);
    EXPECT_EQ(hub->mPlayerDetail->aw_lv, 1);
    EXPECT_EQ(hub->mPlayerDetail->skl_ih_slots.size(), 1);
    // Only the second attempt reached the server; the first was held back by the dialog.
    EXPECT_EQ(timesSent("TeamPlayerAwake"), 1);
}

TEST(Inheritance, goesByPlayerAndEndsOnTheHub) {
    std::string source;
    auto hub = develop(kBack, [&](World& world, SSvPlayerDetail&) {
        auto used = sandbox::playersInDecks(world);
        // The source must be in no deck, never awakened and no goalkeeper. He is then moved from
        // place 0 to place 2, the storage.
        auto spare = world.career().players.where(
            [&](auto& one) { return !used.contains(one->uniq_id) && one->aw_lv == 0 && one->pd_id != GameDef::POS_DETAIL_GK; });
        source = spare[0]->s_name.view();
        sandbox::move(world, {spare[0]->uniq_id}, 0, 2);
        auto& preset = world.career().presets[0];
        // The preset gets a copy of the first deck, so that putting the source into it leaves the
        // real deck alone. This is what brings up the question when his skill is chosen.
        preset->decks = {clone(world.career().decks[0])};
        preset->decks[0]->player_uid_list[15] = spare[0]->uniq_id;
    });

    pressTrait(hub->mPlayerDetail->ps_skls.size());
    press("OK");
    EXPECT_EQ(current(), "AthleteDevSkillInheritance_v20");
    press("mBtnStorage");
    press("mCellBtn", 1);
    EXPECT_TRUE(lastSent().ends_with("src_available_type=2"));

    press("選手から選ぶ");
    press("mSwitchBtn");
    press(source);
    EXPECT_EQ(flaws(), "");
    picture("inherit_quick");
    // The first press on his name has chosen him, this one drops him again and the next one takes
    // him back.
    press(source);
    EXPECT_FALSE(usable("mSkills", 0)) << "nobody is chosen any more";
    press(source);
    press("mSkills", 0);
    press("キャンセル");  // he would be missed in a preset
    press("mSkills", 0);
    press("OK");
    EXPECT_EQ(current(), "SkillConfirmDialog") << "the skill is chosen already";

    press("mPositiveBtn");
    press("mInheritanceBtn");
    EXPECT_EQ(current(), "AthleteDevResult");
    picture("inherit_result");
    press("mBtnConfirm");
    settle(30);
    EXPECT_EQ(current(), kHub);

    int inherited = hub->mPlayerDetail->skl_ih_slots[0];
    EXPECT_GT(inherited, 0);
    // Inheritance uses up the source: he was the only one in storage, and it must be empty now.
    server().visit([](World& world) { EXPECT_TRUE(sandbox::playersIn(world, 2).empty()); });

    // The same row now holds a skill, so it opens the detail of that skill instead of the choice
    // of a source.
    pressTrait(hub->mPlayerDetail->ps_skls.size());
    press("mPositiveBtn");
    press("mDenialBtn");
    EXPECT_EQ(shown("mPositiveBtn"), "継承し直す") << "no to overwriting leads back to its detail";
    press("back");
    press("back");
    EXPECT_EQ(current(), "PlayerList");
}

TEST(Inheritance, followsASkillThatIsTrainedOnTheWay) {
    int first = 0;
    std::string source;
    auto hub = develop(kBack, [&](World& world, SSvPlayerDetail&) {
        auto veteran = world.career().players[kVeteran];
        // He leaves the decks before he goes to storage. With his skills cut down to one, it is
        // certain which of them is passed on and trained.
        takeOutOfDecks(world, *veteran);
        veteran->ps_skls.resize(1);
        first = veteran->ps_skls[0]->cur_skill_id();
        source = veteran->s_name.view();
        sandbox::move(world, {veteran->uniq_id}, 0, 2);
    });

    pressTrait(hub->mPlayerDetail->ps_skls.size());
    press("OK");
    press("mBtnStorage");
    press("mCellBtn", 1);
    press("mName", 0);
    press(source);
    press("決定");
    press("mPositiveBtn");

    // Leads to a second hub, that of the source, over the unfinished inheritance. His only skill
    // is trained there, and two steps back return to the confirmation.
    press("mStrengthenBtn");
    settle(30);
    EXPECT_EQ(current(), kHub);

    pressTrait(0);
    press("mBtnConfirm");
    press("m_btnConfirm");
    press("back");
    press("back");
    settle(30);
    EXPECT_EQ(current(), "SkillConfirmDialog");

    press("mPositiveBtn");
    press("mInheritanceBtn");
    press("back");
    settle(30);
    EXPECT_EQ(current(), kHub);
    // One level of training raises the skill's id by one, so first + 1 shows that the trained
    // skill was passed on and not the one chosen at the start.
    EXPECT_EQ(cardAt(kBack)->skl_ih_slots[0], first + 1);
}

TEST(Nicknames, theFirstIsKeptAndOfTwoOneIsChosen) {
    auto hub = develop(kVeteran);

    // Goes from the nickname tab to the result and closes it. With a nickname already there, one
    // more question has to be confirmed.
    auto learn = [](bool hasOne) {
        press("mPtBtn");
        press("mBtn");
        if (hasOne) press("m_btnConfirm");
        press("mConfirmBtn");
        press("mOkBtn");
        EXPECT_EQ(current(), "AthleteDevelopment.Nickname.Result");
        press("mCloseBtn");
        settle(30);
    };

    press("mBtns", 1);
    learn(false);
    EXPECT_EQ(current(), kHub);
    int first = hub->mPlayerDetail->syn_id;
    EXPECT_GT(first, 0);

    // The points are raised in the World behind the hub's back. It would go on with the model it
    // has kept, so mReResponse makes it ask the server again.
    server().visit([](World& world) { world.career().players[kVeteran]->syn_p = 1000; });
    press("back");
    hub->mReResponse = true;
    open(hub);
    learn(true);
    press("back");
    // The second nickname has been learned but not yet taken, so the hub may not be left without a
    // choice.
    EXPECT_EQ(current(), "AthleteDevelopment.Nickname.Overwrite") << "he has to choose";

    open(New<PlayerList::Builder>());  // as after a restart
    hub->mReResponse = true;
    open(hub);
    settle(30);
    press("mCloseBtn");
    press("上書きする");
    press("OK");
    press("OK");
    settle(30);
    EXPECT_EQ(current(), kHub);
    EXPECT_NE(hub->mPlayerDetail->syn_id, first);
    server().visit([](World& world) { EXPECT_EQ(world.amount(2, 10060201), 0) << "two tickets for two nicknames"; });
}

TEST(ManagerEvolution, survivesARefusalAndAVisitElsewhere) {
    auto hub = develop(kVeteran);
    int coach = hub->mPlayerDetail->hc_id;
    int removed = 0;
    // Counts how often the hub reports that the player is gone, which must happen once, even
    // though another page is opened in between.
    hub->mADev_PlayerRemoveCb = unbound([&removed] { ++removed; });
    press("mStepBtn");
    press("mBtnConfirm");
    press("OK");
    EXPECT_EQ(current(), kHub) << "he is in a deck";
    // The refusal must leave no half-finished evolution behind, or the next attempt would start
    // from it.
    EXPECT_FALSE(hub->mAthleteDevCache);

    server().visit([](World& world) { takeOutOfDecks(world, *world.career().players[kVeteran]); });
    press("mStepBtn");
    press("mBtnConfirm");
    settle(120);
    picture("manager");
    open(New<PlayerList::Builder>());  // as for the detail of the coach
    press("back");
    settle(30);
    press("mBtnClose");
    settle(30);
    EXPECT_EQ(current(), "PlayerList");
    EXPECT_EQ(removed, 1);
    // The new coach is the last in the list and bears the id that the player's card named
    // beforehand.
    server().visit([&](World& world) { EXPECT_EQ(world.career().headcoaches.last()->id, coach); });
}

TEST(DevelopmentHub, putsWearOnAndTakesItOff) {
    auto hub = develop(kVeteran);
    int bare = hub->mPlayerDetail->pl_gr_sc;
    press("mBtns", 2);
    // He wears nothing yet, so there is nothing to take off. The rating measured before is the one
    // he must return to at the end.
    EXPECT_FALSE(usable("mUnEquipAllBtn"));
    press("mEmptyBtn", 2);
    press("Row(Clone)");
    press("装備を変える");
    press("back");
    EXPECT_GT(hub->mPlayerDetail->pl_gr_sc, bare);

    press("mIcon", 1);
    press("詳細");
    EXPECT_EQ(current(), "Wear.Detail");
    press("back");
    press("mUnEquipAllBtn");
    press("mConfirmBtnPi");
    EXPECT_EQ(hub->mPlayerDetail->pl_gr_sc, bare);
}

TEST(DevelopmentHub, copesWithAnEmptyReply) {
    auto hub = develop(kStar);
    press("back");
    hub->mReResponse = true;
    // An empty object instead of a player's data: the hub opens, but with its button for raising
    // several levels disabled, and it can still be left.
    answer("TeamPlayerGrowMenu", "{}");
    open(hub);
    EXPECT_FALSE(usable("mMultiEnhanceBtn"));
    press("mStepBtn");
    press("back");
    answer("TeamPlayerGrowMenu", "{}");
    // Without a card of its own this builder has nothing to show, so the same empty reply leads
    // through a dialog to home.
    open(New<NoDetailAthleteDevBuilder>());
    press("OK");
    settle(30);
    EXPECT_TRUE(isHome());
}

TEST(DevelopmentHub, endsAStarChallengeOnlyWhenTheUserHasDecided) {
    develop(kStar);
    // The player here is not the user's yet: his data comes from the canned reply, which also says
    // that the squad is full.
    auto hub = New<Builder>();
    hub->mOwnPlayer = false;
    hub->mStarChallengeFinalInfo = {.mIsPlayCompleteAnim = false};
    answer("EventNurtureOutroNurtureResultView",
        R"({"is_player_full": 1, "player_detail": {"d_type": 6, "name": "Nova", "rarity": 4, "lv": 1}})");
    open(hub);
    // However often back is pressed, the hub must stay, for leaving it would mean giving him up.
    press("back");
    press("back");
    press("back");
    EXPECT_EQ(current(), kHub) << "before he is given up, there is a question";

    press("mOkBtn");
    press("この選手を手放す");
    // The reply is laid down just before the OK that sends the request. cancel=1 tells the server
    // that he is not taken on.
    answer("EventNurtureEnd", "{}");
    press("OK");
    EXPECT_EQ(lastSent(), "EventNurtureEnd.do cancel=1");

    press("OK");
    settle(30);
    EXPECT_TRUE(isHome());
}

}  // namespace
