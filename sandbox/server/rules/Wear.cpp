#include "sandbox/server/rules/Wear.h"

#include "evaluation/Player.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Parameters.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {

using namespace Palvo::HttpRequest;

// What the effect texts of the master's rows promise.
constexpr struct {
    int wear, parameter, gain;
} kEffects[] = {
    {1, GameDef::PLAYER_PARAM_TYPE_MENTAL, 1},
    {2, GameDef::PLAYER_PARAM_TYPE_POWER, 1},
    {3, GameDef::PLAYER_PARAM_TYPE_SPEED, 1},
    {11, GameDef::PLAYER_PARAM_TYPE_SHOOT, 3},
    {11, GameDef::PLAYER_PARAM_TYPE_STAMINA, -1},
    {12, GameDef::PLAYER_PARAM_TYPE_DRIBBLE, 3},
    {13, GameDef::PLAYER_PARAM_TYPE_SPEED, 4},
    {13, GameDef::PLAYER_PARAM_TYPE_POWER, -1},
    {21, GameDef::PLAYER_PARAM_TYPE_POWER, 4},
    {22, GameDef::PLAYER_PARAM_TYPE_MARK, 3},
    {22, GameDef::PLAYER_PARAM_TYPE_SPEED, -1},
    {23, GameDef::PLAYER_PARAM_TYPE_TACKLE, 3},
    {31, GameDef::PLAYER_PARAM_TYPE_PASS, 5},
    {31, GameDef::PLAYER_PARAM_TYPE_MENTAL, 2},
};

// Whether everything that this bonus raises is of use to those who can wear this gear: goalkeepers have some parameters that
// nobody else has, and lack others.
static bool helpsWearers(const Master& master, const Common::SSvWear& row, int bonus) {
    bool isForKeepers = row.pos_detail == GameDef::POS_DETAIL_GK;
    auto isWasted = [&](auto& skill) {
        int firstLevel = skill->ids[0];  // the higher levels raise the same parameter, but by more
        int parameter = rowOf(master.c3->PlayerSkill, &Common::SSvPlayerSkillBase::skill_id, firstLevel).eff_val11;
        int theirs = paramOfSlot(GetParamTypeIndex(parameter), isForKeepers);  // what they have in its place
        return theirs != parameter;
    };
    return !rowOf(master.c3->WearBonusTable, &Common::SSvWearBonusTable::bonus_id, bonus).skill.find(isWasted);
}

Piece newPiece(const Master& master, int64_t uniqId, const Common::SSvWear& row, int level) {
    constexpr int kScatter = 7;  // pieces that follow each other get bonuses that are so far apart
    constexpr int kParameters = GameDef::PLAYER_PARAM_TYPE_STAMINA;  // the last one that gear can raise
    auto bonusOf = [&](int64_t draw) {
        int parameter = 1 + int(draw * kScatter % kParameters);
        return wearBonusId(raisedByWear(row.rarity), parameter);
    };

    // The bonus follows from the unique id. Those that are of no use are passed over.
    int64_t draw = uniqId;
    while (!helpsWearers(master, row, bonusOf(draw))) ++draw;
    return {uniqId, row.id, level, bonusOf(draw)};
}

void fillCloset(Career& career, const Master& master) {
    career.wears = Array<Piece>(0);
    for (auto& row : master.c3->Wear)
        for (int level : {0, 0, 1})  // two new pieces, and one that has been improved
            career.wears.add(newPiece(master, ++career.last_uid, *row, level));
}

const Common::SSvWear& rowOf(World& world, const Piece& piece) {
    return world.master().wear(int(piece[GameDef::WEAR_VALUE_TYPE_WEAR_ID]));
}

Piece& pieceOf(World& world, int64_t uniqId) {
    auto* piece = world.career().wears.find([&](auto& p) { return p[GameDef::WEAR_VALUE_TYPE_UNIQ_ID] == uniqId; });
    if (!piece) refuse("DATA_NOT_EXIST", "この装備は持っていません。");
    return *piece;
}

Array<Array<Piece>> closetOf(World& world) {
    Array<Array<Piece>> parts = {Array<Piece>(0), Array<Piece>(0), Array<Piece>(0)};
    for (auto& piece : world.career().wears) parts[rowOf(world, piece).part - 1].add(piece);
    return parts;
}

bool hasRoomFor(World& world, const SSvPrize& prize) {
    if (prize.type != GameDef::PRIZE_TYPE_WEAR) return true;
    return closetOf(world)[world.master().wear(prize.id).part - 1].size() + prize.num <= kMostWears;
}

void needRoomFor(World& world, const SSvPrize& prize) {
    if (!hasRoomFor(world, prize))
        refuse("WEAR_ADD_LIMIT_NUM", "この部位の装備はいっぱいです。先に売却するなどして、枠を空けてください。");
}

static bool isWorn(const SSvPlayerDetail& player, int64_t uniqId) {
    return player.wears.find([&](auto& piece) { return piece.get(GameDef::WEAR_VALUE_TYPE_UNIQ_ID) == uniqId; }) != nullptr;
}

// Players take their gear with them into a storage.
Ref<SSvPlayerDetail> wearerOf(World& world, int64_t uniqId) {
    return playersOf(world.career()).where([&](auto& player) { return isWorn(*player, uniqId); }).get(0);
}

Array<Ref<SSvWearEquip>> wornOf(World& world) {
    Array<Ref<SSvWearEquip>> worn(0);
    for (auto& player : playersOf(world.career()))
        for (auto& piece : player->wears) {
            if (piece.empty()) continue;
            worn.add(New<SSvWearEquip>());
            worn.last()->wear_uid = piece[GameDef::WEAR_VALUE_TYPE_UNIQ_ID];
            worn.last()->player_uid = player->uniq_id;
            worn.last()->player_name = player->name;
            worn.last()->player_pos_id = player->pos_id;
        }
    return worn;
}

static void addGains(ParameterGains& gains, const Master& master, const Piece& piece) {
    for (auto& effect : kEffects)
        if (effect.wear == piece[GameDef::WEAR_VALUE_TYPE_WEAR_ID]) gains[effect.parameter] += effect.gain;

    // Its drawn bonus is one skill or several, each with a row for every level of the piece.
    auto* table = master.c3->WearBonusTable.find([&](auto& one) { return one->bonus_id == piece.last(); });
    if (!table) return;
    for (auto& skill : (*table)->skill) {
        int id = skill->ids.get(int(piece[GameDef::WEAR_VALUE_TYPE_LEVEL]));
        if (!id) continue;
        auto& row = master.skill(id);
        gains[row.eff_val11] += row.eff_val12;
    }
}

// To be called when his gear has changed.
static void updateWearBonus(World& world, SSvPlayerDetail& player) {
    ParameterGains gains;
    for (auto& piece : player.wears)
        if (!piece.empty()) addGains(gains, world.master(), piece);
    SetBonus(player, GameDef::PLAYER_PARAM_BONUS_TYPE_WEAR, gains);
    updateWorth(world, player);
}

static bool fits(World& world, const SSvPlayerDetail& player, const Common::SSvWear& wear) {
    auto& style = rowOf(world.master().c3->PlayerPlaystyle, &Common::SSvPlayerPlaystyleBase::playstyle_id, player.ps_id);
    auto allows = [](int wanted, int his) { return wanted == 0 || wanted == his; };  // 0 stands for any

    constexpr int kBases[] = {0, GameDef::POS_BASE_GK, GameDef::POS_BASE_SB, GameDef::POS_BASE_SB, GameDef::POS_BASE_CB,
        GameDef::POS_BASE_DM, GameDef::POS_BASE_SM, GameDef::POS_BASE_SM, GameDef::POS_BASE_OM, GameDef::POS_BASE_WG,
        GameDef::POS_BASE_WG, GameDef::POS_BASE_FW};  // by detailed position

    return allows(wear.pos_id, player.pos_id) && allows(wear.pos_base, kBases[player.pd_id]) &&
           allows(wear.pos_detail, player.pd_id) && allows(wear.playstyle_group, style.group_id);
}

void putOn(World& world, SSvPlayerDetail& player, const Piece& piece) {
    auto& wear = rowOf(world, piece);
    if (!fits(world, player, wear)) refuse("WEAR_CANNOT_EQUIP_POSITION", "この選手は装備できません。");
    player.wears[wear.part - 1] = piece.copy();  // a copy, as it would be after saving and loading
    updateWearBonus(world, player);
}

Ref<SSvPlayerDetail> takeOff(World& world, int64_t uniqId) {
    auto player = wearerOf(world, uniqId);
    if (!player) return nullptr;
    for (auto& piece : player->wears)
        if (piece.get(GameDef::WEAR_VALUE_TYPE_UNIQ_ID) == uniqId) piece = Piece(0);
    updateWearBonus(world, *player);
    return player;
}

void undress(SSvPlayerDetail& player, const Master& master) {
    for (auto& piece : player.wears) piece = Piece(0);
    SetBonus(player, GameDef::PLAYER_PARAM_BONUS_TYPE_WEAR, {});
    evaluate(player, master);
}

const Common::SSvWearGroup* wholeSetOf(const SSvPlayerDetail& player, const Master& master) {
    auto groups = player.wears.map(
        [&](auto& piece) { return piece.empty() ? 0 : master.wear(int(piece[GameDef::WEAR_VALUE_TYPE_WEAR_ID])).group_id; });
    bool hasOthers = groups.find([&](int group) { return group != groups[0]; });
    bool isSet = groups.get(0) != 0 && !hasOthers;  // group 0: no gear, or gear that belongs to no set
    return isSet ? &rowOf(master.c3->WearGroup, &Common::SSvWearGroup::group_id, groups[0]) : nullptr;
}

}  // namespace sandbox
