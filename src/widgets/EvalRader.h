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

// What a player or a team can do: the hexagon with its values, and the score. A low and wide one has the values beside
// the hexagon; a small one has the names of its axes without the values.
class EvalRader : public engine::Visual {
public:
    enum GraphType : int { None, Normal, High };  // the scale of a team: the server's flag_graph_change
    static GraphType GetGraphType(int gradeScore);
    Callback<> mOnClick;    // the radar has a frame when it can be tapped
    bool mHasScore = true;  // false where the score stands beside the radar

    void SetupPlayer(const Ref<HttpRequest::SSvPlayerDetail>& player);
    void SetupTeam(const EvaluateGraph& graph, int gradeScore, int graphType, bool isRedNumber = false);
    void SetupTeam(const EvaluateGraph& graph, int gradeScore) { SetupTeam(graph, gradeScore, GetGraphType(gradeScore)); }
    void Setup(const EvaluateGraph& graph, int gradeScore);             // for a player whose record is not at hand
    void SetupGachaPlayer(const EvaluateGraph& graph, int gradeScore);  // like Setup, but the chart grows
    // Shows the values and the score as they will be, with a mark on each axis: better, equal or worse.
    void Comparison(const EvaluateGraph& after, int gradeScore);
    void EndComparison();
    const EvaluateGraph& evalGraph() const { return mGraph; }
    int gradeScore() const { return mScore; }
    GraphType graphType() const { return mGraphType; }
    void SetEnableDraw(bool isEnabled);  // while it is off, the radar is dim

    void OnCreate() override;
    void OnPointerClick(PointerEvent& event) override;
    bool Catches(Vec2 point) const override;
    bool Arranges() const override { return true; }
    void Arrange() override;
    void Draw(engine::DrawList& list) const override;
    void End(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {.min = 200, .preferred = 520, .flexible = 1}; }
    engine::Extent Height(float) const override { return {.preferred = 320}; }

private:
    enum class Shape { Large, Small, Wide };
    void show(float growSeconds = 0);  // fills the chart, and lets it grow if it is given a time
    Shape shape() const;
    Rect chartArea() const;
    float rim() const;     // the room around the chart
    float radius() const;  // of the chart, up to a value that just reaches its edge
    Color nameColor(int axis) const;
    Color scoreColor() const;
    void drawAxis(engine::DrawList& list, int axis) const;
    void drawNames(engine::DrawList& list) const;
    void drawTable(engine::DrawList& list) const;
    void drawScore(engine::DrawList& list, const String& line, Rect place, float size) const;

    Handle<Base::UI::RaderChart> mRader;
    EvaluateGraph mGraph, mAfter;
    int mScore = 0, mScoreAfter = 0;
    GraphType mGraphType = Normal;
    bool mIsRed = false, mIsTeam = false, mIsCompared = false;
    float mPlacedRim = 0;  // the rim() with which the chart was placed last
};

}  // namespace Palvo::Scenes::Organization
