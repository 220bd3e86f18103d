#pragma once

#include "api/Request.h"
#include "api/ResCode.h"
#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Records.h"

#include <vector>

// A call is answered by one function, which stands in calls/ in the file named after the table that has the call:
//
//     static void answer(World& world, const UserProfileTitleSetRequest& request, UserProfileTitleSetResponse& reply) {
//         reply.title_id = world->title_id = request.title_id;
//     }
//
// ANSWERS(User), after the last of them, collects them; Areas.inc has a line for each file.
#pragma clang diagnostic error "-Wunused-function"  // an answer that fits no call of the table

namespace sandbox {

struct Answer {
    Ref<RORUR::Http::Request> (*request)();
    void (*run)(World& world, const wire::Record& request, wire::Record& reply);
};

struct Refusal {
    int code;
    String message;
};
// Ends the call with a code, by its name in ResCode.cpp, and a message, as if it had never come.
[[noreturn]] void refuse(const char* code, const String& message);
[[noreturn]] void refuse(int code, const String& message);

// Answers as another call does, by all fields and keys that the two share.
void answerAs(World& world, const RORUR::Http::Request& other, const wire::Record& request, wire::Record& reply);

template <class Request>
void collect(std::vector<Answer>& answers) {
    using Reply = typename Request::Response;
    if constexpr (requires(World& world, const Request& request, Reply& reply) { answer(world, request, reply); })
        answers.push_back({[]() -> Ref<RORUR::Http::Request> { return New<Request>(); },
            [](World& world, const wire::Record& request, wire::Record& reply) {
                answer(world, static_cast<const Request&>(request), static_cast<Reply&>(reply));
            }});
}

template <class... Requests>
void collectAll(std::vector<Answer>& answers, wire::Types<Requests...>) {
    (collect<Requests>(answers), ...);
}

#define ANSWERS(Area) \
    void collect##Area(std::vector<Answer>& answers) { collectAll(answers, Area##Calls()); }

}  // namespace sandbox
