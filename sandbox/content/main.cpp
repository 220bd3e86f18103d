// The program of one content step: calls the function that parts.cmake names as MAKE with the folder to fill.
#include "engine/Log.h"
#include "engine/T.h"
#include "sandbox/content/Content.h"

// The engine's labels would ask for texts; there are none here.
String engine::textOf(const String& key, const Format::Argument*, int) { return key; }

int main(int argc, char** argv) {
    bool made = false;
    if (argc != 2) return 2;
    engine::guarded([&] {
        content::MAKE(argv[1]);
        made = true;
    });
    return made ? 0 : 1;
}
