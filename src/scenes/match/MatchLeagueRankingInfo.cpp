// The ranking of an event in one league, and what it pays.
#include "api/Event.h"
#include "api/Prize.h"
#include "model/open/Match.h"
#include "scenes/match/ArenaEventPanels.h"
#include "shell/scene/Screen.h"
#include "widgets/RadioBtn.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::MatchLeagueRankingInfo {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Event;
using MatchOverallInfo::Reward;
using MatchOverallInfo::RewardCell;

enum TabType { PrizeRank = 1, Rank };

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mEventTitle);
    ELEMENT(Shared::RadioBtn, mRatio2BtnPi, top);
    ELEMENT(List<RewardCell>, mRewardTab);
    ELEMENT(ArenaEventRankingInfo::ArenaEventRanking, mRankingTab);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(EventResultViewRequest::Create(mBuilder->mData->event_id), [this](auto reply) { mRespCache = reply; });
    }

    Ref<SSvEventResTabInfo> tabOf(TabType type) const {
        auto* tab = mRespCache->tab_info.find([type](auto& one) { return one->tab_type == type; });
        return tab ? *tab : nullptr;
    }

    void Show() override {
        auto nameOf = [this](TabType type, const char* usual) {
            auto tab = tabOf(type);
            return tab && !tab->tab_name.empty() ? tab->tab_name : T(usual);
        };
        mView->mEventTitle->SetText(mRespCache->event_name);
        mView->mRatio2BtnPi->SetBtns({nameOf(PrizeRank, "league_info_reward_tab"), nameOf(Rank, "league_info_ranking_tab")},
            bind(this, &Scene::OnTabClicked), int(mBuilder->mTab));
        auto prizes = tabOf(PrizeRank), ranking = tabOf(Rank);
        mView->mRewardTab.Show(ArenaEventRankingInfo::RewardsOf(prizes ? prizes->tab_info_prize_rank : nullptr),
            unbound([](RewardCell& row, Reward& reward) { row.Show(reward); }));
        mView->mRankingTab->Init(ranking ? ranking->tab_info_ranking : nullptr);
        OnTabClicked(int(mBuilder->mTab));
    }

    void OnTabClicked(int tab) {
        bool isReward = Tab(tab) == Tab::Reward;
        mView->mRewardTab->SetActive(isReward);
        mView->mRankingTab->SetActive(!isReward);
    }

    Ref<EventResultViewResponse> mRespCache;
};

SCREEN("Prefabs/Match/match_leagueranking_information")

}  // namespace
}  // namespace Palvo::Scenes::MatchLeagueRankingInfo
