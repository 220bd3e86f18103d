#pragma once

#include "engine/ui.h"

namespace Palvo::Scenes::HumanRsrcLineup {

// The small print below a list of what can be won; hidden without any.
class Note : public Component {
public:
    void SetContext(const String& text) {
        SetActive(!text.empty());
        mContextTxt->SetText(text);
    }

protected:
    ELEMENT(Label, mTitleTxt, text("gacha_lineup_note_title"));
    ELEMENT(Label, mContextTxt, note);
};

}  // namespace Palvo::Scenes::HumanRsrcLineup
