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
    if (status == 1) write(T("pvp_common_in_range_to_upper_division"), ColorDef::StatusColor_Up);
    else if (status == 2) write(T("pvp_common_in_range_to_lower_division"), ColorDef::StatusColor_Down);
    else if (status == 3) write(T("pvp_common_in_range_to_stay"), ColorDef::StatusColor_Stay);
    else SetActive(false);
}

void LiftInfomation::Show(int stateColorType, const String& message) {
    if (stateColorType == 1) write(message, ColorDef::StatusColor_Up);
    else if (stateColorType == 2) write(message, ColorDef::StatusColor_Down);
    else if (stateColorType == 4) write(message, ColorDef::StatusColor_Mask);
    else SetActive(false);
}

void LiftInfomation::write(const String& text, Color color) {
    SetPlate(palette::kNavy);
    SetColor(color);
    SetText(text);
    SetActive(true);
}
