#pragma once
#include "platform/base/math.h"

class XmlConfigMap;

// The map that the player is on or about to enter.
class MapData {
public:
    int32_t m_mapID = 0;
    int32_t m_copyMapConfigID = 0;  // Copy_infoDef of the dungeon entered
    int64_t m_mapServerID = 0;
    int32_t m_nextMapID = 0;  // behind the portal just entered
    int32_t SceneHeight = 0, SceneWidth = 0;
    Vector3 m_nextPos;  // where a portal leads to; zero when none is pending
    const XmlConfigMap* m_mapData = nullptr;

    // A change of map is under way. Reads false by itself 2 s after it was written: a lost reply never blocks anyone.
    bool m_isChangingMap() const;
    void SetChangingMap(bool changing);

private:
    bool m_changing = false;
    double m_changingSince = 0;
};
