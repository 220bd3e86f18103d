#include "shell/header/ClubEmblem.h"

#include "api/ColorDef.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ext/ParamTexts.h"
#include "ui/AbName.h"

WIDGET(ClubEmblem)

static constexpr float kStripe = 6;  // the height of the club's two colours, which lie side by side below its emblem
static constexpr float kGap = 2;     // between these and the emblem

void ClubEmblem::Set(int emblemId, int teamColor1Id, int teamColor2Id, int teamGrade, bool isNationalFlag) {
    Load(isNationalFlag ? AbName::Icon::NationalFlag(emblemId) : AbName::Icon::Emblem(emblemId));
    SetCaption(Palvo::HttpRequest::gradeMark(teamGrade));
    mColors[0] = ColorDef::GetUniformColor(teamColor1Id);
    mColors[1] = ColorDef::GetUniformColor(teamColor2Id);
}

void ClubEmblem::Draw(engine::DrawList& list) const {
    Rect area = node().rect();
    Rect stripes = {area.x, area.y - kStripe - kGap, area.width, kStripe};
    for (int i = 0; i < 2; ++i)
        list.fill({stripes.x + stripes.width / 2 * float(i), stripes.y, stripes.width / 2, stripes.height}, mColors[i]);

    // Drawn last, or in a small window a stripe could cover one side of it.
    constexpr float kEdge = 1;
    Rect around = {stripes.x - kEdge, stripes.y - kEdge, stripes.width + 2 * kEdge, stripes.height + 2 * kEdge};
    list.border(around, palette::kTeamEdge, 0, kEdge);
    Icon::Draw(list);
}
