#pragma once
#include "config/codes.h"
#include "framework/resources/game_unit.h"

namespace ProtoNetWorkMessage {
class gs2c_look_info_monster;
class gs2c_look_info_npc;
class gs2c_look_info_pet;
class gs2c_look_info_player;
class gs2c_player_property;
}  // namespace ProtoNetWorkMessage
struct MonsterPropertyDef;

enum class OBJECT_TYPE : int32_t {
    None,
    NTYPE_PLAYER,
    NTYPE_MONSTER,
    NTYPE_NPC,
    NTYPE_PET,  // heroes too
    NTYPE_CARRIAGE
};

// The mark over one of the people: what task begins or ends there.
enum class NPC_State_Type : int32_t {
    None,
    MainFeeder_CanReceived,
    MainFeeder_Completed,
    Daily_CanReceived,
    Daily_Completed
};

// Whom the player attacks.
enum class PK_Model : int32_t {
    Peace_Model = 1,
    Troops_Model,
    Faction_Model,
    All_Model,
    AttackEvil_Model,
    Activity_Model
};

// What the game takes as given for every unit.
struct GameDefaultSet {
    static constexpr Vector3 s_cameraDir{1, 1, -1};  // from the followed unit to the camera
    static constexpr int64_t s_delayTime = 300;      // ms that units are shown behind the server's clock
    static constexpr float s_moveDelayTime = 0.6f;   // seconds
    static constexpr int32_t s_skillSlotNumber = 9;
    static constexpr int32_t s_fabaoSlot = 9;  // the magic treasure's own slot, behind the others

    // Bits of a unit's state word.
    static constexpr int32_t PARALYSIS_STATE = 2, VIP_STATE = 8, POISON_STATE = 16, TEAMLEADER_STATE = 32,
                             ATTACK_COLORCHANGE_STATE = 64, DEAD_STATE = 128, INVISIBLE_STATE = 256, PK_STATE = 1024,
                             SHIELD_STATE = 2048, SKILL_CRAZY = 8192;

    // Of the map's camera, set when it is made.
    static inline float s_cameraAngle = 0;
    static inline Quaternion s_controlKeyRotoation;  // turns the joystick's directions into the world's
};

// An ore that a player carries.
struct MineInfo {
    int64_t item_id = 0;
    int32_t item_data_id = 0;
};

// What is known of any unit. Filled from the server's first word about it, a table row or another record; single
// properties and the unit's states change it afterwards.
class GameCharacterInfo : public GameUnitBaseInfo {
public:
    virtual void SetInfo(const ProtoNetWorkMessage::gs2c_look_info_player& message);
    virtual void SetInfo(const ProtoNetWorkMessage::gs2c_player_property& message);
    void SetInfo(const ProtoNetWorkMessage::gs2c_look_info_monster& message, OBJECT_TYPE kind, bool isMine,
                 const MonsterPropertyDef& def);
    void SetInfo(const ProtoNetWorkMessage::gs2c_look_info_pet& message);
    void SetInfo(const ProtoNetWorkMessage::gs2c_look_info_npc& message);

    // A player's model by costume, else, while there is none yet, by coat.
    void SetPlayerModelName();

    int64_t m_ID = 0;
    int32_t m_configID = 0;  // row of the kind's table; a player's coat
    int32_t m_career = 0, m_sex = 0;
    std::string m_name, m_leagueName;
    Vector3 m_pos, m_dir;
    float m_speed = 0;  // units of the scene in a second
    int32_t mSublimation = 0;
    int32_t m_level = 0;
    int32_t m_state = 0;  // bits of GameDefaultSet
    int32_t m_HP = 0, m_maxHP = 0, m_MP = 0, m_maxMP = 0;
    int32_t m_fightingCapacity = 0;
    int32_t m_totalGold = 0;  // ever recharged
    int32_t m_vipLevel = 0;
    int32_t m_honor = 0;
    int32_t m_pkState = 0;  // a PK_Model
    int32_t m_pkValue = 0;
    int32_t m_lastLevel = 0;
    int32_t m_titleID = 0;
    int32_t m_deadMusicID = 0, m_hitMusicID = 0;  // 0 for none
    int16_t m_deadType = 0;                       // 0 falls and sinks; others vanish in m_deadEffect
    std::string m_deadEffect;
    OBJECT_TYPE m_objType = OBJECT_TYPE::None;
    std::string m_modelName, m_head;
    float m_radius = 0.5f, m_hight = 2, m_scale = 1;
    float m_nameoffset = 0;
    int32_t m_camp = 0;  // an NPC's kind
    int32_t m_fashionEquipId = 0;
    bool m_ismine = false;   // a monster that is dug, not fought
    int64_t m_MasterID = 0;  // whose pet it is
    bool IsShowShadow = true;
    std::vector<MineInfo> m_mineList;
};

class GamePlayerInfo : public GameCharacterInfo {
public:
    using GameCharacterInfo::SetInfo;
    void SetInfo(const ProtoNetWorkMessage::gs2c_look_info_player& message) override;
    void SetInfo(const ProtoNetWorkMessage::gs2c_player_property& message) override;
    // What one look at the other player tells; the rest keeps its values.
    void SetInfo(const GamePlayerInfo& other);

    // Casting follows attack speed and level: to be called when one of them changed.
    void RefreshAttackSpeed();
    bool IsRedPlayer() const;  // has killed too many
    void Set(Property_Type property, int64_t value);

    int32_t m_weaponConfigID = 0, m_weaponStrong = 0, m_weaponStart = 0;
    int64_t m_exp = 0;
    float m_animationSpeed = 1;  // of skills
    float m_attackSpeedPer = 1;  // times a skill's cool-down
    int32_t m_attackSpeed = 0;
    int32_t m_wings = 0, m_wingview = 0;
    bool m_bInSafeArea = false;
    int32_t m_FashionWeaponID = 0, m_FashionRingID = 0;
};
