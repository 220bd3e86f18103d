// The program of one content step. It is compiled once for each function of Content.h, which parts.cmake calls MAKE here.
// Its argument is the folder that the function fills.
#include "engine/Log.h"
#include "engine/T.h"
#include "sandbox/content/Content.h"

// The engine expects its program to look texts up. No content step shows any.
String engine::textOf(const String& key, const Format::Argument*, int) { return key; }

int main(int argc, char** argv) {
    if (argc != 2) return 2;
    bool isMade = engine::guarded([&] { content::MAKE(argv[1]); });
    return isMade ? 0 : 1;
}
