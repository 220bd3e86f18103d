// The hub in its older layout: status, play style and training abroad.
#include "scenes/development/Hub.h"

#include "api/GameDef.h"
#include "model/Context.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Growth.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::AthleteDevelopmentTop {
namespace {

using AthleteDevelopmentTop2pt2::ShowBuilder;
using AthleteDevelopmentTop2pt2::View;
using PALVO::Server::Define::GameDef;

// It lacks what the newer hub has: gear, nicknames, guides, and buttons that lock the player, make him a manager or show another.
class Scene : public AthleteDevelopmentTop2pt2::Scene {
    using Hub = AthleteDevelopmentTop2pt2::Scene;

    void Load() override {
        Hub::Load();
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        mView->mBasicInfo->HideStars();  // the first tab shows them
        Hub::Show();
    }

    std::span<const Tab> Tabs() const override {
        static constexpr Tab kTabs[] = {
            {"athlete_dev_top_tab_status", View::Growth | View::Abilities},
            {"athlete_dev_top_tab_playstyle", View::PlayStyle},
            {"athlete_dev_top_tab_study_abroad", View::StudyAbroad},
        };
        return kTabs;
    }

    bool IsTabOpen(const Tab& tab) const override {
        return tab.sections != View::StudyAbroad || !Context::IsLock(GameDef::MENU_LOCK_TYPE_LOANDEAL);
    }

    void TakeGuides(const HttpRequest::Grow::TeamPlayerGrowMenuResponse&) override {}

    ShowBuilder Offers() override {
        ShowBuilder shown = Hub::Offers();

        // Buttons without a callback are not offered.
        shown.mLockBtnCb = {};
        shown.mNextCb = {};
        shown.mPrevCb = {};
        shown.mADev_ManagerEvolveCb = {};
        return shown;
    }

    Routine ADev_OnLimitBreakClicked() override {
        auto page = New<LimitBreak::Top::Builder>();
        page->mDetail = mBuilder->mPlayerDetail;
        page->mModel = DevBuilder()->mModel;
        co_await OpenPage(page);
    }

    Routine ADev_OnStudyAbroadClicked() override {
        if (!co_await Confirm(T("athlete_dev_top_study_abroad_confirm_txt"))) co_return;
        co_await OpenPage(New<TransferTraining::Top::Builder>());
    }
};

SCREEN("Prefabs/AthleteDevelopment/athlete_debelopment_top")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopmentTop
