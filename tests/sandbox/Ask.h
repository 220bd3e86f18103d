#pragma once

#include "api/Tutorial.h"
#include "common/RecordBinary.h"
#include "common/RecordJson.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Calls.h"

#include <cstdlib>

// What a world answers to a call, without a connection between them.
template <class Request>
Ref<typename Request::Response> ask(sandbox::World& world, const Request& request) {
    std::string reply = sandbox::reply(request, world);
    auto made = New<typename Request::Response>();
    if (request.GetCall().binary) wire::readBinary(reply, *made);
    else wire::readJson(reply, *made);
    return made;
}

// Founds the club of a newcomer, as it is when the tutorial comes to its first match. This match is known beforehand; for any other
// club, the server looks for one among a hundred.
inline void beginTutorial(sandbox::World& world, const Array<int>& choices = {1, 1}) {
    setenv("PALVO_NEW_CLUB", "small", 1);
    world.create();
    Palvo::HttpRequest::Tutorial::TutorialV3ChoiceRecordRequest answers;
    answers.choices = choices;
    ask(world, answers);
}
