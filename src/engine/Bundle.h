#pragma once

#include "engine/Object.h"
#include "engine/String.h"

#include <string>
#include <vector>

namespace engine {

enum class AssetKind : uint8_t { Data, Picture, Sound, Model, Material, Motion };

// An archive of assets: each has a name, a kind and bytes. A class that is made from one has
//     static constexpr AssetKind kind = …;
//     static Ref<T> fromFile(std::string_view bytes);       // none when they can't be read
//     static Ref<T> fromFile(std::string_view bytes, Bundle& others);   // instead, when it is made from others as well
//     static Ref<T> standIn();                              // shown instead
class Bundle : public Object {
public:
    struct Asset {
        std::string_view name;
        AssetKind kind;
        std::string_view bytes;
    };
    static std::string pack(const std::vector<Asset>& assets);
    static Ref<Bundle> open(std::string archive);  // none when it is not whole

    const std::vector<Asset>& assets() const { return mAssets; }
    const Asset* find(std::string_view name) const;

    // The same object for all who ask. None when there is no such asset of this kind.
    template <class T>
    Ref<T> load(std::string_view name) {
        return load(name, T::kind,
            {[](std::string_view bytes, Bundle& others) -> Ref<Object> {
                 if constexpr (requires { T::fromFile(bytes, others); }) return T::fromFile(bytes, others);
                 else return T::fromFile(bytes);
             },
                []() -> Ref<Object> { return T::standIn(); }})
            .template as<T>();
    }

private:
    struct Maker {
        Ref<Object> (*fromFile)(std::string_view bytes, Bundle& others);
        Ref<Object> (*standIn)();
        bool operator==(const Maker&) const = default;
    };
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
