// The slots for players who are borrowed from the other career. Both careers have this page.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "model/Context.h"
#include "model/open/Development.h"
#include "model/open/SecondCareer.h"
#include "scenes/secondcareer/Lender.h"
#include "scenes/secondcareer/TeamPlayerSlotModel.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "widgets/CardGrid.h"
#include "widgets/SmallControls.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::ZIzavTeamPlayerSlot {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::ZIzavHumanRsrc;
using namespace ZIzavHumanResource;
using namespace engine::kit;
using Shared::ModeSpriteSelect;
using Slot = Ref<PlayerSlot>;
using Player = Ref<SSvPlayerDetail>;

// Shows the slots for borrowed players as a grid, where the user fills an open slot or ends a
// loan. The slots come from a model that Load requests only if the builder has none, and that the
// rental page shares, so a loan made there is here without a new request. Reflesh draws the model,
// at first from Show and later as its observer. Clicks go from a cell through PlayerScroll to
// Scene, and the reply to an ended loan goes back into the model, which closes the circle.
struct ZIzavRentalPlayerCell : Component, OwnLook {
    ELEMENT(PlayerDetailShield, mDetailShield);
    ELEMENT(Button, mEntryBtn, say(""));
    ELEMENT(Node, mLockObj);
    ELEMENT(Label, mValue);
    ELEMENT(Label, mCondition, text("human_rsrc_zizav_label_unlock"));

    // UpdateView hands this on to the picture, so it must be set before UpdateView runs.
    Callback<> mOnClick;
    void SetCursor(bool isChosen) { mDetailShield->SetCursor(isChosen); }

    void Dress() override;

    // Shows one of four states: the player, the button to borrow one, the lock with its medals, or
    // nothing. A locked slot with mUnlockMedal 12 shows the lock and 12; with 0 it is blank.
    void UpdateView(const PlayerSlot& slot) {
        // The lock comes first: a player in a slot that isn't open isn't shown.
        bool isFilled = slot.mIsUnlock && slot.mPlayerDetail;
        mLockObj->SetActive(!slot.mIsUnlock && slot.mUnlockMedal > 0);  // a slot that no medals open stays blank
        mValue->SetText(Format::text("{0}", slot.mUnlockMedal));
        mEntryBtn->SetActive(slot.mIsUnlock && !isFilled);
        mDetailShield->SetActive(isFilled);
        // The rest needs a player, and an empty slot has none.
        if (!isFilled) return;
        mDetailShield->PopulateData(slot.mPlayerDetail, PlayerDetailShield::PlayerImg);
        mDetailShield->SetCoverLabel(slot.mIsINTLC ? PlayerDetailShield::Label::isINTLC : PlayerDetailShield::Label::None);
        // The long press, which PlayerScroll sets, still opens his details.
        mDetailShield->mOnClick = slot.mIsINTLC ? Callback<>() : mOnClick;  // a player of the national team has no menu
    }
};

struct PlayerScroll : Shared::CardGrid<ZIzavRentalPlayerCell, PlayerSlot> {
    using CardGrid::CardGrid;
    // Fill's handlers look these up at the click, so Scene can set them after it has made the
    // grid.
    Callback<const Slot&> mOnClickedDetail, mOnClickedEntryBtn;

    void Fill(ZIzavRentalPlayerCell& cell, const Slot& slot) override {
        cell.UpdateView(*slot);
        cell.mDetailShield->mOnLongPress = bind(this, [this, slot] { mOnClickedDetail(slot); });
        cell.mEntryBtn->onClick = bind(this, [this, slot] { mOnClickedEntryBtn(slot); });
    }
    // An empty slot goes by its number, which is negative so that it is nobody's id.
    int64_t IdOf(const PlayerSlot& slot) const override { return slot.mPlayerDetail ? slot.mPlayerDetail->uniq_id : -slot.mSlot; }
};

struct ZIzavExpUpObj : Component, OwnLook {
    ELEMENT(ModeSpriteSelect, mImage);
    ELEMENT(Label, mLabelTxt, text("human_rsrc_zizav_in_rental_transfer"));
    ELEMENT(Label, mExpLabelTxt, text("league_exp_point"));
    ELEMENT(Label, mExpValueTxt);

    void Dress() override;

    void Set(int value) {
        mImage->Set(ModeSpriteSelect::KLD);  // only players from the main career get the bonus
        mExpValueTxt->SetText(T("league_exp_zizav_bonus", value));
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mPosPlayerTxt, heading);
    ELEMENT(Lender, mLender, top);
    ELEMENT(ZIzavExpUpObj, mExpUpObj, top);
    ELEMENT(List<ZIzavRentalPlayerCell>, mScrollRect, text("human_rsrc_zizav_kld_no_slot"), columns(3), icon("user"));
    ELEMENT(Shared::ContextMenu, mContextMenu);
};

class Scene : public Screen<Builder, View> {
    // Valid only once the builder has a model, which is either brought along or made by the reply
    // in Load.
    TeamPlayerSlotModel& model() const { return *mBuilder->mModel; }

    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        if (mBuilder->mModel) return;
        // The two careers' replies are of different types, so this is generic, and the model's
        // constructor evens out the fields that differ.
        auto take = [this](auto reply) {
            ApplyReply(*reply);
            mBuilder->mModel = New<TeamPlayerSlotModel>(*reply);
        };
        if (GameMode::isMainCareer()) AddJob(HumanRsrc::TeamPlayerSlotFromZIzavListRequest::Create(), take);
        else AddJob(ZIzavTeamPlayerSlotFromKldListRequest::Create(), take);
    }

    void Show() override {
        mView->mLender->Show();
        mView->mExpUpObj->SetActive(!GameMode::isMainCareer());
        // In the main career the box is hidden. The rate is 0 if the reply has no such field.
        mView->mExpUpObj->Set(model().ExpUpRate);
        mScroll = New<PlayerScroll>(mView->mScrollRect, mView->mContextMenu);
        mScroll->mOnClickedDetail = bind(this, &Scene::OpenDetail);
        mScroll->mOnClickedEntryBtn = bind(this, &Scene::OnClickedToKLDScout);
        mScroll->mMenuOf = [this](const Slot& slot) { return MenuOf(slot); };
        // Only now, since Reflesh draws through mScroll, which must exist and have its actions by
        // then.
        model().Observers += bind(this, &Scene::Reflesh);
        Reflesh();
        mScroll->Keep(mBuilder->mPlace);

        // The bonus is the only thing on this page that the guide can point at; other requests are
        // logged.
        auto targetOf = [this](int request) {
            bool isBonus = request == PALVO::Server::Define::GameDef::SKIT_CL_FLAG_ZIZAV_KLD_SCOUT_EXP;
            return isBonus ? mView->mExpUpObj.node() : Palvo::Base::Drama::LogUnknownRequest(request);
        };
        auto guide = std::exchange(model().Guide, nullptr);  // the model is shown again when the user comes back, the guide isn't
        // `byMainCall`: the main career's call tells the server that the guide has been seen.
        mView->StartRoutine(PlayGuide(guide, {.report = ReportSeen::IfNeeded, .byMainCall = true}, PointsAt(*this, targetOf)));
    }

    void Reflesh() {
        auto& slots = model().SlotList;
        // With five slots, three of them open and two filled, the heading gets 2 and 3.
        int filledSlots = slots.where([](auto& slot) { return bool(slot->mPlayerDetail); }).size();
        int openSlots = slots.where([](auto& slot) { return slot->mIsUnlock; }).size();
        mView->mPosPlayerTxt->SetText(T("human_rsrc_zizav_kld_playerlist", filledSlots, openSlots));
        mScroll->Show(slots);
    }

    PlayerScroll::Menu MenuOf(const Slot& slot) {
        // Each reply makes new slot objects, so the end of the loan is tied to the player and not
        // to his slot.
        Player player = slot->mPlayerDetail;
        Callback<> finish = bind(this, [this, player] { return TransferFinish(player); });
        // WarnOfLosing calls finish only if the user agrees, and TransferFinish then asks its own
        // question, so in the main career he may have to say yes more than once.
        Callback<> warnAndFinish = bind(this, [this, player, finish] { return model().WarnOfLosing(player, finish); });

        // Leaving the main career can cost him his place in a preset, and his gear.
        Callback<> endLoan = GameMode::isMainCareer() ? warnAndFinish : finish;

        Callback<> openDetail = bind(this, [this, slot] {
            mScroll->Remember(slot);  // so that this menu is open again on the way back
            OpenDetail(slot);
        });

        return {{T("human_rsrc_zizav_kld_transferfinish"), endLoan}, {T("player_list_context_detail_btn"), openDetail}};
    }

    // A long press comes straight here. Only the menu's way remembers the slot first.
    void OpenDetail(const Slot& slot) {
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        hub->mPlayerDetail = slot->mPlayerDetail;
        hub->mUniformSettingGroup = model().Kits;
        hub->ChangeScene();
    }

    void OnClickedToKLDScout(const Slot& slot) {
        auto rental = New<ZIzavPlayerRental::Builder>();
        rental->mModel = mBuilder->mModel;
        // The rental page sends this number with the loan and closes at once if it is 0, which is
        // why slots count from 1.
        rental->mSelectedSlot = slot->mSlot;
        rental->ChangeScene();
    }

    Routine TransferFinish(Player player) {
        // A no ends it here, before anything has been sent.
        if (!co_await Confirm(T("human_rsrc_zizav_ask_kld_transferfinish"))) co_return;

        // Runs when the reply comes, after this routine has ended. It holds the player, whose name
        // the message needs.
        auto tell = [this, player](auto reply) {
            String message = T("human_rsrc_zizav_exec_kld_transferfinish", player->name, Context::GetClubInfo()->club_name);

            // He leaves the list once the user has closed the message.
            QuickDialog(message, bind(this, [this, reply] {
                ApplyReply(*reply);
                // This replaces the slots and calls the observers, so Reflesh draws the freed slot
                // and the new count.
                model().SetResponse(*reply);
            }));
        };

        // Each career has its own request, but both name the loan by the player's id and not by
        // the slot's number.
        if (GameMode::isMainCareer())
            AddIndependentJob(HumanRsrc::TeamPlayerSlotFromZIzavResetRequest::Create(player->uniq_id), tell);
        else AddIndependentJob(ZIzavTeamPlayerSlotFromKldResetRequest::Create(player->uniq_id), tell);
    }

    Ref<PlayerScroll> mScroll;
};

// ---- Looks

void ZIzavRentalPlayerCell::Dress() {
    plate(column(node(), {.x = 8, .y = 8}, 0, kCenter), kRaised);
    // UpdateView shows at most one of these three at a time, so they can share the column. The
    // picture and the button have the same size, so filling a slot doesn't shift the grid.
    put(node(), mDetailShield, mEntryBtn, mLockObj);
    room(node(), {.width = 200, .height = 296, .growX = 1});
    room(*mDetailShield.node(), {.width = 200, .height = 276, .growX = 1});
    face(mEntryBtn, "user-plus");
    room(*mEntryBtn.node(), {.width = 200, .height = 276, .growX = 1});
    Node& sign = box(column(*mLockObj.node(), {}, 6, kCenter));
    paint(sign, kWhite, {.fill = kNothing, .icon = "lock", .iconShare = 1, .iconColor = kOff});
    room(sign, {.width = 72, .height = 72});
    // Both texts lie inside the lock's node, so they vanish with it and UpdateView needn't hide
    // them.
    put(*mLockObj.node(), mValue, mCondition);
    say(mValue, 40, kGold);
    say(mCondition, 20, kSoft);
}

void ZIzavExpUpObj::Dress() {
    plate(row(node(), {.x = 18, .y = 12}, 14));
    sized(mImage, 48, 48);
    say(mLabelTxt, 26, kWhite, kLeft);
    // The label takes the spare width, so that the bonus stands at the right.
    room(*mLabelTxt.node(), {.width = 200, .growX = 1});
    say(mExpLabelTxt, 22, kSoft, kRight);
    say(mExpValueTxt, 28, kGold, kRight);
}

SCREEN("Prefabs/HumanResources/zizav_player_rental_management")

}  // namespace
}  // namespace Palvo::Scenes::ZIzavTeamPlayerSlot
