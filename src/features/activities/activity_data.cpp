#include "features/activities/activity_data.h"

#include "config/activity_tables.h"
#include "framework/helpers/helpers.h"

ActivityDataBase::ActivityDataBase(const ActivityDef* def) : m_def(def) {
    if (!def) return;
    m_id = def->m_iD;
    m_name = Helpers::Language(def->m_name);
}

ActivityTab_Type ActivityDataBase::tabType() const {
    return m_def ? static_cast<ActivityTab_Type>(m_def->m_type) : ActivityTab_Type::None;
}
bool ActivityDataBase::isShow() const { return m_isShow || (m_def && m_def->m_alwaysShow == 1); }
