#include "framework/CustomScheme.h"

#include "api/http/Connection.h"
#include "engine/Log.h"
#include "engine/Prefs.h"

namespace RORUR::Common::NativePlugin {

static constexpr const char *kKey = "RorurCustomScheme", *kDelimiter = ";";
// A link may hold the delimiter, which is therefore stored as \s, and a backslash as \b. Lists from before this rule read the
// same, since no valid link has a backslash.
static String packed(const String& url) { return url.replace("\\", "\\b").replace(kDelimiter, "\\s"); }
static String unpacked(const String& text) { return text.replace("\\s", kDelimiter).replace("\\b", "\\"); }

// Whether a link fits into a call. Nobody could ever deal with a longer one.
static bool canBeSent(const String& url) {
    constexpr size_t kLongest = 60'000;
    bool isShort = Http::encodeField(url).size() <= kLongest;
    if (!isShort) logWarning("a link of ", url.size(), " bytes is too long to be kept");
    return isShort;
}

static Array<String> gOpened;  // new links, which are not in the stored list yet
static bool gReady = false;

void CustomScheme::Open(const String& url) { gOpened.add(url); }

bool CustomScheme::AnalyzeCustomScheme() {
    Array<String> list = GetURLSchemeList();
    list.addAll(gOpened);
    Array<String> kept = list.where(canBeSent);
    if (gOpened || kept.size() < list.size()) SetURLSchemeList(kept);
    gOpened = nullptr;
    gReady = true;
    return true;
}

bool CustomScheme::IsReady() { return gReady && !gOpened; }

Array<String> CustomScheme::GetURLSchemeList() {
    auto list = Prefs::GetString(kKey).split(kDelimiter).where([](const String& url) { return !url.empty(); });
    return list.empty() ? Array<String>() : list.map(unpacked);
}

void CustomScheme::SetURLSchemeList(const Array<String>& list) {
    Prefs::SetString(kKey, String::join(kDelimiter, list.map(packed)));
}

void CustomScheme::EraseURLScheme(const String& url) {
    if (auto list = GetURLSchemeList()) SetURLSchemeList(list.where([&](const String& other) { return other != url; }));
}

String CustomScheme::FindURLScheme(const String& scheme) {
    auto list = GetURLSchemeList();
    String* found = list.find([start = scheme + "://"](const String& url) { return url.startsWith(start); });
    return found ? *found : String();
}

}  // namespace RORUR::Common::NativePlugin
