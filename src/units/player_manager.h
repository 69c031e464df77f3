#pragma once
#include "units/player_base.h"
#include "units/unit_table.h"

namespace ProtoNetWorkMessage {
class gs2c_look_info_player;
class gs2c_mine_change;
}  // namespace ProtoNetWorkMessage

enum class NameCOLOR : int32_t { WHITE, BULE, GREEN, GRAY, RED };

// The other players in view, and how many of them are drawn.
class PlayerManager : public SingleInstance<PlayerManager> {
public:
    PlayerManager();

    // Null when the id is there already.
    CharacterBase* Create(int64_t id, const ProtoNetWorkMessage::gs2c_look_info_player& message);
    Ref<PlayerBase> Find(int64_t id) const { return m_dic.Find(id); }
    const OrderedMap<int64_t, Ref<PlayerBase>>& players() const { return m_dic.All(); }
    bool Del(int64_t id);
    void Clear();

    bool GetIsShow(int64_t id) const;
    void ShowPlayerTypeChange();  // the setting, or the team, whose members come first
    void PlayerOnChangeWingShow(bool show);

    NameCOLOR GetPlayerNameColor(const GameCharacterInfo& info) const;
    bool CanKill(const PlayerBase& player) const;  // in the own attack mode
    PlayerBase* GetNear(const Vector3& v, float range) const;
    void GetAllNearPlayers(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const;
    void GetNearList(UnitDistances<MessageCharacterController>& list, const Vector3& v, float range) const;

    void ChangeSpecialMine(const ProtoNetWorkMessage::gs2c_mine_change& message);

private:
    void ShowPlayer(PlayerBase& player, bool show);
    void SwitchPlayerOnChangeShowType(int32_t num);
    std::size_t ShownCount() const;

    UnitTable<PlayerBase> m_dic;
    OrderedMap<int64_t, bool> m_showingDic;
};
