// What the platform's games service honours. Replies name all that has been achieved, and the client passes on what is new.
#include "api/MasterIds.h"
#include "api/Menu.h"
#include "api/SavedAchievements.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Deeds.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

namespace {

constexpr struct {
    int id;
    Deed deed;
    int needed;
} kAchievements[] = {
    {SocialAchievementDef::FIRST_SCOUT, Deed::SignedPlayer, 1},
    {SocialAchievementDef::FIRST_HEADCOACH_OFFER, Deed::SignedHeadcoach, 1},
    {SocialAchievementDef::FIRST_STADIUM_EQUIPMENT, Deed::PlacedInTown, 1},
    {SocialAchievementDef::FIRST_LEAGUE_CHAMPION, Deed::WonLeague, 1},
    {SocialAchievementDef::LEAGUE_10_WINS, Deed::WonLeagueMatch, 10},
};

void begin(World&, SavedAchievements& saved) { saved.done = Array<int>(int(std::size(kAchievements))); }

void countDeed(World& world, Deed deed, int count) {
    for (size_t i = 0; i < std::size(kAchievements); ++i)
        if (kAchievements[i].deed == deed) world.ofAccount<SavedAchievements>(begin).done[int(i)] += count;
}

void tellAchieved(World& world, wire::Record& reply) {
    // Some replies tell of achievements. In all of them, the field has this name and the type that the last line casts it to.
    auto* field = reply.GetTable().find("achievement_list");
    if (!field) return;
    Array<Ref<SSvAchievement>> achieved(0);
    for (size_t i = 0; i < std::size(kAchievements); ++i) {
        if (world.ofAccount<SavedAchievements>(begin).done[int(i)] < kAchievements[i].needed) continue;
        achieved.add(New<SSvAchievement>());
        achieved.last()->id = kAchievements[i].id;
    }
    *static_cast<Array<Ref<SSvAchievement>>*>(field->in(reply)) = achieved;
}

}  // namespace

FEATURE(.onDeed = countDeed, .addToReply = tellAchieved)

}  // namespace sandbox
