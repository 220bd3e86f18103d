#include "match/actors/MatchShadow.h"

#include "engine/space/Mesh.h"

#include <algorithm>

namespace {

constexpr float kNodeHeight = .0001f;  // metres over the grass
constexpr float kBlobHeight = .015f;   // over the node: any lower, a far camera would let the grass show through the shadow

Ref<engine::Texture> blob() {
    constexpr int kSize = 32;
    constexpr float kDarkest = 120;        // of 255
    constexpr int kPixel = 4, kAlpha = 3;  // bytes of a pixel; which of them is its alpha
    std::vector<uint8_t> pixels(kSize * kSize * kPixel);
    for (int i = 0; i < kSize * kSize; ++i) {
        // 0 in the middle, 1 at the edge. The shadow is darkest some way around the middle, and ends softly.
        float fromMiddle = (Vec2{float(i % kSize), float(i / kSize)} * (2.f / (kSize - 1)) - Vec2{1, 1}).length();
        float depth = std::clamp((1 - fromMiddle) * 1.6f, 0.f, 1.f);
        pixels[i * kPixel + kAlpha] = uint8_t(kDarkest * depth * depth * (3 - 2 * depth));
    }
    return engine::Texture::fromPixels(kSize, kSize, pixels.data());
}

}  // namespace

void MatchShadow::OnCreate() {
    m_shadow = Node::Create("blob_shadow", &node());
    auto* renderer = m_shadow->AddComponent<MeshRenderer>();
    renderer->mesh = New<engine::Mesh>();
    auto corner = [](float x, float z) {
        return engine::Mesh::Vertex{{x, kBlobHeight, z}, {0, 1, 0}, {(x + 1) / 2, (z + 1) / 2}};
    };
    renderer->mesh->addQuad(corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1));

    auto material = New<Material>();
    material->name = "shadow";
    material->shader = "unlit";
    material->transparent = true;
    material->SetTexture("_MainTex", blob());
    renderer->materials = {material};
    SetRadius(.5f);
}

// The director may have moved the shadow elsewhere in the tree, where it would stay.
void MatchShadow::OnDestroy() {
    if (m_shadow && !m_shadow->isBelow(node())) m_shadow->Destroy();
}

void MatchShadow::SetRadius(float metres) {
    if (m_shadow) m_shadow->SetLocalScale({metres, 1, metres});
}

void MatchShadow::SetShadowActive(bool isActive) {
    if (m_shadow) m_shadow->SetActive(isActive);
}

void MatchShadow::UpdateShadowDraw() {
    if (!m_shadow || !m_tgt_pos) return;
    Vec3 above = m_tgt_pos->position();
    m_shadow->SetPosition({above.x, kNodeHeight, above.z});
}

void MatchShadow::OnLateFrame() {
    if (m_auto_update) UpdateShadowDraw();
}
