// Cameras, and what they see.
#include "engine/space/Camera.h"
#include "engine/space/PostEffects.h"
#include "engine/space/Quality.h"
#include "engine/space/Surface.h"

#include "engine/Gl.h"

#include <algorithm>
#include <numbers>

Color Light::ambient = {.66f, .7f, .78f, 1};

namespace engine {
namespace {

std::vector<Camera*> gCameras;
std::vector<MeshRenderer*> gRenderers;
std::vector<Light*> gLights;

// The shaders reckon with squared colours, which are close to linear light.
Color squared(Color c, float strength) { return {c.r * c.r * strength, c.g * c.g * strength, c.b * c.b * strength, 1}; }

// Half the height of what is seen at this distance.
float halfHeight(const Camera& camera, float distance) {
    if (camera.orthographic) return camera.orthographicSize;
    float halfAngle = camera.fieldOfView * std::numbers::pi_v<float> / 360;  // from degrees to radians
    return distance * std::tan(halfAngle);
}

// Leads from the world into the picture. Cameras look along z, with y up and x to the right.
Matrix4 matrixOf(const Camera& camera) {
    Matrix eye = camera.node().world().inverse();

    float n = camera.nearPlane;
    float f = camera.farPlane;
    float deep = f - n;
    float scaleY = 1 / halfHeight(camera, 1);
    float scaleX = scaleY / camera.aspect();

    // Writes a column of the result from one of `eye`. `w` is 1 for the origin, and 0 for the directions. The depth z becomes -1
    // at the near plane and 1 at the far plane.
    auto column = [&](Vec3 v, float w, float* to) {
        float z = v.z * (f + n) / deep - w * 2 * f * n / deep;
        if (camera.orthographic) z = v.z * 2 / deep - w * (f + n) / deep;
        to[0] = v.x * scaleX;
        to[1] = -v.y * scaleY;  // pictures have their first row on top
        to[2] = z;
        to[3] = camera.orthographic ? w : v.z;  // what the other three are divided by: the distance
    };

    Matrix4 made;
    column(eye.x, 0, made.at);
    column(eye.y, 0, made.at + 4);
    column(eye.z, 0, made.at + 8);
    column(eye.origin, 1, made.at + 12);
    return made;
}

bool isOn(const Handle<Node>& stage, const Node& node) { return !stage || node.isBelow(*stage); }

View viewOf(const Camera& camera) {
    View view = {.matrix = matrixOf(camera),
        .eye = camera.node().position(),
        .eyeUp = camera.node().rotation() * Vec3(0, 1, 0),
        .toSun = {0, 1, 0},
        .sun = {0, 0, 0, 1},
        .sky = squared(Light::ambient, 1)};
    // The first light on the stage is its sun; no other counts.
    for (Light* light : gLights) {
        if (!isOn(camera.stage, light->node())) continue;
        view.toSun = -(light->node().rotation() * Vec3(0, 0, 1));
        view.sun = squared(light->color, light->intensity);
        break;
    }
    return view;
}

// One part of a mesh, with what it is sorted by.
struct Item {
    enum Pass { Solid, Fading, Blended } pass;  // Fading: a solid mesh that is being faded in or out
    int order;
    float nearness;
    const MeshRenderer* renderer;
    const Mesh::Part* part;
    const Material* material;
    bool operator<(const Item& o) const { return std::tie(pass, order, nearness) < std::tie(o.pass, o.order, o.nearness); }
};

// Whether the camera draws this mesh at all; it may still be out of the picture.
bool isFor(const Camera& camera, const MeshRenderer& r) {
    bool isOnLayer = camera.layers & (1u << r.node().layer());
    return r.mesh && !r.materials.empty() && isOnLayer && isOn(camera.stage, r.node());
}

// All that the camera sees, in the order in which it is drawn. Sets `isSeen` of their meshes.
std::vector<Item> seenBy(const Camera& camera, const View& view) {
    std::vector<Item> seen;

    for (MeshRenderer* r : gRenderers) {
        if (!isFor(camera, *r)) continue;
        auto [middle, reach] = Surface::boundsOf(*r);
        if (!view.shows(middle, reach)) continue;
        r->isSeen = true;

        for (int i = 0; i < int(r->mesh->parts.size()); ++i) {
            const Mesh::Part& part = r->mesh->parts[size_t(i)];
            const Material* material = r->materials[std::min(i, r->materials.size() - 1)].get();
            if (!material || !part.count) continue;
            auto pass = material->blends() ? Item::Blended : material->fades() ? Item::Fading : Item::Solid;
            float nearness = pass == Item::Blended ? -(middle - view.eye).length() : 0;  // the others may come in any order
            seen.push_back({pass, material->order, nearness, r, &part, material});
        }
    }

    std::stable_sort(seen.begin(), seen.end());
    return seen;
}

// Chooses the part of the picture on which the camera draws, and wipes it.
void beginPicture(const Camera& camera) {
    Vec2 size = camera.target ? Vec2{float(camera.target->width()), float(camera.target->height())}
                              : Quality::current().sizeFor(Graphics::size());
    Rect v = camera.viewport;  // its y grows upwards, while a picture's first row is the top one
    auto pixels = [](float share, float all) { return int(std::lround(share * all)); };
    int box[] = {pixels(v.x, size.x), pixels(1 - v.top(), size.y), pixels(v.width, size.x), pixels(v.height, size.y)};
    gl.Viewport(box[0], box[1], box[2], box[3]);
    gl.Scissor(box[0], box[1], std::max(0, box[2]), std::max(0, box[3]));

    // Wiping a whole picture takes less time than wiping a part.
    bool isWhole = box[0] <= 0 && box[1] <= 0 && float(box[0] + box[2]) >= size.x && float(box[1] + box[3]) >= size.y;
    if (!isWhole) gl.Enable(GL_SCISSOR_TEST);
    Color c = camera.background;
    gl.ClearColor(c.r * c.a, c.g * c.a, c.b * c.a, c.a);  // pictures keep colours times their alpha
    gl.Clear(unsigned(GL_DEPTH_BUFFER_BIT) | (camera.clears ? GL_COLOR_BUFFER_BIT : 0));
    gl.ClearColor(0, 0, 0, 1);  // the colour with which all others clear
    gl.Disable(GL_SCISSOR_TEST);
}

void drawSeen(const std::vector<Item>& seen) {
    auto draw = [&](Item::Pass pass) {
        for (const Item& item : seen)
            if (item.pass == pass) Surface::draw(*item.renderer, *item.part, *item.material);
    };
    draw(Item::Solid);
    // A mesh that fades writes its depth first, so that nothing inside it is seen.
    gl.ColorMask(false, false, false, false);
    draw(Item::Fading);
    gl.ColorMask(true, true, true, true);
    draw(Item::Fading);
    gl.DepthMask(false);
    draw(Item::Blended);
    gl.DepthMask(true);
}

// Applies the effects of the first camera on the screen that has some.
void postProcess(const std::vector<Camera*>& cameras) {
    for (Camera* camera : cameras) {
        bool isOnScreen = !camera->target;
        auto* effects = camera->node().GetComponent<PostEffects>();
        if (isOnScreen && effects && effects->enabled()) return effects->Apply();
    }
}

void draw(const Camera& camera) {
    View view = viewOf(camera);
    beginPicture(camera);
    Surface::begin(view);
    drawSeen(seenBy(camera, view));
    Surface::end();
}

// Lets those cameras draw that have this target, one after the other. Without a target they draw on the screen.
void drawOn(const Ref<Texture>& target, const std::vector<Camera*>& cameras, int samples) {
    Graphics::aim(target.get(), samples);
    gl.Enable(GL_DEPTH_TEST);
    gl.DepthFunc(GL_LEQUAL);
    for (Camera* camera : cameras)
        if (camera->target == target) draw(*camera);
    gl.Disable(GL_DEPTH_TEST);
    Graphics::settle(target.get());
    if (!target) postProcess(cameras);
}

}  // namespace

bool View::shows(Vec3 middle, float reach) const {
    // The sides of the picture, as planes: each is the last row of the matrix and another one, added or taken away.
    for (int side = 0; side < 4; ++side) {
        float sign = side % 2 ? 1 : -1;
        float plane[4];
        for (int i = 0; i < 4; ++i) plane[i] = matrix.at[i * 4 + 3] + sign * matrix.at[i * 4 + side / 2];
        float inside = plane[0] * middle.x + plane[1] * middle.y + plane[2] * middle.z + plane[3];  // in units of this plane
        float unitsPerMetre = Vec3(plane[0], plane[1], plane[2]).length();
        if (inside < -reach * unitsPerMetre) return false;
    }
    return true;
}

std::optional<Vec2> View::placeInPicture(Vec3 place) const {
    auto row = [&](int i) {
        return matrix.at[i] * place.x + matrix.at[i + 4] * place.y + matrix.at[i + 8] * place.z + matrix.at[i + 12];
    };
    float depth = row(3);
    if (depth <= 0) return {};
    return Vec2{.5f + row(0) / depth / 2, .5f - row(1) / depth / 2};  // pictures have their first row on top
}

void Area::add(Vec2 p) {
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
}

bool drawSpace() {
    bool canDraw = Graphics::size() != Vec2();
    if (!canDraw) return false;
    for (MeshRenderer* renderer : gRenderers) renderer->isSeen = false;

    auto cameras = gCameras;
    std::stable_sort(cameras.begin(), cameras.end(), [](Camera* a, Camera* b) { return a->depth < b->depth; });

    std::vector<Ref<Texture>> targets;  // each once; none is the screen
    for (Camera* camera : cameras)
        if (std::find(targets.begin(), targets.end(), camera->target) == targets.end()) targets.push_back(camera->target);
    for (auto& target : targets) drawOn(target, cameras, Quality::current().samples);
    bool isOnScreen = std::find(targets.begin(), targets.end(), Ref<Texture>()) != targets.end();
    return isOnScreen;
}

}  // namespace engine

using namespace engine;

void MeshRenderer::OnEnable() { gRenderers.push_back(this); }
void MeshRenderer::OnDisable() { std::erase(gRenderers, this); }
void Camera::OnEnable() { gCameras.push_back(this); }
void Camera::OnDisable() { std::erase(gCameras, this); }
void Light::OnEnable() { gLights.push_back(this); }
void Light::OnDisable() { std::erase(gLights, this); }

void MeshRenderer::CopyFrom(const Component& other) {
    auto& from = static_cast<const MeshRenderer&>(other);
    mesh = from.mesh;
    outlined = from.outlined;
    materials = from.materials.copy();
}

// A bone that was cloned with the mesh has a clone of its own, which moves the mesh's clone. Any other bone moves both meshes.
void MeshRenderer::CopyLinks(const Component& other) {
    for (auto& bone : static_cast<const MeshRenderer&>(other).bones)
        bones.push_back(bone && bone->copy() ? bone->copy() : bone.get());
}

float Camera::aspect() const {
    Vec2 size = target ? Vec2{float(target->width()), float(target->height())} : Graphics::size();
    return size.y > 0 ? size.x * viewport.width / (size.y * viewport.height) : 1;
}

Rect Camera::SeenArea() const {
    View view = viewOf(*this);
    Area all;
    for (MeshRenderer* renderer : gRenderers) {
        if (!isFor(*this, *renderer)) continue;
        Area own = Surface::areaOf(*renderer, view);
        if (!own.isSeen()) continue;
        all.add(own.low);
        all.add(own.high);
    }
    if (!all.isSeen()) return {};
    Vec2 low = {std::max(all.low.x, 0.f), std::max(all.low.y, 0.f)};
    return {low.x, low.y, std::min(all.high.x, 1.f) - low.x, std::min(all.high.y, 1.f) - low.y};
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
    Vec3 p = node().world().inverse() * point;
    float half = halfHeight(*this, p.z);
    if (half == 0) return {.5f, .5f, p.z};  // beside the camera, where it sees nothing
    return {p.x / (half * aspect()) / 2 + .5f, p.y / half / 2 + .5f, p.z};
}

Vec3 Camera::ViewportToWorld(Vec3 point) const {
    float half = halfHeight(*this, point.z);
    return node().world() * Vec3((point.x * 2 - 1) * half * aspect(), (point.y * 2 - 1) * half, point.z);
}

// A picture that is taken once is worth smooth edges on any machine.
void Camera::Render() {
    constexpr int kSamples = 4;
    bool canDraw = Graphics::size() != Vec2();
    if (canDraw) drawOn(target, {this}, target ? kSamples : Quality::current().samples);
}
