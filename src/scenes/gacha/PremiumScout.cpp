#include "scenes/gacha/PremiumScout.h"

#include "api/GameDef.h"
#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "engine/Clock.h"
#include "engine/ui/Kit.h"
#include "engine/ui/ScreenArea.h"
#include "scenes/gacha/Draws.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::PremiumScout {

using namespace Base::Sim3D;
using namespace engine::kit;
using namespace CustomEase::EaseFunc;
using Gacha::PlayCue;
using PALVO::Server::Define::GameDef;

namespace {

// For each binder, how much the scout expects of the player, and the light on his desk.
constexpr struct {
    int expectation;
    Color light;
} kDesks[kBinders] = {{3, Color::hex(0xD36BFF)}, {3, kGold}, {2, Color::hex(0x7FB6FF)}, {1, kWhite}};

// By how much of its size a page shrinks while it turns over its edge: nearly nothing is left.
constexpr float kTurnedOver = -.99f;

void setAlpha(Node& node, float alpha) { node.GetOrAddComponent<GroupAlpha>()->SetAlpha(alpha); }

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadSe(Gacha::kCueSheet);
        AddJobLoadSe(AbName::SE::Personnel);
        for (auto& picture : DeskParts::Pictures()) AddJob(picture);
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        SetSceneBG("bg_premium_scout_desk1.png");
    }

    void Show() override { mView->Show(*mBuilder); }
};

SCREEN("Prefabs/HumanResources/premium_Scout_new", .top = Header::NoTop, .footer = false, .menu = false, .back = false)

}  // namespace

void View::Show(const Builder& builder) {
    mRorizIrodiPlayerTex = builder.mRorizIrodiPlayerTex;
    mOnShown = builder.mOnShown;
    mSkipBtn->onClick = builder.mSkipAct;
    mSkipBtn->SetInteractable(false);
    auto& finger = EventListener::Get(*mBlocker.node());
    finger.mOnClick = bind(this, [this] { mIsTapped = true; });
    finger.mOnSwipe = bind(this, [this](Swipe way) {
        if (way == Swipe::Up) mIsSwiped = true;
    });
}

void View::AnimInEnd() {
    ViewBase::AnimInEnd();
    auto shown = std::exchange(mOnShown, {});
    shown(*this);
}

// The poses use curves. A curve is given the time, its first value, by how much the value changes, and how long that takes.
Routine View::Animate(float duration, Pose pose) {
    for (float time = 0; time < duration; time += Clock::deltaTime()) {
        if (mCanHurry && mIsTapped) break;
        pose(time / duration);
        co_await nextFrame();
    }
    pose(1);
}

Routine View::Pause(float duration) {
    return Animate(duration, [](float) {});
}

// ---- Before anything is seen

Routine View::SetBinder(Player player, Ref<UniformSetting> uniform, String spFrameText) {
    mNowPlayer = player;
    mCanHurry = false;
    mSkipBtn->SetInteractable(false);
    mDeskParts->SetActive(false);
    mConfetti->SetActive(false);
    Node* binder = mBinder.node();
    auto slideOut = [binder](float t) { binder->SetAnchoredPosition({QuadIn(t, 0, -900, 1), 0}); };
    if (binder->active()) co_await Animate(.2f, slideOut);  // it still shows the player before
    binder->SetActive(false);

    mBinderNum = ChooseBinder(player->rarity);
    mBinder->SetVariant(mBinderNum);
    mBinder->mFirstPage->SetPostit(ChooseNotes(*player, ChooseNoteCount(player->rarity)));
    mBinder->mFirstPage->SetPageHead(spFrameText);
    mBinder->mSecondPage->SetPageHead(spFrameText);
    mBinder->mSecondPage->SetPlayer(player);
    mBinder->mSecondPage->mPlayerFaceImg->SetTexture(mRorizIrodiPlayerTex);
    if (!mRorizIrodiPlayerTex) co_await TakePortrait(uniform);
}

// Without his model the photo stays empty.
Routine View::TakePortrait(Ref<UniformSetting> uniform) {
    auto setting = MdlSettingPlayer(mNowPlayer, uniform);
    setting->Motions = New<MotionBundle>(MotionBundleType::Doll);
    m3dScene->SetActive(true);
    Handle<Sim3DChara> chara = Sim3DChara::Create(setting);
    m3dScene->Attach(*chara);
    co_await until([chara] { return chara->IsLoadFinished() || chara->IsLoadError(); });
    if (!chara->IsLoadError()) {
        chara->StopMotionAll();
        co_await nextFrame();                     // only then does he stand still
        Vec2 pixels = PlayerPage::kFaceSize * 2;  // so that it is sharp on a fine screen as well
        mBinder->mSecondPage->mPlayerFaceImg->SetTexture(m3dScene->Shoot(int(pixels.x), int(pixels.y), Sim3DScene::UpperBody));
    }
    m3dScene->Clear();
    m3dScene->SetActive(false);
}

// ---- One player

Routine View::Reveal() {
    co_await PlayDeskParts();
    co_await PlayBinder();
    co_await WaitSwipe();
    PlayCue(se_gacha::SE_GACHA_APPROACH);
    co_await SwipeBinder();
    co_await PlayInfo();
    co_await seconds(.5f);
    co_await WaitBinderTap();
}

// The closed binder lands on the desk. The best ones tremble.
Routine View::PlayDeskParts() {
    auto [expectation, light] = kDesks[mBinderNum];
    mDeskParts->mExpectation = expectation;
    mDeskParts->mLight = light;
    mDeskParts->SetActive(true);

    // The cover and the first page have been turned over for the player before.
    for (Node* leaf : {mBinder->mCoverImg.node(), mBinder->mFirstPage.node()}) leaf->SetLocalScale({1, 1, 1});
    mBinder->mCoverImg->SetActive(true);
    mBinder->mFirstPage->SetActive(false);
    mBinder->mSecondPage->SetActive(false);

    Node* binder = mBinder.node();
    binder->SetActive(true);
    co_await Animate(.4f, [binder](float t) {
        binder->SetAnchoredPosition({BackOut(t, 800, -800, 1), 0});
        binder->SetLocalEulerAngles({0, 0, QuadOut(t, -14, 14, 1)});
    });

    constexpr int kHighest = 3;
    float tremble = expectation == kHighest ? 1.6f : 0;  // degrees
    co_await Animate(.6f, [binder, tremble](float t) {
        binder->SetLocalEulerAngles({0, 0, t < 1 ? tremble * t * std::sin(t * 44) : 0});
    });
}

Routine View::PlayBinder() {
    Node* cover = mBinder->mCoverImg.node();
    mBinder->mFirstPage->SetActive(true);
    // The cover turns over its left edge.
    co_await Animate(.4f, [cover](float t) { cover->SetLocalScale({QuadIn(t, 1, kTurnedOver, 1), 1 + .08f * t, 1}); });
    cover->SetActive(false);
}

Routine View::WaitSwipe() {
    mIsTapped = mIsSwiped = false;
    mSkipBtn->SetInteractable(true);
    mSwipeHintTxt->SetActive(true);
    constexpr float kAboveFoot = 112;  // of the binder
    for (float time = 0; !mIsTapped && !mIsSwiped; time += Clock::deltaTime()) {
        float hop = 16 * std::abs(std::sin(time * 4));
        mSwipeHintTxt.node()->SetAnchoredPosition({0, -Binder::kSize.y / 2 + kAboveFoot + hop});
        co_await nextFrame();
    }
    mSwipeHintTxt->SetActive(false);
}

Routine View::SwipeBinder() {
    PlayerPage& page = *mBinder->mSecondPage;
    // PlayInfo() brings these back, one after the other.
    for (Node* part : {page.mCountryGo.node(), page.mPositionGo.node(), page.mPhotoGo.node(), page.mNameTxt.node(),
             page.mCommentTxt.node(), page.mStar.node(), page.mLabel.node()})
        part->SetActive(false);
    page.SetActive(true);

    // The first page turns over its upper edge.
    PlayCue(se_gacha::SE_GACHA_SHEET);
    Node* leaf = mBinder->mFirstPage.node();
    co_await Animate(.5f, [leaf](float t) { leaf->SetLocalScale({1 + .07f * t, QuadIn(t, 1, kTurnedOver, 1), 1}); });
    leaf->SetActive(false);
}

Routine View::Land(Node* part, float fromScale) {
    part->SetActive(true);
    co_await Animate(.22f, [part, fromScale](float t) {
        float scale = QuadIn(t, fromScale, 1 - fromScale, 1);
        part->SetLocalScale({scale, scale, 1});
        setAlpha(*part, t);
    });
}

// Tells who the player is, fact by fact; how good he is comes last. The fifth star keeps the user waiting.
Routine View::PlayInfo() {
    constexpr int kSilver = 4, kGolden = 5;  // rarities
    constexpr int kStarPlaces = 5;           // the rarest players have one star more
    PlayerPage& page = *mBinder->mSecondPage;
    int rarity = std::min<int>(mNowPlayer->rarity, GameDef::RARITY_UR);  // whatever the reply says
    mIsTapped = false;
    mCanHurry = true;

    for (Node* part : {page.mCountryGo.node(), page.mPositionGo.node(), page.mPhotoGo.node()}) {
        co_await Land(part, 1.5f);
        co_await Pause(rarity >= kSilver ? .25f : .05f);
    }

    PlayCue(se_gacha::SE_GACHA_SIGNATURE);
    co_await Land(page.mNameTxt.node(), 1.1f);
    co_await Land(page.mCommentTxt.node(), 1);

    page.mStar->SetActive(true);
    for (int stars = 1; stars <= rarity; ++stars) {
        if (stars == kGolden) co_await Pause(.5f);
        int missing = std::max(0, kStarPlaces - stars);
        page.mStar->Set("star", {stars, kGold}, {missing, kLine});
        if (!mIsTapped) PlayCue(se_gacha::SE_GACHA_STAR);  // after a tap, all stars come at once
        co_await Pause(.16f);
    }

    co_await Land(page.mLabel.node(), 3);  // his rarity, as a stamp
    PlayCue(se_gacha::SE_GACHA_STAMP);
    mConfetti->mPieces = rarity >= kGolden ? 140 : rarity == kSilver ? 30 : 0;
    mConfetti->SetActive(true);
    if (rarity >= kGolden) {
        // Whatever his binder has promised, he gets the desk of the best one.
        mDeskParts->mExpectation = kDesks[0].expectation;
        mDeskParts->mLight = kDesks[0].light;
    }

    // The stamp has shaken the binder.
    Node* binder = mBinder.node();
    co_await Animate(.25f, [binder](float t) { binder->SetAnchoredPosition({0, -14 * (1 - t) * std::cos(t * 16)}); });
}

Routine View::WaitBinderTap() {
    mIsTapped = mCanHurry = false;
    mTapHintTxt->SetActive(true);
    co_await until([this] { return mIsTapped; });
    mTapHintTxt->SetActive(false);
}

// ---- The end

Routine View::WhiteFlash() {
    Node* flash = mWhiteFlash.node();
    flash->SetActive(true);
    co_await Animate(.12f, [flash](float t) { setAlpha(*flash, t); });
    mDeskGo->SetActive(false);
    co_await Animate(.35f, [flash](float t) { setAlpha(*flash, 1 - t); });
    EndFlow();
}

void View::EndFlow() {
    m3dScene->Clear();
    mDeskGo->SetActive(false);
    mWhiteFlash->SetActive(false);
}

// ---- Looks

void View::Dress() {
    Node& desk = *mDeskGo.node();
    desk.Fill();
    Node& safe = stretched(desk, "Safe");
    safe.AddComponent<ScreenArea>();
    put(desk, mDeskParts, mBinder, mConfetti, mSwipeHintTxt, mTapHintTxt, m3dScene, mBlocker);
    safe.SetSiblingIndex(desk.childCount() - 1);  // the button to skip lies over the blocker, which takes all other taps
    for (Node* whole : {mDeskParts.node(), mConfetti.node(), mBlocker.node(), mWhiteFlash.node()}) whole->Fill();

    for (auto* image : {&mBlocker, &mWhiteFlash}) (*image)->SetShape({});  // plain rectangles
    mBlocker->SetColor(kNothing);
    mBlocker->SetCatchesRays(true);
    mWhiteFlash->SetColor(kWhite);

    pin(*mBinder.node(), {.5f, .5f}, Binder::kSize);
    // Never seen: the portrait is taken in it.
    pin(*m3dScene.node(), {.5f, .5f}, {16, 16});
    setAlpha(*m3dScene.node(), 0);
    pin(*mSwipeHintTxt.node(), {.5f, .5f}, {600, 56});
    shout(mSwipeHintTxt, 38);
    pin(*mTapHintTxt.node(), {.5f, .5f}, {560, 48}).SetAnchoredPosition({0, -Binder::kSize.y / 2 + 60});  // below the stars
    say(mTapHintTxt, 28, kInk);

    dock(*mSkipBtn.node(), {1, 1}, {-kMargin, -kMargin}, {170, 68});
    put(safe, mSkipBtn);
    for (Node* part : {mDeskParts.node(), mBinder.node(), mConfetti.node(), mSwipeHintTxt.node(), mTapHintTxt.node(),
             m3dScene.node(), mWhiteFlash.node()})
        part->SetActive(false);
}

}  // namespace Palvo::Scenes::PremiumScout
