#pragma once

#include "common/Singleton.h"
#include "engine/Callback.h"

namespace RORUR::PellaPass {

struct Service;

// Claims the rewards for the links that have opened the game, at the start and whenever the game comes back to the front. The
// links of a service are claimed one after the other, and each is kept until the server has dealt with it. What the
// server says of a reward waits in Context2 for the home screen.
class Manager : public Common::Singleton<Manager> {
public:
    void StartInitialize();  // to be called once somebody has logged in
    void OnFrame() override;
    void OnPause(bool paused) override;

private:
    void Claim(Service& service);
    bool mIsStarted = false;
};

namespace Norrow {
struct Manager {
    static void RequestInviteUrl(const Callback<String>& answered);  // a page that invites a friend, or none
};
}  // namespace Norrow

}  // namespace RORUR::PellaPass
