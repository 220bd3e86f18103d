#pragma once

#include "engine/Array.h"

#include <vector>

namespace Palvo::HttpRequest {
struct SSvBonusRate;
struct SSvMenuBadge;
namespace Common {
struct HomeResponse;
struct SSvEventMenu;
}  // namespace Common
}  // namespace Palvo::HttpRequest
namespace wire {
class Record;
}  // namespace wire

namespace sandbox {

class World;
enum class Deed : int;
struct DaysBehind;
struct Person;

using Badges = Array<Ref<Palvo::HttpRequest::SSvMenuBadge>>;
using Bonuses = Array<Ref<Palvo::HttpRequest::SSvBonusRate>>;
using EventMenus = Array<Ref<Palvo::HttpRequest::Common::SSvEventMenu>>;

// How a feature takes part in calls that are not its own, without a line in anybody else's file. At the end of its rules:
//
//     FEATURE(.catchUp = finishDueWorks, .addBadges = addTownBadges)
struct Feature {
    void (*newDay)(World&) = nullptr;                             // called before the first call of a day
    void (*clockWasBehind)(World&, const DaysBehind&) = nullptr;  // prolongs what has an end; see rules/Calendar.h
    void (*catchUp)(World&) = nullptr;                            // called before each call: does what has come due by now
    void (*onDeed)(World&, Deed, int count) = nullptr;
    void (*addBadges)(World&, Badges&) = nullptr;  // also those that are 0: the client keeps a badge until it hears of it again
    void (*addEvents)(World&, EventMenus&) = nullptr;  // adds its events to the menu
    // Adds what an event gives for this player or manager, in the kind of match that `preScene` names.
    void (*addBonuses)(World&, int preScene, const Person&, Bonuses&) = nullptr;
    // Adds its banners, events and notices to the home screen.
    void (*showAtHome)(World&, Palvo::HttpRequest::Common::HomeResponse&) = nullptr;
    void (*addToReply)(World&, wire::Record& reply) = nullptr;  // fills the fields that it has in replies of any call

    static std::vector<Feature>& all();
    static bool add(const Feature& feature);

    // Calls one of the functions above in all features that have it: `Feature::each(&Feature::newDay, world)`.
    template <class Hook, class... Arguments>
    static void each(Hook Feature::*hook, Arguments&... arguments) {
        for (const Feature& feature : all())
            if (feature.*hook) (feature.*hook)(arguments...);
    }
};

#define FEATURE(...) static const bool kFeatureAdded = Feature::add({__VA_ARGS__});

}  // namespace sandbox
