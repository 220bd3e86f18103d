// What the group ranking pays for points and for ranks.
#include "api/Event.h"
#include "scenes/event/RewardView.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::EverybodyPlays::Reward {
namespace {

enum Category { GroupSum = 2, Total, InGroup };  // as the server numbers these rankings; 1 stands for the points

constexpr Shared::RewardView::Keys kKeys = {.pointTab = "event_everybodyplays_reward_tab_pt",
    .rankTab = "event_everybodyplays_reward_tab_rank",
    .ownPoints = "event_everybodyplays_common_label_pt_total",
    .points = "event_everybodyplays_common_pt",
    .repeating = "event_everybodyplays_reward_pt_list_pt_acquired",
    .oneRank = "event_everybodyplays_common_rank",
    .fromTo = "event_everybodyplays_reward_rank_list_pos_from_to_val",
    .none = "event_everybodyplays_common_none",
    .rankings = {
        {GroupSum, "event_everybodyplays_common_tab_ranking_group", "event_everybodyplays_common_label_rank_group"},
        {InGroup, "event_everybodyplays_common_tab_ranking_ingroup", "event_everybodyplays_common_label_rank_ingroup"},
        {Total, "event_everybodyplays_common_tab_ranking_total", "event_everybodyplays_common_label_rank_total"},
    }};

class Scene : public Screen<Builder, Shared::RewardView> {
    void Load() override {
        if (mBuilder->mResp) return;
        AddJob(HttpRequest::Event::EventGroupRankingPrizeInfoRequest::Create(), [this](auto reply) { mBuilder->mResp = reply; });
    }

    void Show() override {
        auto& reply = *mBuilder->mResp;

        // The ranks of the user's group, of himself within it, and of himself among all: in the order of kKeys.rankings.
        Shared::RewardView::Standing standing = {.point = reply.point,
            .takesPart = reply.flag_participate == 1,
            .ranks = {reply.own_group_rank, reply.group_rank, reply.total_rank}};
        mView->ShowRewards(kKeys, reply.rank_category_list, standing, mBuilder->mTabs);
    }
};

SCREEN("Prefabs/EventEverybodyPlays/everybody_plays_reward", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EverybodyPlays::Reward
