#pragma once

#include "engine/ui/Element.h"

class Label;

// A name and its value in one line, such as a player's salary.
class CellParts2Steps : public Component {
public:
    void UpdateLabel(const String& label);
    void UpdateValue(const String& value, bool fadeIn = false);
    void UpdateValueOf(const String& value, const String& most);  // "12/50", with the second in smaller type
    void PutOnDark();  // gives it a dark ground, for values in colours that can't be read on white
    void UpdateView(const String& label, const String& value, bool fadeIn = false);

protected:
    ELEMENT(Label, mLabelTxt, say(""));
    ELEMENT(Label, mValueTxt);
};
