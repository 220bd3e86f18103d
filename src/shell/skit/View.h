#pragma once

#include "engine/ui.h"
#include "shell/scene/Base.h"
#include "shell/skit/Director.h"
#include "shell/skit/MessagePanel.h"

namespace Palvo::Scenes::Drama {

// From back to front: effects, two people (the first stands on the left), and pictures and panels.
class Stage : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;
    void StandBehind(Node& page, Node& words);  // cuts the people off where the page ends, or the words on it
    Handle<Base::Sim3D::Sim3DScene> effects;
    Handle<Base::Sim3D::Sim3DScene> scene[2];  // one for each of the people
    Handle<Node> AddPanelRoot;                 // holds pictures and panels

private:
    Handle<Node> mPeople;
};

// What the views of all skits have. A tap anywhere goes on.
struct SkitView : DaskExtensions::ViewBase {
    ELEMENT(Stage, mStage, behind);
    ELEMENT(Image, btnText, behind);                          // unseen; takes the taps
    ELEMENT(MessagePanel, message_panel, bottom, tall(224));  // has room for three lines of the largest letters

    void Bind(Base::Drama::Director& director, bool hideMsgPanel = false);  // the skit begins once the view has come in
    void StepAside(bool aside, float seconds);                              // lets the player see what the screen below points at
    Callback<> onShown, onHidden;
    void AnimInEnd() override;
    void Destructor() override { onHidden(); }
};

// Lets the director load this skit, and the scene open once that is done.
void OpenWhenLoaded(Palvo::Scene::Base& scene, Base::Drama::Director& director, const Ref<HttpRequest::SSvSkitInfo>& skit);

// Makes the director of a scene, which opens once its skit is loaded.
template <class D = Base::Drama::Director>
D* DirectorOf(Palvo::Scene::Base& scene, const Ref<HttpRequest::SSvSkitInfo>& skit) {
    D* made = Node::Create("Director", scene.parentTransform.get())->AddComponent<D>();
    OpenWhenLoaded(scene, *made, skit);
    return made;
}

// Ends a skit: tells the server what it has led to, if the server wants that, and closes. Nobody can tap meanwhile.
void Leave(Base::Drama::Director& director, SkitView& view, const Base::Drama::onSendResult& send, const Callback<>& close);

}  // namespace Palvo::Scenes::Drama
