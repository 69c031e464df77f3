#pragma once
#include <ranges>

#include "platform/objects/scene_object.h"

// What to loop over when looking through a list's rows: those that are shown. One that never was has no widgets yet.
//     for (const auto& row : ShownRows(m_members)) …
template <class Row>
auto ShownRows(const std::vector<Ref<Row>>& rows) {
    return rows | std::views::filter([](const Ref<Row>& row) { return row->Object().IsActiveSelf(); });
}
