#pragma once

#include "engine/String.h"

// Settings by name: numbers and texts. They save themselves, each time to two files, so that one may be lost.
class Prefs {
public:
    static int GetInt(const String& key, int ifMissing = 0);
    static String GetString(const String& key, const String& ifMissing = "");
    static float GetFloat(const String& key, float ifMissing = 0);
    static bool HasKey(const String& key);
    static void SetInt(const String& key, int value);
    static void SetString(const String& key, const String& value);
    static void SetFloat(const String& key, float value);
    static void DeleteKey(const String& key);
    static void DeleteAll();
    static bool Save();           // writes them now, if anything has changed; false when neither file can be written
    static void saveSometimes();  // called by the frame loop
};
