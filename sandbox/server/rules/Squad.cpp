#include "sandbox/server/rules/Squad.h"

#include "sandbox/matches/Dice.h"
#include "sandbox/server/rules/Abilities.h"
#include "sandbox/server/rules/Assistants.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Growth.h"
#include "sandbox/server/rules/Names.h"
#include "sandbox/server/rules/Origins.h"
#include "sandbox/server/rules/Records.h"

#include <cmath>

namespace sandbox {
namespace {

using namespace Palvo::HttpRequest;
using matches::Dice;

constexpr int kDecks = 4;
constexpr int kParameters = GameDef::PLAYER_PARAM_TYPE_TACTICS;  // the types up to this one are what a player can do
constexpr int kThousandths = 1000;                               // cards keep parameters in thousandths
constexpr uint64_t kSeed = 20240401;                             // all players follow from it: with another, each would change

// The parameters, in the order of GameDef::PLAYER_PARAM_TYPE_….
// clang-format off
enum {
    kDribble = 1, kShoot, kPass, kTackle, kPassCut, kMark, kSaving, kHighBall,
    kSmother, kTrap, kKeep, kPlaceKick, kMental, kSpeed, kPower, kStamina
};
// clang-format on
static_assert(int(kStamina) == GameDef::PLAYER_PARAM_TYPE_STAMINA);

// What a squad needs of each detailed position.
struct Role {
    int count;          // how many players
    int playstyles[2];  // the groups of play styles that they belong to, by turns
    int strong[4];      // the parameters that they are strong in
};
constexpr Role kRoles[] = {
    {4, {1, 1}, {kSaving, kHighBall, kSmother, kMental}},  // goalkeepers
    {3, {3, 3}, {kSpeed, kStamina, kTackle, kPass}},       // left backs
    {3, {3, 3}, {kSpeed, kStamina, kTackle, kPass}},       // right backs
    {7, {2, 2}, {kTackle, kMark, kHighBall, kPower}},      // centre backs
    {5, {5, 4}, {kPassCut, kPass, kStamina, kTackle}},     // defensive midfielders
    {2, {6, 8}, {kDribble, kSpeed, kStamina, kPass}},      // left midfielders
    {2, {6, 8}, {kDribble, kSpeed, kStamina, kPass}},      // right midfielders
    {4, {7, 8}, {kPass, kTrap, kKeep, kPlaceKick}},        // attacking midfielders
    {3, {9, 8}, {kDribble, kSpeed, kPass, kKeep}},         // left wingers
    {3, {9, 8}, {kDribble, kSpeed, kPass, kKeep}},         // right wingers
    {4, {11, 10}, {kShoot, kTrap, kPower, kHighBall}},     // strikers
};

int numberFrom(Dice& dice, int low, int high) { return low + dice.below(high - low + 1); }

// How well he does at another position, in percent. PositionFitDebuff of the master data has a row for each of these values.
int fitOf(int own, int other) {
    if (own == other) return 100;
    if (own == GameDef::POS_DETAIL_GK || other == GameDef::POS_DETAIL_GK) return 0;

    int linesBetween = std::abs(positionOf(own) - positionOf(other));  // defence, midfield and attack
    if (linesBetween == 0) return 80;
    return linesBetween == 1 ? 60 : 40;
}

void setParameters(SSvPlayerDetail& player, const Role& role, Dice& dice) {
    auto add = [&](int type, int value) {
        auto parameter = New<SSvParamater>();
        parameter->pm_type = type;
        parameter->vals = {value, value, value, value};  // his own, and three totals, to which nothing is added yet
        parameter->buffs = Array<Ref<SSvParamaterBuff>>(0);
        player.pms.add(parameter);
    };

    constexpr int kBasePoints = 28;  // of each parameter, before stars and levels
    constexpr int kRolePoints = 14;  // more for those that his role needs
    int base = kBasePoints + player.rarity * kPointsPerStar + player.lv / kLevelsPerPoint;
    for (int type = 1; type <= kParameters; ++type) {
        bool isStrong = std::find(role.strong, std::end(role.strong), type) != std::end(role.strong);
        int points = base + numberFrom(dice, -4, 4) + (isStrong ? kRolePoints : 0);
        add(type, points * kParameterScale * kThousandths);
    }

    // The types after these say how well he does at each detailed position.
    for (int detail = 1; detail <= GameDef::POS_DETAIL_CF; ++detail)
        add(kParameters + detail, fitOf(player.pd_id, detail) * kThousandths);
}

// Skills of what he is strong in; the better the card, the more.
void setSkills(SSvPlayerDetail& player, const Role& role, const Master& master, Dice& dice) {
    auto fitting = master.c3->PlayerSkill.where([&](auto& skill) {
        return skill->level == 1 && !skill->no_inheritance && isOfUseTo(player, *skill) &&
               std::find(role.strong, std::end(role.strong), skill->eff_val11) != std::end(role.strong);
    });

    // For a player of the catalogue, dice turn the list round, or all with the same role would have the same skills. Players of a
    // squad throw none here: one throw more would change all that they throw afterwards.
    if (isInCatalogue(player.d_id) && !fitting.empty())
        std::rotate(fitting.begin(), fitting.begin() + numberFrom(dice, 0, fitting.size() - 1), fitting.end());

    int count = std::min(fitting.size(), 1 + player.rarity / 2);
    int highestLevel = player.aw_lv + 1;  // refreshSlots() allows no more
    constexpr int kSetLater = 0;          // refreshSlots() fills in what he can learn next, and the highest level open to him
    for (int i = 0; i < count; ++i) {
        int level = std::min(numberFrom(dice, 1, 3), highestLevel);
        int ownSkill = fitting[i]->skill_id + level - 1;  // the levels of a skill have ids that follow each other
        auto skill = New<SSvPlaystyleSkill>();
        skill->slot_idx = i + 1;
        skill->ids = {ownSkill, kSetLater, kSetLater};
        skill->lvs = {level, kSetLater};
        player.ps_skls.add(skill);

        // The last buff stays below the highest level, so that everybody has something to learn.
        int buffLevel = i == count - 1 ? highestLevel - 1 : level;
        int ownBuff = buffLevel > 0 ? buffId(role.strong[i], buffLevel) : 0;
        int firstBuff = buffId(role.strong[i], 1);  // what he can learn if he has none
        auto buff = New<SSvPlaystyleBuff>();
        buff->ids = {ownBuff, firstBuff, kSetLater};
        buff->lvs = {buffLevel, kSetLater};
        player.ps_buffs.add(buff);
    }

    // What he can still learn stands first: the guide to training points there.
    auto& buffs = player.ps_buffs;
    if (count) std::rotate(buffs.begin(), buffs.end() - 1, buffs.end());

    // The slots of buffs are numbered after those of the skills.
    for (int i = 0; i < count; ++i) buffs[i]->slot_idx = count + i + 1;
}

void setAbilities(SSvPlayerDetail& player, const Master& master, Dice& dice) {
    auto& all = master.c3->PlayerAbility;
    int start = numberFrom(dice, 0, all.size() - 1);

    // With a view_attr, an ability depends on something else first of all, such as his being the captain.
    auto needsTactics = [](auto& row) { return row->tgt_tactics && !row->view_attr; };

    // The first one is for his own tactics. The others need none, since he might not play them.
    auto first = *all.find([&](auto& row) { return needsTactics(row) && row->tgt_tactics == player.tact_attr; });
    auto others = all.where([&](auto& row) { return !needsTactics(row); });
    constexpr int kStride = 5;  // neighbours in the table are much alike

    // Each awakening opens one more ability.
    for (int awakenings = 0; awakenings < 4; ++awakenings) {
        int drawn = (start + awakenings * kStride) % others.size();
        while (!canEverCount(*others[drawn], player)) drawn = (drawn + 1) % others.size();
        auto& row = awakenings == 0 ? first : others[drawn];
        bool isOpen = awakenings <= player.aw_lv;
        auto ability = New<SSvAbility>();
        ability->vals = {row->ability_id, isOpen, awakenings};
        player.abis.add(ability);
    }

    // Training abroad has two results, which open in the same way.
    for (int awakenings = 0; awakenings < 2; ++awakenings) {
        bool isOpen = awakenings <= player.aw_lv;
        int slot = awakenings + 1;
        auto training = New<SSvLoandealResult>();
        training->vals = {slot, isOpen, awakenings};
        player.loan_ress.add(training);
    }
}

void setOriginInSquad(SSvPlayerDetail& player, int squad, int index) {
    auto* origin = originIn(squad, index);
    player.country = origin ? origin->country : kJapan;
    constexpr int kFirstClubAtHome = 1001, kClubsAtHome = 6;
    player.club = origin ? firstClubOf(player.country) : kFirstClubAtHome + index % kClubsAtHome;
}

void setLook(SSvPlayerDetail& player, Dice& dice) {
    // One of three bodies; the fourth is a woman's. One throw would do, but the next throws decide how strong he is: without the
    // other two, all players would change.
    constexpr int kFirstBody = 1000000;
    player.body_id = kFirstBody + (numberFrom(dice, 1, 3) + numberFrom(dice, 1, 3) + numberFrom(dice, 1, 3)) % 3;
    player.face_id = faceIdOf(player.d_id);
    player.hair_id = hairstyleOf(player.d_id);
    player.skin_color = complexionOf(player.d_id).skin;
    player.hair_color = complexionOf(player.d_id).hair;
}

void setGrowth(SSvPlayerDetail& player, const Master& master, int level, Dice& dice) {
    player.lv_max = highestLevelOf(player.rarity);
    player.lv = std::clamp(level, 1, player.lv_max);
    player.exp = master.playerExp(player.rarity).level_list[player.lv - 1]->total_now;
    player.aw_id = player.rarity;  // the awakenings that go with so many stars
    player.aw_lv = player.rarity / 3;
    player.aw_lv_max = kMostAwakenings;
    player.lb_max = 5;
    player.can_lb = player.rarity >= kLeastRarityToBreak;
    player.cond = numberFrom(dice, kBestForm + 1, kWorstForm - 1);
}

// The detailed position of this place in a squad.
int detailOf(int index) {
    int detail = 1;
    while (index >= kRoles[detail - 1].count) {
        index -= kRoles[detail - 1].count;
        ++detail;
    }
    return detail;
}

// A player's card describes him by his play style. Of the greatest there is more to tell.
void setComment(SSvPlayerDetail& player, const Master& master) {
    constexpr const char* kComments[] = {"最後まで集中を切らさない守護神。", "体を張ってゴール前を守る。",
        "守りの列から何度でも駆け上がる。", "一本のパスで攻撃のスイッチを入れる。", "危ない場所には、もう彼がいる。",
        "攻めも守りも、誰よりも長く走る。", "試合の流れを読み、好機を生み出す。", "狭い場所でも、ボールを足から離さない。",
        "タッチライン際から相手を抜き去る。", "最初の一歩で相手を置き去りにする。", "こぼれ球の先には、いつも彼がいる。",
        "空中の競り合いでは、誰にも負けない。"};

    constexpr const char* kLegends[] = {
        "止めたシュートの数だけ、相手の自信を奪ってきた。彼が後ろにいるだけで、チームは前へ出られる。",
        "若いころは失点のたびに眠れなかったという。今では、相手のほうが彼の夢を見る。",
        "九十分を走り終えて、まだ走り足りない顔をする。彼の通った芝には道ができる。",
        "相手が気づくより先に、次の次のパスまで見えている。彼がボールを持つと、スタジアムが静かになる。",
        "奪ったボールは味方へ、倒した相手には手を。荒々しいのに、憎む者はいない。",
        "心臓が二つあると言われてきた。どちらもクラブのために動いている。",
        "彼のパスは、受けた者を上手に見せる。引退した名手たちも、彼の試合だけは見に来る。",
        "三人に囲まれてからが本番だ。子どもたちは校庭で、みな彼のまねをする。",
        "縦か、中か。分かっていても止められない。サイドの観客席は、彼のために売り切れる。",
        "生まれた町では、風と競走していたという。今も、まだ負けていない。",
        "八十九分間、姿が見えなくてもいい。残りの一分で、翌朝の新聞は彼のものになる。",
        "クロスが上がれば、もう歓声が始まる。彼より高く跳ぶのは、ゴールの後の観客だけだ。"};
    static_assert(std::size(kComments) == std::size(kLegends));

    int group = rowOf(master.c3->PlayerPlaystyle, &Common::SSvPlayerPlaystyleBase::playstyle_id, player.ps_id).group_id;
    player.has_flv = player.rarity == GameDef::RARITY_UR;  // whether his comment is a long one
    player.pl_comment = (player.has_flv ? kLegends : kComments)[group - 1];
}

// Makes the person: position, name and looks. The same dice then decide what he can do.
Ref<SSvPlayerDetail> personOf(const Master& master, int id, Dice& dice) {
    int squad = (id - kFirstPlayerId) / kSquadSize;
    int index = (id - kFirstPlayerId) % kSquadSize;
    auto player = New<SSvPlayerDetail>();
    player->d_type = GameDef::PLAYER_DATA_TYPE_NORMAL;
    player->d_id = player->g_id = id;
    player->pd_id = isInCatalogue(id) ? cataloguePosDetail(id) : detailOf(index);
    player->pos_id = positionOf(player->pd_id);
    player->rarity = player->initial_rarity = rarityOf(id);
    if (isInCatalogue(id)) setOrigin(*player, master);
    else setOriginInSquad(*player, squad, index);
    player->name = isInCatalogue(id) ? catalogueName(id) : nameIn(squad, index);
    player->s_name = familyOf(player->name);
    setLook(*player, dice);
    return player;
}

// So that a new club can try every step at once, some of its players are at their limit, and two are awakened all the way.
void giveHeadStart(SSvPlayerDetail& player, const Master& master, int index) {
    constexpr int kVeterans[] = {16, 35};       // their places in the squad
    constexpr int kAllExperience = 10'000'000;  // more than any level needs
    bool isVeteran = std::find(kVeterans, std::end(kVeterans), index) != std::end(kVeterans);
    while (isVeteran && player.aw_lv < player.aw_lv_max) awaken(player, master);
    bool isAtLimit = index % 8 == 5;  // one player in eight
    if (isVeteran || isAtLimit) gainExperience(player, master, kAllExperience);
    player.old_pl_gr_sc = player.pl_gr_sc;  // so that no screen shows this as a rise
}

}  // namespace

int positionOf(int detail) {
    if (detail == GameDef::POS_DETAIL_GK) return GameDef::POS_ID_GK;
    if (detail <= GameDef::POS_DETAIL_CB) return GameDef::POS_ID_DF;
    return detail <= GameDef::POS_DETAIL_OMF ? GameDef::POS_ID_MF : GameDef::POS_ID_FW;
}

constexpr int kKeepersShirts[] = {1, 12, 21, 31};
constexpr int kKeepers = int(std::size(kKeepersShirts));
static_assert(kKeepers == kRoles[0].count);

// The number of an outfield player, by his place among them: the next that no goalkeeper wears.
static int outfieldShirt(int place) {
    int number = 1 + place;
    for (int taken : kKeepersShirts)
        if (taken <= number) ++number;
    return number;
}

// Nobody shares his number in a squad, and squads differ in who has which.
static int shirtOf(const SSvPlayerDetail& player, int squad, int index) {
    constexpr int kOutfield = kSquadSize - kKeepers;
    if (player.pd_id == GameDef::POS_DETAIL_GK) return kKeepersShirts[index % kKeepers];

    // Outfield players of the catalogue can have an index below kKeepers: adding kOutfield keeps the number from being negative.
    return outfieldShirt((index - kKeepers + kOutfield + squad * 9) % kOutfield);
}

Ref<SSvPlayerDetail> playerOf(const Master& master, int id, int level) {
    static_assert(kFirstCatalogueId == kFirstPlayerId + kPlayerIds);
    if (id < kFirstPlayerId || id >= kFirstCatalogueId + kCatalogueSize) refuseUnknown();

    int squad = (id - kFirstPlayerId) / kSquadSize;
    int index = (id - kFirstPlayerId) % kSquadSize;
    Dice dice(kSeed * uint64_t(id));
    auto player = personOf(master, id, dice);

    const Role& role = kRoles[player->pd_id - 1];
    constexpr int kTactics = 5;
    player->tact_attr = TacticsDef::BALANCE + index % kTactics;
    player->number = shirtOf(*player, squad, index);
    player->retire_type = GameDef::RETIRE_PLAYER_TYPE_NORMAL;
    setGrowth(*player, master, level, dice);

    player->frame_type = frameOf(master, id);
    int styleInGroup = player->rarity > 4 ? 2 : 1;
    player->ps_id = role.playstyles[index % 2] * 100 + styleInGroup;  // the id begins with the number of the group

    setComment(*player, master);
    player->ps_m_lv = player->old_ps_m_lv = 1 + player->rarity / 2;
    player->career = "24-25";
    player->is_disp_career = player->rarity > 4;

    setParameters(*player, role, dice);
    setSkills(*player, role, master, dice);
    setAbilities(*player, master, dice);

    player->ps_expl_unlocks = Array<int>(0);
    player->ps_expl_acts = Array<int>(0);
    player->skl_ih_slots = Array<int>(0);
    player->areas = {1, 1, 1};  // he covers an area of each type
    player->wears = {Array<int64_t>(0), Array<int64_t>(0), Array<int64_t>(0)};

    player->stats = New<SSvPlayerStats>();
    player->stats->seasons = {0, 0, 0, 0};
    player->stats->totals = {0, 0, 0, 0};

    updateCoachPromise(*player);
    refreshSlots(*player, master);
    player->old_pl_gr_sc = player->pl_gr_sc;
    return player;
}

void updateCoachPromise(SSvPlayerDetail& player) {
    auto isPlace = [](auto& ability) { return ability->ability_id() == kPlaceOfCoach; };

    // Nobody in the second club can become a coach.
    if (player.d_type == GameDef::PLAYER_DATA_TYPE_ZIZAV) {
        player.abis = player.abis.where([&](auto& ability) { return !isPlace(ability); });
        player.hc_id = 0;
        return;
    }

    bool hasPlace = player.abis.find(isPlace);
    if (hasPlace || player.rarity != GameDef::RARITY_UR || !canBecomeCoach(player.d_id)) return;

    constexpr int kLocked = 0;
    constexpr int kNoAwakening = 99;  // more awakenings than anybody can have
    player.hc_id = player.d_id;
    player.abis.add(New<SSvAbility>());
    player.abis.last()->vals = {kPlaceOfCoach, kLocked, kNoAwakening};
}

// For the master data (Master.h): players who become coaches. Each coaches as one of the best managers does.
void addFormerPlayers(Master& master) {
    auto& coaches = master.c2->Headcoach;
    auto models = coaches.where([](auto& coach) { return coach->rarity == GameDef::RARITY_SSR; });

    for (int id = kFirstPlayerId; id < kFirstCatalogueId + kCatalogueSize; ++id) {
        if (!canBecomeCoach(id)) continue;

        Dice dice(kSeed * uint64_t(id));
        auto player = personOf(master, id, dice);
        auto coach = shallowCopy(models[id % models.size()]);

        coach->headcoach_id = id;
        coach->name = player->name;
        coach->country = player->country;
        coach->career = "元スター選手";

        coach->face_id = player->face_id;
        coach->hair_id = player->hair_id;
        coach->accessory_id = 0;
        coach->hair_color_id = player->hair_color;
        coach->skin_color_id = player->skin_color;
        coaches.add(coach);
    }
}

// For the master data (Master.h): which players get on with each other, and how they celebrate their goals.
void addCharacters(Master& master) {
    constexpr int kApart = 13;  // the ids of two players who get on well, or badly, are this far apart
    constexpr int kFirstCelebration = 10001, kCelebrations = 4;
    constexpr int kPercent = 60;  // how often a scorer celebrates in a way of his own
    constexpr int kNone = 0;
    constexpr int kRelations[] = {GameDef::PLAYER_COMBINATION_GOOD, kNone, GameDef::PLAYER_COMBINATION_BAD, kNone};
    for (int id = kFirstPlayerId; id < kFirstCatalogueId + kCatalogueSize; ++id) {
        int index = id - kFirstPlayerId;
        int relation = kRelations[size_t(index / kApart) % std::size(kRelations)];
        if (relation != kNone) {
            master.c3->PlayerCombination.add(New<Common::SSvPlayerCombinationBase>());
            master.c3->PlayerCombination.last()->group_id_1 = id;
            master.c3->PlayerCombination.last()->group_id_2 = id + kApart;
            master.c3->PlayerCombination.last()->combi_type = relation;
        }

        int position = positionOf(isInCatalogue(id) ? cataloguePosDetail(id) : detailOf(index % kSquadSize));
        if (position < GameDef::POS_ID_MF || rarityOf(id) < GameDef::RARITY_SR) continue;

        master.c2->DuzGoalPerformance.add(New<Common::SSvGoalPerformanceBase>());
        master.c2->DuzGoalPerformance.last()->goal_p_id = kFirstCelebration + id % kCelebrations;
        master.c2->DuzGoalPerformance.last()->player_id = id;
        master.c2->DuzGoalPerformance.last()->rate = kPercent;
    }
}

Array<Ref<Common::SSvHeadcoachBase>> coachesForHire(const Master& master) {
    return master.c2->Headcoach.where([](auto& coach) { return !canBecomeCoach(coach->headcoach_id); });
}

Ref<SSvHeadcoach> headcoachOf(const Master& master, int id) {
    auto coach = New<SSvHeadcoach>();
    coach->id = master.headcoach(id).headcoach_id;
    coach->combo_type = 1;                         // his card has the sign of a combo
    coach->assistant = New<SSvAssistantDetail>();  // what he adds when he assists another manager
    coach->assistant->ac_lv = 1;
    const Array<Ref<SSvPlayerDetail>> kNoPupils;
    describeAssistant(*coach, master, kNoPupils);
    return coach;
}

void lookLike(SSvPlayerDetail& player, int id) {
    Dice dice(kSeed + uint64_t(id));  // only for his build, in which he may differ from the other player
    player.d_id = id;
    setLook(player, dice);
}

String nameIn(int squad, int index) {
    if (auto* origin = originIn(squad, index)) {
        if (squad == 0) return origin->ofFirstSquad;
        return String(origin->given[size_t(squad) % std::size(origin->given)]) + "\u30FB" +
               origin->family[size_t(squad) % std::size(origin->family)];
    }
    return nameAtHome(index, squad * kSquadSize + index);
}

void strengthen(Career& career, const Master& master, int points) {
    for (auto& player : career.players)
        for (auto& parameter : player->pms) {
            if (parameter->pm_type > kParameters) continue;
            for (int& value : parameter->vals) value = std::max(kThousandths, value + points * kParameterScale * kThousandths);
        }
    evaluate(career, master);
}

// A rival has one deck, and plays in the way that its emblem stands for.
static void arrangeDecks(Career& career, const Master& master) {
    for (int i = 0; i < kFirstCoaches; ++i) career.headcoaches.add(headcoachOf(master, master.c2->Headcoach[i]->headcoach_id));

    constexpr int kFormationIds[kDecks] = {10, 7, 14, 4};
    // Ways to play with four, three or five at the back.
    constexpr struct {
        int formation, tactics;
    } kWays[] = {{14, 3}, {4, 4}, {10, 1}, {3, 2}, {16, 5}, {7, 3}, {1, 1}, {18, 2}, {17, 4}};

    auto add = [&](int index, int formation) { career.decks.add(newDeck(career, master, index, master.formation(formation))); };

    if (career.is_own) {
        for (int i = 0; i < kDecks; ++i) add(i + 1, kFormationIds[i]);
    } else {
        auto& way = kWays[size_t(career.club->emblem_id) % std::size(kWays)];
        add(way.tactics, way.formation);  // newDeck takes the tactics from the deck's number
        career.decks[0]->deck_idx = 1;
    }

    career.active_deck_idx = 1;
    notePlacesOnCards(career);
}

bool isOfUseTo(const SSvPlayerDetail& player, const Common::SSvPlayerSkillBase& skill) {
    constexpr int kInGoal[] = {kSaving, kSmother};
    constexpr int kAnywhere[] = {kMental, kSpeed, kPower, kStamina};
    bool isKeeper = player.pd_id == GameDef::POS_DETAIL_GK;
    bool isForKeepers = std::ranges::count(kInGoal, skill.eff_val11) > 0;
    return isKeeper == isForKeepers || std::ranges::count(kAnywhere, skill.eff_val11) > 0;
}

void signSquad(Career& career, const Master& master, int squad) {
    Dice dice(kSeed + uint64_t(squad));
    for (int index = 0; index < kSquadSize; ++index) {
        int id = kFirstPlayerId + squad * kSquadSize + index;
        int highest = highestLevelOf(rarityOf(id));
        career.players.add(playerOf(master, id, numberFrom(dice, highest / 3, highest)));
        career.players.last()->uniq_id = ++career.last_uid;
        if (career.is_own) giveHeadStart(*career.players.last(), master, index);
    }
    arrangeDecks(career, master);
}

// The players of a new club come from the end of `ids`. There stand those with one star, and among them those from home last.
// Another squad gets the players before them.
void signBeginners(Career& career, const Master& master, int squad) {
    constexpr int kCounts[] = {2, 2, 2, 4, 3, 1, 1, 2, 1, 1, 3};  // of each detailed position, in the order of kRoles
    auto ids = catalogue(GameDef::RARITY_HN);
    ids.addAll(catalogue(GameDef::RARITY_N));

    for (int detail = 1; detail <= GameDef::POS_DETAIL_CF; ++detail) {
        auto fitting = ids.where([&](int id) { return cataloguePosDetail(id) == detail; });
        int taken = squad * kCounts[detail - 1];
        for (int i = 1; i <= kCounts[detail - 1]; ++i) {
            auto player = playerOf(master, fitting[fitting.size() - taken - i]);
            player->uniq_id = ++career.last_uid;
            bool isKeeper = detail == GameDef::POS_DETAIL_GK;
            int placeInField = career.players.size() - kCounts[0];  // the goalkeepers have been signed before
            player->number = isKeeper ? kKeepersShirts[i - 1] : outfieldShirt(placeInField);
            career.players.add(player);
        }
    }
    arrangeDecks(career, master);
}

}  // namespace sandbox
