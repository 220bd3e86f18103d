/*
 * Shows three steps side by side and lets the current one stand out. Show creates the guide below
 * the given root, sets the titles and then has SetSelectBox grey out the other steps. Dress builds
 * the layout and paints all steps alike, in their bright colours.
 */
#include "shell/skit/NationalGuide.h"

#include "engine/ui.h"
#include "engine/ui/Kit.h"
#include "framework/ui/Manager.h"

namespace Palvo::Base::NationalGuide {
namespace {

constexpr int kSteps = 3;

struct Guide : Component, OwnLook {
    ELEMENT(Image[kSteps], select);  // frames the current step
    ELEMENT(Image[kSteps], bg, decoration);
    ELEMENT(Image[kSteps], icon);
    ELEMENT(Label[kSteps], title);

    void SetSelectBox(int current);
    void Dress() override;
};

// Only dims, and never brings a colour back: the current step simply keeps what Dress gave it. A
// second call with another step would leave the earlier ones grey.
void Guide::SetSelectBox(int current) {
    constexpr Color kGrey = Color::hex(0xBBBBBB);
    constexpr Color kDimmed = Color::hex(0xECECEC);

    for (int step = 0; step < kSteps; ++step) {
        select[step]->SetActive(step == current);
        if (step == current) continue;

        title[step]->SetColor(kGrey);
        bg[step]->SetTint(kDimmed);
        // Changes a copy of the shape and sets it again, so that the icon's name and size from
        // Dress survive.
        Shape sign = icon[step]->shape();
        sign.iconColor = kGrey;
        icon[step]->SetShape(sign);
    }
}

}  // namespace

void Show(const Handle<Node>& root, int step) {
    // The step is also an index into arrays of kSteps entries. A new step needs a new enum value,
    // a title, an icon and a larger kSteps.
    if (!root || step < Inauguration || step > CallPlayer) return;
    constexpr const char* kTitles[] = {"guide_inauguration", "guide_selectmanager", "guide_callplayer"};
    auto* guide =
        RORUR::Ui::Manager::Create<Guide>("Prefabs/Drama/drama_inauguration_request", {.root = root.get(), .look = Look::Panel});
    // The guide is only looked at, so taps have to reach the skit.
    guide->node().GetComponent<GroupAlpha>()->SetBlocksRays(false);
    for (int i = 0; i < kSteps; ++i) guide->title[i]->SetText(T(kTitles[i]));
    guide->SetSelectBox(step);
}

// ---- Looks

void Guide::Dress() {
    using namespace engine::kit;
    constexpr float kBelowHeader = -230;
    constexpr float kFrame = 5;
    constexpr const char* kIcons[] = {"briefcase", "black-tie", "users"};

    Node& steps = box(node());
    row(steps, {}, 2 * kFrame + 6);  // leaves 6 between two frames, which stand out on all sides
    dock(steps, {.5f, 1}, {0, kBelowHeader});
    for (int i = 0; i < kSteps; ++i) {
        Node& step = box(steps, "Step");
        room(step, {.width = 220, .height = 128});

        // The gold plate reaches kFrame beyond the navy one on all sides, so just a rim of it is
        // seen around the current step.
        put(step, select[i], bg[i]);
        plate(*select[i].node(), kGold, kRound + kFrame).Fill(-kFrame);
        plate(*bg[i].node(), kNavy).Fill();

        Node& words = column(stretched(step, "Words"), {.x = 10, .y = 14}, 6);
        put(words, icon[i], title[i]);
        sized(icon[i], 56, 56);
        paint(*icon[i].node(), kNothing, {.icon = kIcons[i], .iconShare = .8f, .iconColor = kGold}).SetCatchesRays(false);
        say(title[i], 22);
        room(*title[i].node(), {.width = 200, .height = 38});
    }
}

}  // namespace Palvo::Base::NationalGuide
