#include "shell/Webview.h"

#include "api/MasterMisc.h"
#include "common/Html.h"
#include "engine/Files.h"
#include "engine/device/Device.h"
#include "framework/ConstUrl.h"
#include "model/BaseData.h"
#include "model/open/Page.h"
#include "shell/Toast.h"
#include "shell/scene/Screen.h"

#include <algorithm>

namespace {

struct Builder : Overlay<"Webview"> {
    HtmlText page;
    Callback<> closed;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mContentTxt);
    ELEMENT(Nested<Button>, mButtomBtnPi, text("common_close"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mTitleTxt->SetText(mBuilder->page.title);
        TextStyle style = mView->mContentTxt->style();
        style.align = TextAlign::UpperLeft;
        mView->mContentTxt->SetStyle(style);
        mView->mContentTxt->SetText(mBuilder->page.text);
        mView->mButtomBtnPi->onClick = bind(this, &Scene::Close);
    }
    void OnBack2PreviousScene() override { CloseWith({}, mBuilder->closed); }
};

SCREEN("Prefabs/Common/UI/win_web")

void refuse(const Callback<>& closed) {
    Palvo::Toast::Show(T("common_page_unavailable"));
    closed();
}

}  // namespace

void Webview::Show(const String& url, const Callback<>& closed) { engine::openUrl(url) ? closed() : refuse(closed); }

void Webview::ShowHelp(int type, const Callback<>& closed) {
    auto* page = Palvo::BaseData::Category5().MiscHelpUrl.find([type](auto& row) { return row->type == type; });
    if (page) Show(Palvo::Base::ConstUrl::s_HELP_URL + (*page)->info_url, closed);
}

void Webview::ShowFile(const String& path, const Callback<>& closed) {
    auto parts = path.split("/");
    bool isInside = std::all_of(parts.begin(), parts.end(), [](auto& part) { return files::isPlainName(part); });
    auto page = isInside ? files::read(files::contentFolder() + "/pages/" + std::string(path)) : std::nullopt;
    if (!page) return refuse(closed);
    auto builder = New<Builder>();
    builder->page = readHtml(*page);
    builder->closed = closed;
    builder->AddScene();
}
