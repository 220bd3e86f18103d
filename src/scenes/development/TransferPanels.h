#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "scenes/development/TransferTraining.h"
#include "widgets/CountDownTimer.h"
#include "widgets/Emblem.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/SmallControls.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::TransferTraining {

constexpr int kResultPlaces = 2;

// Where a player has brought one of his results from.
class DestinationPos : public Component, public OwnLook {
public:
    void Set(int emblemId, const String& detail);
    void SetLock();
    void SetNoTransfer();
    void Dress() override;

protected:
    ELEMENT(Shared::Emblem, mEmblemPi);
    ELEMENT(Label, mNoTransferTxt);
    ELEMENT(Label, mDetailTxt);

private:
    void SetSign(const String& sign);
};

// The player who is to go: his card, positions and play style, and his results so far.
class DetailsTraining : public Component, public OwnLook {
public:
    void Set(const PlayerRef& player);
    // In the star challenge, where his results come from the clubs that he has challenged.
    void Set(const PlayerRef& player, const HttpRequest::EventNurture::SSvEventNurtureCellChallengeInfo& challenge);
    // For a player who is back, though his record still says that he is away.
    void SetInTransferOverwrite(const PlayerRef& player);
    void Dress() override;

protected:
    ELEMENT(PlayerDetailShield, mShield);
    ELEMENT(Shared::PositionsDiagram, mPosDiagram);
    ELEMENT(Label, mSkillName);
    ELEMENT(DestinationPos[kResultPlaces], mDestinationPos);

private:
    void SetCommon(const PlayerRef& player);
};

// One of the club's places for a player who trains elsewhere. The cell follows the server's clock by itself.
class SlotCell : public Component, public OwnLook {
public:
    Callback<> mOnClickProceed;  // called by the button, which releases the slot, shortens the stay, or fetches the player home
    Callback<> mOnClickPlayer;

    void PopulateData(const SlotRef& slot, const PlayerRef& player);
    static int CalcProgress(int totalSec, int64_t remainingSec);  // in percent

    void OnFrame() override;
    void Dress() override;

protected:
    ELEMENT(Label, mTtlTxt);
    ELEMENT(PlayerDetailShield, mPlayerIcon);
    ELEMENT(Image, mEmptyIconGo);
    ELEMENT(Label, mStatusTxt);
    ELEMENT(Shared::CountDownTimer, mRemainingTimer);
    ELEMENT(Slider, mProgressGauge, gauge);
    ELEMENT(Label, mOpenTxt, text("transfer_top_state_open_btn"));
    ELEMENT(Shared::PricedButton, mProceedBtn, say(""));
    ELEMENT(Button, mCompleteBtn, text("transfer_top_state_home_btn"), filled);

private:
    void ShowStatus();

    SlotRef mSlot;
};

}  // namespace Palvo::Scenes::TransferTraining
