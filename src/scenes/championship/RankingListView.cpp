/*
 * Shows the ranking of a qualifier as a table with three pages of columns, and marks the borders
 * for the next stage and the play-off. An Init function stores the model and draws the first page;
 * after that, arrows change the page and buttons change the part of the list. Both end in
 * UpdatePage(), which redraws everything from the model, the page and the chosen list. One row
 * component serves as heading, as the user's own row and as list row.
 */
#include "scenes/championship/RankingListView.h"

#include "api/ColorDef.h"
#include "api/Views.h"
#include "engine/ui/Kit.h"
#include "ui/Afterimage.h"
#include "ui/Words.h"

namespace Palvo::Scenes::MatchPvP::TROVEX::OverallInfo {

// These numbers index the tables of headings and figures, so their order must match; kPages is
// also the number of cursor marks.
enum Types { Page1, Page2, Page3, kPages };  // points and results; goals; when the team had played all its matches
constexpr int MAX_DISPLAY_CELL_NUM = 10;     // rows that are seen at once
constexpr int kTopTeams = 100;               // in the list of the best
constexpr int kNoBorder = -1;                // instead of a row, when no border is in the list

// ---- A row

void GradeListPage::SetDetails(const Array<String>& details, Color color) {
    FillSlots(mDetailTxts, details, unbound([color](Label& label, String& text) {
        label.SetText(text);
        label.SetColor(color);
    }));
    mRankTxt->SetColor(color);
    mTeamTxt->SetColor(color);
}

// Turns a row into the heading line by hiding the emblem, the flag and the border. The keys stand
// in the same order as the figures in Set().
void GradeListPage::SetHeadings(int page) {
    const Array<const char*> keys[kPages] = {
        {"league_info_win_point", "league_info_win_count", "league_info_draw_count", "league_info_lose_count"},
        {"league_info_score", "league_info_loss", "league_info_difference", "league_info_game_count"},
        {"event_grade_label_completion_time"}};
    mRankTxt->SetText(T("league_info_ranking"));
    mTeamTxt->SetText(T("league_info_team_name") + (page == Page1 ? " / " + T("event_grade_label_country") : String("")));
    mEmblemPi->SetActive(false);
    mNationalFlagPi->SetActive(false);
    SetDetails(keys[page].map([](const char* key) { return T(key); }), palette::kWhite);
    mBorderGo->SetActive(false);
    node().GetComponent<Image>()->SetColor(palette::kDusk);
}

void GradeListPage::Set(int page, const TeamRanking& team, int index) {
    int played = team.win_num + team.draw_num + team.lose_num;
    // The reply has no goals conceded, so they follow from the difference: 12 scored with a
    // difference of -3 gives 12 + 3 = 15.
    int conceded = team.goal_score - team.diff_score;
    const Array<int> figures[] = {
        {team.point, team.win_num, team.draw_num, team.lose_num}, {team.goal_score, conceded, team.diff_score, played}};
    Array<String> details;
    // Page3 must be handled first, as figures has entries for two pages only. A team that hasn't
    // played gets dashes, which tells it from one with real zeros.
    if (page == Page3) details = {played ? team.compeletion_time : String("----/--/--　--：--：--")};
    else details = figures[page].map([&](int figure) { return played ? Format::text("{0}", figure) : String("-"); });
    SetDetails(details, ColorDef::GetTextColor(team.is_own == 1));

    mRankTxt->SetText(played ? LanguageExtentions::ConvertNumberToOrderFormat(team.rank) : String("-"));
    mTeamTxt->SetText(team.team_name);
    mEmblemPi->SetInfo(team.emblem_country_id);
    mNationalFlagPi->SetActive(page == Page1);
    if (page == Page1) mNationalFlagPi->SetFlag(team.country_id);
    // Clears any earlier border, so ShowBorder() must be called after Set(), not before.
    mBorderGo->SetActive(false);
    node().GetComponent<Image>()->SetColor(ColorDef::GetListColor(index));
}

void GradeListPage::ShowBorder(Color color) {
    mBorderGo->SetActive(true);
    mBorderGo->SetColor(color);
}

// ---- The table

void RankingListView::Init_QualifyNormal(const Ref<HttpRequest::SSvTROVEX>& model) { Init(model); }

void RankingListView::Init_QualifyFinal(const Ref<HttpRequest::SSvTROVEX>& model, bool isExtend) {
    // The second championship, `isExtend`, has no play-off.
    mTop100BtnPi->SetText(T(isExtend ? "event_btn_top" : "event_btn_playoff_border"));
    mTop100BtnPi->onClick = bind(this, [this, list = isExtend ? Top : Playoff] { JumpTo(list); });
    mNearMyPosBtnPi->onClick = bind(this, [this] { JumpTo(Near); });
    // Must be set before Init(), which shows the two buttons by it and draws the first page at
    // once.
    mIsFinal = true;
    Init(model);
}

// Keeps the open page of columns. Choosing the list that is already shown does nothing, so the
// screen doesn't dissolve for no change.
void RankingListView::JumpTo(ListTypes list) {
    if (list == mNowListTypes) return;
    DaskExtensions::DissolveScreen();
    mNowListTypes = list;
    UpdatePage(mNowType);
}

void RankingListView::Init(const Ref<HttpRequest::SSvTROVEX>& model) {
    mModel = model;
    mTop100BtnPi->SetActive(mIsFinal);
    mNearMyPosBtnPi->SetActive(mIsFinal);
    mCursorSet->CreateCursor(kPages);
    mLeftArrowBtn->onClick = bind(this, [this] { Turn(-1); });
    mRightArrowBtn->onClick = bind(this, [this] { Turn(1); });
    mScrollRect->spacing = 2;
    UpdatePage(Page1);
}

Array<Ref<TeamRanking>> RankingListView::rows() const {
    if (!mIsFinal) return mModel->team_ranking_list;
    if (!mModel->info_ranking) return nullptr;
    if (mNowListTypes == Near) return mModel->info_ranking->rank_info_list_near_own;
    auto& all = mModel->info_ranking->rank_info_list_top;
    // Only the best are cut to 100. For the play-off the list stays whole, since its border may
    // lie further down.
    int count = mNowListTypes == Top ? std::min(all.size(), kTopTeams) : all.size();
    return {all.begin(), all.begin() + count};
}

// The last rank in the play-off: the first `rank_border` clubs pass without it, and the next `playoff_border` play it.
static int playoffBorderOf(const HttpRequest::SSvTROVEX& model) { return model.rank_border + model.playoff_border; }

int RankingListView::GetPreviewRank(const Array<Ref<TeamRanking>>& rows) const {
    // The check for empty rows must come before own_rank_info is read, because rows() returns none
    // when info_ranking is missing. It also keeps the upper limit of the clamp below from being
    // -1.
    if (!mIsFinal || mNowListTypes == Top || rows.empty()) return 0;
    auto& own = mModel->info_ranking->own_rank_info;

    // The row that the user wants to see. Rows count from 0, and ranks from 1.
    int wanted = 0;
    // The border, a rank counted from 1, is also the row of the next team counted from 0: with 16
    // passing and 48 in the play-off it is 64, the row of rank 65. Near one's own team, rank 230
    // in a list that starts at rank 220 gives row 10.
    if (mNowListTypes == Playoff) wanted = playoffBorderOf(*mModel);
    else if (own) wanted = own->rank - rows[0]->rank;

    int halfAPage = MAX_DISPLAY_CELL_NUM / 2;  // puts the wanted row in the middle
    // Row 64 scrolls to 59, and row 2 would give -3, so it becomes 0.
    return std::clamp(wanted - halfAPage, 0, rows.size() - 1);
}

// Doesn't check the range; it relies on UpdatePage() disabling the left arrow on the first page
// and the right one on the last.
void RankingListView::Turn(int step) {
    DaskExtensions::DissolveScreen();
    UpdatePage(mNowType + step);
}

// The row of the first team below a border, or kNoBorder. `border` is the last rank above it.
static int CheckBorder(const Array<Ref<TeamRanking>>& rows, int border) {
    for (int i = 0; i < rows.size(); ++i) {
        int rank = rows[i]->rank >= 1 ? rows[i]->rank : i + 1;  // teams without a rank count by their row
        // With a border of 16 this looks for rank 17, which may be missing from a list that holds
        // only a part of the ranking.
        if (rank == border + 1) return i;
    }
    return kNoBorder;
}

// A hidden arrow keeps its place, so that the title between both doesn't move.
static void showArrow(Button& arrow, bool isShown) {
    // Transparency alone would leave the arrow open to taps, so it is disabled too.
    arrow.SetInteractable(isShown);
    arrow.node().GetOrAddComponent<GroupAlpha>()->SetAlpha(isShown ? 1 : 0);
}

void RankingListView::UpdatePage(int page) {
    // In the order of ListTypes, which is the index.
    constexpr const char* kLists[] = {
        "event_grade_label_rank_top", "event_grade_label_near_my_pos", "event_grade_label_rank_playoff"};
    mNowType = page;
    mCursorSet->SetCursor(page);
    showArrow(*mLeftArrowBtn, page != Page1);
    showArrow(*mRightArrowBtn, page != Page3);
    mAllObjTxt->SetText(T(mIsFinal ? kLists[mNowListTypes] : "league_info_ranking_tab"));
    mHeadings->SetHeadings(page);

    // The first qualifier has no separate row for the user's team, and the last one has none if
    // the reply lacks it. The label, the headings and the row are then hidden together.
    auto own = mIsFinal && mModel->info_ranking ? mModel->info_ranking->own_rank_info : nullptr;
    for (Node* part : {mPlayerObjTxt.node(), mPlayerHeadings.node(), mPlayerObj.node()}) part->SetActive(bool(own));
    mPlayerHeadings->SetHeadings(page);
    constexpr int kFirstRow = 0;  // whose colour it has
    if (own) mPlayerObj->Set(page, *own, kFirstRow);

    auto teams = rows();
    // Searched anew on each redraw, since the same border falls on another row, or on none, when
    // another part of the list is chosen.
    int border = CheckBorder(teams, mModel->rank_border);
    // Without a play-off the sum would equal rank_border and find the same row again.
    int playoffBorder = mModel->playoff_border < 1 ? kNoBorder : CheckBorder(teams, playoffBorderOf(*mModel));
    auto fill = [page, border, playoffBorder](GradeListPage& row, TeamRanking& team, int index) {
        row.Set(page, team, index);
        if (index == border) row.ShowBorder(palette::kBad);
        else if (index == playoffBorder) row.ShowBorder(palette::kWarning);
    };
    mScrollRect.Show(teams, unbound(fill), GetPreviewRank(teams));
}

// ---- Looks

constexpr float kRowHeight = 44, kDetailsWidth = 220;

void GradeListPage::Dress() {
    using namespace engine::kit;
    row(plate(node(), kWhite, 6), {.x = 6, .y = 4}, 6);
    sized(mRankTxt, 64, kRowHeight);
    sized(mEmblemPi, 40, 40);
    sized(mNationalFlagPi, 44, 30);
    say(mRankTxt, 22, kInk);
    say(mTeamTxt, 22, kInk, kLeft);
    room(*mTeamTxt.node(), {.width = 0, .height = kRowHeight, .minWidth = 60, .growX = 1});

    Node& details = row(box(node()), {}, 0);
    // The details share a fixed width and the team name takes the rest, so the columns of the
    // headings and the rows line up whatever the length of the name.
    room(details, {.width = kDetailsWidth, .height = kRowHeight, .minWidth = kDetailsWidth, .growX = 0});
    for (auto& detail : mDetailTxts) {
        put(details, detail);
        say(detail, 22, kInk);
        room(*detail.node(), {.width = 0, .height = kRowHeight, .minWidth = 10, .growX = 1});
    }

    // The border lies along the upper edge of the row, and takes no room in it.
    Node& line = plate(*mBorderGo.node(), kBad, 2);
    line.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    // Anchored to both upper corners, the line is as wide as the row: the size adds 0 to the width
    // and sets the height to 5.
    line.SetAnchorMin({0, 1});
    line.SetAnchorMax({1, 1});
    line.SetAnchoredPosition({});
    line.SetSizeDelta({0, 5});
}

}  // namespace Palvo::Scenes::MatchPvP::TROVEX::OverallInfo
