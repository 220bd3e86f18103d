/*
 * Guards the opening of the box page.
 */
#include "model/open/Gacha.h"

#include "api/Gacha.h"

namespace Palvo::Scenes {

// Null gacha data also opens nothing, without telling the caller.
void BoxTop::Builder::ChangeScene() {
    if (mGachaData && mGachaData->is_box) Page::ChangeScene();
}

}  // namespace Palvo::Scenes
