#include "scenes/strategy/UniformNumberIcon.h"

#include "engine/Format.h"
#include "engine/ui/Kit.h"

WIDGET(Palvo::Scenes::UniformNumberEditTop::UniformNumberIcon)

namespace Palvo::Scenes::UniformNumberEditTop {

void UniformNumberIcon::SetUp(int number, Type type) {
    mType = type;
    SetColor(type == Use ? palette::kWhite : palette::kFaint);
    SetText(number ? String(Format::number(int64_t(number))) : String(""));
}

void UniformNumberIcon::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    float unit = std::min(area.width, area.height) / 2;
    Color cloth = mType == Use ? palette::kAccent : palette::kLine;
    // Corners count from the middle, up to 1 at the edges.
    auto at = [&](float x, float y) { return area.center() + Vec2{x, y} * unit; };
    auto piece = [&](const Vec2(&corners)[4]) { list.quad(nullptr, corners, {}, {cloth, cloth, cloth, cloth}); };

    // Each half of the shirt has two pieces for the body, of which one is a triangle, and one for the sleeve.
    for (float side : {-1.f, 1.f}) {
        piece({at(0, -.9f), at(0, .68f), at(.24f * side, .9f), at(.58f * side, -.9f)});
        piece({at(.58f * side, -.9f), at(.24f * side, .9f), at(.58f * side, .8f), at(.58f * side, -.9f)});
        piece({at(.58f * side, .22f), at(.58f * side, .8f), at(side, .38f), at(.76f * side, .08f)});
    }
    Label::Draw(list);
}

}  // namespace Palvo::Scenes::UniformNumberEditTop
