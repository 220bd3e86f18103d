#include "scenes/players/Growth.h"

#include "engine/T.h"
#include "model/ext/Numbers.h"

namespace Palvo::Scenes {

static String change(int before, int after) {
    if (after == before) return T("rely_change", LocalizedNumberFormat(before), LocalizedNumberFormat(after), "±0", "off");
    return T("rely_change", LocalizedNumberFormat(before), LocalizedNumberFormat(after), NumberWithSign(after - before),
        after > before ? "good" : "bad");
}

void ResultAbilityLearning::Set(const Values& before, const Values& after) {
    mScore->UpdateView(T("skill_inheritance_player_grade_score"), change(before.score, after.score));
    mMastery->UpdateView(T("skill_inheritance_playstyle_master_lv"), change(before.mastery, after.mastery));
}

}  // namespace Palvo::Scenes
