#pragma once

#include <cstdint>

// What the whole game shares. Its further parts stand on the floors that need them.
namespace Palvo::Context {

// The server's time in seconds; it runs on by itself between replies, whatever the device's wall clock does.
int64_t serverTm();
void SetServerTm(int64_t seconds);
int64_t GetTimeEstimate(int64_t tagTime, bool clampAt0 = true);   // seconds left until then

}  // namespace Palvo::Context
