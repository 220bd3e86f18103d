// The user's own code, the search for others, the way to the lists, and invitations.
#include "api/Follow.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/device/Device.h"
#include "engine/ui/Kit.h"
#include "engine/ui/ScrollRect.h"
#include "framework/NativePlugin.h"
#include "model/ApplyReply.h"
#include "model/open/Friends.h"
#include "shell/PellaPass.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/BadgeObj.h"
#include "ui/LoadAsync.h"
#include "widgets/Banner.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::FriendTop {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Follow;

// One prize of the invitation, with the number that goes with it. Scene fills the slots from the
// server's list, and whether a prize has been received decides how its slot looks and behaves.
struct InvitationItem : Component, OwnLook {
    ELEMENT(ItemIcon, mIconPi);
    ELEMENT(Label, mText);

    void Dress() override;

    void Set(const SSvInvitePrize& reward) {
        // The server marks a received prize with 1. With any other value the prize keeps its
        // detail and has no cover.
        bool isReceived = reward.received == 1;
        mIconPi->mIsShowDetail = !isReceived;
        mIconPi->UpdateWithSound(reward.prize);
        mIconPi->SetActiveCover(isReceived);
        mText->SetText(T("invitation_item_num", reward.count));
    }
};

// The spans are shares of a row: .68 and .32 put a text and its button side by side, and four
// prizes of .25 fill one row. What belongs to the invitation lies in mInvPanel, so that hiding
// this one node hides it all.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("friend_top_title"));
    ELEMENT(Node, mCodes);
    ELEMENT(Label, mMyCodeTitle, text("friend_top_my_code"), heading, in(mCodes));
    ELEMENT(Label, mMyCode, span(.68f), in(mCodes));
    ELEMENT(Button, mBtnCopyClipbord, text("friend_top_copy"), icon("clipboard"), span(.32f), in(mCodes));
    ELEMENT(Label, mSearchTitle, text("friend_top_search_title"), heading, in(mCodes));
    ELEMENT(InputField, mInputSearch, text("friend_top_search_hint"), span(.68f), in(mCodes));
    ELEMENT(Button, mBtnSearch, text("friend_top_search"), icon("search"), span(.32f), in(mCodes));
    ELEMENT(Node, mInvPanel);
    ELEMENT(Shared::Banner, mTopBanner, in(mInvPanel), banner);
    ELEMENT(InvitationItem[4], mItemCell, span(.25f), in(mInvPanel));
    ELEMENT(Button, mInvBtn, text("friend_top_invite"), icon("envelope"), span(1), in(mInvPanel));
    ELEMENT(Button, mBtnFollowPi, text("friend_top_follow_follower_btn"), icon("users"), filled);
    ELEMENT(BadgeObj, mBadgePi, in(mBtnFollowPi));

    // Searches inactive nodes too, so the page is found even while it isn't shown. The result is
    // dereferenced at once, so there has to be a ScrollRect below this node.
    ScrollRect& page() const { return *node().GetComponentInChildren<ScrollRect>(Node::kWithInactive); }
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(FollowTopRequest::Create(), [this](auto reply) {
            // Stored before anything else, because LoadInvitation() and Banner() read mResponse
            // and don't get the reply handed to them.
            mResponse = reply;
            ApplyReply(*reply);
            if (reply->invite) LoadInvitation();
        });
    }

    // The page waits for the pictures of the invitation. Its panel would be an empty white area without them.
    void LoadInvitation() {
        // The name of the banner can be empty. Then there is nothing to load, and ShowInvitation()
        // hides the banner by the same test.
        if (!Banner().empty()) AddJob(Banner());
        for (auto& reward : mResponse->invite->prize_list) AddJob(AbName::Icon::Item(reward->prize->type, reward->prize->id));
    }

    String Banner() const { return AbName::Friend::BannerFriend(mResponse->banner_img); }

    void Show() override {
        mView->mMyCode->SetText(mResponse->friend_code);
        mView->mMyCode->SetStyle(engine::kit::text(40, palette::kInk, engine::kit::kLeft, engine::kit::kBold));
        // The handler holds its own copy of the code, so it needs neither the scene nor the
        // response when it runs.
        mView->mBtnCopyClipbord->onClick =
            unbound([code = mResponse->friend_code] { RORUR::Common::NativePlugin::Clipboard::SetTextToClipboard(code); });
        // Disabled from the start, because the handler below runs only once the text changes. It
        // tests the trimmed text: three spaces leave the button disabled, and " ab " is searched
        // as "ab".
        mView->mBtnSearch->SetInteractable(false);
        mView->mInputSearch->onValueChanged = bind(this, [this] { mView->mBtnSearch->SetInteractable(!SearchCode().empty()); });
        mView->mBtnSearch->onClick = bind(this, &Scene::OnClickedSearch);
        mView->mBtnFollowPi->onClick = opens<FriendList::Builder>();
        mView->mBadgePi->SetKey(GameDef::MENU_BADGE_TYPE_FRIEND_FOLLOWER_LIST);
        ShowInvitation();
        mView->StartRoutine(KeepScrollPos());
    }

    void ShowInvitation() {
        auto& invite = mResponse->invite;
        mView->mInvPanel->SetActive(bool(invite));
        // Without an invitation the slots stay unfilled and the button gets no handler, which is
        // fine as the panel around them is hidden.
        if (!invite) return;
        mView->mTopBanner->SetActive(!Banner().empty());
        if (!Banner().empty()) LoadAsync(*mView->mTopBanner, Banner());
        FillSlots(mView->mItemCell, invite->prize_list, [](InvitationItem& slot, SSvInvitePrize& reward) { slot.Set(reward); });
        mView->mInvBtn->onClick = bind(this, &Scene::OnClickedInvite);
    }

    // Brings back the height at which the page was left. Listening starts after that, or a
    // position reported while the page is still being built could overwrite the saved one before
    // it is used. Only the vertical part is kept.
    Routine KeepScrollPos() {
        co_await nextFrame();  // the page has its height now
        mView->page().SetNormalizedPosition({0, mBuilder->mScrollPos});
        mView->page().onValueChanged = bind(this, [this](Vec2 position) { mBuilder->mScrollPos = position.y; });
    }

    // The block keeps a second tap from asking for another address while the first is on its way.
    // It is lifted for an empty address too, or the page would stay blocked after a failure.
    void OnClickedInvite() {
        mView->SendBlock(true);

        // Bound to the view: if the page closes before the address comes, nothing opens.
        RORUR::PellaPass::Norrow::Manager::RequestInviteUrl(bind(&*mView, [view = mView](String url) {
            if (!url.empty()) engine::openUrl(url);
            view->SendBlock(false);
        }));
    }

    String SearchCode() const { return mView->mInputSearch->text().trim(); }

    void OnClickedSearch() {
        AddIndependentJob(FollowUserSearchRequest::Create(SearchCode()),
            [this](auto reply) {
                // No user in the reply means that nobody has this code. This has to be tested
                // first, as the other branches read from the user.
                auto& user = reply->user;
                if (!user) QuickDialog(T("friend_dialog_not_found"));
                else if (user->flag_following) QuickDialog(T("friend_dialog_follow_already", user->team_name));
                else ShowFound(user);
            },
            {.stays = true});
    }

    void ShowFound(const Ref<SSvFollowUser>& user) {
        auto found = New<FriendSearchResult::Builder>();
        found->mFollowUser = user;
        found->mBtnTxtPositive = T("friend_list_btn_follow");
        found->mBtnTxtDenial = T("dialog_close");
        found->mBtnPositiveInteractible = user->friend_code != mResponse->friend_code;  // nobody follows himself
        // The handler shares ownership of the user, whose name is still needed when the reply
        // comes. `close` is handed on to the dialog, so the search result isn't closed before the
        // request has been answered.
        found->mOnClickedPositive = bind(this, [this, user](Callback<> close) {
            AddIndependentJob(FollowAddRequest::Create(user->friend_code, GameDef::FOLLOW_TYPE_CODE_DIRECT),
                [user, close] { QuickDialog(T("friend_dialog_follow", user->team_name), close); }, {.stays = true});
        });
        found->AddScene();
    }

    // Null until the reply in Load() comes. Show() and all that follows read it without a check.
    Ref<FollowTopResponse> mResponse;
};

// ---- Looks

void InvitationItem::Dress() {
    using namespace engine::kit;
    room(column(node(), {}, 4), {.width = 140});
    // The box is added to the node after the text already is, hence the change of order in the
    // next line.
    Node& icon = put(row(box(node(), "Icon")), mIconPi);
    icon.SetSiblingIndex(0);  // above the text
    sized(mIconPi, 120, 120);
    say(mText, 22, kInk);
}

SCREEN("Prefabs/Friend/friend_top")

}  // namespace
}  // namespace Palvo::Scenes::FriendTop
