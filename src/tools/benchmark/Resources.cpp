#include "tools/benchmark/Resources.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/space/Model.h"
#include "engine/space/Motion.h"
#include "tools/benchmark/RigidBody.h"

#include <random>

namespace RORUR::Benchmark {
namespace {

std::string read(const char* kind, const String& name) {
    return files::read(files::contentFolder() + "/resources/Benchmark/" + kind + name.c_str()).value_or("");
}

}  // namespace

Node* loadModel(const String& name, Node& parent) {
    auto bundle = engine::Bundle::open(read("Models/", name));
    auto model = bundle ? bundle->load<engine::Model>("model") : nullptr;
    if (!model) return nullptr;

    // For each pass of its shadow, a mesh has its triangles once more, as a part with a material of its own.
    for (auto& surface : model->surfaces) surface.mesh->parts.resize(1 + kShadowPasses, surface.mesh->parts[0]);

    Node* made = model->Instantiate(&parent);
    made->SetActive(false);
    if (!model->emitters.empty()) made->SetLayer(kTransparentFX);
    if (auto motion = bundle->load<engine::Motion>("motion")) made->AddComponent<MotionPlayer>()->Play(motion);
    return made;
}

Node& cloneModel(const Node& source, Node& parent, Vec3 position) {
    Node& copy = *source.Clone(&parent);
    copy.SetPosition(position);
    copy.SetActive(true);

    // The clone of a MotionPlayer has no motion yet.
    if (auto* player = source.GetComponent<MotionPlayer>()) copy.GetComponent<MotionPlayer>()->Play(player->motion());

    // Things fall and bounce; people and the ground stay where they are put.
    if (source.name().startsWith("prop")) copy.AddComponent<RigidBody>();
    return copy;
}

Ref<Common::Json::Data> loadPreset(const String& name) {
    auto preset = Common::Json::Data::CreateFromJsonText(read("Presets/", name + ".json"));
    if (!preset) logWarning("not found:", name);
    return preset;
}

Color randomColor() {
    static std::minstd_rand random;
    return Color::hex(uint32_t(random() & 0xFFFFFF));
}

}  // namespace RORUR::Benchmark
