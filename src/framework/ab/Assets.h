#pragma once

#include "engine/Routine.h"
#include "framework/ab/Manager.h"

// More ways to take something out of a loaded entry: all its assets at once, or a scene, and both also in a later frame.
namespace RORUR::Ab {

// What a later frame will bring.
template <class Asset>
struct AssetBundleRequest : Object {
    bool isDone = false;
    Asset asset;  // none when the entry is not loaded
};

// All assets of one kind; none when the entry is not loaded.
template <class T>
Array<Ref<T>> LoadAllAssets(const Ref<Data>& data) {
    if (!data || !data->asset) return nullptr;
    Array<Ref<T>> all(0);
    for (auto& asset : data->asset->assets())
        if (asset.kind == T::kind) all.add(data->asset->load<T>(asset.name));
    return all;
}

// Runs `take` in the next frame, on the bundle as it is now: unloading the entry meanwhile does no harm.
Routine takeLater(Ref<Data> data, std::function<void(const Ref<Data>&)> take);

// A request that `take` answers in the next frame; none when there is no entry.
template <class Asset, class Take>
Ref<AssetBundleRequest<Asset>> requestOf(const Ref<Data>& data, Take take) {
    if (!data) return nullptr;
    auto request = New<AssetBundleRequest<Asset>>();
    takeLater(data, [request, take](const Ref<Data>& held) {
        request->isDone = true;
        request->asset = take(held);
    });
    return request;
}

template <class T>
auto LoadAssetAsync(const Ref<Data>& data, const String& assetName = {}) {
    return requestOf<Ref<T>>(
        data, [assetName](const Ref<Data>& held) { return Manager::LoadAsset<T>(held, assetName ? assetName : held->name); });
}

template <class T>
auto LoadAllAssetsAsync(const Ref<Data>& data) {
    return requestOf<Array<Ref<T>>>(data, LoadAllAssets<T>);
}

// A scene is a model that stands as a root. The root is named like the asset, without the extension. Without a `sceneName`, the
// asset has the name of the entry.
enum class LoadSceneMode { Single, Additive };  // Single ends all roots that are not kept
Node* LoadScene(const Ref<Data>& data, LoadSceneMode mode, const String& sceneName = {});
// These return none if the entry isn't loaded.
using SceneRequest = Ref<AssetBundleRequest<Handle<Node>>>;
SceneRequest LoadSceneAsync(const Ref<Data>& data, LoadSceneMode mode, const String& sceneName = {});
SceneRequest UnloadSceneAsync(const Ref<Data>& data, const String& sceneName = {});

}  // namespace RORUR::Ab
