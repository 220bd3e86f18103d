#pragma once

#include "engine/ui.h"
#include "widgets/CountDownTimer.h"

namespace Palvo::HttpRequest::EventPvpCup {
struct SSvEventPvpCupResourceInfo;
}

namespace Palvo::Scenes::EventCCT {

// The gauge of TP, the stamina of the cup event.
class TournamentPoint : public Component, public OwnLook {
public:
    using Resource = Ref<HttpRequest::EventPvpCup::SSvEventPvpCupResourceInfo>;
    // TP that come back with time are added to `resource` itself. `keepsTimer`: a countdown that is running goes on.
    void Show(const Resource& resource, const Callback<>& onClickRecover, bool keepsTimer = false);
    void ShowNumText(const Resource& resource, int recoveryNum);  // before and after a recovery
    void Dress() override;

protected:
    ELEMENT(Label, mNameTxt, text("event_cct_common_tp"));
    ELEMENT(Image, mStaminaGauge);
    ELEMENT(Label, mRecoveryBeforeNumText);
    ELEMENT(Label, mTounamentNumText);
    ELEMENT(Shared::CountDownTimer, mRecoveryTimer);
    ELEMENT(Button, mRecoverBtn, text("pvp_common_bp_recover"));

private:
    void ShowOnlyIcon(const Resource& resource, int shownNumber);  // fills the gauge, and writes a number beside it
};

// Takes the money over into the header. The schedule's energy is another than the event's, and stays.
void TakeMoney(const Ref<HttpRequest::EventPvpCup::SSvEventPvpCupResourceInfo>& resource);

}  // namespace Palvo::Scenes::EventCCT
