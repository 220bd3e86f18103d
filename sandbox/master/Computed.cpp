// The master data that follows by rule, so that no table beside this file has to list it.
#include "api/ColorDef.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/MasterCoach.h"
#include "api/MasterItem.h"
#include "api/MasterMatch.h"
#include "api/MasterMisc.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/MasterTown.h"
#include "api/MasterWear.h"
#include "api/MatchTeam.h"
#include "engine/Format.h"
#include "sandbox/master/Economy.h"
#include "sandbox/master/Items.h"
#include "sandbox/master/Master.h"

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;

constexpr int kNoId = 0;  // the id of a prize that is money

// Adds an empty record, and returns it.
template <class T>
T& addTo(Array<Ref<T>>& list) {
    list.add(New<T>());
    return *list.last();
}

// ---- Formations

// The kind of player at place `i` of `count` in a line; line 0 is the defence, `last` the attack.
int posDetail(int line, int last, int i, int count) {
    enum { Left, Centre, Right };  // the order of the next three
    constexpr int kBack[] = {GameDef::POS_DETAIL_LSB, GameDef::POS_DETAIL_CB, GameDef::POS_DETAIL_RSB};
    constexpr int kFront[] = {GameDef::POS_DETAIL_LWG, GameDef::POS_DETAIL_CF, GameDef::POS_DETAIL_RWG};
    const int middle[] = {
        GameDef::POS_DETAIL_LMF, line == 1 ? GameDef::POS_DETAIL_DMF : GameDef::POS_DETAIL_OMF, GameDef::POS_DETAIL_RMF};
    int fewestForWings = line == 0 ? 4 : 3;
    bool hasWings = count >= fewestForWings;

    int side = Centre;
    if (hasWings && i == 0) side = Left;
    if (hasWings && i == count - 1) side = Right;

    if (line == 0) return kBack[side];
    return line == last ? kFront[side] : middle[side];
}

// "4-4-2" has three lines, from the defence to the attack.
void placePlayers(SSvFormationBase& formation) {
    constexpr int kCentre = 10;                           // the column in the middle
    constexpr int kDefence = 15, kAttack = 3;             // rows; 0 is the furthest from the own goal
    constexpr int kWidths[] = {0, 0, 6, 16, 18, 20, 20};  // how many columns a line takes up, by the number of its players
    auto lines = formation.name.split("-").map([](const String& text) { return int(Format::toWhole(text).value_or(0)); });
    int last = lines.size() - 1;

    for (int line = 0; line <= last; ++line) {
        int count = lines[line];
        int width = kWidths[count];
        for (int i = 0; i < count; ++i) {
            auto& place = addTo(formation.pos_xy_list);
            place.pos_detail_id = posDetail(line, last, i, count);

            auto& spot = addTo(place.pos_list);
            spot.pos_x = kCentre;
            if (count > 1) spot.pos_x = kCentre - width / 2 + i * width / (count - 1);
            spot.pos_y = kDefence - line * (kDefence - kAttack) / last;
            if (count >= 6) spot.pos_y += i % 2 ? 2 : -1;  // six don't fit in one row: every second one stands further back
        }
    }
}

// Everybody may move three cells to each side and two up and down.
void addAreas(Master& master, const SSvFormationBase& formation) {
    auto& area = addTo(master.c5->PosIdxArea);
    area.form_type = formation.formation_type;
    area.num = formation.player_num;

    // An area is its least and greatest x, then those of y. There is no place 0; the goalkeeper has place 1, and never moves.
    constexpr int kLastColumn = 20, kLastRow = 17;  // before the goalkeeper, who stands in row 19
    area.areas = {{0, 0, 0, 0}, {10, 10, 19, 19}};
    for (auto& place : formation.pos_xy_list) {
        int x = place->pos_list[0]->pos_x;
        int y = place->pos_list[0]->pos_y;
        area.areas.add({std::max(0, x - 3), std::min(kLastColumn, x + 3), std::max(0, y - 2), std::min(kLastRow, y + 2)});
    }
}

// ---- Players

// The table lists the first level of each skill. All of its levels take that row's place.
void addSkillLevels(Array<Ref<SSvPlayerSkillBase>>& skills) {
    Array<Ref<SSvPlayerSkillBase>> all(0);
    for (auto& first : skills) {
        for (int level = 1; level <= kMostLevel; ++level) {
            auto skill = shallowCopy(first);
            skill->skill_id = first->skill_id + level - 1;

            skill->level = level;
            skill->max_level = kMostLevel;
            skill->zizav_cost_list = first->cost_list;

            // A skill for passes opens a chain: if the team soon uses another skill, the two go together.
            bool opensChain = first->eff_val11 == GameDef::PLAYER_PARAM_TYPE_PASS;
            skill->chain_skill_activate_type_1 = opensChain ? 1 : 0;

            skill->cost_coin = skill->zizav_cost_coin = first->cost_coin * level;
            skill->eff_val12 = first->eff_val12 + level - 1;

            all.add(skill);
        }
    }

    skills = all;
}

// For a row that is no skill to be learnt or inherited, but raises a parameter of whoever has it.
void raiseParameter(SSvPlayerSkillBase& row, int parameter, int gain) {
    row.no_inheritance = 1;
    row.eff_type1 = GameDef::PLAYER_SKILL_EFFECT_TYPE_PF_PARAM;
    row.eff_tgt1 = GameDef::PLAYER_SKILL_TARGET_OWN;
    row.eff_val11 = parameter;
    row.eff_val12 = gain;
}

// What a play style can add to each parameter.
void addBuffs(Array<Ref<SSvPlayerSkillBase>>& skills) {
    constexpr int kAttack = 10010004, kDefence = 10010005, kTechnique = 10010006, kBody = 10010007;  // items
    constexpr int kFirstGain = 100;  // by the first level, so that it is felt at once
    constexpr int kGain = 40;        // by each further level
    constexpr int kCoins = 2000;     // for a level, times its number
    // In the order of the parameters, from 1, each with the item that it costs.
    constexpr std::pair<const char*, int> kBuffs[] = {{"ドリブル強化", kTechnique}, {"シュート強化", kAttack},
        {"パス強化", kTechnique}, {"タックル強化", kDefence}, {"パスカット強化", kDefence}, {"マーク強化", kDefence},
        {"セービング強化", kDefence}, {"ハイボール強化", kAttack}, {"飛び出し強化", kDefence}, {"トラップ強化", kTechnique},
        {"キープ強化", kTechnique}, {"プレースキック強化", kAttack}, {"メンタル強化", kBody}, {"スピード強化", kBody},
        {"パワー強化", kBody}, {"スタミナ強化", kBody}};

    for (int parameter = 1; auto& [name, item] : kBuffs) {
        for (int level = 1; level <= kMostLevel; ++level) {
            auto& buff = addTo(skills);
            buff.skill_id = buffId(parameter, level);
            buff.group_id = buff.skill_id / 10;  // the same for all levels of a buff
            buff.grade = buff.level = level;

            buff.max_level = kMostLevel;
            buff.name = name;
            buff.info = "この能力が上がる。レベルが高いほど、大きく上がる。";
            raiseParameter(buff, parameter, kFirstGain + kGain * (level - 1));

            buff.cost_coin = buff.zizav_cost_coin = kCoins * level;
            buff.cost_list = buff.zizav_cost_list = {prizeOf(GameDef::PRIZE_TYPE_ITEM, item, 1)};
        }
        ++parameter;
    }
}

// What wears add to each parameter, at each level of improvement. Needs the rows of addBuffs(): each bonus has the name of the
// buff for the same parameter.
void addWearBonuses(Master& master) {
    constexpr int kLevels = 6, kBaseGain = 10, kGain = 5;
    constexpr int kStride = 5;  // good gear raises several parameters: every fifth, so that they differ in kind
    constexpr int kParameters = GameDef::PLAYER_PARAM_TYPE_STAMINA;
    constexpr const char* kColors[] = {"087A8C", "B35900", "0E7A50"};  // dark enough for white words

    auto& skills = master.c3->PlayerSkill;
    Array<Array<int>> idsOf(kParameters);

    for (int parameter = 1; parameter <= kParameters; ++parameter) {
        String name = rowOf(skills, &SSvPlayerSkillBase::skill_id, buffId(parameter, 1)).name;
        for (int level = 0; level < kLevels; ++level) {
            auto& bonus = addTo(skills);
            bonus.skill_id = wearSkillId(parameter, level);

            bonus.group_id = bonus.skill_id / 10;  // the same for all levels of a bonus
            bonus.grade = bonus.level = level + 1;
            bonus.max_level = kLevels;

            bonus.name = bonus.wear_bonus_name = name;
            bonus.info = "装備している間、この能力が上がる。";
            raiseParameter(bonus, parameter, kBaseGain + kGain * level);

            idsOf[parameter - 1].add(bonus.skill_id);
        }
    }

    // The bonuses of wears, each of which raises one to three parameters.
    for (int raised = 1; raised <= int(std::size(kColors)); ++raised)
        for (int first = 1; first <= kParameters; ++first) {
            auto& table = addTo(master.c3->WearBonusTable);
            table.bonus_id = wearBonusId(raised, first);

            for (int i = 0; i < raised; ++i) {
                auto& skill = addTo(table.skill);
                skill.ids = idsOf[(first - 1 + i * kStride) % kParameters];
                skill.color = kColors[i];
            }
        }
}

void addExperience(Master& master, int rarity) {
    auto& exp = addTo(master.c3->PlayerExp);
    exp.rarity = rarity;
    int highestAtFirst = 30 + rarity * 10;
    int highest = highestAtFirst + kMostAwakenings * kLevelsPerAwakening;
    for (int level = 1, total = 0; level <= highest; ++level) {
        auto& step = addTo(exp.level_list);
        step.level = level;
        step.total_now = total;
        step.add_next = 50 + level * (10 + rarity * 5);
        total += step.add_next;
    }
}

void addAwakenings(Master& master, int rarity) {
    auto& awake = addTo(master.c3->PlayerAwake);
    awake.awake_id = rarity;
    for (int level = 1; level <= kMostAwakenings; ++level) {
        auto& step = addTo(awake.level_list);
        step.next_awake_level = level;
        step.need_coin = step.need_zizav_coin = rarity * level * 10000;
        int grade = std::min(2, level / 2);  // higher levels need better items, whose ids follow each other
        step.need_prize_list = {prizeOf(GameDef::PRIZE_TYPE_ITEM, kProofBronze + grade, rarity + level),
            prizeOf(GameDef::PRIZE_TYPE_ITEM, kNoteN + grade, rarity)};
    }
}

void addEvolution(Master& master, int rarity) {
    for (int type : {GameDef::PLAYER_EVOLVE_TYPE_KLD, GameDef::PLAYER_EVOLVE_TYPE_ZIZAV}) {
        auto& evolve = addTo(master.c3->PlayerEvolve);
        evolve.evolve_type = type;
        evolve.base_rarity = rarity;
        evolve.evolve_cnt = 1;
        evolve.buff = 6;  // points for each parameter: enough to make up for his level, which begins anew
        evolve.coin = evolve.zizav_coin = rarity * 100000;
        evolve.need_prize_list = {prizeOf(GameDef::PRIZE_TYPE_ITEM, kEvolutionCrystal, rarity)};
    }
}

void addRetirement(Master& master, int rarity) {
    for (int type = GameDef::RETIRE_PLAYER_TYPE_NORMAL; type <= GameDef::RETIRE_PLAYER_TYPE_TRAINING; ++type)
        for (int level : {1, 30, 50}) {
            auto& retire = addTo(master.c3->PlayerRetirePrize);
            retire.rarity = rarity;
            retire.retire_player_type = type;
            retire.min_level = level;
            for (int coin : {GameDef::PRIZE_TYPE_COIN, GameDef::PRIZE_TYPE_ZIZAV_COIN})  // of either career
                retire.prize_list.add(prizeOf(coin, kNoId, rarity * (1000 + level * 100)));
            if (rarity >= GameDef::RARITY_SR)
                retire.prize_list.add(
                    prizeOf(GameDef::PRIZE_TYPE_ITEM, ItemDef::COIN_SP_BRONZE + rarity - GameDef::RARITY_SR, 1));
        }
}

void addHealing(Master& master, int rarity) {
    for (bool isSecond : {false, true}) {  // for each career
        auto& injury = addTo(master.c5->PlayerInjuryRecoveryCost);
        injury.is_in_zizav = isSecond;
        injury.rarity = rarity;
        injury.cost = prizeOf(isSecond ? GameDef::PRIZE_TYPE_ZIZAV_COIN : GameDef::PRIZE_TYPE_COIN, kNoId, rarity * 5000);
    }
}

void addGrowth(Master& master) {
    for (int rarity = GameDef::RARITY_N; rarity <= GameDef::RARITY_UR; ++rarity) {
        addExperience(master, rarity);
        addAwakenings(master, rarity);
        addEvolution(master, rarity);
        addRetirement(master, rarity);
        addHealing(master, rarity);
    }
}

// What it costs in the star challenge to raise a parameter: 1 point for each of the first ten levels, 2 for each of the next ten,
// and so on. The better the trainee's rarity, the more of these steps are open to him.
void addNurturePoints(Master& master) {
    for (int group = GameDef::PLAYER_PARAM_ROUGH_TYPE_OFFENSE; group <= GameDef::PLAYER_PARAM_ROUGH_TYPE_STAMINA; ++group)
        for (int step = 1; step <= 4; ++step) {
            auto& need = addTo(master.c3->NurtureNeedPoint);
            need.setting_id = 1;  // there is only one price list
            need.param_type = group;
            need.need_rarity = step + 1;
            need.point_threshold = step * 10;
            need.need_nurture_point = step;
        }
}

// ---- Grades

// An average player of grade g has the score 1000 + 250 * g; a team has that of eleven of them.
void addGrades(Master& master) {
    for (int grade = GameDef::GRADE_G_MINUS; grade <= GameDef::GRADE_SS9; ++grade) {
        int score = grade == GameDef::GRADE_G_MINUS ? 0 : 1000 + 250 * grade;  // the lowest grade has no lower limit

        auto& player = addTo(master.c5->PlayerGrade);
        player.grade = grade;
        player.score = score;

        auto& team = addTo(master.c5->TeamGrade);
        team.grade = grade;
        team.score = score * 11;

        auto& ofTeam = addTo(master.c5->TeamCommentTeam);
        ofTeam.grade = grade;
        ofTeam.comment = grade < GameDef::GRADE_E         ? "まだまだ伸びるチームだ。"
                         : grade < GameDef::GRADE_B_MINUS ? "どこと戦っても恥ずかしくない。"
                                                          : "世界でも通用する。";

        // About the team's best player: {0} is his name, {1} his position.
        auto& ofPlayer = addTo(master.c5->TeamCommentPlayer);
        ofPlayer.grade = grade;
        ofPlayer.comment = grade < GameDef::GRADE_B_MINUS ? "{1}の{0}が頼りになる。" : "{1}の{0}は誰にも止められない。";
    }

    // The row with grade 0 is about the weakest position.
    auto& weakness = addTo(master.c5->TeamCommentPlayer);
    weakness.grade = GameDef::GRADE_NONE;
    weakness.comment = "弱点は{0}だ。";
}

// What counts for the score of a player: the ranks of his play style, abilities and skills, and the sum of his parameters.
void addScores(Master& master) {
    for (int rank = 1; rank <= GameDef::PLAYER_SKILL_RANK_S; ++rank) {
        auto& playstyle = addTo(master.c5->PlayerScorePlaystyle);
        playstyle.ps_rank = rank;
        playstyle.score = rank * 8;

        auto& ability = addTo(master.c5->PlayerScoreAbility);
        ability.abi_rank = rank;
        ability.score = rank * 3;

        auto& skill = addTo(master.c5->PlayerScoreSkill);
        skill.skill_rank = rank;
        skill.score = rank * 4;

        // A step of the sum of all parameters: there are just as many of them as there are ranks.
        auto& total = addTo(master.c5->PlayerScoreTotalParam);
        total.total_param = rank * 150;
        total.score = rank * 75;
    }
}

// ---- Club

// How many seats there are after so many levels, counted on from one stadium to the next: each has ten. The last level has room for
// the champions' supporters, and little more, so whoever changes the crowds in Economy.h looks here, too.
int seatsAt(int levelsSoFar) {
    int levelsOfSecond = std::clamp(levelsSoFar - 10, 0, 10);  // it grows faster, for the greater leagues
    return 1000 + levelsSoFar * 700 + levelsOfSecond * levelsOfSecond * 100;
}

void addTownLevels(SSvTownTileBase& tile) {
    constexpr int kStadium = 30001, kLevels = 10;
    constexpr int kFloor = 50, kCoins = 30'000;  // for each level of the clubhouse: its square metres, and what they cost
    bool isStadium = tile.tile_type == kStadium;
    int building = tile.tile_id % 10000;  // its number among those of its kind, from 1
    int openToAll = isStadium ? 3 : 4;    // up to this level, any club may build: one more than a new club has
    for (int level = 1; level <= kLevels; ++level) {
        int levelsSoFar = (building - 1) * kLevels + level;                  // with those of the buildings before
        int size = isStadium ? seatsAt(levelsSoFar) : levelsSoFar * kFloor;  // in seats, or square metres

        auto& step = addTo(tile.level);
        step.level = level;
        step.is_level_max = level == kLevels;

        // Two values that grow with the building: its size, and one that no screen shows.
        step.val_a_m1000 = size * 1000;
        step.val_b_m1000 = level * 1000;

        step.unlock_clublevel = 1 + std::max(0, level - openToAll);
        step.need_coin = isStadium ? (size - seatsAt(levelsSoFar - 1)) * kPriceOfSeat : levelsSoFar * kCoins;
        step.need_sec = level * 600;
    }
}

void addLeaguePrizes(Master& master) {
    auto coins = [](int number) { return prizeOf(GameDef::PRIZE_TYPE_COIN, kNoId, number); };
    for (auto& money : kEconomy) {
        auto& league = rowOf(master.c4->MatchLeague, &SSvMatchLeagueBase::league_id, money.league);
        league.ave_supporter_num = money.supporters;
        league.match_prize_list = {coins(money.win)};

        const int placings[] = {money.title, money.title / 2, money.title / 5};
        for (int i = 0; i < int(std::size(placings)); ++i)  // the money is listed before other prizes
            league.fin_prize_info_list[i]->prize_list.insert(0, coins(placings[i]));
    }
}

void addCountryAreas(Master& master) {
    for (int area = GameDef::COUNTRY_AREA_ASIA; area <= GameDef::COUNTRY_AREA_OCEANIA; ++area) {
        auto& row = addTo(master.c5->CountryArea);
        row.country_area = area;
        for (auto& country : master.c1->Country)
            if (country->country_area == area) row.country_list.add(country->country);
    }
}

// Kits clash if they are shades of the same colour. The palette has four of each after its first entry.
void addClashingColors(Master& master) {
    for (int color = 1; color < ColorDef::UniformCount; ++color) {
        auto& row = addTo(master.c5->TeamColorNGMatching);
        row.color_id = color;
        int firstShade = (color - 1) / 4 * 4 + 1;
        for (int shade = 0; shade < 4; ++shade) row.ng_color_list.add(firstShade + shade);
    }
}

void addNationalLevels(Master& master) {
    constexpr int kHighest = 50;
    for (int level = 1, total = 0; level <= kHighest; ++level) {
        auto& row = addTo(master.c4->MatchSpNationalExp);
        row.level = level;
        row.total_now = total;
        row.add_next = level < kHighest ? level * 100 : 0;
        total += row.add_next;
    }
}

}  // namespace

void addComputed(Master& master) {
    for (auto& item : master.c1->Item) {
        if (item->category == GameDef::ITEM_CATEGORY_SCHEDULE_EN) item->help_url = "drinks";
        // This note is the first item that a new club gets, which hasn't heard of awakening.
        if (item->item_id == kNoteN) item->info_tuto = "選手の覚醒に使います。覚醒した選手は、レベルの上限が上がります。";
    }

    for (auto& formation : master.c2->Formation) {
        formation->player_num = 11;
        placePlayers(*formation);
        addAreas(master, *formation);
    }

    addSkillLevels(master.c3->PlayerSkill);  // first, as the rows of the next two have their levels already
    addBuffs(master.c3->PlayerSkill);
    addWearBonuses(master);
    addGrowth(master);
    addNurturePoints(master);

    addGrades(master);
    addScores(master);

    for (auto& tile : master.c1->TownTile) addTownLevels(*tile);
    addCountryAreas(master);
    addClashingColors(master);
    addLeaguePrizes(master);
    addNationalLevels(master);
}

}  // namespace sandbox
