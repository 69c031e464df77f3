/*
 * Ties the numbers of eight role variants to setters, each of which writes the value it is given,
 * unchanged, into one field of the SettingData held by GameGlobalData.
 */
#include "combat/setting_data.h"

#include "game/game_global_data.h"
#include "net/variants.h"

namespace {
// The field is a template argument, so each setting gets a plain function of its own that the
// table below can hold.
template <auto Setting>
void Set(int32_t value) {
    GameGlobalData::instance().settingData().*Setting = value;
}

const Variants kSettings{Variants::OfRole,
                         {{1, Set<&SettingData::QuickKeyOne>},
                          {2, Set<&SettingData::QuickKeyTwo>},
                          {10, Set<&SettingData::DrinkSpId>},
                          {11, Set<&SettingData::SpLine>},
                          {18, Set<&SettingData::DrinkHpId>},
                          {19, Set<&SettingData::HpLine>},
                          {20, Set<&SettingData::DrinkMpId>},
                          {21, Set<&SettingData::MpLine>}}};
}  // namespace
