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

// A row of the table.
struct DataObj {
    enum Types {
        TitleTxt,         // a title for all that follows
        PerLabel,         // a rarity, and how likely it is
        PerCell_Index,    // a rarity, and how many players have it; these follow
        PerCell_Athlete,  // a player, and how likely he is
        Space,
    } mType;
    String mLeft = "", mRight = "";
    Ref<HttpRequest::SSvGachaPPPlayerData> mPlayer;
};

// Adds how likely each rarity is, down to the lowest one that counts, and then every player.
void AddRates(Array<DataObj>& rows, const HttpRequest::SSvGachaProvisionPercentage& lineup, int lowestRarity);

struct GachaPercentageCellMix : Component, OwnLook {
    ELEMENT(Shared::IconPos, m_posIcon);
    ELEMENT(Label, m_name);
    ELEMENT(Tag, mNewGo, text("gacha_new"));
    ELEMENT(Label, m_proportion);

    void Dress() override;
    void UpdateView(const DataObj& row, Color featuredInk = ColorDef::TextColor_Pink);
};

}  // namespace Palvo::Scenes::GachaProvisionPercentage
