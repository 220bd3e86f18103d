#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

class Label;

// Lines up children of its node, beginning at one edge of the node, and again whenever the width of one of them changes.
class TextAligment : public Component {
public:
    enum AligmentType { Right, Left };
    AligmentType HorizontalAligment = Right;
    // Placed one after the other, from that edge on. The first may be this node itself, which is not moved.
    std::vector<Handle<Graphic>> AlignObjects;
    float Margin = 5;
    void Align();
    void OnFrame() override;

    static float ElementWidth(Node& node);

private:
    std::vector<float> state() const;  // all that the places depend on
    std::vector<float> mState;
};

// Keeps a node on each side of the label that is on its own node, and all three together in the middle. Both nodes are children
// of the label.
class TextReplace : public Component {
public:
    Handle<Node> LeftObj, RightObj;
    float Margin = 5;
    bool AdjustAlignment = false;  // a label that is not centred counts as wide as its node
    void Replace();                // places them anew
    void OnFrame() override;

private:
    // Returns the width that the node takes up. `direction` is -1 for the left side, and 1 for the right one.
    float placeBeside(Node* side, float direction);
    String texts() const;
    String mTexts;
};
