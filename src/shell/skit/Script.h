#pragma once

#include "engine/Map.h"
#include "model/open/Skit.h"

namespace Palvo::HttpRequest {
struct SSvSkitRoll;
}

namespace Palvo::Base::Drama {

// A line of a script: a command, and its fields with single spaces between them.
class Line {
public:
    Line() = default;
    explicit Line(const String& line) : mFields(line.split(" ")) {}
    int size() const { return mFields.size(); }
    String text(int field) const { return mFields.get(field); }  // the command is field 0; none when there is no such field
    int64_t number(int field) const;
    bool isOn(int field) const { return text(field) == "0"; }  // scripts write 0 for on and 1 for off
    bool fits(const char* kinds) const;                        // whether the fields are of these kinds; see Command
    String whole() const { return String::join(" ", mFields); }

private:
    Array<String> mFields;
};

struct SkipMessage : Object {
    String Title;
    Array<String> Msg{Array<String>(0)};
};

// A skit's script: its lines, and what the director has to know of them before the first one runs, such as the files to load.
class Script : public Object {
public:
    using Summary = Array<SummaryPage>;
    explicit Script(const Ref<HttpRequest::SSvSkitInfo>& skit);

    const Ref<HttpRequest::SSvSkitInfo> skit;
    Array<Line> lines{Array<Line>(0)};
    Map<String, int> labels;         // the line at which each label stands
    Map<String, const char*> files;  // what has to be loaded, by name, and what kind of file each is
    String initialBg, initialBgm;
    Array<Summary> mSummaryList{Array<Summary>(0)};  // those that are still to be shown
    Ref<SkipMessage> mSkip;                          // what the player is asked before he skips the story; none asks nothing
    bool SkipDisabled = false;
    bool hasMonthBegin = false;  // it shows the card of a new month

    String GetMessage(int64_t id) const;  // "" when there is none
    // What stands in #{…} is for the writers' tools: nobody sees it in a story.
    static String WithoutNotes(const String& text);
    Ref<HttpRequest::SSvSkitRoll> GetRoll(int64_t id) const;
    bool IfVarList(int64_t type, int64_t value) const;  // whether the server says this of the club

    void AddBG(const String& name);               // the first one is there from the start
    static constexpr const char* kNoMusic = "-";  // stands in the place of a piece when the music is to end
    void AddBGM(const String& name);
    void AddSummary(const SummaryPage& page);
    void AddSkip(int64_t title, int64_t msg);
};

}  // namespace Palvo::Base::Drama
