#include "framework/ConstUrl.h"

#include "api/FwLogin.h"
#include "engine/Settings.h"
#include "framework/Localize.h"

namespace Palvo::Base {

void ConstUrl::Take(const RORUR::HttpRequest::Login::GetUrlResponse& reply) {
#define ROW(Type, Name, key) Name = reply.key;
    PALVO_ADDRESSES(ROW)
#undef ROW
}

String ConstUrl::s_DEFAULT_URL() { return Settings::Get("server.root"); }

String ConstUrl::s_NOTICE_URL() {
    int language = Localize::Manager::Language();
    return Settings::Get("notice.root", s_DEFAULT_URL()) +
           (language == 2 || language == 3 ? "zh/webview/info/" : "en/webview/info/");
}

}  // namespace Palvo::Base
