#include "engine/Prefs.h"

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Map.h"

#include <cmath>

namespace {

struct Store {
    Map<String, String> values;  // a letter for the kind, then the value
    bool changed = false;
    double savedAt = 0;

    Store() {
        auto text = files::read(path());
        if (!text) return;
        for (auto& line : String(*text).split("\n")) {
            int tab = line.indexOf("\t");
            if (tab > 0) values[unescape(line.view().substr(0, size_t(tab)))] = unescape(line.view().substr(size_t(tab) + 1));
        }
    }

    static std::string path() { return files::configFolder() + "/preferences"; }

    static String escape(std::string_view text) {
        std::string out;
        for (char c : text) {
            if (c == '\\') out += "\\\\";
            else if (c == '\n') out += "\\n";
            else if (c == '\t') out += "\\t";
            else out += c;
        }
        return out;
    }

    static String unescape(std::string_view text) {
        std::string out;
        for (size_t i = 0; i < text.size(); ++i) {
            if (text[i] != '\\' || i + 1 == text.size()) out += text[i];
            else out += text[++i] == 'n' ? '\n' : text[i] == 't' ? '\t' : text[i];
        }
        return out;
    }

    void save() {
        std::string text;
        for (auto& [key, value] : values) text += (escape(key) + "\t" + escape(value) + "\n").view();
        changed = !files::write(path(), text);
        savedAt = Clock::realTime();
    }
};

Store& store() {
    static Store one;
    return one;
}

String read(const String& key, char kind) {
    String* value = store().values.find(key);
    return value && value->startsWith(std::string_view(&kind, 1)) ? value->substr(1) : String();
}

void put(const String& key, char kind, std::string_view text) {
    String value = String(std::string_view(&kind, 1)) + text;
    String& now = store().values[key];
    if (now == value) return;
    now = value;
    store().changed = true;
}

}  // namespace

int Prefs::GetInt(const String& key, int missing) {
    auto value = Format::toWhole(read(key, 'i'));
    return value ? int(*value) : missing;
}

String Prefs::GetString(const String& key, const String& missing) {
    String value = read(key, 's');
    return value ? value : missing;
}

float Prefs::GetFloat(const String& key, float missing) {
    auto value = Format::toReal(read(key, 'f'));
    return value ? float(*value) : missing;
}

bool Prefs::HasKey(const String& key) { return store().values.contains(key); }
void Prefs::SetInt(const String& key, int value) { put(key, 'i', Format::number(int64_t(value))); }
void Prefs::SetString(const String& key, const String& value) { put(key, 's', value); }
void Prefs::SetFloat(const String& key, float value) { put(key, 'f', Format::number(value)); }

void Prefs::DeleteKey(const String& key) {
    if (store().values.remove(key)) store().changed = true;
}

void Prefs::DeleteAll() {
    store().changed = store().changed || !store().values.empty();
    store().values.clear();
}

void Prefs::Save() {
    if (store().changed) store().save();
}

void Prefs::saveSometimes() {
    if (store().changed && Clock::realTime() - store().savedAt > 2) store().save();
}
