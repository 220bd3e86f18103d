#include "match/effects/MatchPlaysetShow.h"

#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "match/actors/MatchBall.h"
#include "match/actors/MatchPlayer.h"
#include "match/camera/MatchCameras.h"
#include "match/director/MatchManager.h"
#include "match/effects/MatchSkillControll.h"
#include "match/hud/PkMatch.h"
#include "match/hud/Players.h"
#include "match/sound/MatchSoundController.h"
#include "matchcore/Playset.h"
#include "matchcore/Predicates.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"

using enum Palvo::se_match;
using Palvo::se_match;
using Role = PLAYSET_ACTORTYPE_ID;
using Play = PLAYSET_PLAYTYPE_ID;
using Kick = MTC_KICK_TYPE;

namespace {

constexpr float kExcitingZ = 14;  // metres from the half-way line; beyond, the crowd is as excited as at a penalty area
// When the crowd reacts to a foul or to a keeper's catch, as a share of the actor's motion.
constexpr float kFoulMoment = .55f, kCatchMoment = .2f;
constexpr int kFramesASecond = 30;  // of the motions of a playset
constexpr se_match kSkillSounds[] = {SE_MATCH_SKILL_S, SE_MATCH_SKILL_M, SE_MATCH_SKILL_L};

// Whom a skill marks, by its `eff_tgt2` from 4 on: team-mates or opponents of some detailed positions.
struct Group {
    bool opponents;
    int from, to;  // the first and the last of these positions
};
constexpr int kFirstGroup = 4;  // the `eff_tgt2` of the first row
constexpr int kAnywhere = 99;   // from -99 to 99 are all positions, and the -1 of a player who has none
// clang-format off
constexpr Group kGroups[] = {
    // opponents, from, to
    {false, -kAnywhere, kAnywhere},  // all team-mates
    {false, 1, 1},                   // their goalkeeper
    {false, 2, 4},                   // defenders
    {false, 5, 8},                   // midfielders
    {false, 9, 11},                  // forwards
    {true, -kAnywhere, kAnywhere},   // all opponents, and again by position
    {true, 1, 1},
    {true, 2, 4},
    {true, 5, 8},
    {true, 9, 11},
};
// clang-format on

// The first row that holds a kick has its sound.
struct KickSound {
    Kick from, to;
    se_match sound;
};
constexpr KickSound kKickSounds[] = {
    {Kick::PASS_LOBBING_FAST, Kick::PASS_LOBBING_FAST, SE_MATCH_BALL_KICK3},
    {Kick::PASS_HEADING_HIGH_BALL, Kick::PASS_HEADING_MANY_BOUND, SE_MATCH_BALL_HEAD1},
    {Kick::PASS_LOBBING_NORMAL, Kick::PASS_BANANA, SE_MATCH_BALL_KICK2},
    {Kick::SHOOT_HEADING_NORMAL, Kick::SHOOT_HEADING_NORMAL, SE_MATCH_BALL_HEAD2},
    {Kick::SHOOT_GROUNDER_NORMAL, Kick::SHOOT_CONTROL_RIGHT, SE_MATCH_BALL_KICK3},
    {Kick::CLEAR_HEADING_HIGH_BALL, Kick::CLEAR_HEADING_MANY_BOUND, SE_MATCH_BALL_HEAD1},
    {Kick::GK_PUNCHING_HIGH_BALL, Kick::GK_PUNCHING_SLOW_MANY_BOUND, SE_MATCH_BALL_PUNCHING},
    {Kick::CLEAR_NORMAL, Kick::DF_CUT_HEADING_MANY_BOUND, SE_MATCH_BALL_KICK2},
    {Kick::GK_THROW, Kick::THROWIN_LONG_MANY_BOUND, SE_MATCH_BALL_BOUND},
};

se_match soundOf(Kick kick) {
    for (auto& row : kKickSounds)
        if (kick >= row.from && kick <= row.to) return row.sound;
    return SE_MATCH_BALL_KICK1;
}

bool isOneOf(Play play, std::initializer_list<Play> plays) { return std::ranges::find(plays, play) != plays.end(); }
bool hasTheBall(int role) { return Role(role) == Role::BLH || Role(role) == Role::PSR; }

int skillOf(const MatchPlaysetShow::PlaysetEntry& entry, HIST_SKILL_SLOT slot) {
    return slot == HIST_SKILL_SLOT::FIRST ? entry.skill_id : entry.skill_id2;
}

}  // namespace

void MatchPlaysetShow::Init(MatchManager& match, MatchCameras& cameras, MatchUIController& hud, MatchSoundController& sound) {
    mMatch = &match;
    mCameras = &cameras;
    mHud = &hud;
    mSound = &sound;

    m_skill_controll = node().AddComponent<MatchSkillControll>();
    m_skill_controll->Init(match);
    cameras.onCameraChange += bind(this, [this](Camera* camera) {
        MatchEffect::ChangeCamera(camera);
        m_skill_controll->SetZevoriCamera(camera);
    });
}

MTC_TEAM_SIDE MatchPlaysetShow::teamOf(const MTC_MatchPlayerIndex& player) const {
    return player.isValid() ? mMatch->getWorkMatch().getCurrentTeamSide(player.pos_side) : MTC_TEAM_SIDE_INVALID;
}

MatchPlayer* MatchPlaysetShow::modelOf(const MTC_MatchPlayerIndex& player) const {
    return player.isValid() ? mMatch->GetMatchPlayer(teamOf(player), player.ridx) : nullptr;
}

// ---- Skills

bool MatchPlaysetShow::IsSkillExecable() const {
    return !mMatch->IsDigestSkipMode() && !mMatch->m_HistorySkipMode && !mMatch->IsMatchPlayModeReplay();
}

void MatchPlaysetShow::SetSkillMainEffRequest(const PlaysetEntry& entry, int role, HIST_SKILL_SLOT slot) {
    if (!IsSkillExecable()) return;
    m_skill_req_queue.push_back({entry, role, slot});
    ExecSkillReqQueueIfExist();
}

void MatchPlaysetShow::ExecSkillReqQueueIfExist() {
    if (m_skill_req_queue.empty() || mMatch->m_pause_frame > 0 || mMatch->m_startwait) return;
    SkillRequest request = m_skill_req_queue.front();
    m_skill_req_queue.pop_front();
    SetSkillMainEffRequest_Exec(request);
}

float MatchPlaysetShow::movementSeconds(const PlaysetEntry& entry) const {
    return (entry.movement.end - entry.movement.start) * mMatch->GetCurrentMatchTimeFactor_Ext() / kFramesASecond;
}

void MatchPlaysetShow::SetSkillMainEffRequest_Exec(const SkillRequest& request) {
    auto& [entry, role, slot] = request;
    bool isFirst = slot == HIST_SKILL_SLOT::FIRST;
    Role skilled = isFirst ? entry.skill_actor : entry.skill_actor2;
    bool isHisSkill = isValid(skilled) && Role(role) == skilled;
    if (!isHisSkill) return;
    if (!IsSkillExecable()) return;  // the match may have begun to skip while this skill waited for another

    auto skill = Palvo::HttpRequest::GetSkill(skillOf(entry, slot));
    MatchPlayer* user = modelOf(entry.actorAssign[role]);
    if (!skill || !user) return;
    Node* feet = user->ShadowTrans();  // his shadow lies there

    int skillNumber = isFirst ? 1 : 2;
    bool endsChain = GetIs2ndChainSkill(skillNumber, entry.isChainFlag, entry.chainSkillId);
    int pause = endsChain ? MatchEffect::c_CHAIN_SKILL_PAUSE_TIME : MatchEffect::c_SKILL_PAUSE_TIME;
    float drawnFrames = float(pause) / mMatch->GetTimeScale();  // twice the pause when the screen draws 60 a second

    // The match counts its pause in steps, of which it has several in each drawn frame when it runs fast.
    mMatch->SetPauseFrame(int(drawnFrames * float(mMatch->GetCurrentMatchSpeedRate_Ext())));
    mCameras->SetSkillCameraFrame(feet, int(drawnFrames));

    bool canBeginChain = skill->chain_skill_activate_type_1 > 0 && entry.chainSkillId == 0;
    mHud->SetPlayerSkill2d(
        teamOf(entry.actorAssign[role]), user->bip(), skillOf(entry, slot), endsChain ? entry.chainSkillId : 0, canBeginChain);
    mSound->SetControlExcite_Skill(float(skill->level), float(skill->max_level));
    int sound = skill->sound - 1;  // the content counts from 1, and has 0 for none
    if (size_t(sound) < std::size(kSkillSounds)) mMatch->PlayMatchSE(kSkillSounds[sound]);

    m_skill_controll->SetSkillMainEffect(feet, skill->eff_own);
    if (hasTheBall(role) && entry.isChainFlag) {
        // He may still have an aura from the skill before.
        MatchEffect::EndEffectFromActorTransAndCategory(feet, MatchEffect::CHAIN_SKILL_MAIN);
        m_skill_controll->SetChainSkillAuraEffect(feet, MatchEffect::c_CHAIN_SKILL_OWN_EFF, movementSeconds(entry));
    }
    for (auto& target : targetsOf(skill->eff_tgt2, request))
        if (MatchPlayer* model = modelOf(target); model && model->node().active())
            m_skill_controll->SetSkillCustomEffect(model->ShadowTrans(), skill->eff_opp);
}

std::vector<MTC_MatchPlayerIndex> MatchPlaysetShow::targetsOf(int eff_tgt2, const SkillRequest& request) const {
    const MTC_MatchPlayerIndex& user = request.entry.actorAssign[request.role];
    std::vector<MTC_MatchPlayerIndex> targets;

    // The skill aims at its user, at his whole side in the scene, himself included, or at their opponents there.
    constexpr int kUser = 1, kAllies = 2, kOpponents = 3;
    if (eff_tgt2 == kUser) targets.push_back(user);
    for (int role = int(Role::BLH); role < kActorTypes; ++role) {  // all but the ball
        auto& actor = request.entry.actorAssign[role];
        bool isMeant = eff_tgt2 == (actor.pos_side == user.pos_side ? kAllies : kOpponents);
        if (request.entry.ActorAssignFlag[role] && isMeant) targets.push_back(actor);
    }

    // The skill aims at a part of a team, by position, but never at its user.
    if (size_t(eff_tgt2 - kFirstGroup) >= std::size(kGroups)) return targets;
    const Group& group = kGroups[eff_tgt2 - kFirstGroup];
    MTC_MatchPlayerIndex member = {group.opponents ? MTC_POSITION_SIDE(1 - user.pos_side) : user.pos_side, 0};
    const TEAM_DATA& team = *mMatch->GetTeamData(teamOf(member));
    auto formation = Palvo::HttpRequest::ExtGetFormationBase(team.formation_id, TEAM_DATA::kRegulars);
    for (; member.ridx < TEAM_DATA::kRegulars; ++member.ridx) {
        const PLAYER_DATA* player = team.GetRegularPlayerData(member.ridx);
        if (!player || member == user) continue;
        int position = player->ActualPosiDetail(formation.get());
        if (position >= group.from && position <= group.to) targets.push_back(member);
    }
    return targets;
}

void MatchPlaysetShow::SetSkillBallEffRequest(const PlaysetEntry& entry, HIST_SKILL_SLOT slot) {
    MatchBall* ball = mMatch->GetMatchBall();
    if (!IsSkillExecable() || !ball) return;
    auto skill = skillOf(entry, slot) > 0 ? Palvo::HttpRequest::GetSkill(skillOf(entry, slot)) : nullptr;
    int effectOfSkill = skill ? skill->eff_bal : 0;
    int effect = entry.isChainFlag ? MatchEffect::c_CHAIN_SKILL_BALL_EFF : effectOfSkill;
    m_skill_controll->SetSkillBallEffect(ball->m_trans_ball_model.get(), effect, movementSeconds(entry), entry.isChainFlag);
}

// ---- Scenes

void MatchPlaysetShow::OnPlaysetPlayStart(const PALVO_MatchHistory& step) {
    MatchCameras& cameras = *mCameras;
    bool onPenalty =
        cameras.m_current_camera_type == CAMERA_TYPE::PK_INPLAY || cameras.m_current_camera_type == CAMERA_TYPE::PK_BATTLE;
    MatchPlayer* actor = modelOf(step.matchContext.mainContext.mainActor.mpIdx);

    // While a penalty is filmed, the cameras go along with nobody but its kicker, whose scene is the restart.
    if (actor && (!onPenalty || step.isRestart())) cameras.SetCameraMovePos(actor->bip());
    cameras.RequestCameraChange_History();

    // The effects of a chain belong to the scene before.
    MatchEffect::StopLoopAllInstancesFromList(MatchEffect::CHAIN_SKILL_MAIN);
    MatchEffect::StopLoopAllInstancesFromList(MatchEffect::CHAIN_SKILL_BALL);
}

void MatchPlaysetShow::CheerAtStart(const PlaysetEntry& entry, int role) {
    PlaysetSceneInfo scene = MPlayset::getPlaysetSceneInfo(entry.playsetID, entry.resultID);
    Play play = scene.actorPlayType[role];
    MTC_TEAM_SIDE team = teamOf(entry.actorAssign[role]);
    auto frames = float(scene.actorMotInfo[role].endFrame);

    bool applauds = false;
    if (hasTheBall(role)) {
        auto offenders = MTC_TEAM_SIDE(1 - team);
        constexpr auto kNoCardYet = MTC_FOUL_DEGREE::INVALID;
        if (IS_PLAYSET_FOUL(entry.playsetID)) mMatch->PlayMatchCheerFoulSE(offenders, kNoCardYet, int(frames * kFoulMoment));
    } else if (Role(role) == Role::GKP) {
        if (IS_PLAYSET_GK_CATCH(entry.playsetID, entry.resultID))
            mMatch->PlayMatchCheerBallCatchSE(int(frames * kCatchMoment), team);
    } else if (Role(role) == Role::BM1 || Role(role) == Role::PM1) {
        applauds = IS_RESULT_SUCCESS(entry.resultID) &&
                   isOneOf(play, {Play::TRAP, Play::TACKLE, Play::SERIAI, Play::BLOCK, Play::CLEAR, Play::PASS_CUT});
    } else {  // the others may shoot or pass in a scene, too
        // In a penalty area the crowd has cheered already, when the ball came there.
        applauds = !mMatch->in_penaltyArea_left && !mMatch->in_penaltyArea_right &&
                   entry.resultID == PLAYSET_RESULT_ID::BIG_SUCCESS &&
                   isOneOf(play, {Play::LONG_SHOOT, Play::SHORT_PASS, Play::LONG_PASS, Play::DRIBBLE_THROUGH});
    }

    if (applauds) mMatch->PlayMatchCheerSEOfSide(team, SE_MATCH_CHEER_CENTER, SE_MATCH_CHEER_CENTER_NEU);
}

void MatchPlaysetShow::OnActorPlaysetStart(const PlaysetEntry& entry, int role) {
    const MTC_MatchPlayerIndex& actor = entry.actorAssign[role];
    MatchPlayer* model = modelOf(actor);
    if (!model) return;
    CheerAtStart(entry, role);
    if (mMatch->IsDigestSkipMode()) return;  // each name would flash up for a single frame
    mPlated[actor.pos_side] = actor;
    mHud->SetPlayerNamePlate(teamOf(actor), model->ShadowTrans(), actor.ridx);
}

void MatchPlaysetShow::OnActorPlaysetEnd(const PlaysetEntry& entry, int role) {
    const MTC_MatchPlayerIndex& actor = entry.actorAssign[role];
    if (!actor.isValid()) return;

    if (IS_RESULT_SUCCESS(entry.resultID)) {
        Play play = MPlayset::getPlaysetSceneInfo(entry.playsetID, entry.resultID).actorPlayType[role];
        bool isSuper = hasTheBall(role) ? IS_PLAYSET_SUPER_ACTION(entry.playsetID)
                                        : isOneOf(play, {Play::GK_SAVING, Play::GK_TOBIDASI, Play::BLOCK, Play::CLEAR,
                                                            Play::GK_1VS1_SHOOT, Play::GK_1VS1_DRIBBLE_THROUGH});
        if (isSuper) mMatch->PlayMatchCheerSE(SE_MATCH_CHEER_SUPER);
        else if (hasTheBall(role) && isOneOf(play, {Play::DRIBBLE_THROUGH, Play::FREE_DRIBBLE, Play::GK_1VS1_DRIBBLE_THROUGH}))
            mMatch->PlayMatchCheerSEOfSide(teamOf(actor), SE_MATCH_CHEER_DRIBBLE, SE_MATCH_CHEER_DRIBBLE_NEU);
    }

    // His name plate goes, if it is still shown. If he had the ball, the plate of his opponent goes, too.
    if (mPlated[actor.pos_side] != actor) return;
    mPlated[actor.pos_side] = {};
    if (!hasTheBall(role)) return mHud->HidePlayerNamePlate(teamOf(actor));
    mHud->ClearPlayerNamePlate();
    mPlated[1 - actor.pos_side] = {};
}

void MatchPlaysetShow::OnBallPlaysetStart(const PlaysetEntry& entry) {
    MatchEffect::RequestBallEffEnd();
    MatchSoundController& sound = *mSound;
    const MTC_MatchClock& clock = mMatch->getWorkMatch().clock;
    sound.SetControlExciteByBallPlayset(entry.resultID, std::abs(entry.scene.position.z) >= kExcitingZ);
    sound.SetControlSituaion_MatchPhase(clock.phase, float(MatchManagerBase::GetClockMinutes(int(clock.time))));
    sound.JudgeCheerBeat(clock.phase);
}

void MatchPlaysetShow::OnRequestKick(Kick kick) {
    if (!mMatch->IsDigestSkipMode()) mMatch->PlayMatchSE(soundOf(kick));  // at that speed, kicks would rattle
    bool isShot = kick >= Kick::SHOOT_GROUNDER_NORMAL && kick <= Kick::SHOOT_CONTROL_RIGHT;
    if (isShot) {
        mMatch->is_shooting = true;
        // A shot with the foot excites the crowd while the ball still flies, a header doesn't.
        if (kick != Kick::SHOOT_HEADING_NORMAL) mSound->SetControlExcite_Shoot();
    }
    MatchBall* ball = mMatch->GetMatchBall();
    MatchCameras& cameras = *mCameras;
    if (ball && MatchCameras::IsCameraMoveTgtChange_BallKick(cameras.m_current_camera_type))
        cameras.SetCameraMovePos(ball->m_model_parent.get());
}

void MatchPlaysetShow::OnBallBounce() {
    if (!mMatch->IsDigestSkipMode()) mMatch->PlayMatchSE(SE_MATCH_BALL_BOUND);
}

void MatchPlaysetShow::OnMatchHistoryStepChange(const PALVO_MatchHistory& step) {
    if (IS_PKMATCH_MATCH_PHASE(step.matchContext.clock.phase)) mHud->m_pk_2d->SetActive(true);
}
