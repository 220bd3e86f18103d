// The scenes of a stoppage: injuries, cards and substitutions.
#include "match/cutscene/MatchEventScenes.h"

#include "match/actors/MatchPlayer.h"
#include "match/cutscene/MEventScenePlayer.h"
#include "match/cutscene/MatchCast.h"
#include "match/director/MatchManager.h"
#include "match/hud/Players.h"
#include "matchcore/Pitch.h"
#include "matchcore/Predicates.h"

using enum SCENE_ACTORTYPE_ID;

namespace {

// The numbers of the scenes, which are rows of the table in SceneActors.cpp.
constexpr int kInjury = 62, kYellowCard = 2, kSecondYellowCard = 5, kRedCard = 6, kSubstitution = 13;

// A scene needs room for its people and its camera: it keeps clear of goals, boards and stands.
Vec3 clearOfEdges(Vec3 place) {
    constexpr float kRoom = 4, kRoomAtGoals = 5;  // metres
    constexpr float kX = Pitch::PALVO_PITCH_X - kRoom, kZ = Pitch::PALVO_PITCH_Z - kRoomAtGoals;
    return {std::clamp(place.x, -kX, kX), 0, std::clamp(place.z, -kZ, kZ)};
}

}  // namespace

void MatchEventScenes::PlayInjurySceneIfExist(const MTC_OutOfPlayInfo& foul, const Callback<>& on_finish) {
    MTC_TEAM_SIDE side = teamOf(foul.lastTouchPlayer);  // the player who was fouled
    int ridx = foul.lastTouchPlayer.ridx;
    if (!IS_FOUL_INJURY(foul.foulDegree) || !mMatch->GetPlayerData_Ridx(side, ridx) || !foul.foulPlayer.isValid())
        return on_finish();

    auto start = bind(this, [this, foul, side, ridx] {
        mHud->ShowPlayerEvent(side, ridx);
        mHud->m_ui_event_2d->SetInfoInjury();
        MatchEventActorAssign choice(*mMatch);
        AssignSceneActor(MN1, choice.SelectMainPlayer(foul.lastTouchPlayer));
        AssignSceneActor(SB1, teamOf(foul.foulPlayer), foul.foulPlayer.ridx);
        auto* helper = choice.SelectAlly_NonGK(foul.foulPos.x, foul.foulPos.z);
        int anybodyElse = ridx == 0 ? 1 : 0;  // the place of a team-mate
        AssignSceneActor(SB2, side, helper ? helper->ridx : anybodyElse);
    });

    RequestScenePlay({INJURY, kInjury, start, on_finish, clearOfEdges(mMatch->getWorkPlayer(side, ridx)->position)});
}

void MatchEventScenes::PlayCardSceneIfExist(const MTC_OutOfPlayInfo& foul, const Callback<>& on_finish) {
    MTC_TEAM_SIDE side = teamOf(foul.foulPlayer);
    int ridx = foul.foulPlayer.ridx;
    const PLAYER_DATA* offender = mMatch->GetPlayerData_Ridx(side, ridx);
    if (!offender) return on_finish();

    // 2 stands for his second yellow card, with which he gets a red one too.
    int yellow = 0;
    if (IS_FOUL_YELLOW_CARD(foul.foulDegree)) yellow = offender->card_yellow >= 2 ? 2 : 1;
    int red = IS_FOUL_RED_CARD(foul.foulDegree) || yellow == 2;
    bool isShown = red || (yellow && !mMatch->IsDigestOn());  // a digest leaves out a first yellow card
    if (!isShown) return on_finish();

    auto start = bind(this, [this, side, ridx, yellow, red] {
        mHud->ShowPlayerEvent(side, ridx);
        mHud->m_ui_event_2d->SetInfoCard(yellow, red);
        mMatch->PlayMatchCheerCardSE(side, yellow, red);
        AssignSceneActor(SB1, side, ridx);
    });

    int scene = yellow == 0 ? kRedCard : yellow == 1 ? kYellowCard : kSecondYellowCard;
    RequestScenePlay({CARD, scene, start, on_finish, clearOfEdges(foul.foulPos)});
}

// ---- Substitutions

bool MatchEventScenes::comesOnAsKeeper(const SubstitutionDetail& change) const {
    return change.is_special_gk_in || change.ridx_out == mMatch->GetTeamData(change.side)->gk_ridx;
}

void MatchEventScenes::execChangePlayerIfExist(int step, bool isWithinHalf, const Callback<>& on_finish) {
    SubstitutionHistStep changes = mMatch->m_plans.dueSubstitutions(step);

    // While the match skips ahead, a substitution needs no scene. But if the scene of a goal still waits, as after a highlight,
    // the substitution must come after it: the substitute would celebrate in place of the scorer.
    bool isSkipped = mMatch->m_HistorySkipMode && !IsRequestingScenePlay();
    if (changes.list.empty() || !isWithinHalf || mMatch->IsDigestOn() || isSkipped)
        return OnFinishKoutaiEvent(changes, step, on_finish);

    // One scene shows the last of them; the panel lists them all.
    auto start = bind(this, [this, changes] {
        const SubstitutionDetail& shown = changes.list.back();
        MatchCast& cast = *mCast;
        cast.SetPlayerModel(
            cast.extra(), shown.side, mMatch->GetTeamData(shown.side)->getPidx_Bench(shown.bidx_in), comesOnAsKeeper(shown));
        scenePlayer().AssignSceneActor(MN1, cast.extra());
        AssignSceneActor(MN2, shown.side, shown.ridx_out);
        OnBeforeKoutaiEvent(changes);
        mMatch->PlayMatchCheerSE(Palvo::se_match::SE_MATCH_CHEER_APPLAUSE);
    });

    auto end = bind(this, [this, changes, step, on_finish] {
        mMatch->SetMatchUIMode(MatchUIController::MATCH_INPLAY);
        OnFinishKoutaiEvent(changes, step, on_finish);
    });

    mMatch->m_is_pause_substitution = true;  // until OnFinishKoutaiEvent() has carried it out
    RequestScenePlay({SUBSTITUTION, kSubstitution, start, end});
}

void MatchEventScenes::OnBeforeKoutaiEvent(const SubstitutionHistStep& changes) {
    MatchUIController& hud = *mHud;
    hud.m_substitution->ClearSubstitutionInfo();
    for (auto& change : changes.list) {
        const TEAM_DATA& team = *mMatch->GetTeamData(change.side);
        hud.AddSubstitutionInfo(
            change.side, team.getPidx(change.ridx_out), team.getPidx_Bench(change.bidx_in), comesOnAsKeeper(change));
    }
    hud.m_substitution->Show(true);
}

// The models follow the line-up once all is changed, since a place may change hands twice.
void MatchEventScenes::OnFinishKoutaiEvent(const SubstitutionHistStep& changes, int step, const Callback<>& on_finish) {
    MatchCast& cast = *mCast;
    mMatch->m_plans.execChangePlayers(step, *mMatch);

    for (auto& change : changes.list) {
        int newcomer = mMatch->GetTeamData(change.side)->getPidx(change.ridx_out);  // he has this place now
        cast.SetPlayerModel(cast.player(change.side, change.ridx_out), change.side, newcomer, comesOnAsKeeper(change));
    }
    for (auto side : {MTC_TEAM_SIDE_HOME, MTC_TEAM_SIDE_AWAY})
        cast.TransformPlayerModelToGKUniform(side, changes.gk_ridx_chg[side]);

    on_finish();
    mMatch->m_is_pause_substitution = false;  // the match stands still until on_finish() has run, too
}
