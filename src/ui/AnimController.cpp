#include "ui/AnimController.h"

void AnimController::OnCreate() {
    ViewBase::OnCreate();
    Node* blocker = node().child(node().childCount() - 1);  // ViewBase has just made it, as the last child
    blocker->SetParent(node().parent());
    blocker->Fill();
}

void AnimController::AnimOut(const Callback<>& changeSceneCb, const Callback<>& hideSceneCb) {
    if (mParent) mParent->ReviveHeaderFromPreviousScene();
    ViewBase::AnimOut(changeSceneCb, hideSceneCb);
}
