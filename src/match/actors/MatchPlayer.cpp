#include "match/actors/MatchPlayer.h"

#include "engine/Clock.h"
#include "matchcore/Gait.h"
#include "matchcore/MatchManager_Core.h"
#include "matchcore/MatchMath.h"
#include "matchcore/Playset.h"

namespace {

using Id = PLAYER_MOTION_ID;
using Category = MTC_PLMOT_CATEGORY_ID;

constexpr int kFramesASecond = 30;  // of the match, as the core counts it

// Seconds in which one motion turns into the next.
constexpr float kBlendIntoScene = .15f;  // short, so that a limb can meet the ball soon
constexpr float kBlendBetweenScenes = .2f, kCrossFade = .3f;

constexpr float kFastest = 11;        // m/s; what moves faster has been put there
constexpr float kCut = 6;             // metres: put that far away, he doesn't blend
constexpr float kSuddenTurn = 450;    // degrees a second
constexpr float kShuffle = .45f;      // m/s; slower than this he stands and shifts his feet
constexpr float kBackpedal = 2;       // m/s; faster than this he turns round to run back
constexpr float kHysteresis = 1.15f;  // he gives up standing, or walking backwards, only at so many times these speeds
constexpr float kRunsOn = .6f;        // seconds that a runner who slows down keeps his back to the ball: he may speed up again
constexpr float kStandsAfter = .11f;  // seconds that he runs on if the core has him stand, as it does between two commands
constexpr float kHipsInScenes = 900;  // degrees a second at which hips turn at the most; slower ones would miss the ball
constexpr float kHipsElsewhere = 450;

Category categoryOf(Id id) { return GetPlayerMotionInfo(id) ? GetPlayerMotionInfo(id)->category : Category::INVALID; }
bool isStride(Id id) { return id != Id::NONE && GetPlayerMotionCategoryInfo(categoryOf(id)).isMoving; }
bool isRun(Id id) { return isStride(id) && categoryOf(id) != Category::WALK; }

bool isWaitingOutOfPlay(const MatchManager_Core* core) {
    return core && core->m_is_pause_outofplay_waittime > 0 && !core->m_is_pause_menu;
}

}  // namespace

bool MatchPlayer::IsCrossFadeMotion(Id last_id, Id id) {
    Category from = categoryOf(last_id);
    Category to = categoryOf(id);
    if (!s_CrossFade || (from == to && (to == Category::RUN || to == Category::WALK))) return false;

    // A tired player who stood still sets off without the long blend.
    return last_id != Id::P_IDLEFATIGUE_XF || (to != Category::RUNSTART && to != Category::WALK);
}

void MatchPlayer::SetPlayerMotionOther(Id mot_id, bool is_flip) {
    if (mot_id != m_player_motion_id) {
        m_last_player_motion_id = m_player_motion_id;
        m_player_motion_id = mot_id;
    }
    m_playset_scene_file_id = PLAYSET_SCENE_FILE_ID_NUM;
    SetMotion(GetPlayerMotionName(mot_id), is_flip);
}

void MatchPlayer::SetPlayerMotionPlayset(int file_id, PLAYSET_ACTORTYPE_ID actor_type_id, bool is_flip) {
    bool isSame = file_id == m_playset_scene_file_id && actor_type_id == m_actor_type_id;
    SetPlayerMotion(isSame ? MotionName() : MPlayset::getMotionName(file_id, actor_type_id), is_flip);
    m_playset_scene_file_id = file_id;  // which SetPlayerMotion() has just cleared
    m_actor_type_id = actor_type_id;
}

void MatchPlayer::SetPlayerMotion(const String& mot_name, bool is_flip) {
    m_player_motion_id = Id::NONE;
    m_playset_scene_file_id = PLAYSET_SCENE_FILE_ID_NUM;
    SetMotion(mot_name, is_flip);
}

void MatchPlayer::resetMotion() {
    MatchHumanModelUtil::resetMotion();
    m_player_motion_id = mStride = Id::NONE;
    m_playset_scene_file_id = PLAYSET_SCENE_FILE_ID_NUM;
    mShownClip = nullptr;
}

// How many frames have passed since he was drawn the last time. Negative when the core has gone back, for a replay.
float MatchPlayer::countFrames() {
    if (!m_match_mng) return Clock::deltaTime() * kFramesASecond;
    const CWKMatch& match = m_match_mng->getWorkMatch();
    float now = m_match_mng->IsMatchPlayModeReplay() ? match.replayCount : match.frame_count;
    float frames = now - mCoreFrame;
    mCoreFrame = now;
    if (frames != 0 || !isWaitingOutOfPlay(m_match_mng)) return frames;

    // The core stands still, but the ball flies on: runners come to a stand, and a dive goes on to the ground.
    float stepLength = m_match_mng->GetTimeScale();  // in frames of the match
    mOvertime += stepLength / kFramesASecond;
    return stepLength;
}

void MatchPlayer::SetPosition(float x, float y, float z, float rot) {
    engine::Motion::Key place = {{x, y, z}, Quat::euler({0, MTC_RAD_TO_DEG(rot), 0})};
    node().SetLocalPosition(place.position);
    node().SetLocalRotation(place.rotation);
    mSecondsSinceDraw = countFrames() / kFramesASecond;
    float metres = (place.position - mPlace.position).length();
    float degrees = engine::degreesBetween(place.rotation, mPlace.rotation);
    mPlace = place;

    constexpr float kRounding = .1f;  // degrees that are no turn
    bool wasPut = metres > kFastest * mSecondsSinceDraw;
    mJumped = wasPut || degrees > kSuddenTurn * mSecondsSinceDraw + kRounding;
    bool isAnotherMoment = mSecondsSinceDraw < 0 || (mSecondsSinceDraw == 0 && mJumped);
    if (isAnotherMoment || (wasPut && metres > kCut)) mShownClip = nullptr;
    mSecondsSinceDraw = std::max(mSecondsSinceDraw, 0.f);

    // At the end of a scene the model may leap though the body stays where it is, since the scene's origin lies metres from its
    // actors. That leap doesn't tell how fast he is.
    constexpr float kUnknown = -1;
    bool keepsRunning = mStride != Id::NONE && m_player_motion_id != Id::NONE;  // so he comes from no scene
    bool isLeap = wasPut && !keepsRunning;
    float covered = std::min(metres, kFastest * mSecondsSinceDraw);
    chooseStride(isLeap ? kUnknown : covered, mSecondsSinceDraw);
    UpdateMotionDraw();
}

// Finds the motion that shows him at this speed, in metres a second. Also counts for how long he could have walked backwards.
Id MatchPlayer::findStride(float speed, float seconds) {
    if (speed < kShuffle * (mStride == Id::NONE ? kHysteresis : 1)) return Id::NONE;
    if (!isStride(m_player_motion_id)) return mStride;  // the core has him stand for a frame

    bool runsBack = m_player_motion_id == Id::P_RUN_BF || m_player_motion_id == Id::P_RUNSTART_BF;
    bool isSlow = speed < kBackpedal * (mStride == Id::P_WALK_BF ? kHysteresis : 1);
    bool canBackpedal = m_player_motion_id == Id::P_WALK_BF || (runsBack && isSlow);
    mCanBackpedalFor = canBackpedal ? mCanBackpedalFor + seconds : 0;
    if (!canBackpedal) return m_player_motion_id;
    return isRun(mStride) && mCanBackpedalFor < kRunsOn ? Id::P_RUN_BF : Id::P_WALK_BF;
}

// Negative metres: his pace is unknown in this frame.
void MatchPlayer::chooseStride(float metres, float seconds) {
    Id last = mStride;
    bool stands = m_player_motion_id == Id::P_IDLE_XF;
    bool goesOn = stands && last != Id::NONE && mStandsFor < kStandsAfter;
    mStandsFor = stands ? mStandsFor + seconds : 0;

    // Where no time has passed, he keeps his stride. Where his pace is unknown, he takes the one of the core.
    bool isPaceKnown = metres >= 0;
    if (!isStride(m_player_motion_id) && !goesOn) mStride = Id::NONE;
    else if (isPaceKnown && seconds > 0) mStride = findStride(metres / seconds, seconds);
    else if (!isPaceKnown && !goesOn) mStride = m_player_motion_id;

    if (mStride == Id::NONE) {
        // The core has him walk, but too slowly for a stride.
        if (isStride(m_player_motion_id)) SetMotion(GetPlayerMotionName(Id::P_IDLEREADY_XF));
        return;
    }

    // In a run back he looks over one shoulder, mirrored over the other. He keeps to the one of the last frame.
    if (mStride != m_player_motion_id) SetMotion(GetPlayerMotionName(mStride), mStride == Id::P_RUN_BF && mShownFlip);

    const Gait& gait = categoryOf(mStride) == Category::WALK ? kWalk : kRun;

    // He sets off on the foot that carries him, a third through its time on the ground. In the clip, the right one lands first.
    constexpr int kLeft = 0;
    float landsAt = mFooting.standsOn() == kLeft ? .5f : 0;
    if (last == Id::NONE) mStrideShare = gait.stance / 3 + landsAt;
    mStrideShare = gait.advance(mStrideShare, std::max(metres, 0.f), seconds);
}

void MatchPlayer::UpdateDrawMotionClip() {
    const engine::Motion* clip = MotionClip().get();
    bool isCut = !mShownClip;
    bool isNew = clip != mShownClip || MotionFlip() != mShownFlip;
    bool acts = m_player_motion_id == Id::NONE;
    if (isNew) mOvertime = 0;
    mShownClip = clip;
    mShownFlip = MotionFlip();

    // A mirrored stride is half a cycle ahead, so that the same foot stays down.
    float share = std::fmod(mStrideShare + (MotionFlip() ? .5f : 0), 1.f);
    Sample(mStride == Id::NONE ? MotionFrameTime() + mOvertime : share * clip->length);
    if (mPose.empty()) return;

    // The feet are held on the pitch. So the pose is moved there from his node, and back before it is written to the bones.
    mPose[0] = mPlace * mPose[0];
    mFooting.noteClip(mSkeleton, mPose);

    if (isCut) {
        mBlend.cut(mPose);
        mFooting.cut();
    } else if (isNew || mJumped) {
        bool fades = !acts && IsCrossFadeMotion(m_last_player_motion_id, m_player_motion_id);
        float duration = acts ? kBlendIntoScene : fades ? kCrossFade : kBlendBetweenScenes;
        bool blends = mBlend.begin(mPose, duration, mSecondsSinceDraw);
        if (!blends) mFooting.cut();
    }

    mBlend.apply(mPose, mSecondsSinceDraw, acts ? kHipsInScenes : kHipsElsewhere);
    bool aims = acts && mBlend.isOver();  // in a scene, a foot must meet the ball
    mFooting.apply(mSkeleton, mPose, mSecondsSinceDraw, aims);
    mPose[0] = mPlace.inverse() * mPose[0];
    mSkeleton.write(mPose);

    mSecondsSinceDraw = 0;
    mJumped = false;
}

void MatchPlayerInfo::UpdatePos() {
    if (!model) return;
    tgt_pos = field_pos;
    model->SetPosition(field_pos.x, field_pos.y, field_pos.z, rot_y);
}
