#include "features/activities/activity_data.h"

#include "config/activity_tables.h"
#include "framework/helpers/helpers.h"

ActivityDataBase::ActivityDataBase(const ActivityDef* def) : m_def(def) {
    if (!def) return;
    m_id = def->m_iD;
    m_name = Helpers::Language(def->m_name);
}
