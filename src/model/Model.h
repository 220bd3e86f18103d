#pragma once

#include "engine/Callback.h"

namespace Palvo {

// What a screen, its views and the screens that it opens share and change together. Who changes it sets every field, then
// notifies once; who shows it listens: `model->Observers += bind(this, &Scene::Refresh)`.
template <class Self, class Data = Object>
class Model : public Data {
public:
    Callback<Self&> Observers;
    void NotifyObservers() { Observers(static_cast<Self&>(*this)); }
};

}  // namespace Palvo
