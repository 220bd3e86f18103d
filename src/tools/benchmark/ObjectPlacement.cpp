/*
 * Lays out copies of a few models as load for the benchmark, and takes them away again. OnCreate
 * loads the models hidden; the panel or a preset then makes copies, either as nodes listed in
 * mPlaced or as instances held by the instancing renderer. mIsInstancing tells which way the last
 * batch went and so what the "Active" count acts on, while the "Material" count reaches nodes
 * alone. Scenes stay outside both counts.
 */
#include "tools/benchmark/ObjectPlacement.h"

#include "engine/Format.h"
#include "tools/benchmark/Resources.h"
#include "tools/debug/FitGUI.h"

namespace RORUR::Benchmark {
namespace {

namespace FitGUI = Common::FitGUI;

constexpr const char* kModels[] = {"BG_test", "chara_test_a_anim00", "chara_test_a_anim01", "chara_test_b", "prop_test_a"};
constexpr const char* kScene = "smoke_test";
constexpr int kMostCopies = 100'000;  // that can be added at a time, and that can be shown
constexpr float kSpace = .1f;         // between two copies
constexpr float kFieldWidth = 90;

// Takes the extent of the source's own mesh along the ground and adds the gap: vertices from x =
// -1 to 1 put copies 2.1 apart. The mesh must have at least one vertex, since minmax needs an
// element to start from.
Vec3 spacingOf(const Node& source) {
    auto* renderer = source.GetComponent<MeshRenderer>();
    if (!renderer) return {1, 0, 1};  // a figure, whose mesh is on a node below it

    auto& vertices = renderer->mesh->vertices;
    auto [left, right] = std::ranges::minmax(vertices, {}, [](auto& vertex) { return vertex.place.x; });
    auto [front, back] = std::ranges::minmax(vertices, {}, [](auto& vertex) { return vertex.place.z; });
    return {right.place.x - left.place.x + kSpace, 0, back.place.z - front.place.z + kSpace};
}

// A slider and a field for the same count.
int countControl(const String& name, int count, int most) {
    String text = FitGUI::TextFieldLabel(name, Format::number(int64_t(count)), kFieldWidth);
    int64_t typed = std::clamp<int64_t>(Format::toWhole(text).value_or(0), 0, kMostCopies);
    FitGUI::Beside();
    return int(FitGUI::HorizontalSlider(name + " slider", float(typed), 0, float(most)));
}

}  // namespace

void ObjectPlacement::OnCreate() {
    mInstancingRenderer = Node::Create("InstancingRenderer", &node())->AddComponent<InstanceRenderer::InstancingRenderer>();
    for (const char* name : kModels)
        if (Node* model = loadModel(name, node())) mSrcObjects.add(model);
}

void ObjectPlacement::OnGUI() {
    auto names = mSrcObjects.map([](auto& model) { return model->name(); });
    // The scene goes last, so its index equals mSrcObjects.size(), by which OnClickAdd recognises
    // it.
    names.add(kScene);
    mSource = FitGUI::DropDown("Source", mSource, names);

    mPlaceCount = FitGUI::TextFieldLabel("Count", mPlaceCount, kFieldWidth);
    FitGUI::Beside();
    mToggleInstance = FitGUI::Toggle(mToggleInstance, "Instancing");
    FitGUI::Beside();
    mInstancingRenderer->m_Animated = FitGUI::Toggle(mInstancingRenderer->m_Animated, "Animated");
    FitGUI::Beside();
    mToggleAddition = FitGUI::Toggle(mToggleAddition, "Addition");

    if (FitGUI::Button("Add", 200, 44)) OnClickAdd();
    FitGUI::Beside();
    if (FitGUI::Button("All Delete", 200, 44)) AllDelete();

    int active = countControl("Active", mActiveCount, mCopyCount);
    if (active != mActiveCount) ActivateObject(active);
    int materials = countControl("Material", mMaterialCount, mCopyCount);
    if (materials != mMaterialCount) MaterialCloning(materials);
}

void ObjectPlacement::OnClickAdd() {
    if (!mToggleAddition) AllDelete();
    if (mSource >= mSrcObjects.size()) return AddScene(kScene);
    auto typed = Format::toWhole(mPlaceCount);
    if (!typed || *typed < 0 || *typed > kMostCopies) return;
    PlaceObjects(*mSrcObjects[mSource], int(*typed));
    mCopyCount += int(*typed);
    // PlaceObjects leaves new nodes switched on, so this brings them in line with the count: with
    // 4 of 10 nodes showing, 5 more give the first 9 shown and the last 6 hidden.
    ActivateObject(mActiveCount + int(*typed));
    onChanged();
}

void ObjectPlacement::PlaceObjects(Node& source, int count) {
    mIsInstancing = mToggleInstance;
    mPlaceObjectName = source.name();
    if (mIsInstancing) mInstancingRenderer->SetBaseObject(source);
    Vec3 spacing = spacingOf(source);

    // A square of copies, as far to the left as to the right.
    int columns = int(std::ceil(std::sqrt(count)));
    // With 10 copies there are 4 columns, and i = 6 stands in row 1, at 6 % 4 - 2 = 0. A count of
    // 0 skips the loop and so the division by 0 columns.
    for (int i = 0; i < count; ++i) {
        Vec3 position = mNextOrigin + spacing * Vec3(float(i % columns - columns / 2), 0, float(i / columns));
        if (mIsInstancing) mInstancingRenderer->AddInstance(position);
        else PlaceObject(source, position);
    }
    // Moves on by a full square even if its last rows are empty: 10 copies fill 3 rows, but the
    // next batch begins after 4.
    mNextOrigin.z += spacing.z * float(columns);
}

void ObjectPlacement::PlaceObject(const Node& source, Vec3 position) {
    Node& copy = cloneModel(source, node(), position);
    // Keeps the material that came with the copy, so that MaterialCloning can put it back after
    // replacing it.
    mPlaced.add({&copy, copy.GetComponentInChildren<MeshRenderer>()->materials[0]});
}

void ObjectPlacement::AddScene(const String& name) {
    if (Node* scene = loadModel(name, node())) {
        scene->SetActive(true);  // loadModel() hides what it loads
        mAddedScenes.add(scene);
    }
    onChanged();
}

void ObjectPlacement::ActivateObject(int count) {
    mActiveCount = mIsInstancing ? count : std::min(count, mPlaced.size());
    if (mIsInstancing) return mInstancingRenderer->SetActiveCount(count);
    for (int i = 0; i < mPlaced.size(); ++i) mPlaced[i].node->SetActive(i < mActiveCount);
}

void ObjectPlacement::MaterialCloning(int count) {
    mMaterialCount = std::min(count, mPlaced.size());
    for (int i = 0; auto& [placed, material] : mPlaced) {
        // The search must include inactive nodes, because ActivateObject may have hidden this
        // copy.
        Ref<Material>& shown = placed->GetComponentInChildren<MeshRenderer>(Node::kWithInactive)->materials[0];
        bool isOwn = i < mMaterialCount;
        // Copies the remembered material, not the one now shown, so each call starts afresh and
        // draws new colours for all counted copies.
        shown = isOwn ? material->Copy() : material;
        if (isOwn) shown->SetColor("_Color", randomColor());
        ++i;
    }
    onChanged();
}

// Keeps the source models for later copies. The origin goes back to 0, or the next grid would
// start behind the deleted ones.
void ObjectPlacement::AllDelete() {
    mInstancingRenderer->Clear();
    for (auto& placed : mPlaced) placed.node->DestroyNow();
    for (auto& scene : mAddedScenes) scene->DestroyNow();
    mPlaced = {};
    mAddedScenes = {};
    mActiveCount = mMaterialCount = mCopyCount = 0;
    mNextOrigin = {0, 0, 0};
}

void ObjectPlacement::LoadPreset() {
    auto preset = loadPreset("Preset_ObjectPlace");
    if (!preset) return;
    AllDelete();
    mIsInstancing = false;  // a preset places each object by itself
    auto& positions = *(*preset)["m_Position"];
    for (int i = 0; auto& name : (*preset)["m_ObjectName"]->List()) {
        auto& at = *positions[i];
        // Counts on before the name is looked up, so an unknown name skips its own position and
        // later names keep theirs.
        ++i;
        if (auto* source = mSrcObjects.find([&](auto& model) { return model->name() == name->GetString(); }))
            PlaceObject(**source, {float(at[0]->GetDouble()), float(at[1]->GetDouble()), float(at[2]->GetDouble())});
    }
    mActiveCount = mCopyCount = mPlaced.size();
    for (auto& name : (*preset)["m_SceneName"]->List()) AddScene(name->GetString());
    onChanged();
}

String ObjectPlacement::OutputLog() const { return Format::text("Object:{0}\nCount:{1}\n", mPlaceObjectName, mActiveCount); }

}  // namespace RORUR::Benchmark
