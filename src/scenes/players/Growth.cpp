#include "scenes/players/Growth.h"

#include "api/ColorDef.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"

namespace Palvo::Scenes {

using namespace engine::kit;

static void show(Shared::Change& line, const char* caption, int before, int after) {
    String value = LocalizedNumberFormat(after);
    if (after == before) return line.Set(T(caption), "", value);
    String gain = ColorExt::color(NumberWithSign(after - before), after > before ? kGoodOnDark : kBadOnDark);
    line.Set(T(caption), LocalizedNumberFormat(before), value + "  " + gain);
}

void ResultAbilityLearning::Set(const Values& before, const Values& after) {
    show(*mScore, "skill_inheritance_player_grade_score", before.score, after.score);
    show(*mMastery, "skill_inheritance_playstyle_master_lv", before.mastery, after.mastery);
    mMastery->SetActive(after.mastery != before.mastery);
}

void ResultAbilityLearning::Dress() {
    column(plate(node(), kNavy), {}, 0);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
}

}  // namespace Palvo::Scenes
