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
struct Table;
}  // namespace wire

namespace sandbox {

class World;
enum class Deed : int;
struct Person;

using Badges = Array<Ref<Palvo::HttpRequest::SSvMenuBadge>>;
using Bonuses = Array<Ref<Palvo::HttpRequest::SSvBonusRate>>;
using EventMenus = Array<Ref<Palvo::HttpRequest::Common::SSvEventMenu>>;

// How a feature takes part in calls that are not its own, without a line in anybody else's file. At the end of its rules:
//
//     FEATURE(.catchUp = finishDueWorks, .addBadges = addTownBadges)
struct Feature {
    void (*newDay)(World&) = nullptr;   // once, before the account's first call of a day
    void (*catchUp)(World&) = nullptr;  // before each call: does what has come due by now
    void (*onDeed)(World&, Deed, int count) = nullptr;
    void (*addBadges)(World&, Badges&) = nullptr;
    void (*addEvents)(World&, EventMenus&) = nullptr;                                 // to the menu of events
    void (*addBonuses)(World&, int preScene, const Person&, Bonuses&) = nullptr;      // see EventTerms.h
    void (*showAtHome)(World&, Palvo::HttpRequest::Common::HomeResponse&) = nullptr;  // adds its banners, events and notices
    void (*addToReply)(World&, wire::Record& reply) = nullptr;  // what every reply tells that has a field for it
    const wire::Table& (*termState)() = nullptr;                // its record of the account that begins anew with each term

    static std::vector<Feature>& all();
    static bool add(const Feature& feature);

    template <class Hook, class... Arguments>
    static void each(Hook Feature::*hook, Arguments&... arguments) {
        for (const Feature& feature : all())
            if (feature.*hook) (feature.*hook)(arguments...);
    }
};

// For `termState`.
template <class Saved>
const wire::Table& tableOf() {
    return Saved().GetTable();
}

#define FEATURE(...) static const bool kFeatureAdded = Feature::add({__VA_ARGS__});

}  // namespace sandbox
