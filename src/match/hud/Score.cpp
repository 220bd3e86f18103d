#include "match/hud/Score.h"

#include "engine/Format.h"
#include "engine/ui/Kit.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"

WIDGET(MatchUIScore)

using namespace engine::kit;

void MatchUIScore::SetTeamColor(const MatchTeamColors& colors) {
    m_img_color[0]->SetColor(colors.home);
    m_img_color_sub[0]->SetColor(colors.home_sub);
    m_img_color[1]->SetColor(colors.away);
    m_img_color_sub[1]->SetColor(colors.away_sub);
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
        String text = ranks[i] > 0 ? T("match_common_ui_pause_panel_txt_team_rank") : String("");
        m_txt_rank[i]->SetText(text.replace("[rank]", LanguageExtentions::ConvertNumberToOrderFormat(ranks[i])));
    }
}

void MatchUIScore::SetScore(int home, int away) { m_txt_score->SetText(Format::text("{0} - {1}", home, away)); }
void MatchUIScore::SetVersus() { m_txt_score->SetText("VS"); }
void MatchUIScore::SetPkScore(int home, int away) { m_txt_pk_score->SetText(Format::text("PK {0} - {1}", home, away)); }

void MatchUIScore::Enlarge() {
    node().GetComponent<LayoutGroup>()->SetSpacing(20);
    for (int i : {0, 1}) {
        Node& side = *node().Find(i ? "Away" : "Home");
        side.GetComponent<LayoutGroup>()->DestroyNow();
        side.GetComponent<LayoutElement>()->DestroyNow();  // the new one holds because it comes after the column
        column(side, {}, 6);
        room(side, {.width = 220, .minWidth = 120, .growX = 1});

        // From top to bottom: the emblem, the strip of the colours, the name.
        Node& emblem = put(row(box(side)), m_emblem[i]);
        Node& colors = *m_img_color[i].node()->parent();
        emblem.SetSiblingIndex(0);
        colors.SetSiblingIndex(1);

        crest(m_emblem[i], 104);
        sized(m_img_color[i], 88, 8);
        sized(m_img_color_sub[i], 44, 8);
        say(m_txt_name[i], 28);
        say(m_txt_rank[i], 24, kSoft, kCenter, kRegular);
    }

    say(m_txt_score, 76);
    say(m_txt_pk_score, 30, kGold);
}

// ---- Looks

// A strip of each team's colours at the ends, the emblems beside the score.
void MatchUIScore::Dress() {
    row(node(), {}, 8);
    Node& left = row(box(node(), "Home"), {}, 8);
    Node& middle = column(box(node(), "Score"), {}, 0);
    Node& right = row(box(node(), "Away"), {}, 8);
    put(middle, m_txt_score, m_txt_pk_score);

    Node& homeStrip = row(box(left), {}, 0);
    Node& awayStrip = row(box(right), {}, 0);
    put(homeStrip, m_img_color[0], m_img_color_sub[0]);
    put(left, m_emblem[0], m_txt_name[0], m_txt_rank[0]);
    put(right, m_emblem[1], m_txt_name[1], m_txt_rank[1]);
    put(awayStrip, m_img_color_sub[1], m_img_color[1]);
    awayStrip.SetSiblingIndex(3);

    for (int i : {0, 1}) {
        plate(*m_img_color[i].node(), kWhite, 0);
        plate(*m_img_color_sub[i].node(), kSoft, 0);
        sized(m_img_color[i], 10, 48);
        sized(m_img_color_sub[i], 5, 48);
        crest(m_emblem[i], 44);
        say(m_txt_name[i], 26, kWhite, i ? kRight : kLeft);
        say(m_txt_rank[i], 20, kSoft, kCenter, kRegular);
        room(i ? right : left, {.minWidth = 60, .growX = 1});
    }

    say(m_txt_score, 40);
    say(m_txt_pk_score, 22, kGold);
}
