#include "sandbox/server/rules/Championship.h"

#include "engine/Format.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/EventTerms.h"
#include "sandbox/server/rules/Presents.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Rivals.h"
#include "sandbox/server/rules/SideSquad.h"
#include "sandbox/server/rules/Teams.h"
#include "sandbox/server/rules/TermRecord.h"

#include <cmath>

namespace sandbox {

using namespace Palvo::HttpRequest;

// Each week has ten ids of events. The first ones are for the championship, those from kExtendedId on for the extended one.
constexpr int kFirstEventId = 2'000'000, kIdsOfAWeek = 10, kExtendedId = 5;
constexpr int kPreClubs = 10;        // in a table of the first qualifying section
constexpr int kLastClubs = kRivals;  // in a table of the last one
static_assert(kPreClubs > Championship::kMatches && kLastClubs > 2 * Championship::kMatches, "nobody is met twice");
constexpr int kPlayoffRoundTime = 3 * kHour;
constexpr int kRare = 4;  // stars that make a player count as a rare one
// A new account finds the extended one in its final, so that there is something to watch from the first day.
constexpr int kExtendedLead = Championship::kFinalRoundsBegin + 2 * Championship::kRoundTime + kHour;

constexpr Division kDivisions[] = {
    // id, name, grade, that of its best clubs, trophy, highest score of a team, most stars, for newcomers only
    {1, "プラチナクラス", 19, 24, ItemDef::TROPHY_PLATINUM},
    {2, "ゴールドクラス", 17, 21, ItemDef::TROPHY_GOLD, 70'000},
    {3, "シルバークラス", 15, 18, ItemDef::TROPHY_SILVER, 62'000},
    {4, "ブロンズクラス", 12, 14, ItemDef::TROPHY_BRONZE, 50'000, 0, true},
};
constexpr Division kExtendedDivisions[] = {
    {5, "オープンクラス", 17, 17, ItemDef::TROPHY_GOLD},
    {6, "チャレンジクラス", 14, 14, ItemDef::TROPHY_SILVER, 62'000, 3},
};

// ---- The calendar

Ref<Edition> newEdition(int number) {
    auto edition = New<Edition>();
    edition->number = number;
    edition->reaches_limits = 1;  // its best clubs are as strong as their division allows; those of an older version were not
    edition->pre = New<QualifyingRow>();
    edition->last = New<QualifyingRow>();
    edition->pre->club = edition->last->club = kOwnClub;
    return edition;
}

static SavedChampionship& savedOf(World& world) {
    return world.ofAccount<SavedChampionship>([](World& world, SavedChampionship& saved) {
        saved.began = std::floor(world.now());
        saved.main = newEdition(0);
        saved.extended = newEdition(0);
    });
}

// How long ago the account's first championship began, in seconds.
static double ageOfFirst(World& world, bool isExtended) {
    return ageOf(savedOf(world).began, world.now() + (isExtended ? kExtendedLead : 0));
}

// Empties the record for a new edition, but for the news of the last one, which the user may not have heard yet.
static void beginEdition(World&, Edition& edition) {
    auto emptied = newEdition(edition.number);
    emptied->news = edition.news;
    emptied->vote_news = edition.vote_news;
    copySameFields(*emptied, edition);
}

template <bool isExtended>
static void endEdition(World& world, Edition& edition) {
    Championship over(world, isExtended, edition, Championship::kWeek);  // as it stands after its week
    settle(over);
    payForFinal(over);  // for a user who hasn't been told how it ended, and so hasn't been paid
    payForVote(over);
}

constexpr double kNotKnownYet = 0;  // stands for the elapsed time until the constructor has found it out

Championship::Championship(World& world, bool isExtended)
    : Championship(world, isExtended, *(isExtended ? savedOf(world).extended : savedOf(world).main), kNotKnownYet) {
    constexpr TermRecord<Edition> kRecord = {"championship", &Edition::number, beginEdition, endEdition<kWeekly>};
    constexpr TermRecord<Edition> kExtendedRecord = {
        "extended championship", &Edition::number, beginEdition, endEdition<kExtended>};

    // First the edition that the user was in last, before enterTerm() puts it away. It stays as it is if it is still to come: the
    // clock was ahead then.
    double age = ageOfFirst(world, isExtended);
    elapsed = age - double(saved.number) * kWeek;
    if (elapsed >= 0) settle(*this);

    // Then the current one.
    enterTerm(world, saved, int(age / kWeek), isExtended ? kExtendedRecord : kRecord);
    elapsed = std::fmod(age, kWeek);
    settle(*this);
}

bool Championship::isExtendedEvent(int eventId) { return eventId % kIdsOfAWeek >= kExtendedId; }

Championship Championship::of(World& world, int eventId) {
    Championship current(world, isExtendedEvent(eventId));
    if (!current.isOf(eventId)) refuse("PVPCS_OUT_OF_TERM", "この大会は終了しました。");
    return current;
}

int Championship::eventId() const { return kFirstEventId + saved.number * kIdsOfAWeek + (isExtended ? kExtendedId : 0); }

Section Championship::section() const {
    constexpr Section kByDay[] = {EntryPeriod, QualifyPre, QualifyLast, Playoff};
    size_t day = size_t(elapsed / kDay);
    if (day >= std::size(kByDay)) return Final;
    bool lacksPlayoff = isExtended && kByDay[day] == Playoff;
    return lacksPlayoff ? Final : kByDay[day];
}

const char* Championship::nameOf(Section section) {
    constexpr const char* kNames[] = {"一次予選", "最終予選", "決勝トーナメント", "エントリー期間", "プレーオフ"};
    return kNames[section - QualifyPre];
}

// ---- Clubs

std::span<const Division> Championship::divisions() const {
    if (isExtended) return kExtendedDivisions;
    return kDivisions;
}

const Division& Championship::division(int id) const {
    int wanted = id ? id : saved.division;
    if (!wanted) return divisions()[0];
    for (auto& one : divisions())
        if (one.id == wanted) return one;
    refuse("DATA_NOT_EXIST", "このクラスは見つかりませんでした。");
}

void count(QualifyingRow& row, int goals, int conceded) {
    if (goals > conceded) ++row.win;
    else if (goals < conceded) ++row.lose;
    else ++row.draw;
    row.goals += goals;
    row.conceded += conceded;
}

static Ref<QualifyingMatch> ownMatch(const QualifyingRow& own, int club) {
    auto* match = own.matches.find([club](auto& one) { return one->club == club; });
    return match ? *match : nullptr;
}

Array<Ref<QualifyingRow>> Championship::table(Section qualifying, const Division& division, int group) const {
    // The other clubs play their first match when the section begins, and the rest at even intervals through its day.
    double begins = qualifying == QualifyPre ? kPreBegins : kLastBegins;
    int matches = std::clamp(1 + int(std::floor((elapsed - begins) / kDay * kMatches)), 0, kMatches);
    double lastMatch = begins + double(matches - 1) * kDay / kMatches;

    // The user's club stands in the table of each section that it has reached.
    bool hasReached = qualifying == QualifyPre || saved.lost_in != QualifyPre;
    bool hasOwn = saved.division == division.id && group == 0 && hasReached;

    uint64_t seed = uint64_t(seedOf(eventId(), division, group)) * 10 + qualifying;
    int others = (qualifying == QualifyPre ? kPreClubs : kLastClubs) - (hasOwn ? 1 : 0);

    // In a championship that an older version began, the best clubs are weaker.
    int lowest = division.grade - 3;
    int highest = saved.reaches_limits ? division.bestGrade : division.grade;
    int average = (lowest + highest + 1) / 2;  // rounded up

    auto rows = drawRivals(seed, others, lowest, highest).map([&](int club) {
        Luck luck(seed * 100'000 + uint64_t(club));
        auto row = New<QualifyingRow>();
        auto against = hasOwn ? ownMatch(own(qualifying), club) : nullptr;

        row->club = club;
        for (int i = 0; i < matches; ++i) {
            // Drawn for the match against the user as well, or its other results would change once that has been played.
            int moreGoals = luck.between(0, 3);
            int fewerGoals = luck.between(0, moreGoals);
            bool wins = luck.beats(gradeOfRival(club), average);

            // If the user has met this club, that was its first match.
            if (i == 0 && against) count(*row, against->conceded, against->goals);
            else if (wins) count(*row, moreGoals, fewerGoals);
            else count(*row, fewerGoals, moreGoals);
        }

        row->played_at = timeOf(lastMatch);
        return row;
    });

    if (hasOwn) rows.insert(0, &own(qualifying));  // in front: among equals, the user's club stands first

    // Who hasn't played stands below all others, also below who has only lost.
    auto merit = [](const QualifyingRow& row) {
        return std::tuple(matchesOf(row) > 0, pointsOf(row), row.goals - row.conceded, row.goals);
    };
    return rows.sorted([&](auto& a, auto& b) { return merit(*a) > merit(*b); });
}

// The clubs in the order of their places in a bracket, in which the best meet as late as possible.
static Array<int> bracketOf(const Array<int>& byRank) {
    Array<int> places = {0};
    while (places.size() < byRank.size()) {
        Array<int> doubled(0);
        for (int place : places) doubled.addAll({place, 2 * places.size() - 1 - place});  // the best meets the weakest
        places = doubled;
    }
    return places.map([&](int place) { return byRank[place]; });
}

Knockout Championship::playoff(const Division& division, int group) const {
    auto clubs = table(QualifyLast, division, group).map([](auto& row) { return row->club; });

    // The best are in the final already; the next ones play for its last places.
    int* first = clubs.begin() + directPlaces();
    Array<int> entrants(first, first + kClubs);

    int played = int(std::clamp((elapsed - kPlayoffBegins) / kPlayoffRoundTime, 0., double(kRounds)));
    return {.clubs = bracketOf(entrants),
        .seed = seedOf(playoffEventId(), division, group),
        .played = played,
        .ownGrade = saved.playoff_grade,
        .ownLineUp = lineUpName(Playoff)};
}

Knockout Championship::final(const Division& division, int group) const {
    auto clubs = table(QualifyLast, division, group).map([](auto& row) { return row->club; });
    clubs.resize(directPlaces());
    if (!isExtended) {
        Knockout before = playoff(division, group);
        for (int team = 0; team < before.clubs.size(); ++team)
            if (before.rankOf(team) <= kPassPlayoff) clubs.add(before.clubs[team]);
    }

    // Its first round is played as soon as it begins, while the play-off leaves time before each.
    int played = int(std::clamp(1 + (elapsed - kFinalRoundsBegin) / kRoundTime, 0., double(kRounds)));
    return {.clubs = bracketOf(clubs),
        .seed = seedOf(eventId(), division, group),
        .played = played,
        .ownGrade = saved.final_grade,
        .ownLineUp = lineUpName(Final)};
}

// ---- The user

Section Championship::qualifyingSection() const {
    return elapsed < kLastBegins || saved.lost_in == QualifyPre ? QualifyPre : QualifyLast;
}

int Championship::ownRank(Section qualifying) const {
    if (!matchesOf(own(qualifying))) return 0;
    return 1 + table(qualifying, division()).map([](auto& row) { return row->club; }).indexOf(kOwnClub);
}

String Championship::lineUpName(Section tournament) const {
    return Format::text("{0} {1}", isExtended ? "extended" : "championship", tournament == Final ? "final" : "play-off");
}

Ref<Career> Championship::ownClub() const {
    auto& registered = world.ofAccount<SavedFinalSquad>();
    return registered.edited_for == eventId() ? asClub(world, *registered.squad) : Ref<Career>(&world.career());
}

enum LimitType { Fits, Over, Closed };

Ref<SSvPvPCSLimitOverInfo> Championship::check(
    const Division& division, const Career& club, const SSvTeamDeckData& deck, const SSvTeamDeckData* before) const {
    auto limits = New<SSvPvPCSLimitOverInfo>();
    auto addLimit = [&](const char* title, int most, auto valueOf) {
        if (!most) return;
        int value = valueOf(deck);
        auto detail = New<SSvPvPCSLimitOverDetailInfo>();
        detail->title = title;
        detail->value = Format::text("{0:N0} / {1:N0}", value, most);
        limits->detail_list.add(detail);
        if (value > most && (!before || value > valueOf(*before))) limits->type = Over;
    };

    addLimit("チーム総合力", division.mostScore, [](auto& deck) { return deck.team_grade_score; });
    addLimit("★4以上の先発選手", division.mostStars, [&](auto& deck) {
        int rarePlayers = 0;
        for (int i = 0; i < kStarters; ++i) {
            auto player = memberOf(club, deck.player_uid_list.get(i));
            if (player && player->rarity >= kRare) ++rarePlayers;
        }
        return rarePlayers;
    });

    limits->title = limits->type == Over ? "参加条件を満たしていません" : "";
    limits->msg =
        limits->type == Over ? "編成がこのクラスの制限を超えています。選手を入れ替えてください。" : "この編成で参加できます。";

    // Who has been in a final is no newcomer, and can't enter. Who entered before his first final plays on.
    if (division.isForNewcomers && section() == EntryPeriod && savedOf(world).finals) {
        limits->type = Closed;
        limits->msg = "決勝トーナメントに出場したことのあるクラブは参加できません。";
    }
    return limits;
}

void Championship::require(
    const Division& division, const Career& club, const SSvTeamDeckData& deck, const SSvTeamDeckData* before) const {
    auto limits = check(division, club, deck, before);
    if (limits->type == Closed) refuse("PVPCS_ENTRY_POWER_LIMIT_OVER_MAX", limits->msg);
    if (limits->type == Fits) return;
    auto values = limits->detail_list.map([&](auto& limit) { return world.say("{0} {1}", limit->title, limit->value); });
    refuse("PVPCS_ENTRY_POWER_LIMIT_OVER_MAX", world.sentence(limits->msg, String::join("\n", values)));
}

// ---- For replies

Ref<SSvPvPCSDivisionInfo> Championship::describe(const Division& division) const {
    constexpr int kIcons[] = {5, 4, 3, 2, 7, 6};  // the number of each division's picture
    auto info = New<SSvPvPCSDivisionInfo>();
    info->id = division.id;
    info->name = division.name;
    info->img_name = Format::text("icon_division{0:D2}", kIcons[division.id - 1]);

    info->limit_msg = "制限なし";
    if (division.mostScore) info->limit_msg = Format::text("総合力{0:N0}以下", division.mostScore);
    if (division.mostStars) info->limit_msg = Format::text("総合力{0:N0}以下・レア選手の人数制限あり", division.mostScore);
    return info;
}

void Championship::tellTime(SSvPvPCSInfo& info) const {
    auto countDownTo = [&](double end, const char* words, const char* state) {
        info.section_fin_tm = timeOf(end);
        info.remain_time_state = words;
        info.section_state_msg = state;
    };

    double dayEnds = (std::floor(elapsed / kDay) + 1) * kDay;

    if (section() == EntryPeriod) return countDownTo(dayEnds, "受付終了まで", "エントリー受付中！");
    if (section() == QualifyPre || section() == QualifyLast) return countDownTo(dayEnds, "予選終了まで", "予選開催中！");
    if (isVoteTerm()) {
        const char* state = isExtended ? "出場クラブが出そろいました！" : "優勝クラブを予想して応援しよう！";
        return countDownTo(kFinalRoundsBegin, "開幕まで", state);
    }
    if (isOver()) return countDownTo(kWeek, "次の大会まで", "大会は終了しました。");

    // The last round of the play-off is played before its day ends.
    int played = (section() == Playoff ? playoff(division()) : final(division())).played;
    if (played == kRounds) return countDownTo(dayEnds, "開幕まで", "");

    info.cur_round_idx = kRounds - played;  // the last round is 1

    // The play-off leaves time before its first round, the final doesn't.
    int nextRound =
        section() == Playoff ? kPlayoffBegins + (played + 1) * kPlayoffRoundTime : kFinalRoundsBegin + played * kRoundTime;
    countDownTo(nextRound, "次の試合まで", "トーナメント開催中！");
}

// Says where the user went out. It stands below the name of the section that is on now, which he has never reached.
static const char* exitFrom(Section section) {
    if (section == QualifyPre) return "一次予選で敗退";
    return section == QualifyLast ? "最終予選で敗退" : "プレーオフで敗退";
}

void Championship::tellStanding(SSvPvPCSInfo& info) const {
    enum Colour { Up = 1, Down, Out = 4 };  // by the client's numbers
    auto showVerdict = [&](Colour colour, const char* words) {
        info.state_color_type = colour;
        info.own_state_msg = words;
    };

    info.division_info = describe(division());
    info.entered_division_id = saved.division;

    if (section() == EntryPeriod) return showVerdict(Up, "エントリー済み");

    info.flag_entry = 1;  // not before: it also opens the page of the ranking, which only begins now
    info.lose_section_type = saved.lost_in;
    info.remain_match_num = kMatches - matchesOf(own(qualifyingSection()));

    int rank = ownRank(qualifyingSection());
    bool wentOutEarlier = saved.lost_in && saved.lost_in != section();
    info.cur_rank = wentOutEarlier ? 0 : rank;
    bool skipsPlayoff = section() == Playoff && rank <= directPlaces();
    if (wentOutEarlier || skipsPlayoff) info.entered_group_idx = kNoGroup;

    if (wentOutEarlier) showVerdict(Out, exitFrom(Section(saved.lost_in)));
    else if (saved.lost_in) showVerdict(Out, "敗退");
    else if (isOver()) showVerdict(Up, "優勝！");
    else if (section() == Playoff && !skipsPlayoff) showVerdict(Up, "プレーオフ進出");
    else if (section() != qualifyingSection()) showVerdict(Up, "予選突破");
    else if (rank && rank <= (section() == QualifyPre ? kPassPre : directPlaces())) showVerdict(Up, "予選突破圏内");
    else if (rank && section() == QualifyLast && rank <= directPlaces() + playoffPlaces()) showVerdict(Up, "プレーオフ圏内");
    else if (rank) showVerdict(Down, "敗退圏内");
}

Ref<SSvPvPCSInfo> Championship::info() const {
    auto info = New<SSvPvPCSInfo>();
    info->event_id = section() == Playoff ? playoffEventId() : eventId();
    info->cs_name = name();
    info->cs_name_short = shortName();
    info->section_type = section();
    info->section_name = nameOf(section());
    info->last_cs_name = nameOf(qualifyingSection());
    info->view_qualify_res_section_type = qualifyingSection();
    info->view_qualify_res_event_id = eventId();

    info->notice_url = "championship";
    info->banner_img_name = isExtended ? "banner_championship_extra" : "banner_championship";
    info->is_visible_vote_button = section() == Final || saved.vote_news;
    info->str_vote_button = isVoteTerm() ? "優勝クラブを応援する" : "応援の結果を見る";

    info->entered_caption = "エントリー完了";
    info->entered_msg = "予選の開始をお待ちください。";
    tellTime(*info);
    if (saved.division) tellStanding(*info);

    auto deck = deckOf(world.career(), kActiveDeck);
    info->cur_team_power = deck->team_grade_score;
    info->cur_team_evaluation = deck->t_evals;
    info->flag_graph_change = graphTypeOf(deck->team_grade_score);
    for (auto& division : divisions()) {
        auto entry = New<SSvPvPCSEntryDivisionInfo>();
        entry->division_info = describe(division);

        // Without the player whom the champion signs: this list has no cards of people.
        entry->victory_reward_list =
            prizesByRank(*this, Final, division)[0].prizes.where([](auto& prize) { return !isPerson(*prize); });

        entry->limit_count_msg = division.isForNewcomers ? "決勝未経験のクラブ限定" : "";
        entry->limit_over_info = check(division, world.career(), *deck);
        info->entry_division_info.add(entry);
    }
    return info;
}

Array<int64_t> playersInFinal(World& world) {
    auto& registered = world.ofAccount<SavedFinalSquad>();
    if (!registered.edited_for) return Array<int64_t>(0);
    Edition& latest = *savedOf(world).main;
    // Nothing is settled here: the second career asks as well, and its club would be taken for the one that takes part.
    Championship cup(world, Championship::kWeekly, latest,
        ageOfFirst(world, Championship::kWeekly) - double(latest.number) * Championship::kWeek);
    bool isOn = registered.edited_for == cup.eventId() && !cup.isOver();
    return isOn ? registered.squad->decks[0]->player_uid_list : Array<int64_t>(0);
}

}  // namespace sandbox
