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

void StatusSet::Set(const ParamGain& shown, int compared) {
    if (shown.type == 0) return SetText("");
    String value = shown.gain == 0 ? String("0") : T("wear_param", shown.gain);
    if (shown.gain > compared) value = ColorExt::color(value + "▲", ColorDef::TextColor_Blue);
    if (shown.gain < compared) value = ColorExt::color(value + "▼", ColorDef::TextColor_Pink);
    SetText(GetParamNameFromType(shown.type) + " " + value);
}

void PanelParam::Show(const String& title, const Ref<ClWearData>& wear, const Wearer& player, const String& none) {
    auto row = wear ? wear->ssvWear : nullptr;
    auto orNone = [&](const String& effect) { return row ? OrNone(effect) : String(""); };
    mTitle->SetText(title);
    mEmptyPlace->SetActive(!row);
    mEmptyPlace->Say("suitcase", none);
    mNameTxt->node().parent()->SetActive(bool(row));
    mNameTxt->SetText(row ? row->name : String(""));
    mMainTxt->SetText(orNone(row ? row->main_eff_info : ""));
    mSubTxt->SetText(orNone(row ? row->sub_eff_info : ""));

    Array<String> names = {""};
    if (row && wear->hasSetEffect()) {
        if (wear->SSvPlayerSkill) names[0] = wear->SSvPlayerSkill->name;
        for (auto& ability : wear->SSvPlayerAbilityBaseList) names.add(ability ? ability->name : "");
    }
    bool isActive = row && wear->hasSetEffect() && IsEnableWearSetEffect(player, wear);
    bool hasSetEffect = bool(names.find([](auto& name) { return !name.empty(); }));
    for (int i = 0; i < mSetEffectTxts.size(); ++i) {
        mSetEffectTxts[i]->SetText(i > 0 && !hasSetEffect ? String("") : orNone(names.get(i)));  // one "None" for all
        mSetEffectTxts[i]->SetColor(isActive && !names.get(i).empty() ? ColorDef::TextColor_Blue : ColorDef::TextColor_Gray);
    }
}

void PanelParam::ShowGains(const Gains& gains, const Gains& compared) {
    for (int i = 0; i < WEAR_STATUS_MAX; ++i) mParamList[i]->Set(gains[size_t(i)], compared[size_t(i)].gain);
    if (gains[0].type == 0) mParamList[0]->SetText(T("wear_common_param_up_none"));
}

void SelectedWearPanel::PopulateData(const Ref<ClWearData>& worn, const Ref<ClWearData>& chosen, const Wearer& player) {
    auto skillsOf = [](const Ref<ClWearData>& wear) { return wear ? wear->GetPlayerSkillBaseList() : Skills(0); };
    auto before = GetWearParamUpString(skillsOf(worn));
    mPanelBfore->Show(T("wear_title_before"), worn, player, T("wear_none_worn"));
    mPanelBfore->ShowGains(before, before);
    mPanelAfter->Show(T("wear_title_after"), chosen, player, T("wear_no_select"));
    mPanelAfter->ShowGains(GetWearParamUpString(skillsOf(chosen), skillsOf(worn)), before);
}

// ---- Looks

static void writeLine(Node& parent, const engine::ElementBase& label, float size, Color color, bool isBold = false) {
    put(parent, label);
    say(label, size, color, kLeft, isBold);
    room(*label.node(), {.width = 1, .height = size + 7, .growX = 1});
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
    room(node(), {.width = 1, .growX = 1, .growY = 0});  // as high as its neighbour
    writeLine(node(), mTitle, 20, kGold, true);
    put(node(), mEmptyPlace);

    Node& facts = column(box(node(), "Facts"), {}, 2, TextAlign::UpperLeft);
    room(facts, {.width = 1, .growX = 1});
    writeLine(facts, mNameTxt, 26, kWhite, true);
    writeFact(facts, mMainTitle, mMainTxt, kWhite);
    writeFact(facts, mSubTitle, mSubTxt, kSoft);

    Node& gains = column(plate(box(facts, "Gains"), kPlate, 8), {.x = 8, .y = 4}, 0);
    room(gains, {.width = 1, .growX = 1});
    for (int i = 0; i < WEAR_STATUS_MAX; i += 2) {
        Node& pair = row(box(gains), {}, 6);
        room(pair, {.width = 1, .growX = 1});
        writeLine(pair, mParamList[i], 19, kWhite);
        writeLine(pair, mParamList[i + 1], 19, kWhite);
    }

    writeLine(facts, mCombo, 18, kSoft, true);
    for (auto& effect : mSetEffectTxts) writeLine(facts, effect, 19, kWhite);
}

void SelectedWearPanel::Dress() {
    put(row(node(), {}, kGap, TextAlign::UpperCenter), mPanelBfore, mPanelAfter);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
}

}  // namespace Palvo::Scenes::Wear::Equip
