/*
 * Alters how nodes look by editing entries of the draw list from a mark on, and fits a few nodes
 * and meshes to their surroundings. For a MeshEffect, Begin() stores the mark, the node and those
 * below it draw, and End() runs ModifyMesh on what was added. The outline instead draws its copies
 * in Begin(), under the picture. Colours in the list are premultiplied, and an effect must leave
 * them that way.
 */
#include "ui/art/Effects.h"

#include "engine/Node.h"
#include "engine/space/Mesh.h"
#include "engine/ui/Canvas.h"

#include <algorithm>

using engine::DrawList;

static Color times(Color color, float factor) { return color * Color{factor, factor, factor, factor}; }
// {1, .5, 0, .5} becomes {.5, .25, 0, .5}.
static Color premultiplied(Color color) { return times({color.r, color.g, color.b, 1}, color.a); }

static Node* outermostCanvas(Node& node) {
    Node* found = nullptr;
    for (Node* above = &node; above; above = above->parent())
        if (above->GetComponent<Canvas>()) found = above;
    return found;
}

void GradationText::ModifyMesh(DrawList& list, size_t mark) const {
    Rect area = node().rect();
    if (area.width <= 0 || area.height <= 0) return;
    bool isSideways = EffectGradient.type == EffectGradient.Horizontal;
    list.rework(mark, [&](Vec2& place, Color& color) {
        // Without alpha the plain colour can't be won back, since that divides by it.
        if (color.a <= 0) return;
        float share = isSideways ? (place.x - area.x) / area.width : (place.y - area.y) / area.height;
        Color plain = {color.r / color.a, color.g / color.a, color.b / color.a, color.a};  // the list has premultiplied ones
        Color graded = EffectGradient.at(share, plain);
        graded.a = std::min(graded.a, 1.f);  // a gradient that is added may bring more
        color = premultiplied(graded);
    });
}

void GradationText::CopyFrom(const Component& other) { EffectGradient = static_cast<const GradationText&>(other).EffectGradient; }

void XguiOutline::Begin(DrawList& list) const {
    auto* graphic = node().GetComponent<Graphic>();
    if (!graphic || !graphic->enabled()) return;
    for (Vec2 side : {Vec2{1, 1}, Vec2{-1, 1}, Vec2{1, -1}, Vec2{-1, -1}}) {
        // A mark for each copy: with one for all four, alphaBehind would be applied again to the
        // copies drawn before.
        size_t mark = list.mark();
        list.pushTransform({.origin = side * effect.distance});
        graphic->Draw(list);
        list.popTransform();
        list.rework(mark, [this](Vec2&, Color& color) {
            color = premultiplied({effect.color.r, effect.color.g, effect.color.b, effect.alphaBehind(color.a)});
        });
    }
}

void XguiOutline::CopyFrom(const Component& other) { effect = static_cast<const XguiOutline&>(other).effect; }

void UIFlagUnderlay::Core() {
    if (!m_flag) return;
    // Comes before world() is read, as the border is worked out from the resulting scale. With a
    // world scale of .5, an m_width of 2 becomes 4 units of the node, for both sides together.
    node().SetLocalScale(m_flag->localScale());
    Matrix world = node().world();
    auto border = [this](Vec3 axis) { return axis.length() > 1e-6f ? m_width / axis.length() : 0; };  // in units of the node
    Rect flag = m_flag->rect();
    node().SetSize(Vec2{flag.width + border(world.x), flag.height + border(world.y)} + m_offset * 2);
    node().SetLocalPosition(m_flag->localPosition());
}

namespace RORUR::Ui {

void AlphaMask::SetTexture(const Ref<engine::Texture>& texture) {
    mPixels = texture ? engine::Graphics::pixels(*texture) : std::vector<uint8_t>();
    mWidth = texture ? texture->width() : 0;
    mHeight = texture ? texture->height() : 0;
    if (mPixels.size() != size_t(mWidth * mHeight * 4)) mPixels.clear();  // none could be read: then nothing is masked
}

// Needs pixels, so ModifyMesh checks for them first. A place beyond the node takes the nearest
// pixel at the edge; at uv.x = 1 and a width of 64, column 64 is clamped to 63.
float AlphaMask::alphaAt(Vec2 place) const {
    Vec2 uv = PolygonalImage2D::calcUV(node().rect(), place);
    int x = std::clamp(int(uv.x * float(mWidth)), 0, mWidth - 1);
    int y = std::clamp(int((1 - uv.y) * float(mHeight)), 0, mHeight - 1);  // the rows of pixels begin at the top
    constexpr size_t kBytes = 4, kAlpha = 3;                               // a pixel is red, green, blue, alpha
    return float(mPixels[size_t(y * mWidth + x) * kBytes + kAlpha]) / 255;
}

// The mask is read at the corners of small pieces, so it needs no draw call of its own.
void AlphaMask::ModifyMesh(DrawList& list, size_t mark) const {
    // Alpha is blended between the corners, so details of the mask smaller than a piece can be
    // lost; smaller pieces cost more corners.
    constexpr float kPieceSize = 6;  // at most, in units of the UI
    if (!mPixels.empty())
        list.rework(
            mark, [this](Vec2& place, Color& color) { color = times(color, alphaAt(place)); }, kPieceSize);
}

void AlphaMask::CopyFrom(const Component& other) {
    auto& from = static_cast<const AlphaMask&>(other);
    mPixels = from.mPixels;
    mWidth = from.mWidth;
    mHeight = from.mHeight;
}

Array<Vec2> PolygonalImage2D::corners(float inset) const {
    Rect area = node().rect();
    float dx = area.width * inset;
    float dy = area.height * inset;
    float left = area.x + dx;
    float right = area.right() - dx;
    float bottom = area.y + dy;
    float top = area.top() - dy;
    return {Vec2{left, top}, Vec2{right, top}, Vec2{right, bottom}, Vec2{left, bottom}};
}

Vec2 PolygonalImage2D::calcUV(const Rect& area, Vec2 position) {
    auto share = [](float part, float whole) { return whole > .0001f ? part / whole : part; };  // never divides by 0
    return {share(position.x - area.x, area.width), share(position.y - area.y, area.height)};
}

void PolygonalImage2D::Draw(DrawList& list) const {
    Array<Vec2> all = points ? points : corners(0);
    Rect part = sprite() ? sprite()->uv : Rect{0, 0, 1, 1};
    // Measured against the whole node, so the polygon cuts a piece out of the picture instead of
    // squeezing it in. Halfway across, a sprite at .5 with a width of .25 is read at .625.
    auto uv = [&](int i) { return Vec2{part.x, part.y} + calcUV(node().rect(), all[i]) * Vec2{part.width, part.height}; };
    Color c = mColor * mTint;
    // Triangles, drawn as quads whose last corner comes twice.
    for (int i = 2; i < all.size(); ++i)
        list.quad(sprite() ? sprite()->texture : nullptr, {all[0], all[i - 1], all[i], all[i]}, {uv(0), uv(i - 1), uv(i), uv(i)},
            {c, c, c, c});
}

// A point is inside if an odd number of edges lie to the right of it.
bool PolygonalImage2D::Catches(Vec2 point) const {
    if (!Image::Catches(point)) return false;
    if (!points) return true;

    bool isInside = false;
    for (int i = 0; i < points.size(); ++i) {
        Vec2 a = points[(i + points.size() - 1) % points.size()];
        Vec2 b = points[i];
        // A corner at exactly the point's height counts as above for both of its edges, so passing
        // through it isn't counted twice. Level edges are skipped too, so the division below is
        // never by 0.
        bool isAboveOrBelow = (a.y >= point.y) == (b.y >= point.y);
        if (isAboveOrBelow) continue;

        float edgeX = a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y);  // where the edge is as high as the point
        if (edgeX >= point.x) isInside = !isInside;
    }
    return isInside;
}

void PolygonalImage2D::CopyFrom(const Component& other) {
    Image::CopyFrom(other);
    points = static_cast<const PolygonalImage2D&>(other).points;
}

float ScreenAdjuster::factorFor(Vec2 canvas) const {
    // Unless the mode rules it out, the larger factor is taken, so one side fits and the other may
    // stick out: from 640 x 1136, a canvas of 800 x 1136 gives 800 / 640 = 1.25, and a height of
    // 1420.
    bool isWider = baseWidth / baseHeight < canvas.x / canvas.y;
    if (isWider) return scaleMode == ScalingMode::LongerHeightCase ? 1 : canvas.x / baseWidth;
    return scaleMode == ScalingMode::LongerWidthCase ? 1 : canvas.y / baseHeight;
}

void ScreenAdjuster::OnFrame() {
    auto* canvas = node().GetComponentInParent<Canvas>();
    if (!canvas) return Destroy();  // there is nothing that it could cover
    // The factor is multiplied onto the scale the node has, so a run in each frame would enlarge
    // it again and again.
    SetEnabled(false);
    float factor = factorFor({canvas->node().rect().width, canvas->node().rect().height});
    node().SetLocalScale(node().localScale() * Vec3(factor, factor, 1));
}

}  // namespace RORUR::Ui

namespace RORUR::Art::GUI {

void MaterialChanger::ModifyMesh(DrawList& list, size_t mark) const {
    // Grey comes first, or it would take the colour out of the tint as well.
    if (replacement == Replacement::Grey) list.grey(mark);
    list.rework(mark, [this](Vec2&, Color& drawn) { drawn = drawn * premultiplied(color); });
}

void MaterialChanger::CopyFrom(const Component& other) {
    auto& from = static_cast<const MaterialChanger&>(other);
    replacement = from.replacement;
    color = from.color;
}

void Stretch::ModifyMesh(DrawList& list, size_t mark) const {
    Node* canvas = outermostCanvas(node());
    if (!canvas) return;
    // The list holds places in the node's own units, so the canvas is brought into them. Two
    // corners suffice only while the node isn't rotated against the canvas.
    Matrix inward = node().world().inverse();
    Vec3 low = inward * canvas->corners()[0];   // lower left
    Vec3 high = inward * canvas->corners()[2];  // upper right
    Vec2 middle = node().rect().center();
    list.rework(mark, [&](Vec2& place, Color&) {
        place = {place.x < middle.x ? low.x : high.x, place.y < middle.y ? low.y : high.y};
    });
}

void UseSpriteToMeshUV::OnStart() {
    auto* renderer = node().GetComponent<MeshRenderer>();
    if (!renderer || !renderer->mesh || !sprite) return;

    // Copies, since other nodes may show the same mesh and material.
    renderer->mesh = renderer->mesh->Copy();
    const Rect& part = sprite->uv;
    // Expects uv from 0 to 1 over the mesh. As this shrinks them into the sprite's part, a second
    // pass would shrink them again.
    for (auto& vertex : renderer->mesh->vertices) vertex.uv = Vec2{part.x, part.y} + vertex.uv * Vec2{part.width, part.height};

    if (renderer->materials.empty() || !renderer->materials[0]) return;
    renderer->materials = renderer->materials.copy();
    renderer->materials[0] = renderer->materials[0]->Copy();
    renderer->materials[0]->SetTexture("_MainTex", sprite->texture);
}

}  // namespace RORUR::Art::GUI

void RUZoro3::AEVertexColorPremultiply::ModifyMesh(DrawList& list, size_t mark) const {
    // Drawing premultiplied colours adds them to 1 - alpha of what lies behind: .3 with an alpha
    // of .5 over .4 gives .5, and with an alpha of 0 gives .7.
    if (blendingAdd) list.rework(mark, [](Vec2&, Color& color) { color.a = 0; });  // hides nothing of what lies behind
}

void RUZoro3::AEVertexColorPremultiply::CopyFrom(const Component& other) {
    blendingAdd = static_cast<const AEVertexColorPremultiply&>(other).blendingAdd;
}
