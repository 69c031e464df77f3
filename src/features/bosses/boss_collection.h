#pragma once
#include "ui/ui_panel.h"

class Toggle;

// A page of the boss window.
class BossCollection : public Component {
public:
    virtual void Show() { Object().SetActive(true); }
    virtual void Hide() { Object().SetActive(false); }
};

enum class BossCollection_Type : int32_t {
    worldBoss = 1,
    bossHome = 2,
    personBoss = 4,
    BTMonster = 5,
    AncientBoss = 6,
    BloodBoss = 7
};

// Its tab: <Tab name="Kinds_1" text="世界首领" script="BossCollectionTab" kind="1" page="WorldBoss" toggle="."
// click="OnKind"/>
class BossCollectionTab : public Component {
public:
    BossCollection_Type m_kind{};
    Ref<BossCollection> m_page;
    Ref<Toggle> m_toggle;
};

// The bosses of the game, a kind on each page. Closed by its button it begins with the first again; else it opens where
// it was left, or with the field boss who was asked for.
class BossCollectionPanel : public UIPanelControl {
public:
    void Show() override;
    void Disabled() override;
    void SetCommand(const std::string& command) override;  // a BossCollection_Type
    void OnKind(SceneObject* tab);
    void Exit();

    std::vector<Ref<BossCollectionTab>> m_kinds;

private:
    void SetSelect(BossCollection_Type kind);

    BossCollection_Type m_selectedType = BossCollection_Type::worldBoss;
};

class UIWorldBoss : public UIWindowBase<BossCollectionPanel> {};
