/*
 * Lists the rows of one table as ways to gain something, grouped by m_index, and leads the player
 * along the one he presses. Showing the window builds the column of types and selects Gold; a
 * command or a press on a type also ends in Select, which refills the list of ways. A node keeps a
 * pointer to its table row, and its press hands that row to Go, closing the window only when Go
 * reports success.
 */
#include "features/get_stronger/strong_window.h"

#include "config/task_tables.h"
#include "features/activities/activity_manager.h"
#include "features/tasks/way_there.h"
#include "framework/helpers/helpers.h"
#include "game/unlock_functions.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"

SCRIPT(StrongTypeNode, (m_name, m_button), ())
SCRIPT(StrongInfoNode, (m_head, m_name, m_info, m_button), (Click))
SCRIPT(UIStrongControl, (m_waysTab, m_typeList, m_strongList), (OnType))
SCRIPT(UIStrong, (), ())

namespace {
auto Rows() { return MakeStrongDefManager::instance().data(); }
// Only an m_openType of 1 depends on an activity; any other value passes here, whatever its
// m_activityID.
bool IsToday(const MakeStrongDef& way) {
    return way.m_openType != 1 || ActivityManager::instance().IsOpenActivity(way.m_activityID);
}
}  // namespace

void StrongInfoNode::Set(const MakeStrongDef& def) {
    m_def = &def;
    m_head->SetSprite(def.m_icon);
    m_name->SetText(Helpers::Language(def.m_name));
    m_info->SetText(Helpers::Language(def.m_info));
    m_button->Object().SetActive(def.m_openType > 0);
}

void StrongInfoNode::Click() {
    if (Go(Need(m_def))) Need(Object().GetAbove<UIStrongControl>()).Close();
}

bool StrongInfoNode::IsOpen(const MakeStrongDef& way) {
    return way.m_openType > 0 && IsToday(way) &&
           UnlockFunctionManager::IsUnlockByFunctionType(static_cast<Function_Type>(way.m_taskID), false);
}
bool StrongInfoNode::Go(const MakeStrongDef& way) {
    constexpr int32_t kToSomebody = 3, kNotOpen = 70352;
    if (!IsToday(way)) return Helpers::Say(kNotOpen), false;
    // A 3 in the table becomes WayThere::kNpc. Any other number goes through unchanged, so the
    // table and WayThere must agree on those.
    const int32_t kind = way.m_openType == kToSomebody ? WayThere::kNpc : way.m_openType;
    return WayThere{kind, way.m_uIName, way.m_command, way.m_mapID, way.m_posX, way.m_posY, 0, way.m_taskID}.Go();
}

void UIStrongControl::Show() {
    UIPanelControl::Show();
    std::vector<const MakeStrongDef*> types;
    for (const MakeStrongDef& row : Rows()) {
        // The first row of each type stands for it: rows with m_index 1, 1, 2 give two nodes, in
        // the table's order.
        if (std::ranges::find(types, row.m_index, &MakeStrongDef::m_index) == types.end()) types.push_back(&row);
    }
    Helpers::ShowRows(m_typeList, types, [](StrongTypeNode& node, const MakeStrongDef* row) {
        node.m_index = row->m_index;
        node.m_name->SetText(Helpers::Language(row->m_headName));
    });
    Select(static_cast<int32_t>(mStrongType::Gold));
}

// Text that gives no number selects type 0; if no row has that index, Select leaves the list as it
// was.
void UIStrongControl::SetCommand(const std::string& command) { Select(ReadInt(command).value_or(0)); }
void UIStrongControl::OnType(SceneObject* node) { Select(node->Get<StrongTypeNode>()->m_index); }

void UIStrongControl::Select(int32_t type) {
    m_waysTab->SetValue(true);
    std::vector<const MakeStrongDef*> ways;
    for (const MakeStrongDef& row : Rows()) {
        if (row.m_index == type) ways.push_back(&row);
    }
    // Past this point there is at least one way, which m_strongList[0] below relies on.
    if (ways.empty()) return;
    for (const Ref<StrongTypeNode>& node : m_typeList) {
        node->m_button->SetQuietly(node->m_index == type);
        if (node->m_index == type) Need(node->Object().GetAbove<ScrollView>()).Reveal(node->Object());
    }
    Helpers::ShowRows(m_strongList, ways, [](StrongInfoNode& node, const MakeStrongDef* row) { node.Set(*row); });
    Helpers::ShowFromStart(m_strongList[0]->Object());
}
