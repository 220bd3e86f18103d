// Chooses the club abroad where a player trains.
#include "scenes/development/TransferPanels.h"

#include "api/GameDef.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "model/BaseData.h"
#include "model/ext/Cards.h"
#include "model/ext/Countdown.h"
#include "model/ext/Numbers.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"
#include "widgets/ItemIcon.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::TransferTraining::ClubSelect {
namespace {

using namespace HttpRequest;
using Club = HttpRequest::Common::SSvLoandealBase;

// One club in the list: crest at the left, facts in the middle, price at the right. The whole cell
// is the button.
struct ClubCell : Component, OwnLook {
    ELEMENT(Shared::Emblem, mClubEmblemPi);
    ELEMENT(Shared::Emblem, mNationalFlagPi);
    ELEMENT(Label, mClubNameTxt);
    ELEMENT(Label, mDescriptionTxt);
    ELEMENT(Label, mExpTxt);
    ELEMENT(Label, mTimeTxt);
    ELEMENT(Label, mLockCoverTxt, text("transfer_training_awaken_lock"));
    ELEMENT(ItemIcon, mItemIconPi);
    ELEMENT(Label, mCostTxt);

    void Dress() override;

    void Set(const Club& club, const PlayerRef& player, const Array<Prize>& owned, const Callback<>& click) {
        // Puts the title in plain and the value in bold type, so that a title "Time" with the
        // value "4 h" becomes "Time <b>4 h</b>".
        auto fact = [](const char* title, const String& value) { return Format::text("{0} <b>{1}</b>", T(title), value); };
        mClubEmblemPi->SetInfo(club.emblem_id);
        mNationalFlagPi->SetFlag(club.country);
        mClubNameTxt->SetText(club.name);
        mDescriptionTxt->SetText(T("transfer_training_description_title") + ": " + club.info);
        mExpTxt->SetText(fact("transfer_training_exp_title", LocalizedNumberFormat(club.gain_exp)));
        mTimeTxt->SetText(fact("transfer_training_time_title", T("transfer_training_time_value", club.hour)));
        mLockCoverTxt->SetActive(!IsAwaken(player));
        // A club may have no price at all, so the pointer is tested before its type. For prices
        // other than items the icon is hidden and the text alone tells the cost.
        bool costsItem = club.cost_prize && club.cost_prize->type == GameDef::PRIZE_TYPE_ITEM;
        mItemIconPi->SetActive(costsItem);
        if (costsItem) mItemIconPi->UpdateWithoutCount(club.cost_prize);
        mCostTxt->SetText(CostText(club.cost_prize, owned));
        // Assigned, not added: setting the cell again replaces the click of the club it showed
        // before.
        EventListener::Get(node()).mOnClick = click;
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("common_dest_type_transfer_training"));
    ELEMENT(DetailsTraining, mDetailsTraining, top);
    ELEMENT(Shared::RadioBtn, mRadio5Btn, top);
    ELEMENT(List<ClubCell>, mScrollList, text("transfer_training_no_club"), icon("shield"));
};

// Load fetches the menu and picks a slot, Show chooses a tab and fills the list, and a tap on a
// cell hands the trip on to AllReady. The builder keeps the reply, the slot and the tab, so they
// outlast a single Show.
class Scene : public Screen<Builder, View> {
    void Load() override {
        // With a reply already in the builder, neither the request nor the choice of a slot is
        // repeated.
        if (mBuilder->mRespCache) return;
        AddJob(HumanRsrc::TeamLimitedTransferMenuRequest::Create(), [this](auto reply) {
            ApplyReply(*reply);
            mBuilder->mRespCache = reply;
            // The first open slot in the reply's order is taken. If none is open, mSlot stays as
            // it was, and Show finds it empty and sends the user back.
            auto* open = reply->loandeal_slot_list.find([](auto& slot) { return ExtGetStatus(slot).status == SlotStatus::Open; });
            if (open) mBuilder->mSlot = *open;
        });
    }

    void Show() override {
        mView->mDetailsTraining->Set(mBuilder->mPlayerDetail);
        TabType tab = GetInitTabType();
        mView->mRadio5Btn->SetBtns({T("transfer_training_tab_fw"), T("transfer_training_tab_mf"), T("transfer_training_tab_df"),
                                       T("transfer_training_tab_gk"), T("transfer_training_tab_others")},
            bind(this, &Scene::UpdateList), tab);
        UpdateList(tab);
        // Checked after the list is filled, so the dialog stands over a complete page. Only one
        // reason is given, and missing slots come first.
        if (!mBuilder->mSlot) SendBack("transfer_training_lack_of_slots");
        else if (mBuilder->mRespCache->caution_player_flg > 0) SendBack("transfer_training_lack_of_players");
    }

    void SendBack(const char* reason) { Dialog::ArgumentType20(T(reason), bind(this, &Scene::Close))->AddScene(); }

    Array<Destination> ClubsOf(int tab) const {
        // An id that the base data doesn't know gives null, which the filter drops before it reads
        // the category. Of the ids 3, 8 and 9 with 8 unknown, just 3 and 9 are compared with the
        // tab.
        return mBuilder->mRespCache->loandeal_ids.map([](int id) { return BaseData::Loandeal().get(id); }).where([&](auto& club) {
            return club && Category2Type(club->category) == tab;
        });
    }

    TabType GetInitTabType() const {
        if (mBuilder->mInitTab != Num) return mBuilder->mInitTab;  // the tab where the user was; Num is none

        constexpr TabType kTabs[] = {FW, GK, DF, MF, FW};  // by position: none, keeper, defender, midfielder, forward
        // The position id is the index, so it must lie between 0 and 4. A keeper has 1 and gets
        // GK; a midfielder has 3 and gets MF.
        TabType tab = kTabs[ext_pdId_to_posId(mBuilder->mPlayerDetail)];
        // A tab without clubs would open on an empty list. A keeper for whom no GK club is offered
        // therefore starts at Others.
        return ClubsOf(tab).empty() ? Others : tab;
    }

    void UpdateList(int tab) {
        // Remembered in the builder, so that another Show opens the tab the user chose last and no
        // longer goes by position.
        mBuilder->mInitTab = TabType(tab);
        mView->mScrollList.Show(ClubsOf(tab), bind(this, [this](ClubCell& cell, Club& club) {
            // The click captures a Destination of its own, since it runs long after the club
            // parameter of this call has gone.
            cell.Set(club, mBuilder->mPlayerDetail, mBuilder->mRespCache->item_list,
                bind(this, [this, chosen = Destination(&club)] { OnClickCell(chosen); }));
        }));
    }

    void OnClickCell(const Destination& club) {
        auto next = New<AllReady::Builder>();
        // The cast copies the shared Trip part and leaves the rest of the new builder alone. The
        // club isn't set by this copy and follows separately.
        static_cast<Trip&>(*next) = *mBuilder;  // with the same player and slot
        next->mLoandeal = club;
        next->ChangeSceneNoReturn();
    }

    void OnBack2PreviousScene() override {
        if (mBuilder->mIsFromPlayerScene) Screen::OnBack2PreviousScene();
        else GoToTop();
    }
};

// ---- Looks

void ClubCell::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = 14, .y = 12}, kGap);
    put(node(), mClubEmblemPi);
    crest(mClubEmblemPi, 100);

    Node& facts = column(box(node()), {}, 4, TextAlign::UpperLeft);
    room(facts, {.width = 1, .growX = 1});
    // Adds one line of text that fills the width. Its height follows the type: size 28 gives 36.
    auto line = [](Node& parent, const engine::ElementBase& label, float size, Color color, bool isBold) {
        put(parent, label);
        say(label, size, color, kLeft, isBold);
        room(*label.node(), {.width = 1, .height = size + 8, .growX = 1});
    };

    Node& name = row(box(facts), {}, 8);
    put(name, mNationalFlagPi);
    room(name, {.width = 1, .growX = 1});
    sized(mNationalFlagPi, 40, 36);
    line(name, mClubNameTxt, 28, kInk, kBold);
    line(facts, mDescriptionTxt, 21, kFaint, kRegular);

    Node& gains = row(box(facts));
    room(gains, {.width = 1, .growX = 1});
    line(gains, mExpTxt, 22, kInk, kRegular);
    line(gains, mTimeTxt, 22, kInk, kRegular);
    line(facts, mLockCoverTxt, 19, kWarning, kBold);

    // The price column has fixed sizes, while the facts grow, so long names and descriptions take
    // their room from the middle.
    Node& cost = column(box(node()), {}, 4, kCenter);
    put(cost, mItemIconPi, mCostTxt);
    sized(mItemIconPi, 76, 76);
    say(mCostTxt, 24, kInk);
    sized(mCostTxt, 130, 34);
}

SCREEN("Prefabs/HumanResources/study_abroad/study_abroad_club_select", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::TransferTraining::ClubSelect
