#include "scenes/gacha/Tutorial.h"

#include "engine/Node.h"
#include "ui/PickUp.h"

#include <memory>

namespace Palvo::Scenes::Gacha {

Routine LeadTo(Node* target, Callback<>* onClick) {
    Handle<Util::UI::Pointer> pointer = Util::UI::PickUpObject(*target);
    Util::UI::YieldFullScreenButtonsTo(*pointer);  // or an unseen button of the tutorial would take the tap

    // Shared, since the callback stays on the target when this routine is over.
    auto isTapped = std::make_shared<bool>();
    *onClick += unbound([isTapped, pointer] {
        if (!*isTapped && pointer) pointer->Release();
        *isTapped = true;
    });
    co_await until([isTapped] { return *isTapped; });
}

}  // namespace Palvo::Scenes::Gacha
