#include "sandbox/server/rules/Nurture.h"

#include "api/Common.h"
#include "api/Skit.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Catalogue.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Development.h"
#include "sandbox/server/rules/Growth.h"
#include "sandbox/server/rules/Organization.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox::nurture {
namespace {

constexpr int kFirstPoints = 60;                // to train with, at the beginning of a run
constexpr int kDayOfMoreSlots = 10;             // whoever has once come so far may take more companions along
constexpr int kFirstPlace = kDaysOfLongRun;     // on the board: each day may lead one place to the left, down to 0
constexpr int kPoint = kParameterScale * 1000;  // a point more of a parameter, which cards keep times 1000
constexpr int kGainOfRarity = 3 * kPoint;

constexpr int kInitial = 0;  // the place of init_m1000 among the values of a parameter

// One row for each position, from the goalkeepers on.
constexpr struct {
    const char* name;
    int least, slots;  // how many companions must come, and how many can
} kPositions[] = {{"GK", 1, 3}, {"DF", 3, 8}, {"MF", 3, 8}, {"FW", 1, 5}};

int slotsAt(World& world, int position) {
    bool hasOneMore = saved(world).best_day >= kDayOfMoreSlots && position != GameDef::POS_ID_GK;
    return kPositions[position - 1].slots + (hasOneMore ? 1 : 0);
}

// Who has gone abroad or been hurt since he was chosen can't come along.
Players chosen(World& world) {
    return candidatesOf(world).where([&](auto& player) {
        return player->is_loan <= 0 && player->inj_week <= 0 && saved(world).companions.contains(player->uniq_id);
    });
}

Players rested(NurtureRun& run) {
    return companionsOf(run).where([&](auto& player) { return playableOf(run, player->uniq_id) > 0; });
}

// The user hears how many are missing, and which positions must get some of them.
void checkCompanions(World& world) {
    constexpr const char* kRefusal = "NURTURE_JOIN_PLAYER_LIMIT_NURTURE_PLAYER_NUM";
    constexpr int kTrainee = 1;  // he plays too
    int missing = kStarters + kBench - kTrainee - chosen(world).size();

    Array<String> positions(0);
    int missingAtPositions = 0;
    for (auto& slots : slotsOf(world)) {
        auto& position = kPositions[slots->pos_id - 1];
        int more = position.least - slots->player_uid_list.size();
        if (more <= 0) continue;
        positions.add(Format::text("{0} {1}", position.name, more));
        missingAtPositions += more;
    }

    String total = Format::text("同行する選手があと{0}人必要です。", std::max(missing, missingAtPositions));
    String atLeast = world.say("最低人数：{0}", String::join(", ", positions));
    if (!positions.empty()) refuse(kRefusal, world.sentence(total, atLeast));
    if (missing > 0) refuse(kRefusal, total);
}

// Makes the squad of a run. Its decks are made anew, since those of the club name players who don't come along.
void gather(World& world, const Players& companions, const Player& trainee) {
    constexpr int kAllDecks = 0;
    NurtureRun& run = runOf(world);
    run.squad = squadFromClub(world, kAllDecks);
    run.squad->with_club = 0;  // nobody but these can play
    run.squad->players = companions.map([](auto& player) { return clone(player); });
    for (auto& player : run.squad->players) player->sus_match = player->y_card = player->r_card = 0;

    run.playable = run.squad->players.map([](auto& player) {
        auto left = New<SSvEventNurturePlayerPlayableInfo>();
        left->uid = player->uniq_id;
        left->num = kMostPlayable;
        return left;
    });
    run.squad->players.add(trainee);

    Career club = world.career();  // a copy, which has only the players of the run
    club.players = run.squad->players;
    for (auto& deck : run.squad->decks) {
        auto fresh = newDeck(club, world.master(), deck->deck_idx, world.master().formation(deck->formation_id));
        fresh->hc_id = deck->hc_id;
        fresh->hc_assistant = deck->hc_assistant;
        fresh->tactics_id = deck->tactics_id;
        fieldTeam(world, *fresh);
        deck = fresh;
    }
}

int gradeOfTeam(World& world) { return deckOf(*asClub(world, *runOf(world).squad), kActiveDeck)->team_grade; }

// Whom the automatic choice would take. The user's own choice stays.
Players bestCompanions(World& world) {
    auto own = std::exchange(saved(world).companions, Array<int64_t>(0));
    chooseCompanions(world);
    Players best = chosen(world);
    saved(world).companions = own;
    return best;
}

}  // namespace

matches::Dice diceOf(const NurtureRun& run, Chance chance, int day, int which) {
    constexpr uint64_t kRange = 1000;  // no day, `which` or Chance is as large, so that no two kinds of dice share a seed
    return matches::Dice(((uint64_t(run.seed) * kRange + uint64_t(day)) * kRange + uint64_t(which)) * kRange + uint64_t(chance));
}

// ---- The run

SavedNurture& saved(World& world) {
    return world.ofCareer<SavedNurture>([](World&, SavedNurture& made) {
        made.dest = GameDef::EVENT_NURTURE_DEST_TYPE_INTRO_TOP;
        made.companions = Array<int64_t>(0);
    });
}

NurtureRun& runOf(World& world) {
    if (!saved(world).run) refuse("NURTURE_NOT_ACTIVE", "育成はまだ始まっていません。");
    return *saved(world).run;
}

NurtureRun& runAt(World& world, int dest) {
    NurtureRun& run = runOf(world);
    if (saved(world).dest != dest) refuse("NURTURE_RESUME_WRONG_SEQ", "今はこの操作はできません。");
    return run;
}

void backToBoard(World& world) {
    saved(world).dest = GameDef::EVENT_NURTURE_DEST_TYPE_MAP_VIEW;
    runOf(world).pending = nullptr;
}

// Whoever has brought somebody through all days may train the next one for longer.
int lastDayOf(World& world) {
    if (auto& run = saved(world).run)
        return std::max(run->last_day, kDaysOfShortRun);  // 0 in a run that an older version has begun
    return saved(world).best_day < kDaysOfShortRun ? kDaysOfShortRun : kDaysOfLongRun;
}

Player traineeOf(World& world) {
    auto& run = saved(world).run;
    return run ? *run->squad->players.find([&](auto& player) { return player->uniq_id == run->trainee; }) : nextTrainee(world);
}

// He begins with two abilities, one skill and one buff, so that there are slots to fill.
Player nextTrainee(World& world) {
    auto ids = catalogue(kFirstRarity).where([](int id) { return cataloguePosDetail(id) != GameDef::POS_DETAIL_GK; });
    int runsBefore = saved(world).runs + (saved(world).run ? 1 : 0);
    Player player = playerOf(world.master(), ids[runsBefore % ids.size()]);
    nameAsInClub(world.career(), *player);
    player->abis.resize(2);  // that of his tactics, which every player has, and one more
    player->ps_skls.resize(std::min(1, player->ps_skls.size()));
    if (!player->ps_buffs.empty()) player->ps_buffs = {player->ps_buffs.last()};  // the one that he has learnt best
    if (saved(world).best_day >= kDayOfStar) raiseRarity(world.master(), *player);
    refreshSlots(*player, world.master());
    return player;
}

void raiseRarity(const Master& master, SSvPlayerDetail& player) {
    completeStars(player);  // an older version may have begun this run
    ++player.rarity;
    player.initial_rarity = player.rarity;
    player.aw_id = player.rarity;  // the awakenings that go with so many stars
    player.lv_max += kLevelsPerStar;
    player.can_lb = player.rarity >= kLeastRarityToBreak;

    // He keeps his level, which asks for more experience now.
    player.exp = master.playerExp(player.rarity).level_list[player.lv - 1]->total_now;
    for (int type = 0; type < kParameters; ++type) player.pms[type]->vals[kInitial] += kGainOfRarity;
}

Players companionsOf(const NurtureRun& run) {
    return run.squad->players.where([&](auto& player) { return player->uniq_id != run.trainee; });
}

Ref<SSvEventNurtureHeaderInfo> headerOf(World& world) {
    auto& run = saved(world).run;
    Players fit = run ? rested(*run) : chosen(world);
    int day = run ? run->day : 0;

    auto header = New<SSvEventNurtureHeaderInfo>();
    header->player_detail = traineeOf(world);
    header->nurture_pt = run ? run->points : 0;
    header->player_num_msg = Format::text("出場可{0}人", fit.size());
    header->day_num_msg = Format::text("残り{0}日", lastDayOf(world) - day);
    header->bg_img = kBackground;
    return header;
}

Ref<SSvSkitInfo> story(World& world, const String& name) {
    auto told = skit(world, name);
    cast(*told, GameDef::SKIT_ROLL_EVENT_NURTURE_PLAYER, *traineeOf(world));
    return told;
}

void beginRun(World& world) {
    if (saved(world).run) refuse("NURTURE_RESUME_WRONG_SEQ", "今はこの操作はできません。");
    checkCompanions(world);
    Player trainee = nextTrainee(world);
    trainee->d_type = GameDef::PLAYER_DATA_TYPE_TRAINING;
    trainee->uniq_id = world.newUid();

    auto run = New<NurtureRun>();
    run->trainee = trainee->uniq_id;
    run->seed = trainee->uniq_id;  // no other run has the same
    run->last_day = lastDayOf(world);
    run->pos_x = kFirstPlace;
    run->points = kFirstPoints;
    run->added = Array<int>(kParameters);
    run->played = Array<int>(kCellTypes);
    run->bonds = Array<int64_t>(0);

    // Once the run is saved, only its own companions can be asked for.
    Players companions = chosen(world);
    Players best = bestCompanions(world);
    saved(world).run = run;

    // The opponents are as strong as a squad halfway between the user's choice and the best companions, so that a better choice
    // wins more. The best are only gathered to be graded; then the user's choice takes their place.
    gather(world, best, trainee);
    int highest = gradeOfTeam(world);
    gather(world, companions, trainee);
    run->grade = (gradeOfTeam(world) + highest) / 2;
    backToBoard(world);
}

// ---- Companions

Players candidatesOf(World& world) {
    if (saved(world).run) return companionsOf(runOf(world));
    return world.career().players;
}

Array<Ref<SSvEventNurturePosPlayerInfo>> slotsOf(World& world) {
    Array<Ref<SSvEventNurturePosPlayerInfo>> all(0);
    Players players = chosen(world);
    for (int position = GameDef::POS_ID_GK; position <= GameDef::POS_ID_FW; ++position) {
        auto slots = New<SSvEventNurturePosPlayerInfo>();
        slots->pos_id = position;
        slots->slot_max = slotsAt(world, position);
        slots->player_uid_list = Array<int64_t>(0);
        for (auto& player : players)
            if (player->pos_id == position) slots->player_uid_list.add(player->uniq_id);
        all.add(slots);
    }
    return all;
}

bool canJoin(World& world, const SSvPlayerDetail& player) {
    if (player.is_loan > 0 || player.inj_week > 0) return false;

    Players there = chosen(world);
    int alike = there.where([&](auto& one) { return one->pos_id == player.pos_id; }).size();
    if (alike >= slotsAt(world, player.pos_id)) return false;

    // Nobody comes twice: he may be there with another of his cards, or be the trainee.
    return player.g_id != nextTrainee(world)->g_id && !there.find([&](auto& one) { return one->g_id == player.g_id; });
}

void chooseCompanions(World& world, const Array<int64_t>& preferred) {
    auto worth = [&](auto& player) { return std::pair(preferred.contains(player->uniq_id), player->pl_gr_sc); };
    Players players = candidatesOf(world).copy();
    std::stable_sort(players.begin(), players.end(), [&](auto& a, auto& b) { return worth(a) > worth(b); });
    for (auto& player : players)
        if (canJoin(world, *player)) saved(world).companions.add(player->uniq_id);
}

int& playableOf(NurtureRun& run, int64_t player) {
    auto* left = run.playable.find([&](auto& one) { return one->uid == player; });
    if (!left) refuse("NURTURE_JOIN_PLAYER_WRONG", "この選手は同行していません。");
    return (*left)->num;
}

bool canFieldTeam(NurtureRun& run) { return rested(run).size() + 1 >= kStarters; }  // the trainee always plays

bool hasTiredStarter(NurtureRun& run, const SSvTeamDeckData& deck) {
    for (int place = 0; place < kStarters; ++place) {
        int64_t uid = deck.player_uid_list[place];
        bool isCompanion = uid != run.trainee;
        if (isCompanion && playableOf(run, uid) < 1) return true;
    }
    return false;
}

void fieldTeam(World& world, SSvTeamDeckData& deck, int orderType, bool keepsBench) {
    NurtureRun& run = runOf(world);
    Array<int64_t> kept(0);
    if (keepsBench) kept = Array<int64_t>(deck.player_uid_list.begin() + kStarters, deck.player_uid_list.end());
    kept.remove(run.trainee);

    Players fit = rested(run).where([&](auto& player) { return !kept.contains(player->uniq_id); });
    if (fit.size() + 1 < kStarters) refuse("NURTURE_ORDER_AUTO_LACK_PLAYER", "出場できる選手が足りません。");
    Wishes wishes = prepareOrder(world.master(), deck, orderType);  // may bring another formation

    // The trainee gets the place that suits him best; the others share the rest.
    SSvFormationBase formationOfOthers = world.master().formation(deck.formation_id);
    auto& places = formationOfOthers.pos_xy_list;  // from the defence on: the goalkeeper's place isn't in it
    places = places.copy();                        // the list belongs to the master data
    auto fitFor = [trainee = traineeOf(world)](auto& place) {
        // One parameter for each position tells how well he fits there, in the order of the positions.
        int type = GameDef::PLAYER_PARAM_TYPE_FIT_GK + place->pos_detail_id - GameDef::POS_DETAIL_GK;
        return trainee->pms[type - 1]->init_m1000();
    };
    int place = int(std::ranges::max_element(places, {}, fitFor) - places.begin());
    places.removeAt(place);

    // Without his place, those behind it move up by one.
    int posIdxOfTrainee = place + GameDef::POS_IDX_F_1;
    Wishes wishesForOthers;
    for (auto& [posIdx, wish] : wishes) {
        if (posIdx == posIdxOfTrainee) continue;
        int moved = posIdx > posIdxOfTrainee ? posIdx - 1 : posIdx;
        wishesForOthers[moved] = wish;
    }

    auto members = pickTeam(world.master(), fit, formationOfOthers, deck.tactics_id, pickOf(orderType), wishesForOthers);
    members.resize(kStarters - 1);  // without the bench, which is filled below
    members.add(run.trainee);
    int placeInTeam = place + 1;                                                   // the goalkeeper comes before all places
    std::rotate(members.begin() + placeInTeam, members.end() - 1, members.end());  // moves him from the end to his place
    members.addAll(kept);

    // The rest of the bench: those who can still play come before those who are tired.
    for (auto& reserves : {fit, run.squad->players})
        for (auto& player : reserves)
            if (members.size() < kStarters + kBench && !members.contains(player->uniq_id)) members.add(player->uniq_id);
    setMembers(deck, members);
}

Players mostTired(NurtureRun& run) {
    Players tired = companionsOf(run).where([&](auto& player) { return playableOf(run, player->uniq_id) < kMostPlayable; });
    std::stable_sort(
        tired.begin(), tired.end(), [&](auto& a, auto& b) { return playableOf(run, a->uniq_id) < playableOf(run, b->uniq_id); });
    tired.resize(std::min(tired.size(), kMostChosen));
    return tired;
}

void recover(NurtureRun& run, const Players& players) {
    for (auto& player : players) playableOf(run, player->uniq_id) += kRecovered;
}

void bond(World& world, const Players& players) {
    constexpr int kGain = 10 * kPoint;
    constexpr int kMealsThatCount = 4;  // after them, the line-up shows the best teamwork that there is
    constexpr int kTeamwork[] = {
        GameDef::PLAYER_PARAM_TYPE_PASS, GameDef::PLAYER_PARAM_TYPE_TRAP, GameDef::PLAYER_PARAM_TYPE_PASSCUT};

    auto& bonds = runOf(world).bonds;
    for (auto& player : players) {
        bonds.add(player->uniq_id);
        if (std::ranges::count(bonds, player->uniq_id) > kMealsThatCount) continue;
        for (int type : kTeamwork) player->pms[type - 1]->vals[kInitial] += kGain;
        evaluate(*player, world.master());
    }
}

void toneUp(NurtureRun& run) {
    for (auto& player : run.squad->players) player->cond = std::max(player->cond - 1, kBestForm);  // the lower, the better
}

static SideSquad& squad(World& world) { return *runOf(world).squad; }

static void checkTraineeStarts(World& world, const Career& team, const SSvTeamDeckData&) {
    for (auto& deck : team.decks) {
        int place = deck->player_uid_list.indexOf(runOf(world).trainee);
        bool starts = place >= 0 && place < kStarters;
        if (!starts) refuse("NURTURE_NO_NURTURE_PLAYER_IN_ORDER", "育成する選手を先発に入れてください。");
    }
}

SQUAD(.prefix = "EventNurture", .of = squad, .check = checkTraineeStarts)

static void addEvent(World& world, EventMenus& events) {
    auto event = New<Common::SSvEventMenu>();
    bool isRunning = bool(saved(world).run);
    event->view_type = GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT;
    event->event_type = GameDef::BATTLE_EVENT_TYPE_NURTURE;
    event->event_id = 1;

    event->topic_type = isRunning ? GameDef::EVENT_MENU_TOPIC_COLOR_RED : GameDef::EVENT_MENU_TOPIC_COLOR_GREEN;
    event->topic_text = isRunning ? "育成中" : "開催中";
    event->info_text = "未来のスターを育てよう！";
    event->term_text = "いつでも挑戦できます";
    event->banner_img = "banner_star_challenge";

    bool hasBeenHere = saved(world).runs || isRunning || world.career().guides_seen.contains(kTopGuide);
    if (!hasBeenHere) event->intro_skit = story(world, "nurture_intro");
    events.add(event);
}

FEATURE(.addEvents = addEvent)

}  // namespace sandbox::nurture
