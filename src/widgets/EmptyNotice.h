#pragma once

#include "engine/ui.h"
#include "engine/ui/Kit.h"

namespace Palvo::Scenes::Shared {

// Stands in the place of a page's list while that is empty, for lists whose words for it change with the tab.
struct EmptyNotice : Component, OwnLook {
    ELEMENT(Label, mText);

    void StandIn(ListView& list, const String& text) {
        mText->SetText(text);
        SetActive(list.count() == 0);
        list.SetActive(list.count() > 0);
    }

    void Dress() override {
        using namespace engine::kit;
        room(row(plate(node(), faded(kNight, .35f)), {.x = kMargin, .y = kMargin}),
            {.width = 1, .height = 240, .growX = 1, .growY = 1});
        mText->SetStyle(text(28, kSoft, kCenter));
    }
};

}  // namespace Palvo::Scenes::Shared
