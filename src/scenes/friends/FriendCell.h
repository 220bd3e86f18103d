#pragma once

#include "engine/ui.h"
#include "model/open/Friends.h"
#include "ui/BadgeObj.h"
#include "ui/TextScroll.h"
#include "ui/ViewBase.h"
#include "widgets/Emblem.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::Friend {

// Another user: his club, how the two follow each other, and what he says of himself.
class FriendCell : public Component, public OwnLook {
public:
    using User = Ref<HttpRequest::SSvFollowUser>;
    enum FollowSpriteIdx { None, Following, Follower, Mutual };
    static FollowSpriteIdx GetFollowSpriteIdx(int following, int follower);

    void UpdateContents(const User& user, const Callback<User>& match = {});  // without the callback, no match is offered
    void Dress() override;

private:
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mGradePi);
    ELEMENT(Label, mClubName);
    ELEMENT(Label, mClubAward);
    ELEMENT(Label, mLoginTime);
    ELEMENT(Tag, mFollow);
    ELEMENT(Button, mMatchBtnPi, text("friend_list_match"), filled);
    ELEMENT(Label, mClubInfoTitle, text("friend_list_info"));
    ELEMENT(Palvo::Base::UI::TextScroll, mClubInfo);
    ELEMENT(BadgeObj, mBadgePi);
};

// What the windows about one user have in common.
struct WindowView : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, heading);
    ELEMENT(FriendCell, mFriendCell);
    ELEMENT(Button, mBtnMatchPi, icon("futbol-o"), span(1), filled);
    ELEMENT(Button, mBtnPositivePi, filled);
    ELEMENT(Button, mBtnDenialPi, wayOut);

    void Show(const String& title, const FriendWindow& window, const Callback<>& close);
};

}  // namespace Palvo::Scenes::Friend
