#include "sandbox/server/host/Assets.h"

#include "engine/Array.h"
#include "engine/Files.h"
#include "engine/Font.h"
#include "sandbox/master/Rows.h"
#include "sandbox/server/host/Words.h"

namespace sandbox {

static std::string hostFolder() { return files::contentFolder() + "/host"; }

void checkAssets() {
    std::string list = hostFolder() + "/ab_list.txt";
    if (files::size(list) <= 0) throw DamagedTable(list + " is missing or empty");
    if (const char* font = engine::Font::missingFile()) throw DamagedTable(std::string(font) + " is missing");
}

std::string assetFor(const std::string& path) {
    constexpr int kLanguage = 2;  // the place of the language in the path; what follows it names the file
    Array<String> parts = String(path).split("/");
    std::string name;
    for (int i = kLanguage; i < parts.size(); ++i) {  // the language is checked too, as it becomes the name of a folder
        if (!files::isPlainName(parts[i])) return {};
        if (i > kLanguage) name += "/" + std::string(parts[i]);
    }
    // Only pictures with words lie in the folder of a language.
    for (auto& folder : {hostFolder() + "/" + std::string(parts.get(kLanguage)), hostFolder()})
        if (files::size(folder + name) >= 0) return folder + name;  // a folder has no size, and can't be sent
    return "";
}

std::string assetVersion(int language) {
    const char* folder = language == kJapanese ? "/ja" : language == kChinese ? "/zh_hant" : "";
    std::string list = files::read(hostFolder() + folder + "/ab_list.txt").value_or("");
    return list.substr(0, list.find('\n'));
}

}  // namespace sandbox
