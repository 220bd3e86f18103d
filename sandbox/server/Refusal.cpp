#include "sandbox/server/Refusal.h"

#include "api/ResCode.h"

#include <stdexcept>

namespace sandbox {

void refuse(int code, const String& message) { throw Refusal{code, message}; }

void refuse(const char* code, const String& message) {
    auto known = CommonResCode::Find(code);
    if (!known) known = ResCode::Find(code);
    if (!known) throw std::invalid_argument(std::string("no result code is called ") + code);
    refuse(*known, message);
}

void refuseUnknown() { refuse("DATA_NOT_EXIST", "申し訳ありません。見つかりませんでした。"); }

}  // namespace sandbox
