#pragma once
#include "features/forge/forge_page.h"

class Cost;

// Consolidation: more attributes for a material, one level at a time. The same page takes it back.
class EquipConsolidate : public ForgePage {
public:
    void Created() override;
    void ConcolidateClick();

    bool m_isRevert = false;
    Ref<Gain> m_gain;
    Ref<Label> m_caption, m_end;
    Ref<Cost> m_cost;
    Ref<SceneObject> m_price;
    Ref<Button> m_consolidateBtn;

protected:
    bool Lists(const Item& piece, bool isWorn) const override;
    bool CanRise(const EquipMent& worn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;

private:
    void EquipConsolidateResult(int64_t id);
};
