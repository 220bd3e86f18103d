/*
 * Plays matches through the 3D and the flat director and checks what a viewer would see and where
 * the match ends up. The showcase helpers open a match, and playUntil() steps it; its predicate
 * both ends the wait and serves as the place to gather observations frame by frame. The verdicts
 * on what was gathered come after the loop. Runs that reach the end finish in
 * expectTheServersEnd(), which compares the result with the history in the cache and then leaves
 * the match, so nothing that needs the match can follow it.
 */
#include "api/Replay.h"
#include "engine/Window.h"
#include "framework/OsServices.h"
#include "match/Commentary.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "match/camera/MatchCameras.h"
#include "match/director/MatchDebugOverlay.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/BroadcastPanel.h"
#include "match/hud/MainPanel.h"
#include "match/hud/PausePanel.h"
#include "match/hud/PkMatch.h"
#include "match/hud/Players.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"
#include "model/AutoScheduling.h"
#include "model/ext/Clubs.h"
#include "model/open/Match.h"
#include "tests/Phone.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "tests/match/director/Showcase.h"
#include "ui/AbName.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <set>

namespace {

constexpr auto HOME = MTC_TEAM_SIDE_HOME, AWAY = MTC_TEAM_SIDE_AWAY;

int stepOf(const MatchManagerBase& match) { return match.lastBegunStep(); }

// A highlight gives way to the scene of its goal, and that to its replay or a substitution. Between them, the pitch would flash up.
class Cuts {
public:
    explicit Cuts(MatchManager& match) : mMatch(match) {}

    // Call it once per frame: mPlayed counts calls, and both exchanges compare this call with the
    // one before.
    void look() {
        const MatchCameras& cameras = mMatch.cameras();
        // A scene brings its own camera, so the picture is staged when the current camera's node
        // lies outside the node of the match cameras.
        bool isStaged = !cameras.camera()->node().isBelow(cameras.node());
        bool wasHighlight = std::exchange(mIsHighlight, isStaged && mMatch.m_ui_ctrl->mode() == MatchUIController::ZEVORI_PLAY);
        if (wasHighlight && !mIsHighlight) {
            ++mHighlights;
            // A highlight may end in another staged scene. If the picture is back on the pitch in
            // the very frame it ends, that is already a flash.
            mFlashes += !isStaged;
        }

        // While a camera change asked for by the replay is still pending, the old picture is up,
        // so the frame counts as play unless a scene is staged.
        bool isReplay = mMatch.IsMatchPlayModeReplay() && cameras.m_req_replay_cam_change == MTC_OUTOFPLAY_INVALID;
        bool isPlay = !isStaged && !isReplay;
        // Holds the length of the run of play before this frame. Scene, play, play, replay gives
        // 0, 0, 1, 2: the replay finds 2 and counts a flash. A run of three or more frames passes
        // as real play, and 0 means that one scene followed another directly.
        int played = std::exchange(mPlayed, isPlay ? mPlayed + 1 : 0);
        mFlashes += !isPlay && (played == 1 || played == 2);
    }

    // Without a highlight there would have been nothing to flash between, so a run that showed
    // none fails too.
    void expectNoFlash() const {
        EXPECT_GT(mHighlights, 0);
        EXPECT_EQ(mFlashes, 0);
    }

private:
    MatchManager& mMatch;
    bool mIsHighlight = false;
    int mHighlights = 0, mFlashes = 0;
    int mPlayed = 0;  // frames since the last scene or replay
};

ListView& commentaryOf(MatchManagerBase& match) {
    return *match.m_ui_ctrl->m_main_ui->m_broadcast_panel->node().GetComponentInChildren<ListView>();
}

// Taking the absolute value of z accepts the spot at either end of the pitch.
bool isOnSpot(Vec3 ball) { return std::abs(ball.x) < .1f && std::abs(std::abs(ball.z) - Pitch::PALVO_PENALTY_SPOT_Z) < .1f; }

// The viewport runs from 0 to 1 both ways, so a point is inside when it is less than .5 from the
// centre: x = 1.2 is .7 away and outside. The z test is needed because a point behind the camera
// can project into the same range.
bool isBallInPicture(MatchManager& match) {
    Vec3 ball = match.cameras().camera()->WorldToViewport(match.GetMatchBall()->m_trans_ball_model->position());
    return ball.z > 0 && std::abs(ball.x - .5f) < .5f && std::abs(ball.y - .5f) < .5f;
}

// Whether the man who has been flagged is shown beyond the last defender but one.
bool isOffsideInPicture(MatchManager& match) {
    MTC_MatchPlayerIndex flagged = match.getWorkMatch().outofplayInfo.foulPlayer;
    MTC_POSITION_SIDE defendingSide = GET_OPPOSITE_POSITION_SIDE(flagged.pos_side);
    // Reads where the figure stands on the pitch, not the match data. A position side is an end of
    // the pitch, so it is first turned into the team that plays there now.
    auto placeOf = [&](MTC_POSITION_SIDE side, int ridx) {
        return match.GetMatchPlayer(match.getWorkMatch().getCurrentTeamSide(side), ridx)->GetBipPos().z;
    };

    // Men who are no longer on the pitch must not count, or they could move the line.
    std::vector<float> defenders;
    const TEAM_DATA& defence = *match.GetTeamData(match.getWorkMatch().getCurrentTeamSide(defendingSide));
    for (int ridx = 0; ridx < TEAM_DATA::kRegulars; ++ridx)
        if (defence.isInPitch(ridx)) defenders.push_back(placeOf(defendingSide, ridx));

    // The sign depends on the end. On the right the goal lies towards positive z: with the line at
    // 18.2, a man at 19 is .8 beyond. On the left, a line at -18.2 and a man at -19 give -.8,
    // hence the opposite comparison.
    float beyondLine = placeOf(flagged.pos_side, flagged.ridx) - MatchManager::OffsideLineOf(defenders, defendingSide);
    return defendingSide == MTC_POSITION_SIDE_RIGHT ? beyondLine > 0 : beyondLine < 0;
}

// A failed assertion leaves this helper only; the calling test records the failure and goes on.
void playToKickOff(MatchManager& match) {
    ASSERT_TRUE(playUntil([&] { return match.IsPauseExecable() && stepOf(match) > 0 && !match.m_is_pause(); }));
}

// Plays on to the end, past the winners' panel, and compares the result with the server's.
void expectTheServersEnd(MatchManagerBase& match) {
    bool hasWinners = false;
    // Subscribed before the match plays on, since this callback is the sole sign that the winners'
    // panel has come.
    match.m_AutoScheduleCb_TrophyWindow += unbound([&] { hasWinners = true; });
    ASSERT_TRUE(playUntil([&] { return hasWinners; })) << "stuck at step " << stepOf(match);
    // Must happen before the match is left: serversScore() reads the cached history, which the
    // last check below expects to be gone.
    EXPECT_EQ((std::array{match.GetSumScores(HOME), match.GetSumScores(AWAY)}), serversScore());
    for (auto side : {HOME, AWAY}) EXPECT_EQ(match.m_ui_ctrl->m_pk_2d->GetScore(side), match.GetPkScores()[side]);
    // The showcase is decided by the shoot-out in favour of the home team, which is why the panel
    // has to name that team.
    EXPECT_GT(match.GetPkScores()[HOME], match.GetPkScores()[AWAY]);
    EXPECT_EQ(shown("m_txt_team_winner"), match.GetTeamData(HOME)->team_name.view());
    settle();
    match.OnAndroidBackKeyPressed();
    settle(90);
    EXPECT_EQ(current(), "MatchDebugTop");
    EXPECT_EQ(MatchConnection::s_commentaries.size(), 4);
    EXPECT_EQ(HistoryDataLoader::GetCachedHistoryLength(), -1);
}

}  // namespace

// One full match from kick-off through the shoot-out. The loop notes faults in counters and flags
// instead of stopping at them, so a single run reports on all the checks below it.
TEST(Directors, playEverythingIn3D) {
    Phone phone;
    MatchManager& match = watchShowcase();
    playToKickOff(match);
    EXPECT_EQ(match.GetTeamData(HOME)->key_player_ridx, (std::array{10, 2}));

    // The last two start true and are narrowed with &=, so one bad frame is enough to fail them.
    // The first proves that there was such a frame to look at.
    bool heldForOffside = false, seesThePass = true, seesTheOffside = true;
    int penalties = 0, unseenPenalties = 0;  // frames in which the ball lies on the spot
    CAMERA_TYPE behindPlan = CAMERA_TYPE::INVALID;
    int plans = 0;
    bool keeperIsBeaten = false;
    int roars = 0;
    bool isInGoal = false;
    float replayed = 0, longestLeap = 0;  // frames
    int darkened = 0;                     // frames
    Cuts cuts(match);
    std::set<int> modes;
    std::set<std::string> words, wordsInShootOut;

    ASSERT_TRUE(playUntil([&] {
        cuts.look();
        darkened += !phone.isAwake;
        if (match.m_is_pause_offside_line) {
            heldForOffside = true;
            seesThePass &= isBallInPicture(match);
            seesTheOffside &= isOffsideInPicture(match);
        }
        // The shoot-out camera alone is not enough, as the ball also flies and is fetched under
        // it. What counts is the wait with the ball on the spot.
        if (match.cameras().m_current_camera_type == CAMERA_TYPE::PK_BATTLE && isOnSpot(match.getWorkBall().position)) {
            ++penalties;
            unseenPenalties += !isBallInPicture(match);
        }
        // Remembers the camera during the pause for a new plan. Once the pause is over and no
        // restart is requested any more, the camera must still be the same. Going back to INVALID
        // makes each such pause count once in plans.
        if (match.m_is_pause_game_plan && !match.m_startwait) {
            behindPlan = match.cameras().m_current_camera_type;
        } else if (behindPlan != CAMERA_TYPE::INVALID && match.m_req_restart_oopstep < 0) {
            EXPECT_EQ(match.cameras().m_current_camera_type, behindPlan) << "the picture jumps when the new plan has been read";
            behindPlan = CAMERA_TYPE::INVALID;
            ++plans;
        }
        for (auto side : {HOME, AWAY})
            keeperIsBeaten |= match.getWorkPlayer(side, 0)->motionID == PLAYER_MOTION_ID::G_JUMP_RW_MISS;
        // Counts the moment in_goal turns true, not the frames it lasts: false, true, true, false
        // gives one roar.
        if (!std::exchange(isInGoal, match.in_goal) && isInGoal) ++roars;
        // A replay's counter may go up by one a frame. When it falls back for the next replay the
        // difference is negative, and max() passes over it.
        float before = std::exchange(replayed, match.getWorkMatch().replayCount);
        longestLeap = std::max(longestLeap, replayed - before);
        modes.insert(match.m_ui_ctrl->mode());
        if (match.m_ui_ctrl->m_text_anim->isPlaying())
            (match.IsPkMatchPhase() ? wordsInShootOut : words)
                .insert(std::string(match.m_ui_ctrl->m_text_anim->node().GetComponentInChildren<Label>()->text().view()));
        return match.m_palvo_match_end;
    }));

    for (const char* word : {"KICK OFF", "HALF TIME", "EXTRA TIME", "FOUL", "GOAL!", "OFFSIDE"})
        EXPECT_TRUE(words.contains(word)) << word;
    EXPECT_EQ(wordsInShootOut, std::set<std::string>{"GOAL!"}) << "nobody kicks off";
    for (int mode : {MatchUIController::MATCH_REPLAY, MatchUIController::PK_MATCH}) EXPECT_TRUE(modes.contains(mode)) << mode;
    auto [home, away] = serversScore();
    // serversScore() includes the goals of the shoot-out, so the crowd must have roared at those
    // as well.
    EXPECT_EQ(roars, home + away) << "the crowd has seen a goal that was none, or missed one";
    cuts.expectNoFlash();
    EXPECT_EQ(longestLeap, 1) << "a replay shows every frame";
    EXPECT_TRUE(heldForOffside && seesThePass && seesTheOffside);
    EXPECT_EQ(darkened, 0) << "nobody touches the game, not even in a break";
    EXPECT_GT(plans, 0);
    // At 30 frames a second this is more than ten seconds of waiting balls, enough to give the
    // next check something to judge.
    EXPECT_GT(penalties, 300);
    EXPECT_EQ(unseenPenalties, 0) << "the camera was still with the last kicker, back in the row";
    EXPECT_TRUE(keeperIsBeaten);
    EXPECT_TRUE(match.GetPlayerData_Ridx(AWAY, 0)->is_special_gk);
    EXPECT_TRUE(match.GetMatchPlayer(AWAY, 0)->look().parts.isGK) << "a field player has taken the gloves";
    EXPECT_GT(match.GetPlayerData_Ridx(AWAY, 5)->param_speed, 0);
    expectTheServersEnd(match);
}

// Two presses take the speed to its top rate of 7, and the whole match must still end with the
// same result.
TEST(Directors, playAtTheHighestSpeed) {
    MatchManager& match = watchShowcase(0);
    playToKickOff(match);
    press("m_btn_match_speed");
    press("m_btn_match_speed");
    EXPECT_EQ(match.GetCurrentMatchSpeedRate_Ext(), 7);
    expectTheServersEnd(match);
}

TEST(Directors, playTheDigest) {
    MatchManager& match = watchShowcase(-1, true);
    Cuts cuts(match);
    ASSERT_TRUE(playUntil([&] {
        cuts.look();
        return match.m_palvo_match_end;
    }));
    cuts.expectNoFlash();
    // Checked as soon as the match has ended, while the camera of the shoot-out should still be
    // on.
    EXPECT_EQ(match.cameras().m_current_camera_type, CAMERA_TYPE::PK_BATTLE) << "the last kicker is out of sight";
    expectTheServersEnd(match);
}

TEST(Directors, playFromAbove) {
    MatchManager2D& match = watchShowcase2D();
    String pitch = Palvo::HttpRequest::ExtGetPitchId(match.m_res_init_param);
    EXPECT_EQ(AbName::Match::GetPitch_PitchId(pitch), "match_pitch_03.png") << "that of a great stadium";
    press("m_btn_pause");
    EXPECT_FALSE(usable("m_btn_exit"));
    press("m_btn_resume");

    int late = 0;
    ASSERT_TRUE(playUntil([&] {
        // Adds up the frames in which the list is still scrolling, so a single one before step 300
        // fails the test.
        late += commentaryOf(match).IsScroll();
        return stepOf(match) > 300;
    }));
    EXPECT_EQ(late, 0) << "minutes pass while a line of the commentary is still on its way";
    expectTheServersEnd(match);
}

// Leaving the 3D view opens the flat one, which has to pick up at the step reached. From the exit
// on, the match is reached through director(), because the reference belongs to the scene that was
// left.
TEST(Directors, goOnFromAboveWhereTheUserLeft) {
    MatchManager& match = watchShowcase(400);
    playToKickOff(match);
    press("back");
    int left = stepOf(match);
    EXPECT_GT(left, 400);
    settle();
    EXPECT_EQ(stepOf(match), left) << "paused";
    press("m_btn_exit");
    EXPECT_EQ(current(), "FootballMatch2D");
    EXPECT_TRUE(MatchConnection::s_commentaries.empty()) << "half a report";
    ASSERT_TRUE(playUntil([] { return director() && director()->IsPauseExecable(); }));
    EXPECT_GE(stepOf(*director()), left);
    // Position 0 is the end of the list, where the latest line stands. A value close to it shows
    // that the older lines were not scrolled through one after the other.
    EXPECT_LT(commentaryOf(*director()).normalizedPosition(), .1f) << "it runs through all that has been told before";
    expectTheServersEnd(*director());
}

TEST(Directors, keepTheDisplayOnWhileTheyPlay) {
    Phone phone;
    playToKickOff(watchShowcase(0));
    // Whichever way auto-progress sets sleeping, a running match must keep the display on.
    for (bool isAutoProgressOn : {true, false}) {
        Palvo::Base::DisableSleep::Manager::SetSleepEnable(isAutoProgressOn);
        EXPECT_TRUE(phone.isAwake);
    }

    press("m_btn_pause");
    EXPECT_FALSE(phone.isAwake);
    press("m_btn_exit");
    ASSERT_EQ(current(), "FootballMatch2D");
    EXPECT_TRUE(phone.isAwake);

    bool hasWinners = false;
    director()->m_AutoScheduleCb_TrophyWindow += unbound([&] { hasWinners = true; });
    ASSERT_TRUE(playUntil([&] { return hasWinners; }));
    settle();
    EXPECT_FALSE(phone.isAwake) << "they wait for a tap";
}

TEST(Directors, showTheLatestCommentaryAfterAScene) {
    MatchManager& match = watchShowcase(0);
    playToKickOff(match);
    press("m_btn_pause");
    settle();
    ListView& commentary = commentaryOf(match);
    ASSERT_FALSE(commentary.IsScroll());

    // The lines arrive while the match is paused and the list is at rest. The panel is then hidden
    // and shown again, and must come back at its end, position 0, instead of where it stood
    // before.
    for (int line = 0; line < 10; ++line) match.m_broadcasting.registerNewBroadcasting({.cate_id = BROAD_CATEGORY_ID::THROWIN});
    match.m_ui_ctrl->m_main_ui->m_broadcast_panel->ChangeBroadDraw(match);
    match.m_ui_ctrl->m_main_ui->m_broadcast_panel->HideAtOnce();
    match.m_ui_ctrl->m_main_ui->m_broadcast_panel->Show(true, false);
    settle();
    EXPECT_EQ(commentary.normalizedPosition(), 0);
}

TEST(Directors, flashNoNamesBetweenTwoHighlights) {
    MatchManager& match = watchShowcase(0, true);
    int frames = 0, named = 0;
    ASSERT_TRUE(playUntil([&] {
        // Frames outside the skipping between highlights are not counted, so the 60 add up to two
        // seconds of skipping, however many gaps they are spread over.
        if (!match.IsDigestSkipMode() || match.m_is_pause()) return false;
        for (auto& plate : match.m_ui_ctrl->m_player_name_plate) named += plate->node().active();
        return ++frames == 60;
    }));
    EXPECT_EQ(named, 0);
}

TEST(Directors, askThroughTheirScreen) {
    MatchManager& match = watchShowcase(0);
    // Being static, it can be changed by a lambda without captures. It adds up over the rounds:
    // "back" leaves it at 0, and the two OKs bring it to 1 and 2.
    static int confirmed = 0;
    for (auto [isCancellable, key, count] : {std::tuple{true, "back", 0}, {true, "OK", 1}, {false, "OK", 2}}) {
        match.ShowDialog(
            "Leave?", [] { ++confirmed; }, isCancellable);
        settle();
        press(key);
        EXPECT_EQ(confirmed, count);
    }
}

TEST(Directors, waitBehindAWindow) {
    MatchManager& match = watchShowcase(0);
    playToKickOff(match);
    auto& pause = *match.m_ui_ctrl->m_main_ui->m_btn_pause;
    // With the button disabled the match can't pause when the window opens, which sets up the case
    // of a window that was there first.
    pause.SetInteractable(false);
    match.ShowDialog(
        "?", [] {}, false);
    settle();
    pause.SetInteractable(true);  // it can wait only from now on, as when the window was there before the match
    settle();
    int reached = stepOf(match);
    settle();
    EXPECT_EQ(stepOf(match), reached);
    press("OK");
    // Closing the window is not enough, as the match has paused behind it and goes on from the
    // pause panel.
    press("m_btn_resume");
    settle();
    EXPECT_GT(stepOf(match), reached);
}

TEST(Directors, waitWhileTheGameIsMinimised) {
    // A real window is needed here, since the test hides it through SDL.
    ASSERT_TRUE(engine::Window::open(375, 667));
    MatchManager2D& match = watchShowcase2D();
    ASSERT_TRUE(playUntil([&] { return match.IsPauseExecable(); }));

    using namespace Palvo::AutoScheduling;
    SetCurrentMode(Kind::League, AutoStatus::KLD_LEAGUE);
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    EXPECT_TRUE(playUntil([&] { return stepOf(match) > 20; })) << "auto-progress goes on unseen";

    SetCurrentMode(Kind::League, AutoStatus::DISABLE);
    // Gives the match a moment to notice that auto-progress is off before the step is noted. After
    // that it must not move.
    settle(1);
    int reached = stepOf(match);
    settle(200);
    EXPECT_EQ(stepOf(match), reached);
}

TEST(Directors, letADeveloperLookFromTheTop) {
    MatchDebugOverlay::m_match_ongui_dbg = true;
    MatchManager& match = watchShowcase(0);
    playToKickOff(match);
    press("btnCameraChangeTop");
    pass(1);
    EXPECT_EQ(match.cameras().m_current_camera_type, CAMERA_TYPE::CONSTANT_TOP);
    press("btnCameraChangeTop");
    EXPECT_NE(match.cameras().m_current_camera_type, CAMERA_TYPE::CONSTANT_TOP);
}

TEST(Directors, theOffsideLineIsAtTheLastDefenderButOne) {
    auto lineOf = [](std::vector<float> places, MTC_POSITION_SIDE side) { return MatchManager::OffsideLineOf(places, side); };
    EXPECT_EQ(lineOf({25, 18.2f, 17.4f, -3}, MTC_POSITION_SIDE_RIGHT), 18.2f);
    EXPECT_EQ(lineOf({-18.2f, -25, -17.4f}, MTC_POSITION_SIDE_LEFT), -18.2f) << "whoever comes first";
    // The last defender but one stands at -1, in the other half, so the line stops at halfway, 0.
    EXPECT_EQ(lineOf({25, -1, -4}, MTC_POSITION_SIDE_RIGHT), 0);
}

// From normal speed to the rate of 7, a wait in seconds is divided, 1.4 / 7 = .2, and one in
// frames is multiplied, 10 * 7 = 70.
TEST(Directors, aChangeOfSpeedKeepsWaitsInProportion) {
    MatchManager& match = watchShowcase(0);
    match.m_is_pause_outofplay_waittime = 1.4f;
    match.m_pause_frame = 10;
    match.setMatchSpeed_3D(MTC_MATCH_SPEED_HIGHEST);
    EXPECT_FLOAT_EQ(match.m_is_pause_outofplay_waittime, .2f);
    EXPECT_EQ(match.m_pause_frame, 70);
}
