// Five windows that open over the board. Two are about its cards, and three tell what a milestone of the run brings.
#include "api/MasterMisc.h"
#include "api/User.h"
#include "chara3d/Sim3DChara.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "scenes/development/ResultStage.h"
#include "scenes/nurture/Cards.h"
#include "scenes/nurture/DayCounter.h"
#include "scenes/nurture/EventGuide.h"
#include "scenes/nurture/Run.h"
#include "shell/auto/Flow.h"
#include "ui/EventListener.h"
#include "ui/Sound.h"
#include "ui/Tween.h"
#include "widgets/Change.h"
#include "widgets/IconPos.h"
#include "widgets/LitSign.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::StarChallenge {

// ---- The card that is played

namespace MainCardTap {
namespace {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Button, mCloseBtn, behind, say(""));  // invisible, as large as the screen: a tap anywhere closes the window
    ELEMENT(Shared::Rays, mEffect);
    ELEMENT(CardDetail, mCard);
    void Dress() override;
};

// Shows the played card enlarged for a moment. A tap on the card, a tap beside it and the timer
// all end in OnCloseClicked, so the caller's callback is handed on in the same way whichever comes
// first.
class Scene : public Screen<Builder, View> {
    void Show() override {
        constexpr float kScale = 2.2f;
        // The type of the cell decides nothing but the colour of the rays.
        bool isNational = mBuilder->mRespInfo->cell_type == GameDef::EVENT_NURTURE_MAP_CELL_TYPE_MATCH_INTERNATIONAL;
        mView->mEffect->mColor = isNational ? palette::kBadOnDark : palette::kGold;
        mView->mCard->DetailSet(*mBuilder->mCardInfo, Format::text("{0}", mBuilder->mCardInfo->need_ap));
        // The card needs a handler of its own, because it lies over the button that fills the
        // screen and takes the taps there.
        mView->mCard->SetButton(bind(this, &Scene::OnCloseClicked));
        mView->mCloseBtn->onClick = bind(this, &Scene::OnCloseClicked);
        // The card grows from its laid-out size to 2.2 times that size, the same in width and
        // height.
        TweenScale::Get(mView->mCard->node(), "Grow", {1, 1, 1}, {kScale, kScale, 1}).Play();
        mView->StartRoutine(CloseLater());
    }

    Routine CloseLater() {
        constexpr float kToLookAt = 1;  // seconds
        // The second counts from the moment the view is in. Otherwise the time for opening the
        // window would be taken from the time for looking at the card.
        co_await UntilViewIsIn(*mView);
        co_await seconds(kToLookAt);
        OnCloseClicked();
    }

    void OnCloseClicked() { CloseWith(kNoResult, mBuilder->mButtonCallBack); }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    paint(node(), kDim, {});  // a window's own ground stays dark until the next screen has come; a button's wouldn't
    Node& behind = *mCloseBtn.node();
    // Anchors at opposite corners, with a size delta of zero, stretch the button over its whole
    // parent, whatever the size of the screen.
    behind.SetAnchorMin({0, 0});
    behind.SetAnchorMax({1, 1});
    behind.SetSizeDelta({});
    paint(behind, kNothing, {});
    // The rays and the card are pinned to the same middle point, so that the glow surrounds the
    // card while it grows.
    pin(*mEffect.node(), {.5f, .5f}, {900, 900});
    pin(*mCard.node(), {.5f, .5f}, CardDetail::kSize);
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_main_card", .back = false)

}  // namespace
}  // namespace MainCardTap

// ---- All kinds of cards

namespace EventGuide {
namespace {

using Kind = HttpRequest::Common::SSvNurtureCellInfoBase;

struct CardCell : Component, OwnLook {
    ELEMENT(CardPicture, mCardView);
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mDetailTxt);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_guide_title"));
    ELEMENT(List<CardCell>, mScrollRect);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

// Lists the kinds of cards from the base data. It makes no request of its own, so it has no Load.
class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        mView->mScrollRect.Show(BaseData::NurtureCellInfo(), [](CardCell& cell, Kind& kind) {
            cell.mCardView->mCard->SetCardImage(&kind);
            cell.mTitleTxt->SetText(kind.name);
            cell.mDetailTxt->SetText(kind.info);
        });
    }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_event_guide")

}  // namespace

// The window opens in the callback of the request, thus after the server's reply and not at once.
// The job belongs to the current scene, as the window doesn't exist yet, and the captured
// reference keeps its builder alive until then.
void ReportSeenThenOpen(const Ref<Builder>& window) {
    constexpr int kGuideToCards = 0;  // its id for the server
    CurrentScene().AddIndependentJob(
        HttpRequest::User::UserGuideViewedSetRequest::Create(kGuideToCards), [window] { window->AddScene(); });
}

// ---- Looks

void CardCell::Dress() {
    using namespace engine::kit;
    row(plate(node(), kPanel), {.x = 10, .y = 8});
    put(node(), mCardView);
    Node& words = column(box(node()));
    put(words, mTitleTxt, mDetailTxt);
    // The words take the width that the picture leaves in the row.
    room(words, {.width = 200, .growX = 1});
    say(mTitleTxt, 28, kInk, kLeft);
    mDetailTxt->SetStyle(text(23, kFaint, kLeft));
}

}  // namespace EventGuide

// ---- A milestone: how many days the run has lasted

namespace Main::Days {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(DayCounter, mCounter);
    ELEMENT(ResultStage, mSim3DScene, tall(560), span(1));
    ELEMENT(Button, mNextBtn, text("common_next"), filled);
};

// Celebrates the number of days with a counter, a sound and, if the caller gave a player, his
// figure. Load prepares the sounds and the figure that Show then uses.
class Scene : public Screen<Builder, View> {
    void Load() override {
        // Stands before the early return, because Show plays a sound even when there is no player.
        AddJobLoadSe(kSounds);
        auto& player = mBuilder->mPlayerDetail;
        if (!player) return;
        mFigure = Palvo::Base::Sim3D::MdlSettingShow(player, KitOf(player));
        LoadFigure(*this, mFigure);
    }

    void Show() override {
        constexpr int kGreatDay = 100, kCue = 2, kGreatCue = 3;
        // Only day 100 itself counts: day 90 or 110 gets the usual cue 2 and the plain
        // presentation of the figure.
        bool isGreat = mBuilder->mDays == kGreatDay;
        Sound::PalvoSound::Play(kSounds, isGreat ? kGreatCue : kCue);
        mView->mCounter->ToDays(mBuilder->mDays);
        mView->mNextBtn->onClick = bind(this, &Scene::Close);

        // On the great day, he stands in the glow that an awakening leaves.
        if (mFigure && isGreat)
            mView->mSim3DScene->Play(mFigure, ResultStage::Effect::EventAwakening, ResultStage::kEffectIsOver);
        else if (mFigure) Present(*mView->mSim3DScene, mFigure);
    }

    // The button is bound to Close alone; the caller's callback is handed over here.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mCloseCb); }
    // When the run goes on by itself, the button is tapped as the user would tap it, so both ways
    // of leaving share one path.
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mNextBtn); }

    // Stays empty without a player, which is why Show tests it before using the stage.
    Figure mFigure;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_days")

}  // namespace
}  // namespace Main::Days

// ---- A milestone that the user has never reached before: what the next run gains from it

namespace Main::MissionReward {
namespace {

// A position at which the next run can have more companions: how many, until now and from now on.
struct LVSet : Component, OwnLook {
    ELEMENT(Shared::IconPos, mIconPos);
    ELEMENT(Shared::Change, mChange);
    ELEMENT(Image, mRise);
    ELEMENT(Label, mTextChange);

    // A change from 1 to 3 shows both numbers, the arrow and a difference of 2. Without a rise the
    // arrow is hidden, but the difference is still written.
    void Show(const SSvEventNurturePlayerAddition& more) {
        constexpr const char* kNoCaption = "";
        int difference = more.to - more.from;
        mIconPos->SetPosID(more.pos_id);
        mChange->Set(kNoCaption, Format::text("{0}", more.from), Format::text("{0}", more.to));
        mRise->SetActive(difference > 0);
        mTextChange->SetText(Format::text("{0}", difference));
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, text("event_starchallenge_dialog_mission_title"), triumph);
    ELEMENT(Shared::LitSign, mIcon);
    ELEMENT(Label, mInfoText);
    ELEMENT(LVSet[4], mLvSets);
    // Holds the card before, the arrow and the card after. Their spans of .4, .2 and .4 add up to
    // the whole width, so a change to one needs a change to the others.
    ELEMENT(Node, mRarityUp);
    ELEMENT(PlayerDetailShield, mIconBefore, in(mRarityUp), span(.4f));
    ELEMENT(Image, mArrow, in(mRarityUp), span(.2f), tall(60));
    ELEMENT(PlayerDetailShield, mIconAfter, in(mRarityUp), span(.4f));
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

// One window serves several types of bonus. More companions fill the lines, a higher rarity shows
// two cards, and any other type leaves just the sign and the text.
class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& mission = *mBuilder->mReachMission;
        bool isRarity = mission.type == GameDef::EVENT_NURTURE_PASSDAY_BONUS_TYPE_NURTURE_PLAYER_RARITY_UP;
        mView->mIcon->Set(isRarity ? "star" : "user-plus", palette::kGood);
        mView->mInfoText->SetText(mission.info);

        Array<Ref<SSvEventNurturePlayerAddition>> additions(0);  // a list of its own, since its order is changed below
        // For other types the list stays empty, and so no addition is shown even if the mission
        // carries some.
        if (mission.type == GameDef::EVENT_NURTURE_PASSDAY_BONUS_TYPE_JOIN_PLAYER_NUM_UP)
            additions.addAll(mission.player_addition);
        std::reverse(additions.begin(), additions.end());  // the server begins with the keepers, screens with the forwards
        FillSlots(mView->mLvSets, additions, [](LVSet& line, SSvEventNurturePlayerAddition& more) { line.Show(more); });

        // Both cards are needed for the comparison. If either is missing, the whole group is
        // hidden, and the block below, which reads both, is skipped.
        mView->mRarityUp->SetActive(isRarity && mission.rarity_before && mission.rarity_after);
        if (mView->mRarityUp->active()) {
            ShowCard(*mView->mIconBefore, mission.rarity_before);
            ShowCard(*mView->mIconAfter, mission.rarity_after);
            Shared::Change::PaintArrow(*mView->mArrow.node());
        }

        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        PlayFanfare();
    }

    static void ShowCard(PlayerDetailShield& card, const Ref<SSvPlayerDetailDisplay>& player) {
        card.PopulateData(player, PlayerDetailShield::PlayerImg);
        // The cards are here to be looked at, so a tap on them is switched off.
        card.SetTouchable(false);
    }

    // As in the window of the days, the callback goes along with the closing and not with the
    // button.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mCb); }
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mCloseBtn); }
};

// ---- Looks

void LVSet::Dress() {
    using namespace engine::kit;
    constexpr float kHeight = 60;
    put(row(node()), mIconPos, mChange, mRise, mTextChange);
    sized(mIconPos, 80, 40);
    // This is the part that grows, while the others have fixed widths. So the arrows and
    // differences of several lines stand below each other.
    room(*mChange.node(), {.width = 200, .height = kHeight, .growX = 1});
    sized(mRise, 32, kHeight);
    paint(*mRise.node(), kNothing, {.icon = "arrow-up", .iconShare = .9f, .iconColor = kGood});
    say(mTextChange, 32, kGood, kLeft);
    sized(mTextChange, 44, kHeight);
}

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_reward")

}  // namespace
}  // namespace Main::MissionReward

// ---- A milestone: how the young player gets better by it. No national match is needed, whatever the name says.

namespace NationalMatch::SpecialBonus {
namespace {

// One row for each RewardType, in their order.
constexpr struct {
    // The name and the explanation are keys that Show turns into texts with T; the icon and the
    // colour go to the sign as they are.
    const char *name, *explanation, *icon;
    Color color;
} kRewards[] = {
    {"event_starchallenge_special_international_evolution", "event_starchallenge_main_mission_days_awake", "bolt",
        palette::kWarning},
    {"event_starchallenge_special_international_rarityup", "event_starchallenge_main_mission_days_rarity", "star",
        palette::kBonus},
    {"event_starchallenge_special_international_limitbreak", "event_starchallenge_main_mission_days_limitbreak", "fire",
        palette::kBad},
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, triumph);
    ELEMENT(Shared::LitSign, mIconSelect);
    ELEMENT(Label, mIconTxt, large);
    ELEMENT(Label, mExplainTxt);
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

// Fills its texts and sign from one row of kRewards. Nothing is loaded, since the builder brings
// the type and the number of days.
class Scene : public Screen<Builder, View> {
    void Show() override {
        // The type is used as an index, so type 1 picks the second row, the one with the star. A
        // new RewardType needs its row at the same position, or the wrong row is read, or one past
        // the end.
        auto& reward = kRewards[int(mBuilder->mType)];
        mView->mTitleTxt->SetText(T("event_starchallenge_main_mission_days", mBuilder->mDays));
        mView->mIconSelect->Set(reward.icon, reward.color);
        mView->mIconTxt->SetText(T(reward.name));
        mView->mExplainTxt->SetText(T(reward.explanation));
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        PlayFanfare();
    }

    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mCb); }
    // Taps the OK button for a run that goes on by itself, which would otherwise wait here for the
    // user.
    Routine CoAutoScheduling() override { co_await AutoScheduling::Tap(mView->mOkBtn); }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_reward_match_international")

}  // namespace
}  // namespace NationalMatch::SpecialBonus

}  // namespace Palvo::Scenes::StarChallenge
