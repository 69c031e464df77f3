#pragma once
#include <cstdint>
#include <string_view>

#include "platform/base/math.h"

// A place to walk to. The zero position stands for none.
class TaskPath {
public:
    TaskPath(int32_t id, const Vector3& position) : m_transferId(id), m_position(position) {}
    explicit TaskPath(std::string_view cell);  // "map,x,y,z" or "map,x,z"

    int32_t transferId() const { return m_transferId; }  // the map on which it lies
    const Vector3& position() const { return m_position; }
    void SetPosition(const Vector3& position) { m_position = position; }

private:
    int32_t m_transferId = 0;
    Vector3 m_position;
};
