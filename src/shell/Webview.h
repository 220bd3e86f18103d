#pragma once

#include "engine/Callback.h"
#include "engine/String.h"

// One page at a time over the screen, from the web or from the app's documents: its text, and its links as buttons.
// Defined in dialog/Webview.cpp.
class Webview {
public:
    // A link that begins with it is a message to the game.
    static constexpr const char* kMessageScheme = "webview://";
    struct Options {
        String button_text;                   // none stands for "Close"
        Callback<String> recievePathMessage;  // gets the message without scheme and query
        Callback<String> receiveRawMessage;   // gets all of it, unless the path is asked for
    };

    // `closed` is called when the player closes the page, or once he has been told that it can't be had.
    static void Show(const String& url, const Callback<>& closed = {}, const Options& options = {});
    static void ShowNotice(const String& path);  // opens a page of the news; takes only a relative path
    static void ShowFile(const String& path, const Callback<>& closed = {}, const Options& options = {});
    static bool ShowHelp(int type, const Callback<>& closed = {});  // false: the help has no such page
    static void Hide();
    static bool isVisible();
    static String address();  // of the page that is open, or on its way
};
