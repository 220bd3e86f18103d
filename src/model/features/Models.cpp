#include "model/features/Models.h"

#include "api/Grow.h"
#include "api/MatchSpNational.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "api/PvPArena.h"
#include "api/PvPChampionship.h"
#include "api/SecondMode.h"
#include "api/Team.h"
#include "api/Views.h"
#include "api/ZIzavHome.h"

namespace Palvo {

using namespace HttpRequest;

Ref<SSvZMMatchMissionBadge> ZIzavMissionModel::GetBadge(int teamId) const {
    auto* badge = Data->match_mission_badge_list.find([&](auto& one) { return one->team_id == teamId; });
    return badge ? *badge : nullptr;
}

void ArenaModel::SetResponse(const Ref<wire::Record>& reply) {
    if (auto refill = reply.as<PvPArena::PvPArenaRecoverEnResponse>()) {
        auto& arena = *Data->arena_info;
        arena.arena_en = refill->arena_en;
        arena.arena_en_max = refill->arena_en_max;
        arena.en_recovery_num = refill->en_recovery_num;
        arena.en_recovery_limit_num = refill->en_recovery_limit_num;
    }
    Take(*reply, Money::Kept);
}

TROVEXModel::TROVEXModel(const Ref<wire::Record>& top) : ReplyModel(ReplyAs<SSvTROVEX>(top)) {}

void TROVEXModel::SetResponse(const Ref<wire::Record>& reply) {
    constexpr int kNoPlayoff = -1;  // the first qualifying round doesn't lead to one
    if (reply.as<PvPChampionship::PvPCSQualifyPreRankingResponse>()) Data->playoff_border = kNoPlayoff;
    Take(*reply, Money::Kept);
}

// The kit of a national team isn't to become that of the club.
static Ref<Team::TeamPlayerUniformNumberMenuResponse> withoutNationalKit(const Ref<wire::Record>& menu) {
    auto data = ReplyAs<Team::TeamPlayerUniformNumberMenuResponse>(menu);
    if (menu.as<MatchSpNational::MatchSpNationalUniformNumberMenuResponse>()) data->uniform = nullptr;
    return data;
}

// The players of a national team are shown in its kit all the same. `menu` still has it: withoutNationalKit() changes a copy.
UniformNumberEditModel::UniformNumberEditModel(const Ref<wire::Record>& menu)
    : ReplyModel(withoutNationalKit(menu)), mUniformSettingGroup(ReplyAs<SSvGameChanges>(menu)->uniform) {}

LimitBreakModel::LimitBreakModel(const Ref<Grow::TeamPlayerBreakthroughMenuResponse>& menu) : ReplyModel(menu) {
    Set_breakthroughInfo(Data->base_player_detail->lb_cnt + 1);
}

void LimitBreakModel::Set_breakthroughInfo(int limNum) {
    int level = std::min(limNum, Data->base_player_detail->lb_max);  // a player who has had them all shows the last one
    auto* info = Data->breakthrough_info_list.find([&](auto& one) { return one->breakthrough_level == level; });
    if (info) breakthroughInfo = *info;
}

}  // namespace Palvo
