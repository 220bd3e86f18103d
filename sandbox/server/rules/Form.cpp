#include "sandbox/server/rules/Form.h"

#include "api/SavedForm.h"
#include "sandbox/matches/Dice.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/Feature.h"
#include "sandbox/server/rules/Abilities.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Deeds.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Photo.h"
#include "sandbox/server/rules/Players.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using matches::Dice, matches::Knock;

// Matches and weeks go by for the squad, for those in a storage, and for the photo players who are in no slot.
static Array<Ref<SSvPlayerDetail>> everybody(World& world) {
    auto all = playersOf(world.career());
    if (world.mode() == Mode::Main) all.addAll(photosOf(world).players);  // the second career has none
    return all;
}

// A ban is served by missing a match, and wipes out the cards that led to it.
static void takeKnocks(World& world, const Played& played) {
    constexpr int kLongest = 3;  // weeks; the one that is about to end counts
    constexpr int kFirstWeeks = 3, kMostBookings = 5;

    for (auto& player : everybody(world))
        if (player->sus_match) player->sus_match = player->y_card = player->r_card = 0;

    // A new club recovers from everything in its first weeks: its owner is still learning to line up a team.
    if (world.mode() == Mode::Main && world.career().seasons.empty() && world.career().week < kFirstWeeks) return;

    float spared = float(gainFromManager(world.master(), *played.result->deck, CoachEffect::Health)) / 100;
    Dice dice(uint64_t(played.result->match_log_uid));
    int weeks = 1 + int(played.result->match_log_uid % kLongest);  // for all who are hurt in this match

    for (auto& knock : played.match.knocks) {
        if (knock.team != played.own) continue;
        SSvPlayerDetail& player = *world.player(played.result->deck->player_uid_list[knock.player]);

        if (knock.kind == Knock::Hurt) {
            player.inj_week = dice.happens(spared) ? 0 : weeks;
        } else if (knock.kind == Knock::SentOff) {
            player.sus_match = player.r_card = 1;
        } else {
            ++player.y_card;
            if (player.y_card >= kMostBookings) player.sus_match = 1;
        }
    }
}

static void recover(World& world, Deed deed, int) {
    if (deed != Deed::FinishedWeek) return;
    for (auto& player : everybody(world)) player->inj_week = std::max(0, player->inj_week - 1);
}

static void changeConditions(World& world, const Played& played) {
    constexpr float kChance = .3f;  // to get better, and as much to get worse
    float spared = float(gainFromManager(world.master(), *played.result->deck, CoachEffect::Form)) / 100;
    Dice dice(~uint64_t(played.result->match_log_uid));  // other numbers than in takeKnocks()
    for (auto& player : world.career().players) {
        bool getsWorse = dice.happens(kChance * (1 - spared));
        bool getsBetter = dice.happens(kChance);
        player->cond = std::clamp(player->cond + getsWorse - getsBetter, kBestForm, kWorstForm);  // the best is the lowest
    }
}

// ---- Bursts

constexpr int kConditions = 3;     // for a burst, each play style has so many
constexpr int kFirstLongFeat = 5;  // the feats from here on take several matches, and begin anew when they are done
using Feats = std::array<int, 8>;

static bool hasWon(const Played& played) { return played.result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN; }

// Who is left out loses his run of matches, but not his clean record.
static Ref<Run> runAfter(const SavedForm& form, int64_t player, const Played& played, int place, bool hasPlayed) {
    auto* known = form.runs.find([&](auto& one) { return one->uniq_id == player; });
    auto run = known ? *known : New<Run>();
    run->uniq_id = player;
    run->matches = hasPlayed ? run->matches + 1 : 0;
    if (hasPlayed) ++run->unbooked;
    for (auto& knock : played.match.knocks)
        if (knock.team == played.own && knock.player == place && knock.kind != Knock::Hurt) run->unbooked = 0;
    return run;
}

// What he has done for each condition, by the condition's id in the master data. These ids begin with 1.
static Feats featsOf(const SavedForm& form, const Run& run, const Played& played, int place, int rating) {
    auto& match = played.match;
    auto count = [&](int matches::Goal::*by) {
        return int(
            std::ranges::count_if(match.scorers, [&](auto& goal) { return goal.team == played.own && goal.*by == place; }));
    };
    int goals = count(&matches::Goal::scorer);
    int assists = count(&matches::Goal::assist);
    bool isWinToNil = hasWon(played) && !match.goals[1 - played.own];
    return {0, goals, assists, rating, isWinToNil, run.matches, run.unbooked, form.wins};
}

static Array<int> conditionsMet(const Master& master, int playStyle, const Feats& feats) {
    auto& style = rowOf(master.c3->PlayerPlaystyle, &Common::SSvPlayerPlaystyleBase::playstyle_id, playStyle);
    const int wanted[kConditions][2] = {{style.c1_explosion_id, style.c1_explosion_val},
        {style.c2_explosion_id, style.c2_explosion_val}, {style.c3_explosion_id, style.c3_explosion_val}};
    Array<int> met(0);
    for (int i = 0; i < kConditions; ++i) {
        auto [id, least] = wanted[i];
        int reached = feats[size_t(id)];
        bool isMet = reached >= least;
        if (id >= kFirstLongFeat) isMet = reached != 0 && reached % least == 0;
        if (isMet) met.add(i + 1);
    }
    return met;
}

static void setBurst(World& world, SSvPlayerDetail& player, const Array<int>& met) {
    // With all conditions met, the whole play style has burst. Home has a story about the last player with such a burst.
    int metBefore = player.ps_expl_act;
    bool isNewWholeBurst = met.size() == kConditions && metBefore < kConditions;
    if (isNewWholeBurst) {
        auto& heroOfStory = world.ofCareer<SavedForm>().burst;
        if (heroOfStory.empty()) world.career().drama_play_phases.add(GameDef::DRAMA_PLAY_PHASE_HOME);
        heroOfStory = player.name;
    }

    for (int condition : met)
        if (!player.ps_expl_unlocks.contains(condition)) player.ps_expl_unlocks.add(condition);

    player.ps_expl_acts = met;
    if (met.size() == metBefore) return;  // for his strength, only their number counts
    player.ps_expl_act = met.size();
    evaluate(player, world.master());
}

static void burst(World& world, const Played& played) {
    auto& form = world.ofCareer<SavedForm>();
    form.wins = hasWon(played) ? form.wins + 1 : 0;
    Array<Ref<Run>> runs(0);  // of those who are still here
    for (auto& player : everybody(world)) {
        int place = played.result->deck->player_uid_list.indexOf(player->uniq_id);
        int posIdx = place + 1;  // as scores count: from 1, so that 0 is nobody's
        auto* score = played.match.scores[played.own].find([&](auto& one) { return one->pos_idx == posIdx; });
        bool hasPlayed = score;
        runs.add(runAfter(form, player->uniq_id, played, place, hasPlayed));

        // Whoever has just been hurt or banned has no burst, as he misses the next match.
        Array<int> met(0);
        if (hasPlayed && canPlay(*player))
            met = conditionsMet(world.master(), player->ps_id, featsOf(form, *runs.last(), played, place, (*score)->score));
        setBurst(world, *player, met);
    }
    form.runs = runs;
    for (auto& deck : world.career().decks) evaluate(*deck, world.career(), world.master());
}

void changeForm(World& world, const Played& played) {
    takeKnocks(world, played);
    changeConditions(world, played);
    burst(world, played);
}

Ref<SSvDramaInfo> storyOfBurst(World& world) {
    auto& form = world.ofCareer<SavedForm>();
    if (form.burst.empty()) return nullptr;
    auto story = drama(world, "burst");
    story->skit->skit_dialog[0]->msg_list.insert(0, form.burst);  // the story's notice begins with the player's name
    return story;
}

FEATURE(.onDeed = recover)

}  // namespace sandbox
