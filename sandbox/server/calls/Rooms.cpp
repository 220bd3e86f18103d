// Private rooms: the list, making and entering one, and their results.
#include "sandbox/server/rules/Rooms.h"
#include "api/Tournament.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Openings.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Tournament;

namespace sandbox {

constexpr int kReloadDelay = 3;   // seconds
constexpr int kLongestName = 32;  // characters
constexpr int kGuide = 491;       // the id of the guide to the rooms
constexpr const char *kMatchName = "ルームマッチ", *kRoomName = "みんなで対戦しよう！";
constexpr const char *kBadNameCode = "PTOURNAMENT_ROOM_NAME_NG_WORDS_INCLUDED", *kBadName = "このルーム名は使えません。";
using Rooms = Array<Ref<SavedRoom>>;

static Ref<SavedRoom> roomOf(World& world, int64_t id) {
    auto* room = roomsOf(world).rooms.find([id](auto& one) { return one->room_id == id; });
    if (!room) refuse("PRIVATE_TOURNAMENT_ENTRY_ROOM_DELETED", "このルームはもうありません。");
    return *room;
}

static Ref<SSvPrivateTournament> shown(const Ref<SavedRoom>& room) {
    auto card = New<SSvPrivateTournament>();
    copySameFields(*room, *card);
    if (!room->played_at) return card;

    card->event_date = localDateText(room->played_at, "yyyy/MM/dd HH:mm");

    // Nobody is in a room any more once it has been played.
    if (card->label_type == GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_JOIN)
        card->label_type = GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_NONE;
    return card;
}

// The line-up that is registered for rooms, with what its coaches add to the players.
static Ref<SSvTeamDeckData> registeredDeck(World& world) {
    auto club = lineUp(world, kRoomDeck);
    return withCoachedCards(*club, *club->decks[0], world.master());
}

// Who has set nothing yet has a room for two and his usual team, so that one tap opens it.
static Ref<SSvPrivateTournamentPresetInfo> presetOf(World& world) {
    SavedRooms& saved = roomsOf(world);
    if (!saved.preset) {
        saved.preset = New<SSvPrivateTournamentPresetInfo>();
        saved.preset->max_num = kRoomSizes[0];
        saved.preset->room_name = kRoomName;
    }

    // Until the user chooses a deck for rooms, the one that his club plays with is registered, as it is at this moment.
    if (!saved.has_chosen_deck) keepLineUp(world, kRoomDeck, world.career(), *deckOf(world.career(), kActiveDeck));

    auto preset = shallowCopy(saved.preset);  // a copy: the deck isn't saved with it
    preset->deck_data = registeredDeck(world);
    return preset;
}

// ---- Lists

// A room must fit one of the chosen filters of each group.
enum FilterGroup { ByOwner, ByKey, ByScore, BySize };
constexpr struct {
    int type;
    FilterGroup group;
    bool (*fits)(const SavedRoom&);
} kFilters[] = {
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_OWNED_ROOM, ByOwner, [](auto& r) { return r.user_id == kOwnClub; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_UNLOCK, ByKey, [](auto& r) { return !r.is_set_pass; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_LOCK, ByKey, [](auto& r) { return r.is_set_pass != 0; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_SCORE_UNLIMIT, ByScore,
        [](auto& r) { return !r.max_team_score && !r.min_team_score; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_SCORE_UPPER_LIMIT, ByScore, [](auto& r) { return r.max_team_score > 0; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_SCORE_LOWER_LIMIT, ByScore, [](auto& r) { return r.min_team_score > 0; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NUM_2, BySize, [](auto& r) { return r.max_num == 2; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NUM_4, BySize, [](auto& r) { return r.max_num == 4; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NUM_8, BySize, [](auto& r) { return r.max_num == 8; }},
    {GameDef::PRIVATE_TOURNAMENT_FILLTER_TYPE_NUM_16, BySize, [](auto& r) { return r.max_num == 16; }},
};

static bool passes(const SavedRoom& room, const Array<int>& chosen) {
    unsigned asked = 0, met = 0;  // a bit for each group
    for (auto& filter : kFilters) {
        if (!chosen.contains(filter.type)) continue;
        asked |= 1u << filter.group;
        if (filter.fits(room)) met |= 1u << filter.group;
    }
    return asked == met;
}

static double sortKey(const SavedRoom& room, int type) {
    double closesAt = double(room.out_time);  // if it isn't full by then
    switch (type) {
        case GameDef::PRIVATE_TOURNAMENT_SORT_TYPE_END_TIME: return room.played_at ? room.played_at : closesAt;
        case GameDef::PRIVATE_TOURNAMENT_SORT_TYPE_SCORE_UPPER: return room.max_team_score;
        case GameDef::PRIVATE_TOURNAMENT_SORT_TYPE_SCORE_LOWER: return room.min_team_score;
        default: return double(room.room_id);
    }
}

enum class RoomList { Open, Played };

template <class Request>
static Array<Ref<SSvPrivateTournament>> listed(World& world, const Request& request, RoomList list) {
    bool arePlayed = list == RoomList::Played;
    // The user searches for the names as he reads them. What he has typed himself is never translated.
    auto asRead = [&](const String& name) { return translated(name, world.language()); };
    auto isSought = [&](const SavedRoom& room) {
        String words = Format::text("{0}\n{1}\n{2}", room.room_id, asRead(room.room_name), asRead(room.owner_name));
        return words.lower().contains(request.id_room_player_search.lower());
    };

    Rooms rooms = roomsOf(world).rooms.where(
        [&](auto& room) { return (room->played_at > 0) == arePlayed && passes(*room, request.filter) && isSought(*room); });

    auto before = [&](auto& a, auto& b) {
        // Among the open rooms, those in which the user is come first.
        bool isInA = a->joined_at > 0;
        bool isInB = b->joined_at > 0;
        if (!arePlayed && isInA != isInB) return isInA;

        double left = sortKey(*a, request.sort_type);
        double right = sortKey(*b, request.sort_type);
        return request.is_desc ? left > right : left < right;
    };
    return rooms.sorted(before).map(shown);
}

static void answer(World& world, const PrivateTournamentListRequest& request, PrivateTournamentListResponse& reply) {
    markMenuFound(world, GameDef::MENU_LOCK_TYPE_PRIVATE_TOURNAMENT);
    reply.tournament_header_info = ticketsOf(world);
    reply.tournament_list = listed(world, request, RoomList::Open);
    reply.reload_delay = kReloadDelay;
    reply.menu_badge_list = badges(world);
    reply.default_room_name = kRoomName;
    reply.guide = guideOf(world, kGuide, "guide_rooms");
    reply.resume_room_id = roomsOf(world).entering;  // where the user still has a place reserved
    if (request.is_first) reply.preset_info = presetOf(world);
}

static void answer(World& world, const PrivateTournamentResultListRequest& request, PrivateTournamentResultListResponse& reply) {
    reply.tournament_list = listed(world, request, RoomList::Played);
    reply.record_list = roomsOf(world).records;
}

// ---- The deck

static void answer(World& world, const PrivateTournamentTeamOrderCopyFromDeckRequest& request,
    PrivateTournamentTeamOrderCopyFromDeckResponse& reply) {
    keepLineUp(world, kRoomDeck, world.career(), *deckOf(world.career(), request.deck_idx));
    roomsOf(world).has_chosen_deck = 1;
    reply.deck = registeredDeck(world);
}

static void checkDeck(World& world, const SavedRoom& room, const String& codePrefix) {
    auto club = lineUp(world, kRoomDeck);
    if (!club) refuse((codePrefix + "NOT_ENTRIED").c_str(), "チームが登録されていません。");
    int score = club->decks[0]->team_grade_score;
    if (room.max_team_score > 0 && score > room.max_team_score)
        refuse((codePrefix + "POWER_OVER").c_str(), "チームの総合力がルームの上限を超えています。");
    if (score < room.min_team_score) refuse((codePrefix + "POWER_UNDER").c_str(), "チームの総合力がルームの下限に届きません。");
}

// ---- A room of one's own

static void answer(World& world, const PrivateTournamentCreateReserveRequest&, PrivateTournamentCreateReserveResponse& reply) {
    requireTicket(world);
    SavedRooms& saved = roomsOf(world);
    ++saved.last_id;
    saved.creating = saved.last_id;
    reply.room_id = saved.creating;
}

static void answer(World& world, const PrivateTournamentPresetSaveRequest& request, PrivateTournamentPresetSaveResponse& reply) {
    auto preset = New<SSvPrivateTournamentPresetInfo>();
    copySameFields(request, *preset);
    preset->room_name = verbatim(request.room_name);
    preset->pass = verbatim(request.pass);
    roomsOf(world).preset = preset;
    reply.preset_info = presetOf(world);
}

static void answer(World& world, const PrivateTournamentCreateRequest& request, PrivateTournamentCreateResponse& reply) {
    SavedRooms& saved = roomsOf(world);

    int64_t reservedId = std::exchange(saved.creating, 0);
    if (!request.room_id || request.room_id != reservedId)
        refuse("PTOURNAMENT_CREATE_WRONG_ROOM_ID", "このルームは作成できません。");
    if (!std::ranges::count(kRoomSizes, request.max_num))
        refuse("PTOURNAMENT_ROOM_MAX_NUM_INVALID", "このルームは作成できません。");
    checkName(request.room_name, {.codeOfBlank = kBadNameCode, .codeOfMarkup = kBadNameCode, .messageOfBlank = kBadName});
    if (Format::codePoints(request.room_name).size() > kLongestName) refuse(kBadNameCode, kBadName);
    if (request.max_team_score > 0 && request.min_team_score > request.max_team_score)
        refuse("PTOURNAMENT_CREATE_TEAM_LIMIT_OVER", "総合力の下限が上限を超えています。");

    auto room = New<SavedRoom>();
    copySameFields(request, *room);
    checkDeck(world, *room, "PTOURNAMENT_CREATE_TEAM_");

    room->room_name = verbatim(request.room_name);
    room->owner_name = world.career().club->club_name;
    room->user_id = kOwnClub;
    room->is_set_pass = !request.pass.empty();
    room->label_type = GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_CREATE;
    room->created_at = world.now();
    room->out_time = int64_t(world.now()) + kDay;

    join(world, *room);
    saved.rooms.add(room);

    // The call that saves a preset does the rest: the next room that the user creates begins with these settings.
    answerAs<PrivateTournamentPresetSaveRequest>(world, request, reply);
    reply.tournament_header_info = ticketsOf(world);
}

static void answer(World& world, const PrivateTournamentDeleteRequest& request, PrivateTournamentDeleteResponse& reply) {
    auto room = roomOf(world, request.room_id);
    if (room->user_id != kOwnClub) refuse("PTOURNAMENT_DELETE_NOT_OWN_ROOM", "このルームは削除できません。");
    if (room->played_at) refuse("PRIVATE_TOURNAMENT_ENTRY_ROOM_DELETED", "このルームの対戦はすでに行われました。");
    dropRoom(world, room);

    // The ticket comes back that the room has cost.
    int& tickets = roomsOf(world).tickets;
    tickets = std::min(tickets + 1, kMostRoomTickets);
    reply.tournament_header_info = ticketsOf(world);
}

// ---- Another user's room

static void answer(World& world, const PrivateTournamentEntryReserveRequest& request, PrivateTournamentEntryReserveResponse&) {
    auto room = roomOf(world, request.room_id);
    if (room->joined_at) refuse("PTOURNAMENT_ENTRY_R_ALREADY_ENTRIED", "このルームにはすでに参加しています。");
    if (room->is_set_pass && request.pass != keyOf(*room)) refuse("PTOURNAMENT_ENTRY_R_PASS_WRONG", "ルームキーが違います。");
    requireTicket(world);
    roomsOf(world).entering = room->room_id;
}

// The room with this id. Refuses unless a place in it is reserved for the user.
static Ref<SavedRoom> reservedRoom(World& world, int64_t id) {
    auto room = roomOf(world, id);
    if (roomsOf(world).entering != id) refuse("PTOURNAMENT_ENTRY_NOT_ENTRY_RESERVE", "このルームの参加枠は確保されていません。");
    return room;
}

static void answer(
    World& world, const PrivateTournamentEntryReserveResumeRequest& request, PrivateTournamentEntryReserveResumeResponse&) {
    reservedRoom(world, request.room_id);  // refuses when the place isn't kept any more
}

static void answer(
    World& world, const PrivateTournamentEntryReserveCancelRequest&, PrivateTournamentEntryReserveCancelResponse&) {
    roomsOf(world).entering = 0;
}

static void answer(World& world, const PrivateTournamentEntryRequest& request, PrivateTournamentEntryResponse& reply) {
    auto room = reservedRoom(world, request.room_id);
    checkDeck(world, *room, "PTOURNAMENT_ENTRY_TEAM_");
    room->label_type = GameDef::PRIVATE_TOURNAMENT_ROOM_LABEL_JOIN;
    join(world, *room);
    roomsOf(world).entering = 0;
    reply.preset_info = presetOf(world);
    reply.tournament_header_info = ticketsOf(world);
}

// ---- Results

// The user looks at a room that has been played, so its badge goes.
static Ref<SavedRoom> visitPlayedRoom(World& world, int64_t id) {
    auto room = roomOf(world, id);
    if (!room->played_at) refuse("DATA_NOT_EXIST", "この試合はまだ行われていません。");
    room->badge = 0;
    return room;
}

static void answer(
    World& world, const PrivateTournamentRoomResultViewRequest& request, PrivateTournamentRoomResultViewResponse& reply) {
    auto room = roomOf(world, request.room_id);  // also one that is still open
    room->badge = 0;
    reply.room_info = shown(room);

    // Those who were in the room with the user, whom he can follow from here.
    for (int i = 0; i < room->join_num; ++i)
        if (room->clubs[i] != kOwnClub) reply.user_list.add(profileToFollow(world, room->clubs[i]));
    if (!room->played_at) return;
    Knockout knockout = knockoutOf(*room);
    reply.join_team_list = knockout.teams(world);
    reply.tournament_result_list = knockout.results(room->seen);
    reply.result_open_flag = !knockout.unseen(room->seen).empty();  // 1: the user can have all results opened
}

static void answer(
    World& world, const PrivateTournamentRoomAllReadRequest& request, PrivateTournamentRoomAllReadResponse& reply) {
    auto room = visitPlayedRoom(world, request.room_id);
    room->seen.addAll(knockoutOf(*room).unseen(room->seen));
    answerAs<PrivateTournamentRoomResultViewRequest>(world, request, reply);
}

static void answer(
    World& world, const PrivateTournamentRoomTeamInfoRequest& request, PrivateTournamentRoomTeamInfoResponse& reply) {
    auto room = visitPlayedRoom(world, request.room_id);
    int clubId = request.team_info;  // in spite of its name
    auto club = knockoutOf(*room).careerOf(world, clubId);
    showSquad(world.master(), *club, kFirstDeck, reply);
    reply.is_own = clubId == kOwnClub;
    if (!reply.is_own) reply.follow_user = profileToFollow(world, clubId);
}

static void answer(
    World& world, const PrivateTournamentRoomWatchMenuRequest& request, PrivateTournamentRoomWatchMenuResponse& reply) {
    Knockout knockout = knockoutOf(*visitPlayedRoom(world, request.room_id));
    knockout.watch(world, request.round, request.match_idx, GameDef::MATCH_CATEGORY_PRIVATE_TOURNAMENT, kMatchName, reply);
    reply.match_val = request.room_id;  // part of the reply, though no screen shows it
}

static void answer(
    World& world, const PrivateTournamentRoomWatchResultRequest& request, PrivateTournamentRoomWatchResultResponse& reply) {
    reportMatch(world, GameDef::MATCH_CATEGORY_PRIVATE_TOURNAMENT, reply);
    reply.room_id = request.room_id;
    auto room = visitPlayedRoom(world, request.room_id);
    if (!room->seen.contains(request.match_log_uid)) room->seen.add(request.match_log_uid);
    reply.tournament_title = kMatchName;
}

ANSWERS(TournamentCalls)

}  // namespace sandbox
