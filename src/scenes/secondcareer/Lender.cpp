/*
 * Shows the icon and the name of the career that players are borrowed from, which is the opposite
 * of the one being played; Show chooses both by the same flag, so they can't disagree.
 */
#include "scenes/secondcareer/Lender.h"

#include "api/ByMode.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::ZIzavHumanResource {

void Lender::Show() {
    bool isFromMain = !GameMode::isMainCareer();  // each career borrows from the other
    mTitleIcon->Set(isFromMain ? Shared::ModeSpriteSelect::KLD : Shared::ModeSpriteSelect::DEvazad);
    mCareerTxt->SetText(T(isFromMain ? "human_rsrc_lender_main" : "human_rsrc_lender_second"));
}

// ---- Looks

void Lender::Dress() {
    using namespace engine::kit;
    plate(row(node(), {.x = 18, .y = 6}, 14, kLeft));
    sized(mTitleIcon, 40, 40);
    say(mCareerTxt, 24, kSoft, kLeft);
    room(*mCareerTxt.node(), {.width = 400, .growX = 1});
}

}  // namespace Palvo::Scenes::ZIzavHumanResource
