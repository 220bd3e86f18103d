// How large, how excited and how anxious the crowd of MatchSoundController is.
#include "engine/Log.h"
#include "framework/sound/SE.h"
#include "match/hud/DebugPanel.h"
#include "match/sound/MatchSoundController.h"

using Palvo::Scenes::MatchTop::GameEvent;
using Palvo::Scenes::Shared::Match::SceneMode;

namespace {

float fromZeroToOne(float value) { return std::clamp(value, 0.f, 1.f); }

// How an event changes the excitement: a share of it stays, a share of what it lacks to 1 is added, and then a fixed amount.
struct Change {
    float keep = 1, headroom = 0, add = 0;
    float of(float excite) const { return keep * excite + headroom * (1 - excite) + add; }
};

// How much is at stake: from .7 in a usual match to .9 in the greatest finals.
float stakeOf(SceneMode mode, GameEvent event, bool isTrovexExtend) {
    using enum SceneMode;

    switch (mode) {
        case Normal: return event == GameEvent::Cup ? .75f : .7f;
        case SpClubLeague:
        case SpNationalLeague:
        case DEvazadCrowns:
        case DEvazadZevazaFinalCup:
        case NpcArenaEvent:
        case StarSpecialMatch:
        case StarChallengeMatch: return .75f;
        case SpClubFinalLeague:
        case PvPRoom:
        case PvPEventCCT: return .8f;
        case SpClubFinalCup:
        case SpNationalFinalLeague:
        case StarNationalMatch: return .85f;
        case SpNationalFinalCup: return .9f;
        case PvPCSSupport:
        case PvPCSWatch:
        case PvPCSPlayoff: return isTrovexExtend ? .8f : .9f;
        default: return .7f;
    }
}

}  // namespace

void MatchSoundController::ApplyControlToChannels(const char* name, float& value) {
    value = fromZeroToOne(value);  // the caller keeps the limited value, too
    String control = name;
    for (int channel = 0; channel < CHANNEL_MAX; ++channel) RORUR::Sound::SE::Player::SetControl(channel, control, value);
    if (m_dbg_panel) m_dbg_panel->DrawTxtControl(m_cheer, m_excite, m_situation);
}

// ---- Cheer

void MatchSoundController::SetControlCheerByStadium(int stadium_id, int audience_density, int audience_homeaway) {
    constexpr int kNeutral = 1;
    m_is_neutral = audience_homeaway == kNeutral;

    // Larger stadiums have higher numbers. Their size brings up to .7, and a full crowd .3.
    float bySize = stadium_id < 400 ? 0 : stadium_id < 700 ? .35f : .7f;
    m_cheer = bySize + .3f * fromZeroToOne(float(audience_density) / 100);
    ApplyControlToChannels("Cheer", m_cheer);
}

void MatchSoundController::SetControlCheerTutorial() {
    m_cheer = .5f;
    ApplyControlToChannels("Cheer", m_cheer);
}

void MatchSoundController::SetCheerDebug(const String& text) {
    auto value = Format::toReal(text.view());
    if (value && *value >= 0 && *value <= 1) m_cheer = float(*value);
    ApplyControlToChannels("Cheer", m_cheer);
}

// ---- Excite

void MatchSoundController::setExcite(float value) {
    m_excite = value;
    ApplyControlToChannels("Excite", m_excite);
}

void MatchSoundController::raiseExcite(float shareOfHeadroom) { setExcite(Change{.headroom = shareOfHeadroom}.of(m_excite)); }

void MatchSoundController::SetControlExciteByBallPlayset(PLAYSET_RESULT_ID result, bool in_penalty_area) {
    // By PLAYSET_RESULT_ID, from a great success to a great failure.
    constexpr Change nearGoal[] = {{.headroom = .35f}, {.headroom = .15f}, {.keep = .85f}, {.keep = .7f}};
    constexpr Change elsewhere[] = {{.headroom = .15f}, {.keep = .95f}, {.keep = .75f}, {.keep = .65f}};

    float value = m_excite;
    if (size_t(result) < std::size(nearGoal)) value = (in_penalty_area ? nearGoal : elsewhere)[int(result)].of(value);

    // Then the excitement goes a fifth of the way up to .75 in a penalty area, or down to .25 elsewhere.
    if (in_penalty_area && value < .75f) value = .8f * value + .2f * .75f;
    if (!in_penalty_area && value > .25f) value = .8f * value + .2f * .25f;
    setExcite(value);
}

void MatchSoundController::SetControlExciteByRestart(MTC_RESTART_ID restart) {
    // clang-format off
    constexpr Change changes[MTC_RESTART_NUM] = {
        {.keep = .7f},      // kick-off
        {.add = .1f},       // throw-in
        {.headroom = .5f},  // corner kick
        {.keep = .8f},      // goal kick
        {.headroom = .3f},  // free kick
        {.headroom = .7f},  // penalty kick
        {.keep = .65f},     // the end
    };
    // clang-format on
    if (uint32_t(restart) < MTC_RESTART_NUM) setExcite(changes[restart].of(m_excite));
}

void MatchSoundController::SetControlExcite_Foul(bool is_home) { raiseExcite(m_is_neutral ? .7f : is_home ? .9f : .5f); }
void MatchSoundController::SetControlExcite_Offside() { raiseExcite(.6f); }
void MatchSoundController::SetControlExcite_ZevoriMovement() { raiseExcite(.7f); }
void MatchSoundController::SetControlExcite_Shoot() { raiseExcite(.8f); }
void MatchSoundController::SetControlExcite_Goal() { setExcite(1); }
void MatchSoundController::SetControlExcite_AfterShoot() { setExcite(.7f * m_excite); }
void MatchSoundController::SetControlExcite_HalfTime() { setExcite((m_excite + .3f) / 2); }

// Levels begin at 1. One out of range counts as the highest.
void MatchSoundController::SetControlExcite_Skill(float level, float max_level) {
    raiseExcite(level > 0 && level < max_level ? .05f + .15f * level / max_level : .2f);
}

// ---- Situation

void MatchSoundController::SetControlSituaion_MatchType(SceneMode mode, GameEvent event, bool isTrovexExtend) {
    if (uint32_t(mode) >= uint32_t(SceneMode::Max)) logError("Connection Mode[", int(mode), "] Undefined!\n");
    m_situation_based_on_match_type = stakeOf(mode, event, isTrovexExtend);  // applied when the first phase begins
}

void MatchSoundController::SetControlSituaion_MatchPhase(MTC_MATCH_PHASE phase, float minutes) {
    struct Span {
        float begins;       // in which minute of the match
        float matchLength;  // minutes, with extra time once that is played
    };
    // clang-format off
    constexpr Span spans[MTC_MATCH_PHASE_NUM] = {
        {0, 90},     // first half
        {45, 90},    // second half
        {90, 120},   // first half of extra time
        {105, 120},  // second half of extra time
        {120, 120},  // shoot-out: the home team's kick
        {120, 120},  // the away team's
    };
    // clang-format on

    m_situation_based_on_time =
        uint32_t(phase) < MTC_MATCH_PHASE_NUM ? fromZeroToOne((spans[phase].begins + minutes) / spans[phase].matchLength) : 0;
    applySituation();
}

void MatchSoundController::SetControlSituatoin_Score(int home, int away) {
    float lead = float(home - away);
    // A home crowd is anxious while its team is behind, a neutral one while either team is.
    bool isTense = m_is_neutral ? lead != 0 : lead < 0;
    float anxiety = 0;
    if (isTense) anxiety = .7f + .3f / std::abs(lead);          // the closer the score, the more anxious
    else if (m_is_neutral) anxiety = .7f + .05f * float(home);  // a draw: the more goals, the more anxious
    else anxiety = .7f - .25f * lead;                           // a home crowd grows calm with its lead

    m_situation_based_on_score = fromZeroToOne(anxiety);
    applySituation();
}

void MatchSoundController::applySituation() {
    // The longer a match goes on, the more is at stake: 1 at its end, whatever it is played for.
    float base = m_situation_based_on_match_type + (1 - m_situation_based_on_match_type) * m_situation_based_on_time;
    // In a match for a trophy, the score only makes the crowd more anxious; in others, it can calm it.
    m_situation = m_situation_champion_hosei ? base + .2f * m_situation_based_on_score : m_situation_based_on_score * base;
    ApplyControlToChannels("Situation", m_situation);
}
