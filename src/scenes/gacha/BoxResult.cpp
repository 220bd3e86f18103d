// What has been drawn from a box, and the way to draw again.
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "framework/OsServices.h"
#include "model/ext/Numbers.h"
#include "scenes/gacha/BoxCells.h"
#include "scenes/gacha/Draws.h"
#include "scenes/gacha/ResultWidgets.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Tween.h"

namespace Palvo::Scenes::EventBoxGachaResult {
namespace {

using namespace HttpRequest;
using namespace engine::kit;

// One prize: a player or anything else.
struct DataItem {
    Ref<SSvPlayerDetail> mPlayer;
    Ref<SSvPrize> mPrize;
    bool IsNew = false;
    float mDelay = 0;  // until it opens
};

struct BoxGachaIcon : Component, OwnLook {
    ELEMENT(PlayerDetailShield, mDetailShield);
    ELEMENT(ItemIcon, mItemIcon);
    ELEMENT(Image, mImgBinder);  // the closed box, in place of the prize until it opens

    void Dress() override;

    void PopulateData(const DataItem& item, const UniformSettingGroup& kits, bool isAnimated) {
        StopAllRoutines();
        if (item.mPlayer) mDetailShield->PopulateData(item.mPlayer);
        else mItemIcon->UpdateWithSound(item.mPrize);
        mDetailShield->SetIsNew(item.IsNew);
        mDetailShield->mOnLongPress = unbound([player = item.mPlayer, kits] { Gacha::OpenPlayer(player, kits); });
        SetOpen(item, !isAnimated);
        if (isAnimated) StartRoutine(DropAndOpen(item));
    }

    void SetOpen(const DataItem& item, bool isOpen) {
        mImgBinder->SetActive(!isOpen);
        mDetailShield->SetActive(isOpen && item.mPlayer);
        mItemIcon->SetActive(isOpen && item.mPrize);
    }

    Routine DropAndOpen(DataItem item) {
        constexpr Vec3 kLarge = {1.3f, 1.3f, 1}, kUsual = {1, 1, 1};
        constexpr float kDropSeconds = .3f, kNoDelay = 0;
        auto drop = [&] {
            TweenScale::Get(node(), "Drop", kLarge, kUsual)
                .FromTo(kLarge, kUsual, kDropSeconds, kNoDelay, TweenBase::EaseType::BounceOut);
        };
        drop();
        co_await seconds(2 * kDropSeconds + item.mDelay);  // once it has dropped, it lies there for as long again
        Gacha::PlayCue(se_gacha::SE_GACHA_APPROACH);
        constexpr bool kOpen = true;
        SetOpen(item, kOpen);
        drop();
    }
};

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt, text("gacha_result_title"));
    ELEMENT(Node, mShieldsGo);
    ELEMENT(Template<BoxGachaIcon>, mIcon);
    ELEMENT(List<BoxGachaIcon>, mGachaRemainShields, columns(BoxGacha::kCellsInRow));
    ELEMENT(Label, mRemainTitle, text("box_gacha_reward_list_label_short"));
    ELEMENT(Label, mRemainMaxItemTxt);
    ELEMENT(Label, mTicketNumTitle, text("box_gacha_pos_ticket"));
    ELEMENT(Label, mTicketNumTxt);
    ELEMENT(GachaResult::TextWz2Btns, mTextWz2Btns);

    void Dress() override;

    // The store asks what the user thinks of the game while he looks at his prizes.
    void AnimInEnd() override {
        if (mIsOpenReview) ::Palvo::Base::Review::Open();
        mIsOpenReview = false;
        ViewBase::AnimInEnd();
    }

    bool mIsOpenReview = false;
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadSe(Gacha::kCueSheet);
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        // The store asks for a review only after PremiumScout, the screen that reveals new players.
        bool isAfterReveal = prevSceneId && prevSceneId->name.view() == PremiumScout::Builder::kSceneId;
        mView->mIsOpenReview = isAfterReveal && mBuilder->mResult && mBuilder->mResult->is_open_review == 1;
        ShowPrizes();
        auto& box = mBuilder->mGachaBoxInfo;
        auto& again = mBuilder->mButtonInfo;
        int tickets = box ? box->ticket_num : 0;
        mView->mRemainMaxItemTxt->SetText(BoxGacha::CountOf(box));
        mView->mTicketNumTxt->SetText(LocalizedNumberFormat(tickets));
        String label = again ? again->button_name : T("gacha_result_gacha_once_more");
        mView->mTextWz2Btns->Show(T("box_gacha_exec_confirm_note"),
            {label, bind(this, &Scene::OnOneMoreGachaBtnClick), tickets > 0}, {T("dialog_close"), bind(this, &Scene::Close)});
        mBuilder->mOnRemoveBlocker();  // tells the page below that this window is shown
    }

    // The players open a second apart, and then the items, faster.
    Array<DataItem> Items() const {
        constexpr float kItemsApart = .35f;
        Array<DataItem> items(0);
        if (!mBuilder->mResult) return items;
        for (auto& entry : mBuilder->mResult->result_list)
            if (auto player = Gacha::PlayerOf(*entry))
                items.add({.mPlayer = player, .IsNew = entry->is_new == 1, .mDelay = float(items.size())});

        float delay = float(items.size());
        for (auto& prize : mBuilder->mResult->prize_list) {
            items.add({.mPrize = prize, .mDelay = delay});
            delay += kItemsApart;
        }
        return items;
    }

    void ShowPrizes() {
        auto items = Items();
        bool scrolls = mBuilder->mDrawType == BoxDrawType::Remain;
        bool isSingle = mBuilder->mDrawType == BoxDrawType::Single;
        mView->mShieldsGo->SetActive(!scrolls);
        mView->mGachaRemainShields->SetActive(scrolls);
        if (scrolls) return mView->mGachaRemainShields.Show(items, bind(this, &Scene::FillRemain));

        constexpr float kLarge = 1.8f, kSmall = .84f;  // times the usual size of a card
        int count = std::min(items.size(), isSingle ? 1 : GachaResult::kShields);
        for (int i = 0; i < count; ++i) {
            BoxGachaIcon& icon = *mView->mIcon.Clone();
            pin(icon.node(), isSingle ? Vec2{.5f, .5f} : GachaResult::GetShieldPos(i),
                DetailShield::kSize * (isSingle ? kLarge : kSmall));
            icon.PopulateData(items[i], mBuilder->mUniformSettingGroup, mBuilder->mNeedAnimation);
        }
    }

    // In the long list that scrolls, nothing is marked as new and nothing waits for its turn. Only players are revealed.
    void FillRemain(BoxGachaIcon& icon, DataItem& item) {
        icon.PopulateData({item.mPlayer, item.mPrize}, mBuilder->mUniformSettingGroup, mBuilder->mNeedAnimation && item.mPlayer);
    }

    void OnOneMoreGachaBtnClick() {
        mBuilder->mOnClearCache();  // tells the page below that this window closes
        CloseWith(kNoResult, unbound([builder = mBuilder] { builder->mOneMoreCb(builder->mButtonInfo); }));
    }

    void OnBack2PreviousScene() override {
        if (isLeaving) return;  // the window closes already, perhaps since the user draws once more
        mBuilder->mOnClearCache();
        CloseWith(kNoResult, mBuilder->mCloseBtnCb);
    }
};

// ---- Looks

void BoxGachaIcon::Dress() {
    room(node(), {.width = 150, .height = 200, .minHeight = 200, .growX = 1});
    for (auto& part : node().children()) part->Fill();
    mItemIcon.node()->SetAnchorMin({0, .125f});
    mItemIcon.node()->SetAnchorMax({1, .875f});
    mImgBinder->SetColor(kWhite);
    mImgBinder->SetShape({.radius = kRound, .fill = kWarning, .icon = "cube", .iconColor = kCream});
}

void View::Dress() {
    Node& sheet = put(window(node()), mTitleTxt, mShieldsGo, mGachaRemainShields);
    shout(mTitleTxt, 52);
    put(*mShieldsGo.node(), mIcon);
    sized(mShieldsGo, 678, 640);
    sized(mGachaRemainShields, 678, 640);
    Node& counts = put(
        row(plate(box(sheet), kRaised), {.x = 16, .y = 8}, 16), mRemainTitle, mRemainMaxItemTxt, mTicketNumTitle, mTicketNumTxt);
    room(counts, {.width = 660, .height = 64, .growX = 1});
    for (auto* caption : {&mRemainTitle, &mTicketNumTitle}) say(*caption, 24, kSoft);
    for (auto* value : {&mRemainMaxItemTxt, &mTicketNumTxt}) say(*value, 32, kGold);
    put(sheet, mTextWz2Btns);
}

SCREEN("Prefabs/HumanResources/win_boxgacha_result")

}  // namespace
}  // namespace Palvo::Scenes::EventBoxGachaResult
