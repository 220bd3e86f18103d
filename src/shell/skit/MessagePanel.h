#pragma once

#include "engine/ui/Element.h"
#include "ui/TextWithDisplaySpeed.h"

namespace Palvo::Scenes::Drama {

// The words of a skit: who speaks, what he says, and an arrow once he has finished.
class MessagePanel : public engine::Visual {
public:
    ELEMENT(Label, txtSpeaker);
    ELEMENT(TextWithDisplaySpeed, txtMessage);

    void Say(const String& speaker, const String& message);
    void OnCreate() override;
    void Draw(engine::DrawList& list) const override;

private:
    bool mIsArrowOn = false;
};

}  // namespace Palvo::Scenes::Drama
