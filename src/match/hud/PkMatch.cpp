/*
 * Keeps the kicks of a shoot-out for both teams and shows them on a board, five columns to a page.
 * SetPK2dRequest only parks a result; ExecPk2dBoardScore moves it into the history. m_hist holds
 * the results of all pages, and m_board_index picks the five kicks that are seen. draw() derives
 * the whole board from these two, so whatever changes them has to call it afterwards.
 */
#include "match/hud/PkMatch.h"

#include "engine/ui/Kit.h"
#include "widgets/Emblem.h"

WIDGET(MatchUIPKMatch)

using namespace engine::kit;

static constexpr int kColumns = 5;

void MatchUIPKMatch::SetEmblem(int home, int away, bool national_flag) {
    m_emblem[0]->SetInfo(home, national_flag);
    m_emblem[1]->SetInfo(away, national_flag);
}

void MatchUIPKMatch::SetTeamColor(const MatchTeamColors& colors) {
    m_color[0]->SetColor(colors, MTC_TEAM_SIDE_HOME);
    m_color[1]->SetColor(colors, MTC_TEAM_SIDE_AWAY);
    draw();
}

void MatchUIPKMatch::SetPK2dRequest(MTC_TEAM_SIDE team_side, bool is_success) {
    // The cast turns a negative side into a huge number, so one comparison lets through just 0 and
    // 1, the valid indices of m_hist. A second request made before the first is shown replaces it.
    if (uint32_t(team_side) > 1) return;
    mRequestedSide = team_side;
    mIsRequestedSuccess = is_success;
}

void MatchUIPKMatch::ExecPk2dBoardScore() {
    if (!IsPk2dRequesting()) return;
    // The request is cleared as it is read, so a repeated call adds nothing.
    MTC_TEAM_SIDE side = std::exchange(mRequestedSide, MTC_TEAM_SIDE_INVALID);
    add(side, mIsRequestedSuccess ? SUCCESS : FAILURE);
}

void MatchUIPKMatch::ChangePageIfBoardFull() {
    // The first page (index 0) needs 5 kicks from both teams, the second 10. At 5 against 4 the
    // page stays.
    size_t kicksUpToHere = size_t(m_board_index + 1) * kColumns;
    if (m_hist[0].size() < kicksUpToHere || m_hist[1].size() < kicksUpToHere) return;
    ++m_board_index;
    draw();
}

void MatchUIPKMatch::AddRemainColumnWithCancel() {
    // A team with 7 results gets 3 cancelled ones, which makes 10. A count that is already a
    // multiple of five, 0 included, gets none.
    for (int team : {0, 1})
        while (m_hist[team].size() % kColumns) add(team, CANCEL);
}

int MatchUIPKMatch::GetScore(MTC_TEAM_SIDE team_side) const {
    return uint32_t(team_side) > 1 ? 0 : int(std::count(m_hist[team_side].begin(), m_hist[team_side].end(), SUCCESS));
}

void MatchUIPKMatch::SetOrientation(bool isWide) {
    struct Place {
        Vec2 corner, offset;
    };
    const Place atSide = {{0, 1}, {16, -16}};
    const Place atFoot = {{.5f, 0}, {0, 60}};
    const Place atTop = {{.5f, 1}, {0, -110}};
    const Place& place = isWide ? atSide : m_is_below_pitch ? atFoot : atTop;
    // One point serves as both anchors and as the pivot, so the offset is measured from a corner
    // or edge of the parent to the same one of the board.
    m_board->SetAnchorMin(place.corner);
    m_board->SetAnchorMax(place.corner);
    m_board->SetPivot(place.corner);
    m_board->SetAnchoredPosition(place.offset);
}

void MatchUIPKMatch::add(int team, MATCH_UI_PK_RESULT result) {
    m_hist[team].push_back(result);
    draw();
}

void MatchUIPKMatch::draw() {
    // By MATCH_UI_PK_RESULT.
    const Shape marks[] = {{.icon = "minus", .iconColor = kSoft},
        {.icon = "check-circle", .iconShare = .8f, .iconColor = kGoodOnDark},
        {.icon = "times-circle", .iconShare = .8f, .iconColor = kBadOnDark}};
    for (int i = 0; i < kColumns; ++i) {
        // On the second page (index 1), column 2 is kick 7 counted from 0, and its label says 8.
        size_t kick = size_t(m_board_index * kColumns + i);
        m_round_num[i]->SetText(Format::number(int64_t(kick) + 1));
        for (int team : {0, 1}) {
            auto& column = team ? m_result_away[i] : m_result_home[i];
            // A kick that hasn't been taken gets an empty shape, which also wipes the mark left
            // from the page before.
            column->m_result->SetShape(kick < m_hist[team].size() ? marks[m_hist[team][kick]] : Shape());
        }
    }
    for (int team : {0, 1}) m_txt_total[team]->SetText(Format::number(int64_t(GetScore(MTC_TEAM_SIDE(team)))));
}

// ---- Looks

void MatchUIPKMatch::Column::Dress() {
    plate(node(), kRaised, 8);
    room(node(), {.width = 64, .height = 56, .growY = 0});
    m_result.node()->Fill(6);
    plate(*m_result.node(), kNothing);
}

void MatchUIPKMatch::Dress() {
    Node& board = dock(*m_board.node(), {.5f, 1});
    plate(board, kDeep);
    column(board, {.top = 10, .bottom = 16, .x = 20}, 8);

    // The numbers stand above the kicks: not above the emblem to their left, nor the total to their right.
    Node& head = row(box(board, "Head"), {.left = 86, .right = 74}, 10);
    for (auto& label : m_round_num) {
        put(head, label);
        say(label, 20, kSoft);
        // As wide as a Column, and with the same gap of 10 in both rows, so that each number stays
        // over its kick.
        sized(label, 64, 26);
    }

    for (int team : {0, 1}) {
        Node& line = row(box(board, "Line"), {}, 10);
        put(line, m_color[team], m_emblem[team]);
        for (auto& column : team ? m_result_away : m_result_home) put(line, column);
        put(line, m_txt_total[team]);
        sized(m_color[team], 12, 52);
        crest(m_emblem[team], 56);
        say(m_txt_total[team], 40);
        sized(m_txt_total[team], 56, 56);
    }
}
