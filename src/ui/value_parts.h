#pragma once
#include "platform/objects/component.h"
#include "player/player_changes.h"

class Label;
class Prop;
class Sprite;
enum class Currency_Type : int32_t;

// What stands in the parts Purse, Change, Stars, Cost, Price and Condition, and on labels that count.

// One of the player's moneys, always up to date.
class PurseMoney : public Component {
public:
    void Enabled() override { Refresh(); }
    void Frame() override {
        if (m_seen.IsOld()) Refresh();
    }

    int32_t m_kind = 0;   // a Currency_Type
    bool m_full = false;  // else large amounts read "23.45万"
    Ref<Sprite> m_icon;
    Ref<Label> m_label;

private:
    void Refresh();

    SeenChanges m_seen;
};

// A value now and then: m_attack->Set(120, 150).
class Change : public Component {
public:
    void Set(int64_t before, int64_t after);
    void Set(const std::string& before, const std::string& after);  // an empty one: there is no next step

    void SetCaption(const std::string& text);

    Ref<Label> m_caption, m_before, m_after;
    Ref<Sprite> m_arrow;
};

class Stars : public Component {
public:
    void Set(int32_t lit);

    std::vector<Ref<Sprite>> m_star;
};

// A thing or a money that something takes, and how much of it the player has; it follows his bag by itself. Several are
// a StepCost, in items/step_cost.h.
class Cost : public Component {
public:
    void Set(int32_t itemId, int64_t need);
    bool IsEnough() const;
    void Frame() override;

    Ref<Prop> m_cell;
    Ref<Label> m_name, m_have;

private:
    void ShowHeld();

    int32_t m_item = 0;
    int64_t m_need = 0;
    SeenChanges m_seen;
};

// The money that something costs, red where the player has less: m_coins->Set(Currency_Type::BindGold_Type, 300)
class Price : public Component {
public:
    void Set(Currency_Type kind, int64_t amount);
    bool IsEnough() const;
    void Frame() override;

    Ref<Sprite> m_icon;
    Ref<Label> m_amount;

private:
    Currency_Type m_kind{};
    int64_t m_need = 0;
    SeenChanges m_seen;
};

// What has to be so before something can be done: m_level->Set("等级 60", "72", true)
class Condition : public Component {
public:
    void Set(const std::string& text, const std::string& value, bool isMet);

    Ref<Label> m_caption, m_value;
    Ref<SceneObject> m_tick;
};

// The time that is left until a moment of the server's clock, in seconds. The label follows it by itself.
//     <Label name="Rest" with="Countdown" pattern="还剩 {0}"/>      m_rest->Until(activity->endTime());
class Countdown : public Component {
public:
    void Until(int64_t moment, Callback<void()> over = {});
    void Frame() override;

    std::string m_pattern = "{0}";  // {0} alone is a clock; more of them are days, hours, minutes and seconds
    bool m_minutes = false;         // the last of them are minutes

private:
    std::string TextOf(int64_t left) const;

    int64_t m_moment = 0, m_shown = -1;
    Callback<void()> m_over;
    bool m_isRunning = false;
};
