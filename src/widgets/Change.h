#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"

namespace Palvo::Scenes::Shared {

// What something was, and what it becomes, on a dark strip.
class Change : public Component, public OwnLook {
public:
    // Without a caption both stand in the middle. Without `before` there is only what is new.
    void Set(const String& caption, const String& before, const String& after);
    void Dress() override;

    // Paints the golden arrow between what was and what becomes of it, for strips that show more than words.
    static Node& PaintArrow(Node& arrow);

protected:
    ELEMENT(Label, mTitle);
    ELEMENT(Label, mBefore);
    ELEMENT(Image, mArrow);
    ELEMENT(Label, mAfter);
};

}  // namespace Palvo::Scenes::Shared
