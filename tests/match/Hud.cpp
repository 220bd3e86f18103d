/*
 * Brings up the match HUD in one state after another, in an upright and a wide window, and expects
 * flaws() to come back empty. A Stage plays a simulated match up to its middle once; open() then
 * builds a HUD and a pitch view on that core for each entry of kScenes, whose function sets up the
 * panel to be seen. The scene is reloaded between entries, so the core is shared while the HUD is
 * new.
 */
#include "api/Replay.h"
#include "engine/Node.h"
#include "engine/Window.h"
#include "engine/space/Camera.h"
#include "match/Match2D.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/Formation.h"
#include "match/hud/LoadingMask.h"
#include "match/hud/MainPanel.h"
#include "match/hud/MatchUIController.h"
#include "match/hud/PausePanel.h"
#include "match/hud/PkMatch.h"
#include "match/hud/Players.h"
#include "match/hud/PopUps.h"
#include "tests/Hand.h"
#include "tests/matchcore/Matches.h"

#include <gtest/gtest.h>

namespace {

// n counts the players across both teams and also tells the teams apart: it is 0 while the home
// team gets its name and colours and above 0 for the away team. This needs a home team with at
// least one player.
MatchToShow namedMatch() {
    MatchToShow shown = simulate(1);
    const char* names[] = {"佐藤 翔太", "M. Rodriguez", "鈴木 大輔", "C. Wellington", "高橋 蓮"};
    int n = 0;

    for (auto* team : {shown.header->team_home.get(), shown.header->team_away.get()}) {
        team->team_edit->name = n ? "Minamihama United" : "FC北浜";
        team->team_edit->uni_color1 = n ? 17 : 21;
        team->team_edit->uni_color2 = n ? 1 : 5;
        team->rank = n ? 12 : 3;
        team->grade_score = 12000;
        for (auto& p : team->player_list) {
            p->edit_info->name = p->edit_info->short_name = names[n % 5];
            // Numbers start over after 20: the 21st player has n = 20 and gets number 1. The name
            // above must be chosen before n grows here.
            p->uni_number = n++ % 20 + 1;
        }
    }

    // Eleven cells for the home team, the one the lineup entry shows. The first element spells out
    // std::pair because the list's type is deduced from it.
    for (auto [x, z] :
        {std::pair(10, 18), {2, 14}, {7, 15}, {13, 15}, {18, 14}, {10, 11}, {5, 8}, {15, 8}, {2, 4}, {18, 4}, {10, 2}}) {
        auto cell = New<Palvo::HttpRequest::SMpFieldPos>();
        cell->x = x;
        cell->z = z;
        shown.header->team_home->pos_list.add(cell);
    }

    shown.header->match_info = "ノーザンリーグ 第12節";
    return shown;
}

// The core in the middle of a match.
struct Stage {
    MatchToShow shown = namedMatch();
    NotingCore core{shown};
    MatchUIController* hud = nullptr;
    Match2DController* view = nullptr;

    Stage() {
        for (int i = 0; i < 9000; ++i) core.Palvo_ExecUpdate_Once();
    }
    // Overwrites both pointers, so the test reloads the scene between two calls. The view hangs
    // below the HUD's node and takes its colours, hence the HUD is made and given the match first.
    void open() {
        hud = MatchUIController::Create();
        view = Match2DController::Create(hud->node());
        hud->SetMatch(core, *shown.header, Palvo::Scenes::Shared::Match::SceneMode::Normal, 3);
        view->Load(core, hud->colors(), "match_pitch_01.png");
        hud->DrawUpdate();
        view->DrawUpdate();
        hud->SetMatchUIMode(MatchUIController::MATCH_INPLAY);
    }
};

// show is a plain function pointer, so the lambdas in the table can't capture; what they need
// comes through hud and stage. name ends up in the picture's name and has to be unique.
struct Scene {
    const char* name;
    float seconds;
    void (*show)(MatchUIController& hud, Stage& stage);
};
// clang-format off
const Scene kScenes[] = {
    {"play", .5, [](auto&, auto&) {}},
    {"pause", .5, [](auto& hud, auto& stage) {
         hud.m_pause_ui->SetPauseUIPlayerInfo(*stage.core.GetTeamData(MTC_TEAM_SIDE_HOME), *stage.core.GetTeamData(MTC_TEAM_SIDE_AWAY));
         hud.m_pause_ui->Show(true);
     }},
    {"interval", .5, [](auto& hud, auto& stage) {
         hud.m_interval_ui->SetIntervalInfo(stage.shown.match.work->interval.first().get());
         hud.m_interval_ui->Show(true);
     }},
    {"versus", .5, [](auto& hud, auto&) {
         hud.m_versus_ui->SetMode(MatchUIVersusPanel::RADAR_CHART);
         hud.m_versus_ui->Show(true);
         hud.m_versus_ui->m_btn_skip->Show(MatchUINextButton::Skip, {}, 3);
     }},
    {"score", .5, [](auto& hud, auto&) { hud.m_score_ui->ShowFor(5); }},
    {"goal", .5, [](auto& hud, auto&) { hud.m_text_anim->Play(MatchUITextAnim::EXCELLENT_GOAL, {}); }},
    {"event", .5, [](auto& hud, auto&) {
         hud.SetMatchUIMode(MatchUIController::EVENT_SCENE);
         hud.ShowPlayerEvent(MTC_TEAM_SIDE_HOME, 7);
         hud.m_ui_event_2d->SetInfoGoal(2);
         hud.m_ui_event_2d->ShowFor(5);
     }},
    {"changes", .5, [](auto& hud, auto&) {
         hud.m_substitution->ClearSubstitutionInfo();
         for (int i : {3, 4}) hud.AddSubstitutionInfo(MTC_TEAM_SIDE(i % 2), i, 11 + i, i == 4);
         hud.m_substitution->Show(true);
     }},
    {"names", .5, [](auto& hud, auto&) {
         Node* duel[] = {Node::Create("striker"), Node::Create("defender")};
         Node* hip = Node::Create("hip", duel[0]);
         duel[0]->SetPosition({0, -1, 20});
         duel[1]->SetPosition({.4f, -1, 20.5f});
         hip->SetPosition({0, -.1f, 20});
         hud.SetPlayer2dUICamera(Node::Create("eye")->AddComponent<Camera>());
         for (int side : {0, 1}) hud.SetPlayerNamePlate(MTC_TEAM_SIDE(side), duel[side], 3);
         hud.SetPlayerSkill2d(MTC_TEAM_SIDE_HOME, hip, 1111, 0, false);
     }},
    {"shootout", .5, [](auto& hud, auto&) {
         hud.SetMatchUIMode(MatchUIController::PK_MATCH);
         // Sides take turns, and kicks 1 and 4 are the ones passed as false: side 0 gets three out
         // of four, side 1 two out of three.
         for (int kick = 0; kick < 7; ++kick) {
             hud.m_pk_2d->SetPK2dRequest(MTC_TEAM_SIDE(kick % 2), kick % 3 != 1);
             hud.m_pk_2d->ExecPk2dBoardScore();
         }
         hud.m_pk_2d->AddRemainColumnWithCancel();
     }},
    {"combos", .5, [](auto& hud, auto&) {
         for (int kind = 0; kind < 9; ++kind)
             hud.m_formation_combo->PlayComboAnim(MTC_TEAM_SIDE(kind % 2), {.kind = MatchUIFormationComboItem::Kind(kind), .id = 1, .activate = kind != 3, .count = kind > 4 ? 3 : 1, .isSupport = true});
         hud.m_game_plan->Play(1, hud.colors().home, {});
     }},
    {"lineup", 2, [](auto& hud, auto& stage) {
         hud.m_formation_info_panel_ui->Show(true);
         hud.m_formation_info_panel_ui->SetFormationInfo(
                 *stage.shown.header->team_home, hud.colors(), MTC_TEAM_SIDE_HOME, false);
         hud.m_formation_info_panel_ui->m_btn_skip->Show(MatchUINextButton::Skip, {});
     }},
    {"winners", .5, [](auto& hud, auto&) {
         hud.SetMatchUIMode(MatchUIController::DISABLE);
         hud.m_winners->SetWinner({.match_info = "ノーザンリーグ 優勝", .team = "FC北浜", .color = hud.colors().home});
         hud.m_winners->ShowWith({}, {});
     }},
    {"loading", .5, [](auto& hud, auto&) { hud.m_ui_loading_mask->StartFakeLoadingBar(20, nullptr); }},
    {"transition", .4, [](auto& hud, auto&) { hud.StartRoutine(hud.ExecTransition({}, MTC_TEAM_SIDE_AWAY)); }},
};
// clang-format on

}  // namespace

TEST(Hud, isCleanOnEveryScreen) {
    for (auto [width, height] : {std::pair(750, 1334), {1334, 750}}) {
        engine::Window::openUnseen(width, height);
        Stage stage;
        for (auto& scene : kScenes) {
            SCOPED_TRACE(std::string(scene.name) + " " + std::to_string(width));
            stage.open();
            pass(.2f);
            scene.show(*stage.hud, stage);
            pass(0);
            pass(0);
            for (float left = scene.seconds; left > 0; left -= .1f) pass(.1f);

            // Has to come before the panels are hidden, or they would be missing from the picture.
            // The pause entry gives hud_pause, then hud_pause_wide, so the second round doesn't
            // reuse the first one's names.
            picture("hud_" + std::string(scene.name) + (width > height ? "_wide" : ""));
            stage.view->SetActive(false);  // what lies below shows through
            // Wrapping one side in std::string compares the text, not two pointers. The play entry
            // keeps the main panel, which is what it shows.
            if (scene.name != std::string("play")) stage.hud->m_main_ui->SetActive(false);
            EXPECT_EQ(flaws(), "");
            Node::LoadScene();
            pass(0);
        }
    }
}

TEST(Hud, hasTheScoreInTheMiddleWhateverTheTeamsAreCalled) {
    Stage stage;
    stage.open();
    stage.hud->m_score_ui->ShowFor(5);
    for (int i = 0; i < 5; ++i) pass(.1f);
    Node& panel = stage.hud->m_score_ui->node();
    // The two team names differ much in length, so a score placed by their widths would leave the
    // middle. Both centres are in the panel's own coordinates.
    EXPECT_NEAR(panel.FindBelow("m_txt_score")->boundsIn(panel).center().x, panel.rect().center().x, 1);
}
