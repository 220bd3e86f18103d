// Samples: what each screen of the arena against users and of private rooms needs to be opened on its own.
#include "model/open/Pvp.h"
#include "api/Championship.h"
#include "api/Follow.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/PvPArena.h"
#include "api/Tournament.h"
#include "model/Context2.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest::PvPArena;
using namespace HttpRequest::Tournament;
using namespace Scenes;

// ---- The arena

// Plays a match there, once for all samples.
static Ref<MatchTop::MatchRepeatPackage> arenaMatch() {
    static Ref<MatchTopModel> menu;
    static Ref<PvPArenaMatchResultResponse> result;
    if (!result) {
        menu = New<MatchTopModel>(fetch(PvPArenaMatchMenuRequest::Create()), SceneMode::PvPArena);
        fetch(PvPArenaMatchExecRequest::Create({.idx = menu->activeDeckIdx, .auto_recovery = 1}));
        result = fetch(PvPArenaMatchResultRequest::Create());
    }
    auto match = New<MatchTop::MatchRepeatPackage>();
    match->mModel = menu;
    match->mResultModel = New<MatchResultModel>(result, SceneMode::PvPArena, *menu);
    return match;
}

SAMPLE(PvPMatchResult::Builder) { builder.mMatch = arenaMatch(); }
SAMPLE(PvPReward::Builder) { builder.mModel = arenaMatch()->mResultModel; }

// An arena match that counts for the championship.
SAMPLE(MatchPvP::TROVEX::Reward::Builder) {
    builder.mModel = arenaMatch()->mResultModel;
    auto& match = *builder.mModel;

    auto cup = fetch(PvPTopRequest::Create())->cs_extend_info;
    match.TrovexNameShort = cup->cs_name_short;
    match.TrovexSectionName = cup->last_cs_name;
    match.TrovexDivisionInfo = cup->entry_division_info[0]->division_info;
    match.TrovexStateColorType = 1;  // for the next text: the club is about to go up
    match.TrovexOwnStateMsg = T("pvp_common_in_range_to_upper_division");

    match.TrovexPoints = 10;
    match.TrovexWin = 3;
    match.TrovexDraw = match.TrovexLose = 1;
    match.TrovexTotalDiff = 4;
    match.TrovexTotalGoal = 9;

    match.TrovexFightMoney = 20000;
    match.TrovexPrizeList = prizes().map([](auto& cell) { return cell->prize; });
}

SAMPLE(ArenaDivisionList::Builder) {
    auto top = fetch(PvPArenaTopRequest::Create());
    builder.mDivisionId = top->arena_info->arena_division;
    builder.mDivisions = top->division_list;
}

// ---- Rooms

static Ref<PrivateTournamentListResponse> rooms() {
    auto list = fetch(PrivateTournamentListRequest::Create({.is_first = 1}));
    Context2::SetRoomMatchHeaderInfo(list->tournament_header_info);
    return list;
}

// Enters the tournament that has the fewest places left, once for all samples: it begins when the last place is taken.
static int64_t playedRoom() {
    static int64_t id = 0;
    if (id) return id;

    // A tournament of two clubs would be a single match.
    auto open = rooms()->tournament_list.where([](auto& room) { return room->max_num > 2 && !room->is_set_pass; });
    auto placesLeft = [](auto& room) { return room->max_num - room->join_num; };
    id = (*std::ranges::min_element(open, {}, placesLeft))->room_id;

    constexpr int kFirstDeck = 1;
    constexpr const char* kNoPass = "";
    fetch(PrivateTournamentEntryReserveRequest::Create(id, kNoPass));
    fetch(PrivateTournamentTeamOrderCopyFromDeckRequest::Create(id, kFirstDeck));
    fetch(PrivateTournamentEntryRequest::Create(id));
    return id;
}

static RoomMatch::Result::Tournament::Users participants() {
    return fetch(PrivateTournamentRoomResultViewRequest::Create(playedRoom()))->user_list;
}

SAMPLE(RoomMatch::Create::Builder) { builder.mResponse = rooms(); }
SAMPLE(RoomMatch::Create::CompleteDialog::Builder) { builder.mRoomId = 100'234; }
SAMPLE(RoomMatch::Confirmation::Builder) {
    builder.mTournament = *rooms()->tournament_list.find(
        [](auto& room) { return !room->is_set_pass && room->label_type == GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_NONE; });
}
SAMPLE(RoomMatch::Result::Builder) { playedRoom(); }
SAMPLE(RoomMatch::Result::Tournament::Builder) { builder.mRoomId = playedRoom(); }
SAMPLE(RoomMatch::Result::Tournament::Participants::Builder) { builder.mUsers = participants(); }
SAMPLE(RoomMatch::Result::Tournament::FollowResult::Builder) {
    auto codes = participants().map([](auto& user) { return user->friend_code; });
    builder.mResponseCache = fetch(HttpRequest::Follow::FollowAddMultiRequest::Create(codes, GameDef::FOLLOW_TYPE_NONE));
}

}  // namespace Palvo::Samples
