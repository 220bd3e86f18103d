/*
 * Renders a node into a texture of its own, crops that to the rows the result fills, and writes it
 * as a PNG into the cache folder. Take() ends with Trim(); Save() is a separate step for the
 * caller, who must first check that there is a picture.
 */
#include "scenes/gacha/Screenshot.h"

#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Draw.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/ui/Canvas.h"
#include "ui/Tween.h"

namespace Palvo::Scenes::GachaResult::GachaResult_Screenshot {

using engine::Graphics, engine::Texture;

template <class Tween>
static void finish(Node& shown) {
    // Tweens that are switched off keep their values.
    for (Tween* tween : shown.GetComponentsInChildren<Tween>())
        if (tween->enabled()) tween->Init(tween->toValue());
}

Ref<Texture> Take(Node& shown) {
    finish<TweenScale>(shown);
    finish<TweenAlpha>(shown);

    engine::DrawList list;
    list.clear(Canvas::pixelsPerUnit());
    Canvas::draw(list, shown);
    auto picture = Graphics::drawApart(list, Canvas::screen());
    return picture ? Trim(picture) : nullptr;
}

Ref<Texture> Trim(const Ref<Texture>& texture) {
    auto pixels = Graphics::pixels(*texture);  // rows from the top
    size_t width = size_t(texture->width());
    constexpr size_t kBytes = 4, kAlpha = 3;  // of each pixel; the last of its bytes
    // Only the middle column is sampled: at width 100, row 2 reads byte (200 + 50) * 4 + 3 = 1003.
    auto isClear = [&](int row) { return pixels[(size_t(row) * width + width / 2) * kBytes + kAlpha] == 0; };
    int lowest = texture->height() - 1;
    while (lowest >= 0 && isClear(lowest)) --lowest;
    // The first clear row ends the block: if rows 2 to 7 are filled, lowest is 7 and above 1,
    // which leaves 6 rows from row 2.
    int above = lowest;
    while (above >= 0 && !isClear(above)) --above;
    // A wholly clear picture has both at -1, and would otherwise be cut to zero rows.
    if (above < 0) return texture;
    return Texture::fromPixels(texture->width(), lowest - above, &pixels[size_t(above + 1) * width * kBytes]);
}

String Save(Texture& texture) {
    // Counts to the second, so two saves within one second share a path.
    String time = DateTime::local(Clock::wallMilliseconds()).text("yyyyMMddHHmmss");
    std::string path = files::cacheFolder() + "/ GachaResult" + std::string(time) + ".png";  // the blank belongs to the name
    if (files::write(path, Graphics::png(texture))) return path;
    logWarning("the screenshot can't be written to ", path);
    return "";
}

}  // namespace Palvo::Scenes::GachaResult::GachaResult_Screenshot
