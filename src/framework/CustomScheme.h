#pragma once

#include "engine/Array.h"
#include "engine/String.h"

namespace RORUR::Common::NativePlugin {

// The links with which the game was opened. Each is kept until somebody has dealt with it.
class CustomScheme {
public:
    static void Open(const String& url);  // takes a new link, which AnalyzeCustomScheme() then puts into the stored list
    static bool AnalyzeCustomScheme();    // true once all links are in the list
    static bool IsReady();                // whether the list has all links

    static Array<String> GetURLSchemeList();  // none when no link has come
    static void SetURLSchemeList(const Array<String>& list);
    static void EraseURLScheme(const String& url);
    static String FindURLScheme(const String& scheme);  // the first link of that scheme, or none
};

}  // namespace RORUR::Common::NativePlugin
