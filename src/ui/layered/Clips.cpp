/*
 * Reads clips from a bundle or builds them in code. To build one, emptyClip makes the main
 * composition, addPicture puts layers into it, and curveOf supplies the curves that move them.
 * SetClipOf hands a loaded clip to an image, which plays its own copy.
 */
#include "ui/layered/Clips.h"

#include "common/RecordJson.h"
#include "ui/layered/AEImage.h"

namespace RUZoro3 {

static constexpr float kFrameRate = 30;

Ref<ClipAsset> ClipAsset::fromFile(std::string_view bytes) {
    auto asset = New<ClipAsset>();
    try {
        asset->clip = wire::fromJson<SourceClip>(bytes);
    } catch (const std::exception&) {
        return nullptr;
    }
    // JSON without a clip fails too, so SetClipOf can use the clip of a loaded asset unchecked.
    return asset->clip ? asset : nullptr;
}

bool SetClipOf(AEImage& image, engine::Bundle& bundle, const String& name) {
    auto asset = bundle.load<ClipAsset>(name);
    if (!asset) return false;
    if (!asset->clip->textures.empty()) image.SetTexture(bundle.load<engine::Texture>(asset->clip->textures[0]));
    image.SetSourceClip(asset->clip);
    return true;
}

Ref<SourceClip> emptyClip(int width, int height, float seconds) {
    auto main = New<CompItem>();
    main->width = width;
    main->height = height;
    main->duration = seconds;
    // AEImage stops one frame before the end: at about 1.967 in a clip of 2 seconds.
    main->frameRate = kFrameRate;
    main->layers = Array<Ref<Layer>>(0);
    auto clip = New<SourceClip>();
    clip->compositions = {main};
    clip->footages = Array<Ref<FootageItem>>(0);
    return clip;
}

// Times must ascend, since AnimCurveEval searches them by halves. From (0, 0) to (1, 10) the value
// at .25 is 1.5625, not 2.5.
Ref<AnimCurve> curveOf(std::initializer_list<std::pair<float, float>> timesAndValues) {
    auto made = New<AnimCurve>();
    made->keys = Array<Ref<AnimCurveKey>>(0);
    for (auto& [time, value] : timesAndValues) {
        auto key = New<AnimCurveKey>();
        key->time = time;
        key->value = value;
        made->keys.add(key);
    }
    return made;
}

Layer& addPicture(SourceClip& clip, int width, int height, int color) {
    auto file = New<FileSource>();
    file->v0 = file->u1 = 1;  // the whole texture, from its upper left corner (0, 1) to its lower right one (1, 0)
    auto picture = New<FootageItem>();
    picture->itemFlags = ItemFlag::HasVideo;
    picture->color = color;
    picture->width = width;
    picture->height = height;
    picture->files = {file};

    auto layer = New<Layer>();
    // With AudioActive, its opacity is worked out even while it isn't seen.
    layer->layerFlags = LayerFlag::VideoActive | LayerFlag::AudioActive;
    layer->sourceType = ItemType::Footage;
    // Taken before the footage is added below, so it is the index of the new one.
    layer->sourceIndex = clip.footages.size();
    layer->parentIndex = -1;
    // With a duration of 0 the layer would never be active.
    layer->duration = clip.compositions[0]->duration;
    layer->stretchTime = 1;
    // The middle of the picture: an anchor is stored as the way from there to the corner.
    layer->anchorX = curveOf({{0, float(-width) / 2}});
    // A height of 60 gives -30, so the picture reaches 30 to either side of the layer's position.
    layer->anchorY = curveOf({{0, float(-height) / 2}});
    clip.footages.add(picture);
    clip.compositions[0]->layers.add(layer);
    return *layer;
}

}  // namespace RUZoro3
