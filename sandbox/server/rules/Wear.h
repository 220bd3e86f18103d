#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPrize;
struct SSvWearEquip;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvWear;
struct SSvWearGroup;
}  // namespace Palvo::HttpRequest::Common

// What players wear. A piece is its unique id, its row in the master data, its level and its bonus.
namespace sandbox {

class Master;
class World;
struct Career;

using Piece = Array<int64_t>;    // a piece of gear as a list of values, by WEAR_VALUE_TYPE; its bonus comes last
constexpr int kMostWears = 100;  // for each part of the body

// The bonus of a new piece is drawn. It raises what goalkeepers need if the gear is theirs, else what outfield players need.
Piece newPiece(const Master& master, int64_t uniqId, const Palvo::HttpRequest::Common::SSvWear& row, int level = 0);
void fillCloset(Career& career, const Master& master);  // with a few pieces of every kind of gear
Array<Array<Piece>> closetOf(World& world);             // for each part of the body
// Whether the closet has room for a prize, which may be anything: only gear needs any.
bool hasRoomFor(World& world, const Palvo::HttpRequest::SSvPrize& prize);
void needRoomFor(World& world, const Palvo::HttpRequest::SSvPrize& prize);  // refuses when there is none
Array<Ref<Palvo::HttpRequest::SSvWearEquip>> wornOf(World& world);          // each piece that is worn, with its player

Piece& pieceOf(World& world, int64_t uniqId);  // refuses when the user has no such piece
const Palvo::HttpRequest::Common::SSvWear& rowOf(World& world, const Piece& piece);
Ref<Palvo::HttpRequest::SSvPlayerDetail> wearerOf(World& world, int64_t uniqId);  // none when nobody wears it
// putOn() and takeOff() also update his parameters, and what his decks are worth.
void putOn(World& world, Palvo::HttpRequest::SSvPlayerDetail& player, const Piece& piece);  // refuses a piece that isn't for him
Ref<Palvo::HttpRequest::SSvPlayerDetail> takeOff(World& world, int64_t uniqId);  // returns the player who has worn it, or none
// Takes all gear off a player. He must stand in no line-up, since none is evaluated anew.
void undress(Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);

// The set of which he wears all parts, and whose skill and abilities he therefore has; none when there is no such set.
const Palvo::HttpRequest::Common::SSvWearGroup* wholeSetOf(
    const Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);

}  // namespace sandbox
