#pragma once

#include <string>

// Makes what the client needs besides its program. The same sources always give the same files.
namespace content {

void makeTexts(const std::string& folder);

}  // namespace content
