// What has come of an answer: a fever, an item, or something that is open now.
#include "api/GameDef.h"
#include "api/Prize.h"
#include "api/Skit.h"
#include "engine/ui/Kit.h"
#include "model/ext/Prizes.h"
#include "model/open/Skit.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/LoadAsync.h"
#include "widgets/ItemIcon.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::Drama::SelectChoiceResult {
namespace {

using PALVO::Server::Define::GameDef;

// Show() looks up the title and message here by the dialog's type; a type without a row leaves
// both labels as they were. The script's DIALOG command opens this window for the same three types
// through kDialogs in Commands.cpp, so a new type needs a row in both tables.
constexpr struct {
    int type;
    const char *title, *message;
} kKinds[] = {
    {GameDef::SKIT_DIALOG_TYPE_FEVER_TIME, "drama_dialog_fever_title", "drama_dialog_fever_msg"},
    {GameDef::SKIT_DIALOG_TYPE_ITEM_GET, "drama_dialog_item_title", "drama_dialog_item_msg"},
    {GameDef::SKIT_DIALOG_TYPE_UNLOCK_AREA, "drama_dialog_unlock_title", "drama_dialog_unlock_msg"},
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitle);
    ELEMENT(Label, mMessage);
    ELEMENT(RawImage, mRawImage);
    ELEMENT(Nested<ItemIcon>, mItemIconPi);
    ELEMENT(Label, mResult);
    ELEMENT(Nested<Button>, mCloseBtnPi, text("dialog_close"), filled, wayOut);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // Whoever opens the window has to set mSkitDialog first, as open() in Commands.cpp does:
        // it is dereferenced here and in CoAutoScheduling().
        auto& dialog = *mBuilder->mSkitDialog;
        for (auto& kind : kKinds)
            if (kind.type == dialog.type) {
                mView->mTitle->SetText(T(kind.title));
                mView->mMessage->SetText(T(kind.message));
            }

        // An item dialog that came without a prize counts as no item: the icon is hidden and
        // mResult shows dialog.msg, so the null prize is never read. The type can't match both
        // flags, so at most one of icon and picture is shown.
        bool isItem = dialog.type == GameDef::SKIT_DIALOG_TYPE_ITEM_GET && dialog.prize;
        bool isArea = dialog.type == GameDef::SKIT_DIALOG_TYPE_UNLOCK_AREA && !dialog.img_name.empty();
        mView->mResult->SetText(isItem ? HttpRequest::GetPrizeNameWithNum(dialog.prize) : dialog.msg);
        mView->mItemIconPi->SetActive(isItem);
        if (isItem)
            mView->mItemIconPi->UpdateContents({.mType = dialog.prize->type,
                .mId = dialog.prize->id,
                .mNum = dialog.prize->num,
                .mFormatType = ItemIcon::NumFormatType::NoDisp,
                .mIsPlaySe = true});
        mView->mRawImage->SetActive(isArea);
        if (isArea) LoadAsync(*mView->mRawImage, dialog.img_name + ".png");
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    // Only a run up the tower gets here, and only for a new area: all else follows from a question, which ends the run.
    Routine CoAutoScheduling() override {
        // For a fever or an item this ends without a tap, and the window stays until someone
        // closes it.
        bool isArea = mBuilder->mSkitDialog->type == GameDef::SKIT_DIALOG_TYPE_UNLOCK_AREA;
        if (isArea && AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::TOWER_PROGRESS)
            co_await AutoScheduling::Tap(mView->mCloseBtnPi);
    }

    // mClosedCb is the script's next step. Passing it to CloseWith() makes the story go on only
    // after the view has played itself out, and keeps the screen below dark meanwhile, as another
    // window may follow.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mClosedCb); }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = put(Shared::rewardSheet(node(), mTitle), mMessage, mRawImage);
    mMessage->SetStyle(text(28, kWhite, kCenter));
    room(*mRawImage.node(), {.width = 1, .height = 240, .growX = 1});

    put(row(box(sheet, "Prize"), {.y = 16}), mItemIconPi);
    sized(mItemIconPi, 180, 180);
    put(sheet, mResult, mCloseBtnPi);
    mResult->SetStyle(text(30, kSoft, kCenter, kBold));
}

// With no tab named, a child window gets no header, and _OnStartScene() turns its default
// Look::Page into Look::Dialog. The back key stays on, unlike in the question's window.
SCREEN("Prefabs/Drama/win_drama_select_result")

}  // namespace
}  // namespace Palvo::Scenes::Drama::SelectChoiceResult
