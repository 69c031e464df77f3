#pragma once
#include "features/npc_talk/talk_choice.h"
#include "ui/ui_panel.h"

class Button;
class CopyMap;
class Prop;
class Speaker;
class Table;
enum class NpcServices_Type : int32_t;
struct NpcDef;

// People who let the player into dungeons and onto the maps of activities, carry him to other maps, or keep experience
// for him. What there is to choose from stands above, what it is about in the foot.
class NpcFunc : public UIPanelControl {
public:
    void Created() override;
    void Show() override;
    void Hide() override;

    void Enter();  // or takes what was kept
    void OneKeyCopy();

    Ref<Speaker> m_speaker;
    Ref<Label> m_title, m_talk, m_cost;
    std::vector<Ref<Prop>> m_rewards;
    std::vector<Ref<TalkChoice>> m_choices;
    Ref<Table> m_table;
    Ref<Button> m_enterBtn, m_oneKeyBtn;

private:
    void ShowText(const std::string& title, const std::string& text);
    void ShowChoices(const std::vector<TalkAnswer>& choices);
    std::string Greeting() const;

    // Dungeons, of which one is chosen.
    void ShowDungeons();
    void ChooseDungeon(std::size_t index);
    std::string CostOf(const CopyMap& dungeon) const;
    void EnterDungeon();

    // Those that can also be finished at once.
    void Recount();
    void ShowMaterials();
    void ShowMaterial(std::size_t index);
    bool CanEnterMaterial() const;
    void FinishMaterial(int32_t type);

    void ShowMaps();
    void ShowGuard();
    void Claim();

    const NpcDef* m_npc = nullptr;
    NpcServices_Type m_service{};
    std::vector<std::vector<int32_t>> m_offers;  // what he offers, each with its text's id
    std::size_t m_chooseIdx = 0;
    std::shared_ptr<CopyMap> m_enterMap;
    int32_t m_times = -1;   // the way to take the experience that was kept: 0 is free
    bool m_isTold = false;  // what finishing for twice the reward costs
};
class UINpcFunc : public UIWindowBase<NpcFunc> {};
