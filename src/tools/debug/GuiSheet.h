#pragma once

#include "engine/Callback.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Visual.h"

struct ImGuiContext;

namespace RORUR::Common {

// A sheet of Dear ImGui over the game. It takes the fingers that land on its windows and lets the others through.
// Lengths are in pixels of the window; y grows downwards.
class GuiSheet : public engine::Visual, public Typist {
public:
    static constexpr float kFontPixels = 32;  // the size of its one font, before a window scales it

    static GuiSheet* Create(Node* parent, int sortingOrder, const Callback<>& onGUI);
    // Gives the widget drawn last a node of this name, so that tests and `--press` find it.
    static void NameLastItem(const char* name);

    void OnCreate() override;
    void OnDestroy() override;
    void OnLateFrame() override;
    void Draw(engine::DrawList& list) const override;
    bool Catches(Vec2 point) const override;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;
    void OnType(const String& text) override;
    void OnKey(Key key) override;
    void OnLeave() override {}    // ImGui isn't told, and keeps its text field open
    Rect caret() const override;  // about where the text field was pressed

private:
    void MoveMouse(const PointerEvent& event);  // ImGui knows one finger, as a mouse
    Vec2 toPixels(Vec2 local) const;
    Vec2 toLocal(Vec2 pixels) const;

    Callback<> mOnGUI;
    ImGuiContext* mContext = nullptr;
    bool mIsHeld = false;
    bool mWasPressed = false;  // since the last frame, so that a finger is seen that has been lifted again by now
    bool mIsTyping = false;
    int mNamed = 0;  // how many widgets of this frame have a node by now
};

}  // namespace RORUR::Common
