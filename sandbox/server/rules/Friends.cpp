#include "sandbox/server/rules/Friends.h"

#include "sandbox/master/Rows.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Records.h"

#include <cctype>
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

// Codes once had letters, and friends in saved clubs still do. Each letter becomes the last digit of its place in the alphabet.
static String digitsOf(const String& code) {
    std::string digits(code.upper().view());
    for (char& sign : digits)
        if (std::isalpha(static_cast<unsigned char>(sign))) sign = char('0' + (sign - 'A' + 1) % 10);
    return digits;
}

String ownFriendCode(World& world) { return digitsOf(world->transfer_id); }

SavedFriends& friendsOf(World& world) { return world.ofAccount<SavedFriends>(begin); }

// Brings the friends up to date. Each of them plays every day, every other day, or every third.
static void playOn(World& world) {
    constexpr const char* kSecondClub = "あけぼのFC";  // the club of the user's second career
    for (auto& user : friendsOf(world).users) {
        // In older saved games, a friend's club has the same name.
        if (user->team_name == kSecondClub) user->team_name = "すずかぜFC";

        user->friend_code = digitsOf(user->friend_code);

        double pause = kDay * (1 + user->team_grade % 3);
        double sinceLastVisit = std::fmod(world.now() + kHour * user->team_grade, pause);  // not all come at the same hour
        user->last_access_ts = world.now() - sinceLastVisit;
    }
}

static void addBadges(World& world, Badges& badges) {
    int news = friendsOf(world).users.where([](auto& user) { return user->is_pickup == 1; }).size();
    badges.add(badge(GameDef::MENU_BADGE_TYPE_FRIEND_FOLLOWER_LIST, news));
    badges.add(badge(GameDef::MENU_BADGE_TYPE_GLOBALMENU_FRIEND, news));
}

FEATURE(.catchUp = playOn, .addBadges = addBadges)

}  // namespace sandbox
