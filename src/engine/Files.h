#pragma once

#include "engine/Array.h"

#include <optional>
#include <string>

// Files of this client, in the folders that the platform's conventions give. Paths are UTF-8.
namespace files {

std::string dataFolder();     // for what must survive
std::string cacheFolder();    // for what can be fetched again
std::string configFolder();   // for settings
std::string contentFolder();  // holds what came with the program

std::optional<std::string> read(const std::string& path);
// Writes a file whole or not at all: only at the end does it replace the old one. Makes its folder.
bool write(const std::string& path, std::string_view bytes);
// For what must not be lost: adds a seal, a last line that fits only what stands before it. Callers write such a file twice.
bool writeSealed(const std::string& path, std::string_view text);
struct Sealed {
    std::string text;      // what the file holds, without the seal; empty when there is no file
    bool isWhole = false;  // whether the seal fits; a file that never had one is not whole either
};
Sealed readSealed(const std::string& path);

// A file that is written piece by piece, on any thread. Unless keep() is called, the file is gone with its writer.
class Writer {
public:
    explicit Writer(const std::string& path);
    Writer(const Writer&) = delete;
    ~Writer();
    bool add(std::string_view bytes);
    bool flush();  // returns once all of it is safe on the disk
    bool keep();   // gives the file its name

private:
    std::string mPath;
    std::string mBeside;  // the name that the file has before it replaces the one at mPath
    int mFile;
    bool mIsNamed;  // whether the file has the name mBeside yet; it may begin without any
};

bool exists(const std::string& path);
int64_t size(const std::string& path);                      // -1 when missing
int64_t room(const std::string& path);                      // how many bytes its disk still takes; the file need not be there yet
int64_t changed(const std::string& path);                   // when it was written, in milliseconds since 1970; 0 when missing
bool remove(const std::string& path);                       // false when it is still there
bool move(const std::string& from, const std::string& to);  // also a folder with all that is in it
bool removeFolder(const std::string& path);                 // only one that lies in our data, cache or configuration folder
bool makeFolder(const std::string& path);
Array<String> list(const std::string& folder);  // the names in it, sorted

// One part of a path that came from outside: neither empty, nor ".", "..", nor with a separator or control character.
bool isPlainName(std::string_view name);

// The path as one word of a shell's command, whatever characters it has.
std::string shellWord(const std::string& path);

}  // namespace files
