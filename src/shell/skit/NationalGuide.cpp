#include "shell/skit/NationalGuide.h"

#include "engine/ui.h"
#include "framework/ui/Manager.h"

namespace Palvo::Base::NationalGuide {
namespace {

struct Guide : Component {
    ELEMENT(Toggle[3], select, span(.33f));
};

}  // namespace

void Show(const Handle<Node>& root, int step) {
    if (!root || step < Inauguration || step > CallPlayer) return;
    constexpr const char* kTitles[] = {"guide_inauguration", "guide_selectmanager", "guide_callplayer"};
    auto* guide =
        RORUR::Ui::Manager::Create<Guide>("Prefabs/Drama/drama_inauguration_request", {.root = root.get(), .look = Look::Panel});
    guide->node().GetComponent<GroupAlpha>()->SetBlocksRays(false);
    Node& box = *guide->node().Find("scaller");
    box.SetPivot({.5f, 1});
    box.SetAnchorMin({.5f, 1});
    box.SetAnchorMax({.5f, 1});
    box.SetAnchoredPosition({0, 0});
    for (int i = 0; i < guide->select.size(); ++i) {
        guide->select[i]->SetText(T(kTitles[i]));
        guide->select[i]->SetIsOn(i == step);
    }
}

}  // namespace Palvo::Base::NationalGuide
