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

// Shares out the cards of one login among screens, in the order in which they are shown. Each card has a screen of its own, but
// all cards of passes share one, which comes where the first of them stands.
using LoginStampCards = Array<Ref<Home::SSvLoginStampResult>>;
Array<LoginStampCards> LoginStampScreens(const LoginStampCards& cards);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
