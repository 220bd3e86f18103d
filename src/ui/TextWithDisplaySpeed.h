#pragma once

#include "ui/TextWithIcon.h"

// A text that appears letter by letter.
class TextWithDisplaySpeed : public RORUR::Ui::TextWithIcon {
public:
    int mCharPerSecond = 40;
    bool immidiate = false;  // shows the next text at once
    bool IsFinished = false;

    void SetText(const String& text);  // begins anew
    const String& whole() const { return mWhole; }
    void Clear();
    void Finish();  // shows all of it
    void RegistFinishCb(const Callback<>& callback) { mOnFinishedCb = callback; }
    // The callback shows and hides the arrow that says to go on.
    void RegistAnimCb(const Callback<bool>& callback) { mOnAnimArrow = callback; }
    void RunAnimArrow(bool on) { mOnAnimArrow(on); }
    // The letters that are shown, each where it stands in the whole text: no word jumps to the next line while it appears.
    TextLayout said() const;
    void OnFrame() override;
    void Draw(engine::DrawList& list) const override;
    void CopyFrom(const Component& other) override;

private:
    String mWhole;
    int mOffset = 0;              // how many bytes are shown
    double mNextDisplayTime = 0;  // in unscaled time
    Callback<> mOnFinishedCb;
    Callback<bool> mOnAnimArrow;
};
