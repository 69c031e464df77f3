/*
 * Declares the window for the large gifts. The widgets are public members, bound by name in the
 * SCRIPT lists of the source file, so a rename has to be made in both places. The activity and the
 * chosen tab are the only state of its own; the states of the gifts stay with BigGiftMgr.
 */
#pragma once
#include "features/activities/activity_types.h"
#include "ui/fresh_page.h"
#include "ui/ui_panel.h"

class ClaimButton;
class Figure;
class Label;
class PlayerModel;
class PrizeData;
class Prop;
class Sprite;
class Toggle;

class BigGiftTab : public Component {
public:
    Ref<Toggle> m_toggle;
    Ref<Label> m_name;
    Ref<SceneObject> m_dot;
};

// One of the activities with its two gifts, and what they show off: a weapon, a costume, a title.
class BigGift : public FreshWindow {
public:
    void Created() override;
    void Show() override;
    void SetCommand(const std::string& command) override;  // an Activity_Type as a number
    void OnTab(SceneObject* tab);

    std::vector<Ref<BigGiftTab>> m_tabs;
    Ref<Label> m_name, m_description, m_condition, m_titlePower, m_fashionPower;
    Ref<Sprite> m_titleIcon;
    Ref<Figure> m_weapon;
    Ref<PlayerModel> m_costume;
    std::vector<Ref<Prop>> m_prop;
    Ref<ClaimButton> m_claim;

private:
    void HasChanged(Activity_Type type);
    void Choose(Activity_Type type);
    void Refresh() override;
    std::size_t FirstChosen() const;
    void ShowGift(const PrizeData& gift);
    void ShowTitle();
    void ShowFashion(const std::string& args);
    void Claim();

    // Shown when the window opens without a command.
    Activity_Type m_type = Activity_Type::OnceRechargeGift;
    // An index into both m_tabs and the activity's prizes; Refresh keeps it, Choose sets it anew.
    std::size_t m_chosen = 0;
};

class UIBigGift : public UIWindowBase<BigGift> {};
