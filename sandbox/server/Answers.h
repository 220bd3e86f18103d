#pragma once

#include "api/Request.h"
#include "api/ResCode.h"
#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"

// What a file in calls/ needs. Each call is answered by one function:
//
//     static void answer(World& world, const UserProfileTitleSetRequest& request, UserProfileTitleSetResponse& reply) {
//         reply.title_id = world->title_id = request.title_id;
//     }
//
// After the last of them, ANSWERS(UserCalls, HomeCalls) registers them: it names the tables of src/api that have the calls.
#pragma clang diagnostic error "-Wunused-function"  // finds an answer whose table ANSWERS doesn't name

namespace sandbox {

struct Answer {
    Ref<RORUR::Http::Request> (*request)();  // makes an empty request, for the fields of a call
    void (*run)(World& world, const wire::Record& request, wire::Record& reply);
};
void addAnswer(const Answer& answer);  // in host/Calls.cpp

// Lets another call answer, of which `other` is an empty request. What has the same name in both calls goes there and comes back, in
// place of what `reply` has held. Also in host/Calls.cpp.
void answerAs(World& world, const wire::Record& other, const wire::Record& request, wire::Record& reply);
template <class Other>
void answerAs(World& world, const wire::Record& request, wire::Record& reply) {
    answerAs(world, Other(), request, reply);
}

// These are static because two files may answer calls of one table, and each must find its own functions.
template <class Request>
static void addIfAnswered() {
    using Reply = typename Request::Response;
    if constexpr (requires(World& world, const Request& request, Reply& reply) { answer(world, request, reply); })
        addAnswer({[]() -> Ref<RORUR::Http::Request> { return New<Request>(); },
            [](World& world, const wire::Record& request, wire::Record& reply) {
                answer(world, static_cast<const Request&>(request), static_cast<Reply&>(reply));
            }});
}

template <class... Requests>
static void addAnswersOf(wire::Types<Requests...>) {
    (addIfAnswered<Requests>(), ...);
}

template <class... Tables>
static bool addAnswers() {
    (addAnswersOf(Tables()), ...);
    return true;
}

#define ANSWERS(...) static const bool kAnswersAdded = addAnswers<__VA_ARGS__>();

}  // namespace sandbox
