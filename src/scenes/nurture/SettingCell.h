#pragma once

#include "scenes/nurture/Cards.h"
#include "widgets/Tag.h"
#include "widgets/TwoWaySwitch.h"

// The lines of the settings for a star challenge that goes on by itself.
namespace Palvo::Scenes::StarChallenge {

// A card, or the place for one that is still to be chosen.
struct CardPlace : Component, OwnLook {
    using Kind = Ref<HttpRequest::Common::SSvNurtureCellInfoBase>;
    ELEMENT(Image, mFreeImg);
    ELEMENT(CardPicture, mPicture);
    ELEMENT(Tag, mRankTxt);

    void Show(const Kind& kind, int rank = 0);  // without a kind, the place is free; with a rank of 0, no rank is shown
    void Dress() override;
};

// A setting. Its value is one of two, or the user steps through several.
struct SettingCell : Component, OwnLook {
    ELEMENT(CardPlace, mCard);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Button, mInfoBtn);  // hidden, unless the screen shows it
    ELEMENT(Shared::TwoWaySwitch, mToggles);
    ELEMENT(Node, mSteps);
    ELEMENT(Button, mLeftBtn);
    ELEMENT(Label, mValueTxt);
    ELEMENT(Button, mRightBtn);

    void Switch(const String& title, int value, const Callback<int>& chosen);        // to be called once mToggles has its words
    void Step(const String& title, const String& value, const Callback<int>& step);  // the callback gets -1 or 1
    void Dress() override;
};

void ShowAutoHelp();  // opens the help on these settings

}  // namespace Palvo::Scenes::StarChallenge
