// What the hub does when the user makes a player better: each way has a window or page of its own.
#include "scenes/development/Hub.h"

#include "api/Grow.h"
#include "api/MasterCoach.h"
#include "api/Player.h"
#include "api/Wear.h"
#include "model/ClWearData.h"
#include "model/Context.h"
#include "model/ext/Lookups.h"
#include "model/ext/Wear.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Details.h"
#include "model/open/Growth.h"
#include "model/open/Inheritance.h"
#include "model/open/Wear.h"
#include "scenes/development/Nicknames.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

using namespace HttpRequest;
using namespace HttpRequest::Grow;
namespace Nickname = AthleteDevelopment::Nickname;

void Scene::OfferGrowth(ShowBuilder& shown) {
    // Also a player who can't be made better has a button that tells how points for a nickname are earned.
    shown.mADev_NicknameLearnBtnCb = bind(this, &Scene::OnNicknameLearnBtnClicked);
    if (!shown.mModel) return;
    shown.mADev_AwakingCb = bind(this, &Scene::ADev_OnAwakingClicked);
    shown.mADev_EvolveCb = bind(this, &Scene::ADev_OnEvolveClicked);
    shown.mADev_ManagerEvolveCb = bind(this, &Scene::ADev_OnManagerEvolveClicked);
    shown.mADev_LimitBreakCb = bind(this, &Scene::ADev_OnLimitBreakClicked);
    shown.mADev_StudyAbroadCb = bind(this, &Scene::ADev_OnStudyAbroadClicked);
    shown.mADev_SkillUnlockCb = bind(this, &Scene::ADev_OnSkillUnlockClicked);
    shown.mADev_SkillInheritCb = bind(this, &Scene::ADev_OnSkillInheritClicked);
    shown.mADev_OnWearAllRemoveBtnCb = bind(this, &Scene::ADev_OnWearAllRemoveClicked);
    shown.mEquipWearCb = bind(this, &Scene::EquipWear);
    shown.mImproveWearCb = bind(this, &Scene::ImproveWear);
}

// A lock that the user has changed is sent first, since the windows' replies replace the player.
Routine Scene::OpenWindow(Ref<Open::Builder> window) {
    co_await CheckDirties();
    window->AddScene();
}

// Opens a screen that changes the player by itself, so that the hub asks the server for him again afterwards.
Routine Scene::OpenPage(Ref<Open::Builder> page) {
    co_await CheckDirties();
    mBuilder->mReResponse = true;
    mBuilder->mOnChanged();
    page->ChangeScene();
}

// ---- Play style

void Scene::ADev_OnRelyBtnClicked(bool isCustom) {
    auto window = New<Rely::AbilityCheck::Builder>();
    window->mModel = &Model();
    window->mUseCustomSetting = isCustom;
    OpenWindow(window);
}

void Scene::ADev_OnSkillUnlockClicked(const AthleteDevSkillLearning::Lesson& lesson) {
    auto window = New<AthleteDevSkillLearning::Builder>();
    static_cast<AthleteDevSkillLearning::Lesson&>(*window) = lesson;  // the window's builder is derived from it
    window->mSceneFlag = mBuilder->mSceneFlag;
    OpenWindow(window);
}

// Opens a window about a skill that the player has inherited. The answer is whether OK was tapped.
static engine::WaitForValue<bool> askAboutSkill(const Ref<AthleteDevModel>& model, int index, SkillConfirmDialog::Type type) {
    using SkillConfirmDialog::ClickState;
    auto answer = std::make_shared<std::optional<ClickState>>();
    auto window = New<SkillConfirmDialog::Builder>();
    window->mModel = model;
    window->mPlayerDetail = model->Data->player_detail;
    window->mSkillID = window->mPlayerDetail->skl_ih_slots[index];
    window->mType = type;
    window->mDialogClose = unbound([answer](ClickState state) { *answer = state; });
    window->AddScene();

    auto isAnswered = [answer] { return answer->has_value(); };
    auto isOk = [answer] { return *answer == ClickState::OK; };
    return {until(isAnswered), isOk};
}

Routine Scene::ADev_OnSkillInheritClicked(int index) {
    using enum SkillConfirmDialog::Type;
    auto dev = DevBuilder();  // the hub's own builder, with what the growth of players needs
    if (dev->mModel->HaveInheritedSkill(index)) {
        // First the skill that is there, then whether it may be replaced. A no to the second question leads back to the first.
        do {
            if (!co_await askAboutSkill(dev->mModel, index, SkillDetail)) co_return;
        } while (!co_await askAboutSkill(dev->mModel, index, OverWrite));
    } else if (!co_await Confirm(Dialog::ArgumentType14(T("skill_inheritance_explanation_dialog")))) co_return;

    auto page = New<AthleteDevSkillInheritance_v20::Builder>();
    page->mInheritance = New<Inheritance>();
    page->mInheritance->mModel = dev->mModel;
    page->mInheritance->mSlotIdx = index + 1;  // the server counts slots from 1
    page->mInheritance->mPlayerDetailUpCb = unbound([dev](AthleteDevModel& model, const Player& usedUp) {
        dev->RemoveDetailList(usedUp->uniq_id);
        dev->mADev_PlayerDetailUpCb(model, usedUp);
    });
    OpenPage(page);
}

// ---- The large steps

void Scene::ADev_OnAwakingClicked() {
    auto window = New<AthleteDevAwakening::Builder>();
    window->mModel = &Model();
    OpenWindow(window);
}

void Scene::ADev_OnEvolveClicked() {
    if (auto& why = Model().Data->disable_evolve_msg; !why.empty()) return QuickDialog(why);
    auto window = New<Evolution::Builder>();
    window->mModel = &Model();
    OpenWindow(window);
}

Routine Scene::ADev_OnLimitBreakClicked() {
    auto page = New<LimitBreak::TopR4::Builder>();
    page->mDetail = mBuilder->mPlayerDetail;
    page->mModel = &Model();
    page->mUpdateDetailListCb = unbound([hub = mBuilder](int64_t usedUp) { hub->RemoveDetailList(usedUp); });
    return OpenPage(page);
}

Routine Scene::ADev_OnStudyAbroadClicked() {
    auto& menu = *Model().Data;
    bool isAbroad = mBuilder->mPlayerDetail->is_loan > 0;
    bool isOnLoan = menu.is_rental == 1;  // the key below speaks of the star challenge, but its text of players on loan
    const char* why = isAbroad                        ? "athlete_dev_top_study_abroad_player"
                      : isOnLoan                      ? "athlete_dev_top_study_abroad_star_challenge"
                      : menu.is_transfer_slot_max > 0 ? "athlete_dev_top_study_abroad_slot_max"
                                                      : nullptr;
    if (why) co_return Dialog::ArgumentType20(T(why))->AddScene();
    if (!co_await Confirm(Dialog::ArgumentType1(T("athlete_dev_top_study_abroad_confirm_txt")))) co_return;
    auto page = New<TransferTraining::ClubSelect::Builder>();
    page->mPlayerDetail = mBuilder->mPlayerDetail;
    page->mIsFromPlayerScene = true;
    OpenPage(page);
}

// ---- He becomes a head coach

Routine Scene::ADev_OnManagerEvolveClicked() {
    if (mBuilder->mPlayerDetail->lb_cnt > 0 && !co_await Confirm(T("headcoach_evolve_warning_limitbreak"))) co_return;
    if (Model().Data->is_preset_save == 1 && !co_await Confirm(T("preset_setting_manager_evolve_confirm_msg"))) co_return;
    co_await CheckDirties();
    mBuilder->mAthleteDevCache = &Model();
    ShowManagerEvolution();
}

// Shows the question, or the result if he has become a coach. From both the user can leave to look at the coach, and finds
// them again when he is back.
void Scene::ShowManagerEvolution(bool skipsAnimation) {
    auto& model = mBuilder->mAthleteDevCache;
    Player player = model->Data->player_detail;
    Callback<> detail = unbound([player] { Open::Detail(New<ClManagerData>(player->hc_id, player->hc_assistant)); });

    if (mBuilder->mFlgManagerEvolAnim) {
        auto result = New<AthleteDevManagerEvolution::Result::Builder>();
        result->mPlayerDetail = player;
        result->mUniformSetting = model->mUniformSettingGroup.GetDefaultOrGk(player->pd_id);
        result->mAnimSkip = skipsAnimation;
        result->mcb = bind(this, &Scene::ManagerEvolutionAnimEnd);
        result->mDetailCb = detail;
        return result->AddScene();
    }

    auto question = New<AthleteDevManagerEvolution::Confirm::Builder>();
    question->mModel = model;
    question->mConfirmCb = bind(this, &Scene::EvolveManager);
    question->mCancelCallback = bind(this, [this] { mBuilder->mAthleteDevCache = nullptr; });
    question->mDetailCb = detail;
    question->AddScene();
}

Routine Scene::EvolveManager() {
    // As long as the builder has this model, the user can't leave the hub. After a refusal he must be able to.
    auto model = std::exchange(mBuilder->mAthleteDevCache, nullptr);
    auto reply = co_await Job(TeamPlayerHeadcoachEvolveRequest::Create(model->Data->player_detail->uniq_id), {.stays = true});
    Context::SetResourceInfo(reply->resource);
    mBuilder->mOnChanged();
    mBuilder->mAthleteDevCache = model;
    mBuilder->mFlgManagerEvolAnim = true;
    ShowManagerEvolution();
}

void Scene::ManagerEvolutionAnimEnd() {
    mBuilder->mAthleteDevCache = nullptr;
    mBuilder->mFlgManagerEvolAnim = false;
    DevBuilder()->mADev_PlayerRemoveCb();
    Close();
}

// ---- Nicknames

Routine Scene::OnNicknameLearnBtnClicked(bool learns) {
    if (learns) {
        auto page = New<Nickname::TrainerSelect::Builder>();
        page->mUniqId = mBuilder->mPlayerDetail->uniq_id;
        OpenPage(page);
        co_return;
    }

    // He has too few points: the user is told how they are earned.
    auto reply = co_await Job(TeamPlayerSynonymPointDetailRequest::Create());
    if (reply->list.empty()) co_return;
    auto window = New<Nickname::PointDetailDialog::Builder>();
    for (auto& line : reply->list) window->mDataSet.add({line->name, T("athlete_dev_nickname_point_detail_pt", line->point)});
    window->AddScene();
}

// A nickname that was paid for, but neither kept nor dropped, is offered again. Its screens lead back to the hub.
Routine Scene::CollectNickname() {
    Player player = mBuilder->mPlayerDetail;
    auto learnt = co_await Job(TeamPlayerSynonymExecRequest::Create({.uniq_id = player->uniq_id}), {.stays = true});
    mBuilder->mReResponse = true;
    mBuilder->mOnChanged();
    Nickname::Present(
        *this, learnt, player, mBuilder->mUniformSettingGroup, bind(this, &Scene::Reload), Nickname::Choice::LeadsBack);
}

Routine Scene::Reload() {
    constexpr bool kNeedsPlayer = true;
    TakeMenu(co_await Job(MenuRequest(mBuilder->mPlayerDetail->uniq_id, kNeedsPlayer)));
    SetData();
}

// ---- Wear

void Scene::ADev_OnWearAllRemoveClicked() {
    auto window = New<Wear::RemoveConfirm::Builder>();
    window->mType = Wear::RemoveConfirm::RemoveType::PlayerAll;
    window->mPlayerDetail = mBuilder->mPlayerDetail;
    for (auto& wear : GetEquipWears(mBuilder->mPlayerDetail))
        if (wear) window->mWearDataList.add(wear);
    window->mRemoveCb = bind(this, [this](const Ref<wire::Record>& reply) {
        auto removed = reply.as<HttpRequest::Wear::WearAllRemoveResponse>();
        if (removed && removed->player_detail) Model().SetResponseDetail(removed->player_detail);
    });
    OpenWindow(window);
}

void Scene::EquipWear(int part) {
    auto worn = cl_wear_data_from_part_id(mBuilder->mPlayerDetail, part);

    // In a storage he can change what he wears, but puts on nothing new.
    if (!worn && Model().StoragePlayer()) return QuickDialog(T("athlete_dev_top_disable_wear_storage_dialog"));

    auto page = New<Wear::Equip::Builder>();
    page->mPlayerDetail = mBuilder->mPlayerDetail;
    page->mPartId = part;
    page->mPlayerDetailUpCb = unbound([model = Ref(&Model())](const Player& changed) { model->SetResponseDetail(changed); });
    page->mUpdateDetailListCb = unbound([hub = mBuilder](const Player& formerWearer) { hub->UpdateDetailList(formerWearer); });
    OpenPage(page);
}

void Scene::ImproveWear(int part) {
    auto page = New<Wear::Improve::Builder>();
    page->mPlayerDetail = mBuilder->mPlayerDetail;
    page->mTargetWearUid = cl_wear_data_from_part_id(mBuilder->mPlayerDetail, part)->uniqId;
    page->mPlayerDetailUpCb = unbound([model = Ref(&Model())](const Player& changed) { model->SetResponseDetail(changed); });
    OpenPage(page);
}

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
