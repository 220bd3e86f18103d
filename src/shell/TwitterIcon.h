#pragma once

#include "engine/Array.h"
#include "engine/ui/Selectable.h"

namespace Palvo::Scenes::Shared {

// The button that posts a message, with a picture of the screen.
class TwitterIcon : public Button {
public:
    struct TwitterIconArgument {
        Callback<> onClickIcon;  // called before the message is written; may take the picture, and then calls SetssFilePath
        Callback<bool> onDone;
        String mDefaultMessage = "";
        Array<String> mHashTags;  // without "#"
        String ssFilePath = "";   // of the picture, which is deleted after the post
    };
    void Init(const TwitterIconArgument& argument);
    void SetssFilePath(const String& path) { mInitArg.ssFilePath = path; }
    void Open();

private:
    TwitterIconArgument mInitArg;
};

}  // namespace Palvo::Scenes::Shared
