#include "sandbox/server/rules/Rooms.h"

#include "engine/Format.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Badges.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Tournament;

constexpr int kOpenRooms = 12;  // rooms of other users that the list offers
constexpr int kKeptRooms = 12;  // played rooms whose results are kept
constexpr int kTicketRecovery = 2 * kHour;
constexpr int kSecondsToJoin = 10;  // from one club that joins a room to the next
constexpr int64_t kFirstRoomId = 100'200;
constexpr int kScoreStep = 5000;  // the limits that rooms set for the strength of a team are multiples of this
constexpr const char* kNames[] = {"だれでも歓迎！", "腕試しカップ", "週末トーナメント", "新戦術のテスト", "本気の一戦",
    "さくっと一戦", "監督たちの夜", "恨みっこなし", "朝練カップ", "攻めるだけ！"};

static String lineUpName(const SavedRoom& room) { return Format::text("room {0}", room.room_id); }

String keyOf(const SavedRoom& room) { return Format::text("{0}", Luck(uint64_t(room.room_id)).between(1000, 9999)); }

Knockout knockoutOf(const SavedRoom& room) {
    Knockout knockout = {.clubs = room.clubs, .seed = room.room_id, .ownGrade = room.own_grade, .ownLineUp = lineUpName(room)};
    if (room.played_at) knockout.played = knockout.rounds();
    return knockout;
}

// ---- Other users' rooms

static Ref<SavedRoom> openRoom(World& world, int64_t id) {
    Luck luck{uint64_t(id)};
    auto deck = deckOf(world.career(), kActiveDeck);

    auto room = New<SavedRoom>();
    room->room_id = id;
    room->max_num = kRoomSizes[id % std::size(kRoomSizes)];
    room->join_num = luck.between(room->max_num / 2, room->max_num - 1);
    room->clubs = drawRivals(uint64_t(id), room->join_num, deck->team_grade - 1, deck->team_grade + 1);

    // The first club that came is the owner's.
    room->user_id = room->clubs[0];
    room->owner_name = profileOf(world, room->user_id)->team_name;

    // Every fifth room has a key, and is named by it. The others take their names in turn.
    room->is_set_pass = id % 5 == 0;
    int64_t roomsWithoutKey = id - id / 5;
    room->room_name =
        room->is_set_pass ? Format::text("ルームキーは{0}", keyOf(*room)) : String(kNames[roomsWithoutKey % std::size(kNames)]);

    // Some rooms limit how strong a team may be. The user's active deck is within the limits.
    if (id % 3 == 0) room->max_team_score = (deck->team_grade_score / kScoreStep + 2) * kScoreStep;
    if (id % 7 == 0) room->min_team_score = (deck->team_grade_score / kScoreStep - 1) * kScoreStep;

    room->created_at = world.now();
    room->out_time = int64_t(world.now()) + luck.between(kHour, kDay);
    return room;
}

// ---- The user's rooms

void requireTicket(World& world) {
    if (roomsOf(world).tickets < 1) refuse("PTOURNAMENT_LACK_EN", "ルームマッチのチケットが足りません。");
}

void join(World& world, SavedRoom& room) {
    requireTicket(world);
    SavedRooms& saved = roomsOf(world);

    // The first ticket that is missing begins to come back.
    if (saved.tickets == kMostRoomTickets) saved.ticket_at = std::floor(world.now());
    --saved.tickets;

    auto club = lineUp(world, kRoomDeck);
    keepLineUp(world, lineUpName(room), *club, *club->decks[0]);
    int grade = club->decks[0]->team_grade;
    room.own_grade = grade;

    // Who else comes is about as good as the club. If the room has a least score, nobody of a lower grade comes; if it has a
    // highest one, nobody of a higher grade.
    int lowest = room.min_team_score ? grade : grade - 1;
    int highest = room.max_team_score ? grade : grade + 1;

    // openRoom() has drawn with the same seed: the first of these clubs are there already, whatever their grades.
    auto others = drawRivals(uint64_t(room.room_id), room.max_num - 1, lowest, highest);

    auto fits = [&](int friendsClub) {
        int theirs = gradeOfRival(friendsClub);
        bool isTooWeak = room.min_team_score && theirs < grade;
        bool isTooStrong = room.max_team_score && theirs > grade;
        return !isTooWeak && !isTooStrong;
    };

    // A room for friends only is one that the user has just made: nobody is there yet.
    if (room.is_private) others = followedClubs(world).where(fits);

    int alreadyThere = room.clubs.size();
    room.clubs.add(kOwnClub);
    for (int i = alreadyThere; i < others.size() && room.clubs.size() < room.max_num; ++i) room.clubs.add(others[i]);

    room.join_num = alreadyThere + 1;
    room.joined_at = world.now();
}

void dropRoom(World& world, const Ref<SavedRoom>& room) {
    dropLineUp(world, lineUpName(*room));
    world.ofAccount<SavedRooms>().rooms.remove(room);
}

static void play(SavedRooms& saved, SavedRoom& room, double now) {
    room.played_at = now;
    room.out_time = 0;
    room.badge = 1;

    // The records count matches. Each match that the user has won has left half of the clubs in the tournament.
    int rank = knockoutOf(room).rankOf(room.clubs.indexOf(kOwnClub));
    int won = 0;
    for (int left = room.clubs.size(); left > rank; left /= 2) ++won;
    int lost = rank > 1 ? 1 : 0;  // everybody but the winner is out after one defeat

    for (auto& record : saved.records) {
        bool countsAllSizes = record->record_type == 0;
        if (!countsAllSizes && record->record_type != room.max_num) continue;
        record->total += won + lost;
        record->win += won;
        record->lose += lost;
    }
}

// ---- Time

static void begin(World&, SavedRooms& saved) {
    saved.last_id = kFirstRoomId;
    saved.tickets = kMostRoomTickets;
    saved.records = {New<SSvPrivateTournamentRecordInfo>()};
    for (int size : kRoomSizes) {
        saved.records.add(New<SSvPrivateTournamentRecordInfo>());
        saved.records.last()->record_type = size;
    }
}

static void fillRooms(World& world, SavedRooms& saved) {
    for (auto& room : saved.rooms) {
        if (!room->joined_at || room->played_at) continue;
        int upToUser = room->clubs.indexOf(kOwnClub) + 1;
        int afterUser = int(world.since(room->joined_at) / kSecondsToJoin);
        room->join_num = std::min(upToUser + afterUser, room->clubs.size());
        if (room->join_num == room->max_num) play(saved, *room, world.now());
    }
}

SavedRooms& roomsOf(World& world) {
    auto& saved = world.ofAccount<SavedRooms>(begin);
    int gained = int(std::clamp(world.since(saved.ticket_at) / kTicketRecovery, 0., double(kMostRoomTickets - saved.tickets)));
    saved.tickets += gained;
    saved.ticket_at += gained * kTicketRecovery;
    fillRooms(world, saved);

    // Rooms that closed deserted are looked at once more below: if the clock was wrong then, they open again.
    saved.rooms.addAll(saved.deserted);

    // Rooms close within a day. One that opened while the clock was ahead would stay open for longer.
    int64_t latest = int64_t(world.now()) + kDay;
    for (auto& room : saved.rooms) {
        // A clock that was behind for a visit has shortened the time of the user's own rooms: they get it back.
        bool isOwn = room->user_id == kOwnClub && !room->played_at;
        if (isOwn && room->created_at <= world.now()) room->out_time = int64_t(room->created_at) + kDay;

        room->out_time = std::min(room->out_time, latest);
    }

    // A room for friends only closes unplayed when too few of them fit in.
    auto isDeserted = [&](auto& room) {
        return room->joined_at && room->clubs.size() < room->max_num && double(room->out_time) <= world.now();
    };
    saved.deserted = saved.rooms.where(isDeserted);
    for (auto& room : saved.deserted) dropRoom(world, room);  // with its line-up: it is never played, even if it opens again

    // Only the latest are kept. Nobody can enter more rooms at once, since each costs a ticket.
    while (saved.deserted.size() > kMostRoomTickets) saved.deserted.removeAt(0);

    auto played = saved.rooms.where([](auto& room) { return room->played_at > 0; });
    played = played.sorted([](auto& a, auto& b) { return a->played_at > b->played_at; });
    for (int i = kKeptRooms; i < played.size(); ++i) dropRoom(world, played[i]);

    // New rooms take the place of those whose time is over.
    saved.rooms = saved.rooms.where([&](auto& room) { return room->joined_at || double(room->out_time) > world.now(); });
    int open = saved.rooms.where([](auto& room) { return !room->joined_at; }).size();
    for (; open < kOpenRooms; ++open) saved.rooms.add(openRoom(world, ++saved.last_id));
    return saved;
}

Ref<SSvTournamentHeaderInfo> ticketsOf(World& world) {
    const SavedRooms& saved = roomsOf(world);
    auto header = New<SSvTournamentHeaderInfo>();
    header->ticket = saved.tickets;
    header->ticket_max = kMostRoomTickets;
    header->ticket_recovery_sec = kTicketRecovery;
    if (saved.tickets < kMostRoomTickets) header->ticket_surplus_sec = int(saved.ticket_at + kTicketRecovery - world.now());
    return header;
}

static void addBadges(World& world, Badges& badges) {
    auto& saved = world.ofAccount<SavedRooms>(begin);
    fillRooms(world, saved);  // enough for the badge; roomsOf() would open new rooms, too
    badges.add(badge(
        GameDef::MENU_BADGE_TYPE_HOME_PRIVATE_TOURNAMENT, saved.rooms.where([](auto& room) { return room->badge; }).size()));
}

FEATURE(.addBadges = addBadges)

}  // namespace sandbox
