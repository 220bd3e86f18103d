/*
 * Plays guides and stories as overlays over the current screen. PlayGuide() waits until the screen
 * is in control, adds the overlay and ends without waiting for it; the report to the server hangs
 * on the overlay's end. TellStory() starts at once and returns only when the story is over.
 */
#include "shell/Guide.h"

#include "api/ByMode.h"
#include "api/Menu.h"
#include "api/Skit.h"
#include "api/User.h"
#include "framework/scene/Manager.h"
#include "shell/Context.h"
#include "shell/StepFlow.h"
#include "shell/connection/Http.h"
#include "shell/scene/Base.h"
#include "shell/skit/PointFor.h"
#include "ui/Waits.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

void RequestingGuideIsViewed(const Ref<SSvGameGuide>& guide, bool byMainCall) {
    if (!guide) return;
    Ref<RORUR::Http::Request> request;
    // ByMode picks the call of the current career, while the line above always sends the main
    // career's.
    if (byMainCall) request = User::UserGuideViewedSetRequest::Create(guide->guide_id);
    else request = ByMode<User::UserGuideViewedSetRequest>::Create(guide->guide_id);
    Connection::Http::Request(request, [](auto&, int code, auto&) { Context::ValidateNetworkError(code); });
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest

namespace Palvo {

using HttpRequest::SSvGameGuide;

static constexpr float kPauseBefore = .7f;  // seconds before a guide begins; a tap ends the pause

Routine PlayGuide(Ref<SSvGameGuide> guide, GuideOptions options, Base::Drama::onRequest request) {
    if (!guide || !guide->skit) co_return;
    Handle<RORUR::Scene::Base> screen = RORUR::Scene::Manager::CurrentScene();
    // No screen counts as being in control, or the wait below could go on forever.
    auto isInControl = [screen] { return !screen || screen->state() == RORUR::Scene::Base::Play; };

    // Held in an optional so that it can be given back while windows are open. Otherwise it lasts
    // until the routine ends, after the overlay has been added.
    std::optional<StepFlow::BackKeyLock> lock(std::in_place);  // who left before a guide has begun would miss it
    co_await StepFlow::WaitTap(kPauseBefore);

    // Windows over the screen, such as those that tell why auto-progress has stopped, are read and closed first.
    while (!isInControl()) {
        lock.reset();
        co_await until(isInControl);
        lock.emplace();
        // The pause starts over once the windows are closed, and the loop then checks again, as
        // another window may have opened meanwhile.
        co_await StepFlow::WaitTap(kPauseBefore);
    }

    auto skit = New<Scenes::Overlay_::Argument>();
    skit->skit = guide->skit;
    skit->requestCb = request;
    skit->checkPanel = options.checkPanel;
    skit->hideMsgPanel = options.hideMsgPanel;
    // ReportSeen::Always reports even if is_need_request is 0; IfNeeded reports only if it is 1.
    bool isReported = options.report == ReportSeen::Always || guide->is_need_request == 1;
    if (isReported) skit->doneCb = unbound([guide, options] { RequestingGuideIsViewed(guide, options.byMainCall); });
    skit->AddScene();
}

Routine PlayGuide(Ref<SSvGameGuide> guide, Base::Drama::onRequest request, int checkPanel) {
    return PlayGuide(guide, GuideOptions{.checkPanel = checkPanel}, request);
}

Routine PlayGuide(Ref<SSvGameGuide> guide, ReportSeen report, Base::Drama::onRequest request) {
    return PlayGuide(guide, GuideOptions{.report = report}, request);
}

Base::Drama::onRequest PointsAt(Object& owner, const std::function<Node*(int)>& target) {
    return bind(&owner, [target](Base::Drama::Director& director, int request, const Ref<HttpRequest::SSvSkitClFlagInfo>&) {
        Base::Drama::PointFor(director, target(request));
    });
}

Routine TellStory(Ref<HttpRequest::SSvSkitInfo> skit, Base::Drama::onRequest request) {
    if (!skit) co_return;
    // The overlay's end calls `done`, which lets the routine go on. Capturing by reference works
    // because the routine's frame, with `skit` and `request`, stays alive while it waits.
    co_await DaskExtensions::Answered([&](const Callback<>& done) {
        auto story = New<Scenes::Overlay_::Argument>();
        story->skit = skit;
        story->requestCb = request;
        story->doneCb = done;
        story->AddScene();
    });
}

}  // namespace Palvo
