/*
 * Checks when HUD panels open, close, wait and call back as time passes. A Hud sets up a
 * controller on a simulated match, passFor() moves the time on in small steps, and the tests read
 * panel states, callbacks or texts by node name. The last test needs no match and works on the
 * debug panel alone.
 */
#include "engine/Window.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/DebugPanel.h"
#include "match/hud/Formation.h"
#include "match/hud/MatchUIController.h"
#include "match/hud/PkMatch.h"
#include "match/hud/Players.h"
#include "match/hud/PopUps.h"
#include "tests/Hand.h"
#include "tests/matchcore/Matches.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {

// Steps of .05 s give the panels many frames, as in play; one long step could leap over a change
// of state. Rounding can add a step, so the checks keep clear of exact limits.
void passFor(float seconds) {
    for (; seconds > 0; seconds -= .05f) pass(.05f);
}

// The members are built in this order, and core and SetMatch depend on shown. The arrow operator
// passes on to the controller.
struct Hud {
    MatchToShow shown = simulate(1);
    NotingCore core{shown};
    MatchUIController* hud = MatchUIController::Create();
    Hud() { hud->SetMatch(core, *shown.header, Palvo::Scenes::Shared::Match::SceneMode::Normal); }
    MatchUIController* operator->() { return hud; }
};

}  // namespace

TEST(Panels, shootOutTurnsThePageOnceBothHaveFiveKicks) {
    Hud hud;
    hud->SetMatchUIMode(MatchUIController::PK_MATCH);
    hud->m_pk_2d->AddRemainColumnWithCancel();
    for (int kick = 0; kick < 10; ++kick) {
        hud->m_pk_2d->ChangePageIfBoardFull();
        EXPECT_EQ(shown("m_round_num", 0), "1") << kick;
        hud->m_pk_2d->SetPK2dRequest(MTC_TEAM_SIDE(kick % 2), kick < 7);
        hud->m_pk_2d->ExecPk2dBoardScore();
        // The second call has no new request behind it and must not count the kick again. Of kicks
        // 0 to 6, side 0 scores four and side 1 three, hence the totals "43"; the new page runs
        // from round 6 to 10, hence "610".
        hud->m_pk_2d->ExecPk2dBoardScore();
    }
    hud->m_pk_2d->ChangePageIfBoardFull();
    EXPECT_EQ(shown("m_round_num", 0) + shown("m_round_num", 4), "610");
    EXPECT_EQ(shown("m_txt_total", 0) + shown("m_txt_total", 1), "43");
}

TEST(Panels, closeAfterTheLastWish) {
    Hud hud;
    hud->m_score_ui->ShowFor(2);
    passFor(1);
    hud->m_score_ui->ShowFor(2);
    passFor(1.7f);
    // 2.7 s have passed. The first wish would have ended at 2 s, but the second, made at 1 s,
    // holds the panel until 3.
    EXPECT_EQ(hud->m_score_ui->state(), MatchUIBehaviour::IN);
    passFor(1);
    EXPECT_EQ(hud->m_score_ui->state(), MatchUIBehaviour::OUT);
}

TEST(Panels, nextButtonPressesItselfOnce) {
    Hud hud;
    int pressed = 0;
    hud->m_interval_ui->onResume = unbound([&pressed] { ++pressed; });
    hud->m_interval_ui->Show(true);
    passFor(9);
    EXPECT_EQ(pressed, 0);
    passFor(5);
    EXPECT_EQ(pressed, 1);
}

TEST(Panels, theBreakWaitsWhileTheGameIsMinimised) {
    // The test hides and shows a real window, so an unseen one won't do. The 30 s spent hidden are
    // far more than the button needs to press itself.
    ASSERT_TRUE(engine::Window::open(375, 667));
    Hud hud;
    bool isOver = false;
    hud->m_interval_ui->onResume = unbound([&isOver] { isOver = true; });
    hud->m_interval_ui->Show(true);
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    passFor(30);
    EXPECT_FALSE(isOver);
    SDL_ShowWindow(SDL_GL_GetCurrentWindow());
    passFor(11);
    EXPECT_TRUE(isOver);
}

TEST(Panels, transitionsWaitForEachOther) {
    Hud hud;
    std::string order;
    // name is captured by value, since the callbacks run long after the loop variable is gone.
    // Both transitions are asked for at once, yet b is heard only in the second stretch.
    for (char name : {'a', 'b'}) hud->ExecTransition(unbound([&order, name] { order += name; }), MTC_TEAM_SIDE_HOME);
    passFor(.8f);
    EXPECT_EQ(order, "a");
    passFor(.9f);
    EXPECT_EQ(order, "ab");
    EXPECT_TRUE(hud->m_interlude->isPlaying());
    passFor(.6f);
    EXPECT_FALSE(hud->m_interlude->isPlaying());
}

TEST(Panels, aSecondBookingIsOneRedCard) {
    Hud hud;
    hud->ShowPlayerEvent(MTC_TEAM_SIDE_HOME, 7);
    hud->m_ui_event_2d->SetInfoCard(2, 1);
    passFor(.5f);
    std::string cards;
    for (auto* image : hud->m_ui_event_2d->node().GetComponentsInChildren<Image>())
        if (image->node().name().startsWith("m_card_mark")) cards += image->node().name().c_str();
    EXPECT_EQ(cards, "m_card_mark_red");
}

TEST(Panels, combosBeyondTheRoomWait) {
    Hud hud;
    for (int id = 0; id < 15; ++id)
        hud->m_formation_combo->PlayComboAnim(MTC_TEAM_SIDE_HOME, {.kind = MatchUIFormationComboItem::POL});
    Node& home = *hud->m_formation_combo->node().Find("m_home_root");
    passFor(.5f);
    // 14 fit at a time; the 15th comes in when the others have left and goes after its own time.
    EXPECT_EQ(home.childCount(), 14);
    passFor(2);
    EXPECT_EQ(home.childCount(), 1);
    passFor(2.5f);
    EXPECT_EQ(home.childCount(), 0);
}

TEST(DebugPanel, listsTheNewestSounds) {
    auto* panel = CreateFromTemplate<MatchUIDebugPanel>("Prefabs/FootballMatch/DebugPanel", Look::Panel);
    panel->DrawTxtSePlaying(184);
    EXPECT_EQ(shown("m_txt_se_playing"), "");
    MatchUIDebugPanel::m_match_dbg_sound_draw = true;
    panel->DrawTxtControl(.2f, 0, -1);
    panel->DrawTxtControl(-1, .5f, -1);
    EXPECT_EQ(shown("m_txt_se_control"), " Cheer     : 0.2\n Excite     : 0.5");
    // These are calls 2 to 41. The call made while drawing was off took number 1, so the list ends
    // with [2].
    for (int i = 1; i < 41; ++i) panel->DrawTxtSePlaying(i < 40 ? 184 : 103);
    std::string list = shown("m_txt_se_playing");
    EXPECT_TRUE(list.starts_with("SE Playing : \n<color=#888888>[41] CTRL_CAMERA_MODE3</color>\n[40] SE_MATCH_TRANSITION\n"))
        << list;
    EXPECT_TRUE(list.ends_with("\n[2] SE_MATCH_TRANSITION\n")) << list;
    EXPECT_EQ(shown("m_txt_se_camera"), "現在設定されているctrl_camera\n→ CTRL_CAMERA_MODE3");
    // The flag is static and would otherwise stay on for later tests.
    MatchUIDebugPanel::m_match_dbg_sound_draw = false;
}
