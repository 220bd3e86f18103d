/*
 * Labels a tag with a position on the pitch, in the colour of its line. The setters accept a line,
 * a kind of position or a detailed one, and turn each into a name and a line for show(), which
 * sets plate, ink and text together.
 */
#include "widgets/IconPos.h"

#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ext/Cards.h"
#include "model/ext/ParamTexts.h"

WIDGET(Palvo::Scenes::Shared::IconPos)

namespace Palvo::Scenes::Shared {

using PALVO::Server::Define::GameDef;

// Ids count from 1, so 3 picks the third name; 0, negative and too large ids give "".
template <int N>
static const char* nameIn(const char* const (&names)[N], int id) {
    return id > 0 && id <= N ? names[id - 1] : "";
}

void IconPos::OnCreate() {
    TextStyle look = style();
    look.style = FontStyle::Bold;
    look.align = TextAlign::MiddleCenter;
    look.wrap = false;
    SetStyle(look);
    Tag::OnCreate();
}

// White would be pale on orange and green.
Color IconPos::InkOf(int posId) {
    return posId == GameDef::POS_ID_MF || posId == GameDef::POS_ID_FW ? palette::kNight : palette::kWhite;
}

void IconPos::show(const String& name, int posId) {
    SetPlate(ColorDef::GetPosColor(posId));
    SetColor(InkOf(posId));
    SetText(name);
}

void IconPos::SetPosID(int posId) { show(nameIn({"GK", "DF", "MF", "FW"}, posId), posId); }

void IconPos::SetPosBase(int posBase) {
    // The line that each kind of position belongs to. Kinds are counted from 1.
    constexpr int kLines[] = {0, GameDef::POS_ID_GK, GameDef::POS_ID_DF, GameDef::POS_ID_DF, GameDef::POS_ID_DF,
        GameDef::POS_ID_MF, GameDef::POS_ID_MF, GameDef::POS_ID_MF, GameDef::POS_ID_FW, GameDef::POS_ID_FW};
    String name = nameIn({"GK", "CB", "SB", "WB", "DM", "SM", "OM", "WG", "FW"}, posBase);
    // The empty name also guards the table: an id of 10 would read past its end. For 8, the name
    // is "WG" and the line that of the forwards.
    show(name, name.empty() ? 0 : kLines[posBase]);
}

void IconPos::SetPosDetail(int posDetailId) {
    show(HttpRequest::GetPosDetailName(posDetailId), HttpRequest::ext_pdId_to_posId(posDetailId));
}

// The most detailed id that is not 0 wins: with 0 for the detail and 8 for the kind, the tag says
// "WG", whatever the line is. Only three zeros give "ALL".
void IconPos::Set(int posId, int posBase, int posDetailId) {
    if (posDetailId) return SetPosDetail(posDetailId);
    if (posBase) return SetPosBase(posBase);
    if (posId) return SetPosID(posId);
    SetPlate(palette::kFaint);
    SetColor(palette::kWhite);
    SetText("ALL");
}

}  // namespace Palvo::Scenes::Shared
