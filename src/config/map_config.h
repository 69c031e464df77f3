#pragma once
#include <tuple>

#include "framework/core/singletons.h"
#include "platform/base/math.h"
#include "platform/base/ordered_map.h"

// What the level designers placed in a map, one XML file for each. Positions lie on the ground: x and z, y upwards.

struct NpcInfo {
    int32_t id = 0;  // NpcDef
    Vector3 position;
};
struct MonsterInfo {
    int32_t id = 0;  // MonsterPropertyDef
    Vector3 position;
    float radius = 0;
    int32_t number = 0;
};
struct PortalInfo {
    int32_t id = 0;  // TransdoorsDef
    Vector3 position;
    float radius = 0;
    Vector3 bornPosition;
};
struct CarriagePathInfo {
    int32_t id = 0;
    Vector3 position;
};

enum class AreaInfo_Type : int32_t { SafeArea, RedVillageSafeArea, RedVillage };
struct SafeAreaInfo {
    std::vector<Vector3> safeArea;  // its corners
    AreaInfo_Type m_areaType = AreaInfo_Type::SafeArea;
    Rect m_rect;  // over x and z
    const Rect& CalculateRect();
};

// The sections. Of two people or portals with one id the first counts.
template <class Info>
struct PlacedById {
    OrderedMap<int32_t, Info> m_data;
    const Info* Get(int32_t id) const {
        const auto found = m_data.find(id);
        return found == m_data.end() ? nullptr : &found->second;
    }
};
struct NpcXmlConfig : PlacedById<NpcInfo> {};
struct PortalXmlConfig : PlacedById<PortalInfo> {};
struct MonsterXmlConfig {
    std::vector<MonsterInfo> m_data;
};
struct SafeAreaXmlConfig {
    std::vector<SafeAreaInfo> m_data;
};
struct CarriagePathXmlConfig {
    std::vector<CarriagePathInfo> m_data;
};

class XmlConfigMap {
public:
    // A broken file leaves the sections before the break; `file` is for the log.
    void Load(std::string_view xml, const std::string& file);
    // Null when the map has none.
    template <class Section>
    const Section* Get() const {
        const auto& section = std::get<std::optional<Section>>(m_data);
        return section ? &*section : nullptr;
    }

private:
    std::tuple<std::optional<NpcXmlConfig>, std::optional<MonsterXmlConfig>, std::optional<PortalXmlConfig>,
               std::optional<SafeAreaXmlConfig>, std::optional<CarriagePathXmlConfig>>
        m_data;
};

// The maps that the client knows and the scene that shows each.
class SceneGroup : public SingleInstance<SceneGroup> {
public:
    void LoadFile();
    void Load(std::string_view xml, const std::string& file);
    std::string Get(int32_t mapID) const;  // empty for an unknown map
    std::vector<int32_t> GetSceneMapList() const;

private:
    OrderedMap<int32_t, std::string> m_scenes;
};

class XmlConfigMapData : public SingleInstance<XmlConfigMapData> {
public:
    // Reads the file of every map in the scene list; one without a file is empty.
    void InitAllXmlConfigMap();
    const XmlConfigMap* GetMapXml(int32_t mapID) const;
    const OrderedMap<int32_t, XmlConfigMap>& GetXMLConfigMapDataDic() const { return m_XmlConMapDataDic; }

private:
    OrderedMap<int32_t, XmlConfigMap> m_XmlConMapDataDic;
};
