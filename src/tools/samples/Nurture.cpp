// Samples: what each screen of the star challenge needs to be opened on its own.
#include "model/open/Nurture.h"

#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/T.h"
#include "model/Context2.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "tools/samples/Sample.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace HttpRequest::EventNurture;
using namespace Scenes::StarChallenge;
using PALVO::Server::Define::GameDef;

// The player of the run, which begins now unless one is under way. The screens know the run from the context.
static Player trainee() {
    // The reply tells where the player would resume, and just this destination is used from it.
    int dest = fetch(EventNurtureGetResumeDestRequest::Create())->nurture_dest_type;
    bool isUnderWay = dest >= GameDef::EVENT_NURTURE_DEST_TYPE_MAP_VIEW;  // the lower ones are where a run is prepared
    if (!isUnderWay) {
        constexpr int kByAbility = 1, kOnlyFreeSlots = 0;
        // Companions are filled in first, because the run begins with them. Only free slots are
        // filled, so any companions already chosen stay.
        fetch(EventNurtureIntroPlayerAutoSetRequest::Create(kByAbility, kOnlyFreeSlots));
        fetch(EventNurtureBeginRequest::Create());
    }
    // Asked a second time because a run may have begun since the first reply; header and uniform
    // must come from the run as it is now.
    auto resume = fetch(EventNurtureGetResumeDestRequest::Create());
    // The header and the uniform go into the context before the player is returned, so a sample
    // that just calls trainee() has prepared its screen.
    Context2::SetStarChallengeHeaderInfo(resume->header_info);
    Context2::SetStarChallengeUniform(resume->uniform);
    return resume->header_info->player_detail;
}

// Sends a request that makes sense only within a run. It calls trainee() first, so the run exists
// and the context is filled by the time the request goes out; the arguments pass unchanged to the
// request's Create.
template <class Request, class... Fields>
static auto inRun(const Fields&... fields) {
    trainee();
    return fetch(Request::Create(fields...));
}

// The points the player has to spend in the dialogs that show a price.
constexpr int kOwnPoints = 120;

static auto board() { return inRun<EventNurtureMapViewRequest>(); }
// The skills offered on an active-skill cell. Some samples use the second entry, so at least two
// are needed.
static auto offers() { return inRun<EventNurtureCellActiveSkillGetSelectRequest>()->learn_list; }

// The first three players of the list, which must have that many.
static Array<Player> companions() {
    auto players = inRun<EventNurtureIntroPlayerListRequest>()->player_detail_list;
    players.resize(3);
    return players;
}

// ---- Companions

// Needs no run: the companions are chosen before it begins.
SAMPLE(CompanionSelect::PlayerList::Builder) { builder.mResponse = fetch(EventNurtureIntroPlayerListRequest::Create()); }

// ---- The board

SAMPLE(MainInterval::Builder) { board(); }  // takes the first day's story, which the page would tell

SAMPLE(Main::Builder) {
    builder.mResponce = board();
    builder.mResponce->guide_map = nullptr;  // would cover the board
    builder.mResponce->is_lock_auto = 0;     // shows the buttons of auto-play
}

SAMPLE(MainCardTap::Builder) {
    // The second cell of the first group on the board. The reply to the move stays empty, as no
    // move is made.
    builder.mCardInfo = board()->map_cell_tbl[0]->cell_list[1];
    builder.mRespInfo = New<EventNurtureMapMoveExecResponse>();
}

SAMPLE(Main::Days::Builder) {
    builder.mPlayerDetail = trainee();
    builder.mDays = 20;
}

// Shows a bonus that raises the number of forwards from 5 to 6. The type and the addition are made
// up to fit each other, while the text comes from the next mission of the real board.
SAMPLE(Main::MissionReward::Builder) {
    auto more = New<SSvEventNurturePlayerAddition>();
    more->pos_id = GameDef::POS_ID_FW;
    more->from = 5;
    more->to = 6;
    builder.mReachMission = New<SSvEventNurtureReachMission>();
    builder.mReachMission->type = GameDef::EVENT_NURTURE_PASSDAY_BONUS_TYPE_JOIN_PLAYER_NUM_UP;
    builder.mReachMission->info = board()->next_mission->detail_info;
    builder.mReachMission->player_addition = {more};
}

SAMPLE(NationalMatch::SpecialBonus::Builder) { builder.mDays = 10; }

// ---- Its cards

SAMPLE(Recovery::Dialog::Builder) {
    builder.mPlayerDetailList = builder.mRecoveryDetailList = companions();
    // Each companion goes from 1 playable match to 4. The entries are tied to the players by their
    // unique id, since this list comes from a separate call of companions().
    builder.mPlayableList = companions().map(
        [](auto& player) { return Recovery::Dialog::Playable{.uid = player->uniq_id, .cur_num = 1, .new_num = 4}; });
}

SAMPLE(Cooperation::Dialog::Builder) { builder.mplayer_list = companions(); }

SAMPLE(RandomEvent::Builder) {
    builder.mPlayerDetail = trainee();
    // The reply is written by hand rather than fetched, so opening the screen does not use up a
    // cell of the run. It tells of a success worth 40 points.
    builder.mExecResponse = New<EventNurtureCellRandomExecResponse>();
    builder.mExecResponse->result = GameDef::EVENT_NURTURE_RANDOM_SELECT_RESULT_SUCCESS;
    builder.mExecResponse->type = GameDef::EVENT_NURTURE_RANDOM_BONUS_NURTURE_PT;
    builder.mExecResponse->title = T("event_starchallenge_special_bonus_title");
    builder.mExecResponse->info = T("event_starchallenge_match_get_pt_value", 40);
}

// The builder needs no fields, only a run in the context.
SAMPLE(AbilityGetEvent::EventSelect::Builder) { trainee(); }

SAMPLE(AbilityGetEvent::ConfirmDialog::Builder) {
    builder.mInfo = offers()[0];
    builder.mPosPt = kOwnPoints;
}

SAMPLE(EventSkillObtain::Builder) { builder.mMultiAbilityInfo = offers()[0]->learn_info; }

SAMPLE(TrainingMatch::Overwrite::Builder) {
    constexpr int kOwnSlots = 1;  // the category of all slots but those for inherited skills
    auto skills = offers().map([](auto& offer) { return offer->learn_info; });

    // The first skill is to be learned.
    builder.mSelect = skills[0];
    // Names the slots that the new skill may go into. The category has to match that of the skills
    // below, which are the ones to be replaced.
    builder.mSelect->overwrite_list = {New<SSvEventNurtureCategorySlot>()};
    builder.mSelect->overwrite_list[0]->category = kOwnSlots;

    // The others lie in the player's slots, and one has to make room.
    skills.removeAt(0);
    // Slots are numbered from 0 in list order: of three offers, the two that remain get slots 0
    // and 1.
    for (int i = 0; auto& skill : skills) {
        skill->category = kOwnSlots;
        skill->slot_idx = i++;
    }
    builder.mOverwriteList = skills;
}

SAMPLE(TrainingMatch::Overwrite::ConfirmDialog::Builder) {
    // The first offer replaces the second, so the dialog has two different entries to compare.
    builder.mSelect = offers()[0]->learn_info;
    builder.mOverwrite = offers()[1]->learn_info;
}

// ---- Matches

SAMPLE(TrainingMatch::FightingTeam::Builder) { trainee(); }
SAMPLE(TrainingMatch::SpecialBonus::Builder) { trainee(); }
SAMPLE(ChallengeMatch::SpecialBonus::Builder) { trainee(); }
SAMPLE(ChallengeMatch::Overwrite::Builder) { trainee(); }

SAMPLE(ChallengeMatch::ClubSelect::Builder) {
    trainee();
    builder.nurturePt = 30;
}

SAMPLE(ChallengeMatch::ConfirmDialog::Builder) {
    // Takes the second challenge of the list, which therefore needs two entries.
    builder.mInfo = inRun<EventNurtureCellChallengeSelectListRequest>()->challenge_info_list[1];
    builder.mPosPt = kOwnPoints;
}

SAMPLE(Scenes::StarChallenge::MatchReward::Builder) {
    auto result = New<EventNurtureCellNormalMatchResultResponse>();
    // Starts from the page before the match, whose fields the result partly shares. This has to
    // come first: the lines below build on the copied match and tasks, and set the outcome over
    // them.
    copySameFields(*inRun<EventNurtureCellNormalMatchTopRequest>(), *result);
    result->match_result = GameDef::MATCH_RESULT_SINGLE_WIN;
    result->task_list[0]->clear_flg = 1;
    result->event_nurture_match_title = result->match_info->team_name;
    result->match_prize = New<SSvMatchResultPrize>();
    // The win pays the first prize that the match promises, so the reward agrees with the
    // announcement.
    result->match_prize->prize_list = {result->match_info->match_prize_list[0]->prize};
    builder.mModel = New<MatchResultModel>(result, SceneMode::StarTrainingMatch);
}

SAMPLE(NationalMatch::Result::Builder) {
    constexpr int kNationalBonus = 4;
    trainee();
    auto result = New<EventNurtureCellNationalMatchResultResponse>();
    // The bonus type and the two texts are all that is set here; the rest of the reply keeps its
    // defaults.
    result->specialbonus_type = kNationalBonus;
    result->dialog_title = T("event_starchallenge_special_bonus_title");
    result->dialog_info = T("event_starchallenge_match_get_pt_value", 40);
    builder.mModel = New<MatchResultModel>(result, SceneMode::StarNationalMatch);
}

// ---- Points, and the end

SAMPLE(EventPlayerPointAssignment::Builder) { trainee(); }

SAMPLE(Result::Builder) {
    builder.mResultInfo = board()->result_info;
    builder.mResultInfo->day_num = 30;
    // The remainder keeps the counts between 0 and 5 and varies them by type: type 8 gives 2, type
    // 12 gives 0.
    for (auto& cards : builder.mResultInfo->cell_list) cards->num = cards->cell_type % 6;  // any small numbers
}

SAMPLE(EndStarChallenge::Builder) {
    trainee();
    builder.mIsSkipOutroMapEndReq = true;
}

}  // namespace Palvo::Samples
