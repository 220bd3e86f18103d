#pragma once

#include "engine/space/Material.h"
#include "engine/space/Timeline.h"

class ModelMotionSync;
class Trail;

// The clock of a highlight, which can run slowly or stand, and what goes with it: the darkened stadium, the after-images
// and the length of the ball's trail.
class ZevoriPlayEffectController : public Component {
public:
    static constexpr float VERY_LONG_TIME = 999999;

    struct BgEffect {
        Ref<Material> m_black_bg;
        float m_bg_fadetime = 1;  // seconds

        float alpha() const { return m_black_bg ? m_black_bg->GetColor("_Color").a : 0; }
        void SetBgAlpha(float target);  // begins a fade to that darkness
        void Update(float seconds);

    private:
        float mFrom = 0, m_tgt_bg_alpha = 0;  // how dark it was when the fade began, and is to be at its end
        float m_fade_elapsed_time = 0;        // seconds
    };

    // A ring of figures: each in turn takes the player's pose, and fades.
    struct IllusionEffect {
        struct Illusion {
            Handle<ModelMotionSync> model;
            Ref<Material> material;
            float alpha = 0;
        };
        std::vector<Illusion> m_illusions;
        Color m_illusion_color = {0, 0, 0, 1};
        float m_illusion_interval = 1.5f, m_illusion_fade_time = 6;  // seconds of the timeline

        void SetIllusionEnable(bool isOn);
        void Update(float seconds);

    private:
        bool m_is_illusion_enable = false;
        size_t m_next_illusion_idx = 0;
        float m_illusion_interval_remain = 0;
    };

    Handle<TimelinePlayer> m_timeline_director;
    BgEffect m_bg_eff;
    IllusionEffect m_pl_illu;
    const void* m_latest_time_scale = nullptr;  // the trigger that has changed the speed last: only that one restores it

    void SetBallTrail(Trail* trail);
    void SetTimeScale(float speed);
    float GetTimeScale() const { return m_time_scale; }
    void SetWaitTime(float seconds);  // everything stands still for so long

    void OnFrame() override;
    void OnLateFrame() override;

private:
    void CalcBallTrailTime();
    Handle<Trail> m_ball_trail;
    float m_trail_default_time = 0;  // for how many seconds the ball's trail stays at full speed
    float m_time_scale = 1;          // the speed of the highlight; 1 is full speed
    float m_wait_time_remain = 0;    // seconds for which everything still stands
};
