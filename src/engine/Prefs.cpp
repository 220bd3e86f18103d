/*
 * Keeps settings in one map in memory, filled from two sealed files when it is first used. Getters
 * and setters go through read() and put(), which mark each value with its kind, and a change only
 * raises a flag. Save() and saveSometimes() look at that flag and write the whole map to both
 * files under a rising save count. At the next start, that count and the files' wholeness decide
 * which copy is used.
 */
#include "engine/Prefs.h"

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Map.h"

#include <cmath>

namespace {

using Values = Map<String, String>;  // each value begins with a letter for its kind: i, s or f

// A tab parts key from value and a newline ends a setting, so neither may appear raw in a file.
// The backslash is doubled so that unescape() can tell a real one from a mark.
String escape(std::string_view text) {
    std::string out;
    for (char c : text) {
        if (c == '\\') out += "\\\\";
        else if (c == '\n') out += "\\n";
        else if (c == '\t') out += "\\t";
        else out += c;
    }
    return out;
}

String unescape(std::string_view text) {
    std::string out;
    for (size_t i = 0; i < text.size(); ++i) {
        // A backslash at the very end has nothing to mark and is kept as it is.
        bool isEscaped = text[i] == '\\' && i + 1 < text.size();
        if (isEscaped) ++i;

        if (isEscaped && text[i] == 'n') out += '\n';
        else if (isEscaped && text[i] == 't') out += '\t';
        else out += text[i];
    }
    return out;
}

// What one of the two files holds.
struct Copy {
    Values values;
    bool isWhole = false;
    int64_t saves = 0;  // how often the settings had been written then

    explicit Copy(const std::string& path) {
        files::Sealed file = files::readSealed(path);
        isWhole = file.isWhole;
        for (auto& line : String(file.text).split("\n")) {
            int tab = line.indexOf("\t");
            if (tab < 0) continue;
            String key = unescape(line.view().substr(0, size_t(tab)));
            String value = unescape(line.view().substr(size_t(tab) + 1));
            if (key.empty()) saves = Format::toWhole(value).value_or(0);  // the first line, which is no setting
            else values[key] = value;
        }
    }
    // Wholeness counts before age: a whole copy with 3 saves beats a damaged one with 9. On a tie
    // neither is better, and Store takes the first.
    bool isBetterThan(const Copy& other) const { return std::pair(isWhole, saves) > std::pair(other.isWhole, other.saves); }
};

struct Store {
    Values values;
    bool changed = false;
    int64_t saves = 0;
    double savedAt = 0;

    Store() {
        Copy first(place());
        Copy second(secondPlace());
        const Copy& best = second.isBetterThan(first) ? second : first;
        values = best.values;
        saves = best.saves;

        // A whole copy may be the next to be lost, so the other one is written anew if it is damaged, missing or old.
        bool areBothGood = first.isWhole && second.isWhole && first.saves == second.saves;
        // If neither copy is whole, what could be read is still used, but nothing is written until
        // a setting changes.
        changed = best.isWhole && !areBothGood;
    }

    static std::string place() { return files::configFolder() + "/preferences"; }
    static std::string secondPlace() { return files::dataFolder() + "/preferences.copy"; }

    void save() {
        // Raised before writing, so that both files carry the same number. If one write fails, the
        // counts differ at the next start, and that file is renewed.
        ++saves;
        std::string text = "\t" + Format::number(saves) + "\n";
        for (auto& [key, value] : values) text += (escape(key) + "\t" + escape(value) + "\n").view();
        bool isInFirst = files::writeSealed(place(), text);
        bool isInSecond = files::writeSealed(secondPlace(), text);
        // One good file is enough. If both fail, the flag stays up for another try, and savedAt
        // makes saveSometimes() rest before it.
        changed = !isInFirst && !isInSecond;
        savedAt = Clock::realTime();
    }
};

Store& store() {
    static Store one;
    return one;
}

String read(const String& key, char kind) {
    String* value = store().values.find(key);
    // A value of another kind counts as missing: after SetString, GetInt finds an "s" where it
    // wants an "i" and returns its default.
    return value && value->startsWith(std::string_view(&kind, 1)) ? value->substr(1) : String();
}

void put(const String& key, char kind, std::string_view text) {
    String value = String(std::string_view(&kind, 1)) + text;
    // A new key gets an empty entry here. Since `value` has at least its kind letter, the two
    // differ and the change is noted.
    String& now = store().values[key];
    if (now == value) return;
    now = value;
    store().changed = true;
}

}  // namespace

int Prefs::GetInt(const String& key, int ifMissing) {
    auto value = Format::toWhole(read(key, 'i'));
    return value ? int(*value) : ifMissing;
}

String Prefs::GetString(const String& key, const String& ifMissing) {
    String value = read(key, 's');
    return value ? value : ifMissing;
}

float Prefs::GetFloat(const String& key, float ifMissing) {
    auto value = Format::toReal(read(key, 'f'));
    return value ? float(*value) : ifMissing;
}

bool Prefs::HasKey(const String& key) { return store().values.contains(key); }
// A key holds one value whatever its kind, so this replaces a text or a real number of the same
// name.
void Prefs::SetInt(const String& key, int value) { put(key, 'i', Format::number(int64_t(value))); }
void Prefs::SetString(const String& key, const String& value) { put(key, 's', value); }
void Prefs::SetFloat(const String& key, float value) { put(key, 'f', Format::number(value)); }

void Prefs::DeleteKey(const String& key) {
    if (store().values.remove(key)) store().changed = true;
}

void Prefs::DeleteAll() {
    // Clearing an empty map is no change, but an earlier change that is still unsaved must not be
    // forgotten.
    store().changed = store().changed || !store().values.empty();
    store().values.clear();
}

bool Prefs::Save() {
    if (store().changed) store().save();
    return !store().changed;
}

void Prefs::saveSometimes() {
    constexpr double kRest = 2;  // seconds between two writes, however often something changes
    if (store().changed && Clock::realTime() - store().savedAt > kRest) store().save();
}
