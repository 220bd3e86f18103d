#pragma once

#include "engine/ui/Visual.h"

#include <array>

namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvPlayerDetailDisplay;
}  // namespace Palvo::HttpRequest

namespace Palvo::Scenes::Shared {

// A little pitch that tells how well a player suits each position, and where he plays.
class PositionsDiagram : public engine::Visual {
public:
    enum Fit : uint8_t { NONE, LOW, MID, HIGH };
    // A formation of 0 stands for that of his squad.
    void Set(const Ref<HttpRequest::SSvPlayerDetail>& player, int formationId = 0, bool hidesCurrent = false);
    void Set(const Ref<HttpRequest::SSvPlayerDetailDisplay>& player);

    void Draw(engine::DrawList& list) const override;
    engine::Extent Width() const override { return {.min = 100, .preferred = 170}; }
    engine::Extent Height(float width) const override;

private:
    template <class Player>
    void grade(const Player& player);
    std::array<Fit, 11> mFits{};
    int mCurrent = 0;  // the position that he plays now; 0 when he is not on the pitch
};

}  // namespace Palvo::Scenes::Shared
