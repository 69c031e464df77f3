/*
 * Reads the goal of a task from its table cell and keeps the progress towards it. The constructor
 * asks FormOf where the count stands, then fills in what the kind needs: a name, monsters, objects
 * or an item. Later numbers come in through ProgressUpdate, from outside or from LookAtPlayer, and
 * mostly end in Reach, which ignores them once the goal is met. Gather and carriage tasks set
 * their state anew each time and can become incomplete again.
 */
#include "features/tasks/task_target.h"

#include "config/boss_tables.h"
#include "config/item_tables.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "features/camps/camp_manager.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "player/player_data.h"

namespace {
using Kind = Task_Detai_Type;

// Where the cell of a kind holds its count, and how many fields it has then.
struct Form {
    std::size_t fields, count;
    bool canBeLonger = false;
};
// Positions count from 0: a Kill cell "0,12,5" has three fields and its count, 5, at position 2.
// Kill needs exactly three; the other kinds in its group may have more.
Form FormOf(Kind kind) {
    switch (kind) {
        case Kind::Kill:
        case Kind::GatherTask:
        case Kind::OrdealTask:
        case Kind::Mining:
        case Kind::CarriageTask: return {3, 2, kind != Kind::Kill};
        case Kind::Collection:
        case Kind::Guide: return {5, 2};
        case Kind::Pick: return {4, 2};
        case Kind::FinishDailyTask: return {3, 1};
        case Kind::EquipCollection: return {4, 3};
        default: return {2, 1};
    }
}
int32_t Bag(int32_t item) { return Helpers::playerData().m_items->GetPackageIDItemNum(item); }
}  // namespace

TaskTarget::TaskTarget(Kind kind, std::string_view cell, int32_t simpleDes) : m_kind(kind) {
    if (kind == Kind::MultiKillTask) {
        m_name = Helpers::Language(simpleDes);
        ReadSeveral(cell);
        return;
    }
    const std::vector<std::string> fields = Split(cell, ',');
    const Form form = FormOf(kind);
    // This check guards the unchecked indexing in number() below. Talk and JoinCamp have nothing
    // to count, so their cells aren't read.
    if (kind == Kind::Talk || kind == Kind::JoinCamp || fields.size() < form.fields ||
        (fields.size() > form.fields && !form.canBeLonger))
        return;
    const auto number = [&](std::size_t field) { return ReadInt(fields[field]).value_or(0); };
    m_count = number(form.count);
    switch (kind) {
        case Kind::Kill:
            // The cell names a species; each monster of it counts, and the first lends its name.
            if (const auto* species = MonsterPropertyDefManager::instance().GetDataBySpeciesType(number(1))) {
                m_name = species->front()->m_name;
                for (const MonsterPropertyDef* def : *species) m_monsters.push_back(def->m_id);
            }
            break;
        case Kind::Pick:
            // "11-12" gives the objects 11 and 12; parts that aren't numbers are left out.
            for (const std::string& object : Split(fields[3], '-')) {
                if (const auto id = ReadInt(object)) m_objects.push_back(*id);
            }
            m_name = Helpers::Language(number(1));
            break;
        case Kind::Collection:
        case Kind::Guide: m_name = Helpers::Language(number(1)); break;
        case Kind::GatherTask:
        case Kind::Mining: {
            m_item = number(1);
            const ItemDef* item = ItemDefManager::instance().GetDataByID(m_item);
            m_name = item ? item->m_name : "";
            break;
        }
        case Kind::OrdealTask: {
            const Copy_infoDef* dungeon = Copy_infoDefManager::instance().GetDataByID(number(1));
            m_name = dungeon ? Helpers::Language(dungeon->m_name) : "";
            break;
        }
        // Only the number is set here. Whether the level suffices is settled by LookAtPlayer or
        // the next progress.
        case Kind::Upgrade: m_number = Helpers::level(); break;
        default: break;
    }
    // The item may be in the bag already. This has to follow the switch, which sets m_item.
    if (kind == Kind::GatherTask) LookAtPlayer();
}

// "x,monster,count;…": the first count of each monster.
void TaskTarget::ReadSeveral(std::string_view cell) {
    // "1,20,5;1,21,3;2,20,9" gives the monsters 20 and 21 and a count of 5 + 3 = 8, as the second
    // entry for 20 is passed over.
    for (const std::string& entry : Split(cell, ';')) {
        const std::vector<std::string> fields = Split(entry, ',');
        const auto monster = fields.size() == 3 ? ReadInt(fields[1]) : std::nullopt;
        if (!monster || std::find(m_monsters.begin(), m_monsters.end(), *monster) != m_monsters.end()) continue;
        m_monsters.push_back(*monster);
        m_count += ReadInt(fields[2]).value_or(0);
    }
}

void TaskTarget::Reach(int32_t number) {
    // With a goal of 5, a 5 completes it and a later 2 changes nothing; Reset opens it again.
    if (m_isComplete) return;
    m_number = number;
    m_isComplete = number >= m_count;
}

void TaskTarget::ProgressUpdate(int32_t progress) {
    switch (m_kind) {
        case Kind::Talk: return;
        // Any camp above 0 will do, and once joined it stays complete.
        case Kind::JoinCamp: m_isComplete = m_isComplete || progress > 0; return;
        case Kind::CarriageTask:
            m_number = progress;
            m_isComplete = progress >= m_count;
            return;
        case Kind::GatherTask:  // told which item has come or gone
            if (m_item == 0 || progress != m_item) return;
            // The bag is counted afresh, so giving items away can undo the completion.
            m_number = Bag(m_item);
            m_isComplete = m_number >= m_count;
            return;
        // Progress comes in two forms: the item's own id means "count the bag", other numbers are
        // the count itself. For item 3001, a 3001 with 4 in the bag reaches 4, and a 2 reaches 2.
        case Kind::Mining: return Reach(m_item != 0 && progress == m_item ? Bag(m_item) : progress);
        default: return Reach(progress);
    }
}

void TaskTarget::LookAtPlayer() {
    if (m_kind == Kind::Upgrade) Reach(Helpers::level());
    if (m_kind == Kind::JoinCamp) ProgressUpdate(CampManager::instance().m_campID);
    // Passing the target's own item makes ProgressUpdate count the bag.
    if (m_kind == Kind::GatherTask && m_item != 0) ProgressUpdate(m_item);
}

void TaskTarget::Reset() {
    // Level and camp belong to the player, not to this attempt, so their number stays. Completion
    // is cleared for each kind, and LookAtPlayer can settle it again.
    const bool keepsNumber = m_kind == Kind::Upgrade || m_kind == Kind::JoinCamp;
    if (!keepsNumber) m_number = 0;
    m_isComplete = false;
}
