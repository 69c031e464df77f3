/*
 * Reads a table cell into a place.
 */
#include "features/tasks/task_path.h"

#include "platform/base/text.h"

TaskPath::TaskPath(std::string_view cell) {
    const std::vector<std::string> parts = Split(cell, ',');
    // Cells of another length leave the zero position.
    if (parts.size() != 3 && parts.size() != 4) return;
    const auto number = [&](std::size_t index) { return ReadFloat(parts[index]).value_or(0); };
    m_transferId = ReadInt(parts[0]).value_or(0);
    // "5,10,20" means map 5, x 10, z 20.
    m_position = parts.size() == 4 ? Vector3{number(1), number(2), number(3)} : Vector3{number(1), 0, number(2)};
}
