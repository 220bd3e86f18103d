#pragma once

#include "api/BaseData.h"
#include "api/Prize.h"
#include "sandbox/server/Refusal.h"

#include <algorithm>
#include <array>
#include <string>

namespace sandbox {

// The five documents of master data, made from the tables in this folder and from what follows by rule. Include
// "api/MasterItem.h" and its like for the rows.
class Master {
public:
    Master();

    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory1> c1;  // items, the town, clubs and countries
    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory2> c2;  // formations, tactics and managers
    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory3> c3;  // players, with their skills and gear
    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory4> c4;  // competitions, sponsors and kits
    Ref<Palvo::HttpRequest::Common::SSvBaseDataCategory5> c5;  // grades, scores, and what else the evaluation goes by

    Array<int> talents = Array<int>(0);  // players whom a national team makes known to the scouts
    // Clubs that no player's career names, and that are only met in leagues.
    Array<Ref<Palvo::HttpRequest::Common::SSvClubTeamBase>> leagueClubs;

    // Rows by id; they refuse the call when there is none. rowOf does the same for any other table.
    const Palvo::HttpRequest::Common::SSvTownTileBase& building(int id) const;
    const Palvo::HttpRequest::Common::SSvClubTeamBase& club(int id) const;  // also one that is only met in leagues
    const Palvo::HttpRequest::Common::SSvFormationBase& formation(int id) const;
    const Palvo::HttpRequest::Common::SSvHeadcoachBase& headcoach(int id) const;
    const Palvo::HttpRequest::Common::SSvItemBase& item(int id) const;
    const Palvo::HttpRequest::Common::SSvMatchLeagueBase& league(int id) const;
    const Palvo::HttpRequest::Common::SSvPlayerExpBase& playerExp(int rarity) const;
    const Palvo::HttpRequest::Common::SSvShopitemBase& shopItem(int id) const;
    const Palvo::HttpRequest::Common::SSvPlayerSkillBase& skill(int id) const;
    const Palvo::HttpRequest::Common::SSvSponserBase& sponsor(int id) const;
    const Palvo::HttpRequest::Common::SSvUserTitleBase& title(int id) const;
    const Palvo::HttpRequest::Common::SSvWear& wear(int id) const;

    std::array<const wire::Record*, 5> documents() const { return {c1.get(), c2.get(), c3.get(), c4.get(), c5.get()}; }
};

// The row whose key has this value; refuses the call when there is none.
template <class Row, class Owner, class Id>
Row& rowOf(const Array<Ref<Row>>& rows, Id Owner::*key, std::type_identity_t<Id> id) {
    auto* row = rows.find([&](auto& one) { return one.get()->*key == id; });
    if (!row) refuseUnknown();
    return **row;
}

Ref<Palvo::HttpRequest::SSvPrize> prizeOf(int type, int id, int num);
// As dialogs list them. For players among them, prizeCells of Stages.h shows their cards too.
Array<Ref<Palvo::HttpRequest::SSvPrizeDialogCell>> dialogCells(const Array<Ref<Palvo::HttpRequest::SSvPrize>>& prizes);

constexpr int kMostAwakenings = 5;
constexpr int kLevelsPerAwakening = 5;           // by which the player's own highest level rises
constexpr int kMostLevel = kMostAwakenings + 1;  // of his skills and buffs: each awakening opens one more

// Two other kinds of rows stand among the skills, whose own ids are below 5000. One is a play style's buff, which is learnt and paid
// for as skills are: its levels count from 1. The other is what a wear raises, from level 0.
constexpr int buffId(int parameter, int level) { return 5000 + parameter * 10 + level; }
constexpr int wearSkillId(int parameter, int level) { return 6000 + parameter * 10 + level; }

// How many parameters a wear of this rarity raises.
constexpr int raisedByWear(int rarity) { return std::clamp(rarity - 1, 1, 3); }
// The id of the bonus that raises so many parameters, of which this is the first.
constexpr int wearBonusId(int raised, int firstParameter) { return raised * 100 + firstParameter; }

// The grade of a team, by its number: the teams of a competition are a little better or worse than its average.
constexpr int gradeAround(int average, int team) { return std::max(1, average + team % 5 - 2); }

// Adds the tables and columns that follow by rule: levels, costs, grades, and places on the pitch.
void addComputed(Master& master);  // in Computed.cpp

// For these one has to know the players and the seasons, so that they are defined in sandbox/server/rules.
void addFormerPlayers(Master& master);  // Squad.cpp: adds those who work as coaches now
void addCharacters(Master& master);     // Squad.cpp: adds them with their friends, rivals and celebrations
void addTalents(Master& master);        // Catalogue.cpp
void addLeagueClubs(Master& master);    // Leagues.cpp

}  // namespace sandbox
