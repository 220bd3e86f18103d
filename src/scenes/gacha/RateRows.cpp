/*
 * Turns a lineup of odds into flat table rows and draws each row. AddRates() appends to the
 * caller's array, first a summary by rarity and then the players under their rarity. UpdateView()
 * later styles a cell from the row's type and its player, if it has one.
 */
#include "scenes/gacha/RateRows.h"

#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "model/ext/Numbers.h"

namespace Palvo::Scenes::GachaProvisionPercentage {

using namespace HttpRequest;
using namespace palette;

constexpr const char* kRarityNames[] = {"sort_win_rarity_Common", "sort_win_rarity_Uncommon", "sort_win_rarity_Bronze",
    "sort_win_rarity_Silver", "sort_win_rarity_Gold"};
// Must equal the length of kRarityNames, as nameOf() clamps to it before indexing.
constexpr int kBestRarity = 5;

static String percent(int thousandths) { return Format::text("{0}%", String(Format::number(Div1000(thousandths)))); }
// Rarities start at 1, the array at 0. Out of range values take the nearest name: 0 becomes 1 and
// reads entry 0, 7 becomes 5 and reads entry 4.
static String nameOf(int rarity) { return T(kRarityNames[std::clamp(rarity, 1, kBestRarity) - 1]); }

void AddRates(Array<DataObj>& rows, const SSvGachaProvisionPercentage& lineup, int lowestRarity) {
    // A rarity missing from the lineup still gets its row, with a rate of 0. A lowestRarity of 3
    // gives rows for 5, 4 and 3; the players further down are not limited by it.
    for (int rarity = kBestRarity; rarity >= lowestRarity; --rarity) {
        int rate = 0;
        for (auto& entry : lineup.rarity_list)
            if (entry->rarity == rarity) rate = entry->rate_total_m1000;
        rows.add({DataObj::PerLabel, nameOf(rarity), percent(rate)});
    }
    // The index is signed, so an empty list starts at -1 and adds nothing.
    for (int i = lineup.rarity_list.size() - 1; i >= 0; --i) {  // the best rarity is the last one in the list
        auto& entry = *lineup.rarity_list[i];
        rows.add({DataObj::PerCell_Index, nameOf(entry.rarity), T("gacha_provision_amount", entry.player_list.size())});
        for (auto& player : entry.player_list)
            rows.add({DataObj::PerCell_Athlete, player->name, percent(player->rate_m1000), player});
    }
}

void GachaPercentageCellMix::UpdateView(const DataObj& row, Color featuredInk) {
    // Indexed by DataObj::Types, so the order here must follow that enum.
    constexpr Color kGrounds[] = {kNavy, kCream, kPale, kWhite, kNothing};  // one for each type of row
    node().GetComponent<Image>()->SetColor(kGrounds[row.mType]);
    Color ink = row.mType == DataObj::TitleTxt ? kWhite : kInk;
    if (row.mPlayer) ink = row.mPlayer->pickup == 1 ? featuredInk : ColorDef::TextColor_Black;
    m_name->SetText(row.mLeft);
    m_name->SetColor(ink);
    m_proportion->SetText(row.mRight);
    m_proportion->SetColor(ink);
    // Icon and tag are set for every row, also to hide them, so a reused cell keeps nothing of the
    // row before.
    m_posIcon->SetActive(bool(row.mPlayer));
    if (row.mPlayer) m_posIcon->SetPosDetail(row.mPlayer->pos);
    mNewGo->SetActive(row.mPlayer && row.mPlayer->is_new == 1);
}

// ---- Looks

void GachaPercentageCellMix::Dress() {
    using namespace engine::kit;
    row(plate(node(), kWhite, 8), {.x = 14, .y = 4}, 10, kLeft);
    room(node(), {.width = 560, .height = 48, .minHeight = 48, .growX = 1});
    sized(m_posIcon, 70, 34);
    room(*m_name.node(), {.width = 100, .growX = 1});
    say(m_name, 24, kInk, kLeft);
    sized(mNewGo, 62, 28);
    say(mNewGo, 18);
    mNewGo->SetPlate(kBad);
    say(m_proportion, 24, kInk, kRight);
}

}  // namespace Palvo::Scenes::GachaProvisionPercentage
