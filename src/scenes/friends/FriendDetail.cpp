// One other user, to follow, to drop or to play against.
#include "api/Menu.h"
#include "scenes/friends/FriendCell.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::FriendDetail {
namespace {

class Scene : public Screen<Builder, Friend::WindowView> {
    void Show() override {
        auto& user = *mBuilder->mFollowUser;
        // The builder is itself the window's data. This call hides the match button, so it must
        // come before the lines that show it.
        mView->Show(T("friend_detail_title"), *mBuilder, bind(this, &Scene::Close));

        bool allowsMatch = mBuilder->mEnableMatch == 0;
        mView->mBtnMatchPi->SetActive(allowsMatch && user.flag_follower && user.flag_following);
        mView->mBtnMatchPi->SetText(mBuilder->mBtnTxtMatch);
        mView->mBtnMatchPi->onClick = bind(this, &Scene::OnClickMatch);
    }

    void OnClickMatch() {
        // Without a handler a tap just closes the window. A handler gets no `close`, so the window
        // is left to it.
        if (mBuilder->mOnClickedMatch) mBuilder->mOnClickedMatch(mBuilder->mFollowUser);
        else Close();
    }
};

SCREEN("Prefabs/Friend/win_follower_details")

}  // namespace
}  // namespace Palvo::Scenes::FriendDetail
