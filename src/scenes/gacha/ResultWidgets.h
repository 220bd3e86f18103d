#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Gacha.h"
#include "widgets/Tag.h"
#include "widgets/cards/ManagerDetailShield.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::HttpRequest {
struct SSvAssistantDetail;
namespace HumanRsrc {
struct SSvGachaPrizeResult;
}
}  // namespace Palvo::HttpRequest

// What the results of draws and exchanges are made of.
namespace Palvo::Scenes::GachaResult {

using ManagerResult = Ref<HttpRequest::HumanRsrc::SSvGachaPrizeResultHeadcoach>;

// A way on from a result.
struct Way {
    String mLabel;
    Callback<> mOnClick;
    bool mIsOpen = true;  // the button of a closed way is grey
};

// A few words over two buttons, for a dark sheet. The "top" button stands on the right, the "bottom" one on the left.
struct TextWz2Btns : Component, OwnLook {
    ELEMENT(Label, mDescriptionTxt);
    ELEMENT(Button, mBtmBtn, wayOut, say(""));
    ELEMENT(Button, mTopBtn, filled, say(""));

    // Without a label or a callback a button is hidden.
    void Show(const String& description, const Way& top, const Way& bottom = {});
    void Dress() override;
};

// The medals that a duplicate has become; hidden without any.
class DupBonus : public Tag {
public:
    bool Set(const HeldItems& prizes);  // returns whether it is seen
};

// What a manager adds as an assistant, now that he has got better.
class ManagerEffect : public Tag {
public:
    void PopulateData(const Ref<HttpRequest::SSvAssistantDetail>& assistant);  // without one, the words stay as they are
};

// A drawn player or manager, and what has become of him.
struct ResultCard : engine::Visual, OwnLook {
    ELEMENT(PlayerDetailShield, mDetailShield);
    ELEMENT(ManagerDetailShield, mManagerShield);
    ELEMENT(DupBonus, mDupBonus);
    ELEMENT(ManagerEffect, mManagerEffect);
    ELEMENT(Tag, mSpFrameTxt);

    void PopulateData(const HttpRequest::HumanRsrc::SSvGachaPrizeResult& entry, const UniformSettingGroup& kits);
    void PopulateData(const ManagerResult& entry);
    void SetSpFrame(const String& text);

    void Dress() override;
    void Draw(engine::DrawList& list) const override;

private:
    int mRarity = 0;
};

// The middle of one of ten cards, as shares of their block: rows of three, four and three.
Vec2 GetShieldPos(int index);
inline constexpr int kShields = 10;

}  // namespace Palvo::Scenes::GachaResult
