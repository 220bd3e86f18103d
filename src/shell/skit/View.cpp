#include "shell/skit/View.h"

#include "api/Skit.h"
#include "engine/Draw.h"
#include "ui/EventListener.h"

WIDGET(Palvo::Scenes::Drama::Stage)

namespace Palvo::Scenes::Drama {

using Base::Drama::Director;

constexpr float kButtons = 110, kMessages = 330;          // what they take of the screen

void Stage::OnCreate() {
    for (int i = 0; i < 2; ++i) {
        place[i] = Node::Create("place", &node());
        place[i]->SetAnchorMin({.27f + .46f * float(i), 0});
        place[i]->SetAnchorMax({.27f + .46f * float(i), 0});
        place[i]->SetPivot({.5f, 0});
        place[i]->SetAnchoredPosition({0, 0});
        place[i]->SetSizeDelta({10, 10});
    }
    AddPanelRoot = Node::Create("AddPanelRoot", &node());
    AddPanelRoot->Fill();
    AddPanelRoot->SetOffsetMin({0, kMessages});
    AddPanelRoot->SetOffsetMax({0, -kButtons});
}

void Stage::Draw(engine::DrawList& list) const { list.fill(node().rect(), shade); }

void SkitView::Bind(Director& director, bool hideMsgPanel) {
    for (int i = 0; i < 2; ++i) director.SetPlace(i, mStage->place[i].get());
    director.mPanelRoot = mStage->AddPanelRoot;
    director.SetMessagePanel(*message_panel, hideMsgPanel);
    director.SetViewScaller(*node().Find("scaller"));
    btnText->SetColor({0, 0, 0, 0});
    EventListener::Get(btnText->node()).mOnClick = bind(&director, &Director::Tap);
    onShown += bind(&director, &Director::Play);
}

void SkitView::AnimInEnd() {
    ViewBase::AnimInEnd();
    std::exchange(onShown, {})();
}

void OpenWhenLoaded(Palvo::Scene::Base& scene, Director& director, const Ref<HttpRequest::SSvSkitInfo>& skit) {
    uint32_t id = scene.uniqueProgressId();
    scene.addProgress(id);
    director.Setup(skit, bind(&scene, [&scene, id] { scene.setDoneProgress(id, true); }));
}

void Leave(Director& director, SkitView& view, const Base::Drama::onSendResult& send, const Callback<>& close) {
    if (director.script().skit->is_send_result != 1 || !send) return close();
    view.SendBlock(true);
    send(director, close);
}

}  // namespace Palvo::Scenes::Drama
