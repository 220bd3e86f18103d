#include "match/cutscene/ModelChanger.h"

#include "match/actors/MatchHumanModelUtil.h"
#include "match/actors/MatchLodCtrl.h"
#include "match/actors/MotionFlipper.h"

void ModelChanger::CopyModelFromPlayer(const MatchHumanModelUtil& player, ZevoriMotionCtrl* motion) {
    auto& figure = *node().GetOrAddComponent<Palvo::Figure>();
    player.look().applyTo(figure);
    figure.ShowLevel(MatchLodCtrl::GetCurrentHighestLod());
    if (motion) motion->SetHeadNode(figure.head());  // face and hair hang below that bone
}

// Adds the node and all nodes below it, unless they are switched off.
static void listActive(Node& node, std::vector<Node*>& list) {
    if (!node.active()) return;
    list.push_back(&node);
    for (auto& child : node.children()) listActive(*child, list);
}

void ModelMotionSync::SyncModel() {
    if (!m_target_model) return;
    std::vector<Node*> own, theirs;
    listActive(node(), own);
    listActive(*m_target_model, theirs);

    // Both list their bones in the same order, so the search goes on behind the last one that was found.
    auto next = theirs.begin();
    for (Node* bone : own) {
        auto same = std::find_if(next, theirs.end(), [&](Node* other) { return other->name() == bone->name(); });
        if (same == theirs.end()) continue;
        next = same + 1;
        if (m_is_global_pos) {
            bone->SetPosition((*same)->position());
            bone->SetRotation((*same)->rotation());
        } else {
            bone->SetLocalPosition((*same)->localPosition());
            bone->SetLocalRotation((*same)->localRotation());
        }
    }
}

void ModelMotionSync::OnLateFrame() {
    if (m_is_realtime_sync) SyncModel();
}
