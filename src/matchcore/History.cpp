/*
 * Answers questions about one recorded step from its stored fields alone, without changing it.
 * Roles are checked before they are used as array indices, and a missing player comes back as an
 * invalid index or a null pointer.
 */
#include "matchcore/History.h"

#include "matchcore/Predicates.h"

bool PALVO_MatchHistory::isActorInScene(PLAYSET_ACTORTYPE_ID role) const {
    return isValid(role) && playsetResult.actorflag[int(role)];
}

namespace MatchHistoryExtensions {

bool isSkillInHistory(const PALVO_MatchHistory& step, HIST_SKILL_SLOT slot) { return step.playsetResult.GetPSkill(slot) > 0; }

// Doesn't ask whether the slot holds a skill; isSkillInHistory() tells that. The result can be
// invalid even for a valid role, if nobody is assigned to it.
MTC_MatchPlayerIndex GetSkillActorIndexInHistory(const PALVO_MatchHistory& step, HIST_SKILL_SLOT slot) {
    PLAYSET_ACTORTYPE_ID role = step.playsetResult.GetPSkillActor(slot);
    return isValid(role) ? step.playsetResult.actorAssign[int(role)] : MTC_MatchPlayerIndex();
}

// The pointer leads into the step itself, so it must not outlive it.
static const MTC_ActorInfo* validOrNone(const MTC_ActorInfo& actor) {
    return isValid(actor.type) && actor.mpIdx.isValid() ? &actor : nullptr;
}

const MTC_ActorInfo* getMainActorInHistory(const PALVO_MatchHistory& step) {
    return validOrNone(step.matchContext.mainContext.mainActor);
}

const MTC_ActorInfo* getSubActorInHistory(const PALVO_MatchHistory& step) {
    return validOrNone(step.matchContext.mainContext.subActor);
}

// Overlaps with isGKSaveSuccessInHistory(): GK1ON1_SHOOT_PUNCH and GK1ON1_SHOOT_CATCH count as
// both. GKSAVE_CATCH and GKSAVE_PUNCH count only as saves.
bool isShotInHistory(const PALVO_MatchHistory& step) {
    using enum PLAYSET_RESULT_STATUS_ID;
    switch (step.playsetResult.resultInfo.resultStatus) {
        case BLH_BM1_SHOOT:
        case BLH_PM1_SHOOT:
        case SHOOT_BIG_SCS:
        case SHOOT_SCS:
        case SHOOT_FLR:
        case GK1ON1_SHOOT_BIG_SCS:
        case GK1ON1_SHOOT_SCS:
        case GK1ON1_SHOOT_PUNCH:
        case GK1ON1_SHOOT_CATCH:
        case FP1ON1_SHOOT_BLOCK: return true;
        default: return false;
    }
}

// The keeper holds the ball, or punches it away from the goal.
bool isGKSaveSuccessInHistory(const PALVO_MatchHistory& step) {
    using enum PLAYSET_RESULT_STATUS_ID;
    switch (step.playsetResult.resultInfo.resultStatus) {
        case GKSAVE_CATCH:
        case GKSAVE_PUNCH:
        case GK1ON1_SHOOT_PUNCH:
        case GK1ON1_SHOOT_CATCH:
        case GK1ON1_PASS_PUNCH:
        case GK1ON1_PASS_CATCH:
        case GK1ON1_PUNCH:
        case GK1ON1_CATCH: return true;
        default: return false;
    }
}

}  // namespace MatchHistoryExtensions
