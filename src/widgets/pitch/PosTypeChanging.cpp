/*
 * Shows which set is in use as a pair of buttons and passes taps on, without changing the set
 * itself. A tap only runs mOnChosen, and the new set shows once the owner calls SetPosType.
 */
#include "widgets/pitch/PosTypeChanging.h"

#include "engine/ui/Kit.h"

WIDGET(Palvo::Scenes::Organization::PosTypeChanging)

namespace Palvo::Scenes::Organization {

using namespace engine::kit;

void PosTypeChanging::OnCreate() {
    mPosABtn->onClick = bind(this, [this] { choose(1); });
    mPosBBtn->onClick = bind(this, [this] { choose(2); });
}

void PosTypeChanging::choose(int posType) {
    // A tap on the set already in use is dropped, so the owner hears only of real changes.
    if (posType != mPosType) mOnChosen(posType);
}

void PosTypeChanging::SetPosType(int posType) {
    mPosType = posType;
    SetActive(posType != 0);
    // A value of 0 also picks A here, which nobody sees, as the panel is inactive then.
    Button* chosen = posType == 2 ? mPosBBtn : mPosABtn;
    for (Button* button : {mPosABtn.get(), mPosBBtn.get()}) {
        button->node().GetComponent<Image>()->SetColor(button == chosen ? kGold : kRaised);
        button->label()->SetColor(button == chosen ? kInk : kSoft);
    }
}

void PosTypeChanging::Dress() {
    row(plate(node()), {14, 6, 6, 6}, 6);
    room(node(), 270, 68, 0, 0);
    say(mTtlTxt, 20, kSoft, kLeft);
    room(*mTtlTxt.node(), 100, -1, 1);
    for (auto* button : {&mPosABtn, &mPosBBtn}) {
        sized(*button, 68, 56);
        button->node()->GetComponent<Image>()->SetShape({.radius = 10});
        button->node()->GetComponent<LayoutGroup>()->SetPadding({});
    }
}

}  // namespace Palvo::Scenes::Organization
