#pragma once

#include "engine/ui.h"

class Animator;
class GroupAlpha;

namespace DaskExtensions {

// Base of every screen's and dialog's view. It initialises once, plays an animation when it comes and when it leaves, and lies
// under a blocker while it moves or its scene has no control.
class ViewBase : public Component {
public:
    // A view that comes and goes by itself may set the states from Activating to Deactivated. This class never does.
    enum StateMachine { JustCreated, Inited, LateInited, Activating, Activated, Deactivating, Deactivated, Uninited };

    StateMachine stateMachine() const { return mStateMachine; }
    // Yes only for a view that sets these states itself.
    bool isVisible() const { return mStateMachine >= Activating && mStateMachine <= Deactivating; }
    void Init();
    void SecureInit();  // runs OnInit and LateInit, unless they have run
    void Uninit();

    void AnimIn();
    // Plays the view out. Then it calls changeSceneCb, and after that hideSceneCb.
    void AnimOut(Callback<> changeSceneCb = {}, Callback<> hideSceneCb = {});
    bool isAnimatingOut() const { return mBlockAnimOut; }
    virtual void AnimInEnd();
    virtual void AnimOutEnd();

    bool isBlockerActive() const { return mBlockAnimIn || mBlockAnimOut || mBlockScene; }
    void SendBlock(bool block);                    // for the scene that owns the view: blocks it, or no longer
    bool GetBlock() const { return mBlockScene; }  // whether that scene blocks it
    Node* CloneBlockerGo();  // makes another blocker, which lies below the view's own; the caller switches it on and destroys it

    float alpha() const;
    void CanvasLayerReorder();             // puts the view over all that were there before
    void CanvasLayerRevert();              // the next view that is raised need not lie over this one
    void ReviveHeaderFromPreviousScene();  // gives the header back to the view below

    Callback<> mBack2PreviousSceneCb;  // called by its back button
    Callback<> onInitHeader;           // called when the view plays in, and when the header is handed back to it

    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override;
    void OnDestroy() override { Uninit(); }
    bool OnMessage(const String& method, const String& argument) override;

protected:
    // Each runs once, in this order.
    virtual void OnInit() {}
    virtual void LateInit() {}
    virtual void UnLateInit() {}
    virtual void UnOnInit() {}
    virtual void Destructor() {}
    void CreateBlocker();

    StateMachine mStateMachine = JustCreated;

private:
    Node* makeBlocker();
    void applyBlocker();
    Routine CoAnimIn();
    bool canMove() const;
    bool hasLeft() const;
    void skipAnimIn();

    bool mBlockAnimIn = false, mBlockAnimOut = false, mBlockScene = false;
    Handle<Animator> mAnimator;
    Handle<GroupAlpha> mCanvasGroup;
    Handle<Node> mBlockerGo;
    Callback<> mAnimEndChangeSceneCb, mAnimEndHideSceneCb;
};

// Puts the canvas of a node over the header, and over all that were raised before.
void raiseOverWindows(Node& node);

// These are defined upstairs: the first two in shell/Header.cpp, the last one in shell/scene/Grouper.cpp.
void headerTransitionBegins();  // switches off the buttons of the header that must not be tapped while a view leaves
void headerForgetsView();       // takes the view's callback from the header's back button
ViewBase* viewBelow(const ViewBase& view);

}  // namespace DaskExtensions
