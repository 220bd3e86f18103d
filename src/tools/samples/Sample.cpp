#include "tools/samples/Sample.h"

#include "shell/scene/ScreenTable.h"
#include "tools/Unattended.h"

// The linker defines these two: the ends of the section into which SAMPLE puts each sample.
extern "C" {
extern const Palvo::Samples::Sample __start_screen_samples[], __stop_screen_samples[];
}

namespace Palvo::Samples {

Ref<Open::Builder> builderFor(std::string_view id) {
    for (auto& sample : std::span(__start_screen_samples, __stop_screen_samples))
        if (id == sample.id) return sample.make();
    for (auto& screen : Scene::allScreens())
        if (id == screen.id) return screen.newBuilder();
    return nullptr;
}

Ref<RORUR::Http::Response> awaitReply(const Ref<RORUR::Http::Request>& request) {
    using RORUR::Http::Request;
    // A request that has failed doesn't exit: it pauses, so that somebody could send it again.
    Unattended::runUntil([&] { return request->phase() == Request::Exited || request->phase() == Request::Pause; });
    if (request->phase() == Request::Exited && request->ResCode() == 0 && request->JsonResult()) return request->JsonResult();
    throw std::runtime_error(
        std::string("a sample got no reply to ") + request->GetCall().path + ": " + request->ErrMsg().c_str());
}

}  // namespace Palvo::Samples
