/*
 * Answers the check for Sign in with Apple with an untouched, default reply.
 */
#include "api/SignInWithApple.h"

#include "sandbox/server/Answers.h"

using namespace Palvo::HttpRequest::SignInWithApple;

namespace sandbox {

static void answer(World&, const CheckSignInWithAppleRequest&, CheckSignInWithAppleResponse&) {}

ANSWERS(SignInWithApple)

}  // namespace sandbox
