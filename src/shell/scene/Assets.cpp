// What a screen loads before it opens, and leaves behind.
#include "framework/ab/Manager.h"
#include "framework/sound/BGM.h"
#include "shell/scene/Base.h"

namespace Palvo::Scene {

uint32_t Base::AddJob(const String& abName, OnLoaded doneCb) {
    uint32_t id = uniqueProgressId();
    addProgress(id);
    RORUR::Ab::Manager::Load(
        RORUR::Ab::Manager::GetData(abName), unbound([self = Ref<Base>(this), id, abName, doneCb](Ref<RORUR::Ab::Data>) {
            self->setDoneProgress(id, true);
            if (doneCb && !self->isGone()) doneCb(abName);
        }));
    return id;
}

uint32_t Base::AddJobLoadSe(const String& abName, OnLoaded doneCb) { return AddJob(abName + ".cue", std::move(doneCb)); }

void Base::AddJobLoadBgmNPlay(const String& abName, OnLoaded doneCb) {
    auto left = std::make_shared<int>(2);
    auto loaded = [left, abName, doneCb](String name) {
        if (--*left) return;
        RORUR::Sound::BGM::Player::Play(abName);
        if (doneCb) doneCb(name);
    };
    AddJob(abName + ".cue", loaded);
    AddJob(abName + ".wave", loaded);
}

void Base::OnNextScene() { RORUR::Ab::Manager::UnloadAll(); }

}  // namespace Palvo::Scene
