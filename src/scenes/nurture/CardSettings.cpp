// Two pages for a run that goes on by itself: which cards it prefers, and at which it stops.
#include "api/MasterMisc.h"
#include "model/BaseData.h"
#include "scenes/nurture/AutoCards.h"
#include "scenes/nurture/Run.h"
#include "scenes/nurture/SettingCell.h"

namespace Palvo::Scenes::StarChallenge::Main::AutoSettingDialog {
namespace {

using AutoScheduling::Option;
using Kind = Ref<HttpRequest::Common::SSvNurtureCellInfoBase>;

Kind kindOf(int type) {
    return BaseData::NurtureCellInfo().where([&](auto& kind) { return kind->cell_type == type; }).get(0);
}

constexpr int kOptionOff = 0;

bool isAllZero(const Array<int>& values) {
    return !values.find([](int value) { return value != 0; });
}

}  // namespace

namespace SelectCardSetting {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("auto_star_select_card_setting_title"));
    ELEMENT(Label, mDescriptionTxt, text("auto_star_select_card_setting_desc"), note, top);
    ELEMENT(List<SettingCell>, mList);
    ELEMENT(Button, mInfoBtn, text("auto_setting_help"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // A stored type that can't be chosen here counts as none.
        mTypes = AutoScheduling::StarAutoSelectCardPriority().map([&](int type) { return mChoices.contains(type) ? type : 0; });
        mView->mInfoBtn->onClick = [] { ShowAutoHelp(); };
        mView->mList.Show(mTypes, bind(this, [this](SettingCell& cell, int& type, int slot) {
            Kind kind = kindOf(type);
            cell.mCard->Show(kind, slot + 1);
            constexpr const char* kNoTitle = "";
            cell.Step(kNoTitle, kind ? kind->name : T("auto_star_select_card_setting_none"),
                bind(this, [this, slot](int step) { ChangeCard(slot, step); }));
        }));
    }

    // Passes over the cards that stand in other slots. Only "none" may stand in several.
    void ChangeCard(int slot, int step) {
        constexpr int kNone = 0;  // its place among the choices
        int index = mChoices.indexOf(mTypes[slot]);
        mTypes[slot] = mChoices[kNone];  // so that the search below finds only the cards of other slots
        do {
            index = (index + step + mChoices.size()) % mChoices.size();
        } while (index != kNone && mTypes.contains(mChoices[index]));
        mTypes[slot] = mChoices[index];
        mView->mList->Refresh();
    }

    void OnBack2PreviousScene() override {
        AutoScheduling::SetStarAutoSelectCardPriority(mTypes);
        if (isAllZero(mTypes)) SetAutoOption(Option::SelectCard, kOptionOff);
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

// The first type of card that can stop a run. The types before it, which are training and national matches, never do.
constexpr int kFirstType = GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_CHALLENGE;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("auto_star_stop_card_setting_title"));
    ELEMENT(Label, mDescriptionTxt, text("auto_star_stop_card_setting_desc"), note, top);
    ELEMENT(List<SettingCell>, mList);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        std::fill_n(mStops.begin(), kFirstType - 1, 0);  // whatever was stored for the types before kFirstType
        auto kinds = BaseData::NurtureCellInfo().where(
            [&](auto& kind) { return kind->cell_type >= kFirstType && kind->cell_type <= mStops.size(); });
        mView->mList.Show(kinds, bind(this, &Scene::Fill));
    }

    void Fill(SettingCell& cell, HttpRequest::Common::SSvNurtureCellInfoBase& kind) {
        int index = kind.cell_type - 1;
        cell.mCard->Show(&kind);
        cell.mCard->mPicture->mCard->SetHideCover(!mStops[index]);  // covers those at which the run goes on
        cell.mToggles->SetTexts(T("auto_star_stop_card_setting_0"), T("auto_star_stop_card_setting_1"));
        cell.Switch(kind.name, mStops[index], bind(this, [this, index](int side) {
            mStops[index] = side;
            mView->mList->Refresh();
        }));
    }

    void OnBack2PreviousScene() override {
        AutoScheduling::SetStarAutoStopCardTarget(mStops);
        if (isAllZero(mStops)) SetAutoOption(Option::StopCard, kOptionOff);
        Screen::OnBack2PreviousScene();
    }

    Array<int> mStops = AutoScheduling::StarAutoStopCardTarget();  // for each type of card, from type 1 on: 1 if it stops the run
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_autoplay_select_card", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace StopCardSetting

}  // namespace Palvo::Scenes::StarChallenge::Main::AutoSettingDialog
