/*
 * Fills two small tags that carry a short text. The public calls pick the colours, and a private
 * helper sets plate, text colour and words before it switches the tag on. A status without wording
 * of its own hides the tag instead.
 */
#include "widgets/Postit.h"

#include "api/ColorDef.h"
#include "engine/T.h"
#include "engine/ui/Element.h"

WIDGET(Postit)
WIDGET(LiftInfomation)

void Postit::show(const String& text, Color paper) {
    SetPlate(paper);
    SetColor(palette::kInk);
    SetText(text);
    SetActive(true);
}

void LiftInfomation::Show(int status) {
    constexpr int kGoesUp = 1, kGoesDown = 2, kStays = 3;
    if (status == kGoesUp) write(T("pvp_common_in_range_to_upper_division"), ColorDef::StatusColor_Up);
    else if (status == kGoesDown) write(T("pvp_common_in_range_to_lower_division"), ColorDef::StatusColor_Down);
    else if (status == kStays) write(T("pvp_common_in_range_to_stay"), ColorDef::StatusColor_Stay);
    else SetActive(false);
}

// The codes aren't those of the other Show(): 3, which means staying there, hides the tag here
// even with a message, and 4 takes the mask colour.
void LiftInfomation::Show(int stateColorType, const String& message) {
    constexpr int kGoesUp = 1, kGoesDown = 2, kFallsOut = 4;
    if (stateColorType == kGoesUp) write(message, ColorDef::StatusColor_Up);
    else if (stateColorType == kGoesDown) write(message, ColorDef::StatusColor_Down);
    else if (stateColorType == kFallsOut) write(message, ColorDef::StatusColor_Mask);
    else SetActive(false);
}

void LiftInfomation::write(const String& text, Color color) {
    SetPlate(palette::kNavy);
    SetColor(color);
    SetText(text);
    SetActive(true);
}
