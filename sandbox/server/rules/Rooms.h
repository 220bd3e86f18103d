#pragma once

#include "api/SavedPvp.h"
#include "sandbox/server/rules/Knockout.h"

// Private rooms. Those of other users wait for the user; once he is in a room, it fills, and is played when it is full.
namespace sandbox {

class World;

constexpr int kRoomSizes[] = {2, 4, 8, 16};
constexpr int kMostRoomTickets = 5;
constexpr const char* kRoomDeck = "rooms";  // the name of the line-up that the user has registered last

SavedRooms& roomsOf(World& world);  // brought up to the present moment
Ref<Palvo::HttpRequest::Tournament::SSvTournamentHeaderInfo> ticketsOf(World& world);
void requireTicket(World& world);

// Pays a ticket, enters the user's registered line-up, and draws the clubs that will join after him.
void join(World& world, SavedRoom& room);
void dropRoom(World& world, const Ref<SavedRoom>& room);
String keyOf(const SavedRoom& room);  // the key of another user's room; the name of the room tells it
Knockout knockoutOf(const SavedRoom& room);

}  // namespace sandbox
