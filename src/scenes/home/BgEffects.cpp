/*
 * Turns the emitters of loaded effects into particle streams, then moves and draws them on the
 * background. Show() replaces the whole list of streams, OnFrame() advances it by the time passed,
 * and Draw() only reads it.
 */
#include "scenes/home/BgEffects.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/space/Model.h"
#include "engine/ui/Element.h"
#include "framework/ab/Manager.h"

WIDGET(Palvo::Scenes::HomeTop::BgEffects)

namespace Palvo::Scenes::HomeTop {

void BgEffects::Show(const Array<String>& names) {
    mShown.clear();
    for (auto& name : names) {
        auto effect = RORUR::Ab::Manager::LoadAsset<engine::Model>(name);
        // A name that yields no effect is skipped, and the others still show.
        if (!effect) continue;
        for (auto& emitter : effect->emitters) {
            // Counts on across effects: one with 2 emitters and one with 1 get the seeds 1, 2 and
            // 3.
            uint32_t seed = uint32_t(mShown.size() + 1);  // another for each, or all would move alike
            mShown.emplace_back(emitter.emission, seed);
        }
    }
}

void BgEffects::OnFrame() {
    // Read anew on each frame, so the origin follows a change of size.
    Rect all = node().rect();
    for (auto& stream : mShown) stream.advance(Clock::deltaTime(), {all.center().x, all.top(), 0});
}

void BgEffects::Draw(engine::DrawList& list) const {
    for (auto& stream : mShown) stream.drawFlat(list);
}

}  // namespace Palvo::Scenes::HomeTop
