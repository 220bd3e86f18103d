#pragma once

#include "engine/Array.h"
#include "model/sort/SortSetting.h"

// What can be chosen for a list, as its sort window shows it.
namespace Palvo::Scenes::SortWindow {

struct Builder;

struct Choice {
    int value = 0;
    String text;
    String picture = {};  // the name of a file on the bundle host
    bool isOpen = true;
    String reason = {};  // why it can't be chosen, for a user who taps it
    int tactics = 0;     // the icon of these tactics is shown in place of a picture
    int wearFrame = 0;   // the frame of this gear is shown in place of a picture
};

// Choices under one heading. The setting shares the array `chosen`, so what is changed there is changed in the setting as well.
struct Group {
    enum Rule { Any, AtMostOne, One };
    String title;
    Array<Choice> choices;
    Array<int> chosen;
    Rule rule = Any;
    int columns = 3;
    String note = {};
    bool countsOnlyShown = false;  // a value that was chosen once but isn't on offer now filters nothing

    bool isSet() const {
        return countsOnlyShown ? bool(choices.find([&](auto& choice) { return chosen.contains(choice.value); }))
                               : !chosen.empty();
    }
};

struct Page {
    String title;
    Array<Group> groups = Array<Group>(0);
    bool isOpen = true;
    bool isSet() const {
        return groups.find([](auto& group) { return group.isSet(); });
    }
};

// The text keys of the window for a kind of list.
struct Captions {
    const char *sortTab, *filterTab, *confirm, *cancel, *reset;
    const char* allReset;  // nullptr in a window with a single page
    const char *termTitle, *dirTitle;
    const char* dir;  // "ASD" or "DESC" is appended to it
};
const Captions& CaptionsOf(SortedList list);

// What the list can be sorted by. `term` and `dir` hold one value each, which the groups share and change.
Array<Group> SortGroups(const Builder& builder, const Array<int>& term, const Array<int>& dir);
// What the list can be filtered by. Takes choices out of the setting that would leave the list empty.
Array<Page> FilterPages(const Builder& builder, SortSetting& setting);

}  // namespace Palvo::Scenes::SortWindow
