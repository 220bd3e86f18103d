#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Gacha.h"
#include "scenes/gacha/ManagerAbilityList.h"
#include "ui/TextScroll.h"
#include "widgets/CursorSet.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/IconPos.h"
#include "widgets/Icons.h"
#include "widgets/Marks.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::Gacha {

// Lies over the stage of a gacha and tells who is on it. It fades in with each of them, and out before the next.
class Banner_2D_Base : public Component, public OwnLook {
public:
    void Setup(int count, const Callback<>& detailCb);
    virtual void SetContent(const HttpRequest::SSvGacha& gacha, int idx) = 0;
    void Play();
    void Change(const Callback<>& gone);  // fades out, and then calls `gone`
    bool IsChanging() const { return bool(mExitCb); }
    // How many seconds the words about a skill take to run past: alone, and with the pauses before and after. 0 when they fit.
    virtual float SkillScrollDuration() const { return 0; }
    virtual float SkillScrollLoopSec() const { return 0; }

    void Dress() override;
    void OnFrame() override;

protected:
    void SetPerson(const String& name, int rarity, int country, int idx);

    ELEMENT(Marks, mRarity);
    ELEMENT(Tag, mNameTxt);
    ELEMENT(Node, mIconRow);  // below the name
    ELEMENT(Shared::Emblem, mNationalFlag);
    ELEMENT(Button, mDetailBtnPi, text("gacha_detail_btn"));
    ELEMENT(Shared::CursorSet, mIndicator);

private:
    Callback<> mExitCb;
    float mShown = 0;    // how far it has faded in, from 0 to 1
    bool mIsIn = false;  // from Play() to Change()
};

class Gacha3DBanner_2D : public Banner_2D_Base {
public:
    void SetContent(const HttpRequest::SSvGacha& gacha, int idx) override;
    float SkillScrollDuration() const override;
    float SkillScrollLoopSec() const override;
    void Dress() override;

private:
    void SetPlayStyle(const HttpRequest::SSvPlayerDetailDisplay& player);
    void SetSkill(int skillId);

    ELEMENT(Shared::Emblem, mClubTeamEmblem);
    ELEMENT(Shared::IconPos, mIconPos);
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Shared::PositionsDiagram, mPosDiagram);
    ELEMENT(Organization::EvalRader, mEvalRader);
    ELEMENT(Label, mMaxTxt, text("gacha_max_info"));
    ELEMENT(Node, mPlayStylePanelGo);
    ELEMENT(Image, mPlayStyleColor);
    ELEMENT(PlayStyleIcon, mPlaystyleIcon);
    ELEMENT(Label, mPlaystyleTypeName);  // the play style
    ELEMENT(Label, mPlaystyleName);      // the group of styles that it belongs to
    ELEMENT(Node, mSkillPanelGo);
    ELEMENT(Label, mSkillNameTxt);
    ELEMENT(Base::UI::TextScroll, mSkillDescTxtScroll);
    ELEMENT(Node, mBonusGo);
    ELEMENT(Label, mBonusTxt, text("gacha_event_bonus"));
    ELEMENT(RawImage[2], mBonusEmblems);
};

class ManagerBanner_2D : public Banner_2D_Base {
public:
    void SetContent(const HttpRequest::SSvGacha& gacha, int idx) override;
    void Dress() override;

private:
    ELEMENT(ManagerAbilityList, mManagerAbilityList);
};

}  // namespace Palvo::Scenes::Gacha
