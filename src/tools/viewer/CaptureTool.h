#pragma once

#include "engine/Routine.h"
#include "tools/viewer/People.h"

namespace Palvo::Scenes::PlayerViewer {

// The screen that pictures are taken of.
class Viewer {
public:
    static constexpr int kGameLanguage = -1;  // the one that the game has now
    virtual void Find(Type type, int id, int language, const Found& found) = 0;
    virtual void ShowPerson(Type type, const Ref<Person>& person, const Callback<>& loaded) = 0;
    virtual bool SaveHead(const std::string& path) = 0;
    virtual bool SaveCard(const std::string& path) = 0;

protected:
    ~Viewer() = default;
};

// Both take pictures of many people, one after the other, into "icon_src" beside the data folder, and write a report. Whose they
// take stands in "Debug/Capture" there:
// - "any_player.txt", "any_headcoach.txt" and "any_agent.txt" have the ids of those whose heads are taken, one a line;
// - "setting.txt" adds ranges to them, by lines such as "player_from<tab>1001" and "player_to<tab>1040";
// - "any_shield.txt" has the ids of players and managers whose cards are taken.
Routine CaptureModels(Viewer* viewer);
Routine CaptureCards(Viewer* viewer);

}  // namespace Palvo::Scenes::PlayerViewer
