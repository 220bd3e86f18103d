#pragma once

#include "model/open/Page.h"

// Screens from launch to the title.
namespace Palvo::Scenes {

namespace GameStart {
struct Builder : Page<"GameStart"> {};
}  // namespace GameStart
namespace GDPRCheck {
struct Builder : Page<"GDPRCheck"> {};
}  // namespace GDPRCheck

namespace Maintainance {
struct Builder : Page<"Maintainance"> {};
}  // namespace Maintainance

namespace Title {
struct Builder : Page<"Title"> {};
}  // namespace Title

// The user agrees to the terms of use or not; going back is no.
namespace AgreementConfirmWindow {
struct Builder : Overlay<"AgreementConfirmWindow"> {
    String info;
    Callback<> btn_agree, btn_disagree;
};
}  // namespace AgreementConfirmWindow

}  // namespace Palvo::Scenes
