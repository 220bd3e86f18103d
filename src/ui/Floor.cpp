/*
 * Draws a node's parts between pushing and popping a clip rectangle whose lower edge is height().
 */
#include "ui/Floor.h"

#include "engine/Draw.h"
#include "engine/Node.h"

void Floor::Begin(engine::DrawList& list) const {
    constexpr float kFar = 1e4f;  // beyond every edge of the screen
    list.pushClip({-kFar, height(), 2 * kFar, 2 * kFar});
}

void Floor::End(engine::DrawList& list) const { list.popClip(); }

// Brings the other node's corner into this node's coordinates, in which height() is measured.
float Floor::lowerEdgeOf(const Node& other) const { return (node().world().inverse() * other.corners()[0]).y; }
float Floor::upperEdgeOf(const Node& other) const { return (node().world().inverse() * other.corners()[1]).y; }
