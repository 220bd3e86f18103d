#pragma once

#include "framework/scene/Attribute.h"

namespace Palvo::Transition {

// The usual one: the views of the screen that is left play themselves out.
class Manager : public Component, public RORUR::Scene::ITransition {
public:
    bool IsDone() const override { return isDoneAnim; }
    Node& gameObject() override { return node(); }
    bool IsStable() const override { return isStable; }
    void SetIsStable(bool stable) override { isStable = stable; }
    void Play(bool forward) override;

private:
    bool isDoneAnim = true, isStable = true;
};

}  // namespace Palvo::Transition
