#pragma once

#include "engine/String.h"
#include "engine/ui/Visual.h"

#include <array>

namespace Palvo { struct EvaluateGraph; }
namespace Palvo::Base::UI { class RaderChart; }
namespace Palvo::HttpRequest { struct SSvPlayerDetail; }

namespace Palvo::Scenes::Organization {

// What a player can do: the hexagon with its values, and his score.
class EvalRader : public engine::Visual {
public:
    void SetupPlayer(const Ref<HttpRequest::SSvPlayerDetail>& player);
    void Setup(const EvaluateGraph& graph, int gradeScore);

    void OnCreate() override;
    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {240, 520, 1}; }
    engine::Extent Height(float) const override { return {-1, 320, -1}; }

private:
    Handle<Base::UI::RaderChart> mRader;
    std::array<int, 6> mValues{};              // by axis of the chart
    std::array<bool, 6> mAreRaised{};          // by the assistant coach
    int mScore = 0;
};

}  // namespace Palvo::Scenes::Organization
