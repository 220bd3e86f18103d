#pragma once

#include "shell/scene/Base.h"

namespace Palvo::HttpRequest::User {
struct UserDramaPlayResponse;
}
namespace Palvo::Scenes::Drama {
struct Argument;
}

namespace Palvo::Scenes::Interval {

// A stop on the way to a screen, without a view: it plays the stories that are due there, one after the other.
class Scene : public Palvo::Scene::Base {
protected:
    virtual bool CheckDramaPlayType(int phase) const = 0;  // whether the story of that phase is told on this way
    // How the story is played, and what comes after it. If this returns none, the story is skipped.
    virtual Ref<Drama::Argument> GetDramaArg(const HttpRequest::User::UserDramaPlayResponse& reply, int phase) const;
    virtual void ToNextScene() = 0;

    void _OnStartScene() override;
    void OnResumeScene() override { _OnStartScene(); }  // tells the next story, or goes on

private:
    bool mIsAsking = false, mToNextScene = false;
};

}  // namespace Palvo::Scenes::Interval
