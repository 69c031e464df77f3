/*
 * Sends the player's requests about magic treasures to the map server and applies what comes back
 * to the worn places, the bag and the attacker's skill. A request to raise or advance notes the
 * treasure in a pending list, and the handler takes the note out again to know whom the answer
 * concerns. Wearing and taking off work otherwise: their answers only speak, and the treasure
 * moves when the separate wear event arrives. A full list of worn treasures replaces whatever the
 * events have built up.
 */
#include "config/fabao_tables.h"
#include "features/magic_treasures/fabao_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "items/item_manager.h"
#include "items/item_requests.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/player_changes.h"
#include "player/player_data.h"
#include "proto/fabao.pb.h"
#include "units/unit_records.h"

using namespace ProtoNetWorkMessage;

namespace {
FaBaoManager& Treasures() { return FaBaoManager::instance(); }

// The answers don't say which treasure they are about: these do, by id. Growth counts however late it is told.
PendingRequests<int64_t> s_upgraded, s_recovered;
PendingRequests<std::pair<int64_t, Item_Quality>> s_advanced;  // from this quality
PendingRequests<FaBaoType> s_composed;

constexpr int32_t kTooFew = 606800010, kNotFound = 606800011, kHighestLevel = 606800012, kHighestQuality = 606800013,
                  kWorn = 606800014, kNoPlace = 606800015, kTakenOff = 606800016;

// Shows the text paired with this code. A code that is not in the list passes silently, so
// handlers leave out 0 where success needs no words.
void Say(int32_t result, std::initializer_list<std::pair<int32_t, int32_t>> texts) {
    for (const auto& [code, text] : texts) {
        if (code == result) Helpers::Say(text);
    }
}

// Names a treasure by its kind if it is worn and by its bag slot if it is not; target_pos tells
// the server which of the two the index means. One in bag slot 3 goes out as position 1, index 3;
// a worn one of kind 1 as position 2, index 1.
template <class Message>
void SetTarget(Message& request, const FaBaoItem& fabao) {
    constexpr int32_t kInBag = 1, kIsWorn = 2;
    request.set_target_index(fabao.Wear() ? static_cast<int32_t>(fabao.Type()) : fabao.item()->PackagePos());
    request.set_target_pos(fabao.Wear() ? kIsWorn : kInBag);
}

// The list beside the pages shows what became of it.
template <class Change>
void HasGrown(int64_t id, const Change& change) {
    // Looked up afresh by id, because the treasure may have moved or gone since it was asked
    // about. If it is gone, the change is skipped and only the refreshing remains.
    if (const auto fabao = Treasures().Find(id)) change(*fabao);
    FaBaoManager::LookAtDots();
    PlayerChanges::Note();
}

void OnUpgraded(const gs2c_fabao_upgrade& message) {
    // Taken out before the code is looked at, since a refusal answers a request as well. Left in
    // the list, it would pair the next answer with the wrong treasure.
    const auto asked = s_upgraded.AnsweredAtLast();
    Say(message.errcode(), {{1, kNotFound}, {2, kHighestLevel}, {3, kTooFew}});
    if (message.errcode() != 0 || !asked) return;
    // The answer gives the level reached, not a step, so one answer covers a rise of several
    // levels.
    HasGrown(*asked, [&](FaBaoItem& fabao) { fabao.UpgradeSetLevel(message.level()); });
}
void OnAdvanced(const gs2c_fabao_advanced& message) {
    const auto asked = s_advanced.AnsweredAtLast();
    Say(message.errcode(), {{1, kNotFound}, {2, kHighestQuality}, {3, kTooFew}});
    if (message.errcode() != 0 || !asked) return;
    HasGrown(asked->first, [&](FaBaoItem& fabao) {
        // The answer names no quality, so this is a step from the present one. If a newer list has
        // already brought the better quality, the two differ and the step is not taken twice.
        if (fabao.Quality() == asked->second) fabao.AdvancedSetQuality();
    });
}
void OnRecovered(const gs2c_fabao_recovery& message) {
    // Ends the waiting and no more: the handler itself takes nothing out of the bag.
    s_recovered.Answered();
    Say(message.errcode(), {{1, kNotFound}});
    if (message.errcode() != 0) return;
    PlayerChanges::Note();
    FaBaoManager::LookAtDots();
}
void OnComposed(const gs2c_fabao_synthesis& message) {
    s_composed.Answered();
    Say(message.errcode(), {{1, kTooFew}});
    if (message.errcode() != 0) return;
    PlayerChanges::Note();
    FaBaoManager::LookAtDots();
}
void OnTakenOff(const gs2c_fabao_down& message) {
    constexpr int32_t kBagIsFull = 3;
    Say(message.errcode(), {{0, kTakenOff}, {1, kNotFound}, {2, kNoPlace}});
    // A full bag opens a hint instead of a text, which is why its code is absent from the list
    // above.
    if (message.errcode() == kBagIsFull) Helpers::openEquipResloveHint();
}

const Processers kFaBao{
    {GameCode::cmd_gs2c_get_fabao_info,
     [](const gs2c_get_fabao_info& message) { Treasures().ReceiveFaBaoInfo(message); }},
    {GameCode::cmd_gs2c_fabao_synthesis, OnComposed},
    {GameCode::cmd_gs2c_fabao_upgrade, OnUpgraded},
    {GameCode::cmd_gs2c_fabao_advanced, OnAdvanced},
    {GameCode::cmd_gs2c_fabao_wear,
     [](const gs2c_fabao_wear& message) {
         // Puts nothing on. The worn map changes in ReceiveFaBaoWearEvent, so this answer may come
         // before or after the event.
         Say(message.errcode(), {{0, kWorn}, {1, kNotFound}, {2, kNoPlace}});
     }},
    {GameCode::cmd_gs2c_fabao_down, OnTakenOff},
    {GameCode::cmd_gs2c_fabao_recovery, OnRecovered},
    {GameCode::cmd_gs2c_sync_fabao_event,
     [](const gs2c_sync_fabao_event& message) { Treasures().ReceiveFaBaoWearEvent(message); }},
};
}  // namespace

// ---- Requests

void FaBaoManager::RequestGetFaBaoInfo() {
    MapServer::instance().Send(c2gs_get_fabao_info());
    // Built again from the table at each request; without clearing, the list would grow by a whole
    // table every time the window is shown.
    mPreviewList.clear();
    for (const FaBao_bookDef& def : FaBao_bookDefManager::instance().data()) {
        item_info info;
        info.set_item_id(def.m_id);
        info.set_type(static_cast<int32_t>(ITEM_TYPE::FABAO_ITEM));
        info.set_strong_level(def.m_level);
        info.set_rise_star(def.m_quality);
        mPreviewList.push_back(std::make_shared<FaBaoItem>(info));
    }
}
void FaBaoManager::RequestFaBaoCompose(FaBaoType type, const std::vector<int32_t>& posList) {
    // The materials are named by bag slot, and sorting can put other things there, so nothing is
    // sent until it has ended. The other requests that name a slot wait likewise.
    if (ItemRequests::IsSorting()) return SayTooFast();
    if (!s_composed.AskOnce(type)) return;
    c2gs_fabao_synthesis request;
    request.set_target_id(static_cast<int32_t>(type));
    for (const int32_t pos : posList) request.add_index_list(pos);
    MapServer::instance().Send(request);
}
void FaBaoManager::RequestFaBaoUpGrade(int32_t type, const FaBaoItem& fabao) {
    if (ItemRequests::IsSorting()) return SayTooFast();
    if (!s_upgraded.AskOnce(fabao.ID())) return;
    c2gs_fabao_upgrade request;
    request.set_up_type(type);
    SetTarget(request, fabao);
    MapServer::instance().Send(request);
}
void FaBaoManager::RequestFaBaoAdvanced(const FaBaoItem& fabao) {
    if (ItemRequests::IsSorting()) return SayTooFast();
    // The quality belongs to the key: the same step is not asked for twice, while a treasure that
    // has meanwhile become better may be asked about again.
    if (!s_advanced.AskOnce({fabao.ID(), fabao.Quality()})) return;
    c2gs_fabao_advanced request;
    SetTarget(request, fabao);
    MapServer::instance().Send(request);
}
void FaBaoManager::RequestFaBaoWear(const FaBaoItem& fabao) {
    if (ItemRequests::IsSorting()) return SayTooFast();
    c2gs_fabao_wear request;
    request.set_bag_index(fabao.item()->PackagePos());
    request.set_fabao_index(static_cast<int32_t>(fabao.Type()));
    // No id is noted here, because the answer's handler changes no treasure.
    SendOnce(request, {GameCode::cmd_gs2c_fabao_wear});
}
// Needs no check for sorting, since it names the place by kind and no bag slot.
void FaBaoManager::RequestFaBaoDown(FaBaoType type) {
    c2gs_fabao_down request;
    request.set_fabao_index(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
}
void FaBaoManager::RequestFaBaoRecovery(const FaBaoItem& fabao) {
    if (ItemRequests::IsSorting()) return SayTooFast();
    if (!s_recovered.AskOnce(fabao.ID())) return;
    c2gs_fabao_recovery request;
    // Sent without a position flag, so the index can only mean a bag slot: the treasure must not
    // be a worn one.
    request.set_target_index(fabao.item()->PackagePos());
    MapServer::instance().Send(request);
}

// ---- What is worn

void FaBaoManager::ReceiveFaBaoInfo(const gs2c_get_fabao_info& message) {
    // Held across the clearing below, so that the former attacker can still be put down
    // afterwards.
    const Treasure former = GetWearFaBaoByType(FaBaoType::Attack);
    mFaBaoWearDic.clear();
    for (const item_info& info : message.fabaos()) {
        const auto fabao = std::make_shared<FaBaoItem>(info);
        mFaBaoWearDic[fabao->Type()] = fabao;
    }
    // It may have been taken off while the link was lost; its skill goes, too.
    const Treasure attacker = GetWearFaBaoByType(FaBaoType::Attack);
    // With the same skill the former is not put down, so an unchanged list leaves the skill in
    // place. It goes to no bag slot here, hence the 0.
    if (former && (!attacker || attacker->GetSkillDef() != former->GetSkillDef())) former->PutDown(0);
    for (const auto& [type, worn] : mFaBaoWearDic) worn->SetWear(false);
    PlayerChanges::Note();
    LookAtDots();
}

void FaBaoManager::ReceiveFaBaoWearEvent(const gs2c_sync_fabao_event& message) {
    // The event also tells of other players' treasures; those must not touch this player's map or
    // bag.
    if (message.player_id() != Helpers::playerInfo().m_ID) return;
    const auto place = static_cast<FaBaoType>(message.part());
    if (message.is_equip() == 1) PutOn(place, message.index());
    if (message.is_equip() == 0) TakeOff(place, message.index());
    LookAtDots();
}

// The slot is both where the treasure comes from and where the former one goes. With one worn and
// another in slot 3, the two change places and slot 3 stays filled.
void FaBaoManager::PutOn(FaBaoType place, int32_t packagePos) {
    ItemManager& bag = *Helpers::playerData().m_items;
    if (const Treasure fabao = GetBagPackagePosFaBao(packagePos)) {
        const Treasure former = GetWearFaBaoByType(place);
        // Must come before AddItem, because the former treasure goes into this very slot.
        bag.RemoveItem(packagePos);
        if (former) {
            // AddItem is given no slot, so PutDown has to set the new position first. TakeOff
            // keeps the same order.
            former->PutDown(packagePos);
            bag.AddItem(former->item());
        }
        fabao->SetWear(true);
        mFaBaoWearDic[place] = fabao;
    } else {
        DebugHelper::LogError(DebugTypeEnum::GameLogicLog, Format("穿戴法宝背包位置：{0}找不到法宝", packagePos));
    }
    PlayerChanges::Note();
}

void FaBaoManager::TakeOff(FaBaoType place, int32_t packagePos) {
    const Treasure fabao = GetWearFaBaoByType(place);
    if (!fabao) {
        const std::string name = GetFaBaoTypeName(place);
        return DebugHelper::LogError(DebugTypeEnum::GameLogicLog, Format("脱下法宝位置：{0}找不到法宝", name));
    }
    mFaBaoWearDic.erase(place);
    fabao->PutDown(packagePos);
    Helpers::playerData().m_items->AddItem(fabao->item());
    PlayerChanges::Note();
}
