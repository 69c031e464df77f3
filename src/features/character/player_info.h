/*
 * Holds what is known of another player and the window that shows it. A profile is passed whole to
 * UpdatePlayerInfo, which keeps it and opens the window.
 */
#pragma once
#include "features/character/attribute_page.h"
#include "features/character/worn_cell.h"
#include "units/player_model.h"

class CimeliaDes;

// What the server tells of another player who is looked at.
struct PlayerProfile {
    std::string name, guild;
    int32_t level = 0, vip = 0, pk = 0, fight = 0, hp = 0, mp = 0;
    std::vector<std::pair<int32_t, std::shared_ptr<Item>>> equips;  // by EquipPart
    std::map<int32_t, int32_t> treasures;                           // rows by CimeliaType
    // The row of the medal worn, 0 for none.
    int32_t medal = 0;
    struct Person {
        AttributeSheet::Values values;
        PlayerLook look;
    };
    // Empty if the reply had no attributes; vip, hp and mp then stay 0 as well.
    std::optional<Person> person;
};

class PlayerInfo : public UIPanelControl {
public:
    static void UpdatePlayerInfo(PlayerProfile profile);

    void Created() override;
    void Show() override;
    void Hide() override;
    void ExitOnClick();

    Ref<Label> m_NameValue, m_detail, m_vip, m_pk, m_fighting, m_hpLabel, m_mpLabel, m_honor;
    Ref<AttributeSheet> m_sheet;
    Ref<PlayerModel> m_hero;
    // Indexed by EquipPart, from zero.
    std::vector<Ref<PlayerEquipment>> m_Goods;
    // Indexed by CimeliaType less one, as the types start at one.
    std::vector<Ref<TreasureCell>> m_BaoWu;
    Ref<CimeliaDes> _cimeliades;

private:
    void Touched(PlayerEquipment* touched);
    void BaoWuCallBack(SceneObject* cell);
    static const CimeliaDef* Treasure(std::size_t slot);
};

// Another player, dressed as he is.
class UIPlayerInfo : public UIWindowBase<PlayerInfo> {};
