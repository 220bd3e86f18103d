#pragma once

#include "engine/ui/ListPlace.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvNoticeDialog;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvEventGroupRankingNoticeDialog;
struct SSvEventMenu;
struct SSvEventNoticeDialog;
}  // namespace Palvo::HttpRequest::Common
namespace Palvo::HttpRequest::Event {
struct EventGroupRankingPrizeInfoResponse;
}

// Events that last for a while.
namespace Palvo::Scenes {

// The leagues of a ranking event, with the user's best score in each.
namespace EventRankingLeagueList {
struct Builder : Page<"EventRankingLeagueList"> {
    Ref<HttpRequest::Common::SSvEventMenu> mEventMenu;
    Ref<ListPlace> mScrollerSnapshot = New<ListPlace>();
};
}  // namespace EventRankingLeagueList

// What has been chosen on a screen of rewards.
struct RewardTabs : Object {
    enum Tab { Achievement, Ranking };
    Tab mTab = Achievement;
    int mRankingTab = 0;
};

// Windows of the home screen that tell of an event. OK leads to it.
template <Palvo::Open::Id id, class Notice>
struct EventWindow : Overlay<id> {
    Ref<Notice> mEventDialog;
    Callback<> mOnOkClickedNextSceneCb;  // none when it leads nowhere
    Callback<> mOnCloseClickedCb;        // called once the window has gone, whichever way
};
namespace EventNoticeDialog {
// A notice with words of its own.
struct Builder : EventWindow<"EventNoticeDialog", HttpRequest::SSvNoticeDialog> {
    String mDestLabel;  // the text of the OK button; empty: the one in the notice
};
}  // namespace EventNoticeDialog
namespace NewEventDialog {
// An event has begun.
using Builder = EventWindow<"NewEventDialog", HttpRequest::Common::SSvEventNoticeDialog>;
}  // namespace NewEventDialog

// The group ranking, in which groups of users compete.
namespace EverybodyPlays {
namespace Top {
struct Builder : Page<"EverybodyPlays.Top"> {};
}  // namespace Top
namespace Ranking {
struct Builder : Page<"EverybodyPlays.Ranking"> {};
}  // namespace Ranking
namespace Reward {
struct Builder : Page<"EverybodyPlays.Reward"> {
    Ref<HttpRequest::Event::EventGroupRankingPrizeInfoResponse> mResp;
    Ref<RewardTabs> mTabs = New<RewardTabs>();
};
}  // namespace Reward
using Notice = HttpRequest::Common::SSvEventGroupRankingNoticeDialog;
namespace EntryDialog {
// The ranking has begun.
using Builder = EventWindow<"EverybodyPlays.EntryDialog", Notice>;
}  // namespace EntryDialog
namespace EntryDetailDialog {
// The group in which the user has been placed.
using Builder = EventWindow<"EverybodyPlays.EntryDetailDialog", Notice>;
}  // namespace EntryDetailDialog
}  // namespace EverybodyPlays

}  // namespace Palvo::Scenes
