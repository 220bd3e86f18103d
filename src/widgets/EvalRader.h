#pragma once

#include "engine/Callback.h"
#include "engine/String.h"
#include "engine/ui/Visual.h"
#include "model/ext/Evaluation.h"

namespace Palvo::Base::UI {
class RaderChart;
}
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
}

namespace Palvo::Scenes::Organization {

// What a player or a team can do: the hexagon with its values, and the score. A small one has no values.
class EvalRader : public engine::Visual {
public:
    Callback<> mOnClick;

    void SetupPlayer(const Ref<HttpRequest::SSvPlayerDetail>& player);
    void SetupTeam(const EvaluateGraph& graph, int gradeScore);
    void Setup(const EvaluateGraph& graph, int gradeScore);  // of a player
    // As it will be, with a mark on each axis for better, equal or worse.
    void Comparison(const EvaluateGraph& after, int gradeScore);
    void EndComparison();
    const EvaluateGraph& evalGraph() const { return mGraph; }
    int gradeScore() const { return mScore; }

    void OnCreate() override;
    void OnPointerClick(PointerEvent& event) override;
    bool Catches(Vec2 point) const override;
    bool Arranges() const override { return true; }
    void Arrange() override;
    void Draw(engine::DrawList& list) const override;
    void End(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {200, 520, 1}; }
    engine::Extent Height(float) const override { return {-1, 320, -1}; }

private:
    void show();
    bool isSmall() const;
    void drawName(engine::DrawList& list, int axis) const;
    void drawAxis(engine::DrawList& list, int axis) const;

    Handle<Base::UI::RaderChart> mRader;
    EvaluateGraph mGraph, mAfter;
    int mScore = 0, mScoreAfter = 0;
    bool mIsTeam = false, mIsCompared = false, mWasSmall = false;
};

}  // namespace Palvo::Scenes::Organization
