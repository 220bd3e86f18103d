// What a prize is, and the way to its help page.
#include "api/Player.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "model/ext/Prizes.h"
#include "model/open/Shop.h"
#include "shell/Webview.h"
#include "shell/scene/Screen.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::ItemDetail {
namespace {

using namespace HttpRequest;

struct Portrait : Component, OwnLook {
    ELEMENT(ItemIcon, mIcon);

    void Dress() override {
        engine::kit::row(node());
        engine::kit::sized(mIcon, 160, 160);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mItemName, heading);
    ELEMENT(Portrait, mPortrait);
    ELEMENT(Label, mItemInfo);
    ELEMENT(Button, mWebViewBtn, text("common_item_get_url"));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        int type = mBuilder->mType;
        int id = mBuilder->mId;
        mView->mPortrait->mIcon->UpdateContents({.mType = type,
            .mId = id,
            .mPlayer = mBuilder->mPlayer,
            .mTouchable = false,
            .mFormatType = ItemIcon::NumFormatType::NoDisp});
        mView->mItemName->SetText(GetPrizeName(type, id));
        mView->mItemInfo->SetText(GetPrizeInfo(type, id));
        String url = UrlItemGet(type, id);
        mView->mWebViewBtn->SetActive(!url.empty());
        mView->mWebViewBtn->onClick = unbound([url] { Webview::Show(url); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);

        int sortingOrder = mBuilder->mSetLayer;  // 0 leaves the window where it opens: over the last one
        if (sortingOrder > 0) mView->node().GetComponent<Canvas>()->SetSortingOrder(sortingOrder);
    }
};

SCREEN("Prefabs/Home/win_item_detail_v130")

}  // namespace
}  // namespace Palvo::Scenes::ItemDetail
