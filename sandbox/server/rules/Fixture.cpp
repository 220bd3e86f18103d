#include "sandbox/server/rules/Fixture.h"

#include "api/Menu.h"
#include "api/Replay.h"
#include "api/SavedGlobalMenu.h"
#include "api/SavedStrategy.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/ClubEdit.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/Secretary.h"
#include "sandbox/server/rules/Squad.h"
#include "sandbox/server/rules/Strategy.h"
#include "sandbox/server/rules/Tactics.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/Venue.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Match;

static const std::vector<int> kHighlights = {1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008};  // scenes that may show a goal

// The members of a deck who keep it from playing. Starters must be fit to play; a substitute may be hurt or suspended, but not
// away.
static Array<Ref<SSvPlayerDetail>> missingIn(const Career& club, const SSvTeamDeckData& deck) {
    return club.players.where([&](auto& player) {
        int place = deck.player_uid_list.indexOf(player->uniq_id);
        return place >= 0 && !canPlay(*player) && (place < kStarters || player->is_loan);
    });
}

// His name, why he can't play, and for how long.
static String excuseOf(const World& world, const SSvPlayerDetail& player) {
    const char* line = "{0}（出場停止、この試合まで）";
    if (player.is_loan) line = "{0}（留学中）";
    else if (player.inj_week == 1) line = "{0}（けが、この試合まで）";
    else if (player.inj_week) line = "{0}（けが、あと{1}週）";
    return world.say(line, player.name, player.inj_week);
}

static String whoIsMissing(const World& world, const Array<Ref<SSvPlayerDetail>>& missing) {
    auto excuses = missing.map([&](auto& player) { return excuseOf(world, *player); });
    const char* what = missing.size() == 1 ? "この選手は出場できません。チームを編成し直してください。"
                                           : "次の選手は出場できません。チームを編成し直してください。";
    return world.sentence(what, String::join("\n", excuses));
}

// The staff heals those whom the club can pay for. On trial the players are copies, and nothing is paid.
static void healMissing(World& world, const Career& club, const SSvTeamDeckData& deck, bool isTrial) {
    int spent = 0;  // only on trial: otherwise, world.amount() goes down with each price
    for (auto& player : missingIn(club, deck)) {
        if (!player->inj_week) continue;
        auto cost = costOfHealing(world, *player);
        if (world.amount(cost->type, cost->id) < spent + cost->num) continue;

        if (!isTrial) {
            heal(world, *player);
            continue;
        }
        spent += cost->num;
        player->inj_week = 0;
    }
}

// The team as it plays this match. Who stands in does so in a copy: the user's own deck waits for those who are away.
static Ref<SSvTeamDeckData> linedUp(
    World& world, const Career& club, const Ref<SSvTeamDeckData>& deck, const DeckChoice& choice, bool isTrial = false) {
    if (choice.heals) healMissing(world, club, *deck, isTrial);
    bool needsOthers = choice.replaces && !missingIn(club, *deck).empty();
    auto team = needsOthers ? clone(deck) : deck;
    if (needsOthers) replaceUnavailable(*team, club, world.master());
    evaluate(*team, club, world.master());
    return team;
}

// Who plays for each starter who can't. Empty when the user's own eleven plays.
static Array<Ref<StandIn>> standInsFor(const Career& club, const SSvTeamDeckData& deck, const SSvTeamDeckData& team) {
    Array<Ref<StandIn>> standIns(0);
    for (int place = 0; place < kStarters; ++place) {
        int64_t missing = deck.player_uid_list[place];
        int64_t playing = team.player_uid_list[place];
        if (playing == missing) continue;
        standIns.add(New<StandIn>());
        standIns.last()->name = memberOf(club, playing)->name;
        standIns.last()->stands_for = memberOf(club, missing)->name;
    }
    return standIns;
}

namespace {

// The team that the staff would send out, and whether everybody in it can play.
struct Trial {
    Ref<SSvTeamDeckData> team;
    bool canPlay;
};

}  // namespace

// `club` is a copy, and so are its deck and players here: nobody is really healed or replaced.
static Trial tryOut(World& world, Career club, const DeckChoice& choice) {
    auto deck = clone(deckOf(club, choice.deck));
    club.players = club.players.map([](auto& player) { return shallowCopy(player); });
    constexpr bool isTrial = true;
    auto team = linedUp(world, club, deck, choice, isTrial);
    return {team, missingIn(club, *team).empty()};
}

Ref<SSvTeamDeckData> linedUpByStaff(World& world, Career club, const DeckChoice& choice) {
    return tryOut(world, club, choice).team;
}

// What the client tells the user about a deck in which somebody can't play. Each note is for other settings of the user: whether
// the staff may heal players, and whether it may replace them.
static Ref<SSvMatchAutoDeckInfo> notesOn(
    World& world, const Fixture& fixture, const Career& club, const Ref<SSvTeamDeckData>& deck) {
    auto info = New<SSvMatchAutoDeckInfo>();
    info->deck_idx = deck->deck_idx;
    info->dialog_list = Array<Ref<SSvMatchAutoDeckInfoDialog>>(0);

    int price = 0;
    auto missing = missingIn(club, *deck);
    for (auto& player : missing)
        if (player->inj_week) price += costOfHealing(world, *player)->num;

    struct Case {
        bool heals = false, replaces = false;  // what the staff may do
        bool blocks = false;                   // whether the match can't be played then
    };
    auto tell = [&](Case when, const String& message) {
        auto note = New<SSvMatchAutoDeckInfoDialog>();
        note->is_auto_injury = when.heals;
        note->is_auto_order = when.replaces;
        note->disable_match = when.blocks;
        note->info_msg = message;
        info->dialog_list.add(note);
    };

    auto team = clone(deck);
    replaceUnavailable(*team, club, world.master());
    auto standIns = standInsFor(club, *deck, *team);
    bool canReplace = !isOfEventTerm(fixture.category);  // the calls of events can't ask for replacements

    // The staff may do neither. The user is advised to let it replace players, where that would help. In the star challenge,
    // which has a side squad, he can't change that setting.
    String absence = whoIsMissing(world, missing);
    String advice = world.say("「試合設定」の自動交代に任せることもできます。");
    bool wouldReplacingHelp = canReplace && !fixture.own && !standIns.empty();
    tell({.blocks = true}, wouldReplacingHelp ? absence + "\n\n" + advice : absence);

    // The staff may only replace. Nothing need be told if the user's own eleven can play.
    if (!canReplace) tell({.replaces = true, .blocks = true}, absence);
    else if (!standIns.empty())
        tell(
            {.replaces = true}, world.sentence("出場できない選手の代わりに、控えの選手が出場します。", linesOn(world, standIns)));

    // The staff may heal. Nothing need be told if the club can pay for all, nor of a side squad: there, others play instead.
    if (fixture.own || price <= club.resource->coin) return info;
    tell({.heals = true, .blocks = true}, absence);
    if (!canReplace) tell({.heals = true, .replaces = true, .blocks = true}, absence);
    else
        tell({.heals = true, .replaces = true},
            "資金が足りず、全員は治療できません。治療できない選手の代わりに、控え選手が出場します。");
    return info;
}

static Ref<SSvDeckCautionIconInfo> cautionsOn(const Career& club, const SSvTeamDeckData& deck) {
    enum { Hurt = 1, Suspended };
    auto info = New<SSvDeckCautionIconInfo>();
    info->deck_idx = deck.deck_idx;
    info->icon_type_list = Array<int>(0);
    auto missing = missingIn(club, deck);
    if (missing.find([](auto& player) { return player->inj_week > 0; })) info->icon_type_list.add(Hurt);
    if (missing.find([](auto& player) { return player->sus_match > 0; })) info->icon_type_list.add(Suspended);
    return info;
}

// The strongest deck for a match that is played by itself. In the season, the staff then heals or replaces whoever can't play. In
// events it only heals, and against other users it leaves the deck as it is.
static int bestDeckFor(World& world, const Fixture& fixture, const Career& club) {
    bool isAgainstUsers = fixture.category == kArenaCategory || fixture.category == GameDef::MATCH_CATEGORY_PVP_CUP;
    auto worth = [&](auto& deck) {
        DeckChoice choice(deck->deck_idx);
        choice.heals = !isAgainstUsers && !fixture.own;
        choice.replaces = !isOfEventTerm(fixture.category);
        Trial trial = tryOut(world, club, choice);
        return std::pair(trial.canPlay, trial.team->team_grade_score);
    };
    return std::ranges::max(club.decks, {}, worth)->deck_idx;
}

void announce(World& world, const Fixture& fixture, const DeckChoice& choice, wire::Record& menu) {
    const Career& club = fixture.own ? *fixture.own : world.career();
    for (auto& deck : club.decks) evaluate(*deck, club, world.master());

    MatchLeagueMenuResponse all;  // has the fields of every menu
    all.active_deck_idx = choice.mayPickBest ? bestDeckFor(world, fixture, club) : club.active_deck_idx;
    all.selected_coaching_id = instructionOf(world);
    all.coaching_is_decided = world.ofCareer<SavedStrategy>().coached_category == fixture.category;
    all.match_auto_deck_info_list = Array<Ref<SSvMatchAutoDeckInfo>>(0);
    all.deck_caution_icon_info_list = Array<Ref<SSvDeckCautionIconInfo>>(0);

    auto& rivalDeck = *fixture.rival->decks[0];
    for (auto& deck : club.decks) {
        auto own = teamOf(club, *deck, world.master());
        auto rival = teamOf(*fixture.rival, rivalDeck, world.master());
        rival->deck_index = deck->deck_idx;
        showAffinity(world.master(), *own, *deck, rivalDeck);
        showAffinity(world.master(), *rival, rivalDeck, *deck);
        all.team_info_h_list.add(fixture.isOwnHome ? own : rival);
        all.team_info_a_list.add(fixture.isOwnHome ? rival : own);

        bool isIncomplete = !missingIn(club, *deck).empty();
        all.exists_unavailable_list.add(isIncomplete);
        if (isIncomplete) all.match_auto_deck_info_list.add(notesOn(world, fixture, club, deck));
        if (isIncomplete) all.deck_caution_icon_info_list.add(cautionsOn(club, *deck));

        auto graph = New<SSvMatchTeamGraph>();
        graph->deck_idx = deck->deck_idx;
        graph->flag_graph_change = graphTypeOf(std::max(own->grade_score, rival->grade_score));
        all.graph_flag_list.add(graph);
    }
    copySameFields(all, menu);
}

static Ref<MatchLeagueMatchResultResponse> resultReplyOf(const matches::Match& match, int own) {
    auto result = New<MatchLeagueMatchResultResponse>();
    bool hadShootOut = match.shootOut[0] != match.shootOut[1];
    const int* goals = hadShootOut ? match.shootOut : match.goals;
    result->match_result = resultOf(goals[own], goals[1 - own]);
    result->last_phase = match.lastPhase;
    result->history_list = match.history;
    result->team_stats_home = match.stats[0];
    result->team_stats_away = match.stats[1];
    result->player_score_list_home = match.scores[0];
    result->player_score_list_away = match.scores[1];
    result->mom_player = match.best;
    return result;
}

static Ref<MatchExecResponseBase> replayOf(const matches::Match& match, int own, const String& title) {
    auto replay = New<MatchExecResponseBase>();
    replay->viewer_side = own + 1;  // 1 is home, 2 is away
    replay->header = match.header;
    replay->header->match_info = replay->header->trophy_title = title;
    replay->work = match.work;
    return replay;
}

void awardTrophy(SMpMatchHeader& header, int team, int trophy) {
    header.is_trophy_scene = team + 1;  // 1 when the home team lifts it, 2 when the guests do
    header.trophy_mdl = trophy;
}

// Keeps the match, its replay and its result for the calls that follow.
static Played& keepMatch(World& world, const Fixture& fixture, int own, int64_t id, matches::Match match) {
    auto played = New<Played>();
    world.played = played;
    played->category = fixture.category;
    played->own = own;
    played->kind = fixture.kind;
    played->match = std::move(match);

    setVenue(world, fixture, *played->match.header);
    if (fixture.trophy != kNoTrophy) awardTrophy(*played->match.header, played->match.winner(), fixture.trophy);
    auto& home = played->match.header->team_home;
    auto& away = played->match.header->team_away;
    home->rank = fixture.ranks[0];
    away->rank = fixture.ranks[1];

    // The scale of the radars: both teams of the replay have it, and the result takes it from this record.
    int scale = graphTypeOf(std::max(home->grade_score, away->grade_score));
    home->graph_type = away->graph_type = scale;
    auto graph = New<SSvMatchTeamGraph>();
    graph->flag_graph_change = scale;
    played->more.add(graph);

    played->replay = replayOf(played->match, own, fixture.title);
    played->result = resultReplyOf(played->match, own);
    played->result->match_log_uid = id;
    return *played;
}

// A team as the pages after the match show it: in the colour that it has played in.
static Ref<SSvMatchTeam> teamAfter(
    const SMpTeamInfo& played, const Career& club, const SSvTeamDeckData& deck, const Master& master) {
    auto team = teamOf(club, deck, master);
    team->team_color = played.team_edit->uni_color1;
    return team;
}

void cheerOn(matches::Side& hosts) {
    constexpr float kGain = 3;  // points, of a hundred
    for (auto& player : hosts.players)
        for (float* part : {&player.attack, &player.defence, &player.technique}) *part += kGain;
}

void useTactics(const Master& master, matches::Side (&sides)[2], const Ref<SSvTeamDeckData> (&decks)[2]) {
    for (int team : {0, 1}) {
        useAffinity(master, sides[team], *decks[team], *decks[1 - team]);
        useAbilities(master, sides[team], sides[1 - team]);
    }
}

// ---- News for whoever closes the game during a match

static void dropMatchNotice(World& world) {
    world->notices = world->notices.where([](auto& notice) { return notice->notice_dialog_id != kMatchNotice; });
}

static void addMatchNotice(World& world, const Played& played) {
    auto& match = played.match;
    auto& result = *played.result;
    String score =
        world.say("{0} {1} - {2} {3}", result.team_info_home->name, match.goals[0], match.goals[1], result.team_info_away->name);
    if (match.shootOut[0] != match.shootOut[1]) score += Format::text("\n({0}) PK ({1})", match.shootOut[0], match.shootOut[1]);

    auto notice = New<SSvNoticeDialog>();
    notice->notice_dialog_id = kMatchNotice;
    notice->text = world.sentence("前回の試合は、次の結果で終わりました。", "\n" + score);
    notice->dest_type = GameDef::DESTINATION_TYPE_HOME;
    notice->dest_button_msg = "OK";
    dropMatchNotice(world);
    world->notices.add(notice);
}

// ---- The match

Played& play(World& world, const Fixture& fixture, const DeckChoice& choice, wire::Record& reply) {
    int own = fixture.isOwnHome ? 0 : 1;

    // Both sides begin as the rival's; then ours gets its own club and deck.
    const Career* clubs[] = {fixture.rival.get(), fixture.rival.get()};
    clubs[own] = fixture.own ? fixture.own.get() : &world.career();
    Ref<SSvTeamDeckData> decks[] = {fixture.rival->decks[0], fixture.rival->decks[0]};
    auto ownDeck = deckOf(*clubs[own], choice.deck);
    DeckChoice staff = fixture.own ? choice.withoutHealing() : choice;
    decks[own] = linedUp(world, *clubs[own], ownDeck, staff);

    auto missing = missingIn(*clubs[own], *decks[own]);
    const char* code = staff.replaces ? "MATCH_NOT_ENOUGH_NUMBER_OF_PLAYER" : "MATCH_SUSPENDED_PLAYER_IN_TEAMORDER_STAMEN";
    if (!missing.empty()) refuse(code, whoIsMissing(world, missing));

    MatchLeagueMatchExecResponse filed;
    filed.match_category = fixture.category;
    filed.match_log_uid = world.newUid();
    copySameFields(filed, reply);

    matches::Side sides[] = {sideOf(world.master(), *clubs[0], *decks[0]), sideOf(world.master(), *clubs[1], *decks[1])};
    sides[own].firstLeg = fixture.firstLeg[0];
    sides[1 - own].firstLeg = fixture.firstLeg[1];

    changeIntoAwayKit(*clubs[1], *sides[0].info->team_edit, *sides[1].info->team_edit);
    changeAlikeKits(*sides[own].info->team_edit, *sides[1 - own].info->team_edit);

    if (fixture.hasHosts) cheerOn(sides[0]);
    followInstruction(world, sides[own], *clubs[own], *decks[own]);
    world.ofCareer<SavedStrategy>().coached_category = 0;  // the next match needs a new instruction
    useTactics(world.master(), sides, decks);

    auto match = matches::simulateMatch(sides[0], sides[1], fixture.kind, uint64_t(filed.match_log_uid), {kHighlights});
    Played& played = keepMatch(world, fixture, own, filed.match_log_uid, std::move(match));

    auto result = played.result;
    result->team_info_home = teamAfter(*played.match.header->team_home, *clubs[0], *decks[0], world.master());
    result->team_info_away = teamAfter(*played.match.header->team_away, *clubs[1], *decks[1], world.master());
    result->drama_appear_phase_list = Array<int>(0);
    showSquad(world.master(), *clubs[own], *decks[own], *result);
    bool isClubsOwnTeam = !fixture.own;  // the secretary doesn't report on side squads
    if (isClubsOwnTeam) reportStandIns(world, standInsFor(*clubs[own], *ownDeck, *decks[own]));
    addMatchNotice(world, played);

    world.did(Deed::PlayedMatch);
    world.did(Deed::ScoredGoal, played.match.goals[own]);
    if (result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN) world.did(Deed::WonMatch);
    return played;
}

Played& playAgain(World& world, const Decided& decided) {
    auto& clubs = decided.clubs;
    int own = clubs[1]->is_own ? 1 : 0;
    Ref<SSvTeamDeckData> decks[] = {clubs[0]->decks[0], clubs[1]->decks[0]};
    matches::Match match;

    // The loser has a worse day with every try, so that even the greatest upset comes about soon.
    for (int tries = 0; !match.header || match.winner() != decided.winner; ++tries) {
        matches::Side sides[] = {sideOf(world.master(), *clubs[0], *decks[0]), sideOf(world.master(), *clubs[1], *decks[1])};
        changeIntoAwayKit(*clubs[1], *sides[0].info->team_edit, *sides[1].info->team_edit);
        changeAlikeKits(*sides[own].info->team_edit, *sides[1 - own].info->team_edit);
        useTactics(world.master(), sides, decks);

        float form = std::max(std::pow(.9f, float(tries)), .1f);
        for (auto& player : sides[1 - decided.winner].players)
            for (float* part : {&player.attack, &player.defence, &player.technique}) *part *= form;

        match = matches::simulateMatch(sides[0], sides[1], matches::Kind::Cup, uint64_t(decided.id * 100 + tries), {kHighlights});
    }

    // The hosts count as the rival, so that the match takes place in their stadium.
    Fixture fixture = {.rival = clubs[0], .category = decided.category, .title = decided.title};
    fixture.isOwnHome = false;
    fixture.kind = matches::Kind::Cup;
    fixture.trophy = decided.trophy;

    Played& played = keepMatch(world, fixture, own, decided.id, std::move(match));
    played.result->team_info_home = teamAfter(*played.match.header->team_home, *clubs[0], *decks[0], world.master());
    played.result->team_info_away = teamAfter(*played.match.header->team_away, *clubs[1], *decks[1], world.master());
    return played;
}

bool isOfEventTerm(int category) {
    constexpr int kOfTerms[] = {kArenaCategory, kQualifyPreCategory, kQualifyLastCategory, kFinalCategory, kDailyArenaCategory,
        kWeeklyArenaCategory, GameDef::MATCH_CATEGORY_TOWER_STAGE, GameDef::MATCH_CATEGORY_TRIAL_TOWER_STAGE,
        GameDef::MATCH_CATEGORY_PVP_CUP};
    return std::ranges::count(kOfTerms, category) > 0;
}

void reportMatch(World& world, int category, wire::Record& result) {
    if (!world.played || world.played->category != category)
        refuse("MATCH_LEAGUE_RESULT_NOT_FOUND", "この試合の結果は見つかりませんでした。");
    dropMatchNotice(world);
    world.played->result->resource = world.resource();
    copySameFields(*world.played->result, result);
    for (auto& more : world.played->more) copySameFields(*more, result);
}

}  // namespace sandbox
