// The trainers, which are items that teach nicknames, by position.
#include "scenes/development/Nicknames.h"

#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "model/ext/Prizes.h"
#include "scenes/development/Background.h"
#include "shell/scene/Screen.h"
#include "widgets/ItemIcon.h"
#include "widgets/RadioBtn.h"
#include "widgets/SmallControls.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::TrainerSelect {
namespace {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;
using Trainer = Grow::SSvTeamPlayerSynonymInfo;

// Whatever is not goalkeeper, defender or midfielder lands in the FW tab, so an unexpected
// position still shows up somewhere. The player's own position and those of the trainers go
// through the same mapping.
TabType tabOf(int posId) {
    if (posId == GameDef::POS_ID_GK) return GK;
    if (posId == GameDef::POS_ID_DF) return DF;
    if (posId == GameDef::POS_ID_MF) return MF;
    return FW;
}

struct TrainerCell : Component {
    ELEMENT(Label, mNicknameText, heading);
    ELEMENT(ItemIcon, mItemIcon, span(.2f), tall(110));
    ELEMENT(Node, mContents, span(.8f));
    ELEMENT(Label, mNicknameContentsCaption, text("athlete_dev_nickname_nicname_contents"), in(mContents), note, span(1));
    ELEMENT(Label, mNicknameContentsText, in(mContents), span(1));
    ELEMENT(Shared::PricedButton, mBtn, text("athlete_dev_nickname_trainer_select_btn"), filled, span(1));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_nickname_trainer_select_ttl"));
    ELEMENT(PlayerInfo, mDetailsNickname, top);
    ELEMENT(Shared::RadioBtn, mRadio5Btn, top);
    ELEMENT(List<TrainerCell>, mScrollList);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        SetDevelopmentBg(*this);
        // One reply feeds the whole scene: the player's panel, the list under every tab, the item
        // counts and the detail page. Changing tabs therefore needs no further request.
        AddJob(Grow::TeamPlayerSynonymMenuRequest::Create(mBuilder->mUniqId), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        auto& player = mResponseCache->player_detail;
        // Num, which is no tab, marks that nothing has been chosen. A midfielder, for example,
        // then starts on MF. From here on the field holds a real tab.
        if (mBuilder->mInitTab == Num) mBuilder->mInitTab = tabOf(player->pos_id);  // the user has chosen none yet
        mView->mDetailsNickname->Set(player);
        // The order of these labels has to match the values of TabType, because UpdateList casts
        // the number it receives to that type.
        mView->mRadio5Btn->SetBtns({T("transfer_training_tab_fw"), T("transfer_training_tab_mf"), T("transfer_training_tab_df"),
                                       T("transfer_training_tab_gk")},
            bind(this, &Scene::UpdateList), mBuilder->mInitTab);
        // Fills the list for the first tab directly, without waiting for a tap.
        UpdateList(mBuilder->mInitTab);
    }

    void UpdateList(int tab) {
        // The choice is stored in the builder and not in the scene, so a later Show with the same
        // builder starts on the tab last used.
        mBuilder->mInitTab = TabType(tab);
        // Filters the full reply each time. A tab without trainers gets an empty list.
        mView->mScrollList.Show(mResponseCache->synonym_list.where([&](auto& trainer) { return tabOf(trainer->pos_id) == tab; }),
            bind(this, &Scene::Fill));
    }

    void Fill(TrainerCell& cell, Trainer& trainer) {
        cell.mNicknameText->SetText(GetPrizeName(trainer.item));
        cell.mNicknameContentsText->SetText(trainer.info);
        // Set to true or false on every call, so a cell that is filled a second time does not keep
        // the state of its former trainer.
        cell.mItemIcon->SetActive(trainer.item->type == GameDef::PRIZE_TYPE_ITEM);  // no other prize has a picture here
        cell.mItemIcon->UpdateWithoutCount(trainer.item);
        int owned = OwnedOf(*mResponseCache, *trainer.item);
        // Price colour and button agree: with 5 needed, owning 5 enables the button, and owning 4
        // turns the price red and disables it.
        cell.mBtn->SetPrice(CostText(*trainer.item, owned), owned >= trainer.item->num);
        // Takes a Ref to the trainer and not the reference parameter, because the click comes long
        // after this call has returned.
        cell.mBtn->onClick = bind(this, [this, trainer = Ref(&trainer)] { OnClickCell(trainer); });
    }

    // The detail page is prepared in full first, so that it can be opened at once or handed to the
    // warning, which opens it later.
    void OnClickCell(const Ref<Trainer>& trainer) {
        auto page = New<TrainerDetail::Builder>();
        page->mResponseCache = mResponseCache;
        page->mTrainerInfo = trainer;

        // A new nickname may replace the one that he has.
        bool hasNickname = mResponseCache->player_detail->syn_id != 0;
        // An id of 0 stands for no nickname. In that case there is nothing to lose and the warning
        // is skipped.
        if (!hasNickname) return page->ChangeScene();
        auto warning = New<TrainerSelectConfirmDialog::Builder>();
        // The warning carries the finished page and starts it on confirmation; cancelling leaves
        // the user on this list.
        warning->mNext = page;
        warning->AddScene();
    }

    Ref<Grow::TeamPlayerSynonymMenuResponse> mResponseCache;
};

SCREEN("Prefabs/AthleteDevelopment/nickname_item_select", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::TrainerSelect
