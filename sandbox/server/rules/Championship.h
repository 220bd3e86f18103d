#pragma once

#include "api/Championship.h"
#include "api/GameDef.h"
#include "api/MasterIds.h"
#include "api/PvPChampionship.h"
#include "api/SavedChampionship.h"
#include "sandbox/server/World.h"
#include "sandbox/server/rules/Knockout.h"

#include <span>

namespace Palvo::HttpRequest::Common {
struct HomeResponse;
struct SSvEventMenu;
}  // namespace Palvo::HttpRequest::Common

namespace sandbox {

// The sections of a championship, by the client's numbers. They begin in this order:
// EntryPeriod, QualifyPre, QualifyLast, Playoff, Final.
enum Section { QualifyPre = 1, QualifyLast, Final, EntryPeriod, Playoff };

struct Division {
    int id;
    const char* name;
    int grade;          // the higher, the more it pays; the grades of its clubs begin three below this one
    int bestGrade;      // the grade of its best clubs
    int trophy;         // the item in which it pays
    int mostScore = 0;  // the limit for the strength of a deck; 0 for none
    int mostStars = 0;  // the limit for rare players in the starting eleven; 0 for none
    bool isForNewcomers = false;
};

// The championship that is on, as it stands now. There is one every week, and an extended one without a play-off.
class Championship {
public:
    static constexpr int kMatches = 5;           // how many each club has in a qualifying section
    static constexpr int kGroups = 2;            // in the final of a division; the user is in the first
    static constexpr int kNoGroup = -1;          // stands for the group of a user who isn't in one now
    static constexpr int kRounds = 6;            // in the final of a division, and in its play-off
    static constexpr int kClubs = 1 << kRounds;  // in a final, and in a play-off: each round halves them
    static constexpr int kPassPre = 6;           // how many clubs the first qualifying section lets through
    static constexpr int kPassPlayoff = 16;      // how many clubs the play-off lets into the final

    // When its parts begin, in seconds since the entry began. The first round of the final is played at once.
    static constexpr int kPreBegins = kDay, kLastBegins = 2 * kDay, kPlayoffBegins = 3 * kDay, kFinalRoundsBegin = 5 * kDay;
    static constexpr int kRoundTime = 4 * kHour;
    static constexpr int kFinalEnds = kFinalRoundsBegin + (kRounds - 1) * kRoundTime, kWeek = 7 * kDay;

    static constexpr bool kWeekly = false, kExtended = true;  // for `isExtended`
    Championship(World& world, bool isExtended);              // settles what has ended since the last call
    // One whose state is known. Settles nothing.
    Championship(World& world, bool isExtended, Edition& edition, double elapsed)
        : world(world), saved(edition), isExtended(isExtended), elapsed(elapsed) {}
    static bool isExtendedEvent(int eventId);
    static Championship of(World& world, int eventId);  // refuses a championship that is over

    // ---- Its calendar
    int eventId() const;
    int playoffEventId() const { return eventId() + 1; }
    bool isOf(int id) const { return id == eventId() || id == playoffEventId(); }
    Section section() const;
    // Whether the clubs of the final are known, and its rounds haven't begun.
    bool isVoteTerm() const { return section() == Final && elapsed < kFinalRoundsBegin; }
    bool isOver() const { return elapsed >= kFinalEnds; }
    double timeOf(double sinceBegin) const { return std::round(world.now() - elapsed + sinceBegin); }  // by the world's clock

    // ---- Its clubs
    std::span<const Division> divisions() const;
    const Division& division(int id = 0) const;  // 0 stands for that of the user, or the first if he has none
    // How many clubs get from the last qualifying section straight into the final, and how many into the play-off.
    int directPlaces() const { return kClubs - (isExtended ? 0 : kPassPlayoff); }
    int playoffPlaces() const { return isExtended ? 0 : kClubs; }
    Array<Ref<QualifyingRow>> table(Section qualifying, const Division& division, int group = 0) const;  // the best first
    Knockout playoff(const Division& division, int group = 0) const;
    Knockout final(const Division& division, int group = 0) const;

    // ---- The user
    Section qualifyingSection() const;  // the one that the user plays, or has played last
    QualifyingRow& own(Section qualifying) const { return *(qualifying == QualifyPre ? saved.pre : saved.last); }
    int ownRank(Section qualifying) const;                              // 0 before his first match
    bool isUserIn() const { return saved.division && !saved.lost_in; }  // has entered, and not gone out yet
    String lineUpName(Section tournament) const;                        // by this name, keepLineUp() keeps his team for it
    Ref<Career> ownClub() const;  // its active deck is the one that will play the tournaments
    // Both compare a deck with the limits of a division: check() tells the result, require() refuses a deck that doesn't fit.
    // What was over a limit `before` may stay so, but not exceed it further.
    Ref<Palvo::HttpRequest::SSvPvPCSLimitOverInfo> check(const Division& division, const Career& club,
        const Palvo::HttpRequest::SSvTeamDeckData& deck, const Palvo::HttpRequest::SSvTeamDeckData* before = nullptr) const;
    void require(const Division& division, const Career& club, const Palvo::HttpRequest::SSvTeamDeckData& deck,
        const Palvo::HttpRequest::SSvTeamDeckData* before = nullptr) const;

    // ---- For replies
    Ref<Palvo::HttpRequest::SSvPvPCSInfo> info() const;
    Ref<Palvo::HttpRequest::SSvPvPCSDivisionInfo> describe(const Division& division) const;
    const char* name() const { return isExtended ? "エクストラ杯" : "チャンピオンシップ"; }
    // Ends with a blank, as clients put the section's name directly behind it.
    const char* shortName() const { return isExtended ? "エクストラ杯 " : "チャンピオンシップ "; }
    static const char* nameOf(Section section);

    World& world;
    Edition& saved;  // what is kept of this week's championship
    const bool isExtended;
    double elapsed;  // seconds since its entry began

private:
    void tellTime(Palvo::HttpRequest::SSvPvPCSInfo& info) const;
    void tellStanding(Palvo::HttpRequest::SSvPvPCSInfo& info) const;
    int64_t seedOf(int event, const Division& division, int group) const {
        return (int64_t(event) * 100 + division.id) * 10 + group;
    }
};

Ref<Edition> newEdition(int number);
inline int pointsOf(const QualifyingRow& row) { return 3 * row.win + row.draw; }
inline int matchesOf(const QualifyingRow& row) { return row.win + row.draw + row.lose; }
void count(QualifyingRow& row, int goals, int conceded);  // adds a match to what the club has played

// ---- ChampionshipResults.cpp

using Prizes = Array<Ref<Palvo::HttpRequest::SSvPrize>>;
struct PrizeBand {
    int lastRank;
    String name;
    Prizes prizes;
};
Array<PrizeBand> prizesByRank(const Championship& championship, Section section, const Division& division);
Ref<Palvo::HttpRequest::SSvPrize> votePrize();
void settle(Championship& championship);  // pays for the qualifiers that have ended, and notes the news
// These pay for a final that is over. Not before the user has been told how it ended, or the prizes would tell him.
void payForFinal(Championship& championship);
void payForVote(Championship& championship);
Ref<Palvo::HttpRequest::Common::SSvEventMenu> championshipEvent(World& world);  // its entry among the events
// Asks a finalist whether he wants to watch his last match, before he is told how the final ended.
void offerToWatch(World& world, Palvo::HttpRequest::Common::HomeResponse& home);

template <class Reply>
void showTrophies(World& world, Reply& reply) {
    using namespace PALVO::Server::Define;
    auto owned = [&](int trophy) { return world.amount(GameDef::PRIZE_TYPE_ITEM, trophy); };
    reply.cur_trophy_platinum_num = owned(ItemDef::TROPHY_PLATINUM);
    reply.cur_trophy_gold_num = owned(ItemDef::TROPHY_GOLD);
    reply.cur_trophy_silver_num = owned(ItemDef::TROPHY_SILVER);
    reply.cur_trophy_bronze_num = owned(ItemDef::TROPHY_BRONZE);
}

Array<Ref<Palvo::HttpRequest::PvPChampionship::SSvPvPCSFinPrize>> shownPrizes(World& world, const Array<PrizeBand>& bands);

Array<int64_t> playersInFinal(World& world);  // who are registered for it, while it is on
void showFinalists(World& world, auto& reply) {
    reply.player_uid_list_in_trovex = playersInFinal(world);
    reply.trovex_player_icon_label = "大会登録中";
}

}  // namespace sandbox
