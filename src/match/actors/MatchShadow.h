#pragma once

#include "engine/Node.h"

// A soft blob that lies on the grass below something.
class MatchShadow : public Component {
public:
    bool m_auto_update = false;  // follows its model by itself; otherwise the model moves it

    void SetRadius(float metres);
    Node* ShadowTrans() const { return m_shadow.get(); }
    void SetTgtPos(Node* followed) { m_tgt_pos = followed; }
    void SetShadowActive(bool isActive);
    void UpdateShadowDraw();  // moves the blob to the grass below what it follows

    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;

private:
    Handle<Node> m_tgt_pos, m_shadow;
};
