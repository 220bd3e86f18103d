#pragma once

#include "model/ClManagerData.h"
#include "model/open/Organization.h"
#include "model/open/Page.h"
#include "model/open/ScrollPosSnapshot.h"
#include "model/sort/SortSetting.h"

namespace Palvo {
class UniformSetting;
struct NationModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvBanner;
struct SSvGachaLineupPlayer;
struct SSvGameGuide;
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
struct SSvScout;
struct SSvScoutExpect;
struct SSvScoutPlayer;
struct SSvSkitInfo;
struct SSvTeamDeckData;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::HumanRsrc {
struct HRHeadcoachOfferExecResponse;
struct HRPlayerScoutExecResponse;
}  // namespace Palvo::HttpRequest::HumanRsrc
namespace Palvo::HttpRequest::ZIzavHumanRsrc {
struct SSvZMRentalCostFromKLD;
struct ZIzavHRPlayerScoutListViewResponse;
}  // namespace Palvo::HttpRequest::ZIzavHumanRsrc

// Scouting, managers and other staff.
namespace Palvo::Scenes {

// The hub of the main career; with a redirect it only passes the user on.
namespace HumanResourceTop {
enum class RedirectScene { None, ScoutList, ManagerList, GachaList };
struct Builder : Page<"HumanResourceTop"> {
    RedirectScene mRedirectScene = RedirectScene::None;
};
}  // namespace HumanResourceTop

// ---- Players

// Whom the scouts have found, in either career.
namespace ScoutSelection {
// The four list calls are read as this one, which has all their fields.
using ListReply = HttpRequest::ZIzavHumanRsrc::ZIzavHRPlayerScoutListViewResponse;
struct Builder : Page<"ScoutSelection"> {
    // Set by the agreement window once somebody has signed.
    Ref<HttpRequest::HumanRsrc::HRPlayerScoutExecResponse> mOneTimeRsltResponse;
    Ref<HttpRequest::SSvPlayerDetailDisplay> mOneTimeRsltDetail;

    // What is found again on the way back.
    Ref<ListReply> mOneTimeResponseCache;
    Ref<ListPlace> mPlace = New<ListPlace>();
    bool mPassedTutorial = false;  // the tutorial's story about this page has been told

    // In the second career, an agent scouts. Whoever looks at a player in the agent's window leaves this page. When he comes back,
    // that window opens again, with this tab and this line-up.
    bool mBackContentList = false;
    int mLinapTab = -1;
    Array<Ref<HttpRequest::SSvPlayerDetailDisplay>> mBackLineup_list;
};
}  // namespace ScoutSelection

// Asks before a player is signed: a scout's candidate, or one whom the second career borrows.
namespace ScoutAgreementDetail {
struct Builder : Overlay<"ScoutAgreementDetail"> {
    Ref<HttpRequest::SSvScout> mScout;
    Ref<HttpRequest::SSvScoutPlayer> mScoutPlayer;

    Ref<HttpRequest::SSvPlayerDetail> mDetail;  // instead of a candidate: nothing is sent, and mContractBtnCb is called
    Ref<HttpRequest::ZIzavHumanRsrc::SSvZMRentalCostFromKLD> mCost;
    Callback<> mContractBtnCb;

    Ref<UniformSetting> mUniform;  // the kit that he wears in his detail
};
}  // namespace ScoutAgreementDetail

// How likely each rarity is to be found.
namespace ScoutLevel {
struct Builder : Overlay<"ScoutLevel"> {
    Array<Ref<HttpRequest::SSvScoutExpect>> mExpects;
};
}  // namespace ScoutLevel

// All players or managers that a gacha can give.
namespace HumanRsrcLineup {
struct Builder : Overlay<"HumanRsrcLineup"> {
    Array<Ref<HttpRequest::SSvGachaLineupPlayer>> mLineupList;
    Ref<HttpRequest::SSvBanner> mBanner;
    String mTitle;                             // the words on the banner
    String mNote;                              // the words below the list
    Callback<> mBackSceneCb;                   // called when the user closes it, not when he leaves for somebody's detail
    Ref<ListPlace> mPlace = New<ListPlace>();  // finds the list where it was, when this builder is added again
    int mLastShown = -1;                       // the entry to which the user has paged on in the detail; -1 when he hasn't
};
}  // namespace HumanRsrcLineup

// ---- Managers

namespace ManagerDetail {
struct Builder : Page<"ManagerDetail"> {
    Ref<ClManagerData> mManagerData;
    int mSelectedTabIdx = 0;  // the tab to begin with; 1 shows him as an assistant
    bool mIsEnemy = false;    // whether he works for another club: then his tab as an assistant is never locked
    bool mIsSpOffer = false;  // he can be asked to lead the national team
    String mBgName = "";      // in the star challenge, the name of its background
};
}  // namespace ManagerDetail

// All managers whom the club has.
namespace ManagerList {
struct Builder : Page<"ManagerList"> {
    OrganizationTop::DisplayMode mOrgTopDispMode = OrganizationTop::DisplayMode::OrgTop;
    SortFilterManager::Mode mSortFilterModeForManager = SortFilterManager::Mode::PlayerList;
    bool flg_StarChallenge = false;  // has the background of the star challenge
    int mHeaderFacility = -1;        // the footer's tab that is marked, a Header::Facilities; -1 leaves the mark where it is
    Ref<ListPlace> mPlace = New<ListPlace>();
};
}  // namespace ManagerList

// Another manager or assistant for a deck. Each change is sent at once.
namespace ManagerCoachChange {
enum class TabBtn { Manager, Assistant };
struct Builder : Page<"ManagerCoachChange"> {
    Ref<HttpRequest::SSvTeamDeckData> mOrgTopDeck;  // the deck with its cards; the deck of each reply replaces it
    OrganizationTop::DisplayMode mOrgTopDispMode = OrganizationTop::DisplayMode::OrgTop;
    int mPreSceneType = 0;  // for which kind of match the deck is, as the server numbers them
    // The tab that is open, also after coming back.
    TabBtn mInitTab = TabBtn::Manager;
    Array<Ref<HttpRequest::SSvPlayerDetail>> m18PlayersList;  // the players of the deck, for the evaluation window
    // Explains the assistant's tab when it is opened for the first time.
    Ref<HttpRequest::SSvGameGuide> mFirstGuide;
    bool flg_BgChangeStarChallenge = false;  // has the background of the star challenge

    // The tutorial about line-ups: after the first story the user chooses the first manager, after the second one he goes back.
    bool IsSpecialTutorial = false;
    Ref<HttpRequest::SSvSkitInfo> mSkitBeforeChange, mSkitAfterChange;

    Ref<ListPlace> mPlace = New<ListPlace>();
};
}  // namespace ManagerCoachChange

// Asks whether one manager shall replace another.
namespace ManagerChange {
struct Builder : Page<"ManagerChange"> {
    ClManagerData::Base mBeforeBaseData, mAfterBaseData;
    Ref<HttpRequest::SSvTeamDeckData> mOrgTopDeck;
    OrganizationTop::DisplayMode mOrgTopDispMode = OrganizationTop::DisplayMode::OrgTop;
};
}  // namespace ManagerChange

// What ManagerConfirmation tells the list of offers below it, once the user has taken one.
struct ManagerOffers {
    Ref<HttpRequest::HumanRsrc::HRHeadcoachOfferExecResponse> mOneTimeSceneInitData;  // has the offers that are left
    String mSignedName;  // the manager whom the list still has to welcome
};

// Managers who would come, as cards: to the club, or in a special match to the national team.
namespace ManagerContract {
struct Builder : Page<"ManagerContract">, ManagerOffers {
    Shared::Match::SceneMode mSceneMode = Shared::Match::SceneMode::Normal;
    SortFilterManager::Mode mSortFilterMode = SortFilterManager::Mode::ManagerContract;
    bool mBackEnable = false;  // whether there is a way back; only asked in a special match
    Ref<ListPlace> mPlace = New<ListPlace>();
};
}  // namespace ManagerContract

// The managers who would come to the club, as a list with a row for each. The page of draws leads here.
namespace ManagerContract20 {
struct Builder : Page<"ManagerContract20">, ManagerOffers {
    SortFilterManager::Mode mSortFilterMode = SortFilterManager::Mode::ManagerContract;
};
}  // namespace ManagerContract20

// Asks before a manager is signed.
namespace ManagerConfirmation {
struct Builder : Overlay<"ManagerConfirmation"> {
    Ref<ClManagerData> mManagerData;
    Ref<HttpRequest::HumanRsrc::SSvOfferHeadcoach> mOfferManager;
};
}  // namespace ManagerConfirmation

// ---- Others

// The user chooses which secretary is on duty.
namespace SecretarySelect {
struct Builder : Page<"SecretarySelect"> {
    int mHeaderFacility = -1;  // the footer's tab that is marked, a Header::Facilities; -1 leaves the mark where it is
};
}  // namespace SecretarySelect

// The user chooses the national team that he leads. The model's UseInfo is the cup for which it plays.
namespace InaugurationRequest {
struct Builder : Page<"InaugurationRequest"> {
    Ref<NationModel> mModel;
};
}  // namespace InaugurationRequest

}  // namespace Palvo::Scenes
