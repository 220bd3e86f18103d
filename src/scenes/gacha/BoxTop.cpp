// A box with a finite number of prizes, which are drawn for tickets.
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "scenes/gacha/BoxCells.h"
#include "scenes/gacha/DetailWidgets.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::BoxTop {
namespace {

using namespace HttpRequest::HumanRsrc;
using EventBoxGachaResult::BoxDrawType;

// How much is left in the box, and what the user can pay with.
struct Counts : Component, OwnLook {
    ELEMENT(Label, mContentLblTxt, text("box_gacha_reward_list_label_short"));
    ELEMENT(Label, mOpendCntTxt);
    ELEMENT(Gacha::Detail::TicketHolder, mTicketHolder);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Gacha::Detail::BannerHeader, mBannerHeader);
    ELEMENT(Counts, mCounts);
    ELEMENT(List<BoxGacha::BoxGachaLineupCell>, mScrollRect, columns(BoxGacha::kCellsInRow), text("player_list_noitem"),
        icon("user"));
    ELEMENT(Label, mNote, note);
    ELEMENT(Gacha::Detail::GachaBtn, mGachaBtns);
};

class Scene : public Screen<Builder, View> {
    int gachaId() const { return mBuilder->mGachaData->gacha_id; }

    void Load() override {
        AddJob(GachaBoxLineupRequest::Create(gachaId()), [this](auto reply) { mRespCache = reply; });
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        auto& header = *mView->mBannerHeader;
        header.HeadViewMake(mBuilder->mGachaData, bind(this, &Scene::OnContentBtnClicked), bind(this, &Scene::OnResetBtnClick));
        header.mSecondBtnPi->SetText(T("box_gacha_reset_label"));
        mView->mNote->SetText(BoxGacha::TitledNote(mRespCache->note));
        BoxGacha::ShowLineup(mView->mScrollRect, mCells, BoxGacha::OpenedBy::LongPress);
        PopulateData();
    }

    void PopulateData() {
        constexpr int kMostButtons = 2;
        auto& gacha = mBuilder->mGachaData;
        mView->mCounts->mOpendCntTxt->SetText(BoxGacha::CountOf(mRespCache->box_info));
        mView->mCounts->mTicketHolder->TicketViewMake(gacha, mBuilder->mItemList);

        // The list holds this array. With another one it would fade in anew at each draw, only to count one prize less.
        mCells.clear();
        mCells.addAll(BoxGacha::CellsOf(mRespCache->lineup_list));
        mView->mScrollRect->Refresh();
        mView->mScrollRect->ScrollTo(0);

        auto buttons = gacha->button_list.copy();
        buttons.resize(std::min(buttons.size(), kMostButtons));
        if (mRespCache->clean_box_btn) buttons.add(mRespCache->clean_box_btn);
        mView->mGachaBtns->GachaBtnMake(gacha, buttons, bind(this, [this, buttons](int index) {
            if (buttons[index] == mRespCache->clean_box_btn) ShowCleanBoxConfirmDialog(buttons[index]);
            else PerformDraw(buttons[index]);
        }));
    }

    template <class Reply>
    void SetResponse(const Reply& reply) {
        ApplyReply(reply);
        mBuilder->mItemList = reply.item_list;
        if (auto* same = reply.ticket_gacha_list.find([this](auto& gacha) { return gacha->gacha_id == gachaId(); }))
            mBuilder->mGachaData = *same;
        copySameFields(reply, *mRespCache);
    }

    void OnContentBtnClicked() {
        auto lineup = New<BoxGacha::Lineup::Builder>();
        lineup->mLineupList = mRespCache->lineup_list;
        lineup->mSSvBanner = mBuilder->mGachaData->banner;
        lineup->mNote = mRespCache->note;
        lineup->AddScene();
    }

    // ---- Drawing

    void ShowCleanBoxConfirmDialog(const GachaButtonRef& button) {
        auto question = New<BoxGacha::Confirm::Builder>();
        question->mBoxInfo = mRespCache->box_info;
        question->mButtonInfo = button;
        question->mDrawType = BoxDrawType::CleanHouse;
        question->mOnRequest = bind(this, [this, button] { PerformDraw(button, kCleansBox); });
        question->AddScene();
    }

    static constexpr bool kCleansBox = true;  // draws all that is left in the box

    // The result opens once the list is up to date: between the two requests, the user must not leave or draw.
    Routine PerformDraw(GachaButtonRef button, bool cleansBox = false) {
        auto request = GachaExecRequest::Create({.id = gachaId(), .multi = button->is_multi, .clean_box = cleansBox});
        auto reply = co_await Job(request, {.onError = [this] { Refresh(); }, .stays = true});
        SetResponse(*reply);
        co_await Refresh();

        bool hasAllThatWasLeft = reply->is_remain_ticket == 1;  // what remained were prizes, not tickets
        if (cleansBox && !hasAllThatWasLeft) co_return;         // the server decides whether an emptied box shows its prizes

        auto result = New<EventBoxGachaResult::Builder>();
        result->mDrawType = hasAllThatWasLeft       ? BoxDrawType::Remain
                            : button->is_multi == 1 ? BoxDrawType::Tenfold
                                                    : BoxDrawType::Single;
        result->mResult = reply->result;
        result->mGachaBoxInfo = reply->box_info;
        result->mButtonInfo = reply->onemore_button;
        result->mUniformSettingGroup = mBuilder->mUniformSettingGroup;

        // An empty box offers no further draw. One is tried all the same, and the server says why there is none.
        result->mOneMoreCb = bind(this, [this, button](const GachaButtonRef& again) { PerformDraw(again ? again : button); });
        result->AddScene();
    }

    Routine Refresh() {
        mRespCache = co_await Job(GachaBoxLineupRequest::Create(gachaId()));
        PopulateData();
    }

    void OnResetBtnClick() {
        auto question = New<BoxGacha::Reset::Builder>();
        question->mSSvGacha = mBuilder->mGachaData;
        question->mOnRequest = bind(this, [this] {
            AddIndependentJob(GachaBoxLineupResetRequest::Create(gachaId()), [this](auto reply) {
                SetResponse(*reply);
                PopulateData();
            });
        });
        question->AddScene();
    }

    Ref<GachaBoxLineupResponse> mRespCache;
    BoxGacha::Cells mCells = BoxGacha::Cells(0);
};

// ---- Looks

void Counts::Dress() {
    using namespace engine::kit;
    room(row(node(), {}, kGap, kLeft), {.width = 710, .height = 52, .growX = 1, .growY = 0});
    say(mContentLblTxt, 26, kSoft, kLeft);
    say(mOpendCntTxt, 40, kGold, kLeft);
    room(*mOpendCntTxt.node(), {.width = 120, .growX = 1});
    say(mTicketHolder, 26);
    room(*mTicketHolder.node(), {.height = 44});
}

SCREEN("Prefabs/HumanResources/scout_gacha_boxgacha", .tab = Header::Scout, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::BoxTop
