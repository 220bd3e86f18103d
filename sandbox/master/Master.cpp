/*
 * Fills the five documents of master data and answers lookups in them. The constructor reads the
 * table files first and then lets the add functions derive further rows from what was read, so the
 * order of its steps counts. A lookup goes through rowOf, which searches a list for the key and
 * returns a reference to the row itself, or refuses the call. Two helpers build prizes and the
 * cells in which dialogs list them.
 */
#include "sandbox/master/Master.h"

#include "api/MasterClub.h"
#include "api/MasterCoach.h"
#include "api/MasterItem.h"
#include "api/MasterMatch.h"
#include "api/MasterMisc.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/MasterTown.h"
#include "api/MasterWear.h"
#include "sandbox/master/Rows.h"

namespace sandbox {

using namespace Palvo::HttpRequest::Common;

// Being constants of the file, these paths are registered before any Master is made. Two files may
// fill the same list: the later one adds its rows after those of the earlier.
static const std::string kTables[] = {
    tablePath("master/clubs.rows"),
    tablePath("master/coaches.rows"),
    tablePath("master/items.rows"),
    tablePath("master/matches.rows"),
    tablePath("master/misc.rows"),
    tablePath("master/players.rows"),
    tablePath("master/team.rows"),
    tablePath("master/town.rows"),
    tablePath("master/wear.rows"),
};

Master::Master()
    : c1(New<SSvBaseDataCategory1>()),
      c2(New<SSvBaseDataCategory2>()),
      c3(New<SSvBaseDataCategory3>()),
      c4(New<SSvBaseDataCategory4>()),
      c5(New<SSvBaseDataCategory5>()) {
    // All five go to every file, since the tables of one file may belong to different documents.
    std::vector<wire::Record*> documents = {c1.get(), c2.get(), c3.get(), c4.get(), c5.get()};
    for (auto& table : kTables) readRows(table, documents);
    addComputed(*this);  // before the players, whose levels and skills follow from it
    addFormerPlayers(*this);
    addCharacters(*this);
    addTalents(*this);
    addLeagueClubs(*this);
}

const SSvTownTileBase& Master::building(int id) const { return rowOf(c1->TownTile, &SSvTownTileBase::tile_id, id); }
// A club of leagueClubs comes first if both lists have the id. Finding none there is no error yet:
// only the second search refuses the call.
const SSvClubTeamBase& Master::club(int id) const {
    auto* ofLeague = leagueClubs.find([id](auto& club) { return club->club_team == id; });
    return ofLeague ? **ofLeague : rowOf(c1->ClubTeam, &SSvClubTeamBase::club_team, id);
}
const SSvFormationBase& Master::formation(int id) const { return rowOf(c2->Formation, &SSvFormationBase::formation_type, id); }
const SSvHeadcoachBase& Master::headcoach(int id) const { return rowOf(c2->Headcoach, &SSvHeadcoachBase::headcoach_id, id); }
const SSvItemBase& Master::item(int id) const { return rowOf(c1->Item, &SSvItemBase::item_id, id); }
const SSvMatchLeagueBase& Master::league(int id) const { return rowOf(c4->MatchLeague, &SSvMatchLeagueBase::league_id, id); }
const SSvPlayerExpBase& Master::playerExp(int rarity) const { return rowOf(c3->PlayerExp, &SSvPlayerExpBase::rarity, rarity); }
const SSvShopitemBase& Master::shopItem(int id) const { return rowOf(c1->Shopitem, &SSvShopitemBase::shopitem_id, id); }
const SSvPlayerSkillBase& Master::skill(int id) const { return rowOf(c3->PlayerSkill, &SSvPlayerSkillBase::skill_id, id); }
const SSvSponserBase& Master::sponsor(int id) const { return rowOf(c4->Sponser, &SSvSponserBase::sponser_id, id); }
const SSvUserTitleBase& Master::title(int id) const { return rowOf(c1->UserTitle, &SSvUserTitleBase::title_id, id); }
const SSvWear& Master::wear(int id) const { return rowOf(c3->Wear, &SSvWear::id, id); }

// The id isn't looked up here, so a wrong one shows only where somebody asks for its row.
Ref<Palvo::HttpRequest::SSvPrize> prizeOf(int type, int id, int num) {
    auto prize = New<Palvo::HttpRequest::SSvPrize>();
    prize->type = type;
    prize->id = id;
    prize->num = num;
    return prize;
}

// Gives one cell for each prize, in the same order.
Array<Ref<Palvo::HttpRequest::SSvPrizeDialogCell>> dialogCells(const Array<Ref<Palvo::HttpRequest::SSvPrize>>& prizes) {
    return prizes.map([](auto& prize) {
        auto cell = New<Palvo::HttpRequest::SSvPrizeDialogCell>();
        cell->prize = prize;
        return cell;
    });
}

}  // namespace sandbox
