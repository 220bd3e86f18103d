// A match of the local server in which everything happens that a match can show. It begins at any step or moment.
#include "api/Replay.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "match/MatchConnection.h"
#include "match/director/MatchDebugOverlay.h"
#include "match/hud/DebugPanel.h"
#include "matchcore/Predicates.h"
#include "matchcore/ReplayConversion.h"
#include "model/open/Match.h"
#include "shell/scene/Base.h"
#include "tools/Screens.h"

using namespace Palvo::Scenes;
using MatchTop::MatchRepeatPackage;

namespace {

using Step = const PALVO_MatchHistory&;
const MTC_OutOfPlayInfo& outOfPlay(Step step) { return step.matchContext.outofplayInfo; }

template <MTC_RESTART_ID kind>
bool restartsWith(Step step) {
    return step.matchContext.restartInfo.restartID == kind;
}

bool beginsHighlight(Step step) {
    return MatchConnection::GetZevoriPlay().find([&](auto& play) { return play->st == step.step(); });
}

bool hasSubstitution(Step step) {
    auto isSubstitution = [](auto& plan) { return plan->style <= 0; };  // others change the tactics
    return MatchConnection::GetGamePlan().find([&](auto& plan) { return plan->step == step.step() && isSubstitution(plan); });
}

bool hasFallen(Step step) {
    return std::ranges::any_of(step.objectPosInfoSet.players, [](auto& side) {
        return std::ranges::any_of(side, [](auto& player) {
            return player.cmd[0].pose == PLAYSET_ACTORPOSE_ID::DOWN_F || player.cmd[0].pose == PLAYSET_ACTORPOSE_ID::DOWN_B;
        });
    });
}

// Whether the keeper is all who stands in the way of the player with the ball.
bool meetsKeeper(Step step) { return step.matchContext.mainContext.subActor.type == PLAYSET_ACTORTYPE_ID::GKP; }

// Whether the ball comes back from the post or the bar: then it is in play, but nobody plays it.
bool comesFromPost(Step step) { return !step.hasPlayset() && !step.isOutOfPlay(); }

struct Moment {
    std::string_view name;
    bool (*isAt)(Step);
};

// clang-format off
constexpr Moment kMoments[] = {
    {"corner",       restartsWith<MTC_RESTART_CORNERKICK>},
    {"end",          [](Step step) { return step.step() + 1 == MatchConnection::GetHistoryFromCache().size(); }},
    {"freekick",     restartsWith<MTC_RESTART_FREEKICK>},
    {"getup",        hasFallen},  // whoever has fallen gets up next
    {"goal",         [](Step step) { return IS_OUTOFPLAY_NONPK_GOAL(outOfPlay(step).outofplayID); }},
    {"goalkick",     restartsWith<MTC_RESTART_GOALKICK>},
    {"halftime",     [](Step step) { return outOfPlay(step).outofplayID == MTC_OUTOFPLAY_TIMEUP; }},
    {"highlight",    beginsHighlight},
    {"injury",       [](Step step) { return IS_FOUL_INJURY(outOfPlay(step).foulDegree); }},
    {"offside",      [](Step step) { return outOfPlay(step).outofplayID == MTC_OUTOFPLAY_OFFSIDE; }},
    {"oneonone",     meetsKeeper},
    {"penalty",      restartsWith<MTC_RESTART_PENALTYKICK>},
    {"post",         comesFromPost},
    {"red",          [](Step step) { return IS_FOUL_RED_CARD(outOfPlay(step).foulDegree); }},
    {"save",         MatchHistoryExtensions::isGKSaveSuccessInHistory},
    {"shootout",     [](Step step) { return IS_PKMATCH_MATCH_PHASE(step.matchContext.clock.phase); }},
    {"skill",        [](Step step) { return step.playsetResult.execPSkill > 0; }},
    {"substitution", hasSubstitution},
    {"throwin",      restartsWith<MTC_RESTART_THROWIN>},
    {"yellow",       [](Step step) { return IS_FOUL_YELLOW_CARD(outOfPlay(step).foulDegree); }},
};
// clang-format on

constexpr const char* kId = "Showcase";
constexpr int kRunUp = 5;  // steps before a moment

struct Wishes {
    int step = -1;  // after which the match begins; -1 is the kick-off
    int stadium = 0, type = MatchRepeatPackage::Full;
    bool markers = false;            // whether players carry those of DebugMarkers.h
    bool pitchOnly = false;          // without the stands
    const Moment* moment = nullptr;  // where the match begins instead
    int nth = 1;                     // which of all moments of this kind
} gWishes;

int firstStep() {
    if (!gWishes.moment) return gWishes.step;
    auto history = MatchConnection::GetHistoryFromCache();
    int seen = 0;
    for (int step = 0; step < history.size(); ++step) {
        if (!gWishes.moment->isAt(convertStep(history[step], step))) continue;
        ++seen;
        if (seen == gWishes.nth) return std::max(step - kRunUp, 0);
    }
    logError("the showcase has no such ", gWishes.moment->name);
    return 0;
}

class Scene : public Palvo::Scene::Base {
    static void open(const auto& screen) {
        screen->mMatch->mMatchType = gWishes.type;
        screen->use_cache = true;
        screen->skip_step = firstStep();
        screen->ChangeSceneNoReturn();
    }

    void OnStartControl() override {
        Base::OnStartControl();
        Callback<int> arrived = [](int code) {
            if (code != 0) return;
            if (gWishes.type == MatchRepeatPackage::Flat) return open(New<FootballMatch2D::Builder>());
            auto screen = New<FootballMatch::Builder>();
            screen->force_dbg_draw = gWishes.markers;
            screen->force_pitch_only = gWishes.pitchOnly;
            open(screen);
        };
        constexpr int kNoCategory = 0;
        int logUid = gWishes.stadium;  // the local server takes it for the id of a stadium
        mConnection->GetAnimRequest(gWishes.type, MatchExecMode::DEBUG, kNoCategory, logUid, arrived);
    }

    Ref<MatchConnection> mConnection = New<MatchConnection>();
};

SCENE_CLASS(kSceneClass) = {kId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

// Notes a wish: a word, a number, or both, such as "digest", "120" and "goal2". Returns false for an unknown one.
bool noteWish(std::string_view wish) {
    size_t numberAt = wish.size();
    while (numberAt > 0 && std::isdigit(wish[numberAt - 1])) --numberAt;

    std::string_view word = wish.substr(0, numberAt);
    auto number = Format::toWhole(wish.substr(numberAt));
    const Moment* moment = std::ranges::find(kMoments, word, &Moment::name);

    if (wish == "digest") gWishes.type = MatchRepeatPackage::Digest;
    else if (wish == "debug") {
        MatchDebugOverlay::m_match_ongui_dbg = true;
        MatchUIDebugPanel::m_match_dbg_sound_draw = true;
    } else if (wish == "markers") gWishes.markers = true;
    else if (wish == "pitch") gWishes.pitchOnly = true;
    else if (wish == "2d") gWishes.type = MatchRepeatPackage::Flat;
    else if (word == "stadium=") gWishes.stadium = int(number.value_or(0));
    else if (word.empty()) gWishes.step = int(number.value_or(gWishes.step));
    else if (moment == std::end(kMoments)) return false;
    else {
        gWishes.moment = moment;
        gWishes.nth = int(number.value_or(1));
    }

    return true;
}

}  // namespace

void openShowcase(std::string_view wishes) {
    for (const String& wish : String(wishes).split(",")) {
        if (noteWish(wish.view())) continue;

        std::string names;
        for (const Moment& moment : kMoments) names += ", " + std::string(moment.name);
        logError("the showcase doesn't know ", wish, ", but a step, digest, 2d, debug, markers, pitch, stadium=ID", names);
    }
    enterAt(kId);
}
