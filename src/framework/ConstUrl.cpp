/*
 * Copies the addresses and switches out of the server's reply, and builds the two addresses that
 * rest on the settings instead.
 */
#include "framework/ConstUrl.h"

#include "api/FwLogin.h"
#include "engine/Settings.h"
#include "framework/Localize.h"

namespace Palvo::Base {

void ConstUrl::Take(const RORUR::HttpRequest::Login::GetUrlResponse& reply) {
// Makes one assignment per row, such as s_HELP_URL = reply.help_url, so a new row needs no change
// here.
#define ROW(Type, Name, key) Name = reply.key;
    PALVO_ADDRESSES(ROW)
#undef ROW
}

String ConstUrl::s_DEFAULT_URL() { return Settings::Get("server.root"); }

String ConstUrl::s_NOTICE_URL() {
    int language = Localize::Manager::Language();
    bool isChinese = language == Localize::SimplifiedChinese || language == Localize::TraditionalChinese;
    return Settings::Get("notice.root", s_DEFAULT_URL()) + (isChinese ? "zh/webview/info/" : "en/webview/info/");
}

}  // namespace Palvo::Base
