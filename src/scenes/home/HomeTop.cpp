#include "scenes/home/HomeTop.h"

#include "api/Club.h"
#include "api/GameDef.h"
#include "api/MasterMatch.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "shell/Context.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::HomeTop {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

void Scene::Load() {
    attr->clearStack = true;                   // every way begins here
    AddJob(CreateHomeRequest(), [this](Ref<RORUR::Http::Response> reply) {
        TakeOver(ToHome(reply));
        SetSceneBG(AbName::Home::Bg());
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    });
}

void Scene::TakeOver(const Ref<HomeResponseBase>& home) {
    mResponseCache = home;
    Context::SetResourceInfo(home->resource);
    Context::SetPremiumPass(home->premium_pass_list);
    Context::SetClubInfo(home->club_info);
    Context::SetLockList(home->menu_lock_list);
    for (auto& badges : {home->menu_badge_list, home->menu_square_badge_list, home->menu_image_badge_list}) Context::SetBadgeInfo(badges);
}

void Scene::Show() {
    ShowLeague();
    ShowButtons();
}

void Scene::ShowLeague() {
    auto& club = mResponseCache->club_info;
    TeamRank& rank = *mView->mTeamRank;
    auto league = GetMatchLeague(club->league_id);
    rank.mJoinLeagueLogo->Load(league->emblem_name + ".png");
    rank.mLeagueTxt->SetText(league->name);
    rank.mRankTxt->SetText(Format::text("{0}", club->league_rank));
}

void Scene::ShowButtons() {
    mView->mBannerGo->SetActive(false);
    mView->mBtnPanelMission->SetActive(false);
    mView->mBtnBeginnerMission->SetActive(false);
}

void Scene::OnBack2PreviousScene() { Context::OpenApplicationQuitDialog(); }

SCREEN("Prefabs/Home/home", .tab = Header::Home)

}  // namespace Palvo::Scenes::HomeTop
