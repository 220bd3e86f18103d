// Samples: what each screen of other users needs to be opened on its own.
#include "model/open/Friends.h"
#include "api/Follow.h"
#include "api/Menu.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace Scenes;

static void fillForFriend(FriendWindow& window) {
    window.mFollowUser = fetch(HttpRequest::Follow::FollowingListRequest::Create())->user_list[0];
    window.mBtnTxtPositive = T("friend_list_btn_follow");
    window.mBtnTxtDenial = T("dialog_close");
}

SAMPLE(FriendSearchResult::Builder) { fillForFriend(builder); }
SAMPLE(FriendDetail::Builder) {
    fillForFriend(builder);
    builder.mBtnTxtMatch = T("friend_list_match");
}

}  // namespace Palvo::Samples
