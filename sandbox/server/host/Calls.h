#pragma once

#include "sandbox/server/Answers.h"

#include <string>

namespace sandbox {

// A call in the class of its table; none when no table has the path.
Ref<RORUR::Http::Request> requestFor(std::string_view path);
void readFields(std::string_view fields, wire::Record& request);

// Replies as they are sent: what the function in calls/ answers, what a script answers instead, and a refusal. The refusal of a
// path that no table has comes without a request.
std::string reply(const RORUR::Http::Request& request, World& world);
std::string scriptedReply(const RORUR::Http::Request& request, const std::string& script, const World& world);
std::string refusedReply(const RORUR::Http::Request* request, const Refusal& refusal, const World& world);

}  // namespace sandbox
