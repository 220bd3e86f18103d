// What the cup event pays for points and for ranks.
#include "api/GameDef.h"
#include "model/open/CupEvent.h"
#include "scenes/event/RewardView.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::EventCCT::Reward {
namespace {

using namespace HttpRequest::EventPvpCup;
using PALVO::Server::Define::GameDef;

// The texts for the shared reward view, and the rankings it offers. Each ranking joins a prize
// category to the text of its tab and the label for the user's own place. Their order is a
// contract with Show(), which lists the ranks by position: total, best day, today. A ranking that
// is added or moved here must be added or moved there too.
constexpr Shared::RewardView::Keys kKeys = {.pointTab = "event_cct_reward_tab_pt",
    .rankTab = "event_cct_reward_tab_reward",
    .ownPoints = "event_cct_reward_pt_list_current_pt_lbl",
    .points = "event_cct_reward_pt",
    .repeating = "event_cct_reward_pt_list_pt_acquired",
    .oneRank = "event_cct_reward_rank_list_pos_val",
    .fromTo = "event_cct_reward_rank_list_pos_from_to_val",
    .none = "event_cct_common_hide",
    .aboveRepeating = "event_cct_reward_pt_list_final_reward_lbl",
    .aboveOthers = "event_cct_reward_pt_list_reward_lbl",
    .rankings = {
        {GameDef::PVP_CUP_PRIZE_CATEGORY_RANKKING_TOATL, "event_cct_reward_rank_list_tab_total",
            "event_cct_reward_rank_list_total_acquired_label"},
        {GameDef::PVP_CUP_PRIZE_CATEGORY_RANKKING_MAX_DAILY, "event_cct_reward_rank_list_tab_max_daily",
            "event_cct_reward_rank_list_max_daily_acquired_label"},
        {GameDef::PVP_CUP_PRIZE_CATEGORY_RANKKING_DAILY, "event_cct_reward_rank_list_tab_daily",
            "event_cct_reward_rank_list_daily_acquired_label"},
    }};

// 0 while the user has no points: then he has no rank.
int rankOf(const Ref<SSvEventPvpCupRankPointInfo>& standing) { return standing && standing->point >= 1 ? standing->rank : 0; }

class Scene : public Screen<Builder, Shared::RewardView> {
    void Load() override {
        // A response that is already in the builder is used as it is, without another request.
        // Show() reads mResp without a test, so it has to be there by then.
        if (!mBuilder->mResp) AddJob(EventPvpCupPrizeInfoRequest::Create(), [this](auto reply) { mBuilder->mResp = reply; });
    }

    void Show() override {
        // Without a rank_point, an empty record takes its place, so that only the three standings
        // in it need a test.
        auto own = mBuilder->mResp->rank_point ? mBuilder->mResp->rank_point : New<SSvEventPvpCupUserPointInfo>();
        // The points are those of the total alone, while each ranking has its own rank. A standing
        // with 0 points and rank 57 gives rank 0, as does one that is null.
        Shared::RewardView::Standing standing = {.point = own->total ? own->total->point : 0,
            .ranks = {rankOf(own->total), rankOf(own->max_daily), rankOf(own->daily)}};  // in the order of kKeys.rankings
        mView->ShowRewards(kKeys, mBuilder->mResp->rank_category_list, standing, mBuilder->mTabs);
    }
};

SCREEN("Prefabs/EventCCT/cct_reward", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::Reward
