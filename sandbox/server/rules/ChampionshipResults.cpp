// What the sections of a championship pay when they end, and how the user hears of it.
#include "api/Common.h"
#include "api/TeamInfo.h"
#include "engine/Format.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Championship.h"
#include "sandbox/server/rules/EventRankings.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/Stages.h"
#include "sandbox/server/rules/Teams.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::PvPChampionship;

constexpr int kTrophyEmblem = 20000001;                  // a cup in place of a club's crest
enum ResultType { Out = 1, Through = 2, Champion = 4 };  // by these numbers, the client chooses how to stage the news

// ---- Prizes

static String bandName(Section section, int lastRank) {
    if (section != Final) return placesText(lastRank);
    if (lastRank == 1) return "優勝";
    if (lastRank == 2) return "準優勝";
    return Format::text("ベスト{0}", lastRank);
}

Array<PrizeBand> prizesByRank(const Championship& cup, Section section, const Division& division) {
    Array<int> lastRanks = {1, 2, 4, 8, 16, 32, 64};
    if (section == QualifyPre) lastRanks = {1, Championship::kPassPre, 10};
    if (section == QualifyLast) lastRanks = {1, 10, 48, kRivals};

    // The last band gets one share of what the section is worth, and each band above it one more.
    int worth = section == QualifyPre ? 1 : section == QualifyLast ? 2 : 4;
    int bandsLeft = lastRanks.size();

    auto bands = lastRanks.map([&](int lastRank) {
        int share = worth * bandsLeft;
        --bandsLeft;
        return PrizeBand{lastRank, bandName(section, lastRank),
            {prizeOf(GameDef::PRIZE_TYPE_ITEM, division.trophy, 5 * share),
                prizeOf(GameDef::PRIZE_TYPE_CP, 0, division.grade * share),
                prizeOf(GameDef::PRIZE_TYPE_COIN, 0, 10'000 * share)}};
    });

    // The champion signs a player, too: another one in each championship.
    if (section == Final) {
        constexpr int kFiveStarGrade = 16;
        int stars = division.grade >= kFiveStarGrade ? 5 : 4;
        bands[0].prizes.insert(0, starPlayer(stars, division.id + cup.saved.number));
    }
    return bands;
}

Ref<SSvPrize> votePrize() { return prizeOf(GameDef::PRIZE_TYPE_CP, 0, 300); }

Array<Ref<SSvPvPCSFinPrize>> shownPrizes(World& world, const Array<PrizeBand>& bands) {
    return bands.map([&](const PrizeBand& band) {
        auto shown = New<SSvPvPCSFinPrize>();
        shown->rank_msg = band.name;
        shown->prize_list = prizeCells(world, band.prizes);
        return shown;
    });
}

static PrizeBand bandOf(const Championship& cup, Section section, int rank) {
    auto bands = prizesByRank(cup, section, cup.division());
    return *bands.find([rank](auto& one) { return rank <= one.lastRank; });
}

static void pay(Championship& cup, Section section, int rank) {
    const char* cause = section == QualifyPre    ? "大会の一次予選の成績による報酬です。"
                        : section == QualifyLast ? "大会の最終予選の成績による報酬です。"
                                                 : "大会の決勝トーナメントの成績による報酬です。";
    PrizeBand band = bandOf(cup, section, rank);

    // After a change of the clock, a section can end twice: each band is paid only once.
    String prizeName = Format::text("{0} {1}: {2}", cup.eventId(), int(section), band.lastRank);
    if (!claimTermPrize(cup.world, prizeName)) return;

    for (auto& prize : band.prizes) present(cup.world, prize, nameOf(cup.world, *prize), cause);
}

static int rankInFinal(const Championship& cup) {
    Knockout final = cup.final(cup.division());
    return final.rankOf(final.clubs.indexOf(kOwnClub));
}

// final_grade is the grade of the user's line-up for the final. Only who gets there has one.
static bool wasInFinal(const Championship& cup) { return cup.saved.final_grade != 0; }

// Called when the user is told how the final ended, or when the next championship begins: sooner, the prizes would tell him.
void payForFinal(Championship& cup) {
    if (wasInFinal(cup)) pay(cup, Final, rankInFinal(cup));
}

// ---- The end of each section

static String titleOf(const Championship& cup) {
    return Format::text(cup.isExtended ? "第{0}回エクストラ杯" : "第{0}回チャンピオンシップ", cup.saved.number + 1);
}

static void addToHistory(Championship& cup, const SSvSkitPvPCSInfo& end) {
    auto entry = New<TeamInfo::SSvTeamInfoHistoryPvPCSInfo>();
    entry->title = titleOf(cup);
    entry->division_info = cup.describe(cup.division());
    entry->last_phase = end.phase;
    entry->result_msg = end.result;
    if (end.result_type == Champion) entry->result_emblem_id = end.event_emblem_id;
    cup.world.ofAccount<SavedChampionship>().history.add(entry);
}

// Notes how a section has ended for the user. Whoever loses is out from now on.
static void noteResult(Championship& cup, Section section, ResultType type, const String& result) {
    auto news = cup.saved.news = New<SSvSkitPvPCSInfo>();
    news->event_emblem_id = kTrophyEmblem;
    news->result_type = type;
    news->phase = Championship::nameOf(section);
    news->result = result;
    if (type == Champion) news->result_final = cup.division().name;
    if (type == Out) cup.saved.lost_in = section;
    if (type != Through) addToHistory(cup, *news);
}

static void endQualifying(Championship& cup, Section section, int passes, int playoffPlaces) {
    if (!cup.isUserIn()) return;
    int rank = cup.ownRank(section);  // 0 if the user hasn't played
    if (rank) pay(cup, section, rank);
    if (!rank || rank > passes + playoffPlaces) noteResult(cup, section, Out, "敗退");
    else noteResult(cup, section, Through, rank <= passes ? "予選突破" : "プレーオフ進出");
}

// Keeps the user's line-up, so that his matches can be played again, whatever he does with his squad. Returns its grade, or 0
// when he is out. If the clock is put back, a tournament can begin twice: the better line-up plays, so that nobody falls back.
static int freezeLineUp(Championship& cup, Section tournament, int gradeBefore) {
    if (!cup.isUserIn()) return 0;
    auto club = cup.ownClub();
    auto deck = deckOf(*club, kActiveDeck);
    if (deck->team_grade < gradeBefore) return gradeBefore;
    keepLineUp(cup.world, cup.lineUpName(tournament), *club, *deck);
    return deck->team_grade;
}

static void endLastQualifying(Championship& cup) {
    endQualifying(cup, QualifyLast, cup.directPlaces(), cup.playoffPlaces());
    bool hasPlayoff = !cup.isExtended;
    if (hasPlayoff) cup.saved.playoff_grade = freezeLineUp(cup, Playoff, cup.saved.playoff_grade);
}

static void endPlayoff(Championship& cup) {
    if (cup.isExtended || !cup.isUserIn()) return;
    Knockout playoff = cup.playoff(cup.division());
    int team = playoff.clubs.indexOf(kOwnClub);
    bool isInFinalAlready = team < 0;
    if (isInFinalAlready) return;
    if (playoff.rankOf(team) <= Championship::kPassPlayoff) noteResult(cup, Playoff, Through, "決勝トーナメント進出");
    else noteResult(cup, Playoff, Out, "敗退");
}

// The winner of the first division. Users vote for clubs of no other.
static int championOf(const Championship& cup) {
    Knockout final = cup.final(cup.divisions()[0]);
    constexpr int kLastRound = 1, kOnlyMatch = 1;  // rounds count down
    return final.clubs[final.winnerOf(kLastRound, kOnlyMatch)];
}

static void noteVote(Championship& cup) {
    int winner = championOf(cup);
    auto champion = profileOf(cup.world, winner);
    auto news = cup.saved.vote_news = New<SSvSkitPvPCSFinalVoteResult>();
    news->tournament_title = cup.name();
    news->event_emblem_id = kTrophyEmblem;
    news->emblem_id = champion->emblem_id;
    news->team_name = champion->team_name;
    if (cup.saved.vote == winner) news->prize_cell_list = dialogCells({votePrize()});
}

void payForVote(Championship& cup) {
    if (!cup.saved.vote || cup.saved.vote != championOf(cup)) return;
    if (claimTermPrize(cup.world, Format::text("{0} vote", cup.eventId())))
        present(cup.world, votePrize(), nameOf(cup.world, *votePrize()), "応援したクラブが優勝しました。");
}

static void endFinal(Championship& cup) {
    if (cup.saved.vote) noteVote(cup);
    if (!cup.isUserIn()) return;
    int rank = rankInFinal(cup);
    noteResult(cup, Final, rank == 1 ? Champion : Out, bandOf(cup, Final, rank).name);
    ++cup.world.ofAccount<SavedChampionship>().finals;
}

// Undoes what was noted at the end of a section that now goes on. `section` is 0 for a step that ended none.
static void takeBack(Championship& cup, int section) {
    if (section == Final && cup.saved.vote) cup.saved.vote_news = nullptr;

    bool hadPart = cup.isUserIn() || cup.saved.lost_in == section;  // the user got through it, or lost in it
    if (!section || !hadPart) return;

    // Other news is about a section that is really over.
    auto& news = cup.saved.news;
    if (news && news->phase == Championship::nameOf(Section(section))) news = nullptr;
    cup.saved.lost_in = 0;
    auto& championships = cup.world.ofAccount<SavedChampionship>();
    if (section == Final) --championships.finals;
    championships.history = championships.history.where([&](auto& entry) { return entry->title != titleOf(cup); });
}

void settle(Championship& cup) {
    constexpr struct {
        int at;
        int section;  // the one that ends then; 0 when none does
        void (*step)(Championship&);
    } kSteps[] = {
        {Championship::kLastBegins, QualifyPre,
            [](Championship& cup) {
                constexpr int kNoPlayoff = 0;
                endQualifying(cup, QualifyPre, Championship::kPassPre, kNoPlayoff);
            }},
        {Championship::kPlayoffBegins, QualifyLast, endLastQualifying},
        {Championship::kPlayoffBegins + kDay, Playoff, endPlayoff},
        {Championship::kFinalRoundsBegin, 0,
            [](Championship& cup) { cup.saved.final_grade = freezeLineUp(cup, Final, cup.saved.final_grade); }},
        {Championship::kFinalEnds, Final, endFinal},
    };

    int& done = cup.saved.settled;  // how many steps have been taken

    // If the clock was ahead and has been put back, sections have ended too early.
    for (; done > 0 && cup.elapsed < kSteps[done - 1].at; --done) takeBack(cup, kSteps[done - 1].section);

    for (; done < int(std::size(kSteps)) && cup.elapsed >= kSteps[done].at; ++done) kSteps[done].step(cup);
}

// ---- At home

static int eventWithNews(World& world) {
    for (bool isExtended : {Championship::kWeekly, Championship::kExtended}) {
        Championship cup(world, isExtended);
        if (cup.saved.news) return cup.eventId();
    }
    return 0;
}

Ref<Common::SSvEventMenu> championshipEvent(World& world) {
    // In the order of Section.
    constexpr int kTypes[] = {GameDef::BATTLE_EVENT_TYPE_PVP_CS_QUALIFY, GameDef::BATTLE_EVENT_TYPE_PVP_CS_QUALIFY_LAST,
        GameDef::BATTLE_EVENT_TYPE_PVP_CS_FINAL, GameDef::BATTLE_EVENT_TYPE_PVP_CS_ENTRY,
        GameDef::BATTLE_EVENT_TYPE_PVP_CS_PLAYOFF};

    Championship cup(world, Championship::kWeekly);
    auto info = cup.info();
    auto menu = New<Common::SSvEventMenu>();
    menu->view_type = GameDef::EVENT_MENU_VIEW_TYPE_BATTLE_EVENT;
    menu->event_type = kTypes[info->section_type - QualifyPre];
    menu->event_id = info->event_id;
    menu->topic_type = cup.isOver() ? GameDef::EVENT_MENU_TOPIC_COLOR_BLUE : GameDef::EVENT_MENU_TOPIC_COLOR_RED;
    menu->topic_text = cup.isOver() ? "結果発表" : "開催中";

    menu->info_text = cup.isOver() ? info->remain_time_state : info->section_name;
    menu->banner_img = info->banner_img_name;

    menu->term_end_ts = info->section_fin_tm;
    menu->pvpcs_view_event_id = eventWithNews(world);
    return menu;
}

// As long as the news of a final hasn't been told, a finalist is asked whether he wants to watch his last match first.
void offerToWatch(World& world, Common::HomeResponse& home) {
    home.pvpcs_view_event_id = eventWithNews(world);
    if (!home.pvpcs_view_event_id) return;
    Championship cup = Championship::of(world, home.pvpcs_view_event_id);
    if (!cup.isOver() || !wasInFinal(cup)) return;
    home.pvpcs_result_watch_info = New<SSvPvPCSResultWatchInfo>();
    home.pvpcs_result_watch_info->event_id = cup.eventId();
    home.pvpcs_result_watch_info->is_extend = cup.isExtended;
    home.pvpcs_result_dialog_title = cup.name();
    home.pvpcs_result_dialog_msg = "決勝トーナメントが終わりました。結果の前に試合を見ますか？";
}

// Home tells everybody when the entry opens, and those who are in the final when that begins.
static void announce(World& world, Common::HomeResponse& home) {
    Championship cup(world, Championship::kWeekly);
    bool isFinal = cup.section() == Final && cup.isUserIn() && !cup.isOver();
    auto event = championshipEvent(world);
    int newsId = eventIdOf(cup.saved.number, event->event_type);
    bool isOfInterest = cup.section() == EntryPeriod || isFinal;
    if (!isOfInterest || !isEventNews(world, newsId)) return;

    // The event ends with the section that is on now, so finalists get the end of the championship instead. While clubs enter, no
    // end is shown: people would take that of the championship for that of the entries.
    auto notice = noticeOf(*event, newsId);
    notice->event_end_ts = isFinal ? cup.timeOf(Championship::kFinalEnds) : 0;
    notice->img_name = "banner_championship_tall.png";
    notice->window_type = GameDef::EVENT_NOTICE_DIALOG_WINDOW_TYPE_LONG;
    home.event_notice_dialog_list.add(notice);
}

static void showAtHome(World& world, Common::HomeResponse& home) {
    offerToWatch(world, home);
    announce(world, home);
}

FEATURE(.showAtHome = showAtHome)

}  // namespace sandbox
