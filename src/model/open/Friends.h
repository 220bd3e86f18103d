#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvFollowUser;
}

// Other users: finding, following and playing them.
namespace Palvo::Scenes {

namespace FriendTop {
struct Builder : Page<"FriendTop"> {
    float mScrollPos = 1;  // 1 is the top
};
}  // namespace FriendTop
namespace FriendList {
enum TabType : int { Following, Follower };
struct Builder : Page<"FriendList"> {
    int mTabType = Following;
    String mFriendId;  // the user whose row is brought into view
};
}  // namespace FriendList

// A window about one user. Whoever opens it says what its buttons do. A button without an action closes the window.
struct FriendWindow {
    using Action = Callback<Callback<>>;  // called with a callback that closes the window
    Ref<HttpRequest::SSvFollowUser> mFollowUser;
    String mBtnTxtPositive, mBtnTxtDenial;
    Action mOnClickedPositive, mOnClickedDenial;
};
namespace FriendSearchResult {
struct Builder : Overlay<"FriendSearchResult">, FriendWindow {
    bool mBtnPositiveInteractible = true;
};
}  // namespace FriendSearchResult
namespace FriendDetail {
struct Builder : Overlay<"FriendDetail">, FriendWindow {
    String mBtnTxtMatch;
    Callback<Ref<HttpRequest::SSvFollowUser>> mOnClickedMatch;
    int mEnableMatch = 0;  // 0 allows a match, as the server has it
};
}  // namespace FriendDetail

}  // namespace Palvo::Scenes
