#include "engine/Node.h"
#include "engine/Window.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "match/hud/BroadcastPanel.h"
#include "match/hud/MainPanel.h"
#include "match/hud/Score.h"
#include "tests/Hand.h"
#include "tests/matchcore/Matches.h"

#include <gtest/gtest.h>

TEST(Hud, showsThePlay) {
    engine::Window::openUnseen(750, 1334);
    Node* pitch = Node::Create("Pitch", nullptr);
    pitch->Fill();
    pitch->AddComponent<Canvas>();
    pitch->AddComponent<Image>()->SetColor(Color::hex(0x3D8640));
    auto* panel = CreateFromTemplate<MatchUIMainPanel>("Prefabs/FootballMatch/main", Look::Panel);
    panel->SetActive(false);
    panel->Show(true);
    MatchTeamColors colors{Color::hex(0x2F6FE0), Color::hex(0xffffff), Color::hex(0xD8303C), Color::hex(0x202020)};
    panel->m_score_panel->SetTeamColor(colors);
    MatchUIBroadcastItemView::SetTeamColor(colors);
    panel->m_score_panel->SetScore(2, 1);
    panel->SetMatchTime("37:05");
    panel->SetMatchPhase("1st");
    MatchToShow shown = simulate(1);
    for (auto* team : {shown.header->team_home.get(), shown.header->team_away.get()})
        for (auto& p : team->player_list) p->edit_info->name = "佐藤 翔太";
    NotingCore core(shown);
    core.playToTheEnd();
    panel->m_broadcast_panel->ChangeBroadDraw(core);
    settle(20);
    picture("hud_main");
    EXPECT_EQ(flaws(), "");
}
