/*
 * Gives static read access to the game's master data, which comes as five separate documents. One
 * macro table, PALVO_BASE_DATA, ties each accessor name to its document and its kind. Whoever
 * expands the table passes three macros that say what a row of each kind turns into, and in the
 * class below the rows turn into accessor declarations. Load takes in one document at a time and
 * answers through its callback. Callers then look a row up by id through an index, or walk a table
 * as a list.
 */
#pragma once

#include "api/BaseData.h"
#include "engine/Callback.h"
#include "model/RowsById.h"

#include <string>

namespace Palvo::HttpRequest::Common {
// Two MADE rows in the table name these types as the row of a RowsById. They must be declared
// before the class expands the table, because MADE pastes the type as it is written. A declaration
// is enough here, since the accessors return references and touch no field of a row. Code that
// reads the fields needs the full definition.
struct SSvClubEditUniform;
struct SSvRorizirodiEditPartsItem;
}  // namespace Palvo::HttpRequest::Common

namespace Palvo {

// Never called: it only tells the type of the index for a table.
template <class Row>
RowsById<Row> byId(const Array<Ref<Row>>& table);

// What BaseData has, each with the number of the document that it comes from:
// BY_ID  an index. Its name here, the field with the id of a row, and the name of the table in the document.
// LIST   a table as it is, under the same name.
// MADE   an index that BaseData.cpp fills by hand. Its name here and its type.
// ClubEditUniformBase has a row each for shirts, shorts and socks, and ClubEditUniform one for each piece.
#define PALVO_BASE_DATA(BY_ID, LIST, MADE)                                                                              \
    BY_ID(1, Item, item_id, Item)                                                                                       \
    BY_ID(1, ShopItem, shopitem_id, Shopitem)                                                                           \
    BY_ID(1, TownTile, tile_id, TownTile)                                                                               \
    BY_ID(1, TownTileRebuild, tile_id, TownTileRebuild)                                                                 \
    BY_ID(1, StadiumTenant, tenant_id, StadiumTenant)                                                                   \
    BY_ID(1, ClubhouseEquipment, equipment_id, ClubhouseEquipment)                                                      \
    BY_ID(1, ClubhouseBackground, id, ClubhouseBackground)                                                              \
    BY_ID(1, Country, country, Country)                                                                                 \
    BY_ID(1, ClubTeam, club_team, ClubTeam)                                                                             \
    BY_ID(1, UserTitle, title_id, UserTitle)                                                                            \
                                                                                                                        \
    BY_ID(2, FormationCombo, combo_id, FormationCombo)                                                                  \
    BY_ID(2, Tactics, tactics_id, Tactics)                                                                              \
    BY_ID(2, Headcoach, headcoach_id, Headcoach)                                                                        \
    BY_ID(2, HeadcoachAbility, ability_id, HeadcoachAbility)                                                            \
    LIST(2, HeadcoachAbilityGroup)                                                                                      \
    LIST(2, HeadcoachConvertCondition)                                                                                  \
    BY_ID(2, Scout, scout_id, Scout)                                                                                    \
    LIST(2, DuzGoalPerformance)                                                                                         \
    LIST(2, HcTacticsBuffValue)                                                                                         \
                                                                                                                        \
    BY_ID(3, PlayerPlaystyle, playstyle_id, PlayerPlaystyle)                                                            \
    BY_ID(3, PlayerSkill, skill_id, PlayerSkill)                                                                        \
    MADE(3, PlayerSkillFilterType, RowsById<HttpRequest::Common::SSvPlayerSkillFilterTypeBase>)                         \
    BY_ID(3, PlayerAbility, ability_id, PlayerAbility)                                                                  \
    BY_ID(3, PlayerExp, rarity, PlayerExp)                                                                              \
    BY_ID(3, PlayerAwake, awake_id, PlayerAwake)                                                                        \
    MADE(3, PlayerEvolve, Map<int, Map<int, Array<Ref<HttpRequest::Common::SSvPlayerEvolveBase>>>>)                     \
    MADE(3, PlayerRetirePrize, Map<int, Map<int, Map<int, Array<Ref<HttpRequest::Common::SSvPlayerRetirePrizeBase>>>>>) \
    BY_ID(3, PlayerSynonym, synonym_id, PlayerSynonymLineup)                                                            \
    BY_ID(3, Wear, id, Wear)                                                                                            \
    LIST(3, NurtureNeedPoint)                                                                                           \
    LIST(3, NurtureCellInfo)                                                                                            \
                                                                                                                        \
    BY_ID(4, MatchLeague, league_id, MatchLeague)                                                                       \
    BY_ID(4, Sponser, sponser_id, Sponser)                                                                              \
    BY_ID(4, MatchCoaching, id, MatchCoaching)                                                                          \
    BY_ID(4, MatchCup, cup_id, MatchCup)                                                                                \
    BY_ID(4, StadiumCombo, combo_id, StadiumCombo)                                                                      \
    MADE(4, StadiumPitch, RowsById<HttpRequest::Common::SSvStadiumPitchBase>)                                           \
    BY_ID(4, ClubhouseCombo, combo_id, ClubhouseCombo)                                                                  \
    BY_ID(4, Loandeal, loandeal_id, Loandeal)                                                                           \
    BY_ID(4, ClubEditEmblem, emblem_id, ClubEditEmblem)                                                                 \
    BY_ID(4, ClubEditName, id, ClubEditName)                                                                            \
    BY_ID(4, ClubEditUniformBase, uniform_type, ClubEditUniform)                                                        \
    MADE(4, ClubEditUniform, RowsById<HttpRequest::Common::SSvClubEditUniform>)                                         \
    BY_ID(4, ClubEditUniformSet, uniform_pack_id, ClubEditUniformSet)                                                   \
    BY_ID(4, ClubEditUniPreset, preset_id, ClubEditUniPreset)                                                           \
    BY_ID(4, MatchSpLoserCup, sp_loser_cup_id, MatchSpLoserCup)                                                         \
    BY_ID(4, MatchSpClubCup, sp_club_cup_id, MatchSpClubCup)                                                            \
    BY_ID(4, MatchSpNationalCup, sp_national_cup_id, MatchSpNationalCup)                                                \
    BY_ID(4, MatchSpNationalExp, level, MatchSpNationalExp)                                                             \
    BY_ID(4, MatchSpNationalAwake, group_id, MatchSpNationalAwake)                                                      \
    BY_ID(4, MatchSpNationalCountryPlayable, national_cup_id, MatchSpNationalCountryPlayable)                           \
    BY_ID(4, RorizirodiEditParts, parts_type, RorizirodiEditParts)                                                      \
    MADE(4, RorizirodiEditPartsItem, RowsById<HttpRequest::Common::SSvRorizirodiEditPartsItem>)                         \
    BY_ID(4, ZizavMatchLeague, league_id, ZizavMatchLeague)                                                             \
    BY_ID(4, ZizavMatchCrownsCup, cup_id, ZizavMatchCrownsCup)                                                          \
    BY_ID(4, ZizavMatchZevazaCup, cup_id, ZizavMatchZevazaCup)                                                          \
                                                                                                                        \
    LIST(5, TeamGrade)                                                                                                  \
    BY_ID(5, PlayerGrade, grade, PlayerGrade)                                                                           \
    BY_ID(5, PlayerScoreAbility, abi_rank, PlayerScoreAbility)                                                          \
    BY_ID(5, PlayerScoreSkill, skill_rank, PlayerScoreSkill)                                                            \
    BY_ID(5, PositionFitDebuff, fit_val, PositionFitDebuff)                                                             \
    MADE(5, PlayerInjuryRecoveryCost, Map<int, Map<int, Ref<HttpRequest::Common::SSvPlayerInjuryRecoveryCost>>>)        \
    BY_ID(5, PlayerCombinationGrade, grade, PlayerCombinationGrade)                                                     \
    BY_ID(5, TeamCommentTeam, grade, TeamCommentTeam)                                                                   \
    BY_ID(5, TeamCommentPlayer, grade, TeamCommentPlayer)                                                               \
    BY_ID(5, TeamGamePlan, gameplan_type, TeamGamePlan)                                                                 \
    BY_ID(5, TeamColorNGMatching, color_id, TeamColorNGMatching)                                                        \
    BY_ID(5, CountryArea, country_area, CountryArea)                                                                    \
    BY_ID(5, PlayerPlaystyleGroup, group_id, PlayerPlaystyleGroup)

// The master data: what the ids of the server stand for. What isn't there reads as none, also before the first document has come.
class BaseData {
public:
    // Reads a document, "1" to "5", and says whether it could; the former one stays in use if not. Holds up no frame.
    static void Load(const String& type, std::string json, const Callback<bool>& done);

    // The documents, for tables that are only walked.
    static const HttpRequest::Common::SSvBaseDataCategory1& Category1();
    // The number is the first argument of a row in PALVO_BASE_DATA: a row that begins with 2 takes
    // the type of its table from SSvBaseDataCategory2, which is what this function returns.
    static const HttpRequest::Common::SSvBaseDataCategory2& Category2();
    // A table needs no row in PALVO_BASE_DATA to be reachable. WearBonusTable has none, and
    // ClWearData searches it through this function, comparing bonus_id row by row.
    static const HttpRequest::Common::SSvBaseDataCategory3& Category3();
    // Names differ between this document and the accessors below. The table ClubEditUniform in it
    // is what the accessor ClubEditUniformBase indexes by uniform_type, while the accessor
    // ClubEditUniform returns the index made by hand. Whoever walks Category4().ClubEditUniform
    // therefore gets the base rows and not the single pieces.
    static const HttpRequest::Common::SSvBaseDataCategory4& Category4();
    // Like its siblings, this returns a const reference. Bind it with `const auto&`, because plain
    // `auto` would copy the whole document structure.
    static const HttpRequest::Common::SSvBaseDataCategory5& Category5();

// The number is pasted onto the type of the document, so BY_ID(1, ShopItem, shopitem_id, Shopitem)
// looks at SSvBaseDataCategory1::Shopitem and declares ShopItem(). Inside decltype nothing is
// evaluated, so the member can be named without an object and byId needs no body. byId deduces Row
// from Array<Ref<Row>>, and a table of another shape fails to compile. `key` is dropped here, so a
// misspelt field name in a row goes unnoticed by this expansion.
#define BY_ID(category, Name, key, table) \
    static const decltype(byId(HttpRequest::Common::SSvBaseDataCategory##category::table))& Name();
// decltype on a bare member gives its declared type, so the accessor returns just what the
// document holds, without an index or a key. Name serves both as the accessor and as the table, so
// a LIST row can't rename its table as a BY_ID row can.
#define LIST(category, Name) static const decltype(HttpRequest::Common::SSvBaseDataCategory##category::Name)& Name();
// The type is taken as `...` because the preprocessor splits arguments at commas and doesn't treat
// angle brackets as grouping. The Map<int, Map<int, Ref<...>>> of PlayerInjuryRecoveryCost arrives
// in three pieces, and __VA_ARGS__ joins them again with their commas. The document number has no
// effect here, since the row spells out the whole type.
#define MADE(category, Name, ...) static const __VA_ARGS__& Name();
    // The three names are passed without parentheses, so they are not expanded as arguments, but
    // only once they stand before the brackets of each row. They have to be defined by this point.
    // Undefining them afterwards lets another file give the same names other bodies and expand the
    // table anew. No semicolon follows, since each macro brings its own. A row added to the table
    // becomes a declaration here, and using it without a matching definition fails at link time.
    PALVO_BASE_DATA(BY_ID, LIST, MADE)
#undef BY_ID
#undef LIST
#undef MADE
};

}  // namespace Palvo
