/*
 * Puts scenes of loaded entries under the scene root and ends them again, at once or in a later
 * frame. Nothing records which root came from which entry: unloading finds it by name, so it needs
 * the same scene name as loading did.
 */
#include "framework/ab/Assets.h"

#include "engine/space/Model.h"

namespace RORUR::Ab {

static constexpr float kEmptyRequest = .1f;  // seconds until a request ends whose entry isn't loaded

static String rootName(const Ref<Data>& data, const String& sceneName) {
    String name = sceneName ? sceneName : data->name;
    // "field.prefab" becomes "field"; without a dot the whole name stays.
    return name.view().substr(0, name.view().rfind('.'));
}

Routine takeLater(Ref<Data> data, std::function<void(const Ref<Data>&)> take) {
    // Only the name and the bundle are copied, so `take` can't rely on the other fields.
    auto held = New<Data>();
    held->name = data->name;
    held->asset = data->asset;
    if (held->asset) co_await nextFrame();
    else co_await seconds(kEmptyRequest);
    take(held);
}

Node* LoadScene(const Ref<Data>& data, LoadSceneMode mode, const String& sceneName) {
    auto model = data ? Manager::LoadAsset<engine::Model>(data, sceneName ? sceneName : data->name) : nullptr;
    // Comes before the old roots end, so a scene that can't be loaded leaves them standing.
    if (!model) return nullptr;
    if (mode == LoadSceneMode::Single) Node::LoadScene();  // ends the roots that are there
    Node* root = model->Instantiate();
    root->SetName(rootName(data, sceneName));
    return root;
}

SceneRequest LoadSceneAsync(const Ref<Data>& data, LoadSceneMode mode, const String& sceneName) {
    if (!data || !data->asset) return nullptr;
    return requestOf<Handle<Node>>(data, [=](const Ref<Data>& held) { return LoadScene(held, mode, sceneName); });
}

SceneRequest UnloadSceneAsync(const Ref<Data>& data, const String& sceneName) {
    if (!data || !data->asset) return nullptr;
    return requestOf<Handle<Node>>(data, [sceneName](const Ref<Data>& held) {
        // Each root of that name ends, also when the scene was loaded twice.
        for (auto& root : Node::SceneRoot()->children())
            if (root->name() == rootName(held, sceneName)) root->Destroy();
        return Handle<Node>();
    });
}

}  // namespace RORUR::Ab
