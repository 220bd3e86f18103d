/*
 * Fills in the two labels of a cell, each of which can fade in when its text is set. A cell may
 * lack the value label, and setting a value then does nothing.
 */
#include "ui/CellParts2Steps.h"

#include "engine/Format.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "ui/Tween.h"

WIDGET(CellParts2Steps)

static void fade(Node& node) { TweenAlpha::Get(node, "AlphaIn", 0, 1).PlayFromStart(); }

void CellParts2Steps::UpdateLabel(const String& label) { mLabelTxt->SetText(label); }

void CellParts2Steps::UpdateValue(const String& value, bool fadeIn) {
    if (!mValueTxt) return;
    mValueTxt->SetText(value);
    if (fadeIn) fade(mValueTxt->node());
}

void CellParts2Steps::UpdateValueOf(const String& value, const String& most) {
    // The second number gets 80% of the label's size, cut to a whole number: a size of 26 gives
    // 20.
    if (mValueTxt) mValueTxt->SetText(Format::text("{0}<size={1}>/{2}</size>", value, int(mValueTxt->style().size * .8f), most));
}

void CellParts2Steps::PutOnDark() {
    engine::kit::plate(node(), palette::kNavy);
    mLabelTxt->SetColor(palette::kSoft);
    mValueTxt->SetColor(palette::kWhite);
}

void CellParts2Steps::UpdateView(const String& label, const String& value, bool fadeIn) {
    UpdateLabel(label);
    UpdateValue(value, fadeIn);
    if (fadeIn) fade(mLabelTxt->node());
}
