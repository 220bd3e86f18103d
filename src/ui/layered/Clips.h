#pragma once

#include "api/Layered.h"
#include "engine/Bundle.h"

// Where moving pictures come from: out of a bundle, or put together in code.
namespace RUZoro3 {

class AEImage;

// In a bundle a clip is its records as JSON, with the pictures that it names beside it.
class ClipAsset : public Object {
public:
    static constexpr engine::AssetKind kind = engine::AssetKind::Data;
    static Ref<ClipAsset> fromFile(std::string_view bytes);
    static Ref<ClipAsset> standIn() { return nullptr; }  // nothing is shown in place of a clip that can't be read
    Ref<SourceClip> clip;
};

// Gives the image the clip of that name from the bundle, with the first texture that the clip names. Without such a clip it
// changes nothing, and returns false.
bool SetClipOf(AEImage& image, engine::Bundle& bundle, const String& name);

Ref<SourceClip> emptyClip(int width, int height, float seconds);
// Makes a curve through these points, which is flat at each of them.
Ref<AnimCurve> curveOf(std::initializer_list<std::pair<float, float>> timesAndValues);
// Adds a layer below all others. It shows the whole texture in this size and colour, and turns about its own middle.
Layer& addPicture(SourceClip& clip, int width, int height, int color);

}  // namespace RUZoro3
