#pragma once

#include "engine/Object.h"
#include "matchcore/MPlaysetPlayer_Core.h"

class MatchBall;
class MatchPlayer;

// Plays scenes with a picture: loads their clips, lends them the models, and asks for the effects of their skills.
class MPlaysetPlayer : public MPlaysetPlayer_Core {
public:
    MPlaysetPlayer();
    ~MPlaysetPlayer() override;

    void startActor(int handle, int role) override;
    void driveActor(int handle, int role) override;
    void releasePlayEndActor(int handle, int role) override;
    void skip(int handle) override;

private:
    bool load(PlaysetEntry& entry) override;

    struct Cast {  // the models that a scene has taken
        Handle<MatchBall> actorBall;
        std::array<Handle<MatchPlayer>, kActorTypes> actorPlayer;
    };
    bool isCast(const MatchPlayer& player) const;
    std::array<Cast, HistoryRing::kSize> mCasts;
};
