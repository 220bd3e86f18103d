#pragma once

#include "engine/Map.h"

namespace engine {
class Bundle;
class Motion;
}  // namespace engine

namespace Palvo::Base::Sim3D {

// What people do outside of matches. Each kind of person has motions of his own for all this.
enum class Motion : int {
    None = -1,
    Idle,
    Surprise,
    Pleasure,
    Anger,
    Trouble,
    Nod,
    Persuasion,
    Rejection,
    Perplexity,
    GoodPleasure,
    GreatPleasure,
    Bow,
    Torphy,  // lifts a trophy
    Num
};

enum class MotionBundleType : int {
    Common,
    Secretary,
    Secretary2nd,
    Doll,  // only stands there, as a mannequin does
    AthleteDev,
    Evol,  // a manager who has just become better
    StarChallenge,
    StarChallengeResult,
    RookieReporter,
    Vendor
};

inline constexpr const char *kBallBundle = "ch_cmn_ball_00.prefab", *kBallTrailBundle = "eff_match_ball_trail.prefab";

// Two clips, of which the second one follows the first: mostly the beginning of a motion, and its loop. Either may be missing.
struct MotionFile {
    Ref<engine::Motion> first, second;
    explicit operator bool() const { return first || second; }
};

// What is done at one time, by the body and by a ball.
struct Act {
    MotionFile body, ball;
};

// The motions of one kind of person. The bundles of BundleNames() have to be loaded before.
class MotionBundle : public Object {
public:
    explicit MotionBundle(MotionBundleType type) : mType(type) {}
    virtual Array<String> BundleNames() const;
    virtual Act GetMotion(Motion motion) const;  // empty when there is no motion for that
    MotionFile GetFaceMotion(Motion motion, bool talks) const;
    MotionFile BodyFile(const char* firstName, const char* secondName) const;  // found by the names of its clips
    MotionFile FaceFile(const char* firstName, const char* secondName) const;
    virtual Act Next() { return {}; }  // goes on to the next act, if these motions are a series
    virtual bool UseBallTrailEff() const { return false; }

protected:
    Ref<engine::Motion> clip(const char* bundle, const String& name) const;
    const MotionBundleType mType;

private:
    MotionFile fileOf(const char* bundle, const char* first, const char* second) const;
    // The bundles that motions have been taken from. People go on moving while their screen closes, which unloads its bundles.
    mutable Map<String, Ref<engine::Bundle>> mKept;
};

// The motions of players who train, by their position, and of players in a challenge, who take one of three poses.
Ref<MotionBundle> MotionBundleAthleteDev(int positionId);
Ref<MotionBundle> MotionBundleStarChallenge(int pose);

// What a player shows of himself, with the ball. After the start, each Next() gives another of his main acts. If there is an end,
// it follows after one main act, and Init() begins the next round.
class MotionBundlePlayerDetail : public MotionBundle {
public:
    // AbName::Motion has the names of the bundles.
    explicit MotionBundlePlayerDetail(const String& bundleName) : MotionBundle(MotionBundleType::Common), mName(bundleName) {}
    Array<String> BundleNames() const override;
    Act GetMotion(Motion) const override { return start(); }
    Act Next() override;
    bool UseBallTrailEff() const override { return acts("no_trail").empty(); }

    void Init() { mStep = 0; }  // the next round goes on with another main act
    bool HasEndMotion() const { return bool(acts("end").get(0).body); }
    bool IsFinishedMainMotion() const { return mStep > 0 && HasEndMotion(); }  // whether Next() now gives the end
    float MainMotionLength() const;  // seconds that the latest main act takes; 0 before the first
    // Whether he may go on to the next act: not while he still plays the start.
    bool CanNext(const Ref<engine::Motion>& playing) const { return playing != start().body.first; }

private:
    Act start() const { return acts("start").get(0); }
    const Array<Act>& acts(std::string_view kind) const;  // "start", "main", "end" or "no_trail"
    void readActs() const;
    String mName;
    mutable Map<String, Array<Act>> mActs;
    int mStep = 0;   // how many acts Next() has given in this round
    int mIndex = 0;  // how many main acts Next() has given in all rounds
};

}  // namespace Palvo::Base::Sim3D
