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
    list.text(engine::layoutText(text(), style(), {area.width - 2 * kSide, area.height - 2 * kAbove}), {area.x + kSide, area.y + kAbove}, {});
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
    const String texts[] = {T("pvp_common_in_range_to_upper_division"), T("pvp_common_in_range_to_lower_division"), T("pvp_common_in_range_to_stay")};
    if (status < 1 || status > 3) return SetActive(false);
    if (status < 3) return Show(status, texts[status - 1]);
    plate(texts[2], ColorDef::StatusColor_Stay);
}

void LiftInfomation::Show(int stateColorType, const String& message) {
    if (stateColorType != 1 && stateColorType != 2 && stateColorType != 4) return SetActive(false);
    plate(message, stateColorType == 1 ? ColorDef::StatusColor_Up : stateColorType == 2 ? ColorDef::StatusColor_Down : ColorDef::StatusColor_Mask);
}

void LiftInfomation::plate(const String& message, Color color) {
    show(message, false);
    mPaper = color;
}
