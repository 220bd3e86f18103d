#pragma once

#include "engine/space/Physics.h"
#include "engine/ui/Visual.h"

class Camera;

namespace DaskExtensions {

// A log of shapes in space for developers. It is drawn over the picture of a camera while somebody has called Show;
// otherwise nothing is kept. A shape without a duration is seen for one frame.
class DaskVlogExt : public engine::Visual {
public:
    static void Show(Camera& camera, Node& over);  // the node that shows the camera's picture
    static int count();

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
        double end;
        bool isFresh = true;
    };
    static void add(std::vector<Vec3> line, Color color, float duration, const String& text = {});
    Handle<Camera> mCamera;
    std::vector<Entry> mVlogs;
};

}  // namespace DaskExtensions
