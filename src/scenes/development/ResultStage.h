#pragma once

#include "engine/Object.h"
#include "scenes/players/Podium.h"

namespace Palvo {
class UniformSetting;
}
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
}
namespace Palvo::Scene {
class Base;
}

namespace Palvo::Scenes {

// Where a player is celebrated who has just got better. A figure that can't be loaded leaves the stage empty.
//
//     ELEMENT(ResultStage, m3dModelViewport, tall(480), span(1));
//     mFigure = ResultStage::Load(*this, player, kit);                            // in Load()
//     mView->m3dModelViewport->Play(mFigure, ResultStage::Effect::Awakening);     // in Show()
class ResultStage : public Podium {
public:
    using Figure = Ref<Base::Sim3D::MdlSetting>;
    enum class Effect { Awakening, EventAwakening, Inheritance, Learning, Nickname, Evolution, LimitBreak, Manager };

    // Loads the player, with the training motions of his position, and the sounds. The screen opens when they are there.
    // Without a kit he wears the club's.
    static Figure Load(
        Palvo::Scene::Base& scene, const Ref<HttpRequest::SSvPlayerDetail>& player, const Ref<UniformSetting>& kit);
    static void Load(Palvo::Scene::Base& scene, const Figure& figure);  // without a figure, only the effect is shown

    static constexpr bool kEffectIsOver = true;  // for Play(): shows only the lasting glow, without flash and fanfare
    Base::Sim3D::Sim3DChara* Play(const Figure& figure, Effect effect, bool isOver = false);
    Routine Transform(Figure before, Figure after, Effect effect);  // `before` leaves the stage to `after`

    void Draw(engine::DrawList& list) const override;
    void OnFrame() override;

private:
    void DrawBackdrop(engine::DrawList& list) const override;
    void drawSparks(engine::DrawList& list) const;

    Color mGlow = {0, 0, 0, 0};
    float mAge = 0;  // seconds since the effect began
};

}  // namespace Palvo::Scenes
