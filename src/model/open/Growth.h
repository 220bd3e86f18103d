#pragma once

#include "model/UniformSetting.h"
#include "model/open/Players.h"

namespace Palvo {
struct LimitBreakModel;
class OrganizationModel;
}  // namespace Palvo
namespace Palvo::HttpRequest {
struct SSvSkitInfo;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::Common {
struct SSvLoandealBase;
}
namespace Palvo::HttpRequest::EventNurture {
struct SSvEventNurtureCellChallengeInfo;
struct SSvEventNurtureLimitBreakInfo;
}  // namespace Palvo::HttpRequest::EventNurture
namespace Palvo::HttpRequest::HumanRsrc {
struct SSvLoandealSlot;
struct SSvTimeShorteningInfo;
struct TeamLimitedTransferFinImmediateResponse;
struct TeamLimitedTransferMenuResponse;
struct TeamLimitedTransferResultResponse;
struct TeamLimitedTransferUseItemResponse;
}  // namespace Palvo::HttpRequest::HumanRsrc

// The large steps of a player: limit break, evolution and transfer training; and the awakening of a national team.
namespace Palvo::Scenes {

// ---- Limit break

// Chooses what is used up for a limit break. The caller hears of a change by the model's observers.
namespace LimitBreak::TopR4 {
enum class TabBtn { Player, PlayerStorage, Item };
struct Builder : Page<"LimitBreak.TopR4"> {
    PlayerRef mDetail;
    Ref<AthleteDevModel> mModel;
    Callback<int64_t> mUpdateDetailListCb;                      // called with the player who has been used up
    Ref<PlayersPlace> mScrollerSnapshot = New<PlayersPlace>();  // where the list of players was left
    TabBtn mInitTabBtn = TabBtn::Player;
};
}  // namespace LimitBreak::TopR4

// The choice without the storages. It doesn't remember where it was left.
namespace LimitBreak::Top {
struct Builder : TopR4::Builder {
    static constexpr const char* kSceneId = "LimitBreak.Top";
    const char* sceneId() const override { return kSceneId; }
};
}  // namespace LimitBreak::Top

// Asks before a player is used up who has limit breaks of his own.
namespace LimitBreakPlayerDlg {
struct Builder : Overlay<"LimitBreakPlayerDlg"> {
    PlayerRef mPlayerData;
    int mLimUpCnt = 0;       // how many limit breaks he brings at once
    Callback<> mOkBtnClick;  // called once the window has closed
};
}  // namespace LimitBreakPlayerDlg

// Shows what a limit break costs and brings, and asks whether the player shall have it.
namespace LimitBreak::Confirm {
struct Builder : Overlay<"LimitBreak.Confirm"> {
    Ref<AthleteDevModel> mModel;
    Ref<LimitBreakModel> mLimitBreakModel;
    int64_t mUseUniqId = 0;  // either this player is used up or the item
    int mUseItemId = 0;
    // One of these is called once the result has closed: the second if another limit break is possible.
    Callback<> mCloseResultCb, mCloseResultCbNext;
    Callback<int64_t> mUpdateDetailListCb;
};
// Tells of a limit break that the star challenge has made already.
struct BuilderStarChallenge : Builder {
    Ref<HttpRequest::EventNurture::SSvEventNurtureLimitBreakInfo> mLimitBreakInfo;
    UniformSettingGroup mUniformGroup;
};
}  // namespace LimitBreak::Confirm

// Shows a player as he was and as he has become.
template <Palvo::Open::Id id>
struct GrowthResult : Overlay<id> {
    enum Type { Normal, StarChallenge } mType = Normal;
    PlayerRef mBeforeDetail, mAfterDetail;
    Ref<UniformSetting> mUniformSetting;
    Callback<> mCloseCb;
};
namespace LimitBreak::Result {
using Builder = GrowthResult<"LimitBreak.Result">;
}

// ---- Evolution

// Asks whether a player shall evolve into a rarer card, and says what is still missing.
namespace Evolution {
struct Builder : Overlay<"Evolution"> {
    Ref<AthleteDevModel> mModel;
};
}  // namespace Evolution

namespace EvolutionResult {
struct Builder : GrowthResult<"EvolutionResult"> {
    Ref<HttpRequest::SSvSkitInfo> mSkit;  // a story that is told in the end, instead of calling mCloseCb
};
}  // namespace EvolutionResult

// Raises the highest level that a national team can reach, for a price.
namespace NationalAwakening {
struct Builder : Overlay<"NationalAwakening"> {
    Ref<OrganizationModel> mModel;
};
}  // namespace NationalAwakening

namespace NationalAwakeningResult {
struct Builder : Overlay<"NationalAwakeningResult"> {
    Ref<OrganizationModel> mModel;
};
}  // namespace NationalAwakeningResult

// ---- Transfer training: a player goes to another club for some hours

namespace TransferTraining {

using Menu = Ref<HttpRequest::HumanRsrc::TeamLimitedTransferMenuResponse>;
using SlotRef = Ref<HttpRequest::HumanRsrc::SSvLoandealSlot>;
using Destination = Ref<HttpRequest::Common::SSvLoandealBase>;

// A player who is about to go, and the screen from which he was chosen.
struct Trip {
    PlayerRef mPlayerDetail;
    bool mIsFromPlayerScene = false;  // he was sent from his own page: the choice of clubs fetches menu and slot itself
    Menu mRespCache;
    SlotRef mSlot;
};

// Shows the slots for players who are away, and the players who can go.
namespace Top {
struct Builder : Page<"TransferTraining.Top"> {
    Ref<PlayersPlace> mInitScrollPos;
};
}  // namespace Top

// Chooses the club to which the player goes.
namespace ClubSelect {
enum TabType { FW, MF, DF, GK, Others, Num };
// The tab for clubs of this category. The server counts categories from 1.
inline TabType Category2Type(int category) { return category >= 1 && category <= Num ? TabType(category - 1) : Others; }
struct Builder : Page<"TransferTraining.ClubSelect">, Trip {
    TabType mInitTab = Num;  // Num opens the tab of his position
};
}  // namespace ClubSelect

// Asks whether the player shall go to this club.
namespace AllReady {
struct Builder : Page<"TransferTraining.AllReady">, Trip {
    Destination mLoandeal;
};
// In the star challenge: asks in the same way about a match against this club. Of the trip only the player counts.
struct SCTraningDetail : Builder {
    Ref<HttpRequest::EventNurture::SSvEventNurtureCellChallengeInfo> mChallengeInfo;
};
}  // namespace AllReady

// A player who is back. This outlives the page of his result, so that his slot is freed only once.
struct Homecoming : Object {
    Menu mResponse;
    SlotRef mSlot;
    // The server's answer, however the training has ended.
    Ref<HttpRequest::HumanRsrc::TeamLimitedTransferResultResponse> mResultResponse;
    PlayerRef mPlayerDetail;  // as he is now
    bool mIsSettled = false;  // the slot is free again, and what he has learnt was kept or dropped
};

// Presents a player who is back, and what he has learnt.
namespace Result {
struct Builder : Page<"TransferTraining.Result"> {
    Ref<Homecoming> mHomecoming;
};
}  // namespace Result

// Asks what a player shall forget who has no place left for what he has learnt.
namespace Overwrite {
struct Builder : Page<"TransferTraining.Overwrite"> {
    Ref<Homecoming> mHomecoming;
    // The answer, kept by the page itself: the place that the new skill has taken, or -1 when the user has dropped it.
    int mSlotId = -1;
};
}  // namespace Overwrite

// Brings a player home sooner, by items or at once for CP.
namespace TimeShortening {
struct Builder : Overlay<"TransferTraining.TimeShortening"> {
    Array<Ref<HttpRequest::HumanRsrc::SSvTimeShorteningInfo>> mTimeItemList;
    SlotRef mLoandealSlot;
    // Called once the window has closed: the first if he was fetched back for CP, the second if an item made his stay shorter.
    Callback<const Ref<HttpRequest::HumanRsrc::TeamLimitedTransferFinImmediateResponse>&> mGbCb;
    Callback<const Ref<HttpRequest::HumanRsrc::TeamLimitedTransferUseItemResponse>&> mItemCb;
};
}  // namespace TimeShortening

// Asks whether the chosen items shall be used, and says how long the player would still be away.
namespace TimeShorteningDialog {
struct Builder : Overlay<"TransferTraining.TimeShorteningDialog"> {
    int64_t mBeforeTime = 0, mAfterTime = 0;  // seconds that are left
    Callback<> mCb;                           // called when the user agrees
};
}  // namespace TimeShorteningDialog

// Shows the items that come back, since the training was over before they were used up.
namespace ReturnItemDialog {
struct Builder : Overlay<"TransferTraining.ReturnItemDialog"> {
    Array<Ref<HttpRequest::SSvPrize>> item_list;
};
}  // namespace ReturnItemDialog

}  // namespace TransferTraining

// Tells that the player has left for his training.
namespace TransferTrainingRegistrationResult {
struct Builder : Overlay<"TransferTrainingRegistrationResult"> {
    TransferTraining::Destination mLoandeal;
    PlayerRef mPlayerDetail;
};
}  // namespace TransferTrainingRegistrationResult

}  // namespace Palvo::Scenes
