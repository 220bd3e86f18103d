#pragma once

#include "engine/ui.h"
#include "model/open/Training.h"
#include "ui/BadgeObj.h"
#include "widgets/Gauge.h"
#include "widgets/Marks.h"
#include "widgets/NicknameIcon.h"
#include "widgets/PlayerPanels.h"
#include "widgets/cards/WearDetailShield.h"

namespace Palvo::Scenes::Shared {
class ContextMenu;
}

// What the development hub consists of. Its sections decide nothing: they show, and report taps.
namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

// What all sections are filled from. Where a callback is missing, its button is not offered.
struct ShowBuilder {
    Ref<Builder> mSceneBuilder;
    Player mPlayer;               // as a full record, whichever the hub was opened with
    Ref<AthleteDevModel> mModel;  // none when he can't be made better
    Handle<Shared::ContextMenu> mContextMenu;
    bool mAlwaysShowsLimitBreaks = false;  // also of a player who can't have any

    Callback<> mADev_StatusDetailCb, m3dModelView, mLockBtnCb, mNextCb, mPrevCb;
    Callback<> mADev_AwakingCb, mADev_EvolveCb, mADev_ManagerEvolveCb, mADev_LimitBreakCb, mADev_StudyAbroadCb;
    Callback<const AthleteDevSkillLearning::Lesson&> mADev_SkillUnlockCb;
    Callback<int> mADev_SkillInheritCb;       // gets the number of the slot, from 0
    Callback<bool> mADev_NicknameLearnBtnCb;  // gets false when the user asks how points are earned
    Callback<> mADev_OnWearAllRemoveBtnCb;
    Callback<int> mEquipWearCb, mImproveWearCb;  // get the part of the body

    bool isFullGrowth() const;  // in HubPlayStyle.cpp: whether he can be made better, and not only his play style
};

// What the tabs show.
class TabContents : public Component {
public:
    virtual void SetContents(const ShowBuilder& shown) = 0;
    virtual Node* GetGuideHighlightRt(int) { return nullptr; }  // the part that a guide points at by this id, if it is here
};

// ---- HubPlayStyle.cpp

// A step of growth: how far he has come, and the button for the next.
struct GrowthStep : Component {
    ELEMENT(Shared::AwakeStarList, mStarList);
    ELEMENT(Button, mStepBtn, filled, span(1));
    ELEMENT(BadgeObj, mBadge, in(mStepBtn));
    ELEMENT(Label, mNoteTxt, note);

    // A tap calls `click`, or `why` while it isn't open.
    void Set(const String& label, int count, int max, bool isOpen, const Callback<>& click, const Callback<>& why = {});
};

// His growth: how far he has awakened, and how many limits he has broken.
class ExcelSection : public TabContents {
public:
    void SetContents(const ShowBuilder& shown) override;
    Node* GetGuideHighlightRt(int id) override;

private:
    void showAwakening(const ShowBuilder& shown);
    void showLimitBreak(const ShowBuilder& shown);

    ELEMENT(GrowthStep, mAwake, span(.5f));
    ELEMENT(GrowthStep, mLimitBreak, span(.5f));
};

class AbilitySection : public TabContents {
public:
    void SetContents(const ShowBuilder& shown) override;

private:
    ELEMENT(Label, mCharacteristicTtlTxt, text("common_ability"), heading);
    ELEMENT(Label, m0AbilityInd, text("athlete_dev_top_0_ability_indicator"), note);  // while he has no ability
    ELEMENT(Template<Shared::Ability>, mBaseAbilityList);
    Array<Handle<Shared::Ability>> mBtnAbilities;
};

class TabPlayStyle : public TabContents {
public:
    void SetContents(const ShowBuilder& shown) override;
    Node* GetGuideHighlightRt(int id) override;

private:
    void offerLessons(const ShowBuilder& shown);
    void offerInheritance(const ShowBuilder& shown);

    ELEMENT(Label, mPlayStyleTtlTxt, text("athlete_dev_top_tab_playstyle"));
    ELEMENT(PlayerDetailTop::PanelPlayStyle, mPanelPlayStyle);
    ELEMENT(PlayerDetailTop::PanelSkill, mPanelSkill);
    ELEMENT(PlayerDetailTop::PanelBuff, mPanelBuff);
    int mOwnSkillCount = 0;  // how many skills are his own: the list shows them first, and then those that he has inherited
};

// ---- HubStatus.cpp

// A comment about him, his salary and his nickname.
class TabStatus : public TabContents {
public:
    void SetContents(const ShowBuilder& shown) override;

private:
    void showNickname(const ShowBuilder& shown);

    ELEMENT(Label, mCommentTxt);
    ELEMENT(CellParts2Steps, mSalarySet);
    ELEMENT(Label, mNicknameTtlTxt, text("athlete_dev_top_nickname"), heading, span(.25f));
    ELEMENT(Shared::NicknameIcon, mNicknameIcon, span(.55f));
    ELEMENT(Label, mLockText, text("athlete_dev_top_lock_text"), span(.55f));
    ELEMENT(Button, mInfoBtn, say("?"), span(.2f));
    ELEMENT(Shared::Gauge, mGauge);
    ELEMENT(Label, mGrayOutTxt, note);
    ELEMENT(Button, m0PtBtn, text("common_detail"), span(1));  // while he has too few points: tells how they are earned
    ELEMENT(Button, mPtBtn, filled, span(1));
    ELEMENT(BadgeObj, mBadgeObj, in(mPtBtn));
};

class TabStudyAbroad : public TabContents {
public:
    void SetContents(const ShowBuilder& shown) override;

private:
    ELEMENT(PlayerDetailTop::PanelStudyAbroad, mPanelStudyAbroad);
};

class TabStats : public TabContents {
public:
    void SetContents(const ShowBuilder& shown) override;

private:
    ELEMENT(PlayerDetailTop::PanelStats, mPanelStats);
    ELEMENT(PlayerDetailTop::PanelStatsTotal, mPanelStatsTotal);
};

// ---- HubWear.cpp

// A part of the body that wears nothing, with the button for choosing something.
struct EmptyWear : Component, OwnLook {
    ELEMENT(Image, mEmptyGo);
    ELEMENT(Button, mEmptyBtn, text("wear_equip_btn"));
    void Dress() override;
};

// The gear that he wears on one part of the body, and what it does.
struct WearEffectCell : Component {
    ELEMENT(Label, mPartName, heading);
    ELEMENT(Image, mSetEffectMark, icon("link"), tall(30));  // while he wears at least two pieces of one set
    ELEMENT(Common::UI::WearDetailShield, mIcon);
    ELEMENT(EmptyWear, mEmpty, span(1));
    ELEMENT(Label, mName);
    ELEMENT(Label, mMainEffectNameTxt, note);
    ELEMENT(Label, mSubEffectNameTxt, note);
    ELEMENT(Label, mParamBonusDetailTxt, note);

    void Set(const Player& player, int part);
};

class TabWear : public TabContents {
public:
    void SetContents(const ShowBuilder& shown) override;

private:
    void showSetEffect();
    void OnWearDetailClick(int part);  // a tap on the gear: opens its menu, or its detail if he can't wear anything else
    void OnDetailCb(int part);         // opens the detail

    ELEMENT(Label, mEffectListTitleTxt, text("wear_common_effect_list_title"), heading);
    ELEMENT(WearEffectCell[3], mCells, span(.333f));
    ELEMENT(Label, mSetEffectTitleTxt, text("wear_common_set_ability_title"), heading);
    ELEMENT(Shared::PlayStyleSkill, mSetEffectSkillData);
    ELEMENT(Shared::Ability[2], mSetEffectAbilityDataList);
    ELEMENT(Button, mUnEquipAllBtn, text("wear_single_player_remove_all_btn"), span(1));
    ShowBuilder mShown;
    bool mCanChangeWear = false;
};

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
