// One thing that has just been received, with lines of text about it. A tap anywhere closes it.
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/open/Shop.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"
#include "widgets/Icons.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::ItemGet {
namespace {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(ItemIcon, mItemIcon);
    ELEMENT(FanServiceIcon, mFanServiceIcon);
    ELEMENT(Label, mMessage);
    ELEMENT(Template<Label>, mScrollItemPrefab);
    ELEMENT(Label, mTapHint, text("item_get_tap_to_close"));
    ELEMENT(Node, mTapArea);
    void Dress() override;
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        using Icon = Builder::IconArgument;
        auto& icon = mBuilder->mIconFactoryArgument;
        mView->mItemIcon->SetActive(icon.mType == Icon::Item);
        mView->mFanServiceIcon->SetActive(icon.mType == Icon::FanService);
        if (icon.mType == Icon::Item) mView->mItemIcon->UpdateContents(icon.mPrize);
        if (icon.mType == Icon::FanService) mView->mFanServiceIcon->UpdateContents(icon.mFanServiceId);
        mView->mMessage->SetText(mBuilder->mMessage);
        for (auto& line : mBuilder->mItems) mView->mScrollItemPrefab.Clone()->SetText(line);
        EventListener::Get(*mView->mTapArea).mOnClick = bind(this, &Scene::Close);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET);
    }

    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mClosedCb); }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = window(node());
    put(row(box(sheet, "mIconRoot")), mItemIcon, mFanServiceIcon);
    sized(mItemIcon, 160, 160);
    sized(mFanServiceIcon, 160, 160);

    put(sheet, mMessage);
    shout(mMessage, 44);
    put(column(box(sheet, "mScroll")), mScrollItemPrefab);
    mScrollItemPrefab->SetStyle(text(26, kWhite, kCenter));
    put(sheet, mTapHint);
    say(mTapHint, 22, kSoft);

    Node& area = *mTapArea.node();
    paint(area, kNothing, {});  // unseen, but it catches taps
    area.Fill();
    area.SetSiblingIndex(sheet.siblingIndex());  // behind the window
}

SCREEN("Prefabs/ItemGet/dialog_get_multiple")

}  // namespace
}  // namespace Palvo::Scenes::ItemGet
