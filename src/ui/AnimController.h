#pragma once

#include "ui/ViewBase.h"

// Plays a part of a view in and out as ViewBase does the whole. Meanwhile all that the part lies in is blocked; when it
// leaves, the header goes back to the view below.
class AnimController : public DaskExtensions::ViewBase {
public:
    Handle<ViewBase> mParent;
    void AnimOut(const Callback<>& changeSceneCb = {}, const Callback<>& hideSceneCb = {});
    void OnCreate() override;
};
