// What a run does while it goes on by itself: when it stops, and which cards it prefers.
#include "model/Context2.h"
#include "scenes/nurture/AutoCards.h"
#include "scenes/nurture/Run.h"
#include "scenes/nurture/SettingCell.h"

namespace Palvo::Scenes::StarChallenge::Main::AutoSettingDialog {
namespace {

using AutoScheduling::Option;

constexpr struct {
    Option option;
    const char *title, *left, *right;
} kSettings[] = {
    {Option::UseDeckSelect, "auto_setting_deck_title", "auto_setting_deck_btn_0", "auto_setting_deck_btn_1"},
    {Option::StopDays, "auto_setting_star_days_title"},
    {Option::SelectCard, "auto_setting_star_card_select_title", "auto_setting_star_card_select_btn_0",
        "auto_setting_star_card_select_btn_1"},
    {Option::StopCard, "auto_setting_star_card_stop_title", "auto_setting_star_card_stop_btn_0",
        "auto_setting_star_card_stop_btn_1"},
    {Option::VibrationNotice, "auto_setting_vibe_title", "auto_setting_vibe_btn_0", "auto_setting_vibe_btn_1"},
};
constexpr int kRows = int(std::size(kSettings));

// Settings about cards open a page of their own.
constexpr bool hasPage(Option option) { return option == Option::SelectCard || option == Option::StopCard; }

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("auto_setting_title"));
    ELEMENT(SettingCell[kRows], mRows);
    ELEMENT(Button, mInfoBtn, text("auto_setting_help"));
    ELEMENT(Button, mOkBtn, text("common_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        for (int i = 0; i < kRows; ++i) {
            mValues[i] = AutoOption(kSettings[i].option);
            mView->mRows[i]->mCard->SetActive(false);  // only rows about a card show one
            mView->mRows[i]->mInfoBtn->SetActive(!hasPage(kSettings[i].option));
            mView->mRows[i]->mInfoBtn->onClick = [] { ShowAutoHelp(); };
            ShowRow(i);

            bool isLocked = kSettings[i].option == Option::UseDeckSelect && Context2::IsLockAutoDeckSelect;
            mView->mRows[i]->SetActive(!isLocked);
        }
        mView->mInfoBtn->onClick = [] { ShowAutoHelp(); };
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
    }

    void ShowRow(int i) {
        constexpr int kStep = 10;
        constexpr int kBeyondLast = 100;  // the day at which the choice begins again with none
        auto& setting = kSettings[i];
        SettingCell& row = *mView->mRows[i];
        if (setting.option != Option::StopDays) {
            // The deck is a choice between two. All others are switched off or on.
            if (setting.option == Option::UseDeckSelect) row.mToggles->SetTexts(T(setting.left), T(setting.right));
            else row.mToggles->SetOffAndOn(T(setting.left), T(setting.right));
            return row.Switch(T(setting.title), mValues[i], bind(this, [this, i](int side) { OnSelectToggle(i, side); }));
        }

        row.Step(T(setting.title), T(mValues[i] ? "auto_setting_star_days_val" : "auto_setting_star_days_none", mValues[i]),
            bind(this, [this, i](int step) {
                mValues[i] = (mValues[i] + step * kStep + kBeyondLast) % kBeyondLast;
                ShowRow(i);
            }));
    }

    void OnSelectToggle(int i, int side) {
        Option option = kSettings[i].option;
        mValues[i] = side;
        ShowRow(i);
        if (side == 0 || !hasPage(option)) return;

        // The page takes the place of this window, which opens again when the user comes back.
        SaveValue();
        mBuilder->mRestartCbFlg();
        if (option == Option::SelectCard) New<SelectCardSetting::Builder>()->ChangeScene();
        else New<StopCardSetting::Builder>()->ChangeScene();
    }

    void SaveValue() {
        for (int i = 0; i < kRows; ++i) SetAutoOption(kSettings[i].option, mValues[i]);
    }

    void OnBack2PreviousScene() override {
        SaveValue();
        CloseWith(kNoResult, mBuilder->mCloseCbFlg);
    }

    int mValues[kRows] = {};  // of StopDays the day, or 0 for none; of all others the side that is chosen
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_autoplay_setting")

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::Main::AutoSettingDialog
