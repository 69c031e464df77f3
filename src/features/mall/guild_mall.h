/*
 * Declares the guild shop's window, which adds a list of offers to FreshPage and draws the
 * contribution in the overridden Refresh.
 */
#pragma once
#include "ui/fresh_page.h"

class Label;
class UIGoldNode;
enum class MallType : int32_t;

// The guild's shop, which takes contribution.
class UIGuildMallFace : public FreshPage {
public:
    void Created() override;
    void Enabled() override;
    void Frame() override;

    Ref<UIGoldNode> m_goods;
    Ref<Label> m_league_devote;

private:
    void OnMall(MallType type);
    void Refresh() override;
};
