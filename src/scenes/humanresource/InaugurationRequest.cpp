// The user chooses whose national team he leads.
#include "api/MasterMatch.h"
#include "api/MatchSpNational.h"
#include "engine/ui/Kit.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/features/Models.h"
#include "scenes/humanresource/Staff.h"
#include "shell/Guide.h"
#include "shell/skit/NationalGuide.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/MatchBg.h"
#include "widgets/Banner.h"
#include "widgets/Emblem.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::InaugurationRequest {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::MatchSpNational;
using Shared::Match::SceneMode;

// The captions have fixed texts, while Fill sets the flag, names, numbers and prize for each
// country.
struct NationListCell : Component, OwnLook {
    ELEMENT(Shared::Emblem, mFlag);
    ELEMENT(Label, mShortNameTxt);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mLevelTxt);
    ELEMENT(Slider, mGauge, gauge);
    ELEMENT(Label, mEnteredTtlTxt, text("inauguration_entered_player_title"));
    ELEMENT(Label, mEnteredNumTxt);
    ELEMENT(Label, mWinTtlTxt, text("inauguration_win_title"));
    ELEMENT(Label, mWinCntTxt);
    ELEMENT(Label, mPrizeTtlTxt, text("inauguration_first_win_prize"));
    ELEMENT(PlayerDetailShield, mPlayerIcon);
    ELEMENT(Button, mRequestBtn, text("inauguration_call"), filled);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("inauguration_title"));
    ELEMENT(Shared::Banner, mBanner, top, banner);
    ELEMENT(Label, mNoticeTxt, text("inauguration_notice"), top);
    ELEMENT(List<NationListCell>, mNationList, icon("flag"));
};

class Scene : public Screen<Builder, View> {
    // The model and its UseInfo must be set before this page opens, as they are used here without
    // a check.
    SSvMatchSpNationalCupInfo& cup() const { return *mBuilder->mModel->UseInfo; }

    void Load() override { SetSceneBG(AbName::Match::Bg(SceneMode::SpNationalLeague, MatchTop::GameEvent::League)); }

    void Show() override {
        LoadAsync(*mView->mBanner, AbName::SpNatinal::SpNationalBanner(cup().intlc_banner_name));
        mView->mNationList.Show(cup().country_list, bind(this, &Scene::Fill));
        // The guide is taken out of the model and null is left in its place, so showing the page
        // again does not hand over the same guide twice.
        auto guide = std::exchange(mBuilder->mModel->Data->guide, nullptr);
        mView->StartRoutine(PlayGuide(guide, GuideOptions{.checkPanel = Palvo::Base::NationalGuide::Inauguration}));
    }

    void Fill(NationListCell& cell, SSvMatchSpNationalCountry& country) {
        cell.mFlag->SetFlag(country.country);
        cell.mNameTxt->SetText(country.name);
        cell.mShortNameTxt->SetText(GetCountryNameShort(country.country));
        cell.mLevelTxt->SetText(T("inauguration_team_level", country.level));
        // The gauge shows progress within the present level, not the total. With a minimum of 100,
        // a maximum of 300 and a present value of 150, gained is 50 of 200, which fills a quarter.
        // The cast to float keeps the share from being cut to a whole number.
        int gained = country.cur_exp_bar_val - country.min_exp_bar_val;
        cell.mGauge->SetValue(Div(gained, float(country.max_exp_bar_val - country.min_exp_bar_val)));
        cell.mEnteredNumTxt->SetText(T("inauguration_entered_player_num", country.call_player_num));
        cell.mWinCntTxt->SetText(T("inauguration_win_cnt", country.win_count));

        auto prize = FirstWinPrize(country.country);
        // The card is switched for each country, but filled only if there is a prize to show.
        cell.mPlayerIcon->SetActive(bool(prize));
        if (prize) cell.mPlayerIcon->PopulateData(prize, PlayerDetailShield::PlayerImg);
        // The handler keeps its own id and name, so a later tap does not need the country record.
        cell.mRequestBtn->onClick = bind(this, [this, id = country.country, name = country.name] { return Accept(id, name); });
    }

    // Finds the cup's base data, then the row of this country in it, and takes the first player of
    // that row. If the base data or the row is missing, the result is null and Fill hides the
    // card.
    Ref<SSvPlayerDetailDisplay> FirstWinPrize(int country) const {
        auto playable = ExtGetCountryPlayableBase(cup().sp_national_cup_id);
        // The search gives a pointer to the list's element, which is itself a reference to the
        // row. Hence the two steps in the next line.
        auto* row = playable ? playable->country_list.find([&](auto& one) { return one->country == country; }) : nullptr;
        return row ? (*row)->first_fchamp_scout_player_list.get(0) : nullptr;
    }

    // Nothing is sent if the user declines. The name is taken by value because the routine pauses
    // at the dialog and may outlive the caller's text.
    Routine Accept(int country, String name) {
        if (!co_await Confirm(T("inauguration_accept_dialog", name))) co_return;
        // The wait comes before the change of page, so the list of managers opens only after the
        // job for the chosen country is done.
        co_await Job(MatchSpNationalCountrySetRequest::Create(cup().sp_national_cup_id, country), {.stays = true});
        // The next page gets its mode, its sorting and its way back from this builder, so all
        // three are set before ChangeScene.
        auto managers = New<ManagerContract::Builder>();
        managers->mSceneMode = SceneMode::SpNationalLeague;
        managers->mSortFilterMode = SortFilterManager::Mode::SpNationalFirst;
        managers->mBackEnable = true;
        managers->ChangeScene();
    }
};

// ---- Looks

void NationListCell::Dress() {
    using namespace engine::kit;
    // The cell is a row of two parts: the record on the left takes the spare width, and the prize
    // with the button on the right keeps its own.
    card(row(node(), {.x = 16, .y = 14}, 16));
    Node& record = column(box(node()), {}, 10);
    room(record, {.width = 440, .growX = 1});
    Node& country = row(box(record), {}, 14);
    Node& flag = put(column(box(country), {}, 2, kCenter), mFlag, mShortNameTxt);
    // The fixed width lets the names of all countries begin at the same place, however long the
    // short name under the flag is.
    room(flag, {.width = 120, .growX = 0});
    sized(mFlag, 108, 72);
    say(mShortNameTxt, 20, kFaint, kCenter, kRegular);
    put(country, mNameTxt);
    say(mNameTxt, 34, kInk, kLeft);
    room(*mNameTxt.node(), {.width = 280, .growX = 1});
    put(row(box(record)), mLevelTxt, mGauge);
    say(mLevelTxt, 24, kInk, kLeft);
    room(*mGauge.node(), {.width = 200, .height = 30, .growX = 1});

    Node& counts = row(box(record));
    // Each pair becomes a plate with the caption above its number. The first pair spells out its
    // type, which the second one takes over. Pointers are used so that the loop styles the view's
    // own labels and not copies.
    for (auto [caption, value] : {std::pair{&mEnteredTtlTxt, &mEnteredNumTxt}, {&mWinTtlTxt, &mWinCntTxt}}) {
        Node& count = plate(box(counts), kPanel, 10);
        column(count, {.x = 6, .y = 4}, 0);
        put(count, *caption, *value);
        room(count, {.width = 200, .growX = 1});
        say(*caption, 19, kFaint, kCenter, kRegular);
        say(*value, 28, kInk);
    }

    Node& offer = column(box(node()), {}, 6, kCenter);
    put(offer, mPrizeTtlTxt);
    // This is as wide as the request button below, so the two line up.
    room(offer, {.width = 190, .growX = 0});
    say(mPrizeTtlTxt, 20, kFaint);

    // The card covers a dash, which is seen where no player can be won.
    Node& prize = box(row(box(offer)), "Prize");
    // The least size equals the wanted one, so the frame keeps its shape on a narrow screen and
    // when the card in it is hidden.
    room(prize, {.width = 120, .height = 162, .minWidth = 120, .minHeight = 162});
    paint(prize, kTrough, {.radius = kRound, .icon = "minus", .iconShare = .4f, .iconColor = kOff});
    put(prize, mPlayerIcon);
    mPlayerIcon.node()->Fill();
    put(offer, mRequestBtn);
    sized(mRequestBtn, 190, 72);
}

SCREEN("Prefabs/SpecialMatch/specialmatch_inauguration_request", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::InaugurationRequest
