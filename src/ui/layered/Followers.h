#pragma once

#include "api/Layered.h"
#include "ui/layered/AEImage.h"

namespace RUZoro3 {

namespace Util {
void MatrixDecompose(const Matrix& matrix, Vec3& scale, Quat& rotation, Vec3& translation);
}

// Makes its node stand in for one layer of a playing animation.
class AELayerConstraint : public Component {
public:
    Handle<AEImage> player;
    String layerName;
    bool layerHide = true;  // hides the layer, since the node stands in for it
    // What the node takes over from the layer.
    bool lockPosition = true, lockRotation = true, lockScale = true, lockVisibility = true, lockColor = true;

    void UpdateMatrix();
    void OnEnable() override { UpdateMatrix(); }
    void OnFrame() override { UpdateMatrix(); }
    void OnDisable() override { SetLayerHide(!mWasShown); }

private:
    void SetLayerHide(bool hide);
    void follow(const LayerTransform& entry);
    void show(bool visible);

    Ref<Layer> mLayer;
    bool mWasShown = true;  // whether the layer was shown before the node stood in for it
};

// Gives one colour to all graphics on its node and below that were active in its first frame.
class AECanvasGroupColor : public Component {
public:
    Color m_Color;
    void OnStart() override;
    void OnFrame() override;

private:
    std::vector<Handle<Graphic>> mGraphics;
};

}  // namespace RUZoro3
