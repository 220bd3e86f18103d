#pragma once

#include <optional>
#include <string>

namespace sandbox {

struct Incoming;

// What is no call: the consent service, "consent?action=agegate", and the web pages that screens open, "pages/help/…".
// `pages` is the address of that folder, which the links on a page begin with.
std::optional<std::string> pageFor(const Incoming& in, const std::string& pages);

}  // namespace sandbox
