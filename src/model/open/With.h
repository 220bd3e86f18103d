#pragma once

#include "engine/Object.h"

// The builder of a screen that goes on with a model of this one: With<Stadium::Builder>(mModel)->ChangeScene().
template <class Builder, class Model>
Ref<Builder> With(const Ref<Model>& model) {
    auto builder = New<Builder>();
    builder->mModel = model;
    return builder;
}
