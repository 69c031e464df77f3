/*
 * Builds records of an item and its count from an id, a stack or an item at hand.
 */
#include "ui/prop_data.h"

#include "config/cells.h"
#include "framework/core/debug_helper.h"
#include "items/item.h"

PropData::PropData(int32_t propId, int32_t number, int32_t number0, bool binding) {
    Set(propId, number, number0, binding);
    if (!m_def) DebugHelper::LogError(DebugTypeEnum::OtherLog, Format("{0}道具不存在", propId));
}

PropData::PropData(const ItemStack& stack) : PropData(stack.m_id, stack.m_number, stack.m_isBound) {}

// Shares the item but copies count and binding, so later changes to those do not reach the record.
// Only a Bind() of 1 counts as bound, and the item must not be null.
PropData::PropData(const std::shared_ptr<Item>& item)
    : m_def(item->info()), m_prop(item), m_number(item->number()), m_binding(item->Bind() == 1) {}

void PropData::Set(int32_t propId, int32_t number, int32_t number0, bool binding) {
    m_def = ItemDefManager::instance().GetDataByID(propId);
    m_prop = m_def ? std::make_shared<Item>(propId) : nullptr;
    m_number = number;
    m_number0 = number0;
    m_binding = binding;
}

int32_t PropData::id() const { return m_def ? m_def->m_id : 0; }
