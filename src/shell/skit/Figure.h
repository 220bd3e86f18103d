/*
 * A caller gets a figure from Create, below the parent that it names, and fills it with AbLoad.
 * Motion and talking are separate states, which OnFrame reads to move the picture.
 */
#pragma once

#include "engine/Callback.h"
#include "engine/ui/Graphic.h"

namespace Palvo::HttpRequest {
struct SSvSkitRoll;
}

namespace Palvo::Base::Sim3D {

// A person on a skit's stage, as a picture that moves a little.
class Sim3DChara : public RawImage {
public:
    enum class Motion {
        None = -1, Idle, Surprise, Pleasure, Anger, Trouble, Nod, Persuasion, Rejection, Perplexity, GoodPleasure, GreatPleasure, Bow,
    };

    static Sim3DChara* Create(Node& parent);
    void AbLoad(const HttpRequest::SSvSkitRoll& roll, const Callback<>& done);
    Motion GetMotion() const { return mMotion; }
    void SetMotion(Motion motion);
    void StartTalk() { mTalks = true; }
    void StopTalk() { mTalks = false; }

    void OnFrame() override;

private:
    Motion mMotion = Motion::Idle;
    // Seconds since the last SetMotion. Setting the same motion again restarts it.
    float mTime = 0;
    bool mTalks = false;
};

}  // namespace Palvo::Base::Sim3D
