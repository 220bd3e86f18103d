#pragma once

#include "engine/Bundle.h"

#include <memory>

namespace engine {

// The assets in the bytes of a bundle, which must outlive them; none when the bytes are not whole. Defined in Bundle.cpp.
std::optional<std::vector<Bundle::Asset>> assetsOf(std::string_view archive);

// The file of a bundle, mapped into memory. When the file is replaced, this one still has what was in it.
struct MappedArchive {
    MappedArchive() = default;
    MappedArchive(const std::string& path);
    explicit MappedArchive(const std::shared_ptr<const std::string>& bytes);  // of a bundle that has no file
    const Bundle::Asset* find(std::string_view name) const;

    std::shared_ptr<const void> file;  // holds the bytes of the assets in memory for as long as somebody keeps it
    std::vector<Bundle::Asset> assets;
};

}  // namespace engine
