/*
 * Keeps each small queue in frame order by dropping a request that comes too late, which spares
 * the reader any sorting.
 */
#include "matchcore/Requests.h"

#include "engine/Log.h"

#include <algorithm>

template <class Request, int kMax>
void RequestQueue<Request, kMax>::add(const Request& request) {
    Request* end = mItems.data() + mCount;
    if (std::any_of(mItems.data(), end, [&](auto& other) { return other.frameCount > request.frameCount; })) return;
    if (request.canOverwriteWithNew())
        end = std::remove_if(mItems.data(), end, [&](auto& other) { return other.reqID == request.reqID; });
    // Replaced requests leave before the check for room, so a full queue can still take their
    // successor.
    mCount = int(end - mItems.data());
    if (mCount == kMax) return logWarning(Request::kActor, " request buffer full!!!");
    mItems[mCount++] = request;
}

template class RequestQueue<MTC_BallRequest, 4>;
template class RequestQueue<MTC_PlayerRequest, 5>;
