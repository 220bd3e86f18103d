// What the bones of the 22 and the ball do over a whole match, without drawing.
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "matchcore/Gait.h"
#include "matchcore/Pitch.h"
#include "matchcore/Playset.h"
#include "sandbox/matches/Playsets.h"
#include "tests/match/director/Showcase.h"

#include <gtest/gtest.h>

#include <map>

using namespace sandbox::matches;

namespace {

// Keeps the largest value and what caused it. It starts at 0, so negative values are ignored and
// where stays empty until something positive comes.
struct Worst {
    float value = 0;
    std::string where;
    void take(float now, std::string_view what) {
        if (now > value) *this = {now, std::string(what)};
    }
};

struct Body {
    Vec3 hips, soles[2];
    Quat turn;
};

// How he came to where he is now.
struct Way {
    Vec3 place, velocity;
    bool walks = false, walkedBefore = false;  // now, and a frame earlier
};

bool walks(const MatchPlayer& player) {
    std::string clip(player.MotionName());
    return clip.starts_with("p_walk_") || clip.starts_with("p_run_");
}

// Carries an offset in the bone's own space into the world. The bone has to exist, as the result
// of FindBelow isn't checked.
Vec3 pointOn(const MatchPlayer& player, const std::string& bone, Vec3 offset) {
    return player.ModelAnim()->FindBelow(bone)->world() * offset;
}

Body bodyOf(const MatchPlayer& player) {
    return {player.bip()->position(), {pointOn(player, "L_Foot", Gait::kSole), pointOn(player, "R_Foot", Gait::kSole)},
        player.bip()->rotation()};
}

// How far his feet are to one side of him.
float leanOf(const Body& body) {
    // From the hips to the midpoint between the soles, with the height left out: hips above (0, 0)
    // and soles at (.1, .2) and (-.1, .2) give .2.
    Vec3 away = (body.soles[0] + body.soles[1]) * .5f - body.hips;
    return Vec2{away.x, away.z}.length();
}

// look() is to be called once a frame, since each measure compares a frame with the one before.
// The public tallies are read when the match is over.
class Watcher {
public:
    explicit Watcher(MatchManager& match) : mMatch(match) {}
    void look();

    int planted = 0, sliding = 0, contacts = 0, collisions = 0;
    int parades = 0;   // frames in which most of the 22 change their pace, as if on command
    int stumbles = 0;  // walkers who stand for a single frame
    Worst hipStep, hipTurn, ballJump, gap, lean;
    std::map<std::string, int> slides;

private:
    void lookAtPlayer(const MatchPlayer& player, const Body& last, const Body& now);
    void lookAtContacts(const MatchManager::PlaysetEntry& entry);
    void lookForCollisions();
    void lookAtWays(bool counts);
    Vec3 ball() const { return mMatch.GetMatchBall()->m_trans_ball_model->position(); }

    MatchManager& mMatch;
    Body mBodies[22];
    Way mWays[22];
    Vec3 mBall;
    float mFrame = -1, mBallStep = 0;
    int mSinceCut = 0;
};

void Watcher::look() {
    const CWKMatch& work = mMatch.getWorkMatch();
    // The match goes on undisturbed if its frame count grew by exactly the time scale since the
    // last look. The exchange stands first so that mFrame is updated even when a later condition
    // fails.
    bool goesOn = work.frame_count - std::exchange(mFrame, work.frame_count) == mMatch.GetTimeScale() && !mMatch.m_is_pause() &&
                  work.matchState == MTC_MATCH_STATE_INPLAY && mMatch.m_req_restart_oopstep < 0;
    mSinceCut = goesOn ? mSinceCut + 1 : 0;
    // The first four frames after a break aren't judged in full; counting starts with the fifth.
    bool counts = mSinceCut > 4;
    constexpr float kUpright = .55f;  // metres: the hips of whoever lies are lower, and his feet beside him

    for (int i = 0; i < 22; ++i) {
        const MatchPlayer& player = *mMatch.GetMatchPlayer(MTC_TEAM_SIDE(i / 11), i % 11);
        Body now = bodyOf(player);
        // Stored before the inactive are skipped, so the next frame never compares with an older
        // pose.
        Body last = std::exchange(mBodies[i], now);
        if (!player.node().active()) continue;
        // Just after a cut the steps mean nothing yet, but the lean of those who stand upright can
        // already be checked.
        if (counts) lookAtPlayer(player, last, now);
        else if (mSinceCut > 0 && now.hips.y > kUpright) lean.take(leanOf(now), player.MotionName());
    }
    if (counts) lookForCollisions();
    // Called even when nothing counts, because it has to keep the places and velocities up to
    // date.
    lookAtWays(counts);

    // The ball jumps if a step of it is much longer than the last one. In flight its velocity is taken off first, which a kick
    // changes at once.
    float step = (ball() - std::exchange(mBall, ball())).length();
    // Remembered before the return below, so that the first frame that counts has a previous step
    // to compare with.
    float last = std::exchange(mBallStep, step);
    if (!counts) return;
    if (auto& clip = mMatch.GetMatchBall()->MotionName(); !clip.empty()) ballJump.take(step - last, clip);
    else ballJump.take(step - mMatch.getWorkBall().velocity.length() - last, "in flight");

    for (auto& entry : mMatch.getPlaysetPlayer().entries())
        if (entry.playing) lookAtContacts(entry);
}

void Watcher::lookAtPlayer(const MatchPlayer& player, const Body& last, const Body& now) {
    hipStep.take((now.hips - last.hips).length(), player.MotionName());
    hipTurn.take(engine::degreesBetween(now.turn, last.turn), player.MotionName());
    for (int side : {0, 1}) {
        // A foot is planted if its sole is no higher than 1 cm in both frames. It slides if it
        // moves faster than .4 m/s, which is about 13 mm a frame at 30 frames a second and 7 mm at
        // 60.
        if (std::max(now.soles[side].y, last.soles[side].y) > .01f) continue;
        ++planted;
        bool slid = (now.soles[side] - last.soles[side]).length() * float(mMatch.MATCH_DRAW_FPS) > .4f;
        sliding += slid;
        slides[std::string(player.MotionName())] += slid;
    }
}

// Frames in which somebody who is free has his hips in another's.
void Watcher::lookForCollisions() {
    auto model = [this](int i) { return mMatch.GetMatchPlayer(MTC_TEAM_SIDE(i / 11), i % 11); };
    // Goes over ordered pairs and asks only the first player to be playable. Two free players
    // therefore count twice in a frame, one free and one in a scene once.
    for (int i = 0; i < 22; ++i)
        for (int j = 0; j < 22; ++j)
            collisions += i != j && (mBodies[i].hips - mBodies[j].hips).length() < .25f && model(i)->node().active() &&
                          model(j)->node().active() && model(i)->getDrawMode() == MatchPlayer::DRAW_MODE_PLAYABLE;
}

void Watcher::lookAtWays(bool counts) {
    constexpr float kSudden = 1.5f;  // m/s
    constexpr int kMost = 15;
    int changed = 0;

    for (int i = 0; i < 22; ++i) {
        auto team = MTC_TEAM_SIDE(i / 11);
        const MatchPlayer& player = *mMatch.GetMatchPlayer(team, i % 11);
        // Taken from the match's work data, not from the bones, so a jerk in the simulation shows
        // even if the animation hides it.
        Vec3 place = mMatch.getWorkPlayer(team, i % 11)->position;
        Way last = mWays[i];
        Way now = {place, (place - last.place) * float(mMatch.MATCH_DRAW_FPS), walks(player), last.walks};
        mWays[i] = now;
        if (!counts) continue;

        changed += (now.velocity - last.velocity).length() > kSudden;
        // Walking, standing and walking again in three successive frames.
        stumbles += now.walks && !last.walks && last.walkedBefore;
    }
    // A frame counts when 15 or more of the 22 change their velocity by over 1.5 m/s at once.
    parades += changed >= kMost;
}

void Watcher::lookAtContacts(const MatchManager::PlaysetEntry& entry) {
    const Scene& scene = sceneOf(entry.result_data_id);
    bool flip = MPlayset::getPlaysetSceneInfo(entry.playsetID, entry.resultID).flip;
    for (const Contact& contact : scene.contacts) {
        if (contact.frame != entry.playframe || contact.limb == Limb::None || !scene.hasBall()) continue;
        // The scene knows roles; actorAssign gives the position side and index that fill each one,
        // and getCurrentTeamSide turns that side into the team side GetMatchPlayer wants.
        auto who = entry.actorAssign[int(contact.byRival ? rivalOf(scene.family) : actorOf(scene.family))];
        const MatchPlayer& player = *mMatch.GetMatchPlayer(mMatch.getWorkMatch().getCurrentTeamSide(who.pos_side), who.ridx);
        std::string bone = pointOf(contact.limb).bone;
        // A mirrored scene uses the other limb: L_Foot becomes R_Foot. Names without an underscore
        // in second place stay as they are.
        if (flip && bone[1] == '_') bone[0] = bone[0] == 'L' ? 'R' : 'L';
        ++contacts;
        // Distance from the limb to the ball's surface. A limb inside the ball gives a negative
        // value, which take() ignores.
        gap.take((pointOn(player, bone, pointOf(contact.limb).offset) - ball()).length() - Pitch::kBallRadius, scene.name);
    }
}

}  // namespace

// Plays until the match ends or the clock reaches phase, looking at each check of the condition.
// The frame rate is set on the match because the watcher uses it to turn steps into speeds.
static void watchUntil(int fps, int phase) {
    MatchManager& match = watchShowcase();
    match.MATCH_DRAW_FPS = fps;
    Watcher seen(match);
    ASSERT_TRUE(playUntil([&] {
        seen.look();
        return match.getWorkMatch().matchState == MTC_MATCH_STATE_MATCHEND || match.getWorkMatch().clock.phase == phase;
    }));

    std::string slides;
    // Names just the clips with more than 100 slides, to keep the failure message short.
    for (auto& [clip, count] : seen.slides) slides += count > 100 ? clip + " " + std::to_string(count) + "; " : "";
    // The lower bounds on planted feet and contacts make sure there was enough to judge; without
    // them the upper limits would also hold for a match in which nothing happened.
    EXPECT_GT(seen.planted, 50000);
    EXPECT_LT(seen.sliding, seen.planted / 20) << slides;
    EXPECT_LT(seen.collisions, 10);
    EXPECT_LT(seen.parades, 20);
    EXPECT_LT(seen.stumbles, 50);
    EXPECT_GT(seen.contacts, 150);
    EXPECT_LT(seen.gap.value, .08f) << seen.gap.where;
    EXPECT_LT(seen.lean.value, .7f) << seen.lean.where << " hangs in the air after a cut";
    EXPECT_LT(seen.hipStep.value, .4f) << seen.hipStep.where;
    EXPECT_LT(seen.hipTurn.value, 35) << seen.hipTurn.where;
    EXPECT_LT(seen.ballJump.value, .3f) << seen.ballJump.where;
}

TEST(Bones, keepTheirFootingAndMeetTheBallThroughAWholeMatch) { watchUntil(30, MTC_MATCH_PHASE_NUM); }
TEST(Bones, doTheSameAtSixtyFramesASecond) { watchUntil(60, MTC_MATCH_PHASE_2ND_HALF); }
