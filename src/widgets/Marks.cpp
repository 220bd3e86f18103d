#include "widgets/Marks.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Palette.h"

#include <algorithm>
#include <cmath>

WIDGET(Marks)
WIDGET(Palvo::Scenes::Shared::AwakeStarList)

static constexpr float kSize = 34;
static constexpr float kEdge = .09f;   // the dark edge around a sign, as a share of its size
static constexpr int kMost = 100;      // of each run, whatever the server says
static constexpr double kBlink = .95;  // seconds on, then as long off

void Marks::Set(const char* icon, const Run& first, const Run& second) {
    mIcon = icon;
    mRuns[0] = {std::clamp(first.count, 0, kMost), first.color};
    mRuns[1] = {std::clamp(second.count, 0, kMost), second.color};
    mBlinking = 0;
    engine::Layout::changed(node());
}

void Marks::SetSparkle(bool sparkles) {
    mSparkles = sparkles;
    using namespace Palvo::Common::UI;
    while (sparkles && int(mLights.size()) < count()) {
        auto& lights = *mLights.emplace_back(New<CardShaderPropertySetter>());
        int star = int(mLights.size());  // the first star is 1
        MaterialSetter::SetStarMaterial(lights, star);
        AnimatorSetter::SetStarAnimator(lights);
    }
}

void Marks::SetLimUp(int count) {
    mBlinking = count;
    mBlinksSince = Clock::time();
}

// Draws the signs, each with a dark edge, so that it is seen on any picture.
void Marks::Draw(engine::DrawList& list) const {
    if (count() == 0) return;
    Rect area = node().rect();
    float size = std::min(area.height, area.width / float(count()));
    float x = area.center().x - size * float(count()) / 2;
    bool isBlinkOn = std::fmod(Clock::time() - mBlinksSince, 2 * kBlink) < kBlink;
    int lit = isBlinkOn ? mBlinking : 0;  // how many signs of the second run look gained just now

    for (auto& run : mRuns)
        for (int i = 0; i < run.count; ++i) {
            Rect place = {x, area.center().y - size / 2, size, size};
            list.icon(mIcon, place, {0, 0, 0, .55f * run.color.a});
            Color color = &run == &mRuns[1] && i < lit ? palette::kBoostOnDark : run.color;
            float edge = size * kEdge;
            float inside = size * (1 - 2 * kEdge);
            list.icon(mIcon, {place.x + edge, place.y + edge, inside, inside}, color);
            x += size;
        }

    if (!mSparkles) return;
    x -= size * float(count());  // back to the first mark
    for (int i = 0; i < std::min(count(), int(mLights.size())); ++i)
        mLights[size_t(i)]->Draw(list, {x + size * float(i), area.center().y - size / 2, size, size});
}

engine::Extent Marks::Width() const { return {.preferred = kSize * float(count())}; }
engine::Extent Marks::Height(float) const { return {.preferred = count() ? kSize : 0}; }

void Palvo::Scenes::Shared::AwakeStarList::Init(int awakeLevel, int awakeLevelMax) {
    int reached = std::clamp(awakeLevel, 0, std::max(awakeLevelMax, 0));
    Set("star", {reached, palette::kGold}, {awakeLevelMax - reached, palette::kOff});
}
