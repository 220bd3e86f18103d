// The common dialog: a message, its buttons, and the answer.
#include "model/open/Dialog.h"

#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "shell/connection/Busy.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/ItemIcon.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::Dialog {
namespace {

using Builder = Argument;

constexpr int kRewardType = 21;  // the dialog of ArgumentType21

// The paths by which the engine keeps the layouts, for each ArgumentType. Types without a row have the plain one.
constexpr const char* kPlain = "Prefabs/DialogWin/dialog_win_normal";
constexpr struct {
    int type;
    const char* path;
} kLayouts[] = {
    {3, "Prefabs/DialogWin/dialog_win_notnormal"},
    {4, "Prefabs/DialogWin/dialog_win_centerbtn"},
    {7, "Prefabs/DialogWin/dialog_win_item_purchase"},
    {8, "Prefabs/DialogWin/dialog_win_item_purchase_icon"},
    {9, "Prefabs/Tutorial/tuto_skip"},
    {10, "Prefabs/DialogWin/dialog_win_3btn"},
    {11, "Prefabs/DialogWin/dialog_win_4btn"},
    {12, "Prefabs/DialogWin/dialog_win_exit"},
    {13, "Prefabs/DialogWin/dialog_win_flexible_centerbtn"},
    {14, "Prefabs/DialogWin/dialog_win_flexible_2btn"},
    {15, "Prefabs/DialogWin/dialog_win_5btn"},
    {16, "Prefabs/DialogWin/dialog_win_flexible_item_purchase"},
    {17, "Prefabs/DialogWin/dialog_win_neterror"},
    {18, "Prefabs/DialogWin/dialog_win_flexible_2btn_title"},
    {19, "Prefabs/DialogWin/dialog_win_flexible_centerbtn_title"},
    {20, "Prefabs/DialogWin/dialog_win_flexible_centerbtn_cancel"},
    {kRewardType, "Prefabs/EventStarChallenge/win_star_challenge_getpoint"},
    {22, "Prefabs/DialogWin/dialog_win_item_ArenaAuto"},
};

String amount(Resource resource, int number, const String& color) {
    String text = Format::text("{0:N0}", number);
    if (!color.empty()) text = "<color=#" + color + ">" + text + "</color>";
    return resource == Resource::None ? text : IconTag(resource) + " " + text;
}

// How much the player has of this resource: coins and CP are known here, for any other the cost tells it.
int ownedOf(const Cost& cost) {
    auto& info = Context::GetResourceInfo();
    if (!info) return cost.owned;
    switch (cost.resource) {
        case Resource::Coin:
        case Resource::ZMoney: return info->coin;
        case Resource::CP: return info->cp;
        default: return cost.owned;
    }
}

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mMessageTxt);
    ELEMENT(ItemIcon, purchaseSetPi, tall(120));
    ELEMENT(Label[3], mAdditionTxts);
    ELEMENT(Label, mFootTxt);
    ELEMENT(Shared::Price, mResObj);
    ELEMENT(::Button[5], mBtns);
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        for (auto& row : kLayouts)
            if (row.type == mBuilder->type) settings.path = row.path;
    }

    void Show() override {
        const Builder& b = *mBuilder;
        String message = b.list ? String::join("\n", b.list) : b.msg;

        mView->mTitleTxt->SetText(b.headmsg);
        mView->mMessageTxt->SetText(message.replace("<BR>", "\n"));
        mView->mFootTxt->SetText(b.footmsg);
        for (int i = 0; i < 3; ++i) mView->mAdditionTxts[i]->SetText(b.addtions.get(i).replace("<BR>", "\n"));

        for (int i = 0; i < 5; ++i) ShowButton(*mView->mBtns[i], i);
        if (b.buttons.size() == 2)  // the first one, which agrees, stands on the right
            mView->mBtns[0].node()->SetSiblingIndex(mView->mBtns[1].node()->siblingIndex());

        mView->purchaseSetPi->SetActive(bool(b.purchasingInfo));
        mView->purchaseSetPi->mIsShowDetail = false;
        mView->purchaseSetPi->UpdateContents(b.purchasingInfo);
        mView->mResObj->SetActive(!b.costs.empty());
        if (!b.costs.empty()) ShowCosts(b.costs);
        if (b.type == kRewardType) ShowAsReward();
        if (b.open_se) Sound::PalvoSound::PlaySe(*b.open_se);
    }

    // Gives the title the look that it has in every window which tells of a great moment.
    void ShowAsReward() {
        using namespace engine::kit;
        shout(mView->mTitleTxt, 52);
        room(*mView->mTitleTxt.node(), {.height = 76});
        mView->mMessageTxt->SetStyle(text(34, kInk, kCenter, kBold));
    }

    // Shows all costs, and how much the player has of what the first one asks for. Therefore only the first can turn red.
    void ShowCosts(const Array<Cost>& costs) {
        int owned = ownedOf(costs[0]);
        Array<String> all(0);
        for (auto& cost : costs) {
            if (costs.size() > 1 && cost.required == 0) continue;  // a single one is shown even if it is 0
            bool isFirst = &cost == &costs[0];
            bool isRed = cost.turnRed && isFirst && owned < cost.required;
            int number = mBuilder->isCostNum ? -cost.required : cost.required;  // -500 as what goes away, 500 as a price
            all.add(amount(cost.resource, number, isRed ? "ff0000" : ""));
        }
        mView->mResObj->Set(amount(costs[0].resource, owned, mBuilder->ownedColor), String::join("  ", all));
    }

    void ShowButton(::Button& button, int i) {
        bool isThere = i < mBuilder->buttons.size();
        button.SetActive(isThere);
        if (!isThere) return;
        const Dialog::Button& wanted = mBuilder->buttons[i];
        button.SetText(wanted.text);
        button.SetInteractable(wanted.canPush);
        if (wanted.isClose) button.onClick = bind(this, [this, i] { Answer(Index(i)); });  // any other button does nothing
    }

    void Answer(Index index) {
        if (isLeaving) return;
        mIsAnswered = true;
        mLeadsOn = MayLeadOn(index);  // if so, CloseWith() keeps the screen below dark until the next one is there
        CloseWith(index, unbound([closed = mBuilder->closed, index] { closed(index); }));
    }

    // Whether another window or page may follow this answer.
    bool MayLeadOn(Index index) const {
        if (!mBuilder->closed) return false;
        int last = mBuilder->buttons.size() - 1;
        bool isCancel = last > 0 && int(index) == last;  // the last of several buttons

        // After a failed request, which waits under its busy sign, trying again opens nothing, and cancelling leads to the title.
        if (Connection::isBusy()) return isCancel;
        return !isCancel;
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        if (!mIsAnswered) mBuilder->unanswered();
    }

    // Says OK to a question, too: a run that goes on by itself calls this only where it wants that.
    bool AutoTapSet() override {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_OK);
        Answer(Index::Ok);
        return true;
    }
    void OnBack2PreviousScene() override { Answer(mBuilder->buttons.size() > 1 ? Index::Cancel : Index::Ok); }

    bool mIsAnswered = false;
};

SCREEN(kPlain, .look = Look::Dialog, .layer = RORUR::Ui::Layer::System)

}  // namespace
}  // namespace Palvo::Scenes::Dialog
