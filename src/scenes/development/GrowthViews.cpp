/*
 * Fills the views that set a state before a step of growth against the one after it: two cards,
 * each with a caption of grade and score, or two rows of stars. Both cards go through the same
 * helper, so they can't differ in form.
 */
#include "scenes/development/GrowthViews.h"

#include "api/Player.h"
#include "model/ext/Numbers.h"
#include "model/ext/ParamTexts.h"
#include "widgets/Change.h"

namespace Palvo::Scenes {

static void show(PlayerDetailShield& card, Label& caption, const PlayerRef& player) {
    card.PopulateData(player);
    card.SetTouchable(false);
    caption.SetText(HttpRequest::gradeMark(player->pl_gr) + " " + LocalizedNumberFormat(player->pl_gr_sc));
}

void CardChange::Set(const PlayerRef& before, const PlayerRef& after) {
    show(*mBefore, *mBeforeTxt, before);
    show(*mAfter, *mAfterTxt, after);
}

// Both rows get the same maximum, so that they can be compared star by star.
void StarChange::Set(int before, int after, int most) {
    mBefore->Init(before, most);
    mAfter->Init(after, most);
}

// ---- Looks

void StarChange::Dress() {
    using namespace engine::kit;
    row(plate(node(), kNavy), {.x = 20, .y = 10}, kGap);
    room(node(), {.width = 1, .growX = 1});
    say(mTitle, 24, kSoft, kLeft, kRegular);
    sized(mBefore, 190, 48);
    sized(mAfter, 190, 48);
    Shared::Change::PaintArrow(*mArrow.node());
    sized(mArrow, 44, 48);
}

}  // namespace Palvo::Scenes
