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

struct NameRefusal {
    const char* codeOfBlank = "DATA_NOT_EXIST";
    const char* codeOfMarkup = "DATA_NOT_EXIST";
    String messageOfBlank = "名前を入力してください。";
};
// Refuses a name that a user has typed if it is nothing but blanks, or holds markup, which would be obeyed wherever it is shown.
void checkName(const String& name, const NameRefusal& refusal = {});

}  // namespace sandbox
