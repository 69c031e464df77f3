#pragma once
#include "combat/main_character_skills.h"
#include "platform/widgets/touch.h"
#include "player/player_changes.h"
#include "ui/ui_panel.h"

class Button;
class Cost;
class Label;
class PlayerModel;
class Slider;
class Sprite;
class Stars;
class Toggle;

// A skill in the list. A dot says that something can be learned there.
class UISkillNode : public Component {
public:
    void SetNode(const std::shared_ptr<Skill>& skill);
    const std::shared_ptr<Skill>& SkillInfo() const { return m_info; }

    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_lv, m_message;
    Ref<SceneObject> m_up;
    Ref<Toggle> m_select;

private:
    std::shared_ptr<Skill> m_info;
};

// A skill that can be dragged onto a button, from the list or from another button.
class UISkillButtonDragItem : public DragItem {
public:
    void Set(const SkillDef* skill, int32_t slot);  // -1: it is on none
    void OnDragDropRelease(SceneObject* surface) override;

    Ref<Sprite> m_icon;
    Ref<Label> m_name;
    int32_t m_skill = 0, m_index = -1;  // the copy under the finger takes them along
};

// A button of the main screen, as this window shows it.
class UISkillSlot : public Component {
public:
    int32_t m_index = 0;
    Ref<UISkillButtonDragItem> m_item;
};

// The player's skills: what each does, learning and raising them, and which are at hand in a fight.
class UISkillControl : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;
    void Frame() override {
        if (m_seen.IsOld()) RefreshSkillInfo();
    }
    void SetCommand(const std::string& command) override;  // a page: "0", "1" or "2"

    void PageOnClick(SceneObject* tab);
    void OnSelete(SceneObject* node);
    void Learn();
    void GetBooks();
    void Clean();

    std::vector<Ref<Toggle>> m_pages;
    std::vector<Ref<UISkillNode>> m_skills;
    std::vector<Ref<UISkillSlot>> m_slots;
    std::vector<Ref<UISkillButtonDragItem>> m_unplaced;
    Ref<SceneObject> m_skillPage, m_slotPage, m_detail, m_none, m_price, m_allPlaced;
    Ref<PlayerModel> m_hero;
    Ref<Stars> m_stars;
    Ref<Label> m_skillName, m_stageName, m_level, m_currentInfo, m_nextInfo, m_maxLevelTip, m_coins;
    Ref<Cost> m_book;
    Ref<Slider> m_per;
    Ref<Button> m_learnButton;

private:
    void OpenPage(SkillType page);
    void Refresh(const std::vector<std::shared_ptr<Skill>>& list, SkillType type);
    void RefreshSkill(std::shared_ptr<Skill> skill);
    void RefreshSkillInfo();
    void SlotsChanged(std::vector<int32_t>, int32_t) { ShowPlaces(); }
    void ShowPlaces();
    void Selete(std::shared_ptr<Skill> skill);
    void ShowPrice(const std::string& cost);
    void Perform();  // the player shows it
    void Rest();
    void ShowSlots(const std::vector<int32_t>& slots);
    void ShowUnplaced(const std::vector<std::shared_ptr<Skill>>& list);

    SeenChanges m_seen;
};
class UISkill : public UIWindowBase<UISkillControl> {};
