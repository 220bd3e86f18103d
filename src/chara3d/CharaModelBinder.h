#pragma once

class Node;

// Finds the bones and meshes that every person's model has. Bip is the bone at the hips, on which all others hang. Each function
// returns nullptr when the model lacks what it looks for.
namespace ModelExtensions {

Node* GetPlayerSkinnedRoot(const Node* model);  // holds the meshes that bend with the bones
Node* GetPlayerBip(const Node* model);
Node* GetPlayerSpine1FromBip(const Node* bip);
Node* GetPlayerHeadFromSpine1(const Node* spine1);
Node* GetPlayerHeadFromHeadModel(const Node* headModel);
Node* GetModelLeftHand(const Node* model);
Node* GetModelRightHand(const Node* model);

}  // namespace ModelExtensions

namespace CharaModelBinder {

// Gives `base_model` the meshes of `object_to_bind`, in place of its own; its skeleton stays. The rest of `object_to_bind` is
// destroyed.
void BindModel(Node* base_model, Node* object_to_bind);

}  // namespace CharaModelBinder
