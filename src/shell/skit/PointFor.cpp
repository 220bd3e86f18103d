#include "shell/skit/PointFor.h"

#include "shell/skit/Director.h"
#include "ui/PickUp.h"
#include "ui/Waits.h"

void Palvo::Base::Drama::PointFor(Director& director, Node* target) {
    constexpr float kPointing = 2;
    if (!target || !target->activeInHierarchy()) return director.CLRequestDone();
    auto* pointer = Util::UI::PointAt(*target);
    Callback<> done = bind(&director, &Director::CLRequestDone);
    DaskExtensions::After(*pointer, seconds(kPointing), bind(pointer, [pointer, done] {
        pointer->Release();
        done();
    }));
}
