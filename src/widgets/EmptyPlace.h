#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"

namespace Palvo::Scenes::Shared {

// The place of something that the user has still to choose: the silhouette of what belongs there, and what he is to do.
class EmptyPlace : public Component, public OwnLook {
public:
    void Say(const char* icon, const String& words);
    void CoverPanel();  // lies over the panel that it is in, until that has something to show
    void Dress() override;

protected:
    ELEMENT(Image, mSilhouette);
    ELEMENT(Label, mHintTxt);
};

}  // namespace Palvo::Scenes::Shared
