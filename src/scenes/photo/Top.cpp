// Where photo players begin: a new one, an item for him, or those who have been made.
#include "api/Prize.h"
#include "api/ResCode.h"
#include "chara3d/PhotoFace.h"
#include "engine/ui/Kit.h"
#include "framework/ConstUrl.h"
#include "model/ApplyReply.h"
#include "model/ext/Prizes.h"
#include "model/open/Dialog.h"
#include "model/open/HumanResource.h"
#include "model/open/Start.h"
#include "scenes/photo/Flow.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "widgets/Banner.h"
#include "widgets/CountDownTimer.h"
#include "widgets/HubEntry.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::RorizIrodiTop {
namespace {

using namespace RorizIrodi;
using namespace HttpRequest;
using HttpRequest::Rorizirodi::RorizirodiMenuRequest;

// A snapshot with a finder's frame around the face, as large as there is room for.
struct Poster : RawImage {
    void Draw(engine::DrawList& list) const override {
        using namespace palette;
        constexpr float kSmallest = 120, kEdge = 14;
        Rect area = node().rect();
        float side = std::min(area.width, area.height) - 2 * kEdge;
        if (side < kSmallest || !texture()) return;
        Vec2 corner = area.center() - Vec2{side, side} * .5f;
        list.fill({corner.x - kEdge, corner.y - kEdge, side + 2 * kEdge, side + 2 * kEdge}, kWhite, kEdge);
        float shareSeen = float(texture()->height()) / float(texture()->width());  // of its width, so that a square is seen
        list.picture(texture(), {corner.x, corner.y, side, side}, {(1 - shareSeen) / 2, 0, shareSeen, 1}, kWhite);

        // The finder's frame takes the middle of the picture, a little nearer to its lower edge.
        list.border({corner.x + side * .2f, corner.y + side * .16f, side * .6f, side * .6f}, kGold, kEdge, 5);
    }
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mNameTxt, text("human_rsrc_photo_vanto_btn"));
    ELEMENT(Node, mCampaignPanel);  // stands in the name's place during a campaign
    ELEMENT(Shared::Banner, mBanner, banner);
    ELEMENT(Shared::CountDownTimer, mCpCountDownTime);  // until the campaign ends
    ELEMENT(Label, mPhotoEn);
    ELEMENT(Label, mTitle, text("rorizirodi_top_title"));  // that of the recovery time
    ELEMENT(Shared::CountDownTimer, mRecoveryTime);
    ELEMENT(Poster, mPicture);
    ELEMENT(Shared::HubEntry, mBtnCreate);
    ELEMENT(ItemIcon, mIcon);
    ELEMENT(Button, mBtnItem, text("rorizirodi_top_btn_item"));
    ELEMENT(Label, mSelectedItemName);
    ELEMENT(Label, mSelectedItemDescription);
    ELEMENT(Shared::HubEntry, mBtnCtrl);  // leads to all photo players
    ELEMENT(Label, mPlayerNum);

    void Dress() override;
    void DressItem(Node& line);
};

class Scene : public Screen<Builder, View> {
    RorizIrodiModel& Model() const { return *mBuilder->mModel; }

    void Load() override {
        auto take = [this](auto reply) {
            // Whoever comes back finds the item that he had chosen, with the number that is left of it.
            auto item = mBuilder->mModel ? Model().SelectItem : nullptr;
            mBuilder->mModel = New<RorizIrodiModel>(reply, mBuilder->mBootTitle);
            Model().SelectItem = item;
            Model().UpdateModel(*reply);
            AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());  // not before it is sure that the page opens
        };
        AddJob(RorizirodiMenuRequest::Create(), take, {.onLogicError = OnRefused});
    }

    static void OnRefused(int code) {
        if (code == ResCode::RORIZIRODI_CLOSED) Palvo::Base::ConstUrl::s_PHOTO_CLOSE_FORCE = 1;  // locks the way here
        Context::GoHome();
    }

    void Show() override {
        if (!mBuilder->mModel) return;  // it could not be loaded, and home comes next
        mView->mBtnCreate->Set({.title = "rorizirodi_top_btn_create",
            .info = "rorizirodi_top_btn_create_info",
            .icon = "camera",
            .color = palette::kWarning,
            .click = bind(this, [this] { mView->StartRoutine(ValidateWebCamera(bind(this, &Scene::Create))); })});
        mView->mBtnCtrl->Set(
            {.title = "rorizirodi_top_btn_player_ctrl", .icon = "users", .color = palette::kAccent, .click = bind(this, [this] {
                 With<RorizIrodiPlayerList::Builder>(mBuilder->mModel)->ChangeScene();
             })});

        mView->mPlayerNum->SetText(T("rorizirodi_top_player_num", Model().Data->cur_player_num, Model().Data->max_player_num));
        mView->mPicture->SetTexture(Palvo::Base::PhotoVantu::Pattern::reference());  // a drawn face
        ShowItem();
        UpdateRecoveryTime();
        ShowCampaign();

        auto guide = std::exchange(Model().GuideSummary, nullptr);
        mView->StartRoutine(PlayGuide(guide));
    }

    void ShowItem() {
        auto& item = Model().SelectItem;
        Callback<> choose = bind(this, [this] { With<RorizIrodiItem::Builder>(mBuilder->mModel)->ChangeScene(); });
        mView->mSelectedItemName->SetText(item ? GetPrizeName(item) : T("rorizirodi_top_item_not_select"));
        mView->mSelectedItemDescription->SetText(item ? GetPrizeInfo(item) : T("rorizirodi_top_item_not_select_desc"));
        mView->mBtnItem->SetActive(!item);
        mView->mBtnItem->onClick = choose;
        mView->mIcon->SetActive(bool(item));
        if (item) mView->mIcon->UpdateWithSound(item);  // the sound comes with a tap on it
        mView->mIcon->mOnClick = choose;
    }

    void UpdateRecoveryTime() {
        auto data = Model().Data;
        // photo_en_surplus_sec: how long it still takes until the next point of energy.
        bool recovers = Model().IsNeedRecoveryPhotoEn() && data->photo_en_surplus_sec > 0;
        mView->mPhotoEn->SetText(T("rorizirodi_top_en", data->photo_en, data->photo_en_max));
        mView->mTitle->SetActive(recovers);
        mView->mRecoveryTime->SetActive(recovers);
        if (!recovers) return;

        String form = T("rorizirodi_top_recovery_prefix") + "[time]";
        String finishText;  // none: the next countdown begins at once
        Callback<> addOne = bind(this, [this, data] {
            ++data->photo_en;
            data->photo_en_surplus_sec = data->photo_en_recovery_sec;
            UpdateRecoveryTime();
        });
        mView->mRecoveryTime->StartCountDown(data->photo_en_surplus_sec, form, finishText, addOne);
    }

    void ShowCampaign() {
        using TimeSpanExtentions::D_OR_HHMM;
        constexpr int kNoTimeLeft = 0;
        auto& data = *Model().Data;
        mView->mNameTxt->SetActive(!Model().IsCampaign());
        mView->mCampaignPanel->SetActive(Model().IsCampaign());
        if (!Model().IsCampaign()) return;
        mView->mBanner->SetActive(bool(data.banner_list));
        if (data.banner_list) mView->mBanner->Set(data.banner_list);
        mView->mCpCountDownTime->mFormat = D_OR_HHMM;
        mView->mCpCountDownTime->StartTimer(
            int64_t(data.campaign_end_ts), T("human_rsrc_limit_time_title") + " [time]", ToDisplayFormat(kNoTimeLeft, D_OR_HHMM));
    }

    Routine Create() {
        int energy = Model().Data->photo_en;
        if (Model().IsPlayerMax()) co_return QuickDialog(T("rorizirodi_dialog_warn_player_max"));
        if (energy < 1) co_return QuickDialog(T("rorizirodi_dialog_warn_pt_not_enough"));

        // The energy on the screen is counted here. The server knows how much there really is.
        auto fresh = co_await Job(RorizirodiMenuRequest::Create());
        ApplyReply(*fresh);
        if (fresh->photo_en < 1) co_return QuickDialog(T("rorizirodi_dialog_warn_pt_not_enough"));

        // The screen still shows the energy that was counted here, so the question names the same.
        Dialog::Cost cost = {.resource = Dialog::Resource::PhotoEn, .required = 1, .owned = energy};
        if (co_await Confirm(Dialog::ArgumentType7(T("rorizirodi_dialog_text_ask_create"), cost)))
            With<TakePhoto::Builder>(mBuilder->mModel, EditMode::Create)->ChangeScene();
    }

    void OnBack2PreviousScene() override { mView->StartRoutine(Leave()); }

    // Leads back to where the user has come from: the hub, or the title.
    Routine Leave() {
        if (!mBuilder->mBootTitle) New<HumanResourceTop::Builder>()->ChangeSceneNoReturn();
        else if (co_await AskToQuit("rorizirodi_dialog_text_ask_confirm_quit_3")) New<Title::Builder>()->ChangeSceneNoReturn();
    }
};

// ---- Looks

void View::DressItem(Node& line) {
    using namespace engine::kit;
    room(put(line, mIcon), {.width = 300, .height = 150, .growX = 1});
    sized(mIcon, 116, 116);
    Node& texts = column(box(line), {}, 4, kLeft);
    room(texts, {.width = 200, .growX = 1});
    put(texts, mSelectedItemName, mSelectedItemDescription);
    say(mSelectedItemName, 28, kInk, kLeft);
    mSelectedItemDescription->SetStyle(text(22, kFaint, kLeft));
    for (Node* words : {mSelectedItemName.node(), mSelectedItemDescription.node()}) room(*words, {.width = 200, .growX = 1});
    put(line, mBtnItem);
    sized(mBtnItem, 190, kControl);
}

void View::Dress() {
    using namespace engine::kit;
    veil(node());
    Node& all = put(page(node()), mNameTxt, mCampaignPanel);
    shout(mNameTxt, 60);
    room(*mNameTxt.node(), {.width = 300, .height = 90, .growX = 1});
    room(put(column(*mCampaignPanel.node()), mBanner, mCpCountDownTime), {.width = 300, .growX = 1});
    room(*mBanner.node(), {.width = 300, .growX = 1});
    say(mCpCountDownTime, 24, kGold);

    Node& energy = row(plate(box(all)), {.x = 24, .y = 10});
    put(energy, mPhotoEn);
    room(energy, {.width = 300, .height = 100, .growX = 1});
    say(mPhotoEn, 34, kGold, kLeft);
    room(*mPhotoEn.node(), {.width = 300, .height = 60, .growX = 1});
    Node& recovery = column(box(energy), {}, 0, kRight);
    room(recovery, {.width = 250, .height = 70});
    put(recovery, mTitle, mRecoveryTime);
    say(mTitle, 20, kSoft, kRight);
    say(mRecoveryTime, 26, kWhite, kRight);
    for (Node* line : {mTitle.node(), mRecoveryTime.node()}) room(*line, {.width = 250, .height = 34, .growX = 1});

    Node& picture = put(box(all, "Picture"), mPicture);
    room(picture, {.width = 300, .height = 0, .growX = 1, .growY = 1});
    mPicture.node()->Fill();
    put(all, mBtnCreate);
    room(*mBtnCreate.node(), {.width = 700, .height = 200, .growX = 1, .growY = 0});
    DressItem(row(card(box(all)), {.x = 20, .y = 16}, 16));
    put(all, mBtnCtrl);
    room(*mBtnCtrl.node(), {.width = 700, .height = 150, .growX = 1, .growY = 0});
    put(*mBtnCtrl.node(), mPlayerNum);
    say(mPlayerNum, 26, kWhite, kLeft);
    dock(*mPlayerNum.node(), {0, 1}, {28, -12}, {400, 36});
}

SCREEN("Prefabs/RorizIrodi/photo_vanto_top", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::RorizIrodiTop
