#include "sandbox/server/rules/Stories.h"

#include "api/SavedForm.h"
#include "api/SavedHumanResource.h"
#include "api/SavedSeason.h"
#include "api/SavedStories.h"
#include "api/TeamInfo.h"
#include "api/User.h"
#include "engine/Format.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/World.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Form.h"
#include "sandbox/server/rules/HumanResource.h"
#include "sandbox/server/rules/Origins.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Season.h"
#include "sandbox/server/rules/SecondCareer.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Standings.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using Story = Ref<SSvDramaInfo>;
using Weeks = Array<Ref<SSvCalendarWeek>>;

// A month or a league match, with its year, as one number.
static int numberOf(const Career& career, int part) { return career.club->year * 100 + part; }

// A career's first month counts as announced.
static SavedStories& saved(World& world) {
    return world.ofCareer<SavedStories>(
        [](World& world, SavedStories& stories) { stories.month = numberOf(world.career(), world.career().club->month); });
}

static String& textIn(SSvSkitInfo& skit, int id) {
    return (*skit.message_list.find([id](auto& text) { return text->id == id; }))->body;
}

// ---- A new month

static bool isLeague(const SSvCalendarWeek& week) { return week.compe_category == GameDef::MATCH_CATEGORY_SCHE_LEAGUE; }

// The match kDerbyMatch is against the neighbours, unless all clubs of the league are from abroad.
static bool isDerby(const SSvCalendarWeek& week) {
    return isLeague(week) && week.compe_match_idx == kDerbyMatch && countryOfClub(week.npc_emblem_country_id) == kJapan;
}

static Weeks plansOfMonth(const Career& career) {
    auto month = *career.club->calendar_list.find([&](auto& one) { return one->month == career.club->month; });
    auto weeks = month->week_list.copy();
    int weeksOver = career.club->week - 1;  // club->week counts the weeks of the month, from 1
    weeks.removeAt(0, weeksOver);
    return weeks.where([](auto& week) {
        return week->cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_MATCH ||
               week->cell_type == GameDef::CALENDAR_CELL_VIEW_TYPE_COMPE_INFO;
    });
}

static bool isMonthNews(World& world) {
    const Career& career = world.career();
    if (world.mode() != Mode::Main || saved(world).month == numberOf(career, career.club->month)) return false;

    // Before a season's first month comes the story of the season that has ended. That is enough.
    bool isFirstOfSeason = career.club->month == career.club->calendar_list[0]->month;
    return !isFirstOfSeason && !plansOfMonth(career).empty();
}

static Array<String> topicsOf(World& world, SSvSkitInfo& story) {
    enum Text { LeagueMatches = 30, Derby, LastDay, Cups = 40 };  // from Cups on, a text for each category
    const Career& career = world.career();
    Weeks plans = plansOfMonth(career);

    Weeks league = plans.where([](auto& week) { return isLeague(*week); });
    Array<String> topics(0);

    auto atHome = league.where([](auto& week) { return week->is_own_home == 1; });
    if (!league.empty()) topics.add(Format::text(textIn(story, LeagueMatches), league.size(), atHome.size()));

    for (auto& week : league) {
        if (isDerby(*week)) topics.add(Format::text(textIn(story, Derby), translated(week->npc_team_name, world->language)));
        if (week->compe_match_idx == roundsOf(career)) topics.add(textIn(story, LastDay));
    }

    for (auto& week : plans)
        if (!isLeague(*week) && !topics.contains(textIn(story, Cups + week->compe_category)))
            topics.add(textIn(story, Cups + week->compe_category));
    return topics;
}

static Story storyOfMonth(World& world) {
    constexpr int kMarch = 3;
    constexpr int kAfterWinter = 50;  // the text for a March after a winter without matches
    auto& club = *world.career().club;
    bool isAfterWinter = club.month == kMarch && saved(world).winter == club.year;
    auto story = drama(world, "new_month");

    // The story always says text 1, so the text of the month is put in its place.
    textIn(*story->skit, 1) = textIn(*story->skit, isAfterWinter ? kAfterWinter : club.month);
    story->skit->month_topic_list = topicsOf(world, *story->skit);
    return story;
}

void rememberWinter(World& world) { saved(world).winter = world.career().club->year; }

// ---- The end of a season

static Story storyOfSeason(World& world) {
    // The game was closed during the review, which the user has to be led to once more.
    if (saved(world).in_review) return drama(world, "season_again");

    auto& result = *world.career().seasons.last()->league_result;
    bool goesUp = result.league_id != world.career().club->league_id;  // no club goes down in the main career
    if (goesUp) return drama(world, "promotion");

    constexpr int kChampions = 1;
    auto& cups = world.career().seasons.last()->cup_result_list;
    bool hasWonCup = cups.find([](auto& cup) { return cup->cup_result == kChampions; }) != nullptr;
    if (hasWonCup || result.rank <= kLeagueClubs / 2) return drama(world, "season_end");

    auto story = drama(world, "season_low");
    story->title_type = GameDef::DRAMA_TITLE_TYPE_NEGATIVE;
    return story;
}

static void leaveReview(World& world) {
    bool wasOpen = std::exchange(saved(world).in_review, 0);
    if (wasOpen) world.career().drama_play_phases.remove(GameDef::DRAMA_PLAY_PHASE_HOME);
}

// Each story that waits at home has an entry of its own in drama_play_phases. Beside that of the season, there may be one of a
// player in form, of a cup's groups and of a great find.
void dropStoryOfSeason(World& world) {
    auto& due = world.career().drama_play_phases;
    bool hasBurst = !world.ofCareer<SavedForm>().burst.empty();
    bool hasGroups = !world.ofCareer<SavedSeason>().group_story.empty();
    bool hasTopFind = world.ofCareer<SavedScouting>().has_story == 1;
    int others = hasBurst + hasGroups + hasTopFind;
    if (std::ranges::count(due, int(GameDef::DRAMA_PLAY_PHASE_HOME)) <= others) return;

    // The story ends as if it had been told, and so does the review that would follow.
    endStoryOfSeason(world);
    leaveReview(world);
}

// The story's present comes once, however often the review is shown.
void endStoryOfSeason(World& world) {
    if (saved(world).in_review) return;
    auto story = storyOfSeason(world)->skit;
    saved(world).in_review = 1;
    for (auto& prize : story->prize_list)
        for (auto& cell : prize->prize_list) world.give(*cell->prize);
}

// ---- The end of a cup's groups

void noteStoryOfGroups(World& world, const char* story) {
    auto& toTell = world.ofCareer<SavedSeason>().group_story;
    if (toTell.empty()) world.career().drama_play_phases.add(GameDef::DRAMA_PLAY_PHASE_HOME);
    toTell = story;
}

static Story storyOfGroups(World& world) {
    String name = world.ofCareer<SavedSeason>().group_story;
    if (name.empty()) return nullptr;

    auto story = drama(world, name);
    if (name == "groups_lost") story->title_type = GameDef::DRAMA_TITLE_TYPE_NEGATIVE;
    return story;
}

// ---- Before a match

static bool isTitleOpen(const Career& career) {
    constexpr int kPointsOfAWin = 3;
    auto table = tableOf(career);
    int rank = career.league[0]->standing->rank;
    auto& strongestRival = table[rank == 1 ? 1 : 0];
    return std::abs(strongestRival->point - table[rank - 1]->point) <= kPointsOfAWin;
}

static const char* storyBeforeMatch(World& world) {
    const Career& career = world.career();
    int match = career.week + 1;  // weeks count from 0, the matches of a league from 1
    if (world.mode() != Mode::Main || saved(world).match == numberOf(career, match)) return nullptr;
    if (isDerby(weekOf(career))) return "derby";
    return match == roundsOf(career) && isTitleOpen(career) ? "last_day" : nullptr;
}

static Story tellBeforeMatch(World& world) {
    const Career& career = world.career();
    auto story = drama(world, storyBeforeMatch(world));
    saved(world).is_open = 1;  // until the screen behind it is seen

    constexpr int kOwnPlace = 0;  // of the own club in the league
    auto ownMatch = roundOf(career)[0];
    auto& rival = *career.league[opponentIn(*ownMatch, kOwnPlace)];
    castRival(*story->skit, *rivalOf(world.master(), rival));
    String name = translated(rival.standing->team_name, world->language);
    for (auto& message : story->skit->message_list) message->body = message->body.replace("{0}", name);
    return story;
}

void endStoryBeforeMatch(World& world) {
    const char* name = storyBeforeMatch(world);
    bool wasOpen = std::exchange(saved(world).is_open, 0);
    if (!wasOpen || !name) return;

    auto story = skit(world, name);
    for (auto& prize : story->prize_list)
        for (auto& cell : prize->prize_list) present(world, cell->prize, nameOf(world, *cell->prize), "応援団からの差し入れ");
    saved(world).match = numberOf(world.career(), world.career().week + 1);
}

// ---- What is due

// Not if the game was closed meanwhile: then the session is another one, and the story is told again.
static bool isBeingTold(World& world) { return saved(world).told_at && saved(world).session == world->session; }

// The game would play the story that it is telling again and again if a reply still named it.
static Array<int> placesThatWait(World& world) {
    auto places = world.career().drama_play_phases.copy();
    if (isBeingTold(world)) places.remove(saved(world).told_at);
    return places;
}

// The stories of a month and before a match are not kept in a list, but follow from the calendar, so that none comes late.
static Array<int> placesOfStories(World& world) {
    auto places = placesThatWait(world);
    if (!places.contains(GameDef::DRAMA_PLAY_PHASE_HOME) && isMonthNews(world)) places.add(GameDef::DRAMA_PLAY_PHASE_HOME);
    if (storyBeforeMatch(world)) places.add(GameDef::DRAMA_PLAY_PHASE_MATCH_MENU);
    return places;
}

// While the season goes on by itself, nobody is there to read what the calendar brings.
static Array<int> placesToTell(World& world) { return saved(world).is_unread ? placesThatWait(world) : placesOfStories(world); }

static void beginTelling(World& world, int place) {
    saved(world).told_at = place;
    saved(world).session = world->session;
}

// Called once the user has heard a story to its end. It isn't due any more, except that of the second career's year: that one
// stays due until the next year begins.
static void endToldStory(World& world) {
    if (!isBeingTold(world)) return;
    int place = std::exchange(saved(world).told_at, 0);
    if (place != GameDef::DRAMA_PLAY_PHASE_HOME) return;

    world.career().drama_play_phases.remove(place);

    // Forgets only the one that was told: the first that there is, in the order of tellAtHome().
    String burst = std::exchange(world.ofCareer<SavedForm>().burst, "");
    if (!burst.empty()) return;
    String groups = std::exchange(world.ofCareer<SavedSeason>().group_story, "");
    if (groups.empty()) world.ofCareer<SavedScouting>().has_story = 0;
}

static Story tellAtHome(World& world, User::UserDramaPlayResponse& reply) {
    enum AutoStop { GoesOn, AtSeasonsEnd, AtTopFind };  // whether the story ends auto-progress, and why
    bool isMain = world.mode() == Mode::Main;
    // Only the story of a month has no entry among the phases: it follows from the calendar.
    bool isMonth = !world.career().drama_play_phases.contains(GameDef::DRAMA_PLAY_PHASE_HOME);
    saved(world).is_open = 1;
    saved(world).is_month = isMonth;

    if (isMonth) return storyOfMonth(world);
    auto news = storyOfBurst(world);
    if (!news) news = storyOfGroups(world);
    auto topFind = news ? nullptr : storyOfTopFind(world);

    bool isSeasonsEnd = !news && !topFind;
    reply.auto_stop_type = isSeasonsEnd ? AtSeasonsEnd : topFind ? AtTopFind : GoesOn;
    reply.is_call_lastyear_result = isSeasonsEnd;

    // The main season's end stays due until home is seen after its review. The second career's payday has no review.
    if (!isSeasonsEnd || !isMain) beginTelling(world, GameDef::DRAMA_PLAY_PHASE_HOME);

    if (news) return news;
    if (topFind) return topFind;
    return isMain ? storyOfSeason(world) : drama(world, "second_payday");
}

static Story storyOfSecondYear(World& world) {
    if (!isGoingDown(world)) return drama(world, "second_year_end");
    auto story = drama(world, "second_relegation");
    story->title_type = GameDef::DRAMA_TITLE_TYPE_NEGATIVE;
    return story;
}

void tellStory(World& world, int place, User::UserDramaPlayResponse& reply) {
    endToldStory(world);

    // The game also asks for what it was told of before the season began to go on by itself.
    if (!placesOfStories(world).contains(place)) refuse("DATA_NOT_EXIST", "この物語は再生できません。");

    reply.drama_appear_phase_list = Array<int>(0);
    reply.drama_play_phase_list = placesToTell(world);
    reply.drama_play_phase_list.remove(place);

    if (place == GameDef::DRAMA_PLAY_PHASE_HOME) reply.play_drama = tellAtHome(world, reply);
    else if (world.mode() == Mode::Main) reply.play_drama = tellBeforeMatch(world);
    else {
        beginTelling(world, place);
        reply.play_drama = storyOfSecondYear(world);
    }
}

bool endStoryAtHome(World& world, bool goesOnByItself) {
    endToldStory(world);
    leaveReview(world);
    saved(world).is_unread = goesOnByItself;
    bool wasOpen = std::exchange(saved(world).is_open, 0);
    if (!wasOpen || goesOnByItself) return false;

    if (saved(world).is_month) saved(world).month = numberOf(world.career(), world.career().club->month);
    saved(world).is_month = 0;
    return true;
}

static void tellWhatIsDue(World& world, wire::Record& reply) {
    auto* field = reply.GetTable().find(world.mode() == Mode::Main ? "drama_play_phase_list" : "zizav_drama_play_phase_list");
    if (!field) return;
    auto& due = *static_cast<Array<int>*>(field->in(reply));
    bool isAnswered = bool(due);  // by tellStory()
    if (!isAnswered) due = placesToTell(world);
}

FEATURE(.addToReply = tellWhatIsDue)

}  // namespace sandbox
