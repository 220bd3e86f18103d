#pragma once

#include "engine/Component.h"

class Button;
class MatchManager;
struct PALVO_MatchHistory;

namespace Palvo::Scenes::FootballMatch {

// Leads a new user through his first match: how fast it goes, what players can do, and how to leave it.
class TutorialFlow : public Component {
public:
    void Begin(MatchManager& match);

private:
    Routine CoTutorial();
    Routine Lesson(int phase, Button* button = nullptr);  // the match stands still until the lesson has ended
    void OnHistoryPlayJustStart(const PALVO_MatchHistory& step);

    Handle<MatchManager> m_match_manager;
    int mStep = 0;        // the latest step of the match
    int skill_step = -1;  // the first step after a skill
};

}  // namespace Palvo::Scenes::FootballMatch
