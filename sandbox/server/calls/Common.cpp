#include "api/Common.h"

#include "sandbox/server/Answers.h"

using namespace Palvo::HttpRequest::Common;

namespace sandbox {

static void answer(World& world, const LoginAppRequest& request, LoginAppResponse& reply) {
}

ANSWERS(Common)

}  // namespace sandbox
