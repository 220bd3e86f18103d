// A page of the web or of the game, over the screen: it is fetched, and shown as text with its links as buttons.
#include "shell/Webview.h"

#include "api/MasterMisc.h"
#include "api/http/Download.h"
#include "common/Html.h"
#include "engine/Files.h"
#include "framework/ConstUrl.h"
#include "framework/Localize.h"
#include "model/BaseData.h"
#include "model/open/Page.h"
#include "shell/Toast.h"
#include "shell/scene/Screen.h"
#include "ui/Tween.h"

#include <algorithm>

namespace {

constexpr double kTimeout = 20;            // seconds
// 2 << 20 is 2,097,152. Fetch() compares once a frame, so somewhat more may have arrived by the
// time it gives up.
constexpr int64_t kLargestPage = 2 << 20;  // bytes
constexpr int kMostLinks = 40;
constexpr float kFade = .4f;  // seconds

struct Builder;
Builder* gComing = nullptr;  // the builder of a window that is on its way; not kept alive, as it may never open

struct Builder : Overlay<"Webview"> {
    // Without this, a builder dropped before its window opened would leave gComing dangling, and
    // the next open() would write into freed memory. The comparison is needed because builders
    // that were handed to Replace() are destroyed too, while another may be on its way.
    ~Builder() override {
        if (gComing == this) gComing = nullptr;
    }
    String url;  // none: the page is one of the app's
    HtmlText page;
    Callback<> closed;
    Webview::Options options;
};

bool isOnWeb(const String& url) { return url.lower().startsWith("https://") || url.lower().startsWith("http://"); }

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mContentTxt);
    ELEMENT(Node, mLinksObj);
    ELEMENT(Template<Button>, mLinkBtn, in(mLinksObj), entry, icon("link"));
    ELEMENT(Nested<Button>, mButtomBtnPi, text("common_close"), wayOut);
};

class Scene;
Handle<Scene> gOpen;

class Scene : public Screen<Builder, View> {
public:
    // Shows another page in this window. Only the `closed` of the latest page is called.
    void Replace(const Ref<Builder>& builder) {
        mBuilder = builder;
        ShowBuilder();
    }
    const String& address() const { return mBuilder->url; }
    // The button, the back action and a failed fetch all end here, so `closed` is handed on in one
    // place.
    void Hide() { CloseWith(kNoResult, mBuilder->closed); }

private:
    void Show() override {
        gOpen = this;
        // From now on open() reaches this window through gOpen. If gComing stayed set, a request
        // made while this window is leaving would only change the old builder and open nothing.
        gComing = nullptr;
        TextStyle style = mView->mContentTxt->style();
        style.align = TextAlign::UpperLeft;
        mView->mContentTxt->SetStyle(style);
        mView->mButtomBtnPi->onClick = bind(this, &Scene::Hide);
        ShowBuilder();
    }

    void ShowBuilder() {
        const String& label = mBuilder->options.button_text;
        mView->mButtomBtnPi->SetText(label.empty() ? T("common_close") : label);
        // Has to come before anything is shown: a fetch still running for the previous address
        // could otherwise put its page over the new one, or close the window when it fails.
        mFetch.Stop();
        // An empty url is the sign that the page came with the builder and needs no fetching.
        if (mBuilder->url.empty()) ShowPage(mBuilder->page);
        else mFetch = mView->StartRoutine(Fetch());
    }

    // Shows a placeholder, waits frame by frame for the download, then either shows the page or
    // closes the window with a toast. ShowBuilder() stops this routine when another page is asked
    // for.
    Routine Fetch() {
        ShowPage({.text = T("common_loading")});
        using namespace Palvo::Base::Localize;
        constexpr const char* kIntoMemory = "";  // in place of a path
        auto download = New<RORUR::Http::Download>(mBuilder->url, kIntoMemory, ConvertLangToCultureName(Manager::Language()));

        double end = Clock::realTime() + kTimeout;
        auto isTooLarge = [&] { return download->Received() > kLargestPage; };
        while (download->IsBusy() && !isTooLarge() && Clock::realTime() < end) co_await nextFrame();

        // A download that is still busy here has run out of time or grown too large, since the
        // loop ends early for no other reason. The size is tested once more for one that finished
        // between two frames with too many bytes.
        bool hasFailed = download->IsBusy() || !download->Trouble().empty() || isTooLarge();
        if (hasFailed) {
            Palvo::Toast::Show(T("common_page_unavailable"));
            co_return Hide();
        }

        ShowPage(readHtml(download->Take()));
        TweenGraphicAlpha::Get(*mView->mContentTxt.node(), "Fade", 0, 1).FromTo(0, 1, kFade);
    }

    // Serves the placeholder, the app's own pages and fetched ones alike. It replaces everything
    // from the page before, including the title, which becomes empty if the new page has none.
    void ShowPage(const HtmlText& page) {
        mView->mTitleTxt->SetText(page.title);
        // A page with links but no text isn't blank: its buttons appear under an empty text.
        bool isBlank = page.text.empty() && page.links.empty();
        mView->mContentTxt->SetText(isBlank ? T("common_page_unavailable") : page.text);
        // The list is emptied before the old buttons go, so its size below counts the new ones
        // alone.
        for (auto& old : std::exchange(mLinks, {})) old->node().Destroy();
        for (auto& link : page.links) {
            // With kMostLinks at 40, the 41st link and those after it get no button.
            if (mLinks.size() == kMostLinks) break;
            Button* button = mView->mLinkBtn.Clone();
            button->SetText(link.text);
            // The address is copied into the callback, because `page` may be a temporary that is
            // gone by the time of the tap.
            button->onClick = bind(this, [this, address = link.address] { Follow(address); });
            mLinks.emplace_back(button);
        }
        mView->mLinksObj->SetActive(!mLinks.empty());
    }

    // A link is either a message to the app, which leaves the page as it is, or an address that
    // this window loads in place of the current one.
    void Follow(const String& link) {
        auto& options = mBuilder->options;
        if (link.startsWith(Webview::kMessageScheme)) {
            // Drops the scheme and whatever follows the first "?": "shop/item?id=3" after the
            // scheme becomes "shop/item". The raw receiver gets the link whole, with scheme and
            // query.
            String path = link.substr(int(std::strlen(Webview::kMessageScheme))).split("?").first();
            return options.recievePathMessage ? options.recievePathMessage(path) : options.receiveRawMessage(link);
        }
        // A relative link is resolved against the page it stands on. The result is tested again,
        // since it need not be a web address, for instance when the current page is one of the
        // app's and has no url.
        String url = isOnWeb(link) ? link : resolveLink(link, mBuilder->url);
        if (!isOnWeb(url)) return Palvo::Toast::Show(T("common_page_unavailable"));
        // Kept in the builder, so that address() and the next relative link start from the new
        // page. `closed` and the options stay those of the original request.
        mBuilder->url = url;
        ShowBuilder();
    }

    void OnBack2PreviousScene() override { Hide(); }

    RunningRoutine mFetch;
    std::vector<Handle<Button>> mLinks;
};

SCREEN("Prefabs/Common/UI/win_web")

void refuse(const Callback<>& closed) {
    Palvo::Toast::Show(T("common_page_unavailable"));
    closed();
}

// Either fills the window that is open, changes the request of one on its way, or starts a new
// one. A window that is already leaving doesn't count as visible, so a new one is opened then.
void open(const String& url, const HtmlText& page, const Callback<>& closed, const Webview::Options& options) {
    // A window that is still on its way opens with what is asked for now.
    Ref<Builder> builder = gComing ? Ref<Builder>(gComing) : New<Builder>();
    builder->url = url;
    builder->page = page;
    builder->closed = closed;
    builder->options = options;
    if (Webview::isVisible()) return gOpen->Replace(builder);

    // The fields set above already belong to the waiting window; a second AddScene() would ask for
    // it twice.
    if (gComing) return;
    gComing = builder.get();
    builder->AddScene();
}

}  // namespace

// A refused address still calls `closed`, so a caller that waits for it can go on.
void Webview::Show(const String& url, const Callback<>& closed, const Options& options) {
    if (isOnWeb(url)) open(url, {}, closed, options);
    else refuse(closed);
}

void Webview::ShowNotice(const String& path) {
    // Any of these could lead out of the news, or to another host.
    bool leavesNews =
        path.contains("..") || path.contains("//") || path.contains("\\") || path.contains("@") || path.startsWith(".");
    if (leavesNews) return logWarning("a notice's path isn't relative: ", path);
    Show(Palvo::Base::ConstUrl::s_NOTICE_DETAIL_URL + path);
}

// Tells whether the table has a row of this type, not whether its page could be loaded. Without a
// row nothing opens and `closed` isn't called.
bool Webview::ShowHelp(int type, const Callback<>& closed) {
    auto* page = Palvo::BaseData::Category5().MiscHelpUrl.find([type](auto& row) { return row->type == type; });
    if (page) Show(Palvo::Base::ConstUrl::s_HELP_URL + (*page)->info_url, closed);
    return page;
}

// Each piece between the slashes has to be a plain name before the path is joined to the folder.
// The file is read at once and passed on with an empty url, so no fetch follows.
void Webview::ShowFile(const String& path, const Callback<>& closed, const Options& options) {
    auto parts = path.split("/");
    bool isInside = std::all_of(parts.begin(), parts.end(), [](auto& part) { return files::isPlainName(part); });
    auto page = isInside ? files::read(files::contentFolder() + "/pages/" + std::string(path)) : std::nullopt;
    if (page) open({}, readHtml(*page), closed, options);
    else refuse(closed);
}

void Webview::Hide() {
    if (gOpen) gOpen->Hide();
}

// False from the request until Show() has run, and again as soon as the window begins to leave.
bool Webview::isVisible() { return gOpen && !gOpen->isLeaving; }
String Webview::address() { return gOpen ? gOpen->address() : String(); }
