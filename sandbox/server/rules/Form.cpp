#include "sandbox/server/rules/Form.h"

#include "api/SavedForm.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/rules/Decks.h"
#include "sandbox/server/rules/Fixture.h"
#include "sandbox/server/rules/Records.h"
#include "sandbox/server/rules/Skits.h"
#include "sandbox/server/rules/Squad.h"

namespace sandbox {

using namespace Palvo::HttpRequest;
using matches::Knock;

static SSvPlayerDetail& playerAt(World& world, const Played& played, int place) {
    return *world.player(played.result->deck->player_uid_list[place]);
}

// A ban is served by missing a match, and wipes out the cards that led to it.
static void takeKnocks(World& world, const Played& played) {
    constexpr int kLongest = 3, kSpared = 3, kMostBookings = 5;
    for (auto& player : world.career().players)
        if (player->sus_match) player->sus_match = player->y_card = player->r_card = 0;
    // A new club recovers from everything in its first weeks: its owner is still learning to line up a team.
    if (world.mode() == Mode::Main && world.career().seasons.empty() && world.career().week < kSpared) return;
    for (auto& knock : played.match.knocks) {
        if (knock.team != played.own) continue;
        SSvPlayerDetail& player = playerAt(world, played, knock.player);
        if (knock.kind == Knock::Hurt)
            player.inj_week = 1 + int(played.result->match_log_uid % kLongest);  // this week, which is about to end, counts
        else if (knock.kind == Knock::SentOff) player.sus_match = player.r_card = 1;
        else if (++player.y_card >= kMostBookings) player.sus_match = 1;
    }
}

// ---- Bursts

constexpr int kFirstRow = 5;  // the feats from here on take several matches, and begin anew when they are done

// In the order of the ids that conditions have in the master data.
static std::array<int, 8> feats(const SavedForm& form, const Run& run, const Played& played, int place, int rating) {
    auto& match = played.match;
    auto count = [&](int matches::Goal::*by) {
        return int(
            std::ranges::count_if(match.scorers, [&](auto& goal) { return goal.team == played.own && goal.*by == place; }));
    };
    bool hasWon = played.result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN;
    return {0, count(&matches::Goal::scorer), count(&matches::Goal::assist), rating, hasWon && !match.goals[1 - played.own],
        run.matches, run.unbooked, form.wins};
}

static void burst(World& world, const Played& played) {
    auto& form = world.ofCareer<SavedForm>();
    form.wins = played.result->match_result == GameDef::MATCH_RESULT_SINGLE_WIN ? form.wins + 1 : 0;
    auto& scores = played.match.scores[played.own];
    Array<Ref<Run>> runs(0);
    for (auto& player : world.career().players) {
        int place = played.result->deck->player_uid_list.indexOf(player->uniq_id);
        auto* score = scores.find([&](auto& one) { return one->pos_idx == place + 1; });
        auto* known = form.runs.find([&](auto& one) { return one->uniq_id == player->uniq_id; });
        runs.add(known ? *known : New<Run>());
        Run& run = *runs.last();
        run.uniq_id = player->uniq_id;
        run.matches = score ? run.matches + 1 : 0;
        if (score) ++run.unbooked;
        for (auto& knock : played.match.knocks)
            if (knock.team == played.own && knock.player == place && knock.kind != Knock::Hurt) run.unbooked = 0;

        Array<int> met(0);
        if (score && canPlay(*player)) {
            auto& style = rowOf(world.master().c3->PlayerPlaystyle, &Common::SSvPlayerPlaystyleBase::playstyle_id, player->ps_id);
            const int wanted[][2] = {{style.c1_explosion_id, style.c1_explosion_val},
                {style.c2_explosion_id, style.c2_explosion_val}, {style.c3_explosion_id, style.c3_explosion_val}};
            auto shown = feats(form, run, played, place, (*score)->score);
            for (int i = 0; i < 3; ++i) {
                auto [id, least] = wanted[i];
                int reached = shown[size_t(id)];
                if (id >= kFirstRow ? reached && reached % least == 0 : reached >= least) met.add(i + 1);
            }
        }
        for (int condition : met)
            if (!player->ps_expl_unlocks.contains(condition)) player->ps_expl_unlocks.add(condition);
        if (met.size() == 3 && player->ps_expl_act < 3) {
            if (form.burst.empty()) world.career().drama_play_phases.add(GameDef::DRAMA_PLAY_PHASE_HOME);
            form.burst = player->name;
        }
        bool changes = player->ps_expl_act != met.size();
        player->ps_expl_acts = met;
        player->ps_expl_act = met.size();
        if (changes) evaluate(*player, world.master());
    }
    form.runs = runs;
    for (auto& deck : world.career().decks) evaluate(*deck, world.career(), world.master());
}

void changeForm(World& world, const Played& played) {
    takeKnocks(world, played);
    burst(world, played);
}

Ref<SSvDramaInfo> storyOfBurst(World& world) {
    auto& form = world.ofCareer<SavedForm>();
    if (form.burst.empty()) return nullptr;
    auto story = drama(world, "burst");
    story->skit->skit_dialog[0]->msg_list.insert(0, std::exchange(form.burst, ""));
    return story;
}

}  // namespace sandbox
