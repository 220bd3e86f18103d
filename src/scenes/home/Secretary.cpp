#include "scenes/home/Secretary.h"

#include "chara3d/Sim3DChara.h"
#include "chara3d/Sim3DScene.h"
#include "engine/Clock.h"
#include "engine/ui/Element.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenArea.h"
#include "ui/Floor.h"

WIDGET(Palvo::Scenes::HomeTop::Secretary)

namespace Palvo::Scenes::HomeTop {

using namespace Base::Sim3D;

constexpr float kFadeIn = .5f;
constexpr double kInterval = 15;  // seconds between two moves
constexpr double kNoInput = 60;   // seconds without a tap, after which she is bored

namespace {

struct Idle {
    const char *body, *face;
};

// Cuts her off at the upper edge of the buttons.
struct AboveButtons : Floor {
    Handle<Node> buttons;
    float height() const override { return upperEdgeOf(*buttons); }
};

}  // namespace
constexpr Idle kRandom[] = {
    {"hs_home_idle_rdm01", "anm_ch_sec_home_idol_rdm01"}, {"hs_home_idle_rdm02", "anm_ch_sec_home_idol_rdm02"}};
constexpr Idle kBored[] = {
    {"hs_home_idle_nor01", "anm_ch_sec_home_idol_nor01"}, {"hs_home_idle_nor02", "anm_ch_sec_home_idol_nor02"}};
constexpr Idle kStanding = {"sce_pl_get_idle_01_hs", "anm_ch_sec_idol_loop"};

void Secretary::OnCreate() {
    // Her place lies between the speech bubble and the buttons, and begins beyond the left edge. In shares of the screen:
    constexpr float kFoot = .242f, kHeight = .676f;
    node().AddComponent<ScreenArea>();
    Node* place = Node::Create("mSim3DScene", &node());
    place->SetAnchorMin({-.1f, kFoot});
    place->SetAnchorMax({.65f, kFoot + kHeight});
    place->SetOffsetMin({});
    place->SetOffsetMax({});
    mSim3DScene = place->AddComponent<Sim3DScene>();
    mSim3DScene->SetFrame(Sim3DScene::FromWaist);
}

void Secretary::StandBehind(Node& buttons) {
    mButtons = &buttons;
    mSim3DScene->node().AddComponent<AboveButtons>()->buttons = &buttons;
}

// In a window much narrower than a phone, her place ends above the buttons, and her legs would end in mid-air.
void Secretary::lowerToButtons() {
    if (!mButtons) return;
    Node& place = mSim3DScene->node();
    constexpr int kLowerLeft = 0, kUpperLeft = 1;
    float usualFoot = place.corners()[kLowerLeft].y - place.anchoredPosition().y;
    float air = usualFoot - mButtons->corners()[kUpperLeft].y;
    place.SetAnchoredPosition({0, -std::max(air, 0.f)});
}

void Secretary::Load(int modelId) {
    auto looks = modelId ? MdlSettingSecretary(modelId) : MdlSettingSecretary();
    mChara = Present(*mSim3DScene, SeenFromAfar(looks), kFadeIn);
}

void Secretary::PlayIdle() { CoPlay(); }

Routine Secretary::CoPlay() {
    mLastTouchTime = Clock::time();
    int randomCount = 0, boredCount = 0;
    while (true) {
        co_await seconds(kInterval);
        bool isBored = Clock::time() - mLastTouchTime >= kNoInput;
        if (isBored) mLastTouchTime = Clock::time();  // she isn't bored again before another kNoInput

        // The two moves of each kind take turns.
        int& count = isBored ? boredCount : randomCount;
        auto& idle = isBored ? kBored[count % 2] : kRandom[count % 2];
        ++count;
        if (!mChara || !mChara->IsLoadFinished()) continue;
        auto& clips = *mChara->MdlSettings()->Motions;
        // She moves once, and then stands as before.
        mChara->SetMotion(clips.BodyFile(idle.body, kStanding.body), clips.FaceFile(idle.face, kStanding.face));
    }
}

void Secretary::OnFrame() {
    for (auto& touch : Input::touches())
        if (touch.phase == Touch::Phase::Began) mLastTouchTime = Clock::time();

    lowerToButtons();
    mSim3DScene->SetStill(mIsStill && mChara && mChara->IsLoadFinished() && mChara->alpha() == 1);
}

}  // namespace Palvo::Scenes::HomeTop
