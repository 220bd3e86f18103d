#pragma once

#include "engine/Node.h"

namespace RORUR::Common {

// Base of the resident managers: the first instance stays, also when another scene is loaded; a later one takes its
// whole node with it.
template <class T>
class Singleton : public Component {
public:
    static T* Instance() { return instance.get(); }

    void OnCreate() final {
        if (instance) {
            node().SetActive(false);  // at once, since Destroy() waits for the end of the frame
            node().Destroy();
            return;
        }
        instance = static_cast<T*>(this);
        OnSingletonAwake();
        node().KeepOnLoad();
    }
    void OnDestroy() final {
        if (instance.get() != this) return;
        instance = nullptr;
        OnSingletonDestroy();
    }

protected:
    virtual void OnSingletonAwake() {}
    virtual void OnSingletonDestroy() {}

private:
    static inline Handle<T> instance;
};

}  // namespace RORUR::Common

namespace Palvo {

// Keeps the root that it stands on, with all below it, when another scene is loaded.
class DontDestroy : public RORUR::Common::Singleton<DontDestroy> {};

}  // namespace Palvo
