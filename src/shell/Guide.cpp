#include "shell/Guide.h"

#include "api/ByMode.h"
#include "api/Menu.h"
#include "api/User.h"
#include "shell/Context.h"
#include "shell/StepFlow.h"
#include "shell/connection/Http.h"
#include "shell/scene/Base.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

void RequestingGuideIsViewed(const Ref<SSvGameGuide>& guide) {
    if (!guide) return;
    Connection::Http::Request(ByMode<User::UserGuideViewedSetRequest>::Create(guide->guide_id),
        [](auto&, int code, auto&) { Context::ValidateNetworkError(code); });
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest

namespace {

// Who left before a guide has begun would miss it.
struct BackKeyLock {
    BackKeyLock() { Palvo::Scene::Base::DisableBackKey(); }
    ~BackKeyLock() { Palvo::Scene::Base::EnableBackKey(); }
};

}  // namespace

Routine Palvo::PlayGuide(Ref<HttpRequest::SSvGameGuide> guide, Base::Drama::onRequest request, int checkPanel) {
    if (!guide || !guide->skit) co_return;
    BackKeyLock lock;
    co_await StepFlow::WaitTap(.7f);
    auto skit = New<Scenes::Overlay_::Argument>();
    skit->skit = guide->skit;
    skit->requestCb = request;
    skit->checkPanel = checkPanel;
    if (guide->is_need_request == 1) skit->doneCb = unbound([guide] { RequestingGuideIsViewed(guide); });
    skit->AddScene();
}
