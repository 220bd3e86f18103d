/*
 * Keeps requests in order of arrival; queueing one that already waits changes nothing.
 */
#include "api/Request.h"

namespace RORUR::Http {

static Array<Ref<Request>> gQueue;

void Queue(const Ref<Request>& request) {
    if (!gQueue.contains(request)) gQueue.add(request);
}

const Array<Ref<Request>>& QueuedRequests() { return gQueue; }

}  // namespace RORUR::Http
