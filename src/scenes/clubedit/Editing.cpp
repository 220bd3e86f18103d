#include "scenes/clubedit/Editing.h"

#include "chara3d/ClubEditChara.h"
#include "engine/ui/Kit.h"
#include "model/Tutorial.h"

namespace Palvo::Scenes::ClubEdit {

using namespace engine::kit;

bool IsFounding() { return Base::Tutorial::Manager::IsTutorial() || Base::Tutorial::ZIzav::Manager::IsTutorial(); }

void HideBarsWhileFounding(Scene::ScreenSettings& settings) {
    if (!IsFounding()) return;
    settings.top = Header::NoTop;
    settings.footer = settings.menu = false;
}

void PaintSky(Node& stage) {
    constexpr Color kFoot = {.3f, .42f, .56f};  // makes the sky darker towards the lower edge
    paint(stage, Color::hex(0x6FA5E8), {.radius = kRound, .foot = kFoot}).SetCatchesRays(false);
}

KitStage::KitStage() = default;
KitStage::~KitStage() = default;

void KitStage::Wear(const Ref<UniformSetting>& kit) {
    mKit = kit;
    if (mIsLoaded) return Apply();
    if (mChara) return;  // the doll is still loading; Loaded() puts the kit on

    mSideTxt->SetText(T(kit->IsHome ? "uniform_edit_home" : "uniform_edit_away"));
    mChara = New<ClubEditChara>();
    auto ownKit = New<UniformSetting>(kit->IsHome);  // since the doll changes its kit in place
    mChara->LoadAb(ownKit, bind(this, &KitStage::Loaded));
}

void KitStage::Loaded() {
    mIsLoaded = true;
    mChara->Create3DScene(*mViewPort);
    Apply();
    mChara->AttachTweenAlphaModel().Play();
    mBtnReverse->onClick = bind(this, [this] { mChara->Reverse(); });
}

void KitStage::Apply() {
    // A kit is a ready-made set or consists of parts. The doll must take off a set before it can wear parts.
    if (mKit->UseUniformSet()) return mChara->SetUniformSetID(mKit->UniformSetID());
    constexpr int kNoSet = 0;
    if (mChara->UniformSetID() != kNoSet) mChara->SetUniformSetID(kNoSet);

    const UniformSetting::Part* parts[] = {&mKit->Sht, &mKit->Pnt, &mKit->Sox};  // in the order of ClubEditChara::Garment
    for (auto garment : {ClubEditChara::Shirts, ClubEditChara::Pants, ClubEditChara::Sox}) {
        auto& part = *parts[garment];
        mChara->SetPartID(garment, part.ID);
        for (int number = 1; number <= 3; ++number) mChara->SetPartColor(garment, number, part.Colors[size_t(number - 1)]);
    }
}

void Choice::Set(bool isChosen, const Callback<>& click, bool isLocked, const String& cover) {
    plate(node(), isChosen ? kGold : kPanel);
    mIcon->mOnClick = click;
    mIcon->SetInteractable(!isLocked);
    mCoverTxt->SetText(cover);
}

// ---- Looks

void KitStage::Dress() {
    PaintSky(node());
    room(node(), {.width = 1, .height = 320, .growX = 1, .growY = 1});
    mViewPort.node()->Fill(8);
    say(mSideTxt, 30, kWhite, kLeft);
    outline(mSideTxt);
    dock(*mSideTxt.node(), {0, 1}, {16, -10}, {170, 44});
    face(mBtnReverse, "refresh", 68);
    dock(*mBtnReverse.node(), {1, 0}, {-10, 10}, {68, 68});
}

void Choice::Dress() {
    room(plate(node(), kPanel), {.width = 1, .height = 148, .growX = 1});
    pin(*mIcon.node(), {.5f, .5f}, {132, 132});
    TextStyle style = text(20, kWhite, kCenter, kBold);
    mCoverTxt->SetStyle(style);
    outline(mCoverTxt);
    mCoverTxt.node()->Fill(12);
}

}  // namespace Palvo::Scenes::ClubEdit
