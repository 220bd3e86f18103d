#include "scenes/gacha/Tutorial.h"

#include "engine/Node.h"
#include "ui/PickUp.h"

#include <memory>

namespace Palvo::Scenes::Gacha {

Routine LeadTo(Node* target, Callback<>* onClick) {
    Handle<Util::UI::Pointer> pointer = Util::UI::PickUpObject(*target);
    Util::UI::YieldFullScreenButtonsTo(*pointer);
    auto isTapped = std::make_shared<bool>();
    *onClick += unbound([isTapped, pointer] {
        if (!*isTapped && pointer) pointer->Release();
        *isTapped = true;
    });
    co_await until([isTapped] { return *isTapped; });
}

}  // namespace Palvo::Scenes::Gacha
