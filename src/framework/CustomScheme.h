#pragma once

#include "engine/Array.h"
#include "engine/String.h"

namespace RORUR::Common::NativePlugin {

// The links with which the game was opened. Each is kept until somebody has dealt with it.
class CustomScheme {
public:
    static void Open(const String& url);  // lets the system open it
    static bool AnalyzeCustomScheme();    // puts new links into the stored list; true once all are there
    static bool IsReady();                // whether the list has all links

    static Array<String> GetURLSchemeList();  // none when no link has come
    static void SetURLSchemeList(const Array<String>& list);
    static void EraseURLScheme(const String& url);
    static String FindURLScheme(const String& scheme);  // the first link of that scheme, or none
};

}  // namespace RORUR::Common::NativePlugin
