#include "features/tasks/task.h"

#include "config/task_tables.h"

int32_t Task::taskId() const { return m_td->m_id; }
