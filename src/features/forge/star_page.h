#pragma once
#include "features/forge/forge_page.h"

class Cost;
class Price;
struct Equip_starDef;

// Stars on a piece: each takes materials and coins, and never fails.
class StarPage : public ForgePage {
public:
    void Created() override;
    void UpStartCallBack();

    Ref<Gain> m_gain;
    std::vector<Ref<Cost>> m_material;
    Ref<Price> m_coins;
    Ref<SceneObject> m_price, m_top;
    Ref<Button> m_upStartButton;

protected:
    bool Lists(const Item& piece, bool isWorn) const override;
    bool CanRise(const EquipMent& worn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;

private:
    void EquipUpStartRef(int64_t id);
};
