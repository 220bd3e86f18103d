#pragma once

#include "model/ReplyModel.h"

namespace Palvo::HttpRequest::Grow {
struct SSvPlayerLimitBreakInfo;
struct TeamPlayerBreakthroughMenuResponse;
}  // namespace Palvo::HttpRequest::Grow

namespace Palvo {

// What can be used for the limit break of a player, and what the step that is chosen brings.
class LimitBreakModel : public ReplyModel<HttpRequest::Grow::TeamPlayerBreakthroughMenuResponse> {
public:
    explicit LimitBreakModel(const Ref<HttpRequest::Grow::TeamPlayerBreakthroughMenuResponse>& reply);

    int GetLimData(int materialBreaks) const;  // the levels that a player adds who has so many himself
    void Set_breakthroughInfo(int level);      // no more than his highest; one that the server doesn't tell of changes nothing

    Ref<HttpRequest::Grow::SSvPlayerLimitBreakInfo> breakthroughInfo;
};

}  // namespace Palvo
