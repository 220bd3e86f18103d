#pragma once

#include "engine/Format.h"

namespace engine {

void setLanguage(std::string_view language);     // "ja", "en" or "zh"
const char* language();
String textOf(std::string_view key, const Format::Argument* arguments, int count);

}  // namespace engine

// The text of a key in the language of the game, with the arguments put in.
template <class... A>
String T(std::string_view key, const A&... arguments) {
    const Format::Argument all[] = {Format::Argument(arguments)..., Format::Argument(0)};
    return engine::textOf(key, all, int(sizeof...(A)));
}
