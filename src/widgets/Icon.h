#pragma once

#include "engine/Callback.h"
#include "engine/ui/Graphic.h"

namespace Palvo::Common::UI {

// A small picture of one thing, with a few words or a number in its corner. A tap does what mOnClick says.
class Icon : public RawImage {
public:
    Icon();
    Callback<> mOnClick;
    bool mTouchable = true;  // while it is false, the icon takes no taps, but looks as usual

    void Load(const String& picture);     // the name of a file on the bundle host
    void SetCaption(const String& text);  // "" removes it
    void SetCaptionActive(bool shown);
    void SetEnableDraw(bool enabled);         // while it is off, the icon is dim
    void SetInteractable(bool interactable);  // while it is off, the icon is dim and takes no taps
    void SetLongPress(const Callback<>& longPress);
    void SetCursor(bool chosen) { mChosen = chosen; }  // a chosen icon has a frame

    void OnPointerClick(PointerEvent& event) override;
    void Draw(engine::DrawList& list) const override;
    bool Arranges() const override { return true; }
    void Arrange() override;

protected:
    bool takesTaps() const;
    void SetCaptionPlate(Color color);  // the ground of the caption
    bool mInteractable = true;

private:
    class Caption;
    Caption& caption();
    Handle<Caption> mCaption;
    bool mChosen = false;
};

}  // namespace Palvo::Common::UI
