/*
 * Turns a played match into the records that are reported of it. tellResult leads: it converts the
 * event log into history, scorers and knocks, then works out each team's numbers and player
 * ratings, and last picks the best player from those ratings. Nothing here changes the Play.
 * Players are known by their index in a side's player_list, while teams, phases and positions are
 * counted from 1 in the records. detailOf stands apart, since it needs nothing but the two
 * tallies.
 */
#include "sandbox/matches/Results.h"

#include "api/MatchTeam.h"
#include "api/Replay.h"
#include "sandbox/matches/Play.h"

namespace sandbox::matches {

using namespace Palvo::HttpRequest;

namespace {

// Adding a half before the cut rounds to the nearest number: 5 of 8 is 62.5 and gives 63. Two
// shares of one whole may therefore add up to 101, as 63 and 38 do here. With nothing to divide
// by, the result is 0.
int percent(float part, float whole) { return whole > 0 ? int(part * 100 / whole + .5f) : 0; }

constexpr int kSolid = 58;  // a rating of 5.8; below it nobody is praised for ordinary work, such as a few good passes

// A row fits when both the count and the rating reach their limits. Rows for the same count have
// to go from high to low, or one goal would hide a hat-trick.
struct Mention {
    int Deeds::*what;
    int least;
    const char* text;
    int from = 0;  // the rating below which nothing is said of it
};

// The first row that fits is said of a player. If none does, he gets one of kRemarks.
constexpr Mention kMentions[] = {
    {&Deeds::redCards, 1, "退場でチームを苦しめた"},
    {&Deeds::goals, 3, "ハットトリックの大活躍"},
    {&Deeds::goals, 2, "2得点の活躍を見せた"},
    {&Deeds::goals, 1, "ゴールを決めて沸かせた"},
    {&Deeds::assists, 1, "アシストで得点を生んだ"},
    {&Deeds::saves, 4, "好セーブを連発した"},
    {&Deeds::cleanSheets, 1, "無失点に貢献した"},
    {&Deeds::saves, 1, "ゴール前でシュートを防いだ", kSolid},
    {&Deeds::shots, 3, "積極的にゴールを狙った", kSolid},
    {&Deeds::dribbles, 2, "ドリブルで相手をかわした", kSolid},
    {&Deeds::ballsWon, 3, "何度もボールを奪った", kSolid},
    {&Deeds::passes, 6, "正確なパスで組み立てた", kSolid},
};

struct Remark {
    int from;  // the rating that earns it
    const char* text;
};

// Sorted from the highest rating down. The row for 0 has to stay last, because it ends the search
// in remarkOnPlayer, which has no other limit and so needs a rating of at least 0.
constexpr Remark kRemarks[] = {
    {75, "圧巻のプレーで支配した"},
    {66, "勝負どころで光った"},
    {kSolid, "堅実に役割を果たした"},
    {53, "苦しむ場面もあった"},
    {0, "本来の力を出せなかった"},
};

const char* remarkOnPlayer(const Deeds& deeds, int rating, bool cameLate) {
    for (const Mention& mention : kMentions)
        if (deeds.*mention.what >= mention.least && rating >= mention.from) return mention.text;
    // Asked after the mentions, so a late substitute who scores is still praised for his goal.
    if (cameLate) return "終盤からの出場だった";

    // A rating of 60 passes over 75 and 66 and stops at kSolid.
    const Remark* row = kRemarks;
    while (row->from > rating) ++row;
    return row->text;
}

// The first sentence that fits. After a shoot-out the match itself was a draw, also for the team that won.
const char* remarkOnTeam(const Tally& mine, const Tally& theirs) {
    int lead = mine.goals - theirs.goals;
    bool shotMore = mine.shots > theirs.shots;

    struct Row {
        bool fits;
        const char* text;
    };
    // Each row may rely on those above it having failed: below the draws, the lead can only be
    // negative. A 3-1 win with fewer shots fails the first five rows and gets the sixth.
    const Row rows[] = {
        {lead >= 4, "相手を寄せつけず、大勝した"},
        {lead >= 2 && theirs.goals == 0, "攻守に隙がなく、快勝した"},
        {lead == 1 && theirs.goals == 0, "虎の子の一点を守りきった"},
        {lead > 0 && theirs.goals >= 2, "点の取り合いを制した"},
        {lead > 0 && shotMore, "主導権を握り、勝利をつかんだ"},
        {lead > 0, "好機を逃さず、勝利をつかんだ"},

        {lead == 0 && mine.goals == 0, "最後まで一点が遠かった"},
        {lead == 0 && mine.goals >= 2, "互いに点を取り合った"},
        {lead == 0, "互いに譲らぬ内容だった"},

        {lead <= -4, "力の差を見せつけられた"},
        {lead == -1 && mine.goals == 0, "一点に泣いた"},
        {lead == -1 && mine.goals >= 2, "点を取っても、あと一歩及ばなかった"},
        {shotMore, "攻めながらも、勝利に届かなかった"},
        {mine.goals == 0, "相手ゴールを割れなかった"},
        {true, "相手の攻撃を止められなかった"},
    };
    // The last row fits every match, so there is always a row to read from.
    return std::ranges::find_if(rows, &Row::fits)->text;
}

// Added time counts as the last minute. A shoot-out has no events.
int minuteOf(const Event& event) {
    constexpr int kBegins[] = {0, 45, 90, 105, 120};  // the minute in which each phase begins, and the last one ends
    // The phase picks its first minute and its cap. Ten minutes into the second half is 45 + 10 =
    // 55, whereas 47 minutes into the first half is cut to 45.
    return std::min(kBegins[event.phase] + int(event.clock / kClockOfMinute), kBegins[event.phase + 1]);
}

// Whether he came on shortly before the end of the match or, if there was any, of extra time.
bool cameLate(const Play& play, int team, int player) {
    constexpr int kLate = 15;  // minutes before the end
    // He came late from minute 75 on, or from minute 105 on once the match has gone past the
    // second half.
    int end = play.stage.phase() <= MTC_MATCH_PHASE_2ND_HALF ? 90 : 120;
    auto isHisEntry = [&](const Event& event) {
        return event.type == Event::On && event.team == team && event.player == player && minuteOf(event) >= end - kLate;
    };
    return std::ranges::any_of(play.events, isHisEntry);
}

Array<Ref<SSvMatchResultHistory>> historyOf(const Play& play, const Side* const (&sides)[2]) {
    Array<Ref<SSvMatchResultHistory>> history(0);
    for (const Event& event : play.events) {
        auto made = New<SSvMatchResultHistory>();  // counts teams and phases from 1
        made->team_side = event.team + 1;
        made->type = event.type;
        made->phase = event.phase + 1;
        made->time = minuteOf(event);
        // This holds only while the match numbers its players in the order of player_list.
        made->name = sides[event.team]->info->player_list[event.player]->edit_info->name;
        history.add(made);
    }
    return history;
}

// Takes both tallies, since possession is a share of the frames of both teams and the remark
// compares the two.
Ref<SSvMatchResultTeamStats> statsOf(const Tally (&tallies)[2], int team) {
    const Tally& tally = tallies[team];
    auto made = New<SSvMatchResultTeamStats>();

    made->goal = tally.goals;
    made->goal_pk = tally.shootOut;
    made->shoot = tally.shots;
    made->shoot_on_goal = tally.onTarget;
    made->ck = tally.corners;
    made->fk = tally.freeKicks;
    made->foul = tally.fouls;
    made->offside = tally.offsides;
    made->yellow = tally.yellow;
    made->red = tally.red;

    made->posession = percent(tally.frames, tallies[0].frames + tallies[1].frames);
    made->pass_success = percent(tally.arrived, tally.passes);

    made->comment = remarkOnTeam(tally, tallies[1 - team]);
    return made;
}

Array<Ref<SSvMatchResultPlayerScore>> scoresOf(const Play& play, int team, const Side& side) {
    Array<Ref<SSvMatchResultPlayerScore>> scores(0);
    constexpr int kMost = 20;  // `play` knows no more players
    for (int i = 0; i < std::min(side.info->player_list.size(), kMost); ++i) {
        // Those who stayed on the bench get no entry, so a place in `scores` is not a place in
        // player_list.
        if (!play.hasPlayed(team, i)) continue;
        auto made = New<SSvMatchResultPlayerScore>();
        const SMpPlayerInfo& player = *side.info->player_list[i];
        made->pos_id = player.edit_info->pos_detail;
        made->name = player.edit_info->name;
        made->score = play.ratingOf(team, i);
        made->comment = remarkOnPlayer(play.deedsOf(team, i), made->score, cameLate(play, team, i));
        // Keeps the place in player_list, counted from 1, which bestOf needs to find the player
        // again.
        made->pos_idx = i + 1;
        scores.add(made);
    }
    return scores;
}

// Needs the scores of both teams to be filled in already, with at least one player among them.
Ref<SSvMatchResultMOMPlayer> bestOf(const Match& match, const Side* const (&sides)[2]) {
    const SSvMatchResultPlayerScore* best = nullptr;
    int side = 0;

    // Only a higher rating displaces the best so far. Among equals the first team goes first, and
    // within a team the one listed earlier.
    for (int team : {0, 1})
        for (const auto& score : match.scores[team])
            if (!best || score->score > best->score) {
                best = score.get();
                side = team;
            }

    auto made = New<SSvMatchResultMOMPlayer>();
    made->team_side = side + 1;
    made->pos_id = best->pos_id;
    made->name = best->name;
    made->pos_idx = best->pos_idx;
    made->synonym_id = sides[side]->info->player_list[best->pos_idx - 1]->synonym_id;
    return made;
}

}  // namespace

// Has the same counts and rounding as statsOf, but neither the shoot-out nor a remark.
Ref<SMpMatchIntervalDetail> detailOf(const Tally (&tallies)[2], int team) {
    const Tally& tally = tallies[team];
    auto made = New<SMpMatchIntervalDetail>();
    made->score = tally.goals;
    made->bal_pssn = percent(tally.frames, tallies[0].frames + tallies[1].frames);
    made->pas_scs = percent(tally.arrived, tally.passes);
    made->sht_all = tally.shots;
    made->sht_on_tgt = tally.onTarget;
    made->fre_kck = tally.freeKicks;
    made->cnr_kck = tally.corners;
    made->foul = tally.fouls;
    made->offside = tally.offsides;
    made->card_y = tally.yellow;
    made->card_r = tally.red;
    return made;
}

void tellResult(Match& match, const Play& play, const Side* const (&sides)[2]) {
    constexpr int kShootOut = 5;  // phases count from 1 here, and the kicks of both teams are one phase
    // The away team's kicks have a phase one above the home team's, so the cap brings both to the
    // same number.
    match.lastPhase = std::min(play.stage.phase() + 1, kShootOut);
    match.history = historyOf(play, sides);

    // These lists are added to and not cleared first. A second yellow card is logged as a yellow
    // and a red, so that player is noted both as booked and as sent off.
    for (const Event& event : play.events) {
        if (event.type == Event::Goal) match.scorers.push_back({event.team, event.player, event.assist});
        if (event.type == Event::Injury) match.knocks.push_back({Knock::Hurt, event.team, event.player});
        if (event.type == Event::Yellow) match.knocks.push_back({Knock::Booked, event.team, event.player});
        if (event.type == Event::Red) match.knocks.push_back({Knock::SentOff, event.team, event.player});
    }

    for (int team : {0, 1}) {
        match.goals[team] = play.tallies[team].goals;
        match.shootOut[team] = play.tallies[team].shootOut;
        match.stats[team] = statsOf(play.tallies, team);
        match.scores[team] = scoresOf(play, team, *sides[team]);
    }

    // Has to come after the loop, because it reads the scores filled in there.
    match.best = bestOf(match, sides);
}

}  // namespace sandbox::matches
