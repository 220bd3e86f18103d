#pragma once

#include <optional>
#include <string>

namespace sandbox {

// What is no call: the consent service, "consent?action=agegate", and the web pages that screens open, "pages/help/…".
std::optional<std::string> pageFor(const std::string& path, const std::string& query, const std::string& root);

}  // namespace sandbox
