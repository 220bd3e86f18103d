// What the trainee of a run can learn, and where he keeps it.
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Abilities.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Nurture.h"
#include "sandbox/server/rules/Parameters.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox::nurture {
namespace {

using Lesson = Ref<SSvEventNurtureLearnData>;
using Skill = Common::SSvPlayerSkillBase;

constexpr int kAbility = GameDef::EVENT_NURTURE_LEARN_TYPE_ABILITY, kSkill = GameDef::EVENT_NURTURE_LEARN_TYPE_ACTIVE_SKILL,
              kBuff = GameDef::EVENT_NURTURE_LEARN_TYPE_PASSIVE_SKILL;
constexpr int kSlots = 2;             // of each kind, for what he has learnt himself
constexpr int kOffers = 3;            // lessons to choose from, each with another teacher
constexpr int kPointsOfRank = 10;     // what a lesson costs, times the rank of what is learnt
constexpr int kFirstFace = 99000001;  // the picture of the first teacher; those of the others follow
constexpr int kNoLevel = 0;           // an ability has none
constexpr const char* kTeachers[kOffers] = {"コーチの個人指導", "先輩からの助言", "伝説の選手の特訓"};

// A lesson that is only offered has neither category nor slot.
Lesson lessonOf(int kind, int id, int level, int levelMax, int category = 0, int slot = 0) {
    auto lesson = New<SSvEventNurtureLearnData>();
    lesson->base_id = lesson->d_id = id;
    lesson->d_type = kind;
    lesson->lv = level;
    lesson->lv_max = levelMax;
    lesson->category = category;
    lesson->slot_idx = slot;
    return lesson;
}

// What he knows of a kind, slot by slot. An empty slot for an inherited skill is a lesson with id 0. His first ability is left
// out: it belongs to his tactics, and stays.
Array<Lesson> heldOf(World& world, int kind) {
    Player player = traineeOf(world);
    Array<Lesson> held(0);

    auto addSlots = [&](auto& slots) {
        for (auto& slot : slots) {
            // What waits in a slot that he hasn't opened yet counts, too.
            int id = slot->cur_skill_id() > 0 ? slot->cur_skill_id() : slot->new_skill_id();
            held.add(lessonOf(kind, id, slot->lvs[0], slot->lvs[1], kOwnSlot, slot->slot_idx));
        }
    };

    if (kind == kAbility)
        for (int i = 1; i < player->abis.size(); ++i)
            held.add(lessonOf(kind, player->abis[i]->ability_id(), kNoLevel, kNoLevel, kOwnSlot, i));

    if (kind == kBuff) addSlots(player->ps_buffs);

    if (kind != kSkill) return held;
    addSlots(player->ps_skls);
    for (int i = 0; i < player->skl_ih_slots.size(); ++i) {
        int id = player->skl_ih_slots[i];
        int level = id ? world.master().skill(id).level : 0;
        held.add(lessonOf(kind, id, level, level, kInheritedSlot, i + 1));
    }
    return held;
}

int rankOf(World& world, const SSvEventNurtureLearnData& lesson) {
    if (lesson.d_type != kAbility) return lesson.d_id ? world.master().skill(lesson.d_id).grade : 0;
    return rowOf(world.master().c3->PlayerAbility, &Common::SSvPlayerAbilityBase::ability_id, lesson.d_id).rank;
}

// A skill or a buff gives way only to one that is at least as good.
bool mayReplace(World& world, const SSvEventNurtureLearnData& lesson, const SSvEventNurtureLearnData& held) {
    return lesson.d_type == kAbility || rankOf(world, held) <= rankOf(world, lesson);
}

// All of a kind that he could use and doesn't have, at the highest level that he can reach.
Array<int> unknownTo(World& world, int kind) {
    Player player = traineeOf(world);
    Array<int> ids(0);

    if (kind == kAbility) {
        for (auto& row : world.master().c3->PlayerAbility) {
            bool isKnown = player->abis.find([&](auto& own) { return own->ability_id() == row->ability_id; });
            if (!isKnown && canEverCount(*row, *player)) ids.add(row->ability_id);
        }
        return ids;
    }

    auto held = heldOf(world, kind);
    for (auto& row : world.master().c3->PlayerSkill) {
        bool isBuff = row->skill_id >= buffId(0, 0) && row->skill_id <= buffId(kParameters, kMostLevel);
        bool isOfKind = kind == kBuff ? isBuff : !isBuff && !row->no_inheritance;
        if (!isOfKind || row->level != player->aw_lv + 1 || !isOfUseTo(*player, *row)) continue;

        if (!held.find([&](auto& own) { return own->d_id && world.master().skill(own->d_id).group_id == row->group_id; }))
            ids.add(row->skill_id);
    }
    return ids;
}

// Draws lessons that he could use. Each names the slots that it may take from what he knows already.
Array<Lesson> deal(World& world, int kind, int count) {
    auto dice = diceOf(runOf(world), Chance::Offer, runOf(world).day, kind);
    int level = kind == kAbility ? kNoLevel : traineeOf(world)->aw_lv + 1;

    Array<int> ids = unknownTo(world, kind);
    // What he has learnt from challenges isn't offered again. It stands where other players have their trainings abroad.
    if (kind == kAbility)
        for (auto& challenge : traineeOf(world)->loan_ress) ids.remove(challenge->abi_id);

    Array<Lesson> lessons(0);
    while (lessons.size() < count && !ids.empty()) {
        int drawn = dice.below(ids.size());
        Lesson lesson = lessonOf(kind, ids[drawn], level, level);
        ids.removeAt(drawn);

        for (auto& held : heldOf(world, kind)) {
            if (!mayReplace(world, *lesson, *held)) continue;
            lesson->overwrite_list.add(New<SSvEventNurtureCategorySlot>());
            copySameFields(*held, *lesson->overwrite_list.last());
        }
        lessons.add(lesson);
    }
    return lessons;
}

// Puts a lesson into the slot of this number, or with 0 into a new one. Skills and buffs share their slot numbers.
template <class Slot>
void put(SSvPlayerDetail& player, Array<Ref<Slot>>& slots, const SSvEventNurtureLearnData& lesson, int number) {
    constexpr int kLater = 0;  // refreshSlots() says what can be learnt next in the slot
    auto slot = New<Slot>();
    slot->slot_idx = number;
    slot->ids = {lesson.d_id, kLater, kLater};
    slot->lvs = {lesson.lv, lesson.lv_max};

    if (number) {
        for (auto& old : slots)
            if (old->slot_idx == number) old = slot;
        return;
    }

    int highest = 0;
    for (auto& skill : player.ps_skls) highest = std::max(highest, skill->slot_idx);
    for (auto& buff : player.ps_buffs) highest = std::max(highest, buff->slot_idx);
    slot->slot_idx = highest + 1;
    slots.add(slot);
}

void checkSlot(World& world, const SSvEventNurtureLearnData& lesson, int category, int slot) {
    constexpr const char* kCodes[] = {
        "NURTURE_ABILITY_OVERWRITE_DISABLE_SLOT", "NURTURE_A_SKILL_OVERWRITE_WRONG_SLOT", "NURTURE_P_SKILL_OVERWRITE_WRONG_SLOT"};
    bool isFull = bool(fullSlotsOf(world, lesson.d_type));
    bool mayTake = lesson.overwrite_list.find([&](auto& one) { return one->category == category && one->slot_idx == slot; });
    bool isAllowed = slot ? mayTake : !isFull;
    if (!isAllowed) refuse(kCodes[lesson.d_type - 1], "この枠には習得できません。");
}

}  // namespace

Array<Ref<SSvEventNurtureCellLearnInfo>> offersOf(World& world, int kind) {
    Array<Ref<SSvEventNurtureCellLearnInfo>> offers(0);
    auto told = story(world, "nurture_lesson");
    for (auto& lesson : deal(world, kind, kOffers)) {
        auto offer = New<SSvEventNurtureCellLearnInfo>();
        offer->icon_id = kFirstFace + offers.size();
        offer->icon_name = kTeachers[offers.size()];
        offer->need_pt = rankOf(world, *lesson) * kPointsOfRank;
        offer->learn_info = lesson;
        offer->skit = told;
        offers.add(offer);
    }
    return offers;
}

Array<Lesson> bonusesOf(World& world) {
    Array<Lesson> lessons(0);
    for (int kind : {kAbility, kSkill, kBuff}) lessons.addAll(deal(world, kind, 1));
    return lessons;
}

Array<Lesson> fullSlotsOf(World& world, int kind) {
    auto held = heldOf(world, kind);
    // What he has inherited fills no slot of his own, but a lesson may replace it as well.
    int own = held.where([](auto& one) { return one->category == kOwnSlot; }).size();
    return own < kSlots ? Array<Lesson>() : held;
}

void learn(World& world, const SSvEventNurtureLearnData& lesson, int category, int slot) {
    constexpr int kOpen = 1, kNoAwakening = 0;  // he can use an ability at once, and needn't awaken for it
    checkSlot(world, lesson, category, slot);

    SSvPlayerDetail& player = *traineeOf(world);
    if (lesson.d_type == kAbility) {
        if (!slot) player.abis.add(New<SSvAbility>());
        SSvAbility& ability = slot ? *player.abis[slot] : *player.abis.last();
        ability.vals = {lesson.d_id, kOpen, kNoAwakening};
    } else if (lesson.d_type == kBuff) {
        put(player, player.ps_buffs, lesson, slot);
    } else if (slot && category == kInheritedSlot) {
        player.skl_ih_slots[slot - 1] = lesson.d_id;
    } else {
        put(player, player.ps_skls, lesson, slot);
    }

    refreshSlots(player, world.master());  // says what he can learn next in each slot
}

// ---- Challenges

Array<int> challengeAbilitiesOf(World& world, int challenge) {
    auto dice = diceOf(runOf(world), Chance::Challenge, runOf(world).day, challenge);
    Array<int> ids = unknownTo(world, kAbility);
    int first = dice.below(ids.size() - 1);
    return {ids[first], ids[first + 1]};
}

Ref<EventNurtureCellChallengeLearnSelectResponse> challengeBonusOf(World& world) {
    constexpr int kGainOfGrade = 15;
    NurtureRun& run = runOf(world);
    auto dice = diceOf(run, Chance::Luck, run.day);  // falls alike all day: he keeps the bonus that the user was shown

    auto bonus = New<EventNurtureCellChallengeLearnSelectResponse>();
    bonus->is_specialbonus = 1;
    bonus->ability_id = challengeAbilitiesOf(world, run.challenge_id)[dice.below(2)];

    // One parameter from dribbling to marking, and one from the trap to stamina.
    bonus->param_type_1 = GameDef::PLAYER_PARAM_TYPE_DRIBBLE + dice.below(6);
    bonus->param_type_2 = GameDef::PLAYER_PARAM_TYPE_TRAP + dice.below(7);
    int grade = 1 + run.challenge_id;  // the challenges are numbered from the easiest to the hardest
    bonus->param_grade_1 = bonus->param_grade_2 = grade;
    bonus->param_val_1 = bonus->param_val_2 = kGainOfGrade * grade;
    return bonus;
}

int freeChallengeBonusSlot(World& world) {
    auto* slot = traineeOf(world)->loan_ress.find([](auto& one) { return one->is_unlock() && one->abi_id < 1; });
    return slot ? (*slot)->slot_idx() : 0;
}

void keepChallengeBonus(World& world, int slot) {
    auto bonus = challengeBonusOf(world);
    SSvPlayerDetail& player = *traineeOf(world);
    auto kept = player.loan_ress.get(slot - 1);
    if (!kept || !kept->is_unlock()) refuse("NURTURE_ABILITY_OVERWRITE_LOCKED_SLOT", "この枠には習得できません。");

    constexpr int kNoClub = -1;  // the slot is taken, though he has trained with nobody
    kept->loan_id = kNoClub;
    kept->abi_id = bonus->ability_id;
    kept->pms = {{bonus->param_type_1, bonus->param_val_1, bonus->param_grade_1},
        {bonus->param_type_2, bonus->param_val_2, bonus->param_grade_2}};
    setTrainingBonus(player);
    evaluate(player, world.master());
}

}  // namespace sandbox::nurture
