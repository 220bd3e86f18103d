/*
 * Switches a league table between two sets of four number columns and fills its heading and rows
 * to match. One table pairs each heading's text key with the ranking field shown below it, so both
 * agree as long as they get the same set index. The heading passes that index to a callback
 * whenever it changes. A row doesn't keep it, so Setup has to run again for each row after a
 * switch.
 */
#include "scenes/match/RankTeamCell.h"

#include "api/ColorDef.h"
#include "api/League.h"
#include "engine/ui/Table.h"
#include "ui/Afterimage.h"
#include "ui/Words.h"

namespace Palvo::Scenes::MatchOverallInfo {
namespace {

using Ranking = HttpRequest::SSvLeagueTeamRanking;

// The place of a list here is the set index that choose and Setup take. Each list must fill all
// kValues entries: a missing one would leave a null member pointer, which Setup would read
// through.
constexpr struct {
    const char* name;
    int Ranking::*value;
} kColumns[][kValues] = {
    {{"league_info_win_point", &Ranking::point}, {"league_info_win_count", &Ranking::win_num},
        {"league_info_draw_count", &Ranking::draw_num}, {"league_info_lose_count", &Ranking::lose_num}},
    {{"league_info_score", &Ranking::goal_score}, {"league_info_loss", &Ranking::lost_score},
        {"league_info_difference", &Ranking::diff_score}, {"league_info_game_count", &Ranking::match_num}},
};

}  // namespace

using namespace engine::kit;

// Runs anew for each set, since the arrows call it again with a neighbouring index. Nothing checks
// columnSet, so it must be from 0 to kSets - 1.
void RankTitles::choose(int columnSet, const Callback<int>& chosen) {
    constexpr int kSets = int(std::size(kColumns));
    mCursorSet->CreateCursor(kSets);
    mCursorSet->SetCursor(columnSet);
    // Hiding the arrows is what keeps the index in range. On set 1 of 2 the right arrow is still
    // bound to set 2, which doesn't exist.
    mLeftBtnPi->SetActive(columnSet > 0);
    mRightBtnPi->SetActive(columnSet < kSets - 1);

    auto leadsTo = [&](int other) {
        return bind(this, [this, other, chosen] {
            DaskExtensions::DissolveScreen();
            choose(other, chosen);
        });
    };
    // The handler that is running may be replaced here: a callback keeps it until it returns.
    mLeftBtnPi->onClick = leadsTo(columnSet - 1);
    mRightBtnPi->onClick = leadsTo(columnSet + 1);

    for (int i = 0; i < kValues; ++i) mValueLabelTxt[i]->SetText(T(kColumns[columnSet][i].name));
    // Comes last, so that the headings already fit the set when the callback deals with the rows.
    chosen(columnSet);
}

void RankTeamCell::Setup(const RankTeam& row, int columnSet, bool isNational) {
    // Without a team, only the name of a group is seen.
    for (auto& child : node().children()) child->SetActive(bool(row.team));
    // Must follow the loop, which has just given the title the same state as the team's elements.
    mGroupTitle->SetActive(!row.team);
    mGroupTitle->SetText(row.group);
    node().GetComponent<Image>()->SetColor(row.team ? ColorDef::GetListColor(row.place) : kPale);
    if (!row.team) return;

    Ranking& team = *row.team;
    bool isOwn = team.is_npc != 1;  // the computer leads all others
    Color color = ColorDef::GetTextColor(isOwn);
    mRankText->SetText(LanguageExtentions::ConvertNumberToOrderFormat(team.rank));
    mEmblemPi->SetInfo(team.emblem_country_id, isNational, team.is_emblem_outline == 1);
    mNameText->SetText(team.team_name);
    mRankText->SetColor(color);
    mNameText->SetColor(color);
    for (int i = 0; i < kValues; ++i) {
        // The same entry names the heading: set 1 with i = 2 reads diff_score, below
        // "league_info_difference".
        mScoreText[i]->SetText(Format::text("{0}", team.*kColumns[columnSet][i].value));
        mScoreText[i]->SetColor(color);
    }
}

// ---- Looks

constexpr float kRank = 64, kEmblem = 48, kValue = 58, kArrow = 56;

void RankTitles::Dress() {
    column(node());
    Node& pages = row(box(node()));

    // Each arrow keeps its place while it is hidden, so that the dots stay in the middle.
    Node& left = box(pages, "Left");
    put(pages, mCursorSet);
    Node& right = box(pages, "Right");
    put(row(left), mLeftBtnPi);
    put(row(right), mRightBtnPi);
    face(mLeftBtnPi, "chevron-left", kArrow);
    face(mRightBtnPi, "chevron-right", kArrow);
    for (Node* place : {&left, &right}) room(*place, {.width = kArrow, .height = kArrow, .minWidth = kArrow});
    room(*mCursorSet.node(), {.width = 0, .height = kArrow, .growX = 1});

    auto& values = mValueLabelTxt;
    tableRow(box(node()),
        {{mRankLabelTxt, kRank}, {.element = mTeamNameLabelTxt, .align = kLeft}, {values[0], kValue}, {values[1], kValue},
            {values[2], kValue}, {values[3], kValue}},
        kHeadings);
}

// The rank and the four values have the widths used in RankTitles::Dress. Change them in both
// places, or the numbers no longer stand below their headings.
void RankTeamCell::Dress() {
    auto& values = mScoreText;
    tableRow(node(), {{mGroupTitle}, {mRankText, kRank}, {mEmblemPi, kEmblem}, {.element = mNameText, .align = kLeft},
                         {values[0], kValue}, {values[1], kValue}, {values[2], kValue}, {values[3], kValue}});
}

}  // namespace Palvo::Scenes::MatchOverallInfo
