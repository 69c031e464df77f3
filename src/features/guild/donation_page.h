#pragma once
#include "ui/fresh_page.h"

class Button;
class Label;
class Sprite;
struct DonationDef;

// One kind of gift: its price, and what it brings the guild and the giver.
class UIDonationNode : public Component {
public:
    void SetData(const DonationDef& def);
    void Give();

    Ref<Label> m_name, m_cost, m_get1, m_get2;
    Ref<Sprite> m_picture, m_type;
    Ref<Button> m_button;

private:
    const DonationDef* m_def = nullptr;
};

class UIDonation : public FreshPage {
public:
    void Created() override;

    std::vector<Ref<UIDonationNode>> m_node;
    Ref<Label> m_labText, m_lefttime;

private:
    void Refresh() override;
};
