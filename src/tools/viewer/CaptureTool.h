#pragma once

#include "engine/Routine.h"
#include "tools/viewer/People.h"

namespace Palvo::Scenes::PlayerViewer {

// The screen that pictures are taken of.
class Viewer {
public:
    static constexpr int kGameLanguage = -1;  // the one that the game has now
    // Calls `found` with the person, or with the reason why there is nobody.
    virtual void Find(Type type, int id, int language, const Found& found) = 0;
    virtual void ShowPerson(Type type, const Ref<Person>& person, const Callback<>& loaded) = 0;
    virtual bool SaveHead(const std::string& path) = 0;
    virtual bool SaveCard(const std::string& path) = 0;

protected:
    ~Viewer() = default;
};

// CaptureModels() and CaptureCards() take pictures of many people and write a report. The pictures go to "icon_src", beside the
// data folder. The folder "Debug/Capture", also beside it, has lists of ids, one a line:
// - "any_player.txt", "any_headcoach.txt" and "any_agent.txt" are for CaptureModels;
// - "setting.txt" adds ranges to these, by lines such as "player_from<tab>1001" and "player_to<tab>1040";
// - "any_shield.txt", with players and managers, is for CaptureCards.
Routine CaptureModels(Viewer* viewer);  // pictures of their heads
Routine CaptureCards(Viewer* viewer);

}  // namespace Palvo::Scenes::PlayerViewer
