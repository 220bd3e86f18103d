#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"
#include "engine/ui.h"
#include "model/SceneMode.h"
#include "shell/auto/Rewards.h"

namespace Palvo {
class MatchResultModel;
}
namespace Palvo::Scene {
class Base;
struct ScreenSettings;
}  // namespace Palvo::Scene
namespace Palvo::Scenes::NpcArena {
class NpcArenaDifficultView;
}
namespace Palvo::Scenes::MatchTop {
struct MatchRepeatPackage;
}
namespace wire {
class Record;
}

// What the screens that tell a result have in common.
namespace Palvo::Scenes::MatchResult {

// Makes the model of a result. The header, the stories and a run that goes on by itself learn what the match has brought.
void TakeResult(MatchTop::MatchRepeatPackage& match, const Ref<wire::Record>& reply);
AutoScheduling::Wears WonWears(const MatchResultModel& match);
void SetHeader(Palvo::Scene::ScreenSettings& settings, MatchTop::GameEvent event);  // the star challenge has a header of its own
// Shows how hard the arena is, and hides the label after any other match.
void ShowDifficulty(Scenes::NpcArena::NpcArenaDifficultView& label, const MatchResultModel& match);

// Shows the wears that a match has brought, if nobody has done so yet, and then calls `then`.
void ShowWears(const Ref<MatchResultModel>& match, const Callback<>& then = {});
// Shows only the wears, and passes over the other screens of the result.
void Skip(Palvo::Scene::Base& scene, const Ref<MatchResultModel>& match);

void ReplayGoals(const Ref<MatchTop::MatchRepeatPackage>& match);
// Opens the commentary. Lines that are no longer kept are made anew from the replay.
Routine NavigateToCommentarySummary(Ref<MatchTop::MatchRepeatPackage> match);

// Plays against the same opponents again, as long as there is energy for it.
struct RematchBtn : Component {
    ELEMENT(Button, mRematchBtn, text("league_result_match_repeating_btn"));
    // Hides the button where the screen doesn't offer it, and after matches that can't be repeated.
    void Set(const Ref<MatchResultModel>& match, bool isOffered);
};

}  // namespace Palvo::Scenes::MatchResult
