/*
 * Paints the podium from back to front: night sky, glow, backdrop, striped lawn and the player's
 * shadow, and last what Sim3DScene draws. The lawn's height also sets where the glow begins.
 */
#include "scenes/players/Podium.h"

#include "engine/Draw.h"
#include "engine/ui/Palette.h"

namespace Palvo::Scenes {

void Podium::Draw(engine::DrawList& list) const {
    using namespace palette;
    constexpr float kRound = 14, kLawnShare = .26f;
    constexpr int kStripes = 3;
    Rect area = node().rect();
    float lawn = area.height * kLawnShare;
    float middle = area.center().x;

    list.fill(area, kNavy, kRound);
    list.pushClip(area);
    // A glow behind the player.
    list.shadow({middle - 60, area.y + lawn, 120, area.height * .5f}, faded(kAccent, .6f), 60, 110);
    DrawBackdrop(list);

    list.fill({area.x, area.y, area.width, lawn}, kGrass, kRound);
    for (int i = 0; i < kStripes; ++i) {
        // The lawn is cut into six equal bands, and every second one is painted over: a lawn of
        // 120 gives bands of 20, starting at 20, 60 and 100.
        float stripe = lawn / (2 * kStripes);
        list.fill({area.x, area.y + stripe * float(2 * i + 1), area.width, stripe}, kGrassStripe);
    }

    // His shadow.
    list.shadow({middle - 40, area.y + area.height * .06f, 80, 8}, faded(kNight, .45f), 4, 18);
    list.popClip();
    Sim3DScene::Draw(list);
}

}  // namespace Palvo::Scenes
