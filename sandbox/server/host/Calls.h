#pragma once

#include "sandbox/server/Answers.h"

#include <string>

namespace sandbox {

// An empty request of the class that src/api has for this path; none when it has no such call.
Ref<RORUR::Http::Request> requestFor(std::string_view path);
void readFields(std::string_view fields, wire::Record& request);  // fills it from "title_id=2&name=…"

// Replies as they are sent: what the function in calls/ answers, what a script answers instead, and a refusal. The refusal of a
// path that nobody knows comes without a request.
std::string reply(const RORUR::Http::Request& request, World& world);
std::string scriptedReply(const RORUR::Http::Request& request, const std::string& script, const World& world);
std::string refusedReply(const RORUR::Http::Request* request, const Refusal& refusal, const World& world);

}  // namespace sandbox
