#include "shell/skit/Interval.h"

#include "api/ByMode.h"
#include "api/Skit.h"
#include "api/User.h"
#include "model/Context.h"
#include "model/open/Skit.h"

using namespace Palvo::HttpRequest::User;

namespace Palvo::Scenes::Interval {

constexpr int kNoPhase = 0;  // has no story, even if it is among the phases that are due

void Scene::_OnStartScene() {
    attr->nextStartAnim = false;  // the picture behind stays dark until a story or the next screen has come
    if (mIsAsking || mToNextScene) return;

    Array<int> phases = Context::GetDramaPlayPhase();
    int* due = phases.find([this](int phase) { return CheckDramaPlayType(phase); });
    if (!due || *due == kNoPhase) {
        mToNextScene = true;
        return ToNextScene();
    }

    mIsAsking = true;
    int phase = *due;
    constexpr int kNoAppearPhase = 0;  // a story is asked for by its play phase alone
    AddIndependentJob(ByMode<UserDramaPlayRequest>::Create(kNoAppearPhase, phase), [this, phase](auto reply) {
        mIsAsking = false;
        Context::SetDramaPlayPhase(reply->drama_play_phase_list, reply->zizav_drama_play_phase_list);
        auto story = GetDramaArg(*reply, phase);
        if (story) story->AddScene();
        else _OnStartScene();
    });
}

Ref<Drama::Argument> Scene::GetDramaArg(const UserDramaPlayResponse& reply, int) const {
    auto skit = New<Drama::Argument>();
    skit->autostop = reply.auto_stop_type;
    if (!reply.play_drama) return skit;  // an empty one, which still tells why auto-progress ends
    skit->skit = reply.play_drama->skit;
    skit->title = reply.play_drama->title;
    skit->title_type = reply.play_drama->title_type;
    return skit;
}

}  // namespace Palvo::Scenes::Interval
