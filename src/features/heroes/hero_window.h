#pragma once
#include "features/heroes/hero_manager.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class Button;
class Figure;
class Label;
class Sprite;
class Toggle;

// A companion in the list.
class HeroItem : public Component {
public:
    void SetData(const std::shared_ptr<HeroData>& hero);
    const std::shared_ptr<HeroData>& Data() const { return data; }

    Ref<Label> m_name;
    Ref<Sprite> m_icon, BattlingSpr;
    Ref<Toggle> m_select;
    Ref<SceneObject> m_planEffect;  // something comes back to whoever buys him now

private:
    std::shared_ptr<HeroData> data;
};

// The companions of one kind, and what can be done with the chosen one: wake him, send him out, call him back, revive
// him.
class HeroPanel : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void Hide() override;
    void SetCommand(const std::string& command) override;

    void OnTabClick(SceneObject* tab);
    void OnHeroItemClick(SceneObject* item);
    void OnOperationClick();

    std::vector<Ref<Toggle>> m_kinds;
    std::vector<Ref<HeroItem>> m_items;
    Ref<Figure> m_model;
    Ref<Button> m_operation;
    Ref<SceneObject> m_effect, m_detail, m_none, m_plan, m_price;
    Ref<Sprite> m_costIcon;
    Ref<Label> m_title, m_power, m_heroName, m_level, m_hp, m_attack, m_phyDefense, m_magicDefense, m_heroIntro, m_hint,
        m_cost;

private:
    void OpenKind(int32_t kind);
    void Refresh() override;
    void Select(const std::shared_ptr<HeroData>& hero, bool showEffect);
    std::shared_ptr<HeroData> Proposed() const;
    bool ShowsPlanEffect(const HeroData& hero) const;
    void ShowPlan(const HeroData& hero);
    void ShowPrice(const HeroData& hero);

    std::shared_ptr<HeroData> m_chosen;
    bool m_hasChosen = false;  // since the window opened
    bool m_isFirstOpenHeroPlan = true;
};

class UIHero : public UIWindowBase<HeroPanel> {
public:
    void Loaded(bool success, SceneObject* layout) override;
};
