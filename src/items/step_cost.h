#pragma once
#include <cstdint>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "framework/helpers/code.h"
#include "platform/base/ref.h"

class Cost;

// What one step takes: things of the bag and money, whatever kind. A value; money stands in it as the item that means
// it, as in the tables.
//     const StepCost cost = StepCost::Read(def.m_consume) + StepCost::Of(Currency_Type::BindGold_Type, def.m_coin);
//     m_dot->SetActive(cost.IsCovered());
//     cost.Show(m_costs);                                    // <Column><Cost name="Costs"/></Column>
//     if (cost.Check()) Request();                           // else the player is told, and offered what is missing
class StepCost {
public:
    struct Line {
        int32_t item = 0;
        int64_t number = 0;
        friend bool operator==(const Line&, const Line&) = default;
    };

    static StepCost Read(std::string_view cell);  // "item,count;…"; what is no pair of numbers is left out
    static StepCost Of(int32_t item, int64_t number);
    static StepCost Of(Code money, int64_t amount);

    StepCost operator+(const StepCost& other) const;  // of one thing the sum
    StepCost operator*(int64_t times) const;
    friend bool operator==(const StepCost&, const StepCost&) = default;

    const std::vector<Line>& Lines() const& { return m_lines; }
    std::vector<Line> Lines() && { return std::move(m_lines); }
    int64_t NumberOf(int32_t item) const;
    bool IsFree() const { return m_lines.empty(); }

    bool IsCovered() const;
    std::optional<Line> Lack() const;  // the first that the player has too little of
    int64_t TimesCovered() const;      // how often the player can pay; a very large number for nothing
    bool Check() const;
    void Show(std::vector<Ref<Cost>>& rows) const;

    std::vector<int32_t> Slots() const;  // the bag's stacks that pay, for requests that name them

    static int64_t Held(int32_t item);  // of a thing or a money

private:
    std::vector<Line> m_lines;
};
