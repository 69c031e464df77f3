#pragma once
#include "units/head_plates.h"

class Arrangement;
class TeamMemberInfo;

// Over players: name, guild, title.
class OtherPlayerHead : public AttackableObjHead {
public:
    void SetName(const std::string& name) override;
    void SetFactionName(const std::string& name) override;
    void SetVIPValue(int32_t vipValue) override;
    void ChangeNameColorByPkValue(const std::shared_ptr<GameCharacterInfo>& info) override;
    void SetTitle(int32_t id) override;
    void SetMine(const std::vector<MineInfo>& mines) override;
    void Reset() override;
    void Created() override;

    Ref<Sprite> m_title;
    std::vector<Ref<Sprite>> m_ore;
    Ref<Sprite> m_vip;
    Ref<Label> m_facName;
    Ref<Arrangement> m_table;
    Ref<SceneObject> m_Enemy;

private:
    void ColorName();
    void OnSetTeamName(const OrderedMap<int64_t, std::shared_ptr<TeamMemberInfo>>&, int64_t) { ColorName(); }
    void OnOwnGuild(std::string) { ColorName(); }
    void OnOwnPkState(int32_t) { ColorName(); }
    const char* NameColor() const;  // null: it stays as it is
    void SetBindShow(bool show);
    void SetIsShowTitle(bool show);
    void UpdateEnemy(int64_t id);  // 0: anybody may have become one, or be one no longer
};

class MainCharacterHead : public OtherPlayerHead {
public:
    void AddExp(int32_t num) override;
    void Started() override;

private:
    void MakeRoom();
};

// Over monsters, pets and carriages: name and life.
class MonsterHead : public AttackableObjHead {
public:
    void SetName(const std::string& name) override;
    void ShowHurt(int32_t effectType, int32_t num, int64_t casterID) override;
    void ShowHurt(int32_t num, bool isMainCharacter, int64_t casterID) override;
    void Reset() override;
    void Created() override;
    void FixedStep() override;

    Ref<Sprite> m_hp, m_hpbed;  // the bed follows more slowly

private:
    void UpdateHp();
    void ShrinkBed();
    float m_shrinks = 0;  // the bed, in a second
    void PetBindShowHide(bool show);
};
