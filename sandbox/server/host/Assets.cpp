#include "sandbox/server/host/Assets.h"

#include "engine/Array.h"
#include "engine/Files.h"

namespace sandbox {

static std::string hostFolder() { return files::contentFolder() + "/host"; }

std::string assetFor(const std::string& path) {
    std::string file = hostFolder();
    Array<String> parts = String(path).split("/");
    for (int i = 3; i < parts.size(); ++i) {
        if (!files::isPlainName(parts[i])) return {};
        file += "/" + std::string(parts[i]);
    }
    return files::size(file) >= 0 ? file : "";
}

std::string assetVersion() {
    std::string list = files::read(hostFolder() + "/ab_list.txt").value_or("");
    return list.substr(0, list.find('\n'));
}

}  // namespace sandbox
