/*
 * Plays the tutorial from the login reply onwards. logInAt() hands the context a made-up reply
 * with a sequence number, four skits and one prize; toTheQuestion() goes from there to the
 * questions, and the tests press their way on. Chapter, answers and skits are state shared by the
 * whole program, so each test logs in afresh before it relies on them.
 */
#include "model/Tutorial.h"

#include "api/ByMode.h"
#include "api/Common.h"
#include "api/Player.h"
#include "api/Skit.h"
#include "model/Context.h"
#include "model/open/Start.h"
#include "sandbox/server/World.h"
#include "tests/Screens.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::HttpRequest;
using namespace Palvo::Base::Tutorial;
using namespace Palvo::Base::Tutorial::Manager;

namespace {

// Makes a skit whose messages name their own origin: phase 14 and id 1 give "14a". A test can so
// read from the screen which skit is running.
Ref<SSvTutorialSkit> skit(int phase, const char* body) {
    auto made = New<SSvTutorialSkit>();
    made->phase = phase;
    made->skit = New<SSvSkitInfo>();
    made->skit->body = body;
    for (int id = 1; id <= 3; ++id) {
        auto message = New<SSvSkitMessage>();
        message->id = id;
        // The backquote stands just before 'a' in ASCII, so ids 1 to 3 become a, b and c.
        message->body = std::to_string(phase) + char('`' + id);
        made->skit->message_list.add(message);
    }
    return made;
}

void logInAt(int seq) {
    Common::LoginAppResponse reply;
    reply.tutorial_seq = seq;
    constexpr const char *kMessage = "MSG 0 0 0 0 1", *kQuestions = "SELECT_CHOICE 1 2 3\nSELECT_CHOICE 1 2 3";
    reply.tutorial_skit_list = {skit(1, kMessage), skit(13, kQuestions), skit(14, kMessage), skit(3, kMessage)};
    auto prize = New<SSvTutorialSkitPrize>();
    // The one prize belongs to the answers 2 and then 1, counted from one. Other pairs find no
    // player.
    prize->choice_result_1 = 2;
    prize->choice_result_2 = 1;
    prize->player = New<SSvPlayerDetailDisplay>();
    reply.tutorial_skit_prize_list = {prize};
    Context::OnLogin(reply);
}

void toTheQuestion() {
    LoginDone();
    settle(60);
    EXPECT_EQ(shown("txtMessage"), "1a");
    press("btnSkip");
    settle(60);
    EXPECT_EQ(current(), "ClubEditTop");
    // Sets the next chapter by hand instead of playing through the club screen; the LoginDone()
    // after it starts whatever chapter is set.
    SetChapter(Drama_Question_And_Prize);
    LoginDone();
}

}  // namespace

TEST(Tutorial, beginsWhereTheServerSays) {
    EXPECT_FALSE(IsTutorial());
    std::string chapters;
    for (int seq = 0; seq <= 5; ++seq) {
        logInAt(seq);
        chapters += std::to_string(CurrentChapter()) + " ";
    }
    // The server's number is not the chapter: 1 begins at chapter 0 and 3 at chapter 4, while both
    // 0 and 5 give 7.
    EXPECT_EQ(chapters, "7 0 2 4 5 7 ");
    // One answer is too few to find the player. With 2, 1, 3 the first two match the prize and the
    // third does no harm.
    mRewardChoices = {2};
    EXPECT_FALSE(GetQuestionRewardPlayer());
    mRewardChoices = {2, 1, 3};
    EXPECT_TRUE(GetQuestionRewardPlayer());

    std::string states;
    GameMode::SetCurrentMode(GameMode::Mode::DEvazad);
    for (int seq = 0; seq <= 4; ++seq) {
        ZIzav::Manager::Create(seq, {skit(8, "")});
        // A plus marks a state in which the tutorial is still running: sequences 1 to 3 here,
        // while 0 and 4 both end in state 5.
        states += std::to_string(ZIzav::Manager::CurrentState()) + (ZIzav::Manager::IsTutorial() ? "+ " : " ");
    }
    EXPECT_EQ(states, "5 0+ 2+ 4+ 5 ");
    EXPECT_TRUE(ZIzav::Manager::GetSkit(8) && !ZIzav::Manager::GetSkit(1));
}

TEST(Tutorial, showsThePlayerOfTheAnswersAndAsksAgainIfWished) {
    open(New<Scenes::Maintainance::Builder>());
    logInAt(1);
    toTheQuestion();

    // The first choice asks the questions again and the second accepts the player, so both rounds
    // can start with the same presses.
    for (const char* choice : {"選び直す", "この選手にする"}) {
        settle(60);
        // Buttons count from zero and answers from one: buttons 1 and 0 are the answers 2 and 1,
        // the pair that has a prize.
        press("mAnswerBtnGroupList", 1);
        press("mAnswerBtnGroupList", 0);
        settle(60);
        EXPECT_EQ(current(), "AthleteDevelopmentTop2pt2");
        press("back");
        press("back");
        press("mOkBtn");
        press(choice);
    }

    settle(60);
    EXPECT_EQ(shown("txtMessage"), "14a");
}

TEST(Tutorial, leadsFromChapterToChapter) {
    open(New<Scenes::Maintainance::Builder>());
    logInAt(1);
    toTheQuestion();
    settle(60);
    press("mAnswerBtnGroupList", 1);
    press("mAnswerBtnGroupList", 1);
    settle(60);
    EXPECT_EQ(shown("txtMessage"), "14a") << "nobody comes for these answers";
    // Must be set before the skip, which sends the answers. The list goes out as one repeated
    // field, once for each answer.
    answer("tutorial/TutorialV3ChoiceRecord", "{}");
    press("btnSkip");
    EXPECT_EQ(lastSent(), "tutorial/TutorialV3ChoiceRecord.do choices=2 choices=2");
    settle(60);
    EXPECT_EQ(shown("txtMessage"), "3a");
    EXPECT_TRUE(IsTutorialChapter(Drama_Before_Match));

    // Server and client each keep the progress, so both are moved past the match by hand.
    server().visit([](sandbox::World& world) { world->tutorial_seq = 4; });
    SetChapter(Tutorial_Finish);
    LoginDone();
    settle(60);
    // Confirms reward screens until another screen comes, so the test does not depend on how many
    // there are.
    while (current() == "TutorialReward") {
        press("mConfirmBtn");
        settle(60);
    }
    press("mCloseBtnPi");
    settle(60);
    EXPECT_FALSE(IsTutorial());
    EXPECT_TRUE(isHome());
}
