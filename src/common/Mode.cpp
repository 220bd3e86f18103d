#include "common/Mode.h"

namespace RORUR::Common {

void ModeBase::change() {
    while (previous_ != current_) {
        term();
        if (current_ == -1) break;
        previous_ = current_;
        if (auto init = table_.rows[current_].init) init(owner_);
    }
}

void ModeBase::proc() {
    change();
    if (current_ == -1) return;
    if (auto proc = table_.rows[current_].proc) proc(owner_);
}

void ModeBase::term() {
    if (previous_ == -1) return;
    auto term = table_.rows[previous_].term;
    if (term) term(owner_);
    previous_ = -1;
}

String ModeBase::getName(int state) const {
    return uint32_t(state) < uint32_t(table_.count) ? String(table_.rows[state].name) : String();
}

}  // namespace RORUR::Common
