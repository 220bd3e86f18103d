/*
 * Shows two teams and the score between them, in a low row or, for a panel of its own, with larger
 * parts stacked in columns. The setters only fill labels, strips and emblems, while Dress() lays
 * them out. Both layouts share the setters and putScore(), and differ in how they place the teams.
 * In each array, index 0 is home and 1 is away.
 */
#include "match/hud/Score.h"

#include "engine/Format.h"
#include "engine/ui/Kit.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"

WIDGET(MatchUILargeScore)
WIDGET(MatchUIScore)

using namespace engine::kit;

void MatchUIScore::SetTeamColor(const MatchTeamColors& colors) {
    m_color[0]->SetColor(colors, MTC_TEAM_SIDE_HOME);
    m_color[1]->SetColor(colors, MTC_TEAM_SIDE_AWAY);
}

void MatchUIScore::SetEmblem(int home, int away, bool national_flag) {
    m_emblem[0]->SetInfo(home, national_flag);
    m_emblem[1]->SetInfo(away, national_flag);
}

void MatchUIScore::SetTeamName(const String& home, const String& away) {
    m_txt_name[0]->SetText(home);
    m_txt_name[1]->SetText(away);
}

void MatchUIScore::SetTeamRanking(int home, int away) {
    const int ranks[] = {home, away};
    for (int i : {0, 1}) {
        // A rank of 0 or less leaves the text empty, so replace() finds no "[rank]" in it. The
        // number is converted even then.
        String text = ranks[i] > 0 ? T("match_common_ui_pause_panel_txt_team_rank") : String("");
        m_txt_rank[i]->SetText(text.replace("[rank]", LanguageExtentions::ConvertNumberToOrderFormat(ranks[i])));
    }
}

void MatchUIScore::SetScore(int home, int away) { m_txt_score->SetText(Format::text("{0} - {1}", home, away)); }
// Shares its label with SetScore(), so the later call wins. The shoot-out has a label of its own,
// which neither of them clears.
void MatchUIScore::SetVersus() { m_txt_score->SetText("VS"); }
void MatchUIScore::SetPkScore(int home, int away) { m_txt_pk_score->SetText(Format::text("PK {0} - {1}", home, away)); }

// ---- Looks

void MatchUIScore::putScore(float size, float pkSize) {
    Node& middle = column(box(node(), "Score"), {}, 0);
    put(middle, m_txt_score, m_txt_pk_score);
    say(m_txt_score, size);
    say(m_txt_pk_score, pkSize, kGold);
}

// The strips are at both ends, the emblems beside the score.
void MatchUIScore::Dress() {
    row(node(), {}, 8);
    Node& left = row(box(node(), "Home"), {}, 8);
    put(left, m_color[0], m_emblem[0], m_txt_name[0], m_txt_rank[0]);

    putScore(40, 22);

    Node& right = row(box(node(), "Away"), {}, 8);
    put(right, m_emblem[1], m_txt_name[1], m_txt_rank[1], m_color[1]);
    // Puts the wider first colour at the outer end, as on the home side.
    m_color[1]->Mirror();

    for (int i : {0, 1}) {
        sized(m_color[i], 15, 48);
        crest(m_emblem[i], 44);
        say(m_txt_name[i], 26, kWhite, i ? kRight : kLeft);
        room(*m_txt_name[i].node(), {.minWidth = 40});
        say(m_txt_rank[i], 20, kSoft, kCenter, kRegular);
        room(i ? right : left, {.minWidth = 60, .growX = 1});
    }
}

void MatchUILargeScore::Dress() {
    row(node(), {}, 20);
    // The order of these calls matters: each adds its box to the row, so the score comes between
    // the teams.
    putTeam(0);
    putScore(76, 30);
    putTeam(1);
    m_color[1]->Mirror();
}

void MatchUILargeScore::putTeam(int team) {
    Node& side = column(box(node(), team ? "Away" : "Home"), {}, 6);
    room(side, {.width = 220, .minWidth = 120, .growX = 1});

    // In rows of their own, since a column makes its parts as wide as itself.
    put(row(box(side)), m_emblem[team]);
    put(row(box(side)), m_color[team]);

    put(side, m_txt_name[team], m_txt_rank[team]);

    crest(m_emblem[team], 104);
    // Lies flat here, where the low row has it upright at 15 by 48.
    sized(m_color[team], 132, 8);
    say(m_txt_name[team], 28);
    say(m_txt_rank[team], 24, kSoft, kCenter, kRegular);
}
