/*
 * Keeps shapes and labels as lists of points in space and draws them over a camera's picture. The
 * static methods share one log, which Show sets up; before that, add() drops what they pass on.
 * OnLateFrame removes what has expired, and Draw projects the remaining points anew, so that
 * shapes keep their place in space while the camera moves.
 */
#include "ui/art/Vlog.h"

#include "common/DaskExt.h"
#include "engine/Clock.h"
#include "engine/space/Camera.h"
#include "engine/space/Vectors.h"

namespace DaskExtensions {

using engine::unit;

static Handle<DaskVlogExt> gLog;

// Turns `from` about `normal` in 32 equal steps, 11.25 degrees each for a full circle. Both ends
// are included, so 360 closes the line. `from` has to be at right angles to `normal`, or the
// circle's centre isn't `pos`.
static std::vector<Vec3> arc(Vec3 pos, Vec3 normal, Vec3 from, float angle, float radius) {
    constexpr int kPieces = 32;
    std::vector<Vec3> line;
    for (int i = 0; i <= kPieces; ++i)
        line.push_back(pos + Quat::around(unit(normal), angle * float(i) / kPieces) * unit(from) * radius);
    return line;
}

void DaskVlogExt::Show(Camera& camera, Node& over) {
    gLog = over.GetOrAddComponent<DaskVlogExt>();
    gLog->mCamera = &camera;
}

int DaskVlogExt::count() { return gLog ? int(gLog->mVlogs.size()) : 0; }

void DaskVlogExt::add(std::vector<Vec3> line, Color color, float duration, const String& text) {
    if (gLog && gLog->running()) gLog->mVlogs.push_back({std::move(line), text, color, Clock::time() + duration});
}

void DaskVlogExt::DrawText(Vec3 pos, const String& text, Color color, float duration) { add({pos}, color, duration, text); }

void DaskVlogExt::DrawWiredSphere(Vec3 pos, float radius, Color color, float duration) {
    for (Vec3 axis : {Vec3(1, 0, 0), Vec3(0, 1, 0), Vec3(0, 0, 1)}) {
        // Shifting the coordinates gives an axis at right angles: (1, 0, 0) becomes (0, 0, 1).
        Vec3 nextAxis = {axis.y, axis.z, axis.x};
        DrawWiredArc(pos, axis, nextAxis, 360, radius, color, duration);
    }
}

void DaskVlogExt::DrawArrow(Vec3 pos, Vec3 vec, Color color, float capSize, bool constantCap, float duration) {
    Vec3 tip = pos + vec;
    Vec3 back = (constantCap ? unit(vec) : vec) * capSize;
    // Half the head's length to either side: an arrow of 10 m with a share of .2 gets a head 2 m
    // long and 2 m wide.
    Vec3 side = Quat::euler(engine::anglesOf(vec)) * Vec3(0, back.length() / 2, 0);
    add({pos, tip, tip - back + side, tip - back - side, tip}, color, duration);
}

void DaskVlogExt::DrawWiredArc(Vec3 pos, Vec3 normal, Vec3 from, float angle, float radius, Color color, float duration) {
    add(arc(pos, normal, from, angle, radius), color, duration);
}

void DaskVlogExt::DrawArc(Vec3 pos, Vec3 normal, Vec3 from, float angle, float radius, Color color, float duration) {
    auto line = arc(pos, normal, from, angle, radius);
    // Runs on to the centre and back to the start. The braces copy the first point before the
    // vector grows.
    line.insert(line.end(), {pos, line.front()});
    add(line, color, duration);
}

void DaskVlogExt::DrawSphereCast(Vec3 pos, float radius, Vec3 dir, float dist, Color color, float duration) {
    for (Vec3 at : {pos, pos + unit(dir) * dist}) DrawWiredSphere(at, radius, color, duration);
}

void DaskVlogExt::DrawBound(const engine::Bounds& bounds, Color color, float duration, bool drawMinMax) {
    // One line along all edges. The bits of a corner's number are its x, y and z: 0 at the least, 1 at the most.
    std::vector<Vec3> line;
    // Three edges meet at each corner, so a single line must repeat some: 15 strokes cover the 12
    // edges, with 1-5, 3-7 and 2-6 drawn twice.
    for (int corner : {0, 1, 3, 2, 0, 4, 5, 1, 5, 7, 3, 7, 6, 2, 6, 4})
        line.push_back(
            bounds.min + (bounds.max - bounds.min) * Vec3(float(corner & 1), float(corner >> 1 & 1), float(corner >> 2)));
    add(line, color, duration);
    if (!drawMinMax) return;
    DrawText(bounds.min, "min(" + ToPrintable(bounds.min) + ")", color, duration);
    DrawText(bounds.max, "max(" + ToPrintable(bounds.max) + ")", color, duration);
}

void DaskVlogExt::OnLateFrame() {
    // This comes before the flags are cleared, or a shape with duration 0 would already go in the
    // first call.
    std::erase_if(mVlogs, [](auto& entry) { return !entry.isFresh && entry.end <= Clock::time(); });
    for (auto& entry : mVlogs) entry.isFresh = false;
}

void DaskVlogExt::Draw(engine::DrawList& list) const {
    constexpr Vec2 kTextBox = {400, 30};
    if (!mCamera) return;

    Rect area = node().rect();
    auto seen = [&](Vec3 point) {  // on this node; z is how far it lies before the camera
        Vec3 at = mCamera->WorldToViewport(point);
        return Vec3(area.x + at.x * area.width, area.y + at.y * area.height, at.z);
    };

    for (auto& [line, text, c, end, isFresh] : mVlogs) {
        if (Vec3 at = seen(line[0]); text && at.z > 0)
            list.text(engine::layoutText(text, {.size = 18, .color = c}, kTextBox), at.xy() - kTextBox * .5f, {});

        for (size_t i = 1; i < line.size(); ++i) {
            Vec3 a = seen(line[i - 1]);
            Vec3 b = seen(line[i]);
            // A quarter turn of the stroke, one unit long: (0, 1) for a stroke along x, which
            // makes it 2 wide at any distance. Pieces with an end behind the camera are left out
            // whole.
            Vec2 side = unit({a.y - b.y, b.x - a.x, 0}).xy();
            if (a.z > 0 && b.z > 0)
                list.quad(nullptr, {a.xy() - side, a.xy() + side, b.xy() + side, b.xy() - side}, {}, {c, c, c, c});
        }
    }
}

}  // namespace DaskExtensions
