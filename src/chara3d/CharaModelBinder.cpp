/*
 * Looks up bones by fixed paths, and dresses one skeleton in the meshes of another model.
 * BindModel() first swaps the skinned meshes below "model" and ties them to the bones that stay,
 * then swaps the rigid meshes limb by limb. Meshes move over by a change of parent, so the other
 * model can be destroyed only after both steps.
 */
#include "chara3d/CharaModelBinder.h"

#include "engine/Log.h"
#include "engine/space/Mesh.h"

namespace ModelExtensions {

// A missing node passes through as nullptr, so lookups can be nested, as Figure::head() does, with
// one check at the end.
static Node* below(const Node* node, const char* path) { return node ? node->Find(path) : nullptr; }

Node* GetPlayerSkinnedRoot(const Node* model) { return below(model, "model"); }
Node* GetPlayerBip(const Node* model) { return below(model, "bone/Bip"); }
Node* GetPlayerSpine1FromBip(const Node* bip) { return below(bip, "Spine/Spine1"); }
Node* GetPlayerHeadFromSpine1(const Node* spine1) { return below(spine1, "Head"); }
Node* GetPlayerHeadFromHeadModel(const Node* headModel) { return below(headModel, "Spine1/Head"); }
Node* GetModelLeftHand(const Node* model) { return below(model, "bone/Bip/Spine/Spine1/L_Shoulder/L_UpperArm/L_Forearm/L_Hand"); }
Node* GetModelRightHand(const Node* model) {
    return below(model, "bone/Bip/Spine/Spine1/R_Shoulder/R_UpperArm/R_Forearm/R_Hand");
}

}  // namespace ModelExtensions

namespace CharaModelBinder {
namespace {

using namespace ModelExtensions;

// The bones that carry rigid meshes.
constexpr const char* kLimbs[] = {"L_Thigh", "L_Thigh/L_Calf", "L_Thigh/L_Calf/L_Foot",
    "Spine/Spine1/L_Shoulder/L_UpperArm/L_Forearm", "Spine/Spine1/L_Shoulder/L_UpperArm/L_Forearm/L_Hand", "R_Thigh",
    "R_Thigh/R_Calf", "R_Thigh/R_Calf/R_Foot", "Spine/Spine1/R_Shoulder/R_UpperArm/R_Forearm",
    "Spine/Spine1/R_Shoulder/R_UpperArm/R_Forearm/R_Hand"};

// Takes direct children only, so a thigh doesn't hand over the meshes that hang on its calf. The
// list is complete before a caller destroys or moves nodes, which would change the children during
// the loop.
std::vector<MeshRenderer*> meshesOn(const Node& parent) {
    std::vector<MeshRenderer*> all;
    for (auto& child : parent.children())
        if (auto* renderer = child->GetComponent<MeshRenderer>()) all.push_back(renderer);
    return all;
}

void replaceMeshes(Node& to, const Node& from) {
    for (auto* renderer : meshesOn(to)) renderer->node().DestroyNow();
    for (auto* renderer : meshesOn(from)) renderer->node().SetParent(&to);
}

void BindBody(Node& base_model, const Node& obj_to_bind) {
    Node* to = GetPlayerSkinnedRoot(&base_model);
    Node* from = GetPlayerSkinnedRoot(&obj_to_bind);
    // Without meshes of its own the base has no bone list to tie new ones to, so it is left as it
    // is.
    std::vector<MeshRenderer*> own = to ? meshesOn(*to) : std::vector<MeshRenderer*>();
    if (own.empty() || !from) return;

    // The skeleton that stays: the mesh that hangs on the most bones has all of them.
    std::vector<Handle<Node>> bones;
    // Copied before replaceMeshes() destroys these renderers. With 20, 52 and 52 bones, the second
    // mesh gives the list.
    for (auto* renderer : own)
        if (renderer->bones.size() > bones.size()) bones = renderer->bones;

    // The new meshes hang on the bones of the same names.
    replaceMeshes(*to, *from);
    for (auto* renderer : meshesOn(*to))
        for (auto& bone : renderer->bones) {
            // The moved meshes still point at bones of the model that is about to be destroyed. A
            // bone without a namesake here becomes nullptr.
            auto same = std::ranges::find_if(bones, [&](auto& other) { return other->name() == bone->name(); });
            bone = same == bones.end() ? nullptr : same->get();
        }
}

void BindModelMeshRenderer(const Node& baseBip, const Node& otherBip, const char* root_from_bip) {
    Node* to = baseBip.Find(root_from_bip);
    Node* from = otherBip.Find(root_from_bip);
    // When either side lacks the bone, the base keeps its own mesh there.
    if (to && from) replaceMeshes(*to, *from);
    else logWarning("CharaModelBinder::BindModelMeshRenderer : root error!");
}

}  // namespace

void BindModel(Node* base_model, Node* object_to_bind) {
    if (!object_to_bind) return;
    Node* baseBip = GetPlayerBip(base_model);
    Node* otherBip = GetPlayerBip(object_to_bind);
    if (baseBip && otherBip) {
        BindBody(*base_model, *object_to_bind);
        for (const char* limb : kLimbs) BindModelMeshRenderer(*baseBip, *otherBip, limb);
    }
    // Also reached when a Bip is missing: the base is then unchanged, but the other model is gone
    // all the same.
    object_to_bind->DestroyNow();
}

}  // namespace CharaModelBinder
