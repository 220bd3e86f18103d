/*
 * Writes the main file before its copy, so a failed first write leaves the old copy as it was.
 */
#include "sandbox/server/TwoFiles.h"

#include "engine/Files.h"

namespace sandbox {

bool writeTwice(const std::string& path, const std::string& text) {
    bool isWritten = files::writeSealed(path, text);
    if (isWritten) files::writeSealed(path + ".copy", text);
    return isWritten;
}

std::array<std::string, 2> readTwice(const std::string& path) {
    auto first = files::readSealed(path);
    auto second = files::readSealed(path + ".copy");
    // When both are whole, or neither is, the main file stays first.
    if (second.isWhole && !first.isWhole) std::swap(first, second);
    return {first.text, second.text};
}

}  // namespace sandbox
