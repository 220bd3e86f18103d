#include "match/effects/MatchEffect.h"

#include "api/MasterPlayer.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/ui/Visual.h"
#include "framework/ab/Manager.h"
#include "match/AbPackage.h"
#include "matchcore/HistoryDataLoader.h"
#include "model/ext/Lookups.h"
#include "ui/AbName.h"

#include <algorithm>

namespace {

constexpr float kUnitsPerMetre = 44;  // of an effect on the 2D pitch

std::vector<MatchEffect::MatchEffectData> s_effect_load_list;
std::vector<MatchEffect*> m_instance_list;
Handle<Camera> s_mtc_camera;
bool s_ball_endable_flag = false;  // whether an effect on the ball has used up its life

// Draws the particles below its node on the canvas.
class FlatEffect : public engine::Visual {
public:
    void Draw(engine::DrawList& list) const override {
        for (auto* particles : node().GetComponentsInChildren<Particles>())
            particles->stream.drawFlat(list, particles->materials[0].get(), kUnitsPerMetre);
    }
};

}  // namespace

// ---- Templates

static constexpr bool kIn3D = false;  // for `is_2d`

void MatchEffect::AddEffectList(bool is_2d) {
    ResetEffectList();
    for (int step = 0; step < HistoryDataLoader::GetCachedHistoryLength(); ++step) {
        const PALVO_MatchHistory* history = HistoryDataLoader::GetCachedHistory(step);
        if (!history) continue;
        for (HIST_SKILL_SLOT slot : {HIST_SKILL_SLOT::FIRST, HIST_SKILL_SLOT::SECOND})
            AddEffectListBySkillId(history->playsetResult.GetPSkill(slot), is_2d, history->playsetResult.isChainFlag > 0);
    }
}

void MatchEffect::AddEffectListBySkillId(int skill_id, bool is_2d, bool is_chain) {
    auto skill = skill_id > 0 ? Palvo::HttpRequest::GetSkill(skill_id) : nullptr;
    if (!skill) return;
    AddEffectList(is_2d, skill->eff_own);
    if (is_chain) AddEffectList(is_2d, c_CHAIN_SKILL_OWN_EFF);
    if (is_2d) return;

    // Seen from above, a skill is only shown on whoever uses it.
    AddEffectList(kIn3D, skill->eff_bal);
    AddEffectList(kIn3D, skill->eff_opp);
    if (is_chain) AddEffectList(kIn3D, c_CHAIN_SKILL_BALL_EFF);
}

void MatchEffect::AddEffectList(bool is_2d, int effect_id) {
    if (effect_id <= 0 || GetEffectLoadData(effect_id)) return;
    auto name = is_2d ? AbName::Match::GetSkillEffectName2D_EffectId : AbName::Match::GetSkillEffectName_EffectId;
    s_effect_load_list.push_back({effect_id, name(effect_id), is_2d});
}

void MatchEffect::ResetEffectList() {
    UnloadAllEffects();
    AddEffectList(kIn3D, c_ZEVORI_BALL_TRAIL_EFF);
}

Routine MatchEffect::LoadSkillEffects() {
    Array<String> names;
    for (auto& data : s_effect_load_list) {
        if (!data.is_requested) names.add(data.effect_name);
        data.is_requested = true;
    }
    co_await LoadAbPackages(names);
}

void MatchEffect::UnloadAllEffects() {
    for (auto& data : std::exchange(s_effect_load_list, {}))
        if (data.is_requested) UnloadAbPackage(data.effect_name);
    s_ball_endable_flag = false;
}

MatchEffect::MatchEffectData* MatchEffect::GetEffectLoadData(int effect_id) {
    auto found = std::ranges::find(s_effect_load_list, effect_id, &MatchEffectData::effect_id);
    return found == s_effect_load_list.end() ? nullptr : &*found;
}

Ref<engine::Model> MatchEffect::LoadPrefab(int effect_id) {
    MatchEffectData* data = GetEffectLoadData(effect_id);
    if (data && !data->loaded_prefab) data->loaded_prefab = RORUR::Ab::Manager::LoadAsset<engine::Model>(data->effect_name);
    if (data && data->loaded_prefab) return data->loaded_prefab;
    logWarning("MatchEffect::LoadPrefab : data of eff_id[", effect_id, data ? "] load failed! \n" : "] not exist! \n");
    return nullptr;
}

// ---- All that run

MatchEffect* MatchEffect::SetEffect(const Start& start) {
    auto prefab = LoadPrefab(start.id);
    Node* made = prefab ? prefab->Instantiate(start.parent) : nullptr;
    if (!made) return nullptr;
    if (GetEffectLoadData(start.id)->is_2d) made->AddComponent<FlatEffect>();
    if (start.target) made->SetPosition(start.target->position());
    auto* effect = made->AddComponent<MatchEffect>();
    effect->Initialize(start);
    return effect;
}

std::vector<MatchEffect*> MatchEffect::instances(MATCH_EFF_CATEGORY category) {
    std::vector<MatchEffect*> found(m_instance_list.rbegin(), m_instance_list.rend());
    std::erase_if(found, [category](MatchEffect* effect) { return category != ALL && effect->m_eff_ctg != category; });
    return found;
}

void MatchEffect::DestroyAllInstancesFromList(MATCH_EFF_CATEGORY category) {
    for (MatchEffect* effect : instances(category)) effect->remove();
}

void MatchEffect::StopLoopAllInstancesFromList(MATCH_EFF_CATEGORY category) {
    for (MatchEffect* effect : instances(category)) effect->EndParticleLoop();
}

void MatchEffect::EndEffectFromActorTransAndCategory(const Node* actor, MATCH_EFF_CATEGORY category) {
    for (MatchEffect* effect : instances(category))
        if (effect->m_tgt_pos.get() == actor) effect->EndEffect();
}

void MatchEffect::RequestBallEffEnd() {
    if (!s_ball_endable_flag) return;
    s_ball_endable_flag = false;
    for (MatchEffect* effect : instances(BALL_EFF)) {
        effect->EndParticleLoop();
        effect->m_eff_ctg = ENDED_BALL_EFF;  // as a BALL_EFF whose life is over, it would end the next one, too
    }
}

void MatchEffect::ChangeCamera(Camera* camera) { s_mtc_camera = camera; }

// ---- One

void MatchEffect::Initialize(const Start& start) {
    // On the ball, only one effect of a chain runs at a time. Other effects there go on until their life is used up.
    if (start.category == CHAIN_SKILL_BALL) DestroyAllInstancesFromList(CHAIN_SKILL_BALL);
    if (start.category == BALL_EFF) RequestBallEffEnd();

    m_instance_list.push_back(this);
    m_on_effect_end = start.on_end;
    m_eff_ctg = start.category;
    m_life_time_remain = start.life;
    m_tgt_pos = start.target;
    m_set_pos = start.set_pos;
    m_particle_list = node().GetComponentsInChildren<Particles>(Node::kWithInactive);
    m_trail_renderer_list = node().GetComponentsInChildren<Trail>(Node::kWithInactive);
    for (Trail* trail : m_trail_renderer_list) {
        trail->Clear();
        trail->time = 1;  // second
    }
}

void MatchEffect::UpdateEffectDraw() {
    bool staysWhereItIs = m_set_pos && m_set_pos_ok;
    if (m_tgt_pos && !staysWhereItIs) {
        m_set_pos_ok = true;
        if (m_eff_ctg != CHAIN_SKILL_MAIN) {
            node().SetPosition(m_tgt_pos->position());
        } else if (s_mtc_camera) {
            // The aura of a chain is always behind its player, as the camera sees him.
            Vec3 away = s_mtc_camera->node().rotation() * Vec3(0, 0, m_aura_distance);
            node().SetPosition(m_tgt_pos->position() + away);
        }
    }

    // A BALL_EFF doesn't end by itself: when its life is used up, it waits for RequestBallEffEnd().
    if (m_eff_ctg != BALL_EFF) {
        if (IsEndParticle()) EndEffect();
    } else if (!s_ball_endable_flag) {
        m_life_time_remain -= Clock::deltaTime();
        bool hasTrail = !m_trail_renderer_list.empty();  // only a trail has to last for the whole life
        s_ball_endable_flag = m_life_time_remain <= 0 || !hasTrail;
    }
}

bool MatchEffect::IsEndParticle() const {
    bool isBallTrail = m_eff_ctg == BALL_EFF && !m_trail_renderer_list.empty();
    if (isBallTrail) return false;  // only RequestBallEffEnd() ends it
    return std::ranges::none_of(m_particle_list, [](Particles* particles) {
        bool isHidden = !particles->running();  // then the stream stands still, and would never end
        return !isHidden && particles->stream.playing();
    });
}

void MatchEffect::EndEffect() {
    remove();
    m_on_effect_end();
}

void MatchEffect::EndParticleLoop() {
    for (Particles* particles : m_particle_list) particles->stream.stop();
    for (Trail* trail : m_trail_renderer_list) trail->SetEnabled(false);
}

void MatchEffect::remove() {
    std::erase(m_instance_list, this);
    node().SetActive(false);  // hides it now: it is destroyed only at the end of the frame
    node().Destroy();
}

void MatchEffect::OnDestroy() { std::erase(m_instance_list, this); }

void BallTrailReset::OnEnable() {
    for (Trail* trail : node().GetComponentsInChildren<Trail>(Node::kWithInactive)) trail->Clear();
}
