#pragma once

#include "engine/Callback.h"
#include "engine/String.h"

// Pages over the screen. Those of the web open in the browser, documents of the app in a window of their own.
class Webview {
public:
    static void Show(const String& url, const Callback<>& closed = {});
    static void ShowFile(const String& path, const Callback<>& closed = {});  // below the app's documents
    static void ShowHelp(int type, const Callback<>& closed = {});            // a page of the help, if there is one
};
