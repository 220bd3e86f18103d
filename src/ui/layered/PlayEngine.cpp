#include "ui/layered/PlayEngine.h"

#include "api/Layered.h"
#include "engine/Log.h"
#include "engine/space/Vectors.h"

#include <algorithm>
#include <cmath>

namespace RUZoro3 {
namespace {

// Such layers serve others, or whoever makes the clip.
constexpr int kNeverSeen = LayerFlag::AdjustmentLayer | LayerFlag::NullLayer | LayerFlag::GuideLayer;
constexpr int kVideoOrAudio = LayerFlag::VideoActive | LayerFlag::AudioActive;
constexpr float kInvisible = 1.f / 255;
constexpr size_t kMostLayers = 20000;  // PlayUpdate() adds no more, since a composition may show itself
constexpr bool kForce = true;          // for GetTransform()

struct Curves {
    const Ref<AnimCurve>&x, &y, &z;
};

Vec3 at(const Curves& curves, double time, double otherwise) {
    auto one = [&](const Ref<AnimCurve>& curve) { return float(AnimCurveEval(curve.get(), time, otherwise)); };
    return {one(curves.x), one(curves.y), one(curves.z)};
}

Quat turned(Vec3 radians) {
    Vec3 degrees = radians * engine::kDegreesPerRadian;
    return Quat::around({1, 0, 0}, degrees.x) * Quat::around({0, 1, 0}, degrees.y) * Quat::around({0, 0, 1}, degrees.z);
}

Matrix matrixOf(const Layer& l, double time) {
    Quat orientation = turned(at({l.orientationX, l.orientationY, l.orientationZ}, time, 0));
    Quat rotation = turned(at({l.rotateX, l.rotateY, l.rotateZ}, time, 0));
    Vec3 position = at({l.positionX, l.positionY, l.positionZ}, time, 0);
    Vec3 scale = at({l.scaleX, l.scaleY, l.scaleZ}, time, 1);
    Matrix place = Matrix::of(position, orientation * rotation, scale);
    Matrix anchor;  // is stored as the way from the anchor to the layer's corner, and therefore added
    anchor.origin = at({l.anchorX, l.anchorY, l.anchorZ}, time, 0);
    return place * anchor;
}

bool isActive(const Layer& layer, double time) {
    double end = layer.inPoint + layer.duration;
    bool isBackwards = layer.duration < 0;  // a reversed layer ends before its inPoint
    return isBackwards ? end <= time && time < layer.inPoint : layer.inPoint <= time && time < end;
}

template <class T>
const T* itemOf(const Array<Ref<T>>& all, int index) {
    return all.get(index).get();
}

}  // namespace

float GetDefaultCameraAngle(int width, int height) {
    constexpr double kDegrees = 180 / std::numbers::pi;  // in a radian; the engine's own number is only a float
    constexpr double kLens = 50;                         // mm
    constexpr double kHalfWidth = 18;                    // of the film, in mm
    double halfHeight = double(std::max(height, 1)) / std::max(width, 1) * kHalfWidth;
    return float(2 * kDegrees * std::atan2(halfHeight, kLens));
}

// Between two keys lies a cubic that has their slopes.
double AnimCurveEval(const AnimCurve* curve, double time, double otherwise) {
    if (!curve || curve->keys.empty()) return otherwise;
    auto& keys = curve->keys;
    if (time <= keys.first()->time) return keys.first()->value;
    if (time >= keys.last()->time) return keys.last()->value;
    auto next = std::lower_bound(keys.begin(), keys.end(), time, [](auto& key, double t) { return key->time < t; });
    const AnimCurveKey& a = **(next - 1);
    const AnimCurveKey& b = **next;
    double length = b.time - a.time;
    double s = (time - a.time) / length;
    double s2 = s * s;
    double s3 = s2 * s;
    double slopes = (s3 - 2 * s2 + s) * a.rslope + (s3 - s2) * b.lslope;
    return (2 * s3 - 3 * s2 + 1) * a.value + (3 * s2 - 2 * s3) * b.value + length * slopes;
}

void PlayEngine::PlayUpdate(const SourceClip& clip, const Matrix& root, Color color, float time, uint8_t blendingMode) {
    const CompItem* main = itemOf(clip.compositions, 0);
    if (!main || main->layers.empty()) return logWarning("a moving picture without layers");
    mClip = &clip;
    mColor = color;
    mLayers.clear();
    mQuads.clear();

    // The node stands for a layer that shows the main composition.
    constexpr int kNode = 0;
    mLayers.push_back({.eval = true,
        .active = true,
        .matrix = root,
        .currentTime = time,
        .innerTime = time,
        .opacity = color.a,
        .layerFlags = kVideoOrAudio,
        .blendingMode = blendingMode});

    // The topmost layer stands first in a composition, and is drawn last.
    int first = AddTransforms(kNode, *main);
    for (int i = main->layers.size(); i--;) ProcessLayer(first + i);
}

// Adds the layers of a composition that the layer `container` shows, and returns the index of the first. A layer's place depends
// on its parent layer; its time, opacity and blending depend on the container.
int PlayEngine::AddTransforms(int container, const CompItem& composition) {
    int first = int(mLayers.size());
    int count = composition.layers.size();

    for (auto& layer : composition.layers) {
        const LayerTransform& in = mLayers[size_t(container)];  // found anew each time, since the list grows below
        LayerTransform made;
        made.layer = layer.get();
        made.currentTime = in.innerTime;
        made.parent = layer->parentIndex >= 0 && layer->parentIndex < count ? first + layer->parentIndex : container;

        made.active = isActive(*layer, in.innerTime);
        made.layerFlags = in.layerFlags & layer->layerFlags;
        if ((layer->layerFlags & kNeverSeen) || !made.active) made.layerFlags &= ~kVideoOrAudio;
        made.blendingMode = layer->blendingMode == BlendingMode::Add ? uint8_t(BlendingMode::Add) : in.blendingMode;

        if (made.layerFlags & kVideoOrAudio) {
            double stretch = layer->stretchTime == 0 ? 1 : layer->stretchTime;
            double steadyTime = (in.innerTime - layer->inPoint) / stretch + layer->offsetTime;
            made.innerTime = AnimCurveEval(layer->timeRemap.get(), in.innerTime, steadyTime);
            made.opacity = in.opacity * float(AnimCurveEval(layer->opacity.get(), in.innerTime, 1));
            if (made.opacity < kInvisible) made.layerFlags &= ~LayerFlag::VideoActive;
        }

        mLayers.push_back(made);
    }

    return first;
}

LayerTransform& PlayEngine::GetTransform(int index, bool force) {
    LayerTransform& layer = mLayers[size_t(index)];
    if (layer.eval || (!force && !(layer.layerFlags & LayerFlag::VideoActive))) return layer;
    layer.eval = true;  // set first, since a chain of parents may lead back to this layer
    layer.matrix = GetTransform(layer.parent, kForce).matrix * matrixOf(*layer.layer, layer.currentTime);
    return layer;
}

void PlayEngine::ProcessLayer(int index) {
    LayerTransform layer = GetTransform(index, !kForce);  // a copy: AddTransforms makes the list itself grow
    if (layer.layer->layerType != LayerType::AV || !(layer.layerFlags & LayerFlag::VideoActive)) return;
    if (layer.layer->sourceType == ItemType::Footage) {
        if (auto* footage = itemOf(mClip->footages, layer.layer->sourceIndex)) ProcessFootage(layer, *footage);
    } else if (layer.layer->sourceType == ItemType::Comp) {
        auto* inner = itemOf(mClip->compositions, layer.layer->sourceIndex);
        if (!inner || inner->layers.empty() || mLayers.size() > kMostLayers) return;
        int first = AddTransforms(index, *inner);
        for (int i = inner->layers.size(); i--;) ProcessLayer(first + i);
    }
}

void PlayEngine::ProcessFootage(const LayerTransform& layer, const FootageItem& footage) {
    int count = footage.files.size();
    if (!(footage.itemFlags & ItemFlag::HasVideo) || count == 0) return;

    int frame = count == 1 ? 0 : int(std::floor(layer.innerTime * footage.frameRate)) % count;
    if (frame < 0) frame += count;
    auto* file = itemOf(footage.files, frame);
    if (!file) return;

    Color tint = Color::hex(uint32_t(footage.color) & 0xFFFFFF);
    float width = float(footage.width);
    float height = float(footage.height);

    auto corner = [&](float x, float y) { return (layer.matrix * Vec3(x, y)).xy(); };
    Quad quad = {{corner(0, 0), corner(width, 0), corner(width, height), corner(0, height)},
        {{file->u0, file->v0}, {file->u1, file->v0}, {file->u1, file->v1}, {file->u0, file->v1}},
        {mColor.r * tint.r, mColor.g * tint.g, mColor.b * tint.b, layer.opacity}, layer.blendingMode == BlendingMode::Add};

    // So the files mark a picture that lies in its texture with a quarter turn.
    bool liesTurned = file->u0 > file->u1;
    if (liesTurned) {
        quad.uv[1] = {file->u0, file->v1};
        quad.uv[3] = {file->u1, file->v0};
    }

    mQuads.push_back(quad);
}

const LayerTransform* PlayEngine::GetLayerTransform(const Layer* layer) {
    for (size_t i = 0; i < mLayers.size(); ++i)
        if (mLayers[i].layer == layer) return &GetTransform(int(i), kForce);
    return nullptr;
}

}  // namespace RUZoro3
