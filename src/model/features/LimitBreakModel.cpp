/*
 * Starts with the player's next limit break, and looks up each chosen step in the reply.
 */
#include "model/features/LimitBreakModel.h"

#include "api/Grow.h"
#include "api/Player.h"

namespace Palvo {

LimitBreakModel::LimitBreakModel(const Ref<HttpRequest::Grow::TeamPlayerBreakthroughMenuResponse>& reply) : ReplyModel(reply) {
    Set_breakthroughInfo(Data->base_player_detail->lb_cnt + 1);
}

int LimitBreakModel::GetLimData(int materialBreaks) const {
    auto* row = Data->breakthrough_count.find([&](auto& one) { return one->material_break_count == materialBreaks; });
    // A count without a row adds nothing.
    return row ? (*row)->add_break_count : 0;
}

void LimitBreakModel::Set_breakthroughInfo(int level) {
    // With lb_cnt 4 and lb_max 4, the constructor asks for 5 and gets 4.
    level = std::min(level, Data->base_player_detail->lb_max);
    if (auto* info = Data->breakthrough_info_list.find([&](auto& one) { return one->breakthrough_level == level; }))
        breakthroughInfo = *info;
}

}  // namespace Palvo
