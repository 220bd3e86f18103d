#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvFollowUser;
struct SSvTeamDeckData;
}  // namespace Palvo::HttpRequest

// The computer plays the other users. A club is a number, which says who it is and how strong.
namespace sandbox {

class Master;
class World;
struct Career;

constexpr int kOwnClub = 1;   // the numbers of all other clubs begin with a grade, and so are larger
constexpr int kRivals = 128;  // how many other users there are

// Chance that can be repeated: the same seed gives the same numbers.
class Luck {
public:
    explicit Luck(uint64_t seed) : mState(seed) {}
    int between(int low, int high);
    bool beats(int grade, int otherGrade);  // draws the result of a match: the better club wins more often

private:
    uint64_t mState;
};

// Each of them is somebody else. The bounds may lie beyond the grades that exist: then more clubs have the lowest or the highest one.
Array<int> drawRivals(uint64_t seed, int count, int lowGrade, int highGrade);
Array<int> followedClubs(World& world);
int gradeOfRival(int club);
Ref<Career> rivalClub(World& world, int club);
Ref<Career> clubOfFriend(const Master& master, const Palvo::HttpRequest::SSvFollowUser& user);

Ref<Palvo::HttpRequest::SSvFollowUser> profileOf(World& world, int club);  // also for the user's own club
// Like profileOf(), but with the grade that the club's team really has, and whether the user follows it. The profile is kept, or he
// couldn't follow the club.
Ref<Palvo::HttpRequest::SSvFollowUser> profileToFollow(World& world, int club);

// Keeps a copy of the user's club under this name, with only this deck. Later changes to the club don't change the copy.
void keepLineUp(World& world, const String& name, const Career& club, const Palvo::HttpRequest::SSvTeamDeckData& deck);
Ref<Career> lineUp(World& world, const String& name);  // none when there is no line-up of this name
void dropLineUp(World& world, const String& name);

}  // namespace sandbox
