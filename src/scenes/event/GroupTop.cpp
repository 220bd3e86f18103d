// The hub of the group ranking: the best groups, the user's own, and what he has added to it.
#include "api/Event.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "scenes/event/EventHead.h"
#include "scenes/event/RankingRow.h"
#include "scenes/event/RewardView.h"
#include "shell/scene/Screen.h"
#include "ui/TextScroll.h"

namespace Palvo::Scenes::EverybodyPlays::Top {
namespace {

using namespace engine::kit;
using namespace HttpRequest::Event;

String none() { return T("event_everybodyplays_common_none"); }
// The points come as text. A text that holds no whole number counts as 0, so the label still reads
// as points.
String pointsOf(const String& point) {
    return T("event_everybodyplays_common_pt", LocalizedNumberFormat(Format::toWhole(point).value_or(0)));
}
// Ranks begin with 1, so 0 or less means that there is none.
String rankOf(int rank) { return rank < 1 ? none() : T("event_everybodyplays_common_rank", rank); }

// One group, either among the best or as the user's own. SetTopGroup and SetMyGroup let SetGroup
// fill the icon and the name, then set the medal, the caption and the value themselves.
struct GroupCell : Component, OwnLook {
    ELEMENT(Image, mDecoGo);
    ELEMENT(GroupIcon, mGroupIcon);
    ELEMENT(Image, mNoGroupIconGo);
    ELEMENT(Palvo::Base::UI::TextScroll, mNameTxt);
    ELEMENT(Label, mPointTtlTxt);
    ELEMENT(Label, mValueTxt);

    void Dress() override;

    // Without a group, the cell shows `nameOfNone` and a sign; of a group without information, neither name nor icon.
    void SetGroup(const Ref<SSvEventGroupRank>& group, const String& nameOfNone) {
        // `info` is null both without a group and for a group without information, so this one
        // value guards the picture and the name.
        auto info = group ? group->group_info : nullptr;
        mGroupIcon->SetActive(bool(info));
        // This asks for the group, not for `info`: the question mark means that there is no group
        // at all.
        mNoGroupIconGo->SetActive(!group);
        if (info) mGroupIcon->LoadAsync(info->group_img);

        String name = group ? String("") : nameOfNone;
        if (info) name = info->group_name;
        mNameTxt->SetText(name);
    }

    void SetTopGroup(const Ref<SSvEventGroupRank>& group) {
        SetGroup(group, none());
        // A missing group gets place 0, for which ShowMedal hides the icon.
        Shared::ShowMedal(*mDecoGo, group ? group->rank : 0);
        mPointTtlTxt->SetText(group ? T("event_everybodyplays_top_get_pt") : none());
        mValueTxt->SetText(group ? pointsOf(group->point) : none());
    }

    // `rankMax` is the number of groups. Rank 0 among 40 groups is shown as 1 of 40, and no group
    // at all as the text for none.
    void SetMyGroup(const Ref<SSvEventGroupRank>& group, int rankMax) {
        SetGroup(group, T("event_everybodyplays_top_nonparticipation"));
        mDecoGo->SetActive(false);
        mPointTtlTxt->SetText("");

        // Until points have been counted, a group has the rank 0. It is shown as the first.
        String rank = group ? T("event_everybodyplays_top_my_rank", std::max(group->rank, 1), rankMax) : none();
        mValueTxt->SetText(T("event_everybodyplays_common_rank", rank));
    }
};

struct Board : Component, OwnLook {
    ELEMENT(Label, mTopRankTtlTxt, text("event_everybodyplays_top_title_top_group"));
    ELEMENT(GroupCell[3], mTopGroupCells);
    ELEMENT(Label, mEmptyTtlTxt, text("event_everybodyplays_top_ranking_empty"));
    ELEMENT(Label, mUpdateTimeTxt);
    ELEMENT(Label, mUpdateInfoTxt);
    ELEMENT(Label, mMyInfoTtlTxt, text("event_everybodyplays_top_title_my_info"));
    ELEMENT(GroupCell, mMyGroupCell);
    ELEMENT(Label, mMyScoreTtlTxt, text("event_everybodyplays_top_title_my_score"));
    ELEMENT(Shared::OwnResult, mMyTotalPoint);
    ELEMENT(Shared::OwnResult, mMyGroupRank);
    ELEMENT(Shared::OwnResult, mMyTotalRank);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::EventHead, mHead, top);
    ELEMENT(Board, mBoard, body);
    ELEMENT(Button, mRewardBtn, text("event_everybodyplays_top_btn_reward"));
    ELEMENT(Button, mRankingBtn, text("event_everybodyplays_top_btn_ranking"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // Show and ShowGroups read this reply without a test for null, so it has to be here before
        // Show runs.
        AddJob(EventGroupRankingTopRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        auto& top = *mResponseCache;
        mView->mHead->SetBanner(top.banner);
        mView->mHead->mEndTime->StartCountDown(Context::GetTimeEstimate(top.fin_ts), T("event_everybodyplays_top_timer_replace"),
            T("event_everybodyplays_top_timer_finished"));
        ShowGroups(top.rank_info_list);
        Board& board = *mView->mBoard;
        // Points depend on taking part, so that someone who stays out sees the word for none and
        // not 0 points. The two ranks below need no such test, as rankOf covers numbers below 1.
        board.mMyTotalPoint->Show(
            T("event_everybodyplays_common_label_pt_total"), top.flag_participate == 1 ? pointsOf(top.point) : none());
        board.mMyGroupRank->Show(T("event_everybodyplays_common_label_rank_ingroup"), rankOf(top.group_rank));
        board.mMyTotalRank->Show(T("event_everybodyplays_common_label_rank_total"), rankOf(top.total_rank));
        mView->mRankingBtn->onClick = opens<Ranking::Builder>();
        mView->mRewardBtn->onClick = opens<Reward::Builder>();
    }

    // `groups`: all that there are, the best first.
    void ShowGroups(const Array<Ref<SSvEventGroupRank>>& groups) {
        Board& board = *mView->mBoard;
        bool isEmpty = groups.empty() || groups[0]->rank < 1;  // without ranks, nothing has been counted yet
        for (int i = 0; i < board.mTopGroupCells.size(); ++i) {
            board.mTopGroupCells[i]->SetActive(!isEmpty);
            // With only two groups the third cell stays visible and shows the texts for none,
            // which SetTopGroup has for a null group.
            board.mTopGroupCells[i]->SetTopGroup(groups.get(i));
        }
        board.mEmptyTtlTxt->SetActive(isEmpty);
        // The time belongs to counted ranks and is left blank without them, while the message
        // beside it is shown in both cases.
        board.mUpdateTimeTxt->SetText(isEmpty ? String("") : mResponseCache->info_time);
        board.mUpdateInfoTxt->SetText(mResponseCache->info_msg);
        // group_info may be null, as SetGroup also allows for, and is tested before its id is
        // read. A group without it can't be recognised as the user's own.
        auto isOwn = [this](auto& group) {
            return group->group_info && group->group_info->group_id == mResponseCache->own_group_id;
        };
        // If no group matches, SetMyGroup gets null and shows the user as not taking part.
        board.mMyGroupCell->SetMyGroup(groups.where(isOwn).get(0), groups.size());
    }

    Ref<EventGroupRankingTopResponse> mResponseCache;
};

// ---- Looks

void GroupCell::Dress() {
    row(card(node()), {.x = 16, .y = 6}, kGap);
    room(node(), {.width = 0, .height = 76, .growX = 1, .growY = 0});
    sized(mDecoGo, 44, 44);
    sized(mGroupIcon, 64, 64);
    sized(mNoGroupIconGo, 64, 64);
    paint(*mNoGroupIconGo.node(), kTrough, {.radius = kRound, .icon = "question", .iconColor = kOff});
    say(mNameTxt, 28, kInk, kLeft);
    // The name takes the width that the icons and both labels leave, but never less than 60.
    room(*mNameTxt.node(), {.width = 0, .minWidth = 60, .growX = 1});
    say(mPointTtlTxt, 20, kFaint);
    say(mValueTxt, 28, kInk, kRight);
}

void Board::Dress() {
    column(node(), {}, 6);
    room(node(), {.width = 0, .growX = 1});
    for (auto* title : {&mTopRankTtlTxt, &mMyInfoTtlTxt, &mMyScoreTtlTxt}) say(*title, 26, kWhite, kLeft);
    say(mEmptyTtlTxt, 28, kSoft);

    // Both notes stand in one row, in the place of the first.
    Node& notes = row(plate(box(node(), "Notes")), {.x = 16, .y = 8}, kGap);
    // The place is read before put() moves mUpdateTimeTxt into the row; afterwards its index would
    // be the one inside the row.
    notes.SetSiblingIndex(mUpdateTimeTxt.node()->siblingIndex());
    put(notes, mUpdateTimeTxt, mUpdateInfoTxt);
    room(notes, {.width = 0, .growX = 1});
    mUpdateTimeTxt->SetStyle(text(20, kSoft, kLeft));
    mUpdateInfoTxt->SetStyle(text(20, kSoft, kRight));
    room(*mUpdateInfoTxt.node(), {.width = 0, .growX = 1});
}

SCREEN("Prefabs/EventEverybodyPlays/everybody_plays_top", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EverybodyPlays::Top
