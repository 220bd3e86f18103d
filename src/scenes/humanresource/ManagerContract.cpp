// Managers who would come to the club, or lead the national team, as cards.
#include "api/HumanRsrc.h"
#include "api/MatchSpNational.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "model/sort/GetSortList.h"
#include "scenes/humanresource/BriefDetail.h"
#include "scenes/humanresource/Managers.h"
#include "scenes/humanresource/Staff.h"
#include "shell/Guide.h"
#include "shell/skit/NationalGuide.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/MatchBg.h"
#include "ui/Moves.h"
#include "widgets/ContextMenu.h"
#include "widgets/ManagerList.h"

namespace Palvo::Scenes::ManagerContract {
namespace {

using namespace HttpRequest;
using Shared::Match::SceneMode;
using Staff::Manager;

struct View : Staff::ManagersView {
    ELEMENT(Label, mHintTxt, text("manager_contract_hint"));
    ELEMENT(BriefDetail, mBriefDetail);
    ELEMENT(PlayerList::ManagerList, mManagerList);
    ELEMENT(Shared::ContextMenu, mContextMenu);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    // Whether the user looks for somebody to lead the national team.
    bool isSpOfferMode() const { return IsSPSceneMode(mBuilder->mSceneMode); }

    void Options(Palvo::Scene::ScreenSettings& settings) override {
        if (!isSpOfferMode()) return;
        settings.tab = Header::None;
        settings.footer = false;
        settings.back = mBuilder->mBackEnable;
    }

    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        if (isSpOfferMode()) return LoadCandidates();
        Staff::LoadOffice(*this);
        bool isBackFromSigning = TakeOffersOfSigning();
        if (isBackFromSigning) {
            mBuilder->mPlace = New<ListPlace>();  // the list has changed, and begins at its start
            return;
        }
        AddJob(HumanRsrc::HRHeadcoachOfferRequest::Create(), [this](auto reply) {
            ApplyReply(*reply);
            SetOffers(reply->offer_list);
            mGuide = reply->guide;
        });
    }

    void LoadCandidates() {
        SetSceneBG(AbName::Match::Bg(SceneMode::SpNationalLeague, MatchTop::GameEvent::League));
        AddJob(MatchSpNational::MatchSpNationalHeadcoachListRequest::Create(), [this](auto reply) {
            mManagers = Staff::ManagersOf(reply->hc_list);
            mOwnId = reply->own_hc_id;
            mGuide = reply->guide;
        });
    }

    void SetOffers(const Staff::Offers& offers) {
        mOffers = offers;
        mManagers = Staff::PlainManagersOf(offers);  // what they ask for is looked up in mOffers
    }

    // Takes over the offers that have come with a signing. False if nobody has been signed.
    bool TakeOffersOfSigning() {
        auto contract = std::exchange(mBuilder->mOneTimeSceneInitData, nullptr);
        if (contract) SetOffers(contract->offer_list);
        return bool(contract);
    }

    void Show() override {
        mView->mWinTitleTxt->SetText(T(isSpOfferMode() ? "sp_national_manager_title" : "human_rsrc_scout_headcoach"));
        if (!isSpOfferMode()) mView->mManagerList->SetEmptyText(T("manager_contract_no_item_warning"));
        mView->mSwitchBtn->onClick = bind(this, [this] { mView->mManagerList->NextDispMode(); });
        mView->mSortBtn->SetOnClick(
            bind(this, [this] { Staff::SortManagers(mBuilder->mSortFilterMode, bind(this, &Scene::PopulateManagerList)); }));
        PopulateManagerList();
        mView->mManagerList->Keep(mBuilder->mPlace);
        Staff::WelcomeManager(*mBuilder);  // the one whom the user has just signed, if any
        constexpr int kNoPanel = -1;
        int panel = mBuilder->mSceneMode == SceneMode::SpNationalLeague ? Palvo::Base::NationalGuide::SelectManager : kNoPanel;
        Explain(panel);
    }

    void OnNextScene() override {
        Staff::KeepPlaceOnlyFor(ManagerDetail::Builder::kSceneId, mBuilder->mPlace);
        Screen::OnNextScene();
    }

    void OnResumeScene() override {
        if (TakeOffersOfSigning()) PopulateManagerList();
        if (mIsPointing) Deselect();  // the guide that had selected him has closed
        mIsPointing = false;
    }

    void PopulateManagerList() {
        mShown = GetSortList(mManagers, mBuilder->mSortFilterMode);
        mView->mManagerList->PopulateList(mShown, mOwnId, bind(this, &Scene::OnItemClick));
        mView->mSortBtn->SetIsOnWithoutNotify(WasSetFilter(mBuilder->mSortFilterMode));
    }

    void OnItemClick(const Manager& manager) {
        bool isMenuOpen = manager == mView->mManagerList->contextDitem();  // a second tap on him closes it
        if (isMenuOpen) return mView->mContextMenu->Hide();

        using Entry = Shared::ContextMenu::Entry;
        Entry sign = {
            T("manager_contract_context_aquire_btn"), bind(this, [this, manager] { Staff::ConfirmContract(manager, mOffers); })};
        Entry offer = {T("manager_contract_context_offer_btn"),
            bind(this, [this, manager] { mView->StartRoutine(Staff::OfferNationalTeam(*this, manager)); })};
        Entry detail = {T("manager_contract_context_detail_btn"), bind(this, [this, manager] { OnDetailBtnClick(manager); })};

        auto& card = *mView->mManagerList->CardOf(manager);
        mView->mContextMenu->Show(card, {isSpOfferMode() ? offer : sign, detail}, bind(this, &Scene::Deselect));
        Select(manager);
    }

    void Select(const Manager& manager) {
        mView->mManagerList->SetContextDitem(manager);
        mView->mHintTxt->SetActive(false);
        bool isOwn = manager->ManagerId == mOwnId;
        mView->mBriefDetail->PopulateAndShow(manager, Staff::OfferOf(mOffers, manager), BriefDetail::kFadesFromNothing, isOwn);
    }

    void Deselect() {
        mView->mManagerList->ResetLastItem();
        mView->mBriefDetail->Hide();
        constexpr float kUntilPanelIsGone = .3f;  // seconds
        DaskExtensions::AlphaIn01(mView->mHintTxt->node(), kUntilPanelIsGone);
    }

    void OnDetailBtnClick(const Manager& manager) {
        auto detail = New<ManagerDetail::Builder>();
        detail->mManagerData = manager;
        detail->mIsSpOffer = isSpOfferMode();
        detail->ChangeScene();
    }

    // The guide tells of the first manager. `panel` shows beside it how far the user has come on the way to the national team.
    void Explain(int panel) {
        auto pointer = PointsAt(*this, [this](int request) -> Node* {
            if (mShown.empty()) return nullptr;
            if (!mIsPointing) Select(mShown[0]);
            mIsPointing = true;
            Node* part = mView->mBriefDetail->PartFor(request);
            return part ? part : Palvo::Base::Drama::LogUnknownRequest(request, "監督獲得画面では");
        });
        mView->StartRoutine(PlayGuide(mGuide, pointer, panel));
    }

    Array<Manager> mManagers = Array<Manager>(0);
    Array<Manager> mShown;
    Staff::Offers mOffers;
    int mOwnId = 0;  // who leads the national team
    Ref<SSvGameGuide> mGuide;
    bool mIsPointing = false;  // whether a guide has selected the first manager, who is let go when it closes
};

// ---- Looks

// The panel's place stays free, or the cards would move away under the finger.
void View::Dress() {
    using namespace engine::kit;
    Node& all = DressPage();
    Node& place = put(plate(box(all)), mHintTxt, mBriefDetail);
    room(place, {.width = 700, .height = 236, .minHeight = 236, .growX = 1, .growY = 0});
    mHintTxt.node()->Fill(kMargin);
    say(mHintTxt, 26, kSoft);
    mBriefDetail.node()->Fill();
    hide(mBriefDetail);
    put(all, mManagerList, mContextMenu);
}

SCREEN("Prefabs/HumanResources/scout_manager", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::ManagerContract
