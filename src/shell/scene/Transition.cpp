#include "shell/scene/Transition.h"

#include "shell/scene/Grouper.h"

namespace Palvo::Transition {

void Manager::Play(bool forward) {
    if (!forward) return;
    isDoneAnim = false;
    Scene::SceneGrouper::inst().ExecuteAnimOuts(bind(this, [this] { isDoneAnim = true; }));
}

}  // namespace Palvo::Transition
