#pragma once

#include "engine/Object.h"

// Makes the builder of another screen and gives it the caller's model: With<Stadium::Builder>(mModel)->ChangeScene().
template <class Builder, class Model>
Ref<Builder> With(const Ref<Model>& model) {
    auto builder = New<Builder>();
    builder->mModel = model;
    return builder;
}
