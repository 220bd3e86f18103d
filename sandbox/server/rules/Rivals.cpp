#include "sandbox/server/rules/Rivals.h"

#include "api/SavedPvp.h"
#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Career.h"
#include "sandbox/server/rules/Friends.h"
#include "sandbox/server/rules/Names.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

#include <cmath>

namespace sandbox {

using namespace Palvo::HttpRequest;

constexpr int kGradeStep = 1000;  // the number of a club is its grade times this, plus who it is
constexpr int kEmblems = 20;
constexpr struct {
    const char* name;
    int country;
} kTowns[] = {{"青葉台", 1}, {"アシュベリー・", 11}, {"潮見", 1}, {"モンクレール・", 12}, {"白樺", 1}, {"ロータール・", 13},
    {"朝霧", 1}, {"ヴァルドーロ・", 14}, {"星ヶ丘", 1}, {"リオクラーロ・", 15}, {"桜坂", 1}, {"ポルトベラ・", 51}, {"風早", 1},
    {"ウォラビー・", 3}, {"竜胆", 1}, {"ハヌル・", 2}};
constexpr const char* kKinds[] = {
    "アスレチック", "ウルブズ", "ファルコンズ", "マリナーズ", "ナイツ", "スターズ", "ドラゴンズ", "コメッツ"};
static_assert(std::size(kTowns) * std::size(kKinds) == kRivals);
constexpr const char* kGreetings[] = {"毎晩遊んでいます。よろしくお願いします。", "若手を育てて優勝をめざします。",
    "気軽に対戦してください！", "カップ戦が好きです。", "守り勝つサッカーが信条です。", "のんびり楽しんでいます。", ""};

// SplitMix64: unlike the standard distributions, it gives the same with every library.
int Luck::between(int low, int high) {
    mState += 0x9E3779B97F4A7C15;
    uint64_t z = mState;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
    z ^= z >> 31;
    return low + int(z % uint64_t(high - low + 1));
}

// Equals win as often as each other. A lead of one grade is worth nearly two wins in three, and one of five nearly all.
bool Luck::beats(int grade, int otherGrade) { return between(0, 999) < 1000 / (1 + std::exp((otherGrade - grade) * .6)); }

// ---- Clubs

int gradeOfRival(int club) { return club / kGradeStep; }

Array<int> drawRivals(uint64_t seed, int count, int lowGrade, int highGrade) {
    Luck luck(seed);
    Array<int> left(0), drawn(0);
    for (int number = 0; number < kRivals; ++number) left.add(number);
    while (drawn.size() < count) {
        int place = luck.between(0, left.size() - 1);
        int grade = std::clamp<int>(luck.between(lowGrade, highGrade), GameDef::GRADE_G_MINUS, GameDef::GRADE_SS9);
        drawn.add(grade * kGradeStep + left[place]);
        left.removeAt(place);
    }
    return drawn;
}

// Clubs that the user follows have numbers from kRivals on, in the order in which he met them.
Array<int> followedClubs(World& world) {
    Array<int> clubs(0);
    auto& known = friendsOf(world).users;
    for (int i = 0; i < known.size(); ++i)
        if (known[i]->flag_following == 1) clubs.add(known[i]->team_grade * kGradeStep + kRivals + i);
    return clubs;
}

// The next crest whose clubs have the same players. With other players, a rival's past matches would end otherwise when they are
// watched again after the user has changed his crest.
static int otherCrest(int crest) {
    int other = crest;
    do other = 1 + other % kEmblems;
    while (!haveSamePlayers(other, crest));
    return other;
}

Ref<SSvFollowUser> profileOf(World& world, int club) {
    auto user = New<SSvFollowUser>();

    if (club == kOwnClub) {
        user->team_name = world.career().club->club_name;
        user->emblem_id = world.career().club->emblem_id;
        user->country_id = kJapan;
        user->award_name = world.master().title(world->title_id).name;
        return user;
    }

    // friendsOf() needs an account, but the developers' bracket shows rivals without one. So it is asked only about friends.
    int friendIndex = club % kGradeStep - kRivals;
    if (friendIndex >= 0 && friendIndex < friendsOf(world).users.size()) {
        user = clone(friendsOf(world).users[friendIndex]);
        user->team_grade = gradeOfRival(club);  // the number tells with which team he plays, whatever he has now
        return user;
    }

    int number = club % kGradeStep % kRivals;             // some rival, even for the number of a friend who doesn't exist
    user->friend_code = Format::text("8{0:D7}", number);  // no code in friends.rows begins with 8

    auto& town = kTowns[number % std::size(kTowns)];
    user->team_name = String(town.name) + kKinds[number / std::size(kTowns)];

    auto& titles = world.master().c1->UserTitle;
    user->award_name = titles[number % titles.size()]->name;
    user->info = kGreetings[number % std::size(kGreetings)];
    user->enable_info = !user->info.empty();

    // The user's crest is one of these as well, and no rival may have the same.
    user->emblem_id = 1 + number % kEmblems;
    if (world.hasAccount() && user->emblem_id == world.career().club->emblem_id) user->emblem_id = otherCrest(user->emblem_id);

    user->country_id = town.country;
    user->team_grade = gradeOfRival(club);
    user->last_access_ts = world.now();
    return user;
}

Ref<SSvFollowUser> profileToFollow(World& world, int club) {
    auto user = profileOf(world, club);
    auto& known = friendsOf(world).users;
    auto* found = known.find([&](auto& one) { return one->friend_code == user->friend_code; });

    // A friend keeps the team that his stored profile names, so only a copy names the one that he is met with. With anybody else it is
    // stored, since the user may follow him for this team.
    if (!found) known.add(user);
    else user = (*found)->flag_following ? clone(*found) : *found;

    user->team_grade = rivalClub(world, club)->decks[0]->team_grade;
    return user;
}

// A friend's team is as good as his profile says. The one that newRival() makes may be a grade better than it is asked for, or up to
// two below.
Ref<Career> clubOfFriend(const Master& master, const SSvFollowUser& user) {
    constexpr int kMostAbove = 1, kMostBelow = 2;
    Ref<Career> club;
    for (int grade = user.team_grade - kMostAbove; grade <= user.team_grade + kMostBelow; ++grade) {
        club = newRival(master, user.team_name, user.emblem_id, grade);
        if (club->decks[0]->team_grade >= user.team_grade) break;
    }

    // Some grades lie between the teams that newRival() makes: then the better one gets weaker, point by point.
    constexpr int kMostPoints = 20;  // more than a grade
    for (int i = 0; i < kMostPoints && club->decks[0]->team_grade > user.team_grade; ++i) strengthen(*club, master, -1);
    return club;
}

Ref<Career> rivalClub(World& world, int club) {
    constexpr int kHighest = GameDef::GRADE_SS9 + 1;  // an older version has let clubs of this grade into rooms
    if (gradeOfRival(club) < GameDef::GRADE_G_MINUS || gradeOfRival(club) > kHighest)
        refuse("DATA_NOT_EXIST", "この編成は見つかりませんでした。");
    auto user = profileOf(world, club);
    bool isFriend = club % kGradeStep >= kRivals;
    if (isFriend) return clubOfFriend(world.master(), *user);
    return newRival(world.master(), user->team_name, user->emblem_id, user->team_grade);
}

// ---- Line-ups

void keepLineUp(World& world, const String& name, const Career& club, const SSvTeamDeckData& deck) {
    auto kept = New<LineUp>();
    kept->name = name;
    kept->club = New<Career>();
    Career& copy = *kept->club;

    copy.is_own = 1;  // nobody else's line-up is kept
    copy.club = club.club;
    copy.uniform = club.uniform;
    copy.players = club.players.where([&](auto& player) { return deck.player_uid_list.contains(player->uniq_id); });
    copy.headcoaches = club.headcoaches;
    copy.wears = club.wears;
    copy.decks = {New<SSvTeamDeckData>(deck)};
    copy.decks[0]->deck_idx = kFirstDeck;  // whatever its number in the club
    copy.active_deck_idx = kFirstDeck;

    kept = clone(kept);  // or it would change with the club
    dropLineUp(world, name);
    world.ofAccount<SavedLineUps>().all.add(kept);
}

Ref<Career> lineUp(World& world, const String& name) {
    auto* kept = world.ofAccount<SavedLineUps>().all.find([&](auto& one) { return one->name == name; });
    return kept ? (*kept)->club : nullptr;
}

void dropLineUp(World& world, const String& name) {
    auto& all = world.ofAccount<SavedLineUps>().all;
    all = all.where([&](auto& one) { return one->name != name; });
}

}  // namespace sandbox
