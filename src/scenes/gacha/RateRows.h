#pragma once

#include "api/ColorDef.h"
#include "engine/ui.h"
#include "widgets/IconPos.h"

namespace Palvo::HttpRequest {
struct SSvGachaPPPlayerData;
struct SSvGachaProvisionPercentage;
}  // namespace Palvo::HttpRequest

// A table of odds, of a gacha or an agent.
namespace Palvo::Scenes::GachaProvisionPercentage {

// A row of the table: the title of a line-up; what a rarity totals; a heading above its players; one of them; a gap.
struct DataObj {
    enum Types { TitleTxt, PerLabel, PerCell_Index, PerCell_Athlete, Space } mType;
    String mLeft = "", mRight = "";
    Ref<HttpRequest::SSvGachaPPPlayerData> mPlayer;
};

// The totals of the rarities down to the lowest, then each player.
void AddRates(Array<DataObj>& rows, const HttpRequest::SSvGachaProvisionPercentage& lineup, int lowestRarity);

struct GachaPercentageCellMix : Component, OwnLook {
    ELEMENT(Shared::IconPos, m_posIcon);
    ELEMENT(Label, m_name);
    ELEMENT(Tag, mNewGo, text("gacha_new"));
    ELEMENT(Label, m_proportion);

    void Dress() override;
    void UpdateView(const DataObj& row, Color ofFeatured = ColorDef::TextColor_Pink);
};

}  // namespace Palvo::Scenes::GachaProvisionPercentage
