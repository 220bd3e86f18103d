#pragma once

#include "engine/Bundle.h"

#include <memory>

namespace engine {

// What lies in the bytes of a bundle; none when they are not whole.
std::optional<std::vector<Bundle::Asset>> assetsOf(std::string_view archive);

// The file of a bundle, of which only what somebody looks at is ever read. It stays as it is when the file is replaced.
// Bytes that have no file can take its place.
struct MappedArchive {
    MappedArchive() = default;
    MappedArchive(const std::string& path);
    explicit MappedArchive(const std::shared_ptr<const std::string>& bytes);
    const Bundle::Asset* find(std::string_view name) const;

    std::shared_ptr<const void> file;  // holds the bytes of the assets in memory for as long as somebody keeps it
    std::vector<Bundle::Asset> assets;
};

}  // namespace engine
