/*
 * Ties the background's blur to the alpha of a view, through one shared effect in gEffect. The
 * effect outlives the blurring, since its presence tells the next SetBlurEffect() call to take the
 * blur away.
 */
#include "ui/ModeChangeBlurEffect.h"

#include "ui/Background.h"
#include "ui/ViewBase.h"

#include <cmath>

namespace Palvo::Scenes::HomeTop {

using Background = Base::BG::Manager;

constexpr float maxBlurSize = 5;
static Handle<ModeChangeBlurEffect> gEffect;

bool ModeChangeBlurEffect::IsBlurEffect() { return gEffect || Background::blur() > 0; }

void ModeChangeBlurEffect::SetBlurEffect(DaskExtensions::ViewBase* view) {
    if (!view) return StopBlurEffect();
    bool grows = !gEffect;
    if (grows) gEffect = Node::Create("ModeChangeBlurEffect", Node::KeptRoot())->AddComponent<ModeChangeBlurEffect>();
    gEffect->mView = view;
    // With a view's alpha at .4, the blur is 2 on the way in and 3 on the way out.
    gEffect->mBlurStart = grows ? 0 : maxBlurSize;
    gEffect->mBlurEnd = grows ? maxBlurSize : 0;
}

void ModeChangeBlurEffect::StopBlurEffect() {
    if (!gEffect) return;
    Background::SetBlur(0);
    std::exchange(gEffect, nullptr)->node().Destroy();
}

void ModeChangeBlurEffect::OnFrame() {
    if (!mView || gEffect != this) return;
    bool isIn = mView->node().active() && mView->alpha() >= 1;
    Background::SetBlur(std::lerp(mBlurStart, mBlurEnd, isIn ? 1 : mView->alpha()));
    // Only a finished way out ends the effect; after the way in it waits for the next view.
    if (isIn && mBlurEnd == 0) StopBlurEffect();
}

}  // namespace Palvo::Scenes::HomeTop
