// The leaders of the cup event's rankings.
#include "api/EventPvpCup.h"
#include "api/GameDef.h"
#include "model/ext/Numbers.h"
#include "model/open/CupEvent.h"
#include "scenes/event/RankingRow.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::EventCCT::Ranking::Top {
namespace {

using namespace HttpRequest::EventPvpCup;
using Detail::TabType;
using PALVO::Server::Define::GameDef;

// The defaults suit the two cells above the list, which belong to no single day: no caption, and
// drawn as active.
struct Day {
    String caption;        // stands only beside the leaders of single days
    bool isActive = true;  // whether it has a ranking yet
};

struct RankCell : Component, OwnLook {
    ELEMENT(Label, mDayTxt);
    ELEMENT(Image, mNo1IconImg);
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mClubNameTxt);
    ELEMENT(Label, mPtTxt);
    ELEMENT(Image, mArrowGo);

    void Dress() override;

    // Used for the two overall leaders and for the days. Without a leader the name and the points
    // become dashes and the emblem is hidden. Whether the cell looks active depends on the day
    // alone, not on the leader.
    void PopulateData(const Ref<SSvEventPvpCupRankInfo>& leader, const Callback<>& onClick, const Day& day = {}) {
        mDayTxt->SetText(day.caption);
        mClubNameTxt->SetText(leader ? leader->name : String("-"));
        mPtTxt->SetText(leader ? T("event_cct_reward_pt", LocalizedNumberFormat(leader->point)) : String("-"));

        constexpr int kNoMedal = 0;
        bool hasGold = leader && leader->medal == GameDef::PVP_CUP_RANK_MEDAL_GOLD;
        // Gold alone gets a picture. For another medal, or without a leader, kNoMedal is passed,
        // so the image is set in these cases too.
        Shared::ShowMedal(*mNo1IconImg, hasGold ? leader->medal : kNoMedal);
        mEmblemPi->SetActive(bool(leader));
        if (leader) mEmblemPi->SetInfo(leader->emblem_id);

        for (auto* words : {&mDayTxt, &mClubNameTxt, &mPtTxt}) (*words)->SetColor(day.isActive ? palette::kInk : palette::kSoft);
        mArrowGo->SetActive(day.isActive);
        node().GetComponent<Image>()->SetColor(day.isActive ? palette::kWhite : palette::kPlate);
        // An empty callback is stored as well, and it replaces one that the cell may have had
        // before.
        EventListener::Get(node()).mOnClick = onClick;
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mDescriptionTxt, text("event_cct_ranking_top_description"), heading);
    ELEMENT(Label, mMaxDailyTitleTxt, top, heading);
    ELEMENT(RankCell, mMaxDailyScore, top);
    ELEMENT(Label, mTotalTitleTxt, top, heading);
    ELEMENT(RankCell, mTotalScore, top);
    ELEMENT(Label, mDailyTitleTxt, top, heading);
    ELEMENT(List<RankCell>, mDailyTopScore);
};

// Tab and day are copied into the callback, which uses nothing of this screen. The detail reads
// the day just for the daily tab, so the other tabs can leave it at 0.
Callback<> opensDetail(TabType tab, int day = 0) {
    return unbound([tab, day] {
        auto detail = New<Detail::Builder>();
        detail->mTabType = tab;
        detail->mDailyIndex = day;
        detail->ChangeScene();
    });
}

void fillDay(RankCell& cell, SSvEventPvpCupTopRankDaily& day) {
    bool isActive = day.is_active != 0;
    // For a day that isn't active yet, a leader in the reply would be ignored.
    auto leader = isActive ? day.rank.get(0) : nullptr;

    // The place of the day among the pages of the detail. A type below that of the first day has no page.
    int page = day.rank_top_type - GameDef::MATCH_PVP_CUP_RANKING_TOP_TYPE_DAILY_1;
    Callback<> onClick;
    if (isActive && page >= 0) onClick = opensDetail(TabType::Daily, page);
    cell.PopulateData(leader, onClick, {day.caption, isActive});
}

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(EventPvpCupRankingTopRequest::Create(), [this](auto reply) { mResp = reply; });
    }

    // When there are several of a type, the last one counts. When there is none, an empty one stands in.
    Ref<SSvEventPvpCupTopRank> rankingOf(int type) const {
        auto all = mResp->rank_list.where([type](auto& one) { return one->rank_type == type; });
        return all.empty() ? New<SSvEventPvpCupTopRank>() : all.last();
    }

    void ShowLeader(int type, Label& title, RankCell& cell, TabType tab) {
        auto ranking = rankingOf(type);
        title.SetText(ranking->caption);
        // Without ranks the leader is null and the callback empty, so a tap doesn't lead to a
        // detail with nothing to show.
        cell.PopulateData(ranking->rank.get(0), ranking->rank.empty() ? Callback<>() : opensDetail(tab));
    }

    void Show() override {
        // The tab All ranks the clubs by their best day, the tab Point by their total.
        ShowLeader(
            GameDef::MATCH_PVP_CUP_RANKING_TYPE_MAX_DAILY, *mView->mMaxDailyTitleTxt, *mView->mMaxDailyScore, TabType::All);
        ShowLeader(GameDef::MATCH_PVP_CUP_RANKING_TYPE_TOATL, *mView->mTotalTitleTxt, *mView->mTotalScore, TabType::Point);
        // The daily ranking differs from the other two: its leaders are in daily_list, one entry a
        // day, and fillDay() takes the leader from there.
        auto days = rankingOf(GameDef::MATCH_PVP_CUP_RANKING_TYPE_DAILY);
        mView->mDailyTitleTxt->SetText(days->caption);
        mView->mDailyTopScore.Show(days->daily_list, [](RankCell& cell, SSvEventPvpCupTopRankDaily& day) { fillDay(cell, day); });
    }

    Ref<EventPvpCupRankingTopResponse> mResp;
};

// ---- Looks

void RankCell::Dress() {
    using namespace engine::kit;
    constexpr float kMedal = 40, kEmblem = 60;
    card(node());
    row(node(), {.x = 16, .y = 8});
    room(node(), {.width = 0, .height = 84, .growX = 1, .growY = 0});

    // The pictures keep their place, so that all clubs stand in one column.
    Node& pictures = row(box(node()), {}, kGap);
    // A new box is added at the end, so it is moved to the place of the club's name, which shifts
    // the name one further. Once the two pictures are inside, the order is day, pictures, name,
    // points, arrow.
    pictures.SetSiblingIndex(mClubNameTxt.node()->siblingIndex());
    put(pictures, mNo1IconImg, mEmblemPi);
    // Medal, gap and emblem add up to the width, and the box doesn't grow. A hidden picture
    // therefore doesn't make the box narrower.
    room(pictures, {.width = kMedal + kGap + kEmblem, .growX = 0});

    say(mDayTxt, 24, kInk);
    sized(mNo1IconImg, kMedal, kMedal);
    sized(mEmblemPi, kEmblem, kEmblem);
    say(mClubNameTxt, 26, kInk, kLeft);
    // The name takes the spare width, and a minimum of 60 keeps part of it visible beside long
    // points.
    room(*mClubNameTxt.node(), {.width = 0, .minWidth = 60, .growX = 1});
    say(mPtTxt, 28, kInk, kRight);
    paint(*mArrowGo.node(), kNothing, {.icon = "chevron-right", .iconShare = .7f, .iconColor = kAccent});
    sized(mArrowGo, 32, 32);
}

SCREEN("Prefabs/EventCCT/cct_ranking_top", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EventCCT::Ranking::Top
