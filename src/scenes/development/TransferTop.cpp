// Training abroad: the club's slots for it, and the players who can go.
#include "scenes/development/TransferPanels.h"

#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Skit.h"
#include "engine/ui/Kit.h"
#include "model/Context2.h"
#include "model/ReplyModel.h"
#include "model/ext/Cards.h"
#include "model/ext/Countdown.h"
#include "model/ext/Growth.h"
#include "model/ext/Prizes.h"
#include "model/open/Development.h"
#include "shell/Guide.h"
#include "shell/Legal.h"
#include "shell/Resource.h"
#include "shell/StepFlow.h"
#include "shell/scene/CueSheetUse.h"
#include "shell/scene/Screen.h"
#include "shell/skit/Director.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/PickUp.h"
#include "ui/Sound.h"
#include "ui/Waits.h"
#include "widgets/PlayerSelectListBase.h"

namespace Palvo::Scenes::TransferTraining::Top {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::HumanRsrc;
using Card = PlayerDetailShield;
using Palvo::Base::Drama::Director;

constexpr int kSlots = 3;
constexpr int kPointAtPlayers = GameDef::SKIT_CL_FLAG_LMTRANS_TRANS;  // what the guide may ask for
constexpr float kPointingTime = 2;                                    // seconds

// The club's slots side by side.
struct Slots : Component, OwnLook {
    ELEMENT(SlotCell[kSlots], mSlotCells);
    void Dress() override;
};

struct View : Shared::PlayerSelectListBase {
    ELEMENT(Slots, mSlots, top);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(TeamLimitedTransferMenuRequest::Create(), [this](auto reply) {
            mMenu = reply;
            ApplyReply(*reply);
        });
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        AddJobLoadSe(SE_CUE);
    }

    void Show() override {
        UpdateSlots();
        ShowPlayers();
        mView->StartRoutine(
            PlayGuide(mMenu->guide, bind(this, [this](Director& director, int flag) { Highlight(&director, flag); })));
    }

    Routine Highlight(Handle<Director> director, int flag) {
        if (flag == kPointAtPlayers) {
            Handle<Util::UI::Pointer> pointer = Util::UI::PointAt(*mView->mScrollRect.node());
            co_await seconds(kPointingTime);
            if (pointer) pointer->Release();
        } else Palvo::Base::Drama::LogUnknownRequest(flag, "移籍特訓では");
        if (director) director->CLRequestDone();
    }

    // ---- Who goes

    void ShowPlayers() {
        auto& place = mBuilder->mInitScrollPos;
        if (!place) {
            place = New<PlayersPlace>();
            place->mDispMode = Card::TransferTraining;
        }

        mView->mDispModes = {
            Card::TransferTraining, Card::PlayerImg, Card::Condition, Card::PlayStyle, Card::Tactics, Card::NationalFlag};
        if (Context2::IsEnableClubTeam()) mView->mDispModes.addAll({Card::Club, Card::Ability});

        mView->mRentalList = mMenu->rental_list;
        mView->mInvalid = [this](const PlayerRef& player) {
            return !ExtAvailableTransferPlayer(player) || ExtIsRented(player, mMenu->rental_list) ||
                   player->d_type == GameDef::PLAYER_DATA_TYPE_TRAINING;  // the trainee of the star challenge
        };
        mView->mOnFill = bind(this, [this](Card& card, const PlayerRef& player) {
            card.mOnLongPress = bind(this, [this, player] { OpenPlayer(player); });
        });
        mView->mMenuOf = [this](const PlayerRef& player) {
            return View::Menu{{T("transfer_training_choice"), bind(this, [this, player] { OnClickSelect(player); })},
                {T("organization_player_list_info"), bind(this, [this, player] { OnClickPlayerDetail(player); })}};
        };

        // After sorting, cards show abilities if the user has filtered by these, and else faces. Here, what matters for the
        // training takes the place of faces.
        mView->mOnSorted = bind(this, [this, place] {
            if (place->mDispMode != Card::Ability) place->mDispMode = Card::TransferTraining;
            mView->Refresh();
        });

        mView->mWinTitleTxt->SetText(
            T("transfer_training_counter_txt", mMenu->player_detail_list.size(), mMenu->player_slot_max));
        mView->Setup(mMenu->player_detail_list, SortFilter::Mode::TransferTraining, place);
    }

    // When the user comes back to this page, the player is chosen again, unless he can't go.
    void OnClickPlayerDetail(const PlayerRef& player) {
        if (ExtAvailableTransferPlayer(player)) mView->Remember(player);
        OpenPlayer(player);
    }

    void OpenPlayer(const PlayerRef& player) {
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        hub->mPlayerDetail = player;
        hub->mPlayerDetailList = mView->Shown().copy();  // the hub changes its list
        hub->mUniformSettingGroup = UniformSettingGroup(mMenu->uniform);

        // If the user leafs to another player there, that one is chosen when he comes back.
        hub->mOnSwitch = unbound([place = mBuilder->mInitScrollPos, shown = mView->Shown()](const PlayerRef& other) {
            if (ExtAvailableTransferPlayer(other)) place->Remember(shown.indexOf(other), other->uniq_id);
        });
        hub->ChangeScene();
    }

    void Awaken(const PlayerRef& player) {
        mView->Remember(player);
        GoToAwaken(player, mMenu);
    }

    // The user is told when the training would bring less than he expects.
    Routine OnClickSelect(PlayerRef player) {
        bool isAtLimit = IsMaxLevel(player);
        bool canAwaken = CanAwaken(player, mMenu);
        if (!IsAwaken(player) && isAtLimit) {
            // The question is whether to awaken him first. If that isn't possible yet, the window only says so.
            auto warning = canAwaken ? Dialog::ArgumentType1(T("transfer_training_unavailable_can_awake_attention_no_awake"))
                                     : Dialog::ArgumentType20(T("transfer_training_unavailable_attention"));
            bool goesOn = co_await Confirm(warning);
            if (goesOn && canAwaken) Awaken(player);
            else mView->Deselect();
        } else if (!IsAwaken(player)) {
            if (co_await Confirm(NotAwakeWarning())) TransitionNextScene(player);
            else mView->Deselect();
        } else if (ExtHasAvailableTrainingSlot(player)) {  // he has room for another result
            TransitionNextScene(player);
        } else if (isAtLimit && canAwaken) {
            OfferAwakening(player);
        } else if (co_await Confirm(T("transfer_training_overwrite_overwrite_warning"))) {
            TransitionNextScene(player);  // if the user says no to this question, the player stays chosen
        }
    }

    // In this dialog, Ok is the button that leads to the player's development, and Ok_2 the one that is named here.
    void OfferAwakening(const PlayerRef& player) {
        Dialog::Closed chosen = bind(this, [this, player](Dialog::Index index) {
            if (index == Dialog::Index::Ok) Awaken(player);
            if (index == Dialog::Index::Ok_2) TransitionNextScene(player);
            if (index == Dialog::Index::Cancel) mView->Deselect();
        });
        DevelopmentDialog(
            T("transfer_training_overwrite_can_awake_warning"), T("transfer_training_next_btn"), T("common_cancel"), chosen)
            ->AddScene();
    }

    void TransitionNextScene(const PlayerRef& player) {
        auto* open = mMenu->loandeal_slot_list.find([](auto& slot) { return ExtGetStatus(slot).status == SlotStatus::Open; });
        if (!open) return QuickDialogCloseOnly(T("transfer_training_lack_of_slots"));
        auto next = New<ClubSelect::Builder>();
        next->mSlot = *open;
        next->mRespCache = mMenu;
        next->mPlayerDetail = player;
        next->ChangeSceneNoReturn();
    }

    // ---- The slots

    PlayerRef PlayerIn(const SSvLoandealSlot& slot) const {
        if (slot.player_uniq_id == 0) return nullptr;
        auto* player = mMenu->player_detail_list.find([&](auto& one) { return one->uniq_id == slot.player_uniq_id; });
        return player ? *player : nullptr;
    }

    void UpdateSlots() {
        FillSlots(mView->mSlots->mSlotCells, mMenu->loandeal_slot_list,
            bind(this, [this](SlotCell& cell, SSvLoandealSlot& slot, int index) {
                auto player = PlayerIn(slot);
                cell.mOnClickProceed = bind(this, [this, index] { OnClickProceed(index); });
                cell.mOnClickPlayer = bind(this, [this, player] { OnClickPlayerDetail(player); });
                cell.PopulateData(&slot, player);
            }));
    }

    void TakeReply(const wire::Record& reply) {
        copySameFields(reply, *mMenu);
        UpdateSlots();
    }

    void OnClickProceed(int index) {
        auto slot = mMenu->loandeal_slot_list[index];
        auto status = ExtGetStatus(slot).status;
        bool isBehindLocked = index > 0 && mMenu->loandeal_slot_list[index - 1]->is_unlock == 0;  // slots are unlocked in order
        if (status == SlotStatus::Home) Collect(slot);
        else if (status == SlotStatus::Abroad) Shorten(slot);
        else if (isBehindLocked) QuickDialogCloseOnly(T("transfer_training_prev_slot_locked", slot->slot_idx - 1));
        else if (status != SlotStatus::Open) Unlock(slot);
    }

    Routine Unlock(SlotRef slot) {
        auto cost = slot->cost_prize_list.get(0);
        if (!cost || !HasEnufResources(mMenu->item_list, cost)) co_return;

        // Where the law wants a notice about CP, the question itself says how many it takes.
        bool namesPrice = cost->type == GameDef::PRIZE_TYPE_CP && !Legal::CpNotice().empty();
        String question = namesPrice ? T("transfer_training_release_slot_GB", cost->num, slot->slot_idx)
                                     : T("transfer_training_release_slot", GetPrizeName(cost), slot->slot_idx);
        if (!co_await Confirm(CostDialog(question, cost, mMenu->item_list))) co_return;

        auto reply = co_await Job(TeamLimitedTransferSlotUnlockRequest::Create(slot->slot_idx));
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_UNLOCK);
        Util::Resource::ReadyResourceAnim(reply->resource);
        TakeReply(*reply);
        QuickDialog(T("transfer_training_release_slot_result", slot->slot_idx), bind(this, [this] {
            Util::Resource::PlayResourceAnim();
            UpdateSlots();  // the prices turn red if the money that is left isn't enough
        }));
    }

    void Shorten(const SlotRef& slot) {
        auto window = New<TimeShortening::Builder>();
        window->mLoandealSlot = slot;
        window->mTimeItemList = mMenu->timeitem_list;
        window->mGbCb =
            bind(this, [this, slot](const Ref<TeamLimitedTransferFinImmediateResponse>& reply) { FinishPaid(slot, reply); });
        window->mItemCb = bind(this, [this, slot](const Ref<TeamLimitedTransferUseItemResponse>& reply) {
            TakeReply(*reply);
            if (!reply->skit) return;  // he is still away, only not for as long
            PlayReturn();
            Welcome(slot, reply, reply->skit);
        });
        window->AddScene();
    }

    // ---- He comes back

    static void PlayReturn() { Sound::PalvoSound::Play(SE_CUE, kReturn); }

    Routine FinishPaid(SlotRef slot, Ref<TeamLimitedTransferFinImmediateResponse> reply) {
        PlayReturn();
        co_await Util::Resource::CountMoney(reply->resource);
        Welcome(slot, reply, reply->skit);
    }

    Routine Collect(SlotRef slot) {
        auto reply = co_await Job(TeamLimitedTransferResultRequest::Create(slot->slot_idx));
        PlayReturn();
        Welcome(slot, reply, slot->skit);  // this reply brings no story
    }

    void Welcome(const SlotRef& slot, const Ref<wire::Record>& reply, const Ref<SSvSkitInfo>& skit) {
        auto result = New<Result::Builder>();
        auto homecoming = New<Homecoming>();
        result->mHomecoming = homecoming;
        homecoming->mResponse = mMenu;
        homecoming->mSlot = slot;
        homecoming->mResultResponse = ReplyAs<TeamLimitedTransferResultResponse>(reply);
        homecoming->mPlayerDetail = homecoming->mResultResponse->player_detail;
        if (!skit) return result->ChangeSceneNoReturn();
        auto story = New<Drama::Argument>();
        story->skit = skit;

        // `sounds` keeps the melody of the return, which is still heard when the story has begun.
        story->doneTransferSceneCb =
            unbound([result, sounds = New<Palvo::Scene::CueSheetUse>(SE_CUE)] { result->ChangeSceneNoReturn(); });
        story->ChangeSceneNoReturn();
    }

    TransferTraining::Menu mMenu;
};

// ---- Looks

void Slots::Dress() {
    using namespace engine::kit;
    row(node(), {}, kGap, TextAlign::UpperCenter);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    for (auto& cell : mSlotCells) {
        put(node(), cell);
        room(*cell.node(), {.width = 1, .growX = 1, .growY = 1});
    }
}

SCREEN("Prefabs/HumanResources/study_abroad/study_abroad_top_v320", .tab = Header::HumanAffair)

}  // namespace
}  // namespace Palvo::Scenes::TransferTraining::Top
