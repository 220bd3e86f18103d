#pragma once

#include "chara3d/Sim3DScene.h"
#include "model/open/Gacha.h"
#include "scenes/gacha/Binder.h"
#include "scenes/gacha/RevealEffects.h"
#include "ui/ViewBase.h"

namespace Palvo::Scenes::PremiumScout {

// Shows one player after the other in a binder on the scout's desk. GachaStageSequence opens it, and awaits its steps.
class View : public DaskExtensions::ViewBase, public OwnLook {
public:
    void Show(const Builder& builder);

    Routine SetBinder(Player player, Ref<UniformSetting> uniform, String spFrameText);  // ends once his portrait is there
    int GetBinderNum() const { return mBinderNum; }
    Routine Reveal();      // from the closed binder until the user has seen enough
    Routine WhiteFlash();  // clears the desk behind it
    void EndFlow();        // clears the desk at once

    void Dress() override;
    void AnimInEnd() override;

private:
    using Pose = std::function<void(float share)>;  // shows a moment of an animation: 0 is its start, 1 its end
    Routine Animate(float duration, Pose pose);
    Routine Pause(float duration);
    Routine Land(Node* part, float fromScale);  // shows a part of the page, which shrinks from this scale to its size
    Routine TakePortrait(Ref<UniformSetting> uniform);
    Routine PlayDeskParts();
    Routine PlayBinder();
    Routine WaitSwipe();
    Routine SwipeBinder();
    Routine PlayInfo();
    Routine WaitBinderTap();

    ELEMENT(Node, mDeskGo);
    ELEMENT(DeskParts, mDeskParts);
    ELEMENT(Binder, mBinder);
    ELEMENT(Confetti, mConfetti);
    ELEMENT(Label, mSwipeHintTxt, text("premium_scout_swipe"));
    ELEMENT(Label, mTapHintTxt, text("premium_scout_tap"));
    ELEMENT(Base::Sim3D::Sim3DScene, m3dScene);
    ELEMENT(Image, mBlocker);
    ELEMENT(Button, mSkipBtn, text("drama_skip"));
    ELEMENT(Image, mWhiteFlash);

    Ref<engine::Texture> mRorizIrodiPlayerTex;
    Callback<View&> mOnShown;
    Player mNowPlayer;
    int mBinderNum = -1;  // which of the binders lies on the desk; 0 is the finest
    bool mIsTapped = false, mIsSwiped = false;
    bool mCanHurry = false;  // whether a tap ends the animation that goes on
};

}  // namespace Palvo::Scenes::PremiumScout
