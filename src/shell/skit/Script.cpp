/*
 * Splits a skit's body into lines and gathers what must be known before the first one runs. While
 * the constructor builds the list, each known command with fitting fields may scan its line and
 * note things in the script. The getters search the skit's lists, whose entries may be null.
 */
#include "shell/skit/Script.h"

#include "api/Skit.h"
#include "engine/Log.h"
#include "shell/skit/Commands.h"

using namespace Palvo::HttpRequest;

namespace Palvo::Base::Drama {

int64_t Line::number(int field) const { return Format::toWhole(text(field)).value_or(0); }

bool Line::fits(const char* kinds) const {
    // Field 0 is the command, so kinds[i - 1] describes field i. The shorter of the two ends the
    // check: missing fields pass, and surplus ones aren't looked at.
    for (int i = 1; i < size() && kinds[i - 1]; ++i) {
        char kind = kinds[i - 1];
        auto number = Format::toWhole(text(i));
        bool mustBeNumber = kind == 'i' || kind == 'l';
        if (mustBeNumber && !number) return false;
        // For example, 3000000000 fails as 'i' but passes as 'l'.
        if (kind == 'i' && *number != int(*number)) return false;  // too large
    }
    return true;
}

Script::Script(const Ref<SSvSkitInfo>& from) : skit(from) {
    for (auto& text : skit->body.replace("\r\n", "\n").replace("<BR>", "\n").split("\n")) {
        Line line(text);
        const Command* command = findCommand(line.text(0));
        // A line that isn't scanned is still added below, so the line numbers of labels stay
        // right.
        if (command && command->scan && line.fits(command->fields)) command->scan(*this, line);
        lines.add(line);  // after the scan, in which a label notes the number of lines above it
    }
}

// A note ends with the last brace of its line.
String Script::WithoutNotes(const String& text) {
    auto lines = text.split("\n").map([](const String& line) {
        int from = line.indexOf("#{");
        int to = line.lastIndexOf("}");
        // The cut runs from the first "#{" to the last brace: "a#{x}b}c" becomes "ac".
        return from >= 0 && to > from ? line.substr(0, from) + line.substr(to + 1) : line;
    });
    return String::join("\n", lines);
}

String Script::GetMessage(int64_t id) const {
    auto* message = skit->message_list.find([&](auto& one) { return one && one->id == id; });
    if (!message) return "";
    const String& text = (*message)->body;
    String shown = WithoutNotes(text);
    if (shown.size() != text.size()) logWarning(Format::text("メッセージに無効な文字列が含まれます. msg:{0}", text));
    return shown;
}

Ref<SSvSkitRoll> Script::GetRoll(int64_t id) const {
    auto* roll = skit->roll_list.find([&](auto& one) { return one && one->roll_id == id; });
    return roll ? *roll : nullptr;
}

bool Script::IfVarList(int64_t type, int64_t value) const {
    auto* variable = skit->variable_list.find([&](auto& one) { return one && one->type == type; });
    return variable && (*variable)->val == value;
}

void Script::AddBG(const String& name) {
    files.insert(name + ".png", "BG");
    if (!initialBg) initialBg = name;
}

void Script::AddBGM(const String& name) {
    if (!initialBgm) initialBgm = name;  // kNoMusic, too: then the story begins in silence
    if (name != kNoMusic)
        for (const char* ending : {".cue", ".wave"}) files.insert(name + ending, "BGM");
}

void Script::AddSummary(const SummaryPage& page) {
    // Page 1 opens a new summary and other pages join the latest: 1, 3, 2, 1 gives two summaries,
    // 1-2-3 and 1.
    bool isFirst = page.number == 1 || mSummaryList.empty();
    if (isFirst) mSummaryList.add(Summary(0));
    Summary& pages = mSummaryList.last();
    pages.add(page);
    pages = pages.sorted([](auto& a, auto& b) { return a.number < b.number; });
}

void Script::AddSkip(int64_t title, int64_t msg) {
    if (!mSkip) mSkip = New<SkipMessage>();
    // With several calls the last title wins, while the lines of the messages add up.
    mSkip->Title = GetMessage(title);
    String text = GetMessage(msg);
    if (!text.empty()) mSkip->Msg.addAll(text.split("\n"));
}

}  // namespace Palvo::Base::Drama
