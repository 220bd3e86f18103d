#pragma once

#include "engine/Matrix.h"
#include "engine/Object.h"

#include <cstdint>
#include <vector>

namespace RUZoro3 {

struct AnimCurve;
struct CompItem;
struct FootageItem;
struct Layer;
struct SourceClip;

// These numbers stand in the files of the authoring tool.
namespace BlendingMode {
enum : uint8_t { Normal = 0, Multiply = 4, Add = 9 };
}
namespace LayerType {
enum : uint8_t { AV, Light, Camera, Text, Vector };  // AV is what shows a picture, a film or a composition
}
namespace LayerFlag {
enum : int {
    VideoActive = 1,  // is seen
    AudioActive = 2,  // its time and opacity are worked out, also while it isn't seen
    AdjustmentLayer = 512,
    LookAtCamera = 4096,
    LookAtPOI = 8192,
    NullLayer = 65536,
    GuideLayer = 262144
};
}
namespace ItemType {
enum : uint8_t { Folder, Comp, Footage };  // Comp is a composition of layers, and Footage a picture or a film
}
namespace ItemFlag {
enum : int { HasVideo = 16, HasAudio = 32, Still = 64 };
}

// A layer at one moment. If two layers show the same composition, each layer of that composition has two of these.
struct LayerTransform {
    const Layer* layer = nullptr;
    bool eval = false;       // whether its matrix has been worked out
    bool active = false;     // whether the present time lies within its span
    int parent = -1;         // the index of the layer whose place it follows
    Matrix matrix;           // from its pixels to the units of the node
    double currentTime = 0;  // in the composition that the layer belongs to
    double innerTime = 0;    // in what the layer shows, which may run faster, or begin later
    float opacity = 0;
    int layerFlags = 0;
    uint8_t blendingMode = 0;
};

// One picture, upper left corner first and on clockwise.
struct Quad {
    Vec2 corners[4], uv[4];
    Color color;
    bool adds = false;  // its light comes to what lies behind, instead of covering it
};

// Flattens the layers of a clip at a moment into pictures, the hindmost first.
class PlayEngine {
public:
    // `root` leads from the pixels of the clip to the units of the node. `color` and `blendingMode` are those of the node.
    void PlayUpdate(const SourceClip& clip, const Matrix& root, Color color, float time, uint8_t blendingMode);
    const std::vector<Quad>& Vertices() const { return mQuads; }  // the pictures of the latest PlayUpdate()
    const LayerTransform* GetLayerTransform(const Layer* layer);  // nullptr when the clip hasn't reached it

private:
    int AddTransforms(int container, const CompItem& composition);
    LayerTransform& GetTransform(int index, bool force);  // with its matrix; for a layer that isn't seen only if `force`
    void ProcessLayer(int index);
    void ProcessFootage(const LayerTransform& layer, const FootageItem& footage);

    const SourceClip* mClip = nullptr;
    Color mColor;
    std::vector<LayerTransform> mLayers;
    std::vector<Quad> mQuads;
};

double AnimCurveEval(const AnimCurve* curve, double time, double otherwise);  // `otherwise` is the value without a curve

// For a camera that sees the whole picture, with a lens of 50 mm on a film 36 mm wide: its angle from top to bottom, in degrees,
// and its distance, in pixels.
float GetDefaultCameraAngle(int width, int height);
inline float GetDefaultCameraDistance(int width) { return float(width) * (50.f / 36); }

}  // namespace RUZoro3
