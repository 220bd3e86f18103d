#include "scenes/players/Growth.h"

#include "engine/T.h"
#include "model/ext/Numbers.h"

namespace Palvo::Scenes {

static String change(int before, int after) {
    return T("rely_change", LocalizedNumberFormat(before), LocalizedNumberFormat(after),
        after == before ? "±0" : NumberWithSign(after - before));
}

void ResultAbilityLearning::Set(const Values& before, const Values& after) {
    mScore->UpdateView(T("skill_inheritance_player_grade_score"), change(before.score, after.score));
    mMastery->UpdateView(T("skill_inheritance_playstyle_master_lv"), change(before.mastery, after.mastery));
}

}  // namespace Palvo::Scenes
