#pragma once

#include "api/Request.h"

namespace Palvo {

// Which career is being played: the main one, or the second, which has calls of its own.
class GameMode {
public:
    enum class Mode { KLD, DEvazad };  // the main career, and the second one

    static Mode Current() { return current; }
    static bool isMainCareer() { return current == Mode::KLD; }
    static void SetCurrentMode(Mode mode) { current = mode; }
    static void Clear() { current = Mode::KLD; }

private:
    static inline Mode current = Mode::KLD;
};

// `ByMode<XRequest>::Create(…)` sends the call of the current mode. Its reply has the same class in both.
template <class R>
struct ByMode {
    // A call with more than two fields takes them by name.
    template <class... A>
        requires(sizeof...(A) < 3)
    static Ref<R> Create(const A&... fields) {
        return queue(New<R>(fields...));
    }
    template <class Named = R>  // always R; only as a template may this stand here for a call without `Fields`
    static Ref<R> Create(const typename Named::Fields& fields) {
        return queue(New<R>(fields));
    }

private:
    static Ref<R> queue(const Ref<R>& request) {
        static_assert(
            requires { typename R::Twin; }, "its table names no twin");
        if (!GameMode::isMainCareer()) request->SendAsTwin();
        RORUR::Http::Queue(request);
        return request;
    }
};

}  // namespace Palvo
