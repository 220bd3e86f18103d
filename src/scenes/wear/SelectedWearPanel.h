#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/ext/ParamTexts.h"
#include "model/open/Wear.h"
#include "widgets/EmptyPlace.h"

namespace Palvo::Scenes::Wear::Equip {

// What a wear adds to a parameter, and whether that is more than the worn one does.
class StatusSet : public Label {
public:
    void Set(const HttpRequest::ParamGain& shown, int wornGain);
    void SetNone(int wornGain);  // for a wear that adds nothing at all
};

// All that one wear does for a player.
class PanelParam : public Component, public OwnLook {
public:
    static constexpr int WEAR_STATUS_MAX = 8;
    using Gains = std::array<HttpRequest::ParamGain, WEAR_STATUS_MAX>;

    // Without a wear, each line says that there is none.
    void Show(const String& title, const Ref<ClWearData>& wear, const Wearer& player);
    void ShowGains(const Gains& gains, const Gains& worn);
    void AskToChoose(const String& title);  // shows a request instead of the lines, while no wear is chosen
    void Dress() override;

protected:
    ELEMENT(Label, mTitle);
    ELEMENT(Shared::EmptyPlace, mEmptyPlace);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mMainTitle, text("wear_main_effect"));
    ELEMENT(Label, mMainTxt);
    ELEMENT(Label, mSubTitle, text("wear_sub_effect"));
    ELEMENT(Label, mSubTxt);
    ELEMENT(StatusSet[WEAR_STATUS_MAX], mParamList);
    ELEMENT(Label, mCombo, text("wear_common_set_ability_title"));
    ELEMENT(Label[3], mSetEffectTxts);  // the skill of the set, then its abilities

private:
    Node& facts() const { return *mNameTxt->node().parent(); }  // has all lines but the title
    void ShowSetEffect(const Ref<ClWearData>& wear, const Wearer& player);
};

// What a player wears, beside what he might.
class SelectedWearPanel : public Component, public OwnLook {
public:
    void PopulateData(const Ref<ClWearData>& worn, const Ref<ClWearData>& chosen, const Wearer& player);
    void Dress() override;

protected:
    ELEMENT(PanelParam, mPanelBfore);
    ELEMENT(PanelParam, mPanelAfter);
};

}  // namespace Palvo::Scenes::Wear::Equip
