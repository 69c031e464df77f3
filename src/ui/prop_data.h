#pragma once
#include <cstdint>
#include <memory>
#include <vector>

class Item;
struct ItemDef;
struct ItemStack;

// An item and how many of it: one line of a reward, a price or the goods on offer. Lists share their records.
class PropData {
public:
    PropData() = default;
    explicit PropData(int32_t propId, int32_t number = 0, bool binding = false)
        : PropData(propId, number, 0, binding) {}
    PropData(int32_t propId, bool binding) : PropData(propId, 0, binding) {}
    PropData(int32_t propId, int32_t number, int32_t number0, bool binding);  // an unknown id is logged
    explicit PropData(const ItemStack& stack);
    explicit PropData(const std::shared_ptr<Item>& item);  // this very item, as it is

    void Set(int32_t propId, int32_t number, bool binding) { Set(propId, number, 0, binding); }
    void Set(int32_t propId, int32_t number, int32_t number0, bool binding);
    void UpdateNumber(int32_t number) { m_number = number; }
    void UpdateNumber0(int32_t number0) { m_number0 = number0; }

    const ItemDef* def() const { return m_def; }                  // null for an unknown id
    const std::shared_ptr<Item>& prop() const { return m_prop; }  // null then, too
    int32_t id() const;                                           // 0 then
    int32_t number() const { return m_number; }
    int32_t number0() const { return m_number0; }  // for the record's user, say what the player has of it
    bool binding() const { return m_binding; }

private:
    const ItemDef* m_def = nullptr;
    std::shared_ptr<Item> m_prop;
    int32_t m_number = 0, m_number0 = 0;
    bool m_binding = false;
};
using PropList = std::vector<std::shared_ptr<PropData>>;
