#pragma once

#include "engine/Callback.h"
#include "engine/Map.h"
#include "engine/T.h"

namespace RORUR::Text {

// The texts of the game in its language, by key: what stands behind `T("key", …)`. A stored text may hold
//   {0}, {1:N0}    an argument
//   [arg 0]        the same; it stays as it is when there is no such argument
//   [key other]    another text, as it is stored
//   [sys name]     a text that the running game has set with SetSystemData
//   [icon coin]    a custom keyword, with the tag "icon" and the key "coin": a callback replaces it, while one is set
class Manager {
public:
    // Gets the whole text, begin and length of a keyword in it, and the keyword's tag and key. Returns the whole new text.
    using OnCustomKeywordDelegate = Query<String, String, int, int, String, String>;

    static void Initialize(const String& customTag);  // the tags of custom keywords, with "|" between them
    static void Terminate();
    static bool IsSetup();  // whether it has texts
    static String CustomTag();
    static void SetCustomTag(const String& customTag);
    static void SetOnCustomKeyword(const OnCustomKeywordDelegate& callback);

    static String GetTextOriginal(const String& key);  // the text as it is stored
    static String Process(const String& text);         // fills in a text that is not stored, as T does with a stored one
    static bool Exists(const String& key);
    static const Map<String, String>& GetTextDic();

    static void AddJson(std::string_view jsonText);  // an object of texts, which replace older texts with the same key
    static void SetJson(std::string_view jsonData);
    static void Clear();

    static void SetSystemData(const String& key, const String& text);
    static void RemoveSystemData(const String& key);
    static String GetSystemData(const String& key);
    static void ClearSystem();
};

}  // namespace RORUR::Text
