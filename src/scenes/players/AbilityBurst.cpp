// When the play style of a player bursts, and what he gains then.
#include "model/open/Players.h"

#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/ext/Lookups.h"
#include "shell/Tracking.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"

namespace Palvo::Scenes::PlayerDetailAbilityBurst {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mWinTitleTxt, text("ability_burst_ability_burst"));
    ELEMENT(Label, mConditionTitleTxt, text("ability_burst_ability_burst"));  // like the window: the conditions make the burst
    ELEMENT(CellParts2Steps[3], mConditions);
    ELEMENT(Label, mEffectTitleTxt, text("ability_burst_effect"));
    ELEMENT(Label, mEffectTxt);
    ELEMENT(CellParts2Steps[3], mEffects);
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        Palvo::Base::FirebaseAnalytics::Manager::AnalyticsPlayerDetailAbilityBurst();
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        auto& player = *mBuilder->mDetail;
        auto style = HttpRequest::ExtGetPlayStyle(mBuilder->mDetail);
        // Without a play style there is nothing to fill in. The button was bound above, so the
        // window can still be closed.
        if (!style) return;

        // The numbered fields go into arrays so that the loop can pair each condition with the
        // effect of the same number.
        const String conditions[] = {style->c1_explosion_info, style->c2_explosion_info, style->c3_explosion_info};
        const int effects[] = {style->explosion_e1_val, style->explosion_e2_val, style->explosion_e3_val};
        mView->mEffectTxt->SetText(style->explosion_type);

        for (int i = 0; i < 3; ++i) {
            int number = i + 1;  // conditions and effects count from 1
            // Three separate facts: whether the text may be read, whether the condition is met,
            // and whether this number is the active one. Only one line can be active, since
            // ps_expl_act holds a single number.
            bool isKnown = player.ps_expl_unlocks.contains(number);
            bool isMet = player.ps_expl_acts.contains(number);
            bool isActive = player.ps_expl_act == number;

            String condition = isKnown ? conditions[i] : "？？？？？";
            // Comes after the choice above and overrides it, so a place without a condition shows
            // a dash, not question marks.
            if (conditions[i].empty()) condition = "-";
            mView->mConditions[i]->UpdateView(condition, isMet ? T("ability_burst_met") : "");

            // An effect of 15 reads "15%UP"; 0 or less reads "-". The active line wraps this same
            // text once more.
            String gain = effects[i] < 1 ? "-" : Format::text("{0}%UP", effects[i]);
            mView->mEffects[i]->UpdateView(
                T("ability_burst_achieved", number), isActive ? T("ability_burst_active", gain) : gain);
        }
    }
};

SCREEN("Prefabs/HumanResources/win_ability_explosion_information")

}  // namespace
}  // namespace Palvo::Scenes::PlayerDetailAbilityBurst
