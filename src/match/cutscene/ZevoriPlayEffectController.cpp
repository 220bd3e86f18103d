/*
 * Moves the timeline by hand, so that a highlight can be slowed down or held, and runs a black
 * backdrop and after-images along with it. OnFrame() counts down the wait and advances the
 * timeline; OnLateFrame() then updates the effects, which rest while a wait lasts. Speed and wait
 * both affect how long the ball's trail stays, so both setters recalculate it.
 */
#include "match/cutscene/ZevoriPlayEffectController.h"

#include "engine/Clock.h"
#include "engine/space/Trail.h"
#include "match/cutscene/ModelChanger.h"

using Controller = ZevoriPlayEffectController;

void Controller::BgEffect::SetBgAlpha(float target) {
    // Starts from the present alpha, so a fade that replaces an unfinished one doesn't jump.
    mFrom = alpha();
    m_tgt_bg_alpha = target;
    m_fade_elapsed_time = 0;
}

void Controller::BgEffect::Update(float seconds) {
    if (!m_black_bg || alpha() == m_tgt_bg_alpha) return;
    m_fade_elapsed_time += seconds;
    float share = m_bg_fadetime > 0 ? std::min(1.f, m_fade_elapsed_time / m_bg_fadetime) : 1;
    m_black_bg->SetColor("_Color", {0, 0, 0, std::lerp(mFrom, m_tgt_bg_alpha, share)});
}

void Controller::IllusionEffect::SetIllusionEnable(bool isOn) {
    m_is_illusion_enable = isOn;
    if (!isOn) return;
    m_illusion_interval_remain = 0;
    m_next_illusion_idx = 0;
}

void Controller::IllusionEffect::Update(float seconds) {
    if (m_illusions.empty()) return;
    // Fading comes before a new image is made, so that one has its full alpha in its first frame.
    for (auto& illusion : m_illusions) illusion.alpha = std::max(0.f, illusion.alpha - seconds / m_illusion_fade_time);
    if (m_illusion_interval_remain > 0) m_illusion_interval_remain -= seconds;

    if (m_is_illusion_enable && m_illusion_interval_remain <= 0) {
        Illusion& fresh = m_illusions[m_next_illusion_idx];
        fresh.alpha = 1;
        fresh.model->SetActive(true);  // before SyncModel(), which moves only bones that are active
        fresh.model->SyncModel();
        m_next_illusion_idx = (m_next_illusion_idx + 1) % m_illusions.size();
        // Added to the remainder, not set, to keep the rhythm: with -0.02 left and an interval of
        // 0.1, the next image is due in 0.08.
        m_illusion_interval_remain += m_illusion_interval;
    }

    for (auto& illusion : m_illusions) {
        illusion.model->SetActive(illusion.alpha > 0);
        illusion.material->SetColor("_Color", m_illusion_color * Color{1, 1, 1, illusion.alpha});
    }
}

void Controller::SetBallTrail(Trail* trail) {
    m_ball_trail = trail;
    // Taken as the length for normal speed, so the trail must not be stretched yet when it is
    // handed over.
    m_trail_default_time = trail->time;
}

void Controller::SetTimeScale(float speed) {
    m_time_scale = speed;
    CalcBallTrailTime();
}

void Controller::SetWaitTime(float seconds) {
    m_wait_time_remain = seconds;
    CalcBallTrailTime();
}

// In slow motion the trail keeps its length, so each piece of it stays for a longer time.
void Controller::CalcBallTrailTime() {
    // A speed of 0 must be caught here, as it is a divisor below. A default time of 1 becomes 2 at
    // half speed.
    bool stands = m_wait_time_remain > 0 || m_time_scale == 0;
    if (m_ball_trail) m_ball_trail->time = stands ? VERY_LONG_TIME : m_trail_default_time / m_time_scale;
}

void Controller::OnFrame() {
    bool waits = m_wait_time_remain > 0;
    if (waits) SetWaitTime(std::max(0.f, m_wait_time_remain - Clock::deltaTime()));
    if (!m_timeline_director || !m_timeline_director->isPlaying()) return;

    // `waits` dates from before the countdown, so the frame in which the wait runs out doesn't
    // move the timeline yet.
    float passed = waits ? 0 : Clock::deltaTime() * m_time_scale;
    double time = m_timeline_director->time() + passed;
    if (time < m_timeline_director->duration()) m_timeline_director->SetTime(time);
    else m_timeline_director->Stop();
}

// Late, so that an after-image takes the pose as it is shown.
void Controller::OnLateFrame() {
    if (m_wait_time_remain > 0) return;
    m_bg_eff.Update(Clock::deltaTime());
    m_pl_illu.Update(Clock::deltaTime() * m_time_scale);
}
