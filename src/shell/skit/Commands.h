#pragma once

#include "shell/skit/Script.h"

namespace Palvo::Base::Drama {

// What the director does at a line of a script that begins with this name.
struct Command {
    std::string_view name;
    const char* fields;  // the types of the words after the name: t text, i number, l long number, s switch
    // Returns true when the script must wait. Lines of a command without this function do nothing.
    bool (*run)(Director& director, const Line& line);
    void (*scan)(Script& script, const Line& line);  // called before the script plays, to note what it will need
};
const Command* findCommand(std::string_view name);  // nullptr when there is no such command

// Complains of lines without a command.
void AssertCmd(const Array<String>& lines);

}  // namespace Palvo::Base::Drama
