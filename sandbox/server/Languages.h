#pragma once

#include <string>

namespace sandbox {

// A text of the server reads "地域リーグ | Regional League | 地區聯賽" wherever it is written. On its way out, as JSON, only
// the words in the language of whoever asks are left. Such a text has no quotation marks.
std::string inLanguage(std::string json, int language);

}  // namespace sandbox
