#include "shell/Guide.h"

#include "api/Menu.h"
#include "api/User.h"
#include "shell/Context.h"
#include "shell/connection/Http.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

void RequestingGuideIsViewed(const Ref<SSvGameGuide>& guide) {
    if (!guide) return;
    Connection::Http::Request(User::UserGuideViewedSetRequest::Create(guide->guide_id),
        [](auto&, int code, auto&) { Context::ValidateNetworkError(code); });
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
