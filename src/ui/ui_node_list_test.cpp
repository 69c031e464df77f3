/*
 * Checks the grid places of a list and that its nodes are reused when the count changes.
 */
#include "ui/ui_node_list.h"

#include <gtest/gtest.h>

#include "support/test_client.h"

namespace {
struct Member : Component {};
struct MemberList : UINodeList<Member> {};
}  // namespace

TEST(UINodeListTest, ShowsAsManyNodesAsAskedInRowsAndKeepsTheRest) {
    const TestClient client;
    SceneObject* object = SceneObject::Create("list");
    auto* list = object->Add<MemberList>();
    list->m_row = 3;
    list->m_node = SceneObject::Create("node", object)->Add<Member>();
    list->m_node->Object().SetLocalPosition({170, -44, 0});
    list->CreateNode(5);
    EXPECT_EQ(list->Node(4)->Object().LocalPosition(), (Vector3{270, -144, 0}));
    const Member* third = list->Node(2);
    // Shrinks to the template alone, then to nothing, and grows again. The third node must be the
    // same object each time it is shown.
    for (const int count : {1, 0, 3, 5}) {
        list->CreateNode(count);
        int shown = 0;
        for (const SceneObject* child : object->Children()) shown += child->IsActive();
        EXPECT_EQ(shown, count);
        EXPECT_EQ(list->Count(), count);
        EXPECT_FALSE(list->Node(count));
        if (count > 2) {
            EXPECT_EQ(list->Node(2), third);
        }
    }
    // The template and four copies: growing back to 5 took the hidden ones and cloned none.
    EXPECT_EQ(object->ChildCount(), 5);
}
