#pragma once

#include "chara3d/Sim3DScene.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"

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
class Chara3DBanner : public Component, public OwnLook {
public:
    using Info = Palvo::HttpRequest::SSvBanner3DInfo;
    static constexpr int kActors = 3;
    // Shows the first players as soon as they and the pictures are loaded.
    void Load(const Array<Ref<Info>>& players);
    void CharaFadeout();  // lets the players fade, and leaves the pictures
    void OnFrame() override;
    void Dress() override;

protected:
    ELEMENT(RawImage, m_img_bg);
    ELEMENT(Palvo::Base::Sim3D::Sim3DScene, m_ViewportRect);
    ELEMENT(Node, mFront);  // all that lies before the players
    ELEMENT(RawImage, m_img_player_name_eff);
    ELEMENT(RawImage, m_img_player_name);
    ELEMENT(Label, m_top_info);
    ELEMENT(Palvo::Scenes::Shared::IconPos, m_position);
    ELEMENT(PlayStyleIcon, m_playstyle);
    ELEMENT(Label, m_playstyle_name);
    ELEMENT(Label, m_career);
    ELEMENT(Label[3], m_bottom_infos);

private:
    void setInfo(const Info& info);
    void add(Info& info, float place);
    bool isLoading() const;
    void play();
    std::vector<Handle<Palvo::Base::Sim3D::Sim3DChara>> mCharas;
    int mLoading = 0;      // how many players are still loading
    int mMovesLeft = 0;    // before all of them rest
    float mCountdown = 0;  // seconds to the next move
    enum { Idle, Loading, Playing } mState = Idle;
};
