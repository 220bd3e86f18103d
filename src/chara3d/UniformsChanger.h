#pragma once

#include "chara3d/Figure.h"
#include "chara3d/KitMaterials.h"

namespace Palvo {

namespace HttpRequest {
struct SSvTeamEditInfo;
}

// Dresses a player who was loaded as one whole model. This component sits on the model itself.
class UniformsChanger : public Figure {
public:
    int m_skin_color = 0;
    int m_uni_num = 0;  // a number below 0 is shown as 0
    STADIUM_SHADER_TYPE m_shader_light = STADIUM_SHADER_TYPE::DAY;

    void SetUniform(const Ref<HttpRequest::SSvTeamEditInfo>& team, int sponsorId);  // without a team, he wears the default kit

private:
    void ApplyParamsToModel();
    Ref<UniformSetting> m_uniform_settngs;
};

}  // namespace Palvo
