#pragma once
#include "platform/widgets/scroll_view.h"

// The places and the pool of a list; write lists from UINodeList.
class UINodeListBase : public Component {
public:
    // Shows exactly so many nodes, the template included.
    void CreateNode(int32_t listLength);
    int32_t Count() const { return m_count; }

    void ResetPosition();
    void SetDragPos(int32_t index);  // scrolls so far that this node is in view
    virtual void DragFinish() {}     // when m_isNeedDragOver is set: the player let go

    void Created() override;
    void Started() override;

    bool m_isNeedDragOver = false;
    bool m_autoRef = true;  // each CreateNode scrolls back to the start
    float m_height = 100, m_width = 100;
    int32_t m_row = 1;  // how many stand beside each other

protected:
    virtual SceneObject* Template() const { return nullptr; }
    SceneObject* NodeObject(int32_t index) const;

private:
    Ref<ScrollView> m_view;                 // around the list; may be absent
    std::vector<Ref<SceneObject>> m_nodes;  // beside the template; those behind m_count are hidden and wait
    int32_t m_count = 1;
};

// A list that shows records in copies of the node that stands in its layout. Derive it, register the template and
// fill the nodes:
//     class UIMemberList : public UINodeList<UIMemberNode> {};
//     SCRIPT(UIMemberList, (m_node), ())
//     <Scroll> <Node script="UIMemberList"> <ListRow name="Node" x="0" y="0" script="UIMemberNode"/> </Node> </Scroll>
//     list->CreateNode(members.size());  for (int32_t i = 0; …) list->Node(i)->Show(members[i]);
template <class T>
class UINodeList : public UINodeListBase {
public:
    Ref<T> Node(int32_t index) const {  // 0 is the template
        SceneObject* object = NodeObject(index);
        return object ? object->Get<T>() : nullptr;
    }

    Ref<T> m_node;

protected:
    SceneObject* Template() const override { return m_node ? &m_node->Object() : nullptr; }
};
