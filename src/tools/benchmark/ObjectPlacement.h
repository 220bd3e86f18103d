#pragma once

#include "engine/Callback.h"
#include "tools/benchmark/InstancingRenderer.h"

namespace RORUR::Benchmark {

// The load of the benchmark: copies of a model in grids, one behind the other, as objects of their own or instanced.
class ObjectPlacement : public Component {
public:
    Callback<> onChanged;  // called when there are new renderers or materials

    void OnCreate() override;
    void OnGUI();
    void LoadPreset();
    String OutputLog() const;

private:
    struct Placed {
        Handle<Node> node;
        Ref<Material> defaultMaterial;
    };
    void OnClickAdd();
    void PlaceObjects(Node& source, int count);
    void PlaceObject(const Node& source, Vec3 position);
    void AddScene(const String& name);
    // Shows the first `count` copies and hides the others: only instances if the last copies were instanced, else only objects.
    void ActivateObject(int count);
    // Gives the first `count` copies a material and a colour of their own, and the others the material that they came with.
    void MaterialCloning(int count);
    void AllDelete();

    Handle<InstanceRenderer::InstancingRenderer> mInstancingRenderer;
    Array<Handle<Node>> mSrcObjects, mAddedScenes;
    Array<Placed> mPlaced;
    String mPlaceCount = "100", mPlaceObjectName = "";
    Vec3 mNextOrigin = {0, 0, 0};
    // Which of mSrcObjects the next copies are made of, at first a figure. The number after the last one stands for the scene.
    int mSource = 1;
    int mActiveCount = 0, mMaterialCount = 0;
    int mCopyCount = 0;            // how many copies there are, with the instanced ones, which mPlaced doesn't hold
    bool mToggleInstance = false;  // whether the next copies will be instanced
    bool mIsInstancing = false;    // whether the last copies were instanced
    bool mToggleAddition = false;  // whether new copies join those that are there, instead of replacing them
};

}  // namespace RORUR::Benchmark
