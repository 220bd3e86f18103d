#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvNoticeDialog;
struct SSvSkitDialog;
namespace Common { struct SSvEventGroupRankingNoticeDialog; struct SSvEventMenu; struct SSvEventNoticeDialog; }
}  // namespace Palvo::HttpRequest

// Events that last for a while.
namespace Palvo::Scenes {

namespace EventTower::Top { struct Builder : Page<"EventTower.Top"> {}; }
namespace EventTower::ClearResult {
struct Builder : Overlay<"EventTower.ClearResult"> {
    Ref<HttpRequest::SSvSkitDialog> mSkitDialog;
    Callback<> mClosedCb;
};
}  // namespace EventTower::ClearResult

namespace EventTrialTower::Top { struct Builder : Page<"EventTrialTower.Top"> {}; }
namespace EventTrialTower::MatchEnd::Interval {
struct Builder : Page<"EventTrialTower.MatchEnd.Interval"> {
    int64_t mDramaUniqId = 0;                    // a story, if there is one
    Callback<> mChangeSceneCb;                   // then
};
}  // namespace EventTrialTower::MatchEnd::Interval

namespace StarChallenge::Main { struct Builder : Page<"StarChallenge.Main"> {}; }
namespace EventCCT::Top { struct Builder : Page<"EventCCT.Top"> {}; }
namespace EventCCT::OpponentSelect { struct Builder : Page<"EventCCT.OpponentSelect"> {}; }
namespace EventRankingLeagueList { struct Builder : Page<"EventRankingLeagueList"> { Ref<HttpRequest::Common::SSvEventMenu> mEventMenu; }; }

namespace NpcArena::StageSelect {
enum class ArenaType { Daily = 1, Event };
struct Builder : Page<"NpcArena.StageSelect"> {
    ArenaType mArenaType = ArenaType::Daily;
    int mYear = 0, mMonth = 0, mType = 0;        // of a daily one
    int mEventId = 0;
    Ref<HttpRequest::Common::SSvEventMenu> mSSvEventMenu;
};
}  // namespace NpcArena::StageSelect

// Windows of the home screen that lead to one. The second callback comes once it has gone, whichever way.
template <Palvo::Open::Id id, class Event>
struct EventWindow : Overlay<id> {
    Ref<Event> mEventDialog;
    Callback<> mOnOkClickedNextSceneCb;          // none when it leads nowhere
    Callback<> mOnCloseClickedCb;
};
namespace EventNoticeDialog { using Builder = EventWindow<"EventNoticeDialog", HttpRequest::SSvNoticeDialog>; }
namespace NewEventDialog { using Builder = EventWindow<"NewEventDialog", HttpRequest::Common::SSvEventNoticeDialog>; }
namespace EverybodyPlays {
namespace Top { struct Builder : Page<"EverybodyPlays.Top"> {}; }
using Ranking = HttpRequest::Common::SSvEventGroupRankingNoticeDialog;
namespace EntryDialog { using Builder = EventWindow<"EverybodyPlays.EntryDialog", Ranking>; }
namespace EntryDetailDialog { using Builder = EventWindow<"EverybodyPlays.EntryDetailDialog", Ranking>; }
}  // namespace EverybodyPlays

}  // namespace Palvo::Scenes
