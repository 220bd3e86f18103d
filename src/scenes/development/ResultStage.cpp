#include "scenes/development/ResultStage.h"

#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/ui/Palette.h"
#include "model/Context2.h"
#include "model/UniformSetting.h"
#include "model/ext/Cards.h"
#include "shell/scene/Base.h"
#include "ui/LightRays.h"
#include "ui/Sound.h"

#include <numbers>

namespace Palvo::Scenes {
namespace {

using namespace Base::Sim3D;
using namespace palette;

constexpr const char* kSounds = "se_training";
constexpr float kFade = .5f, kFlash = .6f;           // seconds
constexpr float kFullLight = .9f, kLowLight = .65f;  // the strength of the light on the player
constexpr Color kViolet = kRarities[3];
constexpr float kTurn = 2 * std::numbers::pi_v<float>;

// One row for each effect, in their order.
constexpr struct {
    Color glow;
    int cue;  // the number of its sound in kSounds
    float light;
} kEffects[] = {
    {kGold, 25, kLowLight},         // Awakening
    {kGold, 25, kFullLight},        // EventAwakening
    {kViolet, 27, kFullLight},      // Inheritance
    {kBoostOnDark, 26, kLowLight},  // Learning
    {kRare, 25, kFullLight},        // Nickname
    {kBonus, 25, kLowLight},        // Evolution
    {kBadOnDark, 25, kFullLight},   // LimitBreak
    {kWhite, 25, kLowLight},        // Manager
};

float fraction(float value) { return value - std::floor(value); }

}  // namespace

ResultStage::Figure ResultStage::Load(
    Palvo::Scene::Base& scene, const Ref<HttpRequest::SSvPlayerDetail>& player, const Ref<UniformSetting>& kit) {
    UniformSettingGroup clubKits(Context2::GetClubUniform());
    auto figure = MdlSettingPlayer(player, kit ? kit : clubKits.GetDefaultOrGk(player->pd_id));
    figure->Motions = MotionBundleAthleteDev(HttpRequest::ext_pdId_to_posId(player));
    Load(scene, figure);
    return figure;
}

void ResultStage::Load(Palvo::Scene::Base& scene, const Figure& figure) {
    if (figure)
        for (auto& name : figure->BundleNames()) scene.AddJob(name);
    scene.AddJobLoadSe(kSounds);
}

Sim3DChara* ResultStage::Play(const Figure& figure, Effect effect, bool isOver) {
    auto& look = kEffects[int(effect)];
    mGlow = look.glow;
    mAge = isOver ? kFlash : 0;
    m_DirectionalLight()->intensity = look.light;
    if (!isOver) Sound::PalvoSound::Play(kSounds, look.cue);
    Clear();
    return figure ? Present(*this, figure, kFade) : nullptr;
}

Routine ResultStage::Transform(Figure before, Figure after, Effect effect) {
    constexpr float kFarewell = 1.2f;
    Handle<Sim3DChara> leaving = Present(*this, before, kFade);
    co_await seconds(kFarewell);
    if (leaving) leaving->FadeOutModel(kFade);
    co_await seconds(kFade);
    Play(after, effect);
}

void ResultStage::OnFrame() { mAge += Clock::deltaTime(); }

// Light that turns slowly behind him, and breathes.
void ResultStage::DrawBackdrop(engine::DrawList& list) const {
    Rect area = node().rect();
    Vec2 middle = area.center();
    float share = std::min(1.f, mAge / kFlash);  // how much of the light has come up
    float reach = std::max(area.width, area.height) * .75f * share;
    // Two wheels of rays turn against each other.
    auto shine = [&](Color color, int count, float speed) {
        LightRays{.color = color, .count = count, .turn = mAge * speed, .reach = reach, .rim = .1f, .adds = true}.Draw(
            list, middle);
    };
    shine(faded(mGlow, mGlow.a * .8f), 13, .15f);
    shine(faded(kWhite, mGlow.a * .35f), 8, -.23f);

    // A shadow in a bright colour is a glow.
    float breath = area.height * (.16f + .02f * std::sin(mAge * 2));
    list.shadow({middle.x, middle.y, 0, 0}, faded(mGlow, mGlow.a * .9f * share), breath, breath * 1.6f);
}

// Stars that rise and fade away, each in a column and at a speed of its own.
void ResultStage::drawSparks(engine::DrawList& list) const {
    constexpr int kSparks = 18;
    constexpr float kScatter = .618f;  // spreads any number of them evenly
    Rect area = node().rect();
    for (int i = 0; i < kSparks; ++i) {
        float across = fraction(float(i) * kScatter);
        float risen = fraction(float(i) / kSparks + mAge * (.2f + across * .15f));
        float size = 12 + float(i % 4) * 5;
        Rect spark = {area.x + area.width * (.15f + across * .7f), area.y + area.height * risen, size, size};
        list.icon("star", spark, faded(mGlow, std::sin(risen * kTurn / 2)));
    }
}

void ResultStage::Draw(engine::DrawList& list) const {
    Podium::Draw(list);
    if (mGlow.a == 0) return;
    list.pushClip(node().rect());
    drawSparks(list);
    if (mAge < kFlash) list.fill(node().rect(), faded(kWhite, 1 - mAge / kFlash));
    list.popClip();
}

}  // namespace Palvo::Scenes
