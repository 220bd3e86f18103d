#pragma once

#include "engine/Array.h"

namespace Palvo::HttpRequest {
namespace Home {
struct SSvLoginStampResult;
}

inline namespace SSvExt {

// The kind of screen that shows a login bonus.
enum class LoginStampKind { Normal, Event, Pass };
LoginStampKind LoginStampKindOf(const Home::SSvLoginStampResult& card);

// The cards of one login by screens, in the order in which they are shown: those of passes share one, at the place of the
// first of them.
using LoginStampCards = Array<Ref<Home::SSvLoginStampResult>>;
Array<LoginStampCards> LoginStampScreens(const LoginStampCards& cards);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
