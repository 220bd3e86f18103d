#pragma once

#include "engine/Callback.h"

class RawImage;
class String;

namespace engine {
class Texture;
}

// Shows a picture of the asset bundles as soon as it is there. Where it has to be waited for, the whole node stays unseen, with
// a caption or whatever else is on it, and then fades in. If there is no such picture, the image has the look that it has
// without one. `done` is called once, with the picture or none, unless another picture is asked for meanwhile.
void LoadAsync(RawImage& image, const String& name, const Callback<const Ref<engine::Texture>&>& done = {});
bool IsLoading(const RawImage& image);
// How far the image's picture has faded in. 0 while it is loading; 1 if it never comes, so that it holds nothing up.
float ArrivedShare(const RawImage& image);
// False for a picture whose owner fades in by ArrivedShare, as a whole: twice faded, it would be paler than all around it.
void SetFadesAlone(RawImage& image, bool fadesAlone);
