#pragma once
#include "config/codes.h"
#include "ui/figure.h"

class GamePlayerInfo;

// Who is shown, and in what. Ids of the tables' rows, 0 for none.
struct PlayerLook {
    Career_Type m_career = Career_Type::Warrior;
    Sex_Type m_sex = Sex_Type::Male;
    int32_t m_clothesId = 0, m_weaponId = 0;
    int32_t m_strongLevel = 0, m_weaponStart = 0;  // what makes the weapon glow, and shimmer
    int32_t m_wingId = 0, m_wingViewId = 0;        // the second only changes how the first looks
    int32_t m_FashionWeaponId = 0, m_FashionEquipId = 0;
    std::string m_EquipMesh;  // clothes in place of all others

    static PlayerLook Of(const GamePlayerInfo& player);
    // Somebody of whom no more is known. Who is in view wears what he wears there.
    static PlayerLook Of(int64_t playerId, Career_Type career, Sex_Type sex);
    friend bool operator==(const PlayerLook&, const PlayerLook&) = default;
};

// A dressed player in a window. Clothes, weapon and wings arrive together and change at once.
//     <PlayerModel name="Hero" w="460" h="480" with="TurnFigure"/>      Ref<PlayerModel> m_hero;
//     m_hero->SetEquipment(PlayerLook::Of(Helpers::playerInfo()));
class PlayerModel : public Figure {
public:
    PlayerModel() { m_clip = "idle"; }  // raised weapons would leave the picture
    void SetEquipment(const PlayerLook& look);
    const PlayerLook& Look() const { return m_look; }
    // The same player in something else; 0 keeps what he has.
    void ChangeEquip(int32_t fashionId);
    void ChangeFashionWeapon(int32_t fashionId);
    void SetEquipMesh(const std::string& clothes);
    void Reset();  // nobody

private:
    void Dress();
    void Load(const std::string& name, SceneObject* place, void (PlayerModel::*over)(bool, SceneObject*));
    void ClothesOver(bool complete, SceneObject* model);
    void WeaponOver(bool complete, SceneObject* model);
    void WingOver(bool complete, SceneObject* model);
    void PieceOver();

    PlayerLook m_look;
    bool m_isDressed = false;
    Ref<SceneObject> m_next;  // out of sight until the last piece is there
    std::vector<std::shared_ptr<CreaterBase>> m_pieces;
    std::size_t m_open = 0;
    float m_nextAcross = 0;  // the wings of the next one
};
