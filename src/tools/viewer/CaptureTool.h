#pragma once

#include "engine/Routine.h"
#include "tools/viewer/People.h"

namespace Palvo::Scenes::PlayerViewer {

// The screen that pictures are taken of.
class Viewer {
public:
    // A language of -1 is the one that the game has now.
    virtual void Find(Type type, int id, int language, const Found& found) = 0;
    virtual void ShowPerson(Type type, const Ref<Person>& person, const Callback<>& loaded) = 0;
    virtual bool SaveHead(const std::string& path) = 0;
    virtual bool SaveCard(const std::string& path) = 0;

protected:
    ~Viewer() = default;
};

// Heads or cards of many, one after the other, into "icon_src" beside the data folder, with a report. Whose they are is read
// from "Debug/Capture" there: "setting.txt" has lines such as "player_from<tab>1001" and "player_to<tab>1040", and "any_player.txt"
// has more ids, one a line; the others are called headcoach, agent and, for cards, shield.
Routine CaptureModels(Viewer* viewer);
Routine CaptureCards(Viewer* viewer);

}  // namespace Palvo::Scenes::PlayerViewer
