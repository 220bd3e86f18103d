/*
 * Dresses the model in two stages. SetUniform picks the kit and requests the bundles of its skin,
 * face and kit materials, and ApplyParamsToModel puts the materials on once the gathering
 * completes. Between the two, m_uniform_settngs holds the latest choice, so a slow load for an
 * earlier kit changes nothing.
 */
#include "chara3d/UniformsChanger.h"

#include "common/Gathering.h"
#include "framework/ab/Manager.h"
#include "model/UniformSetting.h"
#include "ui/AbName.h"

namespace Palvo {

using RORUR::Ab::Manager;

void UniformsChanger::SetUniform(const Ref<HttpRequest::SSvTeamEditInfo>& team, int sponsorId) {
    auto kit = team ? UniformSetting::Home(team, sponsorId) : UniformSetting::Home();
    m_uniform_settngs = kit;
    auto loading = New<Gathering>(bind(this, [this, kit] {
        if (kit == m_uniform_settngs) ApplyParamsToModel();  // else another one has been chosen meanwhile
    }));

    Array<String> names = {AbName::Model::SkinMat(m_skin_color), AbName::Model::FaceMat(m_skin_color)};
    names.addAll(KitMaterials::BundleNames(*kit, std::max(0, m_uni_num)));
    // A name without data expects no arrival, so it can't hold up the gathering.
    for (auto& data : Manager::GetData(names))
        if (data) Manager::Load(data, unbound([arrived = loading->expectOne()] { arrived(); }));
    loading->done();
}

void UniformsChanger::ApplyParamsToModel() {
    Adopt(node());
    auto copyOf = [](const String& name) {
        auto common = Manager::LoadAsset<Material>(name);
        return common ? common->Copy() : nullptr;
    };
    auto skin = copyOf(AbName::Model::SkinMat(m_skin_color));
    auto face = copyOf(AbName::Model::FaceMat(m_skin_color));
    // Skin and face change together or not at all.
    if (skin && face) SetSkin(skin, face);
    SetLight(m_shader_light);
    Wear(*New<KitMaterials>(m_uniform_settngs, m_shader_light), std::max(0, m_uni_num));
}

}  // namespace Palvo
