// The players of the other career, one of whom the user borrows for a slot of his club.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "model/open/Development.h"
#include "model/open/Dialog.h"
#include "model/open/SecondCareer.h"
#include "scenes/humanresource/AthleteDetails.h"
#include "scenes/humanresource/Staff.h"
#include "scenes/secondcareer/Lender.h"
#include "scenes/secondcareer/TeamPlayerSlotModel.h"
#include "shell/Resource.h"
#include "ui/AbName.h"
#include "ui/Buttons.h"
#include "widgets/EmptyPlace.h"
#include "widgets/PlayerSelectListBase.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes {

using namespace HttpRequest;
using Player = Ref<SSvPlayerDetail>;

namespace ZIzavPlayerRental {
namespace {

using ZIzavHumanResource::TeamPlayerSlotModel;
using Card = PlayerDetailShield;

// What a player earns. The tag lies on the lower edge of his picture, or on the upper one if the card shows his strength below.
struct SalaryTag : Tag {
    static SalaryTag& Of(Card& card) {
        using namespace engine::kit;
        constexpr Vec2 kAtEdge = {.5f, .3f}, kAbove = {.66f, .9f};
        auto* tag = card.node().GetComponentInChildren<SalaryTag>();
        if (!tag) {
            tag = box(card.node(), "mCostTxt").AddComponent<SalaryTag>();
            // Not just text(): a tag has a function of that name itself.
            tag->SetStyle(engine::kit::text(19, kGold, kCenter, engine::kit::kBold));
        }
        pin(tag->node(), card.mode() == Card::ConditionGradeRank ? kAbove : kAtEdge, {124, 28});
        return *tag;
    }
};

struct View : Shared::PlayerSelectListBase {
    ELEMENT(ZIzavHumanResource::Lender, mLender, top);
    ELEMENT(Shared::EmptyPlace, mNoPlayerSet, top);
    ELEMENT(ScoutSelection::AthleteDetails, mAthleteDetails, top, tall(190));
};

class Scene : public Screen<Builder, View> {
    TeamPlayerSlotModel& model() const { return *mBuilder->mModel; }

    void Load() override { AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse()); }

    void Show() override {
        if (!mBuilder->mModel || !mBuilder->mSelectedSlot) return Close();
        mView->mDispModes = {Card::MixMode, Card::ConditionGradeRank, Card::PlayStyle, Card::Tactics, Card::NationalFlag};
        mView->mAfterSorting = View::AfterSorting::Same;  // sorting changes only the order, and not what the cards show
        mView->mOnFill = bind(this, &Scene::Fill);
        mView->mOnSelect = bind(this, &Scene::Preview);
        mView->mOnSorted = bind(this, &Scene::ShowCount);
        mView->mMenuOf = [this](const Player& player) { return MenuOf(player); };
        mView->mLender->Show();
        mView->mScrollRect->SetEmptyText(T("player_scout_no_item"));
        constexpr const char* kPersonIcon = "user";
        mView->mNoPlayerSet->Say(kPersonIcon, T("zizav_player_rental_noitem_text"));
        mView->mAthleteDetails->SetOnClick(bind(mView.get(), &View::Deselect));
        mView->mContextMenu->StayOpenAt(*mView->mAthleteDetails.node());
        Preview(nullptr);
        mView->Setup(model().PlayerList, SortFilter::Mode::ZIzavPlayerScout, mBuilder->mPlace);
        ShowCount();
    }

    void ShowCount() { mView->mWinTitleTxt->SetText(T("zizav_player_rental_list_up", mView->Shown().size())); }
    // Whether his own club can't do without him.
    bool isNeeded(const Player& player) const { return model().UnRentalUIds.contains(player->uniq_id); }

    void Fill(Card& card, const Player& player) {
        using enum Card::Label;
        Card::Label cover = None;
        if (isNeeded(player)) cover = isOrganized;
        if (model().IsInSlot(player)) cover = isJoined;
        card.SetCoverLabel(cover);

        // Only the second career pays salaries.
        if (!GameMode::isMainCareer()) SalaryTag::Of(card).SetText(LocalizedNumberFormat(player->salary));
        card.mOnLongPress = bind(this, [this, player] { HubOf(player)->ChangeScene(); });
    }

    void Preview(const Player& player) {
        mView->mNoPlayerSet->SetActive(!player);
        mView->mAthleteDetails->SetActive(bool(player));
        if (!player) return;
        mView->mAthleteDetails->PopulateData(player, Card::DisplayMode(mBuilder->mPlace->mDispMode), model().CostOf(player));
        mView->mAthleteDetails->SetCoverLabel(isNeeded(player), model().IsInSlot(player));
        mView->mAthleteDetails->SetOnLongPress(bind(this, [this, player] { HubOf(player)->ChangeScene(); }));
    }

    View::Menu MenuOf(const Player& player) {
        // While training is locked, nobody can be borrowed. Nor can a player who can't be trained now, such as one who is abroad.
        String lock = Context::GetLockMes(PALVO::Server::Define::GameDef::MENU_LOCK_TYPE_TEAM_GROW);
        if (lock.empty() && player->f_lock_enha == 1) lock = player->f_lock_enha_msg;

        bool isSlotTaken =
            model().SlotList.find([&](auto& slot) { return slot->mSlot == mBuilder->mSelectedSlot && slot->mPlayerDetail; });
        bool canJoin = !isSlotTaken && !model().IsInSlot(player) && !isNeeded(player);
        return {{T("zizav_player_rental_context_join"), bind(this, [this, player] { return Ask(player); }), canJoin, lock},
            {T("player_list_context_detail_btn"), bind(this, [this, player] { HubOf(player)->ChangeScene(); })}};
    }

    Ref<AthleteDevelopmentTop2pt2::Builder> HubOf(const Player& player) const {
        using AthleteDevelopmentTop2pt2::JoinedState;
        auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
        hub->mPlayerDetail = player;
        hub->mUniformSettingGroup = model().Kits;
        hub->mIsJoined = model().IsInSlot(player) ? JoinedState::Joined : JoinedState::NotJoined;
        return hub;
    }

    // ---- Borrowing

    // The second career pays for the loan, in a window with the costs. Before that, the user hears what the main career may lose
    // with the player. The main career pays nothing.
    Routine Ask(Player player) {
        if (!GameMode::isMainCareer())
            co_return co_await model().WarnOfLosing(player, bind(this, [this, player] { Offer(player); }));

        auto window = New<ThreeButtonDialog::Builder>();
        window->mDetailBuilder = HubOf(player);
        window->mPositiveBtnCb =
            bind(this, [this, player] { return Borrow<HumanRsrc::TeamPlayerSlotFromZIzavSetRequest>(player); });
        window->AddScene();
    }

    void Offer(const Player& player) {
        auto window = New<ScoutAgreementDetail::Builder>();
        window->mDetail = player;
        window->mCost = model().CostOf(player);
        window->mUniform = model().Kits.GetDefaultOrGk(player->pd_id);
        window->mContractBtnCb =
            bind(this, [this, player] { return Borrow<ZIzavHumanRsrc::ZIzavTeamPlayerSlotFromKldSetRequest>(player); });
        window->AddScene();
    }

    template <class Request>
    Routine Borrow(Player player) {
        auto reply = co_await Job(Request::Create(player->uniq_id, mBuilder->mSelectedSlot), {.stays = true});
        model().SetResponse(*reply);

        String joined = T("zizav_player_rental_dialog_join_confirm", player->name, Context::GetClubInfo()->club_name);
        co_await Confirm(Dialog::ArgumentType4(joined));
        co_await Util::Resource::CountMoney(reply->resource);
        if (reply->skit) Staff::SigningStory(reply->skit)->ChangeSceneNoReturn();
        else Close();
    }
};

SCREEN("Prefabs/HumanResources/zizav_players_rentals")

}  // namespace
}  // namespace ZIzavPlayerRental

// The player whom the main career may borrow: the user takes him, looks at his details, or leaves it.
namespace ThreeButtonDialog {
namespace {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(PlayerDetailShield, mPlayerIconPi);
    ELEMENT(Label, mName);
    ELEMENT(Button, mTopPositiveBtnPi, text("player_scout_context_aquired"), filled);
    ELEMENT(Button, mDetailBtnPi, text("player_scout_context_detail_btn"));
    ELEMENT(Button, mBkBtnPi, text("dialog_cancel"), wayOut);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto hub = mBuilder->mDetailBuilder;
        mView->mPlayerIconPi->SetTouchable(false);
        if (hub->mPlayerDetail) {  // none for a player who belongs to nobody; the buttons work for him, too
            mView->mPlayerIconPi->PopulateData(hub->mPlayerDetail);
            mView->mName->SetText(hub->mPlayerDetail->name);
        }
        mView->mTopPositiveBtnPi->onClick = bind(this, [this] { CloseWith(kNoResult, mBuilder->mPositiveBtnCb); });
        mView->mDetailBtnPi->onClick = unbound([hub] { hub->ChangeScene(); });
        mView->mBkBtnPi->onClick = bind(this, &Scene::Close);
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = window(node());
    put(row(box(sheet)), mPlayerIconPi);
    room(*mPlayerIconPi.node(), {.width = 210, .height = 280, .growX = 0});
    put(sheet, mName, mTopPositiveBtnPi, mDetailBtnPi, mBkBtnPi);
    say(mName, 34);
}

SCREEN("Prefabs/HumanResources/win_zizav_agent_details")

}  // namespace
}  // namespace ThreeButtonDialog
}  // namespace Palvo::Scenes
