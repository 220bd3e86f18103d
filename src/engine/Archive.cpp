/*
 * Maps a bundle's file for reading, or takes bytes already in memory, and lists the assets found
 * there. When the file can't be opened or mapped, or its bytes are not whole, the archive has no
 * assets and find() gives null.
 */
#include "engine/Archive.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

MappedArchive::MappedArchive(const std::string& path) {
    int descriptor = path.empty() ? -1 : open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return;

    struct stat about;
    size_t length = fstat(descriptor, &about) == 0 && S_ISREG(about.st_mode) ? size_t(about.st_size) : 0;
    // mmap refuses a length of 0, so an empty file, or a folder, takes the failure path without a
    // call.
    void* bytes = length ? mmap(nullptr, length, PROT_READ, MAP_PRIVATE, descriptor, 0) : MAP_FAILED;
    close(descriptor);  // the bytes stay mapped
    if (bytes == MAP_FAILED) return;

    madvise(bytes, length, MADV_WILLNEED);  // the system reads the file ahead
    // The deleter keeps the length because munmap needs it.
    file = std::shared_ptr<const void>(bytes, [length](const void* mapped) { munmap(const_cast<void*>(mapped), length); });
    assets = assetsOf({static_cast<const char*>(bytes), length}).value_or(std::vector<Bundle::Asset>());
}

MappedArchive::MappedArchive(const std::shared_ptr<const std::string>& bytes)
    : file(bytes), assets(assetsOf(*bytes).value_or(std::vector<Bundle::Asset>())) {}

const Bundle::Asset* MappedArchive::find(std::string_view name) const {
    auto at = std::find_if(assets.begin(), assets.end(), [&](auto& asset) { return asset.name == name; });
    return at == assets.end() ? nullptr : &*at;
}

}  // namespace engine
