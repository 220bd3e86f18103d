#pragma once

#include "model/ext/Abilities.h"

namespace Palvo::HttpRequest {
inline namespace SSvExt {

// Bandiera: abilities of players who stand for a country and a club. They count with any tactics, also on the bench, and the
// player needs no role in the team, such as captain.
struct BandieraListData {
    int emblem_id = 0, country_id = 0;
    AbilityRow bandieraBase;  // none where there is no such ability
    explicit operator bool() const { return bool(bandieraBase); }
};
BandieraListData ExtGetBanderiaAbilityBase(const Ref<SSvPlayerDetail>& card);
BandieraListData ExtGetBanderiaAbilityBase(int abilityId);
int FeatureImage(int abilityId);  // the emblem of the club that the ability is about

// All such abilities of several players.
struct Bandiera {
    String name;                            // of the ability, if it is the only one; else the word for all of them
    int num = 0;                            // how many there are
    Array<BandieraListData> bandieraLists;  // the highest id first
    explicit operator bool() const { return num > 0; }
};
Bandiera ExtExtractBanderiaInfo(const CardList& cards);
Bandiera ExtExtractBanderiaInfo(const Array<int>& abilityIds);

// The rows of all such abilities that these cards or ids have. Cards give the highest id first; ids keep their order.
Array<AbilityRow> ExtExtractBanderiaBases(const CardList& cards, bool uniqueIdOnly);
Array<AbilityRow> ExtExtractBanderiaBases(const Array<int>& abilityIds, bool uniqueIdOnly);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
