#pragma once

#include "engine/String.h"

namespace sandbox {

// Thrown to end a call with a result code and a message. The call then changes nothing.
struct Refusal {
    int code;
    String message;
};

[[noreturn]] void refuse(const char* code, const String& message);  // the code by its name in ResCode.cpp
[[noreturn]] void refuse(int code, const String& message);
[[noreturn]] void refuseUnknown();  // the call names something that doesn't exist

}  // namespace sandbox
