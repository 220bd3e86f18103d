/*
 * Finds who inherits a task by comparing the deck's old list of members with the new one, so the
 * old list must still be unchanged when this runs.
 */
#include "evaluation/Tasks.h"

#include "api/Deck.h"
#include "api/GameDef.h"

namespace Palvo::HttpRequest {

static bool starts(const Array<int64_t>& members, int64_t uid) {
    constexpr int kStarters = GameDef::POS_IDX_F_10;
    int place = members.indexOf(uid);
    return place >= 0 && place < kStarters;
}

int64_t HeirOf(int64_t uid, const SSvTeamDeckData& deck, const Array<int64_t>& members) {
    if (!uid) return 0;
    auto& before = deck.player_uid_list;
    // A starter who only moves to another starting place keeps his tasks.
    bool leaves = !members.contains(uid) || (starts(before, uid) && !starts(members, uid));
    return leaves ? members.get(before.indexOf(uid)) : uid;
}

void PassTasksOn(SSvTeamDeckData& deck, const Array<int64_t>& members) {
    auto heirOf = [&](int64_t uid) { return HeirOf(uid, deck, members); };
    deck.rolls = deck.rolls.map(heirOf);
    deck.key_mans = deck.key_mans.map([&](int64_t uid) {
        int64_t heir = heirOf(uid);
        // If key men are 7 and 9, and 9 takes the place of 7, who goes off, 9 keeps his own entry
        // and that of 7 becomes 0.
        bool isOtherKeyMan = heir != uid && deck.key_mans.contains(heir) && heirOf(heir) == heir;
        return isOtherKeyMan ? 0 : heir;  // nobody becomes both
    });
}

}  // namespace Palvo::HttpRequest
