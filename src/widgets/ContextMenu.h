#pragma once

#include "engine/engine.h"
#include "engine/ui/Element.h"
#include "engine/ui/Visual.h"
#include "framework/scene/BackKey.h"

class LockableButton;

namespace Palvo::Scenes::Shared {

// The menu beside a card: what can be done with it. It goes when a finger comes down anywhere else, when the card moves, and by
// the back key.
class ContextMenu : public engine::Visual, RORUR::Scene::IBackKey {
public:
    struct Entry {
        String label;
        Callback<> click;
        bool isOpen = true;  // else its button is dim and can't be tapped
        String lock = "";    // why it isn't open, for a player who taps it
    };
    void Show(Node& target, const Array<Entry>& entries, const Callback<>& closed = {});
    void Hide();
    bool IsOpened() const { return mIsOpened; }
    void StayOpenAt(Node& panel) { mPanel = &panel; }       // a finger that comes down on it doesn't close the menu
    void StayAbove(Node& control) { mControl = &control; }  // the menu never covers this, which stands below its target
    LockableButton& ButtonOf(int entry) const { return *mBtns[entry]; }  // guides point at it

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override { RORUR::Scene::BackKey::Unmount(this); }
    void OnBackKey() override { Hide(); }
    bool CanBeTouched(Vec2) const override;

protected:
    virtual bool closesAt(Vec2 point) const;  // whether a finger that comes down there, beside the menu, closes it
    ELEMENT(LockableButton[4], mBtns, entry);

private:
    void Place();
    bool mIsOpened = false;
    Handle<Node> mTarget, mPanel, mControl;
    Handle<Node> mDeaf;  // takes the taps on the buttons while they fade in
    Vec3 mFrom;          // where the target was when the menu opened
    Callback<> mClosed;
};

}  // namespace Palvo::Scenes::Shared
