#pragma once

#include "widgets/Icon.h"

class Tag;
namespace Palvo::HttpRequest {
struct SSvPlayerDetailDisplay;
struct SSvPrize;
}  // namespace Palvo::HttpRequest

// A prize, a cost or something that is owned, and how many there are. A tap opens its detail, unless mOnClick is set.
class ItemIcon : public Palvo::Common::UI::Icon {
public:
    enum class NumFormatType { None, AutoPrefix, NoDisp };  // writes three as "3", as "x3", or not at all
    struct UpdateArgument {
        int mType = -1, mId = -1, mNum = 0;
        String mSpesialImage;                                     // replaces the picture of the item
        Ref<Palvo::HttpRequest::SSvPlayerDetailDisplay> mPlayer;  // the player, if the prize is one
        bool mEnoughNum = true;     // when it is false, the number is red, since the user has too few
        bool mInteractable = true;  // when it is false, the icon is grey
        bool mTouchable = true;     // when it is false, the icon takes no taps, but looks as usual
        NumFormatType mFormatType = NumFormatType::AutoPrefix;
        bool mIsPlaySe = false;  // whether a tap makes a sound
    };
    bool mIsShowDetail = true;
    Callback<bool&> mValidateBeforeShowDetail;  // can keep the detail closed, by setting the argument to false
    int mSetLayer = 0;                          // the sorting order of the window with its detail; 0: over the last window

    void UpdateContents(const UpdateArgument& shown);
    // With `checksOwned`, the number is red when the user has too few.
    void UpdateContents(const Ref<Palvo::HttpRequest::SSvPrize>& prize, bool checksOwned = false,
        NumFormatType format = NumFormatType::AutoPrefix);
    void UpdateWithoutCount(const Ref<Palvo::HttpRequest::SSvPrize>& prize);
    void UpdateWithSound(const Ref<Palvo::HttpRequest::SSvPrize>& prize);  // a tap makes a sound
    void ShowDetail() const;
    void SetActiveCover(bool covered) { mCovered = covered; }    // covers it with a tick: it has been received
    void SetEnableAnimator(bool enabled) { mPulses = enabled; }  // lets it pulse: it can be received
    void OnPointerClick(PointerEvent& event) override;
    void End(engine::DrawList& list) const override;  // draws the glow and the tick over everything else

private:
    UpdateArgument mShown;
    bool mCovered = false, mPulses = false;
};

// An item that a skill costs: in the corner how many the user has, and above the icon how many the skill takes.
class IconItemSkillLearning : public ItemIcon {
public:
    void Set(int type, int id, int required, int owned);

private:
    Handle<Tag> m_itemNum;
};
