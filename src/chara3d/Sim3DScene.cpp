#include "chara3d/Sim3DScene.h"

#include "chara3d/Sim3DChara.h"
#include "common/Extensions.h"
#include "engine/ui/Canvas.h"

#include <numbers>

namespace Palvo::Base::Sim3D {

namespace {

struct Framing {
    float middle;              // metres from the ground to the middle of the picture
    float height;              // how many metres the picture shows from top to bottom
    float leastAspect = .62f;  // width by height; a narrower picture shows more height, so that nobody is cut off
};
// In the order of Sim3DScene::Frame.
constexpr Framing kFramings[] = {
    {.93f, 2.02f},        // WholeBody
    {1.36f, 1.02f},       // UpperBody
    {1.64f, .46f},        // Head
    {1.42f, 1.94f},       // FromKnees
    {1.66f, .36f},        // Face
    {1.51f, 1.38f},       // FromWaist
    {.93f, 2.02f, .42f},  // Doll
    {1.045f, 2.25f},      // Cheering
};
constexpr float kFieldOfView = 22;  // degrees

// People look along z, and the camera back at them.
void aim(Camera& camera, const Framing& framing) {
    constexpr float kHalfAngle = kFieldOfView * std::numbers::pi_v<float> / 360;  // radians
    camera.fieldOfView = kFieldOfView;
    float height = framing.height * std::max(1.f, framing.leastAspect / camera.aspect());
    float distance = height / 2 / std::tan(kHalfAngle);  // from which the height just fills the picture
    camera.node().SetLocalPosition({0, framing.middle, distance});
    camera.node().SetLocalEulerAngles({0, 180, 0});
}

}  // namespace

void Sim3DScene::OnCreate() {
    mStage = Node::Create("Sim3DScene", Node::KeptRoot());  // as the views do, it may outlive the running scene
    mAttach = Node::Create("Attach", mStage.get());
    Node* sun = Node::Create("Light", mStage.get());
    sun->SetLocalEulerAngles({35, 205, 0});
    mLight = sun->AddComponent<Light>();
    mLight->intensity = .9f;
    mCamera = Node::Create("Camera", mStage.get())->AddComponent<Camera>();
    mCamera->stage = mStage.get();
}

void Sim3DScene::OnEnable() {
    if (mStage) mStage->SetActive(true);
}
void Sim3DScene::OnDisable() {
    if (mStage) mStage->SetActive(false);
}
void Sim3DScene::OnDestroy() {
    if (mStage) mStage->Destroy();
}

void Sim3DScene::SetFrame(Frame frame) {
    mFrame = frame;
    aim(*mCamera, kFramings[mFrame]);
}

void Sim3DScene::Attach(Component& figure) {
    figure.node().SetParent(mAttach.get());
    figure.node().SetLocalPosition({});
    figure.node().SetLocalRotation({});
}

void Sim3DScene::Clear() {
    if (!mAttach) return;  // the scene has never been shown

    auto figures = mAttach->children();  // a copy: hooks that run here may change the list
    for (auto& figure : figures) {
        figure->SetActive(false);  // it lasts until the end of the frame, and would be seen where the next one will stand
        figure->Destroy();
    }
}

bool Sim3DScene::isEmpty() const {
    return !mAttach || std::ranges::none_of(mAttach->children(), [](auto& child) { return child->active(); });
}

void Sim3DScene::OnLateFrame() {
    bool hasNewSize = resize();
    bool isOutdated = hasNewSize || mWasEmpty;  // then even a still picture is drawn anew
    mWasEmpty = isEmpty();
    bool draws = !isEmpty() && (isOutdated || !mIsStill);
    mCamera->SetEnabled(draws);
    if (draws) fitTexture();
}

// Draws nothing for an empty stage, whose texture still shows the last person. The picture keeps its own size: the node may
// be a pixel larger or smaller, once its edges are rounded, and stretching the picture to that would blur it.
void Sim3DScene::Draw(engine::DrawList& list) const {
    if (isEmpty() || !texture()) return;
    Rect box = node().rect();
    float pixel = 1 / Canvas::pixelsPerUnit();  // its size in the units of the UI
    list.picture(texture(), {box.x + mHeld.x * pixel, box.y + mHeld.y * pixel, mHeld.width * pixel, mHeld.height * pixel},
        uvRect(), mColor * mTint);
}

// The scene has as many pixels as on the screen. True when their number has changed.
bool Sim3DScene::resize() {
    Rect box = node().rect();
    float scale = Canvas::pixelsPerUnit();
    Vec2 size = {std::max(1.f, std::round(box.width * scale)), std::max(1.f, std::round(box.height * scale))};
    if (size == mSize) return false;
    mSize = size;
    hold({0, 0, size.x, size.y});
    aim(*mCamera, kFramings[mFrame]);
    return true;
}

// The texture holds only the part in which somebody is seen. To wipe the rest and lay it over the page would cost time for
// nothing.
void Sim3DScene::fitTexture() {
    constexpr float kStep = 64;    // pixels; not every breath is to need a new texture
    constexpr float kSpare = 128;  // how many pixels too wide or too high a texture may stay

    // Two corners of the part that is seen, in pixels, rounded outwards to whole steps.
    Rect seen = mCamera->SeenArea();  // in shares of the scene
    auto roundDown = [](float share, float size) { return std::floor(share * size / kStep) * kStep; };
    auto roundUp = [](float share, float size) { return std::min(std::ceil(share * size / kStep) * kStep, size); };
    Vec2 low = {roundDown(seen.x, mSize.x), roundDown(seen.y, mSize.y)};
    // Where nobody is seen, one pixel is left, since hold() divides by the size.
    Vec2 high = {std::max(roundUp(seen.right(), mSize.x), low.x + 1), std::max(roundUp(seen.top(), mSize.y), low.y + 1)};

    bool isHeld = mHeld.x <= low.x && mHeld.y <= low.y && mHeld.right() >= high.x && mHeld.top() >= high.y;
    bool isSmallEnough = mHeld.width <= high.x - low.x + kSpare && mHeld.height <= high.y - low.y + kSpare;
    if (isHeld && isSmallEnough) return;
    hold({low.x, low.y, high.x - low.x, high.y - low.y});
}

void Sim3DScene::hold(const Rect& part) {
    mHeld = part;
    SetTexture(engine::Texture::target(int(part.width), int(part.height)));
    mCamera->target = texture();
    // The camera still draws the whole scene, of which the texture takes one part: the rest lies beyond the texture's edges.
    mCamera->viewport = {-part.x / part.width, -part.y / part.height, mSize.x / part.width, mSize.y / part.height};
}

Ref<engine::Texture> Sim3DScene::Shoot(int width, int height, Frame frame) const {
    Node* node = Node::Create("Shot", mStage.get());
    auto* camera = node->AddComponent<Camera>();
    camera->stage = mStage;
    camera->target = engine::Texture::target(width, height);
    aim(*camera, kFramings[frame]);
    camera->Render();
    auto shot = camera->target;
    node->DestroyNow();
    return shot;
}

Sim3DChara* Present(Sim3DScene& stage, const Ref<MdlSetting>& who, float seconds) {
    auto* made = Sim3DChara::Create(who);
    stage.Attach(*made);
    TweenAlphaModel::Of(made->node()).FromTo(0, 1, seconds);
    return made;
}

}  // namespace Palvo::Base::Sim3D
