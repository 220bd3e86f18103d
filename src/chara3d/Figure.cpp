#include "chara3d/Figure.h"

#include "api/ColorDef.h"
#include "chara3d/CharaModelBinder.h"
#include "chara3d/KitMaterials.h"
#include "common/Extensions.h"
#include "engine/space/Model.h"
#include "framework/ab/Manager.h"

namespace Palvo {

using namespace ModelExtensions;

constexpr float kPhotoHeadSize = 1.06f;  // other heads are made larger and rounder, which doesn't suit a photo

Node* Figure::head() const { return GetPlayerHeadFromSpine1(GetPlayerSpine1FromBip(GetPlayerBip(Body()))); }
Node* Figure::leftHand() const { return GetModelLeftHand(Body()); }
Node* Figure::rightHand() const { return GetModelRightHand(Body()); }

Node* Figure::add(const String& bundle, Node* parent) {
    auto model = bundle.empty() || !parent ? nullptr : RORUR::Ab::Manager::LoadAsset<engine::Model>(bundle);
    return model ? model->Instantiate(parent) : nullptr;
}

template <class F>
void Figure::eachMaterial(F change) {
    if (!mBody) return;
    for (auto* renderer : mBody->GetComponentsInChildren<MeshRenderer>(Node::kWithInactive))
        for (auto& material : renderer->materials)
            if (material) change(material, *renderer);
}

void Figure::Build(const Parts& parts) {
    if (mBody) mBody->DestroyNow();
    mBody = add(parts.body, &node());
    if (!mBody) return;
    mBodyMotion = mBody->AddComponent<MotionPlayer>();
    completeBody(parts);
}

void Figure::Change(const Parts& parts) {
    if (!mBody) return Build(parts);
    for (auto& part : {mAcce, mHair, mFace})
        if (part) part->DestroyNow();
    if (mFaceMotion) mFaceMotion->node().DestroyNow();  // the bone of the old face, which hangs on the skull

    // The skeleton that stays gets the size of the new head, and then the meshes of the new body.
    Node* newBody = add(parts.body, &node());
    Node* newSkull = newBody ? newBody->FindBelow("Skull") : nullptr;
    if (newSkull && mSkull) {
        mSkull->SetLocalPosition(newSkull->localPosition());
        mSkull->SetLocalScale(newSkull->localScale());
    }
    CharaModelBinder::BindModel(Body(), newBody);  // destroys what is left of the new body
    completeBody(parts);
}

void Figure::completeBody(const Parts& parts) {
    mIsGK = parts.isGK;
    for (const char* name : {"model/number_00", "model/number_01"})
        if (Node* number = mBody->Find(name)) number->SetActive(false);  // until a kit with a number is put on

    Node* skull = head() ? head()->Find("Skull") : nullptr;
    mSkull = skull ? skull : head();
    if (!mSkull) return;

    Node* spine = head()->parent();
    mFace = parts.head ? parts.head->Instantiate(spine) : add(parts.face, spine);
    putOnHead(mFace.get());
    addHair(parts.hair);
    addAcce(parts.acce);
    if (parts.head) fitPhotoHead();
    matchNewParts();
}

void Figure::matchNewParts() {
    ShowLevel(mLevel);
    SetAlpha(mAlpha);
}

void Figure::addHair(const String& bundle) {
    mHair = add(bundle, mSkull.get());
    if (mHair) mHair->SetLocalPosition(-head()->localPosition());  // hair was modelled above the spine, as faces are
}

void Figure::addAcce(const String& bundle) {
    mAcce = add(bundle, mSkull.get());
    if (!mAcce) return;
    for (auto* renderer : mAcce->GetComponentsInChildren<MeshRenderer>(Node::kWithInactive))
        renderer->outlined = false;  // the frame of glasses is thinner than an outline
}

void Figure::ChangeHair(const String& bundle) {
    if (mHair) mHair->DestroyNow();
    if (mSkull) addHair(bundle);
    matchNewParts();
}

void Figure::ChangeAcce(const String& bundle) {
    if (mAcce) mAcce->DestroyNow();
    if (mSkull) addAcce(bundle);
    matchNewParts();
}

// A head from a photo has one level of detail only. So the farthest body shows it too, in place of the simple face that is a part
// of that body.
void Figure::fitPhotoHead() {
    if (mSkull != head()) {  // the head bone itself would sink into the chest
        mSkull->SetLocalPosition({});
        mSkull->SetLocalScale(Vec3(1, 1, 1) * kPhotoHeadSize);
    }
    eachMaterial([](Ref<Material>& material, MeshRenderer&) {
        if (material->name.startsWith("mat_ch_cmn_face")) material = nullptr;
    });
}

// Each face has a head bone of its own, below which its motions move the features. This bone is hung on the skull.
void Figure::putOnHead(Node* face) {
    // Without a model of its own, the face is a part of the body.
    for (Node* node : RORUR::Common::GetChildListRecursively(mBody.get()))
        if (!face && node->name().contains("ch_fce_")) face = node;

    Node* bone = GetPlayerHeadFromHeadModel(face);
    if (!bone) return;

    bone->SetParent(mSkull.get());
    RORUR::Common::ResetLocalTransform(bone);
    mFaceMotion = bone->AddComponent<MotionPlayer>();
}

void Figure::Wear(KitMaterials& kit, int number) {
    eachMaterial([&](Ref<Material>& material, MeshRenderer&) {
        if (kit.shirt && material->name.contains("mat_ch_sht")) material = kit.shirt;
        if (kit.pants && material->name.contains("mat_ch_pnt")) material = kit.pants;
        if (kit.socks && material->name.contains("mat_ch_sox")) material = kit.socks;
    });
    if (!mBody) return;

    // The body has a mesh for one digit, number_00, and one for two digits, number_01.
    int tens = number > 0 ? number / 10 % 10 : 0;
    int ones = std::max(0, number) % 10;
    for (auto* renderer : mBody->GetComponentsInChildren<MeshRenderer>(Node::kWithInactive)) {
        const String& name = renderer->node().name();
        if (!name.startsWith("number_0")) continue;
        bool isForTwo = name.endsWith("1");
        renderer->materials = isForTwo ? Array{kit.digit(tens), kit.digit(ones)} : Array{kit.digit(ones)};
        renderer->SetActive(number >= 0 && isForTwo == (tens > 0));
    }
}

void Figure::SetSkin(const Ref<Material>& skin, const Ref<Material>& face) {
    if (!skin) return;
    eachMaterial([&](Ref<Material>& material, MeshRenderer&) {
        if (material->name.startsWith("mat_ch_cmn_skin")) material = skin;
        else if (material->name.startsWith("mat_ch_cmn_face")) material = face ? face : skin;
    });
}

void Figure::SetHairColor(int color) {
    if (!mHair || color < 1) return;
    for (auto* renderer : mHair->GetComponentsInChildren<MeshRenderer>(Node::kWithInactive))
        renderer->materials[0]->SetColor("_BaseColor", ColorDef::GetHairColor(color));
}

void Figure::SetLight(STADIUM_SHADER_TYPE light) {
    eachMaterial([&](Ref<Material>& material, MeshRenderer&) { SetShaderParam(*material, light); });
}

// The names of parts end with their level. There are bare hands ("_hand_") and gloved ones ("_glhand_").
bool Figure::isShownAt(const Node& part, int level) const {
    const String& name = part.name();
    return name.view().back() == '0' + level && !name.contains(mIsGK ? "_hand_" : "_glhand_");
}

void Figure::SetGloves(bool isGK) {
    mIsGK = isGK;
    ShowLevel(mLevel);
}

void Figure::ShowLevel(int level) {
    mLevel = level;
    for (auto* renderer : node().GetComponentsInChildren<MeshRenderer>(Node::kWithInactive))
        if (renderer->node().name().contains("_LOD")) renderer->SetActive(isShownAt(renderer->node(), level));
}

void Figure::KeepLevel(int level, int ofHead) {
    ShowLevel(level);
    for (auto* renderer : node().GetComponentsInChildren<MeshRenderer>(Node::kWithInactive)) {
        Node& part = renderer->node();
        if (part.name().startsWith("face_LOD") || part.name().startsWith("hair_LOD")) part.SetActive(isShownAt(part, ofHead));
        if (part.name().contains("_LOD") && !part.active()) part.DestroyNow();
    }
}

float Figure::alphaOf(const Material& material, const Node& part) const {
    float low = mAlpha * mAlpha * mAlpha;  // for what disappears sooner
    if (part.name().startsWith("number_0")) return low;
    if (!mAcce || !part.isBelow(*mAcce)) return mAlpha;

    // The shader multiplies the result by the alpha of the tint, which glasses have. So the lower of `tint` and `low` is seen.
    float tint = material.GetColor("_TintColor").a;
    return tint > 0 ? std::min(low / tint, 1.f) : 1;
}

void Figure::SetAlpha(float alpha) {
    mAlpha = alpha;
    eachMaterial([&](Ref<Material>& material, MeshRenderer& part) {
        material->SetFloat("_Transparency", alphaOf(*material, part.node()));
    });
}

void Figure::SetColor(Color color) {
    eachMaterial([&](Ref<Material>& material, MeshRenderer&) { material->SetColor("_Color", color); });
}

}  // namespace Palvo
