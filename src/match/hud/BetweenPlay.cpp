/*
 * Fills, shows and lays out the panels that stand on the screen while play rests. A caller first
 * gives a panel its data through a setter and then shows it; the animation of MatchUIBehaviour
 * ends in AnimInEnd() and AnimOutEnd(), where the panels of the break and of the winners go on
 * with their button and callbacks. Until then the button stays hidden, so that nobody presses it
 * too early. The Dress() methods build the node trees, and SetMode() and the versus panel's
 * SetOrientation() reach their nodes through the parents set there.
 */
#include "match/hud/BetweenPlay.h"

#include "api/MasterTeam.h"
#include "api/Replay.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "matchcore/TeamData.h"
#include "model/ext/Formations.h"
#include "ui/LightRays.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"

WIDGET(MatchUITitle)
WIDGET(MatchUIPhaseInterval)
WIDGET(MatchUIPopupScore)
WIDGET(MatchUIVersusPanel)
WIDGET(MatchUIWinners)
WIDGET(MatchUIWinners3d)

using namespace engine::kit;
using namespace Palvo::HttpRequest;

// ---- The title

void MatchUITitle::SetMatchInfo(const String& info, int difficulty) {
    struct Grade {
        const char* text;
        uint32_t color;
    };
    // The difficulty itself is the index, so the order matters: 2 gives the text for normal in
    // 0x3FCB70.
    constexpr Grade grades[] = {
        {},  // 0: not a match of an arena
        {"npc_arena_stage_difficulty_easy", 0x30A4E6},
        {"npc_arena_stage_difficulty_normal", 0x3FCB70},
        {"npc_arena_stage_difficulty_hard", 0xF08615},
        {"npc_arena_stage_difficulty_very_hard", 0xFF5468},
    };

    // With five entries, 1 to 4 are graded. For 0, a negative value or 5 and above, the text stays
    // empty and the table isn't read.
    bool isGraded = difficulty > 0 && size_t(difficulty) < std::size(grades);
    m_txt_match_info->SetText(info);
    m_txt_difficulty->SetText(isGraded ? T(grades[difficulty].text) : String(""));
    m_txt_difficulty->SetColor(Color::hex(isGraded ? grades[difficulty].color : 0));
}

// ---- The score

void MatchUIPopupScore::ShowFor(float time) {
    // ShowWithTitleFor() uses the same board and may have left the title on, so it is switched off
    // each time.
    m_title->SetActive(false);
    // The class name is needed: without it this method would call itself without end.
    MatchUIBehaviour::ShowFor(time);
}

void MatchUIPopupScore::ShowWithTitleFor(float time) {
    m_title->SetActive(true);
    MatchUIBehaviour::ShowFor(time);
}

// ---- The break

static String number(int value) { return Format::text("{0}", value); }
static String percent(int value) { return Format::text("{0}%", value); }

void MatchUIPhaseInterval::SetIntervalInfo(const SMpMatchInterval* data) {
    using Team = const SMpMatchIntervalDetail&;
    // One function formats the value for both teams, so the two columns of a row can't drift
    // apart.
    struct Told {
        const char* name;  // the key of its text
        String (*of)(Team);
    };
    // The rows appear in this order. With sht_all 12 and sht_on_tgt 5, the second one reads
    // "12(5)".
    constexpr Told kTold[] = {
        {"match_interval_possession", [](Team team) { return percent(team.bal_pssn); }},
        {"match_interval_shots", [](Team team) { return Format::text("{0}({1})", team.sht_all, team.sht_on_tgt); }},
        {"match_interval_passes", [](Team team) { return percent(team.pas_scs); }},
        {"match_interval_free_kicks", [](Team team) { return number(team.fre_kck); }},
        {"match_interval_corners", [](Team team) { return number(team.cnr_kck); }},
        {"match_interval_fouls", [](Team team) { return number(team.foul); }},
        {"match_interval_offsides", [](Team team) { return number(team.offside); }},
        {"match_interval_yellow_cards", [](Team team) { return number(team.card_y); }},
        {"match_interval_red_cards", [](Team team) { return number(team.card_r); }},
    };
    // The loop below uses one index for the table and for m_rows, so a new line here also needs a
    // higher kRows in the header.
    static_assert(std::size(kTold) == kRows);

    // The first entry of team_info is the home team, the second the away team. Either may be
    // missing by itself.
    Ref<SMpMatchIntervalDetail> home = data ? data->team_info.get(0) : nullptr;
    Ref<SMpMatchIntervalDetail> away = data ? data->team_info.get(1) : nullptr;
    // Stands in for a team without data. So each row is still written, and no numbers of an
    // earlier break remain.
    SMpMatchIntervalDetail nothing;

    for (int i = 0; i < kRows; ++i) {
        m_rows[i]->m_txt_home->SetText(kTold[i].of(home ? *home : nothing));
        m_rows[i]->m_txt_what->SetText(T(kTold[i].name));
        m_rows[i]->m_txt_away->SetText(kTold[i].of(away ? *away : nothing));
    }
}

void MatchUIPhaseInterval::Show(bool isActive, bool isAnim) {
    m_btn_resume->Hide();  // until the panel has come in
    MatchUIBehaviour::Show(isActive, isAnim);
}

// The button waits for the end of the animation, and its ten seconds are counted from here, not
// from Show().
void MatchUIPhaseInterval::AnimInEnd() {
    MatchUIBehaviour::AnimInEnd();
    constexpr float kGoesOnAfter = 10;  // seconds
    m_btn_resume->Show(MatchUINextButton::Continue, onResume, kGoesOnAfter);
}

// ---- The teams

void MatchUIVersusPanel::SetMode(MATCH_UI_VERSUS_PANEL_VIEW_MODE mode) {
    // Leaves both cards of each team as they are, so a caller can pass a mode without changing the
    // view.
    if (mode == UNCHANGE) return;
    for (int i : {0, 1}) {
        // Dress() puts each radar into a white card of its own. The card is switched, not the
        // radar, or an empty white plate would remain.
        Node& radarCard = *m_radar[i].node()->parent();
        radarCard.SetActive(mode == RADAR_CHART);
        m_team_info[i]->SetActive(mode == TEAM_INFO);
    }
}

// Fills both views at once, the radar and the card with formation and grade, so SetMode() can
// change between them later without new data.
void MatchUIVersusPanel::SetRadarChart(const TEAM_DATA& home, const TEAM_DATA& away) {
    const TEAM_DATA* teams[] = {&home, &away};
    for (int i : {0, 1}) {
        // A team without a chart leaves its radar untouched; its formation and grade are still
        // written below.
        if (auto& graph = teams[i]->radar_chart)
            m_radar[i]->SetupTeam(Palvo::EvaluateGraph({graph->off, graph->def, graph->tec, graph->men, graph->pys, graph->sta}),
                teams[i]->grade_score, teams[i]->graph_type);
        auto formation = ExtGetFormationBase(teams[i]->formation_id, TEAM_DATA::kRegulars);
        m_txt_formation[i]->SetText(formation ? formation->name : String(""));
        m_txt_grade[i]->SetText(Format::text("{0:N0}", teams[i]->grade_score));
    }
}

// Switches the holder around the button, not the button. The holder has a fixed height from
// Dress(), so the sheet doesn't jump when the button appears in it.
void MatchUIVersusPanel::SetSkippable(bool isSkippable) { m_btn_place->SetActive(isSkippable); }

// Each call hides the button, so it has to be shown after this one, not before.
void MatchUIVersusPanel::Show(bool isActive, bool isAnim) {
    m_btn_skip->Hide();  // MatchManager shows it once the match is loaded and can begin
    MatchUIBehaviour::Show(isActive, isAnim);
}

// ---- The winners

void MatchUIWinners::SetWinner(const Winner& winner) {
    m_txt_match_info->SetText(winner.match_info);
    m_txt_team_winner->SetText(winner.team);
    m_emblem->SetInfo(winner.emblem, winner.national_flag);
    // This image forms the two lines around the band here, and a single thin line in
    // MatchUIWinners3d.
    m_img_match_winner_color->SetColor(winner.color);
}

void MatchUIWinners::ShowWith(const Callback<>& onOpened, const Callback<>& onClosed) {
    // Both are stored before Show(), since the ends of the animations take them from these
    // members. A second call before the panel has closed replaces them, and the earlier ones are
    // not called.
    mOnOpened = onOpened;
    mOnClosed = onClosed;
    m_ok_button->Hide();
    Show(true);
}

void MatchUIWinners::AnimInEnd() {
    MatchUIBehaviour::AnimInEnd();
    // The member is emptied before the call, so if the callback calls ShowWith() again, the new
    // callbacks aren't wiped out.
    std::exchange(mOnOpened, {})();  // called once
    // The button only starts the way out. The caller hears of it through mOnClosed in
    // AnimOutEnd(), when the panel has gone.
    m_ok_button->Show(MatchUINextButton::Continue, bind(this, [this] { Hide(); }));
}

void MatchUIWinners::AnimOutEnd() {
    MatchUIBehaviour::AnimOutEnd();
    std::exchange(mOnClosed, {})();  // called once
}

namespace {
// Rays of light that turn behind the winners.
struct Glory : engine::Visual {
    void Draw(engine::DrawList& list) const override {
        Rect band = node().rect();
        // The rays reach .6 of the width from the centre, beyond the sides and far above the band,
        // so they are cut off at its edges. The clip must be popped again, or it would also cut
        // what is drawn later.
        list.pushClip(band);
        // The angle comes from the clock alone, so there is no state to keep and Draw() can stay
        // const.
        float turn = float(Clock::time()) * .15f;
        LightRays{.color = faded(kGold, .4f), .count = 16, .turn = turn, .reach = band.width * .6f}.Draw(list, band.center());
        list.popClip();
    }
};
}  // namespace

// ---- Looks

void MatchUITitle::Dress() {
    column(node(), {}, 0);
    say(m_txt_match_info, 28, kGold);
    say(m_txt_difficulty, 24);
}

// The place of the score on an upright screen: in the middle, below the panel at the upper edge.
constexpr Vec2 kScoreEdge = {.5f, 1}, kScoreOffset = {0, -100};

// Uses the same constants as Dress(), so an upright screen gets the same place from both.
void MatchUIPopupScore::SetOrientation(bool isWide) { placeBesideScene(*m_board, isWide, kScoreEdge, kScoreOffset); }

void MatchUIPopupScore::Dress() {
    Node& board = dock(*m_board.node(), kScoreEdge, kScoreOffset, {700, 0});
    plate(board, kDeep, 20);
    column(board, {.top = 16, .bottom = 20, .x = 20}, 8);
    put(board, m_title, m_play_score);
}

void MatchUIPhaseInterval::Row::Dress() {
    row(node());
    room(node(), {.height = 42, .growX = 1, .growY = 0});
    say(m_txt_home, 28);
    say(m_txt_what, 22, kSoft, kCenter, kRegular);
    say(m_txt_away, 28);
    // The outer labels have equal widths and all three grow alike, which keeps the middle one
    // centred and the columns in line from row to row.
    room(*m_txt_home.node(), {.width = 180, .height = 40, .growX = 1, .growY = 0});
    room(*m_txt_what.node(), {.width = 260, .height = 40, .growX = 1, .growY = 0});
    room(*m_txt_away.node(), {.width = 180, .height = 40, .growX = 1, .growY = 0});
}

void MatchUIPhaseInterval::Dress() {
    Node& sheet = window(node());
    put(sheet, m_play_score);
    // Nine rows of 42 without gaps, and 6 above and below, make the table 390 high.
    Node& table = column(plate(box(sheet, "Table"), kRaised, 12), {.x = 12, .y = 6}, 0);
    for (auto& row : m_rows) put(table, row);
    put(sheet, m_btn_resume);
}

void MatchUIVersusPanel::SetOrientation(bool isWide) {
    // The sheet isn't stored anywhere. It is found as the parent of m_teams, so m_teams must stay
    // its direct child, and Dress() must have run.
    Node& sheet = *m_teams.node()->parent();
    placeBesideScene(sheet, isWide, {.5f, 0}, {0, 16});  // on an upright screen, where makeSheetBelowScene() puts it
}

void MatchUIVersusPanel::Dress() {
    Node& sheet = makeSheetBelowScene();
    put(sheet, m_title, m_teams);
    m_teams->SetVersus();

    Node& teams = row(box(sheet, "Teams"), {}, 8);
    // Both cards of a team are put into the same row; SetMode() then leaves one of them visible.
    for (int i : {0, 1}) {
        put(teams, m_team_info[i]);
        Node& info = plate(*m_team_info[i].node(), kRaised, 12);
        column(info, {.x = 8, .y = 14}, 4);
        room(info, {.width = 300, .growX = 1, .growY = 0});
        put(info, m_txt_formation[i], m_txt_grade[i]);
        say(m_txt_formation[i], 26);
        say(m_txt_grade[i], 34, kGold);
        Node& card = put(plate(box(teams, "Radar"), kWhite, 12), m_radar[i]);
        room(card, {.width = 320, .height = 300, .growX = 1, .growY = 0});
        m_radar[i].node()->Fill(8);
    }

    put(sheet, m_btn_place);
    put(row(*m_btn_place.node()), m_btn_skip);
    // The minimum keeps the row at 76 while the button in it is still hidden.
    room(*m_btn_place.node(), {.height = 76, .minHeight = 76, .growX = 1});
}

// In English like the other words that a match shouts.
static void writeChampions(Node& parent, float size) {
    auto* words = box(parent, "Champions").AddComponent<Label>();
    words->SetStyle(text(size, kWhite, kCenter, kBold));
    words->SetText("CHAMPIONS");
}

void MatchUIWinners::Dress() {
    // A dark band across the screen, between two lines in the winners' colour.
    m_img_match_winner_color.node()->SetAnchorMin({0, .5f});
    m_img_match_winner_color.node()->SetAnchorMax({1, .5f});
    // The anchors span the full width at half the height, so this means as wide as the screen and
    // 600 high.
    m_img_match_winner_color.node()->SetSizeDelta({0, 600});
    Node& band = stretched(*m_img_match_winner_color.node(), "Band");
    // Leaves 10 free below and above. The dark band is 580 high, and the coloured image behind it
    // shows as two lines.
    band.SetOffsetMin({0, 10});
    band.SetOffsetMax({0, -10});
    plate(band, kDeep, 0);
    stretched(band, "Glory").AddComponent<Glory>();
    plate(*m_img_match_winner_color.node(), kWhite, 0);

    Node& middle = dock(box(node(), "Middle"), {.5f, .5f}, {}, {700, 0});
    column(middle, {}, 14);
    Node& title = row(box(middle), {}, 24);
    Node& trophy = box(title, "Trophy");
    room(plate(trophy, kNothing), {.width = 90, .height = 90});
    trophy.GetComponent<Image>()->SetShape({.icon = "trophy", .iconShare = 1, .iconColor = kGold});
    writeChampions(title, 64);
    put(middle, m_txt_match_info);
    put(row(box(middle)), m_emblem);
    put(middle, m_txt_team_winner, m_ok_button);

    say(m_txt_match_info, 34, kGold);
    crest(m_emblem, 130);
    shout(m_txt_team_winner, 60);
}

// Replaces the layout of MatchUIWinners without calling it. The inherited methods still fill the
// same elements, so each of them needs a place here too.
void MatchUIWinners3d::Dress() {
    Node& board = dock(box(node(), "Board"), {.5f, 0}, {0, 40}, {700, 0});
    plate(board, kDeep, 20);
    column(board, {.top = 16, .bottom = 20, .x = 20}, 10);

    writeChampions(board, 40);
    put(board, m_txt_match_info);
    put(row(box(board)), m_emblem);
    put(board, m_txt_team_winner, m_img_match_winner_color, m_ok_button);
    room(plate(*m_img_match_winner_color.node(), kWhite, 3), {.width = 0, .height = 6});
    say(m_txt_match_info, 30, kGold);
    crest(m_emblem, 90);
    say(m_txt_team_winner, 40);
}
