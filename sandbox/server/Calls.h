#pragma once

#include "sandbox/server/Answers.h"

#include <string>

namespace sandbox {

// A call in the class of its table; none when no table has the path.
Ref<RORUR::Http::Request> requestFor(std::string_view path);
void readFields(std::string_view fields, wire::Record& request);

// The reply's text: by the function in calls/, as a script has it, or a refusal.
std::string replyTo(const RORUR::Http::Request& request, World& world);
std::string replyTo(const std::string& script, const World& world);
std::string replyTo(const Refusal& refusal, const World& world);

}  // namespace sandbox
