/*
 * Shows a ranking of players by one of several measures, with a title, a heading for the value and
 * a row for each player. The Ranking picks the words from one table and also decides how the value
 * is written. It isn't stored here, so the caller must give the same one to TitleOf, Set and
 * ShowAll.
 */
#include "scenes/match/RankingList.h"

#include "api/Club.h"
#include "api/ColorDef.h"
#include "api/League.h"
#include "engine/ui/Table.h"
#include "model/Context.h"
#include "model/ext/Records.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"

namespace Palvo::Scenes::MatchResultRanking {

using namespace HttpRequest;
using namespace engine::kit;

// In the order of Ranking.
static constexpr struct {
    // A Ranking is used as an index without a check, so a new one needs its entry here at the same
    // position.
    const char *title, *value;
} kWords[] = {
    {"league_info_goal_ranking_label", "league_info_player_point"},
    {"league_info_assist_ranking_label", "league_info_assist_tab"},
    {"league_info_evel_ranking_label", "league_info_evaluation_tab"},
};

String TitleOf(Ranking ranking) { return T(kWords[ranking].title); }
void RankingTitles::Set(Ranking ranking) { mLabelVal->SetText(T(kWords[ranking].value)); }

void RankingCell::ShowAll(const engine::Element<List<RankingCell>>& list, const Rankings& rows, Ranking ranking) {
    asTable(*list);
    // The callback holds its own copy of the ranking, so it doesn't depend on the parameter of
    // ShowAll.
    list.Show(
        rows, unbound([ranking](RankingCell& cell, SSvLeaguePlayerRanking& row, int index) { cell.Setup(row, index, ranking); }));
}

// The background follows the index in the list and not the rank, so players who share a rank still
// count as separate rows.
void RankingCell::Setup(const SSvLeaguePlayerRanking& row, int index, Ranking ranking) {
    node().GetComponent<Image>()->SetColor(ColorDef::GetListColor(index));
    bool isOwn = row.is_npc != 1;  // whether it is one of the user's players
    bool isFramed = !isOwn && row.npc_is_emblem_outline == 1;
    auto& club = Context::GetClubInfo();
    mRank->SetText(LanguageExtentions::ConvertNumberToOrderFormat(row.rank));
    constexpr bool kIsFlag = true;
    // Without club info, even the user's own player gets the emblem from the row.
    mEmblemPi->SetInfo(isOwn && club ? club->emblem_id : row.npc_emblem_id, !kIsFlag, isFramed);
    mName->SetText(row.player_name);
    // 65 is a rating of 6.5.
    mScore->SetText(ranking == Score ? Format::text("{0:f1}", float(row.val) / 10) : Format::text("{0}", row.val));
    for (Label* label : {mRank.get(), mName.get(), mScore.get()}) label->SetColor(ColorDef::GetTextColor(isOwn));
}

// ---- Looks

constexpr float kRank = 76, kEmblem = 48, kValue = 130;  // the widths of the columns

void RankingTitles::Dress() {
    tableRow(node(), {{mLabelRank, kRank}, {.element = mLabelPlayer, .align = kLeft}, {mLabelVal, kValue}}, kHeadings);
}

// The emblem has no cell in the headings. The widths of rank and value are shared with them.
void RankingCell::Dress() {
    tableRow(node(), {{mRank, kRank}, {mEmblemPi, kEmblem}, {.element = mName, .align = kLeft}, {mScore, kValue}});
}

}  // namespace Palvo::Scenes::MatchResultRanking
