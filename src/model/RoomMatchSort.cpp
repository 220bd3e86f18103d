/*
 * Stores the sorting and filtering of room lists in Prefs as bits, and translates them into the
 * server's codes. Each mode has its own keys, and so does each career.
 */
#include "model/RoomMatchSort.h"

#include "api/ByMode.h"
#include "engine/Format.h"
#include "engine/Prefs.h"

#include <bit>

namespace Palvo {
namespace {

// A bit's number is the index here: term 2 is bit 1, which gives code 3.
constexpr int kTerms[] = {1, 3, 2, 4}, kFilters[] = {2, 3, 4, 5, 6, 7, 8, 9, 1, 10};

String keyOf(RoomMatchSort::Mode mode, const char* part) {
    const char* career = GameMode::Current() == GameMode::Mode::DEvazad ? "z_" : "";
    return Format::text("{0}srtfltr_room_match_{1}_{2}", career, int(mode), part);
}

}  // namespace

RoomMatchSort::Setting RoomMatchSort::Load(Mode mode) {
    Setting first;
    return {Prefs::GetInt(keyOf(mode, "term"), first.term), Prefs::GetInt(keyOf(mode, "dir"), first.dir), Prefs::GetInt(keyOf(mode, "filter"), first.filter)};
}

void RoomMatchSort::Save(Mode mode, const Setting& setting) {
    Prefs::SetInt(keyOf(mode, "term"), setting.term);
    Prefs::SetInt(keyOf(mode, "dir"), setting.dir);
    Prefs::SetInt(keyOf(mode, "filter"), setting.filter);
}

int Context2::GetRoomMatchSortTerm(RoomMatchSort::Mode mode) {
    unsigned first = unsigned(std::countr_zero(unsigned(RoomMatchSort::Load(mode).term)));
    // With no bit set countr_zero returns 32, which is past the table, so the term is 0.
    return first < std::size(kTerms) ? kTerms[first] : 0;
}

// 1 only when bit 1 is set without bit 0: the default 2 gives 1, while 1 and 3 give 0.
int Context2::GetRoomMatchSortDir(RoomMatchSort::Mode mode) { return (RoomMatchSort::Load(mode).dir & 3) == 2; }

Array<int> Context2::GetRoomMatchFillter(RoomMatchSort::Mode mode) {
    int chosen = RoomMatchSort::Load(mode).filter;
    Array<int> codes(0);
    // A filter of 5 has bits 0 and 2, so the codes are 2 and 4.
    for (size_t bit = 0; bit < std::size(kFilters); ++bit) if (chosen >> bit & 1) codes.add(kFilters[bit]);
    if (codes.empty()) codes.add(0);
    return codes;
}

}  // namespace Palvo
