#pragma once

#include "api/EventPvpCup.h"
#include "engine/ui.h"
#include "model/open/Event.h"
#include "ui/ViewBase.h"
#include "widgets/MultiIcon.h"
#include "widgets/RadioBtn.h"
#include "widgets/Tag.h"
#include "widgets/TwoWaySwitch.h"

// What an event pays for points, and for the ranks of three rankings.
namespace Palvo::Scenes::Shared {

using RankPrize = HttpRequest::EventPvpCup::SSvEventPvpCupRankPrize;

struct RewardRow : Component, OwnLook {
    enum State { Open, Marked, Received };  // Marked: the next reward to reach, or the one for the rank that the user has
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Tag, mGetItemText, text("event_cct_reward_rank_list_get_item"));
    ELEMENT(Template<MultiIcon2>, mIcon);

    void Show(const String& title, const RankPrize& reward, State state);
    void Dress() override;

private:
    Array<Handle<MultiIcon2>> mIcons = Array<Handle<MultiIcon2>>(0);
};

// A caption and its value.
struct OwnResult : Component, OwnLook {
    ELEMENT(Label, mPeriodTxt);  // shows the caption
    ELEMENT(Label, mValueTxt);

    void Show(const String& caption, const String& value);
    void Dress() override;
};

class RewardView : public DaskExtensions::ViewBase {
public:
    static constexpr int kRankings = 3;
    // The strings are keys of texts.
    struct Keys {
        const char *pointTab, *rankTab;
        const char* ownPoints;           // the caption of the user's points
        const char *points, *repeating;  // "{0} points", and "for every {0} more"
        const char *oneRank, *fromTo;    // "rank {0}", and "ranks {0} to {1}"
        const char* none;                // in place of points or a rank that the user doesn't have

        const char *aboveRepeating = nullptr, *aboveOthers = nullptr;  // captions, if the event has any
        struct {
            int category;  // a PVP_CUP_PRIZE_CATEGORY
            const char *tab, *ownRank;
        } rankings[kRankings];
    };
    struct Standing {
        int64_t point = 0;
        bool takesPart = true;
        int ranks[kRankings] = {};  // below 1: none
    };
    using Categories = Array<Ref<HttpRequest::EventPvpCup::SSvEventPvpCupRankPrizeCategory>>;
    void ShowRewards(const Keys& keys, const Categories& categories, const Standing& own, const Ref<RewardTabs>& tabs);

protected:
    ELEMENT(TwoWaySwitch, mRadio2Btn, top);
    ELEMENT(RadioBtn, mRadioBtn, top);
    ELEMENT(OwnResult, mOwnResult, top);
    ELEMENT(Label, mTotalPtRewardTxt, top, heading);
    ELEMENT(RewardRow, mTotalPtRewardList, top);   // the reward that comes again and again
    ELEMENT(Label, mCatDividerTxt, top, heading);  // above all other rewards
    ELEMENT(List<RewardRow>, mScrollRect, text("event_reward_nothing"), icon("gift"));

private:
    void OnTabClick(int tab);
    void ShowPointList();
    void UpdateList(int ranking);

    const Keys* mKeys = nullptr;
    Categories mCategories;
    Standing mOwn;
    Ref<RewardTabs> mTabs;
};

}  // namespace Palvo::Scenes::Shared
