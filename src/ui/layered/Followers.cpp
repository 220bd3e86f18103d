#include "ui/layered/Followers.h"

#include "engine/Node.h"
#include "engine/space/Vectors.h"

namespace RUZoro3 {

using engine::cross, engine::dot, engine::unit;

// The rotation that leads to these three axes. Each row is the whole quaternion times a number: 4w, 4x, 4y or 4z. A row with a
// large number is taken, since rounding errors would spoil one whose number is near 0.
static Quat rotationOf(Vec3 x, Vec3 y, Vec3 z) {
    const Quat scaled[] = {
        {y.z - z.y, z.x - x.z, x.y - y.x, 1 + x.x + y.y + z.z},
        {1 + x.x - y.y - z.z, x.y + y.x, x.z + z.x, y.z - z.y},
        {x.y + y.x, 1 - x.x + y.y - z.z, y.z + z.y, z.x - x.z},
        {x.z + z.x, y.z + z.y, 1 - x.x - y.y + z.z, x.y - y.x},
    };
    int row = 3;
    if (x.x + y.y + z.z > 0) row = 0;
    else if (x.x >= y.y && x.x >= z.z) row = 1;
    else if (y.y > z.z) row = 2;

    const Quat& q = scaled[row];
    float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

void Util::MatrixDecompose(const Matrix& matrix, Vec3& scale, Quat& rotation, Vec3& translation) {
    // Three axes at right angles: what an axis shares with those before it is taken away.
    Vec3 x = unit(matrix.x);
    Vec3 up = matrix.y - x * dot(matrix.y, x);
    Vec3 y = unit(up);
    Vec3 ahead = matrix.z - x * dot(matrix.z, x) - y * dot(matrix.z, y);
    Vec3 z = unit(ahead);

    float sign = dot(cross(x, y), z) < 0 ? -1 : 1;  // a mirrored matrix gets negative scales, since no rotation can mirror
    scale = Vec3(matrix.x.length(), up.length(), ahead.length()) * sign;
    rotation = rotationOf(x * sign, y * sign, z * sign);
    translation = matrix.origin;
}

void AELayerConstraint::SetLayerHide(bool hide) {
    if (!player || !mLayer) return;
    bool isHidden = !(mLayer->layerFlags & LayerFlag::VideoActive);
    if (isHidden == hide) return;
    mLayer->layerFlags ^= LayerFlag::VideoActive;
    player->SetDirty();
}

void AELayerConstraint::UpdateMatrix() {
    Layer* layer = player ? player->GetLayer(layerName) : nullptr;
    if (layer != mLayer.get()) {
        mLayer = layer;
        mWasShown = layer && layer->layerFlags & LayerFlag::VideoActive;
    }
    if (!layer) return;
    SetLayerHide(layerHide);
    const LayerTransform* entry = player->GetLayerTransform(layer);
    bool isVisible = entry && entry->active;
    if (isVisible) follow(*entry);
    if (lockVisibility) show(isVisible);
}

void AELayerConstraint::follow(const LayerTransform& entry) {
    Matrix place = player->node().world() * entry.matrix;
    place.y = -place.y;  // a layer's y goes down
    if (node().parent()) place = node().parent()->world().inverse() * place;
    Vec3 scale, position;
    Quat rotation;
    Util::MatrixDecompose(place, scale, rotation, position);
    if (lockScale) node().SetLocalScale(scale);
    if (lockRotation) node().SetLocalRotation(rotation);

    // Only a new position is set, since no layout ever moves a node again whose position has been set.
    if (lockPosition && position != node().localPosition()) node().SetLocalPosition(position);

    if (!lockColor) return;
    Color color = player->color() * Color{1, 1, 1, entry.opacity};
    if (auto* graphic = node().GetComponent<Graphic>(); graphic && graphic->color() != color) graphic->SetColor(color);
    if (auto* group = node().GetComponent<GroupAlpha>()) group->SetAlpha(color.a);
}

// The node itself stays active, or it would no longer follow the layer.
void AELayerConstraint::show(bool visible) {
    if (auto* graphic = node().GetComponent<Graphic>()) graphic->SetEnabled(visible);
    for (int i = node().childCount() - 1; i >= 0; --i) node().child(i)->SetActive(visible);
}

void AECanvasGroupColor::OnStart() {
    for (auto* graphic : node().GetComponentsInChildren<Graphic>()) mGraphics.emplace_back(graphic);
}

void AECanvasGroupColor::OnFrame() {
    for (auto& graphic : mGraphics)
        if (graphic) graphic->SetColor(m_Color);
}

}  // namespace RUZoro3
