// All about one player, on three pages: who he is, what he can do, what he has done.
#include "model/open/Players.h"

#include "api/ByMode.h"
#include "api/Player.h"
#include "api/Team.h"
#include "chara3d/Sim3DChara.h"
#include "engine/ui/Kit.h"
#include "model/UniformSetting.h"
#include "model/ext/Cards.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Players.h"
#include "scenes/photo/Flow.h"
#include "scenes/players/PlayerStage.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/CellParts2Steps.h"
#include "widgets/PlayerPanels.h"

namespace Palvo::Scenes::PlayerDetailTop {
namespace {

using namespace HttpRequest;
using namespace Base::Sim3D;

// Which page is shown, between the ways to its neighbours.
struct PageTurner : Component, OwnLook {
    ELEMENT(Button, mPrevBtn);
    ELEMENT(Label, mPageTxt);
    ELEMENT(Button, mNextBtn);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(PlayerHead, mHead, top);
    ELEMENT(PageTurner, mPages, top);

    ELEMENT(Node, mPage1);  // who he is
    ELEMENT(PlayerStage, mStage, in(mPage1));
    ELEMENT(Button, mBtnMdlZoom, text("player_detail_mdl_zoom"), in(mPage1), span(.5f));
    ELEMENT(Button, mBtnLocked, in(mPage1), span(.5f));
    ELEMENT(CellParts2Steps, mSalary, in(mPage1));
    ELEMENT(Label, mComment, in(mPage1));
    ELEMENT(Label, mPlayStyleTitleTxt, text("common_playstyle"), in(mPage1));
    ELEMENT(PanelPlayStyle, mPlayStylePanel, in(mPage1));
    ELEMENT(Label, mAbilityTitleTxt, text("common_ability"), in(mPage1));
    ELEMENT(Shared::Ability[8], mAbilityList, in(mPage1));

    ELEMENT(Node, mPage2);  // what he can do
    ELEMENT(PanelSkill, mPanelSkill, in(mPage2));
    ELEMENT(PanelBuff, mPanelBuff, in(mPage2));
    ELEMENT(PanelStudyAbroad, mPanelStudyAbroad, in(mPage2));

    ELEMENT(Node, mPage3);  // what he has done
    ELEMENT(PanelStats, mPanelStats, in(mPage3));
    ELEMENT(PanelStatsTotal, mPanelStatsTotal, in(mPage3));

    ELEMENT(Button, mRorizIrodiBtn, text("common_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    // None unless the player has just been made from a photo. Such a player isn't in the club yet.
    Ref<RorizIrodiBuilder> photoPlayer() const { return mBuilder.as<RorizIrodiBuilder>(); }

    // From a new photo player, only the button leads on, which asks whether he is kept.
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = !photoPlayer(); }

    void Load() override {
        if (auto photo = photoPlayer()) {
            photo->mDetail = photo->mModel->Player;
            AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        }
        if (auto display = mBuilder.as<DetailDisplayBuilder>()) {  // a card that no club owns
            mBuilder->mDetail = ExtToPlayerDetail(display->mDetailDisp);
            mBuilder->mOwnPlayer = false;
        }
        for (auto& name : figure()->BundleNames()) AddJob(name);
    }

    void Show() override {
        bool isLocked = mBuilder->mDetail->f_lock == 1;
        // Whoever comes back from Zoom() may have changed the lock before. The server then still knows the opposite.
        bool isUnsent = mBuilder->mOldLockFlg;
        mWasLocked = isUnsent ? !isLocked : isLocked;

        mView->mPages->mPrevBtn->onClick = bind(this, [this] { LeafTo(mPage - 1); });
        mView->mPages->mNextBtn->onClick = bind(this, [this] { LeafTo(mPage + 1); });
        // A page that asks for height, however little, gets all that is left. So it begins directly below the arrows, also when
        // it is short.
        for (Node* page : {mView->mPage1.get(), mView->mPage2.get(), mView->mPage3.get()})
            engine::kit::room(*page, {.growX = 1, .growY = .001f});

        ShowPage(0);
        ShowProfile();
        ShowSkills();
        mView->mPanelStats->Set(mBuilder->mDetail->stats);
        mView->mPanelStatsTotal->Set(mBuilder->mDetail->stats);
        ShowLock();

        mView->mRorizIrodiBtn->SetActive(bool(photoPlayer()));
        if (photoPlayer()) ShowPhotoPlayer(*photoPlayer());
    }

    void ShowPhotoPlayer(RorizIrodiBuilder& photo) {
        if (auto& face = photo.mModel->IconTex) mView->mHead->mPlayerIcon->SetRorizIrodiPlayerTex(face);
        mView->mRorizIrodiBtn->onClick = bind(this, &Scene::OnClickedRorizIrodi);

        auto guide = std::exchange(photo.mModel->GuideSNS, nullptr);
        if (guide) mView->StartRoutine(PlayGuide(guide));
        else if (photo.mStartOpenSaveConferenceDialog) OnClickedRorizIrodi();
    }

    void OnClickedRorizIrodi() {
        photoPlayer()->mStartOpenSaveConferenceDialog = true;  // opens the window again on the way back from the press
        RorizIrodi::OpenSaveConferenceDialog(*this, *mView, photoPlayer()->mModel);
    }

    void LeafTo(int page) {
        DaskExtensions::DissolveScreen();
        ShowPage(page);
    }

    void ShowPage(int page) {
        constexpr const char* kTitles[] = {"player_detail_page1", "player_detail_page2", "player_detail_page3"};
        Node* pages[] = {mView->mPage1, mView->mPage2, mView->mPage3};
        for (int i = 0; i < 3; ++i) pages[i]->SetActive(i == page);

        int last = mBuilder->mOwnPlayer ? 2 : 1;  // what others' players have done isn't told
        mView->mPages->mPageTxt->SetText(T(kTitles[page]));
        mView->mPages->mPrevBtn->SetActive(page > 0);
        mView->mPages->mNextBtn->SetActive(page < last);
        mPage = page;
    }

    // ---- Who he is

    void ShowProfile() {
        auto& player = mBuilder->mDetail;
        mView->mHead->Show(player);
        mView->mStage->Show(player);
        Present(*mView->mStage->m3dModelViewport, figure());
        mView->mBtnMdlZoom->onClick = bind(this, &Scene::Zoom);
        mView->mSalary->SetActive(!GameMode::isMainCareer());
        mView->mSalary->UpdateView(T("player_detail_salary"), isSalaryShown() ? LocalizedNumberFormat(player->salary) : "-");
        mView->mComment->SetText(player->pl_comment);
        mView->mPlayStylePanel->Set(ExtGetPlayStyle(player->ps_id), player);
        FillSlots(mView->mAbilityList, player->abis, [](Shared::Ability& slot, SSvAbility& ability) { slot.Set(Ref(&ability)); });
    }

    bool isSalaryShown() const {
        auto display = mBuilder.as<DetailDisplayBuilder>();
        return display ? display->mIsShowSalary : mBuilder->mOwnPlayer && !photoPlayer();
    }

    Ref<MdlSetting> figure() const {
        auto& player = mBuilder->mDetail;
        if (auto model = photoPlayer() ? photoPlayer()->mModel : nullptr) {
            auto& kit = model->mUniformSettingGroup.GetDefaultOrGk(player->pd_id);
            return WithShowMotions(MdlSettingRorizIrodi(player, kit, model->Head), player);
        }
        auto kit = mBuilder->mUniformSetting;
        return MdlSettingShow(player, kit ? kit : UniformSettingGroup().GetDefaultOrGk(player->pd_id));
    }

    void Zoom() {
        mBuilder->mOldLockFlg = mBuilder->mDetail->f_lock != mWasLocked;
        auto page = New<PlayerZoom::Builder>();
        page->mDetail = mBuilder->mDetail;
        page->mMdlSetting = figure();
        if (photoPlayer()) page->mRorizIrodiPlayerTex = photoPlayer()->mModel->IconTex;
        page->ChangeScene();
    }

    // ---- What he can do

    void ShowSkills() {
        auto& player = *mBuilder->mDetail;
        mView->mPanelSkill->Set(player);
        mView->mPanelBuff->Set(player.ps_buffs);
        auto trainingsAbroad = mBuilder->mOwnPlayer ? player.loan_ress : nullptr;
        mView->mPanelStudyAbroad->Set(trainingsAbroad.map([](auto& result) { return StudyAbroadResult::Argument{result}; }));
    }

    // ---- The lock, which the server learns of when the screen is left

    void ShowLock() {
        auto& player = mBuilder->mDetail;
        mView->mHead->mPlayerIcon->PopulateData(player);
        mView->mBtnLocked->SetActive(mBuilder->mOwnPlayer && !photoPlayer());
        mView->mBtnLocked->SetInteractable(player->uniq_id != 0);  // the server finds him by it
        mView->mBtnLocked->SetText(T(player->f_lock == 1 ? "player_detail_lock_on" : "player_detail_lock_off"));
        mView->mBtnLocked->onClick = bind(this, [this] { SetLock(mBuilder->mDetail->f_lock != 1); });
    }

    void SetLock(int flag) {
        mBuilder->mDetail->f_lock = flag;
        ShowLock();
    }

    void OnBack2PreviousScene() override {
        auto& player = mBuilder->mDetail;
        if (!mBuilder->mOwnPlayer || player->f_lock == mWasLocked) return Screen::OnBack2PreviousScene();
        AddIndependentJob(ByMode<Team::TeamPlayerLockRequest>::Create(player->uniq_id, player->f_lock),
            [this] {
                mWasLocked = mBuilder->mDetail->f_lock;
                mBuilder->mOwnPlayerDetailKeyLockCb(mBuilder->mDetail);
                Close();  // calls this function again, which now lets the user go
            },
            {.onLogicError = [this](int) { SetLock(mWasLocked); }});
    }

    int mWasLocked = 0;  // the lock as the server knows it
    int mPage = 0;
};

// ---- Looks

void PageTurner::Dress() {
    using namespace engine::kit;
    constexpr float kArrow = 64;
    room(node(), {.width = 1, .height = kArrow, .growX = 1, .growY = 0});
    put(node(), mPageTxt, mPrevBtn, mNextBtn);
    say(mPageTxt, 32);
    mPageTxt.node()->Fill();
    face(mPrevBtn, "chevron-left", kArrow);
    face(mNextBtn, "chevron-right", kArrow);
    dock(*mPrevBtn.node(), {0, .5f}, {}, {kArrow, kArrow});
    dock(*mNextBtn.node(), {1, .5f}, {}, {kArrow, kArrow});
}

SCREEN("Prefabs/HumanResources/player_details", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::PlayerDetailTop
