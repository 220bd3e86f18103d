/*
 * Turns the switching of timeline nodes into effects: OnEnable() leads to begin(), OnDisable() to
 * end(), and m_next_status keeps the two in pairs. Without m_ctrl neither is called, even for
 * triggers that work on an actor, the ball or a sound. Setting UNCHANGE from within or from
 * another trigger silences a trigger.
 */
#include "match/cutscene/ZevoriTriggers.h"

#include "match/actors/MatchBall.h"
#include "match/actors/MotionFlipper.h"
#include "match/cutscene/ZevoriPlayEffectController.h"
#include "match/sound/MatchSoundController.h"

using Palvo::se_match;

void ZevoriPlayEffectTrigger::OnEnable() {
    if (m_next_status == UNCHANGE || !m_ctrl) return;
    m_next_status = TRIGGER_OFF;
    begin();
}

void ZevoriPlayEffectTrigger::OnDisable() {
    if (m_next_status != TRIGGER_OFF || !m_ctrl) return;
    m_next_status = TRIGGER_ON;  // before end(), which may set UNCHANGE instead
    end();
}

void ZevoriPlayEffectTrigger_Timescale::begin() {
    m_ctrl->m_latest_time_scale = this;
    m_ctrl->SetTimeScale(m_value);
}

// Of two triggers that overlap, only the one that began later restores the speed.
void ZevoriPlayEffectTrigger_Timescale::end() {
    // Say A sets 0.5 and then B sets 0.2: A's end leaves 0.2, and B's end applies B's own
    // m_end_to_value, not A's 0.5.
    if (m_ctrl->m_latest_time_scale == this) m_ctrl->SetTimeScale(m_end_to_value > 0 ? m_end_to_value : 1);
}

void ZevoriPlayEffectTrigger_BG::begin() { m_ctrl->m_bg_eff.SetBgAlpha(m_value); }
void ZevoriPlayEffectTrigger_BG::end() { m_ctrl->m_bg_eff.SetBgAlpha(0); }

void ZevoriPlayEffectTrigger_PlayerIllusions::begin() { m_ctrl->m_pl_illu.SetIllusionEnable(true); }
void ZevoriPlayEffectTrigger_PlayerIllusions::end() { m_ctrl->m_pl_illu.SetIllusionEnable(false); }

void ZevoriPlayEffectTrigger_Flip::begin() {
    if (m_actor) m_actor->SetFlipEnable(true);
}

void ZevoriPlayEffectTrigger_Flip::end() {
    if (m_actor) m_actor->SetFlipEnable(false);
    // OnDisable() has already stored TRIGGER_ON, so this value stays and the next OnEnable()
    // returns at once.
    m_next_status = UNCHANGE;
}

void ZevoriPlayEffectTrigger_StopHeadRotation::begin() {
    if (m_head_ctrl) m_head_ctrl->SetActiveHeadCtrl(false);
}

void ZevoriPlayEffectTrigger_BallRotation::begin() {
    auto* spin = m_ball_parent ? m_ball_parent->GetComponentInChildren<MatchBallRotation>() : nullptr;
    if (!spin) return;
    spin->SetRotMode(MatchBallRotation::ROT_MODE(m_rot_mode));
    spin->SetDirectionFactor(m_direction_factor.x, m_direction_factor.y, m_direction_factor.z);
}

// Both enumerations call a sound by the same name, but give it different numbers.
se_match ZevoriPlayEffectTrigger_SE::GetMatchSE(MATCH_ZEVORIPLAY_SE se) {
#define SAME_NAME(name) se_match::name,
    constexpr se_match kCues[] = {ZEVORIPLAY_SOUNDS(SAME_NAME)};
#undef SAME_NAME
    // As size_t a negative number becomes huge, so one comparison catches both ends of the range.
    return size_t(se) < std::size(kCues) ? kCues[size_t(se)] : se_match::SE_MATCH_ZEVORI_EFFECTIVE_1;
}

void ZevoriPlayEffectTrigger_SE::begin() {
    if (m_sound_ctrl) tgt_channel = m_sound_ctrl->PlaySE(GetMatchSE(m_se_zevori));
}

void ZevoriPlayEffectTrigger_SE::StopSE() {
    if (!loop || tgt_channel < 0 || !m_sound_ctrl) return;
    m_sound_ctrl->StopSEChannel(tgt_channel);
    // A second call then returns early instead of stopping that channel again.
    tgt_channel = -1;
}

void ZevoriPlayEffectTrigger_SEStopManager::begin() {
    // Their OnDisable() now returns before end(), but tgt_channel is kept, so a direct StopSE()
    // still works.
    for (auto& trigger : m_Triggeis)
        if (trigger) trigger->m_next_status = UNCHANGE;
}
