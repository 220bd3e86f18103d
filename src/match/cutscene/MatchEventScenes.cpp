// The playlist, the scenes before the kick-off, and goals.
#include "match/cutscene/MatchEventScenes.h"

#include "api/Replay.h"
#include "engine/space/Camera.h"
#include "match/AbPackage.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "match/cutscene/MatchCast.h"
#include "match/director/MatchManager.h"
#include "match/hud/BetweenPlay.h"
#include "match/hud/Formation.h"
#include "match/hud/Players.h"
#include "match/sound/MatchSoundController.h"
#include "match/stadium/MatchStadium.h"
#include "ui/AbName.h"

using enum SCENE_ACTORTYPE_ID;
using Palvo::se_match;

namespace {

// The numbers of the scenes. Up to 93 they are rows of the table in SceneActors.cpp, the others are downloaded.
constexpr int kEntrance = 49, kHomeLineUp = 90, kAwayLineUp = 91, kFaceOff = 93;
constexpr int kUsualGoal = 52;      // when no other scene fits
constexpr int kGoalWithRival = 50;  // there, the role SB3 is an opponent
constexpr int m_default_goal_scn_id_list[] = {20002, 20003, 20004, 20005, 20006, 20007, 20008};
constexpr int m_default_goal_scn_id_behind = 20001;
constexpr float kScoreShown = 1.5f;  // seconds

}  // namespace

void MatchEventScenes::Init(
    MatchManager& match, MatchCast& cast, MatchStadium& stadium, MatchUIController& hud, MatchSoundController& sound) {
    mMatch = &match;
    mCast = &cast;
    mStadium = &stadium;
    mHud = &hud;
    mSound = &sound;

    m_scene_player = Node::Create("EventScenePlayer", match.m_3d_parent.get())->AddComponent<MEventScenePlayer>();
}

Routine MatchEventScenes::DownloadScenes() {
    using AbName::Match::MatchEventSceneConfigPrefab;
    Array<String> configs = {MatchEventSceneConfigPrefab(m_default_goal_scn_id_behind)};
    for (int id : m_default_goal_scn_id_list) configs.add(MatchEventSceneConfigPrefab(id));

    // The scenes in which single players celebrate.
    for (auto side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        for (auto& data : mMatch->GetTeamData(side)->pldata)
            for (auto& own : data.sp_goal_performance)
                if (own.goal_p_id > kBuiltInScenes) configs.add(MatchEventSceneConfigPrefab(own.goal_p_id));
    co_await LoadAbPackages(configs);

    if (mMatch->IsTrophyPerformance()) scenePlayer().m_trophy_name = AbName::Drama::Trophy(mMatch->m_res_init_param->trophy_mdl);
    co_await scenePlayer().DownloadScene();
    scenePlayer().AssignSceneActor(UMP, mCast->umpire());
    scenePlayer().AssignSceneActor(BAL, mCast->ball());
}

// ---- The playlist

void MatchEventScenes::RequestScenePlay(const EventScenePlayList& request) {
    if (mMatch->m_force_skip_scene) return request.on_end();
    if (request.req_scene < 1) return;  // no scene has such a number, and no function here asks for one
    auto later = std::ranges::find_if(m_event_scene_playlist, [&](auto& entry) { return entry.type > request.type; });
    m_event_scene_playlist.insert(later, request);
}

void MatchEventScenes::OnBeforePlayEventScene() {
    mMatch->PlayMatchSE(se_match::CTRLL_CAMERA_ZOOM);
    mMatch->m_is_pause_event_scene = true;
    mCast->ClearAllModelFlip();
    mCast->SetAllModelActive(false);
    onCamera(&scenePlayer().camera());
}

Routine MatchEventScenes::PlayEventScene() {
    if (IsRequestingScenePlay()) {
        // The entry stays in the playlist while its scene plays, which holds the match. As the lowest type it stays the first.
        m_event_scene_playlist.front().type = INVALID;
        EventScenePlayList entry = m_event_scene_playlist.front();  // a copy, since new requests move the entries

        OnBeforePlayEventScene();
        mMatch->SetMatchUIMode(MatchUIController::EVENT_SCENE);
        entry.on_start();
        onBegin();

        mCast->ball()->SetTrailEnable(false);
        scenePlayer().LoadScene(entry.req_scene);
        scenePlayer().PlayScene();
        if (entry.scene_pos)
            scenePlayer().SetScenePosition(entry.scene_pos->x, entry.scene_pos->z);  // instead of its usual place
        while (scenePlayer().state() == MEventScenePlayer::PLAYING) co_await nextFrame();

        scenePlayer().ClearSceneActors();
        mMatch->m_is_pause_event_scene = false;
        mCast->SetAllModelActive(true);
        mCast->ball()->SetTrailEnable(true);
        m_event_scene_playlist.erase(m_event_scene_playlist.begin());
        onCamera(nullptr);
        entry.on_end();
    }
    mHud->m_text_anim->StopAnim();

    Callback<> ended = std::exchange(m_OnPlayEventSceneEnd, {});
    ended();
}

void MatchEventScenes::SkipScene() {
    mHud->m_text_anim->StopAnim();
    scenePlayer().SetSkip();
}

// ---- Actors

MTC_TEAM_SIDE MatchEventScenes::teamOf(const MTC_MatchPlayerIndex& player) const {
    return player.isValid() ? mMatch->getWorkMatch().getCurrentTeamSide(player.pos_side) : MTC_TEAM_SIDE_INVALID;
}

void MatchEventScenes::AssignSceneActor(Role role, MTC_TEAM_SIDE side, int ridx) {
    scenePlayer().AssignSceneActor(role, mCast->player(side, ridx));
}

void MatchEventScenes::AssignSceneActor(Role role, const MatchEventActorAssign::SelectionData* selection) {
    if (selection) AssignSceneActor(role, selection->team, selection->ridx);
}

void MatchEventScenes::AssignSceneActors(std::initializer_list<Role> roles, MTC_TEAM_SIDE side) {
    int ridx = 0;
    for (Role role : roles) {
        AssignSceneActor(role, side, ridx);
        ++ridx;
    }
}

void MatchEventScenes::AssignPlayerToScene(int scene_id, const MTC_MatchPlayerIndex& main) {
    const SceneActorAssign* scene = scenePlayer().GetSceneSettings(scene_id);
    if (!scene || !scene->actor(MN1).assign_flag) return;  // without a main player, nobody is an ally or an opponent

    MatchEventActorAssign choice(*mMatch);
    AssignSceneActor(MN1, choice.SelectMainPlayer(main));

    for (auto role = MN2; role < SCENE_ACTORTYPE_ID::NUM; role = Role(int(role) + 1)) {
        if (!scene->actor(role).assign_flag) continue;
        bool isLoser = role >= L1;  // of the team that has conceded the goal
        bool isOpponent = isLoser || (role == SB3 && scene_id == kGoalWithRival);

        // A field player gets the role if he is the nearest to the centre spot, (0, 0), of those who have none yet.
        if (role == GK) AssignSceneActor(role, choice.SelectEnemy_GK());
        else if (isOpponent) AssignSceneActor(role, choice.SelectEnemy_NonGK(0, 0));
        else AssignSceneActor(role, choice.SelectAlly_NonGK(0, 0));
    }
}

// ---- Before the kick-off. Each scene requests the next one when it ends.

void MatchEventScenes::StartEnterEventScene() {
    mMatch->PlayMatchSE(se_match::CTRLL_CAMERA_ZOOM);
    mMatch->PlayMatchSE(se_match::SE_MATCH_STADIUM_OPENING);
    auto start = bind(this, [this] {
        mHud->m_player_entry_ui->Show(MatchUINextButton::SkipEntry, bind(this, &MatchEventScenes::SkipScene));
        AssignSceneActors({MN1, MN2, MN3}, MTC_TEAM_SIDE_HOME);
        AssignSceneActors({SB1, SB2, SB3}, MTC_TEAM_SIDE_AWAY);
    });
    auto end = bind(this, [this] {
        mHud->m_player_entry_ui->Hide();
        ShowLineUp(MTC_TEAM_SIDE_HOME);
    });
    RequestScenePlay({MATCH_START, kEntrance, start, end});
}

void MatchEventScenes::ShowLineUp(MTC_TEAM_SIDE side) {
    bool isHome = side == MTC_TEAM_SIDE_HOME;
    auto start = bind(this, [this, side, isHome] {
        MatchUIFormationInfoPanel& panel = *mHud->m_formation_info_panel_ui;
        auto& header = *mMatch->m_res_init_param;
        auto& team = isHome ? header.team_home : header.team_away;
        panel.SetFormationInfo(*team, mHud->colors(), side, mHud->isNational());
        panel.Show(true);
        panel.m_btn_skip->Show(MatchUINextButton::SkipFormation, bind(this, &MatchEventScenes::SkipScene));

        AssignSceneActors({MN1, MN2, SB1, SB2}, side);
    });

    auto end = bind(this, [this, isHome] {
        mHud->m_formation_info_panel_ui->HideAtOnce();
        if (isHome) ShowLineUp(MTC_TEAM_SIDE_AWAY);
        else ShowFaceOff();
    });

    RequestScenePlay({MATCH_START, isHome ? kHomeLineUp : kAwayLineUp, start, end});
}

void MatchEventScenes::ShowFaceOff() {
    auto start = bind(this, [this] {
        MatchUIVersusPanel& panel = *mHud->m_versus_ui;
        panel.SetMode(MatchUIVersusPanel::RADAR_CHART);
        panel.Show(true);
        panel.m_btn_skip->Show(MatchUINextButton::Skip, bind(this, &MatchEventScenes::SkipScene));

        constexpr int kKeeper = 0, kFieldPlayer = 1;  // places among the eleven
        AssignSceneActor(MN1, MTC_TEAM_SIDE_HOME, kFieldPlayer);
        AssignSceneActor(MN2, MTC_TEAM_SIDE_HOME, kKeeper);
        AssignSceneActor(SB1, MTC_TEAM_SIDE_AWAY, kKeeper);
        AssignSceneActor(SB2, MTC_TEAM_SIDE_AWAY, kFieldPlayer);
    });

    auto end = bind(this, [this] {
        mHud->m_versus_ui->HideAtOnce();
        mMatch->SetMatchStart();
    });

    RequestScenePlay({MATCH_START, kFaceOff, start, end});
}

// ---- Goals

int MatchEventScenes::DrawGoalPerformance(const PLAYER_DATA& scorer, float draw) {
    auto& all = scorer.sp_goal_performance;
    if (all.empty()) return 0;

    // Rates are percentages. When they come to more than 100, each gives up the same number of points.
    int total = 0;
    for (auto& own : all) total += own.rate;
    float excess = std::max(0.f, float(total - 100) / float(all.size()));

    float sum = 0;
    for (auto& own : all) {
        sum += float(own.rate) - excess;
        if (draw < sum) return own.goal_p_id;
    }
    return 0;
}

int MatchEventScenes::GetDefaultGoalScene(int step, bool isBehind) {
    if (step < 0) return kUsualGoal;
    if (isBehind && step % 3 == 0) return m_default_goal_scn_id_behind;  // about every third time such a team hurries back
    return m_default_goal_scn_id_list[size_t(step) % std::size(m_default_goal_scn_id_list)];
}

// Clock and step decide, and not chance: a match that is watched again shows the same scenes.
int MatchEventScenes::chooseGoalScene(const MTC_OutOfPlayInfo& goal) {
    const PLAYER_DATA* scorer = mMatch->GetPlayerData_Ridx(teamOf(goal.lastTouchPlayer), goal.lastTouchPlayer.ridx);
    float draw = std::fmod(mMatch->getWorkMatch().clock.time, 100.f);
    int own = scorer ? DrawGoalPerformance(*scorer, draw) : 0;
    if (scenePlayer().GetSceneSettings(own)) return own;

    auto [home, away] = mMatch->GetNonPkScores();
    bool isBehind = goal.outofplayID == MTC_OUTOFPLAY_GOAL_HOME ? home < away : away < home;

    // The oldest step serves as a number that differs from goal to goal; what happened in it doesn't matter.
    int step = mMatch->getHistManager().ring(HISTORY_BUFFER_SOURCE_ID_CALC).getOldestStep();
    int usual = GetDefaultGoalScene(step, isBehind);
    return scenePlayer().GetSceneSettings(usual) ? usual : kUsualGoal;
}

void MatchEventScenes::RequestGoalScenePlay(const MTC_OutOfPlayInfo& goal, const Callback<>& on_finish) {
    MTC_TEAM_SIDE side = goal.outofplayID == MTC_OUTOFPLAY_GOAL_HOME ? MTC_TEAM_SIDE_HOME : MTC_TEAM_SIDE_AWAY;
    mMatch->PlayChantGoalSE(side);
    int scene = chooseGoalScene(goal);

    // Whether a highlight led to the goal is asked now: by the time the scene begins, the director may have played on
    // through the kick-off, and have forgotten it.
    bool isHighlight = mMatch->m_ZevoriPlayMode;
    auto words = mMatch->goalText();

    auto start = bind(this, [this, scene, goal, side, isHighlight, words] {
        if (isHighlight) mStadium->AudienceStandup(side);  // after any other goal it has got up already
        AssignPlayerToScene(scene, goal.lastTouchPlayer);
        mMatch->DrawPlayerInfo(goal);
        mMatch->PlayTextAnim(words, bind(this, [this] { mHud->m_score_ui->ShowFor(kScoreShown); }));
    });
    RequestScenePlay({GOAL, scene, start, on_finish});
}
