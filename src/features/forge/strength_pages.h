#pragma once
#include "features/forge/forge_page.h"

class Cost;
class Price;
struct Strength_costDef;

// Strengthening: each level is a star, up to a limit that can be raised. A try may fail; charms make that less likely.
class IntensifyPage : public ForgePage {
public:
    void Created() override;
    void IncreaseCallBack();
    void RequestAddStar();
    void SetChoseUseGold();  // charms or none

    Ref<Gain> m_gain;
    Ref<Cost> m_stones;
    Ref<Price> m_coins, m_limitCost;
    Ref<Label> m_odds, m_charmText, m_end;
    Ref<Toggle> m_charms;
    Ref<SceneObject> m_next, m_raise;
    Ref<Button> m_increaseBtn;

protected:
    bool Lists(const Item& piece, bool isWorn) const override;
    bool CanRise(const EquipMent& worn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;

private:
    void ShowNext(const Item& piece, const Strength_costDef* next);
    void ShowLimit(const Item& piece);
    void EquipIntensifyResult(int64_t id);

    int64_t m_charmsFor = 0;  // the piece for which they were chosen
};

// Takes all levels away again.
class RevertPage : public ForgePage {
public:
    void Created() override;
    void RevertCallBack();

    Ref<Gain> m_gain;
    Ref<Price> m_cost;
    Ref<SceneObject> m_price, m_plain, m_full;
    Ref<Button> m_revertBtn;

protected:
    bool Lists(const Item& piece, bool isWorn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;

private:
    void EquipRevertResult(int64_t id);
};
