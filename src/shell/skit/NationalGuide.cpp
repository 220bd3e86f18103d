#include "shell/skit/NationalGuide.h"

#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "framework/ui/Manager.h"

namespace Palvo::Base::NationalGuide {
namespace {

struct Guide : Component, OwnLook {
    ELEMENT(Label[3], title);
    void Dress() override;
};

}  // namespace

void Show(const Handle<Node>& root, int step) {
    if (!root || step < Inauguration || step > CallPlayer) return;
    constexpr const char* kTitles[] = {"guide_inauguration", "guide_selectmanager", "guide_callplayer"};
    auto* guide =
        RORUR::Ui::Manager::Create<Guide>("Prefabs/Drama/drama_inauguration_request", {.root = root.get(), .look = Look::Panel});
    guide->node().GetComponent<GroupAlpha>()->SetBlocksRays(false);
    for (int i = 0; i < guide->title.size(); ++i) guide->title[i]->SetText(T(kTitles[i]));
    guide->title[step]->SetColor(palette::kGold);
}

// ---- Looks

void Guide::Dress() {
    using namespace engine::kit;
    constexpr float kBelowHeader = -230;
    Node& steps = dock(row(plate(box(node()), kNavy), {.x = 24, .y = 24}, 20), {.5f, 1}, {0, kBelowHeader});
    for (auto& one : title) {
        put(steps, one);
        say(one, 26, kSoft);
        room(*one.node(), {.width = 190, .height = 44});
    }
}

}  // namespace Palvo::Base::NationalGuide
