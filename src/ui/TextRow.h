#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

class Label;

// Lines up graphics below its node from one edge of it, and again whenever the width of one changes.
class TextAligment : public Component {
public:
    enum AligmentType { Right, Left };
    AligmentType HorizontalAligment = Right;
    // Stand one after the other from that edge on; only the first may lie on this node, and stays.
    std::vector<Handle<Graphic>> AlignObjects;
    float Margin = 5;
    void Align();
    void OnFrame() override;

    static float ElementWidth(Node& node);

private:
    std::vector<float> state() const;
    std::vector<float> mState;
};

// Keeps a node on each side of the label of its own, and all of it in the middle. Both lie below the label.
class TextReplace : public Component {
public:
    Handle<Node> LeftObj, RightObj;
    float Margin = 5;
    bool AdjustAlignment = false;  // a label that is not centred counts as wide as its node
    void Replace();
    void OnFrame() override;

private:
    float place(Node* side, float way);
    String texts() const;
    String mTexts;
};
