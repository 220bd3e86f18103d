/*
 * Plays a story full screen. Load makes the director, then Show binds it to the view and connects
 * the buttons. The skip button and the end of the story both lead to Finish, which hands over to a
 * running tutorial or else leaves the scene.
 */
#pragma once

#include "model/AutoScheduling.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"
#include "shell/skit/Title.h"
#include "shell/skit/View.h"

#include <optional>

namespace Palvo::Scenes::Drama {

struct View : SkitView {
    ELEMENT(Title, title, top, span(.46f));
    ELEMENT(Button, btnLog, text("drama_log"), top, tile, span(.16f), icon("comments"));
    ELEMENT(Button, tglAuto, text("drama_auto_off"), top, tile, span(.16f), icon("play"));
    ELEMENT(Button, btnSkip, text("drama_skip"), top, tile, span(.16f), icon("fast-forward"));
};

// A story over the whole screen.
class Scene : public Screen<Argument, View> {
protected:
    virtual void OnStoryEnd() { Finish(); }  // not called when the story is skipped
    void ShowLog();
    void Show() override;

private:
    void Load() override;
    void SetAuto(bool on);
    std::optional<AutoScheduling::REASON> ReasonToEndRun() const;
    Routine BeginAfterRun(Callback<> begin);
    void Finish();
    Routine CoAutoScheduling() override;
    void OnBack2PreviousScene() override;
    void OnStopControl() override;
    void OnStartControl() override;
    void OnDestroyScene() override;

    Handle<Palvo::Base::Drama::Director> mDirector;
    // The last choice made through SetAuto. A window over the story stops the director without
    // changing this, so OnStartControl can restore it.
    bool mIsAuto = false;
};

}  // namespace Palvo::Scenes::Drama
