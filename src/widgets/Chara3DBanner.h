#pragma once

#include "chara3d/Sim3DScene.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"

class PlayStyleIcon;

namespace Palvo::HttpRequest {
struct SSvBanner3DInfo;
}
namespace Palvo::Base::Sim3D {
class Sim3DChara;
}
namespace Palvo::Scenes::Shared {
class IconPos;
}

// An advertisement: some players on a stage in their club's kit, who show what they can now and then.
class Chara3DBanner : public Component {
public:
    using Info = Palvo::HttpRequest::SSvBanner3DInfo;
    void Load(const Array<Ref<Info>>& players);  // fades in when all are there
    void CharaFadeout();
    void OnFrame() override;

protected:
    ELEMENT(Label, m_top_info);
    ELEMENT(Palvo::Base::Sim3D::Sim3DScene, m_ViewportRect, tall(420), span(1));
    ELEMENT(RawImage, m_img_player_name, optional);
    ELEMENT(Palvo::Scenes::Shared::IconPos, m_position, span(.2f));
    ELEMENT(PlayStyleIcon, m_playstyle, span(.2f));
    ELEMENT(Label, m_playstyle_name, span(.6f));
    ELEMENT(Label, m_career);
    ELEMENT(Label[3], m_bottom_infos);

private:
    void setInfo(const Info& info);
    void add(Info& info, float place);
    void play();
    std::vector<Handle<Palvo::Base::Sim3D::Sim3DChara>> mCharas;
    int mLoading = 0, mMovesLeft = 0;
    float mCountdown = 0;
    bool mPlays = false;
};
