#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"

namespace Palvo::Base {

// Lets the player send a text by an app of his choice. Where there is none, the text is copied.
struct SocialShare {
    static void Share(const String& message, const String& url = "");
};

namespace Twitter {
// Posts a text, and the picture at `ssfilePath` if there is one, once the player has logged in there and agreed. `onDone` hears
// whether it went out.
struct Tweet {
    static void Execute(
        const Callback<bool>& onDone, const String& defaultMessage, const Array<String>& hashTags, const String& ssfilePath);
};
}  // namespace Twitter

}  // namespace Palvo::Base
