#include "widgets/cards/BonusBadge.h"

#include "api/Player.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Palette.h"
#include "ui/LoadAsync.h"
#include "widgets/DrawnText.h"

#include <cmath>

namespace Palvo::Common::UI {

static constexpr double kTurn = 2;  // seconds for which each of several bonuses is shown

void BonusBadge::Show(const Bonuses& bonuses) {
    SetFadesAlone(*this, false);  // otherwise all of the badge would be gone while the picture of its next bonus is loading
    mBonuses = bonuses;
    mShown = -1;
    ShowDue();
}

void BonusBadge::OnFrame() { ShowDue(); }

void BonusBadge::ShowDue() {
    int index = int(Clock::time() / kTurn) % mBonuses.size();
    if (mShown == index) return;
    mShown = index;
    mText = T("event_cct_common_detail_bonus_pt", mBonuses[index]->rate);
    LoadAsync(*this, mBonuses[index]->img + ".png");
}

void BonusBadge::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    float beat = .85f + .15f * float(std::cos(Clock::time() * M_PI));
    list.fill(area, {palette::kBonus.r, palette::kBonus.g, palette::kBonus.b, beat}, area.height / 2);

    Rect logo = {area.x + 2, area.y + 2, area.height - 4, area.height - 4};
    if (texture()) list.picture(texture(), logo, uvRect(), {1, 1, 1, 1});
    else if (!IsLoading(*this)) list.icon("line-chart", {logo.x + 4, logo.y + 4, logo.width - 8, logo.height - 8}, {1, 1, 1, 1});

    // The rest of the badge, less a little at its round end.
    Rect words = {logo.right() + 1, area.y, area.width - area.height - 6, area.height};
    Scenes::Shared::drawLine(list, mText, words, area.height * .7f, palette::kWhite);
}

}  // namespace Palvo::Common::UI
