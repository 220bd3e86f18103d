#pragma once

#include "engine/ui.h"
#include "framework/ui/Manager.h"
#include "shell/Header.h"
#include "shell/scene/Base.h"
#include "shell/scene/ScreenTable.h"

namespace Palvo::Scene {

// What a screen's last line says of it, where it differs from the usual.
struct ScreenSettings {
    const char* path;                       // the engine keeps the layout of its view by this name; no such file exists
    Header::Facilities tab = Header::None;  // the facility that it belongs to; a window with one lies below the header
    Header::Top top = Header::EmblemWzHeader;
    bool footer = true;        // the facilities are shown below
    bool menu = true;          // the global menu can be opened over it
    bool players = false;      // the players of the star challenge can be looked at from the header
    bool tabs = true;          // false: the facilities are seen but switched off
    bool canTopUp = true;      // false: energy and CP can't be topped up from the header
    bool hidesHeader = false;  // a window below which the header fades out until it closes
    Look look = Look::Page;
    RORUR::Ui::Layer layer = RORUR::Ui::Layer::UI;
    bool back = true;                             // the back key and the header's back button leave it
    bool backButton = true;                       // false: the header has no back button, but the key works
    bool leadsHome = false;                       // where no page lies behind the screen, its back button leads home
    se_sys backSound = se_sys::SE_SYSTEM_CANCEL;  // of the back key
};

// The part of a screen that doesn't depend on its classes.
class ScreenBase : public Base {
protected:
    virtual void Load() {}                    // sends what must be there before the screen opens
    virtual void Show() {}                    // fills the elements; once, however often a window closes above it
    virtual void Options(ScreenSettings&) {}  // changes what depends on the builder
    virtual DaskExtensions::ViewBase* makeView(const ScreenSettings& settings) = 0;
    virtual void take(const Ref<Object>& builder) = 0;  // makes it mBuilder, if it is of this screen's class

    void Close() { Back2PreviousScene(); }
    // Closes a window: plays it out, hands the result to the screen below, then calls back. Only the first call counts. With a
    // result or a callback, another window may follow, so the screen below stays dark until it is there.
    void CloseWith(const Box& result, const Callback<>& then = {});
    static constexpr std::nullptr_t kNoResult = nullptr;

    void OnInitScene() override;
    void _OnStartScene() override;
    void OnDestroyScene() override;
    void ReceiveArgument(const String& prevSceneId, const Box& arg) override;
    DaskExtensions::ViewBase* mainView() const override { return mMainView.get(); }

    bool mLeadsOn = true;  // false once the user has given an answer that no window or page follows, such as "Cancel"

private:
    void prepareHeader(const ScreenSettings& settings);
    void offerWayOut(const ScreenSettings& settings);
    Handle<DaskExtensions::ViewBase> mMainView;
    Handle<Node> mWayOut;  // the button that offerWayOut() has laid over a screen that doesn't work
    bool mHidesHeader = false;
};

// What each screen derives from, with its own builder and view. A handler that is called after the screen has closed ends
// silently when it uses mView.
template <class Builder, class View>
class Screen : public ScreenBase {
protected:
    Ref<Builder> mBuilder = New<Builder>();
    Handle<View> mView;

private:
    DaskExtensions::ViewBase* makeView(const ScreenSettings& s) final {
        mView = RORUR::Ui::Manager::Create<View>(s.path, {.group = sceneId->name, .layer = s.layer, .look = s.look});
        return mView.get();
    }
    void take(const Ref<Object>& builder) final {
        if (auto mine = builder.template as<Builder>()) mBuilder = mine;
    }
};

}  // namespace Palvo::Scene

using Palvo::Scene::Screen;

// SCREEN("Prefabs/Home/user_title_list", .tab = …): the last line of a screen's file. Its classes are Builder and Scene.
//
// It adds a row to two tables, which the linker puts together from all files: the scene manager makes scenes by the first one,
// and allScreens() gives the second one to tools and tests.
#define SCREEN(...)                                                                                                             \
    static constexpr Palvo::Scene::ScreenSettings kScreenSettings = {.path = __VA_ARGS__};                                      \
    SCENE_CLASS(kSceneClass) = {Builder::kSceneId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }, &kScreenSettings}; \
    [[gnu::section("screen_entries"), gnu::used]] static const Palvo::Scene::ScreenEntry kScreenEntry = {                       \
        Builder::kSceneId, __FILE__, &kScreenSettings, []() -> Ref<Palvo::Open::Builder> { return New<Builder>(); }};
