#include "scenes/nurture/DayCounter.h"

#include "engine/Clock.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::StarChallenge {

using namespace engine::kit;

constexpr int kMostDays = 999;
constexpr float kDelay = .3f;         // seconds before it counts
constexpr float kCountSeconds = .5f;  // for all days together
constexpr float kRoll = 22;           // how far below its place a digit appears

void DayCounter::ToDays(int days) { StartRoutine(count(std::clamp(days, 0, kMostDays))); }

Routine DayCounter::count(int days) {
    for (auto& digit : mNumTxts) digit->SetText("0");
    co_await seconds(kDelay);

    for (float share = 0; share < 1;) {
        co_await nextFrame();
        share = std::min(1.f, share + Clock::deltaTime() / kCountSeconds);
        float counted = share * float(days);
        // A digit moves on once in 1, 10 or 100 days. While it moves, the next number is seen already, on its way up.
        for (int unit = 1; auto& digit : mNumTxts) {
            int allMoves = days / unit;  // whole ones, so that each digit comes to rest in its place
            float moves = std::min(counted / float(unit), float(allMoves));
            float next = std::ceil(moves);
            digit->SetText(Format::text("{0}", int(next) % 10));
            digit->node().SetAnchoredPosition({0, (moves - next) * kRoll});
            unit *= 10;
        }
    }

    if (days > 0)
        for (auto& digit : mNumTxts) digit->SetColor(kGold);
}

// ---- Looks

void DayCounter::Dress() {
    row(plate(node(), kNavy), {.x = 16, .y = 10}, 8);
    put(node(), mTitleTxt);
    say(mTitleTxt, 30, kSoft, kRight);
    room(*mTitleTxt.node(), {.width = 120, .height = 50, .growX = 1});
    for (int place = mNumTxts.size() - 1; place >= 0; --place) {
        Node& wheel = plate(box(node(), "Wheel"), kNight);
        put(wheel, mNumTxts[place]);
        room(wheel, {.width = 76, .height = 104, .minWidth = 76, .minHeight = 104, .growX = 0, .growY = 0});
        say(mNumTxts[place], 72);
        pin(*mNumTxts[place].node(), {.5f, .5f}, {72, 96});
    }

    Node& unit = row(box(node()));
    put(unit, mDayLblTxt);
    room(unit, {.width = 120, .height = 50, .growX = 1});
    say(mDayLblTxt, 30, kSoft, kLeft);
    room(*mDayLblTxt.node(), {.width = 120, .height = 50, .growX = 1});
}

}  // namespace Palvo::Scenes::StarChallenge
