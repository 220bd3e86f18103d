// A trainer, which is an item that teaches nicknames: what it can teach, and its price.
#include "scenes/development/Nicknames.h"

#include "api/Grow.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "framework/scene/Manager.h"
#include "model/UniformSetting.h"
#include "model/ext/Prizes.h"
#include "scenes/development/Background.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/ItemIcon.h"
#include "widgets/NicknameIcon.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::TrainerDetail {
namespace {

using namespace HttpRequest;

struct TrainerInfo : Component {
    ELEMENT(ItemIcon, mItemIcon, span(.2f), tall(110));
    ELEMENT(Label, mNameTxt, heading, span(.8f));
    ELEMENT(Label, mListTtlTxt, text("athlete_dev_nickname_trainer_detail_list_ttl"), heading);
    ELEMENT(Node, mNicknames);
    // The clones go into mNicknames, which stands between the list's heading and its note and so
    // keeps them there however many there are.
    ELEMENT(Template<Shared::NicknameIcon>, mIconTemp, in(mNicknames), heading);
    ELEMENT(Label, mListNoteTxt, text("athlete_dev_nickname_trainer_detail_list_note"), note);
    ELEMENT(Button, mDetailBtn, text("common_detail"), span(1));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_nickname_trainer_select_ttl"));
    ELEMENT(PlayerInfo, mPlayerInfo, top);
    ELEMENT(TrainerInfo, mTrainerInfo, top);
    ELEMENT(CellParts2Steps, mCostValTxt, bottom);
    ELEMENT(Button, mConfirmBtn, text("common_decide"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override { SetDevelopmentBg(*this); }

    void Show() override {
        auto& item = mBuilder->mTrainerInfo->item;
        auto& block = *mView->mTrainerInfo;
        mView->mPlayerInfo->Set(mBuilder->mResponseCache->player_detail);
        block.mNameTxt->SetText(GetItemName(item));
        block.mItemIcon->UpdateContents({item->type, item->id, Owned()});
        // One icon per nickname that the trainer can teach.
        for (int id : mBuilder->mTrainerInfo->synonym_id_list) block.mIconTemp.Clone()->UpdateContents(id);
        block.mDetailBtn->onClick = bind(this, &Scene::OnClickDetail);

        mView->mCostValTxt->PutOnDark();
        // Price and button follow the same comparison. If 3 are needed, owning 3 gives the normal
        // price and an enabled button, while owning 2 gives a red price and a disabled one.
        mView->mCostValTxt->UpdateView(T("dialog_required"), CostText(*item, Owned()));
        mView->mConfirmBtn->SetInteractable(Owned() >= item->num);
        mView->mConfirmBtn->onClick = bind(this, &Scene::OnClickConfirm);
    }

    // Counted from the menu reply that the opening scene passed on, not from a new request, so the
    // count is as old as that reply.
    int Owned() const { return OwnedOf(*mBuilder->mResponseCache, *mBuilder->mTrainerInfo->item); }

    // Hands on the position and rate index, with which the list scene makes its own request.
    void OnClickDetail() {
        auto window = New<SkillListDialog::Builder>();
        window->mPosId = mBuilder->mTrainerInfo->pos_id;
        window->mRateIdx = mBuilder->mTrainerInfo->rate_idx;
        window->mTrainerName = GetItemName(mBuilder->mTrainerInfo->item);
        window->AddScene();
    }

    // Nothing is spent yet: Learn runs only as the callback of the dialog's OK button.
    void OnClickConfirm() {
        auto window = New<TrainerDialog::Builder>();
        window->mItem = mBuilder->mTrainerInfo->item;
        window->mOwned = Owned();
        window->mOnClickedOkBtn = bind(this, &Scene::Learn);
        window->AddScene();
    }

    Routine Learn() {
        // Both handles are copied into locals before the wait, and the code after it works with
        // these and not with the builder.
        auto menu = mBuilder->mResponseCache;
        auto trainer = mBuilder->mTrainerInfo;
        // The request names a position and a rate index, not an item; those two stand for the
        // trainer here.
        auto request = Grow::TeamPlayerSynonymExecRequest::Create(
            {.uniq_id = menu->player_detail->uniq_id, .pos_id = trainer->pos_id, .rate_idx = trainer->rate_idx});
        auto learnt = co_await Job(request, {.stays = true});
        // Checked first, as this page need not have been opened from the list of trainers. The
        // list is removed before Present, whose callbacks may close or replace this scene.
        if (BuilderFromPreviousScene<TrainerSelect::Builder>()) RORUR::Scene::Manager::Pop();  // the way back leads to the hub

        // If he has a nickname already, the user chooses between the two on a screen that takes the place of this one.
        UniformSettingGroup kits(menu->uniform);
        // For a player without a nickname, Close runs once the new one has been saved. Otherwise
        // the choice replaces this scene and Close is not called from there. The local kits are
        // used up within the call, so they need not outlive it.
        Present(*this, learnt, menu->player_detail, kits, bind(this, &Scene::Close), Choice::TakesItsPlace);
    }
};

SCREEN("Prefabs/AthleteDevelopment/nickname_item_select_detail", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::TrainerDetail
