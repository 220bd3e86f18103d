#pragma once

#include "scenes/home/HomeTop.h"

#include <memory>

namespace Palvo::Scenes::HomeTop {

// The reply of a job, for the routines of the home screen:
//   auto stamps = ask<LoginStampResponse>(home, LoginStampRequest::Create());
//   co_await reply(stamps);
// One that is refused ends them: what is due comes again next time.
template <class Reply>
using Given = std::shared_ptr<Ref<Reply>>;
template <class Reply>
Given<Reply> ask(Scene& home, const Ref<RORUR::Http::Request>& request, Palvo::Scene::JobOptions options = {}) {
    auto given = std::make_shared<Ref<Reply>>();
    options.onError = [&home] { home.StopEvents(); };
    if (!options.onLogicError) options.onLogicError = [&home](int) { home.StopEvents(); };
    home.AddIndependentJob(
        request, [given](Ref<Reply> reply) { *given = reply; }, options);
    return given;
}
template <class Reply>
engine::WaitFor reply(const Given<Reply>& given) {
    return until([given] { return bool(*given); });
}

}  // namespace Palvo::Scenes::HomeTop
