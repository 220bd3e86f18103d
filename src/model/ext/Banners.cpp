/*
 * Picks the abilities whose view_attr is kKind out of cards or ability ids and sums them up.
 * Either kind of source goes through ExtGetBanderiaAbilityBase, where an empty entry means there
 * is no such ability, and the callers drop those entries. ExtExtractBanderiaInfo then sorts,
 * counts and names the rest. The rows for cards are taken from that sorted summary, while the rows
 * for ids skip it and so keep the order of the ids.
 */
#include "model/ext/Banners.h"

#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "engine/T.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {
namespace {

constexpr int kKind = GameDef::PLAYER_ABILITY_VIEW_ATTR_ROLL_SET_CLUB_BUFF;

BandieraListData entryOf(const AbilityRow& ability) {
    if (!ability || ability->view_attr != kKind) return {};
    return {GetClubTeamEmblem(ability->club_team), ability->country, ability};
}

template <class Source>
Bandiera summaryOf(const Array<Source>& sources) {
    Array<BandieraListData> entries(0);
    // The overload follows from Source, a card or an id. The entry's own bool test keeps abilities
    // of another kind out of the count.
    for (auto& source : sources)
        if (auto entry = ExtGetBanderiaAbilityBase(source)) entries.add(entry);
    Bandiera summary;
    summary.bandieraLists =
        entries.sorted([](auto& a, auto& b) { return a.bandieraBase->ability_id > b.bandieraBase->ability_id; });
    summary.num = entries.size();
    // A single entry is entries[0] whatever the order, so the unsorted list will do here. Without
    // entries the name stays empty.
    if (summary.num) summary.name = summary.num == 1 ? entries[0].bandieraBase->name : T("common_bandiera");
    return summary;
}

Array<AbilityRow> rowsOf(const Array<BandieraListData>& entries, bool uniqueIdOnly) {
    Array<AbilityRow> rows(0);
    // The first occurrence stays: rows A, B, A give A, B with uniqueIdOnly, and all three without
    // it.
    for (auto& entry : entries)
        if (!uniqueIdOnly || !rows.contains(entry.bandieraBase)) rows.add(entry.bandieraBase);
    return rows;
}

}  // namespace

BandieraListData ExtGetBanderiaAbilityBase(const Ref<SSvPlayerDetail>& card) { return entryOf(ValidAbility(card, kKind)); }
BandieraListData ExtGetBanderiaAbilityBase(int abilityId) { return entryOf(GetAbilityBaseFromId(abilityId)); }

int FeatureImage(int abilityId) {
    auto ability = GetAbilityBaseFromId(abilityId);
    return ability ? GetClubTeamEmblem(ability->club_team) : 0;
}

Bandiera ExtExtractBanderiaInfo(const CardList& cards) { return summaryOf(cards); }
Bandiera ExtExtractBanderiaInfo(const Array<int>& abilityIds) { return summaryOf(abilityIds); }

Array<AbilityRow> ExtExtractBanderiaBases(const CardList& cards, bool uniqueIdOnly) {
    return rowsOf(ExtExtractBanderiaInfo(cards).bandieraLists, uniqueIdOnly);
}

Array<AbilityRow> ExtExtractBanderiaBases(const Array<int>& abilityIds, bool uniqueIdOnly) {
    auto entries = abilityIds.map([](int id) { return ExtGetBanderiaAbilityBase(id); });
    return rowsOf(entries.where([](auto& entry) { return bool(entry); }), uniqueIdOnly);
}

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
