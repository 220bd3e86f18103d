#pragma once

#include <string>
#include <string_view>

namespace RORUR::Common::Json {

// Appends the text in quotes.
void WriteString(std::string& to, std::string_view text);

}  // namespace RORUR::Common::Json
