#include "shell/scene/Transition.h"

#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "framework/scene/Manager.h"
#include "framework/ui/Manager.h"
#include "shell/scene/Grouper.h"
#include "ui/Background.h"

namespace Palvo::Transition {

namespace {

constexpr Color kClear = {0, 0, 0, 0}, kBlack = {0, 0, 0, 1};
constexpr float kUnseen = 0.01f;  // the largest alpha at which the sheet is not drawn at all

Color between(Color a, Color b, float share) {
    auto mix = [share](float x, float y) { return x + (y - x) * share; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

}  // namespace

void Manager::Play(bool forward) {
    // Between two pages, a veil lies over the background.
    if (!forward) return Base::BG::Manager::Unveil(Scene::SceneGrouper::inst().page());
    isDoneAnim = isDoneBG = false;
    Scene::SceneGrouper::inst().ExecuteAnimOuts(bind(this, [this] { isDoneAnim = true; }));

    // A screen that has chosen its own picture loads that itself. Without a name, Load() changes nothing and calls back at once.
    auto* next = dynamic_cast<Scene::Base*>(RORUR::Scene::Manager::NextScene());
    String picture = next && !next->hasOwnBackground() ? Base::BG::Manager::pictureOf(next->sceneId->name) : String();
    Base::BG::Manager::Load(picture, bind(this, [this] { isDoneBG = true; }));
}

Fade* Fade::Create() {
    Node* node = Node::Create("Fade", RORUR::Ui::Manager::Root());
    node->Fill();
    node->AddComponent<Canvas>();
    DaskExtensions::raiseOverWindows(*node);  // the busy sign and messages stay above, in the System layer
    return node->AddComponent<Fade>();
}

void Fade::OnCreate() {
    node().GetOrAddComponent<Image>();
    SetColor(kClear);
}

void Fade::Play(bool forward) {
    isDoneAnim = !forward;
    Run(forward ? kClear : kBlack, forward ? kBlack : kClear, TIME);
    if (forward) Scene::SceneGrouper::inst().ExecuteAnimOuts(bind(this, [this] { isDoneAnim = true; }));
    else Base::BG::Manager::EndFades();  // the black sheet still hides the background
}

void Fade::Run(Color from, Color to, float time) {
    mRun = {.from = from, .to = to, .time = time, .done = time <= 0};
    if (mRun.done) SetColor(to);
}

void Fade::OnFrame() {
    if (mRun.done || mRun.pause) return;
    mRun.elapsed += Clock::unscaledDeltaTime();
    mRun.done = mRun.elapsed >= mRun.time;
    SetColor(mRun.done ? mRun.to : between(mRun.from, mRun.to, mRun.elapsed / mRun.time));
    if (mRun.done) onDone();
}

Color Fade::GetColor() const { return node().GetComponent<Image>()->color(); }

void Fade::SetColor(Color color) {
    Image* image = node().GetComponent<Image>();
    image->SetColor(color);
    image->SetEnabled(color.a > kUnseen);
}

}  // namespace Palvo::Transition
