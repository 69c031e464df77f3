#pragma once
#include "framework/core/singletons.h"
#include "items/item_manager.h"
#include "net/open_turn.h"
#include "ui/prop_data.h"

enum class TurntableRecordType : int32_t { Personal, Anybody };

// The lucky wheel as the server runs it: what can be won next, who won what, and the store in which the winnings lie
// until the player takes them.
class LuckyTurntableManager : public SingleInstance<LuckyTurntableManager> {
public:
    static constexpr int32_t kRoom = 400;  // of the store

    const PropList& items() const { return m_items; }  // in the order of the wheel's sectors
    const ItemManager::Container& depot() const { return m_depot; }
    const std::vector<std::string>& Records(TurntableRecordType type) const {
        return type == TurntableRecordType::Personal ? m_personalRecords : m_anybodyRecords;
    }
    int32_t reelPrice() const { return m_reelPrice; }
    int32_t shopId() const { return m_shopId; }

    static void RequestWheel();
    // One turn for so many tickets. False while another one is on its way or not yet shown to its end.
    bool Start(int32_t times);
    OpenTurn& Turn() { return m_turn; }

    // By the server's word.
    void SetWheel(PropList items);
    void SetShop(int32_t shopId, int32_t price);
    void HasTurned(int32_t itemId, int32_t number, bool isSuccess);
    void AddRecord(TurntableRecordType type, const std::string& player, const ItemDef& item, int32_t number);
    void ForgetRecords();
    void SetDepot(ItemManager::Container depot) { m_depot = std::move(depot); }
    void AddToDepot(int32_t itemId, int32_t number, bool binding, int32_t point);
    void ChangeDepot(int32_t point, int32_t number);
    void RemoveFromDepot(int32_t point);

private:
    static void TellEnd();
    void Put(int32_t itemId, int32_t number, bool binding, int32_t point, const std::string& gain);

    PropList m_items;
    ItemManager::Container m_depot;
    std::vector<std::string> m_personalRecords, m_anybodyRecords;
    int32_t m_reelPrice = 0, m_shopId = 0;
    OpenTurn m_turn{&LuckyTurntableManager::TellEnd};
};
