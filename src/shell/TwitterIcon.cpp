#include "shell/TwitterIcon.h"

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
    Base::Twitter::Tweet::Execute(mInitArg.onDone, mInitArg.mDefaultMessage, tags, mInitArg.ssFilePath);
}

}  // namespace Palvo::Scenes::Shared
