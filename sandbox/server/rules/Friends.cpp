#include "sandbox/server/rules/Friends.h"

#include "sandbox/master/Rows.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Records.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

static void begin(World& world, SavedFriends& saved) {
    readRows("sandbox/server/rules/friends.rows", {&saved});
    bool isNewClub = world.career(Mode::Main).seasons.empty();  // it has followers, but follows nobody yet
    for (auto& user : saved.users) {
        user->last_access_ts = world.now() - kDay * (1 + user->team_grade % 5);
        if (isNewClub) user->flag_following = 0;
    }
}

SavedFriends& friendsOf(World& world) { return world.ofAccount<SavedFriends>(begin); }

static void addBadges(World& world, Badges& badges) {
    int news = friendsOf(world).users.where([](auto& user) { return user->is_pickup == 1; }).size();
    badges.add(badge(GameDef::MENU_BADGE_TYPE_FRIEND_FOLLOWER_LIST, news));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_GLOBALMENU_FRIEND, news));
}

FEATURE(.addBadges = addBadges)

}  // namespace sandbox
