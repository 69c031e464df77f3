/*
 * Puts dropped items and traps on the ground and lets the player pick up the items by walking to
 * them. The managers build an object for each server id and keep it in a table until it is deleted
 * or the map is cleared. An item stays hidden for a moment after Place, then Show reveals it and
 * gives it a name plate from the pool. From then on Frame watches the player's distance and sends
 * the request, with two flags that keep it from being repeated.
 */
#include "units/drop_item.h"

#include "combat/auto_realize.h"
#include "config/codes.h"
#include "config/item_tables.h"
#include "config/skill_tables.h"
#include "framework/core/debug_helper.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/pool.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "items/item_requests.h"
#include "platform/world/navigation.h"
#include "units/head_binders.h"
#include "units/main_character.h"
#include "units/unit_records.h"

SCRIPT(DropItem, (), ())
SCRIPT(Trap, (), ())

namespace {
void ClearGround() {
    TrapManager::instance().Clear();
    DropItemManager::instance().Clear();
}
// The same clearing is hooked to leaving the map and to resuming, so ids from before cannot block
// new ones as duplicates in Add.
const Step s_leaveMap{LeaveMap::TrapManager, &ClearGround};
const Step s_resume{Resume::TrapManager, &ClearGround};

SceneObject* Stand(const std::string& model, const Vector3& pos) {
    SceneObject* object = SceneObject::Create(model);
    // If the model cannot be loaded the object still exists at its place, only without a figure,
    // so its component can be added all the same.
    if (const auto thing = AssetStore::Get().Load<Template>("Model/" + model)) thing->Instantiate(object);
    object->SetPosition(pos);
    object->Add<NavigationAgent>();  // keeps to the ground
    return object;
}
}  // namespace

// ---- One thing

const ItemDef* DropItem::itemDef() const { return ItemDefManager::instance().GetDataByID(m_itemID); }

bool DropItem::CanPick() const {
    // A single owner 0 means anybody. An empty list means nobody, and a 0 among several owners
    // opens nothing.
    if (m_ownerIdList.size() == 1 && m_ownerIdList[0] == 0) return true;
    return std::find(m_ownerIdList.begin(), m_ownerIdList.end(), Helpers::playerInfo().m_ID) != m_ownerIdList.end();
}

bool DropItem::CanAutoPick() const {
    const ItemDef* def = itemDef();
    if (!def) return false;
    const AccountData& wishes = LocallySaveFile::instance().data();
    switch (static_cast<ITEM_TYPE>(def->m_type)) {
        case ITEM_TYPE::EQUIP_ITEM: {
            const bool picks[] = {wishes.m_equWhitePick, wishes.m_equGreenPick, wishes.m_equBluePick,
                                  wishes.m_equPurplePick, wishes.m_equGoldPick};
            // Must come before the lookup, which uses the quality less one as its index. Quality 3
            // reads picks[2], the blue setting; 6 to 8 are taken whatever the settings say and
            // never reach the array, which has five entries.
            if (def->m_quality < 1 || def->m_quality > 8) return false;
            return def->m_quality > 5 || picks[def->m_quality - 1];
        }
        case ITEM_TYPE::EXPEND_ITEM: return wishes.m_propPick;
        case ITEM_TYPE::DRUG_ITEM: return wishes.m_drugPick;
        case ITEM_TYPE::COIN_ITEM: return wishes.m_moneyPick;
        default: return wishes.m_otherPick;
    }
}

void DropItem::Place(int64_t serverId, int32_t itemId, const Vector3& pos, std::vector<int64_t> owners) {
    constexpr float kFalls = 0.5f;
    m_serverID = serverId;
    m_itemID = itemId;
    m_pos = pos;
    m_ownerIdList = std::move(owners);
    for (SceneObject* each : Object().Children()) each->SetActive(false);
    // The item is both hidden and disabled until Show turns it on again half a second later.
    SetEnabled(false);
    CallLater(kFalls, Callback(this, &DropItem::Show));
}

void DropItem::Show() {
    for (SceneObject* each : Object().Children()) each->SetActive(true);
    SetEnabled(true);
    const ItemDef* def = itemDef();
    m_bind = PoolManager::instance().Spawn<UIDropBind>("DropBind");
    // Without a definition or a binder there is no plate, but the item is already enabled and can
    // still be picked up.
    if (!def || !m_bind) return;
    auto plate = std::make_shared<GamePlayerInfo>();
    plate->m_name = Helpers::GetStringByQuality(def->m_name, def->m_quality, 0);
    plate->m_modelName = def->m_dropicon;
    // UIObjectBind::SetData adds START_HIGHT again, so the subtraction cancels it: 0.6 - 2.5 =
    // -1.9, and -1.9 + 2.5 leaves the plate 0.6 above the item.
    plate->m_nameoffset = 0.6f - UIObjectBind::START_HIGHT;  // right above the ground
    plate->IsShowShadow = false;
    m_bind->Object().SetParent(&Object());
    m_bind->SetHead(plate);
    // Comes after the parent and the record are set, because a binder that already has its layout
    // fills the plate at once. One that is still loading does so when the load ends.
    m_bind->Init();
}

void DropItem::Frame() {
    constexpr float kReach = 0.8f;
    const MainCharacter* self = MainCharacter::instance();
    if (!self || !self->m_control || MainCharacter::IsDead()) return;
    const Vector3 way = Helpers::playerInfo().m_pos - m_pos;
    // Height is left out: 0.3 along x and 0.4 along z make 0.5, whatever the difference in y.
    const float distance = std::hypot(way.x, way.z);
    // m_isSend holds back further requests, while m_IsSendMsg is cleared by Refused. The first set
    // without the second therefore means that the request was turned down.
    const bool wasRefused = m_isSend && !m_IsSendMsg;
    // Whoever comes back asks again, or has made room where he stands.
    if (distance > kReach || (wasRefused && Helpers::CanItemPickUp(m_itemID))) m_isSend = false;
    // With automatic pickup on, the player's settings filter what is asked for; with it off,
    // whatever is in reach is requested.
    if (distance >= kReach || m_isSend || (AutoRealize::instance().AutoPickup && !CanAutoPick())) return;
    m_isSend = m_IsSendMsg = true;
    ItemRequests::PickUp(m_serverID);
}

void DropItem::Destroyed() {
    // Hands the binder back to the pool, which also takes the plate out of the HUD panel.
    if (m_bind) m_bind->Remove();
}

// ---- All of them

bool DropItemManager::IsRareThere() const {
    return std::ranges::any_of(Dic(), [](const auto& drop) {
        // An entry may hold an empty reference or an item without a definition; neither counts as
        // rare.
        const ItemDef* def = drop.second ? drop.second->itemDef() : nullptr;
        return def && def->m_quality >= static_cast<int32_t>(Item_Quality::Blue);
    });
}
void DropItemManager::Add(int64_t serverID, const Vector3& pos, int32_t itemID, std::vector<int64_t> owners) {
    // Checked before anything is built, so a repeated id leaves the first item in place and no
    // stray object on the ground.
    if (m_dic.Has(serverID)) return DebugHelper::LogError(DebugTypeEnum::RunningLog, "重复id的掉落物品");
    auto* drop = Stand("DropItem", pos)->Add<DropItem>();
    m_dic.Add(serverID, drop);
    drop->Place(serverID, itemID, pos, std::move(owners));
}

void TrapManager::Add(int64_t serverID, int32_t id, const Vector3& pos) {
    if (m_dic.Has(serverID))
        return DebugHelper::LogError(DebugTypeEnum::RunningLog, Format("a second trap {0}", serverID));
    const TrapDef* def = TrapDefManager::instance().GetDataByID(id);
    // An id that the table does not know gets the model "Trap", so the trap is still there and can
    // be removed by its server id.
    m_dic.Add(serverID, Stand(def ? def->m_resId : "Trap", pos)->Add<Trap>());
}
