#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/TextEffects.h"

// Changes how its node and all below it are drawn, while it is enabled.
class MeshEffect : public engine::Visual {
public:
    void Begin(engine::DrawList& list) const override { mMark = list.mark(); }
    void End(engine::DrawList& list) const override { ModifyMesh(list, mMark); }

protected:
    virtual void ModifyMesh(engine::DrawList& list, size_t mark) const = 0;  // changes what was drawn since the mark

private:
    mutable size_t mMark = 0;
};

// A gradient over pictures. A label has one of its own in its effects().
class GradationText : public MeshEffect {
public:
    TextEffects::Gradation EffectGradient;
    void CopyFrom(const Component& other) override;

private:
    void ModifyMesh(engine::DrawList& list, size_t mark) const override;
};

// Four copies behind the picture of its node. A label has an outline of its own in its effects().
class XguiOutline : public engine::Visual {
public:
    TextEffects::Outline effect;
    void Begin(engine::DrawList& list) const override;
    void CopyFrom(const Component& other) override;
};

// Sizes its node once, so that it shows as a border around the flag in front of it. Both nodes have the same parent.
class UIFlagUnderlay : public Component {
public:
    Handle<Node> m_flag;
    float m_width = 2;  // by how much the border is larger than the flag, in units of the world
    Vec2 m_offset;      // additional border on each side
    void OnStart() override { Core(); }
    void Core();  // sizes and places the node now
};

namespace RORUR::Ui {

// Shows its node and all below it only where a texture, stretched over the node, is opaque. Rows that a list makes later are
// masked too.
class AlphaMask : public MeshEffect {
public:
    void SetTexture(const Ref<engine::Texture>& texture);
    float alphaAt(Vec2 place) const;
    void CopyFrom(const Component& other) override;

private:
    void ModifyMesh(engine::DrawList& list, size_t mark) const override;
    std::vector<uint8_t> mPixels;
    int mWidth = 0, mHeight = 0;
};

// An image that is drawn and hit as a polygon, a fan around its first point.
class PolygonalImage2D : public Image {
public:
    Array<Vec2> points;  // measured from the pivot; without any, the corners of its node
    void resetPoints() { points = corners(0); }
    void resetPointsSmaller() { points = corners(.05f); }
    static Vec2 calcUV(const Rect& area, Vec2 position);

    void Draw(engine::DrawList& list) const override;
    bool Catches(Vec2 point) const override;
    void CopyFrom(const Component& other) override;

private:
    Array<Vec2> corners(float inset) const;
};

// Scales what was made for a screen of another size until it covers its canvas; once each time it is enabled.
class ScreenAdjuster : public Component {
public:
    // Which canvas it scales for: any, only a wider one than the screen it was made for, only a taller one.
    enum class ScalingMode { BothCase, LongerWidthCase, LongerHeightCase };
    float baseWidth = 640, baseHeight = 1136;
    ScalingMode scaleMode = ScalingMode::BothCase;
    float factorFor(Vec2 canvas) const;
    void OnFrame() override;
};

}  // namespace RORUR::Ui

namespace RORUR::Art::GUI {

// Greys out or tints a whole panel. Graphics have no materials here that could be replaced, so it changes how they are
// drawn, in one of two ways.
class MaterialChanger : public MeshEffect {
public:
    enum class Replacement { Tinted, Grey };  // what is grey is tinted as well
    Replacement replacement = Replacement::Grey;
    Color color;
    void CopyFrom(const Component& other) override;

private:
    void ModifyMesh(engine::DrawList& list, size_t mark) const override;
};

// Draws the picture of its node over the whole canvas.
class Stretch : public MeshEffect {
    void ModifyMesh(engine::DrawList& list, size_t mark) const override;
};

// Lets the mesh of its node show one sprite of an atlas.
class UseSpriteToMeshUV : public Component {
public:
    Ref<Sprite> sprite;
    void OnStart() override;
};

}  // namespace RORUR::Art::GUI

namespace RUZoro3 {

// Lets ordinary graphics add their light to what lies behind them, as layers of an animation can. Whatever its name says, it
// multiplies nothing: all colours that are drawn are premultiplied already.
class AEVertexColorPremultiply : public MeshEffect {
public:
    bool blendingAdd = false;
    void CopyFrom(const Component& other) override;

private:
    void ModifyMesh(engine::DrawList& list, size_t mark) const override;
};

}  // namespace RUZoro3
