#include "shell/skit/NationalGuide.h"

#include "engine/ui.h"
#include "framework/ui/Manager.h"

namespace Palvo::Base::NationalGuide {
namespace {

constexpr Color kRest = Color::hex(0xBBBBBB);

struct Guide : Component {
    ELEMENT(Label[3], title);
};

}  // namespace

void Show(const Handle<Node>& root, int step) {
    if (!root || step < Inauguration || step > CallPlayer) return;
    constexpr const char* kTitles[] = {"guide_inauguration", "guide_selectmanager", "guide_callplayer"};
    auto* guide = RORUR::Ui::Manager::Create<Guide>("Prefabs/Drama/drama_inauguration_request", {.root = root.get(), .look = Look::Panel});
    for (int i = 0; i < guide->title.size(); ++i) {
        guide->title[i]->SetText(T(kTitles[i]));
        if (i != step) guide->title[i]->SetColor(kRest);
    }
}

}  // namespace Palvo::Base::NationalGuide
