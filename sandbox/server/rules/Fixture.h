#pragma once

#include "api/Match.h"
#include "sandbox/matches/Match.h"
#include "sandbox/server/World.h"

namespace sandbox {

// The categories of matches that GameDef doesn't name.
enum : int { kArenaCategory = 10, kQualifyPreCategory, kQualifyLastCategory, kFinalCategory };
enum : int { kDailyArenaCategory = 19, kWeeklyArenaCategory, kNurtureCategory };
bool isOfEventTerm(int category);  // whether such a match counts only in the event's term in which it is played

constexpr int kNoTrophy = -1;

// A match of the account's club, whatever the competition.
struct Fixture {
    Ref<Career> rival;
    int category;
    String title;
    bool isOwnHome = true;
    matches::Kind kind = matches::Kind::League;
    int trophy = kNoTrophy;      // the model that the winners of a final lift, from 0 to 3
    int firstLeg[2] = {-1, -1};  // in a second leg: our goals in the first, and theirs; -1 in any other match
    Ref<Career> own = nullptr;   // a side squad in place of the club's own, made by asClub(); else none
    int ranks[2] = {};           // the ranks of both teams in a match for the points of a table
    int supporters = 0;          // how many its competition usually draws; 0 when as many as the league
    bool hasHosts = false;       // whether the home team plays better before its own crowd
};

// The deck that a call names, and what it lets the staff do with those who can't play: heal them for money, or bring on others.
struct DeckChoice {
    int deck = 0;
    bool heals = false, replaces = false;
    bool mayPickBest = false;  // whether a menu may propose the best deck instead of the current one

    DeckChoice(int deck) : deck(deck) {}
    // Takes from a request what it has of these fields. The calls of events, for one, can't ask for replacements.
    template <std::derived_from<wire::Record> Request>
    DeckChoice(const Request& request) {
        if constexpr (requires { request.idx; }) deck = request.idx;
        if constexpr (requires { request.auto_recovery; }) heals = request.auto_recovery;
        if constexpr (requires { request.auto_order; }) replaces = request.auto_order;
        if constexpr (requires { request.auto_use_deck_select; }) mayPickBest = request.auto_use_deck_select;
    }
    // The same choice for a squad of copies, whose players can't be healed: others play for those whom it would heal.
    DeckChoice withoutHealing() const {
        DeckChoice choice(deck);
        choice.replaces = heals || replaces;
        return choice;
    }
};

// A copy of the deck as the staff would line it up for the next match.
Ref<Palvo::HttpRequest::SSvTeamDeckData> linedUpByStaff(World& world, Career club, const DeckChoice& choice);

// What a match leaves behind for the calls that follow it.
struct Played : Object {
    int category;
    int own;  // our side: 0 is home, 1 is away
    matches::Kind kind;
    matches::Match match;
    Ref<Palvo::HttpRequest::Match::MatchExecResponseBase> replay;
    Ref<Palvo::HttpRequest::Match::MatchLeagueMatchResultResponse> result;
    Array<Ref<wire::Record>> more;  // what its competition adds to the result
};

// The notice at home that tells how the last match ended, if the game was closed before its result was seen.
constexpr int kMatchNotice = 998;

// Fills the fields that the menus of all matches share, such as both teams, once for each deck that the user could choose.
void announce(World& world, const Fixture& fixture, const DeckChoice& choice, wire::Record& menu);

// What the sides of a match gain: the hosts by their crowd, and both by how their decks suit each other and by their abilities.
void cheerOn(matches::Side& hosts);
void useTactics(const Master& master, matches::Side (&sides)[2], const Ref<Palvo::HttpRequest::SSvTeamDeckData> (&decks)[2]);

// Plays the match, tells where it is filed, and keeps it as `world.played`.
Played& play(World& world, const Fixture& fixture, const DeckChoice& choice, wire::Record& reply);

// A cup match of any two clubs with their first decks, whose winner is known before anybody watches it.
struct Decided {
    Ref<Career> clubs[2];
    int category;
    String title;
    int64_t id;
    int winner = 0, trophy = kNoTrophy;
};
Played& playAgain(World& world, const Decided& decided);  // plays the same match every time

void awardTrophy(Palvo::HttpRequest::SMpMatchHeader& header, int team, int trophy);  // to be called when the match is over

// Tells the result of the match that was played last, in those fields of the reply that all results share. Refuses when that match
// was of another category.
void reportMatch(World& world, int category, wire::Record& result);

}  // namespace sandbox
