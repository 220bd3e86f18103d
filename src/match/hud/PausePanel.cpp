/*
 * Fills the pause panel with the regular players of both teams, one row each, and lays out its
 * window: the score, then the two squads side by side, then the buttons.
 */
#include "match/hud/PausePanel.h"

#include "api/MasterTeam.h"
#include "engine/ui/Kit.h"
#include "match/hud/PlayerInfo.h"
#include "match/hud/Score.h"
#include "matchcore/TeamData.h"
#include "model/ext/Formations.h"

WIDGET(MatchUIPausePanel)

using namespace engine::kit;

void MatchUIPausePanel::Show(bool isActive, bool isAnim) {
    MatchUIBehaviour::Show(isActive, isAnim);
    for (Button* button : {m_btn_exit.get(), m_btn_resume.get()}) button->SetInteractable(isActive);
}

void MatchUIPausePanel::SetPauseUIPlayerInfo(const TEAM_DATA& home, const TEAM_DATA& away) {
    auto fill = [](auto& rows, const TEAM_DATA& team) {
        auto formation = Palvo::HttpRequest::ExtGetFormationBase(team.formation_id, TEAM_DATA::kRegulars);
        for (int i = 0; i < TEAM_DATA::kRegulars; ++i) {
            const PLAYER_DATA* player = team.GetRegularPlayerData(i);
            // A place without a player gives a null pointer: SetInfo hides the row then, and no
            // position is looked up.
            rows[i]->SetInfo(player, player ? player->ActualPosiDetail(formation.get()) : 0);
            // Must come after SetInfo, which hides the gauge and shows one card at most; the other
            // way round, the stamina and a second yellow card would be lost.
            if (player) rows[i]->ShowCondition(*player);
        }
    };
    fill(m_player_info_home, home);
    fill(m_player_info_away, away);
}

// ---- Looks

void MatchUIPausePanel::Dress() {
    Node& sheet = window(node());
    put(sheet, m_teams);
    Node& squads = row(box(sheet, "Squads"), {}, 16);
    for (auto* rows : {&m_player_info_home, &m_player_info_away}) {
        Node& squad = column(plate(box(squads, "Squad"), kRaised, 12), {.x = 10, .y = 8}, 0);
        room(squad, {.width = 320, .growX = 1, .growY = 0});
        for (auto& player : *rows) put(squad, player);
    }
    put(row(box(sheet, "Buttons"), {}, 16), m_btn_exit, m_btn_resume);
}
