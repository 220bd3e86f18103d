// All about a piece of gear: what it does, who can wear it, and what its set adds.
#include "scenes/wear/WearViews.h"

#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/ext/Lookups.h"
#include "model/ext/Wear.h"
#include "widgets/IconPos.h"
#include "widgets/Icons.h"

namespace Palvo::Scenes::Wear::Detail {
namespace {

using namespace HttpRequest;

// Sizes the row of ability buttons and bounds the loop that fills it, so the two cannot drift
// apart. With the skill of the set, two abilities make three cells of a third each; a higher
// number would need other spans.
constexpr int MAX_ABILITY_NUM = 2;

// The card of the wear, what it does, and who can wear it.
struct Summary : Component, OwnLook {
    ELEMENT(WearDetailShield, mIconPi);
    ELEMENT(Label, mEffectTitle, text("wear_common_effect"));
    ELEMENT(Label, mMainEffect);
    ELEMENT(Label, mSubEffect);
    ELEMENT(Label, mConditionTitle, text("wear_common_condition"));
    ELEMENT(WearIconPart, mTypeIcon);
    ELEMENT(Shared::IconPos, mPosPi);
    ELEMENT(PlayStyleIcon, mPlayStylePi);

    void Dress() override;

    // Reads ssvWear without a check, so the caller has to rule out a missing one first, as
    // Scene::Show() does.
    void Show(const Ref<ClWearData>& wear) {
        auto& row = *wear->ssvWear;
        ShowUntappable(*mIconPi, wear);
        mMainEffect->SetText(OrNone(row.main_eff_info));
        mSubEffect->SetText(OrNone(row.sub_eff_info));
        mTypeIcon->SetPartIcon(row.part);
        mPosPi->Set(row.pos_id, row.pos_base, row.pos_detail);
        // The row names a group of play styles, not a single one, so a style whose group matches
        // lends its icon to the whole group. The result is null when no style belongs to it.
        auto* style = BaseData::Category3().PlayerPlaystyle.find([&](auto& one) { return one->group_id == row.playstyle_group; });
        constexpr int kAnyGroup = 0;
        // Group 0 sets no condition on the style, so the icon stays hidden even if the table holds
        // a style with that group.
        mPlayStylePi->SetActive(style && row.playstyle_group != kAnyGroup);
        constexpr int kNoLevel = 0;
        // Guarded on its own, because style is dereferenced here and the line above only hides the
        // icon.
        if (style) mPlayStylePi->UpdateContents((*style)->playstyle_id, kNoLevel);
        mPlayStylePi->SetLevelActive(false);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mName, heading);
    ELEMENT(Summary, mSummary, span(1));
    ELEMENT(Label, mAbilityUpTitle, text("wear_common_buff"));
    ELEMENT(Label, mImproveNum);
    ELEMENT(Shared::PlayStyleBuff[kMostBuffs], mAbilityUpIconPi, span(.33f));
    ELEMENT(Label, mNoItemMsg, text("wear_detail_buff_random"), note);
    ELEMENT(Label, mSetEffectTitle, text("wear_common_set_ability_title"));
    ELEMENT(Shared::PlayStyleSkill, mSetEffectSkillData, span(.33f));
    ELEMENT(Shared::Ability[MAX_ABILITY_NUM], btnAbilities, span(.33f));
    ELEMENT(Button, mPosBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Set before the check below, which can leave early, so the button works on that path too.
        mView->mPosBtnPi->onClick = bind(this, &Scene::Close);
        auto& wear = mBuilder->mWearData;
        // Everything after this line dereferences the wear and its ssvWear, so a window without
        // them closes itself instead.
        if (!wear || !wear->ssvWear) return Close();
        mView->mName->SetText(wear->ssvWear->name);
        mView->mSummary->Show(wear);
        // Level 0 or less is shown as a text of its own instead of a number. With improveLv 3 and
        // lv_max 10, the caption is built from "3" and 10 and then put in parentheses.
        String level = wear->improveLv > 0 ? Format::text("{0}", wear->improveLv) : T("wear_common_improve_lv_none");
        mView->mImproveNum->SetText(Format::text("({0})", T("wear_icon_improve_lv", level, wear->ssvWear->lv_max)));
        ShowBuffs(mView->mAbilityUpIconPi, wear);
        mView->mNoItemMsg->SetActive(wear->buffDataList.empty());
        ShowSetEffect(wear);
    }

    // Fills the skill and the abilities of the set. Both share one lock: a wear without a set
    // effect is never locked, and a slot without content isn't either, whatever the state of the
    // set.
    void ShowSetEffect(const Ref<ClWearData>& wear) {
        // The set gives these only to a player who wears all of it.
        bool isLocked = wear->playerSetEffect && !IsEnableWearSetEffect(wear->playerSetEffect, wear);
        auto skill = wear->SSvPlayerSkill;
        mView->mSetEffectSkillData->SetSkill(skill ? skill->skill_id : 0);
        mView->mSetEffectSkillData->SetLocked(skill && isLocked);
        // The skill is captured by value, so the button keeps its own reference after this method
        // returns.
        mView->mSetEffectSkillData->mOnDetail = bind(this, [this, skill] { OpenSetEffect(skill); });
        // Runs over all slots, not over the list, so a slot for which the list has no ability is
        // reset to id 0 and unlocked.
        for (int i = 0; i < MAX_ABILITY_NUM; ++i) {
            auto ability = wear->SSvPlayerAbilityBaseList.get(i);
            mView->btnAbilities[i]->Set(ability ? ability->ability_id : 0);
            mView->btnAbilities[i]->SetLocked(ability && isLocked);
            // Passes no skill, so the window goes by the index. Each button captures its own copy
            // of i; a reference would dangle once the loop is over.
            mView->btnAbilities[i]->mOnDetail = bind(this, [this, i] { OpenSetEffect(nullptr, i); });
        }
    }

    // Explains the skill that the set gives, or without one the ability with this index.
    void OpenSetEffect(const Shared::Trait::Skill& skill, int abilityIndex = 0) {
        auto window = New<SetEffect::Builder>();
        window->mWearData = mBuilder->mWearData;
        window->mSkillBase = skill;
        window->mSelectEffectIndex = abilityIndex;
        window->AddScene();
    }
};

// ---- Looks

void Summary::Dress() {
    using namespace engine::kit;
    // The card keeps a fixed 165 by 220 on one side, and the facts beside it grow into the width
    // that is left.
    row(node(), {}, kMargin);
    put(node(), mIconPi);
    room(node(), {.width = 1, .growX = 1});
    sized(mIconPi, 165, 220);

    Node& facts = column(box(node()), {}, 6, TextAlign::UpperLeft);
    put(facts, mEffectTitle, mMainEffect, mSubEffect, mConditionTitle);
    room(facts, {.width = 1, .growX = 1});
    // Made after the labels have been put into the column, so that the icons of who can wear it
    // follow the caption of the condition.
    Node& wearers = row(box(facts), {}, 10, kLeft);
    put(wearers, mTypeIcon, mPosPi, mPlayStylePi);

    // The loops go over pointers to the elements, so that captions share one look and effects
    // another; a new label of either sort belongs in the matching list.
    for (auto* caption : {&mEffectTitle, &mConditionTitle}) say(*caption, 22, kFaint, kLeft);
    for (auto* effect : {&mMainEffect, &mSubEffect}) say(*effect, 28, kInk, kLeft);
    say(mTypeIcon, 24);
    say(mPosPi, 24);
    sized(mTypeIcon, 110, 40);
    sized(mPosPi, 90, 40);
    sized(mPlayStylePi, 60, 60);
}

SCREEN("Prefabs/AthleteDevelopment/win_accessory_details")

}  // namespace
}  // namespace Palvo::Scenes::Wear::Detail
