#include "sandbox/server/host/Links.h"

#include "engine/Files.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <filesystem>

namespace sandbox {
namespace {

constexpr const char* kSchemes = "x-scheme-handler/palvoint.norrow;x-scheme-handler/palvo.brelo;";

std::string escaped(const std::string& text, std::string_view special, char with) {
    std::string made;
    for (char c : text) {
        if (special.find(c) != special.npos) made += with;
        made += c;
    }
    return made;
}

// The desktop first takes a value apart, then its words.
std::string quoted(const std::string& word) {
    return escaped("\"" + escaped(escaped(word, "\"`$\\", '\\'), "%", '%') + "\"", "\\", '\\');
}

}  // namespace

void registerLinks(const std::vector<std::string>& command, const std::string& folder) {
    std::string entry = "[Desktop Entry]\nType=Application\nName=Football club management\nNoDisplay=true\nExec=";
    for (auto& word : command) entry += quoted(word) + " ";
    entry += "%u\nTryExec=" + escaped(command[0], "\\", '\\') + "\nPath=" + escaped(folder, "\\", '\\') +
             "\nMimeType=" + kSchemes + "\n";
    std::string place = std::filesystem::path(files::dataFolder()).parent_path() / "applications",
                path = place + "/palvo.desktop";
    if (files::read(path) == entry || !files::write(path, entry)) return;
    // Without this program the desktop finds the entry by itself, but later.
    const char* refresh[] = {"update-desktop-database", "--quiet", place.c_str(), nullptr};
    pid_t child;
    if (posix_spawnp(&child, refresh[0], nullptr, nullptr, const_cast<char**>(refresh), environ) == 0) waitpid(child, nullptr, 0);
}

}  // namespace sandbox
