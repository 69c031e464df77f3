/*
 * Stamps the mark with its time at each write; writing true again starts the span afresh.
 */
#include "scene/map_data.h"

#include "platform/objects/clock.h"

bool MapData::m_isChangingMap() const { return m_changing && Clock::Time() - m_changingSince <= 2.0; }

void MapData::SetChangingMap(bool changing) {
    m_changing = changing;
    m_changingSince = Clock::Time();
}
