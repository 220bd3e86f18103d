/*
 * Dresses a bordered row with a silhouette and a hint, whose contents Say() fills in. By default
 * it takes its place in the layout at a fixed height; CoverPanel() lifts it out to fill its parent
 * instead.
 */
#include "widgets/EmptyPlace.h"

#include "engine/ui/Kit.h"

WIDGET(Palvo::Scenes::Shared::EmptyPlace)

namespace Palvo::Scenes::Shared {

using namespace engine::kit;

static constexpr float kHeight = 120;

void EmptyPlace::Dress() {
    constexpr float kSilhouette = 76;
    paint(row(node(), {.x = 24, .y = 10}, 20), kNavy, {.radius = kRound, .border = 2, .borderColor = faded(kSoft, .5f)});
    room(node(), {.width = 1, .height = kHeight, .minHeight = kHeight, .growX = 1, .growY = 0});
    sized(mSilhouette, kSilhouette, kSilhouette);
    mHintTxt->SetStyle(text(26, kSoft, kLeft));
}

void EmptyPlace::CoverPanel() {
    node().GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    node().Fill();
    // The panel's layout now ignores this child, so the panel itself has to keep at least 120 of
    // height for it.
    node().parent()->GetOrAddComponent<LayoutElement>()->SetMin({-1, kHeight});
}

void EmptyPlace::Say(const char* icon, const String& words) {
    paint(*mSilhouette.node(), kNothing, {.icon = icon, .iconShare = 1, .iconColor = faded(kSoft, .5f)});
    mHintTxt->SetText(words);
}

}  // namespace Palvo::Scenes::Shared
