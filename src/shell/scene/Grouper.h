#pragma once

#include "shell/scene/Base.h"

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
    // Plays all views out; the callback comes when the last has ended, at once when there is none.
    void ExecuteAnimOuts(const Callback<>& done = {});
    DaskExtensions::ViewBase* GetPreviousView(const DaskExtensions::ViewBase& view) const;

    bool IsInTheGroup(const Base& scene) const { return mBase.scene.get() == &scene || IsInTheChildGroup(scene); }
    bool IsInTheGroup(const DaskExtensions::ViewBase& view) const;
    bool IsInTheChildGroup(const Base& scene) const;
    Base* FindChildScene(const String& sceneId) const;  // the first, or none
    bool IsChildSceneExist(const String& sceneId) const { return FindChildScene(sceneId); }

private:
    struct Entry {
        Handle<Base> scene;
        Handle<DaskExtensions::ViewBase> view;
    };
    void CountLeftView();  // called for each view that has played itself out

    Entry mBase;
    std::vector<Entry> mChildren;
    Callback<> mCb;
    int nofScene2Remove = 0;  // how many views have still to play themselves out
    bool mLeaving = false;
};

}  // namespace Palvo::Scene
