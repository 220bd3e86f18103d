// The country in which the club has its home.
#include "api/MasterClub.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/open/Town.h"
#include "scenes/clubedit/Editing.h"
#include "ui/AbName.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::RegionSelect {
namespace {

using ClubEdit::Choice;
using ClubEdit::HideBarsWhileFounding;
using ClubEdit::IsFounding;
using Country = HttpRequest::Common::SSvHomeTown;  // with the cities that can be the club's home

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mLabelText, text("region_select_label"));
    ELEMENT(Shared::Emblem, mNationalFlagPi);
    ELEMENT(Label, mNationText, say(""));
    ELEMENT(List<Choice>, mScrollRect, columns(4));
    ELEMENT(Button, mDecideButtonPi, text("common_ok"), filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

    void Options(Palvo::Scene::ScreenSettings& settings) override {
        HideBarsWhileFounding(settings);
        // While a club is being founded there is no way back from this page;
        // OnBack2PreviousScene() is for a club that already exists.
        settings.back = !IsFounding();
    }

    void Show() override {
        auto& countries = BaseData::Category5().HomeTown;
        mView->mScrollRect.Show(countries, bind(this, &Scene::Fill));

        // 0 means that the opener has named no country. RegionsSelectDetail passes the one it came
        // from, so a return finds it picked again.
        int chosen = mBuilder->mCountry;
        if (chosen == 0 && IsFounding()) chosen = Context::GetCountryDef();  // a new club begins with what is proposed
        // Must come before the loop, since SetSelRegion() switches the button on. If no country
        // matches, it stays off and mPicked stays null.
        mView->mDecideButtonPi->SetInteractable(false);
        for (auto& country : countries)
            if (country->country == chosen) SetSelRegion(country);

        mView->mDecideButtonPi->onClick = bind(this, [this] {
            auto cities = New<RegionsSelectDetail::Builder>();
            // Not null here, as the button can be tapped only after SetSelRegion() has set
            // mPicked.
            cities->mHomeTown = mPicked;
            cities->ChangeSceneNoReturn();
        });
    }

    // The mark depends on mPicked at the moment of the call, and it compares the records
    // themselves, not the country numbers.
    void Fill(Choice& cell, Country& row) {
        // The tap handler takes this Ref along, since the reference to the row is only given for
        // the length of this call.
        Ref<Country> country = &row;
        cell.mIcon->UpdateContents(AbName::Icon::NationalFlag(country->country));
        cell.Set(country == mPicked, bind(this, [this, country] { SetSelRegion(country); }));
    }

    void SetSelRegion(const Ref<Country>& country) {
        mPicked = country;
        mView->mNationalFlagPi->SetFlag(country->country);
        mView->mNationText->SetText(country->name);
        mView->mDecideButtonPi->SetInteractable(true);
        // Has the cells filled again, so that the mark leaves the old country and appears at the
        // new one.
        mView->mScrollRect->Refresh();
    }

    // The club's page was left without a way back, so it is opened anew.
    void OnBack2PreviousScene() override { New<ClubEditTop::Builder>()->ChangeSceneNoReturn(); }

    Ref<Country> mPicked;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    Node& region = column(plate(box(all)), {.x = 20, .y = 20});
    put(region, mLabelText, mNationalFlagPi, mNationText);
    say(mLabelText, 26, kSoft);
    crest(mNationalFlagPi, 170);
    say(mNationText, 44);
    put(all, mScrollRect, mDecideButtonPi);
    // Grows in both directions, so the list takes up the room that the plate above and the button
    // below leave.
    room(*mScrollRect.node(), {.width = 1, .height = 200, .growX = 1, .growY = 1});
}

SCREEN("Prefabs/tutorial/regions_select")

}  // namespace
}  // namespace Palvo::Scenes::RegionSelect
