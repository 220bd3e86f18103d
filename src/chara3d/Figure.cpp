#include "chara3d/Figure.h"

#include "api/ColorDef.h"
#include "chara3d/KitMaterials.h"
#include "common/Extensions.h"
#include "engine/Format.h"
#include "engine/space/Model.h"
#include "framework/ab/Manager.h"

namespace Palvo {

constexpr const char *kSpine1 = "bone/Bip/Spine/Spine1", *kHead = "bone/Bip/Spine/Spine1/Head",
                     *kRightHand = "bone/Bip/Spine/Spine1/R_Shoulder/R_UpperArm/R_Forearm/R_Hand";

Node* Figure::head() const { return mBody ? mBody->Find(kHead) : nullptr; }
Node* Figure::rightHand() const { return mBody ? mBody->Find(kRightHand) : nullptr; }

Node* Figure::add(const String& bundle, Node* parent) {
    auto model = bundle.empty() || !parent ? nullptr : RORUR::Ab::Manager::LoadAsset<engine::Model>(bundle);
    return model ? model->Instantiate(parent) : nullptr;
}

void Figure::Build(const Parts& parts) {
    if (mBody) mBody->DestroyNow();
    mBody = add(parts.body, &node());
    if (!mBody) return;
    for (auto* renderer : mBody->GetComponentsInChildren<MeshRenderer>(true)) {
        const String& name = renderer->node().name();
        if (parts.isGK ? name.contains("_hand_") : name.contains("_glhand_")) renderer->node().DestroyNow();
    }
    mBodyMotion = mBody->AddComponent<MotionPlayer>();
    Node* spine = mBody->Find(kSpine1);
    putOnHead(parts.head ? parts.head->Instantiate(spine) : add(parts.face, spine));
    mHair = add(parts.hair, head());
    if (mHair) mHair->SetLocalPosition(-head()->localPosition());  // it was modelled above the spine, as faces are
    add(parts.acce, head());
    SetAlpha(mAlpha);
}

// A face comes with a head bone of its own, or with its body. Its features move below it.
void Figure::putOnHead(Node* face) {
    for (Node* node : RORUR::Common::GetChildListRecursively(mBody.get()))
        if (!face && node->name().contains("ch_fce_")) face = node;
    Node* bone = face ? face->Find("Spine1/Head") : nullptr;
    if (!bone || !head()) return;
    bone->SetParent(head());
    RORUR::Common::ResetLocalTransform(bone);
    mFaceMotion = bone->AddComponent<MotionPlayer>();
}

template <class F>
void Figure::eachMaterial(F change) {
    if (!mBody) return;
    for (auto* renderer : mBody->GetComponentsInChildren<MeshRenderer>(true))
        for (auto& material : renderer->materials)
            if (material) change(material, *renderer);
}

void Figure::Wear(KitMaterials& kit, int number) {
    eachMaterial([&](Ref<Material>& material, MeshRenderer&) {
        for (auto& [place, own] : {std::pair{"mat_ch_sht", kit.shirt}, {"mat_ch_pnt", kit.pants}, {"mat_ch_sox", kit.socks}})
            if (own && material->name.contains(place)) material = own;
    });
    if (!mBody) return;
    int tens = number > 0 ? number / 10 % 10 : 0;
    for (auto* renderer : mBody->GetComponentsInChildren<MeshRenderer>(true)) {
        const String& name = renderer->node().name();
        if (!name.startsWith("number_0")) continue;
        bool isWide = name.endsWith("1");
        renderer->materials =
            isWide ? Array{kit.digit(tens), kit.digit(std::max(0, number) % 10)} : Array{kit.digit(std::max(0, number) % 10)};
        renderer->SetActive(number > 0 && isWide == (tens > 0));
    }
}

void Figure::SetSkin(const Ref<Material>& skin) {
    if (skin)
        eachMaterial([&](Ref<Material>& material, MeshRenderer&) {
            if (material->name.startsWith("mat_ch_cmn_skin")) material = skin;
        });
}

void Figure::SetHairColor(int color) {
    if (!mHair || color < 1) return;
    for (auto* renderer : mHair->GetComponentsInChildren<MeshRenderer>(true))
        renderer->materials[0]->SetColor("_BaseColor", ColorDef::GetHairColor(color));
}

void Figure::SetLight(STADIUM_SHADER_TYPE light) {
    eachMaterial([&](Ref<Material>& material, MeshRenderer&) { SetShaderParam(*material, light); });
}

static bool isLevel(const Node& node, int level) { return node.name().endsWith(Format::text("_LOD{0}", level)); }

void Figure::ShowLevel(int level) {
    for (auto* renderer : node().GetComponentsInChildren<MeshRenderer>(true))
        if (renderer->node().name().contains("_LOD")) renderer->SetActive(isLevel(renderer->node(), level));
}

void Figure::KeepLevel(int level) {
    for (auto* renderer : node().GetComponentsInChildren<MeshRenderer>(true))
        if (renderer->node().name().contains("_LOD") && !isLevel(renderer->node(), level)) renderer->node().DestroyNow();
}

void Figure::SetAlpha(float alpha) {
    mAlpha = alpha;
    eachMaterial([&](Ref<Material>& material, MeshRenderer&) { material->SetFloat("_Transparency", alpha); });
}

void Figure::SetColor(Color color) {
    eachMaterial([&](Ref<Material>& material, MeshRenderer&) { material->SetColor("_Color", color); });
}

}  // namespace Palvo
