#pragma once

#include "engine/space/Physics.h"
#include "engine/ui/Visual.h"

class Camera;

namespace DaskExtensions {

// A log of shapes in space for developers, drawn over the picture of a camera. Nothing is kept until somebody has called Show.
// A shape without a duration is seen for one frame.
class DaskVlogExt : public engine::Visual {
public:
    static void Show(Camera& camera, Node& over);  // `over` is the node that shows the camera's picture
    static int count();

    // `capSize` is the length of an arrow's head, in metres if `constantCap`, else as a share of the arrow. DrawArc draws a
    // slice, and DrawWiredArc only its round edge.
    static void DrawText(Vec3 pos, const String& text, Color color, float duration = 0);
    static void DrawWiredSphere(Vec3 pos, float radius, Color color, float duration = 0);
    static void DrawArrow(Vec3 pos, Vec3 vec, Color color, float capSize = .2f, bool constantCap = false, float duration = 0);
    static void DrawWiredArc(Vec3 pos, Vec3 normal, Vec3 from, float angle, float radius, Color color, float duration = 0);
    static void DrawArc(Vec3 pos, Vec3 normal, Vec3 from, float angle, float radius, Color color, float duration = 0);
    static void DrawSphereCast(Vec3 pos, float radius, Vec3 dir, float dist, Color color, float duration = 0);
    static void DrawBound(const engine::Bounds& bounds, Color color, float duration = 0, bool drawMinMax = false);

    void OnLateFrame() override;
    void Draw(engine::DrawList& list) const override;

private:
    struct Entry {
        std::vector<Vec3> line;
        String text;  // stands at the first point of the line
        Color color;
        double end;           // when it expires, by Clock::time()
        bool isFresh = true;  // hasn't been drawn yet, so that it stays for one frame at least
    };
    static void add(std::vector<Vec3> line, Color color, float duration, const String& text = {});
    Handle<Camera> mCamera;
    std::vector<Entry> mVlogs;
};

}  // namespace DaskExtensions
