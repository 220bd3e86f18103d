#include "sandbox/server/rules/Friends.h"

#include "sandbox/master/Rows.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Records.h"

#include <cmath>

namespace sandbox {

using namespace Palvo::HttpRequest;

static const std::string kClubs = tablePath("server/rules/friends.rows");

static void begin(World& world, SavedFriends& saved) {
    readRows(kClubs, {&saved});

    // A new club has followers, but follows nobody yet.
    if (!world.career(Mode::Main).seasons.empty()) return;
    for (auto& user : saved.users) user->flag_following = 0;
}

SavedFriends& friendsOf(World& world) { return world.ofAccount<SavedFriends>(begin); }

// Each of them plays every day, every other day, or every third.
static void playOn(World& world) {
    for (auto& user : friendsOf(world).users) {
        double pause = kDay * (1 + user->team_grade % 3);
        user->last_access_ts = world.now() - std::fmod(world.now() + kHour * user->team_grade, pause);
    }
}

static void addBadges(World& world, Badges& badges) {
    int news = friendsOf(world).users.where([](auto& user) { return user->is_pickup == 1; }).size();
    badges.add(badge(GameDef::MENU_BADGE_TYPE_FRIEND_FOLLOWER_LIST, news));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_GLOBALMENU_FRIEND, news));
}

FEATURE(.catchUp = playOn, .addBadges = addBadges)

}  // namespace sandbox
