#pragma once

// A sample fills the builder of a screen that needs arguments, so that `./play --screen ID` and the test EveryScreen can
// open it. It runs after the login and outside the frame loop, so it can simply wait for the local server:
//
//     SAMPLE(TitleSetting::Builder) { builder.mResponseCache = fetch(UserProfileViewRequest::Create()); }

#include "api/Request.h"
#include "model/open/Page.h"

namespace Palvo::Samples {

// Each stands in a table that the linker puts together.
struct Sample {
    const char* id;
    Ref<Open::Builder> (*make)();
};

// The builder of the screen with this id, filled if the screen has a sample. None if there is no such screen.
Ref<Open::Builder> builderFor(std::string_view id);

Ref<RORUR::Http::Response> awaitReply(const Ref<RORUR::Http::Request>& request);  // throws when it is refused or fails

template <class Request>
Ref<typename Request::Response> fetch(const Ref<Request>& request) {
    return awaitReply(request).template as<typename Request::Response>();
}

template <class Builder, void (*fill)(Builder&)>
Ref<Open::Builder> makeFilled() {
    auto builder = New<Builder>();
    fill(*builder);
    return builder;
}

}  // namespace Palvo::Samples

// SAMPLE_ON_LINE turns __LINE__ into a number, which SAMPLE_NUMBERED then adds to its names: each file has many samples.
#define SAMPLE(Builder) SAMPLE_ON_LINE(Builder, __LINE__)
#define SAMPLE_ON_LINE(Builder, line) SAMPLE_NUMBERED(Builder, line)
#define SAMPLE_NUMBERED(Builder, n)                                                                  \
    static void fillSample##n(Builder& builder);                                                     \
    [[gnu::section("screen_samples"), gnu::used]] static const Palvo::Samples::Sample kSample##n = { \
        Builder::kSceneId, Palvo::Samples::makeFilled<Builder, fillSample##n>};                      \
    static void fillSample##n(Builder& builder)
