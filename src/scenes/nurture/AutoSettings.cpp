// What a run does while it goes on by itself: when it stops, and which cards it prefers.
#include "api/MasterMisc.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/BaseData.h"
#include "model/Context2.h"
#include "scenes/nurture/AutoCards.h"
#include "scenes/nurture/Cards.h"
#include "scenes/nurture/Run.h"
#include "shell/Webview.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::StarChallenge::Main::AutoSettingDialog {
namespace {

using AutoScheduling::Option;
using Kind = Ref<HttpRequest::Common::SSvNurtureCellInfoBase>;

void showHelp() {
    if (!Webview::ShowHelp(GameDef::MISC_HELP_URL_TYPE_EVENT_NURTURE_AUTO_SETTING))
        Webview::Show(Palvo::Base::ConstUrl::s_HELP_URL);
}

// A line of any of the three screens: its value is switched on and off, or stepped through.
struct SettingCell : Component, OwnLook {
    ELEMENT(CardPicture, mPicture);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Shared::TwoWaySwitch, mToggles);
    ELEMENT(Button, mLeftBtn);
    ELEMENT(Label, mValueTxt);
    ELEMENT(Button, mRightBtn);

    void Switch(const String& title, const String& keys, int value, const Callback<int>& chosen, bool isOffAndOn = false) {
        mTitleTxt->SetText(title);
        mValueTxt.node()->parent()->SetActive(false);
        if (isOffAndOn) mToggles->SetOffAndOn(T(keys + "0"), T(keys + "1"));
        else mToggles->SetTexts(T(keys + "0"), T(keys + "1"));
        mToggles->SetSide(value);
        mToggles->mOnChosen = chosen;
    }

    void Step(const String& title, const String& value, const Callback<int>& step) {
        mTitleTxt->SetText(title);
        mValueTxt->SetText(value);
        mToggles->SetActive(false);
        mLeftBtn->onClick = unbound([step] { step(-1); });
        mRightBtn->onClick = unbound([step] { step(1); });
    }
    void Dress() override;
};

constexpr struct {
    Option option;
    const char* word;  // in the keys of its texts
} kSettings[] = {
    {Option::UseDeckSelect, "deck"},
    {Option::StopDays, "star_days"},
    {Option::SelectCard, "star_card_select"},
    {Option::StopCard, "star_card_stop"},
    {Option::VibrationNotice, "vibe"},
};
constexpr int kRows = int(std::size(kSettings));

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("auto_setting_title"));
    ELEMENT(SettingCell[kRows], mRows);
    ELEMENT(Button, mInfoBtn, text("auto_setting_help"), plain);
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        for (int i = 0; i < kRows; ++i) {
            mValues[i] = AutoOption(kSettings[i].option);
            mView->mRows[i]->mPicture->SetActive(false);
            ShowRow(i);
        }
        mView->mRows[0]->SetActive(!Context2::IsLockAutoDeckSelect);
        mView->mInfoBtn->onClick = [] { showHelp(); };
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
    }

    void ShowRow(int i) {
        constexpr int kStep = 10, kRound = 100;
        String keys = Format::text("auto_setting_{0}_", kSettings[i].word);
        if (kSettings[i].option != Option::StopDays) {
            bool isOffAndOn = kSettings[i].option != Option::UseDeckSelect;
            auto chosen = bind(this, [this, i](int side) { OnSelectToggle(i, side); });
            return mView->mRows[i]->Switch(T(keys + "title"), keys + "btn_", mValues[i], chosen, isOffAndOn);
        }
        mView->mRows[i]->Step(T(keys + "title"),
            T(mValues[i] ? "auto_setting_star_days_val" : "auto_setting_star_days_none", mValues[i]),
            bind(this, [this, i](int step) {
                mValues[i] = (mValues[i] + step * kStep + kRound) % kRound;
                ShowRow(i);
            }));
    }

    // Those about cards have pages of their own.
    void OnSelectToggle(int i, int side) {
        Option option = kSettings[i].option;
        mValues[i] = side;
        ShowRow(i);
        if (side == 0 || (option != Option::SelectCard && option != Option::StopCard)) return;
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
        CloseWith({}, mBuilder->mCloseCbFlg);
    }

    int mValues[kRows] = {};
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_autoplay_setting")

struct CardsView : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mDescriptionTxt, note, top);
    ELEMENT(List<SettingCell>, mList);
    ELEMENT(Button, mInfoBtn, text("auto_setting_help"), plain);

    void Explain(const String& keys) {
        mTitleTxt->SetText(T(keys + "title"));
        mDescriptionTxt->SetText(T(keys + "desc"));
        mInfoBtn->onClick = [] { showHelp(); };
    }
};

Kind kindOf(int type) {
    return BaseData::NurtureCellInfo().where([&](auto& kind) { return kind->cell_type == type; }).get(0);
}

bool isAllZero(const Array<int>& values) {
    return !values.find([](int value) { return value != 0; });
}

}  // namespace

namespace SelectCardSetting {
namespace {

class Scene : public Screen<Builder, CardsView> {
    void Show() override {
        mTypes = AutoScheduling::StarAutoSelectCardPriority().map([&](int type) { return mChoices.contains(type) ? type : 0; });
        mView->Explain("auto_star_select_card_setting_");
        mView->mList.Show(mTypes, bind(this, [this](SettingCell& cell, int& type, int slot) {
            Kind kind = kindOf(type);
            cell.mPicture->mCard->SetCardImage(kind);
            cell.Step(Format::text("{0}", slot + 1), kind ? kind->name : T("auto_star_select_card_setting_none"),
                bind(this, [this, slot](int step) { Step(slot, step); }));
        }));
    }

    // Past the cards that stand in other slots.
    void Step(int slot, int step) {
        int index = mChoices.indexOf(std::exchange(mTypes[slot], 0));
        do index = (index + step + mChoices.size()) % mChoices.size();
        while (index != 0 && mTypes.contains(mChoices[index]));
        mTypes[slot] = mChoices[index];
        mView->mList->Refresh();
    }

    void OnBack2PreviousScene() override {
        AutoScheduling::SetStarAutoSelectCardPriority(mTypes);
        if (isAllZero(mTypes)) SetAutoOption(Option::SelectCard, 0);
        Screen::OnBack2PreviousScene();
    }

    const Array<int> mChoices = {GameDef::EVENT_NURTURE_MAP_CELL_TYPE_NONE, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_NORMAL,
        GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_HARD, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_CONDITION_UP,
        GameDef::EVENT_NURTURE_MAP_CELL_TYPE_PLAYABLE_NUM_UP, GameDef::EVENT_NURTURE_MAP_CELL_TYPE_COMBINATION_UP};
    Array<int> mTypes;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_autoplay_precedence_card", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace SelectCardSetting

namespace StopCardSetting {
namespace {

// Training and national matches are never a reason to stop.
constexpr int kFirstType = GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_CHALLENGE;

class Scene : public Screen<Builder, CardsView> {
    void Show() override {
        std::fill_n(mMarks.begin(), kFirstType - 1, 0);
        mView->Explain("auto_star_stop_card_setting_");
        auto kinds = BaseData::NurtureCellInfo().where(
            [&](auto& kind) { return kind->cell_type >= kFirstType && kind->cell_type <= mMarks.size(); });
        mView->mList.Show(kinds, bind(this, &Scene::Fill));
    }

    void Fill(SettingCell& cell, HttpRequest::Common::SSvNurtureCellInfoBase& kind) {
        int index = kind.cell_type - 1;
        cell.mPicture->mCard->SetCardImage(&kind);
        cell.mPicture->mCard->SetHideCover(!mMarks[index]);
        cell.Switch(kind.name, "auto_star_stop_card_setting_", mMarks[index], bind(this, [this, index](int side) {
            mMarks[index] = side;
            mView->mList->Refresh();
        }));
    }

    void OnBack2PreviousScene() override {
        AutoScheduling::SetStarAutoStopCardTarget(mMarks);
        if (isAllZero(mMarks)) SetAutoOption(Option::StopCard, 0);
        Screen::OnBack2PreviousScene();
    }

    Array<int> mMarks = AutoScheduling::StarAutoStopCardTarget();
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_autoplay_select_card", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace StopCardSetting

// ---- Looks

void SettingCell::Dress() {
    using namespace engine::kit;
    constexpr float kWidth = 330;
    put(row(plate(node(), kPanel), {.left = 14, .right = 10, .y = 10}), mPicture, mTitleTxt, mToggles);
    mTitleTxt->SetStyle(text(24, kInk, kLeft, true));
    room(*mTitleTxt.node(), {.width = 100, .growX = 1});
    room(*mToggles.node(), {.width = kWidth, .minWidth = kWidth, .growX = 0});
    room(put(row(box(node())), mLeftBtn, mValueTxt, mRightBtn),
        {.width = kWidth, .height = 64, .minWidth = kWidth, .minHeight = 64, .growX = 0});
    face(mLeftBtn, "chevron-left", 64);
    face(mRightBtn, "chevron-right", 64);
    say(mValueTxt, 24, kInk);
    room(*mValueTxt.node(), {.width = 150, .height = 64, .growX = 1});
}

}  // namespace Palvo::Scenes::StarChallenge::Main::AutoSettingDialog
