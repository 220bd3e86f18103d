// The players or managers who have been drawn, and the way to draw again.
#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/Prize.h"
#include "api/User.h"
#include "engine/ui/Kit.h"
#include "framework/OsServices.h"
#include "model/Context2.h"
#include "model/Tutorial.h"
#include "model/ext/Records.h"
#include "scenes/gacha/Draws.h"
#include "scenes/gacha/ResultWidgets.h"
#include "scenes/gacha/Screenshot.h"
#include "scenes/gacha/Tutorial.h"
#include "shell/StepFlow.h"
#include "shell/TwitterIcon.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Background.h"
#include "widgets/MultiIcon.h"
#include "widgets/RewardSheet.h"

namespace Palvo::Scenes::GachaResult {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::HumanRsrc;
namespace Lesson = Base::Tutorial::Manager;

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Node, mSheetGo);
    ELEMENT(Label, mTitleTxt, text("gacha_result_title"));
    ELEMENT(Shared::TwitterIcon, mTwitterIconPi, say(""));  // an icon without words
    ELEMENT(Node, mCardsGo);
    ELEMENT(Template<ResultCard>, mCard);
    ELEMENT(Node, mBonusBaseGo);
    ELEMENT(Label, mBonusTxt, text("gacha_result_bonus"));
    ELEMENT(Template<Shared::MultiIcon2>, mBonusIcon);
    ELEMENT(TextWz2Btns, mTextWz2Btns);

    void Dress() override;

    // A single card is large, and in the middle.
    ResultCard& AddCard(int index, bool isSingle) {
        ResultCard& card = *mCard.Clone();
        Vec2 place = isSingle ? Vec2{.5f, .5f} : GetShieldPos(index);
        float scale = isSingle ? 2.3f : .87f;
        engine::kit::pin(card.node(), place, DetailShield::kSize * scale);
        return card;
    }

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        if (std::exchange(mIsOpenReview, false)) StartRoutine(AskForReview());
    }

    // The store asks what the user thinks of the game while he looks at his new players. First all of them are dealt. He can't go
    // back meanwhile, since he would not be asked again.
    static Routine AskForReview() {
        StepFlow::BackKeyLock lock;
        co_await StepFlow::WaitByTimer(1.5f);
        ::Palvo::Base::Review::Open();
    }

    bool mIsOpenReview = false;  // AskForReview() is due once the view has come in
};

class Scene : public Screen<Builder, View> {
    bool IsPresentBox() const { return mBuilder->mKind == Builder::PresentBox; }
    bool HasTotalBonus() const { return !mResult->total_bonus_list.empty(); }

    void Load() override {
        mResult = mBuilder->mResult ? mBuilder->mResult : New<SSvGachaResult>();
        if (IsPresentBox()) mResult->headcoach_list = mBuilder->mResults;  // the present box gives only managers, and no mResult
        if (!mBuilder->mCachedBgImgName.empty()) SetSceneBG(mBuilder->mCachedBgImgName);
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        SetBackKeyType(Gacha::isDuringGachaTut() || HasTotalBonus() ? Disable : Normal);
        bool isAfterReveal = std::exchange(mBuilder->mIsAfterReveal, false);
        bool isReturn = !mBuilder->mCachedBgImgName.empty();  // this name is set below when the result first opens
        // Over the present box, the result is a window, and nobody comes back to that.
        if (!IsPresentBox()) mBuilder->mCachedBgImgName = Palvo::Base::BG::Manager::currentImageName();
        mView->mIsOpenReview = isAfterReveal && mResult->is_open_review == 1;

        ShowCards(!isReturn);
        mView->mBonusBaseGo->SetActive(!mResult->bonus_item_list.empty());
        for (auto& cell : mResult->bonus_item_list) mView->mBonusIcon.Clone()->SetUp(cell);

        mView->mTwitterIconPi->Init(
            {bind(this, &Scene::OnClickTwitterBtn), bind(this, &Scene::OnDoneTweet), "", mResult->hashtag_list});
        mView->mTwitterIconPi->SetActive(!Gacha::isDuringGachaTut() && !Context2::IsLockTweet);

        ShowButtons();
        // As a chapter of the tutorial begins, WaitTap() keeps the buttons from being tapped until a first tap anywhere, or for a
        // moment.
        bool isNewChapter = Lesson::IsTutorial() && Lesson::CurrentStep() == 0;
        if (isNewChapter) mView->StartRoutine(StepFlow::WaitTap(Gacha::kTutorialTapWait));
    }

    void ShowCards(bool isDealt) {
        bool isOfPlayers = mBuilder->mKind == Builder::Players;
        auto players = mResult->result_list.where([](auto& entry) { return bool(Gacha::PlayerOf(*entry)); });
        auto managers = mResult->headcoach_list.where([](auto& entry) { return bool(entry->headcoach); });
        // Several that were drawn at once stay several, even if only one of them has a card.
        int drawn = isOfPlayers ? mResult->result_list.size() : mResult->headcoach_list.size();
        bool isSingle = drawn == 1;
        int cards = std::min(isOfPlayers ? players.size() : managers.size(), kShields);
        for (int i = 0; i < cards; ++i) {
            ResultCard& card = mView->AddCard(i, isSingle);
            if (isOfPlayers) card.PopulateData(*players[i], mBuilder->mUniformSettingGroup);
            else card.PopulateData(managers[i]);
            if (!isSingle && i == mResult->sp_frame_idx) card.SetSpFrame(mResult->sp_frame_text);
            if (isDealt) Shared::LandInTurn(card.node(), i);
        }
    }

    String Description() const {
        if (mBuilder->mKind == Builder::Players) return T("gacha_result_inbox_description");
        String lines = "";
        if (mResult->headcoach_list.find(ExtIsEnhanced)) lines = T("gacha_assist_manager_lv_up") + "\n";
        if (mResult->headcoach_list.find(ExtIsSold)) lines = lines + T("gacha_assist_manager_gets_sold");
        return lines.trim();
    }

    void ShowButtons() {
        TextWz2Btns& box = *mView->mTextWz2Btns;
        if (Gacha::isDuringGachaTut())
            return box.Show(
                T("gacha_result_tut_txt_msg"), {T("gacha_result_tut_next_btn"), bind(this, &Scene::GoOnWithTutorial)});
        if (HasTotalBonus()) return box.Show(Description(), {T("common_ok"), bind(this, &Scene::OnToTotalBonusBtnClick)});

        Way back = {T("gacha_result_back_2_gacha_top"), bind(this, &Scene::Close)};
        if (IsPresentBox()) return box.Show(Description(), {}, back);

        auto& again = mBuilder->mOneMoreGachaInfo.mGachaInfo;
        String label = again ? again->button_name : T("gacha_result_gacha_once_more");
        bool isSoldOut = again && !again->gacha_id;  // the server's label then says that there is nothing more to draw
        box.Show(Description(), {label, bind(this, &Scene::OnOneMoreGachaBtnClick), !isSoldOut}, back);
    }

    // ---- The ways on

    void GoOnWithTutorial() {
        mView->mTextWz2Btns->mTopBtn->SetInteractable(false);
        Lesson::StepNext();
    }

    void OnOneMoreGachaBtnClick() {
        auto leave = bind(&*mView, [view = mView, isOfManagers = mBuilder->mKind == Builder::Managers] {
            // In the pause before the next managers, a veil darkens the background.
            constexpr std::nullptr_t kNoVeiledPage = nullptr;  // the result has no veil itself that could stay
            if (isOfManagers) Palvo::Base::BG::Manager::Veil(kNoVeiledPage);
            view->AnimOut();
        });
        Gacha::DrawOnceMore(*this, Gacha::AgainFrom::Result, mBuilder, leave);
    }

    void OnToTotalBonusBtnClick() {
        auto bonus = New<TotalBonus::Builder>();
        bonus->mResultBuilder = mBuilder;
        bonus->ChangeSceneNoReturn();
    }

    void OnBack2PreviousScene() override {
        if (IsPresentBox()) CloseWith(kNoResult, mBuilder->mBackSceneCb);
        else Gacha::LeaveResult(*mBuilder, bind(this, [this] { Screen::OnBack2PreviousScene(); }));
    }

    // ---- Posting

    void OnClickTwitterBtn() {
        mView->mTwitterIconPi->SetActive(false);
        auto picture = GachaResult_Screenshot::Take(*mView->mSheetGo.node());
        mView->mTwitterIconPi->SetActive(true);
        mView->mTextWz2Btns->mTopBtn->SetInteractable(false);
        mView->mTextWz2Btns->mBtmBtn->SetInteractable(false);
        if (!picture) logWarning("Twitter ScreenShot is Failed");
        mView->mTwitterIconPi->SetssFilePath(picture ? GachaResult_Screenshot::Save(*picture) : String(""));
    }

    void OnDoneTweet(bool isPosted) {
        constexpr int kFromGachaResult = 1;
        if (!mView) return;  // the user has left the result meanwhile
        ShowButtons();       // they have been off since the tap on the icon
        if (!isPosted) return;
        QuickDialog(T("twitter_dialog_text"));
        AddIndependentJob(User::PostSNSRequest::Create(kFromGachaResult), [] {});
    }

    Ref<SSvGachaResult> mResult;
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    mSheetGo.node()->Fill();
    // A post shows a picture of mSheetGo. Only the sheet is moved there, without the dark that window() puts around it.
    Node& sheet = window(node());
    sheet.SetParent(mSheetGo.node());

    Node& head = put(row(box(sheet)), mTitleTxt, mTwitterIconPi);
    room(head, {.width = 660, .height = 68, .growX = 1});
    room(*mTitleTxt.node(), {.width = 300, .height = 68, .growX = 1});
    shout(mTitleTxt, 52);
    sized(mTwitterIconPi, 150, 64);

    put(sheet, mCardsGo, mBonusBaseGo, mTextWz2Btns);
    room(put(*mCardsGo.node(), mCard), {.width = 678, .height = 700, .minWidth = 678, .minHeight = 700});

    Node& bonus = row(plate(*mBonusBaseGo.node(), kRaised), {.x = 16, .y = 8}, kGap);
    room(bonus, {.width = 660, .height = 112, .growX = 1});
    put(bonus, mBonusTxt, mBonusIcon);
    say(mBonusTxt, 26, kGold);
    sized(mBonusIcon, 88, 96);
}

SCREEN("Prefabs/HumanResources/win_gacha_result", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::GachaResult
