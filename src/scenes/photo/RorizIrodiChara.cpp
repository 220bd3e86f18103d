#include "scenes/photo/RorizIrodiChara.h"

#include "api/Player.h"
#include "chara3d/PhotoHead.h"
#include "chara3d/Rotation.h"
#include "chara3d/Sim3DChara.h"
#include "engine/ui/Palette.h"
#include "model/features/RorizIrodiModel.h"
#include "shell/scene/Base.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::RorizIrodi {

using namespace Base::Sim3D;

constexpr float kFade = .5f;  // seconds

Ref<MdlSetting> RorizIrodiChara::AbLoad(Palvo::Scene::Base& scene, const RorizIrodiModel& model, MotionBundleType motions) {
    auto setting = MdlSettingRorizIrodi(model.Player, model.mUniformSettingGroup.GetDefaultOrGk(model.Player->pd_id), model.Head);
    setting->Motions = New<MotionBundle>(motions);
    for (auto& name : setting->BundleNames()) scene.AddJob(name);
    return setting;
}

Sim3DChara& RorizIrodiChara::Chara() const { return *mChara; }

void RorizIrodiChara::Show(const Ref<MdlSetting>& setting, Frame frame) {
    Clear();
    mSetting = setting;
    mChara = Present(*this, setting, kFade);
    mRotation = mChara->node().AddComponent<Sim3DChara_Rotation>();
    mCamType = frame;
    SetFrame(frame);
    Place(frame);
}

// A woman is shorter; her face must be where the camera looks.
void RorizIrodiChara::Place(Frame frame) {
    constexpr float kShorter = .068f;
    bool isLifted = mSetting->BodyID == RorizIrodiModel::kFemaleBody && (frame == Face || frame == Head);
    mChara->node().SetLocalPosition({0, isLifted ? kShorter : 0, 0});
}

void RorizIrodiChara::SwitchCamera(Frame frame) {
    mRotation->Reset();
    if (mCamType == frame) return;
    mCamType = frame;
    SetFrame(frame);
    Place(frame);
    TweenAlphaModel::Of(mChara->node()).FromTo(0, 1, kFade);
}

void RorizIrodiChara::AttachRotation() {
    EventListener::Get(node()).mOnDrag =
        bind(this, [this](EventListener::DragState, PointerEvent& drag) { mRotation->Add(-drag.delta.x); });
}

// ---- His looks

void RorizIrodiChara::Change(Part part, int id) {
    // His head is painted at once; the skin of his body has to be loaded, below.
    if (part == &MdlSetting::SkinColor) {
        mSetting->RorizIrodiHead->SetSkinType(RorizIrodiModel::SkinColorToHeadSkinType(id));
        Repaint();
    }

    // His hair is dyed at once, and that is all.
    if (part == &MdlSetting::HairColor) {
        mSetting->HairColor = id;
        return mChara->SetHairColor(id);
    }

    if (mChanges == 0) mBlocker.emplace();
    ++mChanges;
    Callback<> ended = bind(this, [this] {
        Place(mCamType);  // his sex may have changed
        --mChanges;
        if (mChanges == 0) mBlocker.reset();
    });
    Callback<> failed = ended;
    failed += bind(this, [this] { eventAbLoadError(); });
    mChara->Change(part, id, ended, failed);
}

void RorizIrodiChara::SetTone(const Base::PhotoVantu::Tone& tone) {
    mSetting->RorizIrodiHead->SetTone(tone);
    Repaint();
}

void RorizIrodiChara::Repaint() {
    constexpr bool kAlsoHidden = true;
    for (auto* renderer : mChara->node().GetComponentsInChildren<MeshRenderer>(kAlsoHidden))
        for (auto& material : renderer->materials)
            if (material && material->name == Base::PhotoVantu::Head::kMaterial)
                material->SetTexture("_MainTex", mSetting->RorizIrodiHead->GetTexture());
}

// ---- Pictures of him

Routine RorizIrodiChara::Wear(Ref<UniformSetting> kit) {
    mSetting->Uniform = kit;
    auto isOn = std::make_shared<bool>(false);
    mChara->ApplyUniform(unbound([isOn] { *isOn = true; }));
    co_await until([isOn] { return *isOn; });
}

Routine RorizIrodiChara::TakePhotoForFace(Ref<UniformSetting> kit, int width, int height, Ref<engine::Texture>* into) {
    StepFlow::Blocker blocker;
    auto worn = mSetting->Uniform;
    co_await Wear(kit);
    mChara->StopMotionAll();
    mRotation->Reset();
    co_await nextFrame();  // his kit and his pose are drawn once before the picture is taken
    mChara->SetAlpha(1);   // he may still be fading in
    Place(Face);
    *into = Shoot(width, height, Face);
    Place(mCamType);
    co_await Wear(worn);
    constexpr float kNoFade = 0;
    mChara->SetMotion(Motion::Idle, kNoFade);
}

Ref<engine::Texture> RorizIrodiChara::TakePhotoForPress() const {
    auto shot = Shoot(int(size().x), int(size().y), mCamType);
    return mBackground ? Base::PhotoVantu::combine(*shot, *mBackground) : shot;
}

void RorizIrodiChara::Draw(engine::DrawList& list) const {
    using namespace palette;
    Rect area = node().rect();

    if (mBackground) {
        // The picture covers the whole area, and loses what doesn't fit on two of its sides.
        Vec2 scale = {area.width / float(mBackground->width()), area.height / float(mBackground->height())};
        Vec2 seen = scale * (1 / std::max(scale.x, scale.y));  // which share of the picture, each way
        list.picture(mBackground, area, {(1 - seen.x) / 2, (1 - seen.y) / 2, seen.x, seen.y}, kWhite);
    } else {
        constexpr float kRadius = 14;  // of the corners
        list.fill(area, kNavy, kRadius);
        list.pushClip(area);
        constexpr float kGlow = 80, kBlur = 130;  // a round glow behind him
        Vec2 middle = area.center();
        list.shadow({middle.x - kGlow, middle.y - kGlow, 2 * kGlow, 2 * kGlow}, faded(kAccent, .7f), kGlow, kBlur);
        list.popClip();
    }
    Sim3DScene::Draw(list);
}

}  // namespace Palvo::Scenes::RorizIrodi
