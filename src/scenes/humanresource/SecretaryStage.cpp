#include "scenes/humanresource/SecretaryStage.h"

#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Palette.h"

#include <numbers>
#include <random>

namespace Palvo::Scenes::SecretarySelect {
namespace {

struct Spot {
    float x, z, degrees, alpha;
};
// By TransPos. The camera looks back at the people, so x runs to the left.
constexpr Spot kSpots[] = {{0, 0, 0, 1}, {-.95f, -1.9f, 20, 1}, {0, -3.4f, 0, 0}, {.95f, -1.9f, -20, 1}};

// In seconds.
constexpr float kFadeIn = .5f;  // of the whole stage
constexpr float kFade = .35f;   // of somebody who comes from behind or goes there

// How far a move has come, from 0 to 1: it begins and ends slowly.
float eased(float time, float duration) {
    float t = std::min(time / duration, 1.f);
    return t < .5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
}

}  // namespace

TransPos SecretaryStage::PosOf(int index, int front, int count) {
    if (index == front) return TransPos::Front;
    if (count == 2) return index > front ? TransPos::Right : TransPos::Left;  // two stand in a row, and not in a circle
    int ahead = (index - front + count) % count;
    return ahead == 1 ? TransPos::Right : ahead == count - 1 ? TransPos::Left : TransPos::Back;
}

void SecretaryStage::Show(const Charas& charas, int front) {
    for (int i = 0; i < charas.size(); ++i) {
        TransPos pos = PosOf(i, front, charas.size());
        Attach(*charas[i]);
        mModels.add({charas[i], pos, pos});
        Place(mModels.last());
    }
    StartRoutine(BeginMotions());
}

// Starts the motions one after another, or everybody would breathe in step.
Routine SecretaryStage::BeginMotions() {
    constexpr float kSlowly = 1.2f;  // seconds in which a motion begins
    std::minstd_rand dice{std::random_device()()};
    for (auto& model : mModels) {
        model.chara->SetMotion(model.chara->GetMotion(), kSlowly);
        co_await seconds(std::uniform_real_distribution(.2f, 1.f)(dice));
    }
}

void SecretaryStage::TurnTo(int front) {
    mTime = 0;
    for (int i = 0; i < mModels.size(); ++i) {
        SecretaryModel& model = mModels[i];
        model.from = model.to;
        model.to = PosOf(i, front, mModels.size());
        bool leavesFront = model.from == TransPos::Front;
        if (leavesFront) model.chara->SetMotion(Base::Sim3D::Motion::Idle);  // ends what she did when she was tapped
    }
}

void SecretaryStage::OnFrame() {
    mTime += Clock::deltaTime();
    mAge += Clock::deltaTime();
    for (auto& model : mModels) Place(model);
}

// How wide the stage is, as a share of its usual width: 1 at most.
float SecretaryStage::widthShare() const {
    constexpr float kUsual = 1.05f;  // by the height of the stage
    Rect area = node().rect();
    return std::min(area.width / std::max(area.height, 1.f) / kUsual, 1.f);
}

void SecretaryStage::Place(const SecretaryModel& model) const {
    const Spot& from = kSpots[int(model.from)];
    const Spot& to = kSpots[int(model.to)];

    // Nobody moves straight, but round the turntable: from a side first forwards or back, from the front and the back first sideways.
    constexpr float kFirst = .4f;  // seconds, while the other direction takes the whole turn
    bool isFromSide = model.from == TransPos::Left || model.from == TransPos::Right;
    float timeSideways = isFromSide ? kTurn : kFirst;
    float timeForwards = isFromSide ? kFirst : kTurn;

    // On a narrow stage the neighbours stand closer, or they would be cut off.
    float x = widthShare() * std::lerp(from.x, to.x, eased(mTime, timeSideways));
    float z = std::lerp(from.z, to.z, eased(mTime, timeForwards));
    float alpha = std::lerp(from.alpha, to.alpha, eased(mTime, kFade)) * eased(mAge, kFadeIn);
    model.chara->node().SetLocalPosition({x, 0, z});
    model.chara->node().SetLocalEulerAngles({0, std::lerp(from.degrees, to.degrees, eased(mTime, kTurn)), 0});
    model.chara->SetAlpha(alpha);
    model.chara->node().SetLocalScale(alpha > 0 ? Vec3{1, 1, 1} : Vec3{});  // drawing somebody unseen would cost as much
}

// A spotlight on the one in front, and a shadow at everybody's feet.
void SecretaryStage::Draw(engine::DrawList& list) const {
    using namespace palette;
    Rect area = node().rect();
    Vec2 middle = area.center();
    constexpr float kLight = 100, kBlur = 130;  // how wide the spotlight is, and over how much more it fades out
    Rect light = {middle.x - kLight / 2, area.y + area.height * .25f, kLight, area.height * .5f};
    list.shadow(light, faded(kBonus, .35f), kLight / 2, kBlur);
    Vec3 eye = m_RenderCamera()->node().localPosition();

    // Where their feet are seen on the screen: as far from the middle as the camera shows them.
    float halfAngle = m_RenderCamera()->fieldOfView * std::numbers::pi_v<float> / 360;
    float focal = area.height / 2 / std::tan(halfAngle);
    for (auto& model : mModels) {
        Vec3 at = model.chara->node().localPosition();
        float scale = focal / (eye.z - at.z);
        constexpr float kShadowWidth = .36f;  // metres
        constexpr float kShadowHeight = 6, kShadowBlur = 16;
        float width = scale * kShadowWidth;
        Vec2 feet = {middle.x - at.x * scale, middle.y - eye.y * scale};
        Rect shadow = {feet.x - width / 2, feet.y - kShadowHeight / 2, width, kShadowHeight};
        list.shadow(shadow, faded(kNight, .6f * model.chara->alpha()), kShadowHeight / 2, kShadowBlur);
    }
    Sim3DScene::Draw(list);
}

}  // namespace Palvo::Scenes::SecretarySelect
