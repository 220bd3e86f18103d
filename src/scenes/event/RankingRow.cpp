/*
 * Fills the rows of a ranking and draws the medals for its first places. ShowAll hands the entries
 * to the list, whose callback runs Show for a row, and Show picks the colours by owner and index
 * before Setup writes them. SetHeadings goes through the same Setup, so headings and rows keep the
 * same columns.
 */
#include "scenes/event/RankingRow.h"
#include "engine/ui/Table.h"

#include "api/ColorDef.h"

namespace Palvo::Scenes::Shared {

using namespace engine::kit;

constexpr int kMedals = 3, kRowsAboveOwn = 4;

void ShowMedal(Image& icon, int place) {
    bool hasMedal = place >= 1 && place <= kMedals;
    icon.SetActive(hasMedal);
    icon.SetColor(kNothing);  // only the trophy is seen, without a ground
    if (!hasMedal) return;

    // Place 1 takes index 2, gold, and place 3 takes index 0, bronze.
    Color metal = kRarities[kMedals - place];  // the list begins with bronze, silver and gold
    icon.SetShape({.icon = "trophy", .iconShare = .9f, .iconColor = metal});
}

void RankingRow::Setup(const Entry& entry, Color words, Color ground) {
    mRankTxt->SetText(entry.rank);
    mNameTxt->SetText(entry.name);
    mPointTxt->SetText(entry.points);
    for (Label* label : {mRankTxt.get(), mNameTxt.get(), mPointTxt.get()}) label->SetColor(words);
    node().GetComponent<Image>()->SetColor(ground);
    mGroupIconPi->SetActive(!entry.groupImage.empty());
    if (!entry.groupImage.empty()) mGroupIconPi->LoadAsync(entry.groupImage);
    mEmblemPi->SetActive(entry.emblem >= 0);
    mEmblemPi->SetInfo(entry.emblem, entry.isFlag);
}

void RankingRow::Show(const Entry& entry, int index) {
    Setup(entry, ColorDef::GetTextColor(entry.isOwn), ColorDef::GetListColor(index));
}

void RankingRow::SetHeadings(const char* rankKey, const char* nameKey, const char* pointsKey) {
    // The other fields keep their defaults, so Setup hides the group icon and the emblem.
    Setup({T(rankKey), T(nameKey), T(pointsKey)}, kWhite, kDusk);
}

void RankingRow::ShowAll(const engine::Element<List<RankingRow>>& list, const Array<Entry>& entries, bool seeksOwn) {
    // The row to begin with: an own row at index 10 gives 6, and one at index 2 gives 0, the top.
    int focus = 0;
    if (seeksOwn)
        for (int i = 0; i < entries.size(); ++i)
            if (entries[i].isOwn) focus = std::max(i - kRowsAboveOwn, 0);

    asTable(*list);
    list.Show(
        entries, [](RankingRow& row, Entry& entry, int index) { row.Show(entry, index); }, focus);
}

// ---- Looks

void RankingRow::Dress() {
    tableRow(node(), {{mRankTxt, 76}, {mGroupIconPi, 52}, {mEmblemPi, 52}, {mNameTxt, 0, kLeft}, {mPointTxt, 180, kRight}});
}

}  // namespace Palvo::Scenes::Shared
