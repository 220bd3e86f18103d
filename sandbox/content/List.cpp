// The list of files that the client reads first; see framework/ab/Initializer.h.
#include "common/Digest.h"
#include "engine/Array.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "sandbox/content/Content.h"

#include <algorithm>
#include <filesystem>

namespace content {

namespace fs = std::filesystem;

// A language may have files of its own, in folders of its name. "" stands for all languages that have none.
constexpr const char* kLanguages[] = {"", "ja/", "zh_hant/"};

// Puts the files of all parts into the folders that the client downloads from. Links are enough, since the parts stay where they
// are.
static void gather(const fs::path& parts, const fs::path& host) {
    for (auto& file : fs::recursive_directory_iterator(parts)) {
        if (!file.is_regular_file()) continue;
        std::string folder = file.path().parent_path().filename().string() + "/";
        bool isOfLanguage = std::ranges::count(kLanguages, folder) > 0;
        fs::path assets = host / (isOfLanguage ? folder : "") / "assets";
        fs::create_directories(assets);
        fs::create_hard_link(file, assets / file.path().filename());
    }
}

// Files of sounds and data are listed as raw, everything else as a bundle. The first line is the version of the content: a sum
// of all rows.
void makeList(const std::string& folder) {
    gather(fs::path(folder).parent_path() / "parts", folder);
    // Which version the Japanese terms of use have.
    files::write(folder + "/assets/gamestartinfo.txt", R"({"agreement_version": "2"})");

    for (std::string language : kLanguages) {
        std::string rows;
        std::string own = folder + "/" + language;
        // All files are here: a language has others in place of some, and none besides.
        for (auto& name : files::list(folder + "/assets")) {
            std::string file = "assets/" + std::string(name);
            std::string place = fs::exists(own + file) ? own : folder + "/";
            std::string bytes = files::read(place + file).value_or("");
            bool isRaw = name.endsWith(".cue") || name.endsWith(".wave") || name.endsWith(".dat") || name.endsWith(".txt");
            const char* type = isRaw ? "Raw" : "Asset";
            // The file's name, 1 because the client is to keep it, its type, no category, no tags, its size and its check sum.
            rows += std::string(name) + "\t1\t" + type + "\t\t\t" + std::to_string(bytes.size()) + "\t" +
                    Format::Argument(digest::crc32(bytes)).as("X8") + "\n";
        }
        files::write(own + "ab_list.txt", Format::Argument(digest::crc32(rows)).as("X8") + "\n" + rows + "[EOF]\n");
    }
}

}  // namespace content
