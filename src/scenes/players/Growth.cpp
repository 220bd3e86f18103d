/*
 * Fills two lines with a value before and after a change, and lays them out on a plate. Both go
 * through one helper, which derives the difference, its sign and its colours.
 */
#include "scenes/players/Growth.h"

#include "api/ColorDef.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"

namespace Palvo::Scenes {

using namespace engine::kit;

static void show(Shared::Change& line, const char* caption, int before, int after, const String& unchanged) {
    // From 40 to 52 the gain is 12, shown with its sign in the good colour. At 0 the caller's text
    // stands there instead.
    int gain = after - before;
    String difference = gain == 0 ? unchanged : LocalizedNumberWithSign(gain);
    Color color = gain == 0 ? kSoft : gain > 0 ? kGoodOnDark : kBadOnDark;
    // The colours are part of the text, so one string can hold the new value in gold and the
    // difference in another colour.
    String value = ColorExt::color(LocalizedNumberFormat(after), gain == 0 ? kWhite : kGold);
    line.Set(T(caption), LocalizedNumberFormat(before), value + "  " + ColorExt::color(difference, color));
}

void ResultAbilityLearning::Set(const Values& before, const Values& after, const String& unchanged) {
    show(*mScore, "skill_inheritance_player_grade_score", before.score, after.score, unchanged);
    show(*mMastery, "skill_inheritance_playstyle_master_lv", before.mastery, after.mastery, unchanged);
}

void ResultAbilityLearning::Dress() {
    column(plate(node(), kNavy), {}, 0);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
}

}  // namespace Palvo::Scenes
