#include "sandbox/server/host/Links.h"

#include "engine/Files.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>
#include <algorithm>
#include <cctype>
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

// A desktop first undoes the escapes of the whole value, and then those within the quotes of each word: here they are made in the
// opposite order. Some desktops understand no quotes, so only a word that needs them has any.
std::string quoted(const std::string& word) {
    auto isPlain = [](char c) { return std::isalnum(uint8_t(c)) || std::string_view("/._-+").find(c) != std::string_view::npos; };
    if (std::ranges::all_of(word, isPlain)) return word;
    std::string withinQuotes = escaped(word, "\"`$\\", '\\');
    withinQuotes = escaped(withinQuotes, "%", '%');  // a single "%" would begin a field such as "%u"
    std::string value = "\"" + withinQuotes + "\"";
    return escaped(value, "\\", '\\');
}

}  // namespace

void registerLinks(const std::vector<std::string>& command) {
    std::string entry = "[Desktop Entry]\nType=Application\nName=PALVO\nCategories=Game;SportsGame;\nExec=";
    for (auto& word : command) entry += quoted(word) + " ";
    const std::string& game = command.back();
    entry += "%u\nTryExec=" + escaped(game, "\\", '\\') + "\nMimeType=" + kSchemes + "\n";
    entry += "Icon=" + escaped(files::contentFolder(), "\\", '\\') + "/resources/Icon/palvo.png\n";

    // In ~/.local/share, if the user has chosen no other folder.
    std::string place = std::filesystem::path(files::dataFolder()).parent_path() / "applications";
    std::string path = place + "/palvo.desktop";
    bool isKnown = files::read(path) == entry;
    if (isKnown || !files::write(path, entry)) return;

    // Some desktops look up in a cache which program opens a link. This command renews it; desktops without a cache lack it.
    const char* refresh[] = {"update-desktop-database", "--quiet", place.c_str(), nullptr};
    pid_t child;
    if (posix_spawnp(&child, refresh[0], nullptr, nullptr, const_cast<char**>(refresh), environ) == 0) waitpid(child, nullptr, 0);
}

bool callGame() {
    std::string inbox = files::dataFolder() + "/links";
    int folder = open(inbox.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0) return false;
    bool isTaken = flock(folder, LOCK_SH | LOCK_NB) != 0;  // by the game that looks for links there
    close(folder);
    // A file without a link only brings the game to the front.
    return isTaken && files::write(inbox + "/call-" + std::to_string(getpid()) + ".link", "");
}

}  // namespace sandbox
