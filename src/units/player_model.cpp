/*
 * Builds the dressed figure of a window in two stages: first the clothes, then weapon and wings on
 * the bones that the clothes bring. A changed look leads to Dress, which drops what was still
 * loading and starts a hidden m_next. m_open counts the pieces under way; each callback ends in
 * PieceOver, and the last one hands m_next to Take.
 */
#include "units/player_model.h"

#include "config/appearance_tables.h"
#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "items/equip_ments.h"
#include "items/item.h"
#include "platform/world/mesh.h"
#include "player/player_data.h"
#include "units/player_manager.h"
#include "units/player_mesh_control.h"
#include "units/unit_records.h"
#include "units/weapon.h"

SCRIPT(PlayerModel, (), ())

namespace {
constexpr int32_t kGlowLevel = 8, kShimmerStars = 10;

// A list names one model for each career.
std::string OfCareer(const std::string& models, Career_Type career) {
    const std::vector<std::string> each = Split(models, ';');
    // Careers count from 1: in a list a;b;c career 2 has index 1 and gets b. Career 0 wraps round
    // to a huge index and, like one past the end, gets the first name.
    const auto index = static_cast<std::size_t>(career) - 1;
    return each.empty() ? "" : each[index < each.size() ? index : 0];
}
std::string FashionMesh(int32_t id) {
    const auto* fashion = id == 0 ? nullptr : FashionableDefManager::instance().GetDataByID(id);
    return fashion ? fashion->m_fashionableMesh : "";
}
std::string ItemMesh(int32_t id) {
    const ItemDef* item = ItemDefManager::instance().GetDataByID(id);
    return item ? item->m_equipMesh : "";
}

// The first name that isn't empty wins: the mesh set by hand, then fashion, then the item worn.
// The model chosen by career and sex is the last resort.
std::string ClothesMesh(const PlayerLook& look) {
    for (const std::string& name : {look.m_EquipMesh, FashionMesh(look.m_FashionEquipId), ItemMesh(look.m_clothesId)}) {
        if (!name.empty()) return OfCareer(name, look.m_career);
    }
    return Helpers::SelectModels(look.m_career, look.m_sex, "Base");
}
// Fashion hides the real weapon. With neither, the name is empty and Load starts nothing.
std::string WeaponMesh(const PlayerLook& look) {
    const std::string fashion = FashionMesh(look.m_FashionWeaponId);
    return OfCareer(fashion.empty() ? ItemMesh(look.m_weaponId) : fashion, look.m_career);
}
std::string WingMesh(const PlayerLook& look) {
    if (look.m_wingId < 1) return "";
    // A view id without a row gives no wings at all, not the plain ones.
    if (look.m_wingViewId != 0) {
        const auto* view = Wing_viewDefManager::instance().GetDataByID(look.m_wingViewId);
        return view ? view->m_meshName : "";
    }
    const auto* wing = WingDefManager::instance().GetDataByID(look.m_wingId);
    return wing ? wing->m_meshName : "";
}
}  // namespace

PlayerLook PlayerLook::Of(const GamePlayerInfo& player) {
    PlayerLook look;
    look.m_career = static_cast<Career_Type>(player.m_career);
    look.m_sex = static_cast<Sex_Type>(player.m_sex);
    look.m_clothesId = player.m_configID;
    look.m_weaponId = player.m_weaponConfigID;
    // Compares addresses, so a copy of the own info is treated like anybody else's and keeps its
    // stored values.
    const bool isOwn = &player == &Helpers::playerInfo();  // what he wears himself is the bag's
    const auto worn = isOwn ? Helpers::playerData().m_equips->GetEquipMentItem(EquipPart::Weapon) : nullptr;
    look.m_strongLevel = worn ? worn->iStrongLevel() : player.m_weaponStrong;
    // Packs two numbers into one: start 3 with quality 2 gives 23. From quality 1 on the sum
    // reaches kShimmerStars even with start 0.
    look.m_weaponStart = worn ? worn->EquipStart() + 10 * worn->EquipQuality() : player.m_weaponStart;
    look.m_wingId = player.m_wings;
    look.m_wingViewId = player.m_wingview;
    look.m_FashionWeaponId = player.m_FashionWeaponID;
    look.m_FashionEquipId = player.m_fashionEquipId;
    return look;
}

PlayerLook PlayerLook::Of(int64_t playerId, Career_Type career, Sex_Type sex) {
    if (playerId == Helpers::playerInfo().m_ID) return Of(Helpers::playerInfo());
    const Ref<PlayerBase> player = PlayerManager::instance().Find(playerId);
    const auto info = player ? std::dynamic_pointer_cast<GamePlayerInfo>(player->Info()) : nullptr;
    if (info) return Of(*info);
    PlayerLook look;
    look.m_career = career;
    look.m_sex = sex;
    return look;
}

void PlayerModel::SetEquipment(const PlayerLook& look) {
    // The flag is needed because m_look alone can't tell: a first look may equal the default one,
    // and Reset leaves the old look in place.
    if (m_isDressed && look == m_look) return;
    m_look = look;
    Dress();
}
void PlayerModel::ChangeEquip(int32_t fashionId) {
    PlayerLook look = m_look;
    if (fashionId != 0) look.m_FashionEquipId = fashionId;
    SetEquipment(look);
}
void PlayerModel::ChangeFashionWeapon(int32_t fashionId) {
    PlayerLook look = m_look;
    if (fashionId != 0) look.m_FashionWeaponId = fashionId;
    SetEquipment(look);
}
void PlayerModel::SetEquipMesh(const std::string& clothes) {
    PlayerLook look = m_look;
    // An empty name lifts the override, and ClothesMesh goes back to fashion and item.
    look.m_EquipMesh = clothes;
    SetEquipment(look);
}

void PlayerModel::Reset() {
    for (const auto& piece : std::exchange(m_pieces, {})) piece->NoUsed();
    m_open = 0;
    if (m_next) m_next->Destroy();
    m_next = nullptr;
    m_isDressed = false;
    Take(nullptr);
}

void PlayerModel::Dress() {
    for (const auto& piece : std::exchange(m_pieces, {})) piece->NoUsed();
    if (m_next) m_next->Destroy();
    m_isDressed = true;
    m_open = 0;
    m_nextAcross = 0;
    m_next = SceneObject::Create("Player", &Stage());
    m_next->SetActive(false);
    Load(ClothesMesh(m_look), m_next, &PlayerModel::ClothesOver);
    // Nothing was counted, so no callback will come to finish the change; the figure is taken away
    // here.
    if (m_open == 0) Take(nullptr);
}

void PlayerModel::Load(const std::string& name, SceneObject* place, void (PlayerModel::*over)(bool, SceneObject*)) {
    if (name.empty() || !place) return;
    const auto piece = LoadResource<CreaterBase>(name, place, Callback(this, over));
    // An unknown resource isn't counted, or PieceOver would wait for it in vain.
    if (!piece->IsKnown()) return;
    m_pieces.push_back(piece);
    // Counted after the request, so the count relies on callbacks that come once LoadResource has
    // returned.
    ++m_open;
}

void PlayerModel::ClothesOver(bool complete, SceneObject* model) {
    if (complete) {
        auto* clothes = model->GetOrAdd<PlayerMeshControl>();
        // Both loads must start before PieceOver. The count then goes from 1 up to 3 and down to
        // 2; the other way round it would reach 0 and show the clothes alone.
        Load(WeaponMesh(m_look), clothes->m_weaponBone, &PlayerModel::WeaponOver);
        // Without a wing bone the wings hang on the model itself, whereas without a weapon bone
        // Load drops the weapon.
        Load(WingMesh(m_look), clothes->m_wingBone ? clothes->m_wingBone.Get() : model, &PlayerModel::WingOver);
    }
    PieceOver();
}

void PlayerModel::WeaponOver(bool complete, SceneObject* model) {
    if (complete) {
        auto* weapon = model->GetOrAdd<WeaponControll>();
        if (weapon->m_effect) weapon->m_effect->SetActive(m_look.m_strongLevel >= kGlowLevel);
        if (m_look.m_weaponStart >= kShimmerStars) weapon->ChangeWeaponTexture(false);
    }
    PieceOver();
}

void PlayerModel::WingOver(bool complete, SceneObject* model) {
    constexpr float kSpread = 0.82f;  // of their width at rest, as they are held
    if (complete) {
        model->SetLocalEuler({90, 0, 0});
        // The widest single part counts, not the sum: parts 2 and 3 wide give 3 * 0.82 = 2.46.
        for (const MeshRenderer* part : model->AllBelow<MeshRenderer>())
            if (part->mesh) m_nextAcross = std::max(m_nextAcross, part->mesh->bounds.Size().x * kSpread);
    }
    PieceOver();
}

void PlayerModel::PieceOver() {
    // Failed pieces count down too, so one of them can't hold back the others.
    if (--m_open > 0) return;
    m_pieces.clear();
    // The width changes only with the swap; until then m_across still belongs to the former
    // figure.
    m_across = m_nextAcross;
    m_next->SetActive(true);
    // m_next is emptied in the same step, so a later Dress or Reset can't destroy the figure now
    // shown.
    Take(std::exchange(m_next, nullptr));
}
