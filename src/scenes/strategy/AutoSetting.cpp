// What the game does while it plays on by itself: in the league, and in the tower, the arenas and the cup event. Nothing is
// stored before OK.
#include "api/MasterMatch.h"
#include "api/Match.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/AutoScheduling.h"
#include "model/Context2.h"
#include "model/ext/Lookups.h"
#include "model/open/Match.h"
#include "model/open/Strategy.h"
#include "model/open/Tower.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes {
namespace {

using AutoScheduling::AutoStatus, AutoScheduling::Option;
using enum AutoStatus;
using enum Option;

struct Setting {
    AutoStatus run;
    Option option;
    const char* word;  // in the keys of its texts
    int help;          // the page of the help that explains it
};
constexpr Setting kSettings[] = {
    {KLD_LEAGUE, UseDeckSelect, "deck", 4},
    {KLD_LEAGUE, StopWcc, "wcc", 7},
    {KLD_LEAGUE, StopIntlcFinal, "intlc_final", 15},
    {KLD_LEAGUE, StopCupSelect, "cup", 5},
    {KLD_LEAGUE, CupID, "cup_select", 10},
    {KLD_LEAGUE, StopR5Scout, "scout_r5", 8},
    {KLD_LEAGUE, VibrationNotice, "vibe", 6},
    {TOWER_PROGRESS, UseDeckSelect, "deck", 4},
    {TOWER_PROGRESS, StopProgress, "stop_progress", 6},
    {TOWER_PROGRESS, VibrationNotice, "vibe", 6},
    {TRIAL_TOWER_PROGRESS, UseDeckSelect, "deck", 4},
    {TRIAL_TOWER_PROGRESS, StopProgress, "stop_progress", 6},
    {TRIAL_TOWER_PROGRESS, VibrationNotice, "vibe", 6},
    {EVENT_ARENA, UseDeckSelect, "deck", 16},
    {EVENT_ARENA, RecoveryPoint, "recovery", 16},
    {EVENT_ARENA, VibrationNotice, "vibe", 16},
    {EVENT_DAILY_MATCH, UseDeckSelect, "deck", 18},
    {EVENT_DAILY_MATCH, VibrationNotice, "vibe", 18},
    {EVENT_MATCH, UseDeckSelect, "deck", 17},
    {EVENT_MATCH, StopSpecial, "stop_special", 17},
    {EVENT_MATCH, VibrationNotice, "vibe", 17},
    {EVENT_CCT, UseDeckSelect, "deck", 4},
    {EVENT_CCT, VibrationNotice, "vibe", 6},
};
constexpr int kCommonHelp = 3;  // the help page on automatic play; some events have one of their own
constexpr int kMostRows = 7;

Callback<> helpOn(int page) {
    return unbound([page] {
        bool hasPage = Webview::ShowHelp(page);
        if (!hasPage) Webview::Show(Palvo::Base::ConstUrl::s_HELP_URL);  // the help as a whole
    });
}

struct SettingCell : Component, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Button, mInfoBtn);
    ELEMENT(Shared::TwoWaySwitch, mToggles);
    ELEMENT(Node, mCup);
    ELEMENT(Label, mCupNameTxt);
    ELEMENT(Button, mCupSelectBtn, text("auto_setting_cup_select_btn"));
    int mValue = 0;

    void PopulateData(const Setting& setting) {
        auto words = [&](const char* end) { return T(Format::text("auto_setting_{0}_{1}", setting.word, end)); };
        bool isCup = setting.option == CupID;
        mValue = AutoScheduling::Get(setting.run, setting.option);

        mTitleTxt->SetText(words("title"));
        mInfoBtn->onClick = helpOn(setting.help);
        mToggles->SetActive(!isCup);
        mCup->SetActive(isCup);
        if (isCup) return;

        // The vibration is off or on. With any other setting, both sides do something.
        if (setting.option == VibrationNotice) mToggles->SetOffAndOn(words("btn_0"), words("btn_1"));
        else mToggles->SetTexts(words("btn_0"), words("btn_1"));
        mToggles->SetSide(mValue);
        mToggles->mOnChosen = bind(this, [this](int side) {
            mValue = side;
            mToggles->SetSide(side);
        });
        if (mValue != 1) mValue = 0;  // any other stored number marks neither side, and OK makes it a 0
    }

    void SetCupInfo(int cupId) {
        auto cup = HttpRequest::GetMatchCup(cupId);
        mValue = cupId;
        mCupNameTxt->SetText(cup ? cup->name : T("auto_setting_cup_select_non"));
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("auto_setting_title"));
    ELEMENT(Label, mInfoTxt, text("auto_setting_info"), note);
    ELEMENT(SettingCell[kMostRows], mRows);
    ELEMENT(Button, mInfoBtn, text("auto_setting_help"));
    ELEMENT(Button, mOkBtn, text("dialog_ok"), filled);
};

template <class Builder>
class SettingsWindow : public Screen<Builder, View> {
protected:
    void ShowRows(AutoStatus run, int help, bool hasFever = false) {
        auto& view = *this->mView;
        // Special matches come only in an event with a fever.
        mShown = Array<Setting>(std::begin(kSettings), std::end(kSettings)).where([&](auto& setting) {
            return setting.run == run && (setting.option != StopSpecial || hasFever);
        });
        FillSlots(view.mRows, mShown, [](SettingCell& cell, Setting& setting) { cell.PopulateData(setting); });
        view.mInfoBtn->onClick = helpOn(help);
        view.mOkBtn->onClick = bind(this, &SettingsWindow::OnClickOkBtn);
    }

    SettingCell& rowOf(Option option) const {
        auto* setting = mShown.find([&](auto& one) { return one.option == option; });
        return *this->mView->mRows[int(setting - mShown.begin())];
    }

    bool mStores = true;  // whether OK stores the settings

private:
    void OnClickOkBtn() {
        if (mStores)
            for (auto& setting : mShown) AutoScheduling::Set(setting.run, setting.option, rowOf(setting.option).mValue);
        this->mBuilder->mButtonOk();
        this->Close();
    }

    Array<Setting> mShown;
};

}  // namespace

namespace AutoSetting {
namespace {

class Scene : public SettingsWindow<Builder> {
    void Show() override {
        ShowRows(KLD_LEAGUE, kCommonHelp);
        rowOf(UseDeckSelect).SetActive(!Context2::IsLockAutoDeckSelect);
        SettingCell& row = rowOf(CupID);
        bool isOffered = mBuilder->mCupInfoList.find([&](auto& cup) { return cup->cup_id == row.mValue; });
        row.SetCupInfo(isOffered ? row.mValue : 0);
        row.mCupSelectBtn->onClick = bind(this, &Scene::OnClickCupSettingBtn);
    }

    void OnClickCupSettingBtn() {
        auto choice = New<AutoSetting_Cup::Builder>();
        choice->mCupInfoList = mBuilder->mCupInfoList;
        choice->mButtonSetting = bind(&rowOf(CupID), &SettingCell::SetCupInfo);
        choice->AddScene();
    }
};

SCREEN("Prefabs/Home/win_autoplay_setting")

}  // namespace
}  // namespace AutoSetting

namespace TowerAutoSetting {
namespace {

using Shared::Match::SceneMode;

constexpr struct Event {
    SceneMode mode;
    AutoStatus run;
    int help;
} kEvents[] = {
    {SceneMode::EventTower, TOWER_PROGRESS, kCommonHelp},
    {SceneMode::PvPArena, EVENT_ARENA, 16},
    {SceneMode::NpcArenaDaily, EVENT_DAILY_MATCH, 18},
    {SceneMode::NpcArenaEvent, EVENT_MATCH, 17},
    {SceneMode::PvPEventCCT, EVENT_CCT, kCommonHelp},
};

// While the choice of decks is locked, only its first option counts. This window goes on showing the row; the other two hide it.
class Scene : public SettingsWindow<Builder> {
    void Show() override {
        // Opened for any other match, the window shows the settings of the tower, and stores nothing.
        auto* found = std::ranges::find(kEvents, mBuilder->mSceneMode, &Event::mode);
        mStores = found != std::end(kEvents);
        const Event& event = mStores ? *found : kEvents[0];
        ShowRows(event.run, event.help, mBuilder->mIsEnableFever);
    }
};

SCREEN("Prefabs/EventTower/win_event_tower_autoplay_setting")

}  // namespace
}  // namespace TowerAutoSetting

namespace EventTrialTower::AutoSetting {
namespace {

class Scene : public SettingsWindow<Builder> {
    void Show() override {
        ShowRows(TRIAL_TOWER_PROGRESS, kCommonHelp);
        rowOf(UseDeckSelect).SetActive(!Context2::IsLockAutoDeckSelect);
    }
};

SCREEN("Prefabs/EventToweroftrials/win_event_eventtoweroftrials_autoplay_setting")

}  // namespace
}  // namespace EventTrialTower::AutoSetting

// ---- Looks

void SettingCell::Dress() {
    using namespace engine::kit;
    row(plate(node(), kPanel), {.x = 10, .y = 10});
    put(node(), mInfoBtn);
    mInfoBtn.node()->SetSiblingIndex(0);
    face(mInfoBtn, "question", 52);
    mTitleTxt->SetStyle(text(23, kInk, kLeft, kBold));
    room(*mTitleTxt.node(), {.width = 200, .growX = 1});
    room(*mToggles.node(), {.width = 300, .minWidth = 300, .growX = 0});
    room(put(row(*mCup.node()), mCupNameTxt, mCupSelectBtn),
        {.width = 300, .height = 64, .minWidth = 300, .minHeight = 64, .growX = 0});
    say(mCupNameTxt, 22, kInk);
    room(*mCupNameTxt.node(), {.width = 150, .growX = 1});
    sized(mCupSelectBtn, 140, 64);
}

}  // namespace Palvo::Scenes
