/*
 * Helpers for matching texts, for text files that begin with a byte-order mark, and for small
 * conversions of strings. The writing functions put the mark in front and ReadText() takes it off,
 * so callers work with the bare text. ReadLines() builds on ReadText() and so never shows the mark
 * either.
 */
#include "common/TextUtil.h"

#include "common/DaskExt.h"
#include "engine/Files.h"
#include "engine/Format.h"

#include <stdexcept>

namespace RORUR::Common {

static constexpr std::string_view kMark = "\xEF\xBB\xBF";  // the byte-order mark

bool IsMatchAny(std::string_view text, const Array<String>& patterns) {
    return patterns.find([text](auto& one) { return text == one.view(); });
}
bool StartsWithAny(std::string_view text, const Array<String>& patterns) {
    return patterns.find([text](auto& one) { return text.starts_with(one.view()); });
}
bool EndsWithAny(std::string_view text, const Array<String>& patterns) {
    return patterns.find([text](auto& one) { return text.ends_with(one.view()); });
}
// Looks for a pattern that is missing, so an empty list gives true, whereas the three functions
// above give false for one.
bool ContainsAll(std::string_view text, const Array<String>& patterns) {
    return !patterns.find([text](auto& one) { return text.find(one.view()) == text.npos; });
}

bool TextUtil::WriteText(const std::string& path, std::string_view text) {
    return files::write(path, std::string(kMark).append(text));
}

bool TextUtil::AppendText(const std::string& path, std::string_view text) {
    // A new file starts with the mark. One that exists but can't be read gives no value, so
    // nothing is written over it.
    auto before = files::exists(path) ? files::read(path) : std::string(kMark);
    return before && files::write(path, before->append(text));
}

String TextUtil::ReadText(const std::string& path) {
    // A file that can't be read gives the same result as an empty one.
    std::string text = files::read(path).value_or("");
    return text.starts_with(kMark) ? text.substr(kMark.size()) : text;
}

Array<String> TextUtil::ReadLines(const std::string& path) {
    Array<String> lines(0);
    String text = ReadText(path).replace("\r\n", "\n");
    // Ends at the end of the text or at a line that begins with a zero character. "a\n\nb" gives
    // three lines, the middle one empty, while "a\n" gives just one.
    for (std::string_view rest = text.view(); !rest.empty() && rest[0] != 0;) {
        size_t length = std::min(rest.find('\n'), rest.size());
        lines.add(String(rest.substr(0, length)));
        rest.remove_prefix(std::min(length + 1, rest.size()));  // the last line may lack its end
    }
    return lines;
}

static int revisionIn(const char* name) {
    auto text = files::read(files::contentFolder() + "/../Temp/" + name);
    // -1 means that the file can't be read, 0 that it holds no whole number.
    return text ? int(Format::toWhole(String(*text).trim()).value_or(0)) : -1;
}

int ClientRevision::Git() { return revisionIn("gitinfo.txt"); }
int ClientRevision::SVN() { return revisionIn("svninfo.txt"); }

}  // namespace RORUR::Common

std::string XmlReadWrite::pathOf(const String& fileName) {
    if (!files::isPlainName(fileName)) throw std::invalid_argument("not a plain file name");
    return files::dataFolder() + "/Application/Resources/DeZizData/" + std::string(fileName);
}

namespace DaskExtensions {

String SecToStrMinutes(int64_t sec) {
    String whole = SecToStr(sec);
    // Cuts off the last colon and what follows it, so "01:02:03" would become "01:02".
    return whole.substr(0, whole.lastIndexOf(":"));
}

String ToUpperFirst(const String& s) {
    // Everything is lowered first, so "hELLO" becomes "Hello". Only a to z are raised; another
    // first character stays as it is.
    std::string text(s.lower().view());
    if (!text.empty() && text[0] >= 'a' && text[0] <= 'z') text[0] -= 'a' - 'A';
    return text;
}

// Counts from 0: in "a,b,c", the comma with nth 1 is at 3. Each search goes on behind the last
// match, so overlapping matches don't count. Too few matches give -1.
int IndexOfNth(std::string_view str, std::string_view find, int nth, int sidx) {
    if (nth < 0) return -1;
    size_t at = str.find(find, size_t(sidx));
    for (; nth > 0 && at != str.npos; --nth) at = str.find(find, at + find.size());
    return at == str.npos ? -1 : int(at);
}

}  // namespace DaskExtensions
