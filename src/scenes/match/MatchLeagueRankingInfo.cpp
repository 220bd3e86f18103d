// The ranking of an event in one league, and what it pays.
#include "api/ColorDef.h"
#include "api/Event.h"
#include "api/Prize.h"
#include "model/open/Match.h"
#include "scenes/match/RewardList.h"
#include "shell/scene/Screen.h"
#include "ui/Words.h"
#include "widgets/Emblem.h"
#include "widgets/RadioBtn.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::MatchLeagueRankingInfo {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Event;
using MatchOverallInfo::Reward;
using MatchOverallInfo::RewardCell;

enum TabType { PrizeRank = 1, Rank };

struct RankTitles : Component {
    ELEMENT(Label, mRankTxt, text("league_info_ranking"), span(.18f));
    ELEMENT(Label, mNameTxt, text("league_info_team_name"), span(.52f));
    ELEMENT(Label, mPointTxt, text("league_info_leaque_pt"), span(.26f));
};
struct RankCell : Component {
    ELEMENT(Label, mRankTxt, span(.14f));
    ELEMENT(Shared::Emblem, mEmblemPi, span(.1f));
    ELEMENT(Label, mNameTxt, span(.44f));
    ELEMENT(Label, mPointTxt, span(.26f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mEventTitle);
    ELEMENT(Shared::RadioBtn, mRatio2BtnPi, top);
    ELEMENT(RankTitles, mRankTitles, top);
    ELEMENT(List<RewardCell>, mRewardTab);
    ELEMENT(List<RankCell>, mRankingTab);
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
        ShowRewards();
        ShowRanking();
        OnTabClicked(int(mBuilder->mTab));
    }

    void OnTabClicked(int tab) {
        bool isReward = Tab(tab) == Tab::Reward;
        mView->mRewardTab->SetActive(isReward);
        mView->mRankTitles->SetActive(!isReward);
        mView->mRankingTab->SetActive(!isReward);
    }

    void ShowRewards() {
        Array<Ref<Reward>> rewards(0);
        if (auto tab = tabOf(PrizeRank); tab && tab->tab_info_prize_rank)
            for (auto& band : tab->tab_info_prize_rank->all_rank_prize_list) {
                auto reward = New<Reward>();
                reward->mRewordName = band->rank_info;
                reward->mPrizes = band->prize_list.map([](auto& prize) { return Shared::MultiIcon2::Argument{prize}; });
                rewards.add(reward);
            }
        mView->mRewardTab.Show(rewards, unbound([](RewardCell& row, Reward& reward) { row.Show(reward); }));
    }

    // Around one's own place.
    void ShowRanking() {
        Array<Ref<SSvEventUserRank>> rows(0);
        int own = -1;
        if (auto tab = tabOf(Rank); tab && tab->tab_info_ranking) {
            auto& ranking = *tab->tab_info_ranking;
            rows = ranking.rank_info_list_near_own.empty() ? ranking.rank_info_list_top : ranking.rank_info_list_near_own;
            if (ranking.own_rank_info) own = ranking.own_rank_info->user_id;
        }
        mView->mRankingTab.Show(
            rows ? rows : Array<Ref<SSvEventUserRank>>(0), unbound([own](RankCell& row, SSvEventUserRank& user) {
                constexpr int kFlag = 2;
                row.mRankTxt->SetText(LanguageExtentions::ConvertNumberToOrderFormat(user.rank));
                row.mEmblemPi->SetInfo(user.emblem_country_id, user.emblem_country_type == kFlag);
                row.mNameTxt->SetText(user.user_name);
                row.mPointTxt->SetText(user.point);
                for (Label* label : {row.mRankTxt.get(), row.mNameTxt.get(), row.mPointTxt.get()})
                    label->SetColor(ColorDef::GetTextColor(user.user_id == own));
            }));
    }

    Ref<EventResultViewResponse> mRespCache;
};

SCREEN("Prefabs/Match/match_leagueranking_information")

}  // namespace
}  // namespace Palvo::Scenes::MatchLeagueRankingInfo
