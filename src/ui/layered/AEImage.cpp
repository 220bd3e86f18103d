#include "ui/layered/AEImage.h"

#include "api/Layered.h"
#include "engine/Clock.h"
#include "engine/Node.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"

#include <algorithm>

WIDGET(RUZoro3::AEImage)

namespace RUZoro3 {

void AEImage::SetSourceClip(const Ref<SourceClip>& clip) {
    mSource = clip;
    mClip = clone(clip);
    mDirty = true;
    engine::Layout::changed(node());
}

CompItem* AEImage::mainComposition() const { return mClip ? mClip->compositions.get(0).get() : nullptr; }
float AEImage::duration() const { return mainComposition() ? mainComposition()->duration : 0; }

float AEImage::frameRate() const {
    const CompItem* main = mainComposition();
    return main && main->frameRate > 0 ? main->frameRate : 1;
}

void AEImage::SetPlayedSpan(float in, float out) {
    mIn = in;
    mOut = out;
    mEnd = false;
}

void AEImage::SetPlayTime(float seconds) {
    mTime = seconds;
    mEnd = false;
    mDirty = true;
}

void AEImage::SetColor(Color color) {
    Graphic::SetColor(color);
    mDirty = true;
}

// Plays until the last frame begins. Only the end that lies ahead is checked: what starts outside its span runs into it.
void AEImage::MoveClock() {
    float dt = IsUnscaledTime ? Clock::unscaledDeltaTime() : Clock::deltaTime();
    if (!autoPlay || dt <= 0) return;
    float last = duration() - 1 / frameRate() + .000001f;  // a little later, so that rounding doesn't show the frame before
    float in = std::max(0.f, std::min(last, mIn));
    float out = std::max(0.f, std::min(last, mOut));
    float low = std::min(in, out);
    float high = std::max(in, out);
    float time = mTime + dt * playSpeed;
    if (playSpeed < 0 && time < low) time = playLoop ? high : low;
    if (playSpeed >= 0 && time > high) time = playLoop ? low : high;
    mEnd = playSpeed != 0 && time == mTime;  // it can't go on
    if (time != mTime) SetPlayTime(time);
}

void AEImage::PlayUpdate() {
    bool isNewFrame = mFrame != Clock::frameCount();
    mFrame = Clock::frameCount();
    if (isNewFrame) MoveClock();
    if (mDirty || !(mArea == node().rect())) MakePicture();
}

void AEImage::MakePicture() {
    mDirty = false;
    mArea = node().rect();
    const CompItem* main = mainComposition();
    if (!main || main->width <= 0 || main->height <= 0) return;

    // From the pixels of the composition, whose y goes down, to the area of the node.
    Matrix root;
    root.x.x = mArea.width / float(main->width);
    root.y.y = -mArea.height / float(main->height);
    root.z.z = (std::abs(root.x.x) + std::abs(root.y.y)) / 2;  // depth, which only a node that follows a layer needs
    root.origin = {mArea.x, mArea.top()};

    mEngine.PlayUpdate(*mClip, root, mColor, mTime, blendingMode);
    ++mPictures;
}

Layer* AEImage::GetLayer(const String& name) const {
    if (!mClip) return nullptr;
    for (auto& composition : mClip->compositions)
        for (auto& layer : composition->layers)
            if (layer->name == name) return layer.get();
    return nullptr;
}

const LayerTransform* AEImage::GetLayerTransform(const Layer* layer) {
    if (!layer) return nullptr;
    PlayUpdate();  // or the layer would still be where it was in the last frame
    return mEngine.GetLayerTransform(layer);
}

bool AEImage::SetLayerFootage(const String& layer, const String& footage) {
    Layer* found = GetLayer(layer);
    for (int i = 0; found && i < mClip->footages.size(); ++i) {
        if (mClip->footages[i]->name != footage) continue;
        found->sourceIndex = i;
        found->sourceType = ItemType::Footage;
        mDirty = true;
        return true;
    }
    return false;
}

bool AEImage::SetLayerVisible(const String& layer, bool visible) {
    Layer* found = GetLayer(layer);
    if (!found) return false;
    if (visible) found->layerFlags |= LayerFlag::VideoActive;
    else found->layerFlags &= ~LayerFlag::VideoActive;
    mDirty = true;
    return true;
}

void AEImage::SetComposition(const Array<Ref<CompItem>>& compositions, const Array<Ref<FootageItem>>& footages) {
    if (!mClip) mClip = New<SourceClip>();
    mClip->compositions = compositions;
    mClip->footages = footages;
    mDirty = true;
}

void AEImage::Draw(engine::DrawList& list) const {
    // The pictures have their upper left corner first, and the list wants the lower left one, which is their last.
    for (auto& q : mEngine.Vertices())
        list.quad(mTexture, {q.corners[3], q.corners[0], q.corners[1], q.corners[2]}, {q.uv[3], q.uv[0], q.uv[1], q.uv[2]},
            {q.color, q.color, q.color, q.color}, q.adds);
}

engine::Extent AEImage::Width() const {
    const CompItem* main = mainComposition();
    return {.min = 0, .preferred = main ? float(main->width) : 0};
}

engine::Extent AEImage::Height(float width) const {
    const CompItem* main = mainComposition();
    if (!main || main->width <= 0) return {.min = 0, .preferred = 0};
    float scale = std::min(width / float(main->width), 1.f);
    return {.min = 0, .preferred = float(main->height) * scale};
}

void AEImage::CopyFrom(const Component& other) {
    Graphic::CopyFrom(other);
    auto& from = static_cast<const AEImage&>(other);
    autoPlay = from.autoPlay;
    playLoop = from.playLoop;
    playSpeed = from.playSpeed;
    IsUnscaledTime = from.IsUnscaledTime;
    blendingMode = from.blendingMode;
    mIn = from.mIn;
    mOut = from.mOut;
    mTime = from.mTime;
    mTexture = from.mTexture;
    SetSourceClip(from.mSource);
}

}  // namespace RUZoro3
