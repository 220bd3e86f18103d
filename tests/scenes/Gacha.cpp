/*
 * Plays the draws and exchanges from the list of banners to the result, and compares what the
 * screens show with what the local server holds. A test usually opens a banner with openRow(),
 * confirms a draw, and either skips the reveal with drawAndSkip() or sits through it with
 * watchReveal(). The server's world is shared state: tests change it through visit() and read it
 * back with cp(), players() and held(). A fresh user has 500 CP and 40 players, and a single
 * premium draw costs 30.
 */
#include "model/open/Gacha.h"
#include "engine/ui/Probe.h"

#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Palette.h"
#include "model/Tutorial.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Draws.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Skits.h"
#include "scenes/gacha/Binder.h"
#include "scenes/gacha/Screenshot.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/Stages.h"
#include "tools/PretendedStore.h"
#include "tools/Unattended.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;
using sandbox::World;

namespace {

// Places of the banners, counted from zero on each of two tabs. The count starts again at Box, so
// PlayerExchange is 1 like StepUp, and the names from Box on are only right together with the
// ticket tab.
enum Row { Premium, StepUp, Daily, Managers = 4, Box = 0, PlayerExchange, ManagerExchange };

template <class F>
int ofWorld(F read) {
    // The value leaves through the captured variable, since the function given to visit() returns
    // nothing.
    int value = 0;
    server().visit([&](World& world) { value = read(world); });
    return value;
}
int cp() {
    return ofWorld([](World& world) { return world->cp; });
}
int players() {
    return ofWorld([](World& world) { return world.career().players.size(); });
}
int held(int item) {
    return ofWorld([&](World& world) { return world.amount(GameDef::PRIZE_TYPE_ITEM, item); });
}

// Waits for a screen and then lets it come to rest. A failed ASSERT leaves only this function, so
// the test itself goes on and may report more failures.
void reach(const char* id) {
    ASSERT_TRUE(Unattended::runUntil([&] { return current() == id; })) << "at " << current() << " instead of " << id;
    settle();
}

void openRow(int row, GachaHome::TabIndex tab = GachaHome::TabIndex::PREMIER) {
    auto home = New<GachaHome::Builder>();
    home->mInitTabIndex = tab;
    open(home);
    // A fixed seed makes the draws come out the same in each run. It has to be set before the
    // first draw.
    server().visit([](World& world) { sandbox::drawsOf(world).seed = 1; });
    press("mBannerImg", row);
}

// Starts from the banner's detail or, with the button for another draw, from an earlier result.
// The skip button becomes usable only some time after the reveal has opened, hence the wait.
void drawAndSkip(const char* button) {
    press(button);
    press("mConfirmBtnPi");
    reach("PremiumScout");
    Unattended::runUntil([] { return usable("mSkipBtn"); });
    press("mSkipBtn");
    reach("GachaResult");
}

void watchReveal() {
    reach("PremiumScout");
    Unattended::runUntil([] { return usable("mSkipBtn"); });
    // The usable skip button shows that the reveal takes touches. The first touch sets it going,
    // and the second, after 330 frames, leads on.
    press("mBlocker");
    settle(330);
    picture("gacha-revealed");
    press("mBlocker");
}

TEST(Gacha, theDeskStaysBrightFromTheReportToTheResult) {
    openRow(Premium);
    press("1回引く");
    press("mConfirmBtnPi");
    reach("PremiumScout");
    Unattended::runUntil([] { return usable("mSkipBtn"); });
    // Touched by hand, because press() would wait until all is done, and the frames in between are
    // the ones to watch.
    engine::Probe::press(*engine::Probe::find("mSkipBtn"));
    settle(1);
    engine::Probe::release();

    bool hasDarkened = false;
    EXPECT_TRUE(Unattended::runUntil([&] {
        // The condition is asked again while frames pass, so it also serves as the observer. One
        // sight of the veil is enough, as |= keeps it.
        Node* veil = Node::FindActive("Bg")->Find("Veil");
        hasDarkened |= veil && veil->activeInHierarchy();
        return current() == "GachaResult";
    }));
    EXPECT_FALSE(hasDarkened);
}

TEST(Gacha, theDeskStaysDarkWhenTheResultIsLeft) {
    openRow(Premium);
    drawAndSkip("1回引く");
    engine::Probe::press(*engine::Probe::find("mBtmBtn"));
    settle(1);
    engine::Probe::release();
    // Few enough frames that the result is still fading out when the ground behind it is looked
    // for.
    settle(3);
    EXPECT_EQ(current(), "GachaResult") << "it is fading out";
    EXPECT_TRUE(Node::FindActive("Ground"));
}

TEST(Gacha, drawsOnceMoreFromTheResultAndComesBack) {
    openRow(Premium);
    press("1回引く");
    press("mConfirmBtnPi");
    watchReveal();
    reach("GachaResult");
    picture("gacha-single");
    // One draw takes 30 of the 500 CP and adds one player to the 40; the next one leaves 440.
    EXPECT_EQ(cp(), 470);
    EXPECT_EQ(players(), 41);

    drawAndSkip("mTopBtn");
    EXPECT_EQ(cp(), 440);
    press("mBtmBtn");
    reach("Gacha.Detail");
    // With two draws done, 48 remain.
    EXPECT_NE(shown("mInfoText", 1).find("あと48回"), std::string::npos);
    press("back");
    reach("GachaHome");
}

TEST(Gacha, drawsOneManagerAfterAnother) {
    openRow(Managers);
    // The first draw starts at the banner, the other two at the result before. Managers have no
    // reveal, so the result follows directly, and three draws at 30 bring 500 down to 410.
    for (const char* button : {"1回引く", "mTopBtn", "mTopBtn"}) {
        press(button);
        press("mConfirmBtnPi");
        settle(90);
        reach("GachaResult");
        EXPECT_TRUE(usable("mBtmBtn"));
    }
    EXPECT_EQ(cp(), 410);
}

TEST(Gacha, aRefusedDrawLeavesTheResultUsable) {
    openRow(Premium);
    drawAndSkip("10回引く");
    picture("gacha-ten");
    // Ten draws took 300 CP, and the 200 left can't pay for ten more. The refusal must neither
    // charge anything nor lock the result.
    press("mTopBtn");
    press("mConfirmBtnPi");
    EXPECT_EQ(shown("mMessageTxt"), "CPが足りません。「ショップ」で手に入ります。");
    press("OK");
    EXPECT_EQ(cp(), 200);
    press("back");
    reach("Gacha.Detail");
}

TEST(Gacha, anEmptyPurseLeavesTheUserAtTheGacha) {
    openRow(Premium);
    // The CP vanish on the server while the screen is already open, so the draw is refused only
    // when it's tried.
    server().visit([](World& world) { world->cp = 0; });
    press("1回引く");
    press("mConfirmBtnPi");
    press("OK");
    reach("Gacha.Detail");
    EXPECT_EQ(players(), 40);
    press("back");
    reach("GachaHome");
}

TEST(Gacha, aLostReplyCostsOnce) {
    openRow(Premium);
    // The server carries out the draw, but its answer doesn't arrive. The client sends the same
    // request again, and this must not draw or charge a second time: two calls, yet 30 CP and one
    // player.
    server().next("GachaExec.do", "lost");
    press("1回引く");
    press("mConfirmBtnPi");
    Unattended::runUntil([] { return current() != "Gacha.Detail"; });
    // Whether the client asks the user before it tries again is left open.
    if (current() == "Dialog") press("OK");
    reach("PremiumScout");
    EXPECT_EQ(std::ranges::count(server().calls(), "GachaExec.do id=100 multi=0 clean_box=0"), 2);
    EXPECT_EQ(cp(), 470);
    EXPECT_EQ(players(), 41);
}

TEST(Gacha, theFeaturedPlayerIsFoundAgainAndTheLineupIsAskedForOnce) {
    openRow(Premium);
    std::string first = shown("mNameTxt", 1);
    // At 60 frames a second this is 13 seconds, long enough for another player to be featured.
    settle(13 * 60);
    std::string second = shown("mNameTxt", 1);
    EXPECT_NE(second, first);

    press("mDetailBtnPi");
    reach("AthleteDevelopmentTop2pt2");
    press("back");
    reach("Gacha.Detail");
    // The screen must return to the player who was left, not start again with the first.
    EXPECT_EQ(shown("mNameTxt", 1), second);

    for (int time = 0; time < 2; ++time) {
        press("mContentBtnPi");
        reach("HumanRsrcLineup");
        press("back");
    }
    // The second visit has to manage with the lineup that the first one loaded.
    EXPECT_EQ(std::ranges::count(server().calls(), "GachaLineup.do gacha_id=100"), 1);
}

TEST(Gacha, theLineupComesBackToThePlayerWhoWasSeenLast) {
    constexpr int kLastInSight = 11;
    openRow(Premium);
    press("mContentBtnPi");
    press("mPlayer", kLastInSight);
    // Five steps on from index 11 lead to index 16, which lies below the part of the list seen at
    // first. A position above 0 proves that the list has scrolled to him.
    for (int i = 0; i < 5; ++i) {
        press("mNextButton");
        settle(40);
    }
    press("back");
    reach("HumanRsrcLineup");
    EXPECT_GT(Node::FindActive("mScrollList")->GetComponent<ListView>()->normalizedPosition(), 0);
}

TEST(Gacha, theRevealShowsAPortraitOfHisFigure) {
    openHomeWithFiles({});
    // Pixels are read back below, so the pictures must really be drawn.
    startDrawing();
    openRow(Daily);
    press("1回引く");
    press("mConfirmBtnPi");
    reach("PremiumScout");
    Unattended::runUntil([] { return usable("mSkipBtn"); });
    press("mBlocker");
    settle(200);
    picture("gacha-portrait");
    auto photo = Node::FindActive("mPlayerFaceImg")->GetComponent<RawImage>()->texture();
    ASSERT_TRUE(photo);

    auto pixels = engine::Graphics::pixels(*photo);
    // A pixel has four bytes, the last of them its opacity. In a picture of 4 by 4 the middle is
    // pixel 2 * 4 + 2 = 10, with its opacity in byte 43. Fully opaque there means that the figure
    // fills the middle.
    size_t middle = size_t(photo->height() / 2 * photo->width() + photo->width() / 2);
    EXPECT_EQ(pixels[middle * 4 + 3], 255);
}

TEST(Gacha, aRedirectReplacesTheList) {
    openHome();
    auto home = New<GachaHome::Builder>();
    home->mRedirectScene = GachaHome::RedirectScene::ScoutList;
    open(home);
    reach("ScoutSelection");
    // The list of gachas isn't left on the stack, so one step back leads home.
    press("back");
    EXPECT_TRUE(isHome());
}

TEST(Gacha, theStoreAsksForAReviewOverTheResult) {
    usePretendedStore();
    openRow(Premium);
    drawAndSkip("10回引く");
    EXPECT_EQ(current(), "GachaResult") << "the cards are still being dealt";
    EXPECT_FALSE(usable("mBtmBtn"));
    reach("Dialog");
    press("あとで");
    reach("GachaResult");
    press("mBtmBtn");
    reach("Gacha.Detail");
}

TEST(Gacha, theFirstStepIsFree) {
    openRow(StepUp);
    EXPECT_NE(shown("無料"), "");
    press("10回引く");
    picture("gacha-free-step");
    press("mConfirmBtnPi");
    reach("PremiumScout");
    EXPECT_EQ(cp(), 500);
}

TEST(Gacha, theQuestionCallsADrawForNoCpFree) {
    openHome();
    auto question = New<GachaConfirmation::Builder>();
    // No price is set, so it keeps its default. The question must then say that the draw is free,
    // although its kind of payment is CP.
    question->mGachaData = New<HttpRequest::SSvGacha>();
    question->mGachaInfo = New<HttpRequest::SSvGachaButtonInfo>();
    question->mGachaInfo->point_type = GameDef::GACHA_POINT_TYPE_CP;
    question->mGachaInfo->button_name = "10回引く";
    question->AddScene();
    settle();
    EXPECT_NE(shown("mMessageTxt").find("「10回引く」は無料"), std::string::npos);
}

TEST(Gacha, oneThatIsOverLeadsBackToTheList) {
    openRow(Daily);
    drawAndSkip("1回引く");
    // This one can't be drawn twice: the button for another draw is locked, and the way back skips
    // the detail. In the list, another gacha has moved into its row.
    EXPECT_FALSE(usable("mTopBtn"));
    press("mBtmBtn");
    reach("GachaHome");
    EXPECT_EQ(shown("mNameTxt", Daily), "資金スカウト");
}

TEST(Gacha, bonusesOfStepsAndOfAllDrawsShareAWindow) {
    openRow(StepUp);
    press("mBonusInfoBtnPi");
    picture("gacha-bonuses");
    EXPECT_EQ(shown("mInfoText"), "ステップ1");
    press("mBtns", 1);
    EXPECT_EQ(shown("mInfoText"), "累計20回");
}

TEST(Gacha, theLastTotalBonusLeadsToTheExchange) {
    openRow(Premium);
    // One short of fifty, so the single draw below reaches the last total bonus. The upper button
    // then leads to the bonus instead of drawing again.
    server().visit([](World& world) { sandbox::drawsOf(world).total_draws = 49; });
    drawAndSkip("1回引く");
    press("mTopBtn");
    reach("GachaResult.TotalBonus");
    press("交換所へ");
    reach("Gacha.TicketExchange");
    EXPECT_EQ(shown("mValueTxt"), "2");

    press("mExchangeBtn");
    press("mOkBtn");
    press("OK");
    reach("Gacha.TicketExchange");
    EXPECT_EQ(shown("mValueTxt"), "1");
    // The draw and the exchange have each added a player to the 40, and the exchange took one of
    // the two tickets.
    EXPECT_EQ(players(), 42);

    press("back");
    reach("GachaHome");
    // The way back ends on the ticket tab, whose first banner is the box, although the test began
    // on the premier tab.
    EXPECT_EQ(shown("mNameTxt"), "ボックススカウト");
}

TEST(Gacha, aLookAtThePlayerLeadsBackToTheQuestion) {
    openRow(PlayerExchange, GachaHome::TabIndex::TICKET);
    press("mExchangeBtn", 1);
    std::string question = shown("mDescriptionTxt");
    // Held for 60 frames, the icon opens the player instead of counting as a short press.
    engine::Probe::press(*engine::Probe::find("mObtainIcon"));
    settle(60);
    engine::Probe::release();
    reach("AthleteDevelopmentTop2pt2");
    press("back");
    reach("Gacha.TicketExchangeConfirmation");
    EXPECT_EQ(shown("mDescriptionTxt"), question);
    press("mCancelBtn");
    reach("Gacha.TicketExchange");
}

TEST(Gacha, anEntryWhoseIdDoesNotFitIsNotExchanged) {
    // The id is 2^32 + 1401, so cut to 32 bits it would become 1401 and name another entry. The
    // client must refuse it itself: the last request is still the one for the list.
    answer("GachaExchangeList", R"({"exchange_lineup_list": [{"lineup_uniq_id": 4294968697, "name": "A",
        "item": {"type": 2, "id": 10010001, "num": 1}, "cost": {"type": 2, "id": 12000001, "num": 1}}]})");
    openRow(PlayerExchange, GachaHome::TabIndex::TICKET);
    press("mExchangeBtn");
    press("mOkBtn");
    EXPECT_EQ(shown("mMessageTxt"), "これは交換できません。");
    EXPECT_TRUE(lastSent().starts_with("GachaExchangeList"));
}

TEST(Gacha, managersAreExchangedAndDrawnWithoutAReveal) {
    openRow(ManagerExchange, GachaHome::TabIndex::TICKET);
    server().visit([](World& world) { world.amount(GameDef::PRIZE_TYPE_ITEM, sandbox::kManagerExchangeTicket) = 500; });
    press("mExchangeBtn");
    press("mOkBtn");
    reach("Gacha.TicketExchangeManagerComplete");
    press("mOkBtn");
    reach("Gacha.TicketExchangeManager");
    // The number on the screen is compared with the server's own, so the price needn't be known
    // here.
    EXPECT_EQ(shown("mValueTxt"), std::to_string(held(sandbox::kManagerExchangeTicket)));

    press("back");
    press("プレミアム");
    press("mBannerImg", 4);
    settle(90);
    picture("gacha-managers");
    EXPECT_EQ(flaws(), "");

    press("10回引く");
    press("mConfirmBtnPi");
    reach("GachaResult");
    picture("gacha-managers-drawn");
    press("back");
    reach("Gacha.Detail");
}

TEST(Gacha, oneManagerCanBeOfferedAtTwoPrices) {
    // Both entries offer the same manager and differ in their own id and their cost. Each has to
    // keep its own price.
    answer("GachaExchangeList", R"({"exchange_lineup_list": [
        {"lineup_uniq_id": 1, "name": "A", "headcoach": {"id": 101}, "cost": {"type": 2, "id": 12000001, "num": 50}},
        {"lineup_uniq_id": 2, "name": "B", "headcoach": {"id": 101}, "cost": {"type": 2, "id": 12000002, "num": 1}}]})");
    openRow(ManagerExchange, GachaHome::TabIndex::TICKET);
    EXPECT_EQ(shown("mPriceTxt", 0) + " " + shown("mPriceTxt", 1), "50 1");
}

TEST(Gacha, aManagerFromThePresentBoxGetsBetter) {
    openHome([](World& world) {
        world->presents.clear();
        // The present is a manager whom the career already has, so accepting it raises his level.
        // As nothing was drawn, the result offers no further draw.
        sandbox::present(world, sandbox::prizeOf(GameDef::PRIZE_TYPE_HEADCOACH, world.career().headcoaches[2]->id, 1), "A", "B");
    });
    press("mBtnPresent");
    press("mBtns", 1);
    press("mAcceptBtnPi");
    reach("GachaResult");
    EXPECT_EQ(shown("mDescriptionTxt"), "すでにいる監督のアシスタントレベルが上がりました。");
    EXPECT_FALSE(usable("mTopBtn"));
    press("mBtmBtn");
    reach("PresentBox");
}

TEST(Gacha, aBoxEmptiesAndIsFilledAgain) {
    openRow(Box, GachaHome::TabIndex::TICKET);
    press("10回引く");
    reach("EventBoxGachaResult");
    EXPECT_EQ(shown("mRemainMaxItemTxt"), "30/40");

    press("mTopBtn");
    reach("EventBoxGachaResult");
    EXPECT_EQ(shown("mRemainMaxItemTxt"), "28/40") << "two tickets were left";
    EXPECT_FALSE(usable("mTopBtn"));

    press("mBtmBtn");
    EXPECT_FALSE(usable("mExecBtn", 2)) << "there are too few tickets for all of it";
    // The tickets are used up by now, so even a single draw is refused.
    press("1回引く");
    EXPECT_EQ(shown("mMessageTxt"), "必要なものが足りません。");
    press("OK");
    press("back");

    // Thirty tickets for the 28 things still in the box: drawing all of it leaves two. The box
    // brought three players in total, from 40 to 43.
    server().visit([](World& world) { world.amount(GameDef::PRIZE_TYPE_ITEM, sandbox::kBoxTicket) = 30; });
    openRow(Box, GachaHome::TabIndex::TICKET);
    press("すべて引く");
    press("mOkBtnPi");
    reach("EventBoxGachaResult");
    picture("gacha-box-all");

    // An empty box must say so and return to its own screen, where it can be reset to the full 40.
    press("mTopBtn");
    EXPECT_EQ(shown("mMessageTxt"), "ボックスが空です。リセットしてください。");
    press("OK");
    EXPECT_EQ(shown("mOpendCntTxt"), "0/40");
    EXPECT_EQ(players(), 43);
    EXPECT_EQ(held(sandbox::kBoxTicket), 2);

    press("リセット");
    press("mOkBtnPi");
    settle();
    EXPECT_EQ(shown("mOpendCntTxt"), "40/40");
}

TEST(Gacha, notesNeverRepeatAndRunOut) {
    open(New<GachaHome::Builder>());
    HttpRequest::SSvPlayerDetail player;
    player.ps_id = 101;
    player.rarity = 5;
    // Three notes are asked for, but this player has material for only one. The nickname adds a
    // second, and the list stays shorter than asked rather than repeat one.
    EXPECT_EQ(PremiumScout::ChooseNotes(player, 3).size(), 1);
    player.has_nick = 1;
    player.nick = "Wall";
    auto notes = PremiumScout::ChooseNotes(player, 3);
    ASSERT_EQ(notes.size(), 2);
    // The order is left open; only the note with the nickname counts as rare.
    for (auto& note : notes) EXPECT_EQ(note.isRare, note.text == "Wall");
}

TEST(Gacha, theSharedPictureIsCutToTheResultAndHasAllCards) {
    startDrawing();
    openRow(Managers);
    press("10回引く");
    press("mConfirmBtnPi");
    press("mTwitterIconPi");  // while the cards are still flying in

    // Without a network to post to, the user gets a copy.
    std::string folder = std::string(std::getenv("HOME")) + "/Pictures/";
    auto shot = engine::Texture::fromFile(files::read(folder + std::string(files::list(folder).get(0))).value_or(""));
    ASSERT_TRUE(shot);
    EXPECT_EQ(shot->width(), 750);
    EXPECT_NEAR(shot->height(), 1130, 100);

    // Only the last card has a band in this colour.
    auto pixels = engine::Graphics::pixels(*shot);
    // The three colour bytes are joined into one number, as 255, 128, 0 into 0xFF8000, and
    // compared with the band's colour. More than 1000 such pixels show that the last card was
    // already in place in the picture.
    int bandSize = 0;
    for (size_t i = 0; i < pixels.size(); i += 4)
        bandSize += Color::hex(uint32_t(pixels[i] << 16 | pixels[i + 1] << 8 | pixels[i + 2])) == palette::kBonus;
    EXPECT_GT(bandSize, 1000);
}

TEST(Gacha, theSharedPictureIsGoneAfterThePostAlsoWhenTheResultHasClosed) {
    Phone phone;
    startDrawing();
    openRow(Managers);
    press("10回引く");
    press("mConfirmBtnPi");
    settle(60);
    press("mTwitterIconPi");
    // The picture lies in a file from the login until the post has been answered.
    phone.login({.id = "me"});
    EXPECT_TRUE(files::exists(phone.picture));

    press("back");
    EXPECT_NE(current(), "GachaResult");
    // The answer comes after the screen that asked for it has closed, and the file must be removed
    // all the same.
    phone.posted({.isSent = true});
    EXPECT_FALSE(files::exists(phone.picture));
}

TEST(Gacha, theTutorialLeadsThroughTheFirstDraw) {
    namespace Lesson = Base::Tutorial::Manager;
    open(New<GachaHome::Builder>());
    server().visit([](World& world) {
        world->tutorial_seq = 3;
        Lesson::SetSkits(sandbox::tutorialSkits(world));
    });

    // The chapter has to be set before LoginDone(), after which the story opens.
    Lesson::SetChapter(Lesson::Home_Before_Gacha);
    Lesson::LoginDone();
    reach("DramaHome");
    // At most ten taps, so a story that doesn't end fails at the next step instead of looping on.
    for (int taps = 0; taps < 10 && current() == "DramaHome"; ++taps) press("btnText");

    press("Scout");
    reach("Overlay");
    press("btnSkip");
    reach("GachaHome");
    picture("gacha-tutorial");
    // During the lesson the ways aside are locked: the other tab here, then the lineup, and at
    // last the cancelling of the question.
    EXPECT_FALSE(usable("プレミアム"));

    press("mBannerImg");
    settle(60);
    EXPECT_FALSE(usable("mContentBtnPi"));
    press("1回引く");
    EXPECT_FALSE(usable("mCancelBtnPi"));

    press("mConfirmBtnPi");
    watchReveal();
    reach("GachaResult");
    settle(60);
    press("次へ");
    reach("Drama");
    EXPECT_TRUE(Lesson::IsTutorialChapter(Lesson::Drama_End_Gacha));
    EXPECT_EQ(players(), 41);
    // The finished draw moves the server's tutorial on from step 3 to 4, along with the chapter on
    // the client.
    EXPECT_EQ(ofWorld([](World& world) { return world->tutorial_seq; }), 4);
}

}  // namespace
