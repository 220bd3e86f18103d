#include "common/Mode.h"

#include <utility>

namespace RORUR::Common {

void ModeBase::change() {
    while (previous_ != current_) {
        if (previous_ != -1) {
            term();  // its handler may call set() or even init(), so the loop looks again at both
            continue;
        }
        previous_ = current_;
        if (auto init = table_.rows[current_].init) init(owner_);
    }
}

void ModeBase::proc() {
    change();
    if (current_ == -1) return;  // the owner has set State(-1), which is no state at all
    if (auto proc = table_.rows[current_].proc) proc(owner_);
}

void ModeBase::term() {
    if (previous_ == -1) return;
    int left = std::exchange(previous_, -1);
    if (auto term = table_.rows[left].term) term(owner_);
}

String ModeBase::getName(int state) const {
    return uint32_t(state) < uint32_t(table_.count) ? String(table_.rows[state].name) : String();
}

}  // namespace RORUR::Common
