#pragma once

#include "engine/Format.h"

namespace engine {

// The text of a key. The text manager defines it, upstairs.
String textOf(const String& key, const Format::Argument* arguments, int count);

// Makes a text from a name in the code: "ui_title_setting" and "mBtnTitleSetting" both become "Title setting". A control
// whose text is still missing shows it.
String wordsOf(std::string_view name);

}  // namespace engine

// The text of a key in the language of the game, with the arguments put in.
template <class... A>
String T(const String& key, const A&... arguments) {
    const Format::Argument all[] = {Format::Argument(arguments)..., Format::Argument(0)};  // an array can't be empty
    return engine::textOf(key, all, int(sizeof...(A)));
}
