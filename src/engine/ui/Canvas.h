#pragma once

#include "engine/ui/Visual.h"

#include <vector>

// A sheet that is drawn by its sorting order, whatever lies around it in the tree. All that is seen lies on a canvas.
class Canvas : public engine::Visual {
public:
    static constexpr Vec2 kUsual = {750, 1334};  // the screen of a usual phone, in canvas units
    // The window in canvas units, as positions of fingers are. It is at least as large as the usual one.
    static Vec2 screen();
    static void SetWindow(Vec2 pixels);  // the size of the program's window
    static float pixelsPerUnit();

    int sortingOrder() const { return mOrder; }
    void SetSortingOrder(int order) { mOrder = order; }
    bool catchesRays() const { return mCatchesRays; }  // whether fingers can touch what lies on it
    void SetCatchesRays(bool catches) { mCatchesRays = catches; }
    bool HasOwnOrder() const override { return true; }  // drawn by its own order, not with its parent
    void OnEnable() override;
    void OnDisable() override;
    void CopyFrom(const Component& other) override;

    static std::vector<Canvas*> all();  // those that are seen, the hindmost first
    static void draw(engine::DrawList& list);
    static void draw(engine::DrawList& list, const Node& only);  // only this node, with what is below it
    static std::vector<Handle<Node>> hits(Vec2 point);           // all that would stop a finger there, the foremost first

private:
    int mOrder = 0;
    bool mCatchesRays = true;
};
