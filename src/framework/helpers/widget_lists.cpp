#include "framework/helpers/widget_lists.h"

#include "framework/core/debug_helper.h"
#include "platform/widgets/arrange.h"
#include "platform/widgets/scroll_view.h"

void WidgetLists::ShowFromStart(const SceneObject& row) {
    if (auto* rows = row.GetAbove<Arrangement>()) rows->LayOut();
    if (auto* view = row.GetAbove<ScrollView>()) view->ResetPosition();
}

SceneObject* WidgetLists::Copy(const SceneObject& from, SceneObject* parent) {
    SceneObject* copy = from.Clone(parent);
    copy->SetLocalPosition({});
    copy->SetLocalScale({1, 1, 1});
    return copy;
}

std::vector<SceneObject*> WidgetLists::Fill(const std::vector<SceneObject*>& list, int32_t needCount, SceneObject* objT,
                                            SceneObject* partetObj) {
    if (list.empty() && (!objT || !partetObj)) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog, "if list.Count == 0, objT or partetObj cannot null!!!");
        return {};
    }
    const auto count = static_cast<int32_t>(list.size());
    for (int32_t i = 0; i < count; ++i) list[static_cast<std::size_t>(i)]->SetActive(i < needCount);
    std::vector<SceneObject*> copies;
    for (int32_t i = count; i < needCount; ++i) {
        copies.push_back(Copy(objT ? *objT : *list.front(), list.empty() ? partetObj : list.front()->Parent()));
        copies.back()->SetActive(true);
    }
    return copies;
}
