// The club's season so far, and its sponsor.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/MasterTown.h"
#include "api/Prize.h"
#include "api/TeamInfo.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/open/GlobalMenu.h"
#include "scenes/globalmenu/ClubViews.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "widgets/Banner.h"
#include "widgets/ItemIcon.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo {
namespace {

using namespace HttpRequest::TeamInfo;

// Shows the club's results in the running season and its sponsor, on two tabs. One reply serves
// both: Show fills them once, and OnTabClick then only switches their parts on and off. The reply
// names the sponsor by an id, and SponsorView copes with a lookup that finds none.
struct SponsorView : Component {
    ELEMENT(Label, mNameTtlTxt, text("ci_club_score_sponsor_sec_sponsor_name"));
    ELEMENT(Shared::Banner, mSponsorBanner, banner);
    ELEMENT(Label, mSonsorNameTxt);
    ELEMENT(Label, mDetailTtlTxt, text("ci_club_score_sponsor_sec_detail_info"));
    ELEMENT(ItemIcon, mCostImg, span(.2f));
    ELEMENT(Label, mCostTxt, span(.8f));  // what the sponsor pays
    ELEMENT(Label, mDescriptionTxt);
    ELEMENT(Label, mMissionTtlTxt, text("ci_club_score_sponsor_sec_mission"));
    ELEMENT(Label, mFieldDscptTxt, text("ci_club_score_sponsor_sec_dscpt"));
    ELEMENT(Label, mMissionTxt);
    ELEMENT(Label, mFieldRewardTXt, text("ci_club_score_sponsor_sec_reward"), span(.78f));
    ELEMENT(ItemIcon, mItemIcon, span(.2f));

    // Without a sponsor the images are hidden and the texts blanked, while the titles stay.
    void PopulateData(const Ref<HttpRequest::Common::SSvSponserBase>& sponsor) {
        using PALVO::Server::Define::GameDef;
        for (Node* part : {mSponsorBanner.node(), mCostImg.node(), mItemIcon.node()}) part->SetActive(bool(sponsor));
        mSonsorNameTxt->SetText(sponsor ? sponsor->name : String(""));
        mCostTxt->SetText(sponsor ? LocalizedNumberFormat(sponsor->coin) : String(""));
        mDescriptionTxt->SetText(sponsor ? sponsor->info : String(""));
        mMissionTxt->SetText(sponsor ? sponsor->mission : String(""));
        // What stands above allows for a null sponsor; what follows dereferences it, so new lines
        // that need a sponsor belong below.
        if (!sponsor) return;
        LoadAsync(*mSponsorBanner, AbName::Icon::SponsorBanner(sponsor->banner_name));
        // The sponsor pays in the coin of the current game mode. The icon shows only which coin it
        // is, so its number is turned off: the amount already stands in mCostTxt.
        int currency = GameMode::isMainCareer() ? GameDef::PRIZE_TYPE_COIN : GameDef::PRIZE_TYPE_ZIZAV_COIN;
        mCostImg->UpdateContents(
            {.mType = currency, .mId = 0, .mTouchable = false, .mFormatType = ItemIcon::NumFormatType::NoDisp});
        mItemIcon->UpdateContents(sponsor->mission_prize);
    }
};

struct View : ScoreView {
    ELEMENT(Label, mWinTtlTxt, text("club_info_club_score"));
    ELEMENT(Shared::RadioBtn, mRadioBtns, top);
    ELEMENT(ClubNameLine, mClubName, top);
    ELEMENT(SponsorView, mSponsorView, top);
};

class Scene : public Screen<Builder, View> {
    // In the order of the buttons made in Show, since OnTabClick gets an index: 0 is Score, 1 is
    // Sponsor.
    enum Tab { Score, Sponsor };

    void Load() override {
        AddJob(ByMode<TeamInfoStatsTeamRequest>::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        mView->mClubName->Show(mResponseCache->team_name);
        // Only the league is given here; the other fields of this argument keep their defaults.
        mView->PopulateData({.league = mResponseCache->league_result}, mResponseCache->cup_result_list);
        mView->mSponsorView->PopulateData(HttpRequest::ExtGetSponsor(mResponseCache->sponser_id));
        mView->mRadioBtns->SetBtns(
            {T("ci_club_score_radio_score"), T("ci_club_score_radio_sponsor")}, bind(this, &Scene::OnTabClick));
        // Called once by hand, so that the sponsor is hidden from the start and doesn't appear
        // along with the results.
        OnTabClick(Score);
    }

    void OnTabClick(int tab) {
        // The club's name is a part of its own, outside what ShowScore switches, so it has to be
        // hidden separately on the sponsor's tab.
        mView->mClubName->SetActive(tab == Score);
        mView->ShowScore(tab == Score);
        mView->mSponsorView->SetActive(tab == Sponsor);
    }

    // Stored by Load, and read by Show without a check. Switching tabs doesn't touch it.
    Ref<TeamInfoStatsTeamResponse> mResponseCache;
};

SCREEN("Prefabs/Home/ClubInfo/club_info_annual_result", .tab = Header::Home)

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SubMenu::ClubInfo
