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
    void PlaceObjects(const Node& source, int count);
    void PlaceObject(const Node& source, Vec3 position);
    void AddScene(const String& name);
    void ActivateObject(int count);
    void MaterialCloning(int count);
    void AllDelete();

    Handle<InstanceRenderer::InstancingRenderer> mInstancingRenderer;
    Array<Handle<Node>> mSrcObjects, mAddedScenes;
    Array<Placed> mPlaced;
    String mPlaceCount = "100", mPlaceObjectName = "";
    Vec3 mNextOrigin = {0, 0, 0};
    int mChoice = 1, mActiveCount = 0, mMaterialCount = 0, mMost = 0;
    bool mToggleInstance = false, mToggleAddition = false, mIsInstancing = false;
};

}  // namespace RORUR::Benchmark
