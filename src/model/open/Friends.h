#pragma once

#include "model/open/Page.h"

namespace Palvo::Scenes {

namespace FriendTop {
struct Builder : Page<"FriendTop"> {};
}  // namespace FriendTop
namespace FriendList {
struct Builder : Page<"FriendList"> {
    int mTabType = 0;
    String mFriendId;
};
}  // namespace FriendList

}  // namespace Palvo::Scenes
