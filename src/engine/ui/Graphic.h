#pragma once

#include "engine/Draw.h"
#include "engine/ui/Visual.h"

// What draws something of its own and may stop a finger.
class Graphic : public engine::Visual {
public:
    Color color() const { return mColor; }
    virtual void SetColor(Color color) { mColor = color; }
    bool catchesRays() const { return mCatchesRays; }  // whether a touch ends here, or reaches what lies behind
    void SetCatchesRays(bool catches) { mCatchesRays = catches; }
    // A second colour over its own: this is how a control shows its state.
    void SetTint(Color tint) { mTint = tint; }

    bool Catches(Vec2 point) const override;
    void CopyFrom(const Component& other) override;

protected:
    Color mColor, mTint;
    bool mCatchesRays = true;
};

// A part of a texture, by name.
class Sprite : public Object {
public:
    String name;
    Ref<engine::Texture> texture;
    Rect uv = {0, 0, 1, 1};
};

// How an image looks while it has no picture.
struct Shape {
    float radius = 0, border = 0, shadow = 0;
    Color fill, borderColor;
    String icon;             // a name of the icon font
    float iconShare = .55f;  // its size, as a share of the shorter side
    Color iconColor;
    Color foot;  // the fill is multiplied by this at the lower edge, and by less of it further up
};

// Shows a sprite. Without one it has its Shape: a coloured ground, perhaps with an icon.
class Image : public Graphic {
public:
    const Ref<Sprite>& sprite() const { return mSprite; }
    void SetSprite(const Ref<Sprite>& sprite) { mSprite = sprite; }
    float fillAmount() const { return mFillAmount; }  // how much of it is seen, from the left
    void SetFillAmount(float share) { mFillAmount = share; }
    const Shape& shape() const { return mShape; }
    void SetShape(const Shape& shape) { mShape = shape; }

    void Draw(engine::DrawList& list) const override;
    void CopyFrom(const Component& other) override;

private:
    Ref<Sprite> mSprite;
    Shape mShape;
    float mFillAmount = 1;
};

// The same for a texture that is no sprite, such as a photo or the picture of a camera.
class RawImage : public Graphic {
public:
    const Ref<engine::Texture>& texture() const { return mTexture; }
    void SetTexture(const Ref<engine::Texture>& texture) { mTexture = texture; }
    Rect uvRect() const { return mUv; }
    void SetUvRect(const Rect& uv) { mUv = uv; }
    void SetShape(const Shape& shape) { mShape = shape; }

    void Draw(engine::DrawList& list) const override;
    void CopyFrom(const Component& other) override;

private:
    Ref<engine::Texture> mTexture;
    Shape mShape;
    Rect mUv = {0, 0, 1, 1};
};

// Cuts off what lies outside of its node.
class Mask : public engine::Visual {
public:
    void Begin(engine::DrawList& list) const override;
    void End(engine::DrawList& list) const override;
    bool CanBeTouched(Vec2 point) const override;
    void SetBleed(float bleed) { mBleed = bleed; }  // how far things may hang over its sides, and half as far over the upper edge
    void CopyFrom(const Component& other) override { mBleed = static_cast<const Mask&>(other).mBleed; }

private:
    float mBleed = 0;
};

// Fades a node with all below it, and may let fingers through.
class GroupAlpha : public engine::Visual {
public:
    float alpha() const override { return mAlpha; }
    void SetAlpha(float alpha) { mAlpha = alpha; }
    void SetBlocksRays(bool blocks) { mBlocksRays = blocks; }
    bool interactable() const { return mInteractable; }  // whether the controls below it can be used
    void SetInteractable(bool interactable);

    bool CanBeTouched(Vec2) const override { return mBlocksRays; }
    void CopyFrom(const Component& other) override;

private:
    float mAlpha = 1;
    bool mBlocksRays = true, mInteractable = true;
};
