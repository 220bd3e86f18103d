#pragma once

#include "shell/skit/Script.h"

namespace Palvo::Base::Drama {

// What the first word of a line has the director do.
struct Command {
    std::string_view name;
    const char* fields;                                 // after the name: t text, i number, l long one, s switch
    bool (*run)(Director& director, const Line& line);  // true: the script waits. None: nothing happens
    void (*scan)(Script& script, const Line& line);     // before it plays
};
const Command* findCommand(std::string_view name);  // none for any other word

// Complains of lines without a command.
void AssertCmd(const Array<String>& lines);

}  // namespace Palvo::Base::Drama
