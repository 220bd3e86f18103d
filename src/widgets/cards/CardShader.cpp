/*
 * Draws a card's moving lights from two assets, a material and an animation clip, which are loaded
 * separately. Each track of the clip moves one textured quad, and the number in its bone's name
 * finds the picture, colour and pivot in the material. Draw adds nothing until isLoaded() holds.
 * MaterialSetter and AnimatorSetter choose which assets a target loads.
 */
#include "widgets/cards/CardShader.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/space/Material.h"
#include "engine/space/Motion.h"
#include "framework/ab/Manager.h"
#include "ui/AbName.h"

#include <cmath>

namespace Palvo::Common::UI {

using Bundles = RORUR::Ab::Manager;

CardShaderPropertySetter::CardShaderPropertySetter() = default;
CardShaderPropertySetter::~CardShaderPropertySetter() = default;

template <class Asset>
void CardShaderPropertySetter::load(const String& name, Ref<Asset>& asset) {
    auto data = Bundles::GetData(name);
    // Without data for the name, or after a failed load, the asset stays what it was.
    if (!data) return;
    // `asset` is a member, and the callback dies with its object.
    Bundles::Load(data, bind(this, [&asset](const Ref<RORUR::Ab::Data>& loaded) {
        if (loaded->IsLoaded()) asset = Bundles::LoadAsset<Asset>(loaded);
    }));
}

void CardShaderPropertySetter::LoadMaterial(const String& name) { load(name, mMat); }
void CardShaderPropertySetter::LoadClip(const String& name) { load(name, mClip); }

void CardShaderPropertySetter::Draw(engine::DrawList& list, const Rect& area) const {
    constexpr Vec2 kUv[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    // The length is a divisor below, so a clip without one is not drawn.
    if (!isLoaded() || mClip->length <= 0) return;
    // How far the clip has run, from 0 to just under 1. At time 4, with a phase of 0.5 and a
    // length of 2, 4.5 / 2 = 2.25 gives 0.25.
    auto share = float(std::fmod((Clock::time() + mMat->GetFloat("_Phase", 0)) / mClip->length, 1));

    for (auto& track : mClip->tracks) {
        // A bone called "mProp3" leads to _Tex3, _Color3 and _CenterPos3.
        String index = track.bone.replace("mProp", "");
        auto picture = mMat->GetTexture("_Tex" + index);
        Vec3 scale = track.scaleAt(share);
        if (!picture || scale.x <= 0) continue;

        Color color = mMat->GetColor("_Color" + index);
        Color pivot = mMat->GetColor("_CenterPos" + index);  // no colour: red is its x, and green its y
        auto key = track.at(share);
        // Positions are shares of the card, counted from its middle: an x of 0.25 on a card 200
        // wide moves the light 50 to the right.
        Vec2 middle = area.center() + Vec2{key.position.x * area.width, key.position.y * area.height};
        Vec2 corners[4];
        for (int i = 0; i < 4; ++i) {
            // The pivot is the point of the picture that stays on `middle` while it turns and
            // grows. At (0.5, 0.5) that is its centre, and a scale of 1 then reaches half the
            // card's width to either side.
            Vec3 offset = {(kUv[i].x - pivot.r) * scale.x, (kUv[i].y - pivot.g) * scale.y, 0};
            corners[i] = middle + (key.rotation * offset).xy() * area.width;  // not by its height: a light keeps its form
        }

        list.quad(picture, corners, kUv, {color, color, color, color}, mMat->additive);
    }
}

void MaterialSetter::SetBaseMaterial(CardShaderPropertySetter& target, int renderingId) {
    target.LoadMaterial(AbName::Icon::IconBaseMaterial(renderingId));
}

void MaterialSetter::SetStarMaterial(CardShaderPropertySetter& target, int number) {
    target.LoadMaterial(AbName::Icon::IconStarMaterial(number));
}

void AnimatorSetter::SetBaseAnimator(CardShaderPropertySetter& target, int renderingId) {
    target.LoadClip(AbName::Icon::IconBaseAnimationClip(renderingId));
}

// Takes no number, unlike SetStarMaterial: the same clip moves each star material.
void AnimatorSetter::SetStarAnimator(CardShaderPropertySetter& target) { target.LoadClip(AbName::Icon::IconStarAnimationClip()); }

}  // namespace Palvo::Common::UI
