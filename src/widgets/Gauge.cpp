/*
 * Shows an amount between two bounds in two ways. Gauge passes the numbers to a slider and writes
 * them in a label, while CheckPointGauge keeps what Show() gets and paints it in Draw(). There the
 * filling and the marks share one conversion from value to place, so they stay in line.
 */
#include "widgets/Gauge.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Inputs.h"
#include "engine/ui/Label.h"
#include "engine/ui/Palette.h"

#include <algorithm>

WIDGET(Palvo::Scenes::Shared::Gauge)
WIDGET(Palvo::Scenes::Shared::CheckPointGauge)

namespace Palvo::Scenes::Shared {

void Gauge::SetHeaderText(const String& text) { mHeaderTxt->SetText(text); }

void Gauge::Show(int minVal, int maxVal, int currentVal) {
    mGauge->minValue = float(minVal);
    mGauge->maxValue = float(maxVal);
    mGauge->SetValue(float(currentVal));
    mNumTxt->SetText(T("home_stamina", currentVal, maxVal));  // "{0}/{1}", whatever they count
}

// Show() fills the number label too, so it has to run first, or its text would replace this one.
void Gauge::Show_PtFormating(int minVal, int maxVal, int currentVal) {
    Show(minVal, maxVal, currentVal);
    mNumTxt->SetText(T("athlete_dev_nickname_status_tab_gauge_value", currentVal, maxVal));
}

void CheckPointGauge::Show(int minVal, int maxVal, int currentVal, const Array<int>& checkPoints, const String& key) {
    mMin = minVal;
    // With the bounds 10 and 10 this becomes 11, and a current value of 10 leaves the bar empty.
    mMax = std::max(maxVal, minVal + 1);  // never mMin, since Draw() divides by the difference
    mCurrent = currentVal;
    mCheckPoints = checkPoints;
    mKey = key;
}

void CheckPointGauge::Draw(engine::DrawList& list) const {
    constexpr float kBar = 22;        // the height of the bar
    constexpr Vec2 kText = {60, 26};  // the room for the words below a mark
    constexpr Vec2 kMark = {18, 34};
    constexpr float kOverhang = (kMark.y - kBar) / 2;  // how far the marks reach beyond the bar
    constexpr float kMarkEdge = 2;
    using namespace palette;
    constexpr Color kFill = kAccent, kReached = kGold;
    Rect area = node().rect();
    // Half a text's width stays free at both ends, so that the words of a mark at either bound fit
    // into the area.
    Rect bar = {area.x + kText.x / 2, area.top() - kBar - kOverhang, area.width - kText.x, kBar};
    // From 0 to 200, a value of 50 gives .25; values beyond the bounds land on the nearer end.
    auto shareOf = [this](int value) { return std::clamp(float(value - mMin) / float(mMax - mMin), 0.f, 1.f); };

    list.fill(bar, kTrough, kBar / 2);
    // In a bar 340 wide, a share of .01 would be only 3.4, so 22 is drawn.
    float filled = std::max(bar.width * shareOf(mCurrent), kBar);  // has room for both round ends
    if (mCurrent > mMin) list.fill({bar.x, bar.y, filled, kBar}, kFill, kBar / 2);

    TextStyle style;
    style.size = 20;
    style.color = kInk;
    style.wrap = false;
    style.align = TextAlign::MiddleCenter;
    for (int value : mCheckPoints) {
        float x = bar.x + bar.width * shareOf(value);
        Rect mark = {x - kMark.x / 2, bar.center().y - kMark.y / 2, kMark.x, kMark.y};
        list.panel(mark, value <= mCurrent ? kReached : kWhite, kInk, kMark.x / 2, kMarkEdge);
        String text = mKey.empty() ? String(Format::number(int64_t(value))) : T(mKey, value);
        constexpr Color kAsStyled = kWhite;  // the colour of the style is multiplied by this one
        list.text(engine::layoutText(text, style, kText), {x - kText.x / 2, area.y}, kAsStyled);
    }
}

}  // namespace Palvo::Scenes::Shared
