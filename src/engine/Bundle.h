#pragma once

#include "engine/Object.h"
#include "engine/String.h"

#include <string>
#include <vector>

namespace engine {

enum class AssetKind : uint8_t { Data, Picture, Sound, Model, Material, Motion };

// An archive of assets: each has a name, a kind and bytes. A class T whose objects are made from an asset has
//     static constexpr AssetKind kind = …;
//     static Ref<T> fromFile(std::string_view bytes);  // none when the bytes can't be read
//     static Ref<T> standIn();                         // what is used in place of an asset that can't be read
// If T needs other assets of the bundle as well, it has this fromFile instead:
//     static Ref<T> fromFile(std::string_view bytes, Bundle& others);
class Bundle : public Object {
public:
    struct Asset {
        std::string_view name;
        AssetKind kind;
        std::string_view bytes;
    };
    static std::string pack(const std::vector<Asset>& assets);
    static Ref<Bundle> open(std::string archive);  // none when the archive is damaged

    const std::vector<Asset>& assets() const { return mAssets; }
    const Asset* find(std::string_view name) const;

    // Makes an object from an asset; all who ask get the same one. None when there is no such asset of this kind.
    template <class T>
    Ref<T> load(std::string_view name) {
        return load(name, T::kind, {made<T>, standIn<T>}).template as<T>();
    }

private:
    struct Maker {
        Ref<Object> (*fromFile)(std::string_view bytes, Bundle& others);
        Ref<Object> (*standIn)();
        bool operator==(const Maker&) const = default;
    };
    template <class T>
    static Ref<Object> made(std::string_view bytes, Bundle& others) {
        if constexpr (requires { T::fromFile(bytes, others); }) return T::fromFile(bytes, others);
        else return T::fromFile(bytes);
    }
    template <class T>
    static Ref<Object> standIn() {
        return T::standIn();
    }
    Ref<Object> load(std::string_view name, AssetKind kind, const Maker& maker);

    struct Loaded {
        const Asset* asset;
        Maker maker;
        Ref<Object> object;
    };
    std::string mArchive;
    std::vector<Asset> mAssets;
    std::vector<Loaded> mLoaded;
};

}  // namespace engine
