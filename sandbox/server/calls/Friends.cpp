// Following other users, and matches against them.
#include "sandbox/server/rules/Friends.h"
#include "api/Follow.h"
#include "api/User.h"
#include "sandbox/master/Items.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Teams.h"

#include <algorithm>
#include <cctype>

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Follow;
using namespace Palvo::HttpRequest::User;

namespace sandbox {

constexpr int kMostFollowed = 50;
constexpr const char* kMatchName = "フレンドマッチ";

// None when nobody has this code.
static Ref<SSvFollowUser> findFriend(World& world, const String& code) {
    // The characters are taken as unsigned char because std::isdigit() is undefined for negative
    // values, which bytes of Japanese text can be. An empty code passes this test and is then
    // looked up like others.
    if (!std::ranges::all_of(code.view(), [](unsigned char sign) { return std::isdigit(sign); }))
        refuse("FRIEND_CODE_NOT_NUMBER", "IDは数字で入力してください。");
    auto* user = friendsOf(world).users.find([&](auto& one) { return one->friend_code == code; });
    return user ? *user : nullptr;
}

// For calls that can't go on without the user: where findFriend() returns none, this refuses, so
// callers get a valid reference.
static SSvFollowUser& friendOf(World& world, const String& code) {
    auto user = findFriend(world, code);
    if (!user) refuse("DATA_NOT_EXIST", "このIDのユーザーは見つかりませんでした。");
    return *user;
}

// Shows what can be earned by inviting others, and sends the rewards that are due. Whoever is invited has a server of his own,
// which tells this one nothing. So an invitation counts once its link is opened here.
static Ref<SSvInvite> invitations(World& world) {
    constexpr struct {
        int count, type, id, num;
    } kRewards[] = {{1, GameDef::PRIZE_TYPE_COIN, 0, 50000}, {3, GameDef::PRIZE_TYPE_ITEM, kNoteSR, 3},
        {5, GameDef::PRIZE_TYPE_ITEM, kGachaTicket, 2}, {10, GameDef::PRIZE_TYPE_CP, 0, 300}};

    auto isInvitation = [](const String& link) { return link.contains("norrow"); };  // as in the scheme of such links
    int accepted = world->claimed.where(isInvitation).size();
    int rewarded = friendsOf(world).invited;
    // The new count is stored at once and the old one kept in `rewarded`, so that a later visit
    // doesn't send the same rewards again.
    friendsOf(world).invited = accepted;

    auto invite = New<SSvInvite>();
    for (auto [count, type, id, num] : kRewards) {
        auto reward = New<SSvInvitePrize>();
        reward->count = count;
        reward->prize = prizeOf(type, id, num);
        reward->received = count <= accepted;
        // Sends only what has become due since the last visit. If the count rises from 1 to 3, the
        // reward for 3 is sent, the one for 1 was sent before, and those for 5 and 10 remain open.
        if (reward->received && count > rewarded)
            present(world, reward->prize, nameOf(world, *reward->prize), "招待の報酬です。");
        invite->prize_list.add(reward);
    }
    return invite;
}

// Describes the user in the form of a friend, for a search for his own code. The club's name has a
// different field name here, so copySameFields() can't bring it and it is set by hand.
static Ref<SSvFollowUser> self(World& world) {
    auto user = New<SSvFollowUser>();
    user->friend_code = ownFriendCode(world);
    copySameFields(*world.career().club, *user);
    user->team_name = world.career().club->club_name;
    user->award_name = world.master().title(world->title_id).name;
    user->last_access_ts = world.now();
    return user;
}

static void answer(World& world, const FollowTopRequest&, FollowTopResponse& reply) {
    reply.banner_img = "banner_invite";
    // Opening this page may send presents, so the badges are computed after it.
    reply.invite = invitations(world);
    reply.friend_code = ownFriendCode(world);
    reply.menu_badge_list = badges(world);
}

// Fills what the lists of followers and followed users have in common. total_num counts the users
// that pass the test, not all who are known.
template <class Reply, class Test>
static void showUsers(World& world, Reply& reply, Test isShown) {
    reply.user_list = friendsOf(world).users.where(isShown);
    reply.total_num = reply.user_list.size();
    reply.my_hide_setting = friendsOf(world).is_hidden;
    reply.menu_badge_list = badges(world);
}

static void answer(World& world, const FollowerListRequest&, FollowerListResponse& reply) {
    showUsers(world, reply, [](auto& user) { return user->flag_follower == 1; });
    // New followers are marked this once: in the reply, which therefore needs copies of them.
    reply.user_list = reply.user_list.map([](auto& user) { return clone(user); });
    // Clears the marks on the stored users, after the copies have been made. In the other order,
    // the reply would lose them too.
    for (auto& user : friendsOf(world).users) user->is_pickup = 0;
    reply.menu_badge_list = badges(world);  // once more, since new followers no longer count
}

static void answer(World& world, const FollowingListRequest&, FollowingListResponse& reply) {
    showUsers(world, reply, [](auto& user) { return user->flag_following == 1; });
    reply.max_num = kMostFollowed;
}

// A code that nobody has leaves the user empty instead of being refused. The user's own code is
// tried second, as he isn't among his friends.
static void answer(World& world, const FollowUserSearchRequest& request, FollowUserSearchResponse& reply) {
    reply.user = findFriend(world, request.code);
    if (!reply.user && request.code == ownFriendCode(world)) reply.user = self(world);
}

static void answer(World& world, const FollowAddRequest& request, FollowAddResponse& reply) {
    // Points at the stored user, not at a copy, so the flags set below are saved and appear in the
    // reply as well.
    reply.user = &friendOf(world, request.code);
    // Following somebody twice is no error. It ends before the limit and the deed, so it can't be
    // refused for a full list or counted again.
    if (reply.user->flag_following) return;
    // Checked before the new one is added: with 49 followed the 50th is accepted, and with 50 the
    // next is refused.
    if (followedClubs(world).size() >= kMostFollowed) refuse("FRIEND_NOT_FOLLOW_MAX_NUM", "これ以上フォローできません。");

    reply.user->flag_following = 1;
    world.did(Deed::FollowedUser, followedClubs(world).size());  // missions ask how many the user follows at the same time

    // The computer's clubs follow back.
    if (!reply.user->flag_follower) reply.user->is_pickup = 1;
    // Has to come after the test above, which needs the old value. A club that had been following
    // already is not marked as new.
    reply.user->flag_follower = 1;
}

static void answer(World& world, const FollowAddMultiRequest& request, FollowAddMultiResponse& reply) {
    for (auto& code : request.codes) {
        SSvFollowUser& user = friendOf(world, code);
        // This list gets each user asked for, while add_follow_list gets only those whom this
        // request has added.
        reply.all_user_list.add(&user);
        if (user.flag_following) continue;

        // As if the client had added this one alone.
        FollowAddRequest one;
        FollowAddResponse added;
        one.code = code;
        answer(world, one, added);

        reply.add_follow_list.add(New<SSvFollowAddInfo>());
        // Copied after the call above, so that the entry has the new flags.
        copySameFields(user, *reply.add_follow_list.last());
    }
}

static void answer(World& world, const FollowRemoveRequest& request, FollowRemoveResponse& reply) {
    reply.user = &friendOf(world, request.code);
    // Only the user's own side ends. The other club goes on following, so it isn't marked as new
    // if he follows it again, but friend matches are refused until then.
    reply.user->flag_following = 0;
}

static void answer(World& world, const UserProfileSettingSetRequest& request, UserProfileSettingSetResponse&) {
    friendsOf(world).is_hidden = request.val;
}

// ---- A match against a friend

// The match against the friend whose menu was opened last.
static Fixture friendlyMatch(World& world) {
    // Built afresh by each of the match calls, so the check that both follow each other is
    // repeated even if the user stopped following after opening the menu.
    auto& user = friendOf(world, friendsOf(world).opponent);
    if (!user.flag_following || !user.flag_follower)
        refuse("FRIEND_FOLLOW_MATCH_NO_EACH_OTHER", "相互フォローのクラブとだけ対戦できます。");
    return {clubOfFriend(world.master(), user), GameDef::MATCH_CATEGORY_FOLLOW, kMatchName};
}

static void answer(World& world, const FollowMatchMenuRequest& request, FollowMatchMenuResponse& reply) {
    // Must come first, since friendlyMatch() finds the opponent through this stored code. The
    // later calls carry no code and rely on it too.
    friendsOf(world).opponent = request.code;
    announce(world, friendlyMatch(world), kActiveDeck, reply);
    reply.match_name = kMatchName;
    reply.title_name_home = world.master().title(world->title_id).name;
    reply.title_name_away = friendOf(world, request.code).award_name;
}

static void answer(World& world, const FollowMatchExecRequest& request, FollowMatchExecResponse& reply) {
    // The deed below is recorded only after the match has been played. One that friendlyMatch()
    // refuses doesn't count.
    play(world, friendlyMatch(world), request, reply);
    world.did(Deed::PlayedFriendMatch);
}

static void answer(World& world, const FollowMatchResultRequest&, FollowMatchResultResponse& reply) {
    reportMatch(world, GameDef::MATCH_CATEGORY_FOLLOW, reply);
    reply.match_name = kMatchName;
}

static void answer(World& world, const FollowOpponentTeamInfoRequest&, FollowOpponentTeamInfoResponse& reply) {
    showSquad(world.master(), *friendlyMatch(world).rival, kFirstDeck, reply);
}

ANSWERS(FollowCalls, UserCalls)

}  // namespace sandbox
