#pragma once

#include <optional>
#include <string>

namespace sandbox {

struct Incoming;

// The reply to a request for a page, or none for any other request. Pages are those of the consent service,
// "consent?action=agegate", and the web pages that screens open, "pages/help/…". The links on them begin with `pages`, the
// address of all web pages.
std::optional<std::string> pageFor(const Incoming& in, const std::string& pages);

}  // namespace sandbox
