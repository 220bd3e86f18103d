#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/String.h"

class Material;
namespace engine {
class DrawList;
class Motion;
}  // namespace engine

namespace Palvo::Common::UI {

// The lights that move over a six-star frame or star. A material has up to five of them, and a clip moves them.
// Light n has the picture _Tex<n>, the colour _Color<n> and the pivot _CenterPos<n>; the clip's track mProp<n> gives its
// place, turn and scale. Places are shares of the area, from its middle. Without either file there are no lights.
class CardShaderPropertySetter : public Object {
public:
    CardShaderPropertySetter();
    ~CardShaderPropertySetter() override;
    void LoadMaterial(const String& name);
    void LoadClip(const String& name);
    bool isLoaded() const { return mMat && mClip; }
    void Draw(engine::DrawList& list, const Rect& area) const;

private:
    template <class Asset>
    void load(const String& name, Ref<Asset>& asset);
    Ref<Material> mMat;
    Ref<engine::Motion> mClip;
};

// `renderingId` is that of the card's frame in the master data.
namespace MaterialSetter {
void SetBaseMaterial(CardShaderPropertySetter& target, int renderingId);  // for the frame
void SetStarMaterial(CardShaderPropertySetter& target, int number);       // the first star is 1
}  // namespace MaterialSetter

namespace AnimatorSetter {
void SetBaseAnimator(CardShaderPropertySetter& target, int renderingId);
void SetStarAnimator(CardShaderPropertySetter& target);
}  // namespace AnimatorSetter

}  // namespace Palvo::Common::UI
