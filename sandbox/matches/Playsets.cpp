#include "sandbox/matches/Playsets.h"

namespace sandbox::matches {

namespace {

constexpr Role kNobody = Role::INVALID;
constexpr PlayType kNothing = PlayType::INVALID;
constexpr float kTurned = 3.1415927f;

using Statuses = std::array<Status, 4>;
constexpr Statuses kKeeps{Status::BLH_BLH, Status::BLH_BLH, Status::BLH_BLH, Status::BLH_BLH};
constexpr Statuses kDuels{Status::BLH_BLH, Status::BLH_BLH, Status::DFCUT_TRAP, Status::DFCUT_TRAP};
constexpr Statuses kFouls{Status::FOUL, Status::FOUL, Status::FOUL, Status::FOUL};
constexpr Statuses kTraps{Status::DFCUT_TRAP, Status::DFCUT_TRAP, Status::TRAP_FLR, Status::TRAP_FLR};
constexpr Statuses kPasses{Status::PASS_SCS, Status::PASS_SCS, Status::PASS_FLR, Status::PASS_FLR};
constexpr Statuses kShots{Status::SHOOT_BIG_SCS, Status::SHOOT_SCS, Status::SHOOT_FLR, Status::SHOOT_FLR};
constexpr Statuses kSaves{Status::GKSAVE_CATCH, Status::GKSAVE_PUNCH, Status::GKSAVE_PUNCH_GOAL, Status::GKSAVE_NOTOUCH};
constexpr Statuses kBlocks{Status::DFCUT_BLOCK_FOOT, Status::DFCUT_BLOCK_FOOT, Status::DFCUT_BLOCK_OTHER, Status::DFCUT_NOTOUCH};

// Scene files with more in them than a man and the ball at his foot. The last two bits of a number tell the length.
enum File { kDuel = 6, kFoul = 10, kKeeperPass = 11, kHeader = 12, kSave = 13, kLostDuel = 18, kThrowIn = 864 };

enum Kind {
    Dribble,
    Duel,
    Foul,
    Trap,
    ShortPass,
    LongPass,
    Clear,
    Shot,
    Header,
    FreeKick,
    Penalty,
    ThrowIn,
    KeeperPass,
    GoalKick,
    Save,
    Block
};

constexpr PlaysetKind kKinds[] = {
    /* Dribble    */ {PlayType::FREE_DRIBBLE, kNothing, Role::BLH, kNobody, 2, 2, kKeeps},
    /* Duel       */ {PlayType::DRIBBLE_THROUGH, PlayType::TACKLE, Role::BLH, Role::DFS, kDuel, kLostDuel, kDuels},
    /* Foul       */ {PlayType::DRIBBLE_THROUGH, PlayType::TACKLE, Role::BLH, Role::DFS, kFoul, kFoul, kFouls},
    /* Trap       */ {PlayType::TRAP, kNothing, Role::BLH, kNobody, 1, 1, kTraps},
    /* ShortPass  */ {PlayType::SHORT_PASS, kNothing, Role::BLH, kNobody, 0, 0, kPasses},
    /* LongPass   */ {PlayType::LONG_PASS, kNothing, Role::BLH, kNobody, 5, 5, kPasses},
    /* Clear      */ {PlayType::CLEAR, kNothing, Role::BLH, kNobody, 4, 4, kPasses},
    /* Shot       */ {PlayType::SHOOT, kNothing, Role::BLH, kNobody, 9, 9, kShots},
    /* Header     */ {PlayType::SHOOT, kNothing, Role::BLH, kNobody, kHeader, kHeader, kShots},
    /* FreeKick   */ {PlayType::FK_SHOOT, kNothing, Role::BLH, kNobody, 3, 3, kShots},
    /* Penalty    */ {PlayType::PK, kNothing, Role::BLH, kNobody, 7, 7, kShots},
    /* ThrowIn    */ {PlayType::THROW_IN, kNothing, Role::BLH, kNobody, kThrowIn, kThrowIn, kPasses},
    /* KeeperPass */ {PlayType::GK_PASS, kNothing, Role::GKP, kNobody, kKeeperPass, kKeeperPass, kPasses},
    /* GoalKick   */ {PlayType::GK_PASS, kNothing, Role::GKP, kNobody, 15, 15, kPasses},
    /* Save       */ {PlayType::GK_SAVING, kNothing, Role::GKP, kNobody, kSave, kSave, kSaves},
    /* Block      */ {PlayType::BLOCK, kNothing, Role::BLH, kNobody, 8, 8, kBlocks},
};

struct Range {
    int last;
    Kind kind;
};

// By rising playset id; the ids between two rows belong to the later one.
// clang-format off
constexpr Range kRanges[] = {
    {24, Dribble}, {35, ShortPass}, {38, Clear}, {45, KeeperPass}, {48, GoalKick}, {65, LongPass}, {66, Clear}, {90, ShortPass},
    {91, Clear}, {107, LongPass}, {108, Clear}, {124, ShortPass}, {125, Clear}, {165, LongPass}, {166, Clear},
    {175, Duel}, {176, Foul}, {191, Duel}, {192, Clear}, {206, Duel}, {207, Foul}, {232, Duel}, {233, Foul},
    {258, Duel}, {259, Foul}, {265, Duel}, {266, Foul}, {285, Duel}, {288, Clear}, {294, Duel}, {295, Foul},
    {314, Duel}, {317, Clear}, {331, Duel}, {332, Clear}, {333, Foul}, {347, Duel}, {348, Clear}, {349, Foul},
    {352, Duel}, {353, Foul}, {372, Duel}, {375, Clear}, {378, Duel}, {379, Foul}, {398, Duel}, {401, Clear},
    {428, Trap}, {432, Clear}, {464, Trap}, {472, Clear}, {564, Save}, {612, Block}, {615, Clear}, {616, Foul},
    {639, Shot}, {650, Header}, {653, Clear}, {654, Foul}, {686, Shot}, {689, Clear}, {690, Foul}, {713, LongPass}, {714, Foul},
    {737, LongPass}, {738, Foul}, {760, LongPass}, {762, Foul}, {784, Penalty}, {810, FreeKick}, {817, Clear},
    {818, Foul}, {866, FreeKick}, {873, Clear}, {874, Foul}, {917, FreeKick}, {924, Clear}, {925, Foul},
    {948, ThrowIn}, {951, Clear}, {974, ThrowIn}, {977, Clear}, {1003, Shot}, {1009, Clear}, {1035, Shot},
    {1041, Clear}, {1063, Shot}, {1066, Clear}, {1088, Shot}, {1091, Clear}, {1113, Shot}, {1119, Clear},
    {1141, Shot}, {1147, Clear}, {1155, Save},
};
// clang-format on

constexpr MoveRow kMoves[] = {
    /* Dribble     */ {0, Aim::DRIBBLE},
    /* Duel        */ {167, Aim::DRIBBLE},
    /* Foul        */ {176, Aim::DRIBBLE},
    /* Cut         */ {402, Aim::DF},
    /* ShortPass   */ {25, Aim::SHORT_PASS},
    /* LongPass    */ {58, Aim::LONG_PASS},
    /* ThroughPass */ {59, Aim::SHORT_PASS},
    /* Cross       */ {691, Aim::LONG_PASS},
    /* Clear       */ {36, Aim::LONG_PASS},
    /* Shot        */ {620, Aim::SHOOT},
    /* GreatShot   */ {625, Aim::SHOOT},
    /* Header      */ {640, Aim::SHOOT},
    /* FreeKick    */ {797, Aim::SHOOT},
    /* Penalty     */ {765, Aim::SHOOT},
    /* ThrowIn     */ {926, Aim::SHORT_PASS},
    /* KeeperKick  */ {40, Aim::LONG_PASS},
    /* KeeperThrow */ {41, Aim::SHORT_PASS},
    /* GoalKick    */ {46, Aim::LONG_PASS},
    /* Save        */ {474, Aim::GK_SAVE},
    /* EasySave    */ {486, Aim::GK_SAVE},
    /* Block       */ {565, Aim::SHOOT},
};

}  // namespace

const PlaysetKind& kindOf(int playset) {
    const Range* range = kRanges;
    while (range->last < playset) ++range;
    return kKinds[range->kind];
}

int fileOf(int playset, Result result) {
    const PlaysetKind& kind = kindOf(playset);
    return result >= Result::FAILURE ? kind.failed : kind.file;
}

Scene sceneOf(int file) {
    constexpr int frames[] = {12, 14, 20, 24};
    constexpr Offset foot{0, .15f, .35f}, head{0, 1.7f, .15f}, hands{0, 1.1f, .3f}, overhead{0, 1.9f, 0};
    constexpr Offset facing{0, 0, 1.4f, kTurned}, passed{-.9f, 0, -1.1f}, beside{.7f, 0, .5f, kTurned};
    Scene scene{frames[file % 4], {foot, foot}, {}};
    switch (file) {
        case kHeader: scene.ball[0] = scene.ball[1] = head; break;
        case kSave: scene.ball[0] = scene.ball[1] = hands; break;
        case kKeeperPass: scene.ball[0] = scene.ball[1] = hands; break;
        case kThrowIn: scene.ball[0] = scene.ball[1] = overhead; break;
        case kDuel:
        case kFoul: scene.rival[0] = facing, scene.rival[1] = passed; break;
        case kLostDuel: scene.rival[0] = facing, scene.rival[1] = beside, scene.ball[1] = {.7f, .15f, .15f}; break;
    }
    return scene;
}

const MoveRow& rowOf(Move move) { return kMoves[int(move)]; }

}  // namespace sandbox::matches
