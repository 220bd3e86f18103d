#pragma once

#include "sandbox/server/Answers.h"

#include <string>

namespace sandbox {

// An empty request of the class that src/api has for this path; none when it has no such call.
Ref<RORUR::Http::Request> requestFor(std::string_view path);
void readFields(std::string_view fields, wire::Record& request);  // fills the request from "title_id=2&name=…"

// Each of these returns a reply as it is sent. The first is made by the function in calls/ that answers the request.
std::string reply(const RORUR::Http::Request& request, World& world);
// Replies what the script says, an object in JSON, and doesn't carry out the call.
std::string scriptedReply(const RORUR::Http::Request& request, const std::string& script, const World& world);
// The request is none when the call has a path that nobody knows.
std::string refusedReply(const RORUR::Http::Request* request, const Refusal& refusal, const World& world);

}  // namespace sandbox
