#pragma once

#include "engine/String.h"

// Settings by name, whole numbers and texts. Kept in one file, which is written by itself and never torn.
class Prefs {
public:
    static int GetInt(const String& key, int missing = 0);
    static String GetString(const String& key, const String& missing = "");
    static float GetFloat(const String& key, float missing = 0);
    static bool HasKey(const String& key);
    static void SetInt(const String& key, int value);
    static void SetString(const String& key, const String& value);
    static void SetFloat(const String& key, float value);
    static void DeleteKey(const String& key);
    static void DeleteAll();
    static void Save();           // now, if anything changed
    static void saveSometimes();  // by the frame loop
};
