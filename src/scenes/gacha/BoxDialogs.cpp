// Questions about a box gacha: whether to draw, to draw once more, and to change to a new box.
#include "api/Gacha.h"
#include "api/GameDef.h"
#include "engine/ui/Palette.h"
#include "model/ext/Numbers.h"
#include "scenes/gacha/BoxCells.h"
#include "scenes/gacha/Draws.h"
#include "shell/scene/Screen.h"
#include "widgets/Price.h"

namespace Palvo::Scenes::BoxGacha {
namespace {

// What the three windows share: each fills its view in Show() and then calls Ask() to wire the
// buttons. A View needs mOkBtnPi and mCancelBtnPi, and a Builder needs mOnRequest, mOnBackResultCb
// and mOnLockBackKey. The base depends on the template parameters, so its members are found only
// through this->.
template <class Builder, class View>
class Asking : public Screen<Builder, View> {
protected:
    void Ask() {
        // Cancel closes the window and calls none of the builder's callbacks, so nothing is
        // requested.
        this->mView->mCancelBtnPi->onClick = bind(this, [this] { this->Close(); });
        // CloseWith() calls mOnRequest only once this window has closed.
        this->mView->mOkBtnPi->onClick = bind(this, [this] {
            // The request is only handed over here, while the two calls after it are made at once
            // and don't wait for it.
            this->CloseWith(this->kNoResult, this->mBuilder->mOnRequest);
            this->mBuilder->mOnBackResultCb();
            this->mBuilder->mOnLockBackKey();
        });
    }
};

// Shared by Confirm and OneMoreConfirm, which differ in how they choose the question and the note.
struct DrawView : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("box_gacha_exe_quest"));
    ELEMENT(Label, mConfirmTxt);
    ELEMENT(Label, mConfirmNoteTxt, note);
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mOkBtnPi, text("common_ok"));
    ELEMENT(Button, mCancelBtnPi, text("common_cancel"), wayOut);

    void Set(const HttpRequest::SSvGachaBoxInfo& box, const HttpRequest::SSvGachaButtonInfo& button, const String& question,
        const String& note) {
        constexpr bool kIsBox = true, kIsManager = false;
        // Both amounts go through this one formatter, so what the user has and what the draw costs
        // are written alike.
        auto tickets = [](int count) {
            return Gacha::AmountText(GameDef::GACHA_POINT_TYPE_TICKET, kIsBox, kIsManager, LocalizedNumberFormat(count));
        };
        mPrice->SetCaptions(T("box_gacha_pos_ticket"), T("box_gacha_cost_ticket"));
        // The same order as the captions above: first the tickets the user has, then the cost.
        mPrice->Set(tickets(box.ticket_num), tickets(Gacha::CostOf(button)));
        mConfirmTxt->SetText(question);
        mConfirmNoteTxt->SetText(note);
    }
};

}  // namespace

namespace Confirm {
namespace {

class Scene : public Asking<Builder, DrawView> {
    void Show() override {
        // Picks the question and the note together, so the two always speak of the same kind of
        // draw.
        bool isAll = mBuilder->mDrawType == EventBoxGachaResult::BoxDrawType::CleanHouse;
        mView->Set(*mBuilder->mBoxInfo, *mBuilder->mButtonInfo,
            T(isAll ? "box_gacha_draw_all_confirm" : "box_gacha_exec_confirm"),
            T(isAll ? "box_gacha_draw_all_confirm_note" : "box_gacha_exec_confirm_note"));
        Ask();
    }
};

SCREEN("Prefabs/HumanResources/win_gacha_confirmation")

}  // namespace
}  // namespace Confirm

namespace OneMoreConfirm {
namespace {

class Scene : public Asking<Builder, DrawView> {
    void Show() override {
        constexpr int kTenfold = 10;
        auto& box = *mBuilder->mBoxInfo;
        // Less than ten of either changes the question. With 7 tickets and 50 prizes left it is
        // the one about all tickets, with 30 tickets and 4 left the one about the whole box.
        // Exactly 10 of both still gives the usual question.
        String question = T(box.ticket_num < kTenfold    ? "box_gacha_all_ticket"
                            : box.remain_item < kTenfold ? "box_gacha_all_box"
                                                         : "box_gacha_exec_confirm");
        mView->Set(box, *mBuilder->mButtonInfo, question, T("box_gacha_exec_confirm_note"));
        Ask();
    }
};

SCREEN("Prefabs/HumanResources/win_boxgacha_confirmation")

}  // namespace
}  // namespace OneMoreConfirm

namespace Reset {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("box_gacha_reset_label"));
    ELEMENT(Label, mBoxIdx);
    ELEMENT(Label, mBoxValue, large);
    ELEMENT(Label, mRwNote);
    ELEMENT(Label, mNote, text("box_gacha_reset_note"));
    ELEMENT(Label, mCautionNote, text("box_gacha_reset_caution_note"), note);
    ELEMENT(Button, mOkBtnPi, text("dialog_decide"), irreversible);
    ELEMENT(Button, mCancelBtnPi, text("dialog_cancel"), wayOut);
};

class Scene : public Asking<Builder, View> {
    void Show() override {
        // The box has to be there: CountOf() would write "-" without one, but the index and the
        // warning are read straight from it.
        auto& box = mBuilder->mSSvGacha->box_info;
        mView->mBoxIdx->SetText(T("box_gacha_idx", box->now_idx));
        mView->mBoxValue->SetText(CountOf(box));
        mView->mRwNote->SetText(box->warning_text);
        // The warning comes with the box and not from the fixed texts, and its colour sets it
        // apart from the notes below.
        mView->mRwNote->SetColor(palette::kBad);
        Ask();
    }
};

SCREEN("Prefabs/HumanResources/win_boxreset_confirmation")

}  // namespace
}  // namespace Reset
}  // namespace Palvo::Scenes::BoxGacha
