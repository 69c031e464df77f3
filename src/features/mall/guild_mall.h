#pragma once
#include "platform/objects/component.h"

class Label;
class PlayerData;
class UIGoldNode;
enum class MallType : int32_t;

// The guild's shop, which takes contribution.
class UIGuildMallFace : public Component {
public:
    void Created() override;
    void Enabled() override;

    Ref<UIGoldNode> m_goods;
    Ref<Label> m_league_devote;

private:
    void OnMall(MallType type);
    void MoneyChange(std::shared_ptr<PlayerData>);
};
