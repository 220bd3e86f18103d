#include "shell/skit/View.h"

#include "api/Skit.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Window.h"
#include "engine/device/Device.h"
#include "engine/space/Quality.h"
#include "engine/ui/Palette.h"
#include "ui/EventListener.h"
#include "ui/Floor.h"
#include "ui/Tween.h"

WIDGET(Palvo::Scenes::Drama::Stage)

namespace Palvo::Scenes::Drama {

using Base::Drama::Director, Base::Sim3D::Sim3DScene;

constexpr float kButtons = 110;   // height of the buttons above the panels
constexpr float kMessages = 274;  // height of the message panel below them, with its margins
constexpr float kTall = 1300;     // the height of people, as large as they can be with both arms on the screen
constexpr float kSunk = 50;       // how far they reach below the screen, or their bare knees would end in sight

namespace {

// The height at which people are cut off below. Without a bar under the page, this is the edge of the screen. Above a bar, it is the
// lower edge of the words that are spoken, or of the page while there are none.
struct EndOfPeople : Floor {
    Handle<Node> page, words;

    float height() const override {
        constexpr float kLeastBar = 40;  // all bars of the game are higher, such as that of the back button
        Rect screen = node().rect();
        float phoneBar = screen.height * engine::Device::get().safeArea().y;
        float end = lowerEdgeOf(*page);
        if (end < screen.y + phoneBar + kLeastBar) return screen.y;
        if (!words->activeInHierarchy()) return end;

        constexpr float kMargin = 40;  // words at the end of the page are nearer to it than this
        float endOfWords = lowerEdgeOf(*words);
        bool areWordsLifted = endOfWords >= end + kMargin;  // by an open window; the people then reach down to the edge
        return areWordsLifted ? screen.y : endOfWords;
    }
};

}  // namespace

void Stage::OnCreate() {
    mPeople = Node::Create("People", &node());
    mPeople->Fill();
    auto add = [this](const char* name, float from, float to) {
        Node* made = Node::Create(name, mPeople.get());
        made->SetAnchorMin({from, 0});
        made->SetAnchorMax({to, 0});
        made->SetOffsetMin({0, -kSunk});
        made->SetOffsetMax({0, kTall - kSunk});
        auto* scene = made->AddComponent<Sim3DScene>();
        scene->SetFrame(Sim3DScene::FromKnees);
        scene->SetCatchesRays(false);
        return scene;
    };

    effects = add("effects", 0, 1);
    effects->SetActive(false);  // until there is one

    // The middle of each is about a quarter of the screen from its side.
    scene[0] = add("scene", -.365f, .915f);
    scene[1] = add("scene", .085f, 1.365f);

    AddPanelRoot = Node::Create("AddPanelRoot", &node());
    AddPanelRoot->Fill();
    AddPanelRoot->SetOffsetMin({0, kMessages});
    AddPanelRoot->SetOffsetMax({0, -kButtons});
}

void Stage::StandBehind(Node& page, Node& words) {
    auto* end = mPeople->AddComponent<EndOfPeople>();
    end->page = &page;
    end->words = &words;
}

// Without a graphics card, drawing two people takes longer than drawing a match. So they move by turns, in every other frame.
void Stage::OnFrame() {
    bool isSlow = engine::Quality::current().software;
    bool isSeen = engine::Window::isSeen();  // without a window, only a saved picture is drawn, which needs both people
    bool takeTurns = isSlow && isSeen && !scene[0]->isEmpty() && !scene[1]->isEmpty();
    for (int i = 0; i < 2; ++i) scene[i]->SetStill(takeTurns && (Clock::frameCount() + i) % 2);
}

void SkitView::Bind(Director& director, bool hideMsgPanel) {
    for (int i = 0; i < 2; ++i) director.SetPlace(i, mStage->scene[i].get());
    director.m_effScene = mStage->effects;
    director.mPanelRoot = mStage->AddPanelRoot;
    director.SetMessagePanel(*message_panel, hideMsgPanel);
    director.SetViewScaller(*node().Find("scaller"));
    mStage->StandBehind(*node().Find("scaller"), message_panel->node());

    btnText->SetColor(palette::kNothing);

    // Buttons get a dark plate, since the picture behind the story may be of any brightness.
    for (auto* button : node().GetComponentsInChildren<Button>(Node::kWithInactive))
        if (auto* plate = button->node().GetComponent<Image>()) {
            Shape shape = plate->shape();
            shape.radius = 14;
            plate->SetShape(shape);
            plate->SetColor(palette::kPlate);
        }

    EventListener::Get(btnText->node()).mOnClick = bind(&director, &Director::Tap);
    constexpr float kSteppingAside = .2f;  // seconds
    director.m_onAside = bind(this, [this](bool aside) { StepAside(aside, kSteppingAside); });
    onShown += bind(&director, &Director::Play);

    // A skit that first has the screen below point at something begins aside, or it would darken that screen for a moment.
    auto& lines = director.script().lines;
    if (!lines.empty() && lines[0].text(0) == "CL_REQ") StepAside(true, 0);
}

void SkitView::StepAside(bool aside, float seconds) {
    for (Node* part : {mStage.node(), node().Find("scaller")}) TweenAlpha::Get(*part, "Aside", 1, 0).To(aside ? 0 : 1, seconds);

    if (auto* ground = node().GetComponent<Image>()) {
        auto& fade = TweenGraphicAlpha::Get(node(), "Aside", ground->color().a, 0);
        float usualAlpha = *fade.mFrom;  // that of the ground when it first stepped aside
        fade.To(aside ? 0 : usualAlpha, seconds);
    }
}

void SkitView::AnimInEnd() {
    ViewBase::AnimInEnd();
    std::exchange(onShown, {})();  // only the first time: the skit must not begin anew
}

void OpenWhenLoaded(Palvo::Scene::Base& scene, Director& director, const Ref<HttpRequest::SSvSkitInfo>& skit) {
    constexpr bool kDone = true;
    uint32_t id = scene.uniqueProgressId();
    scene.addProgress(id);
    director.Setup(skit, bind(&scene, [&scene, id] { scene.setDoneProgress(id, kDone); }));
}

void Leave(Director& director, SkitView& view, const Base::Drama::onSendResult& send, const Callback<>& close) {
    if (director.script().skit->is_send_result != 1 || !send) return close();
    view.SendBlock(true);
    send(director, close);
}

}  // namespace Palvo::Scenes::Drama
