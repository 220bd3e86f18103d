/*
 * Fills the card of another user and the windows about him. UpdateContents turns the two follow
 * flags into one state, which decides the tag's text and colour and whether a match can be asked
 * for. WindowView::Show puts such a card into a window and ties the two lower buttons to their
 * actions or to closing; it offers no match itself, and leaves that to the window that uses it.
 */
#include "scenes/friends/FriendCell.h"

#include "api/Menu.h"
#include "common/Time.h"
#include "engine/ui/Kit.h"
#include "model/ext/Countdown.h"
#include "model/ext/ParamTexts.h"

namespace Palvo::Scenes::Friend {

using namespace engine::kit;

// Indexed by FollowSpriteIdx, so the order must stay None, Following, Follower, Mutual.
constexpr struct {
    const char* key;
    Color plate;
} kFollowMarks[] = {{"friend_state_none", kOff}, {"friend_state_following", kAccent}, {"friend_state_follower", kWarning},
    {"friend_state_mutual", kGood}};

// Only the value 1 counts as yes. Flags 1 and 1 give 1 | 2 = 3, Mutual.
FriendCell::FollowSpriteIdx FriendCell::GetFollowSpriteIdx(int following, int follower) {
    // Following and Follower are bits, and both together are Mutual.
    return FollowSpriteIdx((following == 1 ? Following : None) | (follower == 1 ? Follower : None));
}

void FriendCell::UpdateContents(const User& user, const Callback<User>& match) {
    // Without a user the cell keeps what it showed before.
    if (!user) return;
    auto state = GetFollowSpriteIdx(user->flag_following, user->flag_follower);
    double sinceLogin = double(RORUR::Common::Time::Manager::clientUnixTime()) - user->last_access_ts;

    mEmblemPi->SetInfo(user->emblem_id);
    mGradePi->SetText(T("friend_list_grade", HttpRequest::gradeMark(user->team_grade)));
    mClubName->SetText(user->team_name);
    mClubAward->SetText(T("friend_list_title", user->award_name));
    mLoginTime->SetText(HttpRequest::TimeSpan2Countdown("friend_list_last_login", sinceLogin).text);
    mClubInfo->Set(user->enable_info ? user->info : T("friend_list_info_nottext"));

    mFollow->SetText(T(kFollowMarks[state].key));
    mFollow->SetPlate(kFollowMarks[state].plate);
    mBadgePi->Set(user->is_pickup == 1);
    // With a callback, a follow in either direction shows the button, but only a mutual one lets
    // it be tapped.
    mMatchBtnPi->SetActive(match && state != None);
    mMatchBtnPi->SetInteractable(state == Mutual);
    mMatchBtnPi->onClick = unbound([match, user] { match(user); });
}

void WindowView::Show(const String& title, const FriendWindow& window, const Callback<>& close) {
    // Used only within this call, so it may capture by reference. The callback that it returns
    // lives on until a tap and therefore copies `action` and `close`.
    auto clickFor = [&](const FriendWindow::Action& action) -> Callback<> {
        if (!action) return close;
        return unbound([action, close] { action(close); });  // the action calls `close` when the window may go
    };
    mTitleTxt->SetText(title);
    mFriendCell->UpdateContents(window.mFollowUser);
    mBtnMatchPi->SetActive(false);  // a window that offers a match shows it again
    mBtnPositivePi->SetText(window.mBtnTxtPositive);
    mBtnPositivePi->onClick = clickFor(window.mOnClickedPositive);
    mBtnDenialPi->SetText(window.mBtnTxtDenial);
    mBtnDenialPi->onClick = clickFor(window.mOnClickedDenial);
}

// ---- Looks

void FriendCell::Dress() {
    column(card(node()), {.x = 16, .y = 14}, 10);
    Node& head = row(box(node(), "Head"), {}, 14, kLeft);
    Node& club = column(box(head, "Club"), {}, 0);
    put(club, mEmblemPi, mGradePi);
    room(club, {.width = 100, .minWidth = 100, .growX = 0});
    crest(mEmblemPi, 100);
    say(mGradePi, 20, kFaint);

    Node& texts = column(box(head, "Texts"), {}, 4, kLeft);
    put(texts, mClubName, mClubAward, mLoginTime);
    // The texts take what the two outer columns, 100 and 160 wide, leave over.
    room(texts, {.width = 1, .growX = 1});
    say(mClubName, 30, kInk, kLeft);
    say(mClubAward, 22, kInk, kLeft, kRegular);
    say(mLoginTime, 20, kFaint, kLeft, kRegular);

    Node& state = column(box(head, "State"), {}, 8);
    put(state, mFollow, mMatchBtnPi);
    room(state, {.width = 160, .minWidth = 160, .growX = 0});
    mFollow->SetStyle(text(20, kWhite, kCenter, kBold));

    Node& info = plate(box(node(), "Info"), kPanel, 10);
    put(row(info, {.x = 12, .y = 8}, 12, kLeft), mClubInfoTitle, mClubInfo);
    mClubInfoTitle->SetStyle(text(20, kFaint, kLeft));
    mClubInfo->SetStyle(text(22, kInk, kLeft));
    room(*mClubInfo.node(), {.width = 1, .growX = 1});

    // The badge lies over the corner of the card, outside its column.
    constexpr Vec2 kUpperLeft = {0, 1};
    // y grows upwards, so this moves the badge 4 to the right and 4 down.
    constexpr Vec2 kInwards = {4, -4};
    constexpr Vec2 kBadge = {36, 36};  // its size
    Node& badge = dock(*mBadgePi.node(), kUpperLeft, kInwards, kBadge);
    // Otherwise the card's column would line the badge up as one more row.
    badge.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
}

}  // namespace Palvo::Scenes::Friend
