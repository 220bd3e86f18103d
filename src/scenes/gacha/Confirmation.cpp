// Asks before a draw, and says what it costs.
#include "api/Gacha.h"
#include "api/GameDef.h"
#include "api/Prize.h"
#include "model/Context.h"
#include "model/ext/Numbers.h"
#include "scenes/gacha/DetailWidgets.h"
#include "scenes/gacha/Draws.h"
#include "shell/scene/Screen.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::GachaConfirmation {
namespace {

using namespace Gacha;
using Detail::BonusPanel, Detail::HasStepBonus, Detail::HasTotalBonus, Detail::OpenBonusInfo;

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("gacha_confirm_title"));
    ELEMENT(Label, mMessageTxt);
    ELEMENT(BonusPanel, mBonusPanel);
    ELEMENT(Button, mBonusBtnPi, text("gacha_bonus_info_btn"), entry, icon("gift"));
    ELEMENT(Label, mConfirmTxt, note);
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mConfirmBtnPi, text("common_confirm"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), wayOut);
};

class Scene : public Screen<Builder, View> {
    // In the tutorial neither the back key nor the cancel button leads out, so the user can go on
    // just by confirming. Show() has to keep to the same condition.
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.back = !isDuringGachaTut(); }

    void Show() override {
        auto& key = mBuilder->mConfirmTxtLocaleKeyOverwrite;
        mView->mMessageTxt->SetText(Message());
        mView->mConfirmTxt->SetText(key.empty() ? T("gacha_confirm_confirm") : T(key));
        ShowAmounts();
        ShowBonus(mBuilder->mGachaData);
        mView->mCancelBtnPi->SetInteractable(!isDuringGachaTut());
        mView->mCancelBtnPi->onClick = bind(this, &Scene::Close);
        mView->mConfirmBtnPi->onClick = bind(this, [this] {
            // Runs as the window closes. It captures the builder and not the scene, so the draw
            // needs nothing of this window any more.
            CloseWith(kNoResult, unbound([builder = mBuilder] { builder->mBtnGachaCb(builder->mGachaInfo->gacha_id); }));
        });
    }

    // Tickets and free draws get a fixed sentence without a price. For the rest the amount is
    // written out first, as both remaining texts contain it.
    String Message() const {
        auto& button = *mBuilder->mGachaInfo;
        if (button.point_type == GameDef::GACHA_POINT_TYPE_TICKET || button.point_type == GameDef::GACHA_POINT_TYPE_FREE)
            return T("gacha_ticket_confirm_message");
        String cost =
            AmountText(button.point_type, mBuilder->mIsBox, mBuilder->mIsManager, LocalizedNumberFormat(CostOf(button)));
        // A draw for the paid currency may cost 0 points. Its text then names the button, where
        // the usual one takes gacha_message.
        bool costsNothing = button.point_type == GameDef::GACHA_POINT_TYPE_CP && !button.point;
        if (costsNothing) return T("gacha_confirm_no_gb_message", cost, button.button_name);
        return T("gacha_confirm_message", cost, button.gacha_message);
    }

    void ShowAmounts() {
        auto& button = *mBuilder->mGachaInfo;
        auto& money = Context::GetResourceInfo();

        // A free draw is shown as one for the paid currency.
        int type = button.point_type == GameDef::GACHA_POINT_TYPE_FREE ? GameDef::GACHA_POINT_TYPE_CP : button.point_type;
        bool isTicket = type == GameDef::GACHA_POINT_TYPE_TICKET;

        int held = HeldCount(button.point_id, mBuilder->mItemList);  // tickets are items, while money is kept apart
        // COIN takes the coins, and any other type that is not a ticket takes cp. A free draw has
        // become CP above, so it shows the cp held.
        if (!isTicket && money) held = type == GameDef::GACHA_POINT_TYPE_COIN ? money->coin : money->cp;

        // Only money is written as what goes away: -500.
        int cost = CostOf(button);
        String costText = isTicket ? LocalizedNumberFormat(cost) : LocalizedNumberFormat4Cost(cost);
        // Both amounts go through the same type, so what is held and what it costs are written in
        // the same currency.
        auto amount = [&](const String& number) { return AmountText(type, mBuilder->mIsBox, mBuilder->mIsManager, number); };
        mView->mPrice->Set(amount(LocalizedNumberFormat(held)), amount(costText));
    }

    void ShowBonus(const GachaRef& gacha) {
        bool hasBonusInfo = HasStepBonus(gacha) || HasTotalBonus(gacha);
        // The null test sits inside HasStepBonus() and HasTotalBonus(), so this order keeps a null
        // gacha from being read. The list must have an entry, because its first one is taken
        // below. A gacha with a bonus title but no such prizes gets the button without the panel.
        bool hasTotal = hasBonusInfo && !gacha->total_last_bonus_list.empty();
        mView->mBonusPanel->SetActive(hasTotal);
        if (hasTotal) {
            auto total = BonusPanel::TotalOf(*gacha);
            total.mPrizes = {total.mPrizes[0]};  // this window shows only the first
            mView->mBonusPanel->Show(total);
        }
        mView->mBonusBtnPi->SetActive(hasBonusInfo);
        mView->mBonusBtnPi->onClick = unbound([gacha] { OpenBonusInfo(gacha); });
    }
};

SCREEN("Prefabs/HumanResources/win_gacha_confirmation")

}  // namespace
}  // namespace Palvo::Scenes::GachaConfirmation
