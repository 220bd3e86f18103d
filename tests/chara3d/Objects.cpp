/*
 * Checks that a group eases its objects to their targets, and that a number freed by DestroyObjAll
 * can be given out again at once.
 */
#include "chara3d/ObjectCollector.h"
#include "chara3d/ObjectTransformer.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

TEST(ObjectTransformer, isSlowAtFirstAndHalfWayAtHalfTime) {
    Node* node = Node::Create("Plate");
    ObjectGroupTransformer group;
    group.AddObject(*node, {}, {100, 0, 0});
    group.TransformAllToTarget_cb();
    settle(5);
    EXPECT_LT(node->localPosition().x, 5);
    settle(20);
    EXPECT_NEAR(node->localPosition().x, 50, 1);
    EXPECT_TRUE(group.IsAnyObjMoving_cb());
    // Half way was at 5 + 20 = 25, so 51 is just past the end, where the place must be exact.
    settle(26);
    EXPECT_EQ(node->localPosition().x, 100);
    EXPECT_TRUE(group.IsAnyObjInTarget_cb());
}

TEST(ObjectCollector, aNumberGivenAnewOutlivesItsFormerOwner) {
    Handle<Node> first = Node::Create("First");
    EXPECT_EQ(ObjectCollector::AddObjToList(*first), 1);
    ObjectCollector::DestroyObjAll();
    Node* second = Node::Create("Second");
    EXPECT_EQ(ObjectCollector::AddObjToList(*second), 1);
    // The first node goes only now, after its number has a new owner, and must not take that entry
    // with it.
    settle(1);
    EXPECT_FALSE(first);
    EXPECT_EQ(ObjectCollector::GetObj(1), second);
}
