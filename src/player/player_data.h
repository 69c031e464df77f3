#pragma once
#include "config/codes.h"
#include "platform/base/ref.h"

namespace ProtoNetWorkMessage {
class gs2c_money_changed;
class gs2c_player_fight_property;
class gs2c_player_property;
class gs2c_time_card_info;
}  // namespace ProtoNetWorkMessage
class EquipMents;
class GamePlayerInfo;
class ItemManager;
class MainCharacterSkills;

// What the player is and owns, as the servers' messages tell it. Before the first of them all is empty.
class PlayerData : public Tracked, public std::enable_shared_from_this<PlayerData> {
public:
    PlayerData();

    // The whole picture, sent when the role enters and when a lost link came back.
    void Init(const ProtoNetWorkMessage::gs2c_player_property& message);
    void FightPropertyChange(const ProtoNetWorkMessage::gs2c_player_fight_property& message);
    void MoneyChange(const ProtoNetWorkMessage::gs2c_money_changed& message);
    void InitMonth(const ProtoNetWorkMessage::gs2c_time_card_info& info);
    void ChangeProperty(Property_Type property, int64_t value);
    // What follows from a change that the record has already.
    void PropertyChanged(Property_Type property, int64_t value, const GamePlayerInfo& before);
    void SetVip(int32_t vipLevel);
    void SetLeague(const std::string& leagueName);

    const OrderedMap<int32_t, int32_t>& CardInfo() const { return monthCard; }  // days left by kind of time card
    static int32_t& m_league_devote();                                          // kept with the guild

    const std::shared_ptr<GamePlayerInfo> m_info;
    MainCharacterSkills& m_skill;  // the same for the whole run
    const std::shared_ptr<EquipMents> m_equips;
    const std::shared_ptr<ItemManager> m_items;

    int32_t m_coin = 0, m_bindCoin = 0;
    int32_t m_gold = 0, m_bindGold = 0;  // ingots
    int64_t RoleCreateTime = 0;
    int32_t m_WareHouseDevote = 0;  // to the guild's warehouse
    std::string m_leagueName;
    int32_t m_pkState = 0, m_pkValue = 0;

    int32_t m_maxPhyAttack = 0, m_minPhyAttack = 0, m_maxMagAttack = 0, m_minMagAttack = 0, m_maxDowAttack = 0,
            m_minDowAttack = 0, m_phyDefence = 0, m_magDefence = 0, m_dodge = 0, m_hit = 0, m_crit = 0,
            m_critDamage = 0, m_resist = 0, m_ductility = 0, m_suck = 0, m_attackSpeed = 0, m_rebound = 0,
            m_ignoreDef = 0;

    int32_t m_honor = 0;
    int64_t m_goldBook = 0;  // the same amount
    int64_t m_normalEssence = 2000, m_superiorEssence = 2000;
    int64_t m_bloodJade = 0, m_aegis = 0, m_office = 0, m_dragonSpirit = 0;
    int32_t m_vipLevel = 0, m_totalGold = 0;
    int64_t m_credit = 0;
    int32_t m_zsLevel = 0;  // rebirths
    int64_t m_zsExp = 0;
    int32_t m_wingLevelValue = 0;

private:
    template <class Message>
    void SetAttributes(const Message& message);

    OrderedMap<int32_t, int32_t> monthCard;
};
