#include "widgets/Postit.h"

#include "api/ColorDef.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/T.h"
#include "engine/ui/Element.h"

WIDGET(Postit)
WIDGET(LiftInfomation)

static constexpr float kSide = 16, kAbove = 8;

void Postit::show(const String& text, bool rare) {
    mPaper = Color::hex(rare ? 0xF8D77A : 0xFFF4C2);
    SetText(text);
    SetActive(true);
}

void Postit::Draw(engine::DrawList& list) const {
    if (text().empty()) return;
    Rect area = node().rect();
    list.fill(area, mPaper, 6);
    Vec2 inside = {area.width - 2 * kSide, area.height - 2 * kAbove};
    list.text(engine::layoutText(text(), style(), inside), {area.x + kSide, area.y + kAbove}, {});
}

engine::Extent Postit::Width() const {
    engine::Extent inner = Label::Width();
    if (text().empty()) return inner;
    return {inner.min + 2 * kSide, inner.preferred + 2 * kSide, -1};
}

engine::Extent Postit::Height(float width) const {
    return {-1, text().empty() ? 0 : preferredHeight(width - 2 * kSide) + 2 * kAbove, -1};
}

void LiftInfomation::Show(int status) {
    if (status == 1) plate(T("pvp_common_in_range_to_upper_division"), ColorDef::StatusColor_Up);
    else if (status == 2) plate(T("pvp_common_in_range_to_lower_division"), ColorDef::StatusColor_Down);
    else if (status == 3) plate(T("pvp_common_in_range_to_stay"), ColorDef::StatusColor_Stay);
    else SetActive(false);
}

void LiftInfomation::Show(int stateColorType, const String& message) {
    if (stateColorType == 1) plate(message, ColorDef::StatusColor_Up);
    else if (stateColorType == 2) plate(message, ColorDef::StatusColor_Down);
    else if (stateColorType == 4) plate(message, ColorDef::StatusColor_Mask);
    else SetActive(false);
}

void LiftInfomation::plate(const String& message, Color color) {
    show(message, false);
    mPaper = color;
}
