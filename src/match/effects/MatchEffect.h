#pragma once

#include "engine/Callback.h"
#include "engine/space/Camera.h"
#include "engine/space/Model.h"
#include "engine/space/Trail.h"

// A skill's effect while it runs: where it is and when it ends. The class also keeps the templates that a match needs.
class MatchEffect : public Component {
public:
    static constexpr int c_SKILL_PAUSE_TIME = 50, c_CHAIN_SKILL_PAUSE_TIME = 77;  // for how many frames the match stands still
    // The ids of effects that belong to no single skill.
    static constexpr int c_ZEVORI_BALL_TRAIL_EFF = 99999, c_CHAIN_SKILL_BALL_EFF = 90000, c_CHAIN_SKILL_OWN_EFF = 90001;
    enum MATCH_EFF_CATEGORY : uint8_t {
        UNKNOWN,
        MAIN_EFF,          // on whoever uses a skill
        BALL_EFF,          // on the ball
        ENDED_BALL_EFF,    // on the ball, but it only fades
        CUSTOM_EFF,        // on those at whom the skill aims
        GIJI_ZEVORI_MAIN,  // on whoever uses a skill, while the stadium is dark (MatchSkillControll)
        GIJI_ZEVORI_BALL,  // on the ball, while the stadium is dark
        CHAIN_SKILL_BALL,  // on the ball, for a chain of skills
        CHAIN_SKILL_MAIN,  // on whoever uses a chain of skills
        ALL = 255
    };

    struct MatchEffectData {
        int effect_id;
        String effect_name;
        bool is_2d;
        bool is_requested = false;  // whether its bundle has been asked for
        Ref<engine::Model> loaded_prefab;
    };

    // The templates: listed and loaded before kick-off, so that nothing is fetched during play.
    static void AddEffectList(bool is_2d);  // empties the list, and adds what the skills of the loaded match need
    static void AddEffectListBySkillId(int skill_id, bool is_2d, bool is_chain);
    static void AddEffectList(bool is_2d, int effect_id);
    static void ResetEffectList();  // leaves only the ball's trail in highlights, which belongs to no skill
    static Routine LoadSkillEffects();
    static void UnloadAllEffects();
    static MatchEffectData* GetEffectLoadData(int effect_id);
    static Ref<engine::Model> LoadPrefab(int effect_id);

    struct Start {
        int id;
        MATCH_EFF_CATEGORY category;
        Node* target;
        Node* parent;
        float life = 0;        // in seconds; counts only for effects on the ball
        bool set_pos = false;  // the effect is placed once, and doesn't follow its target
        Callback<> on_end;     // not called when it is destroyed by category
    };
    static MatchEffect* SetEffect(const Start& start);  // nullptr when its template is missing
    static void DestroyAllInstancesFromList(MATCH_EFF_CATEGORY category);
    static void StopLoopAllInstancesFromList(MATCH_EFF_CATEGORY category);
    static void EndEffectFromActorTransAndCategory(const Node* actor, MATCH_EFF_CATEGORY category);
    static void RequestBallEffEnd();  // ends the effects on the ball if one of them has used up its life
    static void ChangeCamera(Camera* camera);
    static std::vector<MatchEffect*> instances(MATCH_EFF_CATEGORY category);  // the newest first

    void EndEffect();        // removes it at once, and calls back
    void EndParticleLoop();  // no new particles come; those that are there live on
    bool IsEndParticle() const;
    void UpdateEffectDraw();

    void OnLateFrame() override { UpdateEffectDraw(); }
    void OnDestroy() override;

    float m_aura_distance = 1;  // how far behind its actor the aura of a chain stands

private:
    void Initialize(const Start& start);
    void remove();

    MATCH_EFF_CATEGORY m_eff_ctg = UNKNOWN;
    float m_life_time_remain = 0;
    bool m_set_pos = false;     // see Start
    bool m_set_pos_ok = false;  // whether it has been placed
    Handle<Node> m_tgt_pos;
    Callback<> m_on_effect_end;
    std::vector<Particles*> m_particle_list;
    std::vector<Trail*> m_trail_renderer_list;
};

// Wipes the ball's trail whenever the ball is shown again, or the trail would begin where the ball was last seen.
class BallTrailReset : public Component {
public:
    void OnEnable() override;
};
