#include "sandbox/matches/Playsets.h"

#include "matchcore/Predicates.h"

#include <algorithm>

namespace sandbox::matches {

namespace {

using Statuses = std::array<Status, 4>;  // by result, from the best to the worst
constexpr Statuses kKeeps{Status::BLH_BLH, Status::BLH_BLH, Status::BLH_BLH, Status::BLH_BLH};
constexpr Statuses kDuels{Status::BLH_BLH, Status::BLH_BLH, Status::DFCUT_TRAP, Status::DFCUT_TRAP};
constexpr Statuses kFouls{Status::FOUL, Status::FOUL, Status::FOUL, Status::FOUL};
constexpr Statuses kCuts{Status::DFCUT_TRAP, Status::DFCUT_TRAP, Status::TRAP_FLR, Status::TRAP_FLR};
constexpr Statuses kPasses{Status::PASS_SCS, Status::PASS_SCS, Status::PASS_FLR, Status::PASS_FLR};
constexpr Statuses kShots{Status::SHOOT_BIG_SCS, Status::SHOOT_SCS, Status::SHOOT_FLR, Status::SHOOT_FLR};
constexpr Statuses kSaves{Status::GKSAVE_CATCH, Status::GKSAVE_PUNCH, Status::GKSAVE_PUNCH_GOAL, Status::GKSAVE_NOTOUCH};
constexpr Statuses kOneOnOnes{Status::BLH_BLH, Status::BLH_BLH, Status::GK1ON1_CATCH, Status::GK1ON1_SHOOT_PUNCH};
constexpr Statuses kBlocks{Status::DFCUT_BLOCK_FOOT, Status::DFCUT_BLOCK_FOOT, Status::DFCUT_BLOCK_OTHER, Status::DFCUT_NOTOUCH};

// What a playset is for. Several kinds may share a family of scenes: a short shot and a long one look alike.
// clang-format off
enum Kind {
    Dribble, Duel, Foul, Cut, Trap, ShortPass, LongPass, Cross, Clear, Shot, Header, FreeKick, Penalty, ThrowIn,
    KeeperKick, KeeperThrow, GoalKick, Save, EasySave, Block, LongShot, OneOnOne, kKindCount
};

constexpr PlaysetKind kKinds[] = {
    /* Dribble     */ {Family::Dribble,     PlayType::FREE_DRIBBLE,    kKeeps},
    /* Duel        */ {Family::Duel,        PlayType::DRIBBLE_THROUGH, kDuels},
    /* Foul        */ {Family::Foul,        PlayType::DRIBBLE_THROUGH, kFouls},
    /* Cut         */ {Family::Trap,        PlayType::TRAP,            kCuts},
    /* Trap        */ {Family::Trap,        PlayType::FREE_TRAP,       kKeeps},
    /* ShortPass   */ {Family::ShortPass,   PlayType::SHORT_PASS,      kPasses},
    /* LongPass    */ {Family::LongPass,    PlayType::LONG_PASS,       kPasses},
    /* Cross       */ {Family::LongPass,    PlayType::LONG_PASS,       kPasses},
    /* Clear       */ {Family::Clear,       PlayType::CLEAR,           kPasses},
    /* Shot        */ {Family::Shot,        PlayType::SHOOT,           kShots},
    /* Header      */ {Family::Header,      PlayType::SHOOT,           kShots},
    /* FreeKick    */ {Family::FreeKick,    PlayType::FK_SHOOT,        kShots},
    /* Penalty     */ {Family::Penalty,     PlayType::PK,              kShots},
    /* ThrowIn     */ {Family::ThrowIn,     PlayType::THROW_IN,        kPasses},
    /* KeeperKick  */ {Family::KeeperKick,  PlayType::GK_PASS,         kPasses},
    /* KeeperThrow */ {Family::KeeperThrow, PlayType::GK_PASS,         kPasses},
    /* GoalKick    */ {Family::GoalKick,    PlayType::GK_PASS,         kPasses},
    /* Save        */ {Family::Save,        PlayType::GK_SAVING,       kSaves},
    /* EasySave    */ {Family::Save,        PlayType::GK_SAVING,       kSaves},
    /* Block       */ {Family::Block,       PlayType::BLOCK,           kBlocks},
    /* LongShot    */ {Family::Shot,        PlayType::LONG_SHOOT,      kShots},
    /* OneOnOne    */ {Family::OneOnOne,    PlayType::GK_1VS1_DRIBBLE_THROUGH, kOneOnOnes},
};
// clang-format on

struct Range {
    int last;  // playset id; the range begins after the last one of the row before
    Kind kind;
};

// The client knows the same ids: by them it tells which playsets are fouls or clearances (matchcore/Predicates.h).
// clang-format off
constexpr Range kRanges[] = {
    {24, Dribble}, {35, ShortPass}, {38, Clear}, {40, KeeperKick}, {45, KeeperThrow}, {48, GoalKick}, {65, LongPass}, {66, Clear}, {90, ShortPass},
    {91, Clear}, {107, LongPass}, {108, Clear}, {124, ShortPass}, {125, Clear}, {165, LongPass}, {166, Clear},
    {175, Duel}, {176, Foul}, {191, Duel}, {192, Clear}, {206, Duel}, {207, Foul}, {232, Duel}, {233, Foul},
    {258, Duel}, {259, Foul}, {265, Duel}, {266, Foul}, {285, Duel}, {288, Clear}, {294, Duel}, {295, Foul},
    {314, Duel}, {317, Clear}, {331, Duel}, {332, Clear}, {333, Foul}, {347, Duel}, {348, Clear}, {349, Foul},
    {352, Duel}, {353, Foul}, {372, Duel}, {375, Clear}, {378, Duel}, {379, Foul}, {398, Duel}, {401, Clear},
    {428, Cut}, {432, Clear}, {464, Trap}, {472, Clear}, {484, Save}, {486, EasySave}, {564, Save}, {612, Block}, {615, Clear}, {616, Foul},
    {639, Shot}, {650, Header}, {653, Clear}, {654, Foul}, {686, Shot}, {689, Clear}, {690, Foul}, {713, Cross}, {714, Foul},
    {737, Cross}, {738, Foul}, {760, Cross}, {762, Foul}, {784, Penalty}, {810, FreeKick}, {817, Clear},
    {818, Foul}, {866, FreeKick}, {873, Clear}, {874, Foul}, {917, FreeKick}, {924, Clear}, {925, Foul},
    {948, ThrowIn}, {951, Clear}, {974, ThrowIn}, {977, Clear}, {1003, Shot}, {1009, Clear}, {1035, Shot},
    {1041, Clear}, {1063, Shot}, {1066, Clear}, {1088, Shot}, {1091, Clear}, {1113, LongShot}, {1119, Clear},
    {1141, Shot}, {1147, Clear}, {1155, OneOnOne},
};
// clang-format on

struct MoveRow {
    Kind kind;
    Aim aim;
    bool isShowpiece = false;  // only showpieces show it: the playsets that earn the super cheer
};

constexpr bool kShowpiece = true;

// clang-format off
constexpr MoveRow kMoves[] = {
    /* Dribble     */ {Dribble, Aim::DRIBBLE},
    /* Duel        */ {Duel, Aim::DRIBBLE},
    /* Foul        */ {Foul, Aim::DRIBBLE},
    /* Trap        */ {Trap, Aim::TRAP},
    /* Cut         */ {Cut, Aim::DF},
    /* ShortPass   */ {ShortPass, Aim::SHORT_PASS},
    /* LongPass    */ {LongPass, Aim::LONG_PASS},
    /* ThroughPass */ {ShortPass, Aim::SHORT_PASS, kShowpiece},
    /* Cross       */ {Cross, Aim::LONG_PASS},
    /* Clear       */ {Clear, Aim::LONG_PASS},
    /* Shot        */ {Shot, Aim::SHOOT},
    /* LongShot    */ {LongShot, Aim::SHOOT},
    /* Header      */ {Header, Aim::SHOOT},
    /* FreeKick    */ {FreeKick, Aim::SHOOT},
    /* Penalty     */ {Penalty, Aim::SHOOT, kShowpiece},
    /* ThrowIn     */ {ThrowIn, Aim::SHORT_PASS},
    /* KeeperKick  */ {KeeperKick, Aim::LONG_PASS},
    /* KeeperThrow */ {KeeperThrow, Aim::SHORT_PASS},
    /* GoalKick    */ {GoalKick, Aim::LONG_PASS},
    /* Save        */ {Save, Aim::GK_SAVE},
    /* EasySave    */ {EasySave, Aim::LONG_PASS},  // he only takes a pass; with GK_SAVE the commentary would tell of a saved shot
    /* Block       */ {Block, Aim::SHOOT},
    /* OneOnOne    */ {OneOnOne, Aim::DRIBBLE},
    /* CloseShot   */ {OneOnOne, Aim::SHOOT},
};
// clang-format on
static_assert(std::size(kMoves) == size_t(Move::Count));

constexpr int kFirstThrowInFile = 864;  // the directors know throw-ins by their files

Kind kindNumberOf(int playset) {
    return std::ranges::find_if(kRanges, [&](const Range& range) { return range.last >= playset; })->kind;
}

// How many playsets of its kind come before it; showpieces are counted apart.
int rankOf(int playset) {
    static const auto ranks = [] {
        std::array<int, PLAYSET_ID_NUM> all;
        int counts[kKindCount][2] = {};
        for (int id = 0; id < PLAYSET_ID_NUM; ++id) {
            int& count = counts[kindNumberOf(id)][IS_PLAYSET_SUPER_ACTION(id)];
            all[id] = count;
            ++count;
        }
        return all;
    }();
    return ranks[playset];
}

std::vector<const Scene*> scenesOf(Family family, Result result) {
    std::vector<const Scene*> found;
    for (const Scene& scene : scenes()) {
        bool showsResult = scene.results >> int(result) & 1;
        if (scene.family == family && showsResult) found.push_back(&scene);
    }
    return found;
}

// Takes of a move, until each of its scenes is among them twice: as it is, and mirrored.
std::vector<Take> enoughTakesOf(const MoveRow& move, Result result) {
    std::vector<Take> takes;
    size_t wanted = 2 * scenesOf(kKinds[move.kind].family, result).size();
    for (int id = 0; id < PLAYSET_ID_NUM && takes.size() < wanted; ++id) {
        bool showsMove = kindNumberOf(id) == move.kind && IS_PLAYSET_SUPER_ACTION(id) == move.isShowpiece;
        if (showsMove) takes.push_back(takeOf(id, result));
    }
    return takes;
}

}  // namespace

const PlaysetKind& kindOf(int playset) { return kKinds[kindNumberOf(playset)]; }

Role actorOf(Family family) {
    bool isByKeeper = family >= Family::Save && family <= Family::GoalKick;  // his throws and kicks stand between these
    if (isByKeeper) return Role::GKP;
    bool isDefence = family == Family::Block || family == Family::Clear;  // the crowd applauds it if a BM1 does it
    return isDefence ? Role::BM1 : Role::BLH;
}

Role rivalOf(Family family) { return family == Family::OneOnOne ? Role::GKP : Role::DFS; }

// The playsets of a kind show its scenes in turn, then all of them mirrored, and so on.
Take takeOf(int playset, Result result) {
    auto all = scenesOf(kindOf(playset).family, result);
    int rank = rankOf(playset);
    int count = int(all.size());
    const Scene& scene = *all[rank % count];
    bool isMirrored = rank / count % 2 == 1;
    Take take = {&scene, isMirrored, playset};
    take.aim = take.flip ? -scene.aim : scene.aim;
    take.pace = scene.actor.paceAt(0);
    take.ballFrom = take.asShown(scene.ballAt(scene.ballBegins()));
    take.ballTo = take.asShown(scene.ballAt(scene.ballEnds()));
    if (scene.hasRival()) take.rivalFrom = take.asShown(scene.rival.path.front().place());
    return take;
}

int fileOf(const Scene& scene) {
    if (scene.family != Family::ThrowIn) return int(&scene - scenes().data());

    // All throw-ins stand next to each other in the table.
    const Scene* firstThrowIn = scenesOf(Family::ThrowIn, Result::SUCCESS).front();
    return kFirstThrowInFile + int(&scene - firstThrowIn);
}

const Scene& sceneOf(int file) {
    if (IS_SCENEFILE_THROWIN(file)) return *scenesOf(Family::ThrowIn, Result::SUCCESS)[file - kFirstThrowInFile];
    return scenes()[file % scenes().size()];
}

Aim aimOf(Move move) { return kMoves[int(move)].aim; }

const std::vector<Take>& takesOf(Move move, Result result) {
    static const auto takes = [] {
        std::array<std::array<std::vector<Take>, 4>, size_t(Move::Count)> all;
        for (size_t i = 0; i < all.size(); ++i)
            for (int result = 0; result < 4; ++result) all[i][result] = enoughTakesOf(kMoves[i], Result(result));
        return all;
    }();
    return takes[size_t(move)][size_t(result)];
}

}  // namespace sandbox::matches
