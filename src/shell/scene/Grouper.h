#pragma once

#include "shell/connection/Busy.h"
#include "shell/scene/Base.h"

#include <optional>
#include <vector>

namespace Palvo::Scene {

// The current screen with the windows over it, in the order in which they came, and the view of each.
class SceneGrouper : public Component {
public:
    static SceneGrouper& inst();

    Base* baseScene() const { return mBase.scene.get(); }
    Node* page() const { return mBase.view ? &mBase.view->node() : nullptr; }  // of the current screen, without its windows

    void RegisterScene(Base& scene, DaskExtensions::ViewBase& view);
    void UnregisterScene(Base& scene);
    // Keeps the dark ground of an answered window, or of a page that looks like one, until the next window or page comes, or it is
    // sure that none does. Otherwise what lies below would light up in between.
    void KeepGround(const DaskExtensions::ViewBase& answered);
    // Plays all views out; the callback comes when the last has ended, at once when there is none.
    void ExecuteAnimOuts(const Callback<>& done = {});
    DaskExtensions::ViewBase* GetPreviousView(const DaskExtensions::ViewBase& view) const;  // the one below; the page has none

    bool IsInTheGroup(const Base& scene) const { return mBase.scene.get() == &scene || IsInTheChildGroup(scene); }
    bool IsInTheGroup(const DaskExtensions::ViewBase& view) const;
    bool IsInTheChildGroup(const Base& scene) const;
    Base* FindChildScene(const String& sceneId) const;  // the first, or none
    bool IsChildSceneExist(const String& sceneId) const { return FindChildScene(sceneId); }
    void OnLateFrame() override;

private:
    struct Entry {
        Handle<Base> scene;
        Handle<DaskExtensions::ViewBase> view;
    };
    void KeepPictureDark();
    void LiftGround();
    void CountLeftView();  // called for each view that has played itself out
    void ShowBusyWhileLoading();

    Entry mBase;                   // the current screen
    std::vector<Entry> mChildren;  // the windows over it
    Handle<Node> mGround;          // the dark ground that a window has left behind
    int mQuietFrames = 0;          // for how many frames nothing has been under way; after a few, mGround goes
    Callback<> mCb;                // called when all views have played themselves out
    int nofScene2Remove = 0;       // how many views have still to play themselves out
    bool mLeaving = false;
    double mLoadsSince = 0;                 // since when the next screen loads, in unscaled seconds
    std::optional<Connection::Busy> mBusy;  // while that takes long
};

}  // namespace Palvo::Scene
