#pragma once
#include "ui/ui_panel.h"

class Button;
class Label;
class Sprite;
class Toggle;
struct MakeStrongDef;

// What the player may lack.
enum class mStrongType : int32_t {
    None,
    Gold,
    Exp,
    Equip,
    Strong,
    Materials,
    Cimelia,
    Honour,
    SkillBook,
    BindGold,
    Stone
};

class StrongTypeNode : public Component {
public:
    int32_t m_index = 0;
    Ref<Label> m_name;
    Ref<Toggle> m_button;
};

// Where it is to be had, and a button that leads there.
class StrongInfoNode : public Component {
public:
    void Set(const MakeStrongDef& def);
    void Click();

    static bool IsOpen(const MakeStrongDef& way);  // to this player, today
    static bool Go(const MakeStrongDef& way);      // false where he stays

    Ref<Sprite> m_head;
    Ref<Label> m_name, m_info;
    Ref<Button> m_button;

private:
    const MakeStrongDef* m_def = nullptr;
};

class UIStrongControl : public UIPanelControl {
public:
    void Show() override;
    void SetCommand(const std::string& command) override;  // a mStrongType as a number
    void OnType(SceneObject* node);

    Ref<Toggle> m_waysTab;  // beside it the gallery
    std::vector<Ref<StrongTypeNode>> m_typeList;
    std::vector<Ref<StrongInfoNode>> m_strongList;

private:
    void Select(int32_t type);
};

// Ways to become stronger: UIManager::instance().OpenUI<UIStrong>()->SetType(mStrongType::Materials);
class UIStrong : public UIWindowBase<UIStrongControl> {
public:
    void SetType(mStrongType type) { SetCommand(ToText(static_cast<int32_t>(type))); }
};
