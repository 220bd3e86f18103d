#include "engine/Files.h"

#include "engine/Format.h"
#include "engine/Log.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace files {
namespace {

// The game's folder in the one that the variable names or, if it names none, in `below` of the user's home.
std::string folder(const char* variable, const char* below) {
    const char* set = std::getenv(variable);
    if (set && *set == '/') return (fs::path(set) / "palvo").string();  // by convention, a relative path doesn't count

    const char* home = std::getenv("HOME");
    fs::path base = home && *home ? home : "/tmp";
    return (base / below / "palvo").string();
}

}  // namespace

std::string dataFolder() { return folder("XDG_DATA_HOME", ".local/share"); }
std::string cacheFolder() { return folder("XDG_CACHE_HOME", ".cache"); }
std::string configFolder() { return folder("XDG_CONFIG_HOME", ".config"); }

// The content stands beside the folder of the program.
std::string contentFolder() {
    std::error_code error;
    return (fs::read_symlink("/proc/self/exe", error).parent_path().parent_path() / "content").string();
}

std::optional<std::string> read(const std::string& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    std::error_code error;
    if (!file || fs::is_directory(path, error)) return {};  // folders can be opened, too
    std::string bytes(size_t(file.tellg()), 0);
    file.seekg(0);
    if (!file.read(bytes.data(), std::streamsize(bytes.size()))) return {};
    return bytes;
}

Writer::Writer(const std::string& path) : mPath(path) {
    static std::atomic<int> count = 0;  // for a name of its own: another writer of the same file may still be at work
    mBeside = path + ".new" + std::to_string(++count);
    std::error_code error;
    fs::path folder = fs::path(path).parent_path();
    fs::create_directories(folder, error);
    mFile = open(folder.c_str(), O_WRONLY | O_TMPFILE | O_CLOEXEC, 0600);  // without a name it can't outlive the game
    mIsNamed = mFile < 0;                                                  // not every disk takes files without a name
    if (mIsNamed) mFile = open(mBeside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
}

Writer::~Writer() {
    if (mFile < 0) return;
    close(mFile);
    unlink(mBeside.c_str());
}

bool Writer::add(std::string_view bytes) {
    while (mFile >= 0 && !bytes.empty()) {
        ssize_t wrote = ::write(mFile, bytes.data(), bytes.size());
        if (wrote <= 0) return false;
        bytes.remove_prefix(size_t(wrote));
    }
    return mFile >= 0;
}

bool Writer::flush() { return mFile >= 0 && fsync(mFile) == 0; }

bool Writer::keep() {
    if (mFile < 0) return false;
    if (!mIsNamed) {
        unlink(mBeside.c_str());  // linkat fails if a crash has left a file there
        std::string unnamed = "/proc/self/fd/" + std::to_string(mFile);
        mIsNamed = linkat(AT_FDCWD, unnamed.c_str(), AT_FDCWD, mBeside.c_str(), AT_SYMLINK_FOLLOW) == 0;
    }
    if (!mIsNamed || std::rename(mBeside.c_str(), mPath.c_str()) != 0) return false;
    return close(std::exchange(mFile, -1)) == 0;
}

static bool writeFile(const std::string& path, std::string_view bytes, std::string_view seal) {
    Writer file(path);
    bool good = file.add(bytes) && file.add(seal) && file.flush() && file.keep();
    if (!good) logWarning("could not write ", path);
    return good;
}

bool write(const std::string& path, std::string_view bytes) { return writeFile(path, bytes, ""); }

// The check sum of a text, behind a sign that no line of our files begins with.
static std::string sealOf(std::string_view text) {
    uint32_t sum = uint32_t(crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size()));
    return "\n#" + Format::Argument(sum).as("X8") + "\n";
}

bool writeSealed(const std::string& path, std::string_view text) { return writeFile(path, text, sealOf(text)); }

Sealed readSealed(const std::string& path) {
    std::string bytes = read(path).value_or("");
    size_t end = std::min(bytes.rfind("\n#"), bytes.size());  // the end of the file if it has no seal
    std::string seal = bytes.substr(end);
    bytes.resize(end);
    return {bytes, seal == sealOf(bytes)};
}

bool exists(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error);
}

int64_t size(const std::string& path) {
    std::error_code error;
    auto bytes = fs::file_size(path, error);
    return error ? -1 : int64_t(bytes);
}

int64_t room(const std::string& path) {
    std::error_code error;
    fs::path place = path;
    while (place.has_relative_path() && !fs::exists(place, error)) place = place.parent_path();
    auto space = fs::space(place, error);
    return error ? 0 : int64_t(space.available);
}

int64_t changed(const std::string& path) {
    struct stat about;
    if (stat(path.c_str(), &about) != 0) return 0;
    return int64_t(about.st_mtim.tv_sec) * 1000 + about.st_mtim.tv_nsec / 1'000'000;
}

bool remove(const std::string& path) {
    std::error_code error;
    fs::remove(path, error);
    return !exists(path);
}

bool move(const std::string& from, const std::string& to) {
    std::error_code error;
    fs::rename(from, to, error);
    return !error;
}

bool removeFolder(const std::string& path) {
    auto target = fs::path(path).lexically_normal().string();
    for (const std::string& own : {dataFolder(), cacheFolder(), configFolder()}) {
        std::string inside = own + "/";
        bool liesInside = target.starts_with(inside) && target != inside;  // our folder itself is never removed
        if (!liesInside) continue;

        std::error_code error;
        fs::remove_all(target, error);
        return !exists(target);
    }
    logError("not one of our own folders: ", path);
    return false;
}

bool makeFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    return fs::is_directory(path, error);
}

Array<String> list(const std::string& folder) {
    Array<String> names(0);
    std::error_code error;
    for (auto& entry : fs::directory_iterator(folder, error)) names.add(entry.path().filename().string());
    return names.sorted();
}

bool isPlainName(std::string_view name) {
    constexpr size_t kLongest = 200;  // bytes; with an ending, a disk takes no more than 255
    if (name.empty() || name == "." || name == ".." || name.size() > kLongest) return false;
    for (char c : name)
        if (uint8_t(c) < 0x20 || c == '/' || c == '\\' || c == 0x7F) return false;
    return true;
}

std::string shellWord(const std::string& path) {
    // Between single quotes, only another single quote means something: it has to stand outside of them.
    return "'" + std::string(String(path).replace("'", "'\\''")) + "'";
}

}  // namespace files
