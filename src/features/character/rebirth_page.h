#pragma once
#include "platform/objects/component.h"

class Change;
class Label;
class Prop;
struct MallData;

// Beyond the levels: experience is exchanged for that of rebirths, which raises the rebirth level.
class characterReBirth : public Component {
public:
    void LevelUp();
    void Exchange();
    void BuyFirst() { Buy(0); }
    void BuySecond() { Buy(1); }

    void Created() override;
    void Enabled() override;

    Ref<Label> m_CurRLevelLabel, m_CostLabel, m_ExchangeLabel;
    std::vector<Ref<Change>> m_bonus;
    Ref<Change> m_level;
    std::vector<Ref<Prop>> m_item;
    std::vector<Ref<SceneObject>> m_offer;

private:
    void updateLevel();
    void LevelChange(int32_t level);  // each level has exchanges of its own
    void updateCostTime(std::vector<int32_t> times);
    void ShowOffers();
    void Buy(std::size_t offer);

    int32_t m_lefttimes = 0, m_costtime = 1;  // exchanges left, and the number of the next one at this level
    std::vector<std::shared_ptr<MallData>> m_itemdef;
};

namespace RebirthRequests {
void Info();
void Exchange();
void LevelUp();
}  // namespace RebirthRequests
