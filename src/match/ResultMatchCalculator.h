#pragma once

#include "engine/Callback.h"
#include "engine/Routine.h"
#include "match/director/FormationCombos.h"
#include "match/director/MatchPlans.h"
#include "matchcore/MatchManager_Core.h"

namespace Palvo::HttpRequest {
struct SMpMatchWork;
}
struct CommentaryData;

// Plays a whole match without a picture, for what its commentary has to say.
class ResultMatchCalculator : public Object, public MatchManager_Core {
public:
    using Finished = Callback<Array<Ref<CommentaryData>>>;
    // Plays on for a few milliseconds in each frame. In the end `finished` gets the pages, exactly once; none if the replay is
    // damaged.
    Routine InitMatchLoad(
        Ref<Palvo::HttpRequest::SMpMatchHeader> header, Ref<Palvo::HttpRequest::SMpMatchWork> work, Finished finished);

    void ResetTimescale() override {}  // leaves the frame rate of the screen alone
    void HalfTime() override;
    void OnReqRestartJudgement() override;  // before each restart: game plans, substitutions and combos take effect

private:
    void playFor(double seconds);

    MatchPlans m_plans;
    std::vector<FormationComboHistStep> m_res_formation_combo;
};
