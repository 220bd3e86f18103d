#pragma once

#include "common/RecordBinary.h"
#include "common/RecordJson.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Calls.h"

// What a world answers to a call, without a connection between them.
template <class Request>
Ref<typename Request::Response> ask(sandbox::World& world, const Request& request) {
    std::string reply = sandbox::reply(request, world);
    auto made = New<typename Request::Response>();
    if (request.GetCall().binary) wire::readBinary(reply, *made);
    else wire::readJson(reply, *made);
    return made;
}
