#include "shell/TwitterIcon.h"

#include "engine/Files.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "shell/Share.h"

WIDGET(Palvo::Scenes::Shared::TwitterIcon)

namespace Palvo::Scenes::Shared {

void TwitterIcon::Init(const TwitterIconArgument& argument) {
    mInitArg = argument;
    SetText(T("share_button"));
    onClick = bind(this, [this] {
        mInitArg.onClickIcon();
        Open();
    });
    SetActive(true);
}

void TwitterIcon::Open() {
    if (!node().active()) return;
    auto tags = mInitArg.mHashTags.where([](auto& tag) { return !tag.empty(); }).map([](auto& tag) { return "#" + tag; });
    if (tags.empty()) tags = Array<String>{""};  // a post always has a list of tags

    // The picture is only for this post. The screen couldn't delete it: its onDone isn't called if it has closed meanwhile.
    std::string picture(mInitArg.ssFilePath);
    auto done = unbound([picture, onDone = mInitArg.onDone](bool isPosted) {
        if (!picture.empty()) files::remove(picture);
        onDone(isPosted);
    });
    Base::Twitter::Tweet::Execute(done, mInitArg.mDefaultMessage, tags, mInitArg.ssFilePath);
}

}  // namespace Palvo::Scenes::Shared
