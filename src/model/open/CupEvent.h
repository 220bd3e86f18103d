#pragma once

#include "engine/Array.h"
#include "model/open/Event.h"

namespace Palvo {
class MatchResultModel;
class MatchTopModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvPrize;
}
namespace Palvo::HttpRequest::EventPvpCup {
struct EventPvpCupBonusInfoResponse;
struct EventPvpCupPrizeInfoResponse;
struct SSvEventPvpCupPointBonusCategory;
struct SSvEventPvpCupResourceInfo;
}  // namespace Palvo::HttpRequest::EventPvpCup

// The two-leg cup event.
namespace Palvo::Scenes::EventCCT {

namespace Top {
struct Builder : Page<"EventCCT.Top"> {
    bool mIsBonusWinVisible = false;  // the user left by the window of bonuses, so it opens again when he comes back
};
namespace BonusConfirmDialog {
struct Builder : Overlay<"EventCCT.Top.BonusConfirmDialog"> {
    Callback<> mWinCloseCb;  // called when the user closes the window
    Ref<HttpRequest::EventPvpCup::EventPvpCupBonusInfoResponse> mResp;
};
}  // namespace BonusConfirmDialog
}  // namespace Top

namespace OpponentSelect {
struct Builder : Page<"EventCCT.OpponentSelect"> {
    bool mCanSelectOpponent = true;  // false: the opponent is fixed, and a tap only leads on
};
}  // namespace OpponentSelect

// The user gets back the energy that matches of the event cost, for items or CP.
namespace RecoverySelectDialog {
struct Builder : Overlay<"EventCCT.RecoverySelectDialog"> {
    Ref<HttpRequest::EventPvpCup::SSvEventPvpCupResourceInfo> mResource;
    Ref<MatchTopModel> mModel;
};
namespace ConfirmDialog {
struct Builder : Overlay<"EventCCT.RecoverySelectDialog.ConfirmDialog"> {
    Ref<HttpRequest::EventPvpCup::SSvEventPvpCupResourceInfo> mResourceInfo;
    Ref<MatchTopModel> mModel;
    Ref<HttpRequest::SSvPrize> mUseItem;  // none when the user pays with CP
    int mUseItemNum = 0;
    Callback<> mCloseDialogCb;  // called after a recovery
};
}  // namespace ConfirmDialog
}  // namespace RecoverySelectDialog

namespace Reward {
struct Builder : Page<"EventCCT.Reward"> {
    Ref<HttpRequest::EventPvpCup::EventPvpCupPrizeInfoResponse> mResp;
    Ref<RewardTabs> mTabs = New<RewardTabs>();
};
}  // namespace Reward

namespace Ranking::Top {
struct Builder : Page<"EventCCT.Ranking.Top"> {};
}  // namespace Ranking::Top
namespace Ranking::Detail {
enum class TabType {
    Point,  // all points of a club in the event
    All,    // the points of a club's best day
    Daily,  // the points of a chosen day
};
struct Builder : Page<"EventCCT.Ranking.Detail"> {
    TabType mTabType = TabType::Point;
    int mDailyIndex = 0;  // which day opens, with TabType::Daily
};
}  // namespace Ranking::Detail

namespace MatchResult::MatchEndDialog {
struct Builder : Overlay<"EventCCT.MatchResult.MatchEndDialog"> {
    Ref<MatchResultModel> mEventResultInfo;
    Callback<> mOnBackCb;  // called when the user closes the window
};
}  // namespace MatchResult::MatchEndDialog
namespace MatchResult::PointDetailDialog {
struct Builder : Overlay<"EventCCT.MatchResult.PointDetailDialog"> {
    Array<Ref<HttpRequest::EventPvpCup::SSvEventPvpCupPointBonusCategory>> mBonusPointList;
};
}  // namespace MatchResult::PointDetailDialog

}  // namespace Palvo::Scenes::EventCCT
