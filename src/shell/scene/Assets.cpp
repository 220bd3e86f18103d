// Sounds that a screen loads before it opens, and the bundles that it leaves behind.
#include "framework/ab/Manager.h"
#include "framework/sound/BGM.h"
#include "shell/scene/Base.h"

namespace Palvo::Scene {

uint32_t Base::AddJobLoadSe(const String& abName, const Callback<>& onLoaded) { return AddJob(abName + ".cue", onLoaded); }

void Base::AddJobLoadBgmNPlay(const String& abName, const Callback<>& onLoaded) {
    auto loaded = bind(this, [left = std::make_shared<int>(2), abName, onLoaded] {
        if (--*left) return;
        RORUR::Sound::BGM::Player::Play(abName);
        onLoaded();
    });
    AddJob(abName + ".cue", loaded);
    AddJob(abName + ".wave", loaded);
}

void Base::OnNextScene() { RORUR::Ab::Manager::UnloadAll(); }

}  // namespace Palvo::Scene
