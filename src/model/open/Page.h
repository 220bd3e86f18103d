#pragma once

#include "engine/Callback.h"
#include "engine/Object.h"
#include "engine/String.h"

#include <algorithm>

namespace RORUR::Scene {
class ITransition;
}

namespace Palvo::Open {

// What a screen is opened with. Fill it, then ChangeScene() or AddScene(); going back gives the screen the same builder again.
class Builder : public Object {
public:
    virtual const char* sceneId() const = 0;
    virtual bool isOverlay() const = 0;
    // What plays while the screens change; none is the usual one.
    virtual RORUR::Scene::ITransition* transition() const { return nullptr; }

    virtual void ChangeScene();  // with a way back
    void ChangeSceneNoReturn();
    void AddScene();  // over the current screen
};

// A text that a template can have as an argument: Page<"HomeTop">.
template <size_t N>
struct Id {
    constexpr Id(const char (&text)[N]) { std::copy_n(text, N, id); }
    char id[N];
};

}  // namespace Palvo::Open

// For a button: a tap opens this builder's screen.
template <class Builder>
Callback<> opens() {
    return [] {
        auto builder = New<Builder>();
        if (builder->isOverlay()) builder->AddScene();
        else builder->ChangeScene();
    };
}

// `struct Builder : Page<"GlobalMenu.UserInfo"> { … };` opens the screen that has this id.
template <Palvo::Open::Id id>
struct Page : Palvo::Open::Builder {
    static constexpr const char* kSceneId = id.id;
    const char* sceneId() const override { return id.id; }
    bool isOverlay() const override { return false; }
};

// The same for a window that lies over another screen.
template <Palvo::Open::Id id>
struct Overlay : Palvo::Open::Builder {
    static constexpr const char* kSceneId = id.id;
    const char* sceneId() const override { return id.id; }
    bool isOverlay() const override { return true; }
};
