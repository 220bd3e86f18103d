#include "engine/Bundle.h"

#include "engine/Archive.h"
#include "engine/Log.h"

#include <algorithm>
#include <cstring>

namespace engine {
namespace {

// An archive begins with this word and the number of its assets. Then come a row and a name for each, and then the bytes of all.
constexpr char kMagic[4] = {'P', 'A', 'B', '1'};

struct Row {
    uint32_t size;
    uint16_t nameLength;
    AssetKind kind;
    uint8_t unused = 0;  // fills the row up: a gap would put random bytes into the archive
};

template <class T>
void put(std::string& to, const T& value) {
    to.append(reinterpret_cast<const char*>(&value), sizeof value);
}

struct Reader {
    std::string_view rest;
    bool good = true;

    std::string_view take(size_t count) {
        if (count > rest.size()) {
            good = false;
            count = 0;
        }
        std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    }
    template <class T>
    T get() {
        T value{};
        auto bytes = take(sizeof value);
        if (good) std::memcpy(&value, bytes.data(), sizeof value);
        return value;
    }
};

}  // namespace

std::string Bundle::pack(const std::vector<Asset>& assets) {
    std::string archive(kMagic, sizeof kMagic);
    put(archive, uint32_t(assets.size()));
    for (auto& asset : assets) {
        put(archive, Row{uint32_t(asset.bytes.size()), uint16_t(asset.name.size()), asset.kind});
        archive += asset.name;
    }
    for (auto& asset : assets) archive += asset.bytes;
    return archive;
}

// Declared in Archive.h: files that are mapped into memory are read with it as well.
std::optional<std::vector<Bundle::Asset>> assetsOf(std::string_view archive) {
    std::vector<Bundle::Asset> assets;
    Reader reader{archive};
    reader.good = reader.take(sizeof kMagic) == std::string_view(kMagic, sizeof kMagic);
    std::vector<uint32_t> sizes;
    uint32_t count = reader.get<uint32_t>();
    for (uint32_t i = 0; i < count && reader.good; ++i) {
        Row row = reader.get<Row>();
        sizes.push_back(row.size);
        assets.push_back({reader.take(row.nameLength), row.kind, {}});
    }
    for (size_t i = 0; i < sizes.size(); ++i) assets[i].bytes = reader.take(sizes[i]);
    if (!reader.good || !reader.rest.empty()) return {};
    return assets;
}

Ref<Bundle> Bundle::open(std::string archive) {
    auto bundle = New<Bundle>();
    bundle->mArchive = std::move(archive);  // first, since the assets point into it
    auto assets = assetsOf(bundle->mArchive);
    if (!assets) return nullptr;
    bundle->mAssets = std::move(*assets);
    return bundle;
}

const Bundle::Asset* Bundle::find(std::string_view name) const {
    auto at = std::find_if(mAssets.begin(), mAssets.end(), [&](auto& asset) { return asset.name == name; });
    return at == mAssets.end() ? nullptr : &*at;
}

Ref<Object> Bundle::load(std::string_view name, AssetKind kind, const Maker& maker) {
    const Asset* asset = find(name);
    if (!asset || asset->kind != kind) return nullptr;

    // Two classes can be made from the same asset. Each has a maker of its own.
    for (auto& loaded : mLoaded)
        if (loaded.asset == asset && loaded.maker == maker) return loaded.object;

    Ref<Object> made = maker.fromFile(asset->bytes, *this);
    if (!made) logWarning("the asset ", name, " can't be read");
    return mLoaded.emplace_back(Loaded{asset, maker, made ? made : maker.standIn()}).object;
}

}  // namespace engine
