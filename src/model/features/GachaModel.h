#pragma once

#include "engine/Map.h"
#include "model/ReplyModel.h"
#include "model/UniformSetting.h"

namespace Palvo::HttpRequest {
struct SSvGacha;
namespace HumanRsrc {
struct GachaExecResponse;
struct GachaLineupResponse;
struct GachaResponse;
}  // namespace HumanRsrc
}  // namespace Palvo::HttpRequest

namespace Palvo {

// What can be drawn, and what the last draw brought.
class GachaModel : public ReplyModel<HttpRequest::HumanRsrc::GachaResponse> {
public:
    using Result = Ref<HttpRequest::HumanRsrc::GachaExecResponse>;

    explicit GachaModel(const Ref<wire::Record>& reply);  // also takes the reply of the tutorial
    void SetResponse(const Ref<wire::Record>& reply);     // a draw, also the tutorial's, or a box that is full again

    Ref<HttpRequest::SSvGacha> GetGacha(int gachaId) const;
    Ref<HttpRequest::SSvGacha> GetBoxGacha(int gachaId) const;  // the box that has a button for this gacha

    // What the tutorial lets one draw from; it is asked for once in a login.
    static inline Ref<wire::Record> tutorialOffer;

    Result result;                             // the last draw, with its story and its box; none once it has been shown
    UniformSettingGroup mUniformSettingGroup;  // the kits of players who are drawn
    // The lists of all that can be drawn, by `disp_group_id`, as far as the user has looked at them.
    Map<int, Ref<HttpRequest::HumanRsrc::GachaLineupResponse>> mLineupDict;
};

}  // namespace Palvo
