#pragma once
#include "features/mall/mall_data.h"
#include "platform/objects/component.h"

class Button;
class CountPicker;
class Label;
class PlayerData;
class Prop;
class Toggle;

// A card with something on offer.
class UIGuildMallNode : public Component {
public:
    void SetMallData(const std::shared_ptr<MallData>& data);
    const std::shared_ptr<MallData>& Data() const { return m_data; }

    Ref<Prop> m_item;
    Ref<Label> m_name, m_price, m_left;
    Ref<SceneObject> m_sellOver;
    Ref<Toggle> m_selete;

private:
    std::shared_ptr<MallData> m_data;
};

// The guild's shop, which takes contribution.
class UIGuildMallFace : public Component {
public:
    void Created() override;
    void Enabled() override;

    void OnSelete(SceneObject* node);
    void ShowNumber();
    void MaxBtnCallBack();
    void Buy();

    std::vector<Ref<UIGuildMallNode>> m_goods;
    Ref<SceneObject> m_none, m_buyPanel;
    Ref<Label> m_league_devote, m_nameR, m_info, m_num, m_total;
    Ref<Prop> m_chosen;
    Ref<CountPicker> m_count;
    Ref<Button> m_buy;

private:
    void OnMall(MallType type);
    void MoneyChange(std::shared_ptr<PlayerData>) { ShowNumber(); }
    void Choose(std::shared_ptr<MallData> data);

    std::shared_ptr<MallData> m_data;
};
