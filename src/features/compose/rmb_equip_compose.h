#pragma once
#include "features/forge/forge_page.h"

class Cost;
class Prop;
struct Rmb_equip_composeDef;

enum class mRMBEquipComposeType : int32_t { Compose = 1, recovery };

// Premium pieces: one grows into the next for a material, or is given back for some of it.
class RMBEquipCompose : public ForgePage {
public:
    void OnClickCompose();
    void OnClickRecovery();
    void OnClickComposeOrRecovery();
    void ShowRules();

    Ref<Toggle> m_composeMode, m_recoveryMode;
    Ref<GridItem> m_needEquip;
    Ref<SceneObject> m_composeObj, m_recoveryObj;
    Ref<Gain> m_gain;
    Ref<Cost> m_needItem;
    Ref<Prop> m_getItem;
    Ref<Label> m_getItemName, m_limitLabel;
    Ref<Button> m_composeOrRecoveryBtn;

protected:
    bool Lists(const Item& piece, bool isWorn) const override;
    void ShowPiece(const std::shared_ptr<Item>& piece) override;

private:
    void Show(mRMBEquipComposeType type);

    mRMBEquipComposeType mType = mRMBEquipComposeType::Compose;
};
