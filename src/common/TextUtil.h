// Texts: patterns, whole files, and records as XML.
#pragma once

#include "common/Record.h"
#include "engine/Array.h"
#include "engine/Files.h"

#include <stdexcept>
#include <string>

namespace RORUR::Common {

// The patterns are plain texts.
bool IsMatchAny(std::string_view text, const Array<String>& patterns);  // whether the text is one of them
bool StartsWithAny(std::string_view text, const Array<String>& patterns);
bool EndsWithAny(std::string_view text, const Array<String>& patterns);
bool ContainsAll(std::string_view text, const Array<String>& patterns);

// Files in UTF-8. They are written with a byte-order mark; a file that can't be read counts as empty.
namespace TextUtil {
bool WriteText(const std::string& path, std::string_view text);
bool AppendText(const std::string& path, std::string_view text);
String ReadText(const std::string& path);
Array<String> ReadLines(const std::string& path);  // a line that begins with NUL ends the text: that was given so
}  // namespace TextUtil

// ---- RecordXml.cpp: records as XML, with an element for each field that is not none. Lists hold "item" elements.
namespace XmlUtil {
String ToXmlString(const wire::Record& record);
bool Export(const std::string& path, const wire::Record& record);
bool read(std::string_view xml, wire::Record& record);  // false, with a warning, when it can't be read

template <class T>
Ref<T> ImportFromString(std::string_view xml) {
    auto record = New<T>();
    return read(xml, *record) ? record : nullptr;
}
template <class T>
Ref<T> Import(const std::string& path) {
    return ImportFromString<T>(TextUtil::ReadText(path));
}
}  // namespace XmlUtil

// The revision that the build tools have written to Temp/gitinfo.txt or Temp/svninfo.txt beside the content. -1 when there is no
// such file, 0 when it holds no number.
struct ClientRevision {
    static int Git();
    static int SVN();
};

}  // namespace RORUR::Common

// Records in the data folder, by a plain file name.
struct XmlReadWrite {
    static std::string pathOf(const String& fileName);  // throws for a name with a folder in it
    static bool Save(const String& fileName, const wire::Record& record) {
        return RORUR::Common::XmlUtil::Export(pathOf(fileName), record);
    }
    // Returns none when there is no such file, and throws when it can't be read.
    template <class T>
    static Ref<T> Load(const String& fileName) {
        std::string path = pathOf(fileName);
        if (!files::exists(path)) return nullptr;
        auto record = RORUR::Common::XmlUtil::Import<T>(path);
        if (!record) throw std::runtime_error(path + " can't be read");
        return record;
    }
};

namespace DaskExtensions {

String SecToStrMinutes(int64_t sec);   // hours and minutes: "01:30"
String ToUpperFirst(const String& s);  // the first letter as a capital, all others small
// Where `find` comes for the nth time, from the index `sidx` on; the first time is 0. -1 when it doesn't come so often.
int IndexOfNth(std::string_view str, std::string_view find, int nth, int sidx = 0);

// Whether both hold the same elements, whatever their order, and however often each comes.
template <class T>
bool SequenceEqual(const Array<T>& a, const Array<T>& b) {
    return !a.find([&](auto& one) { return !b.contains(one); }) && !b.find([&](auto& one) { return !a.contains(one); });
}

}  // namespace DaskExtensions
