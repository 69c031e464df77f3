/*
 * Lays out a list as a grid of copies of one template node and keeps surplus copies hidden for
 * later use. CreateNode sets the count that NodeObject and SetDragPos rely on, so it comes before
 * filling the nodes. Scrolling goes to the surrounding ScrollView, if the list has one of its own.
 */
#include "ui/ui_node_list.h"

SCRIPT(UINodeListBase, (m_isNeedDragOver, m_autoRef, m_height, m_width, m_row), ())

// A list in another one's row moves with that one.
void UINodeListBase::Created() {
    m_view = Object().GetAbove<ScrollView>();
    // Climbs until the nearest scroll view. If another list is met first, this one sits in its row
    // and must not scroll the outer view.
    for (const SceneObject* above = Object().Parent(); m_view && above; above = above->Parent()) {
        if (above->Get<ScrollView>()) break;
        if (above->Get<UINodeListBase>()) m_view = nullptr;
    }
}

void UINodeListBase::Started() {
    if (m_isNeedDragOver && m_view) m_view->onDragFinished = Callback(this, &UINodeListBase::DragFinish);
}

void UINodeListBase::CreateNode(int32_t listLength) {
    SceneObject& first = Need(Template());
    const int32_t before = std::exchange(m_count, std::max(listLength, 0));
    first.SetActive(m_count > 0);
    const int32_t row = std::max(m_row, 1);
    for (int32_t i = std::max(before, 1); i < m_count; ++i) {  // those that stay keep their places
        const auto place = static_cast<std::size_t>(i - 1);
        if (place == m_nodes.size()) m_nodes.push_back(first.Clone(&Object()));
        SceneObject& node = *m_nodes[place];
        node.SetActive(true);
        node.SetLocalScale({1, 1, 1});
        const Vector3 step{m_width * static_cast<float>(i % row), -m_height * static_cast<float>(i / row), 0};
        node.SetLocalPosition(first.LocalPosition() + step);
    }
    // The template is index 0, so a count of 3 uses copies 0 and 1, and hiding starts at copy 2.
    for (auto i = static_cast<std::size_t>(std::max(m_count - 1, 0)); i < m_nodes.size(); ++i) {
        m_nodes[i]->SetActive(false);
    }
    if (m_count > 0 && m_autoRef) ResetPosition();
}

SceneObject* UINodeListBase::NodeObject(int32_t index) const {
    if (index < 0 || index >= m_count) return nullptr;
    return index == 0 ? Template() : m_nodes[static_cast<std::size_t>(index - 1)].Get();
}

void UINodeListBase::ResetPosition() {
    if (m_view) m_view->ResetPosition();
}

void UINodeListBase::SetDragPos(int32_t index) {
    if (!m_view) return;
    const float amount = static_cast<float>(index) / static_cast<float>(std::max(m_count, 1));
    m_view->SetDragAmount(0, amount, false);
    m_view->SetDragAmount(0, amount, true);
}
