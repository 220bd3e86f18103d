#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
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

using Piece = Array<int64_t>;
constexpr int kMostWears = 100;  // of each part

Piece newPiece(int64_t uniqId, const Palvo::HttpRequest::Common::SSvWear& row, int level = 0);  // with its bonus drawn
void fillCloset(Career& career, const Master& master);
Array<Array<Piece>> closetOf(World& world);  // by part
Array<Ref<Palvo::HttpRequest::SSvWearEquip>> wornOf(World& world);

Piece& pieceOf(World& world, int64_t piece);  // refuses when it is none of ours
const Palvo::HttpRequest::Common::SSvWear& rowOf(World& world, const Piece& piece);
Ref<Palvo::HttpRequest::SSvPlayerDetail> wearerOf(World& world, int64_t piece);  // none: nobody wears it
// Both bring his parameters, and what his decks are worth, in line.
void putOn(World& world, Palvo::HttpRequest::SSvPlayerDetail& player, const Piece& piece);  // refuses what isn't for him
Ref<Palvo::HttpRequest::SSvPlayerDetail> takeOff(World& world, int64_t piece);              // gives who wore it, or none
void undress(Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);            // one who is in no squad

// That he wears all parts of, and whose skill and abilities he has; or none.
const Palvo::HttpRequest::Common::SSvWearGroup* wholeSetOf(
    const Palvo::HttpRequest::SSvPlayerDetail& player, const Master& master);

}  // namespace sandbox
