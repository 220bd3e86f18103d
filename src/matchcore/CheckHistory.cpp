#include "api/Replay.h"
#include "engine/Format.h"
#include "matchcore/Check.h"
#include "matchcore/HistoryDataLoader.h"
#include "matchcore/MatchWork.h"
#include "matchcore/Predicates.h"
#include "matchcore/TeamData.h"

#include <algorithm>
#include <cmath>

using namespace Palvo::HttpRequest;

namespace {

// One step, with what stands around it.
struct At {
    const std::vector<PALVO_MatchHistory>& steps;
    const SMpMatchWork& work;
    int number;
    int first;  // the step with which play last began, by a restart

    const PALVO_MatchHistory& step() const { return steps[number]; }
    const PALVO_MatchHistory& before() const { return steps[number - 1]; }
    const MTC_MatchContext& context() const { return step().matchContext; }
    const MTC_PlaysetResultInfo& playset() const { return step().playsetResult; }
    const MTC_OutOfPlayInfo& out() const { return context().outofplayInfo; }
    bool isFirst() const { return number == first; }
    bool isLast() const { return number + 1 == int(steps.size()); }
};

constexpr float kMinute = 30 * 60;        // frames
constexpr float kMatchFramesAFrame = 15;  // how much faster the clock of the match runs
constexpr float kFarAway = 100;           // metres from the centre spot: no stadium is so large
constexpr float kWildAngle = 100;         // radians: nobody has to turn so often
constexpr float kRounding = .01f;         // metres by which two places may differ that are meant to be the same

// Whether something is near the pitch, and turned by a sensible angle. All these limits also refuse a NaN, since no comparison
// holds for it.
bool isNear(Vec3 at) { return std::abs(at.x) < kFarAway && std::abs(at.y) < kFarAway && std::abs(at.z) < kFarAway; }
bool isNear(const MTC_ObjectPosInfoBase& moment) { return isNear(moment.posG) && std::abs(moment.oriG) < kWildAngle; }
bool isNear(const MTC_SituationPosInfo& scene) { return isNear(scene.positionG) && std::abs(scene.orientationG) < kWildAngle; }

bool isPlayerOrNobody(const MTC_MatchPlayerIndex& player) {
    return player.isValid() || (player.pos_side == MTC_POSITION_SIDE_INVALID && player.ridx == -1);
}

bool everybodyIsNear(const At& at) {
    const MTC_ObjectPosInfoSet& places = at.step().objectPosInfoSet;
    for (const auto& side : places.players)
        for (const auto& player : side)
            if (!isNear(player.start) || !isNear(player.end)) return false;
    return isNear(places.ball.start) && isNear(places.ball.end);
}

bool sceneIsNear(const At& at) {
    for (const auto& part : at.playset().actorPosInfo)
        if (!isNear(part.startBase) || !isNear(part.endBase)) return false;
    return isNear(at.playset().posInfo) && isNear(at.playset().endPosInfo) && isNear(at.playset().lastEndPosInfo) &&
           isNear(at.context().mainContext.posInfo);
}

bool marksAreNear(const At& at) {
    auto& lines = at.step().objectPosInfoSet.offsideLine;
    return isNear(at.context().restartInfo.ballPos) && isNear(at.out().foulPos) && isNear(lines[0]) && isNear(lines[1]);
}

bool targetsAreNear(const At& at) {
    for (const auto& side : at.step().objectPosInfoSet.players)
        for (const auto& player : side)
            for (const auto& command : player.cmd) {
                Vec3 target = {command.posX, 0, command.posZ};
                bool isSensible = isNear(target) && std::abs(command.angY) < kWildAngle;
                if (!isSensible) return false;
            }
    return true;
}

bool hasPlayersInRoles(const At& at) {
    const PlaysetActorAssign& roles = at.playset().actorAssign;
    return std::all_of(roles.begin(), roles.end(), isPlayerOrNobody);
}

// Whether one of the first steps after a restart has a scene to show. The match itself may take one step more to begin.
bool hasSceneSoon(const At& at) {
    int reach = at.first == 0 ? 4 : 3;
    for (int i = at.first; i < at.first + reach && i < int(at.steps.size()); ++i) {
        if (at.steps[i].hasPlayset()) return true;
        if (at.steps[i].isOutOfPlay()) return false;
    }
    return false;
}

// Whether the phase may change now. In a shoot-out it does so after each kick.
bool mayChangePhase(const At& at) {
    bool isShootOut = IS_PKMATCH_MATCH_PHASE(at.before().matchContext.clock.phase);
    return isShootOut || at.before().matchContext.outofplayInfo.outofplayID == MTC_OUTOFPLAY_TIMEUP;
}

// When and where a role takes part in the scene of this step, as the tables have it; none when it doesn't take part.
const PlaysetActorMotInfo* plannedPart(const At& at, int role) {
    const PlaysetData* row = HistoryDataLoader::PlaysetDataTbl(at.playset().playsetInfo.playsetID);
    if (!row) return nullptr;
    const PlaysetSceneData& scene = row->sceneData[int(at.playset().resultInfo.result)];
    const PlaysetSceneMotInfo* motion = HistoryDataLoader::PsMotInfo(scene.file);
    if (!motion) return nullptr;
    if (role == kBallRole) return scene.ball ? &motion->ballMotInfo : nullptr;
    if (role == int(row->actor1)) return &motion->actorMotInfo1;
    return role == int(row->actor2) ? &motion->actorMotInfo2 : nullptr;
}

template <class Test>
bool everyRole(const At& at, Test test) {
    if (!at.step().hasPlayset()) return true;
    for (int role = 0; role < kActorTypes; ++role)
        if (!test(role, plannedPart(at, role))) return false;
    return true;
}

bool hasTableRoles(const At& at) {
    return everyRole(at, [&](int role, const PlaysetActorMotInfo* planned) {
        bool takesPart = planned != nullptr;
        bool hasPlayer = at.playset().actorAssign[role].isValid();
        bool isCast = role == kBallRole || hasPlayer == takesPart;  // the ball needs no player
        return isCast && at.playset().actorflag[role] == takesPart;
    });
}

bool keepsTableTimes(const At& at) {
    return everyRole(at, [&](int role, const PlaysetActorMotInfo* planned) {
        if (!planned) return true;
        const MTC_ObjectPosInfo_Actor& part = at.playset().actorPosInfo[role];
        float sceneBegins = at.step().beforeSceneTime();  // in the step, from whose beginning histTime counts
        return part.startBase.histTime == sceneBegins + planned->startFrame &&
               part.endBase.histTime == sceneBegins + planned->endFrame;
    });
}

// A step ends at the same time as its scene; only where play stops, it may last longer. The scene must not keep the ball for the next
// step, though it may keep players.
bool lastsAsLongAsItsScene(const At& at) {
    if (!at.step().hasPlayset()) return true;
    bool keepsTheBall = at.step().isBallInScene() && at.step().ballScene().endBase.histTime > at.step().playTime();
    if (keepsTheBall) return false;

    float rest = at.step().playTime() - at.step().beforeSceneTime() - at.playset().timeInfo.sceneTime;
    return at.step().isOutOfPlay() ? rest >= 0 : rest == 0;
}

bool isKick(const PALVO_MatchHistory& step) { return isValid(step.playsetResult.resultInfo.resultKickType); }

bool hasKicker(const At& at) {
    const PlaysetActorAssign& roles = at.playset().actorAssign;
    constexpr int kFirstPlayer = kBallRole + 1;
    bool hasPlayer = std::any_of(roles.begin() + kFirstPlayer, roles.end(), [](auto& player) { return player.isValid(); });
    return !isKick(at.step()) || (at.step().isBallInScene() && hasPlayer);
}

bool fliesLongEnough(const At& at) {
    if (at.isFirst() || !isKick(at.before())) return true;
    constexpr float kShortestFlight = 2;  // frames
    // The ball flies until this step's scene takes it over, or else through the whole step.
    float flight = at.step().isBallInScene() ? at.step().ballScene().startBase.histTime : at.step().playTime();
    return flight >= kShortestFlight;
}

bool ballIsAboveTheGround(const At& at) {
    const auto& ball = at.step().objectPosInfoSet.ball;
    const auto& scene = at.step().ballScene();
    bool endsInTheNet = IS_OUTOFPLAY_GOAL(at.out().outofplayID);  // the net stops the ball before the end of its way
    float lowest = endsInTheNet ? ball.start.posG.y : std::min(ball.start.posG.y, ball.end.posG.y);
    if (at.step().isBallInScene()) lowest = std::min({lowest, scene.startBase.posG.y, scene.endBase.posG.y});
    return lowest >= .149f;  // metres: the ball's radius, less a millimetre for rounding
}

bool clockGoesOn(const At& at) {
    const MTC_MatchClock& now = at.context().clock;
    const MTC_MatchClock& last = at.before().matchContext.clock;
    if (now.phase != last.phase) return true;
    float passed = kMatchFramesAFrame * at.before().playTime();
    return std::abs(now.time - last.time - passed) < kMatchFramesAFrame;  // less than a frame too early or too late
}

template <class Test>
bool everyPlayer(const At& at, Test test) {
    for (int side : {0, 1})
        for (int slot = 0; slot < TEAM_DATA::kRegulars; ++slot)
            if (!test(MTC_MatchPlayerIndex{MTC_POSITION_SIDE(side), slot})) return false;
    return true;
}

bool nobodyJumps(const At& at) {
    return at.isFirst() || everyPlayer(at, [&](const MTC_MatchPlayerIndex& player) {
        return (at.step().player(player).start.posG - at.before().player(player).end.posG).length() < kRounding;
    });
}

bool nobodyIsTooFast(const At& at) {
    return everyPlayer(at, [&](const MTC_MatchPlayerIndex& player) {
        const auto& way = at.step().player(player);
        constexpr float kFastest = .3f;  // metres a frame
        return (way.end.posG - way.start.posG).length() <= kFastest * at.step().playTime() + kRounding;
    });
}

bool commandsComeInTime(const At& at) {
    return everyPlayer(at, [&](const MTC_MatchPlayerIndex& player) {
        auto& commands = at.step().player(player).cmd;
        return std::all_of(commands.begin(), commands.end(), [&](const MTC_PlayerMoveCommand& command) {
            float frame = float(command.cmdFrameI);
            return !command.isValid || (frame >= at.step().objectPosInfoSet.minCmdTime && frame < at.step().playTime());
        });
    });
}

bool scoreFitsTheGoal(const At& at) {
    std::array<int, 2> expected{};
    if (at.number) expected = at.before().matchContext.statsInfo.score;
    if (at.out().outofplayID == MTC_OUTOFPLAY_GOAL_HOME) ++expected[0];
    if (at.out().outofplayID == MTC_OUTOFPLAY_GOAL_AWAY) ++expected[1];
    bool hasScorer = !IS_OUTOFPLAY_NONPK_GOAL(at.out().outofplayID) || at.out().lastTouchPlayer.isValid();
    return at.context().statsInfo.score == expected && hasScorer;
}

MTC_TEAM_SIDE teamOf(const PALVO_MatchHistory& step, const MTC_MatchPlayerIndex& player) {
    return step.matchContext.teamSide[player.pos_side];
}

// The step after which a substitute took this place of the team, or -1. Cards from before belong to the player whom he replaced.
// Substitutes and cards come when play stops, so none has come since at.first.
int stepOfEntry(const At& at, MTC_TEAM_SIDE team, int slot) {
    int step = -1;
    for (const Ref<SMpMatchGamePlan>& plan : at.work.plan) {
        bool replaces = plan && plan->koutai_in >= 0 && plan->koutai_out == slot && plan->team_side == team;
        if (replaces && plan->step < at.first) step = std::max(step, plan->step);
    }
    return step;
}

// Whether the player at this place has been sent off, by a red card or the second yellow one.
bool isSentOff(const At& at, MTC_TEAM_SIDE team, int slot) {
    int yellow = 0;
    for (int i = stepOfEntry(at, team, slot) + 1; i < at.first; ++i) {
        const MTC_OutOfPlayInfo& out = at.steps[i].matchContext.outofplayInfo;
        if (!IS_OUTOFPLAY_FOUL(out.outofplayID) || !out.foulPlayer.isValid()) continue;
        if (out.foulPlayer.ridx != slot || teamOf(at.steps[i], out.foulPlayer) != team) continue;
        if (IS_FOUL_RED_CARD(out.foulDegree)) return true;
        yellow += IS_FOUL_YELLOW_CARD(out.foulDegree);
    }
    return yellow > 1;
}

bool isOffsideShown(const At& at) {
    if (at.out().outofplayID != MTC_OUTOFPLAY_OFFSIDE) return true;
    int pass = at.playset().ofsStep;  // the forbidden one
    bool isSeen = pass >= at.first && pass < at.number && isKick(at.steps[pass]);
    bool hasOffender = at.out().foulPlayer.isValid();
    return isSeen && hasOffender;
}

bool hasPhase(const At& at) { return uint32_t(at.context().clock.phase) < MTC_MATCH_PHASE_NUM; }

bool hasClock(const At& at) {
    constexpr float kLongestPhase = 200 * kMinute;
    return at.context().clock.time >= 0 && at.context().clock.time < kLongestPhase;
}

bool hasTimes(const At& at) {
    const MTC_PlayTimeInfo& times = at.playset().timeInfo;
    auto isSensible = [](float frames) { return frames >= 0 && frames <= kMinute; };
    return isSensible(times.playTime) && isSensible(times.beforeSceneTime) && isSensible(times.sceneTime);
}

bool hasTwoTeams(const At& at) {
    auto& team = at.context().teamSide;
    return uint32_t(team[0]) < 2 && team[1] == 1 - team[0];
}

bool playsFromItsHalf(const At& at) {
    MTC_TEAM_SIDE teamOnTheLeft = at.context().teamSide[MTC_POSITION_SIDE_LEFT];
    return getPositionSideForPhase(teamOnTheLeft, at.context().clock.phase) == MTC_POSITION_SIDE_LEFT;
}

bool hasKnownPlayset(const At& at) {
    return at.playset().playsetInfo.playsetID == -1 || (at.step().hasPlayset() && isValid(at.playset().resultInfo.result));
}

bool outlastsItsScene(const At& at) {
    const MTC_PlayTimeInfo& times = at.playset().timeInfo;
    bool isOnlyStep = at.isFirst() && at.step().isOutOfPlay();  // play begins and ends in it
    return !isOnlyStep || times.playTime > times.beforeSceneTime + times.sceneTime;
}

bool staysInPhase(const At& at) {
    return at.number == 0 || at.context().clock.phase == at.before().matchContext.clock.phase || mayChangePhase(at);
}

bool beginsNextPeriod(const At& at) {
    if (at.number == 0 || at.before().matchContext.outofplayInfo.outofplayID != MTC_OUTOFPLAY_TIMEUP) return true;
    return at.context().clock.phase > at.before().matchContext.clock.phase;
}

bool beginsWithItsRestart(const At& at) {
    Vec3 apart = at.step().objectPosInfoSet.ball.start.posG - at.context().restartInfo.ballPos;
    bool isSamePlace = apart.x == 0 && apart.z == 0;
    bool isSameTime = at.context().restartInfo.clock.time == at.context().clock.time;
    return !at.isFirst() || (isSamePlace && isSameTime);
}

bool followsTheLastScene(const At& at) {
    return at.isFirst() || at.playset().lastEndPosInfo == at.before().playsetResult.endPosInfo;
}

bool castsNobodySentOff(const At& at) {
    const PlaysetActorAssign& roles = at.playset().actorAssign;
    return std::none_of(roles.begin(), roles.end(), [&](const MTC_MatchPlayerIndex& player) {
        return player.isValid() && isSentOff(at, teamOf(at.step(), player), player.ridx);
    });
}

// Plans and substitutions wait until play rests. Their players have places on the bench and among the eleven.
bool changesWhilePlayRests(const At& at) {
    return std::all_of(at.work.plan.begin(), at.work.plan.end(), [&](const Ref<SMpMatchGamePlan>& plan) {
        if (!plan || plan->step != at.number) return true;
        if (plan->style == KEYMAN_OF || plan->style == KEYMAN_DF) return true;  // a key man may be named during play
        constexpr int kBench = TEAM_DATA::kPlayers - TEAM_DATA::kRegulars;
        return at.step().isOutOfPlay() && plan->koutai_in < kBench && plan->koutai_out < TEAM_DATA::kRegulars;
    });
}

// The match skips to a highlight's end, and waits for ever for one that never comes.
bool highlightEndsInTheMatch(const At& at) {
    return std::all_of(at.work.zevori.begin(), at.work.zevori.end(), [&](const Ref<SMpMatchZevoriPlay>& play) {
        return !play || play->st != at.number || (play->en >= play->st && play->en < int(at.steps.size()));
    });
}

bool highlightEndsInAGoal(const At& at) {
    return std::all_of(at.work.zevori.begin(), at.work.zevori.end(), [&](const Ref<SMpMatchZevoriPlay>& play) {
        if (!play || play->st != at.number) return true;
        return IS_OUTOFPLAY_NONPK_GOAL(at.steps[play->en].matchContext.outofplayInfo.outofplayID);
    });
}

struct Rule {
    CheckFor what;
    const char* fault;
    bool (*holds)(const At& at);
};

// A fault stops the match, or only looks wrong.
constexpr CheckFor kStops = CheckFor::Playing, kLooks = CheckFor::Making;

// The order matters: later rules rely on the phases, sides, players and steps that earlier ones have checked.
constexpr Rule kRules[] = {
    {kStops, "its phase is unknown", hasPhase},
    {kStops, "its time is no match time", hasClock},
    {kStops, "it lasts too long, or less than nothing", hasTimes},
    {kStops, "the halves of the pitch do not belong to the two teams", hasTwoTeams},
    {kStops, "its playset is unknown", hasKnownPlayset},
    {kStops, "a role belongs to nobody on the pitch", hasPlayersInRoles},
    {kStops, "somebody is far from the pitch", everybodyIsNear},
    {kStops, "its scene is far from the pitch", sceneIsNear},
    {kStops, "a restart, a foul or an offside line is far from the pitch", marksAreNear},
    {kStops, "somebody is sent far from the pitch", targetsAreNear},
    {kStops, "play has begun without a restart", [](const At& at) { return !at.isFirst() || at.step().isRestart(); }},
    {kStops, "play begins anew without an end", [](const At& at) { return at.isFirst() || !at.step().isRestart(); }},
    {kStops, "the match does not end", [](const At& at) { return !at.isLast() || at.step().isOutOfPlay(); }},
    {kStops, "the phase changes in the middle of play", staysInPhase},
    {kStops, "its highlight leads out of the match", highlightEndsInTheMatch},
    {kLooks, "nothing is shown when play begins", [](const At& at) { return !at.isFirst() || hasSceneSoon(at); }},
    {kLooks, "play ends while its only scene still runs", outlastsItsScene},
    {kLooks, "the teams play from the wrong halves", playsFromItsHalf},
    {kLooks, "a period ends and the next does not begin", beginsNextPeriod},
    {kLooks, "its clock does not follow the one before", [](const At& at) { return at.number == 0 || clockGoesOn(at); }},
    {kLooks, "it begins elsewhere than its restart", beginsWithItsRestart},
    {kLooks, "its roles are not those of the playset", hasTableRoles},
    {kLooks, "a part in the scene has other times than the playset", keepsTableTimes},
    {kLooks, "it does not last as long as its scene", lastsAsLongAsItsScene},
    {kLooks, "nobody kicks the ball", hasKicker},
    {kLooks, "the ball arrives as soon as it is kicked", fliesLongEnough},
    {kLooks, "its scene does not begin where the last one ended", followsTheLastScene},
    {kLooks, "the ball is in the ground", ballIsAboveTheGround},
    {kLooks, "a player jumps", nobodyJumps},
    {kLooks, "a player is too fast", nobodyIsTooFast},
    {kLooks, "a player is told too late to move", commandsComeInTime},
    {kLooks, "the score does not fit the goals", scoreFitsTheGoal},
    {kLooks, "a player acts who was sent off", castsNobodySentOff},
    {kLooks, "nobody can see the offside", isOffsideShown},
    {kLooks, "somebody is replaced in the middle of play", changesWhilePlayRests},
    {kLooks, "its highlight does not end in a goal", highlightEndsInAGoal},
};

}  // namespace

String CheckHistory(const std::vector<PALVO_MatchHistory>& steps, const SMpMatchWork& work, CheckFor what) {
    if (steps.empty()) return "the match has no steps";
    int first = 0;
    for (int i = 0; i < int(steps.size()); ++i) {
        if (i > 0 && steps[i - 1].isOutOfPlay()) first = i;
        At at{steps, work, i, first};
        for (const Rule& rule : kRules) {
            bool isAsked = rule.what == kStops || what == CheckFor::Making;
            if (isAsked && !rule.holds(at)) return Format::text("step {0}: {1}", i, rule.fault);
        }
    }
    return nullptr;
}
