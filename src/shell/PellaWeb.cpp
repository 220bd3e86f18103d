#include "shell/PellaWeb.h"

#include "common/AppSettings.h"
#include "common/Digest.h"
#include "engine/Format.h"
#include "engine/device/Device.h"
#include "framework/ConstUrl.h"
#include "shell/Webview.h"
#include "shell/login/Manager.h"

using Palvo::Base::ConstUrl;

String PellaWebExtentions::GetOfferWallUrl() {
    if (ConstUrl::s_PELLAWEB_URL.empty()) return "";
    constexpr const char* kPlatform = "2";  // this client's, as the server of the offers numbers them
    auto& settings = *Palvo::Base::AppSettings::Manager::Instance();
    String account = RORUR::Login::Manager::Account();
    String signature = digest::toHex(digest::sha256(account + kPlatform + settings.pellaweb_secret_key()));
    return Format::text("{0}offer?user_id={1}&m_id={2}&pf={3}&crypt={4}", ConstUrl::s_PELLAWEB_URL, account,
        settings.pellaweb_media_id(), kPlatform, signature);
}

void PellaWebExtentions::OpenPellaWebOfferWall(const Callback<>& closed) {
    Webview::Show(GetOfferWallUrl(), closed, {.receiveRawMessage = [](String message) { OnMsgRevCallback(message); }});
}

// An offer's address must begin with that of the wall. It isn't enough that it has it somewhere: any address could.
void PellaWebExtentions::OnMsgRevCallback(const String& msg_url) {
    const String& base = ConstUrl::s_PELLAWEB_URL;
    if (msg_url.empty() || base.empty()) return;
    String marker = base.replace("http://", "https://") + (base.endsWith("/") ? "adredirect" : "/adredirect");
    String url = msg_url.replace(Webview::kMessageScheme, "https://");
    if (url.startsWith(marker)) engine::openUrl(url);
}
