#pragma once
#include "features/forge/forge_page.h"

class Cost;
struct LuckupgradeDef;

// Blessing raises the luck of a weapon. The list holds those that the player can wear.
class UIBlessWnd : public ForgePage {
public:
    void Created() override;
    void OnClickKind();
    void Bless();
    void ShowRules();

    Ref<Toggle> m_equipWeaponTog;  // only the worn one
    Ref<Label> m_luckValue, m_nextLuckValue;
    Ref<SceneObject> m_nextLuckTips, m_blessBtn;
    Ref<Gain> m_gain;
    std::vector<Ref<Cost>> m_consume;

protected:
    bool Lists(const Item& piece, bool isWorn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;
    bool KeepsChoice() const override { return true; }

private:
    void BlessChoose(std::shared_ptr<Item>) { Later(); }
};

class UIBless : public UIWindowBase<> {};

namespace BlessRequests {
void Bless(const Item& weapon);  // once until the answer is there
}
