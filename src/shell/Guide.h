#pragma once

#include "engine/Object.h"
#include "engine/Routine.h"
#include "model/open/Skit.h"

#include <functional>

class Node;

namespace Palvo::HttpRequest {
struct SSvGameGuide;
struct SSvSkitInfo;

inline namespace SSvExt {

// Tells the server that the guide has been seen. Some screens of the second career send the main career's call for it.
void RequestingGuideIsViewed(const Ref<SSvGameGuide>& guide, bool byMainCall = false);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest

namespace Palvo {

// Explains a screen to somebody who sees it for the first time: `mView->StartRoutine(PlayGuide(reply->guide))`. Without a
// guide nothing happens. `request` is called with what the guide asks the screen to show. At the end, the server is told that the
// guide has been seen.
// `checkPanel` is a step of the way to the national team, which is shown beside the guide.
Routine PlayGuide(Ref<HttpRequest::SSvGameGuide> guide, Base::Drama::onRequest request = {}, int checkPanel = -1);

// Some screens tell the server only if the guide says so (`is_need_request`).
enum class ReportSeen { Always, IfNeeded };
Routine PlayGuide(Ref<HttpRequest::SSvGameGuide> guide, ReportSeen report, Base::Drama::onRequest request = {});

// What few guides want.
struct GuideOptions {
    ReportSeen report = ReportSeen::Always;
    bool byMainCall = false;    // see RequestingGuideIsViewed
    bool hideMsgPanel = false;  // there is no panel until the first message
    int checkPanel = -1;        // a step of the way to the national team, shown beside the guide; -1 shows none
};
Routine PlayGuide(Ref<HttpRequest::SSvGameGuide> guide, GuideOptions options, Base::Drama::onRequest request = {});

// For a guide that asks its screen to show something: points at what `target` gives for the request's number.
// For a number that the screen doesn't know, `target` returns LogUnknownRequest() of PointFor.h.
Base::Drama::onRequest PointsAt(Object& owner, const std::function<Node*(int request)>& target);

// Tells a story over the screen, and waits for its end.
Routine TellStory(Ref<HttpRequest::SSvSkitInfo> skit, Base::Drama::onRequest request = {});

}  // namespace Palvo
