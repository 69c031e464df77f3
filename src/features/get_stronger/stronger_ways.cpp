/*
 * Offers the first open way for each of six types, as many as there are cells to show them. A
 * press only stores the row's id and asks to leave the dungeon; the way itself is taken once the
 * change of scene is over. The wish is kept in the single WayOutside and not in the pressed cell,
 * so it doesn't hang on that cell.
 */
#include "features/get_stronger/stronger_ways.h"

#include "config/task_tables.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/get_stronger/strong_window.h"
#include "framework/core/scene_events.h"
#include "framework/core/singletons.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "scene/scene_helper.h"

SCRIPT(StrongerWay, (m_icon, m_name, m_info), (Go))
SCRIPT(StrongerWays, (m_ways), ())

namespace {
// Where he goes once he is out. The wish lasts for one change of map.
class WayOutside : public SingleInstance<WayOutside> {
public:
    WayOutside() { Listen(SceneEventEnum::SceneChangeOver, this, &WayOutside::HasArrived); }
    void Want(int32_t row) {
        // Stored before the request to leave, so that it is there when the scene change ends.
        m_row = row;
        Helpers::instance().IsBeginFight = false;  // which leads back to the arena's window
        DungeonRequests::Leave();
    }

private:
    void HasArrived() {
        // Taking the id out and leaving 0 ends the wish even if this change of map was of another
        // type, so a later one doesn't act on it.
        const MakeStrongDef* def = MakeStrongDefManager::instance().GetDataByID(std::exchange(m_row, 0));
        if (def && SceneHelper::CurrentMapType() == ChangeMapTypeEnum::LeaveCopy_Map) StrongInfoNode::Go(*def);
    }
    int32_t m_row = 0;
};

// The first way to each of what a fighter lacks.
std::vector<const MakeStrongDef*> OpenWays() {
    using enum mStrongType;
    std::vector<const MakeStrongDef*> ways;
    // The order is the priority: with three cells and all six types open, Strong, Equip and Stone
    // are shown.
    for (const mStrongType type : {Strong, Equip, Stone, Cimelia, Exp, Gold}) {
        for (const MakeStrongDef& def : MakeStrongDefManager::instance().data()) {
            if (static_cast<mStrongType>(def.m_index) != type || !StrongInfoNode::IsOpen(def)) continue;
            ways.push_back(&def);
            break;
        }
    }
    return ways;
}
}  // namespace

void StrongerWay::Set(const MakeStrongDef& def) {
    m_row = def.m_id;
    m_icon->SetSprite(def.m_icon);
    m_name->SetText(Helpers::Language(def.m_name));
    m_info->SetText(Helpers::Language(def.m_info));
}
void StrongerWay::Go() { WayOutside::instance().Want(m_row); }

void StrongerWays::Enabled() {
    const std::vector<const MakeStrongDef*> ways = OpenWays();
    for (std::size_t i = 0; i < m_ways.size(); ++i) {
        // Cells beyond the ways found are hidden: two ways and three cells leave the third one
        // off.
        m_ways[i]->Object().SetActive(i < ways.size());
        if (i < ways.size()) m_ways[i]->Set(*ways[i]);
    }
}
