#include "scenes/tower/Fanfare.h"

#include "engine/Draw.h"
#include "scenes/tower/StageParts.h"
#include "ui/Waits.h"

#include <cmath>

namespace Palvo::Scenes::Stage {

using namespace engine::kit;

void LitIcon::Draw(engine::DrawList& list) const {
    Rays::Draw(list);
    if (!mIcon) return;
    constexpr float kIcon = 220;
    Vec2 center = node().rect().center();
    list.icon(mIcon, {center.x - kIcon / 2, center.y - kIcon / 2, kIcon, kIcon}, kCream);
}

// A picture is square, so it is drawn in slices, each as wide as the circle at its height. The ring covers the steps at their ends.
void Medal::Draw(engine::DrawList& list) const {
    constexpr int kSlices = 120;
    constexpr float kRing = 8;
    if (!texture()) return;
    Vec2 size = {float(texture()->width()), float(texture()->height())};
    float side = std::min(size.x, size.y);
    Vec2 seen = {side / size.x, side / size.y};  // the share of the picture that a square in its middle has

    Rect area = node().rect();
    Vec2 center = area.center();
    float radius = std::min(area.width, area.height) / 2;
    float reach = radius - kRing / 2;
    for (int i = 0; i < kSlices; ++i) {
        float middle = float(2 * i + 1) / kSlices - 1;  // the height of the slice's middle in the circle, from -1 to 1
        float bottom = middle - 1.f / kSlices;
        float half = std::sqrt(1 - middle * middle);  // half of the slice's width
        list.picture(texture(), {center.x - half * reach, center.y + bottom * reach, 2 * half * reach, 2 * reach / kSlices},
            {.5f - half * seen.x / 2, .5f + bottom * seen.y / 2, half * seen.x, seen.y / kSlices}, color());
    }
    list.panel({center.x - radius, center.y - radius, 2 * radius, 2 * radius}, kNothing, kGold, radius, kRing);
}

void FanfareView::Show(const char* icon, Color color, const String& title, const String& text) {
    mRays->mIcon = icon;
    mRays->mColor = color;
    mRawImage->SetActive(false);  // a window with a picture switches it on again
    mTitle->SetText(title);
    mText->SetText(text);
    mHint->SetText("");
}

void FanfareView::CloseOnTap(const Callback<>& close) {
    mHint->SetText(T("event_tower_tap_to_close"));
    mBkBtnGo->onClick = close;
}

void FanfareView::SoundAfter(float delay, se_sys sound) {
    // A routine keeps its arguments, but not what a lambda has captured.
    auto play = [](float delay, se_sys sound) -> Routine {
        co_await seconds(delay);
        Sound::PalvoSound::PlaySe(sound);
    };
    StartRoutine(play(delay, sound));
}

void FanfareView::OnFrame() {
    if (IsAnimEnd()) return;
    mSeconds += Clock::deltaTime();

    // The words spring up after the picture, one after the other.
    grow(*mRays.node(), mSeconds);
    grow(*mRawImage.node(), mSeconds);
    grow(*mTitle.node(), mSeconds - .25f);
    grow(*mText.node(), mSeconds - .5f);
}

// ---- Looks

void FanfareView::Dress() {
    layUnderCard(mBkBtnGo, kPlate);
    mBkBtnGo->SetTransition(Selectable::Transition::None);
    mBkBtnGo.node()->Fill(-kRound);  // larger than the screen, so that its round corners aren't seen
    pin(*mRays.node(), {.5f, .6f}, {740, 740});
    pin(*mRawImage.node(), {.5f, .6f}, {380, 380});
    mRawImage->SetCatchesRays(false);
    shout(mTitle, 68);
    pin(*mTitle.node(), {.5f, .39f}, {680, 100});
    say(mText, 36);
    pin(*mText.node(), {.5f, .31f}, {680, 60});
    say(mHint, 24, kSoft);
    pin(*mHint.node(), {.5f, .18f}, {680, 40});
}

}  // namespace Palvo::Scenes::Stage
