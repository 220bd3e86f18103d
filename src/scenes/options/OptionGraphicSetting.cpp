// Quality and speed of the picture: a preset, or each setting by itself.
#include "engine/Clock.h"
#include "engine/space/Quality.h"
#include "framework/Options.h"
#include "model/open/Options.h"
#include "scenes/options/OptionScreen.h"
#include "shell/Boot.h"
#include "widgets/CursorSet.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::OptionGraphicSetting {
namespace {

using Option::Manager;
using Preset = Manager::SettingType;
using ResolutionType = Manager::ResolutionType;

// These values index kRows, mDetailCell and both Levels arrays, and the numbers in kPresets follow
// the same order. A new row therefore needs its place in all of them. kDetails must stay last,
// since it is the number of rows.
enum Detail { Resolution, MatchFps, UIFps, Lod, PostProcess, Vignette, GoalNet, kDetails };
using Levels = std::array<int, kDetails>;

// The options count resolutions from the highest, and the screen from the lowest. This turns either into the other.
int turned(int resolution) { return int(ResolutionType::Low) - resolution; }

// In the order of Preset.
constexpr struct {
    const char *name, *info;
    Levels levels;  // resolution, frame rates of match and UI, models, effects, vignette, net
} kPresets[] = {
    {"option_graphic_setting_lv_custom", "option_graphic_setting_info_custom", {}},
    {"option_graphic_setting_lv_low", "option_graphic_setting_info_low", {0, 0, 0, 0, 0, 0, 0}},
    {"option_graphic_setting_lv_middle", "option_graphic_setting_info_middle", {1, 0, 0, 0, 0, 0, 1}},
    {"option_graphic_setting_lv_high", "option_graphic_setting_info_high", {2, 1, 1, 1, 1, 1, 1}},
};

// In the order of Detail. Names that are left out are null, and the first null ends the list: the
// frame rates have two names, so their highest level is 1.
constexpr struct {
    const char* name;
    std::array<const char*, 3> levels;  // a setting without any is switched on and off
} kRows[kDetails] = {
    {"option_graphic_setting_subtitle_resolution",
        {"option_graphic_setting_resolution_low", "option_graphic_setting_resolution_middle",
            "option_graphic_setting_resolution_high"}},
    {"option_graphic_setting_subtitle_match_fps", {"option_graphic_setting_fps_30", "option_graphic_setting_fps_60"}},
    {"option_graphic_setting_subtitle_ui_fps", {"option_graphic_setting_fps_30", "option_graphic_setting_fps_60"}},
    {"option_graphic_setting_subtitle_lod", {"option_graphic_setting_low", "option_graphic_setting_high"}},
    {"option_graphic_setting_subtitle_post_process", {}},
    {"option_graphic_setting_subtitle_vignette", {}},
    {"option_graphic_setting_subtitle_goal_net", {}},
};

struct PresetCell : Component {
    ELEMENT(Label, mTextSubTitle, text("option_graphic_setting_subtitle"), span(.4f));
    ELEMENT(Button, mBtnMinus, text("option_graphic_setting_minus"), span(.15f));
    ELEMENT(Label, mTextLevel, span(.3f));
    ELEMENT(Button, mBtnPlus, text("option_graphic_setting_plus"), span(.15f));
    ELEMENT(Label, mTextInfo, span(.74f));
    ELEMENT(Shared::CursorSet, mCursorSet, span(.26f));
};

// Carries the controls for both kinds of row. SetUpRow() leaves either the buttons with the level
// or the switch active, never both.
struct DetailCell : Component {
    ELEMENT(Label, mTextSubTitle, span(.4f));
    ELEMENT(Button, mBtnMinus, text("option_graphic_setting_minus"), span(.15f));
    ELEMENT(Label, mTextLevel, span(.3f));
    ELEMENT(Button, mBtnPlus, text("option_graphic_setting_plus"), span(.15f));
    ELEMENT(Shared::TwoWaySwitch, mToggles, span(.6f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTextTitle, text("option_graphic_setting_title"));
    ELEMENT(PresetCell, mMainCell);
    ELEMENT(Label, mTextDetailTitle, text("option_graphic_setting_detailtitle"));
    ELEMENT(DetailCell[kDetails], mDetailCell);
    ELEMENT(Button, mBtnInit, text("option_graphic_setting_init"));
    ELEMENT(Button, mBtnOk, text("common_ok"), filled);
};

// Works on copies of the options and writes them back only in Save(). Choices pass through
// ChoosePreset() or ChooseDetail(), which mark the screen as changed and call Refresh().
class Scene : public OptionScreen<Builder, View> {
    void Show() override {
        Manager& options = *Manager::Instance();
        mPreset = int(options.OptionSettingType());
        // Everything becomes a level counted from 0. A stored resolution of Low gives 0, the first
        // name in its row; a frame rate gives 1 if it is 60 and 0 otherwise.
        mLevels = {
            turned(int(options.Resolution())),
            options.FrameRateMatch() == 60,
            options.FrameRateSim() == 60,
            options.MatchHighLOD() != 0,
            options.MatchPostProcess() != 0,
            options.MatchVignette() != 0,
            options.MatchGoalNet() != 0,
        };
        // Custom starts from the stored levels, whatever preset is stored. The copy is made before
        // Refresh() clears unsupported rows, which it does again whenever Custom is shown.
        mCustom = mLevels;

        auto& cell = *mView->mMainCell;
        cell.mCursorSet->CreateCursor(int(std::size(kPresets)));
        // No range check here or in ChoosePreset(): Refresh() disables the button at either end,
        // which keeps the index inside kPresets.
        cell.mBtnMinus->onClick = bind(this, [this] { ChoosePreset(mPreset - 1); });
        cell.mBtnPlus->onClick = bind(this, [this] { ChoosePreset(mPreset + 1); });
        for (int i = 0; i < kDetails; ++i) SetUpRow(*mView->mDetailCell[i], i);

        // A reset is a choice like any other: it selects Middle, and the options change only with
        // OK.
        mView->mBtnInit->onClick = bind(this, [this] {
            QuickDialog2Btn(T("option_graphic_setting_init_info"), bind(this, [this] { ChoosePreset(int(Preset::Middle)); }));
        });
        mView->mBtnOk->onClick = bind(this, &Scene::Save);
        Refresh();
    }

    void SetUpRow(DetailCell& cell, int i) {
        bool hasLevels = kRows[i].levels[0];
        cell.mTextSubTitle->SetText(T(kRows[i].name));
        cell.mBtnMinus->SetActive(hasLevels);
        cell.mTextLevel->SetActive(hasLevels);
        cell.mBtnPlus->SetActive(hasLevels);
        cell.mToggles->SetActive(!hasLevels);
        cell.mToggles->SetOffAndOn(T("option_graphic_setting_onoff_off"), T("option_graphic_setting_onoff_on"));

        // The level is read at the tap, not when the row is set up, so each tap counts from what
        // is shown then.
        cell.mBtnMinus->onClick = bind(this, [this, i] { ChooseDetail(i, mLevels[i] - 1); });
        cell.mBtnPlus->onClick = bind(this, [this, i] { ChooseDetail(i, mLevels[i] + 1); });
        cell.mToggles->mOnChosen = bind(this, [this, i](int level) { ChooseDetail(i, level); });
    }

    void ChoosePreset(int preset) {
        mPreset = preset;
        // Custom has only zeros in kPresets, so its levels must come from mCustom.
        mLevels = Preset(preset) == Preset::Custom ? mCustom : kPresets[preset].levels;
        mIsDirty = true;
        Refresh();
    }

    // Turns what is shown into the preset Custom, with one row changed. mCustom learns only this row, since it keeps what the user
    // has chosen himself: that is what he finds if he goes to another preset and comes back.
    void ChooseDetail(int row, int level) {
        // Level 0 is let through even without support. A refusal returns before any assignment, so
        // preset, levels and mIsDirty stay as they were.
        if (level > 0 && !IsSupported(row)) return QuickDialog(T("option_graphic_setting_hardware_not_support_info"));
        mPreset = int(Preset::Custom);
        // Example: under High, lowering the resolution from 2 to 1 shows Custom with the other
        // rows still at High's levels, while mCustom takes over just the 1.
        mLevels[row] = mCustom[row] = level;
        mIsDirty = true;
        Refresh();
    }

    static bool IsSupported(int row) {
        if (row == PostProcess) return engine::IsHardwareSupportPostProcessing();
        if (row == Vignette) return engine::IsHardwareSupportVignetteMask();
        return true;
    }

    // Clears unsupported rows first, so that the cells show 0 and Save() stores 0 for them, even
    // if a preset such as High asks for 1. mCustom is left alone.
    void Refresh() {
        for (int i = 0; i < kDetails; ++i)
            if (!IsSupported(i)) mLevels[i] = 0;

        auto& cell = *mView->mMainCell;
        cell.mTextLevel->SetText(T(kPresets[mPreset].name));
        cell.mTextInfo->SetText(T(kPresets[mPreset].info));
        cell.mCursorSet->SetCursor(mPreset);
        cell.mBtnMinus->SetInteractable(mPreset > 0);
        cell.mBtnPlus->SetInteractable(mPreset < int(Preset::High));
        for (int i = 0; i < kDetails; ++i) ShowLevel(*mView->mDetailCell[i], i, mLevels[i]);
    }

    static void ShowLevel(DetailCell& cell, int row, int level) {
        auto& names = kRows[row].levels;
        size_t next = size_t(level) + 1;
        if (names[0]) cell.mTextLevel->SetText(T(names[level]));
        cell.mBtnMinus->SetInteractable(level > 0);
        // The size is tested before the name is read. Resolution at level 2 gives next = 3, which
        // is past the array; a frame rate at level 1 gives next = 2, whose name is null. Both
        // disable the button.
        cell.mBtnPlus->SetInteractable(next < names.size() && names[next]);
        cell.mToggles->SetSide(level);
    }

    void Save() {
        Manager& options = *Manager::Instance();
        options.SetOptionSettingType(Preset(mPreset));
        // turned() is its own inverse, so the call that read the resolution also writes it: level
        // 0 becomes Low again.
        options.SetResolution(ResolutionType(turned(mLevels[Resolution])));
        options.SetFrameRateMatch(mLevels[MatchFps] ? 60 : 30);
        options.SetFrameRateSim(mLevels[UIFps] ? 60 : 30);
        options.SetMatchHighLOD(mLevels[Lod]);
        options.SetMatchPostProcess(mLevels[PostProcess]);
        options.SetMatchVignette(mLevels[Vignette]);
        options.SetMatchGoalNet(mLevels[GoalNet]);

        // A match sets its own frame rate when it begins.
        Clock::SetTargetFrameRate(options.FrameRateSim());
        // Comes after SetResolution(), because the new resolution is not passed here.
        ApplyScreenResolution();
        Leave();
    }

    String question() const override { return T("option_graphic_setting_back_info"); }

    // Index into kPresets and the value of Preset at once; 0 is Custom.
    int mPreset = 0;
    Levels mLevels{};  // of all rows, as the screen shows them
    Levels mCustom{};  // what the preset Custom brings: the stored levels, and what the user has chosen since row by row
};

SCREEN("Prefabs/Option/option_graphic", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::OptionGraphicSetting
