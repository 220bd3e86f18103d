#pragma once

#include "engine/ui.h"
#include "model/ext/Evaluation.h"
#include "ui/TextScroll.h"
#include "widgets/RadioBtn.h"
#include "widgets/cards/ManagerDetailShield.h"
#include "widgets/pitch/Panels.h"

namespace Palvo {
class TempDeck;
}
namespace Palvo::HttpRequest::Common {
struct SSvFormationBase;
struct SSvFormationComboBase;
struct SSvTacticsBase;
}  // namespace Palvo::HttpRequest::Common

namespace Palvo::Common::UI {
class Icon;
}
namespace Palvo::Scenes::FormationCombo {
class FormationComboIcon;
}
class BadgeObj;
class TacticIcon;

namespace Palvo::Scenes::Organization {

class EvalRader;

// What a deck is worth, who leads it, and how it plays. Parts without a callback can't be tapped.
class DeckInfo : public Component, public OwnLook {
public:
    struct Contents {
        EvaluateGraph graph;
        int gradeScore = 0;
        int graphType = 0;  // the scale of the radar, an EvalRader::GraphType
        Ref<ClManagerData> manager, assistant;
        Ref<HttpRequest::Common::SSvTacticsBase> tactics;
        Ref<HttpRequest::Common::SSvFormationBase> formation;
        Ref<HttpRequest::Common::SSvFormationComboBase> combo;  // the combo that is in force
        int comboLv = 0;
    };
    static Contents Of(const Ref<HttpRequest::SSvTeamDeckData>& deck);  // the deck as the server has it
    static Contents Of(const TempDeck& deck);                           // the deck as it is being arranged
    void Show(const Contents& contents);
    // Shows what a change would make of the deck, and marks what gets better or worse. nullptr shows the deck as it is.
    void CompareRader(const EvaluateGraph* graph, int gradeScore = 0);

    Callback<> mOnManager, mOnAssistant, mOnRader, mOnFCombo, mOnTactics, mOnFormation, mOnSetting;
    Callback<> mOnLongPressManager, mOnLongPressAssistant;
    enum CoachIconState { CanChange, DetailOnly, Inactive, Hide };  // DetailOnly and Inactive are alike: a tap shows his detail
    CoachIconState mManagerIconState = CanChange, mAssistantIconState = CanChange;
    bool mHasAssistantGuide = false;  // marks the place of the assistant
    bool mCheckAssistantLock = true;  // shows a lock while the user's club may have no assistant yet; false for other teams
    bool mHasSettingBtn = false;      // shows the button for settings, which is grey while nobody has set mOnSetting

    void SetHexaDisableText(const String& text);  // stands in place of the radar; "" brings the radar back
    void HideRader();                             // for screens that show a larger one
    ManagerDetailShield& HeadcoachIcon() const { return *mManagerIcon; }  // guides point at it
    Node* infoBtnGo() const { return mFComboIcon.node(); }                // the combo's icon; a guide lets the user tap it
    void SetSettingAttention(bool hasNews);
    void Dress() override;

    static constexpr Vec2 kRadar = {206, 190};  // the size of the radar at the left end, in any window

protected:
    ELEMENT(EvalRader, mEvalRader);
    ELEMENT(Label, mEvalRaderDisableText);
    ELEMENT(Label, mManagerTtlTxt, text("common_manager"));
    ELEMENT(ManagerDetailShield, mManagerIcon);
    ELEMENT(Common::UI::Icon, mManagerDisableGo);
    ELEMENT(Label, mAssistantTtlTxt, text("common_assistant"));
    ELEMENT(ManagerDetailShield, mAssistantIcon);
    ELEMENT(Common::UI::Icon, mAssistantEmpty);
    ELEMENT(BadgeObj, mAssistantBadge);
    ELEMENT(Label, mTacticsFormationTtlTxt, text("organization_top_tactics_formation"));
    ELEMENT(Label, mFComboTtlTxt, text("organization_top_formation_combo"));
    ELEMENT(TacticIcon, mTacticIcon);
    ELEMENT(Common::UI::Icon, mFormationIcon);
    ELEMENT(FormationCombo::FormationComboIcon, mFComboIcon);
    ELEMENT(Label, mFormationNameTxt);
    ELEMENT(Palvo::Base::UI::TextScroll, mFComboNameTxt);
    ELEMENT(Button, mSettingBtn, text("organization_top_detail_setting"));
    ELEMENT(BadgeObj, mTacticsBadge);

private:
    void leaveAfterimages(const Contents& next);
    void showAssistant(const Ref<ClManagerData>& assistant);
    void showCombo(const Contents& contents);
    Contents mShown;
};

// The decks of a team as tabs, and the deck that is chosen.
class TeamInfoButtons : public Component, public OwnLook {
public:
    // Shows a tab for each deck; decks count from 1. Without `chosen`, the user can't go to another one.
    void SetDecks(int count, int deckIdx, const Callback<int>& chosen);
    // Shows another club's team, or one of the user's that has no tabs: then `teamName` is "". No lock takes the place of its
    // assistant. To be called before mDeckInfo shows the deck.
    void SetEnemy(const String& teamName);
    // Shows a national team of the special matches or the star challenge in place of tabs and name; none takes the panel away.
    // With `awaken`, the panel has a button that lets the user awaken the team.
    template <class Country>
    void SetSpNationalInfo(const Ref<Country>& country, const Callback<>& awaken = {}) {
        showNational(bool(country));
        if (country) mSpNationalPanel->Show(country, awaken);
    }
    Callback<> mOnPreset, mOnCopy;  // to be set before SetDecks, which shows a button for each
    void Dress() override;

    ELEMENT(DeckInfo, mDeckInfo);

protected:
    ELEMENT(Label, mEnTeamName);
    ELEMENT(Shared::RadioBtn, mDeckSelect);
    ELEMENT(Button, mPresetBtn, text("organization_top_preset_setting"));
    ELEMENT(Button, mCopyBtn, text("organization_top_deck_copy"));
    ELEMENT(SpNationalPanel, mSpNationalPanel);

private:
    void showNational(bool isShown);
};

}  // namespace Palvo::Scenes::Organization
