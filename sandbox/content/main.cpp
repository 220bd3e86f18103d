// content PART FOLDER: makes a part of the content and puts it there.
#include "engine/Log.h"
#include "engine/T.h"
#include "sandbox/content/Content.h"

#include <cstdio>

static constexpr struct {
    std::string_view name;
    void (*make)(const std::string& folder);
} kParts[] = {
    {"texts", content::makeTexts},
};

// The engine's labels would ask for texts; there are none here.
String engine::textOf(const String& key, const Format::Argument*, int) { return key; }

int main(int argc, char** argv) {
    for (auto& part : kParts)
        if (argc == 3 && part.name == argv[1]) return engine::guarded([&] { part.make(argv[2]); }) ? 0 : 1;
    std::fputs("content PART FOLDER\n", stderr);
    return 2;
}
