#include "engine/ui/Graphic.h"

#include "engine/Node.h"
#include "engine/ui/Selectable.h"

#include <algorithm>

using engine::DrawList, engine::Texture;

WIDGET(Image)
WIDGET(RawImage)
WIDGET(Mask)
WIDGET(GroupAlpha)

bool Graphic::Catches(Vec2 point) const { return mCatchesRays && node().rect().contains(point); }

void Graphic::CopyFrom(const Component& other) {
    auto& from = static_cast<const Graphic&>(other);
    mColor = from.mColor;
    mTint = from.mTint;
    mCatchesRays = from.mCatchesRays;
}

static constexpr float kLargestIcon = 64;

static void draw(DrawList& list, const Rect& area, const Shape& shape, Color color) {
    if (area.width <= 0 || area.height <= 0) return;  // an empty area has no shadow either
    color = color * shape.fill;

    if (shape.shadow > 0) {
        constexpr float kDarkness = .18f;
        Rect shaded = {area.x, area.y - shape.shadow / 4, area.width, area.height};  // a little lower: the light comes from above
        list.shadow(shaded, {0, 0, 0, kDarkness * color.a}, shape.radius, shape.shadow);
    }

    size_t groundBegins = list.mark();
    if (shape.border > 0) list.panel(area, color, shape.borderColor, shape.radius, shape.border);
    else if (color.a > 0) list.fill(area, color, shape.radius);
    if (shape.foot != Color()) list.shade(groundBegins, area, shape.foot);

    if (shape.icon.empty()) return;
    // The icon takes its share of the shorter side, but is never larger than kLargestIcon.
    float side = std::min({area.width, area.height, kLargestIcon / shape.iconShare});
    float size = side * shape.iconShare;
    Vec2 center = area.center();
    list.icon(shape.icon, {center.x - size / 2, center.y - size / 2, size, size}, shape.iconColor);
}

// Where a picture lies. It fills the area, and is stretched if need be. But a shape with an icon is for pictures of any
// proportions, which keep them.
static Rect fitted(const Rect& area, const Shape& shape, const Texture& texture, const Rect& uv) {
    if (shape.icon.empty()) return area;
    Vec2 size = {float(texture.width()) * uv.width, float(texture.height()) * uv.height};
    Vec2 center = area.center();
    size = size * std::min(area.width / size.x, area.height / size.y);
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

void Image::Draw(DrawList& list) const {
    Rect area = node().rect();
    if (!mSprite || !mSprite->texture)
        return draw(list, {area.x, area.y, area.width * mFillAmount, area.height}, mShape, mColor * mTint);
    Rect uv = mSprite->uv;
    area = fitted(area, mShape, *mSprite->texture, uv);
    area.width *= mFillAmount;
    uv.width *= mFillAmount;
    list.picture(mSprite->texture, area, uv, mColor * mTint);
}

void Image::CopyFrom(const Component& other) {
    Graphic::CopyFrom(other);
    auto& from = static_cast<const Image&>(other);
    mSprite = from.mSprite;
    mShape = from.mShape;
    mFillAmount = from.mFillAmount;
}

void RawImage::Draw(DrawList& list) const {
    if (mTexture) list.picture(mTexture, fitted(node().rect(), mShape, *mTexture, mUv), mUv, mColor * mTint);
    else draw(list, node().rect(), mShape, mColor * mTint);
}

void RawImage::CopyFrom(const Component& other) {
    Graphic::CopyFrom(other);
    auto& from = static_cast<const RawImage&>(other);
    mTexture = from.mTexture;
    mShape = from.mShape;
    mUv = from.mUv;
}

void Mask::Begin(DrawList& list) const {
    Rect area = node().rect();
    // Nothing may hang over the lower edge: what is scrolled would touch the neighbour there.
    list.pushClip({area.x - mBleed, area.y, area.width + 2 * mBleed, area.height + mBleed / 2});
}
void Mask::End(DrawList& list) const { list.popClip(); }
bool Mask::CanBeTouched(Vec2 point) const { return node().rect().contains(point); }

void GroupAlpha::SetInteractable(bool interactable) {
    mInteractable = interactable;
    for (auto* control : node().GetComponentsInChildren<Selectable>()) control->show();  // its look says whether it can be used
}

void GroupAlpha::CopyFrom(const Component& other) {
    auto& from = static_cast<const GroupAlpha&>(other);
    mAlpha = from.mAlpha;
    mBlocksRays = from.mBlocksRays;
    mInteractable = from.mInteractable;
}
