// The graphics benchmark: developers fill a yard with models, lights and effects, and see what these cost.
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "framework/scene/Manager.h"
#include "shell/Boot.h"
#include "shell/Header.h"
#include "shell/scene/Base.h"
#include "tools/benchmark/InputControl.h"
#include "tools/benchmark/Lighting.h"
#include "tools/benchmark/ObjectPlacement.h"
#include "tools/benchmark/PerformanceViewer.h"
#include "tools/benchmark/PostEffectSettings.h"
#include "tools/debug/FitGUI.h"
#include "tools/debug/GuiSheet.h"
#include "ui/Background.h"

namespace Palvo::Scenes::Benchmark {
namespace {

using namespace RORUR::Benchmark;
namespace FitGUI = RORUR::Common::FitGUI;

// Holds only while this scene runs: OnDestroyScene() ends it through ApplyOptions().
constexpr int kFrameRate = 60;
constexpr Color kSky = Color::hex(0x9CC7EE);
constexpr int kPanelOrder = 1;  // above the node that takes the fingers
// The order must match the labels that OnPanelGUI() gives to SelectionGrid(), because mPage is the
// index of the chosen label.
enum Page { Objects, Lights, Exposure, SunPage, Effects, CameraPage };

class Scene : public Palvo::Scene::Base {
    // The order matters. The yard comes first, since add() hangs nodes into it; the lighting
    // precedes the placement, whose callback is bound to it; and the camera has its pose before
    // the input control reads it.
    void _OnStartScene() override {
        Header::instance().Hide();
        Palvo::Base::BG::Manager::Hide();
        Clock::SetTargetFrameRate(kFrameRate);
        Input::SetMultiTouch(true);
        mYard = Node::Create("Benchmark");
        mYard->Fill();  // the panels lie in it as well

        // Without the model, the scene goes on with no visible ground. Taps still find one,
        // because InputControl::aimAt() reckons with height 0.
        Node* ground = loadModel("ground", add("Ground", {0, 0, 0}, {0, 0, 0}));
        if (ground) ground->SetActive(true);  // a model comes switched off

        // Sits on the yard itself, because LightingSettings::Apply() lights the renderers below
        // its own node. Ground and objects must therefore both hang in the yard.
        mLighting = mYard->AddComponent<LightingSettings>();
        mViewer = mYard->AddComponent<PerformanceViewer>();
        mPlacement = add("Objects", {0, 0, 0}, {0, 0, 0}).AddComponent<ObjectPlacement>();
        // LightingSettings::OnFrame() calls Apply() only when a lamp has changed. New objects
        // change no lamp, so they need this call to get their light and shadow materials.
        mPlacement->onChanged = bind(mLighting.get(), &LightingSettings::Apply);
        mOpacity = add("FOM", {0, 10, 3}, {90, 0, 0}).AddComponent<FOMManager>();  // maps the smoke from above, for its shadows

        // The camera hangs on a target node at the origin, so that InputControl can lead it around
        // that point by turning the parent.
        Node* eye = Node::Create("Camera", &add("Target", {0, 0, 0}, {0, 0, 0}));
        eye->SetLocalPosition({0, 5, -10});
        // Looks down at 30 degrees from a height of 5, so the middle of the view meets the ground
        // after 5 / tan(30°) = 8.66 metres, at z = -1.34, just in front of the target.
        eye->SetLocalEulerAngles({30, 0, 0});
        auto* camera = eye->AddComponent<Camera>();
        camera->stage = mYard;
        camera->background = kSky;
        mEffects = camera->node().AddComponent<PostEffectSettings>();

        Node* touched = Node::Create("Input", mYard.get());
        touched->Fill();
        touched->AddComponent<Canvas>();
        mInput = touched->AddComponent<InputControl>();
        // Stores the camera's present pose and parent for the "Reset" button, so it has to follow
        // the lines that place the camera.
        mInput->SetCamera(*camera);
        RORUR::Common::GuiSheet::Create(mYard.get(), kPanelOrder, bind(this, &Scene::OnGUI));
    }

    // The node becomes a child of the yard, which must exist by then, and goes away with it.
    // Angles are in degrees.
    Node& add(const char* name, Vec3 position, Vec3 angles) {
        Node& node = *Node::Create(name, mYard.get());
        node.SetPosition(position);
        node.SetEulerAngles(angles);
        return node;
    }

    // Draws the windows anew at each call. After five seconds without input only the frame rate
    // stays, so the panels don't cover the scene or add to what is measured.
    void OnGUI() {
        if (mInput->isIdle()) {
            FitGUI::BeginWindow("FPS", {0, 0, .4f, .045f});
            FitGUI::Label(mViewer->rate());
            return FitGUI::EndWindow();
        }
        if (FitGUI::BeginWindow("Performance", {0, 0, .42f, .33f}, FitGUI::kWithTitle)) mViewer->OnGUI();
        // Stands outside the condition, so that the window is closed even when BeginWindow()
        // returns false and its contents are skipped.
        FitGUI::EndWindow();
        if (FitGUI::BeginWindow("Benchmark", {0, .6f, 1, .4f}, FitGUI::kWithTitle)) OnPanelGUI();
        FitGUI::EndWindow();
    }

    void OnPanelGUI() {
        if (FitGUI::Button("Return", 195, 44)) Back2PreviousScene();
        FitGUI::Beside();
        // Replaces objects and effects, but leaves the lamps, the sun and the camera as they are.
        if (FitGUI::Button("Load Preset", 195, 44)) {
            mPlacement->LoadPreset();
            mEffects->LoadPreset();
        }
        FitGUI::Beside();
        if (FitGUI::Button("Output Log", 195, 44)) OutputLog();

        constexpr int kTabsInRow = 6;
        constexpr float kTabHeight = 40;
        mPage =
            FitGUI::SelectionGrid(mPage, {"Objects", "Lights", "Exposure", "Sun", "Effects", "Camera"}, kTabsInRow, kTabHeight);
        FitGUI::Separator(4);

        if (mPage == Objects) mPlacement->OnGUI();
        if (mPage == Lights) mLighting->OnLightGUI();
        if (mPage == Exposure) mLighting->OnExposureGUI();
        if (mPage == SunPage) mLighting->OnSunGUI();
        if (mPage == Effects) mEffects->OnGUI();
        // The opacity map belongs to another component than the effects, but shares their page.
        // The toggle takes the old state and returns the new one.
        if (mPage == Effects) mOpacity->m_FOMDebug = FitGUI::Toggle(mOpacity->m_FOMDebug, "Show the smoke's opacity map");
        if (mPage == CameraPage) mInput->OnGUI();
    }

    void OutputLog() const {
        // The name holds the local time down to the second, so logs share a name only if they are
        // written within the same second.
        String path = Format::text(
            "{0}/LogData{1}.txt", files::dataFolder(), DateTime::local(Clock::wallMilliseconds()).text("yyyyMMdd_HHmmss"));
        // Joins objects, effects and measurements in one text, so that the numbers stay together
        // with the settings that led to them.
        if (files::write(path.c_str(), mPlacement->OutputLog() + mEffects->OutputLog() + mViewer->OutputLog()))
            logInfo("output:", path);
        else logWarning("can't write ", path);
    }

    // Leads to the title by name, whichever scene was open before.
    void OnBack2PreviousScene() override { RORUR::Scene::Manager::ChangeSceneNoReturn("Title"); }

    // Undoes what _OnStartScene() set for the whole game. Destroying the yard removes the ground,
    // objects, camera and panels with it, as they all hang in it.
    void OnDestroyScene() override {
        if (mYard) mYard->Destroy();
        Input::SetMultiTouch(false);
        ApplyOptions();  // gives the game its own frame rate back
        Base::OnDestroyScene();
    }

    Handle<Node> mYard;
    Handle<ObjectPlacement> mPlacement;
    Handle<LightingSettings> mLighting;
    Handle<PostEffectSettings> mEffects;
    Handle<FOMManager> mOpacity;
    Handle<PerformanceViewer> mViewer;
    Handle<InputControl> mInput;
    // Kept while the panels are hidden, so they come back on the same page.
    int mPage = Objects;
};

// Each call makes a new Scene, so its members start from their defaults at every visit.
SCENE_CLASS(kSceneClass) = {"Benchmark", []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace
}  // namespace Palvo::Scenes::Benchmark
