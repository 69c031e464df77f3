/*
 * Reads the scene list and the map files from XML into typed sections. SceneGroup has to be loaded
 * first, because InitAllXmlConfigMap takes its map ids from there and reads one file for each.
 * Within a map file the class attribute of an element picks the section, a Read overload fills it
 * and Add stores it. A MapError thrown on that path ends the file but keeps the sections already
 * stored.
 */
#include "config/map_config.h"

#include <pugixml.hpp>

#include "framework/core/debug_helper.h"
#include "platform/assets/assets.h"

namespace {

// Ends the reading of a map's file.
struct MapError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// pugixml answers a missing child or attribute with an empty handle whose value is "", so callers
// need no checks.
std::string_view Value(const pugi::xml_node& record, const char* name) {
    return record.child(name).attribute("value").value();
}
// A missing or unreadable number becomes 0, here and in Float.
int32_t Int(const pugi::xml_node& record, const char* name) { return ReadInt(Value(record, name)).value_or(0); }
float Float(const pugi::xml_node& record, const char* name) { return ReadFloat(Value(record, name)).value_or(0.0f); }
Vector3 Point(const pugi::xml_node& point) { return {Float(point, "x"), Float(point, "y"), Float(point, "z")}; }

// The elements inside a node; comments and texts carry no data.
std::vector<pugi::xml_node> Elements(const pugi::xml_node& node) {
    std::vector<pugi::xml_node> elements;
    for (const pugi::xml_node& child : node.children()) {
        if (child.type() == pugi::node_element) elements.push_back(child);
    }
    return elements;
}

// The string_view makes this a comparison of text; two plain char pointers would compare
// addresses.
bool IsNamed(const pugi::xml_node& section, std::string_view name) { return section.name() == name; }

void Read(NpcXmlConfig& section, const pugi::xml_node& node) {
    // The class attribute has already matched here; with another element name the section still
    // exists, but empty.
    if (!IsNamed(node, "npcdef")) return;
    for (const pugi::xml_node& record : Elements(node)) {
        const NpcInfo info{Int(record, "id"), Point(record.child("position"))};
        // emplace refuses an id that is already there, so the first record stays and the later one
        // is only logged.
        if (section.m_data.emplace(info.id, info).second) continue;
        DebugHelper::LogWarning(DebugTypeEnum::OtherLog, Format("NPC id{0}已存在", info.id));
    }
}

void Read(MonsterXmlConfig& section, const pugi::xml_node& node) {
    if (!IsNamed(node, "monsterdef")) return;
    for (const pugi::xml_node& record : Elements(node)) {
        section.m_data.push_back(
            {Int(record, "id"), Point(record.child("position")), Float(record, "radius"), Int(record, "number")});
    }
}

void Read(PortalXmlConfig& section, const pugi::xml_node& node) {
    for (const pugi::xml_node& record : Elements(node)) {
        const PortalInfo info{Int(record, "id"), Point(record.child("position")), Float(record, "radius"),
                              Point(record.child("bornPosition"))};
        if (section.m_data.emplace(info.id, info).second) continue;
        DebugHelper::Log(DebugTypeEnum::OtherLog, Format("传送门id{0}已存在", info.id));
    }
}

void Read(SafeAreaXmlConfig& section, const pugi::xml_node& node) {
    if (!IsNamed(node, "safeareadef")) return;
    for (const pugi::xml_node& record : Elements(node)) {
        // An area without any attribute ends the section quietly and keeps the areas before it.
        // One that has attributes but no readable areainfotype throws instead, which loses the
        // whole section.
        if (!record.first_attribute()) return;
        const auto type = ReadInt(record.attribute("areainfotype").value());
        if (!type) throw MapError("a safe area has no areainfotype");
        SafeAreaInfo info;
        info.m_areaType = static_cast<AreaInfo_Type>(*type);
        for (const pugi::xml_node& corner : Elements(record)) {
            info.safeArea.push_back(IsNamed(corner, "position") ? Point(corner) : Vector3{});
        }
        // Needs all corners, so it comes after the loop and before the move.
        info.CalculateRect();
        section.m_data.push_back(std::move(info));
    }
}

void Read(CarriagePathXmlConfig& section, const pugi::xml_node& node) {
    if (!IsNamed(node, "carriagepathdef")) return;
    for (const pugi::xml_node& record : Elements(node)) {
        section.m_data.push_back({Int(record, "id"), Point(record.child("position"))});
    }
}

template <class Section>
void Add(std::optional<Section>& place, const pugi::xml_node& node) {
    // The first section stays; the throw stops the reading of all that follows.
    if (place) throw MapError(Format("a second section {0}", node.attribute("class").value()));
    // Filled apart from its place, so that a throw in Read leaves the place empty and not half
    // filled.
    Section section;
    Read(section, node);
    place = std::move(section);
}

bool Parse(pugi::xml_document& document, std::string_view xml, const std::string& file) {
    const auto result = document.load_buffer(xml.data(), xml.size());
    if (result) return true;
    // Counts the line breaks before the error: with two of them ahead of the offset, the line is
    // 3. The offset is capped at the text's length.
    const auto line = 1 + std::count(xml.begin(), xml.begin() + std::min<std::size_t>(result.offset, xml.size()), '\n');
    DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("{0}: line {1}: {2}", file, line, result.description()));
    return false;
}

}  // namespace

// Grows the rectangle corner by corner and relies on corners that share two x and two z values.
// For (10,5), (20,5), (20,9), (10,9) the second corner sets the width to 10, the third the height
// to 4, and x and y stay 10 and 5. The inequality tests matter: a corner on the current edge would
// otherwise set the size back to 0.
const Rect& SafeAreaInfo::CalculateRect() {
    m_rect = {};
    if (safeArea.empty()) return m_rect;
    m_rect.x = safeArea[0].x;
    m_rect.y = safeArea[0].z;
    for (const Vector3& corner : safeArea) {
        if (corner.z != m_rect.y) m_rect.height = std::abs(corner.z - m_rect.y);
        m_rect.y = std::min(m_rect.y, corner.z);
        if (corner.x != m_rect.x) m_rect.width = std::abs(corner.x - m_rect.x);
        m_rect.x = std::min(m_rect.x, corner.x);
    }
    return m_rect;
}

void XmlConfigMap::Load(std::string_view xml, const std::string& file) {
    // Emptied before parsing, so a file that fails leaves nothing of an earlier load.
    m_data = {};
    pugi::xml_document document;
    if (!Parse(document, xml, file)) return;
    try {
        // The sections lie two levels down, in the first element inside the root; further elements
        // beside it are not read.
        const auto container = Elements(document.document_element());
        if (container.empty()) return;
        for (const pugi::xml_node& node : Elements(container[0])) {
            const pugi::xml_attribute kind = node.attribute("class");
            // Only logged: the empty name matches no section below, and the loop goes on.
            if (!kind) DebugHelper::LogError(DebugTypeEnum::OtherLog, node.name());
            const std::string_view name = kind.value();
            // The index decides the section type and so the Read overload; it has to follow the
            // tuple's order in the header.
            if (name == "NpcDef") Add(std::get<0>(m_data), node);
            if (name == "MonsterDef") Add(std::get<1>(m_data), node);
            if (name == "PortalDef") Add(std::get<2>(m_data), node);
            if (name == "SafeAreaDef") Add(std::get<3>(m_data), node);
            if (name == "CarriagePathDef") Add(std::get<4>(m_data), node);
        }
    } catch (const MapError& error) {
        DebugHelper::LogError(DebugTypeEnum::OtherLog,
                              Format("{0}: {1}; the sections before it stay", file, error.what()));
    }
}

void SceneGroup::LoadFile() {
    if (const auto text = AssetStore::Get().Load<BytesAsset>("Xml/Scenes")) Load(text->bytes, "Xml/Scenes");
}

void SceneGroup::Load(std::string_view xml, const std::string& file) {
    m_scenes.clear();
    pugi::xml_document document;
    if (!Parse(document, xml, file)) return;
    std::string mapID, sceneName;  // an empty one repeats that of the element before
    for (const pugi::xml_node& node : Elements(document.document_element())) {
        const pugi::xml_attribute id = node.attribute("mapID"), name = node.attribute("sceneName");
        // Carried over before the checks, so even an element that is left out changes what the
        // next one inherits.
        if (*id.value()) mapID = id.value();
        if (*name.value()) sceneName = name.value();
        const auto number = ReadInt(mapID);
        // emplace stands last, so it runs only for a complete element, and its failure means that
        // the map id is already taken.
        if (!id || !name || !number || !m_scenes.emplace(*number, sceneName).second) {
            DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("{0}: map \"{1}\", scene \"{2}\" is left out", file,
                                                                  id.value(), name.value()));
        }
    }
}

std::string SceneGroup::Get(int32_t mapID) const {
    const auto found = m_scenes.find(mapID);
    return found == m_scenes.end() ? std::string() : found->second;
}

std::vector<int32_t> SceneGroup::GetSceneMapList() const {
    std::vector<int32_t> maps;
    for (const auto& [mapID, scene] : m_scenes) maps.push_back(mapID);
    return maps;
}

void XmlConfigMapData::InitAllXmlConfigMap() {
    // Destroys the maps, so pointers from GetMapXml must not be kept across this call.
    m_XmlConMapDataDic.clear();
    for (const int32_t mapID : SceneGroup::instance().GetSceneMapList()) {
        const std::string path = Format("Xml/{0}", mapID);
        const auto text = AssetStore::Get().Load<BytesAsset>(path);
        // Made before the text is checked, so a listed map without a file gets an empty entry and
        // GetMapXml gives no null for it.
        XmlConfigMap& map = m_XmlConMapDataDic[mapID];
        if (text) map.Load(text->bytes, path);
    }
}

const XmlConfigMap* XmlConfigMapData::GetMapXml(int32_t mapID) const {
    const auto found = m_XmlConMapDataDic.find(mapID);
    return found == m_XmlConMapDataDic.end() ? nullptr : &found->second;
}
