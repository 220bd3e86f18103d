// The user who was found by his code.
#include "scenes/friends/FriendCell.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::FriendSearchResult {
namespace {

class Scene : public Screen<Builder, Friend::WindowView> {
    void Show() override {
        mView->Show(T("friend_search_result_title"), *mBuilder, bind(this, &Scene::Close));
        mView->mBtnPositivePi->SetInteractable(mBuilder->mBtnPositiveInteractible);
    }
};

SCREEN("Prefabs/Friend/win_id_searching")

}  // namespace
}  // namespace Palvo::Scenes::FriendSearchResult
