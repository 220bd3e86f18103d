#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

// The windows of the consent flow. None can be left without an answer.
namespace Palvo::Scenes {

namespace Agegate {
struct Builder : Overlay<"Agegate"> {
    String title;
    Array<String> ages;  // the first one only asks to choose
    Callback<int> chosen;
};
}  // namespace Agegate

namespace Legal {
struct Builder : Overlay<"Legal"> {
    Callback<> agreed;
};
}  // namespace Legal

namespace Optout {
struct Builder : Overlay<"Optout"> {
    Callback<> read;
};
}  // namespace Optout

}  // namespace Palvo::Scenes
