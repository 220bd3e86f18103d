#pragma once

#include "engine/Array.h"
#include "model/UniformSetting.h"
#include "model/open/Page.h"
#include "model/open/ScrollPosSnapshot.h"
#include "model/sort/SortSetting.h"

namespace engine {
class Texture;
}
namespace Palvo {
class GachaModel;
}
namespace Palvo::HttpRequest {
struct SSvBanner;
struct SSvGacha;
struct SSvGachaBoxInfo;
struct SSvGachaButtonInfo;
struct SSvPrize;
}  // namespace Palvo::HttpRequest
namespace Palvo::HttpRequest::HumanRsrc {
struct GachaExchangeExecResponse;
struct GachaExchangeListResponse;
struct GachaExecResponse;
struct GachaProvisionPercentageResponse;
struct SSvGachaBoxLineupList;
struct SSvGachaExchangeLineup;
struct SSvGachaPrizeResultHeadcoach;
struct SSvGachaResult;
}  // namespace Palvo::HttpRequest::HumanRsrc

// Gacha draws, boxes and ticket exchanges.
namespace Palvo::Scenes {

using GachaRef = Ref<HttpRequest::SSvGacha>;
using GachaButtonRef = Ref<HttpRequest::SSvGachaButtonInfo>;
using HeldItems = Array<Ref<HttpRequest::SSvPrize>>;

// ---- Boxes: a finite number of prizes, drawn for tickets

namespace BoxTop {
struct Builder : Page<"BoxTop"> {
    GachaRef mGachaData;
    HeldItems mItemList;
    UniformSettingGroup mUniformSettingGroup;
    void ChangeScene() override;  // opens nothing for a gacha that is no box
};
}  // namespace BoxTop

namespace BoxGacha::Lineup {
struct Builder : Overlay<"BoxGacha.Lineup"> {
    Ref<HttpRequest::HumanRsrc::SSvGachaBoxLineupList> mLineupList;
    Ref<HttpRequest::SSvBanner> mSSvBanner;  // names the page that explains the box
    String mNote;
    Callback<> mOnRemoveBlocker;  // called when the window is shown
    Callback<> mOnClearCache;     // called when the window is closed
};
}  // namespace BoxGacha::Lineup

namespace EventBoxGachaResult {
// CleanHouse is a question: does the user want all that is left in the box? Remain is its result, a long list.
enum class BoxDrawType { Unset, Single, Tenfold, CleanHouse, Remain };
struct Builder : Overlay<"EventBoxGachaResult"> {
    GachaButtonRef mButtonInfo;  // the button that draws once more
    Ref<HttpRequest::HumanRsrc::SSvGachaResult> mResult;
    Ref<HttpRequest::SSvGachaBoxInfo> mGachaBoxInfo;
    UniformSettingGroup mUniformSettingGroup;
    BoxDrawType mDrawType = BoxDrawType::Single;
    bool mNeedAnimation = false;  // the prizes open one after the other
    Callback<const GachaButtonRef&> mOneMoreCb;
    Callback<> mCloseBtnCb;       // called when the user leaves without another draw
    Callback<> mOnRemoveBlocker;  // called when the window is shown
    Callback<> mOnClearCache;     // called when the window is closed
};
}  // namespace EventBoxGachaResult

namespace BoxGacha {
template <Open::Id id>
struct Question : Overlay<id> {
    Callback<> mOnRequest;       // does what the user has agreed to, once the window has closed
    Callback<> mOnBackResultCb;  // called as soon as OK is tapped
    Callback<> mOnLockBackKey;   // called after mOnBackResultCb: the screen below can lock its way back until mOnRequest
};
namespace Confirm {
struct Builder : Question<"BoxGacha.Confirm"> {
    Ref<HttpRequest::SSvGachaBoxInfo> mBoxInfo;
    GachaButtonRef mButtonInfo;
    EventBoxGachaResult::BoxDrawType mDrawType = EventBoxGachaResult::BoxDrawType::Single;
};
}  // namespace Confirm
namespace OneMoreConfirm {
struct Builder : Question<"BoxGacha.OneMoreConfirm"> {
    Ref<HttpRequest::SSvGachaBoxInfo> mBoxInfo;
    GachaButtonRef mButtonInfo;
};
}  // namespace OneMoreConfirm
namespace Reset {
struct Builder : Question<"BoxGacha.Reset"> {
    GachaRef mSSvGacha;
};
}  // namespace Reset
}  // namespace BoxGacha

// ---- From the list of gachas to the result of a draw

namespace GachaHome {
enum class RedirectScene { None, ScoutList, ManagerList };
enum class TabIndex { PREMIER, TICKET, MONEY, NON };
struct Builder : Page<"GachaHome"> {
    TabIndex mInitTabIndex = TabIndex::PREMIER;
    RedirectScene mRedirectScene = RedirectScene::None;  // the page that opens at once in place of this one

    // What is found again on the way back.
    TabIndex mLastSelectedTabIndex = TabIndex::NON;
    Ref<ListPlace> mTopScrollPosSnapshot = New<ListPlace>();
    Ref<BoxGacha::Lineup::Builder> mBoxLineupBuilder;
};
}  // namespace GachaHome

namespace Gacha::Detail {
struct Builder : Page<"Gacha.Detail"> {
    Ref<GachaModel> mModel;
    GachaRef mGacha;
    virtual bool IsManager() const { return false; }

    // What is found again on the way back.
    bool mFlgGachaTop = false;       // the gacha is over: the screen leaves for the list
    int mSelectIndex = 0;            // the featured player who stands on the stage
    Ref<Open::Builder> mOpenLineup;  // the window with the line-up, if it was open
};
using PlayerBuilder = Builder;
struct ManagerBuilder : Builder {
    bool IsManager() const override { return true; }
};
}  // namespace Gacha::Detail

namespace GachaConfirmation {
struct Builder : Overlay<"GachaConfirmation"> {
    GachaButtonRef mGachaInfo;  // the button that draws
    HeldItems mItemList;
    GachaRef mGachaData;  // for its bonuses; may be none
    bool mIsBox = false, mIsManager = false;
    String mConfirmTxtLocaleKeyOverwrite;  // the key of a text that replaces the usual question
    Callback<int> mBtnGachaCb;             // called with the button's gacha id, once the window has closed
};
}  // namespace GachaConfirmation

namespace Gacha::BonusInfo {
struct Builder : Overlay<"Gacha.BonusInfo"> {
    GachaRef mGacha;
};
}  // namespace Gacha::BonusInfo

// How likely a gacha is to give what.
namespace GachaProvisionPercentage {
struct Builder : Overlay<"GachaProvisionPercentage"> {
    Ref<HttpRequest::HumanRsrc::GachaProvisionPercentageResponse> mResponse;
};
}  // namespace GachaProvisionPercentage

// The binder in which new players are revealed. GachaStageSequence (scenes/gacha/StageSequence.h) opens and drives it.
namespace PremiumScout {
class View;
struct Builder : Page<"PremiumScout"> {
    Callback<View&> mOnShown;
    Callback<> mSkipAct;                        // called when the user skips the rest
    Ref<engine::Texture> mRorizIrodiPlayerTex;  // the face of one who was made from a photo
};
}  // namespace PremiumScout

namespace GachaResult {
struct OneMoreGachaInfo {
    GachaButtonRef mGachaInfo;  // the button that draws once more
    HeldItems mItems;
};
// Open one of the three kinds below.
struct Builder : Page<"GachaResult"> {
    enum Kind { Players = 1, Managers, PresentBox };
    explicit Builder(Kind kind = Players) : mKind(kind) {}
    bool isOverlay() const override { return mKind == PresentBox; }

    const Kind mKind;
    Ref<HttpRequest::HumanRsrc::SSvGachaResult> mResult;
    // Managers from the present box, in place of mResult.
    Array<Ref<HttpRequest::HumanRsrc::SSvGachaPrizeResultHeadcoach>> mResults;
    GachaRef mBonusData;  // the gacha whose bonuses are named before another draw
    UniformSettingGroup mUniformSettingGroup;
    OneMoreGachaInfo mOneMoreGachaInfo;
    Callback<> mBackSceneCb;                                                   // called when the user has left the result
    Callback<const Ref<HttpRequest::HumanRsrc::GachaExecResponse>&> mRespSet;  // called with the reply to each further draw
    bool mIsAfterReveal = false;                                               // the players have just been revealed one by one
    String mCachedBgImgName;                                                   // the background, for a user who comes back
};
using PlayerBuilder = Builder;
struct ManagerBuilder : Builder {
    ManagerBuilder() : Builder(Managers) {}
};
struct PresentBoxBuilder : Builder {
    PresentBoxBuilder() : Builder(PresentBox) {}
};

// The bonus for a total number of draws.
namespace TotalBonus {
struct Builder : Page<"GachaResult.TotalBonus"> {
    Ref<GachaResult::Builder> mResultBuilder;
};
}  // namespace TotalBonus
}  // namespace GachaResult

// ---- Tickets for what the user chooses

namespace Gacha {
using ExchangeList = Ref<HttpRequest::HumanRsrc::GachaExchangeListResponse>;
using ExchangeEntry = Ref<HttpRequest::HumanRsrc::SSvGachaExchangeLineup>;

namespace TicketExchange {
struct Builder : Page<"Gacha.TicketExchange"> {
    int mTicketId = 0;  // names the exchange, not the item

    ExchangeList mExchangedResp;  // what the server has told of the last exchange; the list shows it
    bool mIsDirty = false;        // the list is to be asked for again
    Ref<ListPlace> mScrollerSnapshot = New<ListPlace>();
    ExchangeEntry mSelectedInfoSnapshot;  // the entry whose confirmation opens again on the way back
};
}  // namespace TicketExchange

namespace TicketExchangeConfirmation {
struct Builder : Overlay<"Gacha.TicketExchangeConfirmation"> {
    Ref<TicketExchange::Builder> mExchangeTopBuilder;
    ExchangeEntry mSelectedExchangeInfo;
    int mExchangeQuantity = 1;
    ExchangeList mExchangedResp;
    Callback<> Confirmation_Back2PrvSceneCb;  // called after an exchange
};
}  // namespace TicketExchangeConfirmation

namespace TicketExchangeManager {
struct Builder : Page<"Gacha.TicketExchangeManager"> {
    int mExchangeId = 0;
    SortFilterManager::Mode mSortFilterMode = SortFilterManager::Mode::ManagerContract;

    // What is found again on the way back.
    ExchangeList mExchangedResp;
    Ref<ListPlace> mScrollerSnapshot = New<ListPlace>();
    ExchangeEntry mSelectedLineupSnapshot;  // the entry whose confirmation is open
};
}  // namespace TicketExchangeManager

namespace TicketExchangeManagerConfirmation {
struct Builder : Overlay<"Gacha.TicketExchangeManagerConfirmation"> {
    int mExchangeId = 0;
    ExchangeList mExchangedResp;
    ExchangeEntry mExchangedLineup;
    Callback<const Ref<HttpRequest::HumanRsrc::GachaExchangeExecResponse>&> mExchangeCompleteCb;
};
}  // namespace TicketExchangeManagerConfirmation

namespace TicketExchangeManagerComplete {
struct Builder : Overlay<"Gacha.TicketExchangeManagerComplete"> {
    Ref<HttpRequest::HumanRsrc::SSvGachaPrizeResultHeadcoach> mResultManagerData;
    ExchangeEntry mExchangedLineup;
};
}  // namespace TicketExchangeManagerComplete
}  // namespace Gacha

// For developers: looks up the motions of featured players.
namespace GachaMotionViewer {
struct Builder : Page<"GachaMotionViewer"> {};
}  // namespace GachaMotionViewer

}  // namespace Palvo::Scenes
