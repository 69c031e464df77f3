#pragma once
#include "framework/resources/game_unit.h"

class GameCharacterInfo;
class ObjectHead;
struct MineInfo;
enum class NPC_State_Type : int32_t;

// How a unit reaches its plate. Each kind of plate takes up what it can show.
class BindInterface {
public:
    using Info = std::shared_ptr<GameCharacterInfo>;

    virtual ~BindInterface() = default;
    virtual void Init() = 0;    // shows the record's unit, once the plate is loaded
    virtual void Remove() = 0;  // back to the pool
    virtual void Clear() = 0;   // no name, no shadow: the unit is dead
    virtual void SetEnable(bool b) = 0;
    virtual void SetHead(const Info& info) = 0;
    virtual void ShowHitNum(int32_t type, int32_t num, int64_t casterID) = 0;
    virtual void ShowHitNum(int32_t num, bool IsMainCharacter, int64_t casterID) = 0;
    virtual void ChangeNameColorByPkValue(const Info& info) = 0;
    virtual void AddExp(int32_t num) = 0;
    virtual void ChangeLeague(const std::string& n) = 0;
    virtual void ChangeVipLV(int32_t value) = 0;
    virtual void SetCamp(int32_t campId) = 0;
    virtual void SetTitle(int32_t id) = 0;
    virtual void SetMine(const Info& info, const std::vector<MineInfo>& mineList) = 0;
    virtual void ChangeNameColorByAttack(bool b) = 0;
    virtual void SetAction(Callback<void()> action) = 0;
    virtual void SetState(NPC_State_Type state) = 0;
};

// Stands over a unit and keeps its plate, which lies among the interface's panels while it is shown, and its shadow.
// Comes from the pool with what it has loaded.
class UIObjectBind : public GameUnitBase<>, public BindInterface {
public:
    static constexpr float START_HIGHT = 2.5f;

    void Init() override;
    void Remove() override;
    void Clear() override;
    void SetEnable(bool b) override;
    void SetHead(const Info& info) override { m_info = info; }
    void ShowHitNum(int32_t type, int32_t num, int64_t casterID) override;
    void ShowHitNum(int32_t num, bool IsMainCharacter, int64_t casterID) override;
    void ChangeNameColorByPkValue(const Info& info) override;
    void AddExp(int32_t num) override;
    void ChangeLeague(const std::string& n) override;
    void ChangeVipLV(int32_t value) override;
    void SetCamp(int32_t campId) override;
    void SetTitle(int32_t id) override;
    void SetMine(const Info& info, const std::vector<MineInfo>& mineList) override;
    void ChangeNameColorByAttack(bool b) override;
    void SetAction(Callback<void()> action) override { m_action = std::move(action); }
    void SetState(NPC_State_Type state) override;

    void Started() override;
    void Destroyed() override;

    ObjectHead* Head() const { return m_head; }

protected:
    explicit UIObjectBind(const char* name) : m_name(name) {}
    virtual void SetData();
    virtual void GiveBack() = 0;  // to the pool of its class
    void ShowShadow(bool show);

    const char* const m_name;  // of the layout and of the pool
    Info m_info;
    NPC_State_Type m_state{};
    bool m_isEnabled = true;
    Ref<ObjectHead> m_head;
    Ref<SceneObject> m_clone, m_up;
    Callback<void()> m_action;

private:
    void InitmeshOver(bool isok, SceneObject* obj);
};

class UIMainCharacterBind : public UIObjectBind {
public:
    UIMainCharacterBind() : UIObjectBind("MainCharacterBind") {}

protected:
    void GiveBack() override;
};
class UIOtherPlayerBind : public UIObjectBind {
public:
    UIOtherPlayerBind() : UIObjectBind("OtherPlayerBind") {}

protected:
    void GiveBack() override;
};
class UIMonsterBind : public UIObjectBind {
public:
    UIMonsterBind() : UIObjectBind("MonsterBind") {}
    void SetEnable(bool /*b*/) override {}

protected:
    void SetData() override;
    void GiveBack() override;
};
class UIDropBind : public UIObjectBind {
public:
    UIDropBind() : UIObjectBind("DropBind") {}

protected:
    void GiveBack() override;
};
class UINPCBind : public UIObjectBind {
public:
    UINPCBind() : UIObjectBind("NPCBind") {}

protected:
    void GiveBack() override;
};
