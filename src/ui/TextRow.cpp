/*
 * Keeps labels and their neighbours in place as texts change. Both components compare a remembered
 * state in OnFrame() and lay out again only when it differs: TextAligment remembers widths and its
 * side, TextReplace the texts. Both measure neighbours with ElementWidth(), which counts a label
 * by its text, but at most by its box.
 */
#include "ui/TextRow.h"

#include "engine/Node.h"
#include "engine/ui/Label.h"

#include <algorithm>

float TextAligment::ElementWidth(Node& node) {
    float width = node.rect().width;
    auto* label = node.GetComponent<Label>();
    return label ? std::min(label->preferredWidth(), width) : width;
}

void TextAligment::Align() {
    bool isLeft = HorizontalAligment == Left;
    Rect area = node().rect();
    float taken = 0;

    for (size_t i = 0; i < AlignObjects.size(); ++i) {
        if (!AlignObjects[i]) continue;
        Node& one = AlignObjects[i]->node();
        float width = ElementWidth(one);
        if (i > 0) taken += Margin;

        if (&one != &node()) {
            // Positions are middles, hence half the width. From a left edge at -100, widths 40 and
            // 20 with Margin 5 give -80 and -45.
            one.SetLocalPosition({isLeft ? area.x + taken + width / 2 : area.right() - taken - width / 2, 0, 0});
        } else if (auto* label = one.GetComponent<Label>()) {
            // This node stays where it is, so its text moves to the edge instead.
            TextStyle style = label->style();
            style.align = isLeft ? TextAlign::MiddleLeft : TextAlign::MiddleRight;
            label->SetStyle(style);
        }
        taken += width;
    }

    mState = state();
}

std::vector<float> TextAligment::state() const {
    std::vector<float> all = {float(HorizontalAligment), node().rect().width};
    for (auto& one : AlignObjects) all.push_back(one ? ElementWidth(one->node()) : 0);
    return all;
}

void TextAligment::OnFrame() {
    // mState is empty at first and state() has at least two entries, so the first frame aligns.
    if (state() != mState) Align();
}

float TextReplace::placeBeside(Node* side, float direction) {
    if (!side || !side->active()) return 0;
    auto& label = *node().GetComponent<Label>();
    bool isCentred = int(label.style().align) % 3 == 1;  // alignments go from left to right by threes
    float box = node().rect().width;
    float text = AdjustAlignment && !isCentred ? box : label.preferredWidth();
    float width = TextAligment::ElementWidth(*side);
    side->SetLocalPosition({direction * (std::min(text, box) / 2 + width / 2 + Margin), 0, 0});
    return width + Margin;
}

void TextReplace::Replace() {
    // Moves the label by half the difference of the sides: 30 taken on the left and 10 on the
    // right shift it by 10 to the right.
    float shift = (placeBeside(LeftObj.get(), -1) - placeBeside(RightObj.get(), 1)) / 2;
    node().SetLocalPosition({shift, node().localPosition().y, 0});
    mTexts = texts();
}

String TextReplace::texts() const {
    Array<String> all(0);
    for (Node* one : {&node(), LeftObj.get(), RightObj.get()})
        if (auto* label = one ? one->GetComponent<Label>() : nullptr) all.add(label->text());
    return String::join("\n", all);
}

void TextReplace::OnFrame() {
    if (texts() != mTexts) Replace();
}
