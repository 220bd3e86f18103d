/*
 * Keeps one global table of nodes by number, which a component enters when it is created and
 * leaves when it is destroyed.
 */
#include "chara3d/ObjectCollector.h"

#include "engine/Map.h"

static Map<int64_t, Handle<Node>> gObjects;
static int64_t gLastIndex = 0;

int64_t ObjectCollector::AddObjToList(Node& object) {
    int64_t& index = object.GetOrAddComponent<ObjectCollector>()->m_obj_idx;
    // Numbers start at 1, so -1 marks a node not yet noted.
    if (index >= 0) return index;
    index = ++gLastIndex;
    gObjects[index] = &object;
    return index;
}

bool ObjectCollector::IsListExist() { return bool(gObjects); }
Node* ObjectCollector::GetObj(int64_t index) { return gObjects.get(index).get(); }

void ObjectCollector::DestroyObj(int64_t index) {
    if (Node* object = GetObj(index)) object->Destroy();
    gObjects.remove(index);
}

void ObjectCollector::DestroyObjAll() {
    // The table is emptied before the walk, so an OnDestroy() that runs meanwhile can't change the
    // map being walked.
    for (auto& [index, object] : std::exchange(gObjects, {}))
        if (object) object->Destroy();
    gLastIndex = 0;
}

// After DestroyObjAll() its number may belong to another node by now, which has to stay noted.
void ObjectCollector::OnDestroy() {
    Node* noted = GetObj(m_obj_idx);
    if (!noted || noted == &node()) gObjects.remove(m_obj_idx);
}
