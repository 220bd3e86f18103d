// The bonus for a total number of draws. From here the user draws again or, if it is a ticket, goes on to its exchange.
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "scenes/gacha/Draws.h"
#include "scenes/gacha/ResultWidgets.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/MultiIcon.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::GachaResult::TotalBonus {
namespace {

// Shows up to three prizes for the total number of draws and offers the ways on from there. All
// its data comes through the result builder that its own builder holds. The exchange_id of that
// result decides the rest: if it isn't 0, one button leads to the exchange and the back key is
// off; if it is 0, the user can draw again or go back.
struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt, text("gacha_result_total_bonus_title"));
    ELEMENT(Shared::MultiIcon2[3], mBonusIcons);
    ELEMENT(TextWz2Btns, mTextWz2Btns);

    void Dress() override;

    void AnimInEnd() override {
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
        ViewBase::AnimInEnd();
    }
};

class Scene : public Screen<Builder, View> {
    const HttpRequest::HumanRsrc::SSvGachaResult& result() const { return *mBuilder->mResultBuilder->mResult; }
    bool IsExchange() const { return result().exchange_id != 0; }

    void Show() override {
        SetBackKeyType(IsExchange() ? Disable : Normal);  // with a ticket, the exchange is the only way on
        FillSlots(mView->mBonusIcons, result().total_bonus_list,
            [](Shared::MultiIcon2& icon, HttpRequest::SSvPrizeDialogCell& cell) { icon.SetUp(Ref(&cell)); });
        // The index is also the turn: icon 0 lands first, then 1, then 2.
        for (int i = 0; i < mView->mBonusIcons.size(); ++i) Shared::LandInTurn(*mView->mBonusIcons[i].node(), i);
        TextWz2Btns& box = *mView->mTextWz2Btns;
        String info = T("gacha_result_total_bonus_info");
        if (IsExchange()) return box.Show(info, {T("gacha_result_go_2_exchange"), bind(this, &Scene::OnToExchangeBtnClick)});
        // There may be no information about a further draw; the button then gets a general label
        // instead of the gacha's own.
        auto& again = mBuilder->mResultBuilder->mOneMoreGachaInfo.mGachaInfo;
        String label = again ? again->button_name : T("gacha_result_gacha_once_more");
        box.Show(info, {label, bind(this, &Scene::OnOneMoreGachaBtnClick)},
            {T("gacha_result_back_2_gacha_top"), bind(this, &Scene::Close)});
    }

    void OnOneMoreGachaBtnClick() {
        View& view = *mView;
        // Handed over as a callback, so that DrawOnceMore decides when the view leaves, and this
        // method needn't know whether the draw goes ahead.
        auto leave = bind(&view, [&view] { view.AnimOut(); });
        Gacha::DrawOnceMore(*this, Gacha::AgainFrom::TotalBonus, mBuilder->mResultBuilder, leave);
    }

    void OnToExchangeBtnClick() {
        auto exchange = New<Gacha::TicketExchange::Builder>();
        exchange->mTicketId = result().exchange_id;  // a TicketId names an exchange
        exchange->ChangeSceneNoReturn();
    }

    void OnBack2PreviousScene() override {
        // Leaving goes through LeaveResult, which gets the usual way back as a callback. Screen::
        // keeps that callback from calling this override again.
        Gacha::LeaveResult(*mBuilder->mResultBuilder, bind(this, [this] { Screen::OnBack2PreviousScene(); }));
    }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = Shared::rewardSheet(node(), mTitleTxt);
    Node& prizes = row(box(sheet), {.y = 30});
    room(prizes, {.width = 660, .growX = 1});
    // The icons are placed by hand and the loop below counts to 3, so both must follow if the size
    // of mBonusIcons changes.
    put(prizes, mBonusIcons[0], mBonusIcons[1], mBonusIcons[2]);
    for (int i = 0; i < 3; ++i) sized(mBonusIcons[i], 180, 220);
    put(sheet, mTextWz2Btns);
}

SCREEN("Prefabs/HumanResources/win_scout_get_bonus", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::GachaResult::TotalBonus
