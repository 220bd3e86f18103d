/*
 * Gives each module its own log switch: the module's type as the template argument makes a
 * separate Enabled, and nothing is logged unless both this and RORUR_DEBUG_LOG are set.
 */
#pragma once

#include "engine/Log.h"

namespace RORUR::Common {

#ifdef RORUR_DEBUG_LOG
inline constexpr bool kDebugLog = true;
#else
inline constexpr bool kDebugLog = false;
#endif

// The log switch of one module: `struct Verbose : RORUR::Common::Verbose<Verbose> {};`
template <class Module>
struct Verbose {
    static inline bool Enabled = false;

    // The arguments are evaluated even when nothing is logged.
    template <class... A>
    static void Log(const A&... parts) { if (kDebugLog && Enabled) logInfo(parts...); }
    template <class... A>
    static void LogWarning(const A&... parts) { if (kDebugLog && Enabled) logWarning(parts...); }
    template <class... A>
    static void LogError(const A&... parts) { if (kDebugLog && Enabled) logError(parts...); }
};

}  // namespace RORUR::Common
