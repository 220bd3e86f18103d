// content texts|bodies|heads|bundles FOLDER: makes a part of the content, in the folder of all of it.
#include "engine/Log.h"
#include "engine/T.h"
#include "sandbox/content/Content.h"

#include <filesystem>

using namespace content;

static bool make(std::string_view part, const std::string& folder) {
    if (part == "texts") {
        makeTexts(folder + "/resources/Text");
    } else if (part == "bodies" || part == "heads") {
        std::filesystem::remove_all(folder + "/" + std::string(part));
        (part == "bodies" ? makeBodies : makeHeads)(folder + "/" + std::string(part));
    } else if (part == "bundles") {
        std::filesystem::remove_all(folder + "/host");  // what no longer has a name
        std::filesystem::create_directories(folder + "/host");
        for (const char* made : {"/bodies", "/heads"})
            std::filesystem::copy(folder + made, folder + "/host/assets", std::filesystem::copy_options::recursive);
        makeSystemSounds(folder + "/streaming");
        makePictures(folder + "/host/assets");
        makeSounds(folder + "/host/assets");
        makeMatchLogic(folder + "/host/assets");
        makeList(folder + "/host");
    } else {
        return false;
    }
    return true;
}

// The engine's labels would ask for texts; there are none here.
String engine::textOf(const String& key, const Format::Argument*, int) { return key; }

int main(int argc, char** argv) {
    bool made = false;
    if (argc == 3) engine::guarded([&] { made = make(argv[1], argv[2]); });
    return made ? 0 : 1;
}
