#pragma once

#include "scenes/photo/RorizIrodiChara.h"
#include "scenes/photo/SkinSliderView.h"
#include "widgets/Icons.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::Appearance {

// A colour or a picture to choose, over its name.
class ChoiceCell : public Component, public OwnLook {
public:
    ELEMENT(EditIcon, mIcon);
    ELEMENT(Label, mName);
    void Dress() override;
};

// The editor of a photo player: one list of choices at a time. His looks change on the stage at once.
class AppearanceView : public Component, public OwnLook {
public:
    enum State { Skin, SexAndHair, HairColor, Accessory, Region, Country };

    // `largePicture` shows the chosen region or country.
    void Init(RorizIrodi::RorizIrodiChara& chara, RawImage& largePicture, bool canChangeSex);
    void UpdateContents(State state, int ownCountry);  // goes to another list; `ownCountry` is that of the player
    void Refresh() { Fill(Chosen()); }
    int SelectedCountry() const { return mCountry; }
    void Dress() override;

protected:
    ELEMENT(Label, mTitleText);
    ELEMENT(Label, mSelectedItemText);
    ELEMENT(Node, mSwitches);                // the row with the next two elements
    ELEMENT(Shared::TwoWaySwitch, mSwitch);  // between the sexes, or between the skin's colours and its sliders
    ELEMENT(Button, mResetButton, text("appearance_skin_reset"));
    ELEMENT(List<ChoiceCell>, mList, columns(4));
    ELEMENT(SkinSliderView, mSliderView);

private:
    struct Choice {
        int id;
        String name, picture;
        Color color;  // shown where there is no picture
    };
    Array<Choice> Choices() const;
    int Chosen() const;     // the id of what the player has now
    void Fill(int chosen);  // lists the choices, and gives the player the chosen one
    void Choose(const Choice& choice);
    // A side of the switch: 0 is the left one, 1 the right one.
    void OnSideChosen(int side);
    void ShowSide(int side);

    Handle<RorizIrodi::RorizIrodiChara> mChara;
    Handle<RawImage> mLargePicture;
    State mState = Skin;
    bool mCanChangeSex = true;
    int mBody = 0;        // the body for the chosen sex
    int mInitHairId = 0;  // the hair that he came with; 0 once the sex has been changed
    int mRegion = 0;      // a place in the list of regions
    int mCountry = 0;
    static constexpr int kNoChoice = -1;
    int mMarked = kNoChoice;  // the id of the choice that is marked in the list
};

}  // namespace Palvo::Scenes::Appearance
