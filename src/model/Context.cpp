#include "model/Context.h"

#include "engine/Clock.h"

#include <algorithm>

namespace Palvo::Context {

static int64_t gServerSec = 0, gBootSec = 0;

int64_t serverTm() { return gServerSec ? gServerSec + Clock::bootMilliseconds() / 1000 - gBootSec : 0; }

void SetServerTm(int64_t seconds) {
    gServerSec = seconds;
    gBootSec = Clock::bootMilliseconds() / 1000;
}

int64_t GetTimeEstimate(int64_t tagTime, bool clampAt0) {
    int64_t left = tagTime - serverTm();
    return clampAt0 ? std::max<int64_t>(left, 0) : left;
}

}  // namespace Palvo::Context
