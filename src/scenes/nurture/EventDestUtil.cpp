/*
 * Brings the user into a run at the step where the server says it stands. Enter shows the intro
 * story first if there is one, and then resume asks for the step. The reply's header and uniform
 * go into Context2 before ChangeNextScene opens the screen. ScreenOf looks the step up in
 * kDestinations, whose functions create a builder and fill in its arguments, but don't change the
 * scene: that is left to the caller, who also decides whether there is a way back.
 */
#include "scenes/nurture/EventDestUtil.h"

#include "model/Context.h"
#include "model/Context2.h"
#include "model/open/Match.h"
#include "model/open/Organization.h"
#include "model/open/Skit.h"
#include "scenes/nurture/Run.h"

namespace Palvo::Scenes::StarChallenge::EventDestUtil {
namespace {

using AbilityGetEvent::EventSelect::AbilityType;
using Destination = Ref<Open::Builder>;

// For screens that need no arguments. The skit is taken all the same, because the functions in the
// table must share one signature.
template <class Builder>
Destination plain(const Skit&) {
    return New<Builder>();
}

// The mode is a template argument because the table holds plain function pointers, which can't
// carry values of their own. So one body gives a separate function for Companion, Recovery and
// CoopUp.
template <ListType mode>
Destination companions(const Skit&) {
    auto list = New<CompanionSelect::Builder>();
    list->mViewMode = mode;
    return list;
}

template <AbilityType kind>
Destination lessons(const Skit&) {
    auto list = New<AbilityGetEvent::EventSelect::Builder>();
    list->mAbilityType = kind;
    return list;
}

template <int kind>
Destination slots(const Skit&) {
    auto list = New<TrainingMatch::Overwrite::Builder>();
    list->d_type = kind;
    return list;
}

constexpr bool kHasEnded = true;  // the server has ended the run already
template <bool hasEnded>
Destination ending(const Skit& skit) {
    auto end = New<EndStarChallenge::Builder>();
    // True for the step with the points menu, which comes after the end, and false for the step at
    // which the end is still to be carried out.
    end->mIsSkipOutroMapEndReq = hasEnded;
    end->mSkit = skit;
    return end;
}

Destination nationalTeam(const Skit&) {
    auto team = New<OrganizationTop::Builder>();
    team->mMode = OrganizationTop::DisplayMode::StarChallenge_National;
    return team;
}

Destination challenge(const Skit&) {
    auto match = New<MatchTop::Builder>();
    match->mGameEvent = GameEvent::Star;
    match->mSceneMode = Shared::Match::SceneMode::StarChallengeMatch;
    return match;
}

Destination clubs(const Skit&) {
    auto list = New<ChallengeMatch::ClubSelect::Builder>();
    list->nurturePt = Points();
    return list;
}

Destination toneUp(const Skit&) {
    auto window = New<Toneup::Dialog::Builder>();
    window->mIsResumed = true;
    return window;
}

Destination randomEvent(const Skit& skit) {
    auto event = New<RandomEvent::Builder>();
    event->mSkit = skit;
    event->mPlayerDetail = Trainee();
    return event;
}

// The steps at which a run can be left, and what makes the screen of each.
constexpr std::pair<int, Destination (*)(const Skit&)> kDestinations[] = {
    {GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_TOP, plain<Top::Builder>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_PLAYER_LIST, companions<ListType::Companion>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_MAP_VIEW, plain<Main::Builder>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_MENU, plain<TrainingMatch::FightingTeam::Builder>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NATIONAL_TEAM_INFO, nationalTeam},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_MATCH_MENU, challenge},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_SELECT_LIST, clubs},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CHALLENGE_LEARN_SELECT, plain<ChallengeMatch::SpecialBonus::Builder>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ABILITY_GET_SELECT, lessons<AbilityType::Ability>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_GET_SELECT, lessons<AbilityType::Skill>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PASSIVE_SKILL_GET_SELECT, lessons<AbilityType::PlayStyleBuff>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_CONDITION_UP_SELECT, toneUp},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PLAYABLE_NUM_UP_SELECT, companions<ListType::Recovery>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_COMBINATION_UP_SELECT, companions<ListType::CoopUp>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_RANDOM_SELECT, randomEvent},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ACTIVE_SKILL_OVERWRITE_SELECT, slots<GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_PASSIVE_SKILL_OVERWRITE_SELECT,
        slots<GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_ABILITY_OVERWRITE_SELECT, slots<GameDef::EVENT_NURTURE_LEARN_TYPE_ABILITY>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_CELL_NORMAL_MATCH_LEARN_SELECT, plain<TrainingMatch::SpecialBonus::Builder>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_NURTURE_PT_MENU, ending<kHasEnded>},
    {GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_MAP_END_EXEC, ending<!kHasEnded>},
};

// Kept opens the next screen with ChangeScene, so the present one can be returned to. None uses
// ChangeSceneNoReturn.
enum class WayBack { Kept, None };

void ChangeNextScene(const EventNurtureGetResumeDestResponse& resume, WayBack wayBack) {
    Context::ClearBadgeInfo();  // home brings the badges again
    // The result has no row in the table and is dealt with here, whatever wayBack says.
    if (resume.nurture_dest_type == GameDef::EVENT_NURTURE_DEST_TYPE_OUTRO_RESULT_VIEW) return ToFinishedPlayer();
    Destination next = ScreenOf(resume.nurture_dest_type, resume.skit);
    // For a step that the table doesn't know, nothing opens and the user stays where he is.
    if (!next) return;
    if (wayBack == WayBack::Kept) next->ChangeScene();
    else next->ChangeSceneNoReturn();
}

void resume(WayBack wayBack) {
    CurrentScene().AddIndependentJob(EventNurtureGetResumeDestRequest::Create(), [wayBack](auto reply) {
        // Both are stored before the next screen is made, so that it finds the values of this run
        // and not those of an earlier one.
        Context2::SetStarChallengeHeaderInfo(reply->header_info);
        Context2::SetStarChallengeUniform(reply->uniform);
        ChangeNextScene(*reply, wayBack);
    });
}

}  // namespace

// Makes a new builder on each call. The result is null for a step without a row, so callers have
// to check it before they change the scene.
Destination ScreenOf(int dest, const Skit& skit) {
    for (auto& [type, make] : kDestinations)
        if (type == dest) return make(skit);
    return nullptr;
}

void Enter(const Skit& intro) {
    // Without an intro there is no story to keep out of the way back, so the screen from which the
    // user came stays reachable.
    if (!intro) return resume(WayBack::Kept);

    // The screen that follows takes the place of the intro, so that going back doesn't lead into the story.
    auto drama = New<Drama::Argument>();
    drama->skit = intro;
    // Captures nothing, so it doesn't matter whether the scene that called Enter still exists when
    // the story ends.
    drama->doneTransferSceneCb = [] { resume(WayBack::None); };
    drama->ChangeScene();
}

}  // namespace Palvo::Scenes::StarChallenge::EventDestUtil
