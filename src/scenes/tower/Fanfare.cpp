#include "scenes/tower/Fanfare.h"

#include "engine/Draw.h"
#include "scenes/tower/StageParts.h"

namespace Palvo::Scenes::Stage {

using namespace engine::kit;

void LitIcon::Draw(engine::DrawList& list) const {
    Rays::Draw(list);
    constexpr float kIcon = 220;
    Vec2 center = node().rect().center();
    list.icon(mIcon, {center.x - kIcon / 2, center.y - kIcon / 2, kIcon, kIcon}, kCream);
}

void FanfareView::Show(const char* icon, Color color, const String& title, const String& text) {
    mRays->mIcon = icon;
    mRays->mColor = color;
    mRawImage->SetActive(false);
    mTitle->SetText(title);
    mText->SetText(text);
    mHint->SetText("");
}

void FanfareView::CloseOnTap(const Callback<>& close) {
    mHint->SetText(T("event_tower_tap_to_close"));
    mBkBtnGo->onClick = close;
}

void FanfareView::OnFrame() {
    if (IsAnimEnd()) return;
    mSeconds += Clock::deltaTime();
    grow(*mRays.node(), mSeconds);
    grow(*mRawImage.node(), mSeconds);
    grow(*mTitle.node(), mSeconds - .25f);
    grow(*mText.node(), mSeconds - .5f);
}

// ---- Looks

void FanfareView::Dress() {
    ground(mBkBtnGo, kPlate);
    mBkBtnGo->SetTransition(Selectable::Transition::None);
    mBkBtnGo.node()->Fill(-kRound);
    pin(*mRays.node(), {.5f, .6f}, {740, 740});
    pin(*mRawImage.node(), {.5f, .62f}, {360, 420});
    mRawImage->SetCatchesRays(false);
    shout(mTitle, 68);
    pin(*mTitle.node(), {.5f, .39f}, {680, 100});
    say(mText, 36);
    pin(*mText.node(), {.5f, .31f}, {680, 60});
    say(mHint, 24, kSoft);
    pin(*mHint.node(), {.5f, .18f}, {680, 40});
}

}  // namespace Palvo::Scenes::Stage
