#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest::Common {
struct SSvFormationComboBase;
}  // namespace Palvo::HttpRequest::Common

// Formations, combos, tactics and game plans.
namespace Palvo::Scenes {

namespace FormationComboDetail {
struct Builder : Overlay<"FormationComboDetail"> {
    int mHeadcoachId = 0, mCurrentFormationType = -1, mCurrentTacticsId = -1;
    Ref<HttpRequest::Common::SSvFormationComboBase> mFormationComboBase;
};
}  // namespace FormationComboDetail

}  // namespace Palvo::Scenes
