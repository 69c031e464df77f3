#include "features/get_stronger/strong_window.h"

#include "config/task_tables.h"
#include "features/activities/activity_manager.h"
#include "features/tasks/way_there.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"

SCRIPT(StrongTypeNode, (m_name, m_button), ())
SCRIPT(StrongInfoNode, (m_head, m_name, m_info, m_button), (Click))
SCRIPT(UIStrongControl, (m_waysTab, m_typeList, m_strongList), (OnType))
SCRIPT(UIStrong, (), ())

namespace {
auto Rows() { return MakeStrongDefManager::instance().data(); }
}  // namespace

void StrongInfoNode::Set(const MakeStrongDef& def) {
    m_def = &def;
    m_head->SetSprite(def.m_icon);
    m_name->SetText(Helpers::Language(def.m_name));
    m_info->SetText(Helpers::Language(def.m_info));
    m_button->Object().SetActive(def.m_openType > 0);
}

void StrongInfoNode::Click() {
    const MakeStrongDef& def = Need(m_def);
    if (def.m_openType == 1 && !ActivityManager::instance().IsOpenActivity(def.m_activityID)) return;
    constexpr int32_t kToSomebody = 3;
    const int32_t kind = def.m_openType == kToSomebody ? WayThere::kNpc : def.m_openType;
    const WayThere way{kind, def.m_uIName, def.m_command, def.m_mapID, def.m_posX, def.m_posY, 0, def.m_taskID};
    if (way.Go()) Need(Object().GetAbove<UIStrongControl>()).Close();
}

void UIStrongControl::Show() {
    UIPanelControl::Show();
    std::vector<const MakeStrongDef*> types;
    for (const MakeStrongDef& row : Rows()) {
        if (std::ranges::find(types, row.m_index, &MakeStrongDef::m_index) == types.end()) types.push_back(&row);
    }
    Helpers::ShowRows(m_typeList, types, [](StrongTypeNode& node, const MakeStrongDef* row) {
        node.m_index = row->m_index;
        node.m_name->SetText(Helpers::Language(row->m_headName));
    });
    Select(static_cast<int32_t>(mStrongType::Gold));
}

void UIStrongControl::SetCommand(const std::string& command) { Select(ReadInt(command).value_or(0)); }
void UIStrongControl::OnType(SceneObject* node) { Select(node->Get<StrongTypeNode>()->m_index); }

void UIStrongControl::Select(int32_t type) {
    m_waysTab->SetValue(true);
    std::vector<const MakeStrongDef*> ways;
    for (const MakeStrongDef& row : Rows()) {
        if (row.m_index == type) ways.push_back(&row);
    }
    if (ways.empty()) return;
    for (const Ref<StrongTypeNode>& node : m_typeList) node->m_button->SetQuietly(node->m_index == type);
    Helpers::ShowRows(m_strongList, ways, [](StrongInfoNode& node, const MakeStrongDef* row) { node.Set(*row); });
    Helpers::ShowFromStart(m_strongList[0]->Object());
}
