#pragma once

#include "engine/Node.h"

// Notes its node under a number, so that all such nodes can be found, or destroyed together.
class ObjectCollector : public Component {
public:
    static int64_t AddObjToList(Node& object);  // returns its number; a node that is noted already keeps the one it has
    static bool IsListExist();
    static Node* GetObj(int64_t index);  // nullptr when there is none
    static void DestroyObj(int64_t index);
    static void DestroyObjAll();  // also begins to count from 1 again

    void OnCreate() override { AddObjToList(node()); }
    void OnDestroy() override;

private:
    int64_t m_obj_idx = -1;
};
