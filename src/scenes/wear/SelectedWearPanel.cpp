#include "scenes/wear/SelectedWearPanel.h"

#include "api/ColorDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ext/Wear.h"
#include "scenes/wear/WearViews.h"

namespace Palvo::Scenes::Wear::Equip {

using namespace HttpRequest;
using namespace engine::kit;

constexpr int kNoParameter = 0;  // the type in lines that stay empty: the wear raises fewer parameters than there are lines

void StatusSet::Set(const ParamGain& shown, int wornGain) {
    if (shown.type == kNoParameter) return SetText("");
    String value = shown.gain == 0 ? String("0") : T("wear_param", shown.gain);  // "0", but "+5"
    if (shown.gain > wornGain) value = ColorExt::color(value + "▲", ColorDef::TextColor_Blue);
    if (shown.gain < wornGain) value = ColorExt::color(value + "▼", ColorDef::TextColor_Pink);
    SetText(GetParamNameFromType(shown.type) + " " + value);
}

void StatusSet::SetNone(int wornGain) {
    String none = T("wear_common_param_up_none");
    SetText(wornGain > 0 ? ColorExt::color(none + "▼", ColorDef::TextColor_Pink) : none);
}

void PanelParam::Show(const String& title, const Ref<ClWearData>& wear, const Wearer& player) {
    auto row = wear ? wear->ssvWear : nullptr;  // none where nothing is worn: then there is no `wear`, or one without a row
    mTitle->SetText(title);
    mEmptyPlace->SetActive(false);
    facts().SetActive(true);

    mNameTxt->SetText(row ? row->name : T("wear_none_worn"));
    mMainTxt->SetText(OrNone(row ? row->main_eff_info : ""));
    mSubTxt->SetText(OrNone(row ? row->sub_eff_info : ""));
    ShowSetEffect(row ? wear : nullptr, player);
}

void PanelParam::ShowSetEffect(const Ref<ClWearData>& wear, const Wearer& player) {
    bool hasSet = wear && wear->hasSetEffect();
    bool isActive = hasSet && IsEnableWearSetEffect(player, wear);

    Array<String> names = {""};  // the first is that of the skill, even if there is none
    if (hasSet) {
        if (wear->SSvPlayerSkill) names[0] = wear->SSvPlayerSkill->name;
        for (auto& ability : wear->SSvPlayerAbilityBaseList) names.add(ability ? ability->name : "");
    }

    Color inactive = wear ? ColorDef::TextColor_Gray : kWhite;  // white where there is no gear at all
    for (int i = 0; i < mSetEffectTxts.size(); ++i) {
        String name = names.get(i);
        mSetEffectTxts[i]->SetText(OrNone(name));
        mSetEffectTxts[i]->SetColor(isActive && !name.empty() ? ColorDef::TextColor_Blue : inactive);
    }
}

void PanelParam::ShowGains(const Gains& gains, const Gains& worn) {
    bool hasGains = gains[0].type != kNoParameter;
    for (int i = 0; i < WEAR_STATUS_MAX; ++i) {
        int wornGain = worn[size_t(i)].gain;
        if (hasGains) mParamList[i]->Set(gains[size_t(i)], wornGain);
        else if (i < WEAR_STATUS_MAX / 2) mParamList[i]->SetNone(wornGain);  // the upper half says "none", the lower is empty
        else mParamList[i]->SetText("");
    }
}

void PanelParam::AskToChoose(const String& title) {
    mTitle->SetText(title);
    facts().SetActive(false);
    mEmptyPlace->SetActive(true);
    mEmptyPlace->Say("suitcase", T("wear_no_select"));
}

void SelectedWearPanel::PopulateData(const Ref<ClWearData>& worn, const Ref<ClWearData>& chosen, const Wearer& player) {
    using Gains = PanelParam::Gains;
    auto skillsOf = [](const Ref<ClWearData>& wear) { return wear ? wear->GetPlayerSkillBaseList() : Skills(0); };
    auto wornSkills = skillsOf(worn);
    auto chosenSkills = skillsOf(chosen);

    // GetWearParamUpString() gives no text, but what the gear adds to each parameter. Both sides list them in the order of the worn
    // gear. If the chosen gear raises none at all, it says so, and doesn't list those of the worn gear with a 0 each.
    Gains before = GetWearParamUpString(wornSkills);
    Gains after = chosenSkills.empty() ? Gains() : GetWearParamUpString(chosenSkills, wornSkills);

    mPanelBfore->Show(T("wear_title_before"), worn, player);
    mPanelBfore->ShowGains(before, before);  // compared with itself, so that it has no arrows

    String title = T("wear_title_after");
    if (!chosen || !chosen->ssvWear) return mPanelAfter->AskToChoose(title);
    mPanelAfter->Show(title, chosen, player);
    mPanelAfter->ShowGains(after, before);
}

// ---- Looks

static void writeLine(Node& parent, const engine::ElementBase& label, float size, Color color, bool isBold = kRegular) {
    put(parent, label);
    say(label, size, color, kLeft, isBold);
    constexpr float kLeading = 7;  // room between two lines
    room(*label.node(), {.width = 1, .height = size + kLeading, .growX = 1});
}

// A value behind a few words on what it is.
static void writeFact(Node& parent, const engine::ElementBase& caption, const engine::ElementBase& value, Color color) {
    constexpr float kCaption = 62;
    Node& line = row(box(parent), {}, 6, kLeft);
    room(line, {.width = 1, .growX = 1});
    writeLine(line, caption, 18, kSoft);
    room(*caption.node(), {.width = kCaption, .minWidth = kCaption, .growX = 0});
    writeLine(line, value, 21, color);
}

void PanelParam::Dress() {
    column(plate(node(), kRaised), {.x = 14, .y = 10}, 2, TextAlign::UpperLeft);
    room(node(), {.width = 1, .growX = 1, .growY = 0});  // as high as the other panel, but no higher
    writeLine(node(), mTitle, 20, kGold, kBold);
    put(node(), mEmptyPlace);
    room(*mEmptyPlace.node(), {.width = 1, .height = 120, .growX = 1, .growY = 1});  // fills the panel

    Node& facts = column(box(node(), "Facts"), {}, 2, TextAlign::UpperLeft);
    room(facts, {.width = 1, .growX = 1});
    writeLine(facts, mNameTxt, 26, kWhite, kBold);
    writeFact(facts, mMainTitle, mMainTxt, kWhite);
    writeFact(facts, mSubTitle, mSubTxt, kSoft);

    constexpr float kCorners = 8, kNoGap = 0;
    Node& gains = column(plate(box(facts, "Gains"), kPlate, kCorners), {.x = 8, .y = 4}, kNoGap);
    room(gains, {.width = 1, .growX = 1});
    for (int i = 0; i < WEAR_STATUS_MAX; i += 2) {
        Node& pair = row(box(gains), {}, 6);
        room(pair, {.width = 1, .growX = 1});
        writeLine(pair, mParamList[i], 19, kWhite);
        writeLine(pair, mParamList[i + 1], 19, kWhite);
    }

    writeLine(facts, mCombo, 18, kSoft, kBold);
    for (auto& effect : mSetEffectTxts) writeLine(facts, effect, 19, kWhite);
}

void SelectedWearPanel::Dress() {
    row(node(), {}, kGap, TextAlign::UpperCenter);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    put(node(), mPanelBfore, mPanelAfter);
}

}  // namespace Palvo::Scenes::Wear::Equip
