// After the last whistle: how the user's team takes the result, and the trophy.
#include "match/cutscene/MatchEventScenes.h"

#include "api/Replay.h"
#include "engine/Log.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "match/director/MatchManager.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/LoadingMask.h"
#include "match/sound/MatchSoundController.h"

using enum SCENE_ACTORTYPE_ID;
using Palvo::se_match;

namespace {

struct EndScene {
    int id;
    SCENE_ACTORTYPE_ID roles[6];  // of the six players from SelectEndScenePlayer(); NONE: he isn't seen
};
// By MATCH_WIN_LOSE_DRAW: after a defeat, a victory and a draw.
constexpr EndScene kEndScenes[] = {
    {32, {MN1, MN2, NONE, SB1, SB2, NONE}},
    {40, {MN1, MN2, SB1, SB2, SB3, NONE}},
    {36, {MN1, MN2, MN3, SB1, SB2, SB3}},
};
constexpr float kScoreShown = 2, kAfterTrophy = .2f;  // seconds

}  // namespace

// The first six of the eleven. For each who has left the pitch, one of the others steps in.
std::array<int, 6> MatchEventScenes::SelectEndScenePlayer(const TEAM_DATA* team) {
    std::array slots = {0, 1, 2, 3, 4, 5};
    int next = int(slots.size());
    for (int& slot : slots) {
        if (!team || team->isInPitch(slot)) continue;
        while (next < TEAM_DATA::kRegulars && !team->isInPitch(next)) ++next;
        if (next < TEAM_DATA::kRegulars) slot = next++;
    }
    return slots;
}

Routine MatchEventScenes::EndPerformance() {
    mSound->CheerBeatStop();

    const EndScene& scene = kEndScenes[mMatch->GetMatchResultOfUserNonPK()];  // despite the name, a shoot-out counts
    MTC_TEAM_SIDE side = mMatch->GetTeamSideFromViewerSide();
    std::array slots = SelectEndScenePlayer(mMatch->GetTeamData(side));
    for (size_t i = 0; i < slots.size(); ++i) AssignSceneActor(scene.roles[i], side, slots[i]);

    OnBeforePlayEventScene();
    mHud->m_score_ui->ShowWithTitleFor(kScoreShown);
    scenePlayer().LoadScene(scene.id);
    scenePlayer().PlayScene();
    while (scenePlayer().state() == MEventScenePlayer::PLAYING) co_await nextFrame();
}

Routine MatchEventScenes::WinningPerformance() {
    auto header = mMatch->m_res_init_param;

    // is_trophy_scene is 1 when the home team has won, and 2 when the away team has.
    if (header->is_trophy_scene != 1 && header->is_trophy_scene != 2) {
        logWarning("予期されない数値のため演出を終了");
        co_return;
    }

    auto side = MTC_TEAM_SIDE(header->is_trophy_scene - 1);
    const TEAM_DATA& team = *mMatch->GetTeamData(side);
    MatchUIController& hud = *mHud;

    hud.m_ui_touch_2d->SetActive(false);  // a touch would skip the scene
    hud.m_winners_3d->SetWinner(
        {header->trophy_title, team.team_name, team.team_emblem, hud.isNational(), hud.colors().of(side)});
    hud.m_winners_3d->ShowWith(mMatch->m_AutoScheduleCb_TrophyWindow, {});  // its end is awaited below
    InstConfetti();
    mMatch->PlayMatchSE(
        hud.isNational() ? se_match::JIN_MATCH_STADIUM_VICTORY_NATIONAL : se_match::JIN_MATCH_STADIUM_VICTORY_CLUB);

    scenePlayer().ClearSceneActors();  // those of EndPerformance() are still there
    AssignSceneActors({MN1, MN2, MN3, SB1, SB2}, side);
    OnBeforePlayEventScene();
    scenePlayer().LoadScene(kTrophyScene);
    scenePlayer().PlayScene();
    co_await until([&hud] {
        auto panel = hud.m_winners_3d->state();
        return panel == MatchUIBehaviour::IN_TO_OUT || panel == MatchUIBehaviour::OUT;
    });
    co_await seconds(kAfterTrophy);
}

void MatchEventScenes::InstConfetti() {
    Node* anchor = Node::Create("Confetti", mMatch->m_3d_parent.get());
    anchor->SetLocalPosition({1.7f, 0, 4.7f});  // beside the camera that shows the winners
    anchor->SetLocalEulerAngles({0, 90, 0});
    InstantiateSceneProp(MEventScenePlayer::kConfetti, anchor, "Confetti");
}
