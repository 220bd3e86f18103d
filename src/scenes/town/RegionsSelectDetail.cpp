// The city in which the club has its home.
#include "api/MasterClub.h"
#include "api/Tutorial.h"
#include "engine/ui/Kit.h"
#include "model/Tutorial.h"
#include "model/open/Town.h"
#include "scenes/clubedit/Editing.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::RegionsSelectDetail {
namespace {

using namespace HttpRequest;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mRegionTitleText, text("region_select_home_title"));
    ELEMENT(RawImage, mWorldMap, banner);
    ELEMENT(Label, mHomeTownName);
    ELEMENT(Label, mRegionInfoText, text("region_select_home_city"));
    ELEMENT(DropDown, mRegionDropdown);
    ELEMENT(Button, mDecideButtonPi, text("common_ok"), filled);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }
    void Options(Palvo::Scene::ScreenSettings& settings) override { ClubEdit::HideBarsWhileFounding(settings); }

    void Show() override {
        auto& area = *mBuilder->mHomeTown;
        // Area 3 asks for world_map_3.png; where there is no such picture, world_map_0.png stands
        // in.
        LoadAsync(
            *mView->mWorldMap, AbName::GetAbNameOrDefault(Format::text("world_map_{0}.png", area.hometown), "world_map_0.png"));
        mView->mHomeTownName->SetText(area.name);
        // The names keep the order of region_list, since OnDecideClick() uses the place in the
        // dropdown as the index into that list.
        mView->mRegionDropdown->SetOptions(area.region_list.map([](auto& city) { return city->name; }));
        // An area without cities gives no valid index, so the button must stay off then.
        mView->mDecideButtonPi->SetInteractable(!area.region_list.empty());
        mView->mDecideButtonPi->onClick = bind(this, &Scene::OnDecideClick);
    }

    void OnDecideClick() {
        auto question = New<RegionSelectConfirm::Builder>();
        question->mHomeTown = mBuilder->mHomeTown;
        question->mRegion = mBuilder->mHomeTown->region_list[mView->mRegionDropdown->value()];
        // The id is captured now, so the answer concerns the city that was asked about, whatever
        // the dropdown says later. Cancel leaves this page as it is.
        question->mClosed = bind(this, [this, city = question->mRegion->id](Dialog::Index answer) {
            if (answer == Dialog::Index::Ok) MoveTo(city);
        });
        question->AddScene();
    }

    // Sends the chosen city to the server by one of two requests. Where the user goes next depends
    // on the tutorial: it has its own next step, while otherwise the club's page opens.
    void MoveTo(int city) {
        namespace Lessons = Palvo::Base::Tutorial::Manager;
        if (Lessons::IsTutorial()) {
            // StepNext() is handed over as the job's follow-up, so the tutorial moves on after the
            // request and not already at the tap.
            AddIndependentJob(Tutorial::TutorialHometownSetRequest::Create(city), [] { Lessons::StepNext(); }, {.stays = true});
            return;
        }
        auto toClub = [] { New<ClubEditTop::Builder>()->ChangeSceneNoReturn(); };
        AddIndependentJob(TeamEdit::TeamEditHometownSetRequest::Create(city), toClub, {.stays = true});
    }

    // The page of the areas was left without a way back, so it is opened anew.
    void OnBack2PreviousScene() override {
        auto areas = New<RegionSelect::Builder>();
        // Lets RegionSelect pick this country again, so that the user finds the former choice and
        // not an empty one.
        areas->mCountry = mBuilder->mHomeTown->country;
        areas->ChangeSceneNoReturn();
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = page(node());
    Node& sheet = column(plate(box(all)), {.y = 20}, 16, kCenter);
    // growY is 0 here because the box named Free is to take the spare height.
    room(put(sheet, mRegionTitleText, mWorldMap, mHomeTownName, mRegionInfoText), {.width = 1, .growX = 1, .growY = 0});
    put(row(box(sheet), {.x = 20}), mRegionDropdown);
    room(box(all, "Free"), {.width = 1, .height = 0, .growX = 1, .growY = 1});  // holds the button at the lower edge
    say(mRegionTitleText, 32);
    room(*mWorldMap.node(), {.width = 710, .height = 371, .growX = 1});
    shout(mHomeTownName, 56);
    say(mRegionInfoText, 26, kSoft);
    put(all, mDecideButtonPi);
}

SCREEN("Prefabs/tutorial/regions_select_detail")

}  // namespace
}  // namespace Palvo::Scenes::RegionsSelectDetail
