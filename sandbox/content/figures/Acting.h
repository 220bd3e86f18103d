#pragma once

#include "sandbox/content/figures/Stance.h"

namespace content {

// Turns a written movement into the poses of a body, which runs along the path step by step, takes the shapes that are written
// there, and brings each limb to the ball that is to play it. An action without contacts is just somebody who moves.
class Acting {
public:
    // `isRival`: he is the action's rival, and not its actor.
    explicit Acting(const sandbox::matches::Action& action, bool isRival = false);

    Stance stanceAt(float frame) const;                                // as seen from where he is on his path
    engine::BonePose poseAt(float frame) const;                        // where the bones are in the scene
    engine::BonePose poseAt(float frame, const Stance& stance) const;  // the same, but in a stance that the caller has changed
    Ref<engine::Motion> clip(const String& name) const;                // from frame 0 to the end of his path

private:
    struct Footstep {
        float frame;                                           // the middle of the foot's time on the ground
        int side;                                              // 0 is the left foot, 1 the right one
        const sandbox::matches::Contact* meanwhile = nullptr;  // how the other foot plays the ball at that time, if it does
    };
    struct Fix {  // moves hips and soles so that he meets the ball; fades in and out around the contact
        float frame;
        Vec3 hips, soles[2];  // how far, in metres
    };
    bool isMine(const sandbox::matches::Contact& contact) const;  // whether he touches the ball here, and not the other player
    std::vector<Footstep> planSteps() const;
    void layFoot(const std::vector<Footstep>& footsteps, int side);    // the way of one foot, from step to step
    void swingAt(const sandbox::matches::Contact& contact, int side);  // the way of a foot that kicks the ball
    Vec3 footTarget(const sandbox::matches::Contact& contact) const;
    void meetBall(const sandbox::matches::Contact& contact);  // adds a Fix

    Stance strideAt(float frame) const;  // how he would run if he did nothing else
    Stance shapedAt(float frame) const;  // with the shapes that the movement asks for
    void reachForBall(Stance& stance, float frame) const;

    sandbox::matches::Action mAction;
    bool mIsRival;
    sandbox::matches::Movement mMovement;
    sandbox::matches::Curve mSoles[2];  // where the ball of each foot is in the scene
    sandbox::matches::Curve mFeet[2];   // the angles of each foot, also in the scene
    std::vector<Fix> mFixes;
};

Ref<engine::Motion> ballClip(const String& name, const sandbox::matches::Action& action);

// ---- Strides.cpp

// One cycle on the spot, laid out as matchcore/Gait.h says. `way` is where he goes, in degrees from where he looks.
Stance walking(float share, float way = 0);
Stance running(float share, float way = 0);
Ref<engine::Motion> strideClip(const String& name, float seconds, bool runs, float way = 0, float lean = 0);

}  // namespace content
