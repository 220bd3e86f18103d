/*
 * Counts the calls still due; each callback keeps its Gathering alive.
 */
#include "common/Gathering.h"

Callback<> Gathering::expectOne() {
    ++mLeft;
    return unbound([self = Ref<Gathering>(this)] { self->done(); });
}

void Gathering::done() {
    if (--mLeft == 0) mAll();
}
