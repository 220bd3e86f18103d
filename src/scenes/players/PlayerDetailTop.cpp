#include "model/open/Players.h"

#include "api/ByMode.h"
#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Team.h"
#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"
#include "model/Context.h"
#include "model/UniformSetting.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Players.h"
#include "scenes/players/Profile.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/Icons.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/RadioBtn.h"
#include "widgets/StudyAbroadResult.h"

namespace Palvo::Scenes::PlayerDetailTop {
namespace {

using namespace HttpRequest;
using namespace Base::Sim3D;
using PALVO::Server::Define::GameDef;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mPlayerNameTitleTxt);
    ELEMENT(Shared::RadioBtn, mPages, top);

    ELEMENT(Node, mPage1);  // who he is
    ELEMENT(Sim3DScene, m3dModelViewport, in(mPage1), tall(430), span(.6f));
    ELEMENT(Shared::PositionsDiagram, mPostionsDiagram, in(mPage1), span(.4f));
    ELEMENT(Profile, mProfile, in(mPage1));
    ELEMENT(Label, mLimitBreakTxt, text("player_detail_limit_break"), in(mPage1), span(.3f));
    ELEMENT(Shared::AwakeStarList, mLimitBreakStarList, in(mPage1), span(.7f));
    ELEMENT(CellParts2Steps, mSalary, in(mPage1));
    ELEMENT(Label, mComment, in(mPage1));
    ELEMENT(Label, mPlayStyleTitleTxt, text("common_playstyle"), in(mPage1));
    ELEMENT(PlayStyleIcon, mPlayStyleIcon, in(mPage1));
    ELEMENT(Label, mPlayStyleName, in(mPage1));
    ELEMENT(Label, mAbilityTitleTxt, text("common_ability"), in(mPage1));
    ELEMENT(Shared::Ability[8], mAbilityList, in(mPage1));

    ELEMENT(Node, mPage2);  // what he can do
    ELEMENT(Label, mSkillTitleTxt, text("common_skill"), in(mPage2));
    ELEMENT(Shared::PlayStyleSkill[6], mSkills, in(mPage2));
    ELEMENT(Shared::PlayStyleSkill, mLimitBreakSkill, in(mPage2));
    ELEMENT(Label, mInheritedTitleTxt, text("player_detail_inherited"), in(mPage2));
    ELEMENT(Shared::PlayStyleSkill[4], mInheritedSkills, in(mPage2));
    ELEMENT(Label, mBuffTitleTxt, text("common_buff"), in(mPage2));
    ELEMENT(Shared::PlayStyleBuff[8], mBuffs, in(mPage2));
    ELEMENT(Label, mStudyAbroadTitleTxt, text("player_detail_study_abroad_panel_1"), in(mPage2));
    ELEMENT(StudyAbroadResult[3], mStudyAbroadResults, in(mPage2));

    ELEMENT(Node, mPage3);  // what he has done
    ELEMENT(Label, mSeasonTitleTxt, text("player_detail_stats_season"), in(mPage3));
    ELEMENT(CellParts2Steps[4], mSeason, in(mPage3));
    ELEMENT(Label, mTotalTitleTxt, text("player_detail_stats_total"), in(mPage3));
    ELEMENT(CellParts2Steps[4], mTotal, in(mPage3));

    ELEMENT(Button, mBtnMdlZoom, text("player_detail_mdl_zoom"));
    ELEMENT(Button, mAbilityBurstInfoBtn, text("player_detail_ability_burst_btn"));
    ELEMENT(Button, mBtnLocked);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        for (auto& name : Figure()->BundleNames()) AddJob(name);
    }

    void Show() override {
        mWasLocked = mBuilder->mDetail->f_lock;
        auto pages = Array<String>{T("player_detail_page1"), T("player_detail_page2")};
        if (mBuilder->mOwnPlayer) pages.add(T("player_detail_page3"));
        mView->mPages->SetBtns(pages, bind(this, &Scene::ShowPage));
        ShowPage(0);
        ShowProfile();
        ShowSkills();
        ShowStats();
        ShowLock();
    }

    void ShowPage(int page) {
        Node* pages[] = {mView->mPage1, mView->mPage2, mView->mPage3};
        for (int i = 0; i < 3; ++i) pages[i]->SetActive(i == page);
    }

    // ---- Who he is

    void ShowProfile() {
        auto& player = mBuilder->mDetail;
        mView->mPlayerNameTitleTxt->SetText(player->name);
        mView->mProfile->Show(player);
        mView->mPostionsDiagram->Set(player);
        Present(*mView->m3dModelViewport, Figure());
        mView->mBtnMdlZoom->onClick = bind(this, &Scene::Zoom);
        mView->mAbilityBurstInfoBtn->onClick = bind(this, &Scene::OpenAbilityBurst);
        mView->mAbilityBurstInfoBtn->SetInteractable(!Context::IsLock(GameDef::MENU_LOCK_TYPE_TEAM_PLAYER_EXPLOSION));
        mView->mLimitBreakTxt->SetActive(player->can_lb == 1);
        mView->mLimitBreakStarList->SetActive(player->can_lb == 1);
        mView->mLimitBreakStarList->Init(player->lb_cnt, player->lb_max);
        mView->mSalary->SetActive(GameMode::Current() == GameMode::Mode::DEvazad);
        mView->mSalary->UpdateView(
            T("player_detail_salary"), mBuilder->mIsShowSalary ? LocalizedNumberFormat(player->salary) : "-");
        mView->mComment->SetText(player->pl_comment);
        mView->mPlayStyleIcon->UpdateContents(player->ps_id, player->ps_m_lv);
        mView->mPlayStyleName->SetText(PlayStyleName(player));
        FillSlots(mView->mAbilityList, player->abis, [](Shared::Ability& slot, SSvAbility& ability) { slot.Set(Ref(&ability)); });
    }

    void OpenAbilityBurst() {
        auto window = New<PlayerDetailAbilityBurst::Builder>();
        window->mDetail = mBuilder->mDetail;
        window->AddScene();
    }

    Ref<MdlSetting> Figure() const {
        auto& player = mBuilder->mDetail;
        auto kit = mBuilder->mUniformSetting;
        return MdlSettingShow(player, kit ? kit : UniformSettingGroup().GetDefaultOrGk(player->pd_id));
    }

    void Zoom() {
        auto page = New<PlayerZoom::Builder>();
        page->mDetail = mBuilder->mDetail;
        page->mMdlSetting = Figure();
        page->ChangeScene();
    }

    // ---- What he can do

    void ShowSkills() {
        auto& player = *mBuilder->mDetail;
        FillSlots(mView->mSkills, player.ps_skls,
            [](Shared::PlayStyleSkill& slot, SSvPlaystyleSkill& skill) { slot.Set(Ref(&skill)); });
        mView->mLimitBreakSkill->SetActive(bool(player.ps_skl_lb));
        if (player.ps_skl_lb) mView->mLimitBreakSkill->Set(player.ps_skl_lb);
        mView->mInheritedTitleTxt->SetActive(!player.skl_ih_slots.empty());
        FillSlots(mView->mInheritedSkills, player.skl_ih_slots,
            [](Shared::PlayStyleSkill& slot, int& skill) { slot.InheritanceSet(skill); });
        FillSlots(
            mView->mBuffs, player.ps_buffs, [](Shared::PlayStyleBuff& slot, SSvPlaystyleBuff& buff) { slot.Set(Ref(&buff)); });
        auto results = mBuilder->mOwnPlayer ? player.loan_ress : nullptr;
        FillSlots(mView->mStudyAbroadResults, results,
            [](StudyAbroadResult& slot, SSvLoandealResult& result) { slot.Show(Ref(&result)); });
        mView->mStudyAbroadTitleTxt->SetActive(!results.empty());
    }

    // ---- What he has done

    void ShowStats() {
        auto& stats = mBuilder->mDetail->stats;
        if (!stats) return;
        for (int i = 0; i < 4; ++i) {
            mView->mSeason[i]->UpdateView(T(kStats[i]), StatOf(stats->seasons, i));
            mView->mTotal[i]->UpdateView(T(kStats[i]), StatOf(stats->totals, i));
        }
    }

    static constexpr const char* kStats[] = {"stats_match", "stats_socre_avb", "stats_goal", "stats_assist"};
    static String StatOf(const Array<int>& values, int i) {
        return i == 1 ? Format::text("{0:F1}", values.get(i) / 10.0) : Format::number(int64_t(values.get(i)));
    }

    // ---- The lock, which the server learns of when the screen is left

    void ShowLock() {
        auto& player = mBuilder->mDetail;
        mView->mProfile->mPlayerIcon->PopulateData(player);
        mView->mBtnLocked->SetActive(mBuilder->mOwnPlayer);
        mView->mBtnLocked->SetInteractable(player->uniq_id != 0);
        mView->mBtnLocked->SetText(T(player->f_lock == 1 ? "player_detail_lock_on" : "player_detail_lock_off"));
        mView->mBtnLocked->onClick =
            bind(this, [this] { mBuilder->mDetail->f_lock = mBuilder->mDetail->f_lock != 1, ShowLock(); });
    }

    void OnBack2PreviousScene() override {
        auto& player = mBuilder->mDetail;
        if (!mBuilder->mOwnPlayer || player->f_lock == mWasLocked) return Screen::OnBack2PreviousScene();
        AddIndependentJob(ByMode<Team::TeamPlayerLockRequest>::Create(player->uniq_id, player->f_lock),
            [this] {
                mWasLocked = mBuilder->mDetail->f_lock;
                mBuilder->mOwnPlayerDetailKeyLockCb(mBuilder->mDetail);
                Close();
            },
            {.onLogicError = [this](int) { mBuilder->mDetail->f_lock = mWasLocked, ShowLock(); }});
    }

    int mWasLocked = 0;
};

SCREEN("Prefabs/HumanResources/player_details", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::PlayerDetailTop
